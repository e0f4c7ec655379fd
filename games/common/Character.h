// One of the little characters of the seats, alive: it breathes, blinks, looks at what matters and shows how
// it feels. It stands on its feet, one unit and a bit tall, and is there only if its seat plays.
//
//   - include: Character
//     object: Red
//     Character: {player: RED, target: Ball}
//
//   red->mood = Character::Mood::Strain;
#pragma once

#include "frames/Player.h"
#include "games/common/Face.h"

class ShapeRenderer;

namespace Ostrevan::Brisolas::Game {

using namespace Shared::NPlayers;

class Character : public Face {
public:
    Player player = Player::RED; // decides shape and colour

    // ---- What it is made of, beside the face ----
    Ref<Object> figure;
    Ref<SpriteRenderer> body;
    std::vector<Ref<SpriteRenderer>> lids; // the left one, the right one
    std::vector<Ref<ShapeRenderer>> hands; // the object around them is off until a game wants them

    // One great effort, such as a pull or a push.
    void Heave() { effort_ = 1; }

    // Visits all characters at an object and below it.
    template <class F> static void Each(Object& top, F&& visit) {
        top.EachInTree([&](Object& object) {
            if (auto character = object.Get<Character>()) visit(*character);
        });
    }
    // The one whose turn it is can hardly wait.
    static void ShowTurn(Object& game, Player player);
    // The winner and its partner cheer, the others pout.
    static void ShowWinner(Object& game, Player winner);
    // When the match is over: all who have the most points cheer, the others pout.
    static void ShowEnd(Object& game);

    void OnCreated() override;
    void OnFrame() override;

private:
    void SlantLids();
    void Move();

    float effort_ = 0, size_ = 1;
    Mood shownMood_ = Mood::Calm;
    float leap_ = 0; // from where the mood before left the figure to where the present one has it
};

} // namespace Ostrevan::Brisolas::Game
