// Films the frames of a moving SVG file.
#pragma once

#include <filesystem>

// As long as the file's first tag says: data-seconds="6". Throws std::runtime_error that names the file and
// says what is wrong.
void MakeFilm(const std::filesystem::path& svg, const std::filesystem::path& film);
