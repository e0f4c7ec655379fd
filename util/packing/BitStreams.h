// Binary data: whole values little-endian, bit fields least significant bit first. Reading past the end
// throws.
#pragma once

#include "runtime/base/Callback.h"
#include "util/packing/Half.h"
#include "util/packing/MemoryStream.h"

#include <optional>
#include <string>

namespace Ostrevan::HalvexShared {

// Of what is written; readers know UTF-8 only.
enum class Encoding { Utf8, Utf16, Latin1 };

class BinaryWriter {
public:
    explicit BinaryWriter(OutputStream& output, Encoding encoding = Encoding::Utf8)
        : output_(&output),
          encoding_(encoding) {}
    explicit BinaryWriter(std::unique_ptr<OutputStream> output)
        : owned_(std::move(output)),
          output_(owned_.get()) {}

    // As many bytes as the type has.
    template <class Number>
        requires std::is_arithmetic_v<Number>
    void Write(Number value) {
        static_assert(std::endian::native == std::endian::little);
        output_->Write({reinterpret_cast<const std::uint8_t*>(&value), sizeof value});
    }
    void Write(char32_t character);
    void Write(char character) { Write(char32_t(std::uint8_t(character))); }
    // After its length in bytes, seven bits a byte.
    void Write(std::string_view text);
    // Closes the stream.
    void Dispose() { output_->Close(); }

private:
    Bytes Encoded(std::u32string_view characters) const;

    std::unique_ptr<OutputStream> owned_;
    OutputStream* output_;
    Encoding encoding_ = Encoding::Utf8;
};

class BinaryReader {
public:
    // Refers to the stream, which must outlive it: it reads on from where that is, and moves it along. One
    // that is moved in becomes its own.
    explicit BinaryReader(MemoryStream& input) : input_(std::shared_ptr<void>(), &input) {}
    explicit BinaryReader(const MemoryStream& input) : input_(std::make_shared<MemoryStream>(input)) {}
    explicit BinaryReader(Bytes bytes) : input_(std::make_shared<MemoryStream>(std::move(bytes))) {}
    // A copy looks ahead on its own.
    BinaryReader(const BinaryReader& other) : BinaryReader(std::as_const(*other.input_)) {}
    BinaryReader(BinaryReader&&) = default;
    BinaryReader& operator=(BinaryReader other) {
        input_.swap(other.input_);
        return *this;
    }

    std::size_t BytesLeft() const {
        return input_->bytes.size() - std::min(input_->position, input_->bytes.size());
    }
    bool ReadBoolean() { return ReadByte() != 0; }
    std::uint8_t ReadByte() { return Read<std::uint8_t>(); }
    std::int8_t ReadSByte() { return Read<std::int8_t>(); }
    std::int16_t ReadInt16() { return Read<std::int16_t>(); }
    std::uint16_t ReadUInt16() { return Read<std::uint16_t>(); }
    std::int32_t ReadInt32() { return Read<std::int32_t>(); }
    std::uint32_t ReadUInt32() { return Read<std::uint32_t>(); }
    std::int64_t ReadInt64() { return Read<std::int64_t>(); }
    std::uint64_t ReadUInt64() { return Read<std::uint64_t>(); }
    float ReadSingle() { return Read<float>(); }
    float ReadFloat() { return ReadSingle(); }
    double ReadDouble() { return Read<double>(); }
    char32_t ReadChar();
    std::string ReadString();
    void Dispose() { input_ = std::make_shared<MemoryStream>(); }

private:
    std::string_view Take(std::size_t count);
    template <class Number> Number Read() {
        Number value;
        std::memcpy(&value, Take(sizeof value).data(), sizeof value);
        return value;
    }

    std::shared_ptr<MemoryStream> input_;
};

// Whole values pass the bits that are still gathered. So a record that mixes the two calls Flush at each
// change from bits to values, in the writer and in the reader.
class BitWriter : private BinaryWriter {
public:
    explicit BitWriter(OutputStream& output, Encoding encoding = Encoding::Utf8)
        : BinaryWriter(output, encoding) {}

    using BinaryWriter::Write;
    void WriteBit(bool bit);
    // Up to 32. A value that does not fit is logged, and its low bits are written.
    void WriteBits(int value, int bitCount);
    void WriteBits(std::uint32_t value, int bitCount);
    void FlushCurrentByte();
    void Flush();
    void Dispose();

private:
    void WriteLowBits(std::uint32_t value, int bitCount);

    std::uint8_t currentByte_ = 0;
    int bitPosition_ = 0;
};

class BitReader : private BinaryReader {
public:
    using BinaryReader::BinaryReader, BinaryReader::Dispose, BinaryReader::ReadByte, BinaryReader::ReadChar,
        BinaryReader::ReadDouble, BinaryReader::ReadFloat, BinaryReader::ReadInt16, BinaryReader::ReadInt32,
        BinaryReader::ReadInt64, BinaryReader::ReadSByte, BinaryReader::ReadSingle, BinaryReader::ReadUInt16,
        BinaryReader::ReadUInt32, BinaryReader::ReadUInt64;

    bool ReadBit();
    // Up to 32.
    int ReadBits(int bitCount);
    void FillCurrentByte();
    // Drops the rest of the current byte.
    void Flush() { bitPosition_ = 8; }

private:
    std::uint8_t currentByte_ = 0;
    int bitPosition_ = 8;
    bool endOfStream_ = false;
};

namespace BinaryWriterExtensions {
inline void WriteUsingTwoBytes(BinaryWriter& writer, double v) { writer.Write(Half::From(float(v)).bits); }
} // namespace BinaryWriterExtensions

namespace BinaryReaderExtensions {
inline Half ReadHalf(BinaryReader& reader) { return {reader.ReadUInt16()}; }
inline float ReadFloatUsingTwoBytes(BinaryReader& reader) { return ReadHalf(reader).ToFloat(); }
} // namespace BinaryReaderExtensions

namespace SaveGame {
// What a callback wrote. Create and Restore log what it throws, and give none or false.
class BinaryCheckPoint {
public:
    explicit BinaryCheckPoint(Bytes checkpointData) : checkpointData_(std::move(checkpointData)) {}

    static std::optional<BinaryCheckPoint> Create(const Callback<void(BinaryWriter&)>& write);
    static std::optional<BinaryCheckPoint> Create(const Callback<void(BitWriter&)>& write);
    bool Restore(const Callback<bool(BinaryReader&)>& read) const;
    bool Restore(const Callback<bool(BitReader&)>& read) const;

    std::string ToBase64String() const;
    // Throws on what is no base64.
    static BinaryCheckPoint FromBase64String(std::string_view text);

private:
    Bytes checkpointData_;
};
} // namespace SaveGame

} // namespace Ostrevan::HalvexShared
