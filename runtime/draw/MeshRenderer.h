// A 3D mesh: dice, arrows, balls. Its first material tints it; "_MainPicture" is what it shows, laid
// around it as Mesh describes.
#pragma once

#include "runtime/draw/Mesh.h"
#include "runtime/draw/Renderer.h"

class MeshRenderer : public Renderer {
public:
    enum class Form { Box, Ball, Cylinder, Cone, Sheet };

    Form form = Form::Box;
    Vec3 size{1, 1, 1};
    float rounding = 0.1f; // of a box's edges
    Color color;
    bool lit = true;
    float gloss = 0.25f;

    // Takes a body of its own instead of a form; several renderers may share it.
    void SetMesh(std::shared_ptr<Mesh> mesh);
    Mesh& GetMesh();

    bool HasDepth() const override { return true; }
    Color* OwnColor() override { return &color; }
    Bounds LocalBounds() override;
    void Draw(Painter& painter, const Camera& camera) override;

private:
    struct Made {
        Form form;
        Vec3 size;
        float rounding;
        bool operator==(const Made&) const = default;
    };
    std::shared_ptr<Mesh> mesh_;
    Made made_{};
    bool isCustom_ = false;
};
ENUM_NAMES(MeshRenderer::Form, Box, Ball, Cylinder, Cone, Sheet)
