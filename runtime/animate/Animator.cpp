#include "runtime/animate/Animator.h"

#include "runtime/draw/Renderer.h"
#include "runtime/object/Describe.h"
#include "runtime/object/World.h"
#include "runtime/ui/Graphic.h"

// ---- What the content says ----

static constexpr std::string_view negation = "not ";

// The parameter that a condition asks, and the answer that it wants.
static std::pair<std::string_view, bool> Condition(std::string_view text) {
    const bool isNegated = text.starts_with(negation);
    return {isNegated ? text.substr(negation.size()) : text, !isNegated};
}

static std::string_view Fault(const Animator& animator) {
    const auto isKnown = [&](const std::string& parameter) {
        return parameter.empty() || animator.parameters.contains(parameter);
    };
    const auto fault = [&](const std::vector<Animator::State>& states,
                           const std::vector<Animator::Step>& fromAny) -> std::string_view {
        const auto leadsOn = [&](const Animator::Step& step) {
            return std::any_of(states.begin(), states.end(),
                               [&](const Animator::State& state) { return state.name == step.to; });
        };
        const auto asksKnown = [&](const Animator::Step& step) {
            return std::all_of(step.when.begin(), step.when.end(), [&](const std::string& condition) {
                return animator.parameters.contains(Condition(condition).first);
            });
        };
        if (states.empty()) return "a layer without states has nothing to play";
        std::vector<Animator::Step> steps = fromAny;
        for (const Animator::State& state : states) {
            steps.insert(steps.end(), state.next.begin(), state.next.end());
            if (!isKnown(state.speedParameter) || !isKnown(state.timeParameter))
                return "a state asks for a parameter that 'parameters' does not name";
            if (state.length <= 0) return "a state needs a length above 0";
        }
        if (!std::all_of(steps.begin(), steps.end(), leadsOn)) return "a step leads to an unknown state";
        if (!std::all_of(steps.begin(), steps.end(), asksKnown))
            return "a step asks for a parameter that 'parameters' does not name";
        return {};
    };
    std::string_view found = fault(animator.states, animator.fromAny);
    for (const Animator::Layer& layer : animator.layers)
        if (found.empty()) found = fault(layer.states, layer.fromAny);
    return found;
}

DESCRIBE(Animator, Component) {
    FIELDS(states, fromAny, layers, parameters, speed, unscaledTime);
    OPERATIONS(SetTrigger, ResetTrigger);
    type.WarnsOf<Fault>();
}

void FieldCodec<Animator::Parameter>::Read(Animator::Parameter& parameter, const Node& node,
                                           ContentReader& reader) {
    parameter = {};
    if (node.IsText() && node.text == "trigger")
        parameter.isTrigger = true;
    else if (node.IsText() && (node.text == "yes" || node.text == "no"))
        parameter.value = node.text == "yes";
    else
        KindOf<float>().read(&parameter.value, node, reader);
}

void FieldCodec<Animator::Parameter>::Hash(const Animator::Parameter& parameter, StateHash& hash) {
    KindOf<float>().hash(&parameter.value, hash);
}

// ---- Parameters and states ----

void Animator::SetNumber(std::string_view parameter, float value) {
    const auto found = parameters.find(parameter);
    if (found == parameters.end())
        return PlatformLog(LogLevel::Warning,
                           object.Path() + ": the animator has no parameter " + std::string(parameter));
    found->second.value = value;
}

void Animator::Prepare() {
    if (!playing_.empty()) return;
    playing_.push_back({states, fromAny});
    for (Layer& layer : layers) playing_.push_back({layer.states, layer.fromAny});
    for (PlayingLayer& layer : playing_)
        for (State& state : layer.states)
            for (Track& track : state.tracks) Find(track);
}

Animator::PlayingLayer& Animator::Playing(int layer) {
    Prepare(); // it may be asked before its object was ever active
    return playing_.at(layer);
}

const Animator::State& Animator::Current(int layer) {
    const PlayingLayer& playing = Playing(layer);
    return playing.states.at(playing.current);
}

int Animator::LayerIndex(std::string_view name) const {
    if (name == "Base Layer") return 0;
    for (std::size_t i = 0; i < layers.size(); ++i)
        if (layers[i].name == name) return int(i) + 1;
    return -1;
}

int Animator::StateIndex(std::string_view state, int layer) {
    const std::vector<State>& all = Playing(layer).states;
    const auto found =
        std::find_if(all.begin(), all.end(), [&](const State& each) { return each.name == state; });
    return found == all.end() ? -1 : int(found - all.begin());
}

bool Animator::Play(std::string_view state, int layer, float from) {
    const int index = StateIndex(state, layer);
    if (index < 0) return false;
    Enter(Playing(layer), index, 0);
    Playing(layer).time = from;
    return true;
}

bool Animator::CrossFade(std::string_view state, float seconds, int layer) {
    const int index = StateIndex(state, layer);
    if (index >= 0) Enter(Playing(layer), index, seconds);
    return index >= 0;
}

void Animator::Enter(PlayingLayer& layer, int state, float seconds) {
    layer.last = seconds > 0 ? layer.current : -1;
    layer.lastTime = layer.time;
    layer.current = state;
    layer.time = layer.faded = 0;
    layer.fadeSeconds = seconds;
    layer.hasBegun = false;
}

// A cross-fade is not cut short by the next one, only by Play and CrossFade.
void Animator::FollowSteps(PlayingLayer& layer) {
    if (layer.last >= 0) return;
    const auto follow = [&](const std::vector<Step>& steps) {
        for (const Step& step : steps) {
            if (!Allows(step, layer)) continue;
            for (const std::string& condition : step.when) {
                Parameter& parameter = parameters.find(Condition(condition).first)->second;
                if (parameter.isTrigger) parameter.value = 0;
            }
            const auto to = std::find_if(layer.states.begin(), layer.states.end(),
                                         [&](const State& state) { return state.name == step.to; });
            if (to != layer.states.end()) Enter(layer, int(to - layer.states.begin()), step.duration);
            return true;
        }
        return false;
    };
    if (!follow(layer.fromAny)) follow(layer.states[layer.current].next);
}

bool Animator::Allows(const Step& step, const PlayingLayer& layer) const {
    if (step.when.empty()) return layer.time >= 1;
    return std::all_of(step.when.begin(), step.when.end(), [&](const std::string& condition) {
        const auto [name, wanted] = Condition(condition);
        const auto parameter = parameters.find(name);
        return parameter != parameters.end() && (parameter->second.value != 0) == wanted;
    });
}

// ---- Playing ----

void Animator::OnFrame() {
    const Clock& clock = TheWorld().clock;
    const float seconds = (unscaledTime ? clock.unscaledDelta : clock.delta) * speed;
    for (Thing& thing : things_) thing.pose = {};
    for (PlayingLayer& layer : playing_) {
        if (layer.states.empty()) continue;
        FollowSteps(layer);
        Advance(layer, seconds);
        const float part = layer.last < 0 ? 1 : layer.faded / layer.fadeSeconds;
        if (layer.last >= 0) Add(layer.states[layer.last], layer.lastTime, 1 - part);
        Add(layer.states[layer.current], layer.time, part);
    }
    for (const Thing& thing : things_)
        if (thing.object) Show(thing);
}

float Animator::TimeAfter(const State& state, float time, float seconds) const {
    const auto number = [&](const std::string& name, float otherwise) {
        const auto parameter = parameters.find(name);
        return parameter == parameters.end() ? otherwise : parameter->second.value;
    };
    if (!state.timeParameter.empty()) return number(state.timeParameter, time);
    if (state.length <= 0) return 1;
    return time + seconds * state.speed * number(state.speedParameter, 1) / state.length;
}

void Animator::Advance(PlayingLayer& layer, float seconds) {
    const State& state = layer.states[layer.current];
    const float before = layer.time;
    layer.time = TimeAfter(state, before, seconds);
    if (layer.last >= 0) {
        layer.lastTime = TimeAfter(layer.states[layer.last], layer.lastTime, seconds);
        layer.faded += std::abs(seconds);
        if (layer.faded >= layer.fadeSeconds) layer.last = -1;
    }
    const bool isFirst = !std::exchange(layer.hasBegun, true);
    const float after = layer.time;
    for (std::size_t i = 0; i < state.events.size(); ++i) {
        // How often the moment had come before and has come now: once a round, or once at all.
        const auto passes = [&](float time) {
            const float rounds = std::floor(time - state.events[i].at) + 1;
            return state.loops ? rounds : std::clamp(rounds, 0.0f, 1.0f);
        };
        const bool isAtStart = isFirst && before == state.events[i].at;
        if (passes(after) > passes(before) || isAtStart) layer.states[layer.current].events[i].call.Invoke();
    }
}

// ---- Poses ----

static float* AlphaOf(const Object& object) {
    if (auto* group = Has<CanvasGroup>(object)) return &group->alpha;
    if (auto* graphic = Has<Graphic>(object)) return &graphic->color.a;
    auto* renderer = Has<Renderer>(object);
    Color* color = renderer ? renderer->OwnColor() : nullptr;
    return color ? &color->a : nullptr;
}

void Animator::Find(Track& track) {
    if (!track.object) return;
    auto known = std::find_if(things_.begin(), things_.end(),
                              [&](const Thing& thing) { return thing.object == track.object; });
    if (known == things_.end()) {
        const Object& object = *track.object;
        auto* element = Has<Element>(object);
        Thing thing = {track.object};
        thing.place = element ? element->Offset() : object.LocalPosition().xy();
        thing.euler = object.LocalEuler();
        thing.scale = object.LocalScale();
        known = things_.insert(known, thing);
    }
    track.thing = int(known - things_.begin());
    known->moves |= !track.x.IsEmpty() || !track.y.IsEmpty();
    known->turns |= !track.turn.IsEmpty();
    known->scales |= !track.scale.IsEmpty() || !track.scaleX.IsEmpty() || !track.scaleY.IsEmpty();
    if (!track.alpha.IsEmpty() && !known->alpha) {
        known->alpha = AlphaOf(*track.object);
        if (known->alpha) known->restingAlpha = *known->alpha;
    }
}

void Animator::Add(const State& state, float time, float part) {
    const float moment = state.loops && time != 1 ? time - std::floor(time) : Clamp01(time);
    const auto factor = [&](const Curve& curve) { return curve.IsEmpty() ? 1 : curve.At(moment); };
    for (const Track& track : state.tracks) {
        if (track.thing < 0) continue;
        Pose& pose = things_[track.thing].pose;
        pose.way += Vec2(track.x.At(moment), track.y.At(moment)) * part;
        pose.turn += track.turn.At(moment) * part;
        const float scale = factor(track.scale);
        pose.scale += (Vec2(factor(track.scaleX), factor(track.scaleY)) * scale - Vec2(1, 1)) * part;
        pose.alpha += (factor(track.alpha) - 1) * part;
    }
}

void Animator::Show(const Thing& thing) {
    Object& object = *thing.object;
    const Pose& pose = thing.pose;
    if (thing.moves) {
        const Vec2 place = thing.place + pose.way;
        if (auto* element = Has<Element>(object))
            element->SetOffset(place);
        else
            object.SetLocalPosition({place, object.LocalPosition().z});
    }
    if (thing.turns) object.SetLocalEuler(thing.euler + Vec3(0, 0, pose.turn));
    if (thing.scales) object.SetLocalScale(thing.scale * Vec3(pose.scale, 1));
    if (thing.alpha) *thing.alpha = thing.restingAlpha * Clamp01(pose.alpha);
}
