/*
 * Plays matches through taps and simulated time, then looks at the board, the host and the marks.
 * The waits are measured against the delays in ControllerTris, so a change of those can break the
 * tests without any change of the rules.
 */
#include "frames/TestGame.h"
#include "games/board/tris/ControllerTris.h"

namespace Ostrevan::NPlayers::Tris {

// Everybody goes in turn, on these places.
static void Play(TestGame& game, std::initializer_list<int> places) {
    // 1.1 seconds is a little more than `tempoAttesa`, so the next turn is open when the next
    // finger comes.
    for (const int place : places) {
        game.Tap("Board/Places/" + std::to_string(place));
        game.RunFor(1.1f);
    }
}

TEST(Tris, ThreeInARowWin) {
    for (const int players : {2, TEAM_MATCH}) {
        TestGame game("Tris", players);
        auto& tris = *game.game.Get<ControllerTris>();
        game.RunFor(1);
        const Player first = tris.turno();
        // The first side gets 0 and 4, the other 1 and 2. Four marks leave five free places, and
        // the first side is to go again.
        Play(game, {0, 0, 1, 4, 2}); // the second finger lands on a mark
        const auto isShown = [](const Ref<Object>& invitation) { return invitation->IsActive(); };
        const bool isX = first == Player::RED;
        EXPECT_EQ(std::ranges::count_if(isX ? tris.inviti_X : tris.inviti_O, isShown), 5);
        EXPECT_EQ(std::ranges::count_if(isX ? tris.inviti_O : tris.inviti_X, isShown), 0);
        EXPECT_FALSE(game.host.finished());
        game.Tap("Board/Places/8");
        EXPECT_TRUE(tris.righeBianche[6]->IsActive());
        EXPECT_FALSE(game.host.hasEnded); // there is time to see the stroke
        game.RunFor(1);
        EXPECT_TRUE(game.host.hasEnded);
        EXPECT_EQ(game.host.places.at(0).first, first);
        EXPECT_EQ(game.host.scores().Get(first), 1);
        EXPECT_EQ(game.Lines(), "");
    }
}

TEST(Tris, OnlyATapOfWhoeverIsToGoPlacesAMark) {
    const struct {
        const char* what;
        float landsAt, lasts; // seconds; the countdown takes half of one
        float rolls;          // pixels
        bool isTakenAway;
        int marks;
    } cases[] = {
        {"a tap", 1, 0.05f, 0, false, 1},
        {"a slow one that rolls", 1, 0.6f, 50, false, 1},
        {"a hand that comes to lie there", 1, 1.2f, 0, false, 0},
        {"a wipe", 1, 0.2f, 100, false, 0},
        {"a finger that the system takes away", 1, 0.1f, 0, true, 0},
        {"a finger from before the turn", 0.3f, 0.4f, 0, false, 0},
    };
    for (const auto& it : cases) {
        TestGame game("Tris", 2);
        game.RunFor(it.landsAt);
        const Vec2 place = ScreenPoint(game.At("Board/Places/4"));
        input->Press(1, place);
        // The finger moves halfway through its stay, so a roll happens between landing and
        // lifting.
        game.RunFor(it.lasts / 2);
        input->Move(1, place + Vec2(it.rolls, 0));
        game.RunFor(it.lasts / 2);
        it.isTakenAway ? input->Cancel(1) : input->Release(1);
        game.RunFor(0.1f);
        EXPECT_EQ(game.At("Board/Marks").ChildCount(), it.marks) << it.what;
    }
}

TEST(Tris, ADrawWipesTheBoard) {
    TestGame game("Tris", 2);
    auto& tris = *game.game.Get<ControllerTris>();
    game.RunFor(1);
    const Player first = tris.currentPlayer;
    // The first side takes 0, 2, 3, 7 and at last 8, the other 1, 4, 5, 6. Neither set holds a
    // line, so the ninth mark makes a draw.
    Play(game, {0, 1, 2, 4, 3, 5, 7, 6});
    game.Tap("Board/Places/8");
    game.RunFor(0.2f);
    game.Tap("Board/Places/0"); // nobody's turn
    // 2.7 seconds after the last mark: the wipe passes the turn on after 1.1, and it opens one
    // second later.
    game.RunFor(2.5f);
    EXPECT_EQ(tris.containerSegni->ChildCount(), 0);
    EXPECT_FALSE(game.host.finished());
    EXPECT_EQ(tris.currentPlayer, PlayerMethods::Invert(first));
    EXPECT_TRUE(tris.canTap());
    // A mark here proves that the cell was emptied, not just that the old mark is gone.
    game.Tap("Board/Places/0");
    EXPECT_EQ(tris.containerSegni->ChildCount(), 1);
}

TEST(Tris, TheComputerWinsBeforeItBlocks) {
    TestGame game("Tris", 1, Difficulty::Hard);
    auto& tris = *game.game.Get<ControllerTris>();
    // Sets only the contents, with no mark objects; VittoriaTris skips cells that have none.
    const auto place = [&](TipoTris sign, std::initializer_list<int> places) {
        for (const int cell : places) tris.griglia[cell].contenuto = sign;
    };
    place(TipoTris::X, {3, 4});
    EXPECT_EQ(tris.ControllaSePuoiVincereCPU(), -1);
    EXPECT_EQ(tris.ControllaSePuoiBloccare(), 5);
    // Now 2 wins and 5 blocks, so the choice shows which search comes first.
    place(TipoTris::O, {0, 1});
    // RiempiCella checks the win for whoever's turn it is, so O must be to go.
    tris.currentPlayer = Player::BLUE;
    tris.TurnoCPU();
    EXPECT_EQ(tris.griglia[2].contenuto, TipoTris::O);
    EXPECT_TRUE(game.host.finished());
}

} // namespace Ostrevan::NPlayers::Tris
