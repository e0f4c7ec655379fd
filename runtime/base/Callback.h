// A delegate: a call that can be kept, compared and removed again. Two callbacks are equal when they call the
// same operation of the same receiver, or are copies of one lambda.
//
//   Callback<void(int)> a(this, &Board::Press), b = [this](int cell) { Press(cell); };
//
// A receiver that is an object or component is looked at first: once it is forgotten the call does nothing.
#pragma once

#include "runtime/object/Ref.h"

#include <cstddef>
#include <cstring>
#include <memory>
#include <new>
#include <utility>

template <class Signature> class Callback;

template <class R, class... Args> class Callback<R(Args...)> {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template <class T, class Base> Callback(T* receiver, R (Base::*operation)(Args...)) {
        Keep(Member<T, R (Base::*)(Args...)>(receiver, operation));
    }
    template <class T, class Base> Callback(T* receiver, R (Base::*operation)(Args...) const) {
        Keep(Member<T, R (Base::*)(Args...) const>(receiver, operation));
    }
    template <class F>
        requires(!std::is_same_v<std::remove_cvref_t<F>, Callback> && std::is_invocable_r_v<R, F&, Args...>)
    Callback(F&& function) {
        Keep(std::decay_t<F>(std::forward<F>(function)));
    }

    Callback(const Callback& other) : kind_(other.kind_) {
        if (kind_) kind_->copy(buffer_, other.buffer_);
    }
    Callback(Callback&& other) noexcept : Callback(std::as_const(other)) { other.Clear(); }
    Callback& operator=(const Callback& other) {
        if (this == &other) return *this;
        Clear();
        kind_ = other.kind_;
        if (kind_) kind_->copy(buffer_, other.buffer_);
        return *this;
    }
    ~Callback() { Clear(); }

    explicit operator bool() const { return kind_; }
    R operator()(Args... args) const {
        // Calling none does nothing, so that an optional callback needs no null check.
        if (!kind_) return R();
        return kind_->call(buffer_, std::forward<Args>(args)...);
    }
    bool operator==(const Callback& other) const {
        return kind_ == other.kind_ && (!kind_ || kind_->equal(buffer_, other.buffer_));
    }

private:
    struct Kind {
        R (*call)(const std::byte*, Args...);
        void (*copy)(std::byte* to, const std::byte* from);
        void (*destroy)(std::byte*);
        bool (*equal)(const std::byte*, const std::byte*);
    };

    template <class T, class Operation> struct Member {
        static constexpr bool checked = std::is_base_of_v<Referable, T>;

        std::conditional_t<checked, Ref<T>, T*> receiver;
        Operation operation;

        Member(T* receiver, Operation operation) : receiver(receiver), operation(operation) {}
        R operator()(Args... args) const {
            if constexpr (checked) {
                if (!receiver.IsHeld()) return R();
                return (receiver.Raw()->*operation)(std::forward<Args>(args)...);
            } else {
                return (receiver->*operation)(std::forward<Args>(args)...);
            }
        }
        bool operator==(const Member& other) const {
            if constexpr (checked)
                return receiver.Raw() == other.receiver.Raw() && operation == other.operation;
            else
                return receiver == other.receiver && operation == other.operation;
        }
    };

    // What is too large to lie inside, or holds more than bytes can compare, is equal to its own copies.
    template <class F> struct Shared {
        std::shared_ptr<F> function;
        R operator()(Args... args) const { return (*function)(std::forward<Args>(args)...); }
        bool operator==(const Shared&) const = default;
    };

    template <class F> void Keep(F function) {
        constexpr bool fits = sizeof(F) <= sizeof buffer_ && alignof(F) <= alignof(std::max_align_t);
        constexpr bool hasEquals = requires { function == function; };
        if constexpr (fits && (hasEquals || std::is_trivially_copyable_v<F>)) {
            static constexpr Kind kind = {
                [](const std::byte* f, Args... args) -> R {
                    return (*const_cast<F*>(reinterpret_cast<const F*>(f)))(std::forward<Args>(args)...);
                },
                [](std::byte* to, const std::byte* from) { new (to) F(*reinterpret_cast<const F*>(from)); },
                [](std::byte* f) { reinterpret_cast<F*>(f)->~F(); },
                [](const std::byte* a, const std::byte* b) {
                    if constexpr (hasEquals)
                        return bool(*reinterpret_cast<const F*>(a) == *reinterpret_cast<const F*>(b));
                    else
                        return std::is_empty_v<F> || std::memcmp(a, b, sizeof(F)) == 0;
                }};
            new (buffer_) F(std::move(function));
            kind_ = &kind;
        } else {
            Keep(Shared<F>{std::make_shared<F>(std::move(function))});
        }
    }

    void Clear() {
        if (kind_) kind_->destroy(buffer_);
        kind_ = nullptr;
    }

    const Kind* kind_ = nullptr;
    alignas(std::max_align_t) std::byte buffer_[48] = {};
};
