// All that sounds in the world. What plays and how far it has come follows the world's unscaled time, so that
// a run is the same whether anybody hears it or not; a device, once there is one, follows along.
#pragma once

#include "runtime/base/Multicast.h"
#include "runtime/object/World.h"
#include "runtime/sound/SoundDevice.h"

#include <functional>
#include <future>
#include <map>
#include <string>
#include <string_view>
#include <vector>

class Listener;
class SoundSource;

class Sounds final : public WorldPart {
public:
    // Of everything, from 0 to 1.
    float volume = 1;
    // Holds all sounds where they are.
    bool isPaused = false;
    // Headphones were pulled out, a loudspeaker joined, and the like.
    Multicast<> onOutputChanged;

    // "tris/place" is a sound of a folder, "Music/MainMenu" a piece of music; none if there is no such clip.
    SoundRef Find(std::string_view name);
    // The short ones of a folder: "tris/place".
    std::vector<std::string> NamesOf(const std::string& owner) const;
    // A clip without a file, for tests.
    void Add(SoundRef clip);
    // Where the clips lie, as the build writes them.
    std::string folder;

    using OpenDevice = std::function<std::unique_ptr<SoundDevice>()>;
    // Lets the world be heard, as soon as a device is open and also after the output has changed. Without a
    // device it stays silent.
    void Hear(OpenDevice open = SoundDevice::Open);
    // Returns the device before.
    std::unique_ptr<SoundDevice> HearThrough(std::unique_ptr<SoundDevice> device);

    Sounds();
    ~Sounds() override;
    void OnInput() override;
    void OnDraw() override;
    // An app in the background draws no frames that could silence it.
    void OnAppPaused(bool) override { OnDraw(); }

private:
    friend class Listener;
    friend class SoundSource;

    void Reopen();
    void WatchOutput();

    std::map<std::string, std::weak_ptr<const SoundClip>, std::less<>> clips_;
    std::vector<SoundRef> added_;
    std::vector<SoundRef> unprepared_; // effects that were found since the last frame
    std::vector<SoundSource*> playing_;
    std::vector<Listener*> listeners_; // the last one hears
    std::unique_ptr<SoundDevice> device_;
    OpenDevice open_;
    std::future<std::unique_ptr<SoundDevice>> opening_;
    bool hadOutput_ = false; // one that is lost may come back, as when the sound server starts anew
    double nextLook_ = 0;
};

extern PerWorld<Sounds> sounds;
