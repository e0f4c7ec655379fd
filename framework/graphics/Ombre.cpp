/*
 * Lets shadows follow their targets, once a frame in `OnLateFrame`, and does nothing while there
 * is no target. The flat shadow moves its own object along the ground and turns and scales a child
 * that carries the mesh. The line shadow copies its target's points into its own line, shifted or
 * with single coordinates fixed.
 */
#include "framework/graphics/Ombre.h"

#include "runtime/draw/MeshRenderer.h"
#include "runtime/object/Describe.h"

DESCRIBE(OmbraDeformabile, Component) {
    FIELDS(ombra, ombraMesh, coordinataY, offset, scalaInBaseAdAltezza, impostazioniScala,
           allontanaInBaseAdAltezza, impostazioniAllontanamento);
    MAY_BE_NONE(target);
    OPERATIONS(ImpostaTarget);
}
DESCRIBE(OmbraLineRenderer, Component) {
    type.Needs<LineRenderer>();
    FIELDS(target, modalita, offset, overrideX, overrideY, overrideZ, usaBordo, spessoreBordo);
    MAY_BE_NONE(linea);
    OPERATIONS(RicalcolaPosizioni, PrendiReference);
}

void OmbraDeformabile::Reset() {
    // Any child counts as a shadow already made, so a second call adds nothing.
    if (object.ChildCount() > 0) return;
    ombra = Object::Create("Ombra", &object);
    ombraMesh = ombra->Add<MeshRenderer>();
    // The parent is flattened, not the shadow, so that the shadow can turn with its target and
    // still lie flat.
    object.SetLocalScale(object.LocalScale() * Vec3(1, 0, 1));
}

void OmbraDeformabile::OnLateFrame() {
    if (!target) return;
    const Vec3 place = target->Position();
    // Gives 0 at the lower height and 1 at the upper, and 0 where both are equal, which avoids a
    // division by zero. It is not limited: with heights 0 and 5, a target at 10 gives 2. The push
    // uses that as it is, but the scale clamps it to 1.
    const auto height = [&](const auto& range) {
        const float span = range.coordinataInAlto - range.coordinataInBasso;
        return span == 0 ? 0 : (place.y - range.coordinataInBasso) / span;
    };
    const float push = allontanaInBaseAdAltezza ? impostazioniAllontanamento.fattoreAllontamento *
                                                      height(impostazioniAllontanamento)
                                                : 0;
    object.SetPosition(Vec3(place.x, coordinataY, place.z) + offset * (1 + push));
    ombra->SetRotation(target->Rotation());
    if (scalaInBaseAdAltezza)
        ombra->SetLocalScale(std::lerp(impostazioniScala.scalaInBasso, impostazioniScala.scalaInAlto,
                                       std::clamp(height(impostazioniScala), 0.0f, 1.0f)));
    ombraMesh->SetEnabled(target->IsActive());
}

void OmbraLineRenderer::OnStarted() {
    PrendiReference();
    if (target) RicalcolaPosizioni();
}

void OmbraLineRenderer::OnLateFrame() {
    if (!target) return;
    if (!linea) PrendiReference();
    // The points must be resized first, since the transform below writes over existing points and
    // adds none.
    RicalcolaPosizioni();
    const auto pick = [](ComponenteOverride fixed, float own) { return fixed.attivo ? fixed.valore : own; };
    std::ranges::transform(target->points, linea->points.begin(), [&](Vec3 point) {
        if (IsOffset()) return point + offset;
        return Vec3(pick(overrideX, point.x), pick(overrideY, point.y), pick(overrideZ, point.z));
    });
    linea->inWorld = target->inWorld; // as a rope's points are
    if (usaBordo) linea->width = spessoreBordo;
}
