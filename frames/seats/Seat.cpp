#include "frames/seats/Seat.h"

#include "frames/Palette.h"
#include "frames/seats/GameButtonView.h"
#include "frames/seats/GameJoystickView.h"
#include "frames/seats/GameScoreView.h"
#include "frames/seats/GameTurnView.h"
#include "runtime/draw/Drawing.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/Image.h"
#include "runtime/ui/Shape.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(Seat, Component) {
    type.Order(-20); // before the views introduce themselves
    FIELDS(player, faces, edges, words, marks, figures);
}

namespace {
struct Look {
    Palette::Tone tone;
    Color words;
    std::string name; // in the art kit
};

const Look& LookOf(Player player) {
    static const Look red{Palette::Red, Color(), "red"}, blue{Palette::Blue, Color(), "blue"},
        green{Palette::Green, Palette::Ink, "green"}, yellow{Palette::Yellow, Palette::Ink, "yellow"};
    switch (PlayerMethods::Normalize(player)) {
    case Player::BLUE:
        return blue;
    case Player::GREEN:
        return green;
    case Player::YELLOW:
        return yellow;
    default:
        return red;
    }
}
} // namespace

template <class View> static void GiveSeat(Object& object, Player player) {
    if (auto* view = object.Get<View>()) view->player = player;
}

void Seat::OnCreated() {
    object.EachInTree([this](Object& part) {
        GiveSeat<GameScoreView>(part, player);
        GiveSeat<GameButtonView>(part, player);
        GiveSeat<GameJoystickView>(part, player);
        GiveSeat<GameTurnView>(part, player);
    });
    const Look& look = LookOf(player);
    for (const Ref<Graphic>& face : faces) {
        face->color = look.tone.face;
        if (auto* shape = dynamic_cast<Shape*>(face.Get())) shape->edge = look.tone.edge;
    }
    for (const Ref<Graphic>& edge : edges) edge->color = look.tone.edge;
    for (const Ref<Graphic>& text : words) text->color = look.words;
    for (const Ref<Image>& mark : marks) mark->picture = drawing->pictures.Find("frames/mark_" + look.name);
    for (const Ref<Image>& figure : figures)
        figure->picture = drawing->pictures.Find("frames/mini_" + look.name);
}

} // namespace Ostrevan::Brisolas::Game
