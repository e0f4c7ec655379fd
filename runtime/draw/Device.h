// The GPU: one OpenGL ES 3 context, in an SDL window or headless through EGL.
#pragma once

#include "runtime/draw/Texture.h"

class PaintTexture;
struct SDL_Window;

class Device {
public:
    // Both throw std::runtime_error when the machine can't.
    static std::unique_ptr<Device> InWindow(const std::string& title, int width, int height);
    // Draws into memory, with a software renderer where there is no GPU.
    static std::unique_ptr<Device> OffScreen(int width, int height);
    ~Device();

    // Of the screen, in pixels. The window may have another size on every frame.
    int Width() const;
    int Height() const;
    // All is made for a screen held upright. In a window wider than any tablet it stands in the middle, this
    // far from the left.
    int Left() const;
    Vec2 WindowSize() const;
    // None when off screen.
    SDL_Window* Window() const { return window_; }
    // Vsync, which is the default.
    void SetVerticalSync(bool on);

    // Everything drawn until the next call lands in this texture, or on the screen when there is none.
    void DrawInto(DrawnTexture* target);
    // Blackens the whole window.
    void Clear();
    // Makes what was drawn into a texture fit for reading and for drawing with.
    void Finish(DrawnTexture* target);
    // Presents the finished frame.
    void Show();
    // What was drawn, of the screen when no texture is named. Waits for the GPU; needs no Show.
    Raster Read(DrawnTexture* target = nullptr);

    // The texture's GL handle, with its pixels uploaded.
    unsigned Use(Texture& texture);
    GlHandle Own(GlHandle::Kind kind, unsigned name) const { return {kind, name, grave_}; }

private:
    Device();
    bool Open(const std::string& title, int width, int height, int samples);
    void Close();
    void MakeCurrent();
    void Bury();
    void Upload(Texture& texture);
    void UploadChanges(PaintTexture& paint);
    // Binds it, made if need be, and sets how it is sampled.
    void Bind(Texture& texture, bool hasMipmaps);
    void Prepare(DrawnTexture& target);

    SDL_Window* window_ = nullptr;
    void* context_ = nullptr;
    void* display_ = nullptr;              // off screen only
    std::unique_ptr<DrawnTexture> screen_; // off screen only
    std::shared_ptr<GlHandle::Graveyard> grave_ = std::make_shared<GlHandle::Graveyard>();
};
