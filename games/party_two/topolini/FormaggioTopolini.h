// The one cheese.
#pragma once

#include "games/common/FloatingTexts.h"
#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Topolini {

// Each enabling readies it for one mouse. After Scompari its collider stays off until the next
// enabling, so a cheese is worth one point.
class FormaggioTopolini : public Component {
public:
    // Degrees to either side of 90, so 15 gives 75 to 105.
    float variazioneAngolo = 15;
    Ref<Transizione> transizione;
    Ref<Collider> myCollider;
    Ref<Object> mesh, ombra;
    Ref<Particles> cheeseCollectEffect;
    Color blueColor, redColor, greenColor, yellowColor;
    Ref<FloatingTexts> scritte;

    void Scompari(Giocatore giocatore);
    Color GetColor(Giocatore giocatore) const;

    void OnEnabled() override;
};

} // namespace Ostrevan::Brisolas::Topolini
