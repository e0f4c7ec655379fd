#include "runtime/sound/SoundDevice.h"

#include "runtime/base/PlatformLog.h"
#include "runtime/content/ContentFolder.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <algorithm>
#include <alsa/asoundlib.h>
#include <chrono>
#include <cstdlib>
#include <fstream>
#include <future>
#include <map>
#include <optional>
#include <sstream>

namespace {

// OpenAL's own way to PipeWire never tells that the server has gone, and can wait forever for the next one.
// The way through PipeWire's PulseAudio side is sure. Set before any thread reads the environment.
const int NO_PIPEWIRE = SoundDevice::IsDriverChosen() ? 0 : setenv("ALSOFT_DRIVERS", "-pipewire,", 0);

// Both libraries would complain in the terminal at each attempt to open a device, ALSA in eight lines.
const int QUIET = setenv("ALSOFT_LOGLEVEL", "0", 0);
void IgnoreComplaint(const char*, int, const char*, int, const char*, ...) {}

// Longer clips are read on another thread, so that no frame waits for them.
constexpr double LONG_CLIP = 5;
constexpr float LOUDEST = 2;
// The device turns a silenced voice down over the next block that it mixes; so many seconds later it is done.
constexpr double FADE = 0.1;

// The world's z points away from us, the device's towards us.
struct Triple {
    float values[3];
    explicit Triple(Vec3 v) : values{v.x, v.y, -v.z} {}
};

template <class Function> Function FindFunction(const char* name) {
    return reinterpret_cast<Function>(alcGetProcAddress(nullptr, name));
}

} // namespace

struct SoundDevice::Parts {
    struct Buffer {
        ALuint id = 0;
        std::future<Samples> reading;
    };
    // Rings to its end, or is silenced and only has to fade.
    struct Leaving {
        ALuint source = 0;
        std::optional<double> silentFrom;
    };

    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
    std::map<std::weak_ptr<const SoundClip>, Buffer, std::owner_less<>> buffers;
    std::vector<ALuint> free;
    std::vector<Leaving> leaving;

    ~Parts() {
        if (alcGetCurrentContext() == context) alcMakeContextCurrent(nullptr);
        if (context) alcDestroyContext(context);
        if (device) alcCloseDevice(device);
    }

    ALuint FindBuffer(const SoundRef& clip);
    ALuint TakeSource();
    double Now() const;
    void Upload(Buffer& buffer, const Samples& samples);
    void ForgetClips();
};

bool SoundDevice::IsDriverChosen() {
    const auto value = [](const char* name, const std::string& otherwise = {}) {
        const char* set = std::getenv(name);
        return set ? set : otherwise;
    };
    const std::string home = value("HOME");
    std::vector<std::string> files{"/etc/openal/alsoft.conf", home + "/.alsoftrc", value("ALSOFT_CONF")};
    std::istringstream folders(value("XDG_CONFIG_HOME", home + "/.config") + ":" +
                               value("XDG_CONFIG_DIRS", "/etc/xdg") + ":" + ProgramFolder());
    for (std::string folder; std::getline(folders, folder, ':');) files.push_back(folder + "/alsoft.conf");
    return std::ranges::any_of(files, [](const std::string& name) {
        std::ifstream file(name);
        for (std::string line; std::getline(file, line);) {
            std::erase_if(line, [](unsigned char letter) { return std::isspace(letter); });
            if (line.starts_with("drivers=") && line != "drivers=") return true;
        }
        return false;
    });
}

std::unique_ptr<SoundDevice> SoundDevice::Open() {
    snd_lib_error_set_handler(&IgnoreComplaint);
    // Where no server answers the first time, OpenAL stays with ALSA. That finds one later on, if it reads
    // its own files again.
    snd_config_update_free_global();
    auto parts = std::make_unique<Parts>();
    parts->device = alcOpenDevice(nullptr);
    if (parts->device) parts->context = alcCreateContext(parts->device, nullptr);
    if (!parts->context) return nullptr;
    return std::unique_ptr<SoundDevice>(new SoundDevice(std::move(parts)));
}

std::unique_ptr<SoundDevice> SoundDevice::OpenInMemory() {
    const auto open = FindFunction<LPALCLOOPBACKOPENDEVICESOFT>("alcLoopbackOpenDeviceSOFT");
    const ALCint format[] = {ALC_FORMAT_CHANNELS_SOFT,
                             ALC_STEREO_SOFT,
                             ALC_FORMAT_TYPE_SOFT,
                             ALC_FLOAT_SOFT,
                             ALC_FREQUENCY,
                             RATE,
                             ALC_HRTF_SOFT,
                             ALC_FALSE,
                             0};
    auto parts = std::make_unique<Parts>();
    parts->device = open ? open(nullptr) : nullptr;
    if (parts->device) parts->context = alcCreateContext(parts->device, format);
    if (!parts->context) return nullptr;
    return std::unique_ptr<SoundDevice>(new SoundDevice(std::move(parts)));
}

SoundDevice::SoundDevice(std::unique_ptr<Parts> parts) : parts_(std::move(parts)) {
    alcMakeContextCurrent(parts_->context);
    alDistanceModel(AL_INVERSE_DISTANCE_CLAMPED);
}

SoundDevice::~SoundDevice() = default;

bool SoundDevice::IsConnected() const {
    ALCint connected = ALC_TRUE;
    if (alcIsExtensionPresent(parts_->device, "ALC_EXT_disconnect")) {
        alcGetIntegerv(parts_->device, ALC_CONNECTED, 1, &connected);
    }
    return connected;
}

void SoundDevice::SetListener(const Affine& place, float volume) {
    const Triple position(place.origin), forward(place.z), up(place.y);
    const float facing[] = {forward.values[0], forward.values[1], forward.values[2],
                            up.values[0],      up.values[1],      up.values[2]};
    alListenerfv(AL_POSITION, position.values);
    alListenerfv(AL_ORIENTATION, facing);
    alListenerf(AL_GAIN, std::max(0.0f, volume));
}

void SoundDevice::Prepare(const SoundRef& clip) { parts_->FindBuffer(clip); }

SoundDevice::Voice SoundDevice::Start(const SoundRef& clip, const VoiceSettings& settings, double from) {
    const ALuint buffer = parts_->FindBuffer(clip);
    const ALuint source = buffer ? parts_->TakeSource() : 0;
    if (!source) return NONE;
    alSourcei(source, AL_BUFFER, ALint(buffer));
    alSourcef(source, AL_SEC_OFFSET, float(from));
    Set(source, settings);
    alSourcePlay(source);
    return source;
}

void SoundDevice::Set(Voice voice, const VoiceSettings& settings) {
    const Triple place(settings.spatial ? settings.place : Vec3());
    alSourcef(voice, AL_MAX_GAIN, LOUDEST);
    alSourcef(voice, AL_GAIN, std::clamp(settings.volume, 0.0f, LOUDEST));
    alSourcef(voice, AL_PITCH, std::max(0.0f, settings.pitch));
    alSourcei(voice, AL_LOOPING, settings.loop);
    alSourcei(voice, AL_SOURCE_RELATIVE, !settings.spatial);
    alSourcefv(voice, AL_POSITION, place.values);
    alSourcef(voice, AL_ROLLOFF_FACTOR, settings.spatial ? 1 : 0);
    alSourcef(voice, AL_REFERENCE_DISTANCE, std::max(0.01f, settings.near));
}

// Cut off in the middle of a wave, it would end with a click.
void SoundDevice::Stop(Voice voice) {
    alSourcef(voice, AL_GAIN, 0);
    parts_->leaving.push_back({voice, parts_->Now() + FADE});
}

void SoundDevice::Leave(Voice voice) {
    alSourcei(voice, AL_LOOPING, AL_FALSE);
    parts_->leaving.push_back({voice, {}});
}

std::vector<float> SoundDevice::Render(int frames) {
    static const auto render = FindFunction<LPALCRENDERSAMPLESSOFT>("alcRenderSamplesSOFT");
    std::vector<float> samples(std::size_t(frames) * 2);
    render(parts_->device, samples.data(), frames);
    return samples;
}

// Seconds that the device has played, which a short loop's own place doesn't tell.
double SoundDevice::Parts::Now() const {
    static const auto read = FindFunction<LPALCGETINTEGER64VSOFT>("alcGetInteger64vSOFT");
    ALCint64SOFT nanoseconds = 0;
    read(device, ALC_DEVICE_CLOCK_SOFT, 1, &nanoseconds);
    return double(nanoseconds) * 1e-9;
}

ALuint SoundDevice::Parts::TakeSource() {
    std::erase_if(leaving, [this, now = Now()](const Leaving& voice) {
        const auto& [source, silentFrom] = voice;
        ALint state = AL_STOPPED;
        alGetSourcei(source, AL_SOURCE_STATE, &state);
        const bool hasFaded = silentFrom && now > *silentFrom;
        if (state == AL_PLAYING && !hasFaded) return false;
        alSourceStop(source);
        alSourcei(source, AL_BUFFER, 0);
        free.push_back(source);
        return true;
    });
    if (!free.empty()) {
        const ALuint source = free.back();
        free.pop_back();
        return source;
    }
    ALuint source = 0;
    alGetError();
    alGenSources(1, &source);
    return alGetError() == AL_NO_ERROR ? source : 0;
}

ALuint SoundDevice::Parts::FindBuffer(const SoundRef& clip) {
    const auto found = buffers.find(clip);
    if (found != buffers.end()) {
        Buffer& buffer = found->second;
        if (buffer.reading.valid() &&
            buffer.reading.wait_for(std::chrono::seconds(0)) == std::future_status::ready) {
            Guarded("A sound cannot be heard", [&] { Upload(buffer, buffer.reading.get()); });
        }
        return buffer.id;
    }
    ForgetClips();
    Buffer& buffer = buffers[clip];
    if (clip->Length() > LONG_CLIP) {
        buffer.reading = std::async(std::launch::async, [clip] { return clip->Read(); });
    } else {
        Guarded("A sound cannot be heard", [&] { Upload(buffer, clip->Read()); });
    }
    return buffer.id;
}

void SoundDevice::Parts::Upload(Buffer& buffer, const Samples& samples) {
    alGenBuffers(1, &buffer.id);
    alBufferData(buffer.id, samples.channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16,
                 samples.values.data(), ALsizei(samples.values.size() * sizeof samples.values[0]),
                 samples.rate);
}

// Gives back the samples of clips that nobody holds any more.
void SoundDevice::Parts::ForgetClips() {
    std::erase_if(buffers, [](const auto& entry) {
        const auto& [clip, buffer] = entry;
        if (!clip.expired()) return false;
        alGetError();
        if (buffer.id) alDeleteBuffers(1, &buffer.id);
        return alGetError() == AL_NO_ERROR; // else a voice still plays it
    });
}
