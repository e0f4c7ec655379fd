// The rounds: a new arena, a countdown, a fight until the first head is hit, and the fall in slow motion.
// Wrestlers and hazards live for one round, and hear of the match only through the events here.
#pragma once

#include "frames/seats/GameButtonView.h"
#include "games/arcade/wrestle/WrestleSettings.h"
#include "games/common/SlowMotion.h"

namespace Ostrevan::Brisolas::Wrestle {

class WrestleController : public LevelController {
public:
    static inline PerWorld<Ref<WrestleController>> instance;

    static inline PerWorld<Event<Player>> OnButtonPress, OnButtonRelease;
    static inline PerWorld<Event<>> OnBodyRotationsUpdate, OnNewRoundStarted, OnPlayersRelease, OnRoundEnd;

    std::string playerLayer;
    Ref<WrestleSettings> settings;
    std::vector<Ref<GameButtonView>> buttons;
    Ref<SlowMotion> slowMotion;

    // By kind and by whether the button is held.
    std::map<std::pair<WrestleBodyType, bool>, RotationInfo> bodyRotations;
    bool isRoundEnded = false, isPlayersReleased = false;

    void StartNewRound();
    void ReleasePlayers();
    void Initialize() override;
    void OnHeadHit(Player player);
    void HandleRoundEnd(Player winner);
    void HandleSlowMotion(bool state);
    void SetBodyRotations(const std::vector<RotationInfo>& list);

    void OnPlayerButtonPressed(const GameButtonView& button) { OnButtonPress->Invoke(button.player); }
    void OnPlayerButtonReleased(const GameButtonView& button) { OnButtonRelease->Invoke(button.player); }
    void ActivateButtons();
    void DeactivateButtons();
    void DeactivateButton(Player player);

    // Counter-clockwise, by radians.
    static Vec2 Rotate(Vec2 vector, float angle) { return Rotated(vector, angle * RADIANS_TO_DEGREES); }

    void OnCreated() override { instance = this; }
    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;
};

// Those of the running match.
inline const WrestleSettings& Settings() { return *WrestleController::instance->settings; }

} // namespace Ostrevan::Brisolas::Wrestle
