// RastelFramework: colours and alpha of everything that is drawn.
//
// A material keeps its colours under names. Without a name the usual ones are meant
// (nomiComuniColoriMaterials). Setting writes all that the material has, reading takes the first.
#pragma once

#include "runtime/math/Color.h"

#include <cstdint>
#include <string_view>
#include <vector>

class CanvasGroup;
class Graphic;
class Material;
class Renderer;
class SpriteRenderer;
class TextRenderer;

struct Color32 {
    std::uint8_t r = 0, g = 0, b = 0, a = 0;

    bool operator==(const Color32&) const = default;
};

namespace RastelFramework {

inline constexpr std::string_view nomiComuniColoriMaterials[] = {"_BaseColor", "_Color", "_TintColor",
                                                                 "_Colore"};

void SetColore(Material& materiale, Color colore, std::string_view nomeProprietaColore = {});
// A new instance changes this renderer alone, otherwise all change that share its materials. A renderer
// without materials has its own colour, if any.
void SetColore(Renderer& renderer, Color colore, bool istanziaNuovoMaterial = true,
               std::string_view nomeProprietaColore = {});
void SetColore(SpriteRenderer& sprite, Color colore);
bool HasColore(const Material& materiale, std::string_view nomeProprietaColore = {});
// White where there is none.
Color GetColore(const Material& materiale, std::string_view nomeProprietaColore = {});
// One a material.
std::vector<Color> GetColori(Renderer& renderer, std::string_view nomeProprietaColore = {});

constexpr Color SetAlpha(Color colore, float alfa) { return colore.WithAlpha(alfa); }
void SetAlpha(Material& materiale, float alfa, std::string_view nomeProprietaColore = {});
void SetAlpha(Renderer& renderer, float alfa, bool istanziaNuovoMaterial = true,
              std::string_view nomeProprietaColore = {});
void SetAlpha(SpriteRenderer& sprite, float alfa);
void SetAlpha(Graphic& grafica, float alfa);
void SetAlpha(TextRenderer& testo, float alfa);
void SetAlpha(CanvasGroup& gruppo, float alfa);
// 1, and a warning, where there is none.
float GetAlpha(const Material& materiale, std::string_view nomeProprietaColore = {});
std::vector<float> GetAlpha(Renderer& renderer, std::string_view nomeProprietaColore = {});

bool IsUguale(Color colore, Color coloreDaComparare, float tolleranza = 0, bool ancheAlfa = false);
// Keeps the alpha.
constexpr Color CambiaLuminosita(Color c, float luminosita) {
    return {c.r * luminosita, c.g * luminosita, c.b * luminosita, c.a};
}
constexpr Color ToColor(Color32 c) {
    return {float(c.r) / 255, float(c.g) / 255, float(c.b) / 255, float(c.a) / 255};
}
Color32 ToColor32(Color colore);

} // namespace RastelFramework
