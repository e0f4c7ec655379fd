// What all penguins do, whoever steers them: drop onto their corner, fall into the water, cheer.
#pragma once

#include "framework/graphics/SpriteGroup.h"
#include "games/arcade/broken_tiles/TileGrid.h"
#include "runtime/animate/Animator.h"

namespace Ostrevan::Brisolas::BrokenTiles {

class BrokenTilesController;

class IBrokenTilesResettable {
public:
    virtual ~IBrokenTilesResettable() = default;
    virtual void Register() = 0;
    virtual void Reset() = 0;
};

class BrokenTilesEntity : public Subscriber, public IBrokenTilesResettable {
public:
    // ---- What the content sets ----
    Player myPlayer = Player::RED;
    bool spawnInY0 = false, spawnInX0 = false; // at the bottom, at the left
    float startScaleMultiplier = 1, spawnDuration = 1;
    float fallDuration = 1;
    float delayBeforeStartSplash = 0;   // a share of the fall
    float delayBeforeDestroySplash = 0; // seconds after it
    std::string winAnimationStateName, spawnCadiAnimationStateName, idleFallingAnimationStateName;
    std::string idleAnimationStateName = "Pinguino_Idle";
    std::string isWalkingParameterName = "isWalking", isFallingParameterName = "isFalling";
    std::vector<Ref<SpriteRenderer>> spriteRenderersToPaint;
    Ref<SpriteGroup> spriteGroup;
    Ref<Animator> myAnimator;
    Ref<Object> waterEffectObject, shadowObject;

    // ---- The game as it runs ----
    Ref<Body> myRigidbody;
    Ref<BrokenTilesController> brokenTilesController;
    Vec2 startScale;
    Vec3 startRotation; // its up axis
    bool isSpawning = false, isFalling = false, isDead = false;

    Vec2 Place() const { return object.Position().xy(); }

    virtual void Start();
    void Register() final;
    void Reset() override {}
    virtual void Fall() {}
    void OnRoundWon(Player winnerPlayer);
    // Until it drops in.
    void Hide() { spriteGroup->object.SetActive(false); }

    void OnEnabled() override;
    void OnStarted() override { Start(); }

protected:
    void Paint();
    void Respawn();
    bool MayFall() const;
    // Stands still at once.
    void Halt();
    Routine SpawnRoutine();
    Routine FallRoutine();

private:
    Ref<Object> splash_;
};

} // namespace Ostrevan::Brisolas::BrokenTiles
