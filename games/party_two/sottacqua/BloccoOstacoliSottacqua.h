// One stretch of the cave. Its bubbles burst at the piranhas' teeth, and far behind them it switches itself
// off.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Kelvaro {

class BloccoOstacoliSottacqua : public Component {
public:
    // The tags of what lies in a block. Gates mark the computer's way.
    static constexpr std::string_view PIRANHA = "Proiettile", CORAL = "TestaSerpente", BUBBLE = "Palla",
                                      GATE = "Porta";

    Ref<Object> containerBolle;
    std::vector<SoundRef> suonoBolleScoppiate;
    std::vector<Ref<Object>> bolle;
    Ref<Object> posizioneBordoSinistro;
    bool inizializzato = false;

    void InizializzaBlocco(Ref<Object> bordoSinistro, float difficoltaPercorso, Ref<Object> container);
    // Takes the children of `containerBolle` for its bubbles.
    void PrendiBolle();

    void OnFrame() override;
};

} // namespace Ostrevan::Brisolas::Kelvaro
