/*
 * Shares one mesh among all renderers of a world that have the same form, and draws it with each
 * one's own colour, picture, blend weight and spin. GetMesh compares the current form with the one
 * its mesh was built from, so fields may change at any time and the next use fetches the right
 * mesh. The spin grows in OnFrame and is added in Draw, apart from the object's own turn.
 */
#include "runtime/draw/MeshRenderer.h"

#include "runtime/draw/Painter.h"
#include "runtime/object/Describe.h"
#include "runtime/object/World.h"

namespace {
struct MeshCache {
    // Weak, so a mesh lives only as long as some renderer holds it.
    std::vector<std::weak_ptr<MeshRenderer::Built>> meshes;

    std::shared_ptr<MeshRenderer::Built> Get(const MeshForm& form) {
        // Has to come first: the search below uses what lock() returns without asking whether it
        // is null.
        std::erase_if(meshes, [](const auto& mesh) { return mesh.expired(); });
        for (const auto& mesh : meshes)
            if (auto built = mesh.lock(); built->from == form) return built;
        auto built = std::make_shared<MeshRenderer::Built>(form, form.Build());
        meshes.push_back(built);
        return built;
    }
};
PerWorld<MeshCache> meshCache;
} // namespace

DESCRIBE(MeshRenderer, Renderer) {
    FIELDS(form, size, rounding, outline, blendShape, blendShapeWeight, color, lit, gloss, decal, decalColor);
    type.WarnsOf<[](const MeshRenderer& mesh) {
        // The same least counts below which Mesh::Lathe and Mesh::Extrusion return an empty mesh.
        const std::size_t needed = mesh.form == MeshForm::Form::Lathe       ? 2
                                   : mesh.form == MeshForm::Form::Extrusion ? 3
                                                                            : 0;
        if (mesh.outline.size() < needed) return "its outline has too few points";
        const bool fits = mesh.blendShape.empty() || mesh.blendShape.size() == mesh.outline.size();
        return fits ? "" : "its blendShape needs as many points as its outline";
    }>();
}

Mesh MeshForm::Build() const {
    switch (form) {
    case Form::Ball:
        return Mesh::Ball(size.x / 2);
    case Form::Cylinder:
        return Mesh::Cylinder(size.x / 2, size.x / 2, size.y);
    case Form::Cone:
        return Mesh::Cylinder(size.x / 2, 0, size.y);
    case Form::Sheet:
        return Mesh::Sheet({size.x, size.y});
    case Form::Lathe:
        // Open, so that the ends stay exactly where they are; an end on the axis has to remain
        // there for the lathe to count as closed.
        return Mesh::Lathe(Mesh::Rounded(outline, rounding, false));
    case Form::Extrusion:
        // Both outlines are rounded with the same reach, which keeps their numbers of points
        // equal.
        return Mesh::Extrusion(Mesh::Rounded(outline, rounding, true), size.z,
                               Mesh::Rounded(blendShape, rounding, true));
    case Form::Box:
        break;
    }
    return Mesh::Box(size, rounding);
}

Mesh& MeshRenderer::GetMesh() {
    // Only the MeshForm part is compared, so a change of colour or gloss builds nothing.
    const MeshForm& wanted = *this;
    if (!built_ || built_->from != wanted) built_ = meshCache->Get(wanted);
    return built_->mesh;
}

Bounds MeshRenderer::LocalBounds() {
    const Mesh& mesh = GetMesh();
    return {mesh.Min(), mesh.Max()};
}

void MeshRenderer::OnFrame() {
    // One turn a second over a frame of 0.02 seconds adds 7.2 degrees. The remainder keeps the
    // number small, so it loses no precision over time.
    if (const Material* material = FirstMaterial())
        spin_ = std::fmod(spin_ + material->NumberOf("_Velocita") * 360 * TheWorld().clock.delta, 360.0f);
}

void MeshRenderer::Draw(Painter& painter, const Camera&) {
    const Material* material = FirstMaterial();
    // A decal wins over the material's picture; without either it is null. The reference is held
    // here because the paint gets a bare pointer.
    const PictureRef picture = decal || !material ? decal : material->PictureOf("_MainPicture");
    MeshPaint paint = {color * MaterialTint(), picture.get(), lit, gloss, blendShapeWeight / 100};
    if (decal) paint.decalColor = decalColor;
    // The spin stands to the right and so applies first, about the mesh's own y axis before the
    // object turns it.
    painter.Draw(GetMesh(), object.ToWorld() * Affine::At({}, Quat::AroundAxis({0, 1, 0}, spin_)), paint);
}
