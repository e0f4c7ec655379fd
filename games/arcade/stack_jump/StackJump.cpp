/*
 * Plays one lane: stacks the layers, judges the landings and brings a fallen bird back. The bird
 * calls SuccessfulJump or FailedJump on contact. A hit sets isDead, which holds off new layers,
 * scoring and further hits while Respawn carries the bird up, until Revive clears it. Values come
 * from the controller, which must fill them in before Init; points go back to it through
 * ScoreBrick.
 */
#include "games/arcade/stack_jump/StackJump.h"

#include "games/arcade/stack_jump/ControllerStackJump.h"
#include "games/arcade/stack_jump/LaneLook.h"
#include "runtime/drive/Journal.h"

namespace Ostrevan::Brisolas::CakeTower {

DESCRIBE(StackJump, Component) {
    FIELDS(rightBrickPos, leftBrickPos, screenCenter, leftBirdRespawnPos, rightBirdRespawnPos, gameCamera,
           character, touchInput, look, brickSpawnOffset);
    OPERATIONS(Jump, MoveCameraToCharacter);
}

static constexpr int LANE_CHANNEL = 3;

void StackJump::Init() {
    Bird().gameInstace = *this;
    character->gravityScale = fallSpeed;
    gameCamera->background = PlayerMethods::GetBackgroundColor(player);
    look->Dress(*this);
}

void StackJump::SpawnNewBrick(float movementSpeed, bool isRightSide, bool isDoubleBrick) {
    // No layer is added while the bird is off, so lastBrick remains the top that Respawn aims for.
    if (isDead) return;
    Object& copy =
        brick->Copy(&object, (isRightSide ? rightBrickPos : leftBrickPos)->Position() + brickSpawnOffset);
    copy.SetActive(true);
    // Each layer starts one brick height above the one before: with a height of 0.5, the third
    // gets 1 more than the first.
    brickSpawnOffset.y += brickSize.y;

    BrickStackJump& fresh = *copy.Get<BrickStackJump>();
    fresh.speed = movementSpeed;
    if (isDoubleBrick && lastBrick) {
        fresh.isDoubleBrick = true;
        fresh.brickUnder = lastBrick;
        // From here on the upper half drags the lower one along in its OnLateFrame, so the lower
        // one's own slide has to end.
        lastBrick->StopSliding();
        lastBrick->brickAbove = fresh;
    }
    fresh.brickTween = RastelTween::MuoviX(copy, screenCenter->Position().x, movementSpeed);
    lastBrick = fresh;
    look->Serve(fresh);

    // The tower only grows: what has sunk far out of sight must not cost on.
    constexpr std::size_t mostLayers = 24;
    layers_.emplace_back(copy);
    // The 25th layer pushes out the oldest, which brings the count back to 24.
    if (layers_.size() <= mostLayers) return;
    layers_.front()->Destroy();
    layers_.erase(layers_.begin());
}

void StackJump::Jump() {
    if (!stackJumpController->gameWon()) Bird().Jump(jumpPower, jumpSound);
}

void StackJump::SuccessfulJump(BrickStackJump& landedOn) {
    // A bird that the top of a double has knocked off may still brush the lower half, which it has passed.
    if (isDead) return;
    const float x = landedOn.object.Position().x;
    const bool isUnderBird = std::abs(character->object.Position().x - x) < brickSize.x;
    // A brick that isn't under the bird slides on.
    if (isUnderBird) landedOn.StopSliding();
    Bird().SetState(CharacterStackJump::Standing);

    // With a perfectScoreDistance of 0.5, a brick 0.3 off the centre can score, while one 0.8 off
    // is a miss and ends the run of rising pitches.
    if (std::abs(x - CenterX()) >= perfectScoreDistance) {
        scorePitchMiltiplier = 0;
        look->ShowMiss(landedOn);
    } else if (isUnderBird && !landedOn.scoreCalculated) {
        ScoreLanding(landedOn);
    }
    MoveCameraToCharacter(cameraMovementTempo);
    // Set on a miss as well, so a layer is judged once and can't score on a later touch.
    landedOn.scoreCalculated = true;
}

void StackJump::ScoreLanding(BrickStackJump& landedOn) {
    ScoreBrick(landedOn);
    if (landedOn.isDoubleBrick) ScoreBrick(*landedOn.brickUnder);
    // Puts the layer exactly on the centre line. For a double, the lower half follows in
    // OnLateFrame.
    landedOn.object.SetPosition(RastelFramework::ModificaX(landedOn.object.Position(), CenterX()));

    // After a miss has set the multiplier to 0, a ratio of 0.05 gives pitches of 1.05, 1.15 and
    // 1.25 for the next three landings.
    const float pitch = 1 + scorepitchIncreaseRatio * float(scorePitchMiltiplier + 1);
    scorePitchMiltiplier += 2;
    AudioManagerExtensionMethod::Play(scoreSound, {.pitch = pitch, .channel = LANE_CHANNEL});
    Bird().PlayLandingEffect();
    look->ShowScore(landedOn);
}

void StackJump::ScoreBrick(BrickStackJump& scored) {
    scored.scoreCalculated = true;
    // Must be set before the effect plays, since the effect takes its colour from here.
    scored.successColor = PlayerMethods::GetColor(player);
    scored.PlayPerfectBrickEffect();
    stackJumpController->Score(player);
}

void StackJump::FailedJump(BrickStackJump& hitBy) {
    if (isDead) return;
    isDead = true;
    journal->Note("knocked_off");
    Bird().SetState(CharacterStackJump::Hit);
    AudioManagerExtensionMethod::Play(deathSound, {.channel = LANE_CHANNEL});

    const Vec2 away = (character->object.Position() - hitBy.object.Position()).xy();
    // Lets the bird fly off and tumble; Revive locks x and rotation again.
    character->freezeX = character->freezeY = character->freezeRotation = false;
    // A bird exactly to the right of the brick gets a push of (400, 100).
    character->Push(Vec2(0, 100) + away.Normalized() * 400);
    const float side = away.x >= 0 ? 1 : -1;
    RastelTween::RuotaZ(character->object, side * 15, 0.5f);
    RastelTween::DelayedCall(object, [this, side] { Respawn(side); }, respawnTime);

    // The brick that hit the bird earns nothing afterwards, nor does the half above it.
    hitBy.scoreCalculated = true;
    if (hitBy.brickAbove) hitBy.brickAbove->scoreCalculated = true;
    look->ShowKnock(side);
}

void StackJump::Respawn(float side) {
    Object& bird = character->object;
    // Forced, because SetState would refuse to leave Hit.
    Bird().SetStateForced(CharacterStackJump::Jumping);
    character->Stop();
    // Kinematic, so that gravity and contacts don't work against the tweens.
    character->kind = BodyKind::Kinematic;
    bird.SetPosition((side > 0 ? rightBirdRespawnPos : leftBirdRespawnPos)->Position());

    // With a brick height of 0.5, the perch is 0.65 above the centre of the last layer. The x is
    // replaced by the lane's centre, even if that layer is still sliding.
    const Vec3 perch = RastelFramework::ModificaX(lastBrick->object.Position() + brickSize * 1.3f, CenterX());
    RastelTween::Muovi(bird, perch, 1)->SetCurvaAnimazione(TipoCurvaAnimazione::Logaritmica);
    // Lasts 1 second like the move above, and its end revives the bird. If the two differed, the
    // bird could come alive on the way.
    RastelTween::RuotaZ(bird, 0, 1)
        ->SetCurvaAnimazione(TipoCurvaAnimazione::Logaritmica)
        ->SetOnComplete({this, &StackJump::Revive});
    look->ShowReturn();
}

void StackJump::Revive() {
    isDead = false;
    character->kind = BodyKind::Dynamic;
    character->Stop();
    character->freezeX = character->freezeRotation = true;
    Bird().SetState(CharacterStackJump::Standing);
    MoveCameraToCharacter(cameraMovementTempo);
}

void StackJump::MoveCameraToCharacter(float tempo) {
    RastelTween::MuoviY(gameCamera->object, character->object.Position().y, tempo);
}

// It sees the brick coming, and then jumps or dreams on for a moment.
void StackJump::PlayCpu() {
    if (!lastBrick) return;
    cpuSpamTimeLeft -= TheWorld().clock.delta;
    // With distances of 1 and 3, a slide of 0.5 seconds gives a reach of 2. Slides longer than a
    // second count as one second.
    const float reach = Lerp(cpuJumpDistance.x, cpuJumpDistance.y, std::clamp(lastBrick->speed, 0.f, 1.f));
    if (lastBrick->DistanceFromEnds(character->object.Position().xy()) >= reach) return;
    if (lastBrick->isBrickPassed || cpuSpamTimeLeft > 0 || isDead) return;

    const float strength = std::clamp(stackJumpController->difficultyCalculated(), 0.f, 1.f);
    // With difficulty from 0.5 to 1 and a strength of 0.5, the chance is 75.
    const int chance = int(Lerp(difficulty.x, difficulty.y, strength) * 100);
    if (TheWorld().random.Int(0, 100) < chance) Jump();
    // Set after a refusal too, so the CPU decides once per interval; a fresh draw in each frame
    // would soon make it jump anyway.
    cpuSpamTimeLeft = cpuSpamProtectTime;
}

} // namespace Ostrevan::Brisolas::CakeTower
