// A quick finger in real time, for tests of what frames must not change: each of them sees as much of the way
// as a touch screen has told by then.
#pragma once

#include "runtime/input/Input.h"

// It lands within a frame, after a part of it, moves evenly, and may rest before it is lifted.
inline void Stroke(World& world, Vec2 from, Vec2 to, float seconds, float framesASecond, float part,
                   float rest = 0) {
    constexpr float pointsASecond = 120;
    const float frame = 1 / framesASecond;
    float told = 0;
    input->Press(1, from);
    for (float now = frame * (1 - part); now < seconds + rest; now += frame) {
        for (; told < now; told += 1 / pointsASecond) input->Move(1, Lerp(from, to, Clamp01(told / seconds)));
        world.Frame(frame);
    }
    input->Move(1, to);
    input->Release(1);
    world.Frame(frame);
    world.Frame(frame); // in which a finger is seen that landed and was lifted within one
}
