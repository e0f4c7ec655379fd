/*
 * Turns one axis of a flat vector round, with a warning first for Z.
 */
#include "framework/hub/Scalars.h"

#include "runtime/base/PlatformLog.h"

Vec2 RastelFramework::InvertiComponente(Vec2 v, Asse asse) {
    if (asse == Asse::Z) PlatformLog(LogLevel::Warning, "Non posso invertire la Z in un Vector2!");
    return Detail::Changed(v, asse, [](float& part) { part = -part; });
}
