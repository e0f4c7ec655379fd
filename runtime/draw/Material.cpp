/*
 * Keeps a look as three maps, one for each kind of value, and answers every lookup, since a
 * missing name reads as the default of its kind. Drawing therefore needs no checks: it takes tint,
 * sprite frame and bend from these lookups anew at each call, so a changed value shows in the next
 * draw. Reading from content sorts each entry into a map by the form of its text.
 */
#include "runtime/draw/Material.h"

#include "runtime/base/Text.h"
#include "runtime/draw/Painter.h"

namespace {
template <class Map> auto ValueIn(const Map& map, std::string_view name) {
    const auto found = map.find(name);
    return found == map.end() ? typename Map::mapped_type() : found->second;
}
// Searches by string_view first, so a std::string for the key is made only when the name is new.
template <class Map, class V> void SetIn(Map& map, std::string_view name, V value) {
    const auto found = map.find(name);
    if (found == map.end())
        map.emplace(name, std::move(value));
    else
        found->second = std::move(value);
}
} // namespace

// One name can stand in several maps, because a setter touches only the map of its own kind.
bool Material::Has(std::string_view n) const {
    return colors_.contains(n) || numbers_.contains(n) || pictures_.contains(n);
}

Color Material::ColorOf(std::string_view n) const { return ValueIn(colors_, n); }
float Material::NumberOf(std::string_view n) const { return ValueIn(numbers_, n); }
PictureRef Material::PictureOf(std::string_view n) const { return ValueIn(pictures_, n); }
void Material::SetColor(std::string_view n, Color color) { SetIn(colors_, n, color); }
void Material::SetNumber(std::string_view n, float number) { SetIn(numbers_, n, number); }
void Material::SetPicture(std::string_view n, PictureRef picture) { SetIn(pictures_, n, std::move(picture)); }

Color Material::Tint() const {
    Color tint;
    for (const char* usual : {"_BaseColor", "_Color", "_TintColor", "_Colore", "_MainColor"})
        if (const auto found = colors_.find(usual); found != colors_.end()) {
            tint = found->second;
            break;
        }
    // A missing number is 0 and leaves the tint as it is; a number whose colour is missing blends
    // towards white.
    tint = Lerp(tint, ColorOf("_SwitchedColor"), NumberOf("_SwitchColor"));
    return Lerp(tint, ColorOf("_SecColor"), NumberOf("_UseSecColor"));
}

void Material::Draw(Painter& painter, const Picture& picture, const Affine& place, Color color,
                    PictureFit fit) const {
    // A missing count reads as 0 and is raised to 1; one cell in all means no sheet, and the
    // caller's fit stays as it came.
    const int columns = std::max(int(NumberOf("_Columns")), 1), rows = std::max(int(NumberOf("_Rows")), 1);
    if (columns * rows > 1) {
        const int frame = std::clamp(int(NumberOf("_Side")), 0, columns * rows - 1);
        const Vec2 cell(1 / float(columns), 1 / float(rows));
        fit.mode = PictureFit::Stretched;
        // The part counts its rows from the bottom, the frames from the top. Frame 2 of a 2 by 2
        // sheet is column 0 and row 1 from the top, so its part begins at (0, 0) and is 0.5 wide
        // and high.
        fit.part = {cell * Vec2(float(frame % columns), float(rows - 1 - frame / columns)), cell};
    }
    const PictureRef heightMap = PictureOf("_HeightMap");
    if (const float intensity = NumberOf("_Intensity"); heightMap && intensity != 0)
        painter.DrawBent(picture, place, color * Tint(), fit, *heightMap, intensity);
    else
        painter.Draw(picture, place, color * Tint(), fit);
}

void FieldCodec<MaterialRef>::Read(MaterialRef& value, const Node& node, ContentReader& reader) {
    if (!node.IsMap()) return reader.Expected(node, "a map of names to colours, numbers and pictures");
    // A fresh material, so that whoever shares the old one keeps it unchanged.
    value = std::make_shared<Material>();
    for (const NodeEntry& entry : node.entries) {
        // The order of the tests decides the kind: first lists, '#' texts and named colours,
        // judged by their first word alone; then numbers; what is left is read as a picture.
        const std::string& text = entry.value.text;
        if (entry.key == "name")
            value->name = text;
        else if (entry.value.IsList() || text.starts_with('#') ||
                 NamedColors().contains(text.substr(0, text.find(' '))))
            KindOf<Color>().read(&value->colors_[entry.key], entry.value, reader);
        else if (const auto number = AsNumber<float>(text))
            value->numbers_[entry.key] = *number;
        else
            KindOf<PictureRef>().read(&value->pictures_[entry.key], entry.value, reader);
    }
}

void FieldCodec<MaterialRef>::Hash(const MaterialRef& value, StateHash& hash) {
    if (!value) return;
    // Materials that differ only in values that leave the tint alone, such as "_Side", add the
    // same to the hash.
    const Color tint = value->Tint();
    hash.Add(&tint, sizeof tint);
}
