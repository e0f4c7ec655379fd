/*
 * Checks that AtMoment writes braced expressions as numbers with three decimals, leaves other text
 * as it is and throws std::runtime_error for malformed expressions.
 */
#include "tools/films/Moving.h"

#include <gtest/gtest.h>
#include <stdexcept>

TEST(MovingPicture, WorksOutItsNumbers) {
    const struct {
        const char* text;
        double seconds;
        const char* result;
    } cases[] = {{"<a x=\"{1 + 2 * (t - 1)}\"/>", 3, "<a x=\"5.000\"/>"},
                 {"{-4 / 2} {sin(t)}", 0.25, "-2.000 1.000"},
                 {"{ease(1, 3)} {ease(1, 3)}", 2, "0.500 0.500"},
                 {"{pop(0, 1)} {min(t, 2)} {max(t, 9)} {abs(0 - t)}", 5, "1.000 2.000 9.000 5.000"},
                 {"nothing moves", 1, "nothing moves"}};
    for (const auto& [text, seconds, result] : cases) EXPECT_EQ(AtMoment(text, seconds), result);
    // In turn: a missing operand, brace, function, bracket and operator, an empty expression, and
    // a call without brackets.
    for (const char* wrong : {"{1 +}", "{t", "{cos(1)}", "{(1}", "{1 2}", "{}", "{sin 1}"})
        EXPECT_THROW(AtMoment(wrong, 0), std::runtime_error) << wrong;
}
