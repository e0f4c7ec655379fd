/*
 * Measures how far a target has moved since the last look and draws the volume of a looping
 * source, and on request its pitch, towards a goal. The base class does the timing and smoothing
 * in OnFrame; the derived classes say what is heard at rest and at a given speed. OnEnabled takes
 * the present position as the new start.
 */
#include "framework/sound/SuonoVelocita.h"

#include "runtime/object/Describe.h"
#include "runtime/object/World.h"

DESCRIBE(SuonoVelocita, Component) {
    type.Needs<SoundSource>();
    FIELDS(velocitaLerp, pitch);
    MAY_BE_NONE(audioSource, target);
}
DESCRIBE(SuonoVariaConVelocita, SuonoVelocita) {
    FIELDS(attivo, volumeMinimo, volumeMassimo, deltaPosizionePerVariazioneMassima, pitchMinimo,
           pitchMassimo);
}
DESCRIBE(SuonoInBaseAVelocita, SuonoVelocita) {
    FIELDS(deltaPosizioneMassimo, modificatoreVolume, pitchIniziale, modificatorePitch);
    MAY_BE_NONE(myAudioSource);
}

void SuonoVelocita::OnCreated() {
    if (!audioSource) audioSource = object.Get<SoundSource>();
    if (!target) target = object;
    audioSource->loop = true;
    // The source must be set by now, as AtRest of SuonoInBaseAVelocita reads its pitch.
    audioSource->volume = AtRest().volume;
    if (pitch) audioSource->pitch = AtRest().pitch;
}

void SuonoVelocita::OnEnabled() {
    // What happened to it while it was hidden makes no sound.
    if (target) oldPosizione = target->Position();
    deltaTime = 0;
    if (audioSource && !audioSource->IsPlaying()) audioSource->Play();
}

void SuonoVelocita::OnFrame() {
    if (!audioSource || !target) return;
    // What the physics move stands still in some frames of a quick display, so those are taken together.
    const Clock& clock = TheWorld().clock;
    deltaTime += clock.delta;
    // While the game clock stands, nothing adds up here and the sound keeps its volume.
    if (deltaTime < clock.physicsStep) return;
    posizione = target->Position();
    const float way = Distance(posizione, oldPosizione), share = Clamp01(deltaTime * velocitaLerp);
    // The way by game seconds, times the scale, is units per real second: 2 units in 1/30 second
    // at scale 1 are 60, and / 60 gives 1. fermo is still that of the look before, so a start is
    // answered one look late.
    const Sound goal = fermo ? AtRest() : Moving(way / deltaTime * clock.scale / 60);
    audioSource->volume = Lerp(audioSource->volume, goal.volume, share);
    if (pitch) audioSource->pitch = Lerp(audioSource->pitch, goal.pitch, share);
    fermo = way < 1e-5f;
    oldPosizione = posizione;
    deltaTime = 0;
}

void SuonoVariaConVelocita::OnCreated() {
    volumeMassimo = std::max(volumeMassimo, volumeMinimo);
    pitchMassimo = std::max(pitchMassimo, pitchMinimo);
    SuonoVelocita::OnCreated();
}

// How much of the full way this is. Where that is 0, any movement is enough.
static float PartOf(float way, float full) {
    if (full > 0) return way / full;
    return way > 0 ? 1 : 0;
}

SuonoVelocita::Sound SuonoVariaConVelocita::Moving(float way) const {
    if (!attivo) return AtRest();
    const float part = std::min(PartOf(way, deltaPosizionePerVariazioneMassima), 1.0f);
    return {Lerp(volumeMinimo, volumeMassimo, part), Lerp(pitchMinimo, pitchMassimo, part)};
}

void SuonoInBaseAVelocita::OnCreated() {
    SuonoVelocita::OnCreated();
    // Only after the base has found the source.
    if (pitch) audioSource->pitch = pitchIniziale;
}

SuonoVelocita::Sound SuonoInBaseAVelocita::Moving(float way) const {
    // Not cut at 1: a way of 5 where the full one is 2 gives 2.5 times the modifiers.
    const float part = PartOf(way, deltaPosizioneMassimo);
    return {part * modificatoreVolume, pitchIniziale + part * modificatorePitch};
}
