/*
 * Plays a tug of war in rounds. Inizializza opens a round, PullRope shifts a target for the rope,
 * and OnFrame draws the rope towards that target and compares the flag with both lines. A won
 * round clears isGameRunning and, after a delay, leads to ResetGame, which asks for Inizializza
 * again, or to EndGame. Red pulls towards lower y, blue towards higher y. The legs follow by
 * themselves in routines, with a flag for each side.
 */
#include "games/party_two/pull_the_rope/ControllerPullTheRope.h"

namespace Ostrevan::Brisolas::PullTheRope {

DESCRIBE(ControllerPullTheRope, ControllerLivello) {
    FIELDS(yMovePerTap, lerpDelay, maxDistanceBetweenHeadAndLegs, legMovementValue,
           legMovementAnimationLength, delayAfterRoundWin, maxScore, winningSoundEffect, playerTapSoundEffect,
           yMovementIncreaseRatio, increaseYForHowManyTaps, BlueWinThreshhold, RedWinThreshhold, SweatEffect,
           WinEffect, Flash, Players, TwoVTwoLegsAndUpperBody, EndOfRopes, MovingParts, RopeFlag);
    // OnStarted reads two legs of each side by index without a check, so one leg in a list is not
    // enough.
    NOT_EMPTY(BlueLegs, RedLegs);
    OPERATIONS(PullRope);
}

static int IndexOf(Giocatore side) { return static_cast<int>(side) - 1; }

// ---- The course of a match ----

void ControllerPullTheRope::OnStarted() {
    ControllerLivello::OnStarted();
    movingPartStartingPos = MovingParts->Position().xy();
    for (int i = 0; i < 2; ++i) {
        blueLegsStartingPos[i] = BlueLegs[i]->Position().xy();
        redLegsStartingPos[i] = RedLegs[i]->Position().xy();
    }
    const bool isTeamMatch = GameView::instance->IsPlayerPlaying(Player::BLUE2);
    for (const Ref<Object>& part : TwoVTwoLegsAndUpperBody) part->SetActive(isTeamMatch);
    for (const Ref<Object>& end : EndOfRopes) end->SetActive(!isTeamMatch);
}

void ControllerPullTheRope::Inizializza() {
    ControllerLivello::Inizializza();
    isGameRunning = true;
    lastTimeBotTapped = TheWorld().clock.now;
    // The target starts from where the rope stands, so ResetGame must have put the rope back
    // before this runs.
    ropeTargetPos = MovingParts->Position();
    tapCounter = {};
    Character::Each(object, [](Character& character) { character.mood = Character::Mood::Strain; });
}

void ControllerPullTheRope::OnFrame() {
    if (isGameRunning) PlayRound();
    // After the round, too, or the pullers would float in front of their feet.
    FollowWithLegs(RedLegs, 0);
    FollowWithLegs(BlueLegs, 1);
}

void ControllerPullTheRope::PlayRound() {
    // Makes the pace independent of the frame rate. With lerpDelay 0.1, a frame of 1/30 s gives 1
    // - 0.9^2 = 0.19, as much as two frames of 1/60 s.
    const float part = 1 - std::pow(1 - Clamp01(lerpDelay), TheWorld().clock.delta * 60);
    MovingParts->SetPosition(Lerp(MovingParts->Position(), ropeTargetPos, part));
    const float flag = RopeFlag->Position().y;
    if (flag > BlueWinThreshhold->Position().y) WinRound(Giocatore::BLU);
    if (flag < RedWinThreshhold->Position().y) WinRound(Giocatore::ROSSO);
    // After a win in this same frame the tap has no effect, because PullRope finds isGameRunning
    // false.
    if (CPU) TapForComputer();
}

void ControllerPullTheRope::WinRound(Giocatore side) {
    AumentaPunteggioGiocatore(side, 1, false);
    WinEffect.at(IndexOf(side))->SetActive(true);
    isGameRunning = false;
    AudioManagerExtensionMethod::Play(winningSoundEffect, {.channel = 1});
    Character::ShowWinner(object, GiocatoreMethods::ToPlayer(side));
    // The point is already added here: with maxScore 3, the third win asks whether 3 < 3 and goes
    // to EndGame.
    const auto next = GetPunteggioGiocatore(side) < maxScore ? &ControllerPullTheRope::ResetGame
                                                             : &ControllerPullTheRope::EndGame;
    RastelTween::DelayedCall(object, {this, next}, delayAfterRoundWin);
}

void ControllerPullTheRope::ResetGame() {
    isGameRunning = false;
    TransizioneExtensionMethod::Appari(Flash);
    MovingParts->SetPosition(movingPartStartingPos);
    for (int i = 0; i < 2; ++i) {
        WinEffect.at(i)->SetActive(false);
        BlueLegs[i]->SetPosition(blueLegsStartingPos[i]);
        RedLegs[i]->SetPosition(redLegsStartingPos[i]);
    }
    Character::Each(object, [](Character& character) { character.mood = Character::Mood::Calm; });
    controller->AttivaCoolDown(0, {this, &ControllerPullTheRope::Inizializza});
}

void ControllerPullTheRope::EndGame() {
    GameFinished();
    isGameRunning = false;
}

// ---- Pulling ----

void ControllerPullTheRope::PullRope(int player) {
    if (!isGameRunning) return;
    const int side = player - 1;
    AudioManagerExtensionMethod::Play(playerTapSoundEffect.at(side), {.randomPitch = 0.08f, .channel = 1});

    // Takes the count before this tap. With increaseYForHowManyTaps 2, the first three taps read
    // the curve at 0, 0.5 and 1, and the fourth pulls in full. The setting must be above 0, as the
    // first tap divides by it.
    const int taps = tapCounter.at(side)++;
    const float strength = taps > increaseYForHowManyTaps
                               ? 1
                               : yMovementIncreaseRatio.At(float(taps) / float(increaseYForHowManyTaps));
    ropeTargetPos.y += (player == 2 ? yMovePerTap : -yMovePerTap) * strength;

    // Drops fly at every tap, dust rises while the side has the upper hand.
    SweatEffect.at(side)->Stop();
    SweatEffect.at(side)->Play();
    SweatEffect.at(side + 1)->Stop();
    SweatEffect.at(side + 2)->Play();
    Character::Each(*Players.at(side), [](Character& character) { character.Heave(); });
}

void ControllerPullTheRope::TapForComputer() {
    if (TheWorld().clock.now <= lastTimeBotTapped + delayUntilNextTap) return;
    PullRope(2);
    // Counts from the due time and not from the present, so lateness does not pile up: due at 1.20
    // and tapped at 1.23, the next wait still starts at 1.20.
    lastTimeBotTapped += delayUntilNextTap;
    delayUntilNextTap = 1 - RastelFramework::Random(PrendiIntervalloDifficolta());
}

// ---- Legs ----

void ControllerPullTheRope::FollowWithLegs(const Legs& legs, int index) {
    const Object& head = *Players.at(index);
    const float distance = Distance(head.Position().xy(), legs[0]->Position().xy());
    if (distance > maxDistanceBetweenHeadAndLegs && !isPlayerMovingLeg[index]) MoveLegs(legs, head, index);
}

void ControllerPullTheRope::MoveLegs(const Legs& legs, const Object& head, int index) {
    const bool isDown = legs[0]->Position().y > head.Position().y;
    Run(Step({legs[0], legs[1]}, {0, isDown ? -legMovementValue : legMovementValue}, index));
}

Routine ControllerPullTheRope::Step(std::array<Ref<Object>, 2> legs, Vec3 step, int index) {
    isPlayerMovingLeg[index] = true;
    // One leg after the other, so a step takes twice legMovementAnimationLength. Until then the
    // flag keeps FollowWithLegs from starting another.
    for (const Ref<Object>& leg : legs) {
        RastelTween::Muovi(leg, leg->Position() + step, legMovementAnimationLength);
        co_await Seconds(legMovementAnimationLength);
    }
    isPlayerMovingLeg[index] = false;
}

} // namespace Ostrevan::Brisolas::PullTheRope
