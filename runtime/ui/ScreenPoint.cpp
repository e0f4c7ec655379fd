/*
 * Finds an object's pixel with the camera of its canvas, or with the main camera where it has no
 * canvas; without a camera it answers zero.
 */
#include "runtime/ui/ScreenPoint.h"

#include "runtime/draw/Camera.h"
#include "runtime/ui/Canvas.h"

Vec2 ScreenPoint(const Object& object, Vec2 offset) {
    Canvas* canvas = Canvas::Of(object);
    const Camera* camera = canvas ? canvas->ViewCamera() : Camera::Main();
    if (const auto element = object.Get<Element>()) offset += element->Area().Center();
    return camera ? camera->WorldToScreen(object.PointToWorld(offset)).xy() : Vec2();
}
