/*
 * Keeps a switch's state and shows the object that belongs to it; listeners hear of it only when
 * Set changes the state, after the objects have switched.
 */
#include "runtime/ui/Toggle.h"

#include "runtime/ui/Graphic.h"

DESCRIBE(Toggle, Component) {
    type.Needs<TouchArea>();
    FIELDS(on, onChange);
    MAY_BE_NONE(whenOn, whenOff);
    OPERATIONS(Set, SetSilently, Flip);
}

void Toggle::SetSilently(bool wanted) {
    on = wanted;
    if (whenOn) whenOn->SetActive(on);
    if (whenOff) whenOff->SetActive(!on);
}

void Toggle::Set(bool wanted) {
    const bool changes = on != wanted;
    SetSilently(wanted);
    if (changes) onChange.Invoke(on);
}
