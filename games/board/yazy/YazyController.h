// Five dice: roll up to three times, keep what you like, and write the result into a free row of your column.
// When the sheet is full, the highest total wins.
#pragma once

#include "games/board/yazy/DicePlace.h"
#include "games/board/yazy/Sheet.h"
#include "runtime/ui/Image.h"

class CanvasGroup;

namespace Ostrevan::NPlayers::Yazy {

class SheetLook;

// Whose turn it is until the draw has said who begins.
inline constexpr Player NOBODY{};

// Two, three or four.
inline std::size_t ColumnsInPlay() {
    return std::size_t(std::clamp(GameView::instance->playersCount(), 2, 4));
}

class YazyController : public LevelController {
public:
    static inline PerWorld<Ref<YazyController>> instance;
    // Who owns each of the roll buttons.
    static inline PerWorld<std::array<Player, 4>> PLAYERS_ORDER;

    // ---- What the content sets ----
    std::vector<Ref<DicePlace>> dicePlaces;
    std::vector<Ref<Row>> rows;
    std::vector<Ref<Bottone>> buttons, buttons2v2;
    Ref<SheetLook> look;
    Ref<Camera> mainCamera;
    Ref<Object> board, backgroundTransform, dicesParentTransform;
    Ref<Object> topButton, bottomButton; // the board has the screen between them
    Vec2 boardSize;
    // The explanation of a row.
    Ref<Image> overlay;
    Ref<Object> tutorial, dialoguePivot;
    Ref<CanvasGroup> tutorialCanvasGroup;
    Ref<Label> tutorialText;
    // A lamp for each roll: lit, and used up.
    using Lamps = std::vector<Ref<Object>>;
    Lamps redChances, blueChances, greenChances, yellowChances, red2Chances, blue2Chances;
    Lamps redChancesInactive, blueChancesInactive, greenChancesInactive, yellowChancesInactive,
        red2ChancesInactive, blue2ChancesInactive;

    Color previewScoreColor, scoreColor;
    float overlayDuration = 0, rotationDuration = 0, diceRollDuration = 0, boardChangesDuration = 0;
    float columnAnimationDelay = 0, changeColorSpeed = 0, botDelayOnFirstTurn = 0;
    float delayOnFirstTurn = 0; // has no effect
    Curve rotationCurve;
    Curve easyCurve, mediumCurve, hardCurve; // from a point of the difficulty interval to a rank (BotPlan.h)
    // For the computer's turns the sheet slides down, and the dice lie above it.
    float boardYPositionOnBotTurn = 0, backgroundYPositionOnBotTurn = 0, dicesYPositionOnBotTurn = 0;
    float originalBoardYPosition = 0, originalBackgroundYPosition = 0, originalDicesYPosition = 0;
    SoundRef rollDicesSound, selectDiceSound, unselectDiceSound, clickOptionSound, yazySound;

    // ---- The game as it runs ----
    int turns = ROLLS; // rolls left; -1 once a row is written
    Player currentPlayer = NOBODY;
    bool rollingDice = false, isFocused = false, isFirstTurn = true, isMovingBoard = false;
    std::vector<IYazyTouchable*> touchables;

    bool IsBotTurn() const { return gameView()->IsPlayerBot(currentPlayer); }
    bool AllDicesSelected() const;

    // ---- Turns ----
    void StartGame(Player startingPlayer);
    void RollDices();
    Routine RollDicesRoutine(Dices results);
    // A row is written: nothing more can be done in this turn.
    void CloseTurn();
    void OnElementChosen();
    void ChangeTurn();
    Routine BotRoutine();

    // ---- The table (Table.cpp) ----
    void SetupTurn();
    void FreezeElements();
    void SetDiceStars(bool state);
    void UpdateButtons();
    void DisableAllButtons();
    void UpdateChances();
    void DisableAllChances();
    void Focus(const std::string& message);
    void Unfocus();
    Routine FocusRoutine(bool state);
    Routine RotateRoutine(Vec3 beginEuler, Vec3 endEuler);
    Routine MoveBoardRoutine(float boardTargetYPosition, float dicesTargetYPosition,
                             float backgroundTargetYPosition, float boardLastYPosition,
                             float backgroundLastYPosition);

    void OnCreated() override { *instance = *this; }
    void OnStarted() override;
    void OnFrame() override;

private:
    void BeginTurn(Player player);
    void HandleTap(Vec2 pixel);
    void ShowDices(bool state);
    void FitBoard();
    void OpenTable();
    std::pair<const Lamps&, const Lamps&> ChancesOf(Player player) const;
};

} // namespace Ostrevan::NPlayers::Yazy
