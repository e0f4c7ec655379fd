// A coin or a banknote. Any number of fingers may hold it, and the computer too; it glides to the mean of
// where they pull. A banknote that is pulled apart tears.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Rubasoldi {

class ControllerRubasoldi;

class Trascinabile : public Component {
public:
    // A hold of the computer, which never lets go by itself.
    struct ToccoCPU {
        Vec3 posizioneIniziale; // the gripped point, when the hold began
        Vec3 posizione;         // its finger
    };
    using ToccoCPURef = std::shared_ptr<ToccoCPU>;

    // ---- Set in the template ----
    float velocita = 10; // the follow rate, per second; half as much again while it is held
    bool isBanconota = false;
    Ref<Object> templateBanconotaStrappata;
    Ref<ControllerRubasoldi> controllerLivello;
    Ref<SpriteRenderer> spriteRenderer;
    Ref<Object> mesh; // what stretches
    Ref<Collider> colliderOggetto;
    SoundRef suonoStrappo, suonoComparsa, suonoPresa;
    Ref<Object> cpuPosition; // where the computer pulls it

    // ---- The game as it runs ----
    std::vector<ToccoRef> listaTocchiSuOggetto;
    std::vector<ToccoCPURef> listaTocchiCPU;
    Vec3 direzione; // the place it glides to
    float velocitaIniziale = 0;
    bool inCassaforte = false;

    bool IsInGioco() const { return IsActive() && !inCassaforte; }
    int NumeroPrese() const { return int(listaTocchiSuOggetto.size() + listaTocchiCPU.size()); }

    void OnPress(ToccoRef tocco);
    void OnRelease(ToccoRef tocco);
    void OnPressCPU();
    // Releases every hold.
    void PulisciTocchi();
    void TogliRampiniSuDiMe();
    void StrappaBanconota();

    void OnEnabled() override;
    void OnFrame() override;
    void OnTriggerEntered(const Contact& contact) override;
    void OnDisabled() override;

private:
    void PianificaPresaCPU();
    // Also puts each hold's hook in its place.
    Vec3 MediaDellePrese();
    float AllungamentoVoluto() const;
    // True when the banknote has been stretched too far.
    bool Allunga();

    float passiDovuti_ = 0; // of the stretch
};

using ToccoCPURef = Trascinabile::ToccoCPURef;

} // namespace Ostrevan::Brisolas::Rubasoldi
