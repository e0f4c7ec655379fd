#include "runtime/object/Ref.h"

#include <memory>
#include <string>
#include <vector>

// Records live as long as the process: any reference, however old, may look at its own.
namespace {
struct LifePool {
    std::vector<std::unique_ptr<Life[]>> blocks;
    std::vector<Life*> free;
};
LifePool& Pool() {
    static LifePool& pool = *new LifePool; // never destroyed: static objects may hold references too
    return pool;
}
} // namespace

Life* Life::Begin() {
    LifePool& pool = Pool();
    if (pool.free.empty()) {
        constexpr int count = 1024;
        pool.blocks.push_back(std::make_unique<Life[]>(count));
        for (int i = count; i-- > 0;) pool.free.push_back(&pool.blocks.back()[i]);
    }
    Life* life = pool.free.back();
    pool.free.pop_back();
    life->alive = true;
    return life;
}

void ThrowDeadReference(std::string_view type) {
    throw DeadReference("There is no " + std::string(type) +
                        " here: it was never set, was not found, or is gone");
}

void Life::End() {
    alive = false;
    ++generation;
    Pool().free.push_back(this);
}
