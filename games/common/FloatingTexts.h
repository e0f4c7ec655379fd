// Short texts such as "+1" that pop up in a seat's colour, turned to whoever sits there, float and vanish.
//
//   - include: FloatingTexts
//
//   floatingTexts->Show("+1", player, ball->Position());
#pragma once

#include "frames/Player.h"
#include "runtime/object/Component.h"

class ShapeRenderer;
class TextRenderer;

namespace Ostrevan::Brisolas::Game {

// Its children are the pool; when all are in use, the oldest starts again.
class FloatingTexts : public Component {
public:
    float seconds = 0.9f;    // unscaled
    float rise = 0.7f;       // in its own units: scale the object for a camera that sees more
    bool turnsToSeat = true; // not on a split screen, where the seat's camera is turned already

    void Show(std::string_view text, Shared::NPlayers::Player seat, Vec3 place);

    void OnCreated() override;
    void OnFrame() override;

private:
    struct Bubble {
        Ref<ShapeRenderer> pill;
        Ref<TextRenderer> words;
        Vec3 start;
        float age = 0;
    };
    void Pose(const Bubble& bubble) const;

    std::vector<Bubble> bubbles_;
    std::size_t next_ = 0;
};

} // namespace Ostrevan::Brisolas::Game
