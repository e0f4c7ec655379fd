// A small synthesizer of sine tones. The main thread starts, tunes and stops them; the sound thread renders.
//
//   SoundSource: {playOnEnable: true}
//   AudioGenerators: {}
#pragma once

#include "runtime/sound/SampleFilter.h"

#include <atomic>
#include <mutex>

namespace Ostrevan::HalvexShared {

struct GeneratorI {
    virtual ~GeneratorI() = default;
    // Adds its signal to a block of interleaved samples.
    virtual void FillAudioBuffer(std::span<float> data, int channels) = 0;
    // Begins to fade out.
    virtual void Stop() = 0;
    virtual bool IsStopped() const = 0;
};

// Fades in and out over 100 frames. It assumes `samplingFreq` whatever the real rate is, so at 44100 Hz a
// tone sounds 3.675 times as high as `freq`.
class Oscillator : public GeneratorI {
public:
    Oscillator() = default;
    Oscillator(double freq, float gain, float clip, double samplingFreq = 12000)
        : freq(freq),
          gain(gain),
          clip(clip),
          samplingFreq(samplingFreq) {}
    void operator=(const Oscillator& other);

    std::atomic<double> freq = 440;
    std::atomic<float> gain = 0, clip = 0;

    void FillAudioBuffer(std::span<float> data, int channels) override;
    void Stop() override { targetVolume = 0; }
    bool IsStopped() const override { return targetVolume == 0 && volume == 0; }

private:
    friend class AudioGenerators;

    std::atomic<double> samplingFreq = 12000, phase = 0;
    std::atomic<float> volume = 0, targetVolume = 1;
};

class DualOscillator : public GeneratorI {
public:
    // An optional oscillator that can be replaced while the sound thread looks at it.
    class Slot {
    public:
        void operator=(const Oscillator& oscillator) {
            oscillator_ = oscillator;
            isPresent_ = true;
        }
        explicit operator bool() const { return isPresent_; }
        Oscillator* operator->() { return &oscillator_; }
        const Oscillator* operator->() const { return &oscillator_; }

    private:
        Oscillator oscillator_;
        std::atomic<bool> isPresent_ = false;
    };

    DualOscillator() = default;
    DualOscillator(double freq1, double freq2, float gain1, float gain2, float clip1, float clip2);

    Slot osc1, osc2;
    int id = 0; // the caller's tag

    void FillAudioBuffer(std::span<float> data, int channels) override;
    void Stop() override;
    bool IsStopped() const override { return (!osc1 || osc1->IsStopped()) && (!osc2 || osc2->IsStopped()); }
};

// Replaces what its source plays by the sum of its generators. One that has fallen silent is handed out
// again.
class AudioGenerators final : public SampleFilter {
public:
    ~AudioGenerators() override { EndStream(); }

    const std::vector<std::unique_ptr<GeneratorI>>& generators() const { return generators_; }

    Oscillator& GetOscillator();
    Oscillator& GetOscillator(double freq, float clip, float gain);
    DualOscillator& GetDualOscillator();
    DualOscillator& GetOscillatorWithLowerHarmonic(double freq, float clip, float gain,
                                                   float lowerHarmonicVolumeDivisor = 2, int id = -1);

    void OnSamples(std::span<float> data, int channels) override;
    void OnEnabled() override { isGeneratingAudio = true; }
    void OnDisabled() override { isGeneratingAudio = false; }

private:
    template <class T> T& StoppedOrNew();

    std::atomic<bool> isGeneratingAudio = true;
    std::mutex mutex_; // held for each block and each append
    std::vector<std::unique_ptr<GeneratorI>> generators_;
};

} // namespace Ostrevan::HalvexShared
