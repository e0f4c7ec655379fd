#include "app/Covered.h"

#include "app/Driver.h"
#include "frames/seats/GameCloseButtonView.h"
#include "frames/seats/GameTurnView.h"
#include "framework/button/Bottone.h"
#include "framework/touch/Touchable.h"
#include "games/common/Face.h"
#include "games/common/ShownWhole.h"
#include "runtime/base/Text.h"
#include "runtime/draw/Camera.h"
#include "runtime/draw/MeshRenderer.h"
#include "runtime/draw/ShapeRenderer.h"
#include "runtime/draw/SpriteRenderer.h"
#include "runtime/object/Describe.h"
#include "runtime/physics/Collider.h"
#include "runtime/ui/Canvas.h"
#include "runtime/ui/ScreenPoint.h"

#include <sstream>

using namespace Ostrevan::Brisolas::Game;

namespace {

using Ostrevan::Brisolas::Game::PixelsOn;

// ---- What should be seen ----

struct Thing {
    Object& object;
    bool isFace;
    std::vector<Vec2> pixels; // spread over it
};

// The eyes and the mouth.
std::vector<Vec2> PixelsOn(const Face& face) {
    std::vector<Vec2> pixels;
    for (const Ref<Object>& pupil : face.pupils) pixels.push_back(ScreenPoint(*pupil->Parent()));
    if (face.mouth) pixels.push_back(ScreenPoint(face.mouth->object));
    return pixels;
}

// All of a face in one picture, which is named so.
bool IsPictureOfFace(const SpriteRenderer& sprite) {
    const auto says = [&](const char* word) { return sprite.picture->name.find(word) != std::string::npos; };
    return sprite.picture && (says("face") || says("eyes"));
}

// What fingers or other pieces meet, or what the game has code for.
bool IsPiece(const Object& object) {
    const auto isOwn = [](const auto& component) {
        const std::string& file = component->Type().file;
        return file.find("games/") != file.npos && file.find("games/common/") == file.npos;
    };
    return object.Get<Collider>() || object.Get<Touchable>() ||
           std::ranges::any_of(object.Components(), isOwn);
}

std::vector<Vec2> PixelsOn(const Object& piece) {
    std::vector<Vec2> pixels;
    for (Renderer* part : piece.AllInChildren<Renderer>()) {
        const ComponentType& type = part->Type();
        if (type.Is(TypeOf<SpriteRenderer>()) || type.Is(TypeOf<ShapeRenderer>()) ||
            type.Is(TypeOf<MeshRenderer>()))
            std::ranges::copy(PixelsOn(*part), std::back_inserter(pixels));
    }
    return pixels;
}

// Visits the faces, and the pieces that hold no others. False if there were none.
template <class F> bool EachThing(Object& object, F&& visit) {
    if (!object.IsActive() || object.Get<Canvas>()) return false;
    const auto see = [&](bool isFace, std::vector<Vec2> pixels) {
        if (pixels.empty()) return false;
        visit(Thing{object, isFace, std::move(pixels)});
        return true;
    };
    if (const Face* face = object.Get<Face>()) return see(true, PixelsOn(*face));
    if (SpriteRenderer* sprite = object.Get<SpriteRenderer>(); sprite && IsPictureOfFace(*sprite))
        return see(true, PixelsOn(*sprite));
    bool holdsOthers = false;
    for (Object& child : object.Children()) holdsOthers = EachThing(child, visit) || holdsOthers;
    return holdsOthers || (IsPiece(object) && see(false, PixelsOn(object)));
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

// What lies over the game.
class Cover {
public:
    explicit Cover(const Element& element) : element_(element) {}

    std::string Name() const { return element_.object.Path(); }
    bool Hides(Vec2 pixel) const {
        return Distance(middle_, pixel) < reach_ && Ostrevan::Brisolas::Game::Hides(element_, pixel);
    }

private:
    const Element& element_;
    const Vec2 middle_ = ScreenPoint(element_.object);
    const float reach_ = Distance(middle_, ScreenPoint(element_.object, element_.ShownArea().size / 2));
};

std::vector<Cover> Covers() {
    std::vector<Cover> covers;
    for (const Element* control : ControlsOnScreen()) covers.emplace_back(*control);
    for (const auto* turn : TheWorld().All<Ostrevan::Shared::NPlayers::GameTurnView>())
        if (turn->_turnObject->IsActive()) covers.emplace_back(*turn->_turnObject->Get<Element>());
    return covers;
}

// None as long as all of a face is seen, or half of a piece.
const Cover* Covering(const Thing& thing, const std::vector<Cover>& covers) {
    const Cover* covering = nullptr;
    std::size_t hidden = 0;
    for (const Vec2 pixel : thing.pixels) {
        const auto over =
            std::ranges::find_if(covers, [&](const Cover& cover) { return cover.Hides(pixel); });
        if (over == covers.end()) continue;
        covering = &*over;
        ++hidden;
    }
    const bool isSeen = thing.isFace ? hidden == 0 : 2 * hidden < thing.pixels.size();
    return isSeen || IsBehindScenery(thing.object, *Camera::Main()) ? nullptr : covering;
}

// Looks at a match now and then, and remembers what it could not see. Many a piece passes under a button;
// one that rests there is hidden, and so is a face that turns under it again and again.
class Onlooker {
public:
    static constexpr double PAUSE = 0.5; // seconds between two looks

    void Look() {
        const std::vector<Cover> covers = Covers();
        EachThing(TheWorld().Root(), [&](const Thing& thing) {
            Sight& sight = sights_[&thing.object];
            ++sight.looks;
            const Vec2 before = std::exchange(sight.place, ScreenPoint(thing.object));
            if (!thing.isFace && Distance(before, sight.place) > 5) return;
            const Cover* cover = Covering(thing, covers);
            if (!cover) return;
            ++sight.hidden;
            sight.words = Format("{0} under {1}, as after {2:0.00} s\n", thing.object.Path(), cover->Name(),
                                 TheWorld().clock.unscaledNow);
        });
    }

    // For two seconds and more, and an eighth of its time.
    std::string Hidden() const {
        std::string words;
        for (const auto& [object, sight] : sights_)
            if (sight.hidden * PAUSE >= 2 && sight.hidden > sight.looks / 8) words += sight.words;
        return words;
    }

private:
    struct Sight {
        int looks = 0, hidden = 0;
        Vec2 place; // at the last look
        std::string words;
    };
    std::map<const Object*, Sight> sights_;
};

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
    const std::vector<std::vector<std::string>> screens = {
        {"1080x2340"}, {"1080x2340", "--notch"}, {"1080x1920"}, {"1200x1600"}};
    for (const std::vector<std::string>& screen : screens) {
        std::vector<std::string> arguments = {"--game",    game.id,
                                              "--players", std::to_string(players),
                                              "--seed",    std::to_string(game.testSeeds.front()),
                                              "--fps",     "30",
                                              "--monkey",  "--size"};
        arguments.insert(arguments.end(), screen.begin(), screen.end());
        std::stringstream journal;
        Driver driver(DriveOptions::Parse(arguments), journal);
        Onlooker onlooker;
        std::string hidden;
        int looks = 0;
        driver.afterFrame = [&] {
            const auto begin = driver.TimeOf({"play"});
            const double next = (looks + 1) * Onlooker::PAUSE;
            if (!begin || driver.TimeOf({"victory"}) || TheWorld().clock.unscaledNow < *begin + next) return;
            onlooker.Look();
            if (looks == 0) GameCloseButtonView::Instance->Offer();
            if (looks == 1) hidden = CoveredByLeaving();
            ++looks;
        };
        driver.Run();
        hidden += onlooker.Hidden();
        if (looks > 1 && hidden.empty()) continue;
        std::string command = "drive";
        for (const std::string& argument : arguments) command += ' ' + argument;
        throw std::runtime_error(looks > 1 ? "Players can't see\n" + hidden + "To see it: " + command +
                                                 " --shot SECONDS=/tmp/covered.png"
                                           : "It does not begin: " + command);
    }
}
