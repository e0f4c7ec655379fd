/*
 * The controller runs the rounds over a grid of tiles that wear out. Each physics step it wears
 * the tiles beneath every living penguin and lets one without any fall. A fall reaches HandleFall,
 * which takes the penguin off the living; when one is left, a routine settles win or draw and
 * waits. Then Reset lays new ice and starts a countdown, which ends in Initialize and puts the
 * penguins back.
 */
#include "games/arcade/broken_tiles/BrokenTilesController.h"

#include "frames/ParticlePlayerWinner.h"

namespace Ostrevan::Brisolas::BrokenTiles {

// The last two go down in one hole when they are this close, and nobody scores.
constexpr float DRAW_DISTANCE = 0.55f, DRAW_PAUSE = 2;

DESCRIBE(BrokenTilesController, LevelController) {
    type.Order(-5); // after the joysticks have registered, and before penguins that don't play could
    FIELDS(gridParent, tileTemplate, redPlayer, bluePlayer, greenPlayer, yellowPlayer, onWinParticlesPosition,
           floatingTexts, gridSize, difficultyRadiusRatio, defaultRadiusRatio, endGameDelay, endRoundDelay,
           onWinParticles);
    FIELDS(onTileStepSound, onTileBreakSound, onFallStartSound, onFallEndSound, startSpawnSound,
           endSpawnSound);
    NOT_EMPTY(players, playersPenguins);
    type.Refuses<[](const BrokenTilesController& game) {
        return std::min(game.gridSize.x, game.gridSize.y) < 4 ? "four penguins need 4 by 4 tiles" : "";
    }>();
}

// ---- Setting up ----

void BrokenTilesController::OnStarted() {
    LevelController::OnStarted();
    // The tiles must exist before ResetPenguins, because the bot builds its nodes from them.
    GenerateGrid();
    SetPlayers();
    if (!isVsComputer)
        radiusRatio = defaultRadiusRatio;
    else if (difficultySetting <= Difficulty::Hard)
        radiusRatio = OfDifficulty(difficultySetting, difficultyRadiusRatio);
    // The red penguin's collider and scale give the one reach that is used for all penguins.
    radiusGroundValue = redPlayer->Get<CircleCollider>()->radius * radiusRatio * redPlayer->LocalScale().x;
    SetJoysticks();
    ResetPenguins();
}

void BrokenTilesController::GenerateGrid() {
    const float shift = gridSize.x % 2 == 0 ? 0.5f : 0;
    const Vec2 first =
        gridParent->Position().xy() - Vec2(shift + float(gridSize.x / 2), shift + float(gridSize.y / 2));
    grid.Fill(gridSize);
    for (int row = 0; row < gridSize.y; ++row)
        for (int column = 0; column < gridSize.x; ++column) {
            Object& copy = tileTemplate->Copy(gridParent.Get(), first + Vec2(float(column), float(row)));
            const auto tile = copy.Get<BrokenTilesTile>();
            tile->gridIndex = {row, column};
            // A Cell has the column first and a GridIndex the row: the third tile of row 0 has
            // index {0, 2} and lies in cell {2, 0}. The copy is switched on last, when both are
            // set.
            grid[{column, row}] = tile;
            copy.SetActive(true);
        }
}

void BrokenTilesController::DestroyGrid() {
    // The grid still holds the destroyed tiles after this, so GenerateGrid has to follow before
    // anything looks one up.
    for (const Ref<BrokenTilesTile>& tile : grid) tile->object.Destroy();
}

void BrokenTilesController::SetPlayers() {
    // Seats without a human leave the list here; SetBot puts the computer's penguin back in at the
    // end.
    std::erase_if(players, [](const Ref<BrokenTilesEntity>& penguin) {
        return !gameView()->IsPlayerPlaying(penguin->myPlayer) || gameView()->IsPlayerBot(penguin->myPlayer);
    });
    if (isVsComputer) SetBot();
    greenPlayer->SetActive(gameView()->IsPlayerPlaying(Player::GREEN));
    yellowPlayer->SetActive(gameView()->IsPlayerPlaying(Player::YELLOW));
}

void BrokenTilesController::SetBot() {
    // The blue penguin carries both a human's component and a bot's, and only one of them may
    // steer it.
    bluePlayer->Get<BrokenTilesPlayer>()->SetEnabled(false);
    bot = bluePlayer->Get<BrokenTilesBot>();
    players.push_back(bot);
    bot->SetEnabled(true);
    greenPlayer->SetActive(false);
    yellowPlayer->SetActive(false);
}

void BrokenTilesController::SetJoysticks() {
    for (const Ref<BrokenTilesPlayer>& penguin : playersPenguins) {
        // This relies on SetPlayers having run, since it switches off the penguins of empty seats.
        // The handlers are added once for the whole match; adding them again each round would make
        // a press count twice.
        if (!penguin->IsActive()) continue;
        const auto joystick = gameView()->GetJoystickMobile(penguin->myPlayer);
        joystick->eventoOnKeep->Add({penguin.Get(), &BrokenTilesPlayer::OnButtonPress});
        joystick->eventoOnRelease->Add({penguin.Get(), &BrokenTilesPlayer::OnButtonRelease});
    }
}

// ---- Who stands where ----

// In steps, so that the ice bears as long at every frame rate. A fall may close the input halfway through the
// list. The rest still take their turn, so that in a draw both go down. When all lose their ice in one step,
// the last in the list wins.
void BrokenTilesController::OnPhysicsStep() {
    // The first penguin's spawning stands for everyone's, and no ice wears until it is done.
    if (!canTap() || players.front()->isSpawning) return;
    for (const Ref<BrokenTilesEntity>& penguin : players) {
        if (penguin->isDead || roundHasWinner) continue;
        const Tiles tiles = FindPlayerTile(penguin->Place());
        // The tiles were gathered before they wear, so one that breaks in this step still bears
        // the penguin until the next.
        for (BrokenTilesTile* tile : tiles) tile->ReceivePlayerStep();
        if (tiles.empty()) penguin->Fall();
    }
}

Cell BrokenTilesController::FindPlayerTileIndex(Vec2 position) const {
    // Positions are tile centres, so half a tile is added to measure from the corner. A penguin
    // 1.4 to the right of the first centre gives 1.9 and column 1, at 1.6 it gives 2.1 and column
    // 2. Rounding down matters left of the grid: -0.1 becomes -1, which is outside, where a plain
    // cast would give 0.
    const Vec2 inGrid = position - (grid[{0, 0}]->object.Position().xy() - Vec2(0.5f, 0.5f));
    return {int(std::floor(inGrid.x)), int(std::floor(inGrid.y))};
}

BrokenTilesController::Tiles BrokenTilesController::FindPlayerTile(Vec2 position) {
    const Cell cell = FindPlayerTileIndex(position);
    // The penguin's centre decides: once it is off the grid no tile bears it, even if its rim
    // still overlaps one.
    return CheckGridPosition(cell) ? GetUnderlyingTiles(cell, position) : Tiles();
}

BrokenTilesController::Tiles BrokenTilesController::GetUnderlyingTiles(Cell cell, Vec2 position) {
    underlying_.clear();
    // The neighbours are enough while the reach stays below 1, as a tile two cells away has its
    // centre at least 1.5 from the penguin.
    for (const int across : {-1, 0, 1})
        for (const int up : {-1, 0, 1}) {
            const Cell near = cell + Cell{across, up};
            if (!CheckGridPosition(near) || grid[near]->isBroken) continue;
            const Vec2 way = grid[near]->object.Position().xy() - position;
            // The reach is a square: half a tile plus the penguin's radius along each axis. With a
            // radius of 0.2 a tile whose centre is 0.6 away still bears it, and one 0.8 away
            // doesn't.
            if (std::max(std::abs(way.x), std::abs(way.y)) <= radiusGroundValue + 0.5f)
                underlying_.push_back(&*grid[near]);
        }
    return underlying_;
}

// ---- Rounds ----

void BrokenTilesController::Initialize() {
    LevelController::Initialize();
    roundHasWinner = false;
    ResetPenguins();
}

void BrokenTilesController::ResetPenguins() {
    for (IBrokenTilesResettable* penguin : resettables) penguin->Reset();
}

void BrokenTilesController::AddAlivePlayer(BrokenTilesEntity& penguin) {
    // A survivor listed twice would keep the count at 2, and the round would not end.
    if (std::ranges::count(alivePlayers, Ref(penguin)) == 0) alivePlayers.push_back(penguin);
}

void BrokenTilesController::HandleFall(BrokenTilesEntity& penguin) {
    // The last one alive is never taken out, because HandleFallRoutine reads it from the front of
    // the list. While the input is closed falls don't count, so the second penguin of a draw
    // changes nothing.
    if (!canTap() || alivePlayers.size() == 1) return;
    std::erase(alivePlayers, Ref(penguin));
    if (alivePlayers.size() == 1) Run(HandleFallRoutine(penguin.Place()));
}

Routine BrokenTilesController::HandleFallRoutine(Vec2 playerPosition) {
    BrokenTilesEntity& survivor = *alivePlayers.front();
    // Both must be without ground and close: 0.4 apart is a draw, while at 0.6 the one still in
    // the list wins.
    const bool isDraw = !CheckPlayerGround(playerPosition) && !CheckPlayerGround(survivor.Place()) &&
                        Distance(playerPosition, survivor.Place()) <= DRAW_DISTANCE;
    if (!isDraw) AwardRound(survivor);
    // Closing the input before the pause keeps falls during it from starting a second ending.
    SetCanTap(false);
    co_await Seconds(isDraw ? DRAW_PAUSE : endRoundDelay);
    // A point that wins the match ends the rounds, so no new ice is laid.
    if (!gameWon()) Reset();
}

void BrokenTilesController::AwardRound(BrokenTilesEntity& survivor) {
    // From here OnPhysicsStep passes over the penguins, so the winner can't lose its ice later in
    // the same step.
    roundHasWinner = true;
    IncreasePlayerScore(survivor.myPlayer, 1, true, {}, endGameDelay);
    onWinParticlesPosition->SetPosition(survivor.Place());
    for (const Ref<Particles>& particles : onWinParticles)
        ParticleSystemExtension::PlayWithPlayerColor(*particles, survivor.myPlayer);
    OnRoundWon->Invoke(survivor.myPlayer);
}

void BrokenTilesController::Reset() {
    SetCanTap(false);
    // The bot's path leads over tiles that are about to be destroyed, so it must stop before
    // DestroyGrid.
    if (isVsComputer) bot->StopMovement();
    for (const Ref<BrokenTilesEntity>& penguin : players) penguin->Hide();
    DestroyGrid();
    GenerateGrid();
    // The new grid is ready before the countdown ends, as Initialize resets the penguins and the
    // bot then reads the new tiles.
    gameView()->ShowCountdown(gameRotation, {this, &BrokenTilesController::Initialize});
}

} // namespace Ostrevan::Brisolas::BrokenTiles
