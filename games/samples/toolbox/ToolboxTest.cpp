/*
 * Opens pages of the toolbox by tapping, tries something on each and checks what it shows, with
 * 1.5 seconds after a tap for things to settle.
 */
#include "frames/TestGame.h"
#include "games/common/Game.h"

using Ostrevan::Brisolas::Game::TestGame;

TEST(Toolbox, EveryPageAnswersToFingers) {
    TestGame game("Toolbox", 1);
    const auto tap = [&](const std::string& path) {
        game.Tap(path);
        game.RunFor(1.5f);
    };
    const auto open = [&](const std::string& page) {
        tap("Bars/Safe/Tabs/" + page);
        return "Pages/" + page + "/Screen/Safe/Room/";
    };

    std::string room = open("Keys");
    tap(room + "Layout");
    tap(room + "Keyboard/Top/Key5");
    EXPECT_EQ(game.At<Label>(room + "Paper/Typed").text, "Z");

    open("Cards");
    tap("Pages/Cards/Deck");
    // Seven cards are dealt and one is drawn.
    EXPECT_EQ(game.At("Pages/Cards/Hand").ChildCount(), 8);

    room = open("Dark");
    tap(room + "Switch");
    EXPECT_TRUE(game.At(room + "Sky/Stars").IsActive());

    room = open("Grid");
    tap(room + "Grow");
    EXPECT_EQ(game.At(room + "Lamps").ChildCount(), 4);

    room = open("Bursts");
    tap(room + "Count");
    tap(room + "Count");
    // The 1.5 seconds outlast both effects, 1.1 and 0.6, so the second touch uses the two made by
    // the first.
    EXPECT_EQ(game.At<Label>(room + "Count").text, "4 played, 2 made");

    room = open("Sound");
    tap(room + "Bars/Bar2");
    // Bars count from 0, tones from 1.
    EXPECT_EQ(game.At<Label>(room + "Said").text, "Tone 3");
}
