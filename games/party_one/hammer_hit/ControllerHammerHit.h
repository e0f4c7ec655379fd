// A high striker, played in turns: the nearer to upright the needle is stopped, the higher the pill flies. A
// side's score is its best blow.
#pragma once

#include "framework/graphics/SpriteGroup.h"
#include "framework/motion/Pendolo.h"
#include "games/party_one/hammer_hit/Onlookers.h"

namespace Ostrevan::Brisolas::HammerHit {

class ControllerHammerHit : public ControllerLivello {
public:
    static constexpr float NEEDLES_SCORE = -1;

    // ---- Turns and scores (ControllerHammerHit.cpp) ----
    int turns = 0; // of each seat; from the start on, those left in the match
    Ref<Pendolo> pendulum;
    float pendumulSwingSpeedEasy = 0, pendumulSwingSpeedMedium = 0, pendumulSwingSpeedHard = 0;
    Curve pendulumSwingCurve, scoreCurve;
    std::vector<Ref<Bottone>> playerButtons; // by the seat's number less one

    Giocatore currentTurn = Giocatore::RED;
    bool canPlay = false;
    float scoreAngle = 0, rawScore = 0, curvedScore = 0;
    long long redPlayerHighScore = 0, bluePlayerHighScore = 0, yellowPlayerHighScore = 0,
              greenPlayerHighScore = 0;

    void OnPlayerStartSelected(Player player);
    void SetTurn();
    // With the number of a seat.
    void Hit(int currentPlayer);
    void PlayHitAnimation(float forcedScore);
    void SetScore();
    float GetScoreAngle() const;
    float GetRawScore() const;
    float GetCurvedScore() const;
    void SetButtonActive(Giocatore player);
    void SetAllButtonActiveFalse();

    // ---- The computer draws a target, and strikes when the needle's score crosses it ----
    Curve easyScoreProbabilityCurve, mediumlScoreProbabilityCurve, hardScoreProbabilityCurve;
    bool isCpuPlaying = false;
    float targetCpuScore = 0, lastFrameScore = 0, lastFrameNeedle = 0;

    void StartCpuPlayer();
    void CheckCpuHit();

    // ---- The show (Show.cpp) ----
    Ref<Camera> gameCamera;
    float changeTurnAnimationLength = 0, defaultCameraSize = 0;
    Curve changeTurnAnimaitionCurve, cameraZoomInAnimationCurve;

    Ref<SpriteGroup> hammer;
    Ref<Object> hammerTrail, hammerHitPos, hammerIdlePos;
    float hammerAnimationLength = 0, hammerFadeInAnimationLength = 0;
    Curve hammerAnimationCurve;
    Ref<Particles> hammerHitEffect;

    Ref<Object> scoreIndecatorObject, highestPosScoreIndecator, idlePosScoreIndecator;
    Ref<SpriteRenderer> pillColorSprite;
    float scoreIndicatorAnimationLengthNoSlow = 0, scoreIndicatorAnimationLengthSlow = 0;
    Curve scoreIndicatorAnimationCurve, scoreIndicatorSlowMotionCurve;
    Ref<Object> smallNumbersParent, lastBigNumber;
    std::vector<Ref<Particles>> passEffects; // at 10, 20 and so on
    float passEffectSoundPitchIncreaseRatio = 0;
    int passEffectActiveEffectIndex = 0;

    Ref<Shaker> bell;
    Ref<Object> scoreHundredEffect;
    float timeForHundredHitEffect = 0;
    SoundRef hammerHitSound, pillMovementSoundNoSlow, pillMovementSoundSlow, bellRingSound, passEffectSound;
    Ref<Onlookers> onlookers;

    void FadeSmallNumbers(float alpha, float duration, const Curve& curve);
    void StartPassEffect(float score, float animationLength, const Curve& animationCurve);
    void PlayPassEffect();
    void ZoomInCameraEffect(float duration, float targetScorePosY);
    void ZoomOutCameraEffect(float duration, const Curve& curve);
    void ChangeBackGroundColor(Color color, float duration);
    void ResetHammerPosition();
    void ResetScoreIdicatorPosition();

    void Inizializza() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    Player Seat() const { return GiocatoreMethods::ToPlayer(currentTurn); }
    bool IsComputersTurn() const { return GameView::instance->IsPlayerBot(Seat()); }
    long long& BestOfThisSide();
    void Strike();
    Routine ChangeTurn();
    Routine Blow(float score);
    void RingTheBell();
    void Zoom(float share, float y, float duration, const Curve& curve);

    std::vector<TextRenderer*> smallNumberSprites, bigNumberSprites;
};

} // namespace Ostrevan::Brisolas::HammerHit
