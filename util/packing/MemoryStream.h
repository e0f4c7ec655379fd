/*
 * Gives writers a byte sink to write to, and one in memory whose reading position is separate, so
 * that writing does not move it.
 */
#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace Ostrevan::HalvexShared {

using Bytes = std::vector<std::uint8_t>;

class OutputStream {
public:
    // BinaryWriter can own its stream through this type, so deleting it must reach the derived
    // destructor.
    virtual ~OutputStream() = default;
    virtual void Write(std::span<const std::uint8_t> more) = 0;
    virtual void Close() {}
};

// Written at its end, read from `position`.
class MemoryStream : public OutputStream {
public:
    explicit MemoryStream(Bytes bytes = {}) : bytes(std::move(bytes)) {}

    Bytes bytes;
    std::size_t position = 0;

    void Write(std::span<const std::uint8_t> more) override {
        bytes.insert(bytes.end(), more.begin(), more.end());
    }
    // -1 at the end.
    int ReadByte() { return position < bytes.size() ? bytes[position++] : -1; }
};

} // namespace Ostrevan::HalvexShared
