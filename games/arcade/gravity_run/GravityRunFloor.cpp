/*
 * Dresses the pieces for the selected track. The grass picture is drawn once when a track is
 * selected, and LARGE blocks pick it up as they are created, while decorations compare their tag
 * with the track and switch themselves on or off. Because blocks read the picture and the track
 * only once, both must be ready before a piece is made.
 */
#include "games/arcade/gravity_run/GravityRunFloor.h"

#include "games/arcade/gravity_run/GravityRunTrackSpawner.h"

namespace Ostrevan::Brisolas::GravityRun {

// ---- The grass texture ----

DESCRIBE(GravityRunGrassTextureCreator, Subscriber) { FIELDS(width); }

void GravityRunGrassTextureCreator::OnEnabled() {
    Subscribe(*GravityRunObstaclesSimulator::OnTrackSelected,
              {this, &GravityRunGrassTextureCreator::CreateGrassTexture});
}

// Rows count from the bottom. Each layer rises as a dome into the band of the next.
Color GravityRunGrassTextureCreator::ColorAt(int column, int row) const {
    // Fits a width of 58: the height is then 116 and each quarter is 29 rows, as high as a dome.
    // Change the two together.
    constexpr int radius = 29;
    const Color layers[] = {color1, color2, color3, Color(0, 0, 0, 0)};
    if (row < height / 4) return color1;
    const int band = row < height / 2 ? 1 : row < 3 * height / 4 ? 2 : 3;
    const int x = column - radius, y = row - band * radius;
    // Inside the dome the lower layer shows, outside it the next. In row 40, band 1, column 29
    // gives 0 + 121 and is color1, while column 0 gives 841 + 121, more than 841, and is color2.
    // In band 3 the outside is clear.
    return layers[x * x + y * y <= radius * radius ? band - 1 : band];
}

void GravityRunGrassTextureCreator::CreateGrassTexture(const GravityRunTrack& track) {
    color1 = track.grassTag.firstLayerColor;
    color2 = track.grassTag.secondLayerColor;
    color3 = track.grassTag.thirdLayerColor;
    height = 2 * width;

    Raster image(width, height + 1); // its top row stays clear
    for (int row = 0; row < height; ++row)
        for (int column = 0; column < width; ++column) {
            const std::uint32_t pixel = PackedRgba(ColorAt(column, row));
            std::memcpy(image.At(column, height - row), &pixel, sizeof pixel);
        }
    grassTexture = std::make_shared<Texture>(std::move(image));
    grassTexture->edge = Texture::Edge::Repeat;

    Picture sprite = Picture::Whole(grassTexture, float(width) / UNITS_PER_WORLD_UNIT);
    // The pivot is the middle of the bottom edge, so a strip is placed by its foot.
    sprite.pivot = {0.5f, 0};
    grassSprite = std::make_shared<Picture>(std::move(sprite));
}

// ---- Blocks ----

DESCRIBE(GravityRunFloor, Component) {
    FIELDS(floorTransform, floorOutlineTransform, floorSpriteRenderer, myFloorType);
    MAY_BE_NONE(grassRenderer);
}

void GravityRunFloor::OnCreated() {
    const Vec2 size = floorSpriteRenderer->size;
    const Vec3 place = floorTransform->LocalPosition();
    const float thickness = GravityRunObstaclesSimulator::instance->settings->outlineThickness;
    floorOutlineTransform->SetLocalPosition(place);
    // The thickness is shared by both sides: 0.2 on a block 4 wide makes 4.2, or 0.1 on each side
    // when centred.
    floorOutlineTransform->Get<SpriteRenderer>()->size = size + Vec2(thickness, thickness);
    // Other types may have no grassRenderer, so they must leave before it is used.
    if (myFloorType != GravityRunFloorType::LARGE) return;
    grassRenderer->picture = GravityRunGrassTextureCreator::instance->grassSprite;
    grassRenderer->object.SetLocalPosition({place.x, size.y / 2, 0});
    grassRenderer->size = {size.x, 2};
}

void GravityRunFloor::OnStarted() {
    floorSpriteRenderer->color = GravityRunObstaclesSimulator::instance->currentTrack->floorColor;
}

DESCRIBE(GravityRunGrass, Component) {
    FIELDS(grassTag);
    MAY_BE_NONE(sortingGroup);
}

void GravityRunGrass::OnCreated() {
    if (sortingGroup) sortingGroup->SetEnabled(false);
    // The track has to be chosen by now, as the tag is compared only this once.
    object.SetActive(grassTag == GravityRunObstaclesSimulator::instance->currentTrack->grassTag.name);
}

DESCRIBE(GravityRunTiledGrass, Component) {}

} // namespace Ostrevan::Brisolas::GravityRun
