// The sample callback: code on the sound thread that changes, or makes, what a SoundSource plays.
#pragma once

#include "runtime/object/Component.h"
#include "runtime/sound/SoundDevice.h"

#include <span>

// Stands beside a SoundSource, which then streams through it. A source without a clip gets endless silence.
// There are no callbacks where nobody listens, so the course of a game must not depend on them.
class SampleFilter : public Component {
public:
    SampleFilter();
    ~SampleFilter() override;

    // On the sound thread, for each block of interleaved samples; also while this component is switched off.
    virtual void OnSamples(std::span<float> data, int channels) = 0;
    // Returns once the last callback is over. The destructor of a derived class must call it.
    void EndStream();

    void OnCreated() override;
    void OnDestroyed() override { EndStream(); }

private:
    friend class SoundSource;
    class Stream;

    // Begins to stream from some seconds into the clip, unless it streams already.
    void Hear(SoundDevice& device, const SoundRef& clip, VoiceSettings settings, double from);

    std::unique_ptr<Stream> stream_;
};
