// Named colours, numbers and pictures that say how something looks. Several renderers may share one; who
// changes it for itself alone asks the renderer for its own (Renderer::OwnMaterial).
#pragma once

#include "runtime/draw/Pictures.h"

struct Affine;
class Painter;

class Material {
public:
    std::string name;

    // Whether it has a value of any kind under this name.
    bool Has(std::string_view name) const;
    // What is not there is white, 0 or none.
    Color ColorOf(std::string_view name) const;
    float NumberOf(std::string_view name) const;
    PictureRef PictureOf(std::string_view name) const;
    void SetColor(std::string_view name, Color color);
    void SetNumber(std::string_view name, float number);
    void SetPicture(std::string_view name, PictureRef picture);

    // What tints the whole thing: the first colour it has under one of the usual names. The numbers
    // "_SwitchColor" and "_UseSecColor" blend it, from 0 to 1, into "_SwitchedColor" and then into
    // "_SecColor".
    Color Tint() const;
    // Draws a picture in its tint. With "_Columns" and "_Rows" that is a sprite sheet, of which frame "_Side"
    // shows, counted from 0 at the top left. With "_HeightMap" it bends by "_Intensity" (Painter::DrawBent).
    void Draw(Painter& painter, const Picture& picture, const Affine& place, Color color,
              PictureFit fit) const;

private:
    friend struct FieldCodec<std::shared_ptr<Material>>;
    std::map<std::string, Color, std::less<>> colors_;
    std::map<std::string, float, std::less<>> numbers_;
    std::map<std::string, PictureRef, std::less<>> pictures_;
};

using MaterialRef = std::shared_ptr<Material>;

// In content a map of names to colours, numbers and pictures: {_Color: '#FF5A5F', _Speed: 0}
FIELD_CODEC(MaterialRef)
