// A recorded sound or piece of music. How long it is is known at once; its samples are read only
// where there is a device to hear them with.
#pragma once

#include "runtime/object/FieldKind.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

struct Samples {
    int channels = 1, rate = 44100;
    std::vector<std::int16_t> values; // left and right in turn
};

class SoundClip {
public:
    // From a .wav or .ogg file; throws std::runtime_error if it cannot be read.
    SoundClip(std::string name, std::string file);
    SoundClip(std::string name, Samples samples);

    const std::string name;
    double Length() const { return length_; } // seconds
    Samples Read() const;

private:
    std::string file_;
    Samples samples_; // only where there is no file
    double length_;
};

using SoundRef = std::shared_ptr<const SoundClip>;

// In content a sound is written by its name, "tris/place".
FIELD_CODEC(SoundRef)
