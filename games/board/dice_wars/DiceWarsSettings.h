// All of the game's tuning. Every value comes from the template; times are seconds.
#pragma once

#include "frames/GameInfo.h"
#include "games/common/Game.h"

namespace Ostrevan::NPlayers::DiceWars {

inline constexpr int MOST_DICE = 8; // on one country

// The game against the computer has two seats.
inline int SeatCount() { return std::max(2, GameView::instance->playersCount()); }
// Where a seat stands in lists that have something for each.
inline std::size_t SeatIndex(Player seat) { return std::size_t(seat) - 1; }

class DiceWarsSettings : public Component, public SettingsBase {
public:
    // ---- The map ----
    Vec2Int gridSize; // columns and rows
    int countriesForTwo = 0, countriesForThree = 0, countriesForFour = 0;
    int maxNumberOfCellsPerCountry = 0;
    Vec3Int playerStartDicesCount; // of each player, with two, three and four seats
    float dicesToAddMultiplier = 0;

    // ---- The computer ----
    float botDelayToChooseCountry = 0, botDelayToAttack = 0;
    Vec3 botSkipChanceInDisadvantageEMH;
    int maxScoreDifference = 0;

    // ---- Dice ----
    int maxNumberOfDices = 0;
    float countryDiceSizeMultiplier = 0, dicesVerticalDistance = 0;
    bool isometricDices = false;
    float delayBeforeDicesRoll = 0, diceRollDuration = 0;
    float delayAfterLosingBattle = 0, delayAfterWinningBattle = 0;
    float diceFlightDuration = 0, delayBetweenDicesFlight = 0;
    float diceFallDuration = 0;
    Curve diceFallCurve;

    // ---- Colours; the lists go by SeatIndex ----
    std::vector<Color> playersBackgroundColor, countrySelectColor, countryPulseColor;
    float changeBackgroundColorSpeed = 0, pulseDuration = 0;
    Color cellBorderHighlightColor;
    float borderWidthIncrease = 0;

    SoundRef rollDiceSound, countrySelectSound, countryDeselectSound, countryAttackSound, battleWonSound,
        battleLostSound, skipTurnSoud, diceDestroySound, diceFlyingSound, diceLandingSound,
        countryDiceFallSound;

    int GetCountriesAmount(int playersCount) const;
    int GetDicesCount(int playersCount) const;

    // A template that fails one of these does not load.
    bool ValidateCountriesForTwo() const { return countriesForTwo % 2 == 0; }
    bool ValidateCountriesForThree() const { return countriesForThree % 3 == 0; }
    bool ValidateCountriesForFour() const { return countriesForFour % 4 == 0; }
    bool ValidateMaxNumberOfCells() const;
};

} // namespace Ostrevan::NPlayers::DiceWars
