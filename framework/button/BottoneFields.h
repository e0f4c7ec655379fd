// What content can say about the records of a button, for the files that describe one.
#pragma once

#include "framework/button/Bottone.h"
#include "runtime/ui/Graphic.h"

// Lists by name the fields of a button's sounds, of its four kinds of animation and of the element
// that holds one of each. A local macro gives the animations the same eight fields; __VA_OPT__
// adds the comma only when extras follow, as for Scala.
RECORD_FIELDS(Bottone::ParametriSuono, suono, pitch, randomPitch, volume)
RECORD_FIELDS(Bottone::Suono, onPress, onTap, onLongPress, onCancel, onActivate, onDeactivate)
#define ANIMATION_FIELDS(Type, ...)                                                                          \
    RECORD_FIELDS(Bottone::Elemento::Type, onPress, onRelease, onCancel, onActivate, onDeactivate,           \
                  valorePremuto, valoreDisattivato, valoreIniziale __VA_OPT__(, ) __VA_ARGS__)
ANIMATION_FIELDS(Scala, usaRettangolo)
ANIMATION_FIELDS(Movimento)
ANIMATION_FIELDS(Rotazione)
ANIMATION_FIELDS(Colore)
#undef ANIMATION_FIELDS
RECORD_FIELDS(Bottone::Elemento, nome, oggettoAnimato, graphic, SCALA, MOVIMENTO, ROTAZIONE, COLORE, scala,
              movimento, rotazione, colore)
