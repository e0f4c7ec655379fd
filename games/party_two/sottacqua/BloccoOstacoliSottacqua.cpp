/*
 * Bursts a block's bubbles and retires the block as the left edge of the view moves along.
 * InizializzaBlocco hands over the edge and must come first, since OnFrame does nothing before it.
 */
#include "games/party_two/sottacqua/BloccoOstacoliSottacqua.h"

namespace Ostrevan::Brisolas::Kelvaro {

DESCRIBE(BloccoOstacoliSottacqua, Component) {
    FIELDS(suonoBolleScoppiate, bolle);
    MAY_BE_NONE(containerBolle);
    OPERATIONS(PrendiBolle);
}

// From the left edge of the view.
static constexpr float BUBBLES_BURST_AT = 4, BLOCK_ENDS_AT = -40;

void BloccoOstacoliSottacqua::InizializzaBlocco(Ref<Object> bordoSinistro, float, Ref<Object> container) {
    posizioneBordoSinistro = bordoSinistro;
    containerBolle = container;
    inizializzato = true;
}

// InizializzaBlocco stores a container but leaves bolle alone; the list is taken anew here.
void BloccoOstacoliSottacqua::PrendiBolle() {
    if (containerBolle) bolle = RastelFramework::PrendiChildren(*containerBolle);
}

void BloccoOstacoliSottacqua::OnFrame() {
    if (!inizializzato) return;
    const float edge = posizioneBordoSinistro->Position().x;
    for (const Ref<Object>& bubble : bolle) {
        // With the edge at 10 a bubble bursts once its x is 14 or less. Being switched off, it is
        // skipped from then on and bursts once.
        if (!bubble->IsActiveSelf() || bubble->Position().x > edge + BUBBLES_BURST_AT) continue;
        bubble->SetActive(false);
        VFXManager::Instance()->EsplosioneFrontView(TipoImpatto::RadialePiccolo, bubble->Position(),
                                                    {0, 0, 0, 1}, 0.5f, 100);
        AudioManagerExtensionMethod::Play(suonoBolleScoppiate, {.randomPitch = 0.15f,
                                                                .volume = 0.4f,
                                                                .channel = 5,
                                                                .waitForComplete = true,
                                                                .playOnEmptyChannel = false});
    }
    // With the edge at 10 this is below x = -30.
    if (object.Position().x < edge + BLOCK_ENDS_AT) object.SetActive(false);
}

} // namespace Ostrevan::Brisolas::Kelvaro
