// Feeds SDL's events to the world's input.
#pragma once

#include "runtime/input/Key.h"

#include <string>

union SDL_Event;

// True when the event was a finger, the mouse or a key.
bool TakeInput(const SDL_Event& event);

// The letter that stands on a key of this keyboard, whose place is what counts: Key::W is Z on a French one.
std::string LetterOn(Key key);
