/*
 * Finds sound clips by name, moves the playing sources along with the world's time and passes them
 * to an output device that may come late, vanish or never exist. OnInput advances the sources and
 * drops the silent ones without needing a device, while OnDraw tells the device what is to be
 * heard. Devices close and open on a detached thread: Reopen starts it and leaves the result in
 * opening_, which WatchOutput picks up in a later frame.
 */
#include "runtime/sound/Sounds.h"

#include "runtime/base/PlatformLog.h"
#include "runtime/content/ContentFolder.h"
#include "runtime/sound/SampleFilter.h"
#include "runtime/sound/SoundSource.h"

#include <filesystem>
#include <thread>

PerWorld<Sounds> sounds;

Sounds::Sounds() : folder(ContentFolder() + "/sounds") {}

// clips_ holds weak references, so a clip lives as long as somebody else keeps it and is read from
// its file again afterwards. A .wav wins over an .ogg of the same name.
SoundRef Sounds::Find(std::string_view name) {
    const auto found = clips_.find(name);
    if (found != clips_.end()) {
        if (SoundRef clip = found->second.lock()) return clip;
    }
    for (const char* ending : {".wav", ".ogg"}) {
        const std::string file = folder + "/" + std::string(name) + ending;
        std::error_code isNoName; // longer than any file's
        if (!std::filesystem::exists(file, isNoName)) continue;
        SoundRef clip;
        Guarded("Sounds", [&] { clip = std::make_shared<SoundClip>(std::string(name), file); });
        clips_[std::string(name)] = clip;
        if (clip && device_ && file.ends_with(".wav")) unprepared_.push_back(clip);
        return clip;
    }
    return nullptr;
}

std::vector<std::string> Sounds::NamesOf(const std::string& owner) const {
    std::vector<std::string> names;
    std::error_code isMissing;
    for (const auto& file : std::filesystem::directory_iterator(folder + "/" + owner, isMissing))
        names.push_back(owner + "/" + file.path().stem().string());
    std::ranges::sort(names);
    return names;
}

// added_ keeps the clip alive, since no file could bring it back once the weak reference in clips_
// has expired.
void Sounds::Add(SoundRef clip) {
    clips_[clip->name] = clip;
    added_.push_back(std::move(clip));
}

void Sounds::Hear(OpenDevice open) {
    open_ = std::move(open);
    Reopen();
}

std::unique_ptr<SoundDevice> Sounds::HearThrough(std::unique_ptr<SoundDevice> device) {
    for (SoundSource* source : playing_) {
        source->voice_ = SoundDevice::NONE;
        if (auto filter = source->object.Get<SampleFilter>()) filter->EndStream();
    }
    return std::exchange(device_, std::move(device));
}

// A sound server that hangs holds up whoever closes or opens a device for half a minute. So that is done
// beside the frames, on a thread that nobody waits for.
void Sounds::Reopen() {
    // HearThrough({}) runs here, while the capture is made, so device_ is empty at once. Only
    // closing the old device and then opening the next one happen on the thread.
    std::packaged_task<std::unique_ptr<SoundDevice>()> reopen(
        [open = open_, lost = HearThrough({})]() mutable {
            lost.reset();
            return open();
        });
    opening_ = reopen.get_future();
    std::thread(std::move(reopen)).detach();
}

// The app's end doesn't wait for the server either, which notices it by itself.
Sounds::~Sounds() {
    if (hadOutput_) static_cast<void>(device_.release());
}

void Sounds::OnInput() {
    const World& world = TheWorld();
    if (isPaused || world.IsPaused()) return;
    // Backwards, since one that has lost its clip leaves the list.
    for (std::size_t i = playing_.size(); i-- > 0;) playing_[i]->Advance(world.clock.unscaledDelta);
    // HearThrough clears the voices of all that plays when it swaps the device, so a voice that is
    // left here belongs to device_.
    std::erase_if(playing_, [this](SoundSource* source) {
        if (source->state_ != SoundSource::State::Silent) return false;
        if (auto filter = source->object.Get<SampleFilter>()) filter->EndStream();
        // The device may be a moment behind.
        if (source->voice_ != SoundDevice::NONE)
            device_->Leave(std::exchange(source->voice_, SoundDevice::NONE));
        return true;
    });
}

void Sounds::OnDraw() {
    WatchOutput();
    if (!device_) return;
    for (const SoundRef& clip : unprepared_) device_->Prepare(clip);
    unprepared_.clear();
    device_->SetListener(listeners_.empty() ? Affine() : listeners_.back()->object.ToWorld(), volume);
    const bool isHeard = !isPaused && !TheWorld().IsPaused();
    for (SoundSource* source : playing_) source->Hear(*device_, isHeard);
}

void Sounds::WatchOutput() {
    const double now = TheWorld().clock.unscaledNow;
    if (opening_.valid()) {
        if (opening_.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
        HearThrough(opening_.get());
        if (hadOutput_ && device_) onOutputChanged();
        hadOutput_ |= device_ != nullptr;
        // nextLook_ is 0 only until the first result, so this is logged once at most. Until there
        // has been an output the next try comes after 10 seconds, later after 1.
        if (!hadOutput_ && nextLook_ == 0) PlatformLog(LogLevel::Warning, "There is no sound device yet");
        nextLook_ = now + (hadOutput_ ? 1 : 10);
    }
    if (!open_ || now < nextLook_) return;
    nextLook_ = now + 1;
    if (!device_ || !device_->IsConnected()) Reopen();
}
