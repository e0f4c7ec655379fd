/*
 * Fits objects and cameras to each other: one component pins an object to the view's edges, one
 * sizes the camera around a sprite, one scales an object to the view. They fall back to the main
 * camera when none is set, and their work is skipped without one. The first and last remember what
 * they applied, to tell later what has changed.
 */
#include "framework/screen/Fitting.h"

#include "runtime/draw/Drawing.h"
#include "runtime/draw/SpriteRenderer.h"
#include "runtime/object/Describe.h"

DESCRIBE(AncoraAiBordi, Component) {
    FIELDS(onStart, onUpdate, up, down, right, left, offset, callbackPosizionato);
    MAY_BE_NONE(telecamera);
    OPERATIONS(Posiziona);
    type.Order(1); // after the camera, wherever that stands in the tree
}
DESCRIBE(AspectRatioFitter3D, Component) {
    FIELDS(onStart, onUpdate);
    MAY_BE_NONE(quadratoDaTenereNellaVista, telecamera);
    OPERATIONS(Regola);
}
DESCRIBE(AspectRatioScala, Component) {
    FIELDS(attivo, rapportoQuadrato, distanzaDaNearClipPlane);
    MAY_BE_NONE(telecamera);
    OPERATIONS(Scala, Aggiorna);
}

// ---- At the edge ----

// A camera of the same template can be found only once it is enabled.
void AncoraAiBordi::OnEnabled() {
    // Switching it off and on again doesn't place it a second time.
    if (std::exchange(isCreato_, true)) return;
    if (!telecamera) telecamera = Camera::Main();
    if (!onStart) return;
    Posiziona();
    if (callbackPosizionato.WiredCount() > 0) callbackPosizionato.Invoke(object);
}

void AncoraAiBordi::OnFrame() {
    if (onUpdate) Posiziona();
}

void AncoraAiBordi::Posiziona() {
    if (!telecamera) return;
    // While nobody else moves it the offset counts once, also along an axis that is not pinned.
    const Vec3 giaApplicato = object.LocalPosition() == posto_ ? offsetApplicato_ : Vec3();
    // Takes the old offset off first: placed at 5 with offset 1 it stands at 6, and with offset 2
    // the next call gives 6 - 1 + 2 = 7. The comparison is local, so a moving parent doesn't count
    // as a move.
    Vec3 punto = telecamera->WorldToViewport(object.Position() - giaApplicato);
    // Left wins over right, and down over up, when both are set.
    if (left || right) punto.x = left ? 0 : 1;
    if (down || up) punto.y = down ? 0 : 1;
    object.SetPosition(telecamera->ViewportToWorld(punto) + offset);
    offsetApplicato_ = offset;
    posto_ = object.LocalPosition();
}

// ---- A sprite in view ----

bool AspectRatioFitter3D::IsSpriteRendererAssegnato() const { return bool(quadratoDaTenereNellaVista); }

void AspectRatioFitter3D::OnStarted() {
    if (!IsSpriteRendererAssegnato()) quadratoDaTenereNellaVista = object.Get<SpriteRenderer>();
    if (!IsTelecameraAssegnata()) telecamera = object.Get<Camera>();
    if (!IsTelecameraAssegnata()) telecamera = Camera::Main();
    if (onStart) Regola();
}

void AspectRatioFitter3D::OnFrame() {
    if (onUpdate) Regola();
}

void AspectRatioFitter3D::Regola() {
    if (!IsSpriteRendererAssegnato() || !IsTelecameraAssegnata()) return;
    const Vec3 size = quadratoDaTenereNellaVista->WorldBounds().Size();
    const Vec2 screen = drawing->ScreenSize();
    // The larger need wins. A sprite 4 wide and 3 high on a 1000 by 2000 screen needs 4 * 2 = 8
    // for its width, so half the height is 4.
    telecamera->halfHeight = std::max(size.y, size.x * screen.y / screen.x) / 2;
}

// ---- Covering the view ----

void AspectRatioScala::OnStarted() {
    if (!telecamera) telecamera = Camera::Main();
    if (!telecamera) PlatformLog(LogLevel::Warning, "Non trovo la telecamera!!!");
    Scala();
}

void AspectRatioScala::Aggiorna() {
    if (attivo && telecamera &&
        (telecamera->fieldOfView != fov || telecamera->Aspect() != aspectRatio ||
         distanzaDaNearClipPlane != ultimaDistanza_))
        Scala();
}

void AspectRatioScala::Scala() {
    if (!telecamera) return;
    aspectRatio = telecamera->Aspect();
    fov = telecamera->fieldOfView;
    nearPlane = telecamera->nearest;
    ultimaDistanza_ = distanzaDaNearClipPlane;

    const float distanza = nearPlane + distanzaDaNearClipPlane;
    // Half the view's height at that distance: with 90 degrees and a distance of 1 it is 1, and an
    // aspect of 2 gives the scale (2, 1, 1).
    altezza = distanza * std::tan(fov / 2 * DEGREES_TO_RADIANS);
    // A local place, so it lies on the camera's axis only as a child of the camera.
    object.SetLocalPosition({0, 0, distanza});
    if (rapportoQuadrato)
        object.SetLocalScale(altezza * std::max(aspectRatio, 1.0f));
    else
        object.SetLocalScale({altezza * aspectRatio, altezza, altezza});
}
