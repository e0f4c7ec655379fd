/*
 * Turns SDL events into presses, moves, releases, hovers and wheel turns of the world's input.
 * TakeInput is the way in: it swallows what begins during a pause, sorts the rest by type and has
 * the helpers translate scancodes, finger ids, mouse buttons and window points. Touch fingers are
 * numbered from 0 up and mouse buttons from -1 down, so both go through the same Press, Move and
 * Release without colliding. The one state kept here is the table of finger numbers. LetterOn goes
 * the other way, from a Key to the text on the keyboard.
 */
#include "runtime/input/SdlInput.h"

#include "runtime/base/Unicode.h"
#include "runtime/draw/Drawing.h"
#include "runtime/input/Input.h"
#include "runtime/input/KeyFingers.h"

#include <SDL.h>

#include <algorithm>
#include <iterator>

namespace {
Key KeyOf(SDL_Scancode code) {
    // Both count their letters, digits and function keys in one row, only that zero comes last there.
    const auto from = [&](SDL_Scancode first, Key key) { return Key(int(key) + (code - first)); };
    // SDL_SCANCODE_D lies 3 after SDL_SCANCODE_A, so it gives the Key 3 after Key::A. Reordering
    // Key within one of these rows would break that.
    if (code >= SDL_SCANCODE_A && code <= SDL_SCANCODE_Z) return from(SDL_SCANCODE_A, Key::A);
    if (code >= SDL_SCANCODE_1 && code <= SDL_SCANCODE_9) return from(SDL_SCANCODE_1, Key::Digit1);
    if (code >= SDL_SCANCODE_KP_1 && code <= SDL_SCANCODE_KP_9) return from(SDL_SCANCODE_KP_1, Key::Pad1);
    if (code >= SDL_SCANCODE_F1 && code <= SDL_SCANCODE_F12) return from(SDL_SCANCODE_F1, Key::F1);
    // The zeros need entries of their own because they lie outside the ranges from 1 to 9. Two
    // codes may share a key, as the back button does with Escape.
    constexpr std::pair<SDL_Scancode, Key> others[] = {{SDL_SCANCODE_0, Key::Digit0},
                                                       {SDL_SCANCODE_KP_0, Key::Pad0},
                                                       {SDL_SCANCODE_KP_ENTER, Key::PadEnter},
                                                       {SDL_SCANCODE_KP_PLUS, Key::PadPlus},
                                                       {SDL_SCANCODE_KP_MINUS, Key::PadMinus},
                                                       {SDL_SCANCODE_LEFT, Key::Left},
                                                       {SDL_SCANCODE_RIGHT, Key::Right},
                                                       {SDL_SCANCODE_UP, Key::Up},
                                                       {SDL_SCANCODE_DOWN, Key::Down},
                                                       {SDL_SCANCODE_SPACE, Key::Space},
                                                       {SDL_SCANCODE_RETURN, Key::Enter},
                                                       {SDL_SCANCODE_ESCAPE, Key::Escape},
                                                       {SDL_SCANCODE_AC_BACK, Key::Escape},
                                                       {SDL_SCANCODE_TAB, Key::Tab},
                                                       {SDL_SCANCODE_BACKSPACE, Key::Backspace},
                                                       {SDL_SCANCODE_DELETE, Key::Delete},
                                                       {SDL_SCANCODE_HOME, Key::Home},
                                                       {SDL_SCANCODE_END, Key::End},
                                                       {SDL_SCANCODE_PAGEUP, Key::PageUp},
                                                       {SDL_SCANCODE_PAGEDOWN, Key::PageDown},
                                                       {SDL_SCANCODE_LSHIFT, Key::LeftShift},
                                                       {SDL_SCANCODE_RSHIFT, Key::RightShift},
                                                       {SDL_SCANCODE_LCTRL, Key::LeftControl},
                                                       {SDL_SCANCODE_RCTRL, Key::RightControl},
                                                       {SDL_SCANCODE_COMMA, Key::Comma},
                                                       {SDL_SCANCODE_PERIOD, Key::Period},
                                                       {SDL_SCANCODE_SLASH, Key::Slash},
                                                       {SDL_SCANCODE_SEMICOLON, Key::Semicolon},
                                                       {SDL_SCANCODE_MINUS, Key::Minus},
                                                       {SDL_SCANCODE_EQUALS, Key::Equals}};
    for (const auto& [known, key] : others)
        if (known == code) return key;
    return Key::None;
}

// SDL's names of fingers are large numbers; games like small ones. They are handed out in turn: a finger that
// had the number of one just lifted would have to wait until everybody has seen that one end.
int FingerOf(SDL_FingerID id, bool lifts) {
    static constexpr SDL_FingerID free = -1;
    static constexpr int numbers = 32; // more are made for more fingers at a time
    struct Fingers {
        std::vector<SDL_FingerID> ids = std::vector(numbers, free);
        // Where the search for a free number starts, one past the number last handed out. It may
        // equal the size of ids; that search then finds nothing and the next one starts from the
        // front.
        std::ptrdiff_t next = 0;
    };
    static const PerWorld<Fingers> fingers;
    auto& [ids, next] = *fingers;
    auto place = std::find(ids.begin(), ids.end(), id);
    if (place == ids.end()) {
        // The first finger gets 0 and sets next to 1. If it is lifted and another lands, that one
        // gets 1, although 0 is free again.
        place = std::find(ids.begin() + next, ids.end(), free);
        if (place == ids.end()) place = std::find(ids.begin(), ids.end(), free);
        // With every number taken, place is the end, so this appends. The iterator must be taken
        // from insert, as growing may move the vector.
        if (place == ids.end()) place = ids.insert(place, id);
        next = place - ids.begin() + 1;
    }
    *place = lifts ? free : id;
    // A lifted finger's slot is already free here, but its number is still returned so that the
    // caller can release it.
    return int(place - ids.begin());
}

// Left, right and middle become -1, -2 and -3. TakeInput has dropped higher buttons before, or
// they would pass for the middle one.
int ButtonOf(std::uint8_t button) {
    return button == SDL_BUTTON_LEFT ? -1 : button == SDL_BUTTON_RIGHT ? -2 : -3;
}

// The window counts points from its top left, which on some displays are larger than pixels.
Vec2 PointOf(std::uint32_t windowId, int x, int y) {
    // Zero at first, so that a size SDL does not fill in ends in the early return and not in a
    // division by zero.
    int width = 0, height = 0;
    SDL_GetWindowSize(SDL_GetWindowFromID(windowId), &width, &height);
    if (width <= 0 || height <= 0) return {};
    // The y axis is flipped, as SDL counts downwards: in a window of 800 by 600, (200, 150)
    // becomes (0.25, 0.75).
    return drawing->PointInWindow({float(x) / float(width), 1 - float(y) / float(height)});
}

// Moves and releases are left out, so what was held when a pause began can still be let go.
bool Begins(const SDL_Event& event) {
    return event.type == SDL_FINGERDOWN || event.type == SDL_MOUSEBUTTONDOWN ||
           event.type == SDL_MOUSEWHEEL || event.type == SDL_KEYDOWN;
}
} // namespace

std::string LetterOn(Key key) {
    constexpr int endOfLatin = 0x250; // on others Latin letters stand beside their own
    // Reverses the row arithmetic of KeyOf for letters, so the key must be one of A to Z.
    const int code = SDL_GetKeyFromScancode(SDL_Scancode(SDL_SCANCODE_A + int(key) - int(Key::A)));
    // SDL sets a high bit in the codes of keys without a character, so those fall back to the
    // key's own name too, just as Cyrillic letters do.
    if (code <= ' ' || code >= endOfLatin) return std::string(NameOf(key));
    return ToUpper(SDL_GetKeyName(code), "en");
}

// True also stands for input that was dropped on purpose, such as repeats, unknown keys and
// doubled touches.
bool TakeInput(const SDL_Event& event) {
    // Clicks and wheels reach a window behind others, too. The sleeping app would follow them when it wakes
    // up.
    if (Begins(event) && TheWorld().IsPaused()) return true;
    switch (event.type) {
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: {
        if (event.tfinger.touchId == SDL_MOUSE_TOUCHID) return true; // it also comes as a mouse
        keyFingers->areNeeded = false; // some systems name no touch screen before it is touched
        // SDL gives touches as fractions of the window already, so only y has to be flipped.
        const Vec2 point = drawing->PointInWindow({event.tfinger.x, 1 - event.tfinger.y});
        // Ask only once for each event: a lift frees the number, and a second call would hand out
        // another.
        const int finger = FingerOf(event.tfinger.fingerId, event.type == SDL_FINGERUP);
        if (event.type == SDL_FINGERDOWN) input->Press(finger, point);
        // A lift carries a place as well, so the finger is moved there before it is released.
        if (event.type != SDL_FINGERDOWN) input->Move(finger, point);
        if (event.type == SDL_FINGERUP) input->Release(finger);
        return true;
    }
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        // Mouse events that SDL makes out of touches are skipped, since the finger events have
        // done their work.
        if (event.button.which == SDL_TOUCH_MOUSEID || event.button.button > SDL_BUTTON_RIGHT) return true;
        if (event.type == SDL_MOUSEBUTTONDOWN)
            input->Press(ButtonOf(event.button.button),
                         PointOf(event.button.windowID, event.button.x, event.button.y));
        else
            input->Release(ButtonOf(event.button.button));
        return true;
    case SDL_MOUSEMOTION: {
        if (event.motion.which == SDL_TOUCH_MOUSEID) return true;
        const Vec2 point = PointOf(event.motion.windowID, event.motion.x, event.motion.y);
        input->Hover(point);
        // A motion belongs to no single button, so it is passed on for all three.
        for (const int button : {-1, -2, -3}) input->Move(button, point);
        return true;
    }
    case SDL_MOUSEWHEEL:
        input->Turn(event.wheel.preciseY);
        return true;
    case SDL_KEYDOWN:
    case SDL_KEYUP: {
        const Key key = KeyOf(event.key.keysym.scancode);
        // SDL repeats the key-down while a key is held; skipping those makes one hold one press.
        if (key == Key::None || event.key.repeat) return true;
        if (event.type == SDL_KEYDOWN)
            input->Press(key);
        else
            input->Release(key);
        return true;
    }
    case SDL_WINDOWEVENT:
        // The releases of held keys may go to another window from now on, so everything is ended
        // here. False leaves the event to the caller as well.
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) input->CancelAll();
        return false;
    default:
        return false;
    }
}
