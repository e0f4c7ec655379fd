#include "games/board/archery2/Looks.h"

namespace Ostrevan::NPlayers::Archery2 {

DESCRIBE(BowLook, Component) {
    REQUIRED(limbs, upperTip, lowerTip, nock, string);
    FIELDS(yaw, cant);
}
DESCRIBE(RangeLook, Component) {
    REQUIRED(game, leaves, pennants);
    OPERATIONS(OnArrowLanded);
}
DESCRIBE(ShooterHud, Component) {
    REQUIRED(game, pad, stick, knob, round, arrows, tinted);
    OPERATIONS(OnArrowLanded);
}

void BowLook::OnLateFrame() {
    const float side = object.LocalPosition().x < 0 ? -1 : 1;
    limbs->SetLocalRotation(Quat::AroundZ(-cant * side) * Quat::FromEuler({0, 90 + (yaw - 90) * side, 0}));
    string->points = {upperTip->Position(), nock->Position(), lowerTip->Position()};
}

// ---- The range ----

void RangeLook::OnArrowLanded(int score) {
    score_ = score;
    landedUntil_ = TheWorld().clock.now + 1.7;
}

void RangeLook::OnFrame() {
    BlowWind();
    using enum Face::Mood;
    if (game->gameWon()) return;
    const bool hasLanded = TheWorld().clock.now < landedUntil_;
    Character::Each(object, [&](Character& onlooker) {
        if (onlooker.player != game->CurrentPlayer())
            onlooker.mood = hasLanded && score_ == 10 ? Pout : Calm;
        else if (hasLanded)
            onlooker.mood = score_ >= 8 ? Cheer : score_ >= 5 ? Calm : Pout;
        else
            onlooker.mood = game->TouchDirection() ? Strain : Eager;
    });
}

void RangeLook::BlowWind() {
    wind_ = Lerp(wind_, game->WindDirection().xy(), Smoothing(4, TheWorld().clock.delta));
    leaves->drift = wind_ * 3.5f;
    const float hanging = SignedAngle({1, 0}, wind_ + Vec2(0, -0.15f));
    auto phase = float(TheWorld().clock.now * 11);
    for (const Ref<Object>& pennant : pennants) {
        pennant->SetLocalEuler({0, 0, hanging + std::sin(phase) * (2 + 6 * wind_.Length())});
        phase += 2;
    }
}

// ---- The shooter's interface ----

void ShooterHud::OnArrowLanded(int) { hasShot_.at(std::size_t(game->CurrentPlayer())) = true; }

void ShooterHud::OnFrame() {
    const Player shooter = game->CurrentPlayer();
    if (shooter == Player{} || game->gameWon()) return;

    // After a player's first arrow only a stray drag brings the pad back.
    if (!game->canTap() || game->CurrentTouch())
        pad->Scompari(true);
    else if (!hasShot_.at(std::size_t(shooter)))
        pad->object.SetActive(true);
    ShowStick();

    const Color color = PlayerMethods::GetColor(shooter);
    for (const Ref<Graphic>& graphic : tinted) graphic->color = color;
    for (int i = 0; const Ref<Graphic>& arrow : arrows)
        arrow->color = i++ < game->CurrentShotInRound() ? Palette::Ink.WithAlpha(0.15f) : color;
    if (std::exchange(shownRound_, game->CurrentRound()) == game->CurrentRound()) return;
    round->text = std::to_string(shownRound_ + 1) + "/" + std::to_string(game->_numberOfRounds);
    RastelTween::Punch(round->object, 1.4f, 1, 0.4f);
}

// It shows from the press on, although only a drag draws the bow.
void ShooterHud::ShowStick() {
    const std::vector<ToccoRef>& fingers = game->_touchArea->listaTocchi;
    const Tocco* finger = game->CurrentTouch().get();
    if (!finger && game->canTap() && !fingers.empty() && !fingers[0]->hasDragged) finger = fingers[0].get();
    stick->SetActive(finger);
    if (!finger) return;
    const Vec2 start = finger->posizioneInizialeWorld.xy();
    const float depth = object.Position().z;
    stick->SetPosition({start, depth});
    knob->SetPosition({start + ClampLength(finger->posizioneWorld.xy() - start, 0.75f), depth});
}

} // namespace Ostrevan::NPlayers::Archery2
