// Where the program is right now.
#pragma once

#include <string>

// One line a call, the innermost first.
std::string StackTrace();
