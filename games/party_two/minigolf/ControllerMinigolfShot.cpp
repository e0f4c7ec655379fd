// A shot, from the finger on the ball to the hole or the miss.
#include "games/party_two/minigolf/ControllerMinigolf.h"
#include "runtime/drive/Journal.h"

namespace Ostrevan::Brisolas::Minigolf {

// ---- Aiming ----

void ControllerMinigolf::PrendiPallina(ToccoRef tocco) {
    // A second touch on a ball already held is ignored, and so is one made while `canTap` is off.
    if (!canTap || pallinaPresa) return;
    pallinaPresa = true;
    // The finger id goes to the background, so the drag carries on after the finger has left the
    // ball.
    touchableSfondo->Tieni(tocco->fingerId);
    touchablePallina->SetEnabled(false);
    // Starts at nothing because MuoviDito widens the line to 2 at the first move.
    lineaTraiettoria->width = 0;
    look->TakeHold();
}

void ControllerMinigolf::MuoviDito(ToccoRef tocco) {
    if (!pallinaPresa) return;
    LineRenderer& line = *lineaTraiettoria;
    // A disabled line marks the first move of a drag, so the widening starts once. LasciaPallina
    // disables the line again for the next drag.
    if (!line.IsEnabled()) {
        RastelTween::Valore(object, 0, 2, 0.1f)->SetOnUpdate([&line](float width) { line.width = width; });
        line.SetEnabled(true);
    }
    if (!bordoSelezionato->IsActive()) TransizioneExtensionMethod::Appari(bordoSelezionato);
    line.points = {Vec3(pallinaTrans->Position().xy(), -3), Vec3(tocco->posizioneWorld.xy(), -3)};
    look->Aim(ShotFrom(tocco->posizioneWorld));
}

void ControllerMinigolf::LasciaPallina(ToccoRef tocco) {
    if (!pallinaPresa) return;
    lineaTraiettoria->SetEnabled(false);
    TransizioneExtensionMethod::Scompari(bordoSelezionato, true);
    // A cancelled touch lets go at the ball's own place. The drag is then zero, and Lancia gives a
    // person the aim back.
    Lancia(tocco->isCancellato ? pallinaTrans->Position() : tocco->posizioneWorld);
    pallinaPresa = false;
}

float ControllerMinigolf::PrendiPotenzaMassima() const {
    if (!IsComputersTurn()) return potenzaMassima;
    // Reached in the computer's turn only; a person has returned above whatever the difficulty is.
    if (impostazioneDifficolta > Difficolta::Hard)
        throw std::invalid_argument("Difficulty Setting not found");
    return OfDifficulty(impostazioneDifficolta, potenzaMassimaCPUEasy, potenzaMassimaCPUMedium,
                        potenzaMassimaCPUHard);
}

// The shot runs from the release point to the ball, against the pull. With limits 1 and 5, a drag
// of 0.4 becomes 1 and one of 8 becomes 5. A zero drag has to stay zero, since Lancia tests for
// exactly that.
Vec2 ControllerMinigolf::ShotFrom(Vec3 releasePoint) const {
    const Vec2 drag = (pallinaTrans->Position() - releasePoint).xy();
    if (drag.Length() < potenzaMinima) return drag.Normalized() * potenzaMinima;
    return ClampLength(drag, PrendiPotenzaMassima());
}

void ControllerMinigolf::Lancia(Vec3 posizione) {
    const Vec2 shot = ShotFrom(posizione);
    // Let go on its very centre, or not let go at all, the ball has no direction: its player aims again.
    if (shot == Vec2() && !IsComputersTurn()) {
        // PrendiPallina had switched this off. `isRolling_` stays false, so the turn is not used
        // up.
        touchablePallina->SetEnabled(true);
        return look->Aim(shot);
    }
    pallinaRigid->velocity = shot * modificatorePotenza;
    touchableSfondo->SetEnabled(false);
    isRolling_ = true;
    // Rest left over from the last shot would otherwise count towards a miss of this one.
    restingTime_ = 0;
    look->Strike(shot);
}

// ---- Rolling ----

void ControllerMinigolf::Collisione() {
    if (!isRolling_) return;
    ++rimbalzi;
    look->Bounce(rimbalzi);
    // With a limit of 3, the third bounce starts the braking. Later ones are still counted and
    // heard, but start no second tween.
    if (rimbalzi < rimbalziPrimaDiFermarsi || isFrenando) return;
    isFrenando = true;
    tweenFrenata = RastelTween::Valore(object, pallinaRigid->drag, 10, tempoFrenata);
    tweenFrenata->SetOnUpdate([this](float drag) { pallinaRigid->drag = drag; })->SetOnComplete([this] {
        PlayerMissedShot(turno);
    });
}

// Wind or a moving obstacle can stop a ball that has bounces left, and its turn would never end.
void ControllerMinigolf::OnPhysicsStep() {
    constexpr float restingSpeed = 0.6f, patience = 0.5f;
    // While braking, the tween reports the miss. Watching here as well could score the same shot
    // twice.
    if (!isRolling_ || isFrenando) return;
    // One step at 0.6 or faster sets the time back to zero, so the ball must be slow for more than
    // half a second on end.
    restingTime_ = pallinaRigid->velocity.Length() < restingSpeed ? restingTime_ + TheWorld().clock.delta : 0;
    if (restingTime_ > patience) PlayerMissedShot(turno);
}

// ---- The end of a shot ----

void ControllerMinigolf::PallaInBuca() {
    // Reads and clears the flag in one go, so touching the hole again scores nothing.
    if (!std::exchange(isRolling_, false)) return;
    journal->Note("hole");
    AumentaPunteggioGiocatore(turno, 1, false);
    VFXManager::Instance()->Esplosione(TipoImpatto::RadialePiccolo, Vec3(buca->Position().xy(), -5),
                                       {0, 0, 1}, {0, 1, 0}, Color(0, 0, 0), 0.5f, 100);
    // Left running, the braking would end in PlayerMissedShot and give the others a point for a
    // holed ball.
    if (tweenFrenata) tweenFrenata->Cancella();
    AudioManagerExtensionMethod::Play(suonoPallaInBuca);
    look->Holed();
    pallinaRigid->velocity = {};
    RastelTween::Muovi(pallinaTrans, buca->Position(), 0.2f);
    // PallaFerma waits for the ball to shrink, so `hasTurn` stays true until then; after a miss it
    // is called at once.
    RastelTween::Scala(pallinaTrans, 0, 0.2f)->SetOnComplete({this, &ControllerMinigolf::PallaFerma});
}

void ControllerMinigolf::PlayerMissedShot(Giocatore giocatore) {
    isRolling_ = false;
    journal->Note("miss");
    const Player shooter = GiocatoreMethods::ToPlayer(giocatore);
    // A team keeps its points on one seat: if BLUE2 misses, Normalize gives BLUE and Invert gives
    // RED, who scores once for both partners.
    if (gameView->playingTeamMatch()) {
        AumentaPunteggioGiocatore(PlayerMethods::Invert(PlayerMethods::Normalize(shooter)));
    } else {
        for (const Player other : playerListInGame)
            if (other != shooter) AumentaPunteggioGiocatore(other);
    }
    look->Missed();
    PallaFerma();
}

void ControllerMinigolf::PallaFerma() {
    isFrenando = false;
    BloccaPalla();
    // The braking has raised the drag up to 10, which would slow the next shot from its start.
    pallinaRigid->drag = 0;
}

void ControllerMinigolf::BloccaPalla() {
    pallinaRigid->velocity = {};
    // A kinematic body is not moved by forces or collisions, so the ball stays put until
    // SbloccaPalla.
    pallinaRigid->kind = BodyKind::Kinematic;
    currentPlayer->hasTurn = false;
}

} // namespace Ostrevan::Brisolas::Minigolf
