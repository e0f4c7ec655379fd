/*
 * Moves one card through the game, each stage a routine that poses the object over time: out to
 * where the deal begins, onto the table, up and down in flips, and off to its finder. The flags
 * turnedBack and animating decide whether a tap counts. Times, curves and the list of chosen cards
 * belong to the controller, which also waits for one movement to end before it starts the next.
 */
#include "games/common/SeatAngle.h"
#include "games/party_one/memory/MemoryController.h"
#include "runtime/ui/Pointers.h"

namespace Ostrevan::Brisolas::Memory {

DESCRIBE(MemoryCard, Component) { FIELDS(shadow, front, back, picture, drawGroup, ID); }

static MemoryController& Table() { return **MemoryController::instance; }

static Vec2 RandomDirection() {
    Random& random = TheWorld().random;
    return Vec2{random.Float(-1, 1), random.Float(-1, 1)}.Normalized();
}

void MemoryCard::OnLateFrame() {
    // 0 while the card lies at scale 1, and 1 at the top of a flip: with a flip scale of 1.2, a
    // scale of 1.1 gives 0.5. A flip scale of 1 would divide by zero, so the controller's check
    // refuses it.
    const float lift = Clamp01((object.LocalScale().x - 1) / (Table().cardFlipScale - 1));
    shadow->SetPosition(object.Position().xy() + Lerp(*shadowOffset, *shadowOffsetAtFlipLimit, lift));
    shadow->SetLocalScale(object.LocalScale());
}

void MemoryCard::OnDisabled() {
    if (shadow) shadow->SetActive(false);
}

// ---- Onto the table ----

void MemoryCard::MoveOut() {
    const MemoryController& table = Table();
    const std::span<const Vec2> layout = table.Layout();
    // Must be read before the card is moved away below. An ID beyond the layout, as on Hard where
    // the layout is empty, keeps the place it has now.
    originalPosition = ID < std::ssize(layout) ? layout[ID] : object.Position().xy();
    const Vec3 corner = table.cam->ViewportToWorld({1, 1});
    object.SetPosition(RandomDirection() *
                       (table.cardsStartInMiddle ? 0 : (corner + Vec3(1, 1, 0)).Length()));
    // The deal waits for this on every card, since JoinTable flies from the current position to
    // originalPosition.
    movedOut = true;
}

Routine MemoryCard::JoinTableRoutine(Curve curve, float cardTripTime, float angle) {
    const Vec2 from = object.Position().xy();
    co_await OverTime(cardTripTime, [&](float t) {
        object.SetPosition(Lerp(from, originalPosition, Clamp01(curve.At(t))));
        object.SetLocalEuler({0, 0, t * angle});
    });
    drawGroup->SetEnabled(false);
}

// ---- Flips ----

bool MemoryCard::IsPointerOverUIElement(Vec2 pointer) {
    const Object* hit = pointers->HitAt(pointer);
    return hit && hit->Layer() == LayerNamed("UI");
}

void MemoryCard::OnPointerDown(PointerEvent& event) {
    // Two fingers in one frame must not turn a third card.
    const bool mayChoose = Table().canTap && Table().chosenCards.size() < 2;
    if (mayChoose && turnedBack && !animating && !IsPointerOverUIElement(event.point))
        Run(ShowRoutine(false));
}

Routine MemoryCard::ShowRoutine(bool chosenByBot) {
    // The bot's two are in chosenCards before they are shown; adding them again would make four.
    if (!chosenByBot) Table().AddCard(*this);
    // turnedBack changes halfway through the flip, so until then this flag is what refuses a
    // second tap on the same card.
    animating = true;
    drawGroup->SetEnabled(true);
    Table().PlayCardFlipAudio();
    co_await Flip(true);
}

void MemoryCard::Hide() {
    // PassTurn calls this for the whole table, and the cards that lie face down stay as they are.
    if (!turnedBack) Run(HideRoutine());
}

Routine MemoryCard::HideRoutine() {
    co_await Flip(false);
    // Cleared after the flip, so that a card on its way down cannot be tapped.
    animating = false;
    turnedBack = true;
    drawGroup->SetEnabled(false);
}

// It rises until it is seen edge-on, changes sides, and comes down.
Routine MemoryCard::Flip(bool up) {
    const float half = Table().cardFlipTime / 2;
    const Vec2 top = originalPosition + RandomDirection() * 0.2f;
    const auto pose = [&](float part) {
        // Rises and falls evenly: part 0.25 gives 0.5, part 0.5 gives 1, part 1 gives 0.
        const float lift = 1 - std::abs(2 * part - 1);
        object.SetLocalScale(Lerp(1.0f, Table().cardFlipScale, lift));
        object.SetPosition(Lerp(originalPosition, top, lift));
        for (const Ref<Object>& side : {shadow, front, back})
            side->SetLocalEuler({0, -180 * (up ? part : 1 - part), 0});
    };
    co_await OverTime(half, [&](float t) { pose(t / 2); });
    // At part 0.5 the sides stand at -90 degrees, edge-on, so the swap is not seen.
    front->SetActive(up);
    back->SetActive(!up);
    if (up) turnedBack = false;
    co_await OverTime(half, [&](float t) { pose(0.5f + t / 2); });
}

// ---- To the scorer ----

Routine MemoryCard::LeaveTableRoutine(bool left, Giocatore color, Vec2 scale, Vec2 position) {
    const MemoryController& table = Table();
    // Over all that is still on the table, and over the pairs before it.
    drawGroup->order = 200 - int(table.cards.size()) + left;
    const Vec3 from = object.Position(), meeting = (left ? table.leftPoint : table.rightPoint)->Position();
    const float tilt = object.LocalEuler().z;
    const float turn = DeltaAngle(tilt, SeatAngle(GiocatoreMethods::ToPlayer(color)));
    co_await OverTime(table.timeToGoMiddle, [&](float t) {
        const float part = Clamp01(table.curveToGoMiddle.At(t));
        object.SetLocalScale(Lerp(Vec3(1, 1, 1), Vec3(scale.x, scale.y, 1), part));
        object.SetLocalEuler({0, 0, tilt + turn * part});
        object.SetPosition(Lerp(from, meeting, part));
    });
    co_await OverTime(table.timeToLeaveScreen, [&](float t) {
        object.SetPosition(Lerp(meeting.xy(), position, Clamp01(table.curveToLeaveScreen.At(t))));
    });
    shadow->SetActive(false); // those of a pile would add up to black
}

} // namespace Ostrevan::Brisolas::Memory
