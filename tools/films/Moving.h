// An SVG file in which numbers move: "{40 * sin(t)}" is worked out anew for each frame.
//
//   t              seconds since the film's beginning
//   + - * / ( )    and sin(turns), abs(x), min(a, b), max(a, b)
//   ease(a, b)     from 0 to 1 between two moments, gently
//   pop(a, b)      the same, shooting a little over the end
#pragma once

#include <string>

// Throws std::runtime_error that says what is wrong with an expression.
std::string AtMoment(const std::string& svg, double seconds);
