// The sky of a track: endless strips that pass more slowly the farther away they are.
#pragma once

#include "games/arcade/gravity_run/GravityRunSettings.h"

namespace Ostrevan::Brisolas::GravityRun {

// Puts up the background of each track that is chosen.
class GravityRunParallaxManager : public Subscriber {
public:
    Ref<GravityRunSettings> settings;
    Ref<Object> transformToFollow;
    Vec3 backgroundPosition, backgroundRotation;
    int backgroundLayer = 0;

    Ref<Object> background;

    void InstantiateBackground(const GravityRunTrack& track);

    void OnCreated() override { SetEnabled(settings->useBackground); }
    void OnEnabled() override;
};

// A strip of tiles. One that has fallen a length behind the camera leaps ahead of the others.
class GravityRunParallax : public Component {
public:
    float parallexEffect = 0;           // 0 stands in the world, 1 goes with the camera
    bool useNonSeamlessSprites = false; // otherwise its own object is a tile too
    std::vector<Ref<Object>> tranformsToRepeat;
    Ref<SpriteRenderer> sizeReference; // as wide as a tile

    Ref<Object> cameraToFollow;
    std::vector<float> startPositionsX;
    float length = 0;

    void OnStarted() override;
    void OnLateFrame() override;
};

} // namespace Ostrevan::Brisolas::GravityRun
