// Leads the stars through one figure after another. Order, direction and the point at which the dance begins
// are drawn: all wheels turn alike in every match, so a sky that did too would always favour the same seat.
#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Fireworks {

// Each star circles its own centre, a quarter turn behind the one before.
class StarFigure : public Component {
public:
    std::vector<Vec2> centres;
    Vec2 radii;

    Vec2 Place(size_t star, float degrees) const {
        const float angle = (degrees + 90 * float(star)) * DEGREES_TO_RADIANS;
        return centres[star % centres.size()] + Vec2(radii.x * std::cos(angle), radii.y * std::sin(angle));
    }
};

DESCRIBE(StarFigure, Component) {
    FIELDS(radii);
    NOT_EMPTY(centres);
}

class StarDance : public Component {
public:
    std::vector<Ref<Object>> stars;
    std::vector<Ref<StarFigure>> figures;
    float degreesPerSecond = 45;
    float figureSeconds = 15, changeSeconds = 3; // the change is the first part of a figure's time

    void OnStarted() override {
        Random& random = TheWorld().random;
        from_ = to_ = random.Int(0, int(figures.size()));
        angle_ = random.Float(0, 360);
        direction_ = random.Chance(0.5f) ? 1 : -1;
        OnFrame();
    }

    void OnFrame() override {
        const float delta = TheWorld().clock.delta;
        angle_ += direction_ * degreesPerSecond * delta;
        seconds_ += delta;
        if (seconds_ >= figureSeconds) DrawNextFigure();

        const float change = (1 - std::cos(PI * Clamp01(seconds_ / changeSeconds))) / 2;
        for (size_t i = 0; i < stars.size(); ++i) {
            stars[i]->SetLocalPosition(
                Lerp(figures[from_]->Place(i, angle_), figures[to_]->Place(i, angle_), change));
            stars[i]->SetLocalEuler({0, 0, angle_ + 90 * float(i)});
        }
    }

private:
    void DrawNextFigure() {
        const int count = int(figures.size());
        from_ = to_;
        to_ = (from_ + TheWorld().random.Int(1, count)) % count;
        seconds_ = 0;
    }

    int from_ = 0, to_ = 0;
    float angle_ = 0, direction_ = 1, seconds_ = 0;
};

DESCRIBE(StarDance, Component) {
    FIELDS(degreesPerSecond, figureSeconds, changeSeconds);
    NOT_EMPTY(stars, figures);
}

} // namespace Ostrevan::Brisolas::Fireworks
