/*
 * Replaces each {expression} in a text with its value at a given moment, to three decimals.
 * AtMoment finds the braces and makes an Expression for each, which calculates while it reads from
 * left to right. Sum calls Product, Product calls Factor, and Factor goes back to Sum for brackets
 * and arguments, which gives the usual precedence. They share the position at_, and each moves it
 * past what it has read.
 */
#include "tools/films/Moving.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <numbers>
#include <stdexcept>
#include <vector>

namespace {
class Expression {
public:
    Expression(std::string text, double t) : text_(std::move(text)), at_(text_.c_str()), t_(t) {}

    double Value() {
        const double value = Sum();
        // Next gives 0 at the end of the string, so "2 3" fails here instead of counting as 2.
        if (Next() != 0) Fail();
        return value;
    }

private:
    char Next() {
        while (*at_ == ' ') ++at_;
        return *at_;
    }
    // Moves on only when the character matches, so callers can try one after another.
    bool Take(char wanted) { return Next() == wanted && ++at_; }
    [[noreturn]] void Fail() const {
        throw std::runtime_error("{" + text_ + "} cannot be read at '" + at_ + "'");
    }

    double Sum() {
        // Adding as it reads makes equal ranks count from the left: 10 - 4 - 3 is 3, not 9.
        double value = Product();
        while (true)
            if (Take('+'))
                value += Product();
            else if (Take('-'))
                value -= Product();
            else
                return value;
    }
    double Product() {
        double value = Factor();
        while (true)
            if (Take('*'))
                value *= Factor();
            else if (Take('/'))
                value /= Factor();
            else
                return value;
    }
    double Factor() {
        if (Take('-')) return -Factor();
        if (Take('(')) {
            const double value = Sum();
            if (!Take(')')) Fail();
            return value;
        }
        // Asked before strtod, which would read names such as inf and nan as numbers.
        if (std::isalpha(static_cast<unsigned char>(Next()))) return Named();
        char* end = nullptr;
        const double value = std::strtod(at_, &end);
        if (end == at_) Fail();
        at_ = end;
        return value;
    }
    double Named() {
        std::string name;
        while (std::isalpha(static_cast<unsigned char>(*at_))) name += *at_++;
        if (name == "t") return t_;
        std::vector<double> values;
        if (!Take('(')) Fail();
        do {
            values.push_back(Sum());
        } while (Take(','));
        if (!Take(')')) Fail();
        // Counts in full turns, not radians: sin(0.25) is 1.
        if (values.size() == 1 && name == "sin") return std::sin(2 * std::numbers::pi * values[0]);
        if (values.size() == 1 && name == "abs") return std::abs(values[0]);
        if (values.size() == 2 && name == "min") return std::min(values[0], values[1]);
        if (values.size() == 2 && name == "max") return std::max(values[0], values[1]);
        if (values.size() == 2 && (name == "ease" || name == "pop")) {
            // How far t has come from the first value to the second. For ease(1, 3) at t = 1.5,
            // part is 0.25 and the result 0.0625 * 2.5 = 0.15625. At part 0.5, pop is already at
            // 1.0875; it overshoots and settles at 1.
            const double part = std::clamp((t_ - values[0]) / (values[1] - values[0]), 0.0, 1.0);
            const double left = part - 1, over = 1.7;
            return name == "ease" ? part * part * (3 - 2 * part)
                                  : 1 + left * left * ((over + 1) * left + over);
        }
        throw std::runtime_error("{" + text_ + "}: there is no " + name + " of " +
                                 std::to_string(values.size()));
    }

    // Has to be declared before at_, which points into it and is initialized after it.
    const std::string text_;
    const char* at_;
    const double t_;
};
} // namespace

std::string AtMoment(const std::string& svg, double seconds) {
    std::string result;
    for (std::size_t at = 0; at < svg.size();) {
        // Without a further brace this is the text's length, so the append below copies the whole
        // rest.
        const std::size_t open = std::min(svg.find('{', at), svg.size());
        result.append(svg, at, open - at);
        if (open == svg.size()) break;
        const std::size_t close = svg.find('}', open);
        if (close == svg.npos) throw std::runtime_error("a { has no }");
        char number[32];
        std::snprintf(number, sizeof number, "%.3f",
                      Expression(svg.substr(open + 1, close - open - 1), seconds).Value());
        result += number;
        at = close + 1;
    }
    return result;
}
