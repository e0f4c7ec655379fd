// Where the built content lies: beside the program, or where BRISOLAS_CONTENT says.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

const std::string& ContentFolder();
const std::string& ProgramFolder();

// The lines "name path" of an index file of the content; none if it is missing. A relative path
// counts from the content folder.
std::vector<std::pair<std::string, std::string>> ContentIndex(std::string_view file);
