// Checks that log one line and let the caller carry on:
//
//   if (!Enforce::InRange(page, 0, pages)) return;
//   SoftEnforce::True(isLoaded, [&] { return "still loading " + name; });
//
// Enforce logs an error and SoftEnforce a warning, and both tell whether the check passed. MAssert logs an
// error and tells nothing. A check that passes builds no text.
#pragma once

#include "shared/log/Log.h"
#include "util/text/PlainText.h"

#include <algorithm>
#include <utility>

namespace Ostrevan::HalvexShared {

// As a default argument it is filled in at the call site. std::source_location would give whole signatures.
struct Caller {
    // A function that wraps a check has to take a Caller and pass it on, as ObjectChecks does;
    // otherwise the log names the wrapper.
    Caller(const char* memberName = __builtin_FUNCTION(), int lineNumber = __builtin_LINE())
        : memberName(memberName),
          lineNumber(lineNumber) {}

    const char* memberName;
    int lineNumber;
};

// A text, or a function that makes one when it is needed. Only for parameters: it owns neither.
class LazyMessage {
public:
    LazyMessage() = default;
    // Keeps the address of the source and a lambda that still knows its type T. The lambda
    // captures nothing, so it converts to the plain function pointer in make_, and no text is
    // built or copied until Make() runs.
    template <class T> LazyMessage(const T& source) : source_(&source) {
        make_ = [](const void* erased) {
            if constexpr (std::is_invocable_v<const T&>)
                return std::string((*static_cast<const T*>(erased))());
            else
                return std::string(*static_cast<const T*>(erased));
        };
    }
    std::string Make() const { return make_ ? make_(source_) : std::string(); }

private:
    const void* source_ = nullptr;
    std::string (*make_)(const void*) = nullptr;
};

// LogFailedCheck uses the value as an index into its names, so the order of both has to match.
enum class CheckFamily { Enforce, SoftEnforce, MAssert };
void LogFailedCheck(CheckFamily family, std::string_view finding, const LazyMessage& message, Caller caller);

// The checks reduce their question to a bool and describe the finding as a literal or a lambda;
// Check does the rest. Verdict lets the same functions return bool or, for MAssert, void, so an
// MAssert call cannot stand in a condition.
template <CheckFamily family> class Checks {
protected:
    using Verdict = std::conditional_t<family == CheckFamily::MAssert, void, bool>;
    using Message = const LazyMessage&;

public:
    static Verdict True(bool condition, Message message = {}, Caller caller = {}) {
        return Check(condition, " ('True')", message, caller);
    }
    static Verdict False(bool condition, Message message = {}, Caller caller = {}) {
        return Check(!condition, " ('False')", message, caller);
    }
    static Verdict Fail(Message message = {}, Caller caller = {}) {
        return Check(false, " ('Fail')", message, caller);
    }

    // A reference to something destroyed still counts as present here.
    static Verdict NotNull(const auto& val, Message message = {}, Caller caller = {}) {
        return Check(IsPresent(val), " - value is null", message, caller);
    }
    static Verdict Null(const auto& val, Message message = {}, Caller caller = {}) {
        return Check(!IsPresent(val), " - value is not null", message, caller);
    }

    static Verdict Empty(const auto& val, Message message = {}, Caller caller = {}) {
        return Check(CountOf(val) == 0, " - collection is not empty", message, caller);
    }
    static Verdict NotEmpty(const auto& val, Message message = {}, Caller caller = {}) {
        return Check(CountOf(val) > 0, " - collection is empty", message, caller);
    }
    // These two also take a pointer to the collection, or an optional one.
    static Verdict NullOrEmpty(const auto& val, Message message = {}, Caller caller = {}) {
        return Check(CountOf(val) == 0, " - collection is not null/empty", message, caller);
    }
    static Verdict NotNullOrEmpty(const auto& val, Message message = {}, Caller caller = {}) {
        return Check(CountOf(val) > 0, " - collection is null/empty", message, caller);
    }

    static Verdict Equal(const auto& actual, const auto& expected, Message message = {}, Caller caller = {}) {
        return Check(AreEqual(actual, expected), Equality(actual, "equal", expected), message, caller);
    }
    static Verdict NotEqual(const auto& actual, const auto& expected, Message message = {},
                            Caller caller = {}) {
        return Check(!AreEqual(actual, expected), Equality(actual, "not equal", expected), message, caller);
    }
    // Takes the expected sequence first, unlike Equal. Lengths must agree, and elements are
    // compared by AreEqual, so texts match by content and NaN matches NaN.
    static Verdict SequenceEqual(const auto& expected, const auto& actual, Message message = {},
                                 Caller caller = {}) {
        const auto finding = [&] {
            return ": '" + ListExtensions::AsString2(expected) + "' should equal '" +
                   ListExtensions::AsString2(actual) + "'";
        };
        const auto areEqual = [](const auto& a, const auto& b) { return AreEqual(a, b); };
        return Check(std::ranges::equal(expected, actual, areEqual), finding, message, caller);
    }

    static Verdict GreaterThan(const auto& left, const auto& right, Message message = {},
                               Caller caller = {}) {
        return Check(IsLess(right, left), Order(left, ">", right), message, caller);
    }
    // The order checks rest on IsLess, swapped or negated. Negating works for numbers because
    // IsLess gives NaN a place: NaN >= 1 fails here, since NaN counts as less than 1.
    static Verdict GreaterThanOrEqual(const auto& left, const auto& right, Message message = {},
                                      Caller caller = {}) {
        return Check(!IsLess(left, right), Order(left, ">=", right), message, caller);
    }
    static Verdict LessThan(const auto& left, const auto& right, Message message = {}, Caller caller = {}) {
        return Check(IsLess(left, right), Order(left, "<", right), message, caller);
    }
    static Verdict LessThanOrEqual(const auto& left, const auto& right, Message message = {},
                                   Caller caller = {}) {
        return Check(!IsLess(right, left), Order(left, "<=", right), message, caller);
    }
    // Half open: 0 to 5 accepts 0 and 4 but not 5, and 0 to 0 accepts nothing. NaN fails too, as
    // it lies below a minimum that is a number.
    static Verdict InRange(const auto& val, const auto& minInclusive, const auto& maxExclusive,
                           Message message = {}, Caller caller = {}) {
        const auto finding = [&] {
            return " - '" + PlainText(val) + "' should be >= '" + PlainText(minInclusive) + "' and < '" +
                   PlainText(maxExclusive) + "', but isn't";
        };
        return Check(!IsLess(val, minInclusive) && IsLess(val, maxExclusive), finding, message, caller);
    }

protected:
    // The finding arrives unbuilt and is made only on failure. For MAssert the last line casts to
    // void, which a function returning void may return.
    static Verdict Check(bool passed, Message finding, Message message, Caller caller) {
        if (!passed) [[unlikely]]
            LogFailedCheck(family, finding.Make(), message, caller);
        return Verdict(passed);
    }
    // Asks a reference with Raw() for its pointer and not for the object's state, so a destroyed
    // object counts as present. Everything else goes by its conversion to bool, so a plain 0
    // counts as null.
    static bool IsPresent(const auto& val) {
        if constexpr (requires { val.Raw(); })
            return val.Raw();
        else
            return bool(val);
    }

private:
    // The verb is captured by value because the parameter is gone when the lambda runs; actual and
    // expected refer to the check's own arguments, which outlive the call to Check.
    static auto Equality(const auto& actual, const char* verb, const auto& expected) {
        return [&, verb] {
            return ": '" + PlainText(actual) + "' should " + verb + " '" + PlainText(expected) + "'";
        };
    }
    static auto Order(const auto& left, const char* sign, const auto& right) {
        return [&, sign] {
            return " - '" + PlainText(left) + "' should be " + sign + " '" + PlainText(right) +
                   "', but isn't";
        };
    }
    // A null pointer becomes nullopt, which std::optional orders below every value, even the empty
    // text.
    template <Text T> static std::optional<std::string_view> PresentText(const T& text) {
        if constexpr (std::is_pointer_v<T>)
            if (!text) return std::nullopt;
        return text;
    }
    // For two texts or two numbers, equal means that neither is less, which keeps Equal in step
    // with the order checks: -1 differs from the largest unsigned value. Other types, enums among
    // them, use their own ==.
    template <class A, class B> static bool AreEqual(const A& a, const B& b) {
        if constexpr ((Text<A> && Text<B>) || (std::is_arithmetic_v<A> && std::is_arithmetic_v<B>))
            return !IsLess(a, b) && !IsLess(b, a);
        else
            return a == b;
    }

public:
    // A total order: signed and unsigned compare by value, NaN lies below every number, and a missing text
    // below every other.
    template <class A, class B> static bool IsLess(const A& a, const B& b) {
        // The unary + below promotes bool and char to int, because std::cmp_less refuses those
        // types. In the floating branch a != a is true only for NaN and b == b only for a number,
        // so NaN is less than -1e30 but not less than itself.
        if constexpr (Text<A> && Text<B>)
            return PresentText(a) < PresentText(b);
        else if constexpr (std::integral<A> && std::integral<B>)
            return std::cmp_less(+a, +b);
        else if constexpr (std::floating_point<A> || std::floating_point<B>)
            return a < b || (a != a && b == b);
        else
            return a < b;
    }
};

// With the checks for objects, components and assets, which can be destroyed while references remain.
template <CheckFamily family> class ObjectChecks : public Checks<family> {
    using Base = Checks<family>;

public:
    static auto NotNullReference(const auto& val, const LazyMessage& message = {}, Caller caller = {}) {
        return Base::NotNull(val, message, caller);
    }
    // IsAlive answers with a bool, so null and destroyed both end in the finding "value is null".
    static auto NotNullAlive(const auto& val, const LazyMessage& message = {}, Caller caller = {}) {
        return Base::NotNull(IsAlive(val), message, caller);
    }
    static auto NullOrDestroyed(const auto& val, const LazyMessage& message = {}, Caller caller = {}) {
        return Base::Null(IsAlive(val), message, caller);
    }

private:
    // Looks at val before the arrow, so a null pointer is not followed. Types without IsAlive() go
    // by their conversion to bool.
    static bool IsAlive(const auto& val) {
        if constexpr (requires { val->IsAlive(); })
            return val && val->IsAlive();
        else
            return bool(val);
    }
};

using Enforce = ObjectChecks<CheckFamily::Enforce>;
using SoftEnforce = Checks<CheckFamily::SoftEnforce>;
using MAssert = ObjectChecks<CheckFamily::MAssert>;

} // namespace Ostrevan::HalvexShared
