/*
 * Reads YAML into nodes and words the mistakes found on the way. ParseContent lets the parser call
 * NodeBuilder, which keeps a stack of open lists and maps; each finished node goes through Put
 * into the one that encloses it, or becomes the result when none is open. Errors of the builder
 * and of the parser both leave as ContentError with file and line. Instead serves other code that
 * meets an unknown name.
 */
#include "runtime/content/Node.h"

#include <algorithm>
#include <fstream>
#include <map>
#include <optional>
#include <sstream>
#include <yaml-cpp/eventhandler.h>
#include <yaml-cpp/yaml.h>

// The pointer leads into `entries` and holds only until they change.
const Node* Node::Find(std::string_view key) const {
    for (const NodeEntry& entry : entries)
        if (entry.key == key) return &entry.value;
    return nullptr;
}

std::string Node::TextOf(std::string_view key, std::string_view otherwise) const {
    const Node* node = Find(key);
    // A list or a map under the key counts as missing.
    return node && node->IsText() ? node->text : std::string(otherwise);
}

std::string Node::Described() const {
    switch (kind) {
    case Kind::Text:
        return "'" + text + "'";
    case Kind::List:
        return "a list of " + std::to_string(items.size());
    case Kind::Map:
        return entries.empty() ? "an empty map" : "a map that begins with '" + entries[0].key + "'";
    default:
        return "nothing";
    }
}

// Entries of the file win over merged ones, as YAML asks.
static void Merge(Node& into, const Node& from) {
    // A list of maps, as in "<<: [*a, *b]", is merged item by item. Only missing keys are added,
    // so `a` wins over `b`.
    for (const Node& item : from.items) Merge(into, item);
    for (const NodeEntry& entry : from.entries)
        if (!into.Find(entry.key)) into.entries.push_back(entry);
}

// Builds nodes straight from the parser's events, which is several times faster than going through its own
// tree.
namespace {
class NodeBuilder : public YAML::EventHandler {
public:
    Node result;

    void OnDocumentStart(const YAML::Mark&) override {}
    // Only now: an unclosed bracket looks the same at first.
    void OnDocumentEnd() override {
        if (!loneKey_) return;
        // The builder doesn't know the file; ParseContent adds it.
        throw ContentError{{},
                           loneKey_->line,
                           "'" + loneKey_->text +
                               "' has no value; inside {...} a text with a comma needs quotation marks"};
    }
    void OnNull(const YAML::Mark& mark, YAML::anchor_t anchor) override {
        Put(Made(mark, Node::Kind::None), anchor);
    }
    // Puts a copy of the node kept under the anchor, with the lines of the place it was written.
    // The 0 says that it needn't be kept again.
    void OnAlias(const YAML::Mark&, YAML::anchor_t anchor) override { Put(anchors_[anchor], 0); }
    void OnScalar(const YAML::Mark& mark, const std::string&, YAML::anchor_t anchor,
                  const std::string& value) override {
        Node node = Made(mark, Node::Kind::Text);
        node.text = value;
        Put(std::move(node), anchor);
    }
    void OnSequenceStart(const YAML::Mark& mark, const std::string&, YAML::anchor_t anchor,
                         YAML::EmitterStyle::value) override {
        open_.push_back({Made(mark, Node::Kind::List), anchor, {}, {}});
    }
    void OnSequenceEnd() override { Close(); }
    void OnMapStart(const YAML::Mark& mark, const std::string&, YAML::anchor_t anchor,
                    YAML::EmitterStyle::value style) override {
        // Only a map in braces sets the last field, as a key without a value is a mistake there
        // but allowed in an indented map.
        open_.push_back({Made(mark, Node::Kind::Map), anchor, {}, {}, style == YAML::EmitterStyle::Flow});
    }
    void OnMapEnd() override {
        // Waits until the map is complete, so its own entries win even when they stand below the
        // "<<".
        for (const Node& other : open_.back().merged) Merge(open_.back().node, other);
        Close();
    }

private:
    struct Open {
        Node node;
        YAML::anchor_t anchor;
        std::optional<Node> key; // of the entry whose value comes next
        std::vector<Node> merged;
        bool isInBraces = false;
    };

    static Node Made(const YAML::Mark& mark, Node::Kind kind) {
        Node node;
        node.kind = kind;
        // The parser counts lines from 0.
        node.line = mark.line + 1;
        return node;
    }

    void Close() {
        Node node = std::move(open_.back().node);
        const YAML::anchor_t anchor = open_.back().anchor;
        // Closed before Put is called, which would otherwise put the node into itself instead of
        // its parent.
        open_.pop_back();
        Put(std::move(node), anchor);
    }

    void Put(Node node, YAML::anchor_t anchor) {
        // Kept as a copy, since the node itself moves on into the tree.
        if (anchor) anchors_[anchor] = node;
        if (open_.empty()) {
            result = std::move(node);
        } else if (Open& open = open_.back(); open.node.IsList()) {
            open.node.items.push_back(std::move(node));
        } else if (!open.key) {
            // In a map, nodes arrive in turns: the first is held as the key until the next brings
            // its value.
            open.key = std::move(node);
        } else {
            // "{a, b: 1}" arrives as `a` with nothing, then `b` with 1. The key is only noted, so
            // that a syntax error further on is told first.
            if (open.isInBraces && node.kind == Node::Kind::None && !loneKey_) loneKey_ = open.key;
            if (open.key->text == "<<")
                open.merged.push_back(std::move(node));
            else if (open.node.Find(open.key->text))
                throw ContentError{{}, open.key->line, "'" + open.key->text + "' stands here twice"};
            else
                open.node.entries.push_back({std::move(open.key->text), std::move(node), open.key->line});
            // Without this the next key would be taken for another value.
            open.key.reset();
        }
    }

    std::vector<Open> open_;
    std::optional<Node> loneKey_; // the first one without a value inside {...}
    std::map<YAML::anchor_t, Node> anchors_;
};
} // namespace

// How many letters are added, left out or another.
static std::size_t Distance(std::string_view a, std::string_view b) {
    // One row of the usual table of edit distances: after i letters of `a`, row[k] is their
    // distance to the first k letters of `b`.
    std::vector<std::size_t> row(b.size() + 1);
    for (std::size_t i = 0; i < row.size(); ++i) row[i] = i;
    for (std::size_t i = 0; i < a.size(); ++i) {
        // `corner` saves the value up and to the left, which the row is about to overwrite.
        std::size_t corner = std::exchange(row[0], i + 1);
        for (std::size_t k = 0; k < b.size(); ++k) {
            const std::size_t changed = corner + (a[i] != b[k]);
            corner = row[k + 1];
            row[k + 1] = std::min({changed, corner + 1, row[k] + 1});
        }
    }
    return row.back();
}

std::string Instead(std::string_view unknown, const std::vector<std::string>& names,
                    std::string_view thereIs) {
    const std::string* nearest = nullptr;
    // Allows one change for every three letters behind the last slash: "cards/jokr" has four
    // there, so 4 / 3 + 1 = 2 and the distance must be below 2. Without a slash, rfind's npos + 1
    // is 0 and the whole name counts.
    std::size_t least = (unknown.size() - (unknown.rfind('/') + 1)) / 3 + 1;
    for (const std::string& name : names)
        if (const std::size_t distance = Distance(unknown, name); distance < least) {
            // From here only a closer name wins, so of equals the first is kept.
            least = distance;
            nearest = &name;
        }
    if (nearest) return "; did you mean " + *nearest + "?";
    if (thereIs.empty()) return {};
    std::string all = "; " + std::string(thereIs);
    for (const std::string& name : names) (all += ' ') += name;
    return all + (names.empty() ? " none" : "");
}

// What the parser says of a tab or a wrong indentation helps nobody.
static std::string Explained(const YAML::Exception& error, const std::string& text) {
    std::istringstream lines(text);
    std::string line;
    // One line more than the mark says, as it counts from 0.
    for (int i = 0; i <= error.mark.line; ++i) std::getline(lines, line);
    const bool hasTab = line.find_first_not_of(" ") != line.npos && line[line.find_first_not_of(" ")] == '\t';
    return hasTab ? "a tab; lines are indented by spaces"
                  : error.msg + "; look for a bracket, a quotation mark or an indentation, here or above";
}

Node ParseContent(const std::string& text, const std::string& file) {
    try {
        std::istringstream in(text);
        YAML::Parser parser(in);
        NodeBuilder builder;
        // Reads the first document only. An empty text brings no events and leaves the result a
        // default node.
        parser.HandleNextDocument(builder);
        return std::move(builder.result);
    } catch (const YAML::Exception& error) {
        throw ContentError{file, error.mark.line + 1, Explained(error, text)};
    } catch (ContentError& error) {
        error.file = file;
        throw;
    }
}

Node ReadContentFile(const std::string& path) {
    std::ifstream in(path);
    if (!in) throw ContentError{path, 0, "cannot be read"};
    std::stringstream text;
    text << in.rdbuf();
    return ParseContent(text.str(), path);
}
