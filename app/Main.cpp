// The app in a window, as people play it. With options it goes straight to a game:
//
//   build/brisolas --game Showcase
#include "app/Collection.h"
#include "app/DriveOptions.h"
#include "app/Road.h"
#include "app/Start.h"
#include "runtime/base/Help.h"
#include "runtime/base/LogOutput.h"
#include "runtime/content/Templates.h"
#include "runtime/draw/Drawing.h"
#include "runtime/input/FullScreen.h"
#include "runtime/input/Input.h"
#include "runtime/input/KeyFingers.h"
#include "runtime/input/SdlInput.h"
#include "runtime/services/WorldServices.h"
#include "runtime/sound/Sounds.h"
#include "runtime/ui/Canvas.h"
#include "util/time/Timers.h"

#include <SDL.h>
#include <chrono>
#include <cstdlib>
#include <malloc.h>
#include <random>
#include <thread>

// A tall phone, as high as the screen allows.
static SDL_Point SizeOn(const SDL_Rect& screen) {
    const int height = std::min(2340, screen.h * 9 / 10);
    return {height * 1080 / 2340, height};
}

static void ChooseSize() {
    SDL_Rect screen = {0, 0, 1080, 2340};
    SDL_GetDisplayUsableBounds(0, &screen);
    const SDL_Point size = SizeOn(screen);
    drawing->SetScreenSize(size.x, size.y);
}

// The window may open on a smaller screen than the first, or be given back on one.
static void FitOnto(int display) {
    SDL_Window* window = SDL_GL_GetCurrentWindow();
    SDL_Rect screen;
    int height = 0;
    SDL_GetWindowSize(window, nullptr, &height);
    if (SDL_GetDisplayUsableBounds(display, &screen) != 0 || height <= screen.h) return;
    const SDL_Point size = SizeOn(screen);
    SDL_SetWindowSize(window, size.x, size.y);
    SDL_SetWindowPosition(window, screen.x + (screen.w - size.x) / 2, screen.y + (screen.h - size.y) / 2);
}

// None where the machine can't draw. That is no fault of the app, so it is told in a plain line.
static std::unique_ptr<Device> OpenWindow() {
    const Vec2 size = drawing->ScreenSize();
    try {
        return Device::InWindow("Brisolas", int(size.x), int(size.y));
    } catch (const std::runtime_error& failure) {
        std::fprintf(stderr, "%s\n", failure.what());
        return nullptr;
    }
}

// What the system shows of the app in its lists.
static void ShowIcon() {
    const PictureRef icon = drawing->pictures.Find("shell/app_icon");
    if (!icon) return;
    Raster sheet = icon->sheet->Pixels();
    const auto column = [&](Vec2 corner) { return int(std::lround(corner.x * float(sheet.width))); };
    const auto row = [&](Vec2 corner) { return int(std::lround(corner.y * float(sheet.height))); };
    const int left = column(icon->lowerLeft), top = row(icon->upperRight);
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(
        sheet.At(left, top), column(icon->upperRight) - left, row(icon->lowerLeft) - top, 32, sheet.width * 4,
        SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(SDL_GL_GetCurrentWindow(), surface);
    SDL_FreeSurface(surface);
}

static std::string StoreFile() {
    char* folder = SDL_GetPrefPath("", "Brisolas");
    if (!folder) {
        PlatformLog(LogLevel::Warning, std::string("Nothing will be remembered: ") + SDL_GetError());
        return "";
    }
    const std::string file = std::string(folder) + "preferences";
    SDL_free(folder);
    return file;
}

// Without a display SDL would go on with a window that nobody sees, unless someone asks for that.
static bool HasDisplay() {
    if (SDL_Init(SDL_INIT_VIDEO | SDL_INIT_EVENTS) != 0) return false;
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    return SDL_getenv("SDL_VIDEODRIVER") || (driver != "offscreen" && driver != "dummy");
}

// Whether people turn away from the app or come back; none when the event tells neither.
static std::optional<bool> TurnAway(const SDL_Event& event) {
    if (event.type == SDL_APP_DIDENTERBACKGROUND) return true;
    if (event.type == SDL_APP_WILLENTERFOREGROUND) return false;
    if (event.type != SDL_WINDOWEVENT) return {};
    const int what = event.window.event;
    if (what == SDL_WINDOWEVENT_MINIMIZED || what == SDL_WINDOWEVENT_FOCUS_LOST) return true;
    if (what == SDL_WINDOWEVENT_RESTORED || what == SDL_WINDOWEVENT_FOCUS_GAINED) return false;
    return {};
}

// The real seconds from one call to the next.
class LapTimer {
public:
    float Lap() {
        const auto now = std::chrono::steady_clock::now();
        return std::chrono::duration<float>(now - std::exchange(before_, now)).count();
    }

private:
    std::chrono::steady_clock::time_point before_ = std::chrono::steady_clock::now();
};

// A captured mouse tells of a drag that ends outside the window, but X then takes all fingers away. So a
// click captures nothing before it is known that no finger lies there.
static void CaptureDrag() {
    int fingers = 0;
    for (int i = 0; i < SDL_GetNumTouchDevices(); ++i)
        fingers += SDL_GetNumTouchFingers(SDL_GetTouchDevice(i));
    // SDL keeps a button pressed that was let go while another window had the focus.
    const bool drags = input->IsDown(-1) || input->IsDown(-2) || input->IsDown(-3);
    SDL_SetHint(SDL_HINT_MOUSE_AUTO_CAPTURE, fingers == 0 && drags ? "1" : "0");
}

// False when the app is to end.
static bool TakeEvents(World& world, bool& isAsleep, LapTimer& timer) {
    for (SDL_Event event; SDL_PollEvent(&event);) {
        if (SwitchFullScreen(event)) FitOnto(SDL_GetWindowDisplayIndex(SDL_GL_GetCurrentWindow()));
        if (TakeInput(event)) continue;
        if (event.type == SDL_QUIT) return false;
        const bool opens = world.clock.frame < 60; // what becomes of the window later is up to the players
        if (opens && event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_DISPLAY_CHANGED)
            FitOnto(event.window.data1);
        if (const std::optional<bool> away = TurnAway(event)) {
            // A system that holds a sleeping app gives it back only now: that time was no frame.
            if (std::exchange(isAsleep, *away)) world.Sleep(timer.Lap());
            if (!isAsleep) world.clock.TakeDateFromComputer();
            world.SetPaused(isAsleep);
        }
        // The sleeping app can still be seen, and its window stretched.
        if (isAsleep && event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_EXPOSED) {
            for (Canvas* canvas : Canvas::FrontToBack()) canvas->OnLateFrame();
            drawing->OnDraw();
        }
    }
    CaptureDrag();
    // Tuning needs no new start: what is opened next is read from its file again.
    if (input->WentDown(Key::F5)) templates->Forget();
    return true;
}

// False when it can't begin.
static bool Play(const DriveOptions& options) {
    using Clock = std::chrono::steady_clock;
    mallopt(M_MMAP_THRESHOLD, 1 << 20); // the system has a picture's memory back as soon as it is on the GPU
    World world(std::random_device{}());
    drawing->pictures.readsAhead = true;
    ChooseSize();
    services->ConnectToThisComputer();
    Ostrevan::HalvexShared::timersTimeCalls = true;
    Road road;
    if (!options.game.empty()) {
        journal->listener = [&road](std::string_view event, Journal::Values values) {
            road.Hear(event, values);
        };
        road.GoToGame(options.game, options.players, options.difficulty);
    }
    StartApp(StoreFile(), options.game);

    // Most steps of the start take a frame in which there is nothing new to see. By the second the platform's
    // services are asked, which answer while the window opens.
    LapTimer timer;
    const auto advance = [&](int frames) {
        while (frames-- > 0) world.Frame(timer.Lap());
    };
    advance(2);
    std::unique_ptr<Device> window = OpenWindow();
    if (!window) return false;
    // An input method would keep letters that are keys here, and touch PCs would show their keyboard.
    SDL_StopTextInput();
    RestoreFullScreen();
    ShowIcon();
    keyFingers->areNeeded = SDL_GetNumTouchDevices() == 0;
    sounds->Hear();
    advance(10);
    drawing->DrawIn(std::move(window));

    // A full-screen advert pauses the world too, and needs frames to come to its end.
    bool isAsleep = false;
    auto due = Clock::now();
    while (true) {
        const int rate = isAsleep ? 10 : world.clock.targetFrameRate;
        // By the plan, so that waking up late does not put off all frames that follow.
        if (rate > 0) {
            due = std::max(due + std::chrono::nanoseconds(1'000'000'000 / rate), Clock::now());
            std::this_thread::sleep_until(due);
        }
        const float seconds = timer.Lap();
        const bool wasAsleep = isAsleep;
        if (wasAsleep) world.Sleep(seconds);
        // Not before the wait, so that the frame sees all that has happened by now.
        if (!TakeEvents(world, isAsleep, timer)) break;
        if (wasAsleep || isAsleep) continue;
        road.WalkUntilTouched();
        world.Frame(seconds);
    }
    // An app that ends without having been sent to the background looks like a crash to its statistics.
    world.SetPaused(true);
    return true;
}

static constexpr const char* HELP =
    R"(brisolas is the app in a window. With options it goes straight to a game:

  --game ID  --players 1|2|3|4|22  --difficulty Easy|Medium|Hard
  --verbose                Info and Debug lines too

F5 reloads the templates.
F11 fills the screen and gives it back. A screen that is full when you leave is full at the next start, too.
)";

int main(int count, char** values) {
    if (TellsHelp(count, values, HELP)) return 0;
    DriveOptions options;
    try {
        options = DriveOptions::Parse(std::vector<std::string>(values + 1, values + count),
                                      {"--game", "--players", "--difficulty", "--verbose"});
        if (!options.game.empty()) RequireGame(options.game, options.players);
    } catch (const std::invalid_argument& mistake) {
        std::fprintf(stderr, "%s (brisolas --help lists the options)\n", mistake.what());
        return 2;
    }
    if (!HasDisplay()) {
        std::fputs("There is no display here, so the app has no place for its window.\n", stderr);
        return 1;
    }
    if (!options.verbose) KeepTerminalQuiet(LogLevel::Warning);
    bool ended = false;
    Guarded("Brisolas", [&] { ended = Play(options); });
    SDL_Quit();
    // At once: the sound library would still wait for a server that hangs, or crash.
    std::_Exit(ended ? 0 : 1);
}
