/*
 * Each frame, OnFrame moves the state machine of every layer on and then poses the driven objects.
 * Prepare comes first: it binds tracks to entries of things_ and numbers_ by index and reads how
 * these rest. FollowSteps may enter another state, Advance moves the time and calls events, and
 * Evaluate clears the sums, lets Add put in the changes of each layer, and has Show write rest
 * plus change. Nothing builds on the pose shown before, so Evaluate can be repeated at the same
 * time with the same result.
 */
#include "runtime/animate/Animator.h"

#include "runtime/draw/SpriteRenderer.h"
#include "runtime/object/Describe.h"
#include "runtime/object/World.h"
#include "runtime/ui/Image.h"

// ---- What the content says ----

static constexpr std::string_view NEGATION = "not ";

// The parameter that a condition asks, and the answer that it wants.
static std::pair<std::string_view, bool> Condition(std::string_view text) {
    // "not isWalking" gives {isWalking, false}, and "isWalking" gives {isWalking, true}. The view
    // points into the text, which must outlive it.
    const bool isNegated = text.starts_with(NEGATION);
    return {isNegated ? text.substr(NEGATION.size()) : text, !isNegated};
}

// Find and Add take an empty key list to mean that a track leaves the color alone.
Gradient Animator::Colorless() {
    Gradient none;
    none.keys.clear();
    return none;
}

// What a track's "Type.field" names on its object; nothing unless that is a float, an int or a bool.
static std::pair<Component*, const Field*> FieldOf(const Animator::Track& track) {
    // The last dot splits, so a type name may hold dots of its own.
    const std::size_t dot = track.field.rfind('.');
    if (!track.object || dot == std::string::npos) return {};
    for (const auto& component : track.object->Components()) {
        if (component->Type().name != track.field.substr(0, dot)) continue;
        const Field* field = component->Type().FindField(track.field.substr(dot + 1));
        // FindNumber and Show cast the value by its kind and know just these three, so other
        // fields are refused here.
        for (const FieldKind* kind : {&KindOf<float>(), &KindOf<int>(), &KindOf<bool>()})
            if (field && field->kind == kind) return {component.get(), field};
    }
    return {};
}

// Gives the first problem of the base layer, or else of the further layers in their order; an
// empty view means none.
static std::string_view Fault(const Animator& animator) {
    const auto isKnown = [&](const std::string& parameter) {
        return parameter.empty() || animator.parameters.contains(parameter);
    };
    const auto fault = [&](const std::vector<Animator::State>& states,
                           const std::vector<Animator::Step>& fromAny) -> std::string_view {
        // The target is looked for among the states of the same layer, as FollowSteps does it: a
        // step can't cross layers.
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
            for (const Animator::Track& track : state.tracks)
                if (!track.field.empty() && !FieldOf(track).first)
                    return "a track's field is no number or flag of its object; write it as Type.field";
            // TimeAfter divides by the length.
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

// "yes" becomes 1 and "no" 0, a trigger starts at 0, and anything else is read as a number.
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

// Playing changes the value alone; isTrigger stays as it was read.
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
    // The base layer is put in even without states, so a filled list means that this has run. A
    // second run would take posed values for resting ones.
    if (!playing_.empty()) return;
    // Each PlayingLayer refers to the vectors themselves, so `layers` must not grow or shrink from
    // here on.
    playing_.push_back({states, fromAny});
    for (Layer& layer : layers) playing_.push_back({layer.states, layer.fromAny});
    for (PlayingLayer& layer : playing_)
        for (State& state : layer.states)
            for (Track& track : state.tracks) Find(track);
}

Animator::PlayingLayer& Animator::Playing(int layer) {
    Prepare(); // it may be asked before its object was ever active
    // A number out of range throws, also the -1 that LayerIndex gives for an unknown name.
    return playing_.at(layer);
}

const Animator::State& Animator::Current(int layer) {
    const PlayingLayer& playing = Playing(layer);
    return playing.states.at(playing.current);
}

int Animator::LayerIndex(std::string_view name) const {
    if (name == "Base Layer") return 0;
    // The base layer is 0, so layers[0] plays as 1.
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
    // Enter has set the time to 0, so this comes after it. An event exactly at `from` is still
    // called in the next frame, unless a step leads away first.
    Playing(layer).time = from;
    Evaluate();
    return true;
}

bool Animator::CrossFade(std::string_view state, float seconds, int layer) {
    const int index = StateIndex(state, layer);
    if (index < 0) return false;
    Enter(Playing(layer), index, seconds);
    Evaluate();
    return true;
}

void Animator::Enter(PlayingLayer& layer, int state, float seconds) {
    // Without a fade there is no last state, which keeps Evaluate from dividing by a fadeSeconds
    // of 0. If a fade was running, its older state drops out at once, and the current one fades
    // out from where its time stands.
    layer.last = seconds > 0 ? layer.current : -1;
    layer.lastTime = layer.time;
    layer.current = state;
    layer.time = layer.faded = 0;
    layer.fadeSeconds = seconds;
    // Advance also reads this to notice that an event has entered a state.
    layer.hasBegun = false;
}

// A cross-fade is not cut short by the next one, only by Play and CrossFade.
void Animator::FollowSteps(PlayingLayer& layer) {
    if (layer.last >= 0) return;
    const auto follow = [&](const std::vector<Step>& steps) {
        // The first step that is allowed wins, and at most one is followed in a frame.
        for (const Step& step : steps) {
            if (!Allows(step, layer)) continue;
            for (const std::string& condition : step.when) {
                // Allows has found every parameter of this step, so the lookup can't fail.
                Parameter& parameter = parameters.find(Condition(condition).first)->second;
                // Only a followed step uses up its triggers. A Jump set during a cross-fade
                // therefore waits and is followed after it.
                if (parameter.isTrigger) parameter.value = 0;
            }
            const auto to = std::find_if(layer.states.begin(), layer.states.end(),
                                         [&](const State& state) { return state.name == step.to; });
            if (to != layer.states.end()) Enter(layer, int(to - layer.states.begin()), step.duration);
            return true;
        }
        return false;
    };
    // Steps from any state go first. One may lead to the state that plays already, which then
    // starts over.
    if (!follow(layer.fromAny)) follow(layer.states[layer.current].next);
}

bool Animator::Allows(const Step& step, const PlayingLayer& layer) const {
    // Without conditions a step waits for one full round: a Leap of 0.4 seconds goes on to Rest
    // after these. With conditions the time doesn't count, so the step can be followed at any
    // moment of the state.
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
    for (PlayingLayer& layer : playing_) {
        if (layer.states.empty()) continue;
        // Steps are looked at before the time moves, so a state that has just run to its end is
        // still shown there for one frame before an unconditional step leaves it.
        FollowSteps(layer);
        Advance(layer, seconds);
    }
    Evaluate();
}

void Animator::Evaluate() {
    for (Thing& thing : things_) thing.pose = {};
    for (Number& number : numbers_) number.change = 0;
    const auto add = [this](const State& state, float time, float part) {
        // A state with a timeParameter reads it again here, so that a new number shows in the next
        // Evaluate without an Advance between.
        Add(state, state.timeParameter.empty() ? time : TimeAfter(state, time, 0), part);
    };
    for (const PlayingLayer& layer : playing_) {
        if (layer.states.empty()) continue;
        // When 0.05 of 0.2 seconds have faded, the new state counts 0.25 and the last one 0.75.
        // The two parts of a layer make 1, but layers are not weighed against each other.
        const float part = layer.last < 0 ? 1 : layer.faded / layer.fadeSeconds;
        if (layer.last >= 0) add(layer.states[layer.last], layer.lastTime, 1 - part);
        add(layer.states[layer.current], layer.time, part);
    }
    for (const Thing& thing : things_)
        if (thing.object) Show(thing);
    for (const Number& number : numbers_)
        if (number.component) Show(number);
}

float Animator::TimeAfter(const State& state, float time, float seconds) const {
    const auto number = [&](const std::string& name, float otherwise) {
        const auto parameter = parameters.find(name);
        return parameter == parameters.end() ? otherwise : parameter->second.value;
    };
    // The parameter is the time itself, so seconds and speeds don't matter. If it is missing, the
    // time stays as it is.
    if (!state.timeParameter.empty()) return number(state.timeParameter, time);
    if (state.length <= 0) return 1;
    // Time counts rounds and not seconds: with length 0.6 and a Pace of 2, 0.15 seconds add 0.15 *
    // 2 / 0.6 = 0.5. Without a speedParameter the factor is 1.
    return time + seconds * state.speed * number(state.speedParameter, 1) / state.length;
}

void Animator::Advance(PlayingLayer& layer, float seconds) {
    State& state = layer.states[layer.current];
    const float before = layer.time;
    layer.time = TimeAfter(state, before, seconds);
    if (layer.last >= 0) {
        layer.lastTime = TimeAfter(layer.states[layer.last], layer.lastTime, seconds);
        // A negative speed runs the states backward, but the fade still has to come to its end.
        layer.faded += std::abs(seconds);
        if (layer.faded >= layer.fadeSeconds) layer.last = -1;
    }
    const bool isFirst = !std::exchange(layer.hasBegun, true);
    // Kept apart from layer.time, which an event may change while the others are still to be
    // checked.
    const float after = layer.time;
    for (std::size_t i = 0; i < state.events.size(); ++i) {
        // How often the moment had come before and has come now: once a round, or once at all.
        const auto passes = [&](float time) {
            // For a moment at 0.9, time 0.8 gives 0, 1 gives 1 and 1.95 gives 2. Without a loop it
            // stays at 1 from then on.
            const float rounds = std::floor(time - state.events[i].at) + 1;
            return state.loop ? rounds : std::clamp(rounds, 0.0f, 1.0f);
        };
        // The count at the very start already includes a moment that lies there, so the comparison
        // alone would miss it.
        const bool isAtStart = isFirst && before == state.events[i].at;
        // A frame that spans several rounds calls the event once. When time runs backward the
        // count falls, and nothing is called.
        if (passes(after) <= passes(before) && !isAtStart) continue;
        state.events[i].call.Invoke();
        // Only Enter clears hasBegun after it was set above. The remaining events belong to the
        // state that was left, so they are dropped.
        if (!layer.hasBegun) return; // it has led to another state, or back to the start
    }
}

// ---- Poses ----

static Color* ColorOf(const Object& object) {
    // things_ keeps this pointer into the component for later frames, so the component has to stay
    // on its object while the animator plays.
    if (auto graphic = object.Get<Graphic>()) return &graphic->color;
    auto renderer = object.Get<Renderer>();
    return renderer ? renderer->OwnColor() : nullptr;
}

static float* AlphaOf(const Object& object) {
    // Without a CanvasGroup, alpha is part of the same Color that a color track writes; Show has
    // to mind the order.
    if (auto group = object.Get<CanvasGroup>()) return &group->alpha;
    Color* color = ColorOf(object);
    return color ? &color->a : nullptr;
}

static PictureRef* PictureOf(const Object& object) {
    if (auto image = object.Get<Image>()) return &image->picture;
    auto sprite = object.Get<SpriteRenderer>();
    return sprite ? &sprite->picture : nullptr;
}

// An element counts from its resting place.
static Vec3 PlaceOf(const Object& object) {
    const auto element = object.Get<Element>();
    return element ? Vec3(element->Offset(), object.LocalPosition().z) : object.LocalPosition();
}

void Animator::Find(Track& track) {
    track.thing = track.number = -1; // a copy brings those of its model
    if (!track.object) return;
    const Object& object = *track.object;
    // Tracks of different states and layers share one Thing per object, so that their changes meet
    // in one pose.
    auto known = std::find_if(things_.begin(), things_.end(),
                              [&](const Thing& thing) { return thing.object == track.object; });
    if (known == things_.end()) {
        Thing thing;
        thing.object = track.object;
        thing.place = PlaceOf(object);
        thing.euler = object.LocalEuler();
        thing.scale = object.LocalScale();
        thing.isActiveAtRest = object.IsActiveSelf();
        known = things_.insert(known, thing);
    }
    // An index stays right when things_ grows and moves its entries; a pointer would not.
    track.thing = int(known - things_.begin());
    // One curve in one state is enough for a side to count as driven. In states without such a
    // curve, Show then puts it back to rest.
    known->movesX |= !track.x.IsEmpty();
    known->movesY |= !track.y.IsEmpty();
    known->movesZ |= !track.z.IsEmpty();
    known->turns |= !track.turn.IsEmpty() || !track.turnX.IsEmpty() || !track.turnY.IsEmpty();
    known->scales |= !track.scale.IsEmpty() || !track.scaleX.IsEmpty() || !track.scaleY.IsEmpty();
    known->switches |= !track.active.IsEmpty();
    if (!track.alpha.IsEmpty()) known->alpha = AlphaOf(object);
    // Read again for each later track of the object, with the same result, since nothing is posed
    // before Prepare is done.
    if (known->alpha) known->restingAlpha = *known->alpha;
    if (!track.color.keys.empty()) known->color = ColorOf(object);
    if (known->color) known->restingColor = *known->color;
    if (!track.pictures.empty()) known->picture = PictureOf(object);
    if (known->picture) known->restingPicture = *known->picture;
    FindNumber(track);
}

void Animator::FindNumber(Track& track) {
    const auto [component, field] = FieldOf(track);
    if (!component) return;
    void* value = field->in(*component);
    // Fields are told apart by their address, so tracks on the same field share one entry and one
    // resting value.
    const auto known = std::ranges::find(numbers_, value, &Number::value);
    // For a new field this is the end of the list, where push_back puts it below.
    track.number = int(known - numbers_.begin());
    if (known != numbers_.end()) return;
    // Kept as a float whatever the kind, so that flags and whole numbers can be blended too; a
    // flag that is on rests at 1.
    const float rest = field->kind == &KindOf<float>() ? *static_cast<float*>(value)
                       : field->kind == &KindOf<int>() ? float(*static_cast<int*>(value))
                                                       : float(*static_cast<bool*>(value));
    numbers_.push_back({component, field->kind, value, rest});
}

void Animator::Add(const State& state, float time, float part) {
    // In a loop 2.25 shows 0.25. Exactly 1 stays 1, so that a timeParameter can ask for the end of
    // a loop. Without a loop the state stays at its last moment.
    const float moment = state.loop && time != 1 ? time - std::floor(time) : Clamp01(time);
    const auto factor = [&](const Curve& curve) { return curve.IsEmpty() ? 1 : curve.At(moment); };
    for (const Track& track : state.tracks) {
        if (track.thing < 0) continue;
        Thing& thing = things_[track.thing];
        Pose& pose = thing.pose;
        pose.way += Vec3(track.x.At(moment), track.y.At(moment), track.z.At(moment)) * part;
        pose.turn += Vec3(track.turnX.At(moment), track.turnY.At(moment), track.turn.At(moment)) * part;
        const float scale = factor(track.scale);
        // Summed as the distance from 1: a scale of 1.2 with a scaleY of 0.5 makes 0.6, which adds
        // -0.4, or -0.2 halfway through a fade. Two layers at 1.1 give 1.2, not 1.21.
        pose.scale += (Vec2(factor(track.scaleX), factor(track.scaleY)) * scale - Vec2(1, 1)) * part;
        pose.alpha += (factor(track.alpha) - 1) * part;
        if (!track.color.keys.empty())
            pose.colorChange = pose.colorChange + (track.color.At(moment) - thing.restingColor) * part;
        // The curve names the value itself, so its distance from rest is added: a field that rests
        // at 2 with a curve at 6 gets 4, or 2 halfway through a fade.
        if (track.number >= 0)
            numbers_[track.number].change += (track.value.At(moment) - numbers_[track.number].rest) * part;
        // At exactly half both states pass, and the new one wins because it is added later. In the
        // same way, a later layer overrides an earlier one here.
        if (part < 0.5f) continue; // what can't be blended changes in the middle of a cross-fade
        // Of four pictures, moment 0.6 takes int(2.4) = 2, the third. Moment 1 would give 4, one
        // past the end, hence the limit.
        if (const std::size_t count = track.pictures.size(); count > 0)
            pose.picture = &track.pictures[std::min(std::size_t(moment * float(count)), count - 1)];
        if (!track.active.IsEmpty()) pose.active = track.active.At(moment) >= 0.5f;
    }
}

void Animator::Show(const Thing& thing) {
    Object& object = *thing.object;
    const Pose& pose = thing.pose;
    if (thing.movesX || thing.movesY || thing.movesZ) {
        const Vec3 now = PlaceOf(object), posed = thing.place + pose.way;
        // A side that is not driven is written back as it stands now, and not at rest, so that
        // other code can move it.
        const Vec3 place(thing.movesX ? posed.x : now.x, thing.movesY ? posed.y : now.y,
                         thing.movesZ ? posed.z : now.z);
        auto element = object.Get<Element>();
        // An element gets its x and y through the offset; only z goes into the local position.
        object.SetLocalPosition(element ? Vec3(object.LocalPosition().xy(), place.z) : place);
        if (element) element->SetOffset(place.xy());
    }
    if (thing.turns) object.SetLocalEuler(thing.euler + pose.turn);
    if (thing.scales) object.SetLocalScale(thing.scale * Vec3(pose.scale, 1));
    // Alpha may lie inside the color. It goes back to rest first, or the factor would pile up
    // frame after frame; a driven color then overwrites it, and the factor comes last. A color
    // with alpha 0.8 and a factor of 0.5 thus give 0.4.
    if (thing.alpha) *thing.alpha = thing.restingAlpha;
    if (thing.color) *thing.color = thing.restingColor + pose.colorChange;
    if (thing.alpha) *thing.alpha *= Clamp01(pose.alpha);
    if (thing.picture) *thing.picture = pose.picture ? *pose.picture : thing.restingPicture;
    // Unset when no state with at least half the weight has an `active` curve for this object.
    if (thing.switches) object.SetActive(pose.active.value_or(thing.isActiveAtRest));
}

void Animator::Show(const Number& number) {
    // Whole numbers are rounded to the nearest, so 2.6 shows as 3. A flag that fades from no to
    // yes turns at the middle.
    const float value = number.rest + number.change;
    if (number.kind == &KindOf<float>())
        *static_cast<float*>(number.value) = value;
    else if (number.kind == &KindOf<int>())
        *static_cast<int*>(number.value) = int(std::lround(value));
    else
        *static_cast<bool*>(number.value) = value >= 0.5f;
}
