#include "games/party_two/fishing/AnglerLook.h"

#include "games/party_two/fishing/ControllerFishing.h"

namespace Ostrevan::Brisolas::Fishing {

DESCRIBE(AnglerLook, Component) {
    type.Order(-1); // the line is drawn from where the pole is now
    FIELDS(rod, angler, pole, bucket, hoop, reach, netCall, lightning, texts, landSound);
}

void AnglerLook::Feel(Face::Mood mood) {
    feeling_ = mood;
    feelsUntil_ = TheWorld().clock.now + 1.1;
}

void AnglerLook::Net() {
    RastelTween::Punch(hoop, 1.2f, 1, 0.25f);
    Feel(Face::Mood::Cheer);
}

void AnglerLook::Land() {
    RastelTween::Punch(bucket, 1.3f, 1, 0.25f);
    if (GameView::instance->finished()) return;
    AudioManagerExtensionMethod::Play(landSound, {.randomPitch = 0.05f});
    // Side by side, since fish often come several at a time.
    const float aside = 0.8f * float(landed_++ % 3 - 1);
    texts->Show("+1", rod->player, object.PointToWorld(bucket->LocalPosition() + Vec3(aside, 0.5f, 0)));
}

void AnglerLook::OnLateFrame() {
    const Clock& clock = TheWorld().clock;
    const bool hasFish = !rod->baitedFishList.empty();
    if (!rod->controller->gameWon())
        angler->mood = rod->isShocking           ? Face::Mood::Pout
                       : clock.now < feelsUntil_ ? feeling_
                       : hasFish                 ? Face::Mood::Strain
                                                 : Face::Mood::Calm;
    reach->SetActive(rod->isRitirando);
    if (hasFish) callsUntil_ = clock.now + 0.25; // a fish between two hooks changes to and fro
    netCall->SetActive(clock.now < callsUntil_);
    lightning->SetActive(rod->isShocking);

    // The pole whips forward with a cast, leans with the joystick and trembles under a load.
    const float steering = object.PointToLocal(object.Position() + rod->joystickDirection.Normalized()).x;
    const float trembling = hasFish ? 8 * std::sin(float(clock.InGame()) * 30) : 0;
    lean_ = Lerp(lean_, rod->isThrowing ? 16 : trembling - 12 * steering, Smoothing(12, clock.delta));
    pole->SetLocalEuler({0, 0, lean_});
}

} // namespace Ostrevan::Brisolas::Fishing
