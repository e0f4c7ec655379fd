// Lets flies and dragonflies appear over the pond. The frogs do the rest.
#pragma once

#include "framework/values/RandomizerNonRipete.h"
#include "games/party_two/rane/Rana.h"

namespace Ostrevan::Brisolas::Rane {

class ControllerRane : public ControllerLivello {
public:
    struct PosizioneMosca {
        Ref<Object> mosca, posizione;
        bool occupata = false;
    };

    float sogliaSpawnMinima = 3, sogliaSpawnMassima = 6; // seconds between insects
    int moscheMassimeContemporaneamente = 5;             // with so many out, one more may still come
    ValoreDifficolta valoreSogliaCPU;                    // seconds between the computer's decisions
    Ref<Rana> ranaBlu;
    std::vector<Ref<Object>> posizioniSpawnMosca;
    Ref<PoolSystem> poolMosche, poolLibellule;

    std::vector<PosizioneMosca> posizioniMosca;
    float timerSpawn = 0, sogliaSpawn = 0;

    void ImpostaSogliaSpawn();
    void CompariMosca();
    void SvuotaPosizioniLibere();
    int ContaMosche() const;
    void SpawnaMosca(PosizioneMosca& posizioneMosca);

    void OnStarted() override;
    void OnFrame() override;

private:
    std::optional<RandomizerNonRipete> randomizzatore;
};

} // namespace Ostrevan::Brisolas::Rane
