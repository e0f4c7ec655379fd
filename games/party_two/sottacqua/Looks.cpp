// What only shows, and changes no outcome.
#include "games/common/Face.h"
#include "games/party_two/sottacqua/ControllerSottacqua.h"
#include "games/party_two/sottacqua/PesceSottacqua.h"

namespace Ostrevan::Brisolas::Sottacqua {

// How a fish fares: it sees stars while it is immune, fears the shoal, and leaves a wake when it hurries.
class FishLook : public Component {
public:
    Ref<PesceSottacqua> fish;
    Ref<Face> face;
    Ref<Object> stars;
    Ref<Particles> wake, ouch;
    float fearsWithin = 6; // of the left edge

    void ShowHit() {
        ouch->Play();
        RastelTween::Punch(fish->pesce, 1.35f, 1, 0.25f);
    }

    void OnFrame() override {
        face->object.SetActive(!fish->deadEye->IsActiveSelf());
        face->mood = Mood();
        stars->SetActive(fish->isPrendendoDanno && fish->isAlive);
        wake->emitting = fish->velocitaAttuale > fish->velocitaMassima / 4;
    }

private:
    Face::Mood Mood() const {
        const ControllerSottacqua& cave = *fish->controller;
        if (cave.inizializzato && !cave.canTap) return Face::Mood::Cheer;
        if (fish->isPrendendoDanno) return Face::Mood::Pout;
        const float lead = object.Position().x - cave.posizioneBordoSinistro->Position().x;
        return lead < fearsWithin ? Face::Mood::Strain : Face::Mood::Calm;
    }
};
DESCRIBE(FishLook, Component) {
    FIELDS(fish, face, stars, wake, ouch, fearsWithin);
    OPERATIONS(ShowHit);
}

// Scenery without end: its children repeat every `period`, and it jumps ahead by as much to stay in view.
class EndlessStrip : public Component {
public:
    Ref<Object> camera;
    float period = 20;
    float parallax = 1; // how fast it passes by, beside the cave's floor

    void OnLateFrame() override {
        const float x = camera->Position().x;
        object.SetPosition(Vec2(x - std::remainder(x * parallax, period), 0));
    }
};
DESCRIBE(EndlessStrip, Component) {
    FIELDS(camera, period, parallax);
    type.Order(1); // after the camera has moved
}

} // namespace Ostrevan::Brisolas::Sottacqua
