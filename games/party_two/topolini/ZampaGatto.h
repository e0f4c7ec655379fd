// A cat's paw. It slides in from the side, hovers over its shadow for a second, slams down and leaves.
#pragma once

#include "games/common/Game.h"
#include "runtime/draw/Renderer.h"

namespace Ostrevan::Brisolas::Topolini {

// Marks the trigger that stuns.
class ZampaDanno : public Component {};

class ZampaGatto : public Component {
public:
    // In and out; "velocita" are seconds.
    Ref<Object> bloccoX, posizioneFuori, posizioneLato, posizioneCentrale;
    float velocitaEntrata = 0, velocitaUscita = 0;
    Curve curvaEntrata, curvaUscita;

    // Down and up.
    Ref<Object> zampa, posizioneZampaGiu, posizioneZampaSu;
    float scalaAlto = 1, scalaBasso = 1, velocitaZampaGiu = 0, velocitaZampaSu = 0;
    Curve curvaZampaGiu, curvaZampaGiuScala, curvaZampaSu;
    Ref<Collider> colliderZampaFisico;
    Ref<Object> colliderDanno;
    Ref<Object> avviso; // what players and the computer see of the slam to come

    Ref<SortingGroup> drawGroup;
    Ref<SpriteRenderer> innerZampaRenderer, zampaRenderer;
    std::vector<Color> coloriCasuali;
    std::vector<SoundRef> suoniSlap;
    Ref<Particles> polvere;
    Ref<Shaker> tavolo;

    bool isOccupata = false, isAbbassandoZampa = false;

    // From 0, at the table's side, to 1, at its middle.
    void Entra(float posizione);
    void AbbassaZampa();
    void Colora();

    void OnStarted() override;

private:
    Routine EntraRoutine(float posizione);
    Routine AbbassaRoutine();
};

} // namespace Ostrevan::Brisolas::Topolini
