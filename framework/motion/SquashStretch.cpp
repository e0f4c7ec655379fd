/*
 * Lengthens or shortens an object along one axis and changes the other two to keep its volume. The
 * stretch comes from the cycle's curve, from the distance moved since the last frame, or from the
 * field as it stands, and Deforma turns it into a scale. That scale is worked out from the one
 * recorded at the start, so repeated frames do not add up.
 */
#include "framework/motion/SquashStretch.h"

#include "runtime/object/Describe.h"

DESCRIBE(SquashStretch, CicloAnimazione) {
    FIELDS(stretch, modificatore, asse, mantieniPivotAllaBase, isVelocityBased, velocitaLerpVelocityBased,
           direzioneAsse);
}

void SquashStretch::OnStarted() {
    CicloAnimazione::OnStarted();
    scala_ = object.LocalScale();
    posizioneLocale_ = object.LocalPosition();
    posizionePrecedente_ = object.Position();
    if (scala_.x != scala_.y)
        PlatformLog(LogLevel::Warning, "SQUASH & STRETCH: non usare scale non uniformi!!!");
}

void SquashStretch::OnFrame() {
    if (isVelocityBased)
        SeguiVelocita();
    else if (isPlaying)
        return CicloAnimazione::OnFrame();
    Deforma();
}

void SquashStretch::Applica(float valore) {
    stretch = valore;
    Deforma();
}

void SquashStretch::SeguiVelocita() {
    const Vec3 place = object.Position();
    const Vec3 way = place - std::exchange(posizionePrecedente_, place);
    const float wanted = Dot(way, RastelFramework::Modifica(Vec3(), asse, 1)) * direzioneAsse;
    stretch = Lerp(stretch, wanted, Clamp01(TheWorld().clock.delta * velocitaLerpVelocityBased));
}

void SquashStretch::Deforma() {
    // Dividing by less than 1 would turn a squash into a stretch, so smaller values are raised, in
    // the field itself.
    modificatore = std::max(modificatore, 1.0f);
    const float length = scala_.y, volume = scala_.x * scala_.x * scala_.x;
    // A stretch of -2 with modificatore 4 and a scale of 1 counts as -1: the length becomes 0.25
    // and the others the root of 1 / 0.25, which is 2.
    const float longest = stretch > 0 ? length * modificatore : length / modificatore;
    const float main = Lerp(length, longest, std::min(std::abs(stretch), 1.0f));
    const float other = main == 0 ? 0 : std::sqrt(volume / main); // 0 if it has no size at the start
    object.SetLocalScale(RastelFramework::Modifica(Vec3(other, other, other), asse, main));

    if (!mantieniPivotAllaBase) return;
    // A stretch of 1 with modificatore 4 lengthens 1 to 4, so the object moves up by half the
    // growth, 1.5.
    const float up =
        stretch > 0 ? stretch * length * 0.5f * (modificatore - 1) : stretch * length / modificatore;
    object.SetLocalPosition(posizioneLocale_ + RastelFramework::Modifica(Vec3(), asse, up));
}
