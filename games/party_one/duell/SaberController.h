// A seat's saber: ready, swinging forward, or on its way back.
#pragma once

#include "games/party_one/duell/SaberAnimations.h"
#include "games/party_one/duell/SaberBlade.h"

namespace Ostrevan::Brisolas::Duell {

class SaberController : public Component {
public:
    SaberType _saberType = SaberType::None;
    Ref<Object> _saberTransform; // the part that moves
    Ref<SaberBlade> _saberBlade;
    Ref<Object> _saberTrail;
    SaberCutAnimation _saberCutAnimation, _saberFailAnimation;
    SaberResetAnimation _saberCutResetAnimation, _saberFailResetAnimation;

    Event<SaberController&, SaberType> OnSaberPressed;
    Event<SaberType> OnSaberHitCompleted, OnSaberResetCompleted;

    SaberBlade& Blade() const { return *_saberBlade; }
    bool IsAnimating() const { return _saberIsAnimating; }

    // A press, which the rules answer with one of the two swings, or not at all.
    void ExecuteInteraction();
    void ExecuteCutAnimation() { Swing(_saberCutAnimation); }
    void ExecuteFailAnimation() { Swing(_saberFailAnimation); }

    void OnStarted() override;
    void OnFrame() override;

private:
    void Swing(SaberCutAnimation& swing);
    void Return(SaberResetAnimation& wayBack);
    void OnCompletedCutAnimation();
    void OnCompletedFailAnimation() { Return(_saberFailResetAnimation); }
    void OnCompletedResetAnimation();

    bool _saberIsAnimating = false;
};

} // namespace Ostrevan::Brisolas::Duell
