/*
 * Finds the two folders once, at the first call, and keeps them for the rest of the run, so a
 * later change of the environment has no effect. ContentIndex reads its file anew at each call.
 */
#include "runtime/content/ContentFolder.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>

const std::string& ProgramFolder() {
    static const std::string folder = [] {
        std::error_code error;
        return std::filesystem::read_symlink("/proc/self/exe", error).parent_path().string();
    }();
    return folder;
}

const std::string& ContentFolder() {
    static const std::string folder = [] {
        const char* set = std::getenv("BRISOLAS_CONTENT");
        return set ? std::string(set) : ProgramFolder() + "/content";
    }();
    return folder;
}

std::vector<std::pair<std::string, std::string>> ContentIndex(std::string_view file) {
    std::vector<std::pair<std::string, std::string>> entries;
    std::ifstream in(ContentFolder() + "/" + std::string(file));
    for (std::string line; std::getline(in, line);) {
        // Only the first space divides, so a path may hold more of them; a line without one is
        // skipped.
        const std::size_t space = line.find(' ');
        if (space == std::string::npos) continue;
        // An absolute path replaces the folder here.
        entries.emplace_back(line.substr(0, space),
                             std::filesystem::path(ContentFolder()) / line.substr(space + 1));
    }
    return entries;
}
