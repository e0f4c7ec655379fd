/*
 * Works out the camera's height and vertical place anew from the screen's size, blending between
 * two set values for each.
 */
#include "games/party_one/solitaire/CameraAdjuster.h"

#include "runtime/draw/Drawing.h"

namespace Ostrevan::Brisolas::Solitaire {

DESCRIBE(CameraAdjuster, Component) {
    FIELDS(myCamera, horizontalUnits1080, horizontalUnits2048, yOffsetFor4d9, yOffsetFor3);
}

void CameraAdjuster::UpdateCamConfig() {
    const Vec2 screen = drawing->ScreenSize();
    const float units = Lerp(horizontalUnits1080, horizontalUnits2048, InverseLerp(1080, 2048, screen.x));
    // Half the height that makes units fit across: 10 units on 1000 by 2000 pixels give 10.
    myCamera->halfHeight = units * screen.y / screen.x / 2;
    Vec3 place = myCamera->object.LocalPosition();
    place.y = Lerp(yOffsetFor3, yOffsetFor4d9, InverseLerp(3, 4.9f, myCamera->halfHeight));
    myCamera->object.SetLocalPosition(place);
}

} // namespace Ostrevan::Brisolas::Solitaire
