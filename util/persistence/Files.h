// Resources and files, plain or compressed with Brotli. The app loads resources by name; the savers take
// paths, and make the files that are shipped as resources later. A missing resource and damaged data throw,
// unless a loader says otherwise.
#pragma once

#include "runtime/content/Templates.h"
#include "shared/log/Log.h"
#include "util/packing/BitStreams.h"
#include "util/text/Json.h"

namespace Ostrevan::HalvexShared {

// The resource "Levels" is a file Levels.bytes in any folder of the project.
class Resources {
public:
    std::optional<Bytes> Find(const std::string& name) const;
    Bytes Require(const std::string& name) const;
    // One without a file, for tests.
    void Add(const std::string& name, Bytes bytes) { added_[name] = std::move(bytes); }

private:
    std::map<std::string, Bytes> added_;
};
extern PerWorld<Resources> resources;

namespace Brotli {
// A few damaged bytes can claim gigabytes.
inline constexpr std::size_t MAX_DECOMPRESSED_SIZE = 256 << 20;

Bytes Compress(std::span<const std::uint8_t> data);
Bytes Decompress(std::span<const std::uint8_t> data);
} // namespace Brotli

namespace Utils {
std::string ReadAllText(const std::string& path);
void WriteAllText(const std::string& path, std::string_view text);

std::string LoadResource(const std::string& filename, bool isCompressed);
// Its lines; carriage returns and empty lines stay.
std::vector<std::string> LoadFile(const std::string& filename, bool isCompressed = false);
// Fields are trimmed. There is no quoting: every comma separates.
std::vector<std::vector<std::string>> LoadCsv(const std::string& filename);

std::string LoadFromBrotliFile(const std::string& filename);
BinaryReader LoadFromBrotliFileToBinaryReader(const std::string& filename);
BitReader LoadFromBrotliFileToBitReader(const std::string& filename);
BinaryReader LoadFromBrotliCompressedBytesToBinaryReader(const Bytes& data, int startIndex, int length);
void SaveToBrotliFile(const std::string& filename, std::string_view data);
// The file is complete after the writer's Dispose, or its end.
BinaryWriter GetBrotliCompressedWriter(const std::string& outputFilename);

// A file that is no resource is always read as plain text.
template <class T>
T LoadFromJsonFile(const std::string& filename, bool isResourceFile = true, bool isCompressed = false) {
    return FromJson<T>(isResourceFile ? LoadResource(filename, isCompressed) : ReadAllText(filename));
}
template <class T> void LoadFromJsonFile(const std::string& filename, T& data, bool isResourceFile = true,
                                         bool isCompressed = false) {
    data = LoadFromJsonFile<T>(filename, isResourceFile, isCompressed);
}
// Colours keep all four channels.
template <class T> void SaveToJsonFile(const std::string& filename, const T& data, bool compress = false) {
    const std::string json = ToJson(data, false);
    compress ? SaveToBrotliFile(filename, json) : WriteAllText(filename, json + '\n');
}

// A binary object file is one Brotli stream of two texts: the type's name and the value's JSON.
std::optional<std::string> LoadBinaryObject(const std::string& filename, std::string_view type);
void SaveBinaryObject(const std::string& filename, std::string_view type, std::string_view json);
// None for a missing resource.
template <class T> void LoadFromBinaryFile(const std::string& filename, std::optional<T>& data) {
    const auto json = LoadBinaryObject(filename, TypeName<T>());
    data = json ? std::optional(FromJson<T>(*json)) : std::nullopt;
}
template <class T> void SaveToBinaryFile(const std::string& filename, const T& data) {
    using Loaded = std::conditional_t<Text<T>, std::string, T>;
    SaveBinaryObject(filename, TypeName<Loaded>(), ToJson(data, false));
}

// A data asset is a component on the root of a template. None where there is no such one.
template <class T> void LoadScriptableAsset(const std::string& filename, Ref<T>& data) {
    const Object* asset = templates->Has(filename) ? templates->Load(filename) : nullptr;
    data = asset ? asset->Get<T>() : nullptr;
}
void SaveScriptableAsset(const std::string& /*filename*/, const auto& /*data*/) {
    Shared::Log::Error("SaveScriptableAsset - this function not intended to be run in app");
}

void WarnUnlessResourceName(const std::string& filename, const char* kindOfFile);
template <class T> void LoadFromMsgPackFile(const std::string& /*filename*/, T& data) {
    Shared::Log::Warning("LoadFromMsgPackFile - MessagePack not enabled - doing nothing!");
    data = T();
}
void SaveToMsgPackFile(const std::string& filename, const auto& /*data*/) {
    WarnUnlessResourceName(filename, "msgpack (binary)");
    Shared::Log::Warning("SaveToMsgPackFile - MessagePack not enabled - doing nothing!");
}

// Overwrites nothing, so a file that is to be replaced is deleted first: `folderPath + fileNameToDelete`.
// False, and logged, for input and output errors and for an archive with an entry that leads out of the
// folder. A damaged or unsupported archive and missing rights throw.
bool TryUnzipFile(const std::string& zipPath, const std::string& folderPath,
                  const std::string& fileNameToDelete = "");
} // namespace Utils

} // namespace Ostrevan::HalvexShared
