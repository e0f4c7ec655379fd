/*
 * Follows two fingers on one touchable area and tells pinching, panning and rotating apart. Start
 * has to come first, since it takes the measurements that the thresholds compare with. Each Update
 * measures again, works out the changes since the last one and lets Riconosci raise the events;
 * Distruggi or Cancella then stamps the end.
 */
#include "framework/touch/Gesture.h"

#include "framework/touch/Touchable.h"
#include "runtime/draw/Camera.h"
#include "runtime/object/World.h"

Gesture::Gesture(Touchable& owner, ToccoRef tocco1, ToccoRef tocco2)
    : manager(owner),
      tocco_1(std::move(tocco1)),
      tocco_2(std::move(tocco2)),
      oggetto(owner.object) {}

// The signed angle in degrees from the camera's up to the line from the second finger to the
// first. For a camera looking along +z with y up, a line along -x gives 90 and one along +x gives
// -90.
float Gesture::GetRotation() const {
    const Object& camera = manager->telecamera->object;
    const Vec3 line = (tocco_1->posizioneWorld - tocco_2->posizioneWorld).Normalized();
    const Vec3 up = camera.Up();
    const float lengths = std::sqrt(line.SquaredLength() * up.SquaredLength());
    // Fingers on the same spot have no direction and count as unturned.
    if (lengths < 1e-15f) return 0;
    // Rounding can push the cosine just past 1, where acos has no answer.
    const float angle = std::acos(std::clamp(Dot(line, up) / lengths, -1.0f, 1.0f)) * RADIANS_TO_DEGREES;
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

void Gesture::Start() {
    tempoInizioGesture = TheWorld().clock.unscaledNow;
    Misura();
    distanzaTocchiInizialeScreen = distanzaTocchiScreen;
    distanzaTocchiInizialeWorld = distanzaTocchiWorld;
    posizioneMediaInizialeScreen = posizioneMediaScreen;
    posizioneMediaInizialeWorld = posizioneMediaWorld;
    rotazioneIniziale = rotazione;
    OnGestureBegin();
}

void Gesture::Update() {
    // Kept before Misura overwrites them, because the deltas are measured against the previous
    // update and not against the start.
    const float distanceScreen = distanzaTocchiScreen, distanceWorld = distanzaTocchiWorld;
    const Vec3 middleScreen = posizioneMediaScreen, middleWorld = posizioneMediaWorld;
    const float rotation = rotazione;
    Misura();
    deltaDistanzaTocchiScreen = distanzaTocchiScreen - distanceScreen;
    deltaDistanzaTocchiWorld = distanzaTocchiWorld - distanceWorld;
    deltaPosizioneScreen = posizioneMediaScreen - middleScreen;
    deltaPosizioneWorld = posizioneMediaWorld - middleWorld;
    deltaRotazione = rotazione - rotation;
    tempoGesture += manager->deltaTime;
    OnGestureKeep();
    Riconosci();
}

// A movement that has begun changes; one that has not begins where it is clear enough. With only one allowed,
// the first keeps the others away.
void Gesture::Riconosci() {
    const Touchable& area = *manager;
    const auto follow = [&](bool& hasBegun, bool isClear, bool hasChanged, void (Gesture::*onBegin)(),
                            void (Gesture::*onChanged)()) {
        // Counts the movements begun other than this one: hasBegun refers to one of the three
        // flags in the sum.
        const int others = hasPinched + hasPanned + hasRotated - hasBegun;
        if (area.permettiSoloUnGestureAllaVolta && others > 0) return;
        if (hasBegun) {
            if (hasChanged) (this->*onChanged)();
        } else if (isClear) {
            hasBegun = true;
            (this->*onBegin)();
        }
    };
    // Closing the fingers counts like opening them: a distance going from 0.5 to 0.2 or to 0.8 is
    // a spread of 0.3.
    const float spread = std::abs(distanzaTocchiScreen - distanzaTocchiInizialeScreen);
    const float way = Distance(posizioneMediaInizialeScreen, posizioneMediaScreen);
    // The order decides ties: if several movements become clear in one update and only one is
    // allowed, the pinch wins, then the pan.
    follow(hasPinched, spread >= area.sogliaDistanzaPinch, deltaDistanzaTocchiScreen != 0,
           &Gesture::OnPinchBegin, &Gesture::OnPinchChanged);
    // The small spread is needed only to begin; a pan under way goes on when the fingers move
    // apart.
    follow(hasPanned, way >= area.sogliaDistanzaPan && spread < area.sogliaDistanzaTocchiPan,
           deltaPosizioneScreen != Vec3(), &Gesture::OnPanBegin, &Gesture::OnPanChanged);
    follow(hasRotated, std::abs(rotazione - rotazioneIniziale) > area.sogliaRotazione, deltaRotazione != 0,
           &Gesture::OnRotateBegin, &Gesture::OnRotateChanged);
}

void Gesture::Distruggi() {
    // Set before the event, so that listeners already see the gesture as finished.
    tempoFineGesture = TheWorld().clock.unscaledNow;
    OnGestureEnd();
}

void Gesture::Cancella() {
    tempoFineGesture = TheWorld().clock.unscaledNow;
    OnGestureCancel();
}

void Gesture::Chiama(PairEvent evento, std::string_view nome) {
    manager->DebugPrint(nome);
    manager->Chiama(evento, self_.lock(), nome);
}
