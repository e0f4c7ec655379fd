// Packs an owner's pictures into a few texture atlases (sheets), so that they share draw calls.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

// Draws the SVG files and writes OWNER.txt, the index, and the sheets OWNER.0.png, OWNER.1.png... into
// `output` (docs/content.md has the format). Throws std::runtime_error for a file that is not right.
void WriteAtlas(const std::string& owner, const std::filesystem::path& output,
                const std::vector<std::filesystem::path>& files);
