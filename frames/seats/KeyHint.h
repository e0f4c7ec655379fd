// Where there is no touch screen, shows the keys of a seat's button or joystick until one of them is used.
#pragma once

#include "runtime/math/Vector.h"
#include "runtime/object/Component.h"

class KeyFinger;

namespace Ostrevan::Brisolas::Game {

class KeyHint : public Component {
public:
    Ref<Object> model; // a key cap with a label
    Vec2 offset;       // from where each key's finger lands

    void OnFrame() override;

private:
    void LayOutCaps(const KeyFinger& finger);

    bool hasCaps_ = false;
};

} // namespace Ostrevan::Brisolas::Game
