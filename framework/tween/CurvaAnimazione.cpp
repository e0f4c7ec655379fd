/*
 * Keeps the easing presets in one static array, built on first use, and hands out references into
 * it. During static initialisation it also enters them by name in the table of named curves.
 */
#include "framework/tween/CurvaAnimazione.h"

#include "runtime/object/FieldKind.h"

// In the order of the enumeration.
static const std::array<Curve, 9>& Presets() {
    constexpr auto both = Curve::Weighted::Both;
    static const std::array<Curve, 9> presets = {{
        {{{0, 0, 1, 1}, {1, 1, 1, 1}}},
        {{{0, 1, 1, -1}, {1, 0, -1, 1}}},
        {{{0, 0, 0, 0}, {1, 1, 0, 0}}},
        {{{0, 0, 0, 0}, {1, 1, 2, 2}}},
        {{{0, 0, 2, 2}, {1, 1, 0, 0}}},
        {{{0, 1, 0, 0}, {1, 0, -2, 2}}},
        {{{0, 0, 2, 2}, {1, 1, -1.85f, -1.85f}}},
        {{{0, 0, -1.85f, -1.85f}, {1, 1, 2, 2}}},
        {{{0, 0, 4.2f, 4.2f, 0, 0.1f, both},
          {0.5f, 1, 0, 0, 0.333f, 0.333f, both},
          {1, 0, -4.2f, -4.2f, 0.1f, 0, both}}},
    }};
    return presets;
}

const Curve& CurvaAnimazione::TipoCurva(TipoCurvaAnimazione tipo) {
    // A negative value becomes a huge index, so one comparison catches both ends.
    const auto index = std::size_t(tipo);
    return Presets()[index < Presets().size() ? index : std::size_t(TipoCurvaAnimazione::Smooth)];
}

bool CurvaAnimazione::IsPreset(const Curve& curve) {
    // Presets are told by address, not by keys: a copy of one is no preset. std::less also orders
    // pointers into unrelated objects, which a plain < does not promise.
    const std::less<const Curve*> before;
    return !before(&curve, Presets().begin()) && before(&curve, Presets().end());
}

// From the start content can name them.
static const bool isNamed = [] {
    for (const EnumName& preset : NamesOf(TipoCurvaAnimazione()))
        NamedCurves()[std::string(preset.name)] =
            CurvaAnimazione::TipoCurva(TipoCurvaAnimazione(preset.value));
    return true;
}();
