/*
 * Mixes clipped sine tones into interleaved blocks and hands out silent ones for reuse. The main
 * thread gets a tone and writes its atomic fields; OnSamples, on the sound thread, reads them once
 * per block, so a change is heard from the next block on. Stop only sets the target volume, and a
 * tone is free again once rendering has brought its level to 0. The mutex guards the list and the
 * replacing of pairs.
 */
#include "util/audio/AudioGenerators.h"

#include "runtime/object/Describe.h"

#include <cmath>
#include <numbers>

namespace Ostrevan::HalvexShared {

DESCRIBE(AudioGenerators, SampleFilter) {}

// Copies phase and volume too, so assigning a fresh oscillator starts a new fade from silence. The
// fields change one by one, not as a unit.
void Oscillator::operator=(const Oscillator& other) {
    freq = other.freq.load();
    gain = other.gain.load();
    clip = other.clip.load();
    samplingFreq = other.samplingFreq.load();
    phase = other.phase.load();
    volume = other.volume.load();
    targetVolume = other.targetVolume.load();
}

void Oscillator::FillAudioBuffer(std::span<float> data, int channels) {
    constexpr double turn = 2 * std::numbers::pi_v<float>;
    constexpr float ramp = 0.01f, lastStep = ramp * 1.001f; // so that rounding adds no 101st frame
    const double increment = freq * turn / samplingFreq;
    const float target = targetVolume, amplitude = gain, limit = clip;
    double angle = phase;
    float level = volume;
    for (std::size_t i = 0; i < data.size(); i += std::size_t(channels)) {
        // Landing exactly on the target matters: IsStopped compares the level with 0.
        level = std::abs(target - level) <= lastStep ? target : level + std::copysign(ramp, target - level);
        angle += increment;
        // Argument order matters: with the tone's value first, std::max and std::min return NaN
        // unchanged, and the test below can drop it. Clipping precedes the fade, so the wave keeps
        // its shape while its volume changes.
        const float sample = std::min(std::max(amplitude * std::sin(float(angle)), -limit), limit) * level;
        // A tone whose frequency or gain is no number is silent, and leaves the others alone.
        if (std::isfinite(sample)) {
            data[i] += sample;
            if (channels == 2) data[i + 1] += sample;
        }
        // The negated comparison also catches NaN, so a tone recovers once it gets a valid
        // frequency.
        if (!(angle <= turn)) angle = 0;
    }
    phase = angle;
    volume = level;
}

DualOscillator::DualOscillator(double freq1, double freq2, float gain1, float gain2, float clip1,
                               float clip2) {
    osc1 = Oscillator(freq1, gain1, clip1);
    osc2 = Oscillator(freq2, gain2, clip2);
}

void DualOscillator::FillAudioBuffer(std::span<float> data, int channels) {
    if (osc1) osc1->FillAudioBuffer(data, channels);
    if (osc2) osc2->FillAudioBuffer(data, channels);
}

void DualOscillator::Stop() {
    if (osc1) osc1->Stop();
    if (osc2) osc2->Stop();
}

// Searches without the lock, which works as long as one thread alone calls the getters: the sound
// thread only reads the list. References stay valid when the list grows, since it holds pointers.
template <class T> T& AudioGenerators::StoppedOrNew() {
    for (const auto& generator : generators_)
        if (T* found = dynamic_cast<T*>(generator.get()); found && found->IsStopped()) return *found;
    auto made = std::make_unique<T>();
    const std::scoped_lock lock(mutex_);
    return static_cast<T&>(*generators_.emplace_back(std::move(made)));
}

// A reused tone keeps its old frequency, gain and clip; a new one has gain 0 and is silent until
// the caller sets it.
Oscillator& AudioGenerators::GetOscillator() {
    Oscillator& oscillator = StoppedOrNew<Oscillator>();
    oscillator.targetVolume = 1;
    return oscillator;
}

Oscillator& AudioGenerators::GetOscillator(double freq, float clip, float gain) {
    Oscillator& oscillator = StoppedOrNew<Oscillator>();
    oscillator.freq = freq;
    oscillator.clip = clip;
    oscillator.gain = gain;
    oscillator.targetVolume = 1; // last, or a block could sound the old tone
    return oscillator;
}

DualOscillator& AudioGenerators::GetDualOscillator() { return StoppedOrNew<DualOscillator>(); }

DualOscillator& AudioGenerators::GetOscillatorWithLowerHarmonic(double freq, float clip, float gain,
                                                                float lowerHarmonicVolumeDivisor, int id) {
    DualOscillator& dual = GetDualOscillator();
    // Taken only after GetDualOscillator, which may lock the same non-recursive mutex.
    const std::scoped_lock lock(mutex_); // both begin in the same block
    dual.osc1 = Oscillator(freq, gain, clip);
    dual.osc2 = Oscillator(freq * 0.5, gain / lowerHarmonicVolumeDivisor, clip / lowerHarmonicVolumeDivisor);
    dual.id = id;
    return dual;
}

// When switched off, it leaves the block as it came, so the source's own sound passes.
void AudioGenerators::OnSamples(std::span<float> data, int channels) {
    if (!isGeneratingAudio) return;
    std::ranges::fill(data, 0.0f);
    const std::scoped_lock lock(mutex_);
    for (const auto& generator : generators_)
        if (!generator->IsStopped()) generator->FillAudioBuffer(data, channels);
}

} // namespace Ostrevan::HalvexShared
