/*
 * Records the offset from the target at the start and, late in each frame, moves towards target
 * plus offset, at once or by a share of the gap. A shadow also leaves its parent and is destroyed
 * when its target is gone.
 */
#include "framework/motion/Segui.h"

#include "runtime/draw/Renderer.h"
#include "runtime/object/Describe.h"
#include "runtime/object/World.h"

RECORD_FIELDS(Segui::AssiBloccate, x, y, z)
DESCRIBE(Segui, Component) {
    FIELDS(velocitaFollow, isShadow, bloccaAssi, copiaRotazione);
    MAY_BE_NONE(target);
}

void Segui::OnStarted() {
    rotazioneIniziale_ = object.Rotation();
    if (!target) return;
    distanza_ =
        isShadow ? object.LocalPosition() - target->LocalPosition() : object.Position() - target->Position();
    // Has to follow the measuring, since leaving the parent can change the local position.
    if (isShadow) object.SetParent(nullptr);
}

void Segui::OnLateFrame() {
    if (!target) {
        if (isShadow) object.Destroy();
        return;
    }
    // Equal flags mean that the renderers and the target disagree, so they are switched only on a
    // change.
    if (target->IsActive() == rendererDisattivato) SetRendererAttivo(target->IsActive());

    const Vec3 own = object.Position();
    Vec3 wanted = target->Position() + distanza_;
    if (bloccaAssi.x) wanted.x = own.x;
    if (bloccaAssi.y) wanted.y = own.y;
    if (bloccaAssi.z) wanted.z = own.z;
    Posiziona(wanted);
    if (copiaRotazione) object.SetRotation(rotazioneIniziale_ * target->Rotation());
}

void Segui::Posiziona(Vec3 posizione) {
    const float share = velocitaFollow == 0 ? 1 : Clamp01(TheWorld().clock.delta * velocitaFollow);
    object.SetPosition(Lerp(object.Position(), posizione, share));
}

void Segui::SetRendererAttivo(bool valore) {
    rendererDisattivato = !valore;
    for (const auto& component : object.Components())
        if (component->Type().Is(TypeOf<Renderer>())) component->SetEnabled(valore);
}
