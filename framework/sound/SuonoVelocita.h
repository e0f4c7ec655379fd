// Sounds that follow how fast something moves: rolling, sliding, engines. They go round for ever, on the
// source of their own object, and are silent or low while it stands.
//
//   SoundSource: {clip: racing/engine}
//   SuonoVariaConVelocita: {pitch: true, deltaPosizionePerVariazioneMassima: 0.2}
#pragma once

#include "runtime/object/Component.h"
#include "runtime/sound/SoundSource.h"

class SuonoVelocita : public Component {
public:
    Ref<SoundSource> audioSource; // none: that of its object
    Ref<Object> target;           // whose movement is heard; none: its own object
    float velocitaLerp = 10;      // how quickly the sound follows
    bool pitch = false;           // whether the pitch follows too

    Vec3 oldPosizione, posizione;
    float deltaTime = 0; // since it last looked
    bool fermo = true;   // did not move then

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;

protected:
    struct Sound {
        float volume, pitch;
    };
    virtual Sound AtRest() const = 0;
    // For a way in units a 60th of a second.
    virtual Sound Moving(float way) const = 0;
};

// Between a least and a greatest volume.
class SuonoVariaConVelocita : public SuonoVelocita {
public:
    bool attivo = true;
    float volumeMinimo = 0, volumeMassimo = 1;
    float deltaPosizionePerVariazioneMassima = 2; // units a 60th of a second that give the greatest
    float pitchMinimo = 0.8f, pitchMassimo = 1.2f;

    void OnCreated() override;

protected:
    Sound AtRest() const override { return {volumeMinimo, pitchMinimo}; }
    Sound Moving(float way) const override;
};

// Ever louder and higher. Standing, it keeps its pitch.
class SuonoInBaseAVelocita : public SuonoVelocita {
public:
    Ref<SoundSource>& myAudioSource = audioSource;
    float deltaPosizioneMassimo = 2; // units a 60th of a second that give volume and pitch their modifiers
    float modificatoreVolume = 1;
    float pitchIniziale = 0.1f, modificatorePitch = 1;

    void OnCreated() override;

protected:
    Sound AtRest() const override { return {0, audioSource->pitch}; }
    Sound Moving(float way) const override;
};
