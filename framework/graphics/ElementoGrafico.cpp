/*
 * Gives one interface for colour and alpha over groups, UI graphics, sprites, texts and renderers.
 * An element holds one component in a variant, either given directly or found on an object by
 * `FirstOf`. Reading and writing both go through `Visit`, which finds the one colour, alpha or
 * material that is meant and calls the matching lambda. The public methods repeat this for each
 * material, and a component without materials counts as having one.
 */
#include "framework/graphics/ElementoGrafico.h"

#include "framework/graphics/Drawn.h"
#include "framework/hub/Colors.h"
#include "runtime/base/PlatformLog.h"

// ---- What is wrapped ----

template <class T> static ElementoGrafico Wrapped(T& component) {
    ElementoGrafico element;
    element.oggetto = component.object;
    // The declared type of the parameter picks the slot, so a class derived from `Graphic` still
    // goes into the `Graphic` slot.
    element.componenti.template emplace<Ref<T>>(component);
    return element;
}
ElementoGrafico::ElementoGrafico(CanvasGroup& group) : ElementoGrafico(Wrapped(group)) {}
ElementoGrafico::ElementoGrafico(Graphic& graphic) : ElementoGrafico(Wrapped(graphic)) {}
ElementoGrafico::ElementoGrafico(SpriteRenderer& sprite) : ElementoGrafico(Wrapped(sprite)) {}
ElementoGrafico::ElementoGrafico(TextRenderer& text) : ElementoGrafico(Wrapped(text)) {}
ElementoGrafico::ElementoGrafico(Renderer& renderer) : ElementoGrafico(Wrapped(renderer)) {}

ElementoGrafico::ElementoGrafico(Ref<Object> oggetto, bool sopprimiLog)
    : oggetto(oggetto),
      sopprimiLog(sopprimiLog) {
    AggiornaComponenti();
}

ElementoGrafico ElementoGrafico::Of(Component& component) {
    // The general `Renderer` is asked last, so a component that also matches a more special type
    // gets that type's slot. Each return converts through the constructor for that type.
    if (auto* group = dynamic_cast<CanvasGroup*>(&component)) return *group;
    if (auto* graphic = dynamic_cast<Graphic*>(&component)) return *graphic;
    if (auto* sprite = dynamic_cast<SpriteRenderer*>(&component)) return *sprite;
    if (auto* text = dynamic_cast<TextRenderer*>(&component)) return *text;
    if (auto* renderer = dynamic_cast<Renderer*>(&component)) return *renderer;
    return {};
}

// The slots stand in the order in which they count.
ElementoGrafico ElementoGrafico::FirstOf(const Object& object, bool alsoGroup) {
    ElementoGrafico first;
    for (const auto& component : object.Components()) {
        const ElementoGrafico element = Of(*component);
        const std::size_t slot = element.componenti.index();
        // Slot 1 is the group. Components of no drawable kind come back empty and are passed over.
        if (!element.IsInizializzata() || (slot == 1 && !alsoGroup)) continue;
        // A lower slot wins wherever it stands in the list; among equals the first one stays.
        if (!first.IsInizializzata() || slot < first.componenti.index()) first = element;
    }
    return first;
}

ElementoGrafico ElementoGrafico::WithoutGroup(Ref<Object> oggetto) {
    return oggetto ? FirstOf(*oggetto, false) : ElementoGrafico();
}

void ElementoGrafico::AggiornaComponenti() {
    // Cleared first, so an element whose object is gone doesn't keep its old component.
    componenti = {};
    if (!oggetto) return;
    componenti = FirstOf(*oggetto, true).componenti;
    if (IsInizializzata()) return;
    if (!sopprimiLog)
        PlatformLog(LogLevel::Warning,
                    "ELEMENTO GRAFICO: Non trovo un elemento grafico sull'oggetto! " + oggetto->name);
    // Dropping the object makes later refreshes return early, so the warning isn't repeated. It
    // has to come after the message, which reads the object's name.
    oggetto = nullptr;
}

int ElementoGrafico::CalcolaMaterialiApplicati() const {
    const auto* renderer = std::get_if<Ref<Renderer>>(&componenti);
    // At least 1, so that the loops over materials also run for a component without any. A
    // renderer with three materials gives 3.
    return renderer && *renderer ? std::max(int((*renderer)->materials.size()), 1) : 1;
}

// ---- Colours ----

namespace {
// A renderer's colour lies in its materials; where they have none, in the renderer itself.
Material* ColoredMaterial(Renderer& renderer, int index, bool own, std::string_view name) {
    // No material at this index: the caller then tries the renderer's own colour.
    if (index >= int(renderer.materials.size()) || !renderer.materials[std::size_t(index)]) return nullptr;
    Material* material = renderer.materials[std::size_t(index)].get();
    // The renderer's own colour is preferred only if no name is asked for and the material has no
    // colour. A named colour is always sought in the material.
    const bool usesOwnColor = name.empty() && renderer.OwnColor() && !RastelFramework::HasColore(*material);
    if (usesOwnColor) return nullptr;
    // Without `own` this is the material from the list itself, so a change shows on everything
    // that shares it.
    return own ? renderer.OwnMaterial(index) : Maybe<Material>(material);
}

// Calls with the one colour or alpha that is meant; what is destroyed is passed over.
template <class OnColor, class OnAlpha, class OnMaterial> struct Visit {
    int material;
    bool own;
    std::string_view name;
    OnColor onColor;
    OnAlpha onAlpha;
    OnMaterial onMaterial;

    // An element that holds nothing: no lambda is called, so reads keep their default and writes
    // do nothing.
    void operator()(std::nullptr_t) const {}
    void operator()(const Ref<CanvasGroup>& group) const {
        if (group) onAlpha(group->alpha);
    }
    void operator()(const Ref<Renderer>& renderer) const {
        if (!renderer) return;
        // The own colour stands for index 0 alone. Further indices without a material are skipped,
        // since there is only one such colour.
        if (Material* colored = ColoredMaterial(*renderer, material, own, name))
            onMaterial(*colored);
        else if (Color* color = material == 0 ? renderer->OwnColor() : nullptr)
            onColor(*color);
    }
    // Serves the remaining kinds, which have a `color` member. For groups and renderers the plain
    // overloads above are preferred.
    template <class T> void operator()(const Ref<T>& component) const {
        if (component) onColor(component->color);
    }
};
template <class... T> Visit(int, bool, std::string_view, T...) -> Visit<T...>;
} // namespace

Color ElementoGrafico::ColorAt(int material, std::string_view name) const {
    Color result;
    // `own` is false, so reading never asks the renderer for a material of its own. A group gives
    // the default colour with its alpha put in.
    std::visit(Visit{material, false, name, [&](Color color) { result = color; },
                     [&](float alpha) { result.a = alpha; },
                     [&](const Material& m) { result = RastelFramework::GetColore(m, name); }},
               componenti);
    return result;
}

void ElementoGrafico::SetColorAt(int material, Color colore, bool own, std::string_view name) {
    // The lambdas take references, so the assignment reaches the component. A group has only
    // alpha: (1, 0, 0, 0.5) sets it to 0.5 and the rest is dropped.
    std::visit(Visit{material, own, name, [&](Color& color) { color = colore; },
                     [&](float& alpha) { alpha = colore.a; },
                     [&](Material& m) { RastelFramework::SetColore(m, colore, name); }},
               componenti);
}

void ElementoGrafico::SetAlphaAt(int material, float alfa, bool own, std::string_view name) {
    // Red, green and blue stay as they are, unlike in `SetColorAt`.
    std::visit(Visit{material, own, name, [&](Color& color) { color.a = alfa; },
                     [&](float& alpha) { alpha = alfa; },
                     [&](Material& m) { RastelFramework::SetAlpha(m, alfa, name); }},
               componenti);
}

Color ElementoGrafico::GetColore(std::string_view name) const { return ColorAt(0, name); }
void ElementoGrafico::SetColore(Color colore, bool own, std::string_view name) {
    for (int i = 0; i < numeroMaterialiApplicati(); ++i) SetColorAt(i, colore, own, name);
}
void ElementoGrafico::SetAlpha(float alfa, bool own, std::string_view name) {
    for (int i = 0; i < numeroMaterialiApplicati(); ++i) SetAlphaAt(i, alfa, own, name);
}

std::vector<Color> ElementoGrafico::GetColori(std::string_view name) const {
    // An empty element still gives one entry, transparent black, so callers can read the first
    // without a check. `GetAlphas` then returns a single 0.
    if (!IsInizializzata()) return {Color(0, 0, 0, 0)};
    std::vector<Color> colors;
    for (int i = 0; i < numeroMaterialiApplicati(); ++i) colors.push_back(ColorAt(i, name));
    return colors;
}
std::vector<float> ElementoGrafico::GetAlphas(std::string_view name) const {
    std::vector<float> alphas;
    for (const Color color : GetColori(name)) alphas.push_back(color.a);
    return alphas;
}
