// What the library takes as a sequence, and the lazy one that it gives.
#pragma once

#include <functional>
#include <iterator>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

namespace Ostrevan::HalvexShared {

template <class T>
concept Text = std::is_convertible_v<const T&, std::string_view> && !std::is_null_pointer_v<T>;
template <class T>
concept Sequence = std::ranges::range<const T> && !Text<T>;
template <class T>
concept Dictionary = Sequence<T> && requires { typename T::mapped_type; };
// A pointer, a Ref or an optional.
template <class T>
concept Nullable = !Text<T> && !std::is_array_v<T> && requires(const T& value) {
    bool(value);
    *value;
};
template <class S> using ElementOf = std::ranges::range_value_t<S>;

// Walks it only if it does not know its count. A missing one has none.
template <class S> int CountOf(const S& sequence) {
    if constexpr (Nullable<S>)
        return sequence ? CountOf(*sequence) : 0;
    else
        return int(std::ranges::distance(sequence));
}

// A sequence computed step by step. `next` gives none at the end; each walk works on its own copy of it, and
// so starts over.
//
//   return Lazy<int>([i = 0]() mutable { return i < 3 ? std::optional(i++) : std::nullopt; });
template <class T> class Lazy {
public:
    using Next = std::function<std::optional<T>()>;

    class Iterator {
    public:
        using value_type = T;
        using difference_type = std::ptrdiff_t;

        explicit Iterator(Next next) : next_(std::move(next)) {
            if (next_) ++*this;
        }
        const T& operator*() const { return *current_; }
        Iterator& operator++() {
            current_.reset(); // a step that throws ends the walk
            current_ = next_();
            return *this;
        }
        void operator++(int) { ++*this; }
        bool operator==(std::default_sentinel_t) const { return !current_; }

    private:
        Next next_;
        std::optional<T> current_;
    };

    Lazy() = default;
    explicit Lazy(Next next) : next_(std::move(next)) {}
    Iterator begin() const { return Iterator(next_); }
    std::default_sentinel_t end() const { return {}; }

private:
    Next next_;
};

template <class S> std::vector<ElementOf<const S>> ToList(const S& sequence) {
    std::vector<ElementOf<const S>> list;
    for (auto&& element : sequence) list.push_back(element);
    return list;
}

// A walk over another sequence, for a Lazy's `next`. It keeps a temporary alive and only refers to anything
// else.
template <class S> class Cursor {
    using Reference = std::ranges::range_reference_t<S>;

public:
    explicit Cursor(S& source) : source_(std::shared_ptr<void>(), &source) {}
    explicit Cursor(S&& source) : source_(std::make_shared<S>(std::move(source))) {}

    // False at the end; else *cursor is the next element itself, or its value where that has no reference.
    bool Step() {
        if (!at_)
            at_.emplace(std::ranges::begin(*source_));
        else if (*at_ != std::ranges::end(*source_))
            ++*at_;
        return *at_ != std::ranges::end(*source_);
    }
    auto operator*() const -> std::conditional_t<std::is_reference_v<Reference>, Reference, ElementOf<S>> {
        return **at_;
    }
    std::optional<ElementOf<S>> Next() {
        if (!Step()) return std::nullopt;
        return **this;
    }

private:
    std::shared_ptr<S> source_;
    std::optional<std::ranges::iterator_t<S>> at_;
};

} // namespace Ostrevan::HalvexShared
