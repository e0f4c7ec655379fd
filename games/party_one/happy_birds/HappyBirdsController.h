// Birds fly from wall to wall and hop for candies, past moving spikes. The controller carries them sideways,
// keeps two candies in play and stops it all when one bird has enough.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::HappyBirds {

class Bird;
class BirdBot;
class Collectible;
class SpikeController;

class HappyBirdsController : public ControllerLivello {
public:
    std::vector<Ref<Bird>> birds; // RED, BLUE, GREEN, YELLOW; those that don't play are taken out
    Ref<BirdBot> bot;
    Ref<Camera> cam;
    Ref<SpikeController> spikeController;

    // ---- The arena ----
    Ref<Object> leftWall, rightWall, floor, ceiling; // go to the edges of the screen
    Ref<Object> leftCollideWall, rightCollideWall;   // where a bird's middle turns about

    // ---- Candies ----
    Ref<Object> collectibleTemplate;
    Ref<Object> topBound, rightBound; // of their area, which lies around the origin
    float minDistanceItemItem = 1, minDistanceItemBird = 0.3f;

    // ---- Flight ----
    float gravity = 1, xSpeed = 2, jumpForce = 4;
    bool keepAlignment = false; // all birds mirror one x, and one that was knocked out waits for it

    // ---- A knock-out ----
    Ref<Object> spikeHitParticle;
    float deathDelayDuration = 0, returnToOriginDuration = 1;
    Curve returnToOriginCurve;
    float timeBlack = 0, timeBlackColor = 0; // a bird on its own waits so long, first still, then blinking
    float delay = 0.1f, alpha = 0.5f;        // of the blinking
    Vec2 rotationOnDeath;

    SoundRef jumpSound, hitWallSound, dieSound, collectSound;

    // ---- Settings that no rule reads ----
    Ref<Particles> redJump, blueJump;
    Ref<Object> collideFloor, collideCeiling;
    float gravityAfterDead = 0, bounceRatio = 0.75f, pushoutVelocity = 0;
    float delayBeforeNextSpike = 0, delayBeforeNextRound = 0;
    Vec2Int PVPSpikeInterval, easySpikeInterval, mediumSpikeInterval, hardSpikeInterval;

    // ---- The game as it runs ----
    std::vector<Ref<Collectible>> items;
    float currX = 0, currSpeed = 0; // what aligned birds share
    bool roundOver = false;

    void CollectItem(Collectible& collectible);
    // Clear of birds and candies; in a crowded area, the roomiest point that was tried.
    Vec2 GenerateNextPosition() const;
    void FinishRound();

    float GetSpeed() const { return xSpeed; }
    float GetBeginVelocity(Player player) const;
    Bird* GetBlueBird() const;
    int GetAliveCount() const;
    Vec2Int GetSpikes() const;

    void Inizializza() override;
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    void FitArena();
    bool MoveOrBounce(float& x, float& speed) const;
    Routine DelayFirstCollectibles();
    void AddItem();
};

} // namespace Ostrevan::Brisolas::HappyBirds
