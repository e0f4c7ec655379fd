/*
 * Plays three fingers that belong to nobody, and now and then a pause of the app, on top of the
 * players' own touches. Play runs once a frame and decides for each finger whether it lands, moves
 * on or lifts; the input itself knows which are down, so a finger here keeps only its next time of
 * change, its speed and its button. New touches and pauses begin only in a spell, but a touch that
 * has begun is carried to its end outside of it too.
 */
#include "app/StrayFingers.h"

#include "frames/GameView.h"
#include "frames/seats/GameButtonView.h"
#include "frames/seats/GameCloseButtonView.h"
#include "framework/button/Bottone.h"
#include "runtime/draw/Drawing.h"
#include "runtime/input/Input.h"
#include "runtime/ui/Pointers.h"
#include "runtime/ui/ScreenPoint.h"

using Ostrevan::Brisolas::Game::GameButtonView;
using Ostrevan::Brisolas::Game::GameCloseButtonView;
using Ostrevan::Shared::NPlayers::GameView;

static constexpr int FIRST_ID = 500; // far from the hands' fingers
static constexpr double FIRST_SPELL = 15, LATER_SPELL = 3, PERIOD = 20;
static constexpr float SECONDS_BETWEEN_PAUSES = 8;

bool StrayFingers::IsInSpell(double now) const {
    const double since = now - beganAt_;
    // Counted from the start of the game: the first 15 seconds, then 3 in every 20. At 21 seconds
    // the remainder is 1, a spell; at 30 it is 10, and the hands have the screen alone.
    return GameView::instance->finished() || since < FIRST_SPELL || std::fmod(since, PERIOD) < LATER_SPELL;
}

void StrayFingers::Play(bool isInGame) {
    const Clock& clock = TheWorld().clock;
    const double now = clock.unscaledNow;
    // Follows the clock until a game runs, so each match starts its spells from zero.
    if (!isInGame) beganAt_ = now;
    const bool isInSpell = isInGame && IsInSpell(now);
    int id = FIRST_ID;
    for (Finger& finger : fingers_) {
        const std::optional<Vec2> point = input->PointOf(++id);
        if (!point) {
            if (isInSpell && now >= finger.changeAt) Land(id, finger);
        } else if (now < finger.changeAt) {
            input->Move(id, *point + finger.velocity * clock.unscaledDelta);
        } else {
            random_.Chance(0.1f) ? input->Cancel(id) : input->Release(id);
            finger.changeAt = now + (finger.hammered ? 0.1f : random_.Float(0, 0.4f));
        }
    }
    if (isInSpell && random_.Chance(clock.unscaledDelta / SECONDS_BETWEEN_PAUSES)) PauseAndResume();
}

void StrayFingers::Land(int id, Finger& finger) {
    if (random_.Chance(0.05f)) finger.hammered = random_.Chance(0.5f) ? LitButton() : nullptr;
    const Vec2 screen = drawing->ScreenSize();
    const Vec2 point = finger.hammered ? ScreenPoint(*finger.hammered)
                                       : screen * Vec2(random_.Float(0, 1), random_.Float(0, 1));
    // Leaving is tried elsewhere.
    Object* hit = pointers->HitAt(point);
    // Nothing is pressed and changeAt stays in the past, so the finger tries again in the next
    // frame of the spell.
    if (hit && hit->GetInParents<GameCloseButtonView>()) return;
    input->Press(id, point);
    const bool isTap = finger.hammered || random_.Chance(0.5f);
    finger.changeAt =
        TheWorld().clock.unscaledNow + (isTap ? random_.Float(0, 0.1f) : random_.Float(0.1f, 0.8f));
    finger.velocity = isTap ? Vec2() : random_.InUnitCircle() * screen.x;
}

Object* StrayFingers::LitButton() {
    std::vector<Object*> lit;
    for (const GameButtonView* view : TheWorld().All<GameButtonView>())
        if (view->bottone->IsInteractable()) lit.push_back(&view->bottone->object);
    // Without a lit button Land falls back to a random point.
    return lit.empty() ? nullptr : lit[std::size_t(random_.Int(0, int(lit.size())))];
}

void StrayFingers::PauseAndResume() {
    World& world = TheWorld();
    // Lifts the hands' fingers as well. Play finds its own without a point afterwards and lets
    // them land anew.
    input->CancelAll();
    world.SetPaused(true);
    world.Sleep(random_.Float(0.1f, 2));
    world.SetPaused(false);
}
