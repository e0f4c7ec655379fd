#include "shared/TestWorld.h"
#include "util/TestErrors.h"
#include "util/packing/Base64.h"
#include "util/packing/Hashes.h"

#include <gtest/gtest.h>

namespace Ostrevan::HalvexShared {

namespace {
using Shared::TestWorld;

TEST(Base64, WritesTheStoredForms) {
    Base64ReusableWriter reusable;
    Base64Writer& writer = reusable.GetAndResetWriter();
    writer.Add(true);
    writer.Add(5, 3);
    writer.AddSigned(-3, 4);
    EXPECT_EQ(writer.OutputToString(), "rB");
    reusable.GetAndResetWriter().AddSignedFloat(1);
    EXPECT_EQ(writer.OutputToString(), "AAAg/A");
    EXPECT_EQ(Base64::UIntToBase64String(123456), "AAeJA");
    EXPECT_EQ(Base64::Base64ToUInt32("AAeJA!"), 123456u);
    for (auto [bytes, text] :
         {std::pair(Bytes{1, 2, 3}, "AQID"), {{255}, "/w=="}, {{1, 2, 3, 251, 240}, "AQID+/A="}}) {
        EXPECT_EQ(Base64::Encode(bytes), text);
        EXPECT_EQ(Base64::Decode(text), bytes);
    }

    EXPECT_ERROR_TEXT(Base64::Base64ToUInt32("AA=AA"), "Invalid base-64 character:= (61)");
    EXPECT_ERROR(Base64::Base64ToUInt32("AAAA"), IndexOutOfRange);
    EXPECT_ERROR(Base64Reader("A").ReadInt(7), IndexOutOfRange);
    EXPECT_ERROR(Base64Reader("€").ReadBit(), InvalidData);
    EXPECT_ERROR(Base64::Decode("A==="), InvalidData);
}

TEST(Base64, ReadsEveryFormBack) {
    TestWorld world;
    world.clock.unscaledNow = 1;
    TimerExcludingAppPauses timer;
    world.Sleep(2);
    Base64Writer writer;
    writer.Add(UINT64_MAX - 1, 64);
    writer.AddSigned(INT64_MIN + 1, 64);
    for (float value : {-1.25f, 0.125f, 0.375f}) writer.AddSignedFloat(value, 4, 12);
    writer.AddSignedDouble(0.1);
    writer.Add(std::optional<Vec2>());
    writer.Add(std::optional(Vec3(1, 2, 3)));
    writer.Add(Quat{4, 5, 6, 7});
    writer.Add(&timer);
    writer.Add(NullableTimerExAppPauses());

    world.Sleep(5);
    Base64Reader reader(writer.OutputToString());
    EXPECT_EQ(reader.ReadULong(64), UINT64_MAX - 1);
    EXPECT_EQ(reader.ReadSignedLong(64), INT64_MIN + 1);
    for (float value : {-1.25f, 0.0f, 0.5f}) EXPECT_EQ(reader.ReadSignedFloat(4, 12), value);
    EXPECT_EQ(reader.ReadSignedDouble(), 0.1);
    EXPECT_FALSE(reader.ReadNullableVector2());
    EXPECT_EQ(reader.ReadNullableVector3(), Vec3(1, 2, 3));
    EXPECT_EQ(reader.ReadQuaternion().z, 6);
    EXPECT_EQ(reader.ReadTimerExcludingAppPauses()->Ms(), 2000);
    EXPECT_TRUE(reader.ReadNullableTimerExAppPauses().IsNull());
}

TEST(Hashes, NeverChange) {
    EXPECT_EQ(MurmurHash2::ComputeHash(""), 0x106E08D9u);
    EXPECT_EQ(MurmurHash2::ComputeHash("abc"), 0x7EA654A0u);
    EXPECT_EQ(MurmurHash2::ComputeHash({"abcd\0", 5}), MurmurHash2::ComputeHash("abcd"));
    const auto hashOf = [](auto value) {
        Hash64Gen gen;
        gen.Add(value);
        return gen.hash;
    };
    EXPECT_EQ(hashOf(true), 8265191564);
    EXPECT_EQ(hashOf(-1), 8265191562);
    EXPECT_EQ(hashOf(-0.0f), hashOf(0));
    EXPECT_EQ(hashOf(-NAN), hashOf(INFINITY));
}

TEST(BitArrays, WrapTheirIndexesAndHoldLocks) {
    TestWorld world;
    BitArray8 small;
    small.Set(9);
    small.Set(33);
    EXPECT_EQ(small.Bits, 2);

    LockMulti lock;
    lock.AddLock(67);
    world.Lines();
    {
        Scoped held = lock.GetScopedLock(4);
        lock.SetLocked(false);
        EXPECT_EQ(lock.Count(), 2);
    }
    EXPECT_EQ(lock.lockArr.ToString(), "BitArray64{" + std::string(60, '0') + "1000}");
    lock.GetScopedLock(-1);
    EXPECT_TRUE(lock.IsIndexLocked(63));
    EXPECT_EQ(WithoutLineNumbers(world.Lines()), "Error:Enforce failed ('False'): , caller:Finalize|");
}
} // namespace

} // namespace Ostrevan::HalvexShared
