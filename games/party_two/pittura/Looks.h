// What shows and sounds how the match goes. None of it changes the outcome.
#pragma once

#include "games/common/WalkerLook.h"
#include "games/party_two/pittura/RulloPittura.h"

namespace Ostrevan::Brisolas::Pittura {

// Beside a roller: its painter's mood, its noises, and a ring that runs out with its power-up.
class RollerLook : public Component {
public:
    Ref<RulloPittura> roller;
    Ref<WalkerLook> painter;
    Ref<ShapeRenderer> ring;
    Ref<Particles> drops;
    Ref<Shaker> shaker;
    SoundRef rollSound, bumpSound;

    void OnFrame() override;
    void OnCollisionBegan(const Contact& contact) override;

private:
    float PowerLeft() const;

    float rolled_ = 0; // since the last noise
    float strain_ = 0; // seconds
    bool isSplashing_ = false;
};

// The tape around the floor comes off as the time runs, the last seconds tick, and who leads has a star.
class MatchLook : public Component {
public:
    Ref<ControllerPittura> rules;
    Ref<LineRenderer> tape;
    std::map<Player, Ref<Object>> stars;
    std::map<Player, std::vector<Ref<Object>>> clutter; // cleared away where a person needs the corner
    Ref<Element> exit;                                  // makes room for the watch of who sits opposite
    Color urgentTape;
    SoundRef tickSound, endSound;

    void OnStarted() override;
    void OnLateFrame() override;

private:
    void ShowLeaders();

    int second_ = 0;
};

} // namespace Ostrevan::Brisolas::Pittura
