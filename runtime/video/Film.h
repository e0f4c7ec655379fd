// A film file, frame by frame.
#pragma once

#include "runtime/draw/Raster.h"

#include <memory>

class Film {
public:
    // Throws std::runtime_error with the file's name and the reason.
    static std::unique_ptr<Film> Open(const std::string& path);
    virtual ~Film() = default;

    virtual int Width() const = 0;
    virtual int Height() const = 0;
    virtual double FrameRate() const = 0;
    virtual long long FrameCount() const = 0;
    // Going forward is quick; going back begins at the beginning. What cannot be read leaves the picture
    // before.
    virtual const Raster& FrameAt(long long number) = 0;
};
