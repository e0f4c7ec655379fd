// What lies on the block: a fruit, or something too hard to cut.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Duell {

struct ICuttableItem {
    virtual ~ICuttableItem() = default;
    virtual void CutByBladeFromLeftDirection() = 0;
    virtual void CutByBladeFromRightDirection() = 0;
};

struct IUncuttableItem {
    virtual ~IUncuttableItem() = default;
    virtual void HitByBlade() = 0;
};

enum class FruitType { Orange, Watermelon, Pomegrenate };
ENUM_NAMES(FruitType, Orange, Watermelon, Pomegrenate)

// Seen from above, its top half hides the bottom one until a cut sends it flying.
class FruitController : public Component, public ICuttableItem {
public:
    FruitType _fruitType = FruitType::Orange;
    Ref<Object> _fruitTop, _fruitTopShadow, _fruitBottom, _fruitBottomShadow;
    Ref<Collider> _fruitCollider;
    float _cutAnimationSpeed = 0;
    Curve _cutAnimationCurve;
    // Corners of the areas in which the top half lands.
    Vec2 _cutLeftPositionMinRange, _cutLeftPositionMaxRange;
    Vec2 _cutRightPositionMinRange, _cutRightPositionMaxRange;
    float _cutRotationForce = 0; // degrees a frame
    float _cutDelayAfterBladeImpact = 0;
    std::vector<Ref<Object>> _shownWhileWhole;

    FruitType GetFruitType() const { return _fruitType; }
    void CutByBladeFromLeftDirection() override;
    void CutByBladeFromRightDirection() override;
    void StartCutAnimation();
    void UpdateCutAnimation();

    void OnCreated() override;
    void OnFrame() override { UpdateCutAnimation(); }

private:
    void CutTowards(Vec2 corner, Vec2 oppositeCorner);

    Vec3 _cutPosition, _initialPosition, _initialRotation, _shadowPositionOffset;
    bool _startedCutAnimation = false;
    float _animationTimer = 0, _cutTimer = 0, _animationStep = 0;
};

class UncuttableController : public Component, public IUncuttableItem {
public:
    void HitByBlade() override;
};

} // namespace Ostrevan::Brisolas::Duell
