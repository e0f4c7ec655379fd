// A 3D mesh: dice, arrows, balls. Its first material tints it; "_MainPicture" is what it shows, laid
// around it as Mesh describes, and "_Velocita" spins it about its y axis, in turns a second.
#pragma once

#include "runtime/draw/Mesh.h"
#include "runtime/draw/Renderer.h"

// What a mesh is built from. Renderers that agree in it share one mesh, and neighbours one draw call.
struct MeshForm {
    enum class Form { Box, Ball, Cylinder, Cone, Sheet, Lathe, Extrusion };

    Form form = Form::Box;
    Vec3 size{1, 1, 1};    // of an extrusion only z counts, of a lathe nothing
    float rounding = 0.1f; // of a box's edges and an outline's corners
    // A lathe's [radius, y] from one end to the other, or an extrusion's [x, y] all around.
    std::vector<Vec2> outline;
    // Where the points of an extrusion's outline go as the blend shape's weight rises.
    std::vector<Vec2> blendShape;

    bool operator==(const MeshForm&) const = default;
    Mesh Build() const;
};
ENUM_NAMES(MeshForm::Form, Box, Ball, Cylinder, Cone, Sheet, Lathe, Extrusion)

class MeshRenderer : public Renderer, public MeshForm {
public:
    Color color;
    bool lit = true;
    float gloss = 0.25f;
    // A picture over the colour and not tinted by it, in place of the material's: pips, stripes, numbers.
    PictureRef decal;
    Color decalColor;
    float blendShapeWeight = 0; // from 0 to 100

    Mesh& GetMesh();

    bool HasDepth() const override { return true; }
    Maybe<Color> OwnColor() override { return &color; }
    Bounds LocalBounds() override;
    void Draw(Painter& painter, const Camera& camera) override;
    void OnFrame() override;

    struct Built {
        MeshForm from;
        Mesh mesh;
    };

private:
    std::shared_ptr<Built> built_;
    float spin_ = 0; // in degrees
};
