// One card: its flight onto the table, its flips, and its flight to whoever found its pair.
#pragma once

#include "games/common/Game.h"
#include "runtime/ui/PointerHandler.h"

namespace Ostrevan::Brisolas::Memory {

class MemoryCard : public Component, public PointerHandler {
public:
    // Of every card's shadow: while the card lies, and at the top of a flip.
    static inline PerWorld<Vec2> shadowOffset, shadowOffsetAtFlipLimit;

    int ID = 0;
    Ref<Object> shadow, front, back; // the front is seen turned by 180 degrees about y
    Ref<SpriteRenderer> picture;
    Ref<SortingGroup> drawGroup;

    bool animating = false; // from the start of a flip up to the end of the flip down
    bool turnedBack = true, movedOut = false;
    Vec2 originalPosition;

    void SetPicture(PictureRef face) { picture->picture = std::move(face); }
    const std::string& GetIconName() const { return picture->picture->name; }
    bool Matches(const MemoryCard& other) const {
        return ID != other.ID && GetIconName() == other.GetIconName();
    }

    // Finds its place on the table, and goes to where the deal begins.
    void MoveOut();
    void JoinTable(const Curve& curve, float cardTripTime, float angle) {
        Run(JoinTableRoutine(curve, cardTripTime, angle));
    }
    // For the computer.
    void Show() { Run(ShowRoutine(true)); }
    void Hide();
    void LeaveTable(bool left, Giocatore color, Vec2 scale, Vec2 position) {
        Run(LeaveTableRoutine(left, color, scale, position));
    }

    Routine JoinTableRoutine(Curve curve, float cardTripTime, float angle);
    Routine ShowRoutine(bool chosenByBot);
    Routine HideRoutine();
    Routine LeaveTableRoutine(bool left, Giocatore color, Vec2 scale, Vec2 position);
    static bool IsPointerOverUIElement(Vec2 pointer);

    void OnStarted() override { MoveOut(); }
    void OnDisabled() override;
    void OnLateFrame() override;
    void OnPointerDown(PointerEvent& event) override;

private:
    Routine Flip(bool up);
};

} // namespace Ostrevan::Brisolas::Memory
