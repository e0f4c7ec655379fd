/*
 * Gives hits against a wall their sound: whether ball or disc touched it picks the sound, and the
 * controller's PlayHit takes the contact along to set the loudness.
 */
#include "games/party_one/zezuzi_duviz/SoccerWall.h"

#include "games/party_one/zezuzi_duviz/SoccerBall.h"
#include "games/party_one/zezuzi_duviz/SoccerController.h"
#include "games/party_one/zezuzi_duviz/SoccerPlayer.h"

namespace Ostrevan::Brisolas::ZezuziDuviz {

DESCRIBE(SoccerWall, Component) {}

void SoccerWall::OnCollisionBegan(const Contact& contact) {
    const SoccerController& game = **SoccerController::instance;
    if (contact.Get<SoccerBall>()) game.PlayHit(game.ballHitWallSound, contact);
    if (contact.Get<SoccerPlayer>()) game.PlayHit(game.playerHitWallSound, contact);
}

} // namespace Ostrevan::Brisolas::ZezuziDuviz
