/*
 * Runs a match from the first apple to the last knife. OnStarted picks the seats by player count
 * and places the apples, then the chosen starter sets off GameRoutine, which hands the turn from
 * seat to seat. Flying knives run in routines of their own and report back through appleCount, the
 * score and isInFlight, so a turn can pass while a knife is still on its way. Either the turn
 * routine or a landing knife ends the game.
 */
#include "games/party_one/knife_hit/KnifeHitController.h"

#include "frames/ParticlePlayerWinner.h"

namespace Ostrevan::Brisolas::KnifeHit {

DESCRIBE(KnifeHitController, ControllerLivello) {
    FIELDS(knifeTemplate, bottomLeft, bottomRight, topLeft, topRight, bot, appleTemplate, trunkParent, radius,
           hitTrunkEffect, missEffect, destroyFruitEffect, looks, maxKnivesInTrunk, spawnTime, flyTime,
           delayBetweenTurns, trunkDistance);
    FIELDS(knifeBounceMinMaxVelocity, knifeBounceMinMaxRotation, easyRotation, mediumRotation, hardRotation);
    FIELDS(appleCountEasy, appleCountMedium, appleCountHard, fruitEasyScale, fruitMediumScale,
           fruitHardScale);
    FIELDS(distanceFromCenter, throwSound, scoreSound, missSound, hitFruitSound);
    OPERATIONS(Throw);
    type.Refuses<[](const KnifeHitController& game) {
        const bool lacksSpeed = game.easyRotation.rotator.empty() || game.mediumRotation.rotator.empty() ||
                                game.hardRotation.rotator.empty();
        if (lacksSpeed) return "a rotation has no entry";
        const int most = std::max({game.appleCountEasy, game.appleCountMedium, game.appleCountHard});
        return 100 < most ? "its fruit would lie on top of each other" : "";
    }>();
}

void KnifeHitController::OnCreated() { instance = this; }

// A bounced knife has left its parent, so it would outlive the game if the list did not destroy
// it.
void KnifeHitController::OnDestroyed() { Knife::ClearKnifeList(); }

void KnifeHitController::OnStarted() {
    ControllerLivello::OnStarted();
    const int count = GameView::instance->playersCount();
    if (count < 3)
        players = {bottomRight, topLeft};
    else if (count == 3)
        players = {bottomRight, topRight, topLeft};
    else
        players = {bottomRight, topRight, bottomLeft, topLeft};

    const Difficulty difficulty = GameView::instance->difficulty();
    // Without a computer the apples keep the template's scale. Against it, any difficulty but Easy
    // and Medium takes the hard values.
    if (!GameView::instance->playingAgainstBot())
        SetUp(mediumRotation, appleCountHard, std::nullopt);
    else if (difficulty == Difficulty::Easy)
        SetUp(easyRotation, appleCountEasy, fruitEasyScale);
    else if (difficulty == Difficulty::Medium)
        SetUp(mediumRotation, appleCountMedium, fruitMediumScale);
    else
        SetUp(hardRotation, appleCountHard, fruitHardScale);

    GameView::instance->ShowPlayerStartSelection({this, &KnifeHitController::OnPlayerStartSelected});
}

void KnifeHitController::SetUp(const Rotator& rotation, int count, std::optional<float> appleScale) {
    currentRotator = rotation;
    appleCount = count;
    for (int i = 0; i < count; ++i) {
        // Spreads them evenly: 8 apples stand 45 degrees apart, each with its up pointing away
        // from the centre.
        const Vec2 place = Rotate({0, distanceFromCenter}, i * 360.0f / count);
        Object& apple = appleTemplate->Copy(trunkParent.Get(), place, Quat::UpAlong(place));
        if (appleScale) apple.SetLocalScale(*appleScale);
        apple.SetActive(true);
        apples.push_back(apple.Get<KnifeHitApple>());
    }
}

// ---- Turns ----

void KnifeHitController::OnPlayerStartSelected(Player playerToStart) {
    Inizializza();
    Trunk::instance->Setup();
    Run(GameRoutine(GetPlayerIndexOnList(playerToStart)));
}

// Each round waits for the throw, not for the landing. hasTurn drops as soon as the knife leaves,
// so appleCount and currentKnivesInTrunk are read as they stand after delayBetweenTurns, and one
// more seat may get a turn while the deciding knife flies.
Routine KnifeHitController::GameRoutine(int playerToStart) {
    for (int index = playerToStart; appleCount > 0;) {
        KnifeSettings& seat = *players[index];
        if (seat.isBot) bot->Configure();
        seat.Prepare();
        ShowYourTurnMessage(seat.GetPlayer());
        co_await Until([&] { return !seat.hasTurn; });
        co_await Seconds(delayBetweenTurns);
        seat.SetButtonState(false);
        if (currentKnivesInTrunk >= maxKnivesInTrunk) break;
        index = GetNextPlayerInTurnCycle(seat.GetPlayer());
    }
    // Nobody throws any more, so a full trunk has to end the game as well.
    co_await Until([] {
        return std::ranges::none_of(*Knife::knifeList,
                                    [](const auto& knife) { return knife && knife->isInFlight; });
    });
    Finish();
}

void KnifeHitController::Throw(Player player) {
    KnifeSettings& seat = *players[GetPlayerIndexOnList(player)];
    // A player without a seat gets index 0, so without this test the press would throw the first
    // seat's knife.
    if (seat.GetPlayer() == player) seat.Throw();
}

int KnifeHitController::GetPlayerIndexOnList(Player player) const {
    const auto seat =
        std::ranges::find_if(players, [&](const auto& each) { return each->GetPlayer() == player; });
    return seat == players.end() ? 0 : int(seat - players.begin());
}

int KnifeHitController::GetNextPlayerInTurnCycle(Player current) const {
    return GetPlayerIndexOnList(GameView::instance->GetNextPlayerInTurnCycle(current));
}

void KnifeHitController::ShowYourTurnMessage(Player player) {
    GameView::instance->ChangeTurn(player);
    looks->ShowTurn(player);
}

// ---- The end ----

void KnifeHitController::RemoveApple(const KnifeHitApple& apple) {
    std::erase_if(apples, [&](const auto& each) { return each.Get() == &apple; });
    appleCount = std::max(appleCount - 1, 0);
}

void KnifeHitController::FinishIfApplesAreGone() {
    const auto bringsPoint = [](const auto& knife) {
        return knife && knife->isInFlight && knife->alreadyHitFruit;
    };
    // With no apples left, a flying knife that has cut one still holds the end back, as its point
    // comes only on landing. One that has cut nothing does not.
    if (appleCount == 0 && std::ranges::none_of(*Knife::knifeList, bringsPoint)) Finish();
}

void KnifeHitController::Finish() {
    // Both GameRoutine and a landing knife may call this, so it returns once vinto() holds.
    if (vinto()) return;
    GameFinished(0.3f);
    Character::ShowEnd(object);
}

// ---- Effects ----

static void PlayFacingCentre(Particles& effect, Vec2 place) {
    // The effect's up points from its place to the centre.
    effect.object.SetRotation(Quat::UpAlong(-place));
    effect.At(place).Play();
}

Vec2 KnifeHitController::OnRim(Vec2 position) const {
    // Keeps the direction and changes the length: with the marker 2 from the centre, (0, −3)
    // becomes (0, −2).
    return position.Normalized() * radius->Position().Length();
}

void KnifeHitController::PlaySuccessEffect(Vec2 position, Color colour) {
    ParticleSystemExtension::SetStartColor(*hitTrunkEffect->object.Child(0).Get<Particles>(), colour);
    PlayFacingCentre(*hitTrunkEffect, OnRim(position));
}

void KnifeHitController::PlayFailEffect(Vec2 position) { PlayFacingCentre(*missEffect, OnRim(position)); }

void KnifeHitController::PlayDestroyFruitEffect(Vec2 position) {
    PlayFacingCentre(*destroyFruitEffect, position);
}

} // namespace Ostrevan::Brisolas::KnifeHit
