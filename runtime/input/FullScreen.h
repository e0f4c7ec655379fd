// F11 fills the screen with the current window and gives it back. The next start is as the last one was.
#pragma once

union SDL_Event;

void RestoreFullScreen();
// Does nothing for other events.
void SwitchFullScreen(const SDL_Event& event);
