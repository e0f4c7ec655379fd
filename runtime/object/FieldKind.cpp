/*
 * Content nodes become field values here, and values become hash input or short dump texts. A
 * mistake goes to the ContentReader and reading carries on, so the codecs return nothing and a
 * caller learns of a failure from the gathered errors alone. Float vectors, colours and curve keys
 * share ReadNumbers, which reads item by item through the float codec. Paths start at the
 * template's root or, with '@', at the reader's current object, which must be set before such a
 * path is read.
 */
#include "runtime/object/FieldKind.h"

#include "runtime/base/Text.h"
#include "runtime/object/Describe.h"

#include <charconv>
#include <cstdio>
#include <limits>

// ---- Numbers and texts ----

template <class N>
static void ReadNumber(N& value, const Node& node, ContentReader& reader, const char* what) {
    const auto number = node.IsText() ? AsNumber<N>(node.text) : std::nullopt;
    // NaN is refused because it is unequal even to itself and would upset later comparisons. After
    // a mistake the field keeps the value it had.
    if (number && !std::isnan(*number))
        value = *number;
    else
        reader.Expected(node, what);
}

void FieldCodec<int>::Read(int& v, const Node& n, ContentReader& r) { ReadNumber(v, n, r, "a whole number"); }
void FieldCodec<long long>::Read(long long& v, const Node& n, ContentReader& r) {
    ReadNumber(v, n, r, "a whole number");
}
void FieldCodec<float>::Read(float& v, const Node& n, ContentReader& r) { ReadNumber(v, n, r, "a number"); }
void FieldCodec<double>::Read(double& v, const Node& n, ContentReader& r) { ReadNumber(v, n, r, "a number"); }

void FieldCodec<bool>::Read(bool& value, const Node& node, ContentReader& reader) {
    // Just these two spellings count; 'True' or '1' is reported and leaves the value alone.
    if (node.text == "true" || node.text == "false")
        value = node.text == "true";
    else
        reader.Expected(node, "true or false");
}

void FieldCodec<std::string>::Read(std::string& value, const Node& node, ContentReader& reader) {
    if (node.IsText())
        value = node.text;
    else
        reader.Expected(node, "a text");
}

// ---- Vectors, rotations, colours ----

// Reads a list of at least `least` numbers; the rest keep their values.
static bool ReadNumbers(std::span<float> values, std::size_t least, const Node& node, ContentReader& reader,
                        const char* what) {
    // The upper bound matters as much as the lower: a longer list would be written past the end of
    // the span.
    if (!node.IsList() || node.items.size() < least || node.items.size() > values.size()) {
        reader.Expected(node, what);
        return false;
    }
    // The result tells only whether the list had the right shape. An item that is no number is
    // reported and keeps what the caller put there, so [1, x] still gives a Vec2 of (1, 0).
    for (std::size_t i = 0; i < node.items.size(); ++i)
        FieldCodec<float>::Read(values[i], node.items[i], reader);
    return true;
}

void FieldCodec<Vec2>::Read(Vec2& value, const Node& node, ContentReader& reader) {
    float parts[2] = {};
    if (ReadNumbers(parts, 2, node, reader, "two numbers [x, y]")) value = {parts[0], parts[1]};
}

void FieldCodec<Vec3>::Read(Vec3& value, const Node& node, ContentReader& reader) {
    float parts[3] = {};
    // With two numbers z becomes 0, whatever the field held before: [3, 4] gives (3, 4, 0).
    if (ReadNumbers(parts, 2, node, reader, "numbers [x, y] or [x, y, z]"))
        value = {parts[0], parts[1], parts[2]};
}

void FieldCodec<Vec2Int>::Read(Vec2Int& value, const Node& node, ContentReader& reader) {
    // Starts from the present value, since the array codec leaves the parts untouched when the
    // list has the wrong length, and a single part when that one is wrong.
    std::array<int, 2> parts{value.x, value.y};
    KindOf<std::array<int, 2>>().read(&parts, node, reader);
    value = {parts[0], parts[1]};
}

void FieldCodec<Vec3Int>::Read(Vec3Int& value, const Node& node, ContentReader& reader) {
    std::array<int, 3> parts{value.x, value.y, value.z};
    KindOf<std::array<int, 3>>().read(&parts, node, reader);
    value = {parts[0], parts[1], parts[2]};
}

void FieldCodec<Quat>::Read(Quat& value, const Node& node, ContentReader& reader) {
    float parts[3] = {};
    // One number turns about z: '90' becomes the angles (0, 0, 90). Parts that could not be read
    // count as 0.
    if (node.IsText())
        FieldCodec<float>::Read(parts[2], node, reader);
    else
        ReadNumbers(parts, 3, node, reader, "an angle in degrees or [x, y, z]");
    value = Quat::FromEuler({parts[0], parts[1], parts[2]});
}

std::map<std::string, Color, std::less<>>& NamedColors() {
    // Built on the first call, so code that adds colours during static initialization finds the
    // map ready. The transparent order lets a string_view be looked up without making a string.
    static std::map<std::string, Color, std::less<>> colors = {{"White", Color()}};
    return colors;
}

// "Ink" or "Ink 0.2".
static std::optional<Color> NamedColor(std::string_view text) {
    // Without a space, find gives npos and min turns it into the text's length, so the whole text
    // is the name. 'Ink 0.2' splits at 3 into 'Ink' and '0.2'.
    const std::size_t space = std::min(text.find(' '), text.size());
    const auto named = NamedColors().find(text.substr(0, space));
    if (named == NamedColors().end()) return {};
    if (space == text.size()) return named->second;
    const auto alpha = AsNumber<float>(text.substr(space + 1));
    // A bad opacity gives nothing; the caller then tries the text as hex digits, fails at the
    // space and reports it.
    return alpha ? std::optional(named->second.WithAlpha(*alpha)) : std::nullopt;
}

void FieldCodec<Color>::Read(Color& value, const Node& node, ContentReader& reader) {
    constexpr const char* what = "a colour like Ink, '#FF5A5F', '#FF5A5F80' or [r, g, b, a]";
    // Alpha is 1 beforehand, so [r, g, b] is opaque.
    float parts[4] = {1, 1, 1, 1};
    // Names go first: a colour registered as 'Facade' would also pass as six hex digits.
    if (const auto named = node.IsText() ? NamedColor(node.text) : std::nullopt) {
        value = *named;
    } else if (node.IsText()) {
        std::uint32_t hex = 0;
        // The bool serves as an offset of 1 or 0, so the '#' may be left out.
        const std::string_view digits = std::string_view(node.text).substr(node.text.starts_with('#'));
        const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), hex, 16);
        // from_chars stops quietly at the first character that is no digit, hence the check that
        // it reached the end. Eight digits just fill the 32 bits.
        if (error != std::errc() || end != digits.data() + digits.size() ||
            (digits.size() != 6 && digits.size() != 8))
            return reader.Expected(node, what);
        // '#FF5A5F80' splits into FF5A5F for the colour and 80, that is 128 / 255 or about 0.5,
        // for the alpha.
        value = digits.size() == 6 ? Color::Hex(hex) : Color::Hex(hex >> 8, float(hex & 255) / 255);
    } else if (ReadNumbers(parts, 3, node, reader, what)) {
        value = {parts[0], parts[1], parts[2], parts[3]};
    }
}

// ---- Curves ----

std::map<std::string, Curve, std::less<>>& NamedCurves() {
    static std::map<std::string, Curve, std::less<>> curves = {{"Linear", Curve::Linear(0, 0, 1, 1)},
                                                               {"Smooth", Curve::Smooth(0, 0, 1, 1)}};
    return curves;
}

// A name, or keys [time, value] or [time, value, slope in, slope out].
void FieldCodec<Curve>::Read(Curve& value, const Node& node, ContentReader& reader) {
    if (node.IsText()) {
        const auto named = NamedCurves().find(node.text);
        if (named != NamedCurves().end()) {
            value = named->second;
            return;
        }
        // The names are gathered at the time of the mistake, so curves added later by other code
        // are listed too.
        std::string names = "keys or one of";
        for (const auto& [name, curve] : NamedCurves()) names += " " + name;
        return reader.Expected(node, names);
    }
    if (!node.IsList()) return reader.Expected(node, "a list of keys or the name of a curve");
    // Emptied first, so that the new keys replace the old ones instead of joining them.
    value = {};
    for (const Node& item : node.items) {
        float key[4] = {};
        // A key of the wrong shape is reported and left out while the others stay. [0.5, 1] gets 0
        // for both slopes. Keys keep the order of the content.
        if (ReadNumbers(key, 2, item, reader, "a key [time, value] or [time, value, slope in, slope out]"))
            value.keys.push_back({key[0], key[1], key[2], key[3]});
    }
}

// ---- Hashes ----

void FieldCodec<bool>::Hash(const bool& v, StateHash& h) { h.Add(&v, sizeof v); }
// Numbers are hashed by their bytes, so 0.0 and -0.0 count as different although they compare
// equal.
void FieldCodec<int>::Hash(const int& v, StateHash& h) { h.Add(&v, sizeof v); }
void FieldCodec<long long>::Hash(const long long& v, StateHash& h) { h.Add(&v, sizeof v); }
void FieldCodec<float>::Hash(const float& v, StateHash& h) { h.Add(&v, sizeof v); }
void FieldCodec<double>::Hash(const double& v, StateHash& h) { h.Add(&v, sizeof v); }
// The characters are hashed and not the string object, which holds an address that differs between
// equal strings.
void FieldCodec<std::string>::Hash(const std::string& v, StateHash& h) { h.Add(v.data(), v.size()); }
// From here to Color the whole struct is hashed as memory. A new member would be counted in at
// once, and padding would bring in bytes that differ between equal values.
void FieldCodec<Vec2>::Hash(const Vec2& v, StateHash& h) { h.Add(&v, sizeof v); }
void FieldCodec<Vec3>::Hash(const Vec3& v, StateHash& h) { h.Add(&v, sizeof v); }
void FieldCodec<Vec2Int>::Hash(const Vec2Int& v, StateHash& h) { h.Add(&v, sizeof v); }
void FieldCodec<Vec3Int>::Hash(const Vec3Int& v, StateHash& h) { h.Add(&v, sizeof v); }
void FieldCodec<Quat>::Hash(const Quat& v, StateHash& h) { h.Add(&v, sizeof v); }
void FieldCodec<Color>::Hash(const Color& v, StateHash& h) { h.Add(&v, sizeof v); }
// Curves add nothing, so states that differ only in a curve have the same hash. The object's own
// bytes would not do, as the keys sit in a container.
void FieldCodec<Curve>::Hash(const Curve&, StateHash&) {}

// ---- Types and paths ----

const ComponentType* ContentReader::FindType(const Node& name) {
    // The file goes along because a name can be ambiguous and the file decides which one is meant.
    if (const ComponentType* type = ComponentType::Find(name.text, file_)) return type;
    std::vector<std::string> names;
    for (const ComponentType* type : ComponentType::All()) names.push_back(type->name);
    // The lookup failed although the name is in the list, so it was ambiguous rather than unknown.
    if (std::ranges::count(names, name.text) > 0)
        Fail(name, "several games have a component '" + name.text + "'");
    else
        Fail(name, "there is no component '" + name.text + "'" + Instead(name.text, names));
    return nullptr;
}

// Where somebody may have meant: at an object of that name elsewhere, or of a similar one.
static std::string Elsewhere(const Object& top, const std::string& path) {
    // Without a slash, rfind gives npos and adding 1 wraps to 0, so the whole path is the name.
    // Keeping '@/' makes the suggestions valid from the same starting point.
    const std::string name = path.substr(path.rfind('/') + 1), start = path.starts_with("@/") ? "@/" : "";
    std::vector<std::string> paths;
    std::string namesake;
    // A lambda cannot name itself, so it is handed to itself as the last parameter.
    const auto visit = [&](const Object& object, const std::string& above, auto& self) -> void {
        for (const Object& child : object.Children()) {
            paths.push_back(above + child.name);
            if (child.name == name && namesake.empty()) namesake = paths.back();
            // The sum is a string of its own; a reference into the list would dangle once deeper
            // calls make it grow.
            self(child, paths.back() + "/", self);
        }
    };
    visit(top, start, visit);
    // For 'Bord/Cell' an existing 'Board/Cell' is suggested by its last name. Only without such a
    // namesake is the full path compared with all others.
    return namesake.empty() ? Instead(path, paths) : "; did you mean " + namesake + "?";
}

Object* ContentReader::Find(const Node& path) {
    if (!path.IsText()) {
        Expected(path, "the path of an object");
        return nullptr;
    }
    // Null without a message is a valid answer here: the content asked for no object. The other
    // null results come with an error.
    if (path.text.empty() || path.text == "none") return nullptr;
    if (path.text == ".") return &root_;
    if (path.text == "@") return current;
    Object* found = path.text.starts_with("@/") ? current->Find(path.text.substr(2)) : root_.Find(path.text);
    if (!found) {
        const Object& from = path.text.starts_with("@/") ? *current : root_;
        Fail(path,
             "there is no object '" + path.text + "' below '" + from.name + "'" + Elsewhere(from, path.text));
    }
    return found;
}

Component* ContentReader::Find(const Node& path, const ComponentType& type) {
    Object* object = Find(path);
    // Either no object was asked for or the mistake is already reported, so a second message would
    // be wrong.
    if (!object) return nullptr;
    for (const auto& component : object->Components())
        if (component->Type().Is(type)) return component.get();
    Fail(path, "the object '" + path.text + "' has no " + type.name);
    return nullptr;
}

std::vector<Node> ContentReader::Expanded(const Node& list) {
    std::vector<Node> paths;
    for (const Node& item : list.items) {
        // Other paths pass through unchecked; they are resolved when the item itself is read.
        if (!item.text.ends_with("/*")) {
            paths.push_back(item);
            continue;
        }
        Node parent = item;
        parent.text.resize(parent.text.size() - 2);
        const Object* above = Find(parent);
        if (!above) continue;
        // By number, since siblings may share a name.
        for (int i = 0; i < above->ChildCount(); ++i) {
            Node child = item;
            child.text = (parent.text == "." ? "" : parent.text + "/") + "#" + std::to_string(i);
            paths.push_back(std::move(child));
        }
    }
    return paths;
}

// ---- Values as text ----

std::string NumbersText(std::initializer_list<double> numbers) {
    std::string text;
    for (const double number : numbers) {
        char digits[32];
        // Four decimals at most, then six significant digits: 0.123456 becomes 0.1235 and 1234567
        // becomes 1.23457e+06. The longest such text is well within the buffer.
        std::snprintf(digits, sizeof digits, "%.6g", std::round(number * 10000) / 10000 + 0.0); // no "-0"
        AddFieldText(text, {}, digits);
    }
    return numbers.size() == 1 ? text : '[' + text + ']';
}

std::string ReferenceText(const Referable* target) {
    // A component goes by the name of its object. Casting null gives null, so an empty reference
    // passes both casts and ends as 'none'.
    if (const auto* component = dynamic_cast<const Component*>(target)) return component->object.name;
    const auto* object = dynamic_cast<const Object*>(target);
    return object ? object->name : "none";
}

void AddFieldText(std::string& list, std::string_view name, std::string_view value) {
    // The name is dropped together with the empty value, so a field whose type has no text form
    // leaves no trace in a dump.
    if (value.empty()) return;
    if (!list.empty()) list += ", ";
    if (!name.empty()) list.append(name).append(": ");
    list += value;
}
