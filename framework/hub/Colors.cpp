/*
 * Reads and writes colour and alpha on materials, renderers and other drawn things, and compares
 * and converts colour values. For materials, reading and writing both go through EachColorName, so
 * they agree on which names count. Renderers are handed to ElementoGrafico, while sprites, texts,
 * graphics and canvas groups have their own field set directly.
 */
#include "framework/hub/Colors.h"

#include "framework/graphics/Drawn.h"
#include "framework/graphics/ElementoGrafico.h"
#include "framework/hub/Scalars.h"
#include "runtime/base/PlatformLog.h"

namespace RastelFramework {

// Visits the names under which the material has the colour that is meant, until the visitor has seen enough.
template <class F> static void EachColorName(const Material& material, std::string_view wanted, F&& visit) {
    // A name that was asked for stands alone: if the material lacks it, the usual names are not
    // tried instead.
    if (!wanted.empty()) {
        if (material.Has(wanted)) visit(wanted);
        return;
    }
    // The order of the array decides which colour is read first: with both "_Color" and
    // "_TintColor" present, "_Color" wins. The visitor returns true to go on and false to stop.
    for (const std::string_view common : nomiComuniColoriMaterials)
        if (material.Has(common) && !visit(common)) return;
}

static std::string_view FirstColorName(const Material& material, std::string_view wanted) {
    std::string_view first;
    EachColorName(material, wanted, [&](std::string_view name) {
        first = name;
        return false;
    });
    // Empty when nothing matched. Otherwise the view points into the caller's text or the constant
    // array, so it must not outlive the caller's text.
    return first;
}

void SetColore(Material& materiale, Color colore, std::string_view nomeProprietaColore) {
    EachColorName(materiale, nomeProprietaColore, [&](std::string_view name) {
        materiale.SetColor(name, colore);
        return true;
    });
}

void SetAlpha(Material& materiale, float alfa, std::string_view nomeProprietaColore) {
    EachColorName(materiale, nomeProprietaColore, [&](std::string_view name) {
        // Each name keeps its own red, green and blue, since its colour is read back before the
        // alpha is replaced.
        materiale.SetColor(name, materiale.ColorOf(name).WithAlpha(alfa));
        return true;
    });
}

bool HasColore(const Material& materiale, std::string_view nomeProprietaColore) {
    return !FirstColorName(materiale, nomeProprietaColore).empty();
}

Color GetColore(const Material& materiale, std::string_view nomeProprietaColore) {
    const std::string_view name = FirstColorName(materiale, nomeProprietaColore);
    return name.empty() ? Color() : materiale.ColorOf(name);
}

float GetAlpha(const Material& materiale, std::string_view nomeProprietaColore) {
    // Asks first, because GetColore answers a missing colour with a default whose alpha could not
    // be told from a real one.
    if (HasColore(materiale, nomeProprietaColore)) return GetColore(materiale, nomeProprietaColore).a;
    std::string warning = "GetAlpha: Non trovo proprietà sul material";
    if (!nomeProprietaColore.empty()) warning.append(": ").append(nomeProprietaColore);
    PlatformLog(LogLevel::Warning, warning);
    return 1;
}

// ---- Renderers and others, which ElementoGrafico treats alike ----

void SetColore(Renderer& renderer, Color colore, bool istanziaNuovoMaterial,
               std::string_view nomeProprietaColore) {
    ElementoGrafico(renderer).SetColore(colore, istanziaNuovoMaterial, nomeProprietaColore);
}
void SetAlpha(Renderer& renderer, float alfa, bool istanziaNuovoMaterial,
              std::string_view nomeProprietaColore) {
    ElementoGrafico(renderer).SetAlpha(alfa, istanziaNuovoMaterial, nomeProprietaColore);
}
std::vector<Color> GetColori(Renderer& renderer, std::string_view nomeProprietaColore) {
    return ElementoGrafico(renderer).GetColori(nomeProprietaColore);
}
std::vector<float> GetAlpha(Renderer& renderer, std::string_view nomeProprietaColore) {
    return ElementoGrafico(renderer).GetAlphas(nomeProprietaColore);
}

void SetColore(SpriteRenderer& sprite, Color colore) { sprite.color = colore; }
void SetAlpha(SpriteRenderer& sprite, float alfa) { sprite.color.a = alfa; }
void SetAlpha(Graphic& grafica, float alfa) { grafica.color.a = alfa; }
void SetAlpha(TextRenderer& testo, float alfa) { testo.color.a = alfa; }
void SetAlpha(CanvasGroup& gruppo, float alfa) { gruppo.alpha = alfa; }

// ---- Values ----

bool IsUguale(Color a, Color b, float tolleranza, bool ancheAlfa) {
    const auto near = [tolleranza](float x, float y) { return IsUgualeApprossivamente(x, y, tolleranza); };
    // Alpha counts only on request, so two colours that differ in nothing else are equal by
    // default.
    return near(a.r, b.r) && near(a.g, b.g) && near(a.b, b.b) && (!ancheAlfa || near(a.a, b.a));
}

Color32 ToColor32(Color colore) {
    // Halves go to the even neighbour.
    const auto byte = [](float part) { return std::uint8_t(std::nearbyint(Clamp01(part) * 255)); };
    // Clamping comes before scaling, so 2 becomes 255 and does not overflow the byte; 0.5 gives
    // 127.5 and so 128.
    return {byte(colore.r), byte(colore.g), byte(colore.b), byte(colore.a)};
}

} // namespace RastelFramework
