/*
 * Tests the collection classes and helpers with small fixed examples, and holds Deque against a
 * std::vector through a long random run. Within a test the steps often build on each other: later
 * expectations read what earlier calls left behind, so moving or adding a call changes the values
 * below it. Misuse is tested by the kind or the text of the error, or by the line it logs. A
 * TestWorld is set up where random numbers or logged lines are needed.
 */
#include "shared/TestWorld.h"
#include "shared/utils/ListUtil.h"
#include "util/TestErrors.h"
#include "util/collections/Deque.h"
#include "util/collections/DictExtensions.h"
#include "util/collections/Grid2D.h"
#include "util/collections/ListExtensions.h"
#include "util/collections/Result.h"
#include "util/collections/RollingWindow.h"
#include "util/collections/SmallCollections.h"

#include <gtest/gtest.h>

namespace Ostrevan::HalvexShared {

namespace {
using namespace ListExtensions;
using Shared::TestWorld;
using Ints = std::vector<int>;

TEST(ListExtensions, PickTrimAndGroup) {
    TestWorld world;
    Ints list{13, 25, 35, 43, 54}, none, shuffled = list;
    // Taken before the shuffle, so that both ways of shuffling start from the same random state
    // and must agree.
    Random twin = world.random;
    Shared::Utils::ListUtil::Shuffle(shuffled);
    EXPECT_EQ(Shuffled(list, twin), shuffled);

    const auto lastDigit = [](int n) { return n % 10; };
    // 25 and 35 both end in 5, and 13 and 43 both in 3: the earlier element wins a tie.
    EXPECT_EQ(MaxElement(list, lastDigit), 25);
    EXPECT_EQ(MinElement(list, lastDigit), 13);
    const std::map<char, int> scores{{'a', 3}, {'b', 5}, {'c', 5}};
    EXPECT_EQ(MaxElement(scores, [](const auto& entry) { return entry.second; }).first, 'b');
    EXPECT_EQ(IndexOf(list, [](int n) { return n % 5 == 0; }), 1);
    EXPECT_EQ(ToList(GroupSelect(list, 2)), (std::vector<Ints>{{13, 25}, {35, 43}, {54}}));
    // Element plus index gives 5, 6, 7, and the last one goes. The vector is a temporary that is
    // gone after this line, so the sequence has to keep its elements itself. It is printed twice
    // below to show that a walk doesn't use it up.
    const auto lazy = WithoutLast(Map(Ints{5, 5, 5}, std::plus()));
    EXPECT_EQ(AsString2(lazy) + AsString2(lazy) + AsString2(WithoutLast(static_cast<Ints*>(nullptr))),
              "[5, 6][5, 6][]");
    EXPECT_EQ(GetRandomElement(WithoutLast(lazy)), 5);
    // A selector may change the elements; of a sequence that can't be changed it gets copies.
    const auto doubled = [](int& n, int) { return n *= 2; };
    Ints changed{1, 2};
    const Ints& constant = list;
    EXPECT_EQ(AsString2(Map(changed, doubled)), "[2, 4]");
    EXPECT_EQ(changed, (Ints{2, 4}));
    EXPECT_EQ(AsString2(Map(lazy, doubled)) + AsString2(WithoutLast(Map(constant, doubled))),
              "[10, 12][26, 50, 70, 86]");
    // A std::vector<bool> hands the selector a proxy. The new list must hold plain values, or
    // clearing the flag below would show through in it.
    std::vector<bool> flags{true, false};
    const auto first = ToList(Map(flags, [](auto flag, int) { return flag; }));
    flags[0] = false;
    EXPECT_TRUE(first[0]);

    EXPECT_EQ(PopLast(list), 54);
    RemoveFirst(list, 1);
    // The list is 25, 35, 43 here. Growing to 9 and cutting to 2 leaves 25, 35; then 5 and 6 join,
    // and negated keys sort it downwards.
    Resize(list, 9);
    Resize(list, 2);
    AddAll(list, lazy);
    Sort(list, std::negate());
    EXPECT_EQ(list, (Ints{35, 25, 6, 5}));
    // Asks the vector to give up spare room, so that adding the list to itself probably
    // reallocates the storage being read.
    list.shrink_to_fit();
    AddAll(list, list);
    EXPECT_EQ(list, (Ints{35, 25, 6, 5, 35, 25, 6, 5}));
    EXPECT_ERROR(RemoveFirst(list, 9), IndexOutOfRange);
    EXPECT_ERROR(Resize(list, -1), IndexOutOfRange);
    EXPECT_ERROR(RemoveLast(none), IndexOutOfRange);
    EXPECT_ERROR(GetRandomElement(none), IndexOutOfRange);
    EXPECT_ERROR(MaxElement(none, lastDigit), InvalidOperation);
}

TEST(ListExtensions, StayInsideTheList) {
    Ints list{1, 2, 3, 4, 5};
    // The five elements at the start make three groups, and the 99 added in each round must
    // neither add groups nor disturb the walk.
    for (const Ints& group : GroupSelect(list, 2)) AddAll(list, Ints(99, group[0]));
    EXPECT_EQ(CountOf(list), 5 + 3 * 99);
    Random random(1);
    // The keys differ from call to call, so no order can be expected. The loop only shows that
    // Sort copes with contradictory comparisons, as it must with the NaN below.
    for (int i = 0; i < 100; ++i) Sort(list, [&](int) { return random.Float(0, 1); });
    std::vector<float> floats{2, NAN, 1};
    Sort(floats, std::identity());
    EXPECT_EQ(AsString2(floats), "[nan, 1, 2]");
    // Sorted by the tens digit alone: 12, 11 and 13 share a key and keep the order they came in.
    Ints hand{31, 12, 32, 11, 33, 13, 21};
    Sort(hand, [](int card) { return card / 10; });
    EXPECT_EQ(hand, (Ints{12, 11, 13, 21, 31, 32, 33}));
}

TEST(SmallCollections, KeepTheirEdges) {
    TestWorld world;
    FastList<int> fast(0);
    AddAll(fast, Ints{1, 2, 3});
    fast.Clear();
    // The old elements can still be read after Clear, and a random pick gives 1 where an empty
    // vector throws.
    EXPECT_EQ(fast[2], 3);
    EXPECT_EQ(GetRandomElement(fast), 1);
    EXPECT_ERROR(fast[4], IndexOutOfRange);

    ListAndSet<int> both(2);
    EXPECT_TRUE(both.Add(1) && !both.Add(1));
    // The list holds 1 twice but the set only once, so removing the first leaves a 1 in the list
    // that Contains no longer finds.
    both.RemoveFirst();
    EXPECT_TRUE(both.Count() == 1 && !both.Contains(1));
    both.Set(0, 2);
    EXPECT_TRUE(both.Contains(2));

    BucketedList<int> buckets(3, 2, 5);
    buckets.SetListForBucket(1, std::make_shared<Ints>(Ints{7, 8}));
    int value = 0;
    world.Lines();
    // With two places to a bucket, index 3 is the second place of bucket 1, hence 8. Bucket 0 was
    // given no list, so TryGet fails and sets the value to 0.
    EXPECT_TRUE(buckets.TryGet(3, value) && value == 8 && !buckets.TryGet(0, value) && value == 0);
    EXPECT_EQ(buckets[0], 0);
    EXPECT_EQ(WithoutLineNumbers(world.Lines()), "Error:Enforce failed - value is null: , caller:Item|");

    LowestTwo<char> lowest;
    // The 5 of c doesn't displace the equal 5 of a, which moves to second place when d arrives
    // with 3.
    for (auto [name, score] : {std::pair('a', 5), {'b', 7}, {'c', 5}, {'d', 3}}) lowest.Add(name, score);
    EXPECT_EQ(lowest.ToString(), "first: 3:d,  second: 5:a");
}

TEST(Deque, BehavesLikeAList) {
    Random random(3);
    Deque<std::string> deque(0);
    std::vector<std::string> list;
    for (int step = 0; step < 3000; ++step) {
        const int size = CountOf(list), at = random.Int(0, size + 1);
        const std::vector<std::string> more(random.Int(0, 4), std::to_string(step));
        // Above 12 elements a removal is certain, so the size can't drift upwards over the 3000
        // steps.
        if (size > 12 || random.Chance(0.3f)) {
            const int count = random.Int(0, size - at + 1);
            deque.RemoveRange(at, count);
            list.erase(list.begin() + at, list.begin() + at + count);
        } else {
            more.size() == 1 ? deque.Insert(at, more[0]) : deque.InsertRange(at, more);
            list.insert(list.begin() + at, more.begin(), more.end());
        }
        // Leaves no spare room, so the next insertion has to grow the buffer, even from a capacity
        // of 0.
        if (step % 50 == 0) deque.SetCapacity(deque.Count());
        ASSERT_EQ(deque.ToArray(), list) << step;
    }
}

TEST(Deque, GrowsAndRefuses) {
    Deque<int> deque(WithoutLast(Ints{1, 2, 3, 4}));
    EXPECT_TRUE(deque.IsFull() && !deque.IsSplit() && Deque<int>(Ints()).Capacity() == 8);
    // The three elements fill the deque, so it doubles to 6; the 0 goes into the last slot and the
    // rest into the first three.
    deque.AddToFront(0);
    EXPECT_TRUE(deque.Capacity() == 6 && deque.IsSplit());
    EXPECT_ERROR_TEXT(deque[4], "Invalid existing index 4 for source length 4");
    EXPECT_ERROR_TEXT(deque.Insert(5, 0), "Invalid new index 5 for source length 4");
    EXPECT_ERROR_TEXT(deque.RemoveRange(2, 5), "Invalid offset (2) or count + (5) for source length 4");
    EXPECT_ERROR_TEXT(Deque<int>().Dequeue(), "The deque is empty.");
    EXPECT_EQ(ErrorOf([&] { deque.SetCapacity(3); })->argument, "value");
    deque.InsertRange(1, deque);
    // The 8 is already written when the text fails to convert, and it must be gone again in the
    // final list.
    EXPECT_ERROR(deque.InsertRange(1, std::vector<std::any>{8, "text"}), InvalidCast);
    EXPECT_EQ(deque.RemoveFromBack(), 3);
    EXPECT_EQ(AsString2(deque), "[0, 0, 1, 2, 3, 1, 2]");

    UntypedDeque untyped(deque);
    Ints array(9);
    // The new element is the eighth, at index 7. 9.0 is a double and so never equals an int 9.
    EXPECT_TRUE(untyped.Add(9) == 7 && !untyped.Contains(9.0));
    untyped.CopyTo(std::span(array), 1);
    EXPECT_EQ(array[8], 9);
    EXPECT_ERROR_TEXT(untyped.Add({}), "Value cannot be null.");
    EXPECT_ERROR_TEXT(untyped.Set(0, "text"), "Value is of incorrect type.");

    DequeAndSet<int> both;
    AddAll(both, Ints{1, 2});
    both.RemoveFirst();
    EXPECT_TRUE(both[0] == 2 && !both.Contains(1));
}

TEST(CollectionHelpers, ViewWhatCountsAndMergeDictionaries) {
    const Ints list{1};
    EXPECT_EQ(&CollectionHelpers::ReifyCollection<int>(list), &list);
    EXPECT_ERROR(CollectionHelpers::ReifyCollection<int>(std::optional<Ints>()), ArgumentNull);
    std::vector<std::any> mixed{1, 2};
    // A view and no copy: the text added later counts at once, but throws only when a walk reaches
    // it.
    const auto view = CollectionHelpers::ReifyCollection<int>(mixed);
    EXPECT_EQ(ToList(view), (Ints{1, 2}));
    mixed.emplace_back("text");
    EXPECT_EQ(view.Count(), 3);
    EXPECT_ERROR(ToList(view), InvalidCast);

    std::map<std::string, int> counts{{"a", INT_MAX}};
    DictExtensions::AddAllFromDict(counts, {{"a", 1}, {"b", 3}});
    DictExtensions::SetAllFromDict(counts, nullptr);
    EXPECT_EQ(DictExtensions::AsString(DictExtensions::Copy(&counts)), R"({"a":-2147483648, "b":3})");
}

TEST(Grid2D, WalksAndMirrors) {
    Grid2D<int> grid(3, 3), wide(3, 2);
    grid.grid = {0, 1, 2, 3, 4, 5, 6, 7, 8};
    const auto cells = [](const auto& walk) {
        return Join(walk, [](auto inf) { return PlainText(inf.cell); }, "");
    };
    EXPECT_EQ(cells(grid.AllNeighbours(0, 0)) + " " + cells(grid.AllNeighbours(1, 1)), "134 01235678");
    EXPECT_EQ(cells(grid.AllNonDiagonalNeighbours({1, 1})), "7135");
    EXPECT_EQ(grid.GetBounds([](int cell) { return cell == 5 || cell == 7; }),
              std::pair(Vec2Int{1, 1}, Vec2Int{2, 2}));
    grid.FlipVertical();
    EXPECT_EQ(cells(grid), "678345012");
    grid.FlipHorizontal();
    EXPECT_EQ(cells(grid), "876543210");
    wide.Set({7, 2, 0});
    // The 7 moves from (2, 0) to (0, 2) in a grid 2 wide, which is place 2 * 2 + 0 = 4.
    EXPECT_EQ(ToList(wide.CloneWithFlippedXY())[4].ToString(), "CellInf { cell = 7, x = 0, y = 2 }");
    EXPECT_ERROR(wide.Get(3, 0), IndexOutOfRange);
    EXPECT_TRUE(Grid2D<std::shared_ptr<int>>(0, 0).GetOrNew({1, 1}));
}

TEST(RollingWindow, EvictsTheOldest) {
    RollingWindow<int> window(3, {1, 2}), overfull(2, {1, 2, 3});
    int popped = -1;
    // Nothing is evicted while there is room, and the output argument then keeps its -1.
    EXPECT_TRUE(!window.Add(3, popped) && popped == -1);
    EXPECT_EQ(window.Add(4), 1);
    // This window starts with one element too many, and adding evicts just one, so it still holds
    // three.
    overfull.JustAdd(4);
    EXPECT_EQ(window.ToArray(), (Ints{2, 3, 4}));
    EXPECT_EQ(overfull.ToArray(), window.ToArray());
    EXPECT_ERROR(RollingWindow<int>(0).Add(1), InvalidOperation);
}

TEST(Result, IsAValueOrAnError) {
    // An empty exception_ptr is no error: the result counts as a success with the value 0.
    const Functional::Result<int> good = 3, bad = std::runtime_error("no"), none = std::exception_ptr();
    EXPECT_EQ(int(good) + int(none), 3);
    EXPECT_EQ(bad.Match([](int) { return std::string(); }, Shared::TextOf), "no");
    EXPECT_ERROR_TEXT(int(bad), "Cannot access value on error result");
    EXPECT_ERROR_TEXT(good.Error(), "Cannot access error on success result");
}
} // namespace

} // namespace Ostrevan::HalvexShared
