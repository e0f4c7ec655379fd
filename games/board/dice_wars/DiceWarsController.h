// A match of conquest by dice. On a turn a seat attacks its neighbours as often as it likes, then gets as
// many new dice as its score says: the size of its largest connected land. Who owns every country wins.
//
// The rules are in DiceWarsController.cpp; cameras, buttons and the hint in DiceWarsScreen.cpp.
#pragma once

#include "games/board/dice_wars/DiceWarsBattleManager.h"
#include "games/board/dice_wars/DiceWarsBot.h"
#include "games/board/dice_wars/DiceWarsTerrainManager.h"
#include "games/common/FloatingTexts.h"
#include "runtime/ui/Shape.h"

namespace Ostrevan::NPlayers::DiceWars {

// The planned fall of one new die.
struct DiceAnimation {
    Vec3 startPosition, endPosition;
    bool movePile = false; // the stack has two columns with it
    Ref<DiceWarsCountry> country;
};

class DiceWarsController : public LevelController {
public:
    static inline PerWorld<Ref<DiceWarsController>> instance;

    // ---- What the content sets ----
    Ref<DiceWarsSettings> settings;
    Ref<Object> fieldTemplate, countriesParent;
    Ref<DiceWarsBot> bot;
    Ref<DiceWarsBattleManager> battleManager;
    Ref<Object> battleArenaPivot;
    Ref<Transizione> leftTextTransition, rightTextTransition; // over the winner of a battle
    Ref<Object> attackArrow;
    Ref<FloatingTexts> floatingTexts;

    Ref<Camera> gameCamera, auxiliarCamera, battleCamera;
    Vec3 cameraOffset;
    Ref<Element> leftButton, rightButton; // the map is centred between them
    Ref<Element> playArea;                // and fills this,
    Vec2 mapMargin;                       // with so much room for its beach and dice
    Ref<Element> seats;                   // the battle view hangs from their upper edge

    std::vector<Ref<Bottone>> buttons; // end the turn; by SeatIndex, as are their labels and marks
    std::vector<Ref<Label>> buttonsActionText;
    std::vector<Ref<Object>> buttonsMark;
    Ref<Label> actionText;
    Ref<Shape> actionPlate; // below it
    StringaTradotta skipTurn, endTurn, cantAttack, tapYourCountryOrPass, tapYourCountryOrEnd,
        chooseEnemyCountry;

    // ---- The match ----
    Ref<DiceWarsTerrainManager> terrain;
    Countries countries; // by id
    std::vector<Player> alivePlayers;
    Player currentPlayer = Player::RED;
    Ref<DiceWarsCountry> lastTouchedCountry; // the selected one
    bool hasPlayerAttacked = false, isOnWinAnimation = false;
    std::vector<DiceAnimation> diceAnimations;
    std::map<int, int> countryDicesCount; // what the countries will hold after these falls, by id

    void StartGame(Player startingPlayer);
    int GetPlayersCount() const { return gameView()->playersCount(); }
    Countries CountriesOf(Player seat) const;
    Countries SetBotCountries() const { return CountriesOf(Player::BLUE); }
    void UpdatePlayersScore();

    // ---- A turn ----
    void HandleCellTouch(int countryId);
    void Interact(DiceWarsCountry& selectedCountry);
    void StartBattle(DiceWarsCountry& attackingCountry, DiceWarsCountry& defensiveCountry);
    Routine HandleBattleRoutine(Ref<DiceWarsCountry> offensiveCountry, Ref<DiceWarsCountry> defensiveCountry);
    void SkipTurn(bool isBotSkipping);
    void DistributeDices(Countries candidates, int dicesToDistribute);
    Routine SkipTurnDicesAnimationRoutine();
    Routine SkipTurnDiceAnimationRoutine(DiceAnimation animation);

    // ---- What players see ----
    void ActivateCurrentPlayerCountriesPulse();
    void DeactivateCountriesPulse(bool ignoreLastTouchedCountry);
    void ActivateBordersHighlight(DiceWarsCountry& country) { country.ActivateBordersHighlight(); }
    void ResetBorders(DiceWarsCountry& country) { country.ResetBorders(); }
    void ResetAllCountriesBorders();
    void SetButtonsEvent();
    void UpdateButtons();
    std::string GetActionText() const;

    void OnCreated() override { instance = Ref<DiceWarsController>(this); }
    void OnStarted() override;
    void OnFrame() override;

private:
    bool IsComputersTurn() const { return gameView()->IsPlayerBot(currentPlayer); }
    void OpenTurn();
    void Deselect();
    void Reinforce(Player seat);
    int LargestGroupOf(Player seat) const;

    void AimAtMap();
    Vec2 ButtonsMidpoint() const;
    void FrameMap();
    void PlaceArena();
    void ShowAttack(const DiceWarsCountry& from, const DiceWarsCountry& to);
    void MirrorLeftHandedLabels();
    const StringaTradotta* Hint() const;
    void ShowHint();

    const StringaTradotta* shownHint_ = nullptr;
    Player hintedSeat_ = Player::RED;
};

} // namespace Ostrevan::NPlayers::DiceWars
