// Keyframe animation of what is below its object, as a state machine: a frog that rests, leaps and
// lands, a scene that shows how a game goes.
//
//   Animator:
//     parameters: {isWalking: no, Jump: trigger, Pace: 1}
//     states:
//     - {name: Rest, length: 2, tracks: [{object: '@/Body', scaleY: [[0, 1], [0.5, 0.95], [1, 1]]}],
//        next: [{to: Walk, when: [isWalking], duration: 0.2}]}
//     - {name: Walk, length: 0.6, speedParameter: Pace, tracks: [...],
//        next: [{to: Rest, when: [not isWalking]}]}
//     - {name: Leap, length: 0.4, loop: false, tracks: [...], events: [{at: 0.9, call: Frog.Land}],
//        next: [{to: Rest}]}
//     fromAny: [{to: Leap, when: [Jump]}]
//
//   animator->SetTrigger("Jump");
//
// The first state plays from the start. Curves and moments run from 0 to 1, whatever the length. They say how
// far things are from how they rest in the template; what several layers say adds up.
#pragma once

#include "runtime/draw/Gradient.h"
#include "runtime/draw/Pictures.h"
#include "runtime/math/Curve.h"
#include "runtime/object/Component.h"
#include "runtime/object/Event.h"

class Animator : public Component {
    static Gradient Colorless();

public:
    // What one thing does. Without a curve, that side of it stays at rest.
    struct Track {
        Ref<Object> object;
        Curve x, y, z;
        Curve turn, turnX, turnY;           // in degrees; `turn` is about z
        Curve scale, scaleX, scaleY, alpha; // multiply what it has at rest
        // These take the place of what it has at rest.
        Gradient color = Colorless();
        std::vector<PictureRef> pictures; // one after the other, each for as long
        Curve active;                     // switched on from 0.5
        std::string field;                // a number or flag of a component: "ShapeRenderer.amount"
        Curve value;                      // of that field

        int thing = -1, number = -1; // its places in the animator's lists
    };
    // A number, a flag (0 is "no"), or a trigger, which falls back to "no" once a step has followed it.
    struct Parameter {
        float value = 0;
        bool isTrigger = false;
    };
    struct Moment {
        float at = 0;
        Event<> call;
    };
    // A transition to another state: once the parameters say so, or else when the state has run to its end.
    struct Step {
        std::string to;
        std::vector<std::string> when; // "isWalking", "not isWalking"
        float duration = 0;            // of the cross-fade in seconds
    };
    struct State {
        std::string name;
        float length = 1; // seconds
        bool loop = true;
        float speed = 1;
        std::string speedParameter; // multiplies the speed
        std::string timeParameter;  // the state does not run, but shows the moment that this one says
        std::vector<Track> tracks;
        std::vector<Moment> events;
        std::vector<Step> next;
    };
    struct Layer {
        std::string name;
        std::vector<State> states;
        std::vector<Step> fromAny; // looked at before the state's own
    };

    // Those of the "Base Layer"; further layers play beside it.
    std::vector<State> states;
    std::vector<Step> fromAny;
    std::vector<Layer> layers;
    std::map<std::string, Parameter, std::less<>> parameters; // with their first values
    float speed = 1;
    bool unscaledTime = false; // goes on while the game stands still

    void SetNumber(std::string_view parameter, float value);
    void SetFlag(std::string_view parameter, bool value) { SetNumber(parameter, value); }
    void SetTrigger(const std::string& parameter) { SetNumber(parameter, 1); }
    void ResetTrigger(const std::string& parameter) { SetNumber(parameter, 0); }

    // From a moment between 0 and 1, or with a cross-fade of some seconds. False when there is no such state.
    bool Play(std::string_view state, int layer = 0, float from = 0);
    bool CrossFade(std::string_view state, float seconds, int layer = 0);

    // The state that plays or fades in. Its time is 1 after one round, 2 after two.
    const State& Current(int layer = 0);
    float Time(int layer = 0) { return Playing(layer).time; }
    void SetTime(float time, int layer = 0) { Playing(layer).time = time; }

    // Shows the present moment now, as every frame does.
    void Evaluate();

    // -1 for none.
    int LayerIndex(std::string_view name) const;
    int StateIndex(std::string_view state, int layer = 0);

    void OnCreated() override { Prepare(); }
    // Nothing is drawn before its first pose.
    void OnEnabled() override { Evaluate(); }
    void OnFrame() override;

private:
    struct PlayingLayer {
        std::vector<State>& states;
        const std::vector<Step>& fromAny;
        int current = 0, last = -1; // `last` fades out, if any
        float time = 0, lastTime = 0;
        float fadeSeconds = 0, faded = 0;
        bool hasBegun = false; // a moment at 0 belongs to the first frame
    };
    struct Pose {
        Vec3 way, turn;
        Vec2 scale{1, 1};
        float alpha = 1;
        Color colorChange{0, 0, 0, 0};
        const PictureRef* picture = nullptr;
        std::optional<bool> active;
    };
    struct Thing {
        Ref<Object> object;
        // What no track names is left to others.
        bool movesX = false, movesY = false, movesZ = false, turns = false, scales = false, switches = false;
        float* alpha = nullptr;
        Color* color = nullptr;
        PictureRef* picture = nullptr;
        // At rest.
        Vec3 place, euler, scale;
        float restingAlpha = 1;
        Color restingColor;
        PictureRef restingPicture;
        bool isActiveAtRest = true;
        Pose pose;
    };
    // A described field that tracks drive: a float, an int or a bool.
    struct Number {
        Ref<Component> component;
        const FieldKind* kind = nullptr;
        void* value = nullptr;
        float rest = 0, change = 0;
    };

    void Prepare();
    PlayingLayer& Playing(int layer);
    void Find(Track& track);
    void FindNumber(Track& track);
    static void Enter(PlayingLayer& layer, int state, float seconds);
    void FollowSteps(PlayingLayer& layer);
    bool Allows(const Step& step, const PlayingLayer& layer) const;
    void Advance(PlayingLayer& layer, float seconds);
    float TimeAfter(const State& state, float time, float seconds) const;
    void Add(const State& state, float time, float part);
    static void Show(const Thing& thing);
    static void Show(const Number& number);

    std::vector<PlayingLayer> playing_;
    std::vector<Thing> things_;
    std::vector<Number> numbers_;
};
FIELD_CODEC(Animator::Parameter)
RECORD_FIELDS(Animator::Track, object, x, y, z, turn, turnX, turnY, scale, scaleX, scaleY, alpha, color,
              pictures, active, field, value)
RECORD_FIELDS(Animator::Moment, at, call)
RECORD_FIELDS(Animator::Step, to, when, duration)
RECORD_FIELDS(Animator::State, name, length, loop, speed, speedParameter, timeParameter, tracks, events, next)
RECORD_FIELDS(Animator::Layer, name, states, fromAny)
