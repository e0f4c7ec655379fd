/*
 * Stores a list in a circular buffer, where Slot turns a position counted from the front into a
 * place in the vector. Adding at either end costs no shifting. An insertion further in checks the
 * index, makes room, opens a gap and fills it, in that order, because growing lays the items out
 * anew from slot 0. Removal closes the gap in the same manner, from whichever side is cheaper.
 * UntypedDeque works on a deque owned elsewhere and checks what a std::any holds before passing it
 * on.
 */
#pragma once

#include "runtime/base/Text.h"
#include "util/collections/CollectionHelpers.h"
#include "util/collections/SmallCollections.h"

#include <climits>
#include <span>

namespace Ostrevan::HalvexShared {

// A double-ended queue that is also a list. A ring buffer, unlike std::deque, so that it allocates only to
// grow. Vacated slots keep what they held.
template <class T> class Deque {
public:
    static constexpr int DefaultCapacity = 8;

    explicit Deque(int capacity = DefaultCapacity) {
        if (capacity < 0) throw OutOfRange("capacity", "Capacity may not be negative.");
        buffer_.resize(capacity);
    }
    template <class Source>
        requires(Sequence<Source> || Nullable<Source>)
    explicit Deque(const Source& collection) {
        // ReifyCollection would refuse null too, but would name the argument "source".
        if constexpr (Nullable<Source>) Required(collection, "collection");
        InsertRange(0, collection);
        // A filled deque gets exactly the capacity its items need; an empty one gets 8 in place of
        // 0.
        if (IsEmpty()) SetCapacity(DefaultCapacity);
    }

    int Count() const { return count_; }
    int Capacity() const { return int(buffer_.size()); }
    bool IsEmpty() const { return count_ == 0; }
    bool IsFull() const { return count_ == Capacity(); }
    // With capacity 6, offset 5 and 4 items, 5 > 2: they lie in slots 5, 0, 1 and 2.
    bool IsSplit() const { return offset_ > Capacity() - count_; }
    bool IsReadOnly() const { return false; }
    void SetCapacity(int value) {
        if (value < count_) throw OutOfRange("value", "Capacity cannot be set to a value less than Count");
        if (value == Capacity()) return;
        std::vector<T> buffer(value);
        // Reads by position and writes from slot 0, which joins a split deque again. Leftovers in
        // vacated slots stay behind with the old buffer.
        for (int i = 0; i < count_; ++i) buffer[i] = std::move(At(i));
        buffer_ = std::move(buffer);
        offset_ = 0;
    }

    // A plain T& couldn't bind to the proxy that std::vector<bool> returns, so the return type
    // follows the vector's.
    decltype(auto) operator[](int index) { return At(Existing(index)); }
    decltype(auto) operator[](int index) const { return buffer_[Slot(Existing(index))]; }

    // Taken by value, since MakeRoom may replace the buffer and leave a reference to one of our
    // own items dangling.
    void AddToBack(T value) {
        MakeRoom();
        At(count_++) = std::move(value);
    }
    void AddToFront(T value) {
        MakeRoom();
        // One slot back, around the ring: from offset 0 with capacity 8 to slot 7. MakeRoom has
        // ensured a capacity of at least 1, so the modulo never divides by 0.
        offset_ = Slot(Capacity() - 1);
        ++count_;
        At(0) = std::move(value);
    }
    void Add(T value) { AddToBack(std::move(value)); }
    void Enqueue(T value) { AddToBack(std::move(value)); }
    T RemoveFromBack() {
        CheckNotEmpty();
        return std::move(At(--count_));
    }
    T RemoveFromFront() {
        CheckNotEmpty();
        T item = std::move(At(0));
        // Shifts nothing and just advances the offset, so the item has to be taken out while
        // position 0 still means its slot.
        RemoveRange(0, 1);
        return item;
    }
    T Dequeue() { return RemoveFromFront(); }

    void Insert(int index, T item) {
        CheckNewIndex(index);
        if (index == 0) return AddToFront(std::move(item));
        MakeRoom();
        OpenGap(index, 1);
        At(index) = std::move(item);
    }
    void InsertRange(int index, const auto& collection) {
        CheckNewIndex(index);
        const auto& items = CollectionHelpers::ReifyCollection<T>(collection);
        // Opening the gap would shift the items being read, so a deque inserted into itself is
        // copied first: 0, 1 at index 1 becomes 0, 0, 1, 1.
        if (static_cast<const void*>(&items) == this) return InsertRange(index, ToArray());
        const std::int64_t n = std::ssize(items);
        if (count_ + n > INT_MAX) throw LibraryError(ErrorKind::Overflow, "The deque would be too long.");
        if (n == 0) return;
        // Grows to the exact size, without the doubling of MakeRoom.
        if (count_ + n > Capacity()) SetCapacity(int(count_ + n));
        OpenGap(index, int(n));
        // A failure halfway closes the whole gap, filled or not. The old items are back in order,
        // but a grown capacity stays.
        try {
            for (int at = index; auto&& item : items) At(at++) = item;
        } catch (...) {
            RemoveRange(index, int(n)); // an untyped source may hold something else than a T
            throw;
        }
    }

    void RemoveAt(int index) { RemoveRange(Existing(index), 1); }
    bool Remove(const T& item) {
        const int index = IndexOf(item);
        if (index >= 0) RemoveAt(index);
        return index >= 0;
    }
    // Moves the shorter side.
    void RemoveRange(int offset, int count) {
        CheckRange(count_, offset, count);
        if (count == 0) return;
        const bool isTail = offset == count_ - count;
        // Of 10 items, removing 3 at offset 2 gives 2 + 1 < 5, so the two in front move back by 3
        // and the offset follows. At offset 6 the items behind move forward.
        if (offset == 0 || (!isTail && offset + count / 2 < count_ / 2)) {
            // From the back to the front, as the ranges may overlap and an item would otherwise be
            // overwritten before it has moved.
            for (int j = offset - 1; j >= 0; --j) At(j + count) = std::move(At(j));
            offset_ = Slot(count);
        } else {
            for (int j = offset; j < count_ - count; ++j) At(j) = std::move(At(j + count));
        }
        count_ -= count;
    }
    void Clear() { offset_ = count_ = 0; }

    // -1 if there is none.
    int IndexOf(const T& item) const {
        for (int i = 0; i < count_; ++i)
            if (item == buffer_[Slot(i)]) return i;
        return -1;
    }
    bool Contains(const T& item) const { return IndexOf(item) >= 0; }

    template <class Array> void CopyTo(Array&& array, int arrayIndex) const {
        if constexpr (Nullable<std::remove_cvref_t<Array>>) {
            CopyTo(Required(array, "array"), arrayIndex);
        } else {
            // Checked before the first write, so an array that is too short stays untouched.
            CheckRange(CountOf(array), arrayIndex, count_);
            for (int i = 0; i < count_; ++i) array[arrayIndex + i] = buffer_[Slot(i)];
        }
    }
    std::vector<T> ToArray() const { return ToList(*this); }

    // Counts positions and not slots, so it passes the end of the buffer without noticing and
    // still works after SetCapacity has moved the items.
    struct Iterator {
        using value_type = T;
        using difference_type = std::ptrdiff_t;

        const Deque* deque = nullptr;
        int index = 0;

        decltype(auto) operator*() const { return deque->buffer_[deque->Slot(index)]; }
        Iterator& operator++() {
            ++index;
            return *this;
        }
        Iterator operator++(int) { return {deque, index++}; }
        bool operator==(const Iterator&) const = default;
    };
    Iterator begin() const { return {this, 0}; }
    Iterator end() const { return {this, count_}; }
    std::size_t size() const { return count_; }

private:
    int Slot(int position) const { return int((std::int64_t(offset_) + position) % Capacity()); }
    decltype(auto) At(int position) { return buffer_[Slot(position)]; }

    void MakeRoom() {
        // Doubling keeps repeated adds cheap; the 1 is for a capacity of 0, which doubling would
        // never raise.
        if (IsFull()) SetCapacity(std::max(2 * Capacity(), 1));
    }
    // There is room for it. Moves the shorter side.
    void OpenGap(int index, int n) {
        if (index < count_ / 2) {
            // With capacity 10, offset 0 and n = 3, the front moves to slot 7. Each item before
            // the index then sits n positions too far back and moves up.
            offset_ = Slot(Capacity() - n);
            for (int j = 0; j < index; ++j) At(j) = std::move(At(j + n));
        } else {
            for (int j = count_ - 1; j >= index; --j) At(j + n) = std::move(At(j));
        }
        count_ += n;
    }

    void CheckNotEmpty() const {
        if (IsEmpty()) throw LibraryError(ErrorKind::InvalidOperation, "The deque is empty.");
    }
    static LibraryError OutOfRange(const char* argument, const std::string& message) {
        return {ErrorKind::ArgumentOutOfRange, message, argument};
    }
    int Existing(int index) const {
        if (index < 0 || index >= count_)
            throw OutOfRange("index",
                             Format("Invalid existing index {0} for source length {1}", index, count_));
        return index;
    }
    void CheckNewIndex(int index) const {
        if (index < 0 || index > count_)
            throw OutOfRange("index", Format("Invalid new index {0} for source length {1}", index, count_));
    }
    static void CheckRange(int length, int offset, int count) {
        if (offset < 0) throw OutOfRange("offset", Format("Invalid offset {0}", offset));
        if (count < 0) throw OutOfRange("count", Format("Invalid count {0}", count));
        // Subtracts because offset + count could overflow. An offset beyond the end makes the left
        // side negative, so it fails even for a count of 0.
        if (length - offset < count)
            throw LibraryError(
                ErrorKind::Argument,
                Format("Invalid offset ({0}) or count + ({1}) for source length {2}", offset, count, length));
    }

    std::vector<T> buffer_;
    int offset_ = 0, count_ = 0;
};

template <class T> using DequeAndSet = ListAndSet<T, Deque<T>>;

// A deque as a list of std::any. An empty one stands for null, which fits a Nullable T only.
template <class T> class UntypedDeque {
public:
    // Keeps a reference, so the deque must outlive this view.
    explicit UntypedDeque(Deque<T>& deque) : deque_(deque) {}

    static constexpr bool IsFixedSize = false, IsReadOnly = false, IsSynchronized = false;
    Deque<T>& SyncRoot() const { return deque_; }

    int Add(const std::any& value) {
        deque_.AddToBack(Typed(value));
        return deque_.Count() - 1;
    }
    void Insert(int index, const std::any& value) { deque_.Insert(index, Typed(value)); }
    // The T() makes the std::any hold a real T; for bool it would otherwise hold the vector's
    // proxy.
    std::any operator[](int index) const { return T(deque_[index]); }
    void Set(int index, const std::any& value) { deque_[index] = Typed(value); }
    // A value of another type simply isn't found, whereas Add, Insert and Set throw for it.
    int IndexOf(const std::any& value) const { return Fits(value) ? deque_.IndexOf(Typed(value)) : -1; }
    bool Contains(const std::any& value) const { return IndexOf(value) >= 0; }
    void Remove(const std::any& value) {
        if (Fits(value)) deque_.Remove(Typed(value));
    }

    // `array` holds a std::span of T or of std::any.
    void CopyTo(const std::any& array, int index) const {
        if (!array.has_value())
            throw LibraryError(ErrorKind::ArgumentNull, "Destination array cannot be null.", "array");
        if (const auto* typed = std::any_cast<std::span<T>>(&array)) return deque_.CopyTo(*typed, index);
        if (const auto* untyped = std::any_cast<std::span<std::any>>(&array))
            return deque_.CopyTo(*untyped, index);
        const bool hasRows = array.type() == typeid(std::span<std::vector<T>>);
        throw LibraryError(ErrorKind::Argument,
                           hasRows ? "Destination array must be single dimensional."
                                   : "Destination array is of incorrect type.",
                           "array");
    }

private:
    static bool Fits(const std::any& value) {
        // The type must match exactly, without conversions: a double doesn't fit a deque of int.
        return value.has_value() ? value.type() == typeid(T) : Nullable<T>;
    }
    static T Typed(const std::any& value) {
        if (Fits(value)) return value.has_value() ? std::any_cast<T>(value) : T();
        if (!value.has_value()) throw LibraryError(ErrorKind::ArgumentNull, "Value cannot be null.", "value");
        throw LibraryError(ErrorKind::Argument, "Value is of incorrect type.", "value");
    }

    Deque<T>& deque_;
};

} // namespace Ostrevan::HalvexShared
