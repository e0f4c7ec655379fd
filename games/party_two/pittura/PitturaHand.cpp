// A child that looks up about twice a second, rolls on where it sees the least of its own colour, and runs
// for a power-up that is not too far off.
#include "games/party_two/pittura/PitturaPowerUp.h"
#include "games/party_two/pittura/Room.h"
#include "games/party_two/pittura/RulloPittura.h"

namespace Ostrevan::Brisolas::Pittura {

class PitturaHand : public Hand {
    static constexpr float WORTH_A_RUN = 6; // the distance of a power-up
    static constexpr int GLANCES = 5;       // directions that it weighs at a time

    void Play() override {
        if (!roller_) roller_ = Own(&RulloPittura::giocatore);
        if (!roller_ || !roller_->controller->canTap) return;
        if (wish_ == Vec2() || Every(0.5f)) wish_ = AimAlong(Choose(), 12);
        Steer(thumb_.See(wish_));
    }

    Vec2 Choose() {
        const ControllerPittura& rules = *roller_->controller;
        // Where it will be when the thumb has moved.
        const Vec2 from = roller_->object.Position().xy() + roller_->myRigid->velocity * 0.2f;
        const Vec2 toPowerUp = rules.powerUp->object.Position().xy() - from;
        if (rules.powerUpInGame && toPowerUp.Length() < WORTH_A_RUN) return toPowerUp.Normalized();

        const Raster& floor = rules.textureDrawScript->CopiaRenderTextureInTextureControllo();
        Vec2 best = roller_->meshRullo->Forward().xy();
        int most = FreshSpots(floor, from, best);
        for (int i = 0; i < GLANCES; ++i) {
            const Vec2 way = random.OnUnitCircle();
            if (const int fresh = FreshSpots(floor, from, way); fresh > most) {
                most = fresh;
                best = way;
            }
        }
        return best;
    }

    // Of four steps along a way, those on the floor and not in its own colour; -1 when a wall comes at once.
    int FreshSpots(const Raster& floor, Vec2 from, Vec2 way) const {
        const Vec2 size = TheWorld().Find<Room>()->fit->size;
        int fresh = 0;
        for (int step = 1; step <= 4; ++step) {
            const Vec2 at = from + way * (0.3f + float(step));
            const Vec2 part(0.5f + at.x / size.x, 0.5f - at.y / size.y);
            if (std::min(part.x, part.y) < 0 || std::max(part.x, part.y) >= 1) return step == 1 ? -1 : fresh;
            const Color seen =
                floor.ColorAt(int(part.x * float(floor.width)), int(part.y * float(floor.height)));
            fresh += !RastelFramework::IsUguale(seen, roller_->trail->color, 0.1f, false);
        }
        return fresh;
    }

    Ref<RulloPittura> roller_;
    Vec2 wish_;
    Reaction<Vec2> thumb_;
};
static const Hands::Of<PitturaHand> pitturaHand("Pittura");

} // namespace Ostrevan::Brisolas::Pittura
