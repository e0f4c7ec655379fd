/*
 * Hangs a copy of the chosen track's background under the manager's object and keeps its strips
 * drifting with the camera. The track selection event brings the copy and hands each strip the
 * object to follow. From then on a strip works alone: it measures a tile and notes the starting
 * places once, then places its tiles anew in each late frame.
 */
#include "games/arcade/gravity_run/GravityRunParallax.h"

#include "games/arcade/gravity_run/GravityRunTrackSpawner.h"
#include "games/common/InTree.h"

namespace Ostrevan::Brisolas::GravityRun {

DESCRIBE(GravityRunParallaxManager, Subscriber) {
    FIELDS(settings, transformToFollow, backgroundPosition, backgroundRotation, backgroundLayer);
}

void GravityRunParallaxManager::OnEnabled() {
    Subscribe(*GravityRunObstaclesSimulator::OnTrackSelected,
              {this, &GravityRunParallaxManager::InstantiateBackground});
}

void GravityRunParallaxManager::InstantiateBackground(const GravityRunTrack& track) {
    if (background) background->Destroy();
    background = track.trackBackground->Copy(&object);
    background->SetLocalEuler(backgroundRotation);
    background->SetLocalPosition(backgroundPosition);
    SetLayerInTree(*background, backgroundLayer);
    // OnLateFrame reads cameraToFollow without a check, so each strip must have it before its
    // first frame.
    for (GravityRunParallax* strip : background->AllInChildren<GravityRunParallax>())
        strip->cameraToFollow = transformToFollow;
}

DESCRIBE(GravityRunParallax, Component) {
    FIELDS(sizeReference, parallexEffect, useNonSeamlessSprites, tranformsToRepeat);
}

void GravityRunParallax::OnStarted() {
    length = sizeReference->WorldBounds().Size().x;
    if (!useNonSeamlessSprites) tranformsToRepeat.push_back(object);
    for (const Ref<Object>& tile : tranformsToRepeat) startPositionsX.push_back(tile->Position().x);
}

void GravityRunParallax::OnLateFrame() {
    const float camera = cameraToFollow->Position().x;
    // passed minus start is how far the camera is ahead of a tile. With length 20, three tiles and
    // an effect of 0.5, the tile with start -20 stands at -19 when the camera is at 2; passed is
    // 1, more than 0, so its start becomes 40.
    const float passed = camera * (1 - parallexEffect), strip = length * float(tranformsToRepeat.size());
    for (std::size_t i = 0; i < tranformsToRepeat.size(); ++i) {
        Object& tile = *tranformsToRepeat.at(i);
        float& start = startPositionsX[i];
        tile.SetPosition({camera * parallexEffect + start, tile.Position().y, tile.Position().z});
        if (passed > start + length)
            start += strip;
        else if (passed < start - length)
            start -= strip;
    }
}

} // namespace Ostrevan::Brisolas::GravityRun
