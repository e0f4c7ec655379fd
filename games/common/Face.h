// The face of whatever lives: it blinks, looks at something and shows a mood.
//
//   - {include: Face, with: {x: 0.16, y: 0.2, mouth: 0}}
//
//   piece->face->mood = Face::Mood::Cheer;
#pragma once

#include "runtime/draw/Pictures.h"
#include "runtime/object/Component.h"

class SpriteRenderer;

namespace Ostrevan::Brisolas::Game {

class Face : public Component {
public:
    enum class Mood { Calm, Eager, Strain, Cheer, Pout };

    Mood mood = Mood::Calm;
    Ref<Object> target; // what it looks at; none: the one who sits behind it

    // ---- What it is made of ----
    Ref<Object> openEyes, shutEyes;
    std::vector<Ref<Object>> pupils;
    Vec2 eyes;           // their middle, seen from the object
    float reach = 0.04f; // how far a pupil goes from the middle of its eye
    Ref<SpriteRenderer> mouth;
    std::vector<PictureRef> mouths; // for each mood; the last one also for those beyond

    // Faces that begin at different times do not blink together.
    void SetTime(float seconds) { time_ = seconds; }

    void OnFrame() override;

protected:
    float time_ = 0; // in seconds; each begins at a moment of its own, so that no two blink together
};
ENUM_NAMES(Face::Mood, Calm, Eager, Strain, Cheer, Pout)

} // namespace Ostrevan::Brisolas::Game
