// Checked weak references to objects and components.
//
// What is destroyed keeps its memory until the next clean-up between two games (World::ForgetDestroyed),
// since game code may still write a plain field of a piece it has just lost. So a reference has three states:
//   lives       true when asked, all works
//   destroyed   false when asked, the fields can still be used
//   forgotten   false when asked, using it throws DeadReference instead of touching lost memory
#pragma once

#include "runtime/base/TypeName.h"

#include <cstdint>
#include <stdexcept>
#include <type_traits>

struct DeadReference : std::logic_error {
    using std::logic_error::logic_error;
};

// With the type, one can tell which reference of a line it was.
[[noreturn]] void ThrowDeadReference(std::string_view type);

// The small record that outlives its target. Records are used again; the generation tells old from new.
struct Life {
    std::uint32_t generation = 0;
    bool alive = false;

    static Life* Begin();
    void End();
};

class Referable {
public:
    Referable() : life_(Life::Begin()) {}
    virtual ~Referable() { life_->End(); }
    Referable(const Referable&) = delete;
    Referable& operator=(const Referable&) = delete;

    // False from the call that destroys it on.
    bool IsAlive() const { return life_->alive; }
    Life* LifeRecord() const { return life_; }

protected:
    void MarkDestroyed() { life_->alive = false; }

private:
    Life* life_;
};

// What a look-up gives: as good as a bare pointer, only that using none throws instead of crashing.
template <class T> class Maybe {
public:
    Maybe(T* target) : target_(target) {}
    operator T*() const { return target_; }

    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!target_) ThrowDeadReference(TypeName<T>());
        return *target_;
    }

private:
    T* target_;
};

// Trivially copyable, so that it can be passed by value into routines and kept anywhere.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : target_(target) {
        if (!target) return;
        life_ = target->LifeRecord();
        generation_ = life_->generation;
    }
    Ref(T& target) : Ref(&target) {}
    template <class D>
        requires std::is_convertible_v<D*, T*>
    Ref(Maybe<D> found) : Ref(static_cast<T*>(found)) {}
    template <class D>
        requires std::is_convertible_v<D*, T*>
    Ref(const Ref<D>& other)
        : target_(other.IsHeld() ? other.Raw() : nullptr),
          life_(other.life_),
          generation_(other.generation_) {}

    explicit operator bool() const { return IsHeld() && life_->alive; }
    // The target, or none once it is destroyed.
    T* Get() const { return *this ? target_ : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!IsHeld()) ThrowDeadReference(TypeName<T>());
        return *target_;
    }

    // Destroyed targets compare equal to none, and to nothing else.
    bool operator==(const Ref& other) const { return Get() == other.Get(); }
    bool operator==(std::nullptr_t) const { return !*this; }

    bool IsHeld() const { return target_ && life_->generation == generation_; }
    // The bare address, for whoever has just asked IsHeld.
    T* Raw() const { return target_; }

private:
    template <class D> friend class Ref;

    T* target_ = nullptr;
    Life* life_ = nullptr;
    std::uint32_t generation_ = 0;
};
