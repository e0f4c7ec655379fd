// Tug of war: two sides tap, each tap pulls the rope a little, and whoever gets the flag over the own line
// wins the round. The longer a round lasts, the more a tap pulls.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::PullTheRope {

class ControllerPullTheRope : public ControllerLivello {
public:
    using Legs = std::vector<Ref<Object>>;

    // ---- Set in the template. Lists by side have red first, then blue ----
    float yMovePerTap = 0;
    float lerpDelay = 0; // the part of its way that the rope goes in a sixtieth of a second
    float maxDistanceBetweenHeadAndLegs = 0, legMovementValue = 0, legMovementAnimationLength = 0;
    float delayAfterRoundWin = 0;
    int maxScore = 0;
    SoundRef winningSoundEffect;
    std::vector<SoundRef> playerTapSoundEffect;
    Curve yMovementIncreaseRatio; // the part of a full pull, up to this many taps of a side
    int increaseYForHowManyTaps = 1;
    Ref<Object> BlueWinThreshhold, RedWinThreshhold;
    Legs BlueLegs, RedLegs;                  // two each; they stay behind and follow in steps
    std::vector<Ref<Particles>> SweatEffect; // four
    std::vector<Ref<Object>> WinEffect;
    Ref<Object> Flash;
    std::vector<Ref<Object>> Players; // they travel with the rope
    std::vector<Ref<Object>> TwoVTwoLegsAndUpperBody, EndOfRopes;
    Ref<Object> MovingParts, RopeFlag;

    // One pull of a side: 1 is red, 2 is blue.
    void PullRope(int player);
    // Two legs step towards the head of their side, red's 0 or blue's 1.
    void MoveLegs(const Legs& legs, const Object& head, int index);
    void ResetGame();
    void EndGame();

    void OnStarted() override;
    void OnFrame() override;
    void Inizializza() override;

private:
    void PlayRound();
    void WinRound(Giocatore side);
    void TapForComputer();
    void FollowWithLegs(const Legs& legs, int index);
    Routine Step(std::array<Ref<Object>, 2> legs, Vec3 step, int index);

    Vec2 movingPartStartingPos;
    std::array<Vec2, 2> blueLegsStartingPos, redLegsStartingPos;
    double lastTimeBotTapped = 0; // when that was due, so that its pace is the same at any frame rate
    float delayUntilNextTap = 0;
    std::array<int, 2> tapCounter{}; // in this round
    Vec3 ropeTargetPos;
    bool isGameRunning = false; // a round is being played
    std::array<bool, 2> isPlayerMovingLeg{};
};

} // namespace Ostrevan::Brisolas::PullTheRope
