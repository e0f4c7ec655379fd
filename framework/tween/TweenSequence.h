// Steps that follow each other as one tween of the engine, and ids under which tweens are found again.
//
//   TweenRef hop = TweenSequence(card).AppendMove(card, above, 0.2f).AppendInterval(0.1f).AppendCallback(flip);
//   Tweens::SetId(hop, cardId);
//   Tweens::Complete(cardId);
#pragma once

#include "framework/tween/RastelTween.h"

// It starts by itself, so append all in one breath. A step takes its start value when its turn comes.
class TweenSequence {
public:
    static const Curve& DefaultEase() { return CurvaAnimazione::Logaritmica(); }

    // It ends with its owner; without one it only ends by itself.
    explicit TweenSequence(Ref<Object> owner = Unowned());
    // An object that lives as long as the engine.
    static Object& Unowned() { return RastelTween::Instance().object; }

    TweenSequence& AppendInterval(float seconds) { return Append(seconds, {}, {}); }
    TweenSequence& AppendCallback(Callback<void()> call);
    TweenSequence& AppendValue(float from, float to, float seconds, Callback<void(float)> set,
                               const Curve& ease = DefaultEase());
    TweenSequence& AppendScale(Ref<Object> object, Vec3 to, float seconds, const Curve& ease = DefaultEase());
    // In the world.
    TweenSequence& AppendMove(Ref<Object> object, Vec3 to, float seconds, const Curve& ease = DefaultEase());

    float Duration() const { return tween_->tempo; }
    operator TweenRef() const { return tween_; }

private:
    struct Steps;
    TweenSequence& Append(float seconds, Curve ease, Callback<void(float)> show);

    TweenRef tween_;
    std::shared_ptr<Steps> steps_;
};

namespace Tweens {
// A number, or the component that a tween works for. Many tweens may share one.
struct Id {
    Id(int number) : number(number) {}
    Id(const Component& target) : target(&target) {}
    bool operator==(const Id& other) const {
        return number == other.number && target.Raw() == other.target.Raw() && target == other.target;
    }

    int number = 0;
    Ref<const Component> target;
};

// Gives the tween back.
TweenRef SetId(TweenRef tween, Id id);
// Those that have not ended, the oldest first.
std::vector<TweenRef> Find(Id id);
bool IsTweening(Id id);
// They stay where they are, and their SetOnComplete is not told.
void Kill(Id id);
// Jumps to the end, over a delay and a pause too, and tells SetOnComplete. Delayed calls are made.
void Complete(const TweenRef& tween);
void Complete(Id id);

// Penner's easing that shoots over the end and comes back.
inline Curve BackOut(float overshoot) { return {{{0, 0, overshoot + 3, overshoot + 3}, {1, 1, 0, 0}}}; }
} // namespace Tweens
