// A piece of a text file of content: a text, a list or a map, with the line it stands on.
#pragma once

#include <string>
#include <string_view>
#include <vector>

struct NodeEntry;

struct Node {
    enum class Kind { None, Text, List, Map };

    Kind kind = Kind::None;
    int line = 0;
    std::string text;
    std::vector<Node> items;        // of a list
    std::vector<NodeEntry> entries; // of a map, in the order of the file

    bool IsText() const { return kind == Kind::Text; }
    bool IsList() const { return kind == Kind::List; }
    bool IsMap() const { return kind == Kind::Map; }
    // The value under a key, or none.
    const Node* Find(std::string_view key) const;
    // The text under a key, or what to take instead.
    std::string TextOf(std::string_view key, std::string_view otherwise = {}) const;

    // What was found, for error messages: "a list", "the text 'abc'".
    std::string Described() const;
};

struct NodeEntry {
    std::string key;
    Node value;
    int line = 0;
};

// A mistake in content: file, line, what was found, what would fit.
struct ContentError {
    std::string file;
    int line = 0;
    std::string text;
    bool isWarning = false; // it can be read, but will hardly do what somebody wants

    std::string Message() const {
        return file + ":" + std::to_string(line) + ": " + (isWarning ? "warning: " : "") + text;
    }
};

// What the nodes of one file may come to: a slip that multiplies, in anchors or in `for`, ends in a message
// instead of filling the memory.
struct NodeBudget {
    std::string file;
    std::size_t left = 200000;

    // For each copy of a node with all below it. Throws ContentError.
    void Spend(const Node& copied);
};

// The end of a message about an unknown name: "; did you mean Lamp?", or all there are if none is like it.
std::string Instead(std::string_view unknown, const std::vector<std::string>& names,
                    std::string_view thereIs = {});

// Reads YAML, with anchors and `<<` merges resolved. Throws ContentError.
Node ParseContent(const std::string& text, const std::string& file);
Node ReadContentFile(const std::string& path);
