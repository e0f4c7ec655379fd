// Textures are uploaded when they are first drawn, so that whoever only asks for sizes needs no GPU.
#pragma once

#include "runtime/draw/Raster.h"

#include <future>
#include <memory>
#include <utility>

// An OpenGL object. It is given back to the device that made it, whichever of the two ends first.
class GlHandle {
public:
    enum Kind { Texture, Buffer, Framebuffer, Renderbuffer, VertexArray };
    struct Dead {
        Kind kind;
        unsigned name;
    };
    using Graveyard = std::vector<Dead>;

    GlHandle() = default;
    GlHandle(Kind kind, unsigned name, std::weak_ptr<Graveyard> grave)
        : kind_(kind),
          name_(name),
          grave_(std::move(grave)) {}
    GlHandle(GlHandle&& other) noexcept { *this = std::move(other); }
    GlHandle& operator=(GlHandle&& other) noexcept {
        std::swap(kind_, other.kind_);
        std::swap(name_, other.name_);
        std::swap(grave_, other.grave_);
        return *this;
    }
    ~GlHandle() {
        if (auto grave = name_ ? grave_.lock() : nullptr) grave->push_back({kind_, name_});
    }

    unsigned Get() const { return name_; }
    // False before the first use, and again when the device is gone.
    explicit operator bool() const { return name_ && !grave_.expired(); }

private:
    Kind kind_ = Texture;
    unsigned name_ = 0;
    std::weak_ptr<Graveyard> grave_;
};

class Texture {
public:
    enum class Edge { Clamp, Repeat };

    explicit Texture(Raster image) : width_(image.width), height_(image.height), image_(std::move(image)) {}
    // An atlas on disk, read when it is first drawn.
    Texture(std::string path, int width, int height)
        : width_(width),
          height_(height),
          path_(std::move(path)) {}
    virtual ~Texture() = default;

    int Width() const { return width_; }
    int Height() const { return height_; }
    // Repeat tiles the texture over triangles, and makes its picture a tiled one; pictures in an atlas can't.
    Edge edge = Edge::Clamp;
    bool smooth = true;
    // One of several of which few show: it is read when it is first drawn, not as soon as it is asked for.
    bool isLate = false;

    // Reads its file on another thread, for whoever draws it soon. False when nothing is left to read.
    bool ReadAhead();
    bool IsReading() const {
        return reading_.valid() && reading_.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
    }

    bool IsOnGpu() const { return bool(name_); }
    // An atlas that has gone from the screen gives its memory back until it is drawn again.
    void Rest() { name_ = {}; }

    // For the CPU; those of an atlas are read from disk now. A render target has none.
    const Raster& Pixels();

    // Puts other pixels in its place.
    void Change(Raster image) {
        width_ = image.width;
        height_ = image.height;
        image_ = std::move(image);
        changed_ = true;
    }

protected:
    Texture(int width, int height) : width_(width), height_(height) {}

    friend class Device;
    int width_, height_;
    bool changed_ = false;
    Raster image_;
    std::string path_;
    std::future<Raster> reading_;
    GlHandle name_;
};

// A render target: a texture that can be drawn into, like a screen. Its rows stand bottom first on the GPU.
class DrawnTexture : public Texture {
public:
    DrawnTexture(int width, int height) : Texture(width, height) {}

    // Whether something was drawn with it since this was last asked.
    bool WasShown() { return std::exchange(wasShown_, false); }

private:
    friend class Device;
    GlHandle resolved_, sampled_, color_, depth_;
    bool wasShown_ = true;
};
