// What the graphics chip paints with. Textures reach the chip when they are first drawn, so that whoever only
// asks for sizes needs none.
#pragma once

#include "runtime/draw/Raster.h"

#include <future>
#include <memory>

// A name on the chip. It is given back to the device that made it, whichever of the two ends first.
class ChipName {
public:
    enum Kind { Texture, Buffer, Framebuffer, Renderbuffer, VertexArray };
    struct Dead {
        Kind kind;
        unsigned name;
    };
    using Graveyard = std::vector<Dead>;

    ChipName() = default;
    ChipName(Kind kind, unsigned name, std::weak_ptr<Graveyard> grave)
        : kind_(kind),
          name_(name),
          grave_(std::move(grave)) {}
    ChipName(ChipName&& other) noexcept { *this = std::move(other); }
    ChipName& operator=(ChipName&& other) noexcept {
        std::swap(kind_, other.kind_);
        std::swap(name_, other.name_);
        std::swap(grave_, other.grave_);
        return *this;
    }
    ~ChipName() {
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
    // A sheet on disk, read when it is first drawn.
    Texture(std::string path, int width, int height)
        : width_(width),
          height_(height),
          path_(std::move(path)) {}
    virtual ~Texture() = default;

    int Width() const { return width_; }
    int Height() const { return height_; }
    // Repeat tiles the texture over a mesh or a line; pictures on sheets can't.
    Edge edge = Edge::Clamp;
    bool smooth = true;

    // Reads its sheet on another thread, for whoever draws it soon.
    void ReadAhead();
    bool IsReading() const {
        return reading_.valid() && reading_.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
    }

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
    ChipName name_;
};

// A texture that can be drawn into, like a screen. Its rows stand bottom first on the chip.
class DrawnTexture : public Texture {
public:
    DrawnTexture(int width, int height) : Texture(width, height) {}

private:
    friend class Device;
    ChipName resolved_, sampled_, color_, depth_;
};
