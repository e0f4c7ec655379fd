/*
 * Moves a sequence along its line of time and shows the pose for each moment. In a frame the
 * player finds how far it may go, calls the signals on the way, settles the new time and then
 * evaluates the asset, which hands the time to the enabled tracks on its object. An animation
 * track turns it into a state and a moment for its animator.
 */
#include "runtime/animate/SequencePlayer.h"

#include "runtime/animate/Animator.h"
#include "runtime/object/Describe.h"
#include "runtime/object/World.h"

// Empty means no fault. Evaluate takes the last clip that has begun and Length the end of the last
// one, so both need the order. Names are checked only when there is an animator.
static std::string_view TrackFault(const AnimationTrack& track) {
    if (!std::ranges::is_sorted(track.clips, {}, &SequenceClip::start)) return "its clips are not in order";
    for (const AnimationTrack::Clip& clip : track.clips)
        if (track.animator && !std::ranges::count(track.animator->states, clip.state, &Animator::State::name))
            return "a clip names a state that the animator lacks";
    return {};
}

static std::string_view AssetFault(const SequenceAsset& asset) {
    const bool isSorted = std::ranges::is_sorted(asset.signals, {}, &SequenceAsset::Signal::at);
    return isSorted ? "" : "its signals are not in order";
}

DESCRIBE(SequenceTrack, Component) {}
DESCRIBE(AnimationTrack, SequenceTrack) {
    FIELDS(animator);
    NOT_EMPTY(clips);
    type.Refuses<TrackFault>();
}
DESCRIBE(SequenceAsset, Component) {
    FIELDS(markers, signals, loopsBetweenMarkers);
    type.Refuses<AssetFault>();
}
DESCRIBE(SequencePlayer, Component) {
    FIELDS(playing, loop);
    MAY_BE_NONE(sequence);
    OPERATIONS(Play, Pause, SetTime);
}

// ---- Sequences ----

void AnimationTrack::Evaluate(float time) {
    if (!animator || clips.empty()) return;
    const Clip* clip = &clips[0];
    for (const Clip& each : clips)
        if (each.start <= time) clip = &each;
    animator->SetEnabled(false);
    // From the right moment at once: what the clip's start shows would be switched on and off.
    const int state = animator->StateIndex(clip->state);
    if (state < 0) return;
    // Before the first clip this is 0, after a clip's end its full length. Play wants state
    // lengths, not seconds: a clip from 2 with length 2, at time 2.5 in a state of two seconds,
    // gives 0.25.
    const float seconds = std::max(std::min(time - clip->start, clip->length), 0.0f);
    animator->Play(clip->state, 0, seconds / animator->states[state].length);
}

static void EachTrack(const Object& object, auto&& visit) {
    for (const auto& component : object.Components())
        if (component->IsEnabled() && component->Type().Is(TypeOf<SequenceTrack>()))
            visit(static_cast<SequenceTrack&>(*component));
}

std::vector<SequenceAsset::Marker> SequenceAsset::MarkersByTime() const {
    std::vector<Marker> sorted = markers;
    std::ranges::stable_sort(sorted, {}, &Marker::at);
    return sorted;
}

float SequenceAsset::Length() const {
    // Signals are in order, so the last is the latest; markers may lie in any order and are all
    // looked at.
    float length = signals.empty() ? 0 : signals.back().at;
    for (const Marker& marker : markers) length = std::max(length, marker.at);
    EachTrack(object, [&](SequenceTrack& track) { length = std::max(length, track.Length()); });
    return length;
}

void SequenceAsset::Evaluate(float time) {
    EachTrack(object, [&](SequenceTrack& track) { track.Evaluate(time); });
}

// ---- Playing ----

void SequencePlayer::SetSequence(Ref<SequenceAsset> next) {
    // Switching off an object that holds the player, or has it somewhere below, would stop the
    // player too.
    if (sequence && sequence != next && &sequence->object != &object && !object.IsBelow(sequence->object))
        sequence->object.SetActive(false);
    sequence = next;
    SetTime(0);
}

SequenceAsset* SequencePlayer::Asset() {
    if (!sequence) sequence = object.Get<SequenceAsset>();
    if (sequence) sequence->object.SetActive(true);
    return sequence.Get();
}

void SequencePlayer::Evaluate() {
    if (SequenceAsset* asset = Asset()) asset->Evaluate(float(time_));
}

// False once a signal has set the time or paused: the rest of the frame's way is not taken then. A signal at
// the very time of a jump is left out, or the one that ends a step would throw back whoever begins the next.
bool SequencePlayer::CallSignals(SequenceAsset& asset, double until) {
    const double from = time_;
    hasJumped_ = false;
    for (SequenceAsset::Signal& signal : asset.signals) {
        // The way goes from just after the old time up to and including the new one. Only from 0
        // does the start count as well, or a signal at 0 would never be called.
        if ((signal.at <= from && from > 0) || signal.at > until) continue;
        // A signal sees its own time, and a pause stays there.
        time_ = signal.at;
        signal.call.Invoke();
        if (hasJumped_ || !playing) return false;
    }
    return true;
}

void SequencePlayer::OnFrame() {
    SequenceAsset* asset = playing ? Asset() : nullptr;
    if (!asset) return;
    double begin = 0, end = asset->Length();
    if (asset->loopsBetweenMarkers)
        for (const SequenceAsset::Marker& marker : asset->markers) {
            if (marker.at <= time_) begin = std::max<double>(begin, marker.at);
            if (marker.at > time_) end = std::min<double>(end, marker.at);
        }
    const double next = time_ + TheWorld().clock.delta;
    // A clock that stands still calls nothing. What lies beyond the end is cut off: with an end of
    // 4, a step to 4.02 stops at 4, or goes back to the beginning without the 0.02.
    if (next > time_ && CallSignals(*asset, std::min(next, end))) {
        const bool loops = loop || asset->loopsBetweenMarkers;
        time_ = next < end ? next : loops ? begin : end;
        playing = next < end || loops;
    }
    Evaluate();
}
