/*
 * Binds the tuning values to the template and refuses one whose numbers would break the map or the
 * deal. MistakeIn combines the Validate methods with checks of its own and reports the first
 * mistake it meets. The lookups by number of seats serve both these checks and the map generator.
 */
#include "games/board/dice_wars/DiceWarsSettings.h"

namespace Ostrevan::NPlayers::DiceWars {

static const char* MistakeIn(const DiceWarsSettings& settings) {
    if (!settings.ValidateCountriesForTwo() || !settings.ValidateCountriesForThree() ||
        !settings.ValidateCountriesForFour())
        return "its countries can't be dealt evenly";
    if (!settings.ValidateMaxNumberOfCells()) return "its countries don't fit on the grid";
    if (settings.maxNumberOfCellsPerCountry < 2) return "a country needs two cells at least";
    // Above this limit the deal would never end, as DrawStartDices goes on until the whole budget
    // is placed: 24 countries among 3 seats make 8 for each, which hold 64 dice at most.
    for (int seats = 2; seats <= 4; ++seats)
        if (settings.GetDicesCount(seats) > MOST_DICE * settings.GetCountriesAmount(seats) / seats)
            return "a player starts with more dice than the countries hold";
    return settings.maxScoreDifference < 1 ? "maxScoreDifference must be 1 at least" : "";
}

DESCRIBE(DiceWarsSettings, Component) {
    FIELDS(gridSize, countriesForTwo, countriesForThree, countriesForFour, maxNumberOfCellsPerCountry,
           playerStartDicesCount, dicesToAddMultiplier);
    FIELDS(botDelayToChooseCountry, botDelayToAttack, botSkipChanceInDisadvantageEMH, maxScoreDifference);
    FIELDS(maxNumberOfDices, countryDiceSizeMultiplier, dicesVerticalDistance, isometricDices,
           delayBeforeDicesRoll, diceRollDuration, delayAfterLosingBattle, delayAfterWinningBattle,
           diceFlightDuration, delayBetweenDicesFlight, diceFallDuration, diceFallCurve);
    FIELDS(changeBackgroundColorSpeed, pulseDuration, cellBorderHighlightColor, borderWidthIncrease);
    FIELDS(rollDiceSound, countrySelectSound, countryDeselectSound, countryAttackSound, battleWonSound,
           battleLostSound, skipTurnSoud, diceDestroySound, diceFlyingSound, diceLandingSound,
           countryDiceFallSound);
    NOT_EMPTY(playersBackgroundColor, countrySelectColor, countryPulseColor);
    type.Refuses<MistakeIn>();
}

// Zero answers a number of seats that has no map.
int DiceWarsSettings::GetCountriesAmount(int playersCount) const {
    if (playersCount == 2) return countriesForTwo;
    if (playersCount == 3) return countriesForThree;
    return playersCount == 4 ? countriesForFour : 0;
}

int DiceWarsSettings::GetDicesCount(int playersCount) const {
    if (playersCount == 2) return playerStartDicesCount.x;
    return playersCount == 3 ? playerStartDicesCount.y : playerStartDicesCount.z;
}

// The largest of the three counts must fit and leave at least one cell over: 24 countries of 8
// cells take 192 of the 224 on a grid of 14 by 16.
bool DiceWarsSettings::ValidateMaxNumberOfCells() const {
    return maxNumberOfCellsPerCountry * std::max({countriesForTwo, countriesForThree, countriesForFour}) <
           gridSize.x * gridSize.y;
}

} // namespace Ostrevan::NPlayers::DiceWars
