// Where the program is right now. A crash tells it on standard error.
#pragma once

#include <string>

// One line a call, the innermost first.
std::string StackTrace();
