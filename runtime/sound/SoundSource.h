// Audio sources and the audio listener.
#pragma once

#include "runtime/object/Component.h"
#include "runtime/sound/SoundClip.h"
#include "runtime/sound/SoundDevice.h"

// Plays one sound at a time. All its fields may change while it plays; another clip begins at its start.
class SoundSource : public Component {
public:
    SoundRef clip;
    float volume = 1;
    float pitch = 1; // 2 is twice as fast and an octave higher
    bool loop = false;
    bool playOnEnable = false; // whenever its object is switched on
    bool spatial = false;      // heard from where the object is
    float near = 1;            // up to this distance at full volume, beyond it ever quieter

    // From the start, also when it plays already. Nothing plays on what is switched off.
    void Play();
    void Pause();
    void Resume();
    void Stop();
    bool IsPlaying() const { return state_ == State::Playing; }
    // Seconds into the clip.
    double Position() const { return position_; }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Sounds;
    enum class State { Silent, Playing, Paused };

    void Advance(double seconds);
    void Hear(SoundDevice& device, bool isHeard);

    State state_ = State::Silent;
    SoundRef begun_; // the clip that plays
    double position_ = 0;
    SoundDevice::Voice voice_ = SoundDevice::NONE;
    bool isFresh_ = false; // begun anew since the device last followed
};

// Spatial sounds are heard from its place. Of several, the one last switched on hears.
class Listener : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;
};
