/*
 * Shows which keys work a seat's control by drawing a cap for each key of the KeyFinger above it.
 * The caps are made once, in the first frame that needs them. The hint switches itself off when
 * keys are not needed, no KeyFinger is found or one of its keys has been used.
 */
#include "frames/seats/KeyHint.h"

#include "runtime/input/KeyFingers.h"
#include "runtime/input/SdlInput.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/Canvas.h"
#include "runtime/ui/Label.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(KeyHint, Component) { FIELDS(model, offset); }

static std::string SignOn(Key key) {
    if (key >= Key::A && key <= Key::Z) return LetterOn(key);
    switch (key) {
    case Key::Left:
        return "←";
    case Key::Right:
        return "→";
    case Key::Up:
        return "↑";
    case Key::Down:
        return "↓";
    case Key::Enter:
        return "↵";
    default:
        return std::string(NameOf(key));
    }
}

void KeyHint::OnFrame() {
    const auto finger = object.GetInParents<KeyFinger>();
    const auto wasUsed = [](const auto& entry) { return keyFingers->WasUsed(entry.first); };
    if (!keyFingers->areNeeded || !finger || std::ranges::any_of(finger->keys, wasUsed))
        object.SetActive(false);
    else if (!std::exchange(hasCaps_, true))
        LayOutCaps(*finger); // not sooner: a left-handed player's button has changed its keys by now
}

// Upright for all seats, since everybody at a keyboard sees the screen from below.
void KeyHint::LayOutCaps(const KeyFinger& finger) {
    for (const auto& [key, way] : finger.keys) {
        Object& cap = model->Copy(&object, object.PointToWorld(way + offset));
        cap.SetRotation(object.GetInParents<Canvas>()->object.Rotation());
        // Switched on explicitly, so the model itself can stay off.
        cap.SetActive(true);
        cap.GetInChildren<Label>()->text = SignOn(key);
    }
}

} // namespace Ostrevan::Brisolas::Game
