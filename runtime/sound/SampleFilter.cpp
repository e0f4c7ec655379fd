/*
 * Plays a sound through OpenAL as a queue of small blocks, so that OnSamples can change each block
 * before it is heard. Hear creates the Stream on demand and keeps its settings current; the
 * Stream's own thread reads the clip, fills the buffers and refills those already played.
 * EndStream joins that thread, so no callback outlives it.
 */
#include "runtime/sound/SampleFilter.h"

#include "runtime/base/PlatformLog.h"
#include "runtime/object/Describe.h"
#include "runtime/sound/SoundSource.h"

#include <AL/al.h>
#include <AL/alext.h>
#include <atomic>
#include <condition_variable>
#include <thread>

DESCRIBE(SampleFilter, Component) { type.Needs<SoundSource>(); }

// A voice with a short queue of buffers, and the sound thread that refills them.
class SampleFilter::Stream {
public:
    Stream(SampleFilter& filter, SoundRef clip, double from, bool loop) : loop(loop), filter_(filter) {
        alGenSources(1, &voice);
        alGenBuffers(BLOCKS, buffers_);
        thread_ = std::jthread([this, clip, from](std::stop_token stop) {
            Guarded("A sound cannot be heard", [&] { Feed(clip->Read(), from, stop); });
        });
    }
    ~Stream() {
        // The thread uses the voice and the buffers, so it must be over before they go. The voice
        // goes first, as OpenAL refuses to delete buffers that a source still holds.
        thread_.request_stop();
        thread_.join();
        alDeleteSources(1, &voice);
        alDeleteBuffers(BLOCKS, buffers_);
    }

    ALuint voice = 0;
    std::atomic<bool> loop;

private:
    static constexpr int BLOCKS = 4, FRAMES = 512; // 46 ms of latency

    void Feed(const Samples& samples, double from, std::stop_token stop) {
        std::vector<float> block(std::size_t(FRAMES * samples.channels));
        // Rounds to a whole frame before counting channels, so left and right can't swap: 0.5 s of
        // stereo at 44100 is frame 22050, value 44100.
        std::size_t next = std::size_t(from * samples.rate) * std::size_t(samples.channels);
        const auto queue = [&](ALuint buffer) {
            for (float& sample : block) {
                // Past the end of a clip that doesn't loop, zeros follow and OnSamples is still
                // called.
                if (next >= samples.values.size() && loop) next = 0;
                sample = next < samples.values.size() ? samples.values[next++] / 32768.0f : 0;
            }
            filter_.OnSamples(block, samples.channels);
            alBufferData(buffer, samples.channels == 1 ? AL_FORMAT_MONO_FLOAT32 : AL_FORMAT_STEREO_FLOAT32,
                         block.data(), ALsizei(block.size() * sizeof(float)), samples.rate);
            alSourceQueueBuffers(voice, 1, &buffer);
        };
        for (const ALuint buffer : buffers_) queue(buffer);

        std::mutex mutex;
        std::unique_lock lock(mutex);
        std::condition_variable_any nap;
        while (!stop.stop_requested()) {
            // The state first: a voice that runs dry in between must not replay its old buffers.
            ALint state = AL_PLAYING, played = 0;
            alGetSourcei(voice, AL_SOURCE_STATE, &state);
            alGetSourcei(voice, AL_BUFFERS_PROCESSED, &played);
            for (ALuint buffer = 0; played-- > 0; queue(buffer)) alSourceUnqueueBuffers(voice, 1, &buffer);
            // Also starts the voice the first time, once its four buffers are queued.
            if (state != AL_PLAYING) alSourcePlay(voice);
            nap.wait_for(lock, stop, std::chrono::milliseconds(5), [] { return false; });
        }
    }

    SampleFilter& filter_;
    ALuint buffers_[BLOCKS] = {};
    std::jthread thread_;
};

SampleFilter::SampleFilter() = default;
SampleFilter::~SampleFilter() = default;

void SampleFilter::OnCreated() {
    SoundSource& source = object.GetOrAdd<SoundSource>();
    if (source.clip) return;
    // 8820 values in two channels make 4410 frames, a loop of 0.1 s.
    source.clip = std::make_shared<SoundClip>(
        "silence", Samples{2, SoundDevice::RATE, std::vector<std::int16_t>(SoundDevice::RATE / 5)});
    source.loop = true;
    if (source.playOnEnable) source.Play();
}

void SampleFilter::Hear(SoundDevice& device, const SoundRef& clip, VoiceSettings settings, double from) {
    const bool loop = std::exchange(settings.loop, false); // a queue must not go round
    // Only the call that creates the stream uses the clip and the place; another clip or a new
    // start needs EndStream first.
    if (!stream_) stream_ = std::make_unique<Stream>(*this, clip, from, loop);
    stream_->loop = loop;
    device.Set(stream_->voice, settings);
}

void SampleFilter::EndStream() { stream_.reset(); }
