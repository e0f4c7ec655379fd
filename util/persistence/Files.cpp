/*
 * Reads resources and files whole into memory, writes files, and packs or unpacks data with
 * Brotli. Resource loaders go through Resources::Require, which throws for a missing name, or
 * through Find, which returns none; compressed data then passes through Brotli::Decompress before
 * it becomes text or a reader. Compressed output collects in a BrotliFile and is written only when
 * that is closed, so a writer must be disposed or destroyed before its file is read.
 */
#include "util/persistence/Files.h"

#include "runtime/base/Text.h"
#include "runtime/content/ContentFolder.h"
#include "util/checks/PrefixedLog.h"
#include "util/text/StringExtensions.h"

#include <brotli/decode.h>
#include <brotli/encode.h>
#include <fstream>

namespace Ostrevan::HalvexShared {

using StringExtensions::Split;

PerWorld<Resources> resources;

namespace {
// None means that the file could not be opened; an empty file gives empty bytes. Binary mode keeps
// line ends as they are on disk.
std::optional<Bytes> ReadAllBytes(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) return std::nullopt;
    return Bytes(std::istreambuf_iterator(file), {});
}

// Without a byte order mark.
std::string AsText(const Bytes& bytes) {
    std::string text(bytes.begin(), bytes.end());
    // The mark takes three bytes in UTF-8, hence the 3.
    return text.starts_with("\uFEFF") ? text.substr(3) : text;
}

void CheckWritten(const std::ofstream& file, const std::string& path) {
    if (!file) throw LibraryError(ErrorKind::Io, "Cannot write " + path);
}

// Compresses all at once when it is closed.
class BrotliFile final : public MemoryStream {
public:
    // Opening the file here makes a bad path fail before any data is collected. It also empties a
    // file that exists already.
    explicit BrotliFile(std::string path) : path_(std::move(path)), file_(path_, std::ios::binary) {
        CheckWritten(file_, path_);
    }
    ~BrotliFile() override {
        // An exception that leaves a destructor ends the program, so the call is wrapped. Code
        // that must learn of a failed write calls Close itself.
        Shared::LogFailure([this] { Close(); });
    }

    void Close() override {
        // Makes a second call do nothing, such as the destructor's after an explicit Close.
        if (!file_.is_open()) return;
        const Bytes compressed = Brotli::Compress(bytes);
        file_.write(reinterpret_cast<const char*>(compressed.data()), std::ssize(compressed));
        file_.close();
        // Buffered bytes may not be written until close(), so the check has to follow it.
        CheckWritten(file_, path_);
    }

private:
    std::string path_;
    std::ofstream file_;
};

// The default argument is evaluated where the function is called, so the log names the calling
// loader, as in "LoadFromBrotliFile(Levels)".
Bytes LoadDecompressed(const std::string& filename, const char* loader = __builtin_FUNCTION()) {
    Scoped<PrefixedLogWithTimer> log(Format("{0}({1})", loader, filename));
    return Brotli::Decompress(resources->Require(filename));
}
} // namespace

// Added bytes win over a file, and are looked up by the full name. For files, "a/Levels" and
// "Levels" both read Levels.bytes: without a slash rfind gives npos, and npos + 1 wraps to 0,
// which keeps the whole name.
std::optional<Bytes> Resources::Find(const std::string& name) const {
    if (const auto added = added_.find(name); added != added_.end()) return added->second;
    // They all lie in one folder, so a folder in the name counts for nothing, and can't lead out of it.
    return ReadAllBytes(ContentFolder() + "/resources/" + name.substr(name.rfind('/') + 1) + ".bytes");
}

Bytes Resources::Require(const std::string& name) const {
    std::optional<Bytes> bytes = Find(name);
    if (!bytes) throw LibraryError(ErrorKind::Io, "There is no resource " + name, "filename");
    return std::move(*bytes);
}

Bytes Brotli::Compress(std::span<const std::uint8_t> data) {
    // Goes in as the room available, the upper bound for this input, and comes back as the length
    // actually used, to which the buffer is then cut.
    std::size_t size = BrotliEncoderMaxCompressedSize(data.size());
    Bytes compressed(size);
    if (!BrotliEncoderCompress(BROTLI_MAX_QUALITY, BROTLI_DEFAULT_WINDOW, BROTLI_DEFAULT_MODE, data.size(),
                               data.data(), &size, compressed.data()))
        throw LibraryError(ErrorKind::Io, "Brotli could not compress the data.");
    compressed.resize(size);
    return compressed;
}

Bytes Brotli::Decompress(std::span<const std::uint8_t> data) {
    const std::unique_ptr<BrotliDecoderState, decltype(&BrotliDecoderDestroyInstance)> decoder(
        BrotliDecoderCreateInstance(nullptr, nullptr, nullptr), BrotliDecoderDestroyInstance);
    const std::uint8_t* next = data.data();
    std::size_t left = data.size();
    Bytes bytes;
    // The limit is tested before each chunk, so the result can exceed it by up to one chunk, 16384
    // bytes.
    while (bytes.size() <= MAX_DECOMPRESSED_SIZE) {
        std::uint8_t chunk[16384], *end = chunk;
        std::size_t room = sizeof chunk;
        // Moves next and left past the input it has used, so the following turn goes on from
        // there; end stops behind the last byte written to the chunk.
        const auto result = BrotliDecoderDecompressStream(decoder.get(), &left, &next, &room, &end, nullptr);
        bytes.insert(bytes.end(), chunk, end);
        if (result == BROTLI_DECODER_RESULT_SUCCESS) return bytes;
        // The whole input is on offer from the start, so a decoder that asks for more has met a
        // stream that is cut off. Empty data ends here too.
        if (result != BROTLI_DECODER_RESULT_NEEDS_MORE_OUTPUT) break;
    }
    throw LibraryError(ErrorKind::InvalidData, "The Brotli data is damaged, cut off or too large.");
}

namespace Utils {
std::string ReadAllText(const std::string& path) {
    const std::optional<Bytes> bytes = ReadAllBytes(path);
    if (!bytes) throw LibraryError(ErrorKind::Io, "Cannot read " + path);
    return AsText(*bytes);
}

void WriteAllText(const std::string& path, std::string_view text) {
    std::ofstream file(path, std::ios::binary);
    file << text;
    file.close();
    // One check after closing covers a failure to open, to write or to flush.
    CheckWritten(file, path);
}

std::string LoadResource(const std::string& filename, bool isCompressed) {
    return isCompressed ? LoadFromBrotliFile(filename) : AsText(resources->Require(filename));
}

std::vector<std::string> LoadFile(const std::string& filename, bool isCompressed) {
    return Split(LoadResource(filename, isCompressed), '\n');
}

std::vector<std::vector<std::string>> LoadCsv(const std::string& filename) {
    std::vector<std::vector<std::string>> rows;
    for (const std::string& line : LoadFile(filename))
        rows.push_back(StringExtensions::SplitAndTrim(line, ','));
    return rows;
}

std::string LoadFromBrotliFile(const std::string& filename) {
    const Bytes bytes = LoadDecompressed(filename);
    return {bytes.begin(), bytes.end()};
}
BinaryReader LoadFromBrotliFileToBinaryReader(const std::string& filename) {
    return BinaryReader(LoadDecompressed(filename));
}
BitReader LoadFromBrotliFileToBitReader(const std::string& filename) {
    return BitReader(LoadDecompressed(filename));
}

BinaryReader LoadFromBrotliCompressedBytesToBinaryReader(const Bytes& data, int startIndex, int length) {
    Scoped<PrefixedLogWithTimer> log("LoadFromBrotliCompressedBytesToBinaryReader()");
    // Subtracting avoids the int overflow that startIndex + length could cause. With 10 bytes and
    // a start of 4, a length of 6 passes and 7 throws.
    if (startIndex < 0 || length < 0 || length > std::ssize(data) - startIndex)
        throw LibraryError(ErrorKind::ArgumentOutOfRange, "The range lies outside the data.", "length");
    return BinaryReader(Brotli::Decompress(std::span(data).subspan(startIndex, length)));
}

void SaveToBrotliFile(const std::string& filename, std::string_view data) {
    BrotliFile file(filename);
    file.bytes.assign(data.begin(), data.end());
    // Closed explicitly so that a failed write throws to the caller, which the destructor would
    // not let it do.
    file.Close();
}

BinaryWriter GetBrotliCompressedWriter(const std::string& outputFilename) {
    return BinaryWriter(std::make_unique<BrotliFile>(outputFilename));
}

std::optional<std::string> LoadBinaryObject(const std::string& filename, std::string_view type) {
    const std::optional<Bytes> bytes = resources->Find(filename);
    if (!bytes) return std::nullopt;
    BinaryReader reader(Brotli::Decompress(*bytes));
    // The type's name comes first in the stream, so a file of another type is refused before its
    // JSON is read.
    if (const std::string stored = reader.ReadString(); stored != type)
        throw LibraryError(ErrorKind::InvalidCast,
                           Format("{0} holds a {1}, not a {2}", filename, stored, type));
    return reader.ReadString();
}

void SaveBinaryObject(const std::string& filename, std::string_view type, std::string_view json) {
    WarnUnlessResourceName(filename, "binary");
    BinaryWriter writer = GetBrotliCompressedWriter(filename);
    // LoadBinaryObject reads the two texts back in this order, name before JSON.
    writer.Write(type);
    writer.Write(json);
    writer.Dispose();
}

// Only warns; the caller goes on. Resources::Find appends ".bytes" itself, so a file saved as
// Levels.bytes is loaded by the name "Levels".
void WarnUnlessResourceName(const std::string& filename, const char* kindOfFile) {
    if (filename.ends_with(".bytes")) return;
    Shared::Log::Warning(Format("filename extension for {0} file probably not what is wanted to be able to "
                                "load it in app - filename:{1}",
                                kindOfFile, filename));
}
} // namespace Utils

} // namespace Ostrevan::HalvexShared
