/*
 * Shows what happens in a lane. Dress ties the look to its lane and must come first, as most of
 * the rest reads lane_. The lane and its bird then call the Show methods, several of which set a
 * mood for a time through Feel. OnLateFrame lets that time run out, falls back to RestingMood, and
 * updates the arrow and the sky from the camera.
 */
#include "games/arcade/stack_jump/LaneLook.h"

#include "frames/seats/SeatLook.h"
#include "games/arcade/stack_jump/ControllerStackJump.h"
#include "games/common/VisibleRect.h"
#include "runtime/draw/Drawing.h"

namespace Ostrevan::Brisolas::CakeTower {

DESCRIBE(LaneLook, Component) {
    FIELDS(jelly, figure, body, face, feathers, crumbs, texts, arrow, sky, skyProps, landSound, missSound,
           returnSound, skyFollows, skyRepeatsAfter);
    NOT_EMPTY(flavours);
}

static constexpr Vec2 UPWARDS{0, 1};

void LaneLook::Dress(StackJump& lane) {
    lane_ = lane;
    const SeatLook& seat = SeatLook::Of(lane.player);
    body->picture = drawing->pictures.Find("stack_jump/bird_" + seat.name);
    // Includes parts that are switched off at this moment, which would otherwise show up later in
    // the wrong colour.
    for (SpriteRenderer* part : figure->AllInChildren<SpriteRenderer>(Include::Inactive))
        if (part->object.name == "Wing") part->color = seat.tone.edge;
    feathers->startColor = seat.tone.face;
    // Gives each seat's face a different time: a seat with the value 2 gets 1.4.
    face->SetTime(0.7f * float(lane.player));
}

void LaneLook::Serve(BrickStackJump& brick) {
    // With three flavours the fourth layer takes the first again. NOT_EMPTY keeps the divisor from
    // being 0. The halves of a double count as two layers.
    brick.object.GetInChildren<SpriteRenderer>()->picture = flavours[served_++ % flavours.size()];
    face->target = brick.object;
}

void LaneLook::ShowJump() {
    jelly->Hit(UPWARDS, 0.3f);
    Feel(Face::Mood::Eager, 0.5f);
}

void LaneLook::ShowTouchdown() {
    jelly->Hit(UPWARDS, -0.35f);
    AudioManagerExtensionMethod::Play(landSound, {.randomPitch = 0.1f});
}

void LaneLook::ShowScore(BrickStackJump& brick) {
    Feel(Face::Mood::Cheer, 0.5f);
    face->target = {};
    RastelTween::Punch(brick.object.Child(0), 1.12f, 1, 0.25f, CurvaAnimazione::Pulse());
    // Matches ScoreLanding, which scores both halves when the bird lands on the upper one.
    texts->Show(brick.isDoubleBrick ? "+2" : "+1", lane_->player, figure->Position() + Vec3(0, 1.15f, 0));
}

// The bird goes on looking at the layer that sticks out.
void LaneLook::ShowMiss(BrickStackJump& brick) {
    Feel(Face::Mood::Pout, 0.9f);
    crumbs->At(brick.object.Position()).Play();
    AudioManagerExtensionMethod::Play(missSound);
}

void LaneLook::ShowKnock(float side) {
    Feel(Face::Mood::Strain, lane_->respawnTime);
    feathers->Play();
    // Two full turns, so the figure ends upright. They last as long as the wait for Respawn, and
    // so does the strained mood.
    RastelTween::Valore(figure, 0, side * -720, lane_->respawnTime)->SetOnUpdate([this](float angle) {
        figure->SetLocalEuler({0, 0, angle});
    });
}

void LaneLook::ShowReturn() {
    Feel(Face::Mood::Pout, 1);
    AudioManagerExtensionMethod::Play(returnSound);
}

void LaneLook::Feel(Face::Mood mood, float seconds) {
    face->mood = mood;
    moodLeft_ = seconds;
}

Face::Mood LaneLook::RestingMood() const {
    const ControllerStackJump& game = *lane_->stackJumpController;
    if (!game.gameWon()) return Face::Mood::Calm;
    return game.GetPlayerScore(lane_->player) >= game.scoreToWin ? Face::Mood::Cheer : Face::Mood::Pout;
}

void LaneLook::OnLateFrame() {
    if (!lane_) return;
    moodLeft_ -= TheWorld().clock.delta;
    // Set anew in each frame once the time is up, so the end of the game shows as soon as the last
    // mood is over.
    if (moodLeft_ <= 0) face->mood = RestingMood();
    PointAtComingBrick();
    MoveSky();
}

// A narrow view shows a brick later than a wide one; the arrow tells of it at the same moment in both.
void LaneLook::PointAtComingBrick() {
    const Ref<BrickStackJump>& brick = lane_->lastBrick;
    const Rect view = VisibleRect(*lane_->gameCamera);
    const float x = brick ? brick->object.Position().x - view.Center().x : 0;
    // True only while the whole brick is out of view: with a view 8 wide and a brick 4 wide, from
    // more than 6 off the centre. Without a brick x is 0, which hides the arrow.
    const bool isComing = std::abs(x) > (view.size.x + lane_->brickSize.x) / 2;
    arrow->SetActive(isComing);
    if (!isComing) return;
    const float side = std::copysign(1.f, x);
    arrow->SetPosition({view.Center().x + side * view.size.x / 2, brick->object.Position().y, 0});
    arrow->SetLocalScale({side, 1, 1});
}

void LaneLook::MoveSky() {
    const float height = lane_->gameCamera->object.LocalPosition().y;
    sky->SetLocalPosition({0, height * skyFollows, 0});
    // The camera's height as seen from the sky, less half a repeat. At height 10, with a share of
    // 0.5 and a repeat of 20, props below -5 move up by 20.
    const float lowest = height * (1 - skyFollows) - skyRepeatsAfter / 2;
    for (Object& prop : skyProps->Children())
        if (prop.LocalPosition().y < lowest)
            prop.SetLocalPosition(prop.LocalPosition() + Vec3(0, skyRepeatsAfter, 0));
}

} // namespace Ostrevan::Brisolas::CakeTower
