// The painter's meshes. Neighbours that differ only in place and colour are instances of one draw call.
#include "runtime/draw/Mesh.h"
#include "runtime/draw/Painter.h"

#include <GLES3/gl3.h>
#include <algorithm>
#include <cstddef>

namespace {
// The attribute reads from whatever buffer is bound to GL_ARRAY_BUFFER at this moment and is
// recorded in the bound vertex array, so both must be bound first. A divisor of 0 steps once per
// vertex, 1 once per instance.
void SetAttribute(GLuint index, int floats, std::size_t stride, std::size_t offset, GLuint divisor) {
    glVertexAttribPointer(index, floats, GL_FLOAT, false, GLsizei(stride),
                          reinterpret_cast<const void*>(offset));
    glVertexAttribDivisor(index, divisor);
    glEnableVertexAttribArray(index);
}

// Leaves the new buffer bound, which Upload relies on: its attributes read from the vertex buffer,
// and its vertex array remembers the triangle buffer.
template <class T> GlHandle NewBuffer(Device& device, GLenum kind, const std::vector<T>& items) {
    GLuint name = 0;
    glGenBuffers(1, &name);
    glBindBuffer(kind, name);
    glBufferData(kind, GLsizeiptr(items.size() * sizeof(T)), items.data(), GL_STATIC_DRAW);
    return device.Own(GlHandle::Buffer, name);
}

// Alpha becomes 1 before scaling, so that the result carries a and not its square: (1, 0.5, 0) at
// alpha 0.5 gives (0.5, 0.25, 0, 0.5).
Color Premultiplied(Color color) { return color.WithAlpha(1) * color.a; }
} // namespace

// Runs once per mesh, when Draw finds it without an array. It sets only attributes 0 to 4, which
// step per vertex; FlushMeshes adds those per instance.
void Painter::Upload(Mesh& mesh) {
    using V = Mesh::Vertex;
    GLuint array = 0;
    glGenVertexArrays(1, &array);
    mesh.array_ = device_.Own(GlHandle::VertexArray, array);
    glBindVertexArray(array);
    mesh.vertexBuffer_ = NewBuffer(device_, GL_ARRAY_BUFFER, mesh.vertices_);
    mesh.triangleBuffer_ = NewBuffer(device_, GL_ELEMENT_ARRAY_BUFFER, mesh.triangles_);
    SetAttribute(0, 3, sizeof(V), offsetof(V, position), 0);
    SetAttribute(1, 3, sizeof(V), offsetof(V, normal), 0);
    SetAttribute(2, 2, sizeof(V), offsetof(V, place), 0);
    SetAttribute(3, 3, sizeof(V), offsetof(V, blend), 0);
    SetAttribute(4, 1, sizeof(V), offsetof(V, curved), 0);
    glBindVertexArray(0);
}

void Painter::Draw(Mesh& finest, const Affine& place, const MeshPaint& paint) {
    if (finest.triangles_.empty() || paint.color.a <= 0) return;
    // The longest axis decides, so a mesh stretched by 1, 1 and 3 picks its detail for 3.
    const float scale = std::max({place.x.Length(), place.y.Length(), place.z.Length()});
    Mesh& mesh = finest.Detail(view_.Step(place.origin, view_.up).Length() * scale);
    if (!mesh.array_) Upload(mesh);

    // A picture without a sheet counts as none: the mesh is drawn with the white texture, and a
    // decal colour is ignored.
    const Picture* picture = paint.picture && paint.picture->sheet ? paint.picture : nullptr;
    MeshBatch batch = {.array = mesh.array_.Get(),
                       .sheet = picture ? device_.Use(*picture->sheet) : white_.Get(),
                       .indices = int(mesh.triangles_.size()),
                       .shownFrom = {-1, -1},
                       .shownTo = {2, 2},
                       .gloss = paint.gloss,
                       .blend = paint.blend,
                       .lit = paint.lit,
                       .culls = mesh.sides_ == Mesh::Sides::Outer,
                       .isMirrored = place.Determinant() < 0};
    if (picture) {
        batch.corner = {picture->lowerLeft.x, picture->upperRight.y};
        batch.size = Vec2(picture->upperRight.x, picture->lowerLeft.y) - batch.corner;
    }
    if (picture && paint.decalColor) {
        // The margins are not in the atlas: the shader leaves out what lies there instead.
        const Rect drawn = picture->drawn;
        // Sheet units per picture unit. Say a 100 by 100 picture has its drawn part at (10, 20),
        // 50 by 40 large, and that covers 0.05 by 0.04 of the sheet: this is 0.001, the corner
        // moves by 0.01 and 0.04, and the size grows to 0.1 by 0.1. The shown range must be taken
        // before that.
        const Vec2 perUnit = batch.size * Vec2(1 / drawn.size.x, 1 / drawn.size.y);
        batch.shownFrom = batch.corner;
        batch.shownTo = batch.corner + batch.size;
        batch.corner -= Vec2(drawn.min.x, picture->size.y - drawn.Max().y) * perUnit;
        batch.size = picture->size * perUnit;
    }
    // With no instances waiting, flat runs may be, and they must be drawn first to keep the order.
    // The flush still reads the old batch_, so the new one is stored only afterwards.
    if (instances_.empty() || batch != batch_) Flush();
    batch_ = batch;
    // A decal takes the mesh's alpha in place of its own, so both fade together. Without one the
    // ground is clear, which also keeps the instance from counting as opaque in FlushMeshes.
    if (picture && paint.decalColor)
        instances_.push_back(
            {place, Premultiplied(paint.decalColor->WithAlpha(paint.color.a)), Premultiplied(paint.color)});
    else
        instances_.push_back({place, Premultiplied(paint.color), Color(0, 0, 0, 0)});
}

void Painter::FlushMeshes() {
    if (instances_.empty()) return;
    // What is known to be opaque goes from front to back, so that the depth test saves shading what it hides.
    if (std::ranges::all_of(instances_, [](const Instance& instance) { return instance.ground.a >= 1; }))
        std::ranges::reverse(instances_);
    // The mesh's own array must be bound before the instance attributes are set, as they are
    // recorded in it beside those from Upload.
    glBindVertexArray(batch_.array);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_.Get());
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(instances_.size() * sizeof(Instance)), instances_.data(),
                 GL_STREAM_DRAW);
    // The place goes in as four columns, attributes 5 to 8, which needs Affine to hold four Vec3
    // in a row.
    for (GLuint column = 0; column < 4; ++column)
        SetAttribute(5 + column, 3, sizeof(Instance), offsetof(Instance, place) + column * sizeof(Vec3), 1);
    SetAttribute(9, 4, sizeof(Instance), offsetof(Instance, tint), 1);
    SetAttribute(10, 4, sizeof(Instance), offsetof(Instance, ground), 1);

    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, batch_.sheet);
    // Uniforms go to the program in use, so this comes before them.
    const GLuint program = Use(Solid).name;
    const auto uniform = [&](const char* name) { return glGetUniformLocation(program, name); };
    const Vec3 axes[] = {view_.right, view_.up, Cross(view_.right, view_.up)};
    // The axes are rows, hence the transposition. Nine floats are read from the first on, so Vec3
    // must be tightly packed.
    glUniformMatrix3fv(uniform("toView"), 1, true, &axes[0].x);
    glUniform4f(uniform("onSheet"), batch_.corner.x, batch_.corner.y, batch_.size.x, batch_.size.y);
    glUniform4f(uniform("shown"), batch_.shownFrom.x, batch_.shownFrom.y, batch_.shownTo.x, batch_.shownTo.y);
    glUniform1f(uniform("lit"), batch_.lit ? 1.0f : 0.0f);
    glUniform1f(uniform("gloss"), batch_.lit ? batch_.gloss : 0.0f);
    glUniform1f(uniform("weight"), batch_.blend);
    glUniform1f(uniform("mirror"), batch_.isMirrored ? -1.0f : 1.0f);
    glUniform1i(uniform("twoSided"), !batch_.culls);

    BeginDepthTest();
    if (batch_.culls) glEnable(GL_CULL_FACE);
    // Mirroring reverses the winding of each triangle on screen, so the front side is swapped with
    // it; otherwise culling would remove the outside.
    glFrontFace(batch_.isMirrored ? GL_CCW : GL_CW);
    glDrawElementsInstanced(GL_TRIANGLES, batch_.indices, GL_UNSIGNED_SHORT, nullptr,
                            GLsizei(instances_.size()));
    glDisable(GL_CULL_FACE);
    glDisable(GL_DEPTH_TEST);
    glBindVertexArray(0);
    instances_.clear();
    ++calls_;
}
