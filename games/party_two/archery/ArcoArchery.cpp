/*
 * Moves arrows from the quiver to the string and into flight, and turns and draws the bow for a
 * finger or for the computer. RiempiFaretra fills the quiver and then runs its callback,
 * SpawnaFreccia nocks one arrow after a wait, and LanciaFreccia sends it off and asks for the
 * next. When the flight ends, the arrow reports back through its owner to the controller.
 * munizioni counts the arrows not yet shot, and SvuotaFaretra stops everything in progress before
 * a new board.
 */
#include "games/common/SeatAngle.h"
#include "games/party_two/archery/ControllerArchery.h"

namespace Ostrevan::Brisolas::Archery {

// ---- The arrow ----

DESCRIBE(FrecciaArchery, Component) { FIELDS(owner, trail, distanza, curvaSparo, giocatore); }

// The flight always covers distanza in tempo seconds, whatever it meets, and its end is what calls
// Disattiva.
void FrecciaArchery::Lancia(float tempo) {
    trail->emitting = true;
    RastelTween::Muovi(object, object.Position() + object.Up() * distanza, tempo)
        ->SetCurvaAnimazione(curvaSparo)
        ->SetRunOnFixedUpdate()
        ->SetOnComplete([this] { Disattiva(); });
}

void FrecciaArchery::Disattiva() {
    // The landing is shown first, while the trail is still where the flight ended and the arrow
    // has its size.
    owner->controller->look->ShowLanding(trail->object.Position());
    owner->FrecciaConclusa();
    trail->emitting = false;
    object.SetActive(false);
    object.SetLocalScale(0);
}

void FrecciaArchery::OnTriggerEntered(const Contact& contact) {
    // Hitting a target doesn't stop the arrow, so one shot can strike several. Contacts with other
    // things are ignored.
    if (auto target = contact.Get<BersaglioArchery>()) target->Colpito(giocatore);
}

// ---- The bow ----

DESCRIBE(ArcoArchery, Component) {
    FIELDS(arco, centro, posizioneToccoIniziale, corda, ancoraCordaSinistra, ancoraCordaDestra,
           ancoraCordaCentrale, spriteSinistro, spriteDestro, triggerTouchable, poolFrecce, poolFrecceFaretra,
           containerFrecceFaretra, faretra, posizionePrimaFreccia, posizioneUltimaFreccia, giocatore,
           velocitaThrow, velocitaLerpRotazione, lerpRotazione, sensibilitaCaricamento, tensioneMassimaCorda,
           secondiCooldown, munizioni, tempoCooldownCPU, cordaReturnCurve, controller, suonoCordaVuota);
    NOT_EMPTY(suonoFrecciaLanciata);
    OPERATIONS(OnPress, OnKeep, OnRelease, ImpostaGiocatore, PoolInizializzato);
}

void ArcoArchery::OnStarted() {
    // The height of the string at rest, which each later draw is measured from, so it has to be
    // read before anything moves the string.
    coordinataInizialeCordaCentrale = ancoraCordaCentrale->LocalPosition().y;
    coordinataInizialeFreccia = 0.1f;
    // Set on the model before the pool is filled, so that the arrows made from it know whose
    // points they earn.
    poolFrecce->modello->Get<FrecciaArchery>()->giocatore = giocatore;
    poolFrecce->Inizializza();
    poolFrecceFaretra->Inizializza();
}

void ArcoArchery::OnFrame() {
    if (frecciaIncoccata) frecciaIncoccata->ImpostaDirezione(arco->Up().xy());
    if (CPU) PlayComputer();
}

void ArcoArchery::OnLateFrame() {
    const auto at = [this](const Ref<Object>& anchor) {
        return corda->object.PointToLocal(anchor->Position());
    };
    // The anchors are converted into the line's own space, late in the frame, when the turn and
    // the draw of this frame are done.
    corda->points = {at(ancoraCordaSinistra), at(ancoraCordaCentrale), at(ancoraCordaDestra)};
}

Quat ArcoArchery::RotazioneGiocatore(Giocatore giocatore) {
    return Quat::UpAlong(Rotated({0, 1}, SeatAngle(GiocatoreMethods::ToPlayer(giocatore))));
}

void ArcoArchery::ImpostaGiocatore() {
    spriteDestro->color = spriteSinistro->color = faretra->color = PlayerMethods::GetColor(Seat());
}

void ArcoArchery::ImpostaCPU() {
    CPU = true;
    // With its touch area off, no finger can draw the computer's bow.
    triggerTouchable->object.SetActive(false);
}

// ---- The quiver ----

void ArcoArchery::RiempiFaretra(Callback<void()> callback) {
    // A call during a running refill is dropped together with its callback.
    if (!isRiempendoFaretra) refill_ = Run(Refill(std::move(callback)));
}

Routine ArcoArchery::Refill(Callback<void()> callback) {
    isRiempendoFaretra = true;
    listaFrecceFaretra.clear();
    // A single arrow has its own slot. The spread below divides by munizioni - 1, which would be
    // zero here; with three arrows t is 0, 0.5 and 1.
    if (munizioni == 1) {
        listaFrecceFaretra.emplace_back(
            CreaFrecciaFaretra(containerFrecceFaretra->Position(), RotazioneGiocatore(giocatore)));
    } else {
        for (int i = 0; i < munizioni; ++i) {
            const float t = float(i) / float(munizioni - 1);
            const Object &first = *posizionePrimaFreccia, &last = *posizioneUltimaFreccia;
            listaFrecceFaretra.emplace_back(CreaFrecciaFaretra(Lerp(first.Position(), last.Position(), t),
                                                               Slerp(first.Rotation(), last.Rotation(), t)));
            TransizioneExtensionMethod::Appari(listaFrecceFaretra.back());
            co_await NextFrame();
        }
    }
    co_await RealSeconds(0.3f);
    callback();
    isRiempendoFaretra = false;
    // The computer's wait starts only when the quiver is full, not when the board appears.
    timerCooldownCPU = tempoCooldownCPU;
}

Object& ArcoArchery::CreaFrecciaFaretra(Vec3 position, Quat rotation) {
    Object& arrow = *poolFrecceFaretra->Instantiate(position, rotation);
    arrow.SetLocalScale(1); // it shrank to nothing when it last left
    return arrow;
}

// An arrow that is on its way to the string must not arrive: it would lie under the next board's first.
void ArcoArchery::SvuotaFaretra() {
    refill_.Stop();
    nocking_.Stop();
    // A stopped routine never reaches the line that clears its flag. Left true, the flags would
    // refuse each later refill and nocking.
    isRiempendoFaretra = isSpawnandoFreccia = false;
    for (const Ref<Object>& arrow : listaFrecceFaretra) TransizioneExtensionMethod::Scompari(arrow);
    listaFrecceFaretra.clear();
    if (frecciaIncoccata) TransizioneExtensionMethod::Scompari(frecciaIncoccata->object);
    frecciaIncoccata = nullptr;
}

void ArcoArchery::SpawnaFreccia() {
    if (!isSpawnandoFreccia && !listaFrecceFaretra.empty()) nocking_ = Run(Nock());
}

// Takes the arrow that was added last. munizioni stays the same, since the arrow only changes
// place: of three, two remain in the quiver and one is on the string. Until the wait is over the
// string is empty.
Routine ArcoArchery::Nock() {
    isSpawnandoFreccia = true;
    TransizioneExtensionMethod::Scompari(listaFrecceFaretra.back());
    listaFrecceFaretra.pop_back();
    co_await RealSeconds(secondiCooldown);
    Object& arrow = *poolFrecce->Instantiate(arco->Position(), arco->Rotation());
    // As a child of arco the arrow turns with the bow, and Draw can move it in local coordinates.
    arrow.SetParent(arco.Get());
    frecciaIncoccata = arrow.Get<FrecciaArchery>();
    isSpawnandoFreccia = false;
}

// ---- Aiming ----

void ArcoArchery::OnPress(ToccoRef tocco) {
    // The first finger keeps the bow until it lets go; further ones are ignored.
    if (!controller->canTap || isDitoDown) return;
    isDitoDown = true;
    triggerTouchable->Tieni(tocco->fingerId);
    // The string may still be springing back from the last shot, and that movement would work
    // against the new draw.
    RastelTween::Cancella(tweenRitornoCorda);
    posizioneToccoIniziale->SetLocalPosition(arco->PointToLocal(tocco->posizioneWorld));
}

void ArcoArchery::OnKeep(ToccoRef tocco) {
    if (!controller->canTap || !isDitoDown) return;
    // Away from the finger sideways, but always into the yard.
    const Vec2 offset = (tocco->posizioneWorld - centro->Position()).xy();
    // For a finger at (1, 1) from the centre, a bow at the bottom aims along (-1, 1) and one at
    // the top along (-1, -1).
    const float ahead = PlayerMethods::SitsAtTheTop(Seat()) ? -1 : 1;
    TurnTowards({-offset.x, ahead * std::abs(offset.y)}, lerpRotazione);
    // Measured along the bow's own axis after the turn. From a start at -0.2 to -0.7 with a
    // sensitivity of 1 the draw is 0.5, and pushing forward gives a negative pull, which is
    // clamped to 0.
    const float pull =
        posizioneToccoIniziale->LocalPosition().y - arco->PointToLocal(tocco->posizioneWorld).y;
    Draw(Clamp01(pull * sensibilitaCaricamento));
}

void ArcoArchery::OnRelease(ToccoRef tocco) {
    // The exchange clears the flag and tells whether the bow was held, so a release after
    // LasciaTouchable shoots nothing.
    if (!controller->canTap || !std::exchange(isDitoDown, false)) return;
    tocco->isCancellato ? Draw(0) : LanciaFreccia();
}

// A cancelled finger is never released, so the string is let down here.
void ArcoArchery::LasciaTouchable() {
    triggerTouchable->CancellaTuttiTocchi();
    if (std::exchange(isDitoDown, false)) Draw(0);
}

void ArcoArchery::TurnTowards(Vec2 aim, float rate) {
    // A zero vector has no direction to turn to, as when the finger is exactly on the centre.
    if (aim == Vec2()) return;
    arco->SetRotation(Slerp(arco->Rotation(), Quat::UpAlong(aim), Smoothing(rate, TheWorld().clock.delta)));
}

void ArcoArchery::Draw(float amount) {
    caricamento = amount;
    // Half a draw with a tension of 1.5 moves the string back by 0.75. The arrow goes back by the
    // same amount, so it stays on the string.
    const float back = caricamento * tensioneMassimaCorda;
    ancoraCordaCentrale->SetLocalPosition({0, coordinataInizialeCordaCentrale - back, 0});
    if (frecciaIncoccata) frecciaIncoccata->object.SetLocalPosition({0, coordinataInizialeFreccia - back, 0});
}

// ---- Shooting ----

void ArcoArchery::LetStringGo() {
    caricamento = 0;
    tweenRitornoCorda = RastelTween::Muovi(ancoraCordaCentrale, {0, coordinataInizialeCordaCentrale, 0}, 0.1f)
                            ->SetLocalCoordinate()
                            ->SetCurvaAnimazione(cordaReturnCurve);
}

void ArcoArchery::LanciaFreccia() {
    LetStringGo();
    // An empty string still springs back and sounds, but costs no arrow.
    if (!frecciaIncoccata) {
        AudioManagerExtensionMethod::Play(suonoCordaVuota, {.randomPitch = 0.1f, .volume = 0.3f});
        return;
    }
    AudioManagerExtensionMethod::Play(suonoFrecciaLanciata);
    --munizioni;
    // Taken off the bow before the flight, or the arrow would swing along when the bow turns.
    frecciaIncoccata->object.SetParent(&poolFrecce->object);
    frecciaIncoccata->Lancia(velocitaThrow);
    frecciaIncoccata = nullptr;
    if (munizioni > 0 && object.IsActive()) SpawnaFreccia();
}

void ArcoArchery::FrecciaConclusa() { controller->FrecciaLanciata(); }

void ArcoArchery::PlayComputer() {
    if (!controller->canTap || !controller->schemaAttivo) return;
    const Object* const target = controller->schemaAttivo->PrendiBersaglioAttivo();
    if (!target) return;
    // The wait runs down only while taps are allowed and a target is there, but the bow turns
    // towards its aim during it.
    if (timerCooldownCPU > 0) timerCooldownCPU -= TheWorld().clock.delta;
    const Vec2 here = arco->Position().xy();
    // With the bow at (0, 4), a target at (1, 0) and an incertezza of 2, the aim is (3, -4)
    // instead of (1, -4).
    const Vec2 aim = target->Position().xy() - here + Vec2(incertezza, 0);
    TurnTowards(aim, velocitaLerpRotazione);
    // It shoots only if the ray along this aim meets something.
    if (!frecciaIncoccata || timerCooldownCPU > 0 || munizioni < 1 || !physics->Ray(here, aim)) return;

    LanciaFreccia();
    // At 0 the computer waits only its fixed time and aims exactly. At 0.5 it waits 0.5 to 2
    // seconds more and aims up to 3 units to the right.
    const float weakness = controller->difficoltaCalcolataInversa;
    timerCooldownCPU = tempoCooldownCPU + weakness * TheWorld().random.Float(1, 4);
    incertezza = weakness * TheWorld().random.Float(0, 6);
}

} // namespace Ostrevan::Brisolas::Archery
