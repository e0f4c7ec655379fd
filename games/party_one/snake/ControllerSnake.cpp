/*
 * Runs a match from its first beat to the winning point. Each physics step may bring a beat, on
 * which all living snakes grow. Snakes report their hits here; a hit takes the loser out of
 * snakesAlive and into the removal queue, and its fade runs as a routine that counts itself out in
 * runningAnimations. ResumeRound then either lets the survivors go on or, with at most one left,
 * waits for the fades and resets everybody. Once vinto() holds, beats stop and no new round
 * begins.
 */
#include "games/party_one/snake/ControllerSnake.h"

#include "games/party_one/snake/Snake.h"

namespace Ostrevan::Brisolas::Snake {

DESCRIBE(ControllerSnake, ControllerLivello) {
    FIELDS(limiteDestro, limiteSinistro, limiteAlto, limiteBasso, gameCamera, texts, serpentRed, serpentBlue,
           serpentGreen, serpentYellow, serpentRed2, serpentBlue2, serpentRedStart, serpentBlueStart,
           serpentGreenStart, serpentYellowStart, serpentRed2Start, serpentBlue2Start, suonoTempo,
           sogliaAzioneEasy, sogliaAzioneMedium, sogliaAzioneHard, curveTickEasy, curveTickMedium,
           curveTickHard, larghezzaTeletrasporto);
    FIELDS(cameraSizeFor2Players, cameraSizeFor3Players, cameraSizeFor4Players);
}

// ---- Setting up ----

void ControllerSnake::ConfigureCameraSize() {
    // With any other count the camera keeps the size it has.
    const int count = GameView::instance->playersCount();
    if (count == 2) gameCamera->halfHeight = cameraSizeFor2Players;
    if (count == 3) gameCamera->halfHeight = cameraSizeFor3Players;
    if (count == 4) gameCamera->halfHeight = cameraSizeFor4Players;
}

void ControllerSnake::OnStarted() {
    ControllerLivello::OnStarted();
    ConfigurePlayers();
}

void ControllerSnake::ConfigurePlayers() {
    playersSnakes = {{Player::RED, serpentRed},     {Player::BLUE, serpentBlue},
                     {Player::GREEN, serpentGreen}, {Player::YELLOW, serpentYellow},
                     {Player::RED2, serpentRed2},   {Player::BLUE2, serpentBlue2}};
    // The map holds all six seats, playing or not; snakesPlaying gets only those in the match, and
    // each later round is filled from it.
    for (const auto& [player, snake] : playersSnakes) ConfigurePlayerIsPlaying(player);
    ConfigureCPU();
    for (const Ref<Snake>& snake : snakesPlaying) snake->StopMoving();
}

void ControllerSnake::ConfigurePlayerIsPlaying(Player player) {
    const Ref<Snake>& snake = playersSnakes.at(player);
    const bool isPlaying = GameView::instance->IsPlayerPlaying(player);
    snake->object.Parent()->SetActive(isPlaying);
    if (isPlaying) snakesPlaying.push_back(snake);
}

void ControllerSnake::ConfigureCPU() { CPU = GameView::instance->IsPlayerBot(Player::BLUE); }

void ControllerSnake::Inizializza() {
    ControllerLivello::Inizializza();
    RestartBeat();
    // Seats that nobody plays are placed too. This comes before BeginMoving, so that no snake sets
    // off from a place that is then overwritten.
    for (const auto& [player, snake] : playersSnakes) snake->SetInitialPosition(StartOf(*snake));
    for (const Ref<Snake>& snake : snakesPlaying) {
        // BeginMoving uses the joystick without a check, so it must be assigned first.
        snake->gameJoystick = GameView::instance->GetJoystickMobile(snake->Seat());
        snake->BeginMoving(true);
        snake->CompariPrimiPezzi();
        snakesAlive.push_back(snake);
    }
    // Contacts made while the snakes were being put in place may have set this flag. ResetSnake
    // clears it for the later rounds.
    CallLater(0.3f, {this, &ControllerSnake::ResetCollisions});
}

void ControllerSnake::ResetCollisions() {
    for (const Ref<Snake>& snake : snakesPlaying) snake->snakeHead->CollisionTriggered = false;
}

// ---- The field ----

Vec3 ControllerSnake::StartOf(const Snake& snake) const {
    const Ref<Object>& start = OfSeat(snake.Seat(), serpentRedStart, serpentBlueStart, serpentGreenStart,
                                      serpentYellowStart, serpentRed2Start, serpentBlue2Start);
    return snake.CentredIfAlone(start->Position());
}

// With bounds at -5 and 5 and a margin of 1 the area runs from -6 to 6, 12 wide. The bounds are
// read at each call, as they can move with the screen.
Rect ControllerSnake::WrapArea() const {
    const Vec2 margin(larghezzaTeletrasporto, larghezzaTeletrasporto);
    const Vec2 min = Vec2(limiteSinistro->Position().x, limiteBasso->Position().y) - margin;
    const Vec2 max = Vec2(limiteDestro->Position().x, limiteAlto->Position().y) + margin;
    return {min, max - min};
}

// ---- The beat ----

const Curve& ControllerSnake::TickCurve() const {
    return OfDifficulty(impostazioneDifficolta, curveTickEasy, curveTickMedium, curveTickHard);
}

void ControllerSnake::RestartBeat() {
    gameStartTime = TheWorld().clock.now;
    nextTickTime = gameStartTime + TickCurve().At(0);
}

void ControllerSnake::OnPhysicsStep() {
    const double now = TheWorld().clock.now;
    if (!inizializzato || vinto() || now <= nextTickTime) return;
    // Counting on from the time the beat was due, not from now, keeps small delays from adding up:
    // due at 10.00, run at 10.02 and with a curve value of 0.5, the next is due at 10.50. At most
    // one beat falls in a step.
    nextTickTime += TickCurve().At(float(now - gameStartTime));
    for (const Ref<Snake>& snake : snakesAlive) snake->AggiungiPezzo();
    tic = !tic;
    AudioManagerExtensionMethod::Play(suonoTempo, {.pitch = tic ? 1 : 0.9f});
}

// ---- Hits ----

void ControllerSnake::SnakeHitSnakeBody(Snake& snakeDead, Snake& snakeAlive) {
    // A hit in the first 0.2 seconds of a round still kills but scores nothing. Nor does a hit on
    // one's own body or on that of a seat on the same side.
    const bool hasRoundBegun = inizializzato && TheWorld().clock.now - gameStartTime > 0.2;
    const auto side = [](const Snake& snake) { return PlayerMethods::Normalize(snake.Seat()); };
    if (hasRoundBegun && side(snakeDead) != side(snakeAlive)) {
        // The point comes before the kill, because the lines below ask vinto() and must already
        // see it.
        AumentaPunteggioGiocatore(snakeAlive.giocatore);
        snakeAlive.ScoreParticles();
        // Beside the crash, and whole on the screen.
        texts->Show("+1", snakeAlive.Seat(), MoveTowards(snakeDead.object.Position().xy(), Vec2(), 2.5f));
        if (vinto())
            for (const Ref<Snake>& snake : snakesAlive) snake->StopMoving();
    }
    const bool hasKilled = Kill(snakeDead);
    StopIfRoundIsOver();
    if (vinto()) snakesRemoveQueue.assign(1, snakeDead);
    if (hasKilled && !startedRemoval) SnakeRemoval();
}

void ControllerSnake::SnakeHitSnakeHead(Snake& snake1, Snake& snake2) {
    // Both die before the round is judged, so two last snakes that meet head on leave nobody
    // alive. If the other head reports the same crash, both kills return false and no second
    // removal starts.
    const bool hasKilled1 = Kill(snake1), hasKilled2 = Kill(snake2);
    StopIfRoundIsOver();
    if ((hasKilled1 || hasKilled2) && !startedRemoval) SnakeRemoval();
}

bool ControllerSnake::IsAlive(const Snake& snake) const {
    return std::ranges::count(snakesAlive, &snake, &Ref<Snake>::Get) > 0;
}

bool ControllerSnake::Kill(Snake& snake) {
    // This makes a repeated report harmless: a snake enters the queue once and its fade is started
    // once per death.
    if (!IsAlive(snake) || std::ranges::count(snakesRemoveQueue, &snake, &Ref<Snake>::Get) > 0) return false;
    snakesAlive.erase(std::ranges::find(snakesAlive, &snake, &Ref<Snake>::Get));
    snakesRemoveQueue.push_back(snake);
    SetButtonActiveForSnake(snake, false);
    return true;
}

void ControllerSnake::SetButtonActiveForSnake(Snake& snake, bool active) {
    if (snake.gameJoystick) snake.gameJoystick->SetJoystickActive(active);
}

// ---- From round to round ----

void ControllerSnake::StopIfRoundIsOver() {
    // Zero is possible as well as one, after a head-on crash. All joysticks go off, including the
    // survivor's, until BeginMoving turns them on again.
    if (snakesAlive.size() > 1) return;
    for (const Ref<Snake>& survivor : snakesAlive) survivor->StopMoving();
    for (const Ref<Snake>& snake : snakesPlaying) SetButtonActiveForSnake(*snake, false);
}

void ControllerSnake::SnakeRemoval() {
    startedRemoval = true;
    for (const Ref<Snake>& snake : snakesRemoveQueue) {
        // Raised here and lowered at the end of RemoveSnakeRoutine, so ResumeRound can tell when
        // the last fade is over.
        ++runningAnimations;
        snake->Run(snake->RemoveSnakeRoutine());
        snake->canUpdateMovement = false;
    }
    snakesRemoveQueue.clear();
    startedRemoval = false;
    Run(ResumeRound());
}

// Several may wait at once. The first begins the new round, so the others find everybody alive.
Routine ControllerSnake::ResumeRound() {
    // While two or more are alive there is no wait: of three snakes one dies, and the other two
    // carry on as it fades.
    if (snakesAlive.size() <= 1) {
        while (runningAnimations > 0) co_await RealSeconds(0.025f);
        co_await RealSeconds(0.2f);
    }
    if (vinto()) co_return;
    // The count is taken afresh, since another waiting routine may have refilled snakesAlive
    // during the pauses.
    if (snakesAlive.size() <= 1)
        ResetRound();
    else
        for (const Ref<Snake>& snake : snakesAlive) snake->BeginMoving(false);
}

void ControllerSnake::ResetRound() {
    // This also starts the 0.2 seconds without points anew and takes the beat curve back to its
    // beginning.
    RestartBeat();
    snakesRemoveQueue.clear();
    snakesAlive = snakesPlaying;
    for (const Ref<Snake>& snake : snakesPlaying) {
        snake->ResetSnake();
        snake->CompariPrimiPezzi();
    }
    // ResetSnake uses the place noted when the match began. The starts may have moved with the
    // screen since, so the heads are put on their present places afterwards.
    for (const auto& [player, snake] : playersSnakes) snake->object.SetPosition(StartOf(*snake));
}

} // namespace Ostrevan::Brisolas::Snake
