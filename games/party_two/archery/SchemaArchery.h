// A board and its targets.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Archery {

class ControllerArchery;
class SchemaArchery;

class BersaglioArchery : public Component {
public:
    Ref<SchemaArchery> schema; // none: the board that it lies in
    Ref<CircleCollider> myCollider;
    Ref<Transizione> transizione;

    void Colpito(Giocatore giocatore);
    void Resetta();
};

class SchemaArchery : public Component {
public:
    int munizioni = 3; // for each bow
    Ref<ControllerArchery> controllerLivello;
    // In the order in which they appear and the computer shoots at them. None: all below it.
    std::vector<Ref<BersaglioArchery>> listaBersagli;

    void Imposta();
    void DisattivaBersagli(bool animazione);
    Object* PrendiBersaglioAttivo() const;
    void PrendiBersagli();
    void BersaglioColpito(BersaglioArchery& bersaglio, Giocatore giocatore);

    void OnCreated() override;

private:
    Routine BringTargets();
};

} // namespace Ostrevan::Brisolas::Archery
