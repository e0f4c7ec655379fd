#pragma once

#include "games/party_one/duell/Items.h"
#include "games/party_one/duell/SaberType.h"

namespace Ostrevan::Brisolas::Duell {

struct ICutter {
    virtual ~ICutter() = default;
    virtual void Cut(ICuttableItem& cuttable) = 0;
    virtual void Hit(IUncuttableItem& uncuttable) = 0;
};

class SaberBlade : public Component, public ICutter {
public:
    Ref<SpriteRenderer> _bladeSprite;
    Ref<BoxCollider> _bladeCollider;
    Color _successAnimationColor, _resetAnimationColor;
    float _successAnimationDuration = 0, _resetAnimationDuration = 0;
    Event<SaberType> OnCutTriggered, OnHitTriggered;

    // A blunt blade passes over fruit.
    bool isSharp = true;

    void Configure(SaberType saberType) { _saberType = saberType; }
    void SetColliderActive(bool active);
    // Strikes what has entered its collider. An overlap query, since the physics step would miss poses
    // between two frames, and always the last one of a swing.
    void StrikeWhatItTouches();
    void Cut(ICuttableItem& cuttable) override;
    void Hit(IUncuttableItem& uncuttable) override;
    void PlaySuccessAnimation();
    void PlayResetAnimation();

private:
    SaberType _saberType = SaberType::None;
    Ref<Collider> _struck; // in this swing
};

} // namespace Ostrevan::Brisolas::Duell
