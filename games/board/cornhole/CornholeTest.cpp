/*
 * Plays matches in a running game and checks points, turns, touch, camera and the fold of the
 * bags. Match holds the game: NextBag runs it until a bag may be grabbed, Land drops that bag
 * somewhere without a finger, and Swipe draws a finger but leaves it pressed, so that each test
 * chooses how the stroke ends. Tests of the score mostly use Land, while those of the touch go
 * through Swipe, Stroke or the raw input. Each test, and often each case in it, builds its own
 * Match, so no score carries over.
 */
#include "frames/TestGame.h"
#include "games/board/cornhole/ControllerCornhole.h"
#include "games/common/VisibleRect.h"
#include "runtime/input/TestStroke.h"

#include <fstream>

namespace Ostrevan::NPlayers::Cornhole {
namespace {

struct Match : TestGame {
    ControllerCornhole& rules = *game.Get<ControllerCornhole>();
    // Read through rules, so it has to be declared after it.
    const Vec2 hole = rules.board->hole->object.Position().xy();

    explicit Match(int players = 2) : TestGame("Cornhole", players) {}
    CornBag& NextBag() {
        // A computer's bag never opens to fingers, so with a computer in the match this plays
        // through its throws and stops at the next person's turn.
        RunUntil([&] { return rules.bagInPlay && rules.bagInPlay->CanBeGrabbed(); });
        return *rules.bagInPlay;
    }
    // Lets the next bag land at a place, at a speed, and come to rest.
    CornBag& Land(Vec2 place, Vec2 velocity = {0, 1}) {
        CornBag& bag = NextBag();
        // A place without a height leaves the bag at 0, so it lands in the next physics step
        // instead of flying. LaunchBag is called directly, which lets a speed of 1 through where a
        // finger's release would be refused.
        bag.object.SetPosition(place);
        bag.body->velocity = velocity;
        rules.LaunchBag(bag);
        RunFor(1);
        return bag;
    }
    long long Score(const CornBag& bag) const { return rules.GetPlayerScore(bag.player()); }
    // Presses the bag and draws the finger ahead for a fifth of a second.
    void Swipe(CornBag& bag, float pace) {
        // The pace is in world units a second. Twelve frames at 60 a second make 0.2 s, so a pace
        // of 30 ends 6 units ahead and a pace of 5 ends 1 unit ahead.
        const Vec2 from = bag.position();
        const auto pixel = [&](float ahead) {
            return rules.camera->WorldToScreen(from + Vec2(0, ahead)).xy();
        };
        input->Press(1, pixel(0));
        for (int frame = 1; frame <= 12; ++frame) {
            Frame();
            input->Move(1, pixel(pace * float(frame) / 60));
        }
    }
};

TEST(Cornhole, BagsCountByWhereTheyStop) {
    Match match;
    // On the board, in the hole, beside the board and short of it.
    const std::pair<Vec2, int> cases[] = {{{3, 7}, 1}, {match.hole, 3}, {{9, 12}, 0}, {{0, -4}, 0}};
    for (const auto& [place, points] : cases) {
        const CornBag& next = match.NextBag();
        // The seats alternate, so the third bag belongs to the seat that already has 1 from the
        // first; only the difference shows what this throw brought.
        const long long before = match.Score(next);
        const CornBag& bag = match.Land(place);
        EXPECT_EQ(match.Score(bag) - before, points) << place.x << ", " << place.y;
        // A bag in the hole or off the board has faded and been switched off within the second
        // that Land waits.
        EXPECT_EQ(bag.object.IsActive(), points == 1);
    }
}

TEST(Cornhole, ARestingBagIsJudgedAgainWhenItIsKnocked) {
    Match match;
    const CornBag& offTheEdge = match.Land({6.5f, 8});
    // Runs along x into the bag near the edge and pushes it off, which takes its point back: 1 - 1
    // = 0.
    match.Land({3, 8}, {25, 0});
    EXPECT_EQ(match.Score(offTheEdge), 0);
    const CornBag& intoTheHole = match.Land(match.hole - Vec2(0, 3));
    match.Land(match.hole - Vec2(0, 6.4f), {0, 20});
    // The seat's first bag left it with 0. This one got 1 for resting below the hole and 3 more
    // when it was knocked in.
    EXPECT_EQ(match.Score(intoTheHole), 4);
}

TEST(Cornhole, AHoleForRestingBagsCountsBeforeTheEnd) {
    Match match;
    // At 0 the bag must stand still before it drops in, so it is judged twice: 1 on the board,
    // then 3. That gives the 4 below, where a bag that falls in while sliding gets 3.
    match.rules.maxSpeedToEnterHole = {0};
    // From speed 1, a drag of 3 brings it under a stop speed of 0.1 in about 0.8 s and 0.3 units.
    // With the short delay after the throw, the end still falls within Land's one second.
    match.rules.bagLandedDrag = 3;
    match.rules.delayAfterThrow = 0.1f;
    match.NextBag();
    match.rules.thrownBags = 100; // the last one
    const CornBag& bag = match.Land(match.hole);
    EXPECT_TRUE(match.host.hasEnded);
    EXPECT_EQ(match.Score(bag), 4);
    Character::Each(match.game, [&](const Character& onlooker) {
        const bool hasWon = onlooker.player == bag.player();
        EXPECT_EQ(onlooker.mood, hasWon ? Face::Mood::Cheer : Face::Mood::Pout) << NameOf(onlooker.player);
    });
}

TEST(Cornhole, EachSeatSeesItsPrintUpright) {
    Match match(4);
    for (int turn = 0; turn < 4; ++turn) {
        const CornBag& bag = match.NextBag();
        // Compared with the camera's up and not the world's, as the camera turns to the thrower. A
        // product above 0.99 allows about 8 degrees.
        EXPECT_GT(Dot(bag.print->object.Up(), match.rules.camera->object.Up()), 0.99f) << bag.PlayerId;
        match.Land({3, 7});
    }
}

TEST(Cornhole, OnlyAQuickReleaseThrows) {
    Match match;
    CornBag& bag = match.NextBag();
    const Vec2 launch = match.rules.bagSpawnPoint->Position().xy();
    // A lift that is too slow, then two quick strokes that are cancelled, once at the bag and once
    // for all input.
    const std::pair<float, Callback<void()>> ends[] = {{5, [] { input->Release(1); }},
                                                       {30, [&] { bag.touchable->CancellaTuttiTocchi(); }},
                                                       {30, [] { input->CancelAll(); }}};
    for (const auto& [pace, end] : ends) {
        match.Swipe(bag, pace);
        EXPECT_EQ(match.rules.bagBeingHeld.Get(), &bag);
        end();
        match.RunFor(0.4f);
        // After a cancelled stroke the finger may still count as down; the next round presses the
        // same one.
        input->Release(1);
        match.Frame();
        EXPECT_EQ(match.rules.thrownBags, 0);
        EXPECT_LT(Distance(bag.position(), launch), 0.01f);
    }
    // The same bag, after three failed tries, must still fly and score.
    match.Swipe(bag, 30);
    input->Release(1);
    match.RunFor(2);
    EXPECT_EQ(match.rules.thrownBags, 1);
    EXPECT_GT(match.Score(bag), 0);
}

TEST(Cornhole, NoStrokeIsLostAtAnyFrameRateAndASlipThrowsNothing) {
    struct Case {
        const char* name;
        float pixels, seconds;
        bool isThrown;
        int leastPoints;
        float rest = 0;
    };
    // Pace alone does not decide: the slip makes about 1170 pixels a second and throws nothing,
    // while the soft throw makes 900 and flies. A least of 0 points claims nothing about the
    // score.
    for (const Case& c :
         {Case{"a flick", 150, 0.06f, true, 0}, Case{"one shorter than a physics step", 150, 0.005f, true, 3},
          Case{"a soft long throw", 270, 0.3f, true, 1}, Case{"a slip", 70, 0.06f, false, 0},
          Case{"a stroke that came to rest", 300, 0.1f, false, 0, 0.2f}})
        for (const float rate : {20.0f, 30.0f, 60.0f, 120.0f})
            for (const float part : {0.1f, 0.9f}) {
                // The loops make 40 matches; this names the one that failed.
                SCOPED_TRACE(testing::Message() << c.name << " at " << rate << ' ' << part);
                Match match;
                const CornBag& bag = match.NextBag();
                const Vec2 from = ScreenPoint(bag.object);
                const Vec2 way = ScreenPoint(match.rules.board->hole->object) - from;
                Stroke(match, from, from + way.Normalized() * c.pixels, c.seconds, rate, part, c.rest);
                match.RunFor(3);
                EXPECT_EQ(bag.Thrown, c.isThrown);
                EXPECT_GE(match.Score(bag), c.leastPoints);
            }
}

TEST(Cornhole, ABagTakesTheFingersPaceOnlyWhereItsOwnThrowsNothing) {
    // Own speed, then the speed expected after the release, under a finger at 24. Both hold only
    // while speedToTriggerThrow in the game is at least 15 and below 17.
    for (const auto& [own, flown] : {std::pair{17.0f, 17.0f}, {15.0f, 24.0f}}) {
        Match match;
        CornBag& bag = match.NextBag();
        match.Swipe(bag, 24);
        bag.body->velocity = {0, own};
        // Called directly, with no frame after the speed is set, so the drag cannot change it
        // first.
        bag.OnEndDrag(bag.touchable->listaTocchi.at(0));
        EXPECT_TRUE(bag.Thrown);
        EXPECT_NEAR(bag.body->velocity.y, flown, 0.5f);
    }
}

TEST(Cornhole, AWildThrowBesideASecondFingerStillPassesTheTurn) {
    Match match;
    for (const Vec2 way : {Vec2(9, 0), Vec2(-9, 4), Vec2(0, -7), Vec2(0, 30)}) {
        CornBag& bag = match.NextBag();
        const Vec2 from = bag.position();
        const auto pixel = [&](float part) {
            return match.rules.camera->WorldToScreen(from + way * part).xy();
        };
        input->Press(1, pixel(0));
        match.Frame();
        // The second finger goes down where the bag started and stays there until the turn should
        // have passed; it must neither hold the bag nor block the next seat.
        input->Press(2, pixel(0));
        for (int frame = 1; frame <= 8; ++frame) {
            input->Move(1, pixel(float(frame) / 8));
            match.Frame();
        }
        input->Release(1);
        match.RunFor(4);
        input->Release(2);
        EXPECT_TRUE(bag.Thrown) << way.x << ", " << way.y;
        EXPECT_NE(match.rules.currentPlayer, bag.player());
    }
}

TEST(Cornhole, TheCloseUpHasTheTemplatesWidthOnEveryScreen) {
    for (const Vec2Int screen : {Vec2Int(1080, 2340), {1200, 1600}}) {
        Match match;
        drawing->SetScreenSize(screen.x, screen.y);
        // A size is half the height, so 16 on a 9:16 screen gives a width of 32 * 9 / 16 = 18. To
        // keep that, the tall screen needs a size of 19.5 and the tablet 12.
        match.rules.zoomInCameraSize = 16;
        CornBag& bag = match.NextBag();
        bag.object.SetPosition(Vec2(9, 20));
        match.rules.LaunchBag(bag);
        match.Frame();
        EXPECT_NEAR(VisibleRect(*match.rules.camera).size.x, 18, 0.01f);
    }
}

TEST(Cornhole, ATabletShowsThePointsOfABagBeyondTheFarEnd) {
    Match match;
    drawing->SetScreenSize(1200, 1600);
    for (int turn = 0; turn < 2; ++turn) { // one from each end
        CornBag& bag = match.NextBag();
        bag.object.SetPosition({0, 23, 1});
        bag.body->velocity = {0, 1};
        match.rules.LaunchBag(bag);
        match.RunUntil([&] { return !match.rules.lastThrownBag; });
        match.RunFor(0.5f);
        // Each throw adds one text, so the turn is also its index.
        const Object& points = match.At("FloatingTexts").Child(turn);
        EXPECT_TRUE(points.IsActive());
        // One unit above the text's place must be in view as well, to leave room for the figures.
        EXPECT_TRUE(VisibleRect(*match.rules.camera).Contains(points.Position().xy() + Vec2(0, 1))) << turn;
    }
}

TEST(Cornhole, TheComputersExactThrowIsInTheHole) {
    Match match(1);
    // Empty ranges leave the computer no error.
    match.rules.aiHorizontalVariance = match.rules.aiVerticalVariance = {};
    match.Land({8, 0});
    match.Land({8, 0});
    const long long score = match.rules.GetPlayerScore(Player::BLUE);
    // Two of the thrown bags are the person's, put down beside the board; each of the others must
    // have brought 3. The check below rules out that 0 equals 0 because the computer did not
    // throw.
    EXPECT_EQ(score, 3 * (match.rules.thrownBags - 2));
    EXPECT_GT(score, 0);
}

TEST(Cornhole, TwoPlayWithoutTheOthersCorners) {
    std::string text;
    {
        const Match whole;
        std::ifstream file(templates->FileOf("Cornhole"));
        for (std::string line; std::getline(file, line);)
            if (line.find("greenBag") == line.npos && line.find("yellowBag") == line.npos)
                text += line + '\n';
    }
    TestGame game(text, 2);
    const auto& rules = game.At<ControllerCornhole>();
    // There is no expectation: reaching a bag that can be grabbed, without the two missing spawn
    // points, is the test.
    game.RunUntil([&] { return rules.bagInPlay && rules.bagInPlay->CanBeGrabbed(); });
}

TEST(Cornhole, FoldedBagsFollowTheHeightMapToAnotherSize) {
    Match match;
    const CornBag& bag = match.Land({3, 7});
    // A copy, since heightMap() returns a reference that would follow the change.
    const PictureRef before = match.rules.heightMap();
    // Half the width calls for another height map. The bag has to have landed on the board,
    // because only then has it bound one to replace.
    match.rules.camera->viewport.size = {0.5f, 1};
    match.RunFor(0.05f);
    EXPECT_NE(match.rules.heightMap(), before);
    EXPECT_EQ(bag.picture->FirstMaterial()->PictureOf("_HeightMap"), match.rules.heightMap());
}

} // namespace
} // namespace Ostrevan::NPlayers::Cornhole
