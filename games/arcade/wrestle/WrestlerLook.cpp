// How a wrestler takes it: the face, the shadow, dust under a jump, stars and the point. It decides nothing.
#include "games/arcade/wrestle/WrestleController.h"
#include "games/arcade/wrestle/WrestleRotator.h"
#include "games/common/FloatingTexts.h"

namespace Ostrevan::Brisolas::Wrestle {

// Finds its wrestler on enabling, reacts to the jump and the head hit as they happen, and reads
// the rest from the wrestler in each late frame.
class WrestlerLook : public Subscriber {
public:
    Ref<Face> face;
    Ref<Object> shadow, dizzy;
    Ref<Particles> dust;

    void OnEnabled() override {
        // An enabled wrestler must be on or above this object by now, as the result is used at
        // once.
        wrestler_ = WrestlerEntity::Above(object);
        muscle_ = wrestler_->body->Get<WrestleRotator>();
        Subscribe(wrestler_->myLeg->OnJump, [this](float) { dust->Play(); });
        Subscribe(*WrestlerHead::OnHeadHit, {this, &WrestlerLook::OnHeadHit});
    }

    void OnLateFrame() override {
        // Once the round has ended the mood is left alone, so that the pout or cheer from
        // OnHeadHit stays.
        if (!wrestler_->myHead->isRoundEnded)
            face->mood = muscle_->isPressed      ? Face::Mood::Strain
                         : muscle_->IsFlipping() ? Face::Mood::Eager
                                                 : Face::Mood::Calm;
        const Vec3 hip = wrestler_->body->Position();
        shadow->SetPosition({hip.x, 0});
        // The shadow shrinks as the hip rises: 1.2 at height 0, 0.85 at 2.5 and 0.5 at 5.
        shadow->SetLocalScale(Lerp(1.2f, 0.5f, InverseLerp(0, 5, hip.y)));
    }

private:
    void OnHeadHit(Player loser) {
        const Player losingSide = PlayerMethods::Normalize(loser);
        // Sides are compared, not seats, so each seat that normalizes to the loser's side pouts.
        const bool hasLost = PlayerMethods::Normalize(wrestler_->myPlayer) == losingSide;
        face->mood = hasLost ? Face::Mood::Pout : Face::Mood::Cheer;
        // Here the seat itself is compared: only the wrestler whose head was hit sees stars.
        dizzy->SetActive(loser == wrestler_->myPlayer);
        // Lets just the seat that stands for the winning side go on, so a second winner does not
        // show the point again.
        if (wrestler_->myPlayer != PlayerMethods::Invert(losingSide)) return;
        // On the winner's side of the view, clear of the fall.
        const Vec2 beside = {wrestler_->isLookingLeft ? 1.8f : -1.8f, 1.8f};
        TheWorld().Find<FloatingTexts>()->Show("+1", wrestler_->myPlayer,
                                               Camera::Main()->object.Position().xy() + beside);
    }

    Ref<WrestlerEntity> wrestler_;
    Ref<WrestleRotator> muscle_;
};

DESCRIBE(WrestlerLook, Subscriber) { FIELDS(face, shadow, dizzy, dust); }

} // namespace Ostrevan::Brisolas::Wrestle
