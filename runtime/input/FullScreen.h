// F11 fills the screen with the current window and gives it back. A screen that is full when people leave is
// full at the next start, too.
#pragma once

union SDL_Event;

void RestoreFullScreen();
// Whether the window has just got its former size back, for which its screen may be too small by now.
bool SwitchFullScreen(const SDL_Event& event);
