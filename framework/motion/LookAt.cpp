/*
 * Turns an object late in each frame, or just once at the start, so that a chosen axis follows the
 * line to a target or the target's own forward axis.
 */
#include "framework/motion/LookAt.h"

#include "runtime/draw/Camera.h"
#include "runtime/object/Describe.h"

DESCRIBE(LookAt, Component) {
    FIELDS(guardaCamera, allineaAsseTarget, asseLocalUp, soloOnStart, invertiAsse, x, y, z, eseguiInEditMode);
    MAY_BE_NONE(target);
    OPERATIONS(Look);
}

void LookAt::OnStarted() {
    // Without a main camera the target set before stays.
    if (Camera* camera = guardaCamera ? Camera::Main() : nullptr) target = camera->object;
    if (soloOnStart) Look();
}

void LookAt::OnLateFrame() {
    if (!soloOnStart) Look();
}

void LookAt::Look() {
    if (!target) return;
    const Vec3 own = object.Position();
    Vec3 aim = target->Position();
    if (x) aim.x = own.x;
    if (y) aim.y = own.y;
    if (z) aim.z = own.z;
    const Vec3 direction = (allineaAsseTarget ? target->Forward() : own - aim) * (invertiAsse ? -1 : 1);
    // With both at the same place there is no direction to turn to, so the last rotation stays.
    if (direction == Vec3()) return;
    if (asseLocalUp == Asse::Z)
        object.SetRotation(Quat::Looking(direction));
    else
        object.SetRotation(Quat::Between(RastelFramework::Modifica(Vec3(), asseLocalUp, 1), direction));
}
