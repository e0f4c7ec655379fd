#include "games/common/Face.h"
#include "games/party_one/snake/Snake.h"
#include "games/party_one/snake/SnakeSkin.h"

namespace Ostrevan::Brisolas::Snake {

// All that is seen of a snake and changes nothing. The rules move it in physics steps; its pictures glide
// between the last two.
class SnakeLook : public Component {
public:
    Ref<Snake> snake;
    Ref<SnakeSkin> skin;
    Ref<Face> face;
    Ref<Object> features; // on the head; they shrink as it fades
    Ref<Object> gaze;     // what the face looks at
    Ref<Object> marker;   // shows the start during the countdown
    Ref<Particles> track, stars;
    Ref<Shaker> shaker;

    void OnStarted() override {
        snake->snakeHead->OnCollidedWithSnakeHead.Add([this](HeadContact<SnakeHead>) { Crash(); });
        snake->snakeHead->OnCollidedWithSnakeBody.Add([this](HeadContact<SnakeBody>) { Crash(); });
        face->SetTime(0.7f * float(snake->giocatore));
        marker->SetRotation(Quat::UpAlong(snake->InitialHeading()));
    }

    void OnPhysicsStep() override {
        steppedAt_ = TheWorld().clock.now;
        before_.assign(1, snake->object.Position().xy());
        for (const Ref<Object>& piece : snake->listaPezziAggiunti) before_.push_back(piece->Position().xy());
        if (snake->canUpdateMovement && ++steps_ % 4 == 0) track->Emit(1);
    }

    void OnLateFrame() override {
        marker->SetActive(!snake->controller->inizializzato);
        marker->SetPosition(snake->controller->StartOf(*snake)); // which moves with the edges of the screen
        PlaceChain();
        ShowFace();
    }

private:
    void Crash() {
        stars->Play();
        shaker->OneShot(1, 0.25f);
        RastelTween::Punch(snake->testa->object, 1.35f, 1, 0.25f, CurvaAnimazione::Pulse());
    }

    Vec2 Glided(std::size_t index, const Object& part) const {
        const Vec2 now = part.Position().xy();
        if (index >= before_.size() || Distance(before_[index], now) > 1) return now; // new, or it jumped
        const Clock& clock = TheWorld().clock;
        return Lerp(before_[index], now, Clamp01(float(clock.now - steppedAt_) / clock.physicsStep));
    }

    void PlaceChain() {
        skin->field = snake->controller->WrapArea();
        skin->chain.assign(1, snake->testa);
        Vec2 ahead = Glided(0, snake->object);
        snake->testa->object.SetPosition(ahead);
        for (const Ref<Object>& piece : snake->listaPezziAggiunti) {
            Vec2 place = Glided(skin->chain.size(), *piece);
            const Vec2 way = WayAround(skin->field, place, ahead);
            // At the start the first segment waits and then jumps; its picture is drawn along instead.
            if (piece == snake->listaPezziAggiunti.front()) place += way - ClampLength(way, Spacing(*piece));
            SpriteRenderer& sprite = SpriteOf(*piece);
            sprite.object.SetPosition(place);
            sprite.object.SetLocalScale(std::min(way.Length(), 1.0f));
            if (way != Vec2()) sprite.object.SetRotation(Quat::UpAlong(way));
            skin->chain.push_back(sprite);
            ahead = place;
        }
    }

    float Spacing(Object& piece) const {
        return snake->modificatoreVelocita * TheWorld().clock.physicsStep *
               float(FollowerOf(piece).frameDiDistacco + 1);
    }

    void ShowFace() {
        using enum Face::Mood;
        const ControllerSnake& match = *snake->controller;
        const bool isGlad = match.vinto()
                                ? match.GetPunteggioGiocatore(snake->giocatore) == match.punteggioPerVincere
                                : match.IsAlive(*snake);
        face->mood = snake->canUpdateMovement ? Calm : isGlad ? Cheer : Pout;
        features->SetLocalScale(snake->testa->color.a);
        const Vec2 way = snake->direzione == Vec2() ? snake->object.Up().xy() : snake->direzione;
        gaze->SetPosition(snake->object.Position().xy() + way * 10);
    }

    std::vector<Vec2> before_; // the head and the segments, before the last step
    double steppedAt_ = 0;
    int steps_ = 0;
};

DESCRIBE(SnakeLook, Component) {
    type.Order(-1); // it notes where everything is before the step moves it
    FIELDS(snake, skin, face, features, gaze, marker, track, stars, shaker);
}

} // namespace Ostrevan::Brisolas::Snake
