/*
 * Checks when two Callbacks count as equal and what Callback and Ref do once the object behind
 * them is gone. Counter and Piece derive from Referable, which ties them to that tracking.
 * Counter's running total shows whether a call arrived.
 */
#include "runtime/base/Callback.h"

#include <gtest/gtest.h>
#include <string>

static int Doubled(int n) { return 2 * n; }

struct Counter : Referable {
    int total = 0;
    void Add(int n) { total += n; }
    void Subtract(int n) { total -= n; }
};

TEST(Callbacks, AreEqualByReceiverAndOperation) {
    using Call = Callback<void(int)>;
    Counter a, b;
    EXPECT_EQ(Call(&a, &Counter::Add), Call(&a, &Counter::Add));
    EXPECT_FALSE(Call(&a, &Counter::Add) == Call(&b, &Counter::Add));
    EXPECT_FALSE(Call(&a, &Counter::Add) == Call(&a, &Counter::Subtract));
    EXPECT_FALSE(Call(&a, &Counter::Add) == Call());

    const auto lambda = [&a](int n) { a.Add(n); };
    EXPECT_EQ(Call(lambda), Call(lambda));
    const std::string large[3] = {"one", "two", "three"};
    const Call kept = [large, &a](int n) { a.Add(n + int(large[0].size())); };
    EXPECT_EQ(kept, Call(kept));
    // Adds 1 plus the 3 letters of "one", so the total goes from 0 to 4; the comparisons above
    // call nothing.
    kept(1);
    EXPECT_EQ(a.total, 4);
    const Call named = [name = std::string("one"), &a](int n) { a.Add(n + int(name.size())); };
    EXPECT_EQ(named, Call(named));
    EXPECT_FALSE(named == kept);

    const Callback<int(int)> plain = Doubled;
    EXPECT_TRUE(plain(3) == 6 && plain == &Doubled);
}

TEST(Callbacks, LeaveAForgottenReceiverAlone) {
    Callback<void(int)> call;
    call(1);
    {
        Counter gone;
        call = {&gone, &Counter::Add};
        call(2);
        EXPECT_EQ(gone.total, 2);
    }
    // The receiver's scope has ended, so this call must do nothing; there is no total left to
    // compare.
    call(3);
}

TEST(References, KnowDestroyedFromForgotten) {
    struct Piece : Referable {
        int value = 1;
        void Destroy() { MarkDestroyed(); }
    };
    auto piece = std::make_unique<Piece>();
    Ref<Piece> ref = piece.get(), copy = ref;
    EXPECT_TRUE(ref);
    EXPECT_EQ(ref, copy);
    piece->Destroy();
    EXPECT_FALSE(ref);
    EXPECT_TRUE(ref == nullptr);
    // Piece is marked destroyed but its memory still exists: the reference already equals null,
    // yet writing through it works until the reset below.
    ref->value = 2;
    piece.reset();
    auto another = std::make_unique<Piece>(); // takes over the record
    EXPECT_FALSE(ref);
    EXPECT_THROW(ref->value = 3, DeadReference);
}
