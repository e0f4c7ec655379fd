#include "runtime/content/Node.h"

#include <fstream>
#include <sstream>
#include <yaml-cpp/yaml.h>

const Node* Node::Find(std::string_view key) const {
    for (const NodeEntry& entry : entries)
        if (entry.key == key) return &entry.value;
    return nullptr;
}

std::string Node::TextOf(std::string_view key, std::string_view otherwise) const {
    const Node* node = Find(key);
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
    for (const Node& item : from.items) Merge(into, item);
    for (const NodeEntry& entry : from.entries)
        if (!into.Find(entry.key)) into.entries.push_back(entry);
}

static Node Converted(const YAML::Node& from) {
    Node node;
    node.line = from.Mark().line + 1;
    if (from.IsScalar()) {
        node.kind = Node::Kind::Text;
        node.text = from.Scalar();
    } else if (from.IsSequence()) {
        node.kind = Node::Kind::List;
        node.items.reserve(from.size());
        for (const YAML::Node& item : from) node.items.push_back(Converted(item));
    } else if (from.IsMap()) {
        node.kind = Node::Kind::Map;
        node.entries.reserve(from.size());
        std::vector<Node> merged;
        for (const auto& entry : from) {
            if (entry.first.IsScalar() && entry.first.Scalar() == "<<")
                merged.push_back(Converted(entry.second));
            else
                node.entries.push_back(
                    {entry.first.Scalar(), Converted(entry.second), entry.first.Mark().line + 1});
        }
        for (const Node& other : merged) Merge(node, other);
    }
    return node;
}

Node ParseContent(const std::string& text, const std::string& file) {
    try {
        return Converted(YAML::Load(text));
    } catch (const YAML::Exception& error) {
        throw ContentError{file, error.mark.line + 1, error.msg};
    }
}

Node ReadContentFile(const std::string& path) {
    std::ifstream in(path);
    if (!in) throw ContentError{path, 0, "cannot be read"};
    std::stringstream text;
    text << in.rdbuf();
    return ParseContent(text.str(), path);
}
