/*
 * Runs the match as a cycle of turns. OpenTurn gives the move to a finger or to the bot; after the
 * throw, AfterThrow waits for rest, clears the goals and calls ChangeTurn, which opens the next
 * turn. A goal breaks this cycle: its handler stops the running routines, counts the points and,
 * unless the match is over, lets AfterGoal put everything back and open a turn itself.
 * currentPlayer, the flags for tapping, resetting and handling a goal, and each disc's player are
 * the state that these steps share, so they must change in this order.
 */
#include "games/party_one/zezuzi_duviz/SoccerController.h"

#include "frames/view/GameScaler.h"
#include "games/common/PullHint.h"
#include "games/party_one/zezuzi_duviz/DiscFace.h"
#include "games/party_one/zezuzi_duviz/SoccerBall.h"
#include "games/party_one/zezuzi_duviz/SoccerBot.h"
#include "games/party_one/zezuzi_duviz/SoccerGoal.h"
#include "games/party_one/zezuzi_duviz/SoccerPlayer.h"
#include "runtime/input/Input.h"

namespace Ostrevan::Brisolas::ZezuziDuviz {

DESCRIBE(SoccerController, LevelController) {
    FIELDS(ball, goalTop, goalBottom, isWhiteGoal, goalsToWin, delayBetweenGoalAndReset,
           delayBetweenLastGoalAndVictoryScreen, movePlayerDuration, changePlayerColorDuration,
           changeColorSpeed, slowSpeedLimit, slowSpeedReduction);
    FIELDS(mainCamera, cameraShaker, leftWall, rightWall, floor, ceiling, bodies, bot, hint, formations);
    FIELDS(playerHitPlayerSound, playerHitBallSound, ballHitWallSound, playerHitWallSound, goalSound,
           ownGoalSound, pickUpSound, stretchSound, throwSound);
    MAY_BE_NONE(playerHitBallParticle);
    NOT_EMPTY(players);
}

// The sides alternate: RED and YELLOW play at the bottom, BLUE and GREEN at the top.
const std::vector<Player> SoccerController::PLAYERS_ORDER = {Player::RED, Player::BLUE, Player::YELLOW,
                                                             Player::GREEN};
const std::vector<Player> SoccerController::PLAYERS_ORDER_TEAM_MATCH = {Player::RED, Player::BLUE,
                                                                        Player::RED2, Player::BLUE2};

// That is a speed of about 0.14.
static constexpr float SPEED_AT_REST = 0.02f; // squared
static constexpr int DISCS_OF_A_SIDE = 5;

bool SoccerController::IsBottom(Player player) { return !PlayerMethods::SitsAtTheTop(player); }

bool SoccerController::IsFourPlayerMatch() const { return gameView()->playersCount() == 4; }

const std::vector<Player>& SoccerController::TurnOrder() const {
    return gameView()->playingTeamMatch() ? PLAYERS_ORDER_TEAM_MATCH : PLAYERS_ORDER;
}

// ---- Beginning and end ----

void SoccerController::OnCreated() {
    instance = this;
    // The threshold belongs to the physics and not to this game, so OnDestroyed puts it back.
    originalVelocityThreshold = physics->bounceThreshold;
    physics->bounceThreshold = 0.0001f; // slow discs bounce too
    PlaceDiscs();
}

// Picks one formation at random and mirrors it, so both sides start alike: a disc at (1, -2) gets
// its counterpart at (1, 2). The first five players take the formation's own places and the next
// five the mirrored ones, so the list needs at least ten.
void SoccerController::PlaceDiscs() {
    const Object& formation = formations->Child(TheWorld().random.Int(0, formations->ChildCount()));
    for (int i = 0; i < DISCS_OF_A_SIDE; ++i) {
        const Vec3 place = formation.Child(i).Position();
        players.at(i)->object.SetPosition(place);
        players.at(i + DISCS_OF_A_SIDE)->object.SetPosition({place.x, -place.y, place.z});
    }
}

void SoccerController::OnStarted() {
    LevelController::OnStarted();
    const auto readSize = [this] { originalCameraSize = mainCamera->halfHeight; };
    readSize();
    // The camera's size changes when the view is fitted anew; without reading it again,
    // ReturnCamera would spring back to an outdated one.
    mainCamera->object.Get<Shared::Views::GameScaler>()->onFitted.Add(readSize);
    // Takes the place of the countdown.
    gameView()->ShowPlayerStartSelection({this, &SoccerController::StartGame});
}

void SoccerController::StartGame(Player startPlayer) {
    currentPlayer = startPlayer;
    gameView()->ChangeTurn(currentPlayer);
    UpdateColorsAfterStart();
    // Gives each disc its own range of 20 orders, so that the parts of overlapping discs don't
    // mix: disc 3 is shifted by 60.
    for (std::size_t i = 0; i < players.size(); ++i) players[i]->OffsetOrderInLayer(20 * int(i));
    OpenTurn();
}

void SoccerController::OnDestroyed() {
    LevelController::OnDestroyed();
    physics->bounceThreshold = originalVelocityThreshold;
}

// ---- Turns ----

void SoccerController::OpenTurn() {
    SetHighlights(true);
    const bool isBotsTurn = gameView()->IsPlayerBot(currentPlayer);
    // During the bot's turn, tapping stays off, so nobody can take its discs.
    SetCanTap(!isBotsTurn);
    if (isBotsTurn)
        bot->Play();
    else
        OfferHint();
}

// Shows it with the disc that stands best behind the ball.
void SoccerController::OfferHint() {
    const Vec2 ahead(0, IsBottom(currentPlayer) ? 1 : -1);
    Vec2 thing, way;
    float best = -std::numeric_limits<float>::infinity();
    for (const Ref<SoccerPlayer>& disc : players) {
        const Vec2 toBall = ball->position() - disc->position();
        // Direction counts for more than nearness: a disc 1 unit straight behind the ball gets 1 -
        // 0.2 = 0.8, while one only 0.5 away but 60 degrees off gets 0.5 - 0.1 = 0.4.
        const float promise = Dot(toBall.Normalized(), ahead) - 0.2f * toBall.Length();
        if (!disc->CheckTurn(currentPlayer) || promise < best) continue;
        best = promise;
        thing = disc->position();
        way = toBall.Normalized();
    }
    // The hint shows a pull, which goes away from the ball, hence the minus.
    hint->Offer(currentPlayer, thing, way * -0.9f);
}

// The colours come before OpenTurn because they also hand the discs to their players, and OpenTurn
// asks each disc whether it is its turn.
void SoccerController::ChangeTurn() {
    currentPlayer = gameView()->GetNextPlayerInTurnCycle(TurnOrder(), currentPlayer);
    gameView()->ChangeTurn(currentPlayer);
    UpdateColorsAfterTurn();
    OpenTurn();
}

void SoccerController::OnFrame() {
    EaseGround(*mainCamera, PlayerMethods::GetBackgroundColor(currentPlayer), changeColorSpeed);
    const auto held =
        std::ranges::find(players, true, [](const Ref<SoccerPlayer>& disc) { return disc->isLocked; });
    if (held == players.end()) ReturnCamera(); // a disc that is held moves the camera
    if (canTap()) LetPickUp(held == players.end() ? nullptr : held->Get());
}

// Of those that the current player may move.
Maybe<SoccerPlayer> SoccerController::NearestDisc(Vec2 point) const {
    SoccerPlayer* nearest = nullptr;
    for (const Ref<SoccerPlayer>& disc : players) {
        if (!disc->CheckTurn(currentPlayer)) continue;
        if (!nearest || Distance(disc->position(), point) < Distance(nearest->position(), point))
            nearest = disc.Get();
    }
    return nearest;
}

// Any finger may take a disc while no other aims or is about to: somebody's hand may rest on the table, or on
// a disc.
void SoccerController::LetPickUp(Maybe<SoccerPlayer> held) {
    constexpr double beforeAiming = 0.4; // seconds from landing on a disc
    const Touch* const holding = held ? input->Find(aimingFinger) : nullptr;
    // A disc that is held keeps its finger if it is already aimed, or if the finger landed less
    // than 0.4 seconds ago. After that, a hand that merely rests there gives way to a new touch.
    if (holding && (held->IsAimed() || TheWorld().clock.unscaledNow - holding->pressTime < beforeAiming))
        return;
    for (const Touch& touch : input->Touches()) {
        if (touch.phase != Touch::Phase::Began) continue;
        const Vec2 point = mainCamera->ScreenToWorld(touch.point).xy();
        const auto disc = NearestDisc(point);
        if (!disc->TryLock(point)) continue;
        // Only after the new disc is locked, so a failed try leaves the held one as it was.
        // Without the comparison, touching the same disc again would let it go.
        if (held && held != disc) held->Unlock();
        aimingFinger = touch.finger;
        hint->Withdraw();
        return;
    }
}

void SoccerController::ReturnCamera() {
    Spring(mainCamera->halfHeight, cameraVelocity, originalCameraSize, 10, TheWorld().clock.delta);
}

// Brakes bodies further once they are slow, so that they don't creep on and keep AfterThrow
// waiting. The limit is compared with the squared speed: 0.25 means speeds below 0.5.
void SoccerController::OnPhysicsStep() {
    for (const Ref<Body>& body : bodies)
        if (body->velocity.SquaredLength() < slowSpeedLimit)
            body->velocity = body->velocity * slowSpeedReduction;
}

void SoccerController::HandleThrow() {
    hint->Learned(currentPlayer);
    // Closed at once, so that no second disc can be taken while this one is moving.
    SetCanTap(false);
    SetHighlights(false);
    Run(AfterThrow());
}

Routine SoccerController::AfterThrow() {
    co_await Until([&] {
        return std::ranges::all_of(players, [](const Ref<SoccerPlayer>& disc) {
            return disc->myBody->velocity.SquaredLength() < SPEED_AT_REST;
        });
    });
    co_await Until([&] { return ball->myBody->velocity.SquaredLength() < SPEED_AT_REST; });
    // Takes away the little speed that still counts as rest. For the ball this also allows the
    // next burst of particles.
    for (const Ref<SoccerPlayer>& disc : players) disc->Stop();
    ball->Stop();
    co_await ClearGoal(goalTop);
    co_await ClearGoal(goalBottom);
    ChangeTurn();
}

// Discs that lie in a goal come out again, one after the other.
Routine SoccerController::ClearGoal(Ref<SoccerGoal> goal) {
    // The list is made once, before the first disc moves. The free place, however, is asked for
    // anew for each disc, when the one before has arrived.
    const std::vector<Ref<SoccerPlayer>> discs = goal->GetPlayersBehindEdge();
    for (const Ref<SoccerPlayer>& disc : discs) {
        disc->MoveUp();
        // Otherwise the gliding disc would push others aside on its way.
        disc->myCollider->SetEnabled(false);
        const Callback<void(float)> glide = [disc, from = disc->position(),
                                             to = goal->GetFreePosition()](float part) {
            disc->object.SetPosition(Lerp(from, to, part));
        };
        co_await OverTime(movePlayerDuration, glide);
        disc->myCollider->SetEnabled(true);
        disc->MoveDown();
    }
}

// ---- Goals ----

void SoccerController::HandleGoal() {
    isHandlingGoal = true;
    AudioManagerExtensionMethod::Play(goalSound);
    ShowFeelings(IsBottom(currentPlayer));
    // Ends a waiting AfterThrow, which would otherwise change the turn in the midst of AfterGoal.
    StopRoutines();
    IncreasePlayerScore(currentPlayer, 1, true, {}, delayBetweenLastGoalAndVictoryScreen);
    if (!gameWon()) Run(AfterGoal(false));
}

void SoccerController::HandleOwnGoal() {
    isHandlingGoal = true;
    StopRoutines();
    ShowFeelings(!IsBottom(currentPlayer));
    // One after the other: the first to have enough wins, and the later ones get no point.
    for (const Player player : PLAYERS_ORDER)
        if (IsFourPlayerMatch() ? player != currentPlayer : player == Opponent())
            IncreasePlayerScore(player, 1, true, {}, delayBetweenLastGoalAndVictoryScreen);
    AudioManagerExtensionMethod::Play(ownGoalSound);

    long long highest = 0;
    for (const Player player : ALL_PLAYERS) highest = std::max(highest, scores().Get(player));
    // Points come one at a time and stop with the win, so the highest score meets goalsToWin
    // exactly.
    if (highest == goalsToWin)
        GameFinished(delayBetweenLastGoalAndVictoryScreen);
    else
        Run(AfterGoal(true));
}

Routine SoccerController::AfterGoal(bool ownGoal) {
    co_await Seconds(delayBetweenGoalAndReset);
    // While this is set, the discs and the ball glide through each other's places without sounds
    // or bursts from the ball.
    isResetting = true;
    for (const Ref<SoccerPlayer>& disc : players) disc->Reset();
    ball->Reset();
    // As long as the ball's glide in Reset; the turn must not open before it has arrived.
    co_await Seconds(movePlayerDuration);
    isResetting = false;

    // Whoever has let the ball into the own goal kicks off again.
    if (!ownGoal) currentPlayer = gameView()->GetNextPlayerInTurnCycle(TurnOrder(), currentPlayer);
    gameView()->ChangeTurn(currentPlayer);
    UpdateColorsAfterStart();
    OpenTurn();
    // Last of all, so the goal counts as handled only when the next turn is open.
    isHandlingGoal = false;
}

// ---- Colours ----

// Each side belongs to one player at a time.
void SoccerController::UpdateGameColors(Player bottom, Player top) {
    goalBottom->ChangeColor(PlayerMethods::GetColor(bottom), changePlayerColorDuration);
    goalTop->ChangeColor(PlayerMethods::GetColor(top), changePlayerColorDuration);
    for (const Ref<SoccerPlayer>& disc : players) {
        // Must come before the colour, which is looked up by the disc's new player.
        disc->SetPlayer(disc->isBottom ? bottom : top);
        disc->ChangeColor(PlayerMethods::GetColor(disc->player), changePlayerColorDuration);
    }
}

void SoccerController::UpdateColorsAfterStart() {
    if (!IsFourPlayerMatch()) return UpdateGameColors(Player::RED, Player::BLUE);
    // With four players, the side across from the current player goes to whoever follows in
    // PLAYERS_ORDER: on BLUE's turn the bottom is YELLOW's, on YELLOW's the top is GREEN's.
    switch (currentPlayer) {
    case Player::RED:
        return UpdateGameColors(Player::RED, Player::BLUE);
    case Player::BLUE:
        return UpdateGameColors(Player::YELLOW, Player::BLUE);
    case Player::YELLOW:
        return UpdateGameColors(Player::YELLOW, Player::GREEN);
    default:
        return UpdateGameColors(Player::RED, Player::GREEN);
    }
}

// Of four players, the one whose turn it is takes over the own side; the other one stays as it is.
void SoccerController::UpdateColorsAfterTurn() {
    if (!IsFourPlayerMatch()) return;
    const bool isBottom = IsBottom(currentPlayer);
    // The other side's player is read from one of its discs. From RED and BLUE, YELLOW's turn
    // gives YELLOW and BLUE, and GREEN's then YELLOW and GREEN.
    const Player other = FirstWith(players, !isBottom, &SoccerPlayer::isBottom)->player;
    if (isBottom)
        UpdateGameColors(currentPlayer, other);
    else
        UpdateGameColors(other, currentPlayer);
}

// ---- What shows and sounds ----

void SoccerController::SetHighlights(bool state) {
    for (const Ref<SoccerPlayer>& disc : players) disc->SetHighlight(state && disc->CheckTurn(currentPlayer));
}

// The faces keep these moods, since DiscFace leaves Cheer and what follows it alone, and the
// crowds copy them from their disc.
void SoccerController::ShowFeelings(bool bottomIsHappy) {
    for (const Ref<SoccerPlayer>& disc : players)
        disc->face->mood = disc->isBottom == bottomIsHappy ? DiscFace::Mood::Cheer : DiscFace::Mood::Pout;
    cameraShaker->OneShot(1, 0.4f);
}

// There is one such hit a shot, so one burst does for all.
void SoccerController::PlayHitBallParticle(Vec2 position) {
    if (!playerHitBallParticle) return;
    playerHitBallParticle->object.SetPosition(position);
    playerHitBallParticle->Restart();
}

void SoccerController::PlayHit(const SoundRef& sound, const Contact& contact) const {
    if (isResetting || gameWon()) return; // a ball that is jammed in the goal would rattle on
    constexpr float loudest = 9;          // a speed
    // Only the speed along the normal counts, so a grazing touch is quiet. A speed of 4.5 gives
    // half the volume, and anything below 0.72 the least, 0.08.
    const float speed = std::abs(Dot(contact.velocity, contact.normal));
    AudioManagerExtensionMethod::Play(
        sound, {.randomPitch = 0.05f, .volume = std::clamp(speed / loudest, 0.08f, 1.0f)});
}

// Puts the four walls half a unit outside the visible edges. One corner is enough because the view
// is taken to be centred on the origin: a corner at (-3, -5) gives walls at -3.5 and 3.5, the
// floor at -5.5 and the ceiling at 5.5.
void SoccerController::SetLimits() {
    const float distance = -mainCamera->object.Position().z;
    const Vec2 corner = mainCamera->ScreenToWorld({0, 0, distance}).xy();
    leftWall->SetPosition({corner.x - 0.5f, 0});
    rightWall->SetPosition({0.5f - corner.x, 0});
    floor->SetPosition({0, corner.y - 0.5f});
    ceiling->SetPosition({0, 0.5f - corner.y});
}

} // namespace Ostrevan::Brisolas::ZezuziDuviz
