/*
 * Searches folders for the latest change or for a text. The error codes let a missing folder count
 * as an empty one, so the callers get `DateTime()` or no text instead of an exception.
 */
#include "shared/utils/FileUtil.h"

#include "runtime/base/Culture.h"
#include "runtime/content/ContentFolder.h"

#include <filesystem>
#include <fstream>
#include <sstream>
#include <stdexcept>

namespace Ostrevan::Shared::Utils {

namespace fs = std::filesystem;

DateTime FileUtil::GetLastWriteTimeUtcOfAnyFile(const std::string& path) {
    DateTime latest;
    std::error_code missing;
    for (const auto& entry : fs::recursive_directory_iterator(path, missing)) {
        if (!entry.is_regular_file(missing)) continue;
        const auto time = std::chrono::file_clock::to_sys(entry.last_write_time(missing)).time_since_epoch();
        latest = std::max(
            latest, DateTime::FromUnix(std::chrono::duration_cast<std::chrono::microseconds>(time).count()));
    }
    return latest;
}

// The folder goes unnamed because it isn't used: the search covers the content folder itself,
// without those below.
std::optional<std::string> FileUtil::LoadTextFile(const std::string&, const std::string& fileName) {
    const auto dot = fileName.rfind('.');
    if (dot == fileName.npos) throw std::invalid_argument("No extension: " + fileName);
    std::error_code missing;
    for (const auto& entry : fs::directory_iterator(ContentFolder(), missing)) {
        // Only the stem is compared, so "intro.txt" also finds "intro.json". If several files
        // share a stem, the first one the iterator meets wins, and its order is not specified.
        if (!entry.is_regular_file(missing) || entry.path().stem() != fileName.substr(0, dot)) continue;
        std::ostringstream text;
        text << std::ifstream(entry.path()).rdbuf();
        return std::string(Trim(text.str()));
    }
    return std::nullopt;
}

} // namespace Ostrevan::Shared::Utils
