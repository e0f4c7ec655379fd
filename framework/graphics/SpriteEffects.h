// Drop-in effects for sprites.
#pragma once

#include "runtime/draw/SpriteRenderer.h"

// Fading copies of its sprite along the way that it came since the last sampling. They lie in a container
// beside the object, which stays until `DistruggiSamples`.
class SpriteMotionBlur : public Component {
public:
    int numeroSamples = 5;
    float frequenzaSampling = 0.025f; // unscaled seconds between two samplings
    bool posizione = true, scala = true, rotazione = true;
    bool disegnaSopra = true;

    // For an object that jumps: the next sampling puts all copies there.
    void ImpostaPosizioneSamples(Vec3 position);
    void ImpostaScalaSamples(Vec3 scale);
    void ImpostaRotazioneSamples(Quat rotation);
    void DisattivaSamples();
    void DistruggiSamples();

    void OnStarted() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    struct Posa {
        Vec3 position, scale;
        Quat rotation;
    };
    Posa PosaAttuale() const { return {object.Position(), object.LocalScale(), object.Rotation()}; }
    static void Metti(Object& sample, const Posa& pose);
    void Colora();
    void Campiona();

    Ref<SpriteRenderer> sprite_;
    Ref<Object> container_;
    std::vector<Ref<SpriteRenderer>> samples_;
    Posa before_;
    Color color_;
    bool wasAbove_ = true;
    float timer_ = 0;
    std::optional<Vec3> jumpPosition_, jumpScale_;
    std::optional<Quat> jumpRotation_;
};

// Shows a random picture of a list, or the next one.
class RandomSpriteCasuale : public Component {
public:
    bool onStart = false, onEnable = false; // each counts only without the other
    bool specificaInizio = false;
    int indiceIniziale = 0;
    bool ciclo = false;
    Ref<SpriteRenderer> spriteRenderer; // none: its own
    std::vector<PictureRef> listaSprite;

    int cambiEffettuati = 0, indiceAttuale = 0;

    void CambiaSprite();
    void Cambia(int indice);
    // The last index.
    int GetLunghezzaListaSprite() const { return std::max(int(listaSprite.size()) - 1, 0); }
    // For content or code to call; the world does not.
    void OnStart();
    void OnEnabled() override;
};
