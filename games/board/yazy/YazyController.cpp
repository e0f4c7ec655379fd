/*
 * Runs the game from turn to turn, for people and for the computer. BeginTurn resets the dice and
 * the sheet; then a person rolls through RollDices, or BotRoutine plays a prepared turn, and both
 * share RollDicesRoutine. Writing a cell leads to OnElementChosen, which passes the turn on or
 * ends the game. The field turns steers most checks: 3 before the first roll, down to 0 after the
 * last, and -1 once the turn is closed. The computer doesn't count it down.
 */
#include "games/board/yazy/YazyController.h"

#include "games/board/yazy/BotPlan.h"
#include "games/board/yazy/SheetLook.h"
#include "games/common/SeatAngle.h"
#include "runtime/input/Input.h"

namespace Ostrevan::NPlayers::Yazy {

DESCRIBE(YazyController, LevelController) {
    FIELDS(look, mainCamera, topButton, bottomButton, board, backgroundTransform, dicesParentTransform,
           overlay, tutorial, dialoguePivot, tutorialCanvasGroup, tutorialText, boardSize, previewScoreColor,
           scoreColor, changeColorSpeed, columnAnimationDelay, rotationCurve);
    FIELDS(overlayDuration, rotationDuration, diceRollDuration, boardChangesDuration, delayOnFirstTurn);
    FIELDS(easyCurve, mediumCurve, hardCurve, botDelayOnFirstTurn);
    FIELDS(boardYPositionOnBotTurn, backgroundYPositionOnBotTurn, dicesYPositionOnBotTurn);
    FIELDS(originalBoardYPosition, originalBackgroundYPosition, originalDicesYPosition);
    FIELDS(rollDicesSound, selectDiceSound, unselectDiceSound, clickOptionSound, yazySound);
    NOT_EMPTY(dicePlaces, rows, buttons, buttons2v2, redChances, blueChances, greenChances, yellowChances,
              red2Chances, blue2Chances, redChancesInactive, blueChancesInactive, greenChancesInactive,
              yellowChancesInactive, red2ChancesInactive, blue2ChancesInactive);
    OPERATIONS(RollDices, ChangeTurn);
}

static Dices DrawDices() {
    Dices dices;
    for (int& value : dices) value = TheWorld().random.Int(1, 7);
    return dices;
}

// ---- Start and end ----

void YazyController::OnStarted() {
    using enum Player;
    LevelController::OnStarted();
    gameView()->ShowPlayerStartSelection({this, &YazyController::StartGame});
    gameView()->ShowBannerAd();

    const bool inTeams = gameView()->playingTeamMatch();
    *PLAYERS_ORDER = {RED, BLUE, inTeams ? RED2 : GREEN, inTeams ? BLUE2 : YELLOW};
    // UpdateButtons matches buttons and PLAYERS_ORDER by index, so both must be final before it is
    // called.
    if (inTeams) buttons = buttons2v2;
    UpdateButtons();
    DisableAllChances();
    SetDiceStars(true);
    // The sheet has cells for four; those beyond the columns in play are blanked. With four
    // columns the rest is empty and nothing happens.
    for (const Ref<Row>& row : rows)
        for (const Ref<RowElement>& unused : std::span(row->elements).subspan(ColumnsInPlay()))
            unused->DisableAll();
}

// ---- Taps ----

void IYazyTouchable::Register() { YazyController::instance->touchables.push_back(this); }

void YazyController::OnFrame() {
    if (currentPlayer != NOBODY)
        EaseGround(*mainCamera, PlayerMethods::GetBackgroundColor(currentPlayer), changeColorSpeed);
    // Comes before the taps, so that HandleTap converts pixels with the camera as it is fitted in
    // this frame.
    FitBoard();
    // Any finger will do: somebody's resting thumb must not lock the sheet.
    for (const Touch& touch : input->Touches())
        if (canTap() && touch.phase == Touch::Phase::Began) HandleTap(touch.point);
}

void YazyController::HandleTap(Vec2 pixel) {
    if (isFocused) {
        // A tap closes the explanation only when it has fully appeared. Earlier taps are
        // swallowed, so they reach nothing beneath it.
        if (tutorialCanvasGroup->alpha >= 1) Unfocus();
        return;
    }
    const Vec2 point = mainCamera->ScreenToWorld(pixel).xy();
    // Each touchable checks its own box and the state of the game, so what one of them changes
    // already holds for the next.
    for (IYazyTouchable* touchable : touchables) touchable->TryInteract(point);
}

// ---- Turns ----

void YazyController::StartGame(Player startingPlayer) {
    // When RED starts against the computer no board movement follows that would open the table, so
    // taps must be allowed here.
    SetCanTap(startingPlayer == Player::RED);
    BeginTurn(startingPlayer);
    UpdateChances();
}

void YazyController::ChangeTurn() {
    // This is called with a delay, and the game may have been decided in the meantime.
    if (gameWon()) return;
    ShowDices(false);
    for (const Ref<DicePlace>& place : dicePlaces) place->ResetRotation();
    DisableAllChances();
    BeginTurn(gameView()->GetNextPlayerInTurnCycle(currentPlayer));
    // BeginTurn has already switched the player, so this is the way back from the computer's turn.
    // The way there is part of BotRoutine.
    if (isVsComputer && !IsBotTurn())
        Run(MoveBoardRoutine(originalBoardYPosition, originalDicesYPosition, originalBackgroundYPosition,
                             boardYPositionOnBotTurn, backgroundYPositionOnBotTurn));
}

void YazyController::BeginTurn(Player player) {
    turns = ROLLS;
    currentPlayer = player;
    gameView()->ChangeTurn(player);
    Character::ShowTurn(object, player);
    // Kept dice hold their old value in RollDicesRoutine, so all must be released for the first
    // roll to throw all five.
    for (const Ref<DicePlace>& place : dicePlaces) place->SetSelected(false);
    SetupTurn();
    SetDiceStars(true);
    UpdateButtons();
    if (IsBotTurn()) Run(BotRoutine());
    if (!isVsComputer) Run(RotateRoutine(board->LocalEuler(), {0, 0, SeatAngle(player)}));
}

void YazyController::RollDices() {
    if (rollingDice || turns <= 0) return;
    ShowDices(true);
    SetCanTap(false);
    SetDiceStars(false);
    // Counted down before UpdateChances, which lights the lamps by this number.
    --turns;
    UpdateChances();
    // Set before taps can return: if the board comes to rest during the roll, OpenTable sees this
    // and leaves them closed.
    rollingDice = true;
    isFirstTurn = false;
    DisableAllButtons();
    const Dices values = DrawDices();
    AudioManagerExtensionMethod::Play(rollDicesSound);
    Run(RollDicesRoutine(values));
}

Routine YazyController::RollDicesRoutine(Dices results) {
    inited = true;
    FreezeElements();
    for (std::size_t slot = 0; slot < DICES; ++slot) {
        DicePlace& place = *dicePlaces.at(slot);
        if (place.isSelected) {
            // A kept die overrides the drawn number: if 2 6 1 4 3 is drawn while the first two
            // slots keep 5 5, the result is 5 5 1 4 3.
            results[slot] = place.currentDiceValue;
        } else {
            place.currentDiceValue = results[slot];
            place.Run(place.RotateDice(results[slot]));
        }
    }
    // The dice tumble in routines of their own that nobody awaits here. Waiting as long, and a
    // little more, keeps the scores from appearing early.
    co_await Seconds(diceRollDuration);
    co_await Seconds(0.1f);

    const std::map<Score, int> previews = GetScores(results);
    // After a person's last roll all dice count as kept, which also turns the prompt to writing.
    // The computer's count stays above zero, so its plan alone decides what is kept.
    if (turns != 0)
        UpdateButtons();
    else
        for (const Ref<DicePlace>& place : dicePlaces) place->SetSelected(true);
    for (const Ref<Row>& row : rows) row->SetPreviewScore(previews, currentPlayer);
    // Must follow the previews, since a cell becomes clickable only when it has a text.
    SetupTurn();

    const bool areAllEqual = previews.at(Score::YAZY) > 0;
    look->ShowRoll(areAllEqual);
    if (areAllEqual) {
        AudioManagerExtensionMethod::Play(yazySound);
        for (const Ref<DicePlace>& place : dicePlaces) place->yazyParticle->Restart();
    }
    rollingDice = false;
    if (!IsBotTurn()) SetCanTap(true);
}

bool YazyController::AllDicesSelected() const {
    return std::ranges::all_of(dicePlaces, [](const auto& place) { return place->isSelected; });
}

// Not only in OnElementChosen: a full column celebrates first, and meanwhile nobody may roll or open a row's
// explanation.
void YazyController::CloseTurn() {
    // Below zero and not 0, because at 0 the result of the last roll may still be written.
    turns = -1;
    SetCanTap(false);
    DisableAllButtons();
}

void YazyController::OnElementChosen() {
    // Needed again here, as the computer writes through ForceInteract and hasn't closed its turn
    // before.
    CloseTurn();
    if (!std::ranges::all_of(rows, [](const auto& row) { return row->AllUsed(); }))
        return CallLater(1, {this, &YazyController::ChangeTurn});
    GameFinished();
    Character::ShowEnd(object);
}

// ---- The computer ----

Routine YazyController::BotRoutine() {
    SetCanTap(false);
    isMovingBoard = true;
    co_await MoveBoardRoutine(boardYPositionOnBotTurn, dicesYPositionOnBotTurn, backgroundYPositionOnBotTurn,
                              originalBoardYPosition, originalBackgroundYPosition);
    if (isFirstTurn) co_await Seconds(botDelayOnFirstTurn);
    isFirstTurn = false;
    co_await Seconds(0.5f);
    SetDiceStars(false);

    RollGrid grid;
    for (Dices& roll : grid) roll = DrawDices();
    std::vector<Score> availableScores;
    for (const Ref<Row>& row : rows)
        if (!row->ElementOf(Player::BLUE).isUsed) availableScores.push_back(row->score);
    // Without a free category PlanTurn would have nothing to aim for, and GetBiggestScore would
    // throw.
    if (availableScores.empty()) co_return;

    // A random point from the difficulty's interval goes through the curve, and the result is the
    // rank of the hand that PlanTurn picks.
    const Curve& curve = OfDifficulty(difficultySetting, easyCurve, mediumCurve, hardCurve);
    const BotPlan plan =
        PlanTurn(grid, availableScores, curve.At(RastelFramework::Random(GetDifficultyInterval())));

    ShowDices(true);
    // Ends early once the plan keeps everything: with 1 1 2 2 2 in keepAfterRoll the third roll is
    // left out.
    for (int roll = 1; roll <= ROLLS && !AllDicesSelected(); ++roll) {
        AudioManagerExtensionMethod::Play(rollDicesSound);
        co_await RollDicesRoutine(grid[roll - 1]);
        for (std::size_t slot = 0; slot < DICES; ++slot)
            if (plan.keepAfterRoll[slot] == roll) dicePlaces[slot]->SetSelected(true);
        co_await Seconds(AllDicesSelected() ? 1 : 0.2f);
    }

    // The planned hand only decides the row. The points written are the row's preview from the
    // last roll shown.
    const Score best = GetBiggestScore(availableScores, plan.hand).first;
    const auto row = std::ranges::find(rows, best, [](const auto& each) { return each->score; });
    (*row)->ElementOf(Player::BLUE).ForceInteract();
}

} // namespace Ostrevan::NPlayers::Yazy
