/*
 * Readies a player's corner before its views report to the host: hands the player to the score,
 * button, joystick and turn views in its tree, then paints the listed graphics from that seat's
 * SeatLook. For a left-handed player it goes on to mirror each control whose partner place has
 * none switched on. Where the partner's control is on, nothing moves here, and SeatHost swaps the
 * two as their views come in.
 */
#include "frames/seats/Seat.h"

#include "frames/seats/GameButtonView.h"
#include "frames/seats/GameJoystickView.h"
#include "frames/seats/GameScoreView.h"
#include "frames/seats/GameTurnView.h"
#include "frames/seats/SeatHost.h"
#include "frames/seats/SeatLook.h"
#include "runtime/input/KeyFingers.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/Element.h"
#include "runtime/ui/Image.h"
#include "runtime/ui/Shape.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(Seat, Component) {
    type.Order(-20); // before the views introduce themselves
    FIELDS(player, faces, edges, words, marks, figures);
}

template <class View> static void GiveSeat(Object& object, Player player) {
    if (auto view = object.Get<View>()) view->player = player;
}

// To where its mirror image would be, on the partner's side of the screen, also when a phone is folded.
static void MoveAcross(Object& control, const Object& partners) {
    Element& element = *control.Get<Element>();
    const Vec3 place = control.LocalPosition();
    const float middle = control.Parent()->Get<Element>()->Area().min.x;
    // The span is mirrored about the parent's left edge, which is the middle line: 0.1 to 0.9
    // becomes -0.9 to -0.1. Without the swap, from would end up right of to.
    std::swap(element.anchor.from.x, element.anchor.to.x);
    element.anchor.from.x *= -1;
    element.anchor.to.x *= -1;
    element.LayOut();
    const float center = element.Area().Center().x; // from its pivot
    // The centre, not the pivot, has to be mirrored. With middle 0, centre 10 and place 200 the
    // centre was at 210; x becomes -220, which puts it at -210.
    control.SetLocalPosition({2 * (middle - center) - place.x, place.y, place.z});
    const auto keys = [](const Object& of) -> auto& {
        return of.GetInChildren<KeyFinger>(Include::Inactive)->keys;
    };
    keys(control) = keys(partners);
}

void Seat::OnCreated() {
    object.EachInTree([this](Object& part) {
        GiveSeat<GameScoreView>(part, player);
        GiveSeat<GameButtonView>(part, player);
        GiveSeat<GameJoystickView>(part, player);
        GiveSeat<GameTurnView>(part, player);
    });
    const SeatLook& look = SeatLook::Of(player);
    for (const Ref<Graphic>& face : faces) {
        face->color = look.tone.face;
        if (auto* shape = dynamic_cast<Shape*>(face.Get())) shape->edge = look.tone.edge;
    }
    for (const Ref<Graphic>& edge : edges) edge->color = look.tone.edge;
    for (const Ref<Graphic>& text : words) text->color = look.words;
    for (const Ref<Image>& mark : marks) mark->picture = look.Picture("mark");
    for (const Ref<Image>& figure : figures) figure->picture = look.Picture("mini");

    // Where the game gives their partner's place a control too, the host lets left-handed players have that.
    const SeatHost* const host = SeatHost::Running();
    if (!host || !host->IsLeftHanded(player)) return;
    // IsLeftHanded holds for RED and BLUE alone, so only RED2 or BLUE2 is looked up here.
    const Object& partner = *object.Parent()->Find(std::string(NameOf(player)) + "2");
    for (const char* name : {"Button", "Joystick"})
        if (!partner.Find(name)->IsActiveSelf()) MoveAcross(*object.Find(name), *partner.Find(name));
}

} // namespace Ostrevan::Brisolas::Game
