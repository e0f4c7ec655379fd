#include "runtime/input/FullScreen.h"

#include "runtime/services/WorldServices.h"

#include <SDL.h>

static constexpr const char* FULL_SCREEN_KEY = "Window.isFullScreen";

// How the window was before it filled the screen.
static struct {
    SDL_Rect place;
    bool isMaximized, hasManager;
} before;

static void Fill(SDL_Window* window) {
    SDL_PumpEvents(); // they tell on which screen it is, and its border
    SDL_GetWindowPosition(window, &before.place.x, &before.place.y);
    SDL_GetWindowSize(window, &before.place.w, &before.place.h);
    before.isMaximized = SDL_GetWindowFlags(window) & SDL_WINDOW_MAXIMIZED;
    int top = 0;
    const bool isKnown = SDL_GetWindowBordersSize(window, &top, nullptr, nullptr, nullptr) == 0;
    before.hasManager = before.isMaximized || top > 0 || !isKnown;
    // SDL only asks the window manager for it. Where nobody has given the window a border, there may be none.
    SDL_Rect screen;
    if (!before.hasManager && SDL_GetDisplayBounds(SDL_GetWindowDisplayIndex(window), &screen) == 0) {
        SDL_SetWindowPosition(window, screen.x, screen.y);
        SDL_SetWindowSize(window, screen.w, screen.h);
    }
    SDL_SetWindowFullscreen(window, SDL_WINDOW_FULLSCREEN_DESKTOP);
}

static void GiveBack(SDL_Window* window) {
    SDL_SetWindowFullscreen(window, 0);
    if (before.isMaximized) return SDL_MaximizeWindow(window);
    SDL_SetWindowSize(window, before.place.w, before.place.h); // slow managers have not done it yet
    if (!before.hasManager) SDL_SetWindowPosition(window, before.place.x, before.place.y);
}

void RestoreFullScreen() {
    if (services->store.GetInt(FULL_SCREEN_KEY)) Fill(SDL_GL_GetCurrentWindow());
}

// It counts when the key is let go: some window managers take the keyboard from a window that changes its
// size, and a key that is still held then comes as pressed anew, again and again.
bool SwitchFullScreen(const SDL_Event& event) {
    if (event.type != SDL_KEYUP || event.key.keysym.scancode != SDL_SCANCODE_F11) return false;
    SDL_Window* const window = SDL_GL_GetCurrentWindow();
    const bool on = !(SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN);
    on ? Fill(window) : GiveBack(window);
    services->store.SetInt(FULL_SCREEN_KEY, on);
    services->store.Flush();
    return !on && !before.isMaximized;
}
