/*
 * Sets up the arena and its birds, moves them between the walls and keeps candies in supply.
 * Creation settles who plays and where each bird starts sideways; the start fits the arena and
 * begins the birds, and Inizializza then sets them flying. From there each frame advances either
 * one shared x or each live bird's own, and a bounce flips the bird. A taken candy comes back
 * through CollectItem, and FinishRound freezes the birds and stops the spikes.
 */
#include "games/party_one/happy_birds/HappyBirdsController.h"

#include "frames/view/GameScaler.h"
#include "games/common/VisibleRect.h"
#include "games/party_one/happy_birds/Bird.h"
#include "games/party_one/happy_birds/BirdBot.h"
#include "games/party_one/happy_birds/Collectible.h"
#include "games/party_one/happy_birds/SpikeController.h"

namespace Ostrevan::Brisolas::HappyBirds {

DESCRIBE(HappyBirdsController, ControllerLivello) {
    FIELDS(bot, cam, spikeController, leftWall, rightWall, floor, ceiling, leftCollideWall, rightCollideWall,
           collectibleTemplate, topBound, rightBound, spikeHitParticle, minDistanceItemItem,
           minDistanceItemBird, gravity, xSpeed, jumpForce, keepAlignment);
    FIELDS(deathDelayDuration, returnToOriginDuration, returnToOriginCurve, timeBlack, timeBlackColor, delay,
           alpha, rotationOnDeath, jumpSound, hitWallSound, dieSound, collectSound);
    FIELDS(gravityAfterDead, bounceRatio, pushoutVelocity, delayBeforeNextSpike, delayBeforeNextRound,
           PVPSpikeInterval, easySpikeInterval, mediumSpikeInterval, hardSpikeInterval);
    MAY_BE_NONE(redJump, blueJump, collideFloor, collideCeiling);
    NOT_EMPTY(birds);
}

// ---- From the start to the end ----

void HappyBirdsController::OnCreated() {
    const int count = GameView::instance->playersCount();
    // A lone player still gets two birds, the second for the computer. Birds leave from the back,
    // so with three players the fourth in the list goes.
    for (; std::ssize(birds) > std::max(count, 2); birds.pop_back()) birds.back()->object.Destroy();
    for (const Ref<Bird>& bird : birds) bird->selfX = count <= 2 ? 0 : bird->GetPosition().x;
    currX = std::abs(birds.front()->selfX);
    CPU = count == 1;
    if (Bird* blue = GetBlueBird()) blue->isBot = CPU;
}

void HappyBirdsController::OnStarted() {
    ControllerLivello::OnStarted();
    FitArena();
    cam->object.Get<Shared::Views::GameScaler>()->onFitted.Add({this, &HappyBirdsController::FitArena});
    for (const Ref<Bird>& bird : birds) bird->Begin();
    Run(DelayFirstCollectibles());
}

void HappyBirdsController::FitArena() {
    const Rect view = VisibleRect(*cam);
    leftWall->SetPosition({view.min.x, 0});
    rightWall->SetPosition({view.Max().x, 0});
    floor->SetPosition({0, view.min.y});
    ceiling->SetPosition({0, view.Max().y});
    // The list still holds the candy's old place, so the new one keeps its distance from that too.
    for (const Ref<Collectible>& item : items)
        if (std::abs(item->Place().y) > topBound->Position().y)
            item->object.SetPosition(GenerateNextPosition());
}

void HappyBirdsController::Inizializza() {
    ControllerLivello::Inizializza();
    spikeController->Begin();
    if (CPU) bot->isActive = true;
    currSpeed = xSpeed;
    for (const Ref<Bird>& bird : birds) {
        bird->Init();
        bird->selfVelocity = GetBeginVelocity(bird->color);
    }
    roundOver = false;
}

void HappyBirdsController::FinishRound() {
    // Several birds may reach the winning score on one candy; the end is carried out once.
    if (roundOver) return;
    roundOver = true;
    for (const Ref<Bird>& bird : birds)
        bird->body->freezeX = bird->body->freezeY = bird->body->freezeRotation = true;
    canTap = false;
    spikeController->Stop();
}

// ---- Sideways ----

void HappyBirdsController::OnFrame() {
    // The shared x moves here, once a frame. Inside the loop it would advance once for each bird.
    const bool allBounce = keepAlignment && MoveOrBounce(currX, currSpeed);
    for (const Ref<Bird>& bird : birds) {
        // A knocked-out bird with its own x keeps its place and speed until it is alive again.
        const bool bounces =
            keepAlignment ? allBounce : !bird->isDead && MoveOrBounce(bird->selfX, bird->selfVelocity);
        if (bounces && !roundOver) bird->Flip();
    }
}

// True for a bounce.
bool HappyBirdsController::MoveOrBounce(float& x, float& speed) const {
    const float inside = std::clamp(x, leftCollideWall->Position().x, rightCollideWall->Position().x);
    // A step may overshoot; the next call puts it right. With a wall at 2, x = 1.99 and a step of
    // 0.04, x becomes 2.03; the next call sets it to 2 and reverses the speed. Exactly 2 counts as
    // inside, so the call after that moves away instead of bouncing again.
    if (x == inside) {
        x += speed * TheWorld().clock.delta;
        return false;
    }
    x = inside;
    speed = -speed;
    return true;
}

// ---- Candies ----

Routine HappyBirdsController::DelayFirstCollectibles() {
    co_await Seconds(1);
    AddItem();
    AddItem();
}

void HappyBirdsController::CollectItem(Collectible& collectible) {
    AudioManagerExtensionMethod::Play(collectSound);
    // Goes before AddItem, or the taken candy would still claim room around it.
    std::erase_if(items, [&](const Ref<Collectible>& item) { return item.Get() == &collectible; });
    AddItem();
}

void HappyBirdsController::AddItem() {
    Object& item = collectibleTemplate->Copy(&object, GenerateNextPosition());
    item.SetActive(true);
    items.emplace_back(item.Get<Collectible>());
}

Vec2 HappyBirdsController::GenerateNextPosition() const {
    constexpr int mostTries = 100;
    constexpr float endless = std::numeric_limits<float>::infinity();
    Random& random = TheWorld().random;
    Vec2 best;
    float mostRoom = -endless;
    // Room is what is left beyond the least distances, so the first point with none missing ends
    // the search. With distances of 0.3 to birds and 1 to candies, a point 0.5 from a bird and 0.6
    // from a candy has min(0.2, -0.4) = -0.4 and is only kept in reserve. Starting from minus
    // infinity lets the first point become the best so far.
    for (int i = 0; i < mostTries && mostRoom < 0; ++i) {
        const Vec2 point{rightBound->Position().x * random.Float(-1, 1),
                         topBound->Position().y * random.Float(-1, 1)};
        float room = endless;
        for (const Ref<Bird>& bird : birds)
            room = std::min(room, Distance(point, bird->GetPosition().xy()) - minDistanceItemBird);
        for (const Ref<Collectible>& item : items)
            room = std::min(room, Distance(point, item->Place()) - minDistanceItemItem);
        if (room > mostRoom) {
            mostRoom = room;
            best = point;
        }
    }
    return best;
}

// ---- Questions ----

float HappyBirdsController::GetBeginVelocity(Player player) const { return SideSign(player) * xSpeed; }

Bird* HappyBirdsController::GetBlueBird() const {
    const auto blue = std::ranges::find(birds, Player::BLUE, [](const auto& bird) { return bird->color; });
    // Null when no BLUE bird plays; callers must check.
    return blue == birds.end() ? nullptr : blue->Get();
}

int HappyBirdsController::GetAliveCount() const {
    return int(std::ranges::count_if(birds, [](const auto& bird) { return !bird->isDead; }));
}

Vec2Int HappyBirdsController::GetSpikes() const {
    if (!CPU) return PVPSpikeInterval;
    return OfDifficulty(impostazioneDifficolta, easySpikeInterval, mediumSpikeInterval, hardSpikeInterval);
}

} // namespace Ostrevan::Brisolas::HappyBirds
