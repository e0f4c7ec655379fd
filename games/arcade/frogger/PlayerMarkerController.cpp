/*
 * Shows a marker at the side of the view, level with a frog, while that frog is outside the play
 * area. The start reads the view's corners and pairs frogs with markers by index; each frame then
 * tests the frogs and places or hides their markers. A new screen fit refreshes the corners, but
 * not the list of frogs.
 */
#include "games/arcade/frogger/PlayerMarkerController.h"

#include "games/arcade/frogger/ControllerFrogger.h"

namespace Ostrevan::Brisolas::Frogger {

DESCRIBE(PlayerMarkerController, Component) {
    FIELDS(direction, markerOffset);
    NOT_EMPTY(playerMarkers);
    type.Order(1); // after the controller has listed who plays
}

void PlayerMarkerController::OnStarted() {
    GetScreenCoordinates();
    TheMatch().OnScreenFitted().Add({this, &PlayerMarkerController::GetScreenCoordinates});
    GetPlayers();
    SetDictionary();
}

void PlayerMarkerController::GetScreenCoordinates() {
    gameBottomleft = TheMatch().MainCamera().ViewportToWorld({0, 0});
    gameTopRight = TheMatch().MainCamera().ViewportToWorld({1, 1});
}

void PlayerMarkerController::GetPlayers() { playersInGame = TheMatch().GetFrogsInGame(); }

void PlayerMarkerController::SetDictionary() {
    // Markers without a frog stay off. More frogs than markers would make at() throw.
    for (const Ref<Object>& marker : playerMarkers) marker->SetActive(false);
    markerPlayerDictionary.clear();
    for (std::size_t i = 0; i < playersInGame.size(); ++i)
        markerPlayerDictionary.emplace_back(playersInGame[i], playerMarkers.at(i));
}

void PlayerMarkerController::UpdateMarker() {
    for (const Ref<Frog>& frog : playersInGame)
        MarkerPositionStatus(*frog, !TheMatch().IsObjectInsideGameAreaWithOffset(frog->object.Position()));
}

void PlayerMarkerController::MarkerPositionStatus(Frog& frog, bool show) {
    for (const auto& [owner, marker] : markerPlayerDictionary) {
        if (owner.Get() != &frog) continue;
        marker->SetActive(show);
        if (!show) return;
        const Vec3 place = frog.object.Position();
        // With the left edge at -9 and an offset of 1, the marker stands at -8 and turns by +90
        // degrees, from up to left.
        const bool isLeft = place.x < 0;
        marker->SetPosition(
            {isLeft ? gameBottomleft.x + markerOffset : gameTopRight.x - markerOffset, place.y, 0});
        marker->SetRotation(Quat::AroundZ(isLeft ? direction : -direction));
    }
}

} // namespace Ostrevan::Brisolas::Frogger
