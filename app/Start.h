// What the window and the driver have in common: a world with the app in it.
#pragma once

#include <string>

// Opens the first scene. The store holds what the app remembers; without a file it remembers nothing. A game
// that is asked for is in the list even if the release leaves it out, as the samples.
void StartApp(const std::string& storeFile, const std::string& game = {});
