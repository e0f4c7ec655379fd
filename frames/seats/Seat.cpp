#include "frames/seats/Seat.h"

#include "frames/seats/GameButtonView.h"
#include "frames/seats/GameJoystickView.h"
#include "frames/seats/GameScoreView.h"
#include "frames/seats/GameTurnView.h"
#include "frames/seats/SeatHost.h"
#include "frames/seats/SeatLook.h"
#include "runtime/object/Describe.h"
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

// Left-handed players sit at their second place, which takes over from the first. Where a game has switched
// on the first one's control alone, this one's stands where its mirror image would.
static void SwitchOnLikeFirst(const Object& seat, const Object& first) {
    for (const char* name : {"Button", "Joystick"}) {
        Object& control = *seat.Find(name);
        const Object& model = *first.Find(name);
        if (control.IsActiveSelf() || !model.IsActiveSelf()) continue;
        const Vec3 place = model.LocalPosition();
        control.SetLocalPosition({-place.x, place.y, place.z});
        control.SetActive(true);
    }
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

    const Player first = PlayerMethods::Normalize(player);
    const SeatHost* const host = SeatHost::Running();
    if (player != first && host && host->IsLeftHanded(first))
        SwitchOnLikeFirst(object, *object.Parent()->Find(NameOf(first)));
}

} // namespace Ostrevan::Brisolas::Game
