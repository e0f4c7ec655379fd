/*
 * Walks a tree of nodes and changes it in place, with a stack of named values beside it. Expanded
 * lays the parameters and then the arguments on that stack, and Expand goes down from the root:
 * texts are filled in by FillIn, and a map with a `for` is copied by Unrolled, once for each round
 * that Rounds lists. Each round puts its values on the stack, expands its copy and takes them off
 * again, so loops can stand inside loops.
 */
#include "runtime/content/Expansion.h"

#include "runtime/base/Text.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>
#include <utility>

namespace {
using Values = std::vector<NodeEntry>;

// Bounds the size of each number that a `for` reads, and the cells of a grid.
constexpr int MOST_REPEATS = 10000;

template <class N> Node NumberNode(N number) {
    char text[32];
    // to_chars writes without regard to the culture, in the form that AsNumber reads back.
    return {.kind = Node::Kind::Text, .text = {text, std::to_chars(text, std::end(text), number).ptr}};
}

std::vector<std::string> NamesOf(const Values& values) {
    std::vector<std::string> names;
    for (const NodeEntry& value : values) names.push_back(value.key);
    return names;
}

// A mistake in a value is told where the value is used, which may be in another file than it came from.
void MoveToLine(Node& node, int line) {
    node.line = line;
    for (Node& item : node.items) MoveToLine(item, line);
    // The entry's own line is set in the same step as its value's.
    for (NodeEntry& entry : node.entries) MoveToLine(entry.value, entry.line = line);
}

Node TakeOut(Node& map, std::string_view key) {
    const auto entry = std::ranges::find(map.entries, key, &NodeEntry::key);
    // A missing key gives a default node, whose empty entries let Expanded treat a template
    // without parameters like any other.
    if (entry == map.entries.end()) return {};
    Node value = std::move(entry->value);
    map.entries.erase(entry);
    return value;
}

struct Expander {
    // Only a reference, so the name must outlive the expander.
    const std::string& file;
    Values scope; // the innermost last
    // Told of each value before it is filled in and of each map before a round copies it. Stands
    // after `file`, from which it is initialized.
    NodeBudget budget{file};

    [[noreturn]] void Fail(int line, std::string text) const {
        throw ContentError{file, line, std::move(text)};
    }

    // ---- Names ----

    const Node& ValueOf(const std::string& name, int line) const {
        // Searched from the back, so an inner round hides an outer one of the same name, and an
        // argument hides the parameter's own value.
        const auto found = std::ranges::find(scope.rbegin(), scope.rend(), name, &NodeEntry::key);
        if (found != scope.rend()) return found->value;
        Fail(line, "no 'parameters' or 'for' gives $" + name + Instead(name, NamesOf(scope), "there are"));
    }

    // "$name" alone may stand for a list or a map. "$(name)s" ends a name early, "$$" is a dollar sign.
    void FillIn(Node& node) {
        std::string& text = node.text;
        for (std::size_t at = 0; (at = text.find('$', at)) != text.npos;) {
            // With the dollar sign at the very end this reads the terminating zero, which
            // std::string allows, and the sign stays.
            if (text[at + 1] == '$') {
                // Drops one sign and steps over the other: "$$n" becomes "$n" with the search
                // going on at "n", so it isn't taken for a name.
                text.erase(at++, 1);
                continue;
            }
            const bool hasBrackets = text[at + 1] == '(';
            const std::size_t begin = at + 1 + hasBrackets;
            if (!std::isalpha(static_cast<unsigned char>(text[begin]))) {
                ++at; // a price
                continue;
            }
            std::size_t end = begin;
            while (std::isalnum(static_cast<unsigned char>(text[end]))) ++end;
            const std::string name = text.substr(begin, end - begin);
            end += hasBrackets && text[end] == ')';

            const int line = node.line;
            const Node& value = ValueOf(name, line);
            budget.Spend(value);
            // True only when the name fills the whole text. The node then becomes a copy of the
            // value, of whatever kind, and `text` must not be used as before.
            if (end - at == text.size()) return MoveToLine(node = value, line);
            if (!value.IsText()) Fail(line, "$" + name + " is " + value.Described() + ", and no text");
            text.replace(at, end - at, value.text);
            // Steps over what was put in, so a dollar sign inside a value is not filled in again.
            at += value.text.size();
        }
    }

    // ---- What a `for` runs through ----

    template <class N> N Number(std::string_view text, int line) const {
        const auto number = AsNumber<N>(text);
        // Put as a negation so that "nan", which from_chars accepts for a float, is refused too.
        if (!number || !(std::abs(double(*number)) <= MOST_REPEATS))
            Fail(line, "'" + std::string(text) + "' is no number that 'for' can use here");
        return *number;
    }

    template <class N> std::pair<N, N> Pair(const Node& list) const {
        if (list.items.size() != 2) Fail(list.line, "expected two numbers, found " + list.Described());
        return {Number<N>(list.items[0].text, list.line), Number<N>(list.items[1].text, list.line)};
    }

    // Row by row from the top left, around [0, 0].
    std::vector<Values> Grid(const Node& size, const Node& step) const {
        const auto [columns, rows] = Pair<int>(size);
        const auto [width, height] = Pair<float>(step);
        // Both factors are at most MOST_REPEATS in size, so the product fits an int.
        if (columns * rows > MOST_REPEATS) Fail(size.line, "the grid is too large");
        std::vector<Values> cells;
        for (int row = 0; row < rows; ++row)
            for (int column = 0; column < columns; ++column) {
                // Three columns of width 1 lie at -1, 0 and 1. Two rows of height 2 lie at 1 and
                // -1, since the second number grows upwards.
                const Node place = {.kind = Node::Kind::List,
                                    .items = {NumberNode((float(column) - float(columns - 1) / 2) * width),
                                              NumberNode((float(rows - 1) / 2 - float(row)) * height)}};
                cells.push_back({{"column", NumberNode(column)}, {"row", NumberNode(row)}, {"place", place}});
            }
        return cells;
    }

    std::vector<Values> Rounds(const Node& over) const {
        std::vector<Values> rounds;
        // An empty list passes this test as well and gives no rounds.
        if (over.IsList() && std::ranges::all_of(over.items, &Node::IsMap)) {
            for (const Node& row : over.items) rounds.push_back(row.entries);
            return rounds;
        }
        if (over.entries.size() == 2 && over.Find("grid") && over.Find("step"))
            return Grid(*over.Find("grid"), *over.Find("step"));
        if (over.entries.size() == 1) {
            const auto& [name, values, line] = over.entries[0];
            // A text has no items, so nothing is added here before it is tried as a range below.
            for (const Node& value : values.items) rounds.push_back({{name, value}});
            if (values.IsList()) return rounds;
            // "1..6" has its dots at 1 and gives six rounds, both ends included; "6..1" gives
            // none.
            if (const std::size_t dots = values.text.find(".."); dots != values.text.npos) {
                const int last = Number<int>(values.text.substr(dots + 2), line);
                for (int n = Number<int>(values.text.substr(0, dots), line); n <= last; ++n)
                    rounds.push_back({{name, NumberNode(n)}});
                return rounds;
            }
        }
        Fail(over.line, "'for' takes {seat: [RED, BLUE]}, {n: 1..6}, {grid: [3, 3], step: [1, 1]} or a list "
                        "of maps; found " +
                            over.Described());
    }

    // The map without its `for`, once for each round.
    std::vector<Node> Unrolled(Node map) {
        // The `for` must be gone before the map is copied, or each copy would unroll itself again.
        Node over = TakeOut(map, "for");
        // Expanded while the outer values are in scope, so that an inner loop may run through {n:
        // 1..$count}.
        Expand(over);
        std::vector<Node> copies;
        const std::size_t outer = scope.size();
        for (const Values& round : Rounds(over)) {
            // Counts from 0. It goes in ahead of the round's own values, so one of them called
            // "index" hides it.
            scope.push_back({"index", NumberNode(copies.size())});
            scope.insert(scope.end(), round.begin(), round.end());
            budget.Spend(map);
            Expand(copies.emplace_back(map));
            // Takes off this round's values, so that neither the next round nor what follows the
            // loop sees them.
            scope.resize(outer);
        }
        return copies;
    }

    // ---- The walk ----

    void Expand(Node& node) {
        if (node.IsText()) return FillIn(node);
        if (node.IsList()) return ExpandItems(node);
        if (node.Find("for")) return RepeatEntries(node);
        for (NodeEntry& entry : node.entries) {
            // A key is filled in as a text node of its own, so names work in keys as they do in
            // values.
            Node key = {.kind = Node::Kind::Text, .line = entry.line, .text = std::move(entry.key)};
            FillIn(key);
            entry.key = std::move(key.text);
            Expand(entry.value);
        }
    }

    void ExpandItems(Node& list) {
        // The items are moved out first, as one of them may give many or none and the list is
        // built anew in order.
        for (Node& item : std::exchange(list.items, {})) {
            if (item.Find("for"))
                for (Node& copy : Unrolled(std::move(item))) list.items.push_back(std::move(copy));
            else
                Expand(list.items.emplace_back(std::move(item)));
        }
    }

    // What stands above the `for` is there once.
    void RepeatEntries(Node& map) {
        // In {a: 1, for: {n: 1..2}, b$n: x} the entry `a` stays once and the rest is repeated,
        // which gives a, b1 and b2. In a list item, by contrast, the whole map is repeated
        // wherever its `for` stands.
        const auto over = std::ranges::find(map.entries, "for", &NodeEntry::key);
        Node repeated = {.kind = Node::Kind::Map, .line = map.line, .entries = {over, map.entries.end()}};
        map.entries.erase(over, map.entries.end());
        Expand(map);
        for (Node& copy : Unrolled(std::move(repeated)))
            for (NodeEntry& entry : copy.entries) {
                // Find gives the first match only, so a second entry of the same key would be lost
                // without a word.
                if (map.Find(entry.key))
                    Fail(entry.line,
                         "'for' repeats '" + entry.key + "' here; outside a list each key needs a $name");
                map.entries.push_back(std::move(entry));
            }
    }
};
} // namespace

Node Expanded(Node source, const Node& arguments, const std::string& file) {
    const Node parameters = TakeOut(source, "parameters");
    Expander expander{file, parameters.entries};
    for (const NodeEntry& argument : arguments.entries) {
        if (!parameters.Find(argument.key))
            expander.Fail(std::max(parameters.line, 1),
                          "there is no parameter '" + argument.key + "'" +
                              Instead(argument.key, NamesOf(parameters.entries), "there are"));
        // Added behind the parameters, where ValueOf finds it first.
        expander.scope.push_back(argument);
    }
    expander.Expand(source);
    return source;
}
