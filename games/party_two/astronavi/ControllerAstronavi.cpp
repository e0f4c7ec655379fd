/*
 * Runs the race for stars and the black hole. Each star goes round a cycle: Schedule waits,
 * ShowStar finds a place and lets the star grow, a ship's trigger leads to Take, and Take scores
 * and schedules the next one until the game is won. OnFrame drives the black hole separately, with
 * one timer for its absence and its stay.
 */
#include "games/party_two/astronavi/ControllerAstronavi.h"

namespace Ostrevan::Brisolas::Astronavi {

DESCRIBE(ControllerAstronavi, ControllerLivello) {
    FIELDS(limiteAltoDx, limiteBassoSx, limiteBox1, topMaxSpawn, botMaxSpawn, movimentoAsteroide,
           playerHolderObject, blueSpaceship, redSpaceship, greenSpaceship, yellowSpaceship, star1,
           star1Collider, effect1Transform, collectStarEffect, star2, star2Collider, effect2Transform,
           collectStarEffect2, blackHole, blackHoleCollider, suonoBucoNero, sogliaBucoNero,
           tempoRimaneBucoNero, animationCurve, distanceBetweenStars, circleDetectionSize,
           distanceStarAndShip, velocitaEntrata, velocitaUscita, suonoStella, suonoStellaCreata);
}

void ControllerAstronavi::OnStarted() {
    ControllerLivello::OnStarted();
    bluePlayer = PlayerMethods::GetColor(Player::BLUE);
    redPlayer = PlayerMethods::GetColor(Player::RED);
    greenPlayer = PlayerMethods::GetColor(Player::GREEN);
    yellowPlayer = PlayerMethods::GetColor(Player::YELLOW);
    for (Object& player : playerHolderObject->Children()) {
        playerList.emplace_back(player);
        astronaveList.emplace_back(player.Child(0).Get<Astronave>());
    }
    blackHole->SetPosition(limiteBox1->Position());
    for (const Ref<Object>& hidden : {blackHole, star1, star2}) hidden->SetLocalScale(0);
    blueSpaceship->CPU = CPU;
}

void ControllerAstronavi::Inizializza() {
    ControllerLivello::Inizializza();
    // Ships of seats that don't play destroy themselves as they start, so a yellow one is left
    // only with four players.
    spawnStar2 = bool(yellowSpaceship);
    for (const Ref<Astronave>& ship : astronaveList)
        if (ship) ship->joystick = GameView::instance->GetJoystickMobile(ship->Seat());
    movimentoAsteroide->isPlaying = true;
    star1->SetActive(false);
    if (spawnStar2) star2->SetActive(false);
    if (CPU) blueSpaceship->difficolta = difficoltaCalcolata;
    // Not earlier: a star that came during the countdown would be hidden here for good.
    Schedule(&ControllerAstronavi::CreaStella);
    Schedule(&ControllerAstronavi::CreateStar2);
}

Color ControllerAstronavi::GetEffectColor(Giocatore giocatore) const {
    if (giocatore < Giocatore::ROSSO || giocatore > Giocatore::YELLOW)
        throw std::invalid_argument("Invalid player: " + std::string(NameOf(giocatore)));
    return OfSeat(giocatore, redPlayer, bluePlayer, greenPlayer, yellowPlayer);
}

// ---- Taking a star ----

void ControllerAstronavi::PrendiStella(const Object& starPosition, Giocatore giocatore) {
    effect1Transform->SetPosition(starPosition.Position());
    Take(*star1, *star1Collider, *collectStarEffect, giocatore, &ControllerAstronavi::CreaStella);
}

void ControllerAstronavi::CollectStar2(const Object& starPosition, Giocatore giocatore) {
    effect2Transform->SetPosition(starPosition.Position());
    Take(*star2, *star2Collider, *collectStarEffect2, giocatore, &ControllerAstronavi::CreateStar2);
}

void ControllerAstronavi::Take(Object& star, Collider& collider, Particles& effect, Giocatore giocatore,
                               Create next) {
    effect.startColor = GetEffectColor(giocatore);
    // At once, while the star is still shrinking, so that no second ship takes it.
    collider.SetEnabled(false);
    effect.Play();
    AudioManagerExtensionMethod::Play(suonoStella, {.volume = 0.5f, .playOnEmptyChannel = true});
    // velocitaUscita must stay under 2 seconds, the shortest wait in Schedule, or the end of this
    // shrinking would hide the next star.
    RastelTween::Scala(star, 0, velocitaUscita)
        ->SetCurvaAnimazione(CurvaAnimazione::BackIn())
        ->SetOnComplete([&star] { star.SetActive(false); });
    // Asked before the point is added, so the star that decides the game is still shown.
    if (!vinto())
        for (const Ref<Astronave>& ship : astronaveList)
            if (ship) ship->look->ShowStarTaken(star.Position(), ship->giocatore == giocatore);

    if (AumentaPunteggioGiocatore(giocatore)) return GameFinished(0);
    blueSpaceship->difficolta = difficoltaCalcolata;
    Schedule(next);
}

// ---- A new star ----

void ControllerAstronavi::Schedule(Create create) {
    RastelTween::DelayedCall(object, [this, create] { (this->*create)(); }, TheWorld().random.Float(2, 5));
}

void ControllerAstronavi::CreaStella() {
    if (!isCreandoStella) Run(ShowStar(star1, star1Collider, star2, isCreandoStella));
}

void ControllerAstronavi::CreateStar2() {
    // Inizializza schedules this for any number of players; spawnStar2 stops it below four.
    if (spawnStar2 && !creatingStar2) Run(ShowStar(star2, star2Collider, star1, creatingStar2));
}

// Takes its references by value because the routine lives on after the call. Place and scale are
// set before the star is activated, or it would flash up at its old place, and the collider waits
// until it has grown.
Routine ControllerAstronavi::ShowStar(Ref<Object> star, Ref<Collider> collider, Ref<Object> other,
                                      bool& guard) {
    AudioManagerExtensionMethod::Play(suonoStellaCreata, {.playOnEmptyChannel = true});
    star->SetPosition(FindPlace(other->Position()));
    star->SetLocalScale(0);
    RastelTween::Scala(star, 1, velocitaEntrata)->SetCurvaAnimazione(animationCurve);
    star->SetActive(true);
    co_await Seconds(velocitaEntrata);
    collider->SetEnabled(true);
    guard = false;
}

// The first free place, or the roomiest of all that were drawn.
Vec3 ControllerAstronavi::FindPlace(Vec3 otherStar) const {
    // Without a bound the loop would never end where the spacings can't all be met.
    constexpr int MOST_DRAWS = 60;
    Vec3 best;
    for (int draw = 0; draw < MOST_DRAWS; ++draw) {
        const Vec3 place = RastelFramework::RandomInsideBox(topMaxSpawn->Position(), botMaxSpawn->Position());
        const bool isInCircle = std::ranges::any_of(astronaveList, [&](const Ref<Astronave>& ship) {
            return ship && Distance(place, ship->object.Position()) <= circleDetectionSize;
        });
        if (!isInCircle && !CheckDistanceFromPlayerShipAndStar(place, otherStar)) return place;
        // The first draw is taken whatever its room, since best starts as a point that was never
        // drawn.
        if (draw == 0 || RoomAt(place, otherStar) > RoomAt(best, otherStar)) best = place;
    }
    return best;
}

// A place exactly at the asked distance has room 0 and passes.
bool ControllerAstronavi::CheckDistanceFromPlayerShipAndStar(Vec3 position, Vec3 target) const {
    return !playerList.empty() && RoomAt(position, target) < 0;
}

// By how much the tightest spacing is kept; negative if it isn't.
float ControllerAstronavi::RoomAt(Vec3 position, Vec3 otherStar) const {
    // With the other star 5 away and 4 asked, there is 1 to spare; a ship 2 away with 3 asked then
    // brings the result down to -1.
    float room = Distance(position.xy(), otherStar.xy()) - distanceBetweenStars;
    for (const Ref<Astronave>& ship : astronaveList)
        if (ship)
            room =
                std::min(room, Distance(position.xy(), ship->object.Position().xy()) - distanceStarAndShip);
    return room;
}

// ---- The black hole ----

void ControllerAstronavi::OnFrame() {
    if (vinto()) return; // no black hole comes under the medals
    const bool isThere = blackHole->IsActive();
    // With sogliaBucoNero at 10 the hole comes once the timer has passed 10, and counting starts
    // again from 0. A closing hole still counts as there until it is inactive, so
    // tempoRimaneBucoNero must be longer than 2 * velocitaUscita, or the closing would begin
    // again.
    if (timerBucoNero <= (isThere ? tempoRimaneBucoNero : sogliaBucoNero)) {
        timerBucoNero += TheWorld().clock.delta;
        return;
    }
    timerBucoNero = 0;
    if (isThere)
        ScompariBucoNero();
    else
        CreaBucoNero();
}

void ControllerAstronavi::CreaBucoNero() {
    if (!isCreandoBucoNero) Run(ShowBlackHole());
}

Routine ControllerAstronavi::ShowBlackHole() {
    blackHole->SetLocalScale(0);
    RastelTween::Scala(blackHole, 1, velocitaEntrata)->SetCurvaAnimazione(CurvaAnimazione::BackOut());
    blackHole->SetActive(true);
    suonoBucoNero->volume = 0;
    RastelTween::Audio(*suonoBucoNero, 1, 2 * velocitaEntrata);
    co_await Seconds(velocitaEntrata);
    // The pull starts at full size, while the sound goes on rising for as long again.
    blackHoleCollider->SetEnabled(true);
    isCreandoBucoNero = false;
}

void ControllerAstronavi::ScompariBucoNero() {
    // Before the shrinking, so that the pull ends at once.
    blackHoleCollider->SetEnabled(false);
    suonoBucoNero->volume = 1;
    // The sound fades for twice as long as the hole shrinks, and the hole stays active until it is
    // silent.
    RastelTween::Audio(*suonoBucoNero, 0, 2 * velocitaUscita)->SetOnComplete([this] {
        blackHole->SetActive(false);
    });
    RastelTween::Scala(blackHole, 0, velocitaUscita)->SetCurvaAnimazione(CurvaAnimazione::BackIn());
}

} // namespace Ostrevan::Brisolas::Astronavi
