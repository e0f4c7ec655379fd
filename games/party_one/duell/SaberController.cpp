/*
 * Leads a saber through press, swing and return. ExecuteInteraction merely announces the press; a
 * listener picks the cut or the fail swing, whose end starts the matching way back.
 * _saberIsAnimating stays set from the swing to the end of the return and blocks presses
 * meanwhile.
 */
#include "games/party_one/duell/SaberController.h"

namespace Ostrevan::Brisolas::Duell {

DESCRIBE(SaberController, Component) {
    FIELDS(_saberTransform, _saberBlade, _saberTrail, _saberType, _saberCutAnimation, _saberCutResetAnimation,
           _saberFailAnimation, _saberFailResetAnimation);
    OPERATIONS(ExecuteInteraction);
}

void SaberController::OnStarted() {
    // The blade needs the type before its first strike, as it picks the side of the cut and goes
    // out with its events.
    Blade().Configure(_saberType);
    _saberCutAnimation.OnCompleted.Add({this, &SaberController::OnCompletedCutAnimation});
    _saberFailAnimation.OnCompleted.Add({this, &SaberController::OnCompletedFailAnimation});
    // Both swings strike, the failed one too. The ways back have no OnMoved and strike nothing.
    for (SaberCutAnimation* swing : {&_saberCutAnimation, &_saberFailAnimation})
        swing->OnMoved.Add({&Blade(), &SaberBlade::StrikeWhatItTouches});
    for (SaberResetAnimation* wayBack : {&_saberCutResetAnimation, &_saberFailResetAnimation})
        wayBack->OnCompleted.Add({this, &SaberController::OnCompletedResetAnimation});
}

void SaberController::OnFrame() {
    if (!_saberIsAnimating) return;
    // Those not started return at once. Each swing stands before its way back, so a swing that
    // ends here takes its first step back in the same frame.
    _saberCutAnimation.UpdateAnimation();
    _saberCutResetAnimation.UpdateAnimation();
    _saberFailAnimation.UpdateAnimation();
    _saberFailResetAnimation.UpdateAnimation();
}

void SaberController::ExecuteInteraction() {
    if (!_saberIsAnimating) OnSaberPressed.Invoke(*this, _saberType);
}

void SaberController::Swing(SaberCutAnimation& swing) {
    // Does not ask whether a swing is running; that check lies in ExecuteInteraction.
    _saberIsAnimating = true;
    _saberTrail->SetActive(true);
    swing.StartAnimation(*_saberTransform);
}

void SaberController::OnCompletedCutAnimation() {
    Blade().PlayResetAnimation();
    Return(_saberCutResetAnimation);
}

void SaberController::Return(SaberResetAnimation& wayBack) {
    Blade().SetColliderActive(false);
    _saberTrail->SetActive(false);
    wayBack.StartAnimation(*_saberTransform);
    // Marks the end of the forward swing, whether or not the blade met anything.
    OnSaberHitCompleted.Invoke(_saberType);
}

void SaberController::OnCompletedResetAnimation() {
    Blade().SetColliderActive(true);
    // Cleared before the event, so that a listener can press again at once.
    _saberIsAnimating = false;
    OnSaberResetCompleted.Invoke(_saberType);
}

} // namespace Ostrevan::Brisolas::Duell
