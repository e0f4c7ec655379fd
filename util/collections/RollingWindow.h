#pragma once

#include "util/checks/LibraryError.h"

#include <algorithm>
#include <vector>

namespace Ostrevan::HalvexShared {

// The last so many items, in a ring buffer. One that starts with more than its size keeps that count.
template <class T> class RollingWindow {
public:
    explicit RollingWindow(int windowSize, std::vector<T> initialArr = {})
        : items_(std::move(initialArr)),
          windowSize_(windowSize) {
        items_.reserve(std::max(windowSize, 0));
    }

    int WindowSize() const { return windowSize_; }
    int Count() const { return int(items_.size()); }
    void Clear() {
        items_.clear();
        oldest_ = 0;
    }

    void JustAdd(T item) { Add(std::move(item)); }
    // Gives the evicted item, or T().
    T Add(T item) {
        T popped{};
        Add(std::move(item), popped);
        return popped;
    }
    bool Add(T item, T& poppedItem) {
        if (Count() < windowSize_) {
            items_.push_back(std::move(item));
            return false;
        }
        if (items_.empty()) throw LibraryError(ErrorKind::InvalidOperation, "The queue is empty.");
        poppedItem = std::move(items_[oldest_]);
        items_[oldest_] = std::move(item);
        oldest_ = (oldest_ + 1) % Count();
        return true;
    }

    // Oldest first.
    std::vector<T> ToArray() const {
        std::vector<T> array = items_;
        std::rotate(array.begin(), array.begin() + oldest_, array.end());
        return array;
    }

private:
    std::vector<T> items_;
    int windowSize_, oldest_ = 0;
};

} // namespace Ostrevan::HalvexShared
