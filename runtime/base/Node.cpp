/*
 * Builds a tree of Nodes from YAML and helps to word the messages about mistakes in it.
 * ParseContent pulls events from libyaml and hands each to NodeBuilder, which keeps a stack of the
 * lists and maps still open; a finished node goes into the innermost of them or becomes the
 * result. Aliases become full copies, which is why a NodeBudget limits them. Mistakes leave as
 * ContentError, and ParseContent adds the file name that the builder does not know.
 */
#include "runtime/base/Node.h"

#include <algorithm>
#include <fstream>
#include <map>
#include <memory>
#include <optional>
#include <sstream>
#include <utility>
#include <yaml.h>

// The pointer leads into this node's entries, so adding an entry may invalidate it.
const Node* Node::Find(std::string_view key) const {
    for (const NodeEntry& entry : entries)
        if (entry.key == key) return &entry.value;
    return nullptr;
}

std::string Node::TextOf(std::string_view key, std::string_view otherwise) const {
    const Node* node = Find(key);
    // A key that holds a list, a map or nothing also yields the substitute, but an empty quoted
    // text is returned as it is.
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

// A long text counts as several.
static std::size_t SizeOf(const Node& node) {
    // A text of 250 bytes counts 1 + 2 = 3. Keys are not counted.
    std::size_t size = 1 + node.text.size() / 100;
    for (const Node& item : node.items) size += SizeOf(item);
    for (const NodeEntry& entry : node.entries) size += SizeOf(entry.value);
    return size;
}

// An anchored list of 1000 short texts costs 1001 at its anchor and again at each alias, so 198
// aliases fit into 200000. Call it before copying, so that the copy is never made when the budget
// is exceeded.
void NodeBudget::Spend(const Node& copied) {
    const std::size_t size = SizeOf(copied);
    if (size > left)
        throw ContentError{file, copied.line,
                           "this makes too much of the file; look for anchors or a 'for' that multiply"};
    left -= size;
}

// Entries of the file win over merged ones, as YAML asks.
static void Merge(Node& into, const Node& from) {
    // `<<` may name a list of maps. They are merged in order and existing keys are kept, so the
    // earlier map wins.
    for (const Node& item : from.items) Merge(into, item);
    for (const NodeEntry& entry : from.entries)
        if (!into.Find(entry.key)) into.entries.push_back(entry);
}

namespace {

constexpr std::size_t MOST_BRACKETS = 100; // within each other

// Builds nodes from the parser's events.
class NodeBuilder {
public:
    Node result;

    void Take(const yaml_event_t& event) {
        Node node;
        node.line = int(event.start_mark.line) + 1;
        // SizeOf and the destruction of nodes recurse once per level, so deep nesting would cost
        // stack.
        if (open_.size() > MOST_BRACKETS)
            throw ContentError{{}, node.line, "too many levels within each other"};
        switch (event.type) {
        case YAML_SCALAR_EVENT: {
            const auto& scalar = event.data.scalar;
            node.text.assign(reinterpret_cast<const char*>(scalar.value), scalar.length);
            // Only unquoted text can mean nothing; "null" in quotation marks stays a text.
            const bool isNone = scalar.style == YAML_PLAIN_SCALAR_STYLE &&
                                (node.text.empty() || node.text == "~" || node.text == "null");
            node.kind = isNone ? Node::Kind::None : Node::Kind::Text;
            Put(std::move(node), NameOf(scalar.anchor));
            break;
        }
        case YAML_SEQUENCE_START_EVENT:
            node.kind = Node::Kind::List;
            open_.push_back({std::move(node), NameOf(event.data.sequence_start.anchor), {}, {}});
            break;
        case YAML_MAPPING_START_EVENT: {
            const auto& map = event.data.mapping_start;
            node.kind = Node::Kind::Map;
            const bool isInBraces = map.style == YAML_FLOW_MAPPING_STYLE;
            open_.push_back({std::move(node), NameOf(map.anchor), {}, {}, isInBraces});
            break;
        }
        case YAML_MAPPING_END_EVENT:
            // Merged only when the map ends, since by then its own keys are all there and win even
            // if they stand below the `<<`.
            for (const Node& other : open_.back().merged) Merge(open_.back().node, other);
            [[fallthrough]];
        case YAML_SEQUENCE_END_EVENT:
            Close();
            break;
        case YAML_ALIAS_EVENT: {
            const std::string name = NameOf(event.data.alias.anchor);
            // An anchor is stored once its node is complete, so a list cannot contain an alias to
            // itself.
            if (!anchors_.contains(name))
                throw ContentError{{}, node.line, "there is no &" + name + " above"};
            budget_.Spend(anchors_[name]);
            // The copy keeps the line numbers of the anchored original. No anchor is passed, as
            // the name is already stored.
            Put(anchors_[name], {});
            break;
        }
        case YAML_DOCUMENT_END_EVENT: // only now: an unclosed bracket looks the same at first
            if (loneKey_)
                throw ContentError{
                    {},
                    loneKey_->line,
                    "'" + loneKey_->text +
                        "' has no value; inside {...} a text with a comma needs quotation marks"};
            break;
        default:
            break;
        }
    }

private:
    struct Open {
        Node node;
        std::string anchor;
        std::optional<Node> key; // of the entry whose value comes next
        // Values of `<<`, kept until the map ends.
        std::vector<Node> merged;
        bool isInBraces = false;
    };

    static std::string NameOf(const yaml_char_t* anchor) {
        return anchor ? reinterpret_cast<const char*>(anchor) : "";
    }

    void Close() {
        // Taken off the stack before Put, which must find the parent on top and not the node
        // itself.
        Node node = std::move(open_.back().node);
        const std::string anchor = std::move(open_.back().anchor);
        open_.pop_back();
        Put(std::move(node), anchor);
    }

    // Inside a map, nodes arrive in turns as key and value; whether `key` is set tells which one
    // this is.
    void Put(Node node, const std::string& anchor) {
        if (!anchor.empty()) {
            budget_.Spend(node);
            anchors_[anchor] = node;
        }
        if (open_.empty()) {
            result = std::move(node);
        } else if (Open& open = open_.back(); open.node.IsList()) {
            open.node.items.push_back(std::move(node));
        } else if (!open.key) {
            open.key = std::move(node);
        } else {
            // In {text: Hello, world} the comma ends the value, so "world" arrives as a key with
            // nothing behind it.
            if (open.isInBraces && node.kind == Node::Kind::None && !loneKey_) loneKey_ = open.key;
            // Tested before the search for duplicates, so a map may have several `<<`.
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
    std::map<std::string, Node> anchors_;
    NodeBudget budget_;
};

} // namespace

// How many letters are added, left out or another.
static std::size_t Distance(std::string_view a, std::string_view b) {
    // One row of the usual edit distance table: row[k] is the distance from the part of `a` read
    // so far to the first k bytes of `b`. "Lamp" and "Lump" come to 1.
    std::vector<std::size_t> row(b.size() + 1);
    for (std::size_t i = 0; i < row.size(); ++i) row[i] = i;
    for (std::size_t i = 0; i < a.size(); ++i) {
        std::size_t corner = std::exchange(row[0], i + 1);
        for (std::size_t k = 0; k < b.size(); ++k) {
            const std::size_t changed = corner + (a[i] != b[k]);
            // Saves the old value before it is overwritten: it is the cost from above here and the
            // diagonal one in the next column.
            corner = row[k + 1];
            row[k + 1] = std::min({changed, corner + 1, row[k] + 1});
        }
    }
    return row.back();
}

std::string Instead(std::string_view unknown, const std::vector<std::string>& names,
                    std::string_view thereIs) {
    const std::string* nearest = nullptr;
    // Allows about one slip per three letters of the part after the last slash: "ui/Lamp" has 4
    // there, so the limit is 2 and only a distance of 1 passes. Without a slash, npos + 1 wraps to
    // 0 and the whole name counts.
    std::size_t least = (unknown.size() - (unknown.rfind('/') + 1)) / 3 + 1;
    for (const std::string& name : names)
        if (const std::size_t distance = Distance(unknown, name); distance < least) {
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
static ContentError Explained(const yaml_parser_t& parser, const std::string& text, const std::string& file) {
    std::size_t above = parser.problem_mark.line;
    if (parser.error == YAML_READER_ERROR) // a byte that is no text, which has no mark
        above = std::size_t(std::ranges::count(text.substr(0, parser.problem_offset), '\n'));
    std::istringstream lines(text);
    std::string found;
    int line = 0;
    // Ends with `found` as the line at fault and `line` as its number counted from 1. If the mark
    // lies behind the end, both stay at the last line there is.
    for (std::string next; above + 1 > std::size_t(line) && std::getline(lines, next); ++line) found = next;
    const std::size_t first = found.find_first_not_of(' ');
    const bool hasTab = first != found.npos && found[first] == '\t';
    return {file, line,
            hasTab ? "a tab; lines are indented by spaces"
                   : std::string(parser.problem) +
                         "; look for a bracket, a quotation mark or an indentation, here or above"};
}

// Text without any document gives a node of kind None.
Node ParseContent(const std::string& text, const std::string& file) {
    yaml_parser_t parser;
    yaml_parser_initialize(&parser);
    // Releases the parser on every way out, including the exceptions below. Explained still reads
    // from it, as the exception is built before the stack unwinds.
    const std::unique_ptr<yaml_parser_t, decltype(&yaml_parser_delete)> end(&parser, yaml_parser_delete);
    yaml_parser_set_input_string(&parser, reinterpret_cast<const unsigned char*>(text.data()), text.size());
    NodeBuilder builder;
    // To the end: what stands further left than the first line would pass for another document.
    for (yaml_event_type_t last = YAML_NO_EVENT; last != YAML_STREAM_END_EVENT;) {
        yaml_event_t event;
        if (!yaml_parser_parse(&parser, &event)) throw Explained(parser, text, file);
        const std::unique_ptr<yaml_event_t, decltype(&yaml_event_delete)> taken(&event, yaml_event_delete);
        last = event.type;
        try {
            builder.Take(event);
        } catch (ContentError& error) {
            // The error is caught by reference, so the plain rethrow carries the file name along.
            error.file = file;
            throw;
        }
    }
    return std::move(builder.result);
}

Node ReadContentFile(const std::string& path) {
    std::ifstream in(path);
    if (!in) throw ContentError{path, 0, "cannot be read"};
    std::stringstream text;
    text << in.rdbuf();
    return ParseContent(text.str(), path);
}
