#include "runtime/ui/ScreenPoint.h"

#include "runtime/draw/Camera.h"

Vec2 ScreenPoint(const Object& object, Vec2 offset) {
    const Camera* camera = Camera::Main();
    return camera ? camera->WorldToScreen(object.PointToWorld(offset)).xy() : Vec2();
}
