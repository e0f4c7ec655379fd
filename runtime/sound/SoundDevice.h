// The audio output, on OpenAL. It only follows: what plays, and how far it has come, the world
// knows by itself.
#pragma once

#include "runtime/math/Matrix.h"
#include "runtime/sound/SoundClip.h"

#include <memory>
#include <vector>

struct VoiceSettings {
    float volume = 1, pitch = 1;
    bool loop = false;
    bool spatial = false; // heard from a place in the world; only sounds with one channel can be
    Vec3 place;
    float near = 1; // up to this distance at full volume, beyond it ever quieter
};

class SoundDevice {
public:
    using Voice = unsigned;
    static constexpr Voice NONE = 0;

    // None where there is nothing to hear with.
    static std::unique_ptr<SoundDevice> Open();
    // Whether a file that OpenAL reads names the drivers to take.
    static bool IsDriverChosen();
    // One that nobody hears and that waits for Render.
    static std::unique_ptr<SoundDevice> OpenInMemory();
    ~SoundDevice();

    // False once the headphones were pulled out or the like. Then open another.
    bool IsConnected() const;
    void SetListener(const Affine& place, float volume);

    // Reads the samples now, so that the frame which first plays the clip needn't.
    void Prepare(const SoundRef& clip);
    // From some seconds into the clip on. NONE when no voice is free or a long clip is still being read: try
    // again.
    Voice Start(const SoundRef& clip, const VoiceSettings& settings, double from);
    void Set(Voice voice, const VoiceSettings& settings);
    void Stop(Voice voice);
    // Lets it ring to its end.
    void Leave(Voice voice);

    // The next frames of what an in-memory device plays, left and right in turn.
    std::vector<float> Render(int frames);
    static constexpr int RATE = 44100;

private:
    struct Parts;
    explicit SoundDevice(std::unique_ptr<Parts> parts);

    std::unique_ptr<Parts> parts_;
};
