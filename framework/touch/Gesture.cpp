#include "framework/touch/Gesture.h"

#include "framework/touch/Touchable.h"
#include "runtime/draw/Camera.h"
#include "runtime/object/World.h"

float Gesture::GetRotation() const {
    const Object& camera = manager->telecamera->object;
    const Vec3 line = (tocco_1->posizioneWorld - tocco_2->posizioneWorld).Normalized();
    const Vec3 up = camera.Up();
    const float lengths = std::sqrt(line.SquaredLength() * up.SquaredLength());
    if (lengths < 1e-15f) return 0;
    const float angle = std::acos(std::clamp(Dot(line, up) / lengths, -1.0f, 1.0f)) * RadiansToDegrees;
    return Dot(-camera.Forward(), Cross(line, up)) < 0 ? -angle : angle;
}

void Gesture::Misura() {
    const Tocco &a = *tocco_1, &b = *tocco_2;
    distanzaTocchiScreen = Distance(a.posizioneScreen, b.posizioneScreen);
    distanzaTocchiWorld = Distance(a.posizioneWorld, b.posizioneWorld);
    posizioneMediaScreen = (a.posizioneScreen + b.posizioneScreen) / 2;
    posizioneMediaWorld = (a.posizioneWorld + b.posizioneWorld) / 2;
    rotazione = GetRotation();
}

void Gesture::Inizia() {
    tempoInizioGesture = TheWorld().clock.unscaledNow;
    Misura();
    distanzaTocchiInizialeScreen = distanzaTocchiScreen;
    distanzaTocchiInizialeWorld = distanzaTocchiWorld;
    posizioneMediaInizialeScreen = posizioneMediaScreen;
    posizioneMediaInizialeWorld = posizioneMediaWorld;
    rotazioneIniziale = rotazione;
}

void Gesture::Aggiorna(float deltaTime) {
    const float distanceScreen = distanzaTocchiScreen, distanceWorld = distanzaTocchiWorld;
    const Vec3 middleScreen = posizioneMediaScreen, middleWorld = posizioneMediaWorld;
    const float rotation = rotazione;
    Misura();
    deltaDistanzaTocchiScreen = distanzaTocchiScreen - distanceScreen;
    deltaDistanzaTocchiWorld = distanzaTocchiWorld - distanceWorld;
    deltaPosizioneScreen = posizioneMediaScreen - middleScreen;
    deltaPosizioneWorld = posizioneMediaWorld - middleWorld;
    deltaRotazione = rotazione - rotation;
    tempoGesture += deltaTime;
}
