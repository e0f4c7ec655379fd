/*
 * Turns texts, characters and bit fields into bytes and back, and wraps both directions in
 * checkpoints. BitWriter collects bits in one byte and passes it to the stream when it is full,
 * while whole values go straight to the stream, so the order of the bytes depends on when Flush is
 * called. BitReader mirrors this with a current byte of its own. A checkpoint runs a callback on
 * such a writer or reader, and turns an exception into an empty result or false.
 */
#include "util/packing/BitStreams.h"

#include "runtime/base/Text.h"
#include "util/checks/LibraryError.h"
#include "util/packing/Base64.h"

namespace Ostrevan::HalvexShared {

using Shared::Log;
using Shared::LogFailure;

namespace {
int CheckedWidth(int bitCount) {
    if (bitCount < 0 || bitCount > 32)
        throw LibraryError(ErrorKind::ArgumentOutOfRange, "A field has 0 to 32 bits.", "bitCount");
    return bitCount;
}

// The reader works on its own copy of the bytes, so one checkpoint can be restored many times.
// `restored` stays false when `read` throws.
template <class Reader> bool RestoreFrom(const Bytes& bytes, const Callback<bool(Reader&)>& read) {
    Reader reader(bytes);
    bool restored = false;
    LogFailure([&] { restored = read(reader); });
    return restored;
}
} // namespace

Bytes BinaryWriter::Encoded(std::u32string_view characters) const {
    if (encoding_ == Encoding::Utf8) return StringExtensions::AsStream(EncodeUtf8(characters)).bytes;
    MemoryStream stream;
    // Takes plain numbers below, so its own encoding does not matter and Encoded is not entered
    // again.
    BinaryWriter units(stream);
    if (encoding_ == Encoding::Utf16)
        for (char16_t unit : EncodeUtf16(characters)) units.Write(std::uint16_t(unit));
    else
        for (char32_t c : characters) units.Write(std::uint8_t(c < 0x100 ? c : '?'));
    return std::move(stream.bytes);
}

void BinaryWriter::Write(char32_t character) { output_->Write(Encoded({&character, 1})); }

void BinaryWriter::Write(std::string_view text) {
    const Bytes bytes = Encoded(DecodeUtf8(text));
    std::size_t length = bytes.size();
    // Low seven bits first, with the high bit set while more follow: 300 bytes give 0xAC, 0x02.
    for (; length >= 0x80; length >>= 7) Write(std::uint8_t(length | 0x80));
    Write(std::uint8_t(length));
    output_->Write(bytes);
}

std::string_view BinaryReader::Take(std::size_t count) {
    // Checked before the position moves, so a failed read takes nothing. The view returned points
    // into the stream's bytes: copy it before they change.
    if (count > BytesLeft()) throw LibraryError(ErrorKind::EndOfStream, "No more bytes to read.");
    input_->position += count;
    return {reinterpret_cast<const char*>(input_->bytes.data()) + input_->position - count, count};
}

char32_t BinaryReader::ReadChar() {
    const std::uint8_t lead = ReadByte();
    return DecodeUtf8(std::string(1, char(lead)).append(Take(Utf8Length(lead) - 1)))[0];
}

std::string BinaryReader::ReadString() {
    std::uint64_t length = 0;
    // Five bytes at most, which is 35 bits; a fifth with its high bit set ends in the throw.
    for (int shift = 0; shift < 35; shift += 7) {
        const std::uint64_t part = ReadByte();
        length |= (part & 0x7F) << shift;
        if (part < 0x80) return std::string(Take(length));
    }
    throw LibraryError(ErrorKind::InvalidData, "Invalid length of a text.");
}

void BitWriter::WriteBit(bool bit) {
    currentByte_ |= bit << bitPosition_;
    if (++bitPosition_ == 8) FlushCurrentByte();
}

void BitWriter::WriteBits(int value, int bitCount) {
    // The shift is done in 64 bits, so a width of 32 gives the limit 2^32 without overflow. A bad
    // width throws before a bit is written.
    Enforce::InRange(value, 0, std::int64_t(1) << CheckedWidth(bitCount));
    WriteLowBits(value, bitCount);
}

void BitWriter::WriteBits(std::uint32_t value, int bitCount) {
    Enforce::LessThan(value, std::int64_t(1) << CheckedWidth(bitCount));
    WriteLowBits(value, bitCount);
}

void BitWriter::WriteLowBits(std::uint32_t value, int bitCount) {
    for (int i = 0; i < bitCount; ++i) WriteBit(value >> i & 1);
}

void BitWriter::FlushCurrentByte() {
    // Cleared for the next bits, as WriteBit can set bits but not clear them.
    Write(std::exchange(currentByte_, 0));
    bitPosition_ = 0;
}

void BitWriter::Flush() {
    if (bitPosition_ > 0) FlushCurrentByte();
}

void BitWriter::Dispose() {
    Flush();
    BinaryWriter::Dispose();
}

void BitReader::FillCurrentByte() {
    endOfStream_ |= BytesLeft() == 0;
    if (endOfStream_) return;
    currentByte_ = ReadByte();
    bitPosition_ = 0;
}

bool BitReader::ReadBit() {
    // 8 means used up, so the first call loads a byte too.
    if (bitPosition_ == 8) FillCurrentByte();
    if (endOfStream_) throw LibraryError(ErrorKind::EndOfStream, "No more bits to read.");
    return currentByte_ >> bitPosition_++ & 1;
}

int BitReader::ReadBits(int bitCount) {
    std::uint32_t result = 0;
    for (int i = 0, count = CheckedWidth(bitCount); i < count; ++i) result |= std::uint32_t(ReadBit()) << i;
    // A field of 32 set bits comes back as -1.
    return int(result);
}

namespace SaveGame {
std::optional<BinaryCheckPoint> BinaryCheckPoint::Create(const Callback<void(BinaryWriter&)>& write) {
    MemoryStream stream;
    BinaryWriter writer(stream);
    if (!LogFailure([&] { write(writer); })) return std::nullopt;
    if (stream.bytes.size() > 512)
        Log::Warning(Format("Checkpoint written. size={0} bytes", stream.bytes.size()));
    return BinaryCheckPoint(std::move(stream.bytes));
}

std::optional<BinaryCheckPoint> BinaryCheckPoint::Create(const Callback<void(BitWriter&)>& write) {
    MemoryStream stream;
    BitWriter writer(stream);
    if (!LogFailure([&] { write(writer); })) return std::nullopt;
    // Without this the last bits, when they do not fill a byte, would be missing from the
    // checkpoint.
    writer.Flush();
    if (stream.bytes.size() > 2048)
        Log::Error(Format("BinaryCheckpoint really large, size: {0} bytes!", stream.bytes.size()));
    return BinaryCheckPoint(std::move(stream.bytes));
}

bool BinaryCheckPoint::Restore(const Callback<bool(BinaryReader&)>& read) const {
    return RestoreFrom(checkpointData_, read);
}
bool BinaryCheckPoint::Restore(const Callback<bool(BitReader&)>& read) const {
    return RestoreFrom(checkpointData_, read);
}

std::string BinaryCheckPoint::ToBase64String() const { return Base64::Encode(checkpointData_); }
BinaryCheckPoint BinaryCheckPoint::FromBase64String(std::string_view text) {
    return BinaryCheckPoint(Base64::Decode(text));
}
} // namespace SaveGame

} // namespace Ostrevan::HalvexShared
