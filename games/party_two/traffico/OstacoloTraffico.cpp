/*
 * Gives a vehicle a random kind, with the object, speed and horn that go with it. Parti does so
 * once after the delay; from then on the controller moves it and calls GeneraOstacolo at each
 * wrap.
 */
#include "games/party_two/traffico/OstacoloTraffico.h"

namespace Ostrevan::Brisolas::Traffico {

DESCRIBE(OstacoloTraffico, Component) {
    FIELDS(oggettoAutobus, oggettoMacchina, oggettoCamion, delay, velocitaAutobus, velocitaMacchina,
           velocitaCamion, suonoClacson);
}

Routine OstacoloTraffico::Parti() {
    co_await Seconds(delay);
    // Until this is set the controller passes over the vehicle, so it waits where it was placed.
    attivo = true;
    GeneraOstacolo();
}

void OstacoloTraffico::GeneraOstacolo() {
    using enum TipoOstacoloTraffico;
    const float r = TheWorld().random.Float(0, 1);
    Inizializza(r < 0.33f ? Macchina : r > 0.66f ? Camion : Autobus);
    // Inizializza must come first, as it sets velocita: a speed of 2 sounds at pitch 1.5.
    AudioManagerExtensionMethod::Play(suonoClacson, {.pitch = velocita * 0.75f, .volume = 0.5f});
}

void OstacoloTraffico::Inizializza(TipoOstacoloTraffico tipo) {
    using enum TipoOstacoloTraffico;
    tipoOstacolo = tipo;
    oggettoAutobus->SetActive(tipo == Autobus);
    oggettoMacchina->SetActive(tipo == Macchina);
    oggettoCamion->SetActive(tipo == Camion);
    velocita = tipo == Autobus ? velocitaAutobus : tipo == Macchina ? velocitaMacchina : velocitaCamion;
}

} // namespace Ostrevan::Brisolas::Traffico
