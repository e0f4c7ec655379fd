// The preference store: small typed entries that outlive the run. Every change is kept in memory until
// `Flush`, which replaces the file as a whole, so that a kill at any moment leaves either the old or the new
// one. Copies of the app that run side by side each keep what they change.
#pragma once

#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <variant>

class Store {
public:
    // In memory only: what tests and runs without a folder use.
    Store() = default;
    // A damaged file is set aside under another name and the log told; the store then starts from the one
    // before the last flush.
    explicit Store(std::filesystem::path file);

    // An entry that is missing or of another kind gives `fallback`.
    int GetInt(std::string_view key, int fallback = 0) const;
    float GetFloat(std::string_view key, float fallback = 0) const;
    std::string GetText(std::string_view key, std::string fallback = {}) const;
    bool Has(std::string_view key) const { return entries_.contains(key); }

    void SetInt(std::string_view key, int value) { Set(key, value); }
    void SetFloat(std::string_view key, float value) { Set(key, value); }
    void SetText(std::string_view key, std::string value) { Set(key, std::move(value)); }
    void Remove(std::string_view key);
    void Clear();

    // False when the file could not be written; it is as before then, and the next flush tries again.
    bool Flush();
    // Empty for one in memory.
    const std::filesystem::path& Path() const { return file_; }

private:
    using Entry = std::variant<int, float, std::string>;
    using Entries = std::map<std::string, Entry, std::less<>>;

    void Set(std::string_view key, Entry value);
    std::string Saved();
    void Remember(std::string saved);
    static Entries Read(std::string_view text);
    void SetAside(const std::string& reason);
    bool Write(const std::string& text);

    Entries entries_;
    std::set<std::string> changed_; // the keys of what has changed since the last flush
    std::filesystem::path file_;
    // What the file and the one before it held when this copy last saved, or began.
    std::string saved_, before_;
};
