#pragma once

#include "runtime/object/World.h"

#include <sstream>
#include <vector>

namespace Ostrevan::Shared::Utils {

// Random numbers come from the world.
struct ListUtil {
    template <class T> static void Shuffle(std::vector<T>& list) {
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
        T item = std::move(list.at(index));
        list.erase(list.begin() + index);
        return item;
    }
    template <class T> static bool EqualItems(const std::vector<T>& a, const std::vector<T>& b) {
        return a == b;
    }
    // "[ 1 2 ]"
    template <class T> static std::string ToString(const std::vector<T>& list) {
        std::ostringstream text;
        text << "[ ";
        for (const T& item : list) text << item << ' ';
        text << ']';
        return text.str();
    }

private:
    static std::size_t RandomIndex(std::size_t size) {
        return std::size_t(TheWorld().random.Int(0, int(size)));
    }
};

} // namespace Ostrevan::Shared::Utils
