/*
 * Picks, removes, shuffles, compares and prints the items of vectors. What is random draws from
 * the current world, so those calls need one.
 */
#pragma once

#include "runtime/object/World.h"

#include <sstream>
#include <vector>

namespace Ostrevan::Shared::Utils {

// Random numbers come from the world.
struct ListUtil {
    template <class T> static void Shuffle(std::vector<T>& list) {
        // Fills the list from its end. With 3 items, k is 0, 1 or 2 and swaps with place 2, then 0
        // or 1 and swaps with place 1. Drawing k before n goes down lets an item stay where it is.
        for (int n = int(list.size()); n > 1;) {
            const int k = TheWorld().random.Int(0, n);
            --n;
            std::swap(list[k], list[n]);
        }
    }
    // An empty list throws here and below.
    template <class T> static T& GetRandomItem(std::vector<T>& list) {
        return list.at(RandomIndex(list.size()));
    }
    template <class T> static const T& GetRandomItem(const std::vector<T>& list) {
        return list.at(RandomIndex(list.size()));
    }
    template <class T> static T RemoveRandomItem(std::vector<T>& list) {
        const std::size_t index = RandomIndex(list.size());
        // Moved out before the erase, which closes the gap and keeps the others in order.
        T item = std::move(list.at(index));
        list.erase(list.begin() + index);
        return item;
    }
    template <class T> static bool EqualItems(const std::vector<T>& a, const std::vector<T>& b) {
        return a == b;
    }
    // "[ 1 2 ]". A pointer or an optional shows what it holds, or nothing.
    template <class T> static std::string ToString(const std::vector<T>& list) {
        std::ostringstream text;
        text << "[ ";
        for (const T& item : list) Write(text, item) << ' ';
        text << ']';
        return text.str();
    }

private:
    // Text pointers come first, because they can be dereferenced too and would then show only
    // their first letter. The call to itself unwraps nested holders, such as an optional with a
    // pointer inside.
    template <class T> static std::ostream& Write(std::ostream& text, const T& item) {
        if constexpr (std::is_same_v<T, const char*>)
            return text << (item ? item : "");
        else if constexpr (requires { *item; })
            return item ? Write(text, *item) : text;
        else
            return text << item;
    }
    static std::size_t RandomIndex(std::size_t size) {
        return std::size_t(TheWorld().random.Int(0, int(size)));
    }
};

} // namespace Ostrevan::Shared::Utils
