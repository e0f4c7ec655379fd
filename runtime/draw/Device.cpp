/*
 * Opens an OpenGL ES context, in a window through SDL or without any surface through EGL, and
 * moves pixels to and from the GPU. Drawing into a texture goes to a multisampled framebuffer;
 * Finish then resolves it into the texture itself, which Use and Read take their pixels from.
 * Textures get their GL objects when first needed, through Use or Prepare. GL names that are no
 * longer wanted gather in grave_ and are deleted at the next DrawInto, once this device's context
 * is current.
 */
#include "runtime/draw/Device.h"

#include "runtime/draw/PaintTexture.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <GLES3/gl3.h>
#include <SDL2/SDL.h>
#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace {
constexpr int SAMPLES = 4; // per pixel, which smooths the edges of meshes
constexpr float WIDEST_SCREEN = 3.0f / 4;

[[noreturn]] void Fail(const std::string& what) { throw std::runtime_error("Drawing can't start: " + what); }

// Whether this is a software renderer.
bool IsSoftware() {
    // Needs a current context, which a successful Open leaves behind. Without a name the renderer
    // counts as hardware.
    const auto* name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    const std::string_view renderer = name ? name : "";
    for (const char* known : {"llvmpipe", "softpipe", "SwiftShader"})
        if (renderer.find(known) != renderer.npos) return true;
    return false;
}
} // namespace

Device::Device() = default;

std::unique_ptr<Device> Device::InWindow(const std::string& title, int width, int height) {
    // Owned from the start, so that when Fail throws, the destructor puts away whatever was opened
    // by then.
    std::unique_ptr<Device> device(new Device);
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) Fail(SDL_GetError());
    // SDL reads these when it creates a window and its context, so they come before the first Open
    // and hold for both tries.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    SDL_GL_LoadLibrary(nullptr); // once, not for each window that is tried below
    // Some drivers know one sample a pixel only, and without a GPU more of them cost too much. That
    // is found out on a small window: filling a large one for nothing would take longer than all else here.
    if (device->Open(title, 64, 64, SAMPLES) && !IsSoftware()) {
        // The window is still hidden here, so nobody sees it grow. It was centered for 64 by 64
        // and has to be centered again.
        SDL_SetWindowSize(device->window_, width, height);
        SDL_SetWindowPosition(device->window_, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED);
    } else {
        // The first try may have left a window without a context, or both on a software renderer;
        // they go before Open overwrites the pointers.
        device->Close();
        if (!device->Open(title, width, height, 0))
            Fail(std::string("it needs OpenGL ES 3 (") + SDL_GetError() + ")");
    }
    SDL_ShowWindow(device->window_);
    device->SetVerticalSync(true);
    return device;
}

// True when both window and context exist. After a failure window_ may still be set, so Close has
// to come before another try.
bool Device::Open(const std::string& title, int width, int height, int samples) {
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, samples > 0);
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, samples);
    window_ = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                               SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI |
                                   SDL_WINDOW_HIDDEN);
    context_ = window_ ? SDL_GL_CreateContext(window_) : nullptr;
    return context_;
}

void Device::Close() {
    if (context_) SDL_GL_DeleteContext(context_);
    if (window_) SDL_DestroyWindow(window_);
    context_ = window_ = nullptr;
}

std::unique_ptr<Device> Device::OffScreen(int width, int height) {
    std::unique_ptr<Device> device(new Device);
    // The function belongs to an extension, so it is looked up while running and may be missing.
    const auto getDisplay =
        reinterpret_cast<PFNEGLGETPLATFORMDISPLAYEXTPROC>(eglGetProcAddress("eglGetPlatformDisplayEXT"));
    if (!getDisplay) Fail("EGL knows no platform without a display");
    device->display_ = getDisplay(EGL_PLATFORM_SURFACELESS_MESA, nullptr, nullptr);
    if (!device->display_ || !eglInitialize(device->display_, nullptr, nullptr))
        Fail("EGL finds no renderer");
    eglBindAPI(EGL_OPENGL_ES_API);
    // Surface type 0 asks for no kind of surface. Left out, EGL would default to configurations
    // that can draw into windows, which a machine without a display may not have.
    const EGLint wanted[] = {EGL_RENDERABLE_TYPE, EGL_OPENGL_ES3_BIT, EGL_SURFACE_TYPE, 0, EGL_NONE};
    EGLConfig config;
    EGLint count = 0;
    if (!eglChooseConfig(device->display_, wanted, &config, 1, &count) || count == 0) Fail("no OpenGL ES 3");
    const EGLint version[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_NONE};
    device->context_ = eglCreateContext(device->display_, config, EGL_NO_CONTEXT, version);
    if (device->context_ == EGL_NO_CONTEXT) Fail("EGL makes no context");
    // Without a surface there is no framebuffer 0 to draw on, so this texture takes the place of
    // the screen. Its GL objects are made later, by Prepare.
    device->screen_ = std::make_unique<DrawnTexture>(width, height);
    device->MakeCurrent();
    return device;
}

Device::~Device() {
    if (window_) {
        Close();
    } else if (context_) {
        // The display belongs to the whole process; other devices may still use it.
        if (eglGetCurrentContext() == context_)
            eglMakeCurrent(display_, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
        // EGL puts off destroying a context that is still current, hence the release before. Names
        // left in grave_ go with the context.
        eglDestroyContext(display_, context_);
    }
}

Vec2 Device::WindowSize() const {
    if (screen_) return {float(screen_->Width()), float(screen_->Height())};
    int width = 0, height = 0;
    // In pixels, which on a dense display are more than the units the window was created with.
    SDL_GL_GetDrawableSize(window_, &width, &height);
    return {float(width), float(height)};
}

int Device::Width() const {
    const Vec2 size = WindowSize();
    // A window of 1600 by 1000 gives min(1600, 750) = 750, and Left() is then (1600 - 750) / 2 =
    // 425. One of 500 by 1000 keeps its 500. Off screen the width is not limited.
    return int(window_ ? std::min(size.x, std::round(size.y * WIDEST_SCREEN)) : size.x);
}

int Device::Height() const { return int(WindowSize().y); }

int Device::Left() const { return (int(WindowSize().x) - Width()) / 2; }

void Device::SetVerticalSync(bool on) {
    if (window_) SDL_GL_SetSwapInterval(on ? 1 : 0);
}

// Several devices may live in one process, each with its own context. Asking first spares a
// needless switch.
void Device::MakeCurrent() {
    if (window_) {
        if (SDL_GL_GetCurrentContext() != context_) SDL_GL_MakeCurrent(window_, context_);
    } else if (eglGetCurrentContext() != context_) {
        eglMakeCurrent(display_, EGL_NO_SURFACE, EGL_NO_SURFACE, context_);
    }
}

void Device::DrawInto(DrawnTexture* target) {
    // The context comes first: Bury and Prepare act on whichever is current, and the same names
    // may stand for other objects in another device.
    MakeCurrent();
    Bury();
    if (!target) target = screen_.get();
    if (target) {
        Prepare(*target);
        glBindFramebuffer(GL_FRAMEBUFFER, target->sampled_.Get());
    } else {
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
    }
}

void Device::Clear() {
    DrawInto(nullptr);
    // A scissor left on by earlier drawing would confine the clearing to its rectangle.
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
}

void Device::Finish(DrawnTexture* target) {
    // Expects the context to be current and the target prepared. Afterwards the framebuffers of
    // this copy stay bound, so further drawing has to start with DrawInto.
    glBindFramebuffer(GL_READ_FRAMEBUFFER, target->sampled_.Get());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, target->resolved_.Get());
    glDisable(GL_SCISSOR_TEST);
    // Resolving several samples into one needs equal rectangles on both sides; the scissor would
    // cut this copy too.
    glBlitFramebuffer(0, 0, target->Width(), target->Height(), 0, 0, target->Width(), target->Height(),
                      GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void Device::Show() {
    if (window_) SDL_GL_SwapWindow(window_);
}

Raster Device::Read(DrawnTexture* target) {
    MakeCurrent();
    if (!target) {
        target = screen_.get();
        // The off-screen screen is resolved here. A texture named by the caller is read as its
        // last Finish left it, or transparent if it was never drawn into.
        if (target) Finish(target);
    } else {
        Prepare(*target);
    }
    // glReadPixels refuses a framebuffer object with several samples, so it reads the resolved
    // one.
    glBindFramebuffer(GL_READ_FRAMEBUFFER, target ? target->resolved_.Get() : 0);
    const int width = target ? target->Width() : Width(), height = target ? target->Height() : Height();
    Raster drawn(width, height), image(width, height);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(target ? 0 : Left(), 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, drawn.pixels.data());
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            // GL's first row is the bottom one, a Raster's the top one.
            const std::uint8_t* from = drawn.At(x, height - 1 - y);
            std::uint8_t* to = image.At(x, y);
            const int alpha = from[3];
            if (alpha == 255) {
                std::copy_n(from, 4, to);
                continue;
            }
            // Takes the premultiplied alpha out again, rounded: 64 at alpha 128 becomes (16320 +
            // 64) / 128 = 128. A color brighter than its alpha stops at 255, and alpha 0 gives
            // black instead of a division by zero.
            for (int c = 0; c < 3; ++c)
                to[c] = alpha ? std::uint8_t(std::min(255, (from[c] * 255 + alpha / 2) / alpha)) : 0;
            to[3] = from[3];
        }
    return image;
}

void Device::Bury() {
    for (const auto [kind, name] : *grave_) {
        switch (kind) {
        case GlHandle::Texture:
            glDeleteTextures(1, &name);
            break;
        case GlHandle::Buffer:
            glDeleteBuffers(1, &name);
            break;
        case GlHandle::Framebuffer:
            glDeleteFramebuffers(1, &name);
            break;
        case GlHandle::Renderbuffer:
            glDeleteRenderbuffers(1, &name);
            break;
        case GlHandle::VertexArray:
            glDeleteVertexArrays(1, &name);
            break;
        }
    }
    grave_->clear();
}

unsigned Device::Use(Texture& texture) {
    // Only textures without pixels or a file of their own are render targets.
    const bool isTarget = texture.path_.empty() && texture.image_.pixels.empty();
    auto* target = isTarget ? dynamic_cast<DrawnTexture*>(&texture) : nullptr;
    if (target) target->wasShown_ = true;
    if (!texture.name_ || texture.changed_) {
        if (target) {
            // Prepare binds framebuffers of its own. Whoever is drawing just now must find the
            // former one bound again, or the rest would land elsewhere.
            GLint bound;
            glGetIntegerv(GL_FRAMEBUFFER_BINDING, &bound);
            Prepare(*target);
            glBindFramebuffer(GL_FRAMEBUFFER, GLuint(bound));
        } else if (auto* paint = dynamic_cast<PaintTexture*>(&texture)) {
            UploadChanges(*paint);
        } else {
            Upload(texture);
        }
    }
    return texture.name_.Get();
}

// The GPU blends and filters without seams when alpha is premultiplied.
static Raster ForGpu(Raster image) {
    // Rounded, so 200 at alpha 128 becomes (25600 + 127) / 255 = 100. Opaque pixels stay as they
    // are.
    for (auto pixel = image.pixels.begin(); pixel != image.pixels.end(); pixel += 4)
        if (const int alpha = pixel[3]; alpha < 255)
            for (int c = 0; c < 3; ++c) pixel[c] = std::uint8_t((pixel[c] * alpha + 127) / 255);
    return image;
}

bool Texture::ReadAhead() {
    // Nothing to do without a file, with pixels at hand, once on the GPU, or while a reading is
    // under way.
    if (path_.empty() || !image_.pixels.empty() || name_ || reading_.valid()) return false;
    // The thread gets its own copy of the path and never touches the texture. Upload collects the
    // result.
    reading_ = std::async(std::launch::async, [path = path_] { return ForGpu(Raster::Load(path)); });
    return true;
}

const Raster& Texture::Pixels() {
    // What is loaded here stays in memory with its alpha not premultiplied, and a later Upload
    // takes it from there unless a reading is pending.
    if (image_.pixels.empty() && !path_.empty()) image_ = Raster::Load(path_);
    return image_;
}

void Device::Bind(Texture& texture, bool hasMipmaps) {
    GLuint name = texture.name_.Get();
    if (!texture.name_) {
        glGenTextures(1, &name);
        texture.name_ = Own(GlHandle::Texture, name);
    }
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, name);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    const GLint edge = texture.edge == Texture::Edge::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, edge);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, edge);
    const GLint filter = texture.smooth ? GL_LINEAR : GL_NEAREST;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
    // A mipmap filter on a texture without mipmaps would make it incomplete, and it would sample
    // as black.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, hasMipmaps ? GL_LINEAR_MIPMAP_LINEAR : filter);
    // In smaller mipmaps the pictures of an atlas would bleed into each other.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 2);
}

void Device::Upload(Texture& texture) {
    const bool isOnDisk = !texture.path_.empty() && texture.image_.pixels.empty();
    // Waits if the thread isn't done yet. Pixels that come from a file are dropped after the
    // upload; image_ stays empty.
    const Raster image = texture.reading_.valid()
                             ? texture.reading_.get()
                             : ForGpu(isOnDisk ? Raster::Load(texture.path_) : texture.image_);
    Bind(texture, texture.smooth);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, image.width, image.height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 image.pixels.data());
    if (texture.smooth) glGenerateMipmap(GL_TEXTURE_2D);
    texture.changed_ = false;
}

void Device::UploadChanges(PaintTexture& paint) {
    const bool isNew = !paint.name_;
    Bind(paint, false);
    if (isNew) {
        glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, paint.Width(), paint.Height());
        // New storage holds undefined pixels, so the whole picture counts as changed, whatever was
        // noted before.
        paint.changes_ = {{0, 0, paint.Width(), paint.Height()}};
    }
    // A changed part lies within longer rows: for {10, 20, 15, 24} it sends 5 by 4 pixels from
    // At(10, 20), stepping a whole texture width per row. Other uploads expect tight rows, hence
    // the reset to 0.
    glPixelStorei(GL_UNPACK_ROW_LENGTH, paint.Width());
    for (const auto& [left, top, right, bottom] : paint.changes_)
        glTexSubImage2D(GL_TEXTURE_2D, 0, left, top, right - left, bottom - top, GL_RGBA, GL_UNSIGNED_BYTE,
                        paint.Painted().At(left, top));
    glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
    paint.changes_.clear();
    paint.changed_ = false;
}

void Device::Prepare(DrawnTexture& target) {
    if (target.name_ && target.resolved_) return;
    const int width = target.Width(), height = target.Height();
    GLuint name;
    Bind(target, false);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, width, height);

    glGenRenderbuffers(1, &name);
    target.color_ = Own(GlHandle::Renderbuffer, name);
    glBindRenderbuffer(GL_RENDERBUFFER, name);
    // Colors and depth are drawn with several samples here; the texture itself holds one per pixel
    // and can't be drawn into that way.
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, SAMPLES, GL_RGBA8, width, height);
    glGenRenderbuffers(1, &name);
    target.depth_ = Own(GlHandle::Renderbuffer, name);
    glBindRenderbuffer(GL_RENDERBUFFER, name);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, SAMPLES, GL_DEPTH_COMPONENT24, width, height);

    glGenFramebuffers(1, &name);
    target.resolved_ = Own(GlHandle::Framebuffer, name);
    glBindFramebuffer(GL_FRAMEBUFFER, name);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target.name_.Get(), 0);
    // Fresh storage is undefined; cleared, a target that is shown before anything was drawn into
    // it is transparent.
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    glGenFramebuffers(1, &name);
    target.sampled_ = Own(GlHandle::Framebuffer, name);
    glBindFramebuffer(GL_FRAMEBUFFER, name);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, target.color_.Get());
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, target.depth_.Get());
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        Fail("a texture can't be drawn into");
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}
