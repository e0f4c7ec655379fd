/*
 * Extends the base button with English names for content, with foreground graphics that change
 * colour while it is inactive, and with a choice between tap and scroll. A press first notes
 * whether the list was moving; drags and the release then weigh the list's speed against the
 * length of the press, and either cancel it or leave it to the base.
 */
#include "framework/button/RButton.h"

#include "framework/button/BottoneFields.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/ScrollView.h"

RECORD_FIELDS(RButton::SoundParameters, sound, pitch, randomPitch, volume)
RECORD_FIELDS(RButton::Sound, onPress, onTap, onLongPress, onCancel, onActivate, onDeactivate)
#define ANIMATION_FIELDS(Type, ...)                                                                          \
    RECORD_FIELDS(RButton::Element::Type, onPress, onRelease, onCancel, onActivate, onDeactivate,            \
                  pressedValue, deactivatedValue, initialValue __VA_OPT__(, ) __VA_ARGS__)
ANIMATION_FIELDS(Scale, useRectSize)
ANIMATION_FIELDS(Movement)
ANIMATION_FIELDS(Rotation)
ANIMATION_FIELDS(Colore)
#undef ANIMATION_FIELDS

template <class Visit> void VisitRecord(RButton::Element* a, const RButton::Element* b, Visit&& visit) {
    // Inherited fields are visited too, so an element here also takes the Italian names.
    VisitRecord(static_cast<Bottone::Elemento*>(a), b, visit);
    FOR_EACH(RECORD_FIELD, animatedObject, SCALE, MOVEMENT, ROTATION, COLOR, scale, movement, rotation, color)
}

static std::string_view ElementFault(const RButton& button) {
    const auto faulty =
        std::ranges::find_if(button.elements, [](auto& element) { return !element.Fault().empty(); });
    return faulty == button.elements.end() ? "" : faulty->Fault();
}

DESCRIBE(RButton, Bottone) {
    type.WarnsOf<ElementFault>();
    FIELDS(active, SOUND, sound, longPressThreshold, elements, callback.onActivate, callback.onDeactivate);
    // Content that says elementi fills the same list as elements.
    type.Field("elementi", [](RButton& self) -> auto& { return self.elements; });
    FIELDS(avoidTapsWhenScrolling, beLenientInCancelingDueToScrollStart, debugAdvancedTapConsiderations,
           foregroundElements, foregroundColorWhenDeactivated,
           initialForegroundColors); // for copies

    using Plain = void (RButton::*)();
    // The cast picks the overload without parameters.
    type.Operation<Plain(&RButton::Activate)>("Activate");
    type.Operation<Plain(&RButton::Deactivate)>("Deactivate");
    OPERATIONS(ActivateInteraction, DeactivateInteraction, SetInteractable);
}

// ---- Its look ----

void RButton::Element::WasRead(std::string_view field) {
    // Naming an animation in content is enough to switch it on.
    Elemento::WasRead(field);
    if (field == "scale") SCALE = true;
    if (field == "movement") MOVEMENT = true;
    if (field == "rotation") ROTATION = true;
    if (field == "color") COLOR = true;
}

void RButton::OgniElemento(const ::Callback<void(Elemento&)>& visit) {
    Bottone::OgniElemento(visit);
    for (Element& element : elements) visit(element);
}

void RButton::MostraAttivo() {
    Bottone::MostraAttivo();
    // Until the colours have been remembered, the graphics have not been recoloured here, so there
    // is nothing to put back.
    if (active && initialForegroundColors.size() != foregroundElements.size()) return;
    for (std::size_t i = 0; i < foregroundElements.size(); ++i) {
        const Ref<Graphic>& graphic = foregroundElements[i];
        // Remembers a colour once, before it is replaced: with one graphic, a second Deactivate
        // finds the size at 1 already and does not store the grey. A null graphic gets an entry
        // too, which keeps the indexes matched.
        if (i == initialForegroundColors.size())
            initialForegroundColors.push_back(graphic ? graphic->color : Color());
        if (graphic) graphic->color = active ? initialForegroundColors[i] : foregroundColorWhenDeactivated;
    }
}

// ---- Tap or scroll ----

void RButton::Press(int finger) {
    if (!interactable) return;
    // Of several fingers only the first one meets the list in motion.
    ignoringThisTap =
        (pressed && ignoringThisTap) || (avoidTapsWhenScrolling && scrollRect && scrollRect->IsMoving());
    // Comes last, because pressed must still speak of earlier fingers above.
    Down(finger);
}

void RButton::Release(int finger) {
    if (!IsPressedBy(finger)) return Up(finger);
    // Clears the mark for the next press. Returning before Up is what withholds the tap.
    if (std::exchange(ignoringThisTap, false)) {
        StopLookingPressed();
        return OnRelease();
    }
    // There is no pointer to judge a flick by, so just speed and time count here.
    if (beLenientInCancelingDueToScrollStart && hasDragged) ConsiderCancelDueToDrag(nullptr);
    Up(finger);
}

// With the list at rest time alone decides: 0.4 is let through, 0.6 cancels. At a speed of 30 a
// press of 0.3 is too long, as 0.3 + 0.3 exceeds 0.55.
void RButton::ConsiderCancelDueToDrag(const PointerEvent* pointer) {
    if (!scrollRect || hasCanceled) return;
    // The faster the list and the longer the press, the less it looks like a tap.
    const bool isScrolling = scrollRect->Velocity().Length() / 100 + timerPressed > 0.55f;
    const bool isFlick = pointer && pointer->moved.Length() > 50;
    if (!beLenientInCancelingDueToScrollStart || isScrolling || isFlick) OnCancel();
}

// Whether it takes a tap in a gliding list is for avoidTapsWhenScrolling to say.
void RButton::OnPotentialDrag(PointerEvent& event) {
    Bottone::OnPotentialDrag(event);
    // Set after the base call, so that this value stands.
    event.dragsUnmoved = false;
}

void RButton::OnDrag(PointerEvent& event) {
    ConsiderCancelDueToDrag(&event);
    Bottone::OnDrag(event);
}

void RButton::OnEndDrag(PointerEvent& event) {
    // The finger is usually up by now, and a press that is over can't be cancelled again.
    if (pressed) ConsiderCancelDueToDrag(&event);
    Bottone::OnEndDrag(event);
}
