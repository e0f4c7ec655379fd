// Turns notes into what a loudspeaker plays.
#pragma once

#include "tools/sounds/Recipe.h"

#include <filesystem>

inline constexpr int SAMPLE_RATE = 44100;

// Samples from -1 to 1, left and right in turn. Throws std::runtime_error if the voices don't play.
std::vector<float> Play(const std::vector<Note>& notes, const std::filesystem::path& voices);

// One channel, cut where it is silent after `length`, as loud as all others of the same volume, without a
// click at its ends.
std::vector<float> Finish(const std::vector<float>& stereo, double volume, double length = 0);
// Whether a phone's small speaker, which plays next to nothing below 600 Hz, leaves enough of it.
bool IsHeardOnPhone(const std::vector<float>& mono);
// What rings on after the end sounds over the beginning, so that it goes round without a seam.
std::vector<float> FinishLoop(const std::vector<float>& stereo, double length);

// As .wav or .ogg, whichever the name ends with.
void Save(const std::filesystem::path& file, const std::vector<float>& samples, int channels);
