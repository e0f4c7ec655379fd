#include "games/party_one/solitaire/CameraAdjuster.h"

#include "games/common/VisibleRect.h"
#include "games/party_one/solitaire/SolitaireController.h"
#include "runtime/draw/Drawing.h"

namespace Ostrevan::Brisolas::Solitaire {

DESCRIBE(CameraAdjuster, Component) {
    REQUIRED(myCamera);
    FIELDS(horizontalUnits1080, horizontalUnits2048, yOffsetFor4d9, yOffsetFor3);
}
DESCRIBE(ColumnSpacing, Component) { FIELDS(margin); }

void CameraAdjuster::UpdateCamConfig() {
    const Vec2 screen = drawing->ScreenSize();
    const float units = Lerp(horizontalUnits1080, horizontalUnits2048, InverseLerp(1080, 2048, screen.x));
    myCamera->halfHeight = units * screen.y / screen.x / 2;
    Vec3 place = myCamera->object.LocalPosition();
    place.y = Lerp(yOffsetFor3, yOffsetFor4d9, InverseLerp(3, 4.9f, myCamera->halfHeight));
    myCamera->object.SetLocalPosition(place);
}

// The longest is the last column, with a king and all down to the ace on its hidden cards.
void ColumnSpacing::OnStarted() {
    SolitaireController& game = Table();
    const float hidden = game.hiddenDistance * float(game.gamePiles.size() - 1);
    const float room = game.gamePiles.back()->Place().y - hidden - margin - VisibleRect(*game.myCamera).min.y;
    game.verticalDistance = std::min(game.verticalDistance, room / (KING - ACE));
}

} // namespace Ostrevan::Brisolas::Solitaire
