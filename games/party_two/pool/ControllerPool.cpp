/*
 * Runs a game of pool as a cycle of aiming, shooting, waiting for the balls to rest and judging.
 * OnDrag, OnKeep and OnRelease aim for a person and AimAndShootForCPU for the computer; both ways
 * lead to PlayerMoveStarted and ShootBilliardWhite. While the balls roll, OnFirstBilliardHit and
 * BilliardInPocket note fouls and scores. OnPhysicsStep notices when all is still and calls
 * PlayerMoveCompleted, which judges the notes, clears them and keeps or passes the turn. Pocketing
 * the black ball ends the game without waiting for that.
 */
#include "games/party_two/pool/ControllerPool.h"

#include "frames/view/ShadowBehaviour.h"
#include "framework/motion/Segui.h"
#include "games/common/FloatingTexts.h"
#include "games/common/PullHint.h"
#include "shared/utils/ThreadUtil.h"

namespace Ostrevan::Brisolas::Pool {

DESCRIBE(ControllerPool, LevelController) {
    FIELDS(layoutFor2Players, layoutFor3Players, layoutFor4Players, containerPalline, containerTavollo,
           tableShadow, triggerPallaBianca, suggerimento, telecamera, inputLine, trajectoryLine, mirino,
           divieto, invitoPallaNera, testi, neraTroppoPresto, fallo, suonoPallaInBuca, suonoTiro,
           suonoSpaccata, suonoFallo, layerMaskTraiettoria, tableSize, sogliaFermo, potenzaLancio,
           potenzaMassima, velocitaMassimaPerEntrareInBuca, scoreToCompleteFor2Players,
           scoreToCompleteFor3Players, scoreToCompleteFor4Players);
    OPERATIONS(OnDrag, OnKeep, OnRelease);
}

constexpr float CAMERA_SIZE_AT_REST = 22; // half the height of what the camera sees while nobody aims

// ---- The beginning ----

void ControllerPool::OnStarted() {
    LevelController::OnStarted();
    physics->bounceThreshold = 0.05f; // balls come off a cushion however slow they are
    // Stays false while the starting player is being chosen, so OnDrag refuses touches until
    // OpenInput.
    isInputReady = false;
    ConfigureBilliards();
    gameView()->ShowPlayerStartSelection({this, &ControllerPool::OnPlayerStartSelected});
}

void ControllerPool::ConfigureBilliards() {
    // A team match counts as two players whatever playersCount() says, because partners share a
    // colour.
    playing2v2 = gameView()->playingTeamMatch();
    numberOfPlayers = playing2v2 ? 2 : gameView()->playersCount();
    BilliardLayout& layout = *(playerModeFor4()   ? layoutFor4Players
                               : playerModeFor3() ? layoutFor3Players
                                                  : layoutFor2Players);
    layout.ConfigureBilliardsInLayout();
    billiards_ = layout.Billiards;
    // Room for all balls, so that gathering the blue ones for the computer's aim doesn't allocate
    // during play.
    candidates_.reserve(billiards_.size());
    for (const Ref<Billiard>& ball : billiards_)
        ball->object.SetLocalEuler({0, 0, float(TheWorld().random.Int(-90, 90))});
    billiardWhiteInitialPosition = billiardWhite().position();
}

void ControllerPool::Initialize() {
    LevelController::Initialize();
    for (const Ref<Billiard>& ball : billiards_) ball->isScored = false;
    triggerPallaBianca->SetPosition(billiardWhite().position());
    triggerPallaBianca->Get<Segui>()->SetEnabled(true);
    billiardWhiteControl().OnFirstBilliardHit.Add({this, &ControllerPool::OnFirstBilliardHit});
}

void ControllerPool::OnPlayerStartSelected(Player player) {
    Initialize();
    // Has to be set before PassTheCue, which takes the background colour and the announced player
    // from it.
    currentPlayerTurn = player;
    PassTheCue();
    if (PlayerMethods::SitsAtTheTop(player))
        TurnTableToPlayer();
    else
        OpenInput();
    // The routine first waits 0.5 seconds, longer than the 0.35 the table takes to turn, so it
    // reads the balls' positions once they have settled.
    if (cpuIsPlaying()) Run(AimAndShootForCPU());
}

// Who begins has the cue ball nearby. Nobody shoots before the table stands: its spot is where the cue ball
// lies then.
void ControllerPool::TurnTableToPlayer() {
    ShowTableShadow(false);
    RastelTween::Ruota(containerPalline, Vec3(0, 0, 180), 0.35f);
    RastelTween::Ruota(containerTavollo, Vec3(0, 0, 180), 0.35f)->SetOnComplete([this] {
        billiardWhiteInitialPosition = billiardWhite().position();
        ShowTableShadow(true);
        OpenInput();
    });
}

void ControllerPool::ShowTableShadow(bool shows) {
    tableShadow->SetEnabled(shows);
    tableShadow->object.SetActive(shows);
}

void ControllerPool::OpenInput() {
    isInputReady = true;
    if (cpuIsPlaying()) return;
    billiardWhiteControl().AnimateInputFeedback();
    OfferHint();
}

// Shows a shot at the nearest ball that may be hit.
void ControllerPool::OfferHint() {
    const Vec3 white = billiardWhite().position();
    Vec3 way;
    for (const Ref<Billiard>& ball : billiards_) {
        const Vec3 toBall = ball->position() - white;
        // A zero vector stands for "none found yet", so the first ball that may be hit is taken
        // whatever its distance.
        const bool isNearer = way == Vec3() || toBall.Length() < way.Length();
        if (!ball->isScored && ball->type != BilliardType::WHITE && MayBeHitFirst(ball->type) && isNearer)
            way = toBall;
    }
    // The sign is negative because the cue ball flies opposite to the pull. With potenzaMassima at
    // 10, the hint shows a pull of 8.
    suggerimento->Offer(currentPlayerTurn, white.xy(), way.xy().Normalized() * -0.8f * potenzaMassima);
}

// ---- Aiming ----

void ControllerPool::OnDrag(ToccoRef tocco) {
    // While one finger aims, isDragging turns further ones away.
    if (cpuIsPlaying() || !isInputReady || isDragging) return;
    // A hand that rests at a seat means no shot.
    const Vec3 start = containerTavollo->Position() - tocco->posizioneInizialeWorld;
    if (std::abs(start.x) > tableSize.x / 2 || std::abs(start.y) > tableSize.y / 2) return;
    RastelTween::Cancella(telecamera->object);
    isDragging = true;
    tocco->manager->Tieni(tocco->fingerId); // others may rest their hands on the table
    suggerimento->Withdraw();
    billiardWhiteControl().HideInputFeedback();
    OnKeep(tocco);
}

void ControllerPool::OnKeep(ToccoRef tocco) {
    if (!cpuIsPlaying() && isDragging) ShowAim(tocco->posizioneWorld);
}

void ControllerPool::ShowAim(Vec3 finger) {
    inputLine->object.SetActive(true);
    const Vec3 ball = billiardWhite().position();
    const Vec2 pull = (ball - finger).xy();
    const float power = Clamp01(pull.Length() / potenzaMassima);

    inputLine->points = {ball, finger};
    inputLine->color = Lerp(Color(), PlayerMethods::GetColor(currentPlayerTurn), power);
    inputLine->width = Lerp(0.25f, 0.7f, power);

    // The cue ball is left out, or the casts that start at its centre could find the ball itself.
    const PhysicsFilter obstacles{layerMaskTraiettoria, &billiardWhite().object};
    trajectoryLine->points.resize(2);
    trajectoryLine->points[0] = ball;
    if (const RayHit hit = physics->Ray(ball.xy(), pull, 60, obstacles)) {
        Vec3& end = trajectoryLine->points[1];
        // The end glides to the hit point, by half the remaining way in a frame of 1/60 second.
        // The clamp keeps a long frame from overshooting. If the ray hits nothing, the end stays
        // where it was.
        end = Lerp(end, Vec3(hit.point), Clamp01(30 * TheWorld().clock.delta));
    }

    // The ring also stops at a ball that the ray passes and the cue ball will graze. A little narrower, it
    // gets away from one that lies against the cue ball.
    const float radius = 0.99f * billiardWhite().collider().Bounds().size.x / 2;
    if (const RayHit hit = physics->CastCircle(ball.xy(), radius, pull, 60, obstacles)) {
        mirino->SetActive(true);
        mirino->SetPosition(ball.xy() + pull.Normalized() * hit.distance);
        const auto billiard = hit.collider->object.Get<Billiard>();
        // A cushion has no Billiard, so the sign appears only over a ball that must not be hit
        // first.
        divieto->SetActive(billiard && !MayBeHitFirst(billiard->type));
    }

    // A pull of 10 raises the half height from 22 to 27.
    telecamera->halfHeight = CAMERA_SIZE_AT_REST + 0.5f * PullAtRest(finger);
}

// How long the pull looks before it widens the view, or it would grow by its own effect. Outside of a window
// the finger counts at the edge.
float ControllerPool::PullAtRest(Vec3 finger) const {
    // Turns the viewport's 0 to 1 into -1 to 1 around the centre. With an aspect of 2, a finger at
    // x = 0.75 becomes 0.5, then 1 after the aspect, and so counts as 22 units right of the
    // camera.
    const Vec2 seen = telecamera->WorldToViewport(finger).xy() * 2 - Vec2(1, 1);
    const Vec2 place =
        Vec2(std::clamp(seen.x, -1.0f, 1.0f) * telecamera->Aspect(), std::clamp(seen.y, -1.0f, 1.0f));
    return Distance(billiardWhite().position().xy(),
                    telecamera->object.Position().xy() + place * CAMERA_SIZE_AT_REST);
}

void ControllerPool::OnRelease(ToccoRef tocco) {
    // Clears the drag as it tests it, so a release whose touch OnDrag turned away does not shoot.
    if (cpuIsPlaying() || !std::exchange(isDragging, false)) return;
    // A cancelled touch takes no shot; the pulse and the hint that OnDrag put away come back.
    if (tocco->isCancellato) {
        HideAim();
        return OpenInput();
    }
    PlayerMoveStarted();
    // In the view as this pull has just widened it.
    ShootBilliardWhite((billiardWhite().position() - tocco->GetWorldPosition(true, false)).xy());
    HideAim();
    suggerimento->Learned(currentPlayerTurn);
}

void ControllerPool::HideAim() {
    RastelTween::Valore(object, telecamera->halfHeight, CAMERA_SIZE_AT_REST, 0.5f)
        ->SetOnUpdate([this](float size) { telecamera->halfHeight = size; });
    // Both lines shrink to a point on the cue ball. ShowAim moves the trajectory's end on from its
    // last place, so the next aim grows out of the ball instead of swinging over from the old one.
    for (const Ref<LineRenderer>& line : {inputLine, trajectoryLine})
        std::ranges::fill(line->points, billiardWhite().position());
    inputLine->object.SetActive(false);
    mirino->SetActive(false);
}

// ---- A move ----

void ControllerPool::PlayerMoveStarted() {
    isInputReady = false;
    checkPlayOver = false;
    // The balls need a moment before they can be seen to move.
    Shared::Utils::ThreadUtil::CallLater(*this, 1, [this] { checkPlayOver = true; });
}

void ControllerPool::ShootBilliardWhite(Vec2 direction) {
    playerMoveCompleted = false;
    // It may have come back from a pocket to where another ball lay. That collision doesn't count.
    hitWrongBilliardFirst = false;
    billiardWhiteControl().ResetFirstHit();
    // Only the length is cut, to potenzaMassima; the direction stays. This also holds for the
    // computer's shots, and it keeps shotPower_ between 0 and 1.
    if (direction.Length() > potenzaMassima) direction = direction.Normalized() * potenzaMassima;
    billiardWhiteControl().HideInputFeedback();
    billiardWhiteControl().Shoot(direction * potenzaLancio);
    // Set after Shoot but still in time for OnFirstBilliardHit, which reads it, because the cue
    // ball reports its first hit only after a physics step. At 0.5 the shot sounds at pitch 1 and
    // volume 0.6.
    shotPower_ = direction.Length() / potenzaMassima;
    AudioManagerExtensionMethod::Play(
        suonoTiro, {.pitch = Lerp(0.9f, 1.1f, shotPower_), .volume = Lerp(0.2f, 1, shotPower_)});
}

void ControllerPool::OnPhysicsStep() {
    if (billiards_.empty()) return;
    Body& white = billiardWhite().body();
    // Below a speed of 3 the stronger drag brings the cue ball to rest soon, while a fast one
    // rolls on with little loss.
    white.drag = white.velocity.Length() < 3 ? 2 : 0.5f;

    if (!checkPlayOver || playerMoveCompleted || gameWon()) return;
    const auto isStill = [this](const Ref<Billiard>& ball) {
        // The threshold is compared with the squared speed: a sogliaFermo of 0.01 means a speed of
        // 0.1.
        return ball->body().velocity.SquaredLength() <= sogliaFermo;
    };
    // Tweens count as movement. A pocketed cue ball shrinks for 1 second, longer than the 0.5
    // before BilliardWhiteInPocket records the foul, so the move isn't judged before the foul is
    // known.
    if (!std::ranges::all_of(billiards_, isStill) || IsBilliardTweening()) return;
    checkPlayOver = false;
    PlayerMoveCompleted();
}

bool ControllerPool::IsBilliardTweening() const {
    return std::ranges::any_of(billiards_, [](const Ref<Billiard>& ball) {
        return RastelTween::IsTweening(Ref<Object>(ball->object));
    });
}

void ControllerPool::StopBilliards() {
    for (const Ref<Billiard>& ball : billiards_) ball->body().Stop();
}

void ControllerPool::PlayerMoveCompleted() {
    isInputReady = true;
    playerMoveCompleted = true;
    ++numberOfMoves;
    StopBilliards();

    const bool isFoul = hitWrongBilliardFirst || scoredWrongBilliard || scoredBilliardWhite;
    // The turn stays only after a shot without a foul that pocketed at least one ball of the
    // player's colour. This reads the counters, so it must come before they are cleared below.
    const bool turnPasses = isFoul || ScoredInThisShot(PlayerMethods::Normalize(currentPlayerTurn)) == 0;
    // Comes before ChangeTurn, because the message is for the player who made the foul and sits at
    // that player's edge.
    if (isFoul) ShowFoul();
    // The cue ball must lie on its spot again before the next player, perhaps the computer, aims
    // from it.
    if (scoredBilliardWhite) ResetBilliardWhite();
    if (turnPasses) ChangeTurn();

    hitWrongBilliardFirst = scoredWrongBilliard = scoredBilliardWhite = false;
    redBilliardsScored = blueBilliardsScored = greenBilliardsScored = yellowBilliardsScored = 0;
    billiardWhiteControl().ResetFirstHit();
    billiardWhiteControl().AnimateInputFeedback();
    invitoPallaNera->SetActive(HasCompletedColor());
    // If the turn has passed to the computer, ChangeTurn has already started its routine. Starting
    // it here as well would give it two shots.
    if (!cpuIsPlaying())
        OfferHint();
    else if (!turnPasses && !gameWon())
        Run(AimAndShootForCPU());
}

// At the table's edge, where it covers neither a ball nor a pocket: the next shot may come at once.
void ControllerPool::ShowFoul() {
    const float edge = tableSize.y / 2;
    testi->Show(fallo.GetStringaTradotta(), currentPlayerTurn,
                {0, PlayerMethods::SitsAtTheTop(currentPlayerTurn) ? edge : -edge});
}

void ControllerPool::ChangeTurn() {
    if (gameWon()) return;
    currentPlayerTurn = gameView()->GetNextPlayerInTurnCycle(currentPlayerTurn);
    PassTheCue();
    if (cpuIsPlaying()) Run(AimAndShootForCPU());
}

void ControllerPool::PassTheCue() {
    triggerPallaBianca->Get<Touchable>()->CancellaTuttiTocchi(); // hands that have come in another's turn
    ColorGround(object, *telecamera, PlayerMethods::GetBackgroundColor(currentPlayerTurn), 0.3f);
    gameView()->ChangeTurn(currentPlayerTurn);
}

// ---- What the balls do ----

bool ControllerPool::MayBeHitFirst(BilliardType type) const {
    // On the break any ball may be hit. After that black needs a completed colour, and a coloured
    // ball must belong to the player or the partner, whom Normalize maps to the same owner.
    if (IsBreak()) return true;
    if (type == BilliardType::BLACK) return HasCompletedColor();
    return !HasOwner(type) || OwnerOf(type) == PlayerMethods::Normalize(currentPlayerTurn);
}

void ControllerPool::OnFirstBilliardHit(Ref<Billiard> billiard) {
    if (HasOwner(billiard->type) || billiard->type == BilliardType::BLACK)
        hitWrongBilliardFirst = !MayBeHitFirst(billiard->type);
    if (hitWrongBilliardFirst) AudioManagerExtensionMethod::Play(suonoFallo);
    if (!IsBreak()) return;
    AudioManagerExtensionMethod::Play(suonoSpaccata, {.volume = shotPower_});
    RastelTween::Shake(telecamera->object, 0.3f, 0.5f * shotPower_);
}

void ControllerPool::BilliardInPocket(Billiard& billiard, Object& buca) {
    AudioManagerExtensionMethod::Play(suonoPallaInBuca, {.channel = 5, .waitForComplete = true});
    billiard.isScored = true;
    // From here the tweens alone move the ball: it no longer answers to forces, keeps no speed and
    // can't touch others. ResetBilliardWhite undoes this for the cue ball.
    billiard.body().kind = BodyKind::Kinematic;
    billiard.body().Stop();
    billiard.collider().SetEnabled(false);
    billiard.DisableEffects();
    RastelTween::Scala(billiard.object, 0, 1);
    RastelTween::Muovi(billiard.object, buca.Position(), 0.35f);

    if (billiard.type == BilliardType::BLACK) return BilliardBlackInPocket();
    if (billiard.type == BilliardType::WHITE) {
        RastelTween::DelayedCall(object, {this, &ControllerPool::BilliardWhiteInPocket}, 0.5f);
        return;
    }
    if (!HasOwner(billiard.type)) return;
    const Player owner = OwnerOf(billiard.type);
    // Two separate counts: this one lasts for the shot and decides whether the turn stays, while
    // BilliardIncreaseScore adds to the player's score.
    ++ScoredInThisShot(owner);
    BilliardIncreaseScore(owner);
}

void ControllerPool::BilliardWhiteInPocket() {
    scoredBilliardWhite = true;
    AudioManagerExtensionMethod::Play(suonoFallo);
}

void ControllerPool::ResetBilliardWhite() {
    Billiard& white = billiardWhite();
    // Ends what is left of the shrinking and the slide into the pocket, which would otherwise work
    // against the scale and position set next.
    RastelTween::Cancella(white.object);
    white.SetScale({1.3f, 1.3f, 1.3f});
    white.SetPosition(billiardWhiteInitialPosition);
    white.body().kind = BodyKind::Dynamic;
    white.body().Stop();
    white.collider().SetEnabled(true);
    white.EnableEffects();
}

void ControllerPool::BilliardBlackInPocket() {
    StopBilliards();
    // With the colour completed, black brings its player one more point; if not, the others score.
    // The game ends either way.
    if (HasCompletedColor())
        BilliardIncreaseScore(currentPlayerTurn);
    else
        BilliardBlackLostGame();
    GameFinished(0);
}

void ControllerPool::BilliardBlackLostGame() {
    AudioManagerExtensionMethod::Play(suonoFallo);
    testi->Show(neraTroppoPresto.GetStringaTradotta(), currentPlayerTurn,
                RastelFramework::ModificaX(billiardBlack().position(), 0));
    const Player loser = PlayerMethods::Normalize(currentPlayerTurn);
    gameView()->UpdateScore(currentPlayerTurn, 0);
    for (const BilliardType color : BILLIARDS_OF_PLAYERS) {
        const Player player = OwnerOf(color);
        // At least two colours count as playing, even if numberOfPlayers is 1. Each of them except
        // the loser's gains a point.
        const bool isPlaying = int(player) <= std::max(2, numberOfPlayers);
        if (isPlaying && player != loser) IncreasePlayerScore(player, 1, false);
    }
}

void ControllerPool::BilliardIncreaseScore(Player player) {
    IncreasePlayerScore(player, 1, false);
    // The point goes to the ball's owner even when an opponent pockets it; outside the break that
    // is also a foul. The |= keeps a foul from an earlier ball of the same shot.
    scoredWrongBilliard |= !IsBreak() && player != PlayerMethods::Normalize(currentPlayerTurn);
}

// ---- The computer ----

// Its aim is there for all to see. How well it keeps to it is another matter.
Routine ControllerPool::AimAndShootForCPU() {
    co_await Seconds(0.5f);
    const Vec3 white = billiardWhite().position();
    const Vec3 way = (FindBilliardTargetForCPU() - white).Normalized();
    const float pull = std::min(10 * difficultyCalculated(), potenzaMassima);
    billiardWhiteControl().HideInputFeedback();
    // The captured locals live in the coroutine's frame, so they stay valid while OverTime calls
    // back. The imagined finger moves away from the target, as a person's would.
    const Callback<void(float)> pullBack = [&](float part) { ShowAim(white - way * pull * part); };
    co_await OverTime(0.5f, pullBack);
    HideAim();
    CpuMoveStarted();
}

void ControllerPool::CpuMoveStarted() {
    PlayerMoveStarted();
    CalculateDifficulty(DifficultyCalculationType::Variable);
    // The target is looked up again instead of carried over from the aiming, and the difficulty
    // has just been recalculated, so the shot may differ from the aim shown.
    const Vec2 way = (FindBilliardTargetForCPU() - billiardWhite().position()).xy();
    // With difficultyCalculatedInverse() at 0.5 the noise is at most 1 long. Against an aim 10
    // long, that turns the shot by less than 6 degrees.
    const Vec2 noise = TheWorld().random.InUnitCircle() * 2 * difficultyCalculatedInverse();
    ShootBilliardWhite(way.Normalized() * 10 * difficultyCalculated() + noise);
}

// The nearest blue ball that it sees, or else the nearest.
Vec3 ControllerPool::FindBilliardTargetForCPU() {
    // The computer plays blue: once blue has its full score, only the black ball is left to aim
    // at.
    if (GetPlayerScore(Player::BLUE) >= scoreToComplete()) return billiardBlack().position();

    candidates_.clear();
    for (const Ref<Billiard>& ball : billiardsBlue())
        if (!ball->isScored) candidates_.push_back(ball->position());
    // It never says that two are equally far, so only "B is farther" makes a valid order.
    std::ranges::sort(candidates_,
                      [this](Vec3 a, Vec3 b) { return GetBlueBilliardsCloserToWhiteBilliard(b, a) > 0; });

    const Vec3 white = billiardWhite().position();
    for (const Vec3 candidate : candidates_) {
        const RayHit hit = physics->Ray(white.xy(), (candidate - white).xy(), 30, &billiardWhite().object);
        const auto seen = hit ? hit.collider->object.Get<Billiard>() : nullptr;
        // Any blue ball in the way will do, not just the candidate itself, since hitting it first
        // is equally allowed.
        if (seen && seen->type == BilliardType::BLUE) return candidate;
    }
    // After the sort the front is the nearest, taken when no blue ball is in plain sight. The
    // fixed point only serves when no blue ball is left on the table.
    return candidates_.empty() ? Vec3(1, 1, 1) : candidates_.front();
}

int ControllerPool::GetBlueBilliardsCloserToWhiteBilliard(Vec3 positionA, Vec3 positionB) const {
    const Vec3 white = billiardWhite().position();
    return Distance(positionA, white) > Distance(positionB, white) ? 1 : -1;
}

// ---- Look-ups ----

int ControllerPool::scoreToComplete() const {
    return playerModeFor4()   ? scoreToCompleteFor4Players
           : playerModeFor3() ? scoreToCompleteFor3Players
                              : scoreToCompleteFor2Players;
}

Billiard& ControllerPool::First(BilliardType type) const {
    // Returns in the first pass of the loop; the throw is reached only if there is no ball of this
    // type.
    for (const Ref<Billiard>& ball : AllOf(type)) return *ball;
    throw std::logic_error("There is no " + std::string(NameOf(type)) + " ball on the table");
}

// Returns a reference, so BilliardInPocket can count up through it and PlayerMoveCompleted can
// read the same counter.
int& ControllerPool::ScoredInThisShot(Player owner) {
    return OfSeat(owner, redBilliardsScored, blueBilliardsScored, greenBilliardsScored,
                  yellowBilliardsScored);
}

} // namespace Ostrevan::Brisolas::Pool
