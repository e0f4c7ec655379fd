#include "games/common/FloatingTexts.h"
#include "games/common/Jelly.h"
#include "games/party_one/happy_birds/Bird.h"
#include "games/party_one/happy_birds/Collectible.h"

namespace Ostrevan::Brisolas::HappyBirds {

// Acts out what happens to the bird above it, and changes no outcome: it noses up and down, eyes the nearest
// candy, squashes against walls and reels when it is knocked out.
class BirdLook : public Component {
public:
    Ref<Bird> bird;
    Ref<Jelly> jelly;
    Ref<Object> pupils;
    Ref<FloatingTexts> texts;
    Ref<Shaker> shaker;
    SoundRef rejoinSound, tasteSound;

    void OnStarted() override { facing_ = bird->object.LocalScale().x; }

    void OnFrame() override {
        React();
        Pose();
        EyeCandy();
    }

private:
    void React() {
        const float facing = bird->object.LocalScale().x;
        if (std::exchange(facing_, facing) != facing && !bird->isDead) jelly->Hit({1, 0}, -0.3f);

        const bool isHopping = bird->jumpingBird->IsActiveSelf();
        if (!std::exchange(wasHopping_, isHopping) && isHopping) jelly->Hit({0, 1}, 0.16f);

        if (std::exchange(wasDead_, bird->isDead) != bird->isDead) {
            jelly->Hit({0, 1}, -0.3f);
            if (bird->isDead)
                shaker->OneShot(1, 0.18f);
            else
                AudioManagerExtensionMethod::Play(rejoinSound);
        }
        // A sweet that decides the match brings the others near it nothing.
        const long long points = bird->GetController().GetPunteggioGiocatore(bird->color);
        if (std::exchange(points_, points) == points) return;
        texts->Show("+1", bird->color, bird->GetPosition() + Vec3(0, 0.75f * GravitySign(bird->color), 0));
        // Higher with each candy, up to the last one.
        const float part = float(points_) / float(bird->GetController().punteggioPerVincere);
        AudioManagerExtensionMethod::Play(tasteSound, {.pitch = 0.8f + 0.6f * part});
    }

    void Pose() {
        const float delta = TheWorld().clock.delta;
        time_ += delta;
        const bool hovers = !bird->GetController().canTap;
        const float climb = bird->body->velocity.y * GravitySign(bird->color);
        const float tilt = bird->isDead ? 22 * std::sin(11 * time_)
                           : hovers     ? 0
                                        : std::clamp(6 * climb, -40.0f, 22.0f);
        tilt_ = Lerp(tilt_, tilt, Smoothing(18, delta));
        // The jelly stands upright on the screen, also in a bird that is upside down.
        object.SetLocalEuler({0, 0, tilt_ + (GravitySign(bird->color) > 0 ? 0 : 180)});
        object.SetLocalPosition({0, hovers ? 0.05f * std::sin(6 * time_) : 0});
    }

    void EyeCandy() {
        Vec2 nearest(100, 0);
        for (const Ref<Collectible>& item : bird->GetController().items)
            if (const Vec2 way = object.PointToLocal(item->Place()).xy(); way.Length() < nearest.Length())
                nearest = way;
        pupils->SetLocalPosition(Lerp(pupils->LocalPosition().xy(), nearest.Normalized() * 0.025f,
                                      Smoothing(13, TheWorld().clock.delta)));
    }

    float time_ = 0, tilt_ = 0, facing_ = 0;
    bool wasHopping_ = false, wasDead_ = false;
    long long points_ = 0;
};

DESCRIBE(BirdLook, Component) { FIELDS(bird, jelly, pupils, texts, shaker, rejoinSound, tasteSound); }

} // namespace Ostrevan::Brisolas::HappyBirds
