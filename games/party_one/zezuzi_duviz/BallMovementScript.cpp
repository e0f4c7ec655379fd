/*
 * Passes BallX and BallY to the ball's material every frame, as the first two components of
 * _BallMovement.
 */
#include "games/party_one/zezuzi_duviz/BallMovementScript.h"

namespace Ostrevan::Brisolas::ZezuziDuviz::Tutorial {

DESCRIBE(BallMovementScript, Component) { FIELDS(BallTexture, BallX, BallY); }

void BallMovementScript::OnFrame() { BallTexture->SetColor("_BallMovement", {BallX, BallY, 0, 0}); }

} // namespace Ostrevan::Brisolas::ZezuziDuviz::Tutorial
