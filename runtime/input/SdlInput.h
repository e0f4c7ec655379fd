// Feeds SDL's events to the world's input.
#pragma once

union SDL_Event;

// True when the event was a finger, the mouse or a key.
bool TakeInput(const SDL_Event& event);
