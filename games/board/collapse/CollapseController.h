// Chain reaction. A player's first move places a 3, each later one raises a piece of theirs. A 4 bursts into
// its neighbours, takes them over and raises them, so that they may burst in turn. The last owner wins.
#pragma once

#include "games/board/collapse/CollapseCPU.h"
#include "runtime/sound/SoundSource.h"

namespace Ostrevan::NPlayers::Collapse {

class CollapseController : public LevelController {
public:
    // ---- What the content sets ----
    Ref<Camera> _gameCamera;
    Ref<CollapseCPU> _gameCPU;
    Ref<CollapseInput> _gameInput;
    Ref<CollapseBoardPiece> _boardPieceTemplate;
    Ref<Object> _boardPieceContainer;
    Ref<SoundSource> _createPieceAudio, _upgradePieceAudio, _expandPieceAudio, _stealPieceAudio;
    Color _redPieceColor, _bluePieceColor, _yellowPieceColor, _greenPieceColor;
    Ref<CollapseBoardLayout> _boardLayoutForTwo, _boardLayoutForThree, _boardLayoutForFour;
    Vec2 _delayToStartTurnCPU;
    SoundRef refusalSound, outSound;

    // ---- The match ----
    Ref<CollapseBoardLayout> _boardLayoutSelected;
    Spaces _boardSpaces;
    Player _currentPlayerTurn = Player::RED;
    std::vector<Player> _playersWithFirstPiece, _playersThatLost; // in the order in which they did
    Spaces _expandingList; // once for each burst under way; the turn passes when it is empty

    void OnStarted() override;
    void OnPlayerStartSelected(Player player);
    void OnBoardSpaceTouched(Space boardSpace);

    void CreateFirstBoardPiece(Space boardSpace, Player playerOwner);
    void UpgradeBoardPiece(Space boardSpace);
    void CreateNewBoardPieceOnExpansion(Space fromBoardSpace, Space toBoardSpace, Player playerOwner);
    Ref<CollapseBoardPiece> CreateTemporaryBoardPieceOnUpgrade(Space fromBoardSpace, Space toBoardSpace,
                                                               Player playerOwner);
    void StealBoardPiece(Space boardSpace, Player newPlayer);

    bool HasFirstPiece(Player player) const { return std::ranges::count(_playersWithFirstPiece, player) > 0; }
    bool HasLost(Player player) const { return std::ranges::count(_playersThatLost, player) > 0; }
    int CountPiecesOf(Player player) const;
    bool BoardContainsPiecesOfPlayer(Player player) const { return CountPiecesOf(player) > 0; }
    std::optional<Player> BoardIsCompletedByPlayer() const;
    void ChangePlayersScores();
    void CompleteMatch();
    Color GetPieceColor(Player player) const;

    Routine ExpandPieceRoutine(Space boardSpace, Player currentPlayer);
    Routine UpgradeBoardPieceOnExpansionRoutine(Space originalBoardSpace, Space boardSpaceToUpgrade,
                                                Player playerOwner);
    Routine ChangePlayerRoutine(bool checkEndgame);
    Routine StartCPUTurnRoutine();

private:
    void BeginTurn();
    void Refuse();
    void ShowMoods();
    void Splash(Space space, Player player, float size) const;
    void PlacePiece(Space space, Player owner, int number);
    Ref<CollapseBoardPiece> SpawnPiece(Vec3 place, Player owner);
    Ref<CollapseBoardPiece> LaunchPiece(Space from, Space to, Player owner, bool isRaised);

    std::vector<Ref<CollapseBoardPiece>> pieces_; // a pool: those that are switched off are free
    int burstsOfMove_ = 0;
};

} // namespace Ostrevan::NPlayers::Collapse
