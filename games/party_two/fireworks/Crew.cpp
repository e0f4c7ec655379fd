/*
 * Follows each shot through launch, points and explosion. A rocket may win several points before
 * it blows up, so ShowPoint only notes that there was one, and ShowExplosion reads and clears the
 * note.
 */
#include "games/party_two/fireworks/Crew.h"

#include "games/party_two/fireworks/ControllerFireworks.h"

namespace Ostrevan::Brisolas::Fireworks {

DESCRIBE(Crew, Component) { FIELDS(launcher, figure, trail, texts, dragon, pointsForDragon); }

void Crew::OnStarted() {
    // This creates the body segments, so it must come before the colouring, which would miss them.
    dragon->Inizializza(*launcher);
    dragon->Colora(PlayerMethods::GetColor(launcher->Seat()));
}

void Crew::ShowLaunch() {
    trail->emitting = true;
    figure->mood = Face::Mood::Eager;
    figure->Heave();
}

void Crew::ShowPoint(Vec3 place) {
    const ControllerFireworks& game = *launcher->controllerFireworks;
    hasScored_ = true;
    figure->mood = Face::Mood::Cheer;
    texts->Show("+1", launcher->Seat(), place);
    // The score must already include this point. At 10, 20 and so on the dragon sets out, unless
    // it is still flying.
    if (game.GetPunteggioGiocatore(launcher->giocatore) % pointsForDragon == 0 && !dragonFlight_.IsRunning())
        dragonFlight_ = Run(FlyDragon());
    if (game.vinto()) Character::ShowWinner(game.object, launcher->Seat());
}

void Crew::ShowExplosion() {
    trail->emitting = false;
    if (launcher->controllerFireworks->vinto()) return;
    if (!std::exchange(hasScored_, false)) figure->mood = Face::Mood::Pout;
    // By then the next rocket may be in the air or the match won, and those moods must stay.
    CallLater(0.8f, [this] {
        if (!launcher->rocket->IsFlying() && !launcher->controllerFireworks->vinto())
            figure->mood = Face::Mood::Calm;
    });
}

Routine Crew::FlyDragon() {
    Object& flier = dragon->object;
    flier.SetLocalPosition({-4.6f * dragon->Heading(), 0, 0});
    flier.SetActive(true);
    RastelTween::MuoviX(flier, 7 * dragon->Heading(), 3.2f)->SetLocalCoordinate();
    co_await Seconds(1);
    dragon->Ridi();
    // Together with the first second this makes 3.3, just more than the 3.2 of the flight.
    co_await Seconds(2.3f);
    dragon->ViaggioCompletato();
}

} // namespace Ostrevan::Brisolas::Fireworks
