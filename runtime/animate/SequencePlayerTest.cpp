/*
 * Plays whole sequences from template text and compares the player's time, the poses and the
 * signals heard. The first test is one long story: each step goes on from the time and settings
 * that the step before has left.
 */
#include "runtime/animate/SequencePlayer.h"

#include "runtime/content/Templates.h"
#include "runtime/object/Describe.h"

#include <gtest/gtest.h>

namespace {
int lit = 0; // how often a blinker came on

struct Blinker : Component {
    void OnEnabled() override { ++lit; }
};
DESCRIBE(Blinker, Component) {}
} // namespace

TEST(SequencePlayer, PlaysJumpsPausesAndLoops) {
    World world;
    templates->AddText("Walk", R"(
SequencePlayer: {}
SequenceAsset:
  markers: [{at: 2}, {at: 0}]
  signals: [{at: 0}, {at: 2}]
AnimationTrack: {animator: ., clips: [{state: Right, length: 1}, {state: Up, start: 2, length: 2}]}
Animator:
  states:
  - {name: Right, tracks: [{object: Pawn, x: [[0, 0, 1, 1], [1, 1, 1, 1]]}]}
  - {name: Up, length: 2, tracks: [{object: Pawn, y: [[0, 0, 1, 1], [1, 1, 1, 1]]}]}
children: [{object: Pawn}]
)");
    Object& walk = templates->Require("Walk").Copy();
    SequencePlayer& player = *walk.Get<SequencePlayer>();
    const Object& pawn = walk.Child(0);
    std::string heard;
    player.Asset()->signals[0].call.Add([&] { heard += "start "; });
    player.Asset()->signals[1].call.Add([&] { heard += "middle "; });
    world.RunFor(1.5f);
    EXPECT_EQ(pawn.Position().x, 1); // between two clips
    world.RunFor(3);
    EXPECT_EQ(player.Time(), 4);
    EXPECT_FALSE(player.playing);

    // The player has paused at the end, so the second that follows changes nothing: half a second
    // into Up's two gives y 0.25.
    player.SetTime(2.5);
    player.Evaluate();
    world.RunFor(1);
    EXPECT_NEAR(pawn.Position().y, 0.25f, 1e-4);

    player.loop = true;
    player.Play();
    // From 2.5 it takes 1.5 seconds to the end at 4, and the other half second is spent in Right.
    world.RunFor(2);
    EXPECT_NEAR(pawn.Position().x, 0.5f, 0.04f);
    EXPECT_EQ(heard, "start middle start ");

    player.Asset()->loopsBetweenMarkers = true;
    player.SetTime(2);
    // Two seconds lead from the marker at 2 to the end, then it goes back to 2. Neither the jump
    // nor the return calls the signal there.
    world.RunFor(2.5f);
    EXPECT_NEAR(player.Time(), 2.5, 0.04);
    EXPECT_EQ(heard, "start middle start ");
}

TEST(SequencePlayer, WhatIsOnStaysOn) {
    World world;
    templates->AddText("Evening", R"(
SequencePlayer: {}
SequenceAsset: {}
AnimationTrack: {animator: ., clips: [{state: Dusk, length: 1}]}
Animator: {states: [{name: Dusk, tracks: [{object: Lamp, active: Linear}]}]}
children: [{object: Lamp, Blinker: {}}]
)");
    Object& evening = templates->Require("Evening").Copy();
    // Counts only from here, after the copy is made. Showing the clip's start in every frame would
    // put the lamp out and on again, and raise this.
    lit = 0;
    world.RunFor(0.9f);
    EXPECT_TRUE(evening.Child(0).IsActive());
    EXPECT_EQ(lit, 1);
}
