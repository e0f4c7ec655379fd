#include "games/arcade/stack_jump/BrickStackJump.h"

namespace Ostrevan::Brisolas::CakeTower {

DESCRIBE(BrickStackJump, Component) {
    FIELDS(isBrickPassed, scoreCalculated, successColor);
    MAY_BE_NONE(perfectScoreEffect, leftPoint, rightPoint);
    OPERATIONS(PlayPerfectBrickEffect);
}

void BrickStackJump::PlayPerfectBrickEffect() {
    perfectScoreEffect->Get<SpriteRenderer>()->color = successColor;
    perfectScoreEffect->SetActive(true);
    perfectScoreEffect->SetLocalScale({1, 0.2f, 1});
    RastelTween::Scala(perfectScoreEffect, 1, 0.35f)->SetCurvaAnimazione(TipoCurvaAnimazione::BackOut);
}

void BrickStackJump::StopSliding() {
    if (brickTween) brickTween->Cancella();
}

float BrickStackJump::DistanceFromEnds(Vec2 place) const {
    return std::min((leftPoint->Position().xy() - place).Length(),
                    (rightPoint->Position().xy() - place).Length());
}

void BrickStackJump::OnTriggerEntered(const Contact& contact) {
    if (contact.other.object.tag == "Player") isBrickPassed = true;
}

// After the tweens, so that the lower one never lags by a frame.
void BrickStackJump::OnLateFrame() {
    if (!brickUnder) return; // it is no double, or the lower one has gone already
    Object& under = brickUnder->object;
    const float x = object.Position().x;
    if (under.Position().x != x) under.SetPosition({x, under.Position().y, 0});
}

} // namespace Ostrevan::Brisolas::CakeTower
