/*
 * Runs the match from the choice of the first seat to the victory screen. People's touches and the
 * computer's choices meet in Interact, StartBattle and SkipTurn, so both go through the same
 * steps. Tapping is off while a battle or falling dice are under way, and OpenTurn then either
 * allows it again or starts the computer. The selected country is kept in lastTouchedCountry, and
 * a seat's score is the size of its largest connected group.
 */
#include "games/board/dice_wars/DiceWarsController.h"

#include "runtime/drive/Journal.h"

namespace Ostrevan::NPlayers::DiceWars {

DESCRIBE(DiceWarsController, LevelController) {
    FIELDS(settings, fieldTemplate, countriesParent, bot, battleManager, battleArenaPivot, leftTextTransition,
           rightTextTransition, attackArrow, floatingTexts, gameCamera, auxiliarCamera, battleCamera,
           leftButton, rightButton, playArea, seats, actionText, actionPlate, cameraOffset, mapMargin);
    FIELDS(skipTurn, endTurn, cantAttack, tapYourCountryOrPass, tapYourCountryOrEnd, chooseEnemyCountry);
    NOT_EMPTY(buttons, buttonsActionText, buttonsMark);
}

// ---- The match ----

void DiceWarsController::OnStarted() {
    LevelController::OnStarted();
    gameView()->ShowPlayerStartSelection({this, &DiceWarsController::StartGame});
    terrain = fieldTemplate->Copy(&object).Get<DiceWarsTerrainManager>();
    terrain->object.SetActive(true);
    terrain->countriesParent = countriesParent;
    terrain->GenerateCountries();
    AimAtMap();
    gameView()->ShowBannerAd();
}

void DiceWarsController::StartGame(Player startingPlayer) {
    currentPlayer = startingPlayer;
    gameView()->ChangeTurn(startingPlayer);
    MirrorLeftHandedLabels();
    inited = true;
    // Neighbours must be known before the scores are worked out, as the groups are found by going
    // from neighbour to neighbour.
    for (const auto& country : countries) country->SetNeighbouringCountries();
    // Builds the turn order from the starting seat on, asking for the seat after the last one
    // added until the list is full.
    alivePlayers = {startingPlayer};
    while (int(alivePlayers.size()) < SeatCount())
        alivePlayers.push_back(gameView()->GetNextPlayerInTurnCycle(alivePlayers.back()));
    UpdatePlayersScore();
    SetButtonsEvent();
    OpenTurn();
    ActivateCurrentPlayerCountriesPulse();
}

void DiceWarsController::OnFrame() {
    // Repeated on each frame, so tapping goes off again in the computer's turn even if something
    // else has allowed it.
    if (IsComputersTurn()) SetCanTap(false);
    FrameMap();
    // Until StartGame has run no seat has been chosen, so there is no ground colour or hint to
    // show yet.
    if (!inited) return;
    EaseGround(*gameCamera, settings->playersBackgroundColor.at(SeatIndex(currentPlayer)),
               settings->changeBackgroundColorSpeed);
    ShowHint();
    PlaceArena();
}

Countries DiceWarsController::CountriesOf(Player seat) const {
    Countries own = countries;
    std::erase_if(own, [&](const auto& country) { return country->player != seat; });
    return own;
}

// Takes one country at a time and gathers those connected to it. Groups of 3 and 5 give 5, and a
// seat without countries gives 0.
int DiceWarsController::LargestGroupOf(Player seat) const {
    std::size_t largest = 0;
    for (Countries left = CountriesOf(seat); !left.empty();) {
        Countries group = {left.back()};
        left.pop_back();
        // The group grows while it is walked, so the index and the size read anew bring in the
        // neighbours of newcomers too. Taking a country out of left as it joins keeps it from
        // being counted twice.
        for (std::size_t i = 0; i < group.size(); ++i)
            for (const auto& neighbour : group[i]->neighbouringCountries)
                if (std::erase(left, neighbour) > 0) group.push_back(neighbour);
        largest = std::max(largest, group.size());
    }
    return int(largest);
}

void DiceWarsController::UpdatePlayersScore() {
    for (int seat = 1; seat <= SeatCount(); ++seat)
        gameView()->UpdateScore(Player(seat), LargestGroupOf(Player(seat)));
}

// All dice are at rest: the seat on turn may act.
void DiceWarsController::OpenTurn() {
    SetCanTap(!IsComputersTurn());
    UpdateButtons();
    if (IsComputersTurn()) bot->StartTurn();
}

// ---- Selecting ----

void DiceWarsController::HandleCellTouch(int countryId) {
    // Cells of no country carry -1 and are turned away here.
    if (!canTap() || countryId < 0 || countryId >= int(countries.size())) return;
    DiceWarsCountry& country = *countries[std::size_t(countryId)];
    // Has to be tested first: the selected country also belongs to the seat on turn, so the next
    // branch would select it again instead of letting it go.
    if (&country == lastTouchedCountry.Get()) {
        Deselect();
        ActivateCurrentPlayerCountriesPulse();
        AudioManagerExtensionMethod::Play(settings->countryDeselectSound);
    } else if (country.player == currentPlayer && country.CanAttack()) {
        Deselect();
        Interact(country);
    } else if (country.isAttackable) {
        // The attacker is the country selected before, so one must be selected whenever a country
        // is attackable.
        StartBattle(*lastTouchedCountry, country);
        hasPlayerAttacked = true;
    }
}

// Doesn't clear an earlier selection. HandleCellTouch calls Deselect first, and the computer's
// turn follows a battle or a skipped turn, which both end the selection.
void DiceWarsController::Interact(DiceWarsCountry& selectedCountry) {
    lastTouchedCountry = selectedCountry;
    AudioManagerExtensionMethod::Play(settings->countrySelectSound);
    DeactivateCountriesPulse(false);
    ActivateBordersHighlight(selectedCountry);
    selectedCountry.Interact();
}

void DiceWarsController::Deselect() {
    lastTouchedCountry = nullptr;
    DeactivateCountriesPulse(false);
    ResetAllCountriesBorders();
}

void DiceWarsController::ActivateCurrentPlayerCountriesPulse() {
    for (const auto& country : countries)
        if (country->player == currentPlayer && country->CanAttack()) country->ActivatePulse();
}

// With true, the selected country goes on pulsing.
void DiceWarsController::DeactivateCountriesPulse(bool ignoreLastTouchedCountry) {
    for (const auto& country : countries)
        if (!ignoreLastTouchedCountry || country != lastTouchedCountry) country->DeactivatePulse();
}

void DiceWarsController::ResetAllCountriesBorders() {
    for (const auto& country : countries) ResetBorders(*country);
}

// ---- A battle ----

void DiceWarsController::StartBattle(DiceWarsCountry& attackingCountry, DiceWarsCountry& defensiveCountry) {
    DeactivateCountriesPulse(false);
    defensiveCountry.UseSelectColor();
    attackingCountry.UseSelectColor();
    ActivateBordersHighlight(defensiveCountry);
    AudioManagerExtensionMethod::Play(settings->countryAttackSound);
    Run(HandleBattleRoutine(attackingCountry, defensiveCountry));
}

Routine DiceWarsController::HandleBattleRoutine(Ref<DiceWarsCountry> offensiveCountry,
                                                Ref<DiceWarsCountry> defensiveCountry) {
    SetCanTap(false);
    UpdateButtons();
    ShowAttack(*offensiveCountry, *defensiveCountry);
    // Both seats are noted now, because a conquered country has changed its owner by the time the
    // scores are compared.
    const Player attacker = offensiveCountry->player, defender = defensiveCountry->player;
    const BattleInfo info = battleManager->RollDices(*offensiveCountry, *defensiveCountry);
    const bool defensiveWin = info.DefenderWins();
    // Left is the winner's side when both values agree: if the defender lost and is not on the
    // left, the attacker won there.
    const Ref<Transizione> label =
        defensiveWin == info.isDefensiveCountryOnLeft ? leftTextTransition : rightTextTransition;
    journal->Note("battle", {{"attack", info.battleResult.x}, {"defence", info.battleResult.y}});

    co_await Until([&] { return battleManager->allDicesHasRolled; });
    label->Appari();
    co_await Seconds(defensiveWin ? settings->delayAfterLosingBattle : settings->delayAfterWinningBattle);
    attackArrow->SetActive(false);
    if (defensiveWin) {
        offensiveCountry->DestroyDices(1, true);
        AudioManagerExtensionMethod::Play(settings->battleLostSound);
    } else {
        // Set before the dice move, so that it can't overwrite the end of the animation and leave
        // the wait below hanging.
        isOnWinAnimation = true;
        defensiveCountry->DestroyDices(0, true);
        defensiveCountry->PlayWinEffect();
        offensiveCountry->MoveDices(*defensiveCountry);
        AudioManagerExtensionMethod::Play(settings->battleWonSound);
        co_await Until([&] { return !isOnWinAnimation; });
        // The country changes hands after the animation and before the scores, which count it for
        // its new owner.
        defensiveCountry->UpdateContryInfo(attacker);
    }
    label->Disattiva();
    battleManager->ClearBattleArena();
    Deselect();
    UpdatePlayersScore();
    // A score of 0 means no country is left, so the seat drops out of the turn order.
    if (GetPlayerScore(defender) == 0) std::erase(alivePlayers, defender);

    // The match goes on until the attacker's largest connected group counts as many countries as
    // there are on the map.
    if (GetPlayerScore(attacker) != std::ssize(countries)) {
        OpenTurn();
        ActivateCurrentPlayerCountriesPulse();
        co_return;
    }
    SetGameWon(true);
    for (const auto& country : countries) country->PlayWinEffect();
    co_await Seconds(0.5f);
    gameView()->ShowVictoryScreen();
}

// ---- The end of a turn ----

void DiceWarsController::SkipTurn(bool isBotSkipping) {
    // Tapping is off in the computer's turn, so it has to say that it is the one skipping. Others
    // are refused while a battle or falling dice are under way.
    if (!canTap() && !isBotSkipping) return;
    Deselect();
    SetCanTap(false);
    UpdateButtons();
    hasPlayerAttacked = false;
    const Player lastPlayer = currentPlayer;
    currentPlayer = gameView()->GetNextPlayerInTurnCycle(alivePlayers, lastPlayer);
    gameView()->ChangeTurn(currentPlayer);
    ActivateCurrentPlayerCountriesPulse();
    AudioManagerExtensionMethod::Play(settings->skipTurnSoud);
    // The new dice go to the seat whose turn has just ended, although currentPlayer is already the
    // next one.
    Reinforce(lastPlayer);
    Run(SkipTurnDicesAnimationRoutine());
}

void DiceWarsController::Reinforce(Player seat) {
    Countries candidates = CountriesOf(seat);
    std::erase_if(candidates,
                  [](const auto& country) { return country->GetCurrentDicesAmount() >= MOST_DICE; });
    DistributeDices(candidates,
                    RoundHalfToEven(settings->dicesToAddMultiplier * float(GetPlayerScore(seat))));
    // With no die to place there is no number to show. The routine started by SkipTurn still opens
    // the next turn.
    if (diceAnimations.empty()) return;
    const float shore = PlayerMethods::SitsAtTheTop(seat) ? terrain->topRight.y : terrain->bottomLeft.y;
    floatingTexts->Show("+" + std::to_string(diceAnimations.size()), seat,
                        {terrain->GetWorldXCenter(), shore});
}

void DiceWarsController::DistributeDices(Countries candidates, int dicesToDistribute) {
    int room = 0;
    // The map holds the planned heights, as the stacks themselves grow later. Two stacks that lack
    // 2 and 1 dice leave room for 3, so of 5 dice no more than 3 are dealt.
    for (const auto& country : candidates)
        room += MOST_DICE - (countryDicesCount[country->countryId] = country->GetCurrentDicesAmount());
    // A pick of a country that has filled up meanwhile gives no die.
    for (int picks = std::min(room, dicesToDistribute); picks > 0; --picks) {
        const Ref<DiceWarsCountry> country = RastelFramework::RandomElemento(candidates);
        int& count = countryDicesCount[country->countryId];
        if (count == MOST_DICE) {
            // The list can't run out before the picks do: it is empty once all the room is filled,
            // and there are no more picks than room.
            std::erase(candidates, country);
            continue;
        }
        // Counts the new die first, so the path leads to its place in the higher stack. Dice in
        // the upper half of a full stack also ask for the pile to be moved.
        const auto [start, end] = country->GetDicesManager().GetDicePath(++count);
        diceAnimations.push_back({start, end, count > MOST_DICE / 2, country});
    }
}

// The next seat, be it the computer, waits for the last die: a battle would rebuild stacks in mid-fall.
Routine DiceWarsController::SkipTurnDicesAnimationRoutine() {
    // Empties the shared list for the next turn, while the falls stay here for as long as the
    // routine runs.
    const std::vector<DiceAnimation> falls = std::exchange(diceAnimations, {});
    for (const DiceAnimation& fall : falls) {
        const RoutineHandle falling = Run(SkipTurnDiceAnimationRoutine(fall));
        // The address tells which fall is the last. The others are spaced by the fall time, and
        // the last is awaited to its end, so OpenTurn comes after it.
        if (&fall != &falls.back())
            co_await Seconds(settings->diceFallDuration);
        else
            co_await falling;
    }
    // The ids are places in countries. This includes candidates that got no die.
    for (const auto& [id, count] : countryDicesCount) countries[std::size_t(id)]->UpdateDicesPosition();
    countryDicesCount.clear();
    OpenTurn();
}

Routine DiceWarsController::SkipTurnDiceAnimationRoutine(DiceAnimation animation) {
    DiceWarsDicesManager& stack = animation.country->GetDicesManager();
    // Read before AddDice, so it is the index the new die will have.
    const std::size_t index = stack.dices.size();
    const Ref<Object> dice = stack.AddDice(animation.startPosition);
    dice->SetLocalEuler({0, 0, 45});
    if (animation.movePile) stack.MovePile();
    co_await OverTime(settings->diceFallDuration, [&](float part) {
        // Keeps a curve that runs past 0 or 1 from carrying the die beyond either end of its path.
        const float way = Clamp01(settings->diceFallCurve.At(part));
        dice->SetPosition(Lerp(animation.startPosition, animation.endPosition, way));
    });
    AudioManagerExtensionMethod::Play(settings->countryDiceFallSound, {.randomPitch = 0.12f});
    // The next die may have split the stack since this one's end was planned.
    dice->SetPosition(stack.GetDicesPosition(stack.spawnPoint, stack.numberOfDices).at(index));
    co_await NextFrame();
}

} // namespace Ostrevan::NPlayers::DiceWars
