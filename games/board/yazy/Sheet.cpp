/*
 * Holds the cells and rows of the score sheet, and carries a choice from the tap to the end of the
 * turn. After each roll a row stores the points on offer and shows them in the current player's
 * cell. A tap, or the computer's direct call, writes that stored number, after which the row
 * repaints the whole sheet and reports to the controller. An empty text means that a cell has no
 * offer, so texts must be filled before the focus is set and cleared once a choice is made.
 */
#include "games/board/yazy/Sheet.h"

#include "games/board/yazy/SheetLook.h"
#include "games/board/yazy/YazyController.h"

namespace Ostrevan::NPlayers::Yazy {

// ---- A cell ----

DESCRIBE(RowElement, Component) {
    FIELDS(row, numberText, player, clickDimension, colorSchemeForTeamMatch);
    MAY_BE_NONE(selectEffect);
    NOT_EMPTY(turnActive, turnActiveFilled, active, inactive);
}

static void ShowAll(const std::vector<Ref<Object>>& look, bool state) {
    for (const Ref<Object>& part : look) part->SetActive(state);
}

void RowElement::ColorScheme::Apply() const {
    background->color = backgroundColor;
    backgroundActive->color = backgroundActiveColor;
    backgroundActiveFilled->color = backgroundActiveFilledColor;
    backgroundButton->color = backgroundButtonColor;
    backgroundButtonLight->color = backgroundButtonLightColor;
}

void RowElement::Register() {
    // In a team match the third and fourth columns change owner. Until that has happened ElementOf
    // finds no cell for RED2 or BLUE2 and throws.
    if (GameView::instance->playingTeamMatch() && (player == Player::GREEN || player == Player::YELLOW)) {
        player = player == Player::GREEN ? Player::RED2 : Player::BLUE2;
        colorSchemeForTeamMatch.Apply();
    }
    IYazyTouchable::Register();
}

void RowElement::TryInteract(Vec2 point) {
    YazyController& game = *row->yazyController;
    if (!IsInBox(point, object, clickDimension) || isUsed || !isClickable || numberText->text.empty()) return;
    // Zero turns must pass, because the last roll still has to be written; only a closed turn is
    // below zero.
    if (game.currentPlayer != player || game.turns < 0 || game.isFocused || game.rollingDice) return;
    // Closing comes first, as the same tap goes on to the remaining touchables, and these refuse
    // it once the turn is closed.
    game.CloseTurn();
    ForceInteract();
}

// Skips the checks of TryInteract, so the caller must pick an unused cell of the current player
// after a preview has been set.
void RowElement::ForceInteract() {
    PlaySelectEffect();
    AudioManagerExtensionMethod::Play(row->yazyController->clickOptionSound);
    SetValue();
    row->OnClick();
}

void RowElement::SetFocus(Player currentPlayer) {
    isActive = player == currentPlayer;
    isClickable = isActive && !isUsed && !numberText->text.empty();
    // Exactly one of the four states is true for whatever mix of flags, so a cell never shows two
    // looks or none.
    SetElements(isActive && !isUsed && !isClickable, isActive && isUsed, isClickable, !isActive);
}

// Takes the offers' look away while the dice roll. The look of written cells isn't touched, and
// neither is isClickable; the next SetFocus sets everything anew.
void RowElement::FreezeTurn() {
    ShowAll(turnActive, true);
    ShowAll(active, false);
    ShowAll(inactive, false);
}

void RowElement::SetPreviewValue(int value) {
    if (isUsed) return;
    numberText->text = std::to_string(value);
    numberText->color = row->yazyController->previewScoreColor;
    row->yazyController->look->ShowOffer(*this, value);
}

void RowElement::SetValue() {
    YazyController& game = *row->yazyController;
    // Must be set before Row::OnClick runs: it keeps Clear from wiping the number, and lets the
    // cell count towards a full column.
    isUsed = true;
    numberText->text = std::to_string(row->previewScore);
    numberText->color = game.scoreColor;
    game.look->ShowWriting(*this, row->previewScore);
    game.IncreasePlayerScore(game.currentPlayer, row->previewScore);
}

void RowElement::SetElements(bool turnActiveState, bool activeObjectState, bool activeState,
                             bool inactiveState) {
    ShowAll(turnActive, turnActiveState);
    ShowAll(turnActiveFilled, activeObjectState);
    ShowAll(active, activeState);
    ShowAll(inactive, inactiveState);
}

void RowElement::Clear() {
    if (!isUsed) numberText->text.clear();
}

void RowElement::DisableAll() {
    // SetElements still switches the looks of such cells on and off, so the hidden shapes have to
    // be made transparent as well.
    for (ShapeRenderer* shape : object.AllInChildren<ShapeRenderer>(Include::Inactive))
        shape->color = {0, 0, 0, 0};
}

void RowElement::PlaySelectEffect() {
    if (selectEffect) selectEffect->Restart();
    RastelTween::Punch(object, 1.2f, 1, 0.25f);
}

// ---- A row ----

DESCRIBE(Row, Component) {
    FIELDS(tutorialCenter, score, tutorialDimension, tutorialMessage, defaultLayer, focusLayer);
    NOT_EMPTY(elements, positions, focusElements);
}

void Row::OnStarted() {
    yazyController = *YazyController::instance;
    Register();
}

void Row::OnFrame() {
    // Repeated every frame until the first roll, so the cells follow the column positions when
    // SheetLook moves these.
    if (!yazyController->inited) AdjustElements();
}

// Four players stand in the order of their turns already. For all other counts that is the order of the
// cells.
void Row::AdjustElements() {
    if (GameView::instance->playersCount() == 4) return;
    for (std::size_t i = 0; i < ColumnsInPlay(); ++i)
        elements[i]->object.SetLocalPosition({positions.at(i)->LocalPosition().x, 0});
}

RowElement& Row::ElementOf(Player player) const {
    for (const Ref<RowElement>& element : elements)
        if (element->player == player) return *element;
    throw std::invalid_argument("The sheet has no column for " + std::string(NameOf(player)));
}

void Row::SetupTurn(Player player) {
    for (const Ref<RowElement>& element : elements) element->SetFocus(player);
}

void Row::SetPreviewScore(const std::map<Score, int>& scores, Player player) {
    // One number for the whole row, valid for the current player until the next roll; SetValue
    // writes it later.
    previewScore = scores.at(score);
    ElementOf(player).SetPreviewValue(previewScore);
}

void Row::OnClick() {
    const Player player = yazyController->currentPlayer;
    std::vector<Ref<RowElement>> column;
    for (const Ref<Row>& row : yazyController->rows) {
        for (const Ref<RowElement>& element : row->elements) {
            // Only what the player has written before, or just now, stays highlighted. All other
            // cells go dim, and offers not taken lose their text.
            const bool standsOut = element->isUsed && element->player == player;
            element->SetElements(standsOut, false, false, !standsOut);
            element->Clear();
        }
        column.push_back(row->ElementOf(player));
    }
    // Either branch reports to the controller once: directly, or at the end of the celebration.
    // The column is handed over by value, since the routine outlives this call.
    if (std::ranges::all_of(column, [](const auto& element) { return element->isUsed; }))
        Run(ColumnCompleteRoutine(std::move(column)));
    else
        yazyController->OnElementChosen();
}

Routine Row::ColumnCompleteRoutine(std::vector<Ref<RowElement>> column) {
    co_await Seconds(0.4f);
    yazyController->look->ShowFullColumn();
    for (const Ref<RowElement>& element : column) {
        element->PlaySelectEffect();
        co_await Seconds(yazyController->columnAnimationDelay);
    }
    co_await Seconds(0.4f);
    yazyController->OnElementChosen();
}

bool Row::AllUsed() const {
    // Columns nobody plays are never written. Counting them would keep the game from ending.
    return std::ranges::all_of(std::span(elements).first(ColumnsInPlay()),
                               [](const auto& element) { return element->isUsed; });
}

void Row::TryInteract(Vec2 point) {
    YazyController& game = *yazyController;
    if (!IsInBox(point, *tutorialCenter, tutorialDimension)) return;
    // Also waits until the last explanation has faded out, because the end of that fade puts all
    // rows back to their usual layer and would drop the new one behind the veil.
    if (game.IsBotTurn() || game.isFocused || game.tutorialCanvasGroup->alpha != 0) return;
    Focus(true);
    game.Focus(tutorialMessage.GetStringaTradotta());
    game.dialoguePivot->SetPosition(tutorialCenter->Position());
}

void Row::Focus(bool state) {
    for (const Ref<SortingGroup>& group : focusElements) group->order = state ? focusLayer : defaultLayer;
}

} // namespace Ostrevan::NPlayers::Yazy
