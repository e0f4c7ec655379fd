/*
 * Counts the time of a sound in the world's own steps and makes the device follow. Play enters the
 * source in sounds->playing_; Advance moves position_ without asking for a device, and Hear then
 * starts, updates or silences the voice to match. A voice that can't start is tried again at the
 * next Hear, from the position reached by then.
 */
#include "runtime/sound/SoundSource.h"

#include "runtime/object/Describe.h"
#include "runtime/sound/SampleFilter.h"
#include "runtime/sound/Sounds.h"

#include <algorithm>
#include <cmath>

DESCRIBE(SoundSource, Component) {
    FIELDS(clip, volume, pitch, loop, playOnEnable, spatial, near);
    OPERATIONS(Play, Pause, Resume, Stop);
}

DESCRIBE(Listener, Component) {}

void SoundSource::Play() {
    if (!clip || !IsActive()) return Stop();
    if (state_ == State::Silent) sounds->playing_.push_back(this);
    state_ = State::Playing;
    begun_ = clip;
    position_ = 0;
    isFresh_ = true;
}

void SoundSource::Pause() {
    if (state_ == State::Playing) state_ = State::Paused;
}

void SoundSource::Resume() {
    if (state_ == State::Paused) state_ = State::Playing;
}

void SoundSource::Stop() {
    if (state_ == State::Silent) return;
    state_ = State::Silent;
    position_ = 0;
    if (voice_ != SoundDevice::NONE) sounds->device_->Stop(std::exchange(voice_, SoundDevice::NONE));
    if (auto filter = object.Get<SampleFilter>()) filter->EndStream();
    std::erase(sounds->playing_, this);
}

void SoundSource::OnEnabled() {
    if (playOnEnable) Play();
}

void SoundSource::OnDisabled() { Stop(); }

void SoundSource::Advance(double seconds) {
    // With a null clip, Play stops the source; a paused source stays paused at the start of the
    // new clip.
    if (clip != begun_) {
        const bool wasPaused = state_ == State::Paused;
        Play();
        if (wasPaused) Pause();
    }
    if (state_ != State::Playing) return;
    position_ += seconds * std::max(0.0f, pitch);
    const double length = begun_->Length();
    if (position_ < length) return;
    if (loop && length > 0) {
        // At length 1, position 1.2 goes on at 0.2, so the overshoot isn't lost.
        position_ = std::fmod(position_, length);
    } else {
        // Stop isn't called here: when Advance returns, the voice isn't silenced yet and the
        // source is still in playing_.
        state_ = State::Silent;
        position_ = 0;
    }
}

void SoundSource::Hear(SoundDevice& device, bool isHeard) {
    const VoiceSettings settings{volume, pitch, loop, spatial, object.Position(), near};
    isHeard = isHeard && state_ == State::Playing;
    // A fresh start drops the old voice here and takes a new one below, as Set doesn't move a
    // voice within its clip.
    if (voice_ != SoundDevice::NONE && (!isHeard || isFresh_))
        device.Stop(std::exchange(voice_, SoundDevice::NONE));
    const auto filter = voice_ == SoundDevice::NONE ? object.Get<SampleFilter>() : nullptr;
    if (filter && (!isHeard || isFresh_)) filter->EndStream();
    isFresh_ = false;
    if (!isHeard) return;
    if (filter && filter->IsAlive())
        filter->Hear(device, begun_, settings, position_);
    else if (voice_ == SoundDevice::NONE)
        voice_ = device.Start(begun_, settings, position_);
    else
        device.Set(voice_, settings);
}

void Listener::OnEnabled() { sounds->listeners_.push_back(this); }
void Listener::OnDisabled() { std::erase(sounds->listeners_, this); }
