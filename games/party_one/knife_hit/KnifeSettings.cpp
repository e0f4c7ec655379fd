/*
 * Takes one seat through its turn: a knife slides in, waits for the press, flies and either sticks
 * or bounces. Setup works out the colour, the player and the throwing line; Prepare and Throw each
 * start a routine, linked by hasTurn and isPrepared. ThrowRoutine scores a knife that sticks,
 * while one that bounces is left to the knife's own routine.
 */
#include "games/party_one/knife_hit/KnifeSettings.h"

#include "frames/view/GameScaler.h"
#include "games/party_one/knife_hit/KnifeHitController.h"

namespace Ostrevan::Brisolas::KnifeHit {

DESCRIBE(KnifeSettings, Component) {
    FIELDS(myCamera, cornerPosition, beginPosition, throwPosition, cornerVector, grayButtons, color2Players,
           color3Players, color4Players, color2v2Players);
    FIELDS(player2Players, player3Players, player4Players, player2v2Players);
    OPERATIONS(Throw);
}

void KnifeSettings::Setup() {
    PlaceThrowingLine();
    myCamera->object.Get<Shared::Views::GameScaler>()->onFitted.Add(
        {this, &KnifeSettings::PlaceThrowingLine});
    const int count = GameView::instance->playersCount();
    std::tie(color, player) = count < 3    ? std::pair(color2Players, player2Players)
                              : count == 3 ? std::pair(color3Players, player3Players)
                              : GameView::instance->playingTeamMatch()
                                  ? std::pair(color2v2Players, player2v2Players)
                                  : std::pair(color4Players, player4Players);
    // Runs while isBot is still false, so that the computer's button goes dark too; later calls
    // return for it.
    SetButtonState(false);
    isBot = GameView::instance->IsPlayerBot(GetPlayer());
}

void KnifeSettings::PlaceThrowingLine() {
    // Only the height counts: with the corner at y = −5 the knife enters at −6.5 and waits at −4,
    // pointing at the centre.
    const Vec2 corner(0, myCamera->ViewportToWorld(cornerVector).y);
    const auto place = [&](Object& marker, float share) {
        marker.SetPosition(corner * share);
        marker.SetRotation(Quat::UpAlong(-corner));
    };
    place(*cornerPosition, 1);
    place(*beginPosition, 1.3f);
    place(*throwPosition, 0.8f);
    if (isPrepared) knifeInstance->SetPosition(throwPosition->Position());
}

void KnifeSettings::SetButtonState(bool on) {
    if (isBot) return;
    GameView::instance->SetButtonActive(GetPlayer(), on); // or the end of the draw would light all buttons
    for (const Ref<Object>& overlay : grayButtons) overlay->SetActive(!on);
}

void KnifeSettings::Prepare() {
    // Set before the slide, as GameRoutine waits for it to drop and would otherwise pass the seat
    // over.
    hasTurn = true;
    Run(PrepareRoutine());
}

Routine KnifeSettings::PrepareRoutine() {
    const KnifeHitController& game = **KnifeHitController::instance;
    const Vec2 from = beginPosition->Position().xy();
    knifeInstance = game.knifeTemplate->Copy(&object, from, throwPosition->Rotation());
    knifeInstance->Get<Knife>()->Setup(player, color);
    knifeInstance->SetActive(true);
    co_await OverTime(game.spawnTime, [&](float t) {
        // Reads the goal anew each frame, since a refit of the screen may move it. t * t starts
        // slowly: a quarter of the way at half time.
        knifeInstance->SetPosition(Lerp(from, throwPosition->Position().xy(), t * t));
    });
    co_await NextFrame();
    SetButtonState(true);
    isPrepared = true;
}

void KnifeSettings::Throw() {
    if (!isPrepared || !KnifeHitController::instance->canTap) return;
    hasTurn = isPrepared = false;
    AudioManagerExtensionMethod::Play(KnifeHitController::instance->throwSound);
    Run(ThrowRoutine());
}

Routine KnifeSettings::ThrowRoutine() {
    KnifeHitController& game = **KnifeHitController::instance;
    // The seat may be handed its next knife while this one flies.
    const Ref<Knife> knife = knifeInstance->Get<Knife>();
    const Vec2 from = throwPosition->Position().xy(), end = -throwPosition->Up().xy() * game.trunkDistance;
    knife->Launch();
    game.looks->ShowThrow(*knife);
    // With physics steps of 0.02 and a flyTime of 0.2, t grows by 0.1, so the last move stops
    // short of the end and the knife is set there below.
    for (float t = 0; t < 1 && !knife->alreadyCollided; t += TheWorld().clock.physicsStep / game.flyTime) {
        knife->body().MoveTo(Lerp(from, end, t));
        co_await NextPhysicsStep();
    }
    if (knife->alreadyCollided) co_return;
    // Put there at once, as the next frame may come before the next physics step.
    knife->body().smooth = false;
    knife->object.SetPosition(end);
    // From here on its own callback ignores contacts, though an apple's callback can still mark it
    // before the point is counted.
    knife->inTrunk = true;
    Trunk::instance->Parent(knife->object);
    co_await NextPhysicsStep(); // tells what it has cut at last

    game.PlaySuccessEffect(knife->body().Position(), color);
    if (knife->alreadyHitFruit) game.AumentaPunteggioGiocatore(knife->player, 1, false);
    AudioManagerExtensionMethod::Play(game.scoreSound);
    knife->isInFlight = false;
    game.looks->ShowStuck(*knife);
    // Comes after isInFlight is cleared, or a knife that has cut the last apple would itself hold
    // back the end.
    game.FinishIfApplesAreGone();
}

} // namespace Ostrevan::Brisolas::KnifeHit
