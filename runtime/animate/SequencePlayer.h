// Plays a sequence: clips on tracks along one line of time, with markers to jump to. Where an Animator
// decides what comes next, a sequence is told what time it is.
//
//   SequencePlayer: {loop: true}
//   SequenceAsset:
//     markers: [{at: 0, name: Roll}, {at: 2, name: Walk}]
//     signals: [{at: 1.5, call: Bell.Ring}]
//   AnimationTrack: {animator: Pawn, clips: [{state: Hop, start: 2, length: 3}]}
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/Event.h"

class Animator;

struct SequenceClip {
    float start = 0, length = 1; // seconds

    float End() const { return start + length; }
};

// Belongs to the SequenceAsset on its object.
class SequenceTrack : public Component {
public:
    virtual float Length() const = 0;
    // At any time, in any order.
    virtual void Evaluate(float time) = 0;
};

// Its clips are states of an animator, which then no longer runs by itself. A clip holds its last pose until
// the next one begins.
class AnimationTrack : public SequenceTrack {
public:
    struct Clip : SequenceClip {
        std::string state;
    };
    Ref<Animator> animator;
    std::vector<Clip> clips; // by time

    float Length() const override { return clips.empty() ? 0 : clips.back().End(); }
    void Evaluate(float time) override;
};
RECORD_FIELDS(AnimationTrack::Clip, start, length, state)

class SequenceAsset : public Component {
public:
    struct Marker {
        float at = 0;
        std::string name;
    };
    // Called when playing passes it; a jump calls none.
    struct Signal {
        float at = 0;
        Event<> call;
    };
    std::vector<Marker> markers;
    std::vector<Signal> signals;
    bool loopsBetweenMarkers = false; // at a marker, and at the end, it goes back to the marker before

    // Equal times keep their order.
    std::vector<Marker> MarkersByTime() const;
    // Until its last clip, marker or signal.
    virtual float Length() const;
    virtual void Evaluate(float time);
};
RECORD_FIELDS(SequenceAsset::Marker, at, name)
RECORD_FIELDS(SequenceAsset::Signal, at, call)

// It switches on the object of the sequence that it plays, so those to choose from can lie switched off.
class SequencePlayer : public Component {
public:
    Ref<SequenceAsset> sequence; // none: the one on its own object
    bool playing = true;
    bool loop = false; // otherwise it pauses at the end

    // From its beginning. The last one's object is switched off, unless the player lies in it.
    void SetSequence(Ref<SequenceAsset> next);
    SequenceAsset* Asset();

    // In scaled seconds. A new time shows at the next Evaluate, which every frame of playing has.
    double Time() const { return time_; }
    void SetTime(double time) {
        time_ = time;
        hasJumped_ = true;
    }
    void Evaluate();
    void Play() { playing = true; }
    void Pause() { playing = false; }

    void OnStarted() override { Evaluate(); }
    void OnFrame() override;

private:
    bool CallSignals(SequenceAsset& asset, double until);

    double time_ = 0;
    bool hasJumped_ = false;
};
