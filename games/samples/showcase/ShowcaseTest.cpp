/*
 * Plays the showcase as fingers would, through taps on object paths, and looks at what becomes
 * active or written. One test goes through the door to the playground scene and back, the other
 * visits the pages in turn and ends by leaving.
 */
#include "frames/TestGame.h"
#include "framework/tween/CurvaAnimazione.h"
#include "games/common/Game.h"

using Ostrevan::Brisolas::Game::TestGame;

TEST(Showcase, LeadsToThePlaygroundAndBack) {
    TestGame game("Showcase", 1);
    game.Tap("Door/Pass");
    // The scene loads asynchronously and the pages go only when the loader reports back, so the
    // test lets time pass before it looks.
    game.RunFor(3);
    EXPECT_TRUE(TheWorld().FindObject("ShowcasePlayground/Stage/Crate/Broken/Piece")->IsActive());
    game.Tap("Door/Pass");
    game.RunFor(0.1f);
    EXPECT_FALSE(TheWorld().FindObject("ShowcasePlayground"));
    EXPECT_TRUE(game.game.Find("Screen")->IsActive());
}

TEST(Showcase, AnswersToFingers) {
    TestGame game("Showcase", 1);
    const auto page = [&](const std::string& name) -> Object& {
        game.Tap("Screen/Tabs/Words/" + name);
        game.RunFor(0.5f);
        Object& opened = *game.game.Find("Screen/Pages/" + name);
        EXPECT_TRUE(opened.IsActive()) << name;
        return opened;
    };
    const auto words = [](const Object& object, const char* path) {
        return object.Find(path)->Get<Label>()->text;
    };

    const Object& curves = page("Curves");
    for (const EnumName& preset : NamesOf(TipoCurvaAnimazione())) {
        game.Tap("Screen/Pages/Curves/Cards/" + std::string(preset.name));
        // 0.8 is the page's default duration, and a card's object name equals the name written for
        // its curve.
        EXPECT_EQ(words(curves, "Stage/Words"), "{durata: 0.8, curva: " + std::string(preset.name) + "}");
    }
    game.Tap("Screen/Pages/Curves/Cards/Smooth");

    // They come by themselves, leave when touched, and come again.
    const Object& panel = *page("Panels").Find("All/Panel");
    EXPECT_FALSE(curves.IsActive());
    // About 1.7 seconds after opening, the panels are still in: the loop sends them out only after
    // at least 0.12 + 0.8 + 1 = 1.92.
    game.RunFor(1.2f);
    EXPECT_TRUE(panel.IsActive());
    game.Tap("Screen/Pages/Panels/All/Panel");
    game.RunFor(0.8f);
    EXPECT_FALSE(panel.IsActive());
    game.Tap("Screen/Pages/Panels/All");
    EXPECT_TRUE(panel.IsActive());

    const Object& buttons = page("Buttons");
    game.Tap("Screen/Pages/Buttons/Kinds/Switched/Button");
    game.Tap("Screen/Pages/Buttons/Kinds/Switched/Switch");
    game.Tap("Screen/Pages/Buttons/Kinds/Switched/Button");
    EXPECT_TRUE(words(buttons, "Events/Words").starts_with("onAttiva\nonPress\nonKeep"));

    const Object& walker = *page("Joystick").Find("Field/Walker");
    const Vec3 start = walker.Position();
    const Vec2 thumb = ScreenPoint(*game.game.Find("Screen/Pages/Joystick/Fixed"));
    input->Press(1, thumb);
    input->Move(1, thumb + Vec2(0, 100));
    game.RunFor(0.3f);
    EXPECT_GT(walker.Position().y, start.y);
    // The pull was straight up, so x may differ only by rounding.
    EXPECT_NEAR(walker.Position().x, start.x, 0.01f);
    input->Release(1);

    page("Motion");
    game.Tap("Screen/Header/Leave");
    EXPECT_TRUE(game.host.hasLeft);
}
