// Sea battle. One against one, each side hides its ships on a board of its own and then shoots at the
// other's; three or four shoot at one board that is filled at random. A hit scores and shoots again, a miss
// passes the turn, and the last ship of a board ends the game.
//
// ControllerBattleship.cpp sets it up; the rest is in ControllerPlacement, ControllerTurns and ControllerBot.
#pragma once

#include "games/board/battleship/BattleshipBoard.h"
#include "games/board/battleship/BattleshipCanon.h"
#include "games/board/battleship/BattleshipGameUI.h"
#include "games/board/battleship/BattleshipPlacementShip.h"
#include "games/board/battleship/BattleshipPlacementUI.h"
#include "games/board/battleship/BattleshipSettings.h"
#include "games/common/FloatingTexts.h"

namespace Ostrevan::NPlayers::Battleship {

class ControllerBattleship : public LevelController {
public:
    // ---- Rules ----
    int _hitScore = 1, _shipScore = 3; // the hit that sinks a ship earns both
    BattleshipDifficultySettings _1v1DifficultySettings;
    BattleshipMultiplayerSettings _multiplayerSettings;
    std::vector<Ref<BattleshipPlacementShip>> _placementShips; // the fleet of one against one
    bool _placeByTap = false, _gapBetweenShips = false, _usePlacementTimer = false;

    // ---- Seconds ----
    float _timeToPlaceShips = 0, _delayBetweenShipsAppearing = 0, _messageTime = 5;
    float _autoPlacementAnimationTime = 0.15f, _autoPlacementTimeBetweenShips = 0.1f;
    float _botTimeToPlaceShips = 0.2f, _botDelayAfterPlacingShips = 0.2f;
    Vec2 _botPlayTime{0.75f, 1.5f};
    float _delayToPassTurn = 0.5f, _delayToChangeBackground = 0.2f, _delayToStartTurn = 1;
    float _backgroundCrossfadeTime = 0.5f, _gameEndDelay = 0.5f, _endGameTimeToShowShips = 0.5f;

    // ---- Looks ----
    float _hitShakeIntensity = 0.5f, _missShakeIntensity = 0.2f;
    float _endGameShipOpacity = 0.5f, _vsBotShipOpacity = 0.5f;
    Curve _autoPlacementAnimationCurve;
    Color _cellColor, _hitCellColor;
    Color _validCellColor{0, 1, 0}, _invalidCellColor{1, 0, 0}, _unavailableCellColor{0.5f, 0.5f, 0.5f};
    Color _overlappingShipColor{0.5f, 0.5f, 0.5f, 0.5f}, _overlappingShipElementColor{1, 1, 1, 0.5f};
    Color _4pDestroyedShipColor{0.5f, 0.5f, 0.5f};
    // By GetPlayerIndex.
    std::vector<Color> _playerShipColors{4, Color()}, _uiShipColors{2, Color()};
    std::vector<Color> _uiShipDestroyedColors{2, Color(0, 0, 0)};

    // ---- What it is made of ----
    Ref<Camera> _camera;
    Ref<Shaker> _cameraShaker;
    Ref<BattleshipCell> _cellTemplate;
    std::vector<Ref<BattleshipCanon>> _canons, _4pCannons;
    Ref<Object> _backgroundRed, _backgroundBlue;
    std::vector<Ref<Object>> _placementShipsContainers; // by board
    Ref<BattleshipGameUI> _gameUI;
    Ref<Placement::BattleshipPlacementUI> _placementUI;
    Ref<Particles> _missParticle, _hitParticle, _winParticle; // each is moved to where it plays
    Ref<FloatingTexts> _floatingTexts;
    BattleshipAudio _audio;

    // Nothing depends on these.
    int _4pShipScore = 3;
    std::vector<Color> _playerColors;
    float _backgroundMargin = 0;

    // ---- The game as it runs ----
    bool IsPlacingAShip = false; // a piece is held, or flies to its place

    bool Is1v1() const { return _is1v1; }
    bool PlaceMode() const { return _placeMode; }
    Player CurrentPlayer() const { return _currentPlayer; }
    Difficulty CurrentDifficulty() const { return difficultySetting; }
    // The one that is being filled or shot at.
    BattleshipBoard& CurrentBoard() { return _boards.at(_currentBoardIndex); }
    BattleshipBoard& BoardOf(Player owner) { return _boards.at(GetPlayerIndex(owner)); }
    const std::vector<BattleshipPlacementShip*>& CurrentPieces() const {
        return _placementShipsByBoard.at(_currentBoardIndex);
    }
    int CurrentPlacementShipIndex() { return int(CurrentBoard().EmptyPlacedShips().size()); }

    // ---- Settings, for its parts ----
    Vec2Int BoardSize() const;
    float CellSize() const;
    Vec2 BoardOffset() const;
    // The fleet of the shared board; none in one against one.
    const std::vector<Ref<BattleshipShip>>* Ships() const {
        return _is1v1 ? nullptr : &_multiplayerSettings.Ships;
    }
    bool PlaceByTap() const { return _placeByTap; }
    bool GapBetweenShips() const { return _gapBetweenShips; }
    const BattleshipAudio& Audio() const { return _audio; }
    BattleshipCell& CellTemplate() const { return *_cellTemplate; }
    float AutoPlacementAnimationTime() const { return _autoPlacementAnimationTime; }
    float AutoPlacementTimeBetweenShips() const { return _autoPlacementTimeBetweenShips; }
    const Curve& AutoPlacementAnimationCurve() const { return _autoPlacementAnimationCurve; }
    Color CellColor() const { return _cellColor; }
    Color ValidCellColor() const { return _validCellColor; }
    Color InvalidCellColor() const { return _invalidCellColor; }
    Color UnavailableCellColor() const { return _unavailableCellColor; }
    Color OverlappingShipColor() const { return _overlappingShipColor; }
    Color DestroyedShipColor4P() const { return _4pDestroyedShipColor; }
    static int GetPlayerIndex(Player player);
    Color GetPlayerShipColor(Player player) const { return _playerShipColors.at(GetPlayerIndex(player)); }

    // ---- The current board ----
    Maybe<BattleshipShip> FindShipWithCell(const BattleshipCell* cell) {
        return CurrentBoard().FindShipWithCell(cell);
    }
    bool ValidatePosition(Vec2Int position) {
        return CurrentBoard().ValidatePosition(position.x, position.y);
    }
    bool ValidatePlacementPosition(Vec2Int size, Vec3 position) {
        return CurrentBoard().ValidatePlacementPosition(size, position);
    }
    BattleshipCell* GetCellAtWorldPosition(Vec3 position) {
        return CurrentBoard().GetCellAtWorldPosition(position);
    }
    Vec3 GetBoardCornerMin() { return CurrentBoard().GetCornerMin(); }
    Vec3 GetBoardCornerMax() { return CurrentBoard().GetCornerMax(); }
    void SetCellsColor(Color color, Vec2Int position, Vec2Int size) {
        CurrentBoard().SetCellsColor(color, position, size);
    }
    void ResetCellsColor() { CurrentBoard().ResetAvailableCellsColor(); }
    BattleshipShip& PlaceShip(BattleshipShip& model, Vec2Int position, std::optional<int> rotation) {
        return CurrentBoard().PlaceShip(model, position, rotation);
    }
    // Each rotation that has room is as likely as any other. None where it fits nowhere.
    BattleshipShip* PlaceShipRandom(BattleshipShip& model);

    // ---- The start ----
    void OnStarted() override;
    void Initialize() override;
    void InitializePlacingBoards();
    void SetupSingleBoard();
    void PlaceShipsAuto();

    // ---- Hiding the fleets ----
    void SetupPlacingBoard(int boardIndex);
    void PlacementOkButtonClicked();
    // Also shows the OK button, or takes it away.
    bool CheckIfAllShipsArePlaced();
    bool CheckIfAllShipsArePlaced(const BattleshipBoard& board) const;
    bool CheckIfAllBoardsAreSetup() const;
    // A fleet that is complete is dealt anew.
    void PlaceRemainingShipsAtRandom(bool hideShips, float timeBetweenShips, bool animated,
                                     Callback<void()> callback = {});
    // The same until all ships have found room; a fleet that is complete stays as it is.
    void CompleteFleet(bool hideShips, float timeBetweenShips, bool animated, Callback<void()> callback);
    // Tries again those pieces that lie where they may not stay.
    void PlaceEmptyShips();
    void ClearPlacedShips(bool checkIfAllShipsArePlaced);
    void RemoveShip(BattleshipShip& ship, bool checkIfAllShipsArePlaced);
    void AddEmptyShip(BattleshipPlacementShip& piece);
    void RemoveEmptyShip(BattleshipPlacementShip& piece);
    void ReturnToTray(BattleshipPlacementShip& piece);
    void UpdateShipsSorting();
    void SetCellColorValidation();
    void SetCellColorValidation(const BattleshipPlacementShip& piece);
    void SetShipsRotationElementColor();
    void ValidatePlacedShips();

    // ---- Turns ----
    void NextPlayer() { NextPlayer(0); }
    void NextPlayer(float delay);
    void ChangePlayer();
    // Shoots at the cell, or places a piece on it.
    void OnTouchCell(BattleshipCell& cell);
    void CheckEndGame();
    BattleshipCanon* GetPlayerCannon(Player player) const;
    void HideCannons();

    // ---- The computer ----
    void BotPlay();
    // `empty` is whether it would like to find water.
    BattleshipCell* GetCellAdjacentToLastHit(bool empty, bool singleDirection);
    Vec2Int GetBotDirection(int x, int y, bool empty);

    // ---- Effects ----
    void SetBackgroundColor(Color color, Callback<void()> callback = {});
    void ShakeCamera(float intensity) { _cameraShaker->OneShot(intensity, 0.15f); }
    void PlayAudio(const SoundRef& clip) { AudioManager::Instance()->Play(clip); }
    void PlayAudioRandomPitch(const SoundRef& clip) { AudioManager::Instance()->PlayWithRandomPitch(clip); }

private:
    bool IsBotsTurn() const { return gameView()->IsPlayerBot(_currentPlayer); }
    Player PlayerAfterCurrent() const { return gameView()->GetNextPlayerInTurnCycle(_currentPlayer); }
    const std::vector<Ref<BattleshipCanon>>& Cannons() const { return _is1v1 ? _canons : _4pCannons; }
    void AddBoard(std::optional<Player> owner);
    void AddPieces(Player owner);

    void BeginPlacingTurn();
    void OpenPlacingBoard();
    Routine ShowPlacementShips();
    void PlaceNextPieceOn(const BattleshipCell& cell);
    void SetupNextSide();
    void BeginPlay();
    Routine Deal(bool hideShips, float timeBetweenShips, bool animated);
    Routine TellOnceDealt(Callback<void()> callback);
    Routine DealUntilComplete(bool hideShips, float timeBetweenShips, bool animated,
                              Callback<void()> callback);
    Routine BotPlacementRoutine();

    void ShowTurn();
    void StartTurn();
    void AwaitShot();
    void Land(BattleshipCell& cell);
    void Miss(BattleshipCell& cell);
    void Hit(BattleshipCell& cell);
    void Sink(BattleshipShip& ship);
    Routine EndGameRoutine();

    Routine BotRoutine();
    Maybe<BattleshipCell> ChooseBotCell();

    bool _is1v1 = false, _placeMode = false;
    Player _firstPlayer = Player::RED, _currentPlayer = Player::RED;
    std::vector<BattleshipBoard> _boards; // RED's and BLUE's, or the shared one
    int _currentBoardIndex = 0;
    std::vector<std::vector<BattleshipPlacementShip*>> _placementShipsByBoard;
    RoutineHandle _deal, _completion; // one at a time; a completion outlives its deals
    Color _defaulBackgroundColor;

    BattleshipCell* _lastCellHit = nullptr;
    Vec2Int _botDirection; // along which the computer follows up its hits
    bool _botIsPlaying = false;
};

} // namespace Ostrevan::NPlayers::Battleship
