// Whole games on the app's own host, with real touches and the samples' rules.
#include "frames/SettingsManager.h"
#include "frames/seats/GameButtonView.h"
#include "runtime/content/Templates.h"
#include "runtime/draw/Drawing.h"
#include "runtime/drive/Journal.h"
#include "runtime/input/Input.h"
#include "runtime/ui/Graphic.h"
#include "runtime/ui/ScreenPoint.h"
#include "shared/TestWorld.h"
#include "shared/models/RateApp.h"
#include "shared/trackings/SessionTracking.h"
#include "shared/trackings/SharedTracking.h"
#include "shell/host/DirirudiZozeRiri.h"
#include "shell/host/Menus.h"
#include "shell/loader/LoaderView.h"

#include <gtest/gtest.h>

namespace Ostrevan::Brisolas::Game {
namespace {

using Main::GameInfo;

struct TestRateApp : Shared::Models::RateApp {
    bool ShouldAskNow() const override { return false; }
};

// The main scene with menus that only write down what they are told.
class HostWorld : public Shared::TestWorld, public Menus {
public:
    DirirudiZozeRiri& host;
    std::string journalLines, menuLines;

    HostWorld() : host(MakeScene()) {
        menus = this;
        journal->listener = [this](std::string_view event, Journal::Values values) {
            journalLines += std::string(event);
            for (const JournalValue& value : values) {
                const auto* text = std::get_if<std::string_view>(&value.value);
                journalLines += ' ' + (text ? std::string(*text)
                                            : std::string(value.name) + '=' +
                                                  std::to_string(int(std::get<double>(value.value))));
            }
            journalLines += '\n';
        };
        Frame();
        Lines();
    }

    Routine ReturnFromGameCo(bool triggerRateApp) override {
        menuLines += triggerRateApp ? "back, may ask\n" : "back\n";
        Shared::Loader::LoaderView::instance->FadeOutCover();
        co_return;
    }
    void UpdatePlayerScore(const std::vector<Player>& winners) override {
        for (const Player winner : winners) menuLines += std::string(NameOf(winner)) + " won\n";
    }

    void Start(const std::string& id, int playersCount) {
        GameInfo info;
        info.id = id;
        host.Run(host.StartGameCo(info, playersCount));
        Frame();
        Frame();
    }

private:
    static DirirudiZozeRiri& MakeScene() {
        Shared::Models::Container::instance->RegisterSingleton<Shared::Models::RateApp, TestRateApp>();
        Shared::Trackings::SharedTracking::Initialize(
            {Shared::Trackings::MakeTracking<Shared::Trackings::SessionTracking>});
        templates->AddText("TestScene", R"(
object: Scene
Brisola.Main.SettingsManager: {}
children:
- object: Loader
  LoaderCover: {loaderCover: '@/Cover', loaderCoverCanvasGroup: '@/Cover', fadeDuration: 0.3}
  Canvas: {sortingLayer: Overlay}
  children:
  - object: Cover
    active: false
    Element: {anchor: fill}
    CanvasGroup: {}
    Shape: {color: '#5B6CFF'}
- include: PopupManager
- include: GameHost
)");
        return *templates->Load("TestScene")->Copy().GetInChildren<DirirudiZozeRiri>();
    }
};

// Draws every screen of the host for every count of players:
//   HOST_SHEET=/tmp build/app_test --gtest_filter='GameHost.Pictures'
TEST(GameHost, Pictures) {
    const char* folder = std::getenv("HOST_SHEET");
    if (!folder) GTEST_SKIP();
    for (const auto& [width, height] : {std::pair(1080, 2340), std::pair(1200, 1600)})
        for (const int count : {1, 2, 3, 4, 22}) {
            HostWorld world;
            drawing->SetScreenSize(width, height);
            const auto shoot = [&](const std::string& name) {
                drawing->Shot().Save(std::string(folder) + "/" + std::to_string(height) + "_" +
                                     std::to_string(count) + "_" + name + ".png");
            };
            world.Start("Bare", count);
            world.RunFor(0.85f);
            shoot("countdown1");
            world.RunFor(0.25f);
            shoot("countdown2");
            world.RunFor(1.85f);
            shoot("countdown3");
            world.RunFor(1);
            world.host.scores().Set(Player::RED, 3);
            world.host.scores().Set(Player::RED2, 3);
            world.host.scores().Set(Player::GREEN, 4);
            world.host.scores().Set(Player::YELLOW, 2);
            world.host.ShowVictoryScreen();
            world.RunFor(1);
            shoot("victory1");
            world.RunFor(1.4f);
            shoot("victory2");
            world.RunFor(1.5f);
            shoot("victory3");
            world.RunFor(4);
            world.Start("Turns", count);
            world.RunFor(0.5f);
            shoot("roulette1");
            world.RunFor(1.2f);
            shoot("roulette2");
            world.RunFor(1.2f);
            shoot("roulette3");
            world.RunFor(1.8f);
            shoot("roulette4");
            std::cout << world.Lines();
        }
}

} // namespace
} // namespace Ostrevan::Brisolas::Game
