/*
 * Plays matches in a controlled arena and checks hopping, knock-outs, walls, candies and the
 * computer. Match waits for the opening candies, moves them far off and takes away gravity and hop
 * force, so that a test brings back just what it needs. Put, PutInBed and KnockOut then place
 * birds, and the tests run the clock and look at the outcome. Many time limits are part of the
 * check, as they tell a quick change from a late one.
 */
#include "frames/TestGame.h"
#include "games/party_one/happy_birds/BirdBot.h"
#include "games/party_one/happy_birds/Collectible.h"
#include "games/party_one/happy_birds/SpikeController.h"

namespace Ostrevan::Brisolas::HappyBirds {

// From the moment the first candies are there. The birds are weightless, so that they stay where they are
// put.
struct Match : TestGame {
    // Bound after the TestGame base is constructed, so the controller and its birds must exist by
    // then.
    HappyBirdsController& rules = At<HappyBirdsController>();
    SpikeController& walls = *rules.spikeController;
    Bird &red = *rules.birds[0], &blue = *rules.birds[1];

    explicit Match(int players, Difficulty difficulty = Difficulty::Medium, bool leftHanded = false)
        : TestGame("HappyBirds", players, difficulty, leftHanded) {
        rules.gravity = rules.jumpForce = 0;
        RunUntil([&] { return rules.items.size() == 2; });
        // Far above the birds, where no candy is taken by accident.
        for (const auto& item : rules.items) item->object.SetPosition({0, 20});
    }
    void Put(Bird& bird, Vec2 place, float speed = 0) {
        bird.object.SetPosition(place);
        // The controller carries a bird sideways by selfX, so it has to agree with the new
        // position.
        bird.selfX = place.x;
        bird.selfVelocity = speed;
    }
    // At this height above the floor a bird touches its spikes.
    void PutInBed(Bird& bird) { Put(bird, rules.floor->Position().xy() + Vec2(0, 1.9f)); }
    void KnockOut(Bird& bird) {
        PutInBed(bird);
        RunUntil([&] { return bird.isDead; }, 0.1f);
    }
};

TEST(HappyBirds, EachButtonHopsItsOwnBirdAwayFromItsSeat) {
    for (const auto& [players, leftHanded] : {std::pair{2, true}, {3, false}, {4, false}}) {
        Match match(players, Difficulty::Medium, leftHanded);
        ASSERT_EQ(std::ssize(match.rules.birds), players);
        match.rules.jumpForce = 1;
        // In the order of the birds: RED, BLUE, GREEN, YELLOW. With a force of 1 and no gravity,
        // the speed after a hop is just its direction.
        const float hops[] = {1, -1, -1, 1};
        for (int i = 0; i < players; ++i) {
            Bird& bird = *match.rules.birds[std::size_t(i)];
            EXPECT_EQ(bird.beginPosition.x == 0, players == 2);
            EXPECT_EQ(bird.body->velocity.y, 0);
            match.Tap(ScreenPoint(bird.button->object));
            // A hop waits for the next physics step, so time must pass before the speed shows it.
            match.RunFor(0.05f);
            EXPECT_EQ(bird.body->velocity.y, hops[i]);
        }
    }
}

TEST(HappyBirds, SpaceHopsPeoplesBirdsOnly) {
    Match match(1);
    // Otherwise the computer could hop BLUE itself, and its speed would tell nothing about the
    // key.
    match.rules.bot->isActive = false;
    // A hop the computer has already asked for is spent here, while the force is still 0.
    match.RunFor(0.05f);
    match.rules.jumpForce = 1;
    input->Press(Key::Space);
    match.RunFor(0.05f);
    EXPECT_EQ(match.red.body->velocity.y, 1);
    EXPECT_EQ(match.blue.body->velocity.y, 0);
}

TEST(HappyBirds, AKnockedOutBirdReturnsAndIsProtectedUntilItsFirstBounce) {
    Match match(2);
    match.walls.Stop();
    Bird& red = match.red;
    match.KnockOut(red);
    EXPECT_FALSE(red.button->IsInteractable());
    red.Jump(); // as the computer does
    EXPECT_TRUE(red.deadBird->IsActiveSelf());
    EXPECT_FALSE(red.jumpingBird->IsActiveSelf());

    match.RunUntil([&] { return !red.isDead; }, 3);
    EXPECT_LT(Distance(red.GetPosition().xy(), red.beginPosition.xy()), 0.1f);
    EXPECT_TRUE(red.button->IsInteractable());
    // RED sets out to the right, so a negative speed marks its first bounce.
    match.RunUntil([&] { return red.selfVelocity < 0; }, 3);
    // The protection outlasts the bounce a little: it is still there after 0.15 seconds and gone
    // after 0.3.
    match.RunFor(0.15f);
    EXPECT_TRUE(red.isInvulnerable);
    match.RunFor(0.15f);
    EXPECT_FALSE(red.isInvulnerable);
    EXPECT_EQ(red.group->colore.a, 1);
}

TEST(HappyBirds, ASpikeSpendsTheProtectionAndTheNextKnockOutGetsItsOwn) {
    Match match(2);
    match.walls.Stop();
    Bird& red = match.red;
    match.KnockOut(red);
    match.RunUntil([&] { return !red.isDead; }, 3);
    // Back on the spikes while protected: it survives, but the touch uses the protection up.
    match.PutInBed(red);
    match.RunFor(0.15f);
    EXPECT_FALSE(red.isDead);
    // Just beyond the turning point, so the next move puts it back and reverses it.
    match.Put(red, {match.rules.rightCollideWall->Position().x + 0.01f, 0}, 1); // it bounces
    // A bounce alone would leave it protected for longer than this, as the test before shows; the
    // spike has already ended it.
    match.RunUntil([&] { return !red.isInvulnerable; }, 0.15f);

    match.KnockOut(red);
    // Long enough for a leftover timer of the first protection to run out, which must not end the
    // second one or change the knocked-out look.
    match.RunFor(0.4f);
    EXPECT_TRUE(red.isInvulnerable);
    EXPECT_TRUE(red.deadBird->IsActiveSelf());
}

TEST(HappyBirds, AlignedBirdsRejoinOnTheFirstPassAtAnySpeed) {
    for (const float speed : {1.5f, 2.2f, 3.1f, 4.7f}) {
        Match match(4);
        match.walls.Stop();
        match.rules.keepAlignment = true;
        match.rules.currSpeed = speed;
        for (Bird* bird : {&match.red, &match.blue}) {
            match.KnockOut(*bird);
            match.RunUntil([&] { return bird->isReadyToFly; }, 10);
            // Stops at the rejoining or at the bounce off the far wall, whichever comes first. A
            // bird still out by then has missed its pass.
            match.RunUntil([&] { return !bird->isDead || match.rules.currSpeed < 0; }, 5);
            ASSERT_FALSE(bird->isDead) << speed;
            // The faster the birds, the further x jumps between frames: at 60 frames a second, a
            // speed of 4.7 covers about 0.08. The tolerance leaves room for that.
            EXPECT_NEAR(match.rules.currX, std::abs(bird->beginPosition.x), 0.25f);
        }
    }
}

TEST(HappyBirds, TheWallsAreEvenMirroredWaves) {
    Match match(1, Difficulty::ExtraHard);
    EXPECT_EQ(match.walls.moveSpeed, match.walls.speed.z);
    // At rest at their starts, the birds stay out of the way for the whole minute.
    for (Bird* bird : {&match.red, &match.blue}) match.Put(*bird, bird->beginPosition.xy());
    for (int i = 0; i < 6; ++i) {
        match.RunFor(10);
        std::map<float, char> column;
        const auto note = [&](const auto& left, const auto& right, char kind) {
            // Guards the indexing of right below. A failure leaves this lambda, not the whole
            // test.
            ASSERT_EQ(left.size(), right.size());
            for (std::size_t k = 0; k < left.size(); ++k) {
                // Each pair adds up to zero, so the right wall is the left one turned about the
                // origin: a spike at height 2 on one side faces one at -2 on the other.
                EXPECT_LT((left[k]->Position() + right[k]->Position()).Length(), 0.001f);
                // The map sorts by height, so kinds later reads from the bottom slot to the top.
                column[left[k]->Position().y] = kind;
            }
        };
        note(match.walls.spikesLeft, match.walls.spikesRight, 'X');
        note(match.walls.spacesLeft, match.walls.spacesRight, '.');
        std::string kinds;
        std::optional<float> below;
        for (const auto& [y, kind] : column) {
            kinds += kind;
            if (below) {
                EXPECT_NEAR(y - *below, match.walls.spikeVerticalDistance, 0.05f);
            }
            below = y;
        }
        // Rules out four spikes in a row, and gaps of exactly one or four slots between two
        // spikes.
        for (const char* never : {"XXXX", "X.X", "X....X"}) EXPECT_EQ(kinds.find(never), kinds.npos) << kinds;
        // The column stays bounded however long the walls have been scrolling.
        EXPECT_LT(kinds.size(), 19u);
    }
}

TEST(HappyBirds, ACandyCreditsAllWhoAreNearButOnlyTheFirstInOrderWins) {
    Match match(2);
    match.rules.punteggioPerVincere = 2;
    // Keeps RED knocked out for the rest of the test, so that it stays where it is put.
    match.rules.deathDelayDuration = 100;
    match.KnockOut(match.red);
    const auto share = [&] {
        match.Put(match.blue, {1, 1});
        match.Put(match.red, {});
        // The newest candy is at the back, at a random place, and could otherwise be touched too.
        match.rules.items.back()->object.SetPosition({0, 20});
        const Ref<Collectible> candy = match.rules.items.front();
        candy->object.SetPosition({});
        // RED lies on the candy all this while, and BLUE is about 1.4 away.
        match.RunFor(0.1f);
        ASSERT_TRUE(candy) << "a knocked-out bird took it";
        match.Put(match.blue, {0.3f, 0});
        match.RunUntil([&] { return !candy; }, 0.1f);
    };
    share();
    EXPECT_EQ(match.rules.GetPunteggioGiocatore(Player::RED), 1);
    EXPECT_EQ(match.rules.items.size(), 2u);
    share();
    // RED comes first in the list, so its second point decides the match. BLUE took the candy, yet
    // stays at 1.
    EXPECT_EQ(match.rules.GetPunteggioGiocatore(Player::RED), 2);
    EXPECT_EQ(match.rules.GetPunteggioGiocatore(Player::BLUE), 1);
    EXPECT_TRUE(match.rules.roundOver && !match.walls.isRunning && match.blue.body->freezeY);

    // Who is in the air after the end, perhaps on a candy, takes none.
    const Ref<Collectible> late = match.rules.items.front();
    late->object.SetPosition(match.blue.GetPosition());
    match.RunFor(0.1f);
    EXPECT_TRUE(late);
}

TEST(HappyBirds, ABirdThatRejoinsOnACandyTakesItOnce) {
    Match match(2);
    match.walls.Stop();
    match.KnockOut(match.red);
    const Ref<Collectible> candy = match.rules.items.front();
    candy->object.SetPosition(match.red.beginPosition);
    match.RunUntil([&] { return !match.red.isDead; }, 3);
    // Still 0 at the moment of rejoining. The contact began while RED was out, so the candy falls
    // to it through a later staying contact.
    EXPECT_EQ(match.rules.GetPunteggioGiocatore(Player::RED), 0);
    match.RunFor(0.1f);
    EXPECT_FALSE(candy);
    EXPECT_EQ(match.rules.GetPunteggioGiocatore(Player::RED), 1);
}

TEST(HappyBirds, CandiesKeepTheirDistanceOrTakeTheMostRoom) {
    Match match(2);
    for (Bird* bird : {&match.red, &match.blue}) match.Put(*bird, {});
    match.rules.items[0]->object.SetPosition({0, 1.5f});
    for (int i = 0; i < 50; ++i) {
        const Vec2 place = match.rules.GenerateNextPosition();
        EXPECT_GE(place.Length(), match.rules.minDistanceItemBird);
        // Both birds lie at the origin and one candy 1.5 above it, so a point has to satisfy both
        // distances at once.
        EXPECT_GE(Distance(place, Vec2(0, 1.5f)), match.rules.minDistanceItemItem);
    }
    // No point can be 50 away from the birds, so all tries are used. A point at distance 3 has a
    // room of -47 and beats one at distance 1 with -49, which drives the choice to the far ends of
    // the area.
    match.rules.minDistanceItemBird = 50;
    EXPECT_GT(match.rules.GenerateNextPosition().Length(), 0.9f * match.rules.topBound->Position().y);
}

TEST(HappyBirds, TheComputerChasesThenSeeksTheWallAndRestsAfterACandy) {
    Match match(1);
    BirdBot& bot = *match.rules.bot;
    match.Put(match.red, {0, 2});
    match.rules.items[1]->object.SetPosition({2, 2});
    const struct {
        Vec2 candy;
        float ignoreTime;
        BirdBotState state;
        // Heading left from the origin, the computer hops for a candy ahead and well below, not
        // for one slightly below. One behind it, or any while it is full, makes it turn to the
        // wall without hopping in that step.
        bool hops;
    } cases[] = {{{-1, -1}, 0, BirdBotState::CHASE, true},
                 {{-1, -0.2f}, 0, BirdBotState::CHASE, false},
                 {{1, -1}, 0, BirdBotState::SURVIVE, false},
                 {{-1, -1}, 1, BirdBotState::SURVIVE, false}};
    for (const auto& each : cases) {
        match.Put(match.blue, {}, -1);
        match.rules.items[0]->object.SetPosition(each.candy);
        bot.ChangeDirection();
        // ChangeDirection chose by the ignoreTime of the case before, so the state is set afresh.
        bot.state = BirdBotState::CHASE;
        bot.ignoreTime = each.ignoreTime;
        // Allows a hop at once, and a later value above 0 proves that one happened.
        bot.lastJumpTime = -1;
        match.Frame();
        EXPECT_EQ(bot.currentItem, match.rules.items[0]) << "the nearest";
        EXPECT_EQ(bot.state, each.state);
        EXPECT_EQ(bot.lastJumpTime > 0, each.hops);
    }
    for (const float chance : {0.0f, 1.0f}) {
        bot.dieChanceMedium = chance;
        bot.FindSpace();
        // BLUE still heads left, so the slots come from the left wall: a gap at chance 0, a spike
        // at chance 1.
        const auto& slots = chance == 0 ? match.walls.spacesLeft : match.walls.spikesLeft;
        EXPECT_EQ(bot.followSpace.Get(), SpikeController::GetClosestTransform(slots, {}));
    }
    bot.CollectItem();
    EXPECT_FLOAT_EQ(bot.ignoreTime, match.rules.difficoltaCalcolataInversa * bot.maxIgnoreItemTime);
}

TEST(HappyBirds, TheComputerHopsAsSoonAtEveryFrameRate) {
    std::set<float> heights;
    for (const float rate : {30.0f, 60.0f, 120.0f}) {
        Match match(1);
        match.Put(match.blue, {}, -1);
        match.rules.items[0]->object.SetPosition({-1, -0.1f});
        match.rules.bot->ChangeDirection();
        match.blue.body->velocity = {0, 4}; // a hop without force ends it
        // Without a hop, a speed of 4 would carry it up 1.6 in this time.
        match.RunFor(0.4f, 1 / rate);
        heights.insert(match.blue.GetPosition().y);
    }
    // Exactly one height for all three rates, since the hop is decided in physics steps and not in
    // frames.
    EXPECT_EQ(heights.size(), 1u);
    EXPECT_NEAR(*heights.begin(), 0.5f, 0.1f);
}

} // namespace Ostrevan::Brisolas::HappyBirds
