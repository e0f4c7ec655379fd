/*
 * Sets up a crossing match and keeps the edges of its play area. Creation registers the one
 * controller and measures the view; the start then switches on one random track, prepares the
 * computer's frog if there is one, lists the frogs of people and hands the track to the audio.
 * FitScreen runs again when the view is refitted and renews the corners and the scaling factor,
 * which the area tests and ScaleObjects read. The button methods let a frog lock its seat's button
 * in a mishap and free it once home.
 */
#include "games/arcade/frogger/ControllerFrogger.h"

#include "frames/view/GameScaler.h"
#include "games/arcade/frogger/LaneAudio.h"
#include "runtime/base/Text.h"

namespace Ostrevan::Brisolas::Frogger {

DESCRIBE(ControllerFrogger, LevelController) {
    FIELDS(audioController, redButton, blueButton, greenButton, yellowButton, mainCamera, botFrog,
           botGoalLane, killOffScreenPlayer, hardModeSpeedMultiplier, perfectJumpEnabledTracks,
           objectScalingFactor, cameraXOffset);
    FIELDS(easyBotMissJumpThreshold, mediumBotMissJumpThreshold, hardBotMissJumpThreshold, missJumpDelay,
           exclusionLayerMask, carLayerMask, platformLayerMask, lanesLayerMask, emergencyTimerThreshold,
           rangeDistance, secondRangeDistance, detectionSquareSize, secondDetectionSquareSize,
           platformDetectionSize, harmDetectionSize);
    // SelectTrack indexes into either track list, so neither may be empty.
    NOT_EMPTY(playerFrogs, trackList, easyTrackList);
    OPERATIONS(SlowDownTime, CalculateScreenSize, PauseDetection);
}

void ControllerFrogger::OnCreated() {
    if (*Instance) throw std::logic_error("Only one instance allowed!");
    Instance = Ref(*this);
    FitScreen();
    OnScreenFitted().Add({this, &ControllerFrogger::FitScreen});
}

void ControllerFrogger::OnStarted() {
    LevelController::OnStarted();
    // Has to come before SetAudioLanes, since EnabledTrack() dereferences what is set here.
    SelectTrack();
    if (isVsComputer) {
        // Easy and medium keep the normal speed; hard alone takes the multiplier.
        speedMultiplier = OfDifficulty(difficultySetting, 1.0f, 1.0f, hardModeSpeedMultiplier);
        InitializeBot();
    }
    for (const Ref<Frog>& frog : playerFrogs)
        if (gameView()->IsPlayerPlaying(frog->player) && !gameView()->IsPlayerBot(frog->player))
            playersInGame.push_back(frog);
    audioController->SetAudioLanes(EnabledTrack());
}

void ControllerFrogger::OnDestroyed() {
    // SlowDownTime may have left the world's clock at a quarter, and that would outlast the match.
    TheWorld().clock.scale = 1;
    LevelController::OnDestroyed();
}

void ControllerFrogger::SelectTrack() {
    for (const Ref<Object>& track : trackList) track->SetActive(false);
    for (const Ref<Object>& track : easyTrackList) track->SetActive(false);

    // The easy computer has its own list; medium, hard and matches between people share the full
    // one. selectedLevel is an index into the list taken here, so the same number can mean
    // different tracks.
    const auto& tracks = isVsComputer ? OfLevel(easyTrackList, trackList, trackList) : trackList;
    selectedLevel = TheWorld().random.Int(0, int(tracks.size()));
    Log::Info(Format("ControllerFrogger selected track {0}", selectedLevel));
    enabledTrack = tracks[selectedLevel];
    enabledTrack->SetActive(true);
    enablePerfectJumps = std::ranges::count(perfectJumpEnabledTracks, enabledTrack) > 0;
}

void ControllerFrogger::SlowDownTime() {
    float& scale = TheWorld().clock.scale;
    // Any scale other than 1 goes back to 1, not just the 0.25 set here.
    scale = scale == 1 ? 0.25f : 1;
}

std::string PlaceAsText(const Object& object) {
    const Vec3 place = object.Position();
    return Format("({0:0.00}, {1:0.00}, {2:0.00})", place.x, place.y, place.z);
}

// ---- Buttons ----

Bottone& ControllerFrogger::ButtonOf(Player player) const {
    if (player < Player::RED || PlayerMethods::IsSecond(player))
        throw std::invalid_argument("Player not found");
    return *OfSeat(player, redButton, blueButton, greenButton, yellowButton);
}

void ControllerFrogger::BlockPlayerButton(Player player) {
    if (inited) ButtonOf(player).Disattiva();
}

void ControllerFrogger::ActivatePlayerButton(Player player) {
    // Once the match is won the button stays off, even for a frog that gets home later.
    if (inited && !gameWon()) ButtonOf(player).Attiva();
}

// ---- The view ----

Event<>& ControllerFrogger::OnScreenFitted() const {
    return mainCamera->object.Get<Shared::Views::GameScaler>()->onFitted;
}

void ControllerFrogger::CalculateScreenSize() {
    aspectRatio = mainCamera->Aspect();
    // Only raises the flag, which is why FitScreen lowers it first.
    if (aspectRatio > 0.6f) shouldResize = true;
}

void ControllerFrogger::FitScreen() {
    shouldResize = false; // the phone may have been folded
    CalculateScreenSize();
    // Traffic must come and go out of sight, but not from so far that the rivers stay empty at first.
    const float widening = aspectRatio > 1.6f ? 2 : std::max(1.0f, aspectRatio + 0.1f);
    // Takes out the previous widening before putting in the new one, so repeated refits don't pile
    // up. Going from aspect 0.5 to 1.2 multiplies the factor by 1.3 / 1, and going back by 1 /
    // 1.3.
    objectScalingFactor *= widening / std::exchange(widening_, widening);

    const Vec3 center = mainCamera->object.Position();
    const float h = mainCamera->halfHeight, w = h * aspectRatio;
    topLeft = center + Vec3(-w, h, 0);
    topRight = center + Vec3(w, h, 0);
    bottomLeft = center + Vec3(-w, -h, 0);
    bottomRight = center + Vec3(w, -h, 0);
}

// Sets the width outright instead of multiplying it, so scaling an object twice does no more than
// once.
void ControllerFrogger::ScaleObjects(const std::vector<Ref<Object>>& objects) const {
    if (!shouldResize) return;
    for (const Ref<Object>& each : objects)
        each->SetLocalScale({objectScalingFactor, each->LocalScale().y, 0});
}

// A positive offset moves both sides inward, a negative one outward; top and bottom stay. With
// sides at -3 and 3, an offset of 1 accepts -2 to 2 and an offset of -1 accepts -4 to 4. A
// position exactly on an edge is outside.
bool ControllerFrogger::IsObjectInsideGameAreaWithOffset(Vec3 position, float xOffset) const {
    return topLeft.x + xOffset < position.x && position.x < topRight.x - xOffset &&
           bottomLeft.y < position.y && position.y < topLeft.y;
}

bool ControllerFrogger::IsObjectInsideGameAreaWithOffset(Vec3 position) const {
    return IsObjectInsideGameAreaWithOffset(position, cameraXOffset);
}

bool ControllerFrogger::IsObjectInsideGameAreaWithInvertedOffset(Vec3 position) const {
    return IsObjectInsideGameAreaWithOffset(position, -cameraXOffset);
}

bool ControllerFrogger::IsObjectInsideGameAreaNoOffset(Vec3 position) const {
    return IsObjectInsideGameAreaWithOffset(position, 0);
}

bool ControllerFrogger::IsObjectInsideGameAreaOnlySides(Vec3 position) const {
    return topLeft.x < position.x && position.x < topRight.x;
}

} // namespace Ostrevan::Brisolas::Frogger
