// What shows how penguins and fish are doing, and changes no outcome.
#include "games/common/Face.h"
#include "games/common/FloatingTexts.h"
#include "games/common/Jelly.h"
#include "games/common/SeatAngle.h"
#include "games/party_two/pinguini/Pinguino.h"

namespace Ostrevan::Brisolas::Pinguini {

class PenguinLook : public Component {
public:
    Ref<Pinguino> penguin;
    Ref<Face> face;
    Ref<Jelly> jelly;
    Ref<Object> aim;         // where a slide would go
    Ref<Object> diver;       // its shape under the ice, on the way from the hole to the shore
    Ref<ShapeRenderer> home; // a ring at the start, which fills until the penguin may go
    Ref<Particles> spray, splash, sweat;
    Ref<BoxCollider> ice;
    Ref<FloatingTexts> texts;
    Ref<Shaker> shaker;
    float trailWidth = 1;

    void OnStarted() override {
        face->SetTime(0.7f * float(penguin->giocatore));
        penguin->onEaten.Add({this, &PenguinLook::ShowMeal});
        penguin->onBounced.Add({this, &PenguinLook::ShowBounce});
    }

    void OnLateFrame() override {
        const bool isMoving = penguin->canTap && !penguin->isFermo;
        joy_ -= TheWorld().clock.delta;
        face->mood = Mood();
        face->target = Interest();
        aim->SetActive(isMoving && penguin->IsModalitaCamminata() && penguin->joystick &&
                       penguin->joystick->isPremuto);
        spray->emitting = isMoving && penguin->IsModalitaScivolata();
        sweat->emitting = penguin->isCadendo;
        penguin->scia->width = trailWidth * penguin->pernoScia->LocalScale().y;
        ShowReturn();
        ShowDive();
    }

private:
    Face::Mood Mood() const {
        const ControllerPinguini& game = *penguin->controller;
        if (game.vinto())
            return game.GetPunteggioGiocatore(penguin->giocatore) >= game.maxPoints ? Face::Mood::Cheer
                                                                                    : Face::Mood::Pout;
        if (penguin->isCadendo) return Face::Mood::Strain;
        if (penguin->isRinascendo) return Face::Mood::Pout;
        if (joy_ > 0) return Face::Mood::Cheer;
        return penguin->IsModalitaScivolata() && !penguin->isFermo ? Face::Mood::Eager : Face::Mood::Calm;
    }

    Object* Interest() const {
        PescePinguni* fish = penguin->controller->PrendiPesceEdibilePiuVicino(object.Position());
        return fish ? &fish->object : &penguin->controller->object;
    }

    void ShowReturn() {
        away_ = penguin->isRinascendo ? away_ + TheWorld().clock.delta : 0;
        home->object.SetActive(penguin->isRinascendo || !penguin->controller->inizializzato);
        home->object.SetPosition(penguin->posizionePartenza);
        home->amount = penguin->isRinascendo ? away_ / (Pinguino::secondsAway + Pinguino::secondsHome) : 1;
    }

    // The way back leads under the seat's thumb. So it is shown as a dive from the hole to the shore, and the
    // penguin stays hidden until it is there.
    void ShowDive() {
        constexpr float secondsUnder = 3.3f, secondsToSurface = 0.15f;
        const Vec2 here = object.Position().xy();
        const bool isUnder = penguin->isRinascendo && !ice->Contains(here);
        if (diver->IsActive() && !isUnder) splash->Play();
        diver->SetActive(isUnder);
        surfaced_ = isUnder ? 0 : MoveTowards(surfaced_, 1.0f, TheWorld().clock.delta / secondsToSurface);
        penguin->pernoRotazione->SetLocalScale(surfaced_);
        penguin->ombra->SetLocalScale(surfaced_);
        if (!isUnder) return;

        const Vec2 hole = penguin->controller->object.Position().xy();
        const Vec2 shore(here.x, std::copysign(ice->object.PointToWorld(ice->size / 2).y, here.y));
        diver->SetPosition(Lerp(hole, shore, Clamp01(away_ / secondsUnder)));
        diver->SetRotation(Quat::UpAlong(hole - shore));
    }

    void ShowMeal(Vec3 place) {
        joy_ = 0.5f;
        jelly->Hit(penguin->pernoRotazione->Right().xy(), 0.25f);
        // Beyond the fish as its seat sees it, clear of the face.
        const Player seat = GiocatoreMethods::ToPlayer(penguin->giocatore);
        texts->Show("+1", seat, place.xy() + Rotated(Vec2(0, 2), SeatAngle(seat)));
    }

    void ShowBounce(Vec2 normal) {
        const float force = Clamp01(penguin->velocitaIstantanea / penguin->velocitaMassimaScivolata);
        jelly->Hit(normal, -0.3f * force);
        shaker->OneShot(force, 0.15f);
        spray->Emit(int(12 * force));
    }

    float joy_ = 0;      // seconds left
    float away_ = 0;     // seconds since the return began
    float surfaced_ = 1; // 0 under water
};

DESCRIBE(PenguinLook, Component) {
    FIELDS(penguin, face, jelly, aim, diver, home, spray, splash, sweat, ice, texts, shaker, trailWidth);
}

// Keeps the shadow on the ice, and marks where the fish will land and where it lies.
class FishLook : public Component {
public:
    Ref<PescePinguni> fish;
    Ref<Object> mark, puddle;
    Ref<Particles> drops;
    SoundRef landing;

    void OnLateFrame() override {
        fish->ombra->SetPosition(object.Position() + Vec3(0.25f, -0.1f, 0));
        mark->SetActive(fish->isLanciando);
        mark->SetPosition(fish->destination);
        puddle->SetActive(!fish->isLanciando);
        if (std::exchange(wasFlying_, fish->isLanciando) && !fish->isLanciando) {
            drops->Play();
            AudioManagerExtensionMethod::Play(landing, {.randomPitch = 0.1f});
        }
    }

private:
    bool wasFlying_ = false;
};

DESCRIBE(FishLook, Component) { FIELDS(fish, mark, puddle, drops, landing); }

} // namespace Ostrevan::Brisolas::Pinguini
