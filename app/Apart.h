// Does work side by side, each piece in a process of its own: a process has one world at a time, and a crash
// ends only its own piece.
#pragma once

#include "runtime/base/Callback.h"

#include <memory>
#include <string>
#include <sys/mman.h>
#include <system_error>
#include <type_traits>
#include <vector>

struct ApartEnd {
    std::string crash; // empty if there was none
    double cpuSeconds = 0;
};

// Calls `work` in the children and `end` here; both get the piece's number. No jobs means one for each core.
void WorkApart(std::size_t count, int jobs, const Callback<void(std::size_t)>& work,
               const Callback<void(std::size_t, const ApartEnd&)>& end);

// Plain data that the children write and this process reads.
template <class T> class SharedArray {
    static_assert(std::is_trivially_destructible_v<T>);

public:
    explicit SharedArray(std::size_t count) : count_(count) {
        void* memory =
            mmap(nullptr, count * sizeof(T), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
        if (memory == MAP_FAILED) throw std::system_error(errno, std::generic_category(), "mmap");
        items_ = static_cast<T*>(memory);
        std::uninitialized_default_construct_n(items_, count);
    }
    ~SharedArray() { munmap(items_, count_ * sizeof(T)); }
    SharedArray(const SharedArray&) = delete;
    SharedArray& operator=(const SharedArray&) = delete;

    T& operator[](std::size_t index) const { return items_[index]; }
    T* begin() const { return items_; }
    T* end() const { return items_ + count_; }

private:
    T* items_;
    std::size_t count_;
};
