#include "app/Road.h"

#include "frames/Difficulty.h"
#include "runtime/draw/Drawing.h"
#include "runtime/input/Input.h"
#include "runtime/ui/Pointers.h"
#include "runtime/ui/ScreenPoint.h"

static constexpr int finger = 90; // the hands of the seats have others
static constexpr int framesOfATap = 4;

void Road::Hear(std::string_view event, Journal::Values values) {
    const auto name = [&] { return std::string(std::get<std::string_view>(values[0].value)); };
    if (event == "popup_open") popups_.insert(name());
    if (event == "popup_close") popups_.erase(name());
    if (event == "level_begin") game_ = name();
    if (event == "level_finished" || event == "level_quit") game_.clear();
}

Routine Road::Tap(std::string path) {
    const Object* object = TheWorld().FindObject(path);
    if (!object) throw std::runtime_error("There is no '" + path + "' to tap on the way to the game");
    input->Press(finger, ScreenPoint(*object));
    for (int i = 0; i < framesOfATap; ++i) co_await NextFrame();
    input->Release(finger);
    co_await NextFrame();
}

// Pulls the list up until a finger would hit the banner.
Routine Road::ScrollTo(Ref<Object> banner) {
    const Vec2 screen = drawing->ScreenSize();
    const auto isReachable = [&] {
        const Object* hit = pointers->HitAt(ScreenPoint(*banner));
        return hit && (hit == banner.Get() || hit->IsBelow(*banner));
    };
    for (int pulls = 0; !isReachable(); ++pulls) {
        if (pulls == 100) throw std::runtime_error("The list does not reach the game '" + banner->name + "'");
        const Vec2 low = screen * Vec2(0.3f, 0.3f), high = screen * Vec2(0.3f, 0.6f);
        const bool isBelow = ScreenPoint(*banner).y < screen.y / 2;
        const Vec2 from = isBelow ? low : high, to = isBelow ? high : low;
        input->Press(finger, from);
        for (int i = 1; i <= 10; ++i) {
            co_await NextFrame();
            input->Move(finger, Lerp(from, to, float(i) / 10));
        }
        for (int i = 0; i < 10; ++i) co_await NextFrame(); // a finger at rest gives the list no swing
        input->Release(finger);
        co_await NextFrame();
    }
}

// The first start asks its questions. After a game the way home leads through the list.
Routine Road::ToHome() {
    if (IsOpen("GamesList")) co_await Tap("GamesList/Close");
    while (!IsOpen("Home")) {
        if (IsOpen("Welcome")) co_await Tap("Welcome/Continue");
        if (IsOpen("TargetedAds")) co_await Tap("TargetedAds/Accept");
        co_await NextFrame();
    }
}

Routine Road::ToGame(std::string game, std::string players, std::string difficulty) {
    co_await ToHome();
    const std::map<std::string, std::string> buttons = {{"1", "OnePlayer"},
                                                        {"2", "TwoPlayers"},
                                                        {"3", "ThreePlayers"},
                                                        {"4", "FourPlayers"},
                                                        {"22", "TwoVsTwo"}};
    co_await Tap("Home/" + buttons.at(players));
    while (!IsOpen("GamesList")) co_await NextFrame();
    for (int i = 0; i < 15; ++i) co_await NextFrame(); // the list finds its size

    const Ref<Object> banner = TheWorld().FindObject("GamesList/" + game);
    if (!banner || !banner->IsActive())
        throw std::runtime_error("The list for " + players + " has no game '" + game + "'");
    co_await ScrollTo(banner);
    co_await Tap("GamesList/" + game);
    while (!IsOpen("GameMode")) co_await NextFrame();
    if (players == "1") co_await Tap("GameMode/" + difficulty);
    co_await Tap("GameMode/Play");
}
