// Apple throw: the seats take turns throwing a knife at a turning log. An apple on its way is a point, a
// knife that sticks there already costs one. The last apple ends the game.
#pragma once

#include "games/party_one/knife_hit/KnifeHitBot.h"
#include "games/party_one/knife_hit/KnifeHitLooks.h"
#include "games/party_one/knife_hit/Trunk.h"

namespace Ostrevan::Brisolas::KnifeHit {

class KnifeHitController : public ControllerLivello {
public:
    static inline PerWorld<Ref<KnifeHitController>> instance;

    // ---- Seats and knives ----
    Ref<Object> knifeTemplate;
    Ref<KnifeSettings> bottomLeft, bottomRight, topLeft, topRight;
    Ref<KnifeHitBot> bot;
    int maxKnivesInTrunk = 0; // so many end the game too
    float spawnTime = 0, flyTime = 0, delayBetweenTurns = 0;
    float trunkDistance = 0; // from the centre to the middle of a knife that sticks
    Vec2 knifeBounceMinMaxVelocity, knifeBounceMinMaxRotation;

    // ---- The trunk and its apples. Among people: the medium rotation and the hard count ----
    Rotator easyRotation, mediumRotation, hardRotation;
    Ref<Object> appleTemplate, trunkParent;
    int appleCountEasy = 0, appleCountMedium = 0, appleCountHard = 0;
    float fruitEasyScale = 1, fruitMediumScale = 1, fruitHardScale = 1;
    float distanceFromCenter = 0; // of the apples

    // ---- What is seen and heard ----
    Ref<Object> radius; // a marker on the rim
    Ref<Particles> hitTrunkEffect, missEffect, destroyFruitEffect;
    SoundRef throwSound, scoreSound, missSound, hitFruitSound;
    Ref<KnifeHitLooks> looks;

    // ---- The game as it runs ----
    std::vector<Ref<KnifeSettings>> players;
    Rotator currentRotator;
    std::vector<Ref<KnifeHitApple>> apples;
    int appleCount = 0, currentKnivesInTrunk = 0;

    void OnPlayerStartSelected(Player playerToStart);
    // A button was pressed. It goes by the player, as a left-handed one has the button of another corner.
    void Throw(Player player);
    // 0 for who has no seat.
    int GetPlayerIndexOnList(Player player) const;
    int GetNextPlayerInTurnCycle(Player current) const;
    void ShowYourTurnMessage(Player player);
    static Vec2 Rotate(Vec2 vector, float degrees) { return Rotated(vector, degrees); }

    void RemoveApple(const KnifeHitApple& apple);
    // Waits for no knife but those that still bring a point.
    void FinishIfApplesAreGone();

    void PlaySuccessEffect(Vec2 position, Color colour);
    void PlayFailEffect(Vec2 position);
    void PlayDestroyFruitEffect(Vec2 position);

    void OnCreated() override;
    void OnStarted() override;
    void OnDestroyed() override;

private:
    void SetUp(const Rotator& rotation, int count, std::optional<float> appleScale);
    Routine GameRoutine(int playerToStart);
    void Finish();
    Vec2 OnRim(Vec2 position) const;
};

} // namespace Ostrevan::Brisolas::KnifeHit
