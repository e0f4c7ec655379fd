// One way to read and set colour and alpha, whatever draws an object. An object counts as one thing: its
// canvas group, else its interface graphic, else its sprite, else its text in the world, else what renders
// it.
#pragma once

#include "runtime/math/Color.h"
#include "runtime/object/Object.h"

#include <string_view>
#include <variant>

class CanvasGroup;
class Graphic;
class SpriteRenderer;
class TextRenderer;
class Renderer;

class ElementoGrafico {
public:
    // At most one is filled.
    using Componenti = std::variant<std::nullptr_t, Ref<CanvasGroup>, Ref<Graphic>, Ref<SpriteRenderer>,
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
        requires(!std::is_same_v<T, Object>)
    ElementoGrafico(const Ref<T>& component) : ElementoGrafico(*component) {}

    // What draws the object itself, without its canvas group; empty where nothing does.
    static ElementoGrafico WithoutGroup(Ref<Object> oggetto);
    // Visits everything that is drawn at an object and below it, switched on or not.
    template <class F> static void EachBelow(Object& top, F&& visit) {
        top.EachInTree([&](Object& object) {
            for (const auto& component : object.Components())
                if (const ElementoGrafico element = Of(*component); element.IsInizializzata()) visit(element);
        });
    }

    // Looks again at what draws the object.
    void AggiornaComponenti();
    // A renderer may have several materials, and these several colours; everything else has one.
    int CalcolaMaterialiApplicati() const;
    int numeroMaterialiApplicati() const { return CalcolaMaterialiApplicati(); }
    bool IsRenderer() const { return IsInizializzata() && std::holds_alternative<Ref<Renderer>>(componenti); }
    bool HasOggetto() const { return bool(oggetto); }
    bool IsInizializzata() const {
        return std::visit([](const auto& component) { return bool(component); }, componenti);
    }

    // `nomeProprietaColore` chooses one of a material's colours; without it the common ones are meant. A new
    // instance changes this renderer alone, otherwise all change that share its materials.
    Color GetColore(std::string_view nomeProprietaColore = {}) const;
    void SetColore(Color colore, bool istanziaNuovoMaterial = true,
                   std::string_view nomeProprietaColore = {});
    float GetAlpha(std::string_view nomeProprietaColore = {}) const {
        return GetColore(nomeProprietaColore).a;
    }
    void SetAlpha(float alfa, bool istanziaNuovoMaterial = true, std::string_view nomeProprietaColore = {});

    Color colore() const { return GetColore(); }
    void colore(Color valore) { SetColore(valore); }
    float alfa() const { return GetAlpha(); }
    void alfa(float valore) { SetAlpha(valore); }

    // One a material.
    std::vector<Color> GetColori(std::string_view nomeProprietaColore = {}) const;
    std::vector<float> GetAlphas(std::string_view nomeProprietaColore = {}) const;
    // The same for one material, without a list.
    Color ColorAt(int material, std::string_view nomeProprietaColore = {}) const;
    void SetColorAt(int material, Color colore, bool istanziaNuovoMaterial = true,
                    std::string_view nomeProprietaColore = {});
    void SetAlphaAt(int material, float alfa, bool istanziaNuovoMaterial = true,
                    std::string_view nomeProprietaColore = {});

private:
    // What one component draws; empty for one that draws nothing.
    static ElementoGrafico Of(Component& component);
    static ElementoGrafico FirstOf(const Object& object, bool alsoGroup);
};
