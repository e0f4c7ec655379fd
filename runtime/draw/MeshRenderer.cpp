#include "runtime/draw/MeshRenderer.h"

#include "runtime/draw/Painter.h"
#include "runtime/object/Describe.h"

DESCRIBE(MeshRenderer, Renderer) { FIELDS(form, size, rounding, color, lit, gloss); }

void MeshRenderer::SetMesh(std::shared_ptr<Mesh> mesh) {
    mesh_ = std::move(mesh);
    isCustom_ = mesh_ != nullptr;
}

Mesh& MeshRenderer::GetMesh() {
    const Made wanted = {form, size, rounding};
    if (isCustom_ || (mesh_ && made_ == wanted)) return *mesh_;
    made_ = wanted;
    const auto make = [&] {
        switch (form) {
        case Form::Ball:
            return Mesh::Ball(size.x / 2);
        case Form::Cylinder:
            return Mesh::Cylinder(size.x / 2, size.x / 2, size.y);
        case Form::Cone:
            return Mesh::Cylinder(size.x / 2, 0, size.y);
        case Form::Sheet:
            return Mesh::Sheet({size.x, size.y});
        case Form::Box:
            break;
        }
        return Mesh::Box(size, rounding);
    };
    mesh_ = std::make_shared<Mesh>(make());
    return *mesh_;
}

Bounds MeshRenderer::LocalBounds() {
    const Mesh& mesh = GetMesh();
    return {mesh.Min(), mesh.Max()};
}

void MeshRenderer::Draw(Painter& painter, const Camera&) {
    const PictureRef picture =
        materials.empty() || !materials[0] ? nullptr : materials[0]->PictureOf("_MainPicture");
    painter.Draw(GetMesh(), object.ToWorld(), {color * MaterialTint(), picture.get(), lit, gloss});
}
