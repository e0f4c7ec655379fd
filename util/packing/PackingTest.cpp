/*
 * Pins packed data to exact characters, bytes, bit patterns and hash values, so that a change
 * which would misread stored data fails here. The round trips write a row of fields and read them
 * back in the same order and widths. Where logged errors count, a TestWorld collects them: a first
 * call of Lines drops what came before, and the result of the next one is compared.
 */
#include "shared/TestWorld.h"
#include "util/TestErrors.h"
#include "util/packing/Base64.h"
#include "util/packing/BitStreams.h"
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
    // Lengths of 3, 1 and 5 bytes cover no padding, two signs and one.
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

    // Time between writing and reading must not count: the timer had run 2 seconds when it was
    // written and still gives 2000 ms below.
    world.Sleep(5);
    Base64Reader reader(writer.OutputToString());
    EXPECT_EQ(reader.ReadULong(64), UINT64_MAX - 1);
    EXPECT_EQ(reader.ReadSignedLong(64), INT64_MIN + 1);
    // They come back as -5, 0 and 2 quarters: 0.125 and 0.375 lie halfway between two quarters and
    // go to the even one.
    for (float value : {-1.25f, 0.0f, 0.5f}) EXPECT_EQ(reader.ReadSignedFloat(4, 12), value);
    EXPECT_EQ(reader.ReadSignedDouble(), 0.1);
    EXPECT_FALSE(reader.ReadNullableVector2());
    EXPECT_EQ(reader.ReadNullableVector3(), Vec3(1, 2, 3));
    EXPECT_EQ(reader.ReadQuaternion().z, 6);
    EXPECT_EQ(reader.ReadTimerExcludingAppPauses()->Ms(), 2000);
    EXPECT_TRUE(reader.ReadNullableTimerExAppPauses().IsNull());
}

TEST(BitStreams, PackBitsAndPassWholeValues) {
    TestWorld world;
    MemoryStream stream;
    BitWriter writer(stream);
    world.Lines();
    writer.WriteBits(6, 3);
    // 33 does not fit 5 bits: it is logged and its low bits, 00001, are written. Above the 6 they
    // make 6 + 8 = 0x0E.
    writer.WriteBits(33, 5);
    writer.WriteBits(UINT32_MAX, 32);
    // Waits in the current byte while 7 and é pass it, and comes out as the last byte, 1, when
    // Dispose flushes.
    writer.WriteBit(true);
    writer.Write(std::int16_t(7));
    writer.Write(U'é');
    writer.Dispose();
    EXPECT_EQ(stream.bytes, (Bytes{0x0E, 255, 255, 255, 255, 7, 0, 0xC3, 0xA9, 1}));
    EXPECT_EQ(WithoutLineNumbers(world.Lines()),
              "Error:Enforce failed - '33' should be >= '0' and < '32', but isn't: , caller:WriteBits|");

    BitReader reader(stream);
    EXPECT_EQ(reader.ReadBits(3), 6);
    reader.Flush();
    EXPECT_EQ(reader.ReadBits(32), -1);
    // The copy of `reader` has a stream of its own. The second one shares `stream`, so it moves
    // `reader` past the 7 too.
    EXPECT_TRUE(BitReader(reader).ReadInt16() == 7 && BitReader(stream).ReadInt16() == 7);
    EXPECT_TRUE(reader.ReadChar() == U'é' && reader.ReadBits(8) == 1);
    EXPECT_ERROR_TEXT(reader.ReadBit(), "No more bits to read.");
    EXPECT_ERROR(reader.ReadByte(), EndOfStream);
}

TEST(Half, IsExactToTheBit) {
    // 65504 is the largest finite value, and 65520 already rounds to infinity. 2049 lies halfway
    // between 2048 and 2050 and goes up, to 0x6801.
    for (auto [value, bits] : {std::pair(1.0f, 0x3C00),
                               {-2, 0xC000},
                               {65504, 0x7BFF},
                               {65520, 0x7C00},
                               {1e6f, 0x7C00},
                               {NAN, 0x7E00},
                               {-0.0f, 0x8000},
                               {0x1p-24f, 1},
                               {2049, 0x6801}})
        EXPECT_EQ(Half::From(value).bits, bits) << value;
    EXPECT_EQ(Half{0x2E66}.ToFloat(), 0.0999755859375f);
    for (int bits = 0; bits <= 0xFFFF; ++bits) {
        const float value = Half{std::uint16_t(bits)}.ToFloat();
        // From gives a NaN one fixed pattern besides the sign, so the bits of NaNs are not
        // compared.
        ASSERT_TRUE((bits & 0x7FFF) > 0x7C00 ? std::isnan(value) : Half::From(value).bits == bits) << bits;
    }
}

TEST(BinaryCheckPoint, LogsFailuresAndLargeSizes) {
    using SaveGame::BinaryCheckPoint;
    TestWorld world;
    const auto checkpoint = BinaryCheckPoint::FromBase64String("AQID");
    EXPECT_TRUE(checkpoint.Restore([](BinaryReader& reader) { return reader.ReadUInt16() == 0x0201; }));
    // Three bytes have 24 bits: reading the 25th throws, and Restore gives false.
    EXPECT_FALSE(checkpoint.Restore([](BitReader& reader) { return reader.ReadBits(25) != 0; }));
    EXPECT_FALSE(BinaryCheckPoint::Create([](BinaryWriter&) { throw std::runtime_error("no"); }));
    world.Lines();
    // 16384 bits fill 2048 bytes, which is not yet logged; one bit more needs another byte.
    for (int count : {2048 * 8, 2048 * 8 + 1})
        BinaryCheckPoint::Create([&](BitWriter& writer) {
            for (int i = 0; i < count; ++i) writer.WriteBit(true);
        });
    EXPECT_EQ(world.Lines(), "Error:BinaryCheckpoint really large, size: 2049 bytes!|");
}

TEST(Hashes, NeverChange) {
    EXPECT_EQ(MurmurHash2::ComputeHash(""), 0x106E08D9u);
    EXPECT_EQ(MurmurHash2::ComputeHash("abc"), 0x7EA654A0u);
    // The fifth byte makes a last word of 0, which is not added.
    EXPECT_EQ(MurmurHash2::ComputeHash({"abcd\0", 5}), MurmurHash2::ComputeHash("abcd"));
    const auto hashOf = [](auto value) {
        Hash64Gen gen;
        gen.Add(value);
        return gen.hash;
    };
    // 17 * 486187739 + 1.
    EXPECT_EQ(hashOf(true), 8265191564);
    EXPECT_EQ(hashOf(-1), 8265191562);
    EXPECT_EQ(hashOf(-0.0f), hashOf(0));
    EXPECT_EQ(hashOf(-NAN), hashOf(INFINITY));
}

TEST(BitArrays, WrapTheirIndexesAndHoldLocks) {
    TestWorld world;
    BitArray8 small;
    // 9 names no bit; 33 wraps to 1, which gives the value 2.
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
    // -1 wraps to 63. The holder is dropped at once without a release, so it logs the error
    // checked below, and bit 63 stays.
    lock.GetScopedLock(-1);
    EXPECT_TRUE(lock.IsIndexLocked(63));
    auto gone = std::make_unique<LockMulti>();
    Scoped held = gone->GetScopedLock();
    // `held` is released when the test ends, and must then cope with a lock that is gone.
    gone.reset();
    EXPECT_EQ(WithoutLineNumbers(world.Lines()), "Error:Enforce failed ('False'): , caller:Finalize|");
}
} // namespace

} // namespace Ostrevan::HalvexShared
