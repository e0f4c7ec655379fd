/*
 * Plays a list of steps through a single tween whose value runs from 0 to 1 over the summed
 * durations. Each append puts a step at the present end and lengthens the tween; on every update,
 * Show turns the value back into seconds and runs the steps that are due. The second half keeps a
 * list of tweens by id for each world, to find, cancel or finish them later.
 */
#include "framework/tween/TweenSequence.h"

// ---- Sequences ----

struct TweenSequence::Steps {
    struct Step {
        float start, seconds;
        Curve ease;
        Callback<void(float)> show;
    };

    // A long frame passes several steps, and each of them reaches its end.
    void Show(float part) {
        const float time = part * tween->tempo;
        while (next < list.size() && RastelTween::IsTweening(TweenRef(tween))) {
            const Step& step = list[next];
            // Steps of 0.2, 0 and 0.3 seconds start at 0, 0.2 and 0.2. At 0.3 the first two are
            // finished and the third shows a third of its way. At part 1 all the rest finish,
            // whatever the rounding. A step of no length never gets to the division.
            if (part < 1 && time < step.start + step.seconds)
                return step.show(step.ease.At((time - step.start) / step.seconds));
            ++next; // first, as the step may complete the sequence
            step.show(step.ease.At(1));
        }
    }

    // A plain pointer, because a TweenRef would close a circle: the tween's callback holds the
    // steps, and they would hold the tween, so neither would ever be released.
    Tween* tween; // which holds the steps
    std::vector<Step> list;
    std::size_t next = 0;
};

TweenSequence::TweenSequence(Ref<Object> owner)
    : tween_(RastelTween::Valore(owner, 0.0f, 1.0f, 0)),
      steps_(std::make_shared<Steps>()) {
    steps_->tween = tween_.Get();
    // The callback shares the steps, so they outlive a TweenSequence that was only a temporary.
    tween_->SetOnUpdate([steps = steps_](float part) { steps->Show(part); });
}

TweenSequence& TweenSequence::Append(float seconds, Curve ease, Callback<void(float)> show) {
    seconds = std::max(seconds, 0.0f);
    // The duration so far is the start of the new step, so it must be read before it grows.
    steps_->list.push_back({tween_->tempo, seconds, std::move(ease), std::move(show)});
    tween_->tempo += seconds;
    return *this;
}

TweenSequence& TweenSequence::AppendCallback(Callback<void()> call) {
    return Append(0, {}, [call](float) { call(); });
}

TweenSequence& TweenSequence::AppendValue(float from, float to, float seconds, Callback<void(float)> set,
                                          const Curve& ease) {
    return Append(seconds, ease, [=](float part) { set(std::lerp(from, to, part)); });
}

static Callback<void(float)> Towards(Ref<Object> object, Vec3 to, Vec3 (Object::*get)() const,
                                     void (Object::*set)(Vec3)) {
    return [=, from = std::optional<Vec3>()](float part) mutable {
        if (!object) return;
        // Read on the first call and then kept, so the step begins where earlier steps left the
        // object.
        if (!from) from = (*object.*get)();
        (*object.*set)(part == 1 ? to : Lerp(*from, to, part));
    };
}

TweenSequence& TweenSequence::AppendScale(Ref<Object> object, Vec3 to, float seconds, const Curve& ease) {
    return Append(seconds, ease, Towards(object, to, &Object::LocalScale, &Object::SetLocalScale));
}

TweenSequence& TweenSequence::AppendMove(Ref<Object> object, Vec3 to, float seconds, const Curve& ease) {
    return Append(seconds, ease, Towards(object, to, &Object::Position, &Object::SetPosition));
}

// ---- Ids ----

namespace Tweens {
namespace {
// Holding the tween keeps it from being used again, so an id cannot come to mean another
// animation.
struct Named {
    TweenRef tween;
    Id id;

    bool HasEnded() const { return !RastelTween::IsTweening(tween) || tween->prontoPerEssereEliminato; }
};
PerWorld<std::vector<Named>> named;
} // namespace

TweenRef SetId(TweenRef tween, Id id) {
    // Ended tweens are let go here, and stay held until the next SetId.
    std::erase_if(*named, [](const Named& each) { return each.HasEnded(); });
    named->push_back({tween, id});
    return tween;
}

std::vector<TweenRef> Find(Id id) {
    std::vector<TweenRef> found;
    for (const Named& each : *named)
        if (each.id == id && !each.HasEnded()) found.push_back(each.tween);
    return found;
}

bool IsTweening(Id id) {
    return std::ranges::any_of(*named, [&](const Named& each) { return each.id == id && !each.HasEnded(); });
}

void Kill(Id id) {
    // Goes through the copy that Find returns, since SetOnCancel may call SetId and change the
    // list.
    for (const TweenRef& tween : Find(id)) tween->Cancella();
}

void Complete(const TweenRef& tween) {
    if (!RastelTween::IsTweening(tween)) return;
    tween->Riprendi();
    tween->delayTrascorso = tween->delay;
    tween->percentualeProgresso = 1;
    // Update adds its step to a progress of 1, cuts it back to 1 and sets completato, which sends
    // the second Update to Completato. A delayed call does both in the first, and the second
    // returns at once.
    if (!tween->completato) tween->Update(); // shows the end
    tween->Update();                         // tells of it
}

void Complete(Id id) {
    for (const TweenRef& tween : Find(id)) Complete(tween);
}
} // namespace Tweens
