// The world's drawing: all cameras, and the screen they draw on. The screen has a size with and without a
// window; the GPU is only touched when there is something to look at: a window, a shot, or a camera
// that adds to its texture frame after frame.
#pragma once

#include "runtime/draw/Fonts.h"
#include "runtime/draw/Painter.h"
#include "runtime/draw/Pictures.h"
#include "runtime/draw/Renderer.h"
#include "runtime/object/World.h"

struct Frustum;

// No camera shows what is below this object; only Drawing::DrawOffstage does.
class Offstage : public Component {};

class Drawing : public WorldPart {
public:
    Drawing();
    ~Drawing() override;

    Pictures pictures;
    Fonts fonts;
    // Below 1 games are drawn coarser, for weak GPUs. What lies over them, such as the interface, stays
    // sharp.
    float renderScale = 1;

    void DrawIn(std::unique_ptr<Device> window);
    bool HasWindow() const { return device_ && device_->Window(); }
    // In pixels. When headless it is what was set last.
    Vec2 ScreenSize() const;
    void SetScreenSize(int width, int height);
    // The point of the screen at a part of the window, both from the bottom left.
    Vec2 PointInWindow(Vec2 part) const;

    // Draws what there is to see right now, off screen if need be.
    Raster Shot();
    // What was drawn into a texture. Waits for the GPU: shrink large ones first (Painter).
    Raster Read(DrawnTexture& texture);
    // Starts the GPU if nobody has yet.
    Painter& GetPainter();
    // Draws one camera's view, also between two frames.
    void Draw(Camera& camera);
    // Stamps all that the camera sees onto a paint canvas, in the usual order. Needs no GPU.
    void Stamp(const Camera& camera, PaintTexture& paint);
    // For a renderer or graphic that is being drawn: paints what is below an Offstage object, as a camera
    // sees it. The painter's view is the caller's to set.
    void DrawOffstage(Object& top, const Camera& camera);

    // Those that are switched on, in the order in which they draw.
    const std::vector<Camera*>& Cameras();

    void OnDraw() override;

private:
    friend class Camera;
    friend class Renderer;

    // A renderer or a group on its way to the screen.
    struct Entry {
        SortingLayer layer;
        int order;
        long distance;
        int group, groupDepth; // the group around it, -1 outside of all
        Renderer* renderer;
    };

    void Add(Camera& camera) { cameras_.push_back(&camera); }
    void Remove(Camera& camera) { std::erase(cameras_, &camera); }
    // Fills `sorted_` with what the camera sees below an object.
    void Sort(Object& top, const Camera& camera);
    void Gather(Object& object, const Frustum& frustum, int group);
    void Paint(Object& top, const Camera& camera);
    bool IsBefore(int a, int b) const;
    void DrawScreen();
    void DrawCoarsely(Camera& camera);
    void TellVisibility();

    int width_ = 1080, height_ = 2340;
    std::vector<Camera*> cameras_;
    std::vector<Renderer*> renderers_;
    std::unique_ptr<Device> device_;
    std::unique_ptr<Painter> painter_;
    std::shared_ptr<DrawnTexture> coarse_; // as large as a coarse screen
    std::vector<Entry> entries_, outerEntries_;
    std::vector<int> sorted_, outerSorted_;
};

extern PerWorld<Drawing> drawing;
