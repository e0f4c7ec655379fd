/*
 * Works out a top's looks from the state of the match. Each frame the mood, the rival it watches
 * and the tilt of the cap are derived afresh, while Clash, Fall, Win and Return are single
 * reactions for others to call. Fall and Return belong together: one raises the drag and hides the
 * shadow, the other undoes both with the drag noted at the start.
 */
#include "games/party_two/beyblade/TopLook.h"

#include "games/common/SeatAngle.h"
#include "games/party_two/beyblade/ControllerBeyBlade.h"

namespace Ostrevan::Brisolas::Beyblade {

DESCRIBE(TopLook, Component) {
    FIELDS(top, face, figure, cap, shadow, rimMark, sparks, wave, stars, halo, texts, shaker, fallSound,
           winSound, scaredFrom, fallingDrag);
}

void TopLook::OnStarted() {
    drag_ = top->object.Get<Body3D>()->drag;
    cap->SetLocalEuler({0, 0, ReadingAngle(top->player)});
}

void TopLook::OnFrame() {
    face->mood = Mood();
    face->target = NearestRival();
    const Vec3 lean = top->morto ? Vec2() : push_ * 0.09f;
    cap->SetLocalPosition(Lerp(cap->LocalPosition(), lean, Smoothing(14, TheWorld().clock.delta)));
}

Face::Mood TopLook::Mood() const {
    // Being out comes first, so a fallen top pouts even when the turn is completed.
    if (top->morto) return Face::Mood::Pout;
    if (top->controller->completedTurn) return Face::Mood::Cheer;
    return object.Position().Length() > scaredFrom ? Face::Mood::Strain : Face::Mood::Calm;
}

// Null when nobody else is alive.
Object* TopLook::NearestRival() const {
    const auto away = [this](const Object* other) { return Distance(other->Position(), object.Position()); };
    Object* nearest = nullptr;
    for (const Player player : top->controller->playersAlive) {
        if (PlayerMethods::Normalize(player) == PlayerMethods::Normalize(top->player)) continue;
        Object* const rival = &top->controller->playersBeyblade.at(player)->object;
        if (!nearest || away(rival) < away(nearest)) nearest = rival;
    }
    return nearest;
}

// All effects scale with the speed of impact: at 3 of 6 the hardness is 0.5, which gives a punch
// of 1.14, 8 sparks and a shake of 0.2.
void TopLook::Clash(const Contact3D& contact) {
    const float hardness = InverseLerp(0, 6, contact.velocity.Length());
    RastelTween::Punch(figure, Lerp(1.08f, 1.2f, hardness), 1, 0.15f);
    sparks->At(contact.point).Emit(int(Lerp(4, 12, hardness)));
    wave->Emit(1);
    shaker->OneShot(0.4f * hardness, 0.12f);
}

void TopLook::Fall() {
    // One that only crept over the rim must clear it too, or it would shrink on the table.
    Body3D& body = *top->myBody;
    // With the old speed cut to 1, even a top that was moving straight inwards leaves outwards at
    // 0.6 or more.
    body.velocity = ClampLength(body.velocity, 1) + object.Position().Normalized() * 1.6f;
    body.drag = fallingDrag;
    shadow->SetActive(false);
    rimMark->SetLocalRotation(Quat::UpAlong({object.Position().x, object.Position().z}));
    rimMark->SetActive(true);
    AudioManagerExtensionMethod::Play(fallSound);
}

void TopLook::Win() {
    stars->Play();
    // In the middle, which the winner leaves for its home, so that its face stays in sight.
    texts->Show("+1", top->player, top->initialPosition * -0.15f);
    AudioManagerExtensionMethod::Play(winSound);
}

void TopLook::Return() {
    top->myBody->drag = drag_;
    shadow->SetActive(true);
    halo->Restart();
    RastelTween::Punch(figure, 1.3f, 1, 0.35f);
}

} // namespace Ostrevan::Brisolas::Beyblade
