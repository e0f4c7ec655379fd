// A film file, frame by frame.
#pragma once

#include "runtime/draw/Raster.h"

#include <memory>

class Film {
public:
    // Throws std::runtime_error with the file's name and the reason.
    explicit Film(const std::string& path);
    ~Film();

    int Width() const;
    int Height() const;
    double FrameRate() const;
    long long FrameCount() const;
    // Going forward is quick; going back begins at the beginning. What cannot be read leaves the picture
    // before.
    const Raster& FrameAt(long long number);

private:
    struct Reader;
    std::unique_ptr<Reader> reader_;
};
