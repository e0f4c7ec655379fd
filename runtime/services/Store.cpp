#include "runtime/services/Store.h"

#include "runtime/base/PlatformLog.h"
#include "runtime/base/Text.h"

#include <algorithm>
#include <cerrno>
#include <charconv>
#include <cstring>
#include <fcntl.h>
#include <iterator>
#include <optional>
#include <unistd.h>
#include <zlib.h>

// The file has one entry a line, `int`, `float` or `text`, the key and the value, parted by tabs. The last
// line holds a checksum of all before it.

namespace {

constexpr std::string_view CHECKSUM = "checksum\t";
constexpr const char* BEFORE = ".before"; // behind the name of the file, as all that lies beside it

std::string Escape(std::string_view text) {
    std::string result;
    for (char c : text) {
        if (c == '\\')
            result += "\\\\";
        else if (c == '\t')
            result += "\\t";
        else if (c == '\n')
            result += "\\n";
        else
            result += c;
    }
    return result;
}

std::string Unescape(std::string_view text) {
    std::string result;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] != '\\' || i + 1 == text.size()) {
            result += text[i];
            continue;
        }
        const char c = text[++i];
        result += c == 't' ? '\t' : c == 'n' ? '\n' : c;
    }
    return result;
}

template <class Number> std::string Print(Number value) {
    char digits[64];
    return {digits, std::to_chars(digits, std::end(digits), value).ptr};
}

std::string ChecksumLine(std::string_view text) {
    const auto sum = crc32(0, reinterpret_cast<const Bytef*>(text.data()), uInt(text.size()));
    return std::string(CHECKSUM) + Print(sum) + "\n";
}

// Whether it ends in its own checksum.
bool IsWhole(const std::string& text) {
    const std::size_t end = text.rfind(CHECKSUM);
    return end != std::string::npos && text.substr(end) == ChecksumLine(text.substr(0, end));
}

std::filesystem::path Beside(std::filesystem::path file, const std::string& ending) { return file += ending; }

// Closes a file of the operating system at the end of its block.
struct File {
    int id;
    ~File() {
        if (id >= 0) close(id);
    }
};

std::optional<std::string> ReadAll(const std::filesystem::path& path) {
    const File file{open(path.c_str(), O_RDONLY | O_CLOEXEC)};
    if (file.id < 0) return std::nullopt;
    std::string all;
    for (char block[4096];;) {
        const ssize_t count = read(file.id, block, sizeof block);
        if (count == 0) return all;
        if (count > 0)
            all.append(block, std::size_t(count));
        else if (errno != EINTR)
            return std::nullopt;
    }
}

// Other copies of the app wait until it is closed. Where no lock can be had, people still want their settings
// kept.
int OpenLock(const std::filesystem::path& path) {
    std::error_code error; // the flush tells
    std::filesystem::create_directories(path.parent_path(), error);
    const int lock = open(Beside(path, ".turn").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    struct flock whole = {};
    whole.l_type = F_WRLCK;
    fcntl(lock, F_SETLKW, &whole);
    return lock;
}

} // namespace

Store::Store(std::filesystem::path file) : file_(std::move(file)) {
    const File lock{OpenLock(file_)};
    Remember(Saved());
    entries_ = Read(saved_);
}

int Store::GetInt(std::string_view key, int fallback) const {
    const auto found = entries_.find(key);
    const int* value = found == entries_.end() ? nullptr : std::get_if<int>(&found->second);
    return value ? *value : fallback;
}

float Store::GetFloat(std::string_view key, float fallback) const {
    const auto found = entries_.find(key);
    const float* value = found == entries_.end() ? nullptr : std::get_if<float>(&found->second);
    return value ? *value : fallback;
}

std::string Store::GetText(std::string_view key, std::string fallback) const {
    const auto found = entries_.find(key);
    const std::string* value = found == entries_.end() ? nullptr : std::get_if<std::string>(&found->second);
    return value ? *value : fallback;
}

void Store::Set(std::string_view key, Entry value) {
    auto found = entries_.find(key);
    if (found == entries_.end()) {
        found = entries_.emplace(key, std::move(value)).first;
    } else if (found->second != value) {
        found->second = std::move(value);
    } else {
        return;
    }
    changed_.insert(found->first);
}

void Store::Remove(std::string_view key) {
    const auto found = entries_.find(key);
    if (found == entries_.end()) return;
    changed_.insert(found->first);
    entries_.erase(found);
}

void Store::Clear() {
    while (!entries_.empty()) Remove(entries_.begin()->first);
}

// What all copies of the app have saved. The file is missing where a save was cut off between its two
// renames: then the one before it tells, and so it does for a damaged file. If that one is still as this copy
// left it, though, nobody else has saved since, and this copy knows what was last.
std::string Store::Saved() {
    std::error_code error;
    const bool isThere = std::filesystem::exists(file_, error) || error;
    if (isThere) {
        const std::optional<std::string> text = ReadAll(file_);
        if (text && IsWhole(*text)) return *text;
        SetAside(text ? "is damaged" : "cannot be read");
    }
    const std::string older = ReadAll(Beside(file_, BEFORE)).value_or("");
    if (!IsWhole(older) || older == before_) return saved_;
    if (isThere) PlatformLog(LogLevel::Warning, "The preferences are as they were before the last change.");
    return older;
}

void Store::Remember(std::string saved) {
    saved_ = std::move(saved);
    before_ = ReadAll(Beside(file_, BEFORE)).value_or("");
}

Store::Entries Store::Read(std::string_view text) {
    Entries entries;
    std::string_view rest = text.substr(0, text.rfind(CHECKSUM));
    while (!rest.empty()) {
        const std::string_view line = rest.substr(0, rest.find('\n'));
        rest.remove_prefix(std::min(rest.size(), line.size() + 1));
        const std::size_t first = line.find('\t'), second = line.find('\t', first + 1);
        const std::string_view kind = line.substr(0, first), value = line.substr(second + 1);
        const std::string key = Unescape(line.substr(first + 1, second - first - 1));
        if (kind == "int")
            entries[key] = AsNumber<int>(value).value_or(0);
        else if (kind == "float")
            entries[key] = AsNumber<float>(value).value_or(0);
        else
            entries[key] = Unescape(value);
    }
    return entries;
}

void Store::SetAside(const std::string& reason) {
    std::filesystem::path aside;
    std::error_code error;
    for (int i = 1; aside.empty() || std::filesystem::exists(aside, error); ++i) {
        aside = Beside(file_, ".damaged-" + Print(i));
    }
    std::filesystem::rename(file_, aside, error);
    const std::string fate =
        error ? "it cannot be set aside: " + error.message() : "it was set aside as " + aside.string();
    PlatformLog(LogLevel::Error, "The preference file " + file_.string() + " " + reason + "; " + fate);
}

bool Store::Flush() {
    if (file_.empty() || changed_.empty()) return true;

    const File lock{OpenLock(file_)};
    // Another copy may have saved since: of its entries only those that changed here are replaced.
    Entries all = Read(Saved());
    for (const std::string& key : changed_) {
        const auto entry = entries_.find(key);
        if (entry == entries_.end())
            all.erase(key);
        else
            all[key] = entry->second;
    }
    std::string text;
    for (const auto& [key, entry] : all) {
        if (const int* number = std::get_if<int>(&entry)) {
            text += "int\t" + Escape(key) + "\t" + Print(*number);
        } else if (const float* real = std::get_if<float>(&entry)) {
            text += "float\t" + Escape(key) + "\t" + Print(*real);
        } else {
            text += "text\t" + Escape(key) + "\t" + Escape(std::get<std::string>(entry));
        }
        text += '\n';
    }
    text += ChecksumLine(text);
    if (!Write(text)) {
        PlatformLog(LogLevel::Error,
                    "Cannot save the preference file " + file_.string() + ": " + std::strerror(errno));
        return false;
    }
    Remember(std::move(text));
    changed_.clear();
    return true;
}

// The new file reaches the disk before it takes the old one's name, and the name before we call it saved.
bool Store::Write(const std::string& text) {
    const std::filesystem::path folder = file_.has_parent_path() ? file_.parent_path() : ".";
    const std::filesystem::path fresh = Beside(file_, ".new");
    {
        const File file{open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600)};
        if (file.id < 0) return false;
        for (std::size_t written = 0; written < text.size();) {
            const ssize_t count = write(file.id, text.data() + written, text.size() - written);
            if (count < 0 && errno == EINTR) continue;
            if (count < 0) return false;
            written += std::size_t(count);
        }
        if (fsync(file.id) != 0) return false;
    }
    // The old one, if any, is kept for the day when the new one is damaged. Phones allow no hard links.
    rename(file_.c_str(), Beside(file_, BEFORE).c_str());
    if (rename(fresh.c_str(), file_.c_str()) != 0) return false;
    const File directory{open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)};
    return directory.id >= 0 && fsync(directory.id) == 0;
}
