// Level tables and archives for tests, and a folder that goes with its scope.
#pragma once

#include "util/persistence/Files.h"
#include "util/persistence/LevelLoaders.h"

#include <filesystem>
#include <minizip/zip.h>
#include <unistd.h>

namespace Ostrevan::HalvexShared {

// The process id keeps test programs that run side by side apart. Within one process the path is
// the same each time, so two of these must not be alive at once: the first to go would delete the
// other's files. The slash at the end lets a file name be appended directly.
struct TestFolder {
    const std::string path =
        std::filesystem::temp_directory_path() / ("util-test-" + std::to_string(getpid()) + "/");

    TestFolder() { std::filesystem::create_directories(path); }
    ~TestFolder() { std::filesystem::remove_all(path); }
};

inline Bytes BytesOf(std::string_view text) { return {text.begin(), text.end()}; }

// Each entry holds its own name.
inline void WriteZip(const std::string& path, std::initializer_list<std::string> names) {
    // An archive that is already at this path is replaced, so a test can write to the same one
    // repeatedly.
    const zipFile zip = zipOpen64(path.c_str(), APPEND_STATUS_CREATE);
    for (const std::string& name : names) {
        zipOpenNewFileInZip(zip, name.c_str(), nullptr, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED, 6);
        zipWriteInFileInZip(zip, name.data(), name.size());
        zipCloseFileInZip(zip);
    }
    // Closing writes the central directory, without which the archive cannot be opened.
    zipClose(zip, nullptr);
}

// Opens up the history and names the resource that the tests fill with their tables.
template <class Base> struct TestLoader : Base {
    using Base::Base, Base::prevChosen;
    std::string GetRangesFilename() const override { return "Ranges"; }

    void Choose(int from, int to) {
        for (int level = from; level < to; ++level) {
            // Saves after each level, so the stored history grows one entry at a time. Levels
            // above 65535 would wrap.
            prevChosen[this->diff].Add(std::uint16_t(level));
            this->SaveState(true);
        }
    }
};
using TestLoader2 = TestLoader<NewLevelLoader2<int>>;
struct TestLoader1 : TestLoader<NewLevelLoader<int>> {
    using TestLoader::allRanges, TestLoader::TestLoader;
};

// 603 ranges, for one short at the start. Block 0: positions 1000, 1001...; difficulties 1, 2, 1.5, then
// none. Block 1: positions 65535, 1, 3; difficulties 0.5, 1, 1.5.
inline Bytes BlockRanges() {
    using BinaryWriterExtensions::WriteUsingTwoBytes;
    MemoryStream blocks[2], file;
    BinaryWriter first(blocks[0]), second(blocks[1]), writer(file);
    for (int i = 0; i < 600; ++i) {
        // The first position takes two bytes, and each later one is a one-byte step from the one
        // before.
        i == 0 ? first.Write(std::uint16_t(1000)) : first.Write(std::uint8_t(1));
        if (i >= 3) continue;
        // The steps 1, 1 and -0.5 add up to 1, 2 and 1.5.
        WriteUsingTwoBytes(first, i < 2 ? 1 : -0.5);
        // 65535 + 2 leaves the range of 16 bits and comes out as 1, so the reader has to add up
        // with the same wrap.
        i == 0 ? second.Write(std::uint16_t(65535)) : second.Write(std::uint8_t(2));
        WriteUsingTwoBytes(second, 0.5);
    }
    const Bytes a = Brotli::Compress(blocks[0].bytes), b = Brotli::Compress(blocks[1].bytes);
    // Three numbers of two bytes make a header of 6 bytes, which is why both offsets start from 6.
    // They mark where each compressed block ends.
    for (std::size_t number : {std::size_t(603), 6 + a.size(), 6 + a.size() + b.size()})
        writer.Write(std::uint16_t(number));
    file.Write(a);
    file.Write(b);
    return file.bytes;
}

// Not compressed yet. All deltas, with one short at the start: positions 2, 4...; difficulties 0.25, 0.5...
inline Bytes WholeRanges(int count) {
    MemoryStream file;
    BinaryWriter writer(file);
    // The count is written as an int here, and not in two bytes as in BlockRanges.
    writer.Write(count);
    for (int i = 0; i < count; ++i) {
        i == 0 ? writer.Write(std::uint16_t(2)) : writer.Write(std::uint8_t(2));
        BinaryWriterExtensions::WriteUsingTwoBytes(writer, 0.25);
    }
    return file.bytes;
}

} // namespace Ostrevan::HalvexShared
