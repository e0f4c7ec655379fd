#include "shared/TestWorld.h"
#include "shared/utils/ListUtil.h"
#include "util/TestErrors.h"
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
    Random twin = world.random;
    Shared::Utils::ListUtil::Shuffle(shuffled);
    EXPECT_EQ(Shuffled(list, twin), shuffled);

    const auto lastDigit = [](int n) { return n % 10; };
    EXPECT_EQ(MaxElement(list, lastDigit), 25);
    EXPECT_EQ(MinElement(list, lastDigit), 13);
    EXPECT_EQ(IndexOf(list, [](int n) { return n % 5 == 0; }), 1);
    EXPECT_EQ(ToList(GroupSelect(list, 2)), (std::vector<Ints>{{13, 25}, {35, 43}, {54}}));
    const auto lazy = WithoutLast(Map(Ints{5, 5, 5}, std::plus()));
    EXPECT_EQ(AsString2(lazy) + AsString2(lazy) + AsString2(WithoutLast(static_cast<Ints*>(nullptr))),
              "[5, 6][5, 6][]");
    EXPECT_EQ(GetRandomElement(WithoutLast(lazy)), 5);

    EXPECT_EQ(PopLast(list), 54);
    RemoveFirst(list, 1);
    Resize(list, 9);
    Resize(list, 2);
    AddAll(list, lazy);
    Sort(list, std::negate());
    EXPECT_EQ(list, (Ints{35, 25, 6, 5}));
    EXPECT_ERROR(RemoveFirst(list, 5), IndexOutOfRange);
    EXPECT_ERROR(Resize(list, -1), IndexOutOfRange);
    EXPECT_ERROR(RemoveLast(none), IndexOutOfRange);
    EXPECT_ERROR(GetRandomElement(none), IndexOutOfRange);
    EXPECT_ERROR(MaxElement(none, lastDigit), InvalidOperation);
}

TEST(SmallCollections, KeepTheirEdges) {
    TestWorld world;
    FastList<int> fast(0);
    AddAll(fast, Ints{1, 2, 3});
    fast.Clear();
    EXPECT_EQ(fast[2], 3);
    EXPECT_ERROR(fast[4], IndexOutOfRange);

    ListAndSet<int> both(2);
    EXPECT_TRUE(both.Add(1) && !both.Add(1));
    both.RemoveFirst();
    EXPECT_TRUE(both.Count() == 1 && !both.Contains(1));
    both.Set(0, 2);
    EXPECT_TRUE(both.Contains(2));

    BucketedList<int> buckets(3, 2, 5);
    buckets.SetListForBucket(1, std::make_shared<Ints>(Ints{7, 8}));
    int value = 0;
    world.Lines();
    EXPECT_TRUE(buckets.TryGet(3, value) && value == 8 && !buckets.TryGet(0, value) && value == 0);
    EXPECT_EQ(buckets[0], 0);
    EXPECT_EQ(WithoutLineNumbers(world.Lines()), "Error:Enforce failed - value is null: , caller:Item|");

    LowestTwo<char> lowest;
    for (auto [name, score] : {std::pair('a', 5), {'b', 7}, {'c', 5}, {'d', 3}}) lowest.Add(name, score);
    EXPECT_EQ(lowest.ToString(), "first: 3:d,  second: 5:a");
}

TEST(RollingWindow, EvictsTheOldest) {
    RollingWindow<int> window(3, {1, 2}), overfull(2, {1, 2, 3});
    int popped = -1;
    EXPECT_TRUE(!window.Add(3, popped) && popped == -1);
    EXPECT_EQ(window.Add(4), 1);
    overfull.JustAdd(4);
    EXPECT_EQ(window.ToArray(), (Ints{2, 3, 4}));
    EXPECT_EQ(overfull.ToArray(), window.ToArray());
    EXPECT_ERROR(RollingWindow<int>(0).Add(1), InvalidOperation);
}

TEST(Result, IsAValueOrAnError) {
    const Functional::Result<int> good = 3, bad = std::runtime_error("no"), none = std::exception_ptr();
    EXPECT_EQ(int(good) + int(none), 3);
    EXPECT_EQ(bad.Match([](int) { return std::string(); }, Shared::TextOf), "no");
    EXPECT_ERROR_TEXT(int(bad), "Cannot access value on error result");
    EXPECT_ERROR_TEXT(good.Error(), "Cannot access error on success result");
}
} // namespace

} // namespace Ostrevan::HalvexShared
