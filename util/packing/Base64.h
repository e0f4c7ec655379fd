// Bit fields as short texts for the preference store. Each character holds six bits of one stream, and fields
// go least significant bit first. Widths are not stored: reader and writer must agree field by field.
//
//   Base64Writer writer;                            Base64Reader reader(text);
//   writer.Add(level, 12);                          level = reader.ReadInt(12);
//   text = writer.OutputToString();
#pragma once

#include "runtime/math/Rotation.h"
#include "util/packing/BitArrays.h"
#include "util/text/StringExtensions.h"
#include "util/time/Timers.h"

namespace Ostrevan::HalvexShared {

class Base64Writer {
public:
    explicit Base64Writer(int capacity = 0) { own_.reserve(capacity); }
    // Appends to the caller's text.
    explicit Base64Writer(std::string& builder) : given_(&builder) {}

    // A template, so that neither a pointer nor a number without its width passes for a bool.
    template <std::same_as<bool> Bool> void Add(Bool b) { Add(b, 1); }
    // The low `bits` bits, up to 64; what does not fit is dropped silently.
    void Add(std::uint64_t v, int bits);
    // A bit for "above zero", then the magnitude.
    void AddSigned(std::int64_t v, int bits);
    // Fixed point.
    void AddSignedFloat(float f, int multiplier, int bits);
    void AddSignedFloat(float f) { Add(std::bit_cast<std::uint32_t>(f), 32); }
    void AddSignedDouble(double v) { Add(std::bit_cast<std::uint64_t>(v), 64); }
    void Add(Vec2 v) { AddFloats({v.x, v.y}); }
    void Add(Vec3 v) { AddFloats({v.x, v.y, v.z}); }
    void Add(Quat q) { AddFloats({q.x, q.y, q.z, q.w}); }

    // These begin with a bit for "present".
    template <OneOf<Vec2, Vec3> Vector> void Add(const std::optional<Vector>& v) {
        Add(v.has_value());
        if (v) Add(*v);
    }
    void Add(const TimerExcludingAppPauses* timer);
    void Add(const NullableTimerExAppPauses& timer);

    void OutputCharIfNecessary();
    // Ends the record; Reset starts the next.
    std::string OutputToString();
    void Reset();

private:
    std::string& Output() { return given_ ? *given_ : own_; }
    void OutputChar();
    void AddFloats(std::initializer_list<float> values);

    std::string own_, *given_ = nullptr;
    BitArray64 bitArr_; // of the pending character
    int bitArrPos_ = 0;
};

// Throws at the end of the text, and at a character that is not of the alphabet.
class Base64Reader {
public:
    explicit Base64Reader(std::string_view text) : sr_(text) {}

    bool ReadBit() { return ReadULong(1); }
    bool ReadBool() { return ReadBit(); }
    std::uint64_t ReadULong(int bits);
    std::uint32_t ReadUInt(int bits) { return std::uint32_t(ReadULong(bits)); }
    std::uint16_t ReadUShort(int bits) { return std::uint16_t(ReadULong(bits)); }
    std::uint8_t ReadByte(int bits) { return std::uint8_t(ReadULong(bits)); }
    std::int64_t ReadLong(int bits) { return std::int64_t(ReadULong(bits)); }
    int ReadInt(int bits) { return int(ReadULong(bits)); }
    std::int64_t ReadSignedLong(int bits);
    int ReadSignedInt(int bits) { return int(ReadSignedLong(bits)); }
    float ReadSignedFloat(int multiplier, int bits) { return float(ReadSignedInt(bits)) / float(multiplier); }
    float ReadSignedFloat() { return std::bit_cast<float>(ReadUInt(32)); }
    double ReadSignedDouble() { return std::bit_cast<double>(ReadULong(64)); }
    // Braces read from left to right.
    Vec2 ReadVector2() { return {ReadSignedFloat(), ReadSignedFloat()}; }
    Vec3 ReadVector3() { return {ReadVector2(), ReadSignedFloat()}; }
    Quat ReadQuaternion() {
        return {ReadSignedFloat(), ReadSignedFloat(), ReadSignedFloat(), ReadSignedFloat()};
    }

    std::optional<Vec2> ReadNullableVector2() {
        return ReadBool() ? std::optional(ReadVector2()) : std::nullopt;
    }
    std::optional<Vec3> ReadNullableVector3() {
        return ReadBool() ? std::optional(ReadVector3()) : std::nullopt;
    }
    std::optional<TimerExcludingAppPauses> ReadTimerExcludingAppPauses();
    NullableTimerExAppPauses ReadNullableTimerExAppPauses();
    void ReadNullableTimerExAppPauses(NullableTimerExAppPauses& timer);

    // At most `max` bits, and never past the current character.
    std::uint64_t ReadChunk(int max, int& nRead);

private:
    MyStringReader sr_;
    BitArray64 bitArr_;
    int bitArrPos_ = 6; // none is loaded
};

// Keeps one writer and its buffer from save to save.
class Base64ReusableWriter {
public:
    void Allocate(int capacity);
    Base64Writer& GetAndResetWriter();

private:
    std::optional<Base64Writer> writer_;
};

namespace Base64 {
// The low 30 bits as five characters, most significant first.
std::string UIntToBase64String(std::uint32_t value);
std::uint32_t Base64ToUInt32(std::string_view text);

// Standard base64 with padding. Reading skips white space and throws on anything else.
std::string Encode(const Bytes& bytes);
Bytes Decode(std::string_view text);
} // namespace Base64

} // namespace Ostrevan::HalvexShared
