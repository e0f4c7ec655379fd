// All time comes from the world's clock, so that a run can be faster than real time, and deterministic.
#pragma once

#include <cstdint>

class Clock {
public:
    // Of the running frame, in seconds: scaled time, which `scale` stretches, and unscaled time. Inside a
    // physics step all are those of the step but `unscaledNow`, which stays the frame's.
    float delta = 0, unscaledDelta = 0;
    double now = 0, unscaledNow = 0;
    double slept = 0; // how much of the unscaled time the app was in the background
    std::int64_t frame = 0;

    // The host view sets these when a game begins. `scale` and `physicsStep` are then the game's to change.
    float scale = 1;
    float physicsStep = 0.02f;
    double physicsNow = 0; // until here the physics steps have come
    double gameBegan = 0;
    // How often the app would like to draw; 0 follows the screen.
    int targetFrameRate = 0;
    bool verticalSync = true;

    // What swings by it, and not by `now`, does so alike in every match of a seed.
    double InGame() const { return now - gameBegan; }

    // Wall clock in microseconds since 1970, UTC, and what the device's zone adds.
    std::int64_t UtcMicroseconds() const { return utcAtStart + std::int64_t(unscaledNow * 1e6); }
    int zoneOffsetMinutes = 0;
    std::int64_t utcAtStart = 0;
    // For a run that people play: at its start, and whenever the app comes back, as nobody counts the time
    // that a device sleeps.
    void TakeDateFromComputer();
};
