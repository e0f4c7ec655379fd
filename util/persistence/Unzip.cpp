/*
 * Unpacks a zip archive into a folder without replacing files or leaving that folder. Unzip walks
 * the entries twice: the first pass only checks names and methods, the second writes. Failures
 * take two ways out: system errors, which include a forbidden name, are logged by TryUnzipFile and
 * become false, except for a denied permission; a damaged archive throws a LibraryError that
 * passes through to the caller.
 */
#include "util/persistence/Files.h"

#include "runtime/base/PlatformLog.h"

#include <filesystem>
#include <minizip/unzip.h>

namespace Ostrevan::HalvexShared {

namespace {
namespace fs = std::filesystem;

struct Closer {
    void operator()(std::FILE* file) const { std::fclose(file); }
    void operator()(unzFile zip) const { unzClose(zip); }
};
using File = std::unique_ptr<std::FILE, Closer>;

// Reads `errno`, so it must directly follow the call whose result it checks.
void CheckIo(bool worked, const fs::path& path) {
    if (!worked) throw std::system_error(errno, std::generic_category(), path.string());
}

void CheckArchive(bool isSound) {
    if (!isSound) throw LibraryError(ErrorKind::InvalidData, "The zip archive is damaged or unsupported.");
}

// Of the current entry, below the folder.
fs::path EntryPath(unzFile zip) {
    unz_file_info64 info;
    // The first call only asks for the length of the name, and the second fills a buffer of
    // exactly that size.
    CheckArchive(unzGetCurrentFileInfo64(zip, &info, nullptr, 0, nullptr, 0, nullptr, 0) == UNZ_OK);
    CheckArchive(info.compression_method == 0 || info.compression_method == Z_DEFLATED);
    std::string name(info.size_filename, '\0');
    CheckArchive(unzGetCurrentFileInfo64(zip, nullptr, name.data(), name.size(), nullptr, 0, nullptr, 0) ==
                 UNZ_OK);
    // A zero byte inside the name would cut it short for C functions such as `fopen`, which would
    // then open another path than the one checked.
    CheckArchive(!name.empty() && name.find('\0') == name.npos);
    // Must come before the check for "..", or "..\out" would pass as one plain name.
    std::ranges::replace(name, '\\', '/');

    const fs::path path = name;
    // Compares whole parts of the path, so "a..b" is allowed and "deep/../../out" is not.
    if (path.has_root_path() || std::find(path.begin(), path.end(), "..") != path.end())
        throw std::system_error(std::make_error_code(std::errc::invalid_argument),
                                name + " leads out of the folder");
    return path;
}

void EachEntry(unzFile zip, auto&& visit) {
    unz_global_info64 info;
    CheckArchive(unzGetGlobalInfo64(zip, &info) == UNZ_OK);
    for (ZPOS64_T i = 0; i < info.number_entry; ++i) {
        CheckArchive((i == 0 ? unzGoToFirstFile(zip) : unzGoToNextFile(zip)) == UNZ_OK);
        // The archive still points at this entry while `visit` runs; Extract relies on that to
        // open the right one.
        visit(EntryPath(zip));
    }
}

void Extract(unzFile zip, const fs::path& target) {
    fs::create_directories(target.parent_path());
    // An entry such as "empty/" ends in a slash and has no file name. Its folder was created by
    // the line above, so nothing is left to do.
    if (!target.has_filename()) return;
    const File file(std::fopen(target.c_str(), "wbx")); // x: only if it is new
    // Stays outside the `try`: if the file already existed, the handler would delete a file that
    // is not ours.
    CheckIo(file != nullptr, target);
    try {
        CheckArchive(unzOpenCurrentFile(zip) == UNZ_OK);
        char chunk[16384];
        while (const int count = unzReadCurrentFile(zip, chunk, sizeof chunk)) {
            // A negative count is an error code and must be caught before it reaches `fwrite` as a
            // size.
            CheckArchive(count > 0);
            CheckIo(std::fwrite(chunk, count, 1, file.get()) == 1, target);
        }
        CheckArchive(unzeof(zip) == 1 && unzCloseCurrentFile(zip) == UNZ_OK); // compares the checksum
        // Buffered bytes may fail to reach the disk only now, and the result of `fclose` in Closer
        // is not looked at.
        CheckIo(std::fflush(file.get()) == 0, target);
    } catch (...) {
        // Half a file would pass for a whole one, and block the next try.
        std::remove(target.c_str());
        throw;
    }
}

void Unzip(const std::string& zipPath, const fs::path& folder) {
    // minizip does not tell a missing archive from a damaged one.
    CheckIo(File(std::fopen(zipPath.c_str(), "rb")) != nullptr, zipPath);
    const std::unique_ptr<void, Closer> zip(unzOpen64(zipPath.c_str()));
    CheckArchive(zip != nullptr);
    EachEntry(zip.get(), [](const fs::path&) {}); // all names are checked before anything is written
    fs::create_directories(folder);
    EachEntry(zip.get(), [&](const fs::path& path) { Extract(zip.get(), folder / path); });
}
} // namespace

bool Utils::TryUnzipFile(const std::string& zipPath, const std::string& folderPath,
                         const std::string& fileNameToDelete) {
    // Happens before the archive is opened, so the file is gone even if unpacking then fails. A
    // file that does not exist is no error.
    if (!fileNameToDelete.empty()) fs::remove(folderPath + fileNameToDelete);
    try {
        Unzip(zipPath, folderPath);
    } catch (const std::system_error& error) {
        if (error.code() == std::errc::permission_denied) throw;
        PlatformLog(LogLevel::Error, std::string("Failed to unzip: ") + error.what());
        return false;
    }
    PlatformLog(LogLevel::Info, "Unzipped files from " + zipPath + " to: " + folderPath);
    return true;
}

} // namespace Ostrevan::HalvexShared
