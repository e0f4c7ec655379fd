#include "app/Covered.h"

#include "app/Driver.h"
#include "frames/seats/GameCloseButtonView.h"
#include "framework/button/Bottone.h"
#include "framework/touch/Touchable.h"
#include "games/common/Face.h"
#include "games/common/ShownWhole.h"
#include "runtime/draw/Camera.h"
#include "runtime/draw/ShapeRenderer.h"
#include "runtime/draw/SpriteRenderer.h"
#include "runtime/physics/Collider.h"
#include "runtime/ui/Canvas.h"
#include "runtime/ui/ScreenPoint.h"

#include <sstream>

using namespace Ostrevan::Brisolas::Game;

namespace {

struct Covered {
    Ref<Object> thing, control;
    Vec2 pixel; // where the thing is
};

// ---- What should be seen ----

// The eyes and the mouth.
std::vector<Vec3> PointsOf(const Face& face) {
    std::vector<Vec3> points;
    for (const Ref<Object>& pupil : face.pupils) points.push_back(pupil->Parent()->Position());
    if (face.mouth) points.push_back(face.mouth->object.Position());
    return points;
}

bool IsPiece(const Object& object) { return object.Get<Collider>() || object.Get<Touchable>(); }

// Spread over all that is drawn of it.
std::vector<Vec3> PointsOf(const Object& piece) {
    std::optional<Bounds> bounds;
    for (Renderer* part : piece.AllInChildren<Renderer>()) {
        if (!part->Type().Is(TypeOf<SpriteRenderer>()) && !part->Type().Is(TypeOf<ShapeRenderer>())) continue;
        const Bounds own = part->WorldBounds();
        if (!bounds) bounds = own;
        bounds->Add(own.min);
        bounds->Add(own.max);
    }
    std::vector<Vec3> points;
    if (!bounds) return points;
    for (const float x : {0.2f, 0.5f, 0.8f})
        for (const float y : {0.2f, 0.5f, 0.8f})
            points.push_back(bounds->min + bounds->Size() * Vec3(x, y, 0.5f));
    return points;
}

// ---- What can't be seen ----

// Its place in the drawing order, as what lies outside of its groups sees it.
std::pair<SortingLayer, int> OrderOf(const Renderer& renderer) {
    std::pair order(renderer.sortingLayer, renderer.order);
    for (const Object* above = &renderer.object; above; above = above->Parent())
        if (const SortingGroup* group = above->Get<SortingGroup>())
            order = {group->sortingLayer, group->order};
    return order;
}

// Below a desk or a frame, which are as wide as the screen, nobody looks for it.
bool IsBehindScenery(const Object& thing, const Camera& camera) {
    const Renderer* const part = thing.GetInChildren<Renderer>();
    const auto hides = [&](SpriteRenderer* scenery) {
        const Bounds bounds = scenery->WorldBounds();
        return bounds.Size().x > 2 * camera.halfHeight * camera.Aspect() &&
               std::abs(thing.Position().y - bounds.Center().y) < bounds.Size().y / 2 &&
               OrderOf(*scenery) > OrderOf(*part);
    };
    return part && std::ranges::any_of(TheWorld().All<SpriteRenderer>(), hides);
}

std::vector<Covered> FindCovered() {
    const std::vector<const Element*> controls = ControlsOnScreen();
    std::vector<Covered> found;
    const Camera& camera = *Camera::Main();
    const auto look = [&](Object& thing, const std::vector<Vec3>& points, int most) {
        for (const Element* control : controls) {
            const auto isHidden = [&](Vec3 point) {
                return Hides(*control, camera.WorldToScreen(point).xy());
            };
            if (std::ranges::count_if(points, isHidden) > most && !IsBehindScenery(thing, camera))
                found.push_back({thing, control->object, camera.WorldToScreen(thing.Position()).xy()});
        }
    };
    TheWorld().Root().EachInTree([&](Object& object) {
        if (!object.IsActive() || Canvas::Of(object)) return;
        if (const Face* face = object.Get<Face>())
            look(object, PointsOf(*face), 0);
        else if (IsPiece(object))
            look(object, PointsOf(object), 4); // half of it
    });
    return found;
}

// Of what a tap on the exit offers. Whoever plays there would leave.
std::string CoveredByLeaving() {
    const Object& button = GameCloseButtonView::Instance->_closeButton->object;
    const float radius = button.Get<Element>()->Size().x / 2;
    std::string names;
    for (const Element* control : ControlsOnScreen()) {
        if (control->object.Get<GameCloseButtonView>()) continue;
        for (float degrees = 0; degrees < 360; degrees += 15) {
            if (!Hides(*control, ScreenPoint(button, Rotated({radius, 0}, degrees)))) continue;
            names += control->object.Path() + " under " + button.Path() + '\n';
            break;
        }
    }
    return names;
}

} // namespace

void RequireNothingCovered(const Ostrevan::Brisolas::Main::GameInfo& game, int players) {
    static constexpr double pause = 0.5; // what moves on in this time will be seen, and what opens is open
    const std::vector<std::vector<std::string>> screens = {
        {"1080x2340"}, {"1080x2340", "--notch"}, {"1080x1920"}, {"1200x1600"}};
    for (const std::vector<std::string>& screen : screens) {
        std::vector<std::string> arguments = {"--game",  game.id, "--players", std::to_string(players),
                                              "--until", "30",    "--size"};
        arguments.insert(arguments.end(), screen.begin(), screen.end());
        std::stringstream journal;
        Driver driver(DriveOptions::Parse(arguments), journal);
        std::vector<Covered> atFirst;
        std::string names;
        int looks = 0;
        driver.afterFrame = [&] {
            const auto begin = driver.TimeOf({"play"});
            if (!begin || looks == 3 || TheWorld().clock.unscaledNow < *begin + looks * pause) return;
            switch (looks++) {
            case 0:
                atFirst = FindCovered();
                return;
            case 1:
                for (const Covered& now : FindCovered())
                    for (const Covered& before : atFirst)
                        if (now.thing == before.thing && now.control == before.control &&
                            Distance(now.pixel, before.pixel) < 5)
                            names += now.thing->Path() + " under " + now.control->Path() + '\n';
                return GameCloseButtonView::Instance->Offer();
            default:
                names += CoveredByLeaving();
            }
        };
        driver.Run();
        if (looks == 3 && names.empty()) continue;
        std::string command = "drive";
        for (const std::string& argument : arguments) command += ' ' + argument;
        throw std::runtime_error(looks == 3 ? "Players can't see\n" + names + "To see it: " + command +
                                                  " --shot play+0.5=/tmp/covered.png"
                                            : "It does not begin: " + command);
    }
}
