/*
 * Runs a chain-reaction match from choosing the board to naming the winner. A touch, whether from
 * a finger or from the computer's routine, goes through OnBoardSpaceTouched, which places or
 * raises one piece and starts ChangePlayerRoutine. A piece raised to the bursting point puts its
 * space in _expandingList, and the pieces its burst sends out raise others through the same
 * UpgradeBoardPiece, so a chain feeds itself. Input stays off from an accepted touch until
 * BeginTurn. The match ends either when the turn would pass or in the middle of a chain, as soon
 * as one owner is left.
 */
#include "games/board/collapse/CollapseController.h"

namespace Ostrevan::NPlayers::Collapse {

DESCRIBE(CollapseController, LevelController) {
    FIELDS(_gameCamera, _gameCPU, _gameInput, _boardPieceTemplate, _boardPieceContainer, _createPieceAudio,
           _upgradePieceAudio, _expandPieceAudio, _stealPieceAudio, _boardLayoutForTwo, _boardLayoutForThree,
           _boardLayoutForFour, _redPieceColor, _bluePieceColor, _yellowPieceColor, _greenPieceColor,
           _delayToStartTurnCPU);
    FIELDS(refusalSound, outSound);
}

// ---- Turns ----

void CollapseController::OnStarted() {
    LevelController::OnStarted();
    const int count = gameView()->playersCount();
    // Any count other than 3 or 4 falls back to the board for two.
    _boardLayoutSelected = count == 3   ? _boardLayoutForThree
                           : count == 4 ? _boardLayoutForFour
                                        : _boardLayoutForTwo;
    _boardLayoutSelected->object.SetActive(true);
    // The touch handlers and the computer both take the list filled here, so this has to come
    // before them.
    _boardSpaces = _boardLayoutSelected->ConstructBoardLayout();
    for (const Space& space : _boardSpaces)
        space->OnBoardSpaceTouched.Add({this, &CollapseController::OnBoardSpaceTouched});
    _gameCPU->ConfigureCPU(_boardSpaces, difficultySetting);
    gameView()->ShowPlayerStartSelection({this, &CollapseController::OnPlayerStartSelected});
}

void CollapseController::OnPlayerStartSelected(Player player) {
    _currentPlayerTurn = player;
    BeginTurn();
}

// Opens the turn of _currentPlayerTurn, which the callers have set and, after a move, taken past
// everyone who is out. InviteFirstPiece is left out for the computer, which picks its space by
// itself.
void CollapseController::BeginTurn() {
    const Player player = _currentPlayerTurn;
    const bool isComputer = gameView()->IsPlayerBot(player);
    _gameInput->SetInputActive(true);
    for (const Space& space : _boardSpaces) {
        space->HighlightSpaceOfPlayer(player);
        if (!HasFirstPiece(player) && !isComputer) space->InviteFirstPiece(GetPieceColor(player));
    }
    ColorGround(object, *_gameCamera, PlayerMethods::GetBackgroundColor(player), 0.3f);
    gameView()->ChangeTurn(player);
    ShowMoods();
    if (isComputer) Run(StartCPUTurnRoutine());
}

// Plays the computer's move through the same handler as a finger, so it passes the same checks.
// Input goes off for the pause so that no touch can move in its place.
Routine CollapseController::StartCPUTurnRoutine() {
    _gameInput->SetInputActive(false);
    co_await Seconds(RastelFramework::Random(_delayToStartTurnCPU));
    OnBoardSpaceTouched(HasFirstPiece(Player::BLUE) ? _gameCPU->SelectBoardSpaceToPlay()
                                                    : _gameCPU->SortFirstBoardSpaceToPlay());
}

// Before a player's first piece only an empty space will do, afterwards only a space they own.
// Anything else goes to Refuse and leaves input on, so the same player can try again.
void CollapseController::OnBoardSpaceTouched(Space boardSpace) {
    if (!boardSpace) return;
    // Read before the player is entered in _playersWithFirstPiece, which would change the answer.
    // After a first piece the end must not be tested: when RED has just placed on an empty board,
    // RED is the sole owner and would win at once.
    const bool checkEndgame = HasFirstPiece(_currentPlayerTurn);
    if (checkEndgame ? boardSpace->GetPiecePlayerValid() != _currentPlayerTurn : !boardSpace->PieceIsEmpty())
        return Refuse();

    _gameInput->SetInputActive(false);
    // Restarts the climb in pitch: the first burst of a move sounds at 1, the second at 1.06, and
    // from the 18th on it stays at 2.
    burstsOfMove_ = 0;
    if (checkEndgame) {
        UpgradeBoardPiece(boardSpace);
    } else {
        _playersWithFirstPiece.push_back(_currentPlayerTurn);
        CreateFirstBoardPiece(boardSpace, _currentPlayerTurn);
    }
    for (const Space& space : _boardSpaces) space->DisableHighlight();
    Run(ChangePlayerRoutine(checkEndgame));
}

// Passes the turn once the chain has died down. Scores are brought up to date before the end is
// tested, because CompleteMatch adds ranks to the scores it finds.
Routine CollapseController::ChangePlayerRoutine(bool checkEndgame) {
    co_await Until([&] { return _expandingList.empty(); });
    _currentPlayerTurn = gameView()->GetNextPlayerInTurnCycle(_currentPlayerTurn);
    ChangePlayersScores();
    if (checkEndgame && BoardIsCompletedByPlayer()) {
        CompleteMatch();
        co_return;
    }
    // Skips several losers in a row if need be. It comes to a stop because whoever still owns a
    // piece is not in _playersThatLost.
    while (HasLost(_currentPlayerTurn))
        _currentPlayerTurn = gameView()->GetNextPlayerInTurnCycle(_currentPlayerTurn);
    BeginTurn();
}

// ---- Growing and bursting ----

void CollapseController::CreateFirstBoardPiece(Space boardSpace, Player playerOwner) {
    PlacePiece(boardSpace, playerOwner, FIRST_PIECE_NUMBER);
    Splash(boardSpace, playerOwner, 1.4f);
    _createPieceAudio->Play();
}

// Raises a piece and starts its burst when that makes it ready. Readiness is read before the raise
// as well: a 3 that is hit twice becomes a 4 and is listed, and the second hit finds the burst
// pending and returns. Otherwise two routines would burst the same space.
void CollapseController::UpgradeBoardPiece(Space boardSpace) {
    const bool isBurstPending = boardSpace->PieceIsReadyToExpand();
    boardSpace->UpgradePiece();
    // A piece raised to 2 sounds at 1.0, to 3 at 1.2 and to 4 at 1.4.
    _upgradePieceAudio->pitch = 0.6f + 0.2f * float(boardSpace->PieceNumber());
    _upgradePieceAudio->Play();
    if (isBurstPending || !boardSpace->PieceIsReadyToExpand()) return;
    _expandingList.push_back(boardSpace);
    Run(ExpandPieceRoutine(boardSpace, _currentPlayerTurn));
}

// Empties the space after the first wait and sends a piece to each neighbour. Empty neighbours are
// taken at once, occupied ones get a routine of their own that acts when the flight ends. The
// space stays listed through the second wait, which holds the turn back for that long.
Routine CollapseController::ExpandPieceRoutine(Space boardSpace, Player currentPlayer) {
    co_await Seconds(BURST_SECONDS);
    boardSpace->DestroyPiece();
    for (const Space& neighbour : boardSpace->SpacesConnnected()) {
        if (neighbour->PieceIsEmpty())
            CreateNewBoardPieceOnExpansion(boardSpace, neighbour, currentPlayer);
        else
            Run(UpgradeBoardPieceOnExpansionRoutine(boardSpace, neighbour, currentPlayer));
    }
    Splash(boardSpace, currentPlayer, 2.2f);
    // A chain climbs in pitch.
    _expandPieceAudio->pitch = std::min(1 + 0.06f * float(burstsOfMove_++), 2.0f);
    _expandPieceAudio->Play();

    co_await Seconds(BURST_SECONDS);
    // Only this burst's entry: the space may have filled up again meanwhile.
    _expandingList.erase(std::ranges::find(_expandingList, boardSpace));
    // A burst that leaves a single owner ends the match here, even with other bursts still listed.
    if (!BoardIsCompletedByPlayer()) co_return;
    ChangePlayersScores();
    CompleteMatch();
}

// Connects the piece as it takes off, so the space already counts as occupied during the flight. A
// second burst that reaches it in that time raises it instead of placing another.
void CollapseController::CreateNewBoardPieceOnExpansion(Space fromBoardSpace, Space toBoardSpace,
                                                        Player playerOwner) {
    toBoardSpace->ConnectPiece(LaunchPiece(fromBoardSpace, toBoardSpace, playerOwner, false), playerOwner,
                               GetPieceColor(playerOwner), 1);
}

// The flying piece is connected to no space. It shows the 1 that is on its way, while the piece at
// the target stays as it is until the landing.
Ref<CollapseBoardPiece> CollapseController::CreateTemporaryBoardPieceOnUpgrade(Space fromBoardSpace,
                                                                               Space toBoardSpace,
                                                                               Player playerOwner) {
    const Ref<CollapseBoardPiece> piece = LaunchPiece(fromBoardSpace, toBoardSpace, playerOwner, true);
    piece->ConfigurePiece(GetPieceColor(playerOwner), 1);
    return piece;
}

// Looks at the target only after the flight, because other bursts may have emptied, stolen or
// raised it by then.
Routine CollapseController::UpgradeBoardPieceOnExpansionRoutine(Space originalBoardSpace,
                                                                Space boardSpaceToUpgrade,
                                                                Player playerOwner) {
    const Ref<CollapseBoardPiece> flying =
        CreateTemporaryBoardPieceOnUpgrade(originalBoardSpace, boardSpaceToUpgrade, playerOwner);
    co_await Seconds(flying->ExpandAnimationDuration());
    flying->Retire();
    if (boardSpaceToUpgrade->PieceIsEmpty()) { // it has burst during the flight
        PlacePiece(boardSpaceToUpgrade, playerOwner, 1);
        co_return;
    }
    // The theft keeps the number and comes before the raise: a b3 hit by RED becomes r3, then r4,
    // and bursts for RED.
    if (boardSpaceToUpgrade->PiecePlayer() != playerOwner) StealBoardPiece(boardSpaceToUpgrade, playerOwner);
    UpgradeBoardPiece(boardSpaceToUpgrade);
}

// The former owner is read before StealPiece replaces it, as the splash and the check for a loser
// both need it.
void CollapseController::StealBoardPiece(Space boardSpace, Player newPlayer) {
    const Player formerOwner = boardSpace->PiecePlayer();
    boardSpace->StealPiece(newPlayer, GetPieceColor(newPlayer));
    Splash(boardSpace, formerOwner, 1.8f);
    _stealPieceAudio->Play();
    // Counted after the theft, so zero means that this was the last piece. Nobody is entered
    // twice, since a player without pieces has none left to be stolen.
    if (BoardContainsPiecesOfPlayer(formerOwner)) return;
    _playersThatLost.push_back(formerOwner);
    AudioManagerExtensionMethod::Play(outSound);
    ShowMoods();
}

// ---- Scores and the end ----

int CollapseController::CountPiecesOf(Player player) const {
    return int(std::ranges::count_if(
        _boardSpaces, [&](const Space& space) { return space->GetPiecePlayerValid() == player; }));
}

// Gives the one owner of all the pieces, or nothing when there are two owners or the board is
// empty.
std::optional<Player> CollapseController::BoardIsCompletedByPlayer() const {
    std::optional<Player> only;
    for (const Space& space : _boardSpaces) {
        if (space->PieceIsEmpty()) continue;
        if (only && only != space->PiecePlayer()) return std::nullopt;
        only = space->PiecePlayer();
    }
    return only;
}

void CollapseController::ChangePlayersScores() {
    for (const Player player : gameView()->GetPlayersPlaying())
        UpdatePlayerScore(player, CountPiecesOf(player), false);
}

// Needs ChangePlayersScores to have run, which leaves each loser at 0 before the ranks are added.
// If GREEN, YELLOW and BLUE went out in that order, they get 0, 1 and 2, and RED winning with two
// pieces is lifted from 2 to 3.
void CollapseController::CompleteMatch() {
    // Who held out longer ranks higher.
    int rank = 0;
    for (const Player loser : _playersThatLost) IncreasePlayerScore(loser, rank++, false);
    if (const std::optional<Player> winner = BoardIsCompletedByPlayer()) {
        // A win from a corner can leave two pieces, which is what the last of three losers gets.
        if (GetPlayerScore(*winner) < rank) UpdatePlayerScore(*winner, rank, false);
        Character::ShowWinner(object, *winner);
    }
    // A wave of joy runs through the cells that are left, which are all the winner's.
    float delay = 0;
    for (const Space& space : _boardSpaces)
        if (!space->PieceIsEmpty())
            RastelTween::DelayedCall(object, {space.Get(), &CollapseBoardSpace::WobblePiece}, delay += 0.05f);
    StopRoutines();
    GameFinished(1.0f);
}

// ---- What is seen ----

Color CollapseController::GetPieceColor(Player player) const {
    // The colours go in the order of the seats, with green before yellow, unlike in the list of
    // fields.
    return OfSeat(PlayerMethods::Normalize(player), _redPieceColor, _bluePieceColor, _greenPieceColor,
                  _yellowPieceColor, _redPieceColor);
}

// Takes the first piece that is switched off, or copies the template when all are in use. A reused
// piece still has the place and tilt of its last use, so both are set anew. Switching it on is
// what marks it as taken.
Ref<CollapseBoardPiece> CollapseController::SpawnPiece(Vec3 place, Player owner) {
    auto free = std::ranges::find_if(pieces_, [](const auto& piece) { return !piece->object.IsActive(); });
    if (free == pieces_.end())
        free = pieces_.insert(
            free, _boardPieceTemplate->object.Copy(_boardPieceContainer.Get()).Get<CollapseBoardPiece>());
    const Ref<CollapseBoardPiece> piece = *free;
    piece->object.SetPosition(place);
    piece->object.SetLocalEuler({0, 0, 0});
    piece->object.SetActive(true);
    piece->TakeShapeOf(owner);
    return piece;
}

void CollapseController::PlacePiece(Space space, Player owner, int number) {
    space->ConnectPiece(SpawnPiece(space->object.Position(), owner), owner, GetPieceColor(owner), number);
}

Ref<CollapseBoardPiece> CollapseController::LaunchPiece(Space from, Space to, Player owner, bool isRaised) {
    const Ref<CollapseBoardPiece> piece = SpawnPiece(from->object.Position(), owner);
    // It starts on its back and flips over on the way.
    const Vec2 back = (from->object.Position() - to->object.Position()).xy().Normalized();
    // The tilt follows the direction of flight: towards a space on the right, back is (-1, 0) and
    // the piece starts turned by -180 about y; towards one above, it is -180 about x.
    piece->object.SetLocalEuler({back.y * 180, back.x * 180, 0});
    piece->AnimatePieceToBoardSpace(to->object.Position(), isRaised);
    return piece;
}

void CollapseController::Splash(Space space, Player player, float size) const {
    VFXManager::Instance()->EsplosioneFrontView(TipoImpatto::Radiale, space->object.Position(),
                                                GetPieceColor(player), size, 4);
}

// The pieces that could have been tapped draw attention to themselves.
void CollapseController::Refuse() {
    AudioManagerExtensionMethod::Play(refusalSound);
    for (const Space& space : _boardSpaces)
        if (space->PiecePlayer() == _currentPlayerTurn) space->WobblePiece();
}

// Pouting is set after ShowTurn, so that it is the mood a loser is left with.
void CollapseController::ShowMoods() {
    Character::ShowTurn(object, _currentPlayerTurn);
    Character::Each(object, [&](Character& character) {
        if (HasLost(character.player)) character.mood = Character::Mood::Pout;
    });
}

} // namespace Ostrevan::NPlayers::Collapse
