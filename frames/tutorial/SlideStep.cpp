/*
 * Reads the steps of a tutorial from content and checks their form. WasRead takes the verb from
 * the names of the fields, and Fault judges the step once all of them are known. The codecs below
 * let an author write one value or a list, a path or a point, and turn both into the same types.
 */
#include "frames/tutorial/SlideStep.h"

#include <algorithm>
#include <cctype>

using namespace Ostrevan::Brisolas::Tutorials;

// In the order of SlideStep::Verb.
static constexpr std::string_view VERBS[] = {"",     "tap",    "hold",  "drag",  "press", "steer",
                                             "move", "turn",   "scale", "pulse", "show",  "hide",
                                             "put",  "change", "burst", "pop",   "wait"};

void SlideStep::WasRead(std::string_view field) {
    const auto found = std::ranges::find(VERBS, field);
    if (found == std::end(VERBS)) return;
    // The position in VERBS becomes the enum's value, "drag" at 3 being Verb::drag, so both lists
    // must change together. Other fields, such as `with`, have returned above.
    verb = Verb(found - std::begin(VERBS));
    ++verbCount;
}

std::string_view SlideStep::Fault() const {
    if (verbCount != 1) return "each step needs exactly one verb, such as tap, move or show";
    if (verb == Verb::tap && tap.empty()) return "'tap' needs a place";
    if (verb == Verb::hold && hold.size() != 1) return "'hold' needs one place";
    // Two places in all are enough, as are one place and a `by` that isn't zero.
    if (verb == Verb::drag && drag.size() + to.size() < 2 && (drag.empty() || by == Vec3()))
        return "'drag' needs a place, and 'to' or 'by'";
    if (verb == Verb::steer && steer.empty()) return "'steer' needs a direction";
    if (verb == Verb::move && to.empty() && by == Vec3()) return "'move' needs 'to' or 'by'";
    if (verb == Verb::change && fields.node.entries.empty()) return "'change' needs 'fields'";
    if (verb == Verb::pop && at.empty()) return "'pop' needs 'at'";
    if (!as.empty() && !as.starts_with('+')) return "the name after 'as' begins with +";
    return {};
}

static Actor ReadActor(const Node& node, ContentReader& reader) {
    // A name with + belongs to a copy and not to an object of the template, so it stays text here.
    return node.text.starts_with('+') ? Actor{nullptr, node.text} : Actor{reader.Find(node), {}};
}

// One value counts as a list of one, and "Cells/*" as all children of Cells.
static std::vector<Node> Items(const Node& node, bool isList, ContentReader& reader) {
    Node list = node;
    if (!isList) list.items = {node};
    return reader.Expanded(list);
}

void FieldCodec<Actors>::Read(Actors& actors, const Node& node, ContentReader& reader) {
    actors.clear();
    for (const Node& item : Items(node, node.IsList(), reader)) actors.push_back(ReadActor(item, reader));
}

// Tells [0, 3], one point, from [Board/A, Board/B], a list of places, by the first character of
// the first item. In [[0, 1], [2, 3]] that item is itself a list, so it counts as a list too.
static bool IsPoint(const Node& node) {
    if (!node.IsList() || node.items.empty() || node.items[0].text.empty()) return false;
    const char first = node.items[0].text[0];
    return std::isdigit(static_cast<unsigned char>(first)) || first == '-';
}

void FieldCodec<Places>::Read(Places& places, const Node& node, ContentReader& reader) {
    places.clear();
    for (const Node& item : Items(node, node.IsList() && !IsPoint(node), reader)) {
        Place& place = places.emplace_back();
        place.hasDepth = item.items.size() == 3;
        if (item.IsText())
            place.actor = ReadActor(item, reader);
        else
            FieldCodec<Vec3>::Read(place.point, item, reader);
    }
}

void FieldCodec<FieldValues>::Read(FieldValues& values, const Node& node, ContentReader& reader) {
    if (!node.IsMap()) return reader.Expected(node, "a map of fields");
    // The file is kept beside the node, because the values are read only later.
    values = {node, reader.File()};
}
void FieldCodec<FieldValues>::Hash(const FieldValues&, StateHash&) {}

void FieldCodec<Degrees>::Read(Degrees& angle, const Node& node, ContentReader& reader) {
    if (node.IsText())
        FieldCodec<float>::Read(angle.about.z, node, reader);
    else
        FieldCodec<Vec3>::Read(angle.about, node, reader);
}
void FieldCodec<Degrees>::Hash(const Degrees&, StateHash&) {}
