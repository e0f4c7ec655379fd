// A launcher's one rocket. It leaves the way the wheel points, bends towards the launcher's straight ahead,
// scores with each star that it crosses and blows up at anything else.
#pragma once

#include "games/common/Game.h"
#include "runtime/sound/SoundSource.h"

namespace Ostrevan::Brisolas::Fireworks {

class ControllerFireworks;
class Crew;
class GirandolaRazzi;

class Razzo : public Component {
public:
    // Where a flight leads, from its start in even steps of time.
    using Course = std::array<Vec2, 16>;
    static constexpr float COURSE_STEP = 0.05f;

    float speedFix = 10; // how quickly it straightens
    Ref<ControllerFireworks> controller;
    Ref<GirandolaRazzi> pinwheel;
    Ref<Crew> crew;
    Ref<Object> myTransform, mesh;
    Ref<Particles> particleExplosion, particleFocus;
    std::vector<SoundRef> explosionSounds;
    SoundRef launchSound;
    // No rule reads these.
    Ref<Body> myRigid;
    Ref<BoxCollider> rocketCollider;
    Ref<SpriteRenderer> rocketSprite;
    Ref<SoundSource> hissingSound;

    // ---- From its launcher ----
    Giocatore giocatore = Giocatore::ROSSO;
    float rocketSpeed = 0;
    float maxRocketCurvature = 1; // the aim help's factor on speedFix
    Quat invertedRotation;        // where the aim help leads

    // ---- As it runs ----
    bool inizializzato = false, isLaunched = false, isExploding = false;
    bool bloccato = false;       // it does not move by itself
    bool cheatRocketFix = false; // this flight has the aim help

    void Inizializza(Giocatore owner);
    void SetUpRocket(float speed, float curvatureValue, bool useCurvature);
    void Spawna();
    void Pronto();
    void Parti(bool cheatRocket);
    void SetRocketAngle();
    void Esplodi();

    bool IsFlying() const { return isLaunched && !bloccato; }
    // Of a release after the wheel has turned on by so many degrees.
    Course Foresee(float degrees, bool withAimHelp) const;

    void OnFrame() override;
    void OnTriggerEntered(const Contact& contact) override;

private:
    Quat Steered(Quat rotation, bool withAimHelp, float seconds) const;
    Routine Explode();
};

} // namespace Ostrevan::Brisolas::Fireworks
