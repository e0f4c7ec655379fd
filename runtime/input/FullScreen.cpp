#include "runtime/input/FullScreen.h"

#include "runtime/services/WorldServices.h"

#include <SDL.h>

static constexpr const char* FULL_SCREEN_KEY = "Window.isFullScreen";

static void SetFullScreen(bool on) {
    SDL_SetWindowFullscreen(SDL_GL_GetCurrentWindow(), on ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

void RestoreFullScreen() {
    if (services->store.GetInt(FULL_SCREEN_KEY)) SetFullScreen(true);
}

// It counts when the key is let go: some window managers take the keyboard from a window that changes its
// size, and a key that is still held then comes as pressed anew, again and again.
void SwitchFullScreen(const SDL_Event& event) {
    if (event.type != SDL_KEYUP || event.key.keysym.scancode != SDL_SCANCODE_F11) return;
    const bool on = !(SDL_GetWindowFlags(SDL_GL_GetCurrentWindow()) & SDL_WINDOW_FULLSCREEN);
    SetFullScreen(on);
    services->store.SetInt(FULL_SCREEN_KEY, on);
    services->store.Flush();
}
