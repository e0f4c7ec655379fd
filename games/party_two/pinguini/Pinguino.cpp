/*
 * Carries a penguin through walking, sliding, falling into the hole and coming back. The joystick
 * calls set the state and the body's velocity, OnPhysicsStep caps that velocity by state, and
 * OnFrame turns the figure and fades the sounds to match. Contacts make it bounce, eat or fall.
 * Fall and Return are routines that take canTap away and move the object by tweens, each behind a
 * flag that keeps it from running twice at once. Inizializza reads the gameView found by
 * OnStarted, so it has to come after it.
 */
#include "games/party_two/pinguini/Pinguino.h"

#include "runtime/drive/Journal.h"

namespace Ostrevan::Brisolas::Pinguini {

DESCRIBE(Pinguino, Component) {
    FIELDS(eatFishParticle, ombra, corpo, controller, animator, pernoRotazione, myRigid, collisore,
           myCollider, scia, pernoScia, audioCamminata, audioScivolata, giocatore, coloreRosso, coloreBlu,
           coloreGreen, coloreYellow, velocitaCamminata, velocitaCamminataCPU, velocitaScivolata, sogliaFermo,
           velocitaLerpRotazione, velocitaMassimaCamminata, velocitaMassimaScivolata, layerBuco);
    FIELDS(materialeScivolata, materialeCamminata, suoniRimbalzo, suoniPescePreso, suoniSplash, suoniCaduta);
    NOT_EMPTY(partiDaColorare);
    OPERATIONS(OnJoystickPress, OnJoystickKeep, OnJoystickRelease);
}

void Pinguino::OnStarted() {
    gameView = GameView::instance;
    // Penguins of empty seats remove themselves, and nothing below is set up for them.
    if (!gameView->IsPlayerPlaying(GiocatoreMethods::ToPlayer(giocatore))) return object.Destroy();
    Colora();
    SetFermo(true);
    SetStato(Stato::Camminata);
    posizionePartenza = object.Position();
}

void Pinguino::Inizializza() {
    CPU = gameView->IsPlayerBot(GiocatoreMethods::ToPlayer(giocatore));
    canTap = true;
    joystick = gameView->GetJoystickMobile(GiocatoreMethods::ToPlayer(giocatore));
    CalcolaSogliaAzioneCPU();
}

void Pinguino::Blocca() {
    Halt();
    canTap = false;
    SetStato(Stato::Camminata);
    SetFermo(true);
}

// ---- Walking and sliding ----

void Pinguino::OnJoystickPress() {
    if (canTap) SetStato(Stato::Camminata);
}

void Pinguino::OnJoystickKeep(Vec2 direzione) {
    if (canTap) myRigid->velocity = direzione * (TheWorld().clock.delta * velocitaCamminata);
}

void Pinguino::OnJoystickRelease() {
    // A penguin that stands has no direction to slide in, so a mere tap leaves it walking.
    if (!canTap || isFermo) return;
    if (joystick && joystick->isCancellato) return Halt();
    SetStato(Stato::Scivolata);
    // Only the direction of the walk counts: with velocitaScivolata at 10, both {3, 4} and {0.3,
    // 0.4} become {6, 8}.
    myRigid->velocity = myRigid->velocity.Normalized() * velocitaScivolata;
}

void Pinguino::SetStato(Stato nuovo) {
    stato = nuovo;
    const bool slides = IsModalitaScivolata();
    animator->SetFlag("IsModalitaScivolata", slides);
    animator->SetFlag("IsModalitaCamminata", IsModalitaCamminata());
    const Surface& surface = slides ? materialeScivolata : materialeCamminata;
    collisore->friction = surface.friction;
    collisore->bounce = surface.bounce;
    scia->emitting = slides;
    // The trail grows to full length for a slide and shrinks away for a walk.
    ScaleTrail(slides ? 1 : 0, 0.3f);
}

void Pinguino::SetFermo(bool valore) {
    isFermo = valore;
    // ShowMotion calls this every frame, but the animator hears only of changes.
    if (std::exchange(wasFermo, valore) != valore) animator->SetFlag("IsFermo", valore);
}

void Pinguino::Halt() {
    // During Fall and Return the body is kinematic or static and tweens move the object, so there
    // is no velocity to stop.
    if (myRigid->kind == BodyKind::Dynamic) myRigid->velocity = {};
}

void Pinguino::OnPhysicsStep() {
    // Kept from the physics step so that OnCollisionBegan can ask how fast the other penguin was
    // before the bump.
    velocitaIstantanea = myRigid->velocity.Length();
    const float limit = IsModalitaScivolata() ? velocitaMassimaScivolata : velocitaMassimaCamminata;
    myRigid->velocity = ClampLength(myRigid->velocity, limit);
}

void Pinguino::OnFrame() {
    if (CPU) PlayComputer();
    // On the way back the body has no velocity of its own. ShowMotion would take the penguin for
    // standing, and fade out the steps that Return has faded in.
    if (!isRinascendo) ShowMotion();
    // After a bump the pitch creeps back from 0.85: with frames of 0.02 seconds, each closes 2% of
    // the gap to 1.
    audioScivolata->pitch = Lerp(audioScivolata->pitch, 1.0f, Clamp01(TheWorld().clock.delta));
}

// ---- What it meets ----

void Pinguino::OnCollisionBegan(const Contact& contact) {
    if (!IsModalitaScivolata()) return;
    scia->Clear();
    // The old trail points the wrong way after a bounce, so it is emptied and grows again from
    // length 0.
    ScaleTrail(1, 0.5f)->SetFrom(Vec3(1, 0, 1));
    onBounced.Invoke(contact.normal);
    // As they met: by now the bump has set even who stood in motion.
    if (const auto other = contact.Get<Pinguino>(); other && other->velocitaIstantanea > 2) return;
    AudioManagerExtensionMethod::Play(suoniRimbalzo, {.randomPitch = 0.06f});
    VFXManager::Instance()->EsplosioneFrontView(TipoImpatto::Radiale, contact.point, {0, 0, 0, 0}, 0.4f, 100);
    audioScivolata->pitch = 0.85f;
}

void Pinguino::OnTriggerEntered(const Contact& contact) {
    if (contact.other.object.tag == "TestaSerpente") Cadi();
    OnTriggerStayed(contact); // a fast slide may graze a fish for one step only
}

void Pinguino::OnTriggerStayed(const Contact& contact) {
    auto fish = contact.other.object.tag == "Palla" ? contact.Get<PescePinguni>() : nullptr;
    if (!fish || !fish->isEdibile) return;
    const Vec3 place = fish->object.Position();
    if (!IsNearestTo(place.xy())) return;
    // Preso clears isEdibile at once, so another contact with this fish finds nothing to eat and
    // the point is given once.
    fish->Preso();
    AudioManagerExtensionMethod::Play(suoniPescePreso, {.randomPitch = 0.03f});
    // The colour is set before the copy below is made, so that the copy carries it.
    ColorParticleEffect(giocatore);
    eatFishParticle->object.Copy(&controller->object, place).SetActive(true);
    // A fish can still be eaten after the match is won, but it neither scores nor is announced
    // through onEaten.
    if (controller->vinto()) return;
    controller->AumentaPunteggioGiocatore(giocatore);
    onEaten.Invoke(place);
}

// A fish often lands on several penguins at once, and contacts are told in the order of the seats.
bool Pinguino::IsNearestTo(Vec2 place) const {
    const float own = Distance(myRigid->Position(), place);
    return std::ranges::none_of(controller->penguinList, [&](const Ref<Pinguino>& other) {
        // A disabled collider marks a penguin that is in the hole or waiting to return, which must
        // not keep a fish from the others. On equal distances nobody is nearer, so the first
        // penguin told of the contact eats.
        return other->myCollider->IsEnabled() && Distance(other->myRigid->Position(), place) < own;
    });
}

// ---- Into the hole, and back ----

void Pinguino::Cadi() {
    if (!isCadendo) Run(Fall());
}

Routine Pinguino::Fall() {
    journal->Note("fall");
    isCadendo = true;
    // A kinematic body lets the tweens lead it into the hole without forces or bumps changing its
    // way.
    myRigid->kind = BodyKind::Kinematic;
    myRigid->velocity = {};
    canTap = false;
    SetStato(Stato::Scivolata);
    const Vec3 hole = controller->spruzzoBuco->object.Position();
    RastelTween::Muovi(object, hole + Vec3(-1.5f, 0, 0), 0.2f);
    co_await Seconds(0.4f);

    // From here until Return enables it again, the penguin touches nothing and eats nothing.
    myCollider->SetEnabled(false);
    AudioManagerExtensionMethod::Play(suoniCaduta);
    animator->SetFlag("IsCadendo", true);
    tweenCaduta = RastelTween::Muovi(object, hole, 0.75f);
    const TweenRef shrinking = RastelTween::Scala(object, 0, 0.75f);
    co_await Seconds(0.4f);

    AudioManagerExtensionMethod::Play(suoniSplash);
    controller->spruzzoBuco->Play();
    co_await Seconds(0.4f);

    RastelTween::Cancella(shrinking); // after a long frame it would end later, and leave nothing to see
    animator->SetFlag("IsCadendo", false);
    Rinasci();
    isCadendo = false;
}

void Pinguino::Rinasci() {
    if (!isRinascendo) Run(Return());
}

Routine Pinguino::Return() {
    isRinascendo = true;
    // The tween may still be running, and would drag the penguin back towards the hole after it
    // has been placed outside.
    RastelTween::Cancella(tweenCaduta);
    canTap = false;
    scia->Clear();
    // Blue and green come back from above, the others from below: a start at y 7 gives 22 for
    // blue, one at y -7 gives -22 for red.
    const Vec2 outwards(0, giocatore == Giocatore::BLU || giocatore == Giocatore::GREEN ? 1 : -1);
    object.SetPosition(posizionePartenza.xy() + outwards * 15);
    object.SetLocalScale(1);
    pernoRotazione->SetRotation(Quat::UpAlong(outwards));
    co_await NextFrame();

    FadeInCamminata(secondsAway + secondsHome);
    myRigid->kind = BodyKind::Static;
    // It counts as moving although its body has no velocity, so that the walk is shown while the
    // tween brings it home.
    SetFermo(false);
    scia->Clear();
    SetStato(Stato::Camminata);
    co_await Seconds(secondsAway);

    myCollider->SetEnabled(true);
    RastelTween::Muovi(object, posizionePartenza, secondsHome);
    co_await Seconds(secondsHome);

    SetFermo(true);
    myRigid->kind = BodyKind::Dynamic;
    FadeOutCamminata(0.2f);
    // The match may have been won meanwhile, and Blocca has then already run; giving canTap back
    // would undo it.
    canTap = !controller->vinto();
    isRinascendo = false;
    TogliBersaglio();
}

// ---- Colours, turning and sounds ----

Color Pinguino::GetPlayerColor(Giocatore di) const {
    if (di < Giocatore::ROSSO || di > Giocatore::YELLOW) throw std::invalid_argument("Player not found");
    return OfSeat(di, coloreRosso, coloreBlu, coloreGreen, coloreYellow);
}

void Pinguino::Colora() {
    for (const Ref<SpriteRenderer>& part : partiDaColorare) part->color = GetPlayerColor(giocatore);
}

void Pinguino::ColorParticleEffect(Giocatore di) { eatFishParticle->startColor = GetPlayerColor(di); }

void Pinguino::ShowMotion() {
    const float speed = myRigid->velocity.Length();
    SetFermo(speed < sogliaFermo);
    if (speed <= sogliaFermo) {
        FadeOutCamminata(0.2f);
        FadeOutScivolata(0.4f);
        return;
    }

    Vec2 ahead = myRigid->velocity;
    if (IsModalitaScivolata()) {
        FadeOutCamminata(0.2f);
        FadeInScivolata(0.4f);
    } else {
        // A walker faces where the thumb points, even when something holds or pushes the body
        // another way.
        if (!CPU && joystick && joystick->isPremuto) ahead = joystick->direzione;
        FadeInCamminata(0.4f);
        FadeOutScivolata(0.4f);
    }
    if (ahead == Vec2()) return;
    // The figure's up axis points backwards, hence the minus. With a delta of 0.02 and
    // velocitaLerpRotazione at 5, each frame makes a tenth of the turn that is left.
    pernoRotazione->SetRotation(Slerp(pernoRotazione->Rotation(), Quat::UpAlong(-ahead),
                                      TheWorld().clock.delta * velocitaLerpRotazione));
}

void Pinguino::OnLateFrame() { ombra->SetPosition(corpo->Position() + Vec3(0.3f, 0, 0)); }

TweenRef Pinguino::ScaleTrail(float length, float seconds) {
    // Two tweens on the trail would fight over its scale, so the running one goes first. The new
    // one is returned so that a bounce can set where it starts.
    RastelTween::Cancella(pernoScia);
    return RastelTween::Scala(pernoScia, Vec3(1, length, 1), seconds);
}

// Made to be called every frame. It drops the opposite fade, and starts one only if none runs in
// this direction and the volume is not there yet; otherwise each frame would begin the fade anew.
static void Fade(SoundSource& source, float volume, float seconds, TweenRef& same, TweenRef& opposite) {
    RastelTween::Cancella(std::exchange(opposite, nullptr));
    if (RastelTween::IsTweening(same) || source.volume == volume) return;
    same = RastelTween::Audio(source, volume, seconds);
}

void Pinguino::FadeInCamminata(float durata) {
    Fade(*audioCamminata, 1, durata, tweenFadeInAudioCamminata, tweenFadeOutAudioCamminata);
}
void Pinguino::FadeOutCamminata(float durata) {
    Fade(*audioCamminata, 0, durata, tweenFadeOutAudioCamminata, tweenFadeInAudioCamminata);
}
void Pinguino::FadeInScivolata(float durata) {
    Fade(*audioScivolata, 1, durata, tweenFadeInAudioScivolata, tweenFadeOutAudioScivolata);
}
void Pinguino::FadeOutScivolata(float durata) {
    Fade(*audioScivolata, 0, durata, tweenFadeOutAudioScivolata, tweenFadeInAudioScivolata);
}

} // namespace Ostrevan::Brisolas::Pinguini
