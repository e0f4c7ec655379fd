// One way to read and set colour and alpha, whatever draws an object. An object counts as one thing: its
// canvas group, else its interface graphic, else its sprite, else its text in the world, else what renders
// it.
#pragma once

#include "runtime/math/Color.h"
#include "runtime/object/Object.h"

#include <string>
#include <variant>

class CanvasGroup;
class Graphic;
class SpriteRenderer;
class TextRenderer;
class Renderer;

class ElementoGrafico {
public:
    // At most one is filled.
    using Componenti = std::variant<std::monostate, Ref<CanvasGroup>, Ref<Graphic>, Ref<SpriteRenderer>,
                                    Ref<TextRenderer>, Ref<Renderer>>;

    Ref<Object> oggetto; // none where nothing draws it
    Componenti componenti;
    bool sopprimiLog = false;

    ElementoGrafico() = default;
    // Warns when nothing draws the object, unless told not to.
    explicit ElementoGrafico(Ref<Object> oggetto, bool sopprimiLog = false);
    ElementoGrafico(CanvasGroup& group);
    ElementoGrafico(Graphic& graphic);
    ElementoGrafico(SpriteRenderer& sprite);
    ElementoGrafico(TextRenderer& text);
    ElementoGrafico(Renderer& renderer);
    template <class T>
    requires(!std::is_same_v<T, Object>) ElementoGrafico(const Ref<T>& component)
        : ElementoGrafico(*component) {}

    // Looks again at what draws the object.
    void AggiornaComponenti();
    void CalcolaMaterialiApplicati();
    int numeroMaterialiApplicati() const { return _numeroMaterialiApplicati; }
    bool IsRenderer() const { return std::holds_alternative<Ref<Renderer>>(componenti); }
    bool HasOggetto() const { return bool(oggetto); }
    bool IsInizializzata() const { return componenti.index() != 0; }

    // A renderer may have several materials, and these several colours: without a name the common ones are
    // meant. "New" writes the renderer's own materials, else the shared ones change for all who use them.
    Color GetColore(const std::string& nomeProprietaColore = {}) const;
    void SetColore(Color colore, bool istanziaNuovoMaterial = true,
                   const std::string& nomeProprietaColore = {});
    float GetAlpha(const std::string& nomeProprietaColore = {}) const;
    void SetAlpha(float alfa, bool istanziaNuovoMaterial = true, const std::string& nomeProprietaColore = {});
    // One a material.
    std::vector<Color> GetColori(const std::string& nomeProprietaColore = {}) const;
    std::vector<float> GetAlphas(const std::string& nomeProprietaColore = {}) const;

private:
    int _numeroMaterialiApplicati = 1;
};
