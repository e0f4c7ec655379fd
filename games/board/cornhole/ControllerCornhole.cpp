/*
 * Runs a bag-throwing match in which each seat has a row of waiting bags. ChangePlayer opens a
 * turn by zooming out and turning the camera, and only then is a bag brought to the throwing spot.
 * LaunchBag makes it lastThrownBag, which the camera follows in OnFrame until BagStoppedMoving
 * clears it. That stop also starts the delay that leads to the next player or to the end, while
 * bags thrown earlier can still gain or lose points when they are pushed.
 */
#include "games/board/cornhole/ControllerCornhole.h"

#include "games/common/SeatAngle.h"

namespace Ostrevan::NPlayers::Cornhole {

DESCRIBE(ControllerCornhole, LevelController) {
    FIELDS(bagTemplate, draggableArea, bagSpawnPoint, redBagSpawnPoint, blueBagSpawnPoint, camera, board,
           postProcessCamera, magnetArea, numberOfBags, numberOfBags3Players, numberOfBags4Players,
           numberOfBags2v2, scoreInBoard, scoreInHole, delayAfterThrow);
    FIELDS(throwPower, maxBagSpeed, bagStopSpeed, speedToTriggerThrow, maxBagHeight, bagMaxDragHeight,
           gravityMultiplier, bagAirborneDrag, bagLandedDrag);
    FIELDS(aiThrowPosition, aiHorizontalVariance, aiVerticalVariance);
    FIELDS(bagScale, bagFoldIntensity, bagSortingOrder, bagHeldOffset, standbyBagCameraOffset,
           standbyBagScale, spaceBetweenStandbyBags, bagShadowOpacity, bagShadowOffset,
           bagShadowMaxHeightOffset);
    FIELDS(zoomOutCameraSize, zoomInCameraSize, cameraAnimationCurve, audioClips, particles);
    // Both users of these points, InitBagsForPlayer and SetSpawnPointPosition, check for none.
    MAY_BE_NONE(greenBagSpawnPoint, yellowBagSpawnPoint);
    NOT_EMPTY(maxSpeedToEnterHole, magnetStrength, holeSize, holeColliderSize, playerColors, trailColors);
}

// Bags for each player. A team match is tested first, so its number holds whatever the player
// count.
int ControllerCornhole::NumberOfBags() const {
    if (gameView()->playingTeamMatch()) return numberOfBags2v2;
    const int count = gameView()->playersCount();
    return count == 4 ? numberOfBags4Players : count == 3 ? numberOfBags3Players : numberOfBags;
}

// ---- The beginning ----

void ControllerCornhole::OnStarted() {
    using enum Player;
    LevelController::OnStarted();
    postProcessCamera->CreateRenderTexture();
    board->Init(OfDifficulty(difficultySetting, holeSize), OfDifficulty(difficultySetting, holeColliderSize));
    for (const Player player : {RED, BLUE, GREEN, YELLOW, RED2, BLUE2}) InitBagsForPlayer(player);
    CameraZoom(zoomOutCameraSize, {});
    camera->background = Color(0.5f, 0.5f, 0.5f);
    gameView()->ShowPlayerStartSelection([this](Player first) {
        currentPlayer = first;
        ChangePlayer();
    });
}

Ref<Object> ControllerCornhole::SpawnPointOf(Player player) const {
    if (player == Player::RED) return redBagSpawnPoint;
    if (player == Player::BLUE) return blueBagSpawnPoint;
    return PlayerMethods::SitsAtTheTop(player) ? greenBagSpawnPoint : yellowBagSpawnPoint;
}

// Only seats that play and have a spawn point get an entry in bags, so its size is the number of
// players that BagStoppedMoving reckons with.
void ControllerCornhole::InitBagsForPlayer(Player player) {
    const Ref<Object> spawnPoint = SpawnPointOf(player);
    if (!gameView()->IsPlayerPlaying(player) || !spawnPoint) return;
    spawnPoint->SetActive(true);
    bags[player] = {};
    for (int i = 0; i < NumberOfBags(); ++i) SpawnBag(player, i, gameView()->IsPlayerBot(player));
}

// Lines up the waiting bags from the seat's own side. With an x offset of 2 and a gap of 0.5, the
// third bag (bagId 2) stands at -1 for RED, 1 for BLUE, -3 for GREEN and 3 for YELLOW. The y
// offset is mirrored for seats at the top.
void ControllerCornhole::SpawnBag(Player player, int bagId, bool ai) {
    using enum Player;
    Object& spawnPoint = *SpawnPointOf(player);
    const float inward = player == RED || player == GREEN || player == BLUE2 ? -1 : 1;
    const float along = player == RED || player == BLUE ? -inward : inward;
    const float ahead = PlayerMethods::SitsAtTheTop(player) ? -1 : 1;
    const Vec3 offset(inward * standbyBagCameraOffset.x + along * spaceBetweenStandbyBags * float(bagId),
                      ahead * standbyBagCameraOffset.y, standbyBagCameraOffset.z);

    CornBag& bag = *bagTemplate->object.Copy(&object, spawnPoint.Position() + offset).Get<CornBag>();
    bag.touchable->telecamera = camera;
    bag.object.SetParent(&spawnPoint);
    bag.object.SetActive(true);
    bags[player].push_back(bag);
    // The bag gets a player number counted from 0, one less than the seat; AddPoints adds the one
    // back.
    bag.Initialize(*this, int(player) - 1, int(bags[player].size()) - 1, ai);
}

// Waiting bags keep their size and their angle on the screen.
void ControllerCornhole::SetSpawnPointPosition() {
    const float closeUp = CloseUpSize();
    // With equal sizes there is no range to measure the zoom in, and InverseLerp would divide by
    // zero.
    const bool zooms = closeUp != zoomOutCameraSize;
    const float out = zooms ? Clamp01(InverseLerp(closeUp, zoomOutCameraSize, camera->halfHeight)) : 0;
    // Scale grows in step with the camera's half height. For a close-up of 4 and a zoomed-out size
    // of 8, a half height of 6 gives 1.5 times the scale and 8 gives twice, so the share of the
    // screen stays the same.
    const float scale = standbyBagScale * Lerp(1.0f, zoomOutCameraSize / closeUp, out);
    for (const Ref<Object>& point :
         {redBagSpawnPoint, blueBagSpawnPoint, greenBagSpawnPoint, yellowBagSpawnPoint}) {
        if (!point) continue;
        point->SetRotation(camera->object.Rotation());
        point->SetLocalScale(scale);
    }
}

// ---- Turns ----

void ControllerCornhole::NextPlayer() {
    currentPlayer = gameView()->GetNextPlayerInTurnCycle(currentPlayer);
    ChangePlayer();
}

void ControllerCornhole::ChangePlayer() {
    gameView()->ChangeTurn(currentPlayer);
    CameraZoom(zoomOutCameraSize, {});
    SetCameraBackgroundColor();
    RotateCamera(currentPlayer, [this] { MakeBagReadyToThrow(currentPlayer); });
}

// Takes the bag that was spawned last. The stack must not be empty, which holds because the match
// ends after NumberOfBags throws for each player.
void ControllerCornhole::MakeBagReadyToThrow(Player player) {
    std::vector<Ref<CornBag>>& stack = bags.at(player);
    bagInPlay = stack.back();
    stack.pop_back();
    // Leaves the spawn point, whose scale and rotation follow the camera.
    bagInPlay->object.SetParent(&object);
    RastelTween::Muovi(bagInPlay->object, bagSpawnPoint->Position(), 0.5f)
        ->SetCurvaAnimazione(CurvaAnimazione::Smooth())
        ->SetOnComplete([this] { bagInPlay->MakeReadyToThrow(); });
    AudioManagerExtensionMethod::Play(audioClips.BagMoveToCenter);
}

// ---- The camera ----

void ControllerCornhole::CameraZoom(float size, Vec2 center) {
    RastelTween::Valore(camera->object, camera->halfHeight, size, 1)
        ->SetCurvaAnimazione(CurvaAnimazione::Smooth())
        ->SetOnUpdate([this](float now) { camera->halfHeight = now; });
    RastelTween::Muovi(camera->object, Vec3(center, camera->object.Position().z), 1)
        ->SetCurvaAnimazione(CurvaAnimazione::Smooth());
}

void ControllerCornhole::SetCameraBackgroundColor() {
    ColorGround(object, *camera, PlayerMethods::GetBackgroundColor(currentPlayer), 0.5f);
}

void ControllerCornhole::RotateCamera(Player player, Callback<void()> onComplete) {
    const bool facesTheTop = camera->object.Up().y < 0;
    // The camera already faces this seat, so the turn goes on at once instead of waiting for a
    // rotation.
    if (facesTheTop == PlayerMethods::SitsAtTheTop(player)) return onComplete();
    TurnToSeat(camera->object, player, 1)
        ->SetCurvaAnimazione(cameraAnimationCurve)
        ->SetOnComplete(std::move(onComplete));
}

// The nearer a throw comes to the board, the closer the camera.
void ControllerCornhole::OnFrame() {
    if (!lastThrownBag) return;
    const Vec2 target = board->object.Position().xy();
    // Measured from y = 0: with the board at 10, a bag at 0 gives 1 and the wide view, at 5 it
    // gives 0.5, and at 10 or beyond it gives 0, the close-up centred on the board.
    const float wayLeft = Clamp01((target.y - lastThrownBag->object.Position().y) / target.y);
    camera->object.SetPosition(Vec3(target * (1 - wayLeft), camera->object.Position().z));
    camera->halfHeight = Lerp(CloseUpSize(), zoomOutCameraSize, wayLeft);
}

// Keeps the width of the view constant: at an aspect of 9:16 this is zoomInCameraSize itself, at
// 3:4 it is 0.75 of it.
float ControllerCornhole::CloseUpSize() const { return zoomInCameraSize * (9.0f / 16) / camera->Aspect(); }

// ---- A throw ----

void ControllerCornhole::GrabBag(CornBag& bag) {
    bagBeingHeld = bag;
    AudioManagerExtensionMethod::Play(audioClips.GrabBag);
}

// Does nothing when no bag is held, as after a launch, so a bag in flight is not pulled back.
void ControllerCornhole::DropBag() {
    if (!bagBeingHeld) return;
    bagBeingHeld->object.SetPosition(bagSpawnPoint->Position());
    bagBeingHeld = nullptr;
    AudioManagerExtensionMethod::Play(audioClips.CancelDrag);
}

void ControllerCornhole::LaunchBag(CornBag& bag) {
    bagBeingHeld = nullptr;
    bag.Launch(throwPower);
    lastThrownBag = bag;
    ++thrownBags;
    AudioManagerExtensionMethod::Play(audioClips.ThrowBag);
}

// Both draws are multiplied by the same factor, so difficulty changes the size of the spread but
// not its proportions.
Vec3 ControllerCornhole::GetAIOffset() const {
    const float sideways = RastelFramework::Random(aiHorizontalVariance);
    const float lengthwise = RastelFramework::Random(aiVerticalVariance);
    return Vec3(sideways, lengthwise) * difficultyCalculatedInverse();
}

// Sound and particles only; points are given when the bag stops or falls into the hole.
void ControllerCornhole::BagLanded(CornBag& bag) {
    if (!BagIntersectsWithBoard(bag)) return;
    AudioManagerExtensionMethod::Play(audioClips.BagLandInBoard);
    PlayParticle(particles.LandParticle, bag.position());
}

// Settles a bag at rest. The last thrown one earns scoreInBoard on the board and nothing beside
// it. An earlier bag that was pushed off gives back the scoreInBoard from its own throw, and one
// that was merely shifted on the board changes nothing. A bag in the hole has already been judged
// by BagInHole.
void ControllerCornhole::BagStoppedMoving(CornBag& bag, bool fellIntoHole) {
    if (!bag.Moving) return;
    const bool isLastThrown = &bag == lastThrownBag.Get();
    if (!BagIntersectsWithBoard(bag)) {
        bag.Despawn();
        AudioManagerExtensionMethod::Play(audioClips.BagLandOutside);
        Judge(bag, isLastThrown ? 0 : -scoreInBoard);
    } else if (isLastThrown && !fellIntoHole) {
        Judge(bag, scoreInBoard);
    }
    if (!isLastThrown) return;
    // Cleared before the delay, so that the camera is free for the next turn's zoom.
    lastThrownBag = nullptr;
    // Emptied stacks stay in bags, so the total holds to the end: two players with 4 bags each
    // make 8 throws.
    const auto goOn = [this] { thrownBags < NumberOfBags() * int(bags.size()) ? NextPlayer() : EndGame(); };
    RastelTween::DelayedCall(object, goOn, delayAfterThrow);
}

void ControllerCornhole::BagInHole(CornBag& bag) {
    const Vec2 hole = board->hole->object.Position().xy();
    Judge(bag, scoreInHole);
    bag.Despawn(hole);
    BagStoppedMoving(bag, true);
    AudioManagerExtensionMethod::Play(audioClips.Score);
    PlayParticle(OfSeat(PlayerMethods::Normalize(bag.player()), particles.RedScoreParticle,
                        particles.BlueScoreParticle, particles.GreenScoreParticle,
                        particles.YellowScoreParticle),
                 hole);
}

// Zero points leave the score alone but are still reported to onJudged, so a miss is heard of too.
void ControllerCornhole::Judge(CornBag& bag, int points) {
    if (points != 0) AddPoints(points, bag.PlayerId);
    if (onJudged) onJudged(bag, points);
}

void ControllerCornhole::AddPoints(int points, int playerId) {
    const Player seat = Player(playerId + 1);
    if (points < 0)
        DecreasePlayerScore(seat, -points);
    else
        IncreasePlayerScore(seat, points, false);
}

// Plays a copy, so that effects can overlap, and has it destroyed afterwards. An effect that is
// not set is skipped.
void ControllerCornhole::PlayParticle(const Ref<Particles>& particle, Vec2 position) {
    if (!particle) return;
    Object& effect = particle->object.Copy(&object, position);
    effect.Get<Particles>()->Play();
    effect.Destroy(3);
}

} // namespace Ostrevan::NPlayers::Cornhole
