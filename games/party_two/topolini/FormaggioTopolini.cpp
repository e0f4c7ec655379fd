/*
 * The same cheese object is used again and again: enabling it gives it a new tilt and a live
 * collider, and Scompari shows who ate it and lets it vanish.
 */
#include "games/party_two/topolini/FormaggioTopolini.h"

#include "games/party_two/topolini/PartiDaColorare.h"

namespace Ostrevan::Brisolas::Topolini {

DESCRIBE(FormaggioTopolini, Component) {
    FIELDS(transizione, myCollider, mesh, ombra, cheeseCollectEffect, scritte, variazioneAngolo, blueColor,
           redColor, greenColor, yellowColor);
}

void FormaggioTopolini::OnEnabled() {
    mesh->SetLocalEuler({0, 0, 90 + TheWorld().random.Float(-variazioneAngolo, variazioneAngolo)});
    ombra->SetLocalRotation(mesh->LocalRotation());
    // Scompari switched it off, so without this the next cheese could not be eaten.
    myCollider->SetEnabled(true);
}

void FormaggioTopolini::Scompari(Giocatore giocatore) {
    cheeseCollectEffect->startColor = GetColor(giocatore);
    cheeseCollectEffect->At(object.Position()).Play();
    scritte->Show("+1", GiocatoreMethods::ToPlayer(giocatore), object.Position());
    transizione->Scompari();
    // The collider goes at once, so that no second mouse scores while the cheese is still
    // vanishing.
    myCollider->SetEnabled(false);
}

Color FormaggioTopolini::GetColor(Giocatore giocatore) const {
    // ColoreDi reads the colours in this order, which is not that of the fields.
    return ColoreDi(giocatore, {redColor, blueColor, greenColor, yellowColor});
}

} // namespace Ostrevan::Brisolas::Topolini
