// Passes the potato round the ring until a throw goes astray; then everybody but its thrower scores.
#pragma once

#include "games/common/FloatingTexts.h"
#include "games/party_one/hot_potato/Ball.h"
#include "games/party_one/hot_potato/Character.h"
#include "games/party_one/hot_potato/PotatoLook.h"

namespace Ostrevan::Brisolas::HotPotato {

class HotPotatoController : public ControllerLivello {
public:
    static inline PerWorld<Ref<HotPotatoController>> instance;

    // A ring for each count, in the order of the throws.
    std::vector<Ref<Character>> characters2Players, characters3Players, characters4Players, characters2vs2;
    Ref<Object> parent2Player, parent3Player, parent4Player, parent2vs2;

    Ref<Object> ball;
    Ref<Ball> ballCode;
    Ref<PotatoLook> ballLook;
    Ref<SpriteRenderer> ballSprite;
    Color ballOriginalColor;
    float throwSpeed = 0, maxThrowDistance = 0, extraThrowDistanceFor2vs2 = 0;
    float maxAngle = 0; // degrees that a holder turns before it must let go

    // For each difficulty; between people the hard ones count.
    Curve easyCurve, mediumCurve, hardCurve; // degrees a second, by the seconds since the first throw
    float easyAngleSnap = 0, mediumAngleSnap = 0, hardAngleSnap = 0;
    Vec2 speedEasyMinMax, speedMediumMinMax, speedHardMinMax; // over which the computer's aim worsens

    Ref<Particles> potatoFallEffect;
    Ref<FloatingTexts> texts;
    SoundRef throwingClip, catchClip, potatoFallClip, pointClip;

    std::vector<Ref<Character>> characters; // the ring in play
    Giocatore turn = Giocatore::RED, holder = Giocatore::RED;
    Ref<Body> ballBody;
    Vec2 lastThrowPosition;
    double roundStartTime = 0;

    void BeginGame(bool opensInput);
    void EndRound();

    Maybe<Character> GetNextCharacter(const Character& character) const;
    // Only the next one after this holder can catch.
    void UpdateColliders(const Character& character);
    void UpdateButtons();

    float GetRotationSpeed() const;
    float GetAngleSnap() const;
    float GetBotScoreChance(float rotationSpeed) const;
    float GetMaxAngle() const { return maxAngle; }
    float GetThrowSpeed() const { return throwSpeed; }
    Vec2 GetBallPosition() const { return ball->Position().xy(); }
    void SetLastThrowPosition(Vec2 position) { lastThrowPosition = position; }
    void SetBallParent() { ball->SetParent(&object); }
    void ResetRoundTime() { roundStartTime = TheWorld().clock.now; }

    void PlayThrowSound() const { AudioManagerExtensionMethod::Play(throwingClip, {.randomPitch = 0.2f}); }
    void PlayCatchSound() const { AudioManagerExtensionMethod::Play(catchClip); }
    void PlayFallSound() const { AudioManagerExtensionMethod::Play(potatoFallClip); }

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    template <class T> const T& ByDifficulty(const T& easy, const T& medium, const T& hard) const {
        return OfDifficulty(CPU ? impostazioneDifficolta : Difficolta::Hard, easy, medium, hard);
    }
    Routine EndRoundRoutine();
    bool GainsByTheFall(Player seat) const;
};

} // namespace Ostrevan::Brisolas::HotPotato
