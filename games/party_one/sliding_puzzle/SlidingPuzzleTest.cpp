/*
 * These tests play a three by three board through real taps and compare the pieces' places with a
 * string of nine digits. Easel starts the game, waits out the barrier and puts the pieces in
 * order, so each test begins at "012345678" with the gap in the last slot. Moving state is kept in
 * a static of the button class, which is why one test checks that a new board clears it.
 */
#include "frames/TestGame.h"
#include "games/party_one/sliding_puzzle/SlidingPuzzleBoard.h"
#include "games/party_one/sliding_puzzle/SlidingPuzzleGameController.h"

namespace Ostrevan::Brisolas::SlidingPuzzle {
namespace {

// Three by three, and put back in order after the shuffle.
struct Easel : TestGame {
    SlidingPuzzleGameController& rules = At<SlidingPuzzleGameController>();

    Easel() : TestGame("SlidingPuzzle", 1, Difficulty::Easy) {
        // Until this barrier is gone the board is not yet ready for the tests, so Organize has to
        // come after it.
        RunUntil([&] { return !rules.InvisibleBarrier->IsActive(); });
        Board().Organize();
    }
    static SlidingPuzzleLayoutOrganizer& Board() { return **SlidingPuzzleLayoutOrganizer::Instance; }
    static Vec2 PointOf(int piece) { return ScreenPoint(Board().pieces.at(piece)->object); }
    void Move(int piece) {
        Tap(PointOf(piece));
        RunUntil([] { return !*SlidingPuzzleButton::isMoving; });
    }
    // The pieces by slot, as they are seen; the empty one is 8.
    static std::string Seen() {
        std::string slots(9, '?');
        for (const Ref<SlidingPuzzleButton>& piece : Board().pieces) {
            const Vec3 place = piece->object.LocalPosition() / Board().spacing.x;
            // Rows run downwards with falling y: a piece at (1, -2) spacings stands in slot 1 + 2
            // * 3 = 7. A slot that no piece rounds to keeps its '?'.
            slots.at(std::lround(place.x - place.y * 3)) = char('0' + piece->index);
        }
        return slots;
    }
};

TEST(SlidingPuzzle, ATapPushesItsLineTowardsTheGapAsOneMove) {
    struct Case {
        std::vector<int> taps;
        const char* seen;
        int moves;
    };
    // The last one pushes a piece that is still shaking.
    for (const Case& c : {Case{{7}, "012345687", 1}, Case{{6}, "012345867", 1}, Case{{2}, "018342675", 1},
                          Case{{4}, "012345678", 0}, Case{{4, 7, 4}, "012385647", 2}}) {
        Easel easel;
        easel.rules.moveSpeed = 100;
        for (const int piece : c.taps) easel.Move(piece);
        easel.RunFor(0.5f);
        EXPECT_EQ(Easel::Seen(), c.seen);
        EXPECT_EQ(easel.rules.GetPlayerScore(Player::RED), c.moves);
    }
}

TEST(SlidingPuzzle, OneSlidesAtATimeWhateverRestsBesideItAndTheLastSlideWinsOnce) {
    Easel easel;
    // One finger rests off to the side while another holds piece 5. The tap on 7 then finds 5
    // sliding and has no effect, so only 5 has changed places.
    input->Press(7, {1, 1});
    input->Press(8, Easel::PointOf(5));
    easel.Move(7);
    EXPECT_EQ(Easel::Seen(), "012348675");
    easel.Move(5);
    easel.RunFor(1.5f);
    EXPECT_EQ(easel.host.singleEnd, GameFinishedState::SINGLE_WIN);
    EXPECT_EQ(easel.host.victories, 1);
}

TEST(SlidingPuzzle, ANewBoardForgetsASlideThatWasCutOff) {
    Easel easel;
    // Tap is used instead of Move, because Move would wait for the slide to end.
    easel.Tap(Easel::PointOf(7));
    ASSERT_TRUE(*SlidingPuzzleButton::isMoving);
    easel.rules.GameHolder->DestroyNow();
    easel.rules.InstantiateGame(easel.rules.EasyGameImages, *easel.rules.EasyGame);
    EXPECT_FALSE(*SlidingPuzzleButton::isMoving);
}

} // namespace
} // namespace Ostrevan::Brisolas::SlidingPuzzle
