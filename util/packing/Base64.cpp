#include "util/packing/Base64.h"

#include "runtime/base/Text.h"
#include "util/checks/LibraryError.h"
#include "util/text/Numbers.h"

#include <array>

namespace Ostrevan::HalvexShared {

namespace {
constexpr std::string_view ALPHABET = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr std::uint8_t UNKNOWN = 127;
constexpr auto base64ReverseLookup = [] {
    std::array<std::uint8_t, 256> values;
    values.fill(UNKNOWN);
    for (std::uint8_t i = 0; i < ALPHABET.size(); ++i) values[ALPHABET[i]] = i;
    return values;
}();

std::uint32_t ValueOf(char32_t character, ErrorKind kind) {
    if (character < base64ReverseLookup.size() && base64ReverseLookup[character] != UNKNOWN)
        return base64ReverseLookup[character];
    throw LibraryError(kind,
                       Format("Invalid base-64 character:{0} ({1})", EncodeUtf8(character), int(character)));
}

constexpr std::uint64_t LowBits(std::uint64_t value, int count) { return value & ((1u << count) - 1); }
} // namespace

void Base64Writer::Add(std::uint64_t v, int bits) {
    while (bits > 0) {
        const int taken = std::min(bits, 6 - bitArrPos_);
        bitArr_.SetBits(LowBits(v, taken) << bitArrPos_);
        bitArrPos_ += taken;
        v >>= taken;
        bits -= taken;
        OutputCharIfNecessary();
    }
}

void Base64Writer::AddSigned(std::int64_t v, int bits) {
    Add(v > 0);
    Add(v < 0 ? -std::uint64_t(v) : v, bits - 1);
}

void Base64Writer::AddSignedFloat(float f, int multiplier, int bits) {
    AddSigned(TruncateToInt64(std::nearbyint(f * float(multiplier))), bits);
}

void Base64Writer::AddFloats(std::initializer_list<float> values) {
    for (float value : values) AddSignedFloat(value);
}

void Base64Writer::Add(const TimerExcludingAppPauses* timer) {
    Add(timer != nullptr);
    if (timer) AddSignedFloat(timer->TimePassedInSeconds());
}

void Base64Writer::Add(const NullableTimerExAppPauses& timer) {
    Add(!timer.IsNull());
    if (!timer.IsNull()) AddSignedFloat(timer.TimePassedInSeconds());
}

void Base64Writer::OutputChar() {
    Output() += ALPHABET[bitArr_.Bits];
    bitArr_ = {};
    bitArrPos_ = 0;
}

void Base64Writer::OutputCharIfNecessary() {
    if (bitArrPos_ == 6) OutputChar();
}

std::string Base64Writer::OutputToString() {
    if (bitArrPos_ > 0) OutputChar();
    return Output();
}

void Base64Writer::Reset() {
    Output().clear();
    bitArr_ = {};
    bitArrPos_ = 0;
}

std::uint64_t Base64Reader::ReadChunk(int max, int& nRead) {
    if (bitArrPos_ == 6) {
        bitArr_.Bits = ValueOf(sr_.Read(), ErrorKind::InvalidData);
        bitArrPos_ = 0;
    }
    nRead = std::clamp(max, 0, 6 - bitArrPos_);
    const std::uint64_t chunk = LowBits(bitArr_.Bits >> bitArrPos_, nRead);
    bitArrPos_ += nRead;
    return chunk;
}

std::uint64_t Base64Reader::ReadULong(int bits) {
    if (bits > 64) throw LibraryError(ErrorKind::ArgumentOutOfRange, "A field has at most 64 bits.", "bits");
    std::uint64_t result = 0;
    for (int shift = 0, nRead = 0; shift < bits; shift += nRead)
        result |= ReadChunk(bits - shift, nRead) << shift;
    return result;
}

std::int64_t Base64Reader::ReadSignedLong(int bits) {
    const bool isPositive = ReadBool();
    const std::uint64_t magnitude = ReadULong(bits - 1);
    return std::int64_t(isPositive ? magnitude : -magnitude);
}

std::optional<TimerExcludingAppPauses> Base64Reader::ReadTimerExcludingAppPauses() {
    if (!ReadBool()) return std::nullopt;
    TimerExcludingAppPauses timer;
    timer.SetTimePassedInSeconds(ReadSignedFloat());
    return timer;
}

NullableTimerExAppPauses Base64Reader::ReadNullableTimerExAppPauses() {
    NullableTimerExAppPauses timer;
    ReadNullableTimerExAppPauses(timer);
    return timer;
}

void Base64Reader::ReadNullableTimerExAppPauses(NullableTimerExAppPauses& timer) {
    timer.isInited = ReadBool();
    if (timer.isInited) timer.SetTimePassedInSeconds(ReadSignedFloat());
}

void Base64ReusableWriter::Allocate(int capacity) {
    if (Enforce::Null(writer_)) writer_.emplace(capacity);
}

Base64Writer& Base64ReusableWriter::GetAndResetWriter() {
    if (!writer_) writer_.emplace();
    writer_->Reset();
    return *writer_;
}

std::string Base64::UIntToBase64String(std::uint32_t value) {
    std::string text;
    for (int shift = 24; shift >= 0; shift -= 6) text += ALPHABET[value >> shift & 63];
    return text;
}

std::uint32_t Base64::Base64ToUInt32(std::string_view text) {
    MyStringReader reader(text);
    std::uint32_t result = 0;
    for (int i = 0; i < 5; ++i) result = result << 6 | ValueOf(reader.Read(), ErrorKind::Argument);
    return result;
}

std::string Base64::Encode(const Bytes& bytes) {
    std::string text;
    for (std::size_t at = 0; at < bytes.size(); at += 3) {
        const std::size_t count = std::min<std::size_t>(3, bytes.size() - at);
        std::uint32_t group = 0;
        for (std::size_t i = 0; i < count; ++i) group |= bytes[at + i] << (16 - 8 * i);
        for (std::size_t i = 0; i < 4; ++i) text += i <= count ? ALPHABET[group >> (18 - 6 * i) & 63] : '=';
    }
    return text;
}

Bytes Base64::Decode(std::string_view text) {
    std::u32string digits = DecodeUtf8(text);
    std::erase_if(digits, [](char32_t c) { return c == ' ' || c == '\t' || c == '\r' || c == '\n'; });
    if (digits.size() % 4 != 0)
        throw LibraryError(ErrorKind::InvalidData, "Invalid length of a base-64 text.");
    for (int i = 0; i < 2 && digits.ends_with('='); ++i) digits.pop_back();

    Bytes bytes;
    std::uint32_t pending = 0;
    int count = 0;
    for (char32_t digit : digits) {
        pending = pending << 6 | ValueOf(digit, ErrorKind::InvalidData);
        count += 6;
        if (count >= 8) bytes.push_back(std::uint8_t(pending >> (count -= 8)));
    }
    return bytes;
}

} // namespace Ostrevan::HalvexShared
