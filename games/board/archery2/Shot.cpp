// From the release of an arrow to its score.
#include "games/board/archery2/ControllerArchery2.h"

namespace Ostrevan::NPlayers::Archery2 {

// Runs as a coroutine over several waits. Taps are locked and both the aim and the current arrow
// are taken before the first wait, so a second call in the meantime returns at the guard unless
// both have been set anew.
Routine ControllerArchery2::Shot() {
    if (!_aimPosition || !_currentArrow) co_return;
    SetCanTap(false);
    // The wind shifts the landing point by its full vector, whatever the distance: an aim at x 0.5
    // with a wind of -0.2 lands at 0.3.
    const Vec3 point = *_aimPosition + _windDirection;
    _aimPosition.reset();
    const Ref<Archery2Arrow> arrow = std::exchange(_currentArrow, {});
    arrow->object.SetParent(&object);
    arrow->Shoot();
    const float flightTime = Distance(arrow->object.Position(), point) / _arrowSpeed;

    _windDisplay->SetActive(false);
    _bow->PlayReleaseAnimation();
    SlideBow(0, 0.5f);
    AudioManagerExtensionMethod::Play(_sounds.ArrowTravel);
    AudioManagerExtensionMethod::Play(_sounds.ArrowLaunch);
    MoveCamera(point - Vec3(0, 0, _cameraZoomInOffset), flightTime * _cameraTravelTimeOffset);
    arrow->FlyTo(point, flightTime);
    co_await Seconds(flightTime);

    // No section means a miss. A section worth 0 still counts as hit and keeps its arrow, but gets
    // the wood sound and the miss text.
    const Ref<Archery2TargetSection> section = _target->GetSectionColliding(point);
    const int score = section ? section->Score() : 0;
    if (section) {
        arrow->Hit();
        ShowHitEffect(*section, point);
        PlayHitSound(score);
        _arrowsOnTarget.push_back(arrow);
    } else {
        if (!arrow->Colliding()) arrow->FlyOn(3 * flightTime);
        AudioManagerExtensionMethod::Play(_sounds.Miss);
    }
    // Listeners hear of the score before it is added to the player's total, which follows 0.2
    // seconds later.
    _onArrowLanded.Invoke(score);
    co_await Seconds(0.2f);

    if (score > 0) {
        IncreasePlayerScore(_currentPlayer, score, false);
        // A score above 0 implies a section, so it can be used without a check.
        ShowScoreText(point, "+" + std::to_string(score), section->_color);
    } else {
        ShowScoreText(point, _missText.GetStringaTradotta(), _missTextColor);
    }
    co_await Seconds(1.5f);

    EndShot();
    // Arrows that hit stay visible, as _arrowsOnTarget still lists them.
    if (!section) arrow->Hide();
}

// The camera does not fly on past an arrow that has fallen short.
void ControllerArchery2::ArrowCollidedWithGround(Archery2Arrow& arrow) {
    if (arrow.object.Position().z < _target->object.Position().z) RastelTween::Cancella(_cameraTween);
}

void ControllerArchery2::ShowHitEffect(Archery2TargetSection& section, Vec3 targetPoint) {
    if (section.Score() <= 0) return;
    Particles& burst = section.Score() == 10 ? *_hitParticleBullseye : *_hitParticle;
    // Slightly nearer to the shooter, who looks along positive z, so that the target does not
    // cover the burst.
    burst.object.SetPosition(targetPoint - Vec3(0, 0, 0.1f));
    burst.object.SetActive(true);
    burst.startColor = section._color;
    burst.Play();
    section.TriggerOnHit();
}

void ControllerArchery2::PlayHitSound(int score) {
    if (score == 0) {
        for (const SoundRef& clip : _sounds.WoodHit) AudioManagerExtensionMethod::Play(clip);
        return;
    }
    AudioManagerExtensionMethod::Play(_sounds.BoardHit);
    // The clips start at score 1, so a 10 plays entry 9. A score beyond the list makes at() throw.
    AudioManagerExtensionMethod::Play(_sounds.Scoring.at(std::size_t(score - 1)), {.channel = score});
}

void ControllerArchery2::ShowScoreText(Vec3 position, std::string score, Color color) {
    _scoreText->object.SetPosition(OnInterface(position));
    _scoreText->text = std::move(score);
    _scoreText->color = color;
    _scoreText->object.SetActive(true);
}

} // namespace Ostrevan::NPlayers::Archery2
