/*
 * Takes turtle packs through one life after another. EnableTurtles draws whether the pack dives,
 * passes speed and direction on and puts the turtles back in their places; at the lane's end
 * DisableTurtle stops the stroke and counts arrivals until the pack can go off. In between,
 * animation events start strokes and switch the footing, while the diving routine and the rest
 * timer set the flags that the animators read.
 */
#include "games/arcade/frogger/Turtles.h"

#include "games/arcade/frogger/Frog.h"
#include "games/arcade/frogger/Spawners.h"

namespace Ostrevan::Brisolas::Frogger {

DESCRIBE(TurtleFrogger, MovingObjectFrogger) {
    FIELDS(turtlePack, normalShell, turtleCommonBodyColor, underwaterBodyColor, UnderwaterShell, emergeDelay,
           submergeDelay, curve, dashDistance, dashDuration, dashInterval);
    NOT_EMPTY(animators);
}
DESCRIBE(TurtlePackFrogger, Component) {
    FIELDS(turtle, forceSubmergingTurtle, submergeChance, stationaryTurtle);
    NOT_EMPTY(turtleArray, turtlePositionArray);
}
DESCRIBE(TurtleAnimBehaviour, Component) {
    FIELDS(turtle);
    OPERATIONS(SubmergeTurtle, EmergeTurtle, Dash);
}

static constexpr std::string_view DIVING = "MoveTurtleUnderWater"; // a layer, and its state

void TurtleFrogger::OnStarted() {
    // A pack placed before play is not launched through EnableTurtles, so its diving starts here,
    // with the choice made in OnCreated.
    SetUpDiving();
    if (!turtlePack->stationaryTurtle) return;
    // Strokes still run, but over no distance.
    dashDistance = 0;
    for (const Ref<Animator>& animator : animators)
        animator->Play("Stationary Turtle", animator->LayerIndex("TurtleMovement"));
}

void TurtleFrogger::CreateTurtle(ObjectSpawnerFrogger& from, float laneSpeed, int direction, bool dives) {
    spawner = from;
    speed = laneSpeed;
    moveDirection = direction;
    shouldSubmerge = dives;
    SetUpDiving();
}

// A stroke that went on would carry the turtle back here after its next spawn.
void TurtleFrogger::DisableTurtle() {
    RastelTween::Cancella(object);
    RestTurtle();
    turtlePack->DisableTurtle();
}

// ---- Diving ----

// A pack may have left the lane under water, so each life begins by coming up.
void TurtleFrogger::SetUpDiving() {
    // OnStarted and CreateTurtle both come through here; without this, two diving routines could
    // run side by side.
    StopRoutines();
    ShowColors(shouldSubmerge);
    SetUnderwater(false);
    if (shouldSubmerge) Run(SubmergeRoutine());
}

void TurtleFrogger::ShowColors(bool ofDiver) {
    const auto choose = [&](const auto& common, const auto& divers) {
        // The divers' list sets the length: the common list must be at least as long, and anything
        // beyond that in it is left as it is.
        for (std::size_t i = 0; i < divers.size(); ++i) {
            common.at(i)->SetActive(!ofDiver);
            divers[i]->SetActive(ofDiver);
        }
    };
    choose(normalShell, UnderwaterShell);
    choose(turtleCommonBodyColor, underwaterBodyColor);
}

void TurtleFrogger::SetUnderwater(bool isUnder) {
    IsUnderwater = isUnder;
    for (const Ref<Animator>& animator : animators) animator->SetFlag("isOverWater", !isUnder);
}

Routine TurtleFrogger::SubmergeRoutine() {
    while (true) {
        SetUnderwater(true);
        co_await Seconds(submergeDelay);
        // A diver outside the game area stays under past submergeDelay, until it is inside.
        co_await Until([&] { return IsInGameArea(); });
        SetUnderwater(false);
        co_await Seconds(emergeDelay);
    }
}

bool TurtleFrogger::IsTurtleSubmerging() const {
    return std::ranges::any_of(animators, [](const Ref<Animator>& animator) {
        const int layer = animator->LayerIndex(DIVING);
        return animator->Current(layer).name == DIVING && animator->Time(layer) < 1;
    });
}

void TurtleFrogger::KillFrogs(const Object& parent) {
    for (Object& child : parent.Children())
        if (Frog* const frog = child.Get<Frog>()) frog->FrogDeath(parent.Position(), Frog::DeathCause::Water);
}

void TurtleAnimBehaviour::SubmergeTurtle() {
    if (!turtle->shouldSubmerge) return;
    // Riders are children of this body, so they are dealt with before it is switched off.
    TurtleFrogger::KillFrogs(*turtle->turtlePlatformBody);
    turtle->turtlePlatformBody->SetActive(false);
}

// ---- Swimming ----

void TurtleFrogger::TurtleDash() {
    // The rest is timed from the start of the stroke: with a duration of 0.5 and an interval of 1,
    // half a second of swimming is followed by about half a second of pause.
    RestTurtle();
    RastelTween::MuoviX(object, object.Position().x + dashDistance * float(moveDirection), dashDuration)
        ->SetCurvaAnimazione(CurvaAnimazione::TipoCurva(curve));
}

void TurtleFrogger::RestTurtle() { SetResting(true); }

void TurtleFrogger::SetResting(bool rests) {
    isResting = rests;
    timer = 0;
    for (const Ref<Animator>& animator : animators) animator->SetFlag("isResting", rests);
}

void TurtleFrogger::OnFrame() {
    if (!isResting) return;
    timer += TheWorld().clock.delta;
    if (timer > dashInterval) WakeUpTurtle();
}

// ---- The pack ----

void TurtlePackFrogger::ResetPack() {
    shouldSubmerge = false;
    adjustedSubmergeChance = 0;
    turtle->ResetTurtleColor();
}

void TurtlePackFrogger::EnableTurtles(ObjectSpawnerFrogger& from, float speed, int direction) {
    ResetPack();
    spawner = from;
    // A chance of 25 becomes 0.25, so a draw of 0.1 dives and one of 0.6 does not.
    adjustedSubmergeChance = submergeChance / 100;
    shouldSubmerge = TheWorld().random.Float(0, 1) < adjustedSubmergeChance;
    turtle->CreateTurtle(from, speed, direction, shouldSubmerge);
    for (std::size_t i = 0; i < turtleArray.size(); ++i) {
        Object& each = *turtleArray[i];
        // The turtles swam away from the pack, so x is set back; the height is kept.
        each.SetLocalPosition({turtlePositionArray.at(i).x, each.LocalPosition().y, 0});
        each.SetActive(true);
    }
}

void TurtlePackFrogger::DisableTurtle() {
    // With three in the array, the first two arrivals stop here and the third switches the pack
    // off. The count returns to zero for the next life.
    if (++deactivatedChildCount < int(turtleArray.size())) return;
    turtle->RemoveAllFrog();
    deactivatedChildCount = 0;
    object.SetActive(false);
}

void TurtlePackFrogger::ForceSetSpawner(ObjectSpawnerFrogger& from) {
    // A spawner that is already set is kept.
    if (!spawner) spawner = from;
}

} // namespace Ostrevan::Brisolas::Frogger
