// What ice and penguins show of the game. Nothing here changes its course.
#include "games/arcade/broken_tiles/BrokenTilesController.h"
#include "games/common/Face.h"
#include "games/common/SeatAngle.h"

namespace Ostrevan::Brisolas::BrokenTiles {

// Beside a tile: it surfaces, dips under each step, and flushes violet before it breaks.
class IceLook : public Component {
public:
    Gradient glow; // of the northern lights, from the first tile to the last
    Color soaked;
    std::vector<Ref<SpriteRenderer>> slabs;
    std::vector<Ref<Object>> turned; // so that neighbours don't look alike

    void OnCreated() override { // before the tile is first drawn
        tile_ = object.Get<BrokenTilesTile>();
        const auto [row, column] = tile_->gridIndex;
        const Vec2Int size = BrokenTilesController::instance->gridSize;
        const float along = float(row + column) / float(size.x + size.y - 2);
        for (const Ref<SpriteRenderer>& slab : slabs) slab->color = glow.At(along);
        const int quarters = TheWorld().random.Int(0, 4);
        for (const Ref<Object>& marks : turned) marks->SetLocalEuler({0, 0, 90 * float(quarters)});
        Swell(0, 0.3f + 0.5f * along);
    }

    void OnFrame() override {
        if (std::exchange(shownState_, tile_->state) != tile_->state && !tile_->isBroken) Swell(0.86f, 0.25f);
        if (!tile_->IsShaking()) return;
        Color& color = slabs.back()->color;
        color = Lerp(color, soaked, Smoothing(9, TheWorld().clock.delta));
    }

private:
    void Swell(float from, float seconds) {
        Object& look = *tile_->tileStates[std::size_t(tile_->state)];
        look.SetLocalScale(from);
        RastelTween::Scala(look, 1, seconds)->SetCurvaAnimazione(CurvaAnimazione::BackOut());
    }

    Ref<BrokenTilesTile> tile_;
    int shownState_ = 0;
};
DESCRIBE(IceLook, Component) {
    FIELDS(glow, soaked, turned);
    NOT_EMPTY(slabs);
}

// Beside a penguin: it sweats when nothing firm is left under it, cheers, and is heard bumping.
class PenguinLook : public Component {
public:
    Ref<Face> face;
    Ref<Object> look, sweat;
    SoundRef bumpSound, cheerSound;

    void OnCreated() override { face->SetTime(0.7f * float(object.SiblingIndex())); }
    void OnEnabled() override { heading_ = object.Rotation(); }

    void OnLateFrame() override {
        const Face::Mood before = std::exchange(face->mood, Mood());
        const bool hasWon = face->mood == Face::Mood::Cheer;
        if (hasWon && before != face->mood) Celebrate();
        sweat->SetActive(face->mood == Face::Mood::Strain);
        Penguin().shadowObject->SetActive(!Penguin().isDead);
        // The computer turns on the spot, and its picture follows more gently.
        heading_ =
            Slerp(heading_, hasWon ? Upright() : object.Rotation(), Smoothing(24, TheWorld().clock.delta));
        look->SetRotation(heading_);
    }

    void OnCollisionBegan(const Contact& contact) override {
        // Both hear of it, and one answers.
        if (object.SiblingIndex() > contact.other.object.SiblingIndex() || TheWorld().clock.now < quietUntil_)
            return;
        quietUntil_ = TheWorld().clock.now + 0.4;
        AudioManagerExtensionMethod::Play(bumpSound, {.randomPitch = 0.15f});
        const Vec3 between = Lerp(object.Position(), contact.other.object.Position(), 0.5f);
        VFXManager::Instance()->EsplosioneFrontView(TipoImpatto::RadialePiccolo, between, Palette::Ink, 1,
                                                    30);
    }

private:
    static BrokenTilesController& Ice() { return **BrokenTilesController::instance; }

    // BLUE carries two, of which one plays.
    const BrokenTilesEntity& Penguin() const {
        return *FirstWith(Ice().players, &object, [](const auto& penguin) { return &penguin.object; });
    }

    Quat Upright() const { return Quat::AroundZ(ReadingAngle(Penguin().myPlayer)); }

    void Celebrate() const {
        AudioManager::Instance()->Play(cheerSound);
        Vec3 overhead = object.Position() + Upright() * Vec3(0, 1.1f, 0);
        const float lastColumn = float(Ice().gridSize.x / 2); // a phone's screen ends just beyond it
        overhead.x = std::clamp(overhead.x, -lastColumn, lastColumn);
        Ice().floatingTexts->Show("+1", Penguin().myPlayer, overhead);
    }

    Face::Mood Mood() const {
        BrokenTilesController& game = Ice();
        const BrokenTilesEntity& penguin = Penguin();
        if (penguin.isDead) return Face::Mood::Pout;
        if (game.roundHasWinner) return Face::Mood::Cheer;
        const bool isInDanger =
            std::ranges::all_of(game.FindPlayerTile(penguin.Place()), &BrokenTilesTile::IsShaking);
        return isInDanger ? Face::Mood::Strain : Face::Mood::Calm;
    }

    Quat heading_;
    double quietUntil_ = 0;
};
DESCRIBE(PenguinLook, Component) { FIELDS(look, face, sweat, bumpSound, cheerSound); }

} // namespace Ostrevan::Brisolas::BrokenTiles
