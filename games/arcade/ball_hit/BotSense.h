// The computer's aim. Three rays turn with its cannon. Once a turn the validator ray sweeps over a marker,
// which rolls how well the next shot will be meant; the rays that meet the ball then set that shot off.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::BallHit {

class BallHitController;

enum class StateName { ShootOffAngle, Missing, ShootStraight };
ENUM_NAMES(StateName, ShootOffAngle, Missing, ShootStraight)

struct StateProbability {
    StateName state = StateName::ShootOffAngle;
    float probabilityRange = 0; // the highest roll that gives it
};
RECORD_FIELDS(StateProbability, state, probabilityRange)

struct DifficultySetting {
    Difficulty difficultyCode = Difficulty::Easy;
    std::vector<StateProbability> states; // by ascending bounds

    const StateProbability& GetState(float value) const;
};
RECORD_FIELDS(DifficultySetting, difficultyCode, states)

struct DifficultySettingsAsset {
    std::vector<DifficultySetting> difficultyList;

    const DifficultySetting& GetDifficulty(Difficulty difficulty) const;
};
RECORD_FIELDS(DifficultySettingsAsset, difficultyList)

class BotSense : public Component {
public:
    Ref<BallHitController> gameController;
    Ref<Object> beachBall;
    Ref<Object> offsetObjectLeft, offsetObjectRight, validatorObject; // each ray runs along its object's up
    Ref<Object> nextActionObject;                                     // the marker
    DifficultySettingsAsset difficultySettingsAsset;
    bool canStraightShot = false, isAimingOffset = false, isMissing = false; // any of them stops the rolls

    DifficultySetting currentDifficulty;
    RayHit hitLeft, hitRight, hitValidator;
    std::optional<StateName> rolledState;

    void EnemyState();
    void BotAimRay();

    void OnStarted() override;
    void OnPhysicsStep() override { BotAimRay(); }
};

} // namespace Ostrevan::Brisolas::BallHit
