// Where the program is right now.
#pragma once

#include <string>

// One line a call, the innermost first; `skip` leaves out that many innermost ones.
std::string StackTrace(int skip = 0);
