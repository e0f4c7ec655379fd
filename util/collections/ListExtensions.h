// Picking from, trimming and grouping lists and sequences. Their text forms are in text/PlainText.h and
// text/TextForms.h. Chance is the world's unless a generator is given.
#pragma once

#include "runtime/object/World.h"
#include "util/checks/Enforce.h"
#include "util/checks/LibraryError.h"
#include "util/collections/Sequence.h"

#include <algorithm>

namespace Ostrevan::HalvexShared {
template <class T> class FastList;
}

namespace Ostrevan::HalvexShared::ListExtensions {

// 0 for an empty one.
template <Sequence S> int GetRandomIndex(const S& l, Random& rand = TheWorld().random) {
    return rand.Int(0, CountOf(l));
}
template <Sequence S> ElementOf<const S> GetRandomElement(const S& l, Random& rand = TheWorld().random) {
    const int count = CountOf(l);
    const int index = CheckedIndex(rand.Int(0, count), count);
    if constexpr (requires { l[index]; })
        return l[index];
    else
        return *std::ranges::next(std::ranges::begin(l), index);
}
// Read by the list's own indexer, so an empty one may still give what its first slot held.
template <class T> T GetRandomElement(const FastList<T>& l, Random& rand = TheWorld().random) {
    return l[GetRandomIndex(l, rand)];
}

template <class List> void Shuffle(List& list, Random& rand = TheWorld().random) {
    using std::swap;
    for (int n = CountOf(list); n > 1; --n) swap(list[rand.Int(0, n)], list[n - 1]);
}
template <Sequence S> auto Shuffled(const S& l, Random& rand = TheWorld().random) {
    auto list = ToList(l);
    Shuffle(list, rand);
    return list;
}

// The first element whose selected value no other one beats.
template <Sequence S> ElementOf<const S> BestElement(const S& col, auto&& selector, auto beats) {
    auto at = std::ranges::begin(col);
    if (at == std::ranges::end(col))
        throw LibraryError(ErrorKind::InvalidOperation, "The sequence has no elements.");
    std::optional<ElementOf<const S>> best(*at); // a dictionary's elements can't be assigned
    auto bestValue = selector(*best);
    while (++at != std::ranges::end(col))
        if (const auto value = selector(*at); beats(value, bestValue)) {
            best.emplace(*at);
            bestValue = value;
        }
    return *std::move(best);
}
template <Sequence S> auto MaxElement(const S& col, auto&& selector) {
    return BestElement(col, selector, std::greater());
}
template <Sequence S> auto MinElement(const S& col, auto&& selector) {
    return BestElement(col, selector, std::less());
}

template <class List> ElementOf<List> RemoveAt(List& l, int index) {
    ElementOf<List> element = std::move(l[CheckedIndex(index, CountOf(l))]);
    if constexpr (requires { l.RemoveAt(index); })
        l.RemoveAt(index);
    else
        l.erase(l.begin() + index);
    return element;
}
template <class List> auto RemoveLast(List& l) { return RemoveAt(l, CountOf(l) - 1); }
template <class List> auto PopLast(List& l) { return RemoveLast(l); }
template <class List> auto RemoveFirst(List& l) { return RemoveAt(l, 0); }
template <class T> void RemoveFirst(std::vector<T>& l, int n) {
    l.erase(l.begin(), l.begin() + CheckedIndex(n, CountOf(l) + 1));
}
// Never grows.
template <class T> void Resize(std::vector<T>& l, int newSize) {
    if (newSize < CountOf(l)) l.erase(l.begin() + CheckedIndex(newSize, CountOf(l)), l.end());
}

// Counts now, and reads when it is walked.
template <class S> auto WithoutLast(S&& l) {
    if constexpr (Nullable<std::remove_cvref_t<S>>) {
        return l ? WithoutLast(*std::forward<S>(l)) : decltype(WithoutLast(*l))();
    } else {
        const int count = CountOf(l);
        return Lazy<ElementOf<S>>([left = count - 1, cursor = Cursor(std::forward<S>(l))]() mutable {
            return left-- > 0 ? cursor.Next() : std::nullopt;
        });
    }
}

// `other` may be `l` itself, or computed from it.
template <class Collection> void AddAll(Collection& l, const Sequence auto& other) {
    for (auto&& element : ToList(other))
        if constexpr (requires { l.Add(element); })
            l.Add(element);
        else
            l.insert(l.end(), element);
}
void ForEach(const Sequence auto& sequence, auto&& action) {
    for (auto&& element : sequence) action(element);
}
// -1 if there is none.
int IndexOf(const Sequence auto& list, auto&& predicate) {
    for (int i = 0; i < CountOf(list); ++i)
        if (predicate(list[i])) return i;
    return -1;
}
template <class T> std::vector<T> Copy(const std::vector<T>& l) { return l; }

// `selector` takes an element and its position. Where it can't take the element itself, it gets a copy.
template <class S, class Selector> auto Map(S&& source, Selector selector) {
    Cursor cursor(std::forward<S>(source));
    const auto select = [](Selector& selector, const auto& cursor, int position) {
        if constexpr (std::is_invocable_v<Selector&, decltype(*cursor), int>) {
            return selector(*cursor, position);
        } else {
            ElementOf<S> copy = *cursor;
            return selector(copy, position);
        }
    };
    using Mapped = decltype(select(selector, cursor, 0));
    return Lazy<Mapped>([cursor, selector, select, position = 0]() mutable -> std::optional<Mapped> {
        if (!cursor.Step()) return std::nullopt;
        return select(selector, cursor, position++);
    });
}

// Runs of `groupSize` elements; the last may be shorter. The first step reads them all, so a loop over the
// groups may change the list.
template <class S> auto GroupSelect(S&& list, int groupSize) {
    using Group = std::vector<ElementOf<S>>;
    if (groupSize < 1)
        throw LibraryError(ErrorKind::ArgumentOutOfRange, "A group holds at least one element.", "groupSize");
    return Lazy<Group>([cursor = Cursor(std::forward<S>(list)), groupSize, all = Group(), at = -1]() mutable {
        if (at < 0)
            for (at = 0; cursor.Step();) all.push_back(*cursor);
        const auto first = all.begin() + at, last = first + std::min(groupSize, CountOf(all) - at);
        at = int(last - all.begin());
        return first == last ? std::nullopt : std::optional(Group(first, last));
    });
}

// Equals keep their order. Keys that contradict each other, such as random ones, leave the list in some
// order; std::stable_sort would leave the list.
template <class T> void Sort(std::vector<T>& l, auto&& keySelector) {
    const auto isBefore = [&](const T& a, const T& b) {
        return Enforce::IsLess(keySelector(a), keySelector(b));
    };
    const auto begin = l.begin();
    const auto size = std::ssize(l);
    for (std::ptrdiff_t run = 1; run < size; run *= 2)
        for (std::ptrdiff_t at = 0; at + run < size; at += 2 * run)
            std::inplace_merge(begin + at, begin + at + run, begin + std::min(at + 2 * run, size), isBefore);
}

} // namespace Ostrevan::HalvexShared::ListExtensions
