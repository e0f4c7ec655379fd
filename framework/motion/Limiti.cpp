/*
 * Holds an object to limits on its place and speed. Axis locks put back coordinates recorded at
 * the start, bounds clamp the world position in whichever callback tipoUpdate selects, and the
 * speed cap rescales a body's velocity in the physics step. The cap needs OnStarted first, as that
 * is where it finds its body; without one it logs a warning and then does nothing.
 */
#include "framework/motion/Limiti.h"

#include "runtime/object/Describe.h"
#include "runtime/physics/Body.h"
#include "runtime/physics3d/Body3D.h"

DESCRIBE(ModificaAsse, Component) { FIELDS(bloccaX, bloccaY, bloccaZ); }
DESCRIBE(BloccaRotazione, Component) {}
DESCRIBE(LimitaPosizione, Component) {
    FIELDS(isAttivo, tipoUpdate, limitaMassimaX, limitaMinimaX, limiteMassimoX, limiteMinimoX, limitaMassimaY,
           limitaMinimaY, limiteMassimoY, limiteMinimoY, limitaMassimaZ, limitaMinimaZ, limiteMassimoZ,
           limiteMinimoZ);
    OPERATIONS(Limita);
}
DESCRIBE(LimitaVelocita, Component) {
    FIELDS(velocitaMassima, escludiX, escludiY, escludiZ);
    type.WarnsOf<[](const LimitaVelocita& limit) {
        return limit.velocitaMassima == 0 ? "with a velocitaMassima of 0 nothing moves" : "";
    }>();
}

void ModificaAsse::OnLateFrame() {
    Vec3 place = object.Position();
    if (bloccaX) place.x = posizioneIniziale_.x;
    if (bloccaY) place.y = posizioneIniziale_.y;
    if (bloccaZ) place.z = posizioneIniziale_.z;
    object.SetPosition(place);
}

// ---- Place ----

void LimitaPosizione::OnFrame() {
    if (tipoUpdate == TipoUpdate::OgniFrame) Limita();
}
void LimitaPosizione::OnLateFrame() {
    if (tipoUpdate == TipoUpdate::FineFrame) Limita();
}
void LimitaPosizione::OnPhysicsStep() {
    if (tipoUpdate == TipoUpdate::PassoFisico) Limita();
}

void LimitaPosizione::Limita() {
    if (!isAttivo) return;
    const auto limit = [](float& value, bool hasMost, float most, bool hasLeast, float least) {
        // The lower bound is applied last, so it wins where the two cross: with most 1 and least
        // 3, a value of 2 becomes 1 and then 3.
        if (hasMost) value = std::min(value, most);
        if (hasLeast) value = std::max(value, least);
    };
    Vec3 place = object.Position();
    limit(place.x, limitaMassimaX, limiteMassimoX, limitaMinimaX, limiteMinimoX);
    limit(place.y, limitaMassimaY, limiteMassimoY, limitaMinimaY, limiteMinimoY);
    limit(place.z, limitaMassimaZ, limiteMassimoZ, limitaMinimaZ, limiteMinimoZ);
    // A body that is within its bounds belongs to the physics.
    if (!(place == object.Position())) object.SetPosition(place);
}

// ---- Speed ----

void LimitaVelocita::OnStarted() {
    corpo3D_ = object.Get<Body3D>();
    if (!is3D()) corpo2D_ = object.Get<Body>();
    if (!is3D() && !is2D()) PlatformLog(LogLevel::Warning, "LIMITE VELOCITA: non trovo rigidbody!");
}

Vec3 LimitaVelocita::GetRigidbodyVelocity() const {
    return is3D() ? corpo3D_->velocity : Vec3(corpo2D_->velocity);
}
void LimitaVelocita::SetRigidbodyVelocity(Vec3 velocita) {
    if (is3D())
        corpo3D_->velocity = velocita;
    else
        corpo2D_->velocity = velocita.xy();
}

void LimitaVelocita::OnPhysicsStep() {
    if (!is3D() && !is2D()) return;
    const Vec3 velocity = GetRigidbodyVelocity();
    // Left-out axes count as 0 here, so (4, -20) without y has a speed of 4 and passes a cap of 5
    // untouched.
    const Vec3 counted = {escludiX ? 0 : velocity.x, escludiY ? 0 : velocity.y, escludiZ ? 0 : velocity.z};
    velocitaAttuale = counted.Length();
    if (velocitaAttuale <= velocitaMassima) return;
    // The whole velocity is scaled, left-out axes included, before those get their own speed back.
    // With a cap of 5 and y left out, (10, -20) has a length of 22.36, so x becomes 2.236 and y
    // stays -20.
    Vec3 slowed = velocity.Normalized() * velocitaMassima;
    if (escludiX) slowed.x = velocity.x;
    if (escludiY) slowed.y = velocity.y;
    if (escludiZ) slowed.z = velocity.z;
    SetRigidbodyVelocity(slowed);
}
