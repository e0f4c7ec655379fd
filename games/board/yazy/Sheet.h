// The score sheet: a row for each category, and in it a cell for each player.
#pragma once

#include "framework/text/StringaTradotta.h"
#include "games/board/yazy/IYazyTouchable.h"
#include "games/board/yazy/Scoring.h"

namespace Ostrevan::NPlayers::Yazy {

class Row;
class YazyController;

class RowElement : public Component, public IYazyTouchable {
public:
    struct ColorScheme {
        Ref<ShapeRenderer> background, backgroundActive, backgroundActiveFilled, backgroundButton,
            backgroundButtonLight;
        Color backgroundColor, backgroundActiveColor, backgroundActiveFilledColor, backgroundButtonColor,
            backgroundButtonLightColor;

        void Apply() const;
    };

    Ref<Row> row;
    Ref<TextRenderer> numberText;
    // Its looks. In the column whose turn it is: waiting, written, to be chosen. Then in the other columns.
    std::vector<Ref<Object>> turnActive, turnActiveFilled, active, inactive;
    Ref<Particles> selectEffect;
    Player player = Player::RED;
    Vec2 clickDimension;
    ColorScheme colorSchemeForTeamMatch;

    bool isUsed = false, isActive = false, isClickable = false;

    void Register() override;
    void TryInteract(Vec2 point) override;
    // The computer's way to write.
    void ForceInteract();
    void SetFocus(Player currentPlayer);
    void FreezeTurn();
    void SetPreviewValue(int value);
    void SetValue();
    void SetElements(bool turnActiveState, bool activeObjectState, bool activeState, bool inactiveState);
    // Takes a preview away.
    void Clear();
    // Blanks the cell of somebody who doesn't play.
    void DisableAll();
    void PlaySelectEffect();

    void OnStarted() override { Register(); }
};
RECORD_FIELDS(RowElement::ColorScheme, background, backgroundActive, backgroundActiveFilled, backgroundButton,
              backgroundButtonLight, backgroundColor, backgroundActiveColor, backgroundActiveFilledColor,
              backgroundButtonColor, backgroundButtonLightColor)

class Row : public Component, public IYazyTouchable {
public:
    Score score = Score::ONES;
    std::vector<Ref<RowElement>> elements; // RED, BLUE, GREEN or RED2, YELLOW or BLUE2
    std::vector<Ref<Object>> positions;    // of the columns, from the left
    // A tap on its label explains it.
    Ref<Object> tutorialCenter;
    Vec2 tutorialDimension;
    StringaTradotta tutorialMessage;
    std::vector<Ref<SortingGroup>> focusElements;
    int defaultLayer = 0, focusLayer = 0; // their drawing order: usually, and over the explanation's veil

    int previewScore = 0;
    Ref<YazyController> yazyController;

    RowElement& ElementOf(Player player) const;
    void TryInteract(Vec2 point) override;
    void SetupTurn(Player player);
    void FreezeTurn(Player player) { ElementOf(player).FreezeTurn(); }
    void SetPreviewScore(const std::map<Score, int>& scores, Player player);
    // One of its cells has been written.
    void OnClick();
    bool AllUsed() const;
    void Focus(bool state);
    void AdjustElements();
    Routine ColumnCompleteRoutine(std::vector<Ref<RowElement>> column);

    void OnStarted() override;
    void OnFrame() override;
};

} // namespace Ostrevan::NPlayers::Yazy
