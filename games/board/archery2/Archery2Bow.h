// The bow before the camera. It takes the shooter's colour and leans towards the aim.
#pragma once

#include "games/common/Game.h"
#include "runtime/animate/Animator.h"
#include "runtime/sound/SoundSource.h"

namespace Ostrevan::NPlayers::Archery2 {

class Archery2Bow : public Component {
public:
    std::vector<Ref<Renderer>> _playerColorRenderers;
    Ref<Animator> _animator;
    Ref<Object> _arrowPlaceholder;
    float _pullAnimationDuration = 1;
    Ref<SoundSource> _audioSource; // added at creation

    Object& ArrowPlaceholder() const { return *_arrowPlaceholder; }
    Player CurrentPlayer() const { return _currentPlayer; }

    void SetPlayer(Player player);
    void SetColor(Color color);
    // One frame's share of the turn towards a point.
    void LookAt(Vec3 point);
    void ResetRotation() { object.SetRotation({}); }

    void PlayPullAnimation() { _animator->SetTrigger("Pull"); }
    void PlayReleaseAnimation() { _animator->SetTrigger("Release"); }
    void ResetAnimation() { _animator->SetTrigger("Reset"); }

    void OnCreated() override;

private:
    Player _currentPlayer = Player{};
};

} // namespace Ostrevan::NPlayers::Archery2
