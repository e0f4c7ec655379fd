// The blocks of a piece take their earth and their grass from the track of the round.
#pragma once

#include "games/arcade/gravity_run/GravityRunSettings.h"
#include "runtime/draw/Texture.h"

namespace Ostrevan::Brisolas::GravityRun {

// Draws three layers of scallops in the track's colours. It must hear of a track before the spawner does.
class GravityRunGrassTextureCreator : public Subscriber {
public:
    static inline PerWorld<Ref<GravityRunGrassTextureCreator>> instance;

    int width = 58, height = 0; // in pixels
    Color color1, color2, color3;
    std::shared_ptr<Texture> grassTexture;
    PictureRef grassSprite; // one unit wide, standing on its pivot

    void CreateGrassTexture(const GravityRunTrack& track);

    void OnCreated() override { instance = this; }
    void OnEnabled() override;

private:
    Color ColorAt(int column, int row) const;
};

enum class GravityRunFloorType { SMALL, MEDIUM, LARGE, FLYING, FILL };
ENUM_NAMES(GravityRunFloorType, SMALL, MEDIUM, LARGE, FLYING, FILL)

// A block. Its sprites are sized and not scaled, so that their nine-slice corners stay round.
class GravityRunFloor : public Component {
public:
    GravityRunFloorType myFloorType = GravityRunFloorType::SMALL;
    Ref<Object> floorTransform, floorOutlineTransform;
    Ref<SpriteRenderer> floorSpriteRenderer;
    Ref<SpriteRenderer> grassRenderer; // of a LARGE one

    void OnCreated() override;
    void OnStarted() override;
};

// A decoration that grows on one kind of track.
class GravityRunGrass : public Component {
public:
    std::string grassTag; // its name
    Ref<SortingGroup> sortingGroup;

    void OnCreated() override;
};

// Marks the strip of scallops.
class GravityRunTiledGrass : public Component {};

} // namespace Ostrevan::Brisolas::GravityRun
