#pragma once

#include "util/checks/Enforce.h"
#include "util/checks/LibraryError.h"

#include <unordered_set>

namespace Ostrevan::HalvexShared {

// For code that manages positions itself: slots beyond `Count` keep what they held, and can be read.
template <class T> class FastList {
public:
    explicit FastList(int capacity) : items_(capacity) {}

    int Count = 0;

    int Capacity() const { return int(items_.size()); }
    void Add(T item) {
        if (Count == Capacity()) items_.resize(std::max(2 * Count, 1));
        items_[Count++] = std::move(item);
    }
    void Clear() { Count = 0; }
    decltype(auto) operator[](int index) const { return items_[CheckedIndex(index, Capacity())]; }
    auto begin() const { return items_.begin(); }
    auto end() const { return items_.begin() + Count; }

private:
    std::vector<T> items_;
};

// Values in the order of their arrival, with a hash set for Contains. A value that was added twice leaves the
// set with its first copy.
template <class T, class List = std::vector<T>> struct ListAndSet {
    ListAndSet() = default;
    explicit ListAndSet(int capacity) {
        if constexpr (IS_VECTOR)
            list.reserve(capacity);
        else
            list = List(capacity);
        set.reserve(capacity);
    }

    List list;
    std::unordered_set<T> set;

    int Count() const { return CountOf(list); }
    bool Contains(const T& v) const { return set.contains(v); }
    const T& operator[](int index) const { return list[IS_VECTOR ? CheckedIndex(index, Count()) : index]; }

    // True if it is new.
    bool Add(const T& v) {
        const bool isNew = set.insert(v).second;
        if constexpr (IS_VECTOR)
            list.push_back(v);
        else
            list.AddToBack(v);
        return isNew;
    }
    void Set(int index, T value) {
        set.erase((*this)[index]);
        set.insert(value);
        list[index] = std::move(value);
    }
    void RemoveFirst() {
        if (!Enforce::GreaterThan(Count(), 0)) return;
        set.erase(list[0]);
        if constexpr (IS_VECTOR)
            list.erase(list.begin());
        else
            list.RemoveFromFront();
    }
    void Clear() {
        set.clear();
        if constexpr (IS_VECTOR)
            list.clear();
        else
            list.Clear();
    }

private:
    static constexpr bool IS_VECTOR = std::is_same_v<List, std::vector<T>>; // else a Deque
};

// A long list whose elements are loaded a bucket at a time.
template <class T> class BucketedList {
public:
    using Bucket = std::shared_ptr<const std::vector<T>>;

    BucketedList() = default;
    BucketedList(int nBuckets, int numPerBucket, int count)
        : count_(count),
          numPerBucket_(numPerBucket),
          buckets_(nBuckets) {}

    int NumPerBucket() const { return numPerBucket_; }
    int Count() const { return count_; }
    int Length() const { return count_; }
    void SetCount(int count) { count_ = count; }

    // None unloads it.
    void SetListForBucket(int bucket, Bucket list) {
        buckets_[CheckedIndex(bucket, CountOf(buckets_))] = std::move(list);
    }
    bool LoadedBucket(int bucket) const { return At(bucket) != nullptr; }
    bool Have(int index) const { return LoadedBucket(index / numPerBucket_); }

    // A bucket that is not loaded is no error here, as it is for [].
    bool TryGet(int index, T& result) const {
        const bool has = Enforce::LessThan(index, count_) && Have(index);
        result = has ? Loaded(index) : T();
        return has;
    }
    T operator[](int index) const {
        const Caller caller("Item");
        const bool has = Enforce::LessThan(index, count_, {}, caller) &&
                         Enforce::NotNull(At(index / numPerBucket_), {}, caller);
        return has ? Loaded(index) : T();
    }

private:
    const Bucket& At(int bucket) const { return buckets_[CheckedIndex(bucket, CountOf(buckets_))]; }
    T Loaded(int index) const {
        const auto& list = *At(index / numPerBucket_);
        return list[CheckedIndex(index % numPerBucket_, CountOf(list))];
    }

    int count_ = 0, numPerBucket_ = 1;
    std::vector<Bucket> buckets_;
};

// The two values with the lowest scores; of equal ones the earlier.
template <class Value> struct LowestTwo {
    std::optional<Value> first, second;
    float firstScore = 0, secondScore = 0;

    void Add(Value value, float score) {
        if (!first || score < firstScore) {
            second = std::exchange(first, std::move(value));
            secondScore = std::exchange(firstScore, score);
        } else if (!second || score < secondScore) {
            second = std::move(value);
            secondScore = score;
        }
    }
    std::string ToString() const {
        return "first: " + PlainText(firstScore) + ":" + PlainText(first) +
               ",  second: " + PlainText(secondScore) + ":" + PlainText(second);
    }
};

} // namespace Ostrevan::HalvexShared
