// What the window and the driver have in common: a world with the app in it.
#pragma once

#include <string>

// Opens the first scene. The store holds what the app remembers; without a file it remembers nothing.
void StartApp(const std::string& storeFile);
