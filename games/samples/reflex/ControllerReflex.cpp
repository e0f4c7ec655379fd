/*
 * Plays rounds of dark, green and a pause until someone has won. PlayRounds switches the light,
 * and Press judges by it: in the dark a press costs the button until the next round, on green it
 * scores.
 */
#include "games/samples/reflex/ControllerReflex.h"

namespace Ostrevan::Brisolas::Reflex {

DESCRIBE(ControllerReflex, ControllerLivello) {
    FIELDS(darkSeconds, computerReaction, greenSeconds, greenLight, pointSound);
    OPERATIONS(Press);
}

void ControllerReflex::Inizializza() {
    ControllerLivello::Inizializza();
    Run(PlayRounds());
}

Routine ControllerReflex::PlayRounds() {
    Random& random = TheWorld().random;
    while (!vinto()) {
        for (const Player player : ALL_PLAYERS) GameView::instance->SetButtonActive(player, true);
        co_await Seconds(random.Float(darkSeconds.x, darkSeconds.y));
        greenLight->SetActive(true);
        // The weakest needs 0.315 to 0.585 seconds by default, the strongest 0.14 to 0.26.
        const float reaction =
            Lerp(computerReaction.x, computerReaction.y, difficoltaCalcolata) * random.Float(0.7f, 1.3f);
        co_await Seconds(CPU ? reaction : greenSeconds);
        // The light is already off if a person was quicker.
        if (CPU && greenLight->IsActive()) Press(Player::BLUE);
        greenLight->SetActive(false);
        co_await Seconds(1); // a press that was merely late costs no round
    }
}

void ControllerReflex::Press(Player player) {
    if (!canTap) return;
    if (!greenLight->IsActive()) return GameView::instance->SetButtonActive(player, false);
    // Ends the round for the others: one point at most for each green.
    greenLight->SetActive(false);
    AudioManagerExtensionMethod::Play(pointSound, {.pitch = 1.5f});
    AumentaPunteggioGiocatore(player); // ends the game by itself at punteggioPerVincere
}

} // namespace Ostrevan::Brisolas::Reflex
