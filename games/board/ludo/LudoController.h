// A race around a ring of stones. A six brings a piece out, a capture opens the seat's home lane, and the
// first piece to reach its goal by exact count wins. Sixes and captures give another roll.
#pragma once

#include "games/board/ludo/Piece.h"
#include "games/common/Die.h"

namespace Ostrevan::NPlayers::Ludo {

class LudoController : public LevelController {
public:
    static inline PerWorld<Ref<LudoController>> instance;

    using Pieces = std::vector<Ref<Piece>>;
    struct BotOption {
        int die = 0;
        Ref<Piece> piece; // none for a die that moves nothing
    };

    // ---- Each seat's things ----
    Ref<Slot> redStart, blueStart, greenStart, yellowStart;
    Ref<Slot> redLocked, blueLocked, greenLocked, yellowLocked; // carry the padlocks
    Pieces redPieces, bluePieces, greenPieces, yellowPieces;
    Ref<Object> redDice, blueDice, greenDice, yellowDice;                         // where the die rests
    Ref<Object> redDiceEffect, blueDiceEffect, greenDiceEffect, yellowDiceEffect; // "you may roll"
    Ref<Object> redRing, blueRing, greenRing, yellowRing;                         // "it is your turn"

    // ---- The scene ----
    Ref<Camera> mainCamera;
    Ref<Die> dice;
    Ref<Bottone> currentButton; // for a template that rolls by a button
    Ref<Object> killEffectTransform, padlockEffectTransform;
    Ref<Particles> killEffect, padlockEffect;
    std::vector<Ref<Object>> objectsToHideIn2P, objectsToHideIn3P, objectsToHideIn4P;
    Ref<Object> bottomTextObject, topTextObject; // tell of the third six
    Ref<Object> closeButton;
    SoundRef moveSound, diceSound, diceSixSound, unlockPieceSound, unlockPadlockSound, winSound, killSound;
    SoundRef stuckSound;

    // ---- Tuning; times are seconds ----
    float delayAfterGameEnd = 0, delayAfterThirdSix = 0, delayBotTurn = 0.1f;
    float changeColorSpeed = 0;
    float moveToTableDuration = 0;
    Curve moveToTableCurve;
    float diceRollDuration = 0, delayBetweenDiceAndMove = 0;
    float diceRadius = 0; // within which a press rolls it
    float chanceOf6WithAllLocked = 0;
    // From a uniform draw to how good an option the computer takes: 0 is its worst, 1 its best.
    Curve botEasyCurve, botMediumCurve, botHardCurve;

    // ---- A template may set these, but nothing reads them ----
    Ref<Object> currentDicePlace;
    int redPlayersLocked = 0, bluePlayersLocked = 0, greenPlayersLocked = 0, yellowPlayersLocked = 0;
    Ref<Bottone> topButton, bottomButton;
    float delayToShowButtonAtStart = 0, delayToShowButtonAtTurnChange = 0;
    Color blueSlotColor2PG, redSlotColor2PG;

    // ---- The game as it runs ----
    Player currentPlayer = Player::RED;
    bool redCanWin = false, blueCanWin = false, greenCanWin = false, yellowCanWin = false; // open padlocks
    bool gameOver = false;
    int sequenceOf6 = 0;  // sixes of this turn
    int rolled = 0;       // the value of the last roll
    bool isStuck = false; // while the die shows a value that no piece can use

    // ---- Seats ----
    bool CanWin(Player player) const;
    bool IsBot() const { return gameView()->IsPlayerBot(currentPlayer); }
    const Pieces& GetPieces(Player player) const;
    Ref<Slot> GetStartSlot(Player player) const;
    Ref<Object> GetDicePosition(Player player) const;
    bool AreAllLocked(Player player) const;
    void AllowPlayerToWin(Player player);

    // ---- Turns ----
    void StartGame(Player startingPlayer);
    void ChangeTurn();
    void TakeTurn();
    void ButtonTakeTurn();
    // One roll and all that comes of it.
    Routine TurnRoutine();
    // The same for a die that is decided; the option's piece is the computer's.
    Routine PlayRoll(BotOption option);
    Routine RotateDice(int diceValue);
    Routine UnlockPieceRoutine(Ref<Piece> closestPiece, Ref<Slot> startSlot);
    void EndGame(Player winner);

    void ActivateDiceEffect();
    void DeactivateDiceEffect();
    void ActivateRing();
    void DeactivateRings();
    static float Easing(float x) { return (1 - std::cos(PI * x)) / 2; }

    // ---- The computer, which picks its die together with its piece (LudoBot.cpp) ----
    // The best first.
    std::vector<BotOption> GetBotOptionsList() const;
    // Lower is better.
    int GetMoveValue(const BotOption& move) const;
    BotOption GetBotMove() const;

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    void BeginTurn(Player player, float botDelay);
    void PlaceDice();
    void HideMessages();
    // The piece that a press of this frame takes, or none.
    Piece* PressedPiece() const;
    Routine ShowThirdSix();
    Routine Capture(Ref<Piece> hunter, Pieces killed);
    void RollAgain();
};

} // namespace Ostrevan::NPlayers::Ludo
