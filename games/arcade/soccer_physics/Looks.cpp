// What changes no outcome: faces, dust, shadows, the sky and the words after a point.
#include "frames/seats/SeatLook.h"
#include "framework/text/StringaTradotta.h"
#include "games/arcade/soccer_physics/SoccerPhysicsBall.h"
#include "games/arcade/soccer_physics/SoccerPhysicsEntity.h"
#include "games/common/Face.h"
#include "games/common/Jelly.h"
#include "games/common/VisibleRect.h"
#include "runtime/draw/Drawing.h"
#include "runtime/draw/Texture.h"

namespace Ostrevan::Brisolas::SoccerPhysics {

// Keeps a shadow on the ground below something, the smaller the higher that is.
class GroundShadow : public Component {
public:
    Ref<Object> caster;
    float height = 0; // of the point on it that counts

    void OnLateFrame() override {
        const Vec3 above = caster->PointToWorld({0, height, 0});
        object.SetPosition(Vec2(above.x, -0.02f));
        object.SetRotation({});
        object.SetLocalScale(Lerp(1.0f, 0.45f, InverseLerp(0.5f, 4, above.y)));
    }
};
DESCRIBE(GroundShadow, Component) { FIELDS(caster, height); }

// A kicker wears the head of its seat's character, watches the ball and shows how the point went.
class KickerLook : public Component {
public:
    Ref<SpriteRenderer> head;
    std::map<Player, PictureRef> heads;
    Ref<Face> face;
    Ref<Jelly> jelly; // keeps what is in it upright, so the head is turned with the body here
    Ref<Particles> dust;

    void ShowJump() {
        dust->Emit(6);
        jelly->Hit({0, 1}, 0.16f);
    }

    void OnCreated() override { kicker_ = object.Get<SoccerPhysicsEntity>(); }
    void OnStarted() override { face->SetTime(object.Position().x + 10); }

    void OnLateFrame() override {
        const SoccerPhysicsController& game = **SoccerPhysicsController::instance;
        head->picture = heads.at(kicker_->myPlayer);
        head->object.SetLocalRotation(object.Rotation());
        face->target = &game.GetBallTransform();
        face->mood = MoodIn(game);
    }

    void OnCollisionBegan(const Contact& contact) override {
        const float speed = std::abs(Dot(contact.velocity, contact.normal));
        if (speed < 2.5f) return;
        if (&contact.own == kicker_->bodyCollider.Get()) jelly->Hit(contact.normal, -0.04f * speed);
        if (contact.Get<SoccerPhysicsFloor>()) dust->Emit(3);
    }

private:
    Face::Mood MoodIn(const SoccerPhysicsController& game) const {
        if (game.scorer) return game.scorer == kicker_->myPlayer ? Face::Mood::Cheer : Face::Mood::Pout;
        if (object.Up().y < 0.5f) return Face::Mood::Pout;
        return kicker_->isGrounded ? Face::Mood::Calm : Face::Mood::Strain;
    }

    Ref<SoccerPhysicsEntity> kicker_;
};
DESCRIBE(KickerLook, Component) {
    FIELDS(head, face, jelly, dust);
    NOT_EMPTY(heads);
    OPERATIONS(ShowJump);
}

// The ball squashes where it hits, and a hard kick flashes.
class BallLook : public Component {
public:
    Ref<Jelly> jelly;
    Ref<Object> skin; // turns with the ball, under a shine that doesn't

    void OnLateFrame() override { skin->SetLocalRotation(object.Rotation()); }

    void OnCollisionBegan(const Contact& contact) override {
        const float speed = std::abs(Dot(contact.velocity, contact.normal));
        jelly->Hit(contact.normal, -0.03f * speed);
        const bool isKick = contact.otherBody && object.Get<SoccerPhysicsBall>()->nextToFoot;
        if (isKick || (speed > 4 && !contact.Get<SoccerPhysicsFloor>()))
            VFXManager::Instance()->EsplosioneFrontView(isKick ? TipoImpatto::Radiale
                                                               : TipoImpatto::RadialePiccolo,
                                                        contact.point, Palette::White.face, 0.7f, 40);
    }
};
DESCRIBE(BallLook, Component) { FIELDS(jelly, skin); }

// All that belongs to the place as a whole.
class PitchLook : public Component {
public:
    Ref<Camera> camera;
    float skyHeight = 4; // at the view's upper edge, as long as it sees
    Vec2 ground{1, 3};   // no less and no more of the ground than this
    Ref<SpriteRenderer> place;
    std::map<SoccerPhysicsMode, PictureRef> places; // large, so only the one that shows is kept
    std::map<SoccerPhysicsMode, Color> skies;
    Ref<Shaker> shaker;
    Ref<Object> highBallMark; // at the top edge while the ball is above it
    Ref<ShapeRenderer> sign;
    Ref<TextRenderer> signWords;
    StringaTradotta goalText, nobodysGoalText, outText;

    void ShowGoal() {
        const std::optional<Player> scorer = (*SoccerPhysicsController::instance)->scorer;
        shaker->OneShot(1, 0.15f);
        if (!scorer) return Announce(nobodysGoalText, Palette::White, Palette::Ink);
        Announce(goalText, SeatLook::Of(*scorer).tone, SeatLook::Of(*scorer).words);
    }
    void ShowOut() { Announce(outText, Palette::White, Palette::Ink); }

    void OnLateFrame() override {
        const SoccerPhysicsController& game = **SoccerPhysicsController::instance;
        ShowPlace(game.CurrentMode());
        const float height = VisibleRect(*camera).size.y,
                    top = std::clamp(skyHeight, height - ground.y, height - ground.x);
        camera->object.SetLocalPosition({0, top - height / 2, camera->object.LocalPosition().z});

        const Vec3 ball = game.GetBallTransform().Position();
        highBallMark->SetActive(ball.y > top + 0.2f);
        highBallMark->SetPosition(Vec2(ball.x, top - 0.25f));

        signAge_ = game.IsPointOver() ? signAge_ + TheWorld().clock.unscaledDelta : 0;
        const float pop = InverseLerp(0, 0.25f, signAge_);
        sign->object.SetActive(game.IsPointOver());
        sign->object.SetLocalScale(pop + 0.5f * std::sin(pop * PI));
    }

private:
    // The one before stays until the next has been read, a few frames into the countdown.
    void ShowPlace(SoccerPhysicsMode mode) {
        const PictureRef& next = places.at(mode);
        if (place->picture == next) return;
        if (place->picture) {
            if (!drawing->pictures.IsReady(*next)) return;
            place->picture->sheet->Rest();
        }
        place->picture = next;
        camera->background = skies.at(mode);
    }

    void Announce(const StringaTradotta& text, Palette::Tone tone, Color words) {
        signWords->text = text.GetStringaTradotta();
        signWords->color = words;
        sign->color = tone.face;
        sign->edge = tone.edge;
        sign->size.x = signWords->LocalBounds().Size().x + 0.8f * sign->size.y;
    }

    float signAge_ = 0; // unscaled seconds
};
DESCRIBE(PitchLook, Component) {
    FIELDS(camera, place, shaker, highBallMark, sign, signWords, skyHeight, ground, goalText, nobodysGoalText,
           outText);
    NOT_EMPTY(places, skies);
    OPERATIONS(ShowGoal, ShowOut);
}

} // namespace Ostrevan::Brisolas::SoccerPhysics
