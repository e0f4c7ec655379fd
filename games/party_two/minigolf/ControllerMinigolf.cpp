// Players, turns and courses. The shot itself is in ControllerMinigolfShot.cpp.
#include "games/party_two/minigolf/ControllerMinigolf.h"

#include "runtime/drive/Journal.h"

namespace Ostrevan::Brisolas::Minigolf {

DESCRIBE(PlayerMinigolf, Component) { FIELDS(giocatore); }

DESCRIBE(ControllerMinigolf, ControllerLivello) {
    FIELDS(touchablePallina, touchableSfondo, lineaTraiettoria, pallinaTrans, pallinaRigid, sfondoCampo, buca,
           posizioneGiocatoreBlu, posizioneGiocatoreRosso, bordoSelezionato, bluePlayer, redPlayer,
           yellowPlayer, greenPlayer, red2Player, blue2Player, look, maxAmountRounds, modificatorePotenza,
           potenzaMinima, potenzaMassima, potenzaMassimaCPUEasy, potenzaMassimaCPUMedium,
           potenzaMassimaCPUHard, rimbalziPrimaDiFermarsi, tempoFrenata, delayBetweenTurns, suonoPallaInBuca);
    NOT_EMPTY(listaPiste);
    OPERATIONS(PrendiPallina, MuoviDito, LasciaPallina, Collisione, PallaInBuca, ControllaVittoria);
    // CambiaPista removes each course that is left, so a list shorter than the rounds would run
    // out.
    type.Refuses<[](const ControllerMinigolf& game) {
        return std::ssize(game.listaPiste) < game.maxAmountRounds ? "it has fewer courses than rounds" : "";
    }>();
}

// ---- The start ----

void ControllerMinigolf::OnStarted() {
    ControllerLivello::OnStarted();
    redColor = PlayerMethods::GetBackgroundColor(Player::RED);
    blueColor = PlayerMethods::GetBackgroundColor(Player::BLUE);
    greenColor = PlayerMethods::GetBackgroundColor(Player::GREEN);
    yellowColor = PlayerMethods::GetBackgroundColor(Player::YELLOW);
    red2Color = PlayerMethods::GetBackgroundColor(Player::RED2);
    blue2Color = PlayerMethods::GetBackgroundColor(Player::BLUE2);
    gameView = *GameView::instance;
    // Turns the number of rounds into the number of the last one, counted from 0: 3 becomes 2,
    // which CambiaTurno and SwitchCourses compare with currentRound. It must happen only once per
    // match.
    --maxAmountRounds;
    physics->bounceThreshold = 0; // a glancing ball bounces too
    PlayerAmountDecider();
}

void ControllerMinigolf::PlayerAmountDecider() {
    playersInMatch = {bluePlayer, redPlayer, greenPlayer, yellowPlayer, blue2Player, red2Player};
    std::erase_if(playersInMatch,
                  [&](const auto& record) { return !gameView->IsPlayerPlaying(record->GetPlayer()); });
    // The first turn begins in the callback, once a starting player is known.
    gameView->ShowPlayerStartSelection({this, &ControllerMinigolf::OnPlayerSelect});
}

void ControllerMinigolf::OnPlayerSelect(Player player) {
    // Has to come first: the index passed to CambiaTurno is sought in the reordered list, where
    // the chosen player is at 0.
    RemoveAndReorderList(player);
    Inizializza();
    CambiaTurno(GetPlayerIndexOnList(player));
}

void ControllerMinigolf::RemoveAndReorderList(Player player) {
    const Ref<PlayerMinigolf> first = ReturnCurrentPlayerToMiniGolfPlayer(GiocatoreOrPlayer(player));
    // The chosen one moves to the front and the others keep their order: blue, red, green with
    // green chosen becomes green, blue, red. playerListInGame copies this order, and an index
    // found in one list is used in the other.
    std::erase(playersInMatch, first);
    playersInMatch.insert(playersInMatch.begin(), first);
    for (const auto& record : playersInMatch) playerListInGame.push_back(record->GetPlayer());
}

// ---- Who is who ----

static Giocatore Known(Giocatore giocatore) {
    // Stops a value that stands for no seat before OfSeat has to choose by it.
    if (std::ranges::count(ALL_PLAYERS, GiocatoreMethods::ToPlayer(giocatore)) == 0)
        throw std::invalid_argument("player not found");
    return giocatore;
}

Ref<PlayerMinigolf> ControllerMinigolf::ReturnCurrentPlayerToMiniGolfPlayer(Giocatore giocatore) const {
    return OfSeat(Known(giocatore), redPlayer, bluePlayer, greenPlayer, yellowPlayer, red2Player,
                  blue2Player);
}

Color ControllerMinigolf::SetPlayerBackgroundColor(Giocatore giocatore) const {
    return OfSeat(Known(giocatore), redColor, blueColor, greenColor, yellowColor, red2Color, blue2Color);
}

int ControllerMinigolf::GetPlayerIndexOnList(Player player) const {
    int lastToPlay = 0;
    for (int index = 0; const auto& record : playersInMatch) {
        if (record->GetPlayer() == player) return index;
        // Kept for a seat that is not in the match: the answer is then the last player who has yet
        // to play, or 0 if all have played.
        if (!record->hasPlayed) lastToPlay = index;
        ++index;
    }
    return lastToPlay;
}

int ControllerMinigolf::GetNextPlayerInTurnCycle(Player player) const {
    // Of three players, the one at 2 gives 3, which is past the end and wraps to 0. A player who
    // is not listed also gives 0.
    const auto next = std::ranges::find(playerListInGame, player) - playerListInGame.begin() + 1;
    return next < std::ssize(playersInMatch) ? int(next) : 0;
}

int ControllerMinigolf::NextShooter() const {
    const Player shooter = currentPlayer->GetPlayer();
    if (!gameView->playingTeamMatch()) return GetNextPlayerInTurnCycle(shooter);
    // The teams alternate, whoever has begun.
    constexpr std::array order = {Player::RED, Player::BLUE, Player::RED2, Player::BLUE2, Player::RED};
    // The second RED closes the ring, so BLUE2 has a successor too. The shooter has to be one of
    // these four, since the step goes one past where it was found.
    return GetPlayerIndexOnList(*std::next(std::ranges::find(order, shooter)));
}

// ---- Turns ----

void ControllerMinigolf::CambiaTurno(int playerIndex) {
    if (vinto()) return;
    // Everybody having played ends the round: after the last round the match is finished,
    // otherwise a new course comes and the player at the front begins, whatever index was passed.
    if (std::ranges::all_of(playersInMatch, [](const auto& record) { return record->hasPlayed; })) {
        if (currentRound == maxAmountRounds) {
            GameFinished(0);
            return Character::ShowEnd(object);
        }
        if (listaPiste.size() > 1) {
            SwitchCourses();
            playerIndex = 0;
        }
    }
    // Keeps a second PlayTurn from starting while one is running; only the end of PlayTurn clears
    // the flag.
    if (isCambiandoTurno) return;

    currentPlayer = playersInMatch.at(std::size_t(playerIndex));
    currentPlayer->hasTurn = true;
    turno = currentPlayer->giocatore;
    ShowNextPlayerTurn(currentPlayer->GetPlayer());
    RastelTween::Colore(*sfondoCampo, SetPlayerBackgroundColor(turno), 0.35f);
    // Reads turno to choose the sides, so it must follow the assignment above.
    PosizionaBucaPalla();
    Course().RestartTurntables();
    look->BeginTurn(currentPlayer->GetPlayer(), currentRound, IsComputersTurn());
    Run(PlayTurn());
}

void ControllerMinigolf::PosizionaBucaPalla() {
    Vec3 tee = posizioneGiocatoreRosso->Position(), hole = posizioneGiocatoreBlu->Position();
    // A seat at the top tees off from blue's place towards a hole at red's; the others play the
    // opposite way.
    if (PlayerMethods::SitsAtTheTop(GiocatoreMethods::ToPlayer(turno))) std::swap(tee, hole);
    pallinaRigid->velocity = {};
    pallinaTrans->SetPosition(tee);
    touchableSfondo->object.SetPosition(tee);
    buca->SetPosition(hole);
    // Brings back the ball and hole that the end of the previous turn shrank to nothing.
    RastelTween::Scala(pallinaTrans, 1, 0.2f);
    RastelTween::Scala(buca, 1, 0.2f);
}

Routine ControllerMinigolf::PlayTurn() {
    isCambiandoTurno = true;
    // Settled before the shot, while the shooter still counts as not having played.
    const int next = NextShooter();
    co_await RealSeconds(0.2f);

    SbloccaPalla();
    rimbalzi = 0;
    if (IsComputersTurn()) {
        co_await PlayComputer();
    } else {
        // Only a person's turn opens the touch areas here; the computer shoots through Lancia.
        touchablePallina->SetEnabled(true);
        touchableSfondo->SetEnabled(true);
    }
    co_await Until([&] { return !currentPlayer->hasTurn; });

    // Has to be set before CambiaTurno, which checks it to see whether the round is over.
    currentPlayer->hasPlayed = true;
    co_await Seconds(delayBetweenTurns);

    pallinaRigid->velocity = {};
    RastelTween::Scala(pallinaTrans, 0, 0.25f)->SetCurvaAnimazione(CurvaAnimazione::Smooth());
    RastelTween::Scala(buca, 0, 0.25f);
    look->EndTurn();
    // Longer than the 0.25 seconds of shrinking, so ball and hole are out of sight when the next
    // turn moves them.
    co_await RealSeconds(0.5f);

    // Cleared before the call, or CambiaTurno would return at its guard and no further turn would
    // start.
    isCambiandoTurno = false;
    CambiaTurno(next);
}

Routine ControllerMinigolf::PlayComputer() {
    const Vec3 perfect = Course().posizioneLancioCpuPerfetto->Position();
    // The practice swings show the perfect shot; the real one below is off by VettoreDifficolta.
    look->TakePracticeSwings(ShotFrom(perfect));
    co_await RealSeconds(1.8f);
    co_await RealSeconds(0);
    if (pistaCorrente == 5) co_await RealSeconds(0.2f);
    Lancia(perfect + VettoreDifficolta());
}

Vec3 ControllerMinigolf::VettoreDifficolta() const {
    // The error lies within a circle of twice difficoltaCalcolataInversa: 0.5 allows up to 1 unit,
    // and 0 hits the perfect point.
    return TheWorld().random.InUnitCircle() * (2 * difficoltaCalcolataInversa);
}

// ---- Courses ----

void ControllerMinigolf::SwitchCourses() {
    if (currentRound >= maxAmountRounds) return;
    ++currentRound;
    // Otherwise the next check in CambiaTurno would take the new round for finished.
    for (const auto& record : playersInMatch) record->hasPlayed = false;
    CambiaPista();
}

void ControllerMinigolf::CambiaPista() {
    // The old course leaves before the erase, after which pistaCorrente no longer points to it.
    Course().Esci();
    listaPiste.erase(listaPiste.begin() + pistaCorrente);
    // Drawn from the shortened list, so no course comes twice. One must be left, which CambiaTurno
    // ensures by switching only when there is more than one.
    pistaCorrente = TheWorld().random.Int(0, int(listaPiste.size()));
    Course().Entra();
    journal->Note("course", {{"name", Course().object.name}});
}

} // namespace Ostrevan::Brisolas::Minigolf
