// Flags in one word, and a lock made of them.
#pragma once

#include "runtime/object/Ref.h"
#include "util/checks/Enforce.h"
#include "util/checks/Scoped.h"

#include <bit>
#include <bitset>
#include <cstdint>

namespace Ostrevan::HalvexShared {

// Indexes count modulo 64.
struct BitArray64 {
    std::uint64_t Bits = 0;

    static constexpr int Length = 64;
    bool operator[](int index) const { return Bits & Mask(index); }
    void Set(int index, bool value) { value ? SetBit(index) : UnsetBit(index); }
    void SetBit(int index) { SetBits(Mask(index)); }
    void UnsetBit(int index) { UnsetBits(Mask(index)); }
    std::uint64_t GetBits(std::uint64_t mask) const { return Bits & mask; }
    void SetBits(std::uint64_t mask) { Bits |= mask; }
    void UnsetBits(std::uint64_t mask) { Bits &= ~mask; }

    bool AnyTrue() const { return Bits != 0; }
    int NumSetBits() const { return std::popcount(Bits); }
    static int CountCommonSetBits(std::uint64_t a, std::uint64_t b) { return std::popcount(a & b); }
    static int CountCommonSetBits(BitArray64 a, BitArray64 b) { return CountCommonSetBits(a.Bits, b.Bits); }
    void RequireIndexInBounds(int) const {}

    bool operator==(const BitArray64&) const = default;
    bool Equals(BitArray64 other) const { return *this == other; }
    int Hash() const { return int(Bits ^ Bits >> 32); }
    std::string ToString() const { return "BitArray64{" + std::bitset<Length>(Bits).to_string() + "}"; }

private:
    static std::uint64_t Mask(int index) { return std::uint64_t(1) << (index & 63); }
};

// Indexes count modulo 32; 8 to 31 name no bit.
struct BitArray8 {
    std::uint8_t Bits = 0;

    bool IsSet(int index) const { return Bits & Mask(index); }
    bool operator[](int index) const { return IsSet(index); }
    void Set(int index, bool value = true) { Bits = value ? Bits | Mask(index) : Bits & ~Mask(index); }
    void Unset(int index) { Set(index, false); }

private:
    static std::uint8_t Mask(int index) { return std::uint8_t(1u << (index & 31)); }
};

class ScopedLockMulti;

// Locked while any of up to 64 holders has its bit set: input stays blocked while there is any reason. It is
// no mutex.
struct LockMulti : Referable {
    BitArray64 lockArr;

    bool Locked() const { return lockArr.AnyTrue(); }
    // As holder 0.
    void SetLocked(bool locked) { lockArr.Set(0, locked); }
    int Count() const { return lockArr.NumSetBits(); }
    bool IsIndexLocked(int index) const { return lockArr[index]; }
    void AddLock(int index) { lockArr.SetBit(index); }
    void RemoveLock(int index) { lockArr.UnsetBit(index); }
    ScopedLockMulti GetScopedLock(int index = 0);
};

// Hold it in a Scoped, or release it by hand: dropped while locked, it logs an error and the bit stays. The
// lock may go first.
class ScopedLockMulti {
public:
    explicit ScopedLockMulti(LockMulti& theLock, int index = 0) : myLock_(theLock), index_(index) {
        theLock.AddLock(index);
    }
    ScopedLockMulti(ScopedLockMulti&& other)
        : myLock_(other.myLock_),
          index_(other.index_),
          locked_(std::exchange(other.locked_, false)) {}
    ~ScopedLockMulti() { Enforce::False(locked_, {}, Caller("Finalize")); }

    void Unlock() {
        Enforce::True(locked_);
        if (myLock_) myLock_->RemoveLock(index_);
        locked_ = false;
    }
    void Dispose() {
        if (locked_) Unlock();
    }

private:
    Ref<LockMulti> myLock_;
    int index_;
    bool locked_ = true;
};

inline ScopedLockMulti LockMulti::GetScopedLock(int index) { return ScopedLockMulti(*this, index); }

} // namespace Ostrevan::HalvexShared
