// Counts what the thread allocates, for tests. It replaces the program's own operators, so one file includes
// it.
#pragma once

#include <cstdlib>
#include <new>

static thread_local long allocations = 0;

#ifndef __SANITIZE_ADDRESS__ // which brings its own
[[gnu::noinline]] void* operator new(std::size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }
#endif
