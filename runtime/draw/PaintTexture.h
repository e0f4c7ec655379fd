// A texture that keeps what brushes stamp on it. It is rasterized by the CPU, so that a game can measure it
// in a headless run, fast and with the same result whatever GPU there is; only what changed is uploaded.
//
// Edges are anti-aliased and stay so, however often one colour goes over them.
#pragma once

#include "runtime/draw/Picture.h"
#include "runtime/draw/Texture.h"
#include "runtime/draw/View.h"

class PaintTexture : public Texture {
public:
    PaintTexture(int width, int height);

    // Through which the stamps are seen. Its pixels are the texture's.
    void SetView(const View& view) { view_ = view; }
    // To transparent black.
    void Clear();

    void Box(const Affine& place, Rect area, float radius, Color color);
    // A line with round ends.
    void Stroke(Vec3 from, Vec3 to, float width, Color color);
    // The picture's silhouette in one colour, stretched over an area.
    void Stencil(const Picture& picture, const Affine& place, Rect area, Color color);

    // With premultiplied alpha.
    const Raster& Painted() const { return image_; }

private:
    friend class Device;
    // A pixel shows the colour stamped last, as far as that ever covered it, over what was there before.
    struct Coat {
        std::uint32_t below = 0, color = 0;
        int coverage = 0;
    };

    // Columns and rows, up to the second ones.
    struct Part {
        int left, top, right, bottom;
    };
    void NoteChange(Part part);

    // `coverage` is asked with a point of the area's space, and the size of a pixel there. Below 0 it tells
    // how many pixels around that point are uncovered too, which are skipped.
    template <class F> void Fill(const Affine& place, Rect area, Color color, F&& coverage);

    View view_;
    std::vector<Coat> coats_;
    std::vector<Part> changes_; // since the last upload
};
