/*
 * Colours the bow, turns it gradually and fits the pull animation to the duration set.
 */
#include "games/board/archery2/Archery2Bow.h"

namespace Ostrevan::NPlayers::Archery2 {

DESCRIBE(Archery2Bow, Component) {
    FIELDS(_animator, _arrowPlaceholder, _pullAnimationDuration);
    NOT_EMPTY(_playerColorRenderers);
}

void Archery2Bow::OnCreated() {
    _audioSource = object.Add<SoundSource>();
    // A duration of 0.5 s gives speed 2.
    _animator->SetNumber("PullAnimationSpeed", 1 / _pullAnimationDuration);
}

void Archery2Bow::SetPlayer(Player player) {
    // The exchange hands back the former player, so a repeated one starts no new tint.
    if (std::exchange(_currentPlayer, player) != player) SetColor(PlayerMethods::GetColor(player));
}

void Archery2Bow::SetColor(Color color) {
    for (const Ref<Renderer>& renderer : _playerColorRenderers) RastelTween::Colore(*renderer, color, 0.5f);
}

void Archery2Bow::LookAt(Vec3 point) {
    // 3 % of the way per 1/60 s at any frame rate: a frame of 1/30 s takes 1 - 0.97 * 0.97 =
    // 0.059.
    const float blend = 1 - std::pow(0.97f, TheWorld().clock.delta * 60);
    const Quat turn = Quat::Between(object.Forward(), point - object.Position());
    object.SetRotation(Nlerp(object.Rotation(), turn, blend));
}

} // namespace Ostrevan::NPlayers::Archery2
