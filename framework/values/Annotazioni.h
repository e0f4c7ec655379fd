// Markers that tell a property panel how to show a setting. The app has no such panel: they keep nothing.
#pragma once

#include <string>
#include <string_view>

namespace Annotazioni {

using Testo = std::string_view;

// A marker that takes these arguments.
template <class... Arguments> struct Marker {
    constexpr explicit Marker(Arguments...) {}
};
// The same where they may be left out.
template <class... Arguments> struct OptionalMarker {
    constexpr OptionalMarker() = default;
    constexpr explicit OptionalMarker(Arguments...) {}
};
// A number, or the name of the setting that holds it.
struct Limite {
    constexpr Limite(int) {}
    constexpr Limite(double) {}
    constexpr Limite(const char*) {}
};

#define ANNOTATION(Name, ...)                                                                                \
    struct Name : __VA_ARGS__ {                                                                              \
        using Base = __VA_ARGS__;                                                                            \
        using Base::Base;                                                                                    \
    }

// ---- When a setting can be edited ----
struct ReadOnly {};
struct ReadOnlyInPlayMode {};
struct ReadOnlyInEditMode {};
ANNOTATION(EnableIf, Marker<Testo, bool>); // a condition for ControllaCondizione; read-only instead of hidden
ANNOTATION(EnableInPlayMode, Marker<bool>);
ANNOTATION(EnableInEditMode, Marker<bool>);

// ---- Buttons and flags ----
// Operation, label, left and right margin, height factor, aligned right, left, in the centre.
ANNOTATION(ButtonInspector, Marker<Testo, Testo, float, float, float, bool, bool, bool>);
ANNOTATION(ToggleBottone, Marker<Testo, float, float, float>); // label, margins, height factor
ANNOTATION(ToggleButton, Marker<Testo, float, float, float>);
ANNOTATION(ToggleSinistra, OptionalMarker<Testo>);
ANNOTATION(ToggleLeft, OptionalMarker<Testo>);
ANNOTATION(OnValueChanged, Marker<Testo>); // the operation to call

// ---- Layout ----
ANNOTATION(HeaderStackable, Marker<Testo, int, bool>); // text, size, bold
ANNOTATION(SpaceStackable, Marker<int>);
struct LineHorizontal {
    constexpr explicit LineHorizontal(int indentazione) : livelloIndentazione(indentazione) {}
    int livelloIndentazione;
};
struct LineHorizontalStackable {};
ANNOTATION(Indent, OptionalMarker<int>);
struct Unfold {};
ANNOTATION(Reordable, OptionalMarker<Testo>);

// ---- Words and their look ----
ANNOTATION(Label, Marker<Testo>);
ANNOTATION(Etichetta, Marker<Testo>);
struct NoLabel {};
ANNOTATION(TooltipStackable, Marker<Testo>);
ANNOTATION(Warning, Marker<Testo>);
ANNOTATION(Info, Marker<Testo>);
ANNOTATION(Error, Marker<Testo>);
struct Colorato {};
struct Colored {};
struct Bold {};
struct BoldIfSelected {};

// ---- Bounds ----
ANNOTATION(RangeStackable, Marker<Limite, Limite>);
ANNOTATION(Minimo, Marker<Limite>);
ANNOTATION(Massimo, Marker<Limite>);

#undef ANNOTATION

} // namespace Annotazioni

// Where an importer finds the framework on an author's machine.
struct RastelImporter {
    std::string percorsoFramework;
    std::string cartellaScripts = "Scripts", cartellaSprite = "Sprite";
};
