// How the controller keeps the table in order: buttons, lamps, the board's moves and the explanations.
#include "games/board/yazy/SheetLook.h"
#include "games/board/yazy/YazyController.h"

namespace Ostrevan::NPlayers::Yazy {

// ---- Sheet and dice ----

void YazyController::SetupTurn() {
    for (const Ref<Row>& row : rows) row->SetupTurn(currentPlayer);
}

void YazyController::FreezeElements() {
    for (const Ref<Row>& row : rows) row->FreezeTurn(currentPlayer);
}

void YazyController::ShowDices(bool state) {
    for (const Ref<DicePlace>& place : dicePlaces) place->dice->object.SetActive(state);
}

void YazyController::SetDiceStars(bool state) {
    for (const Ref<DicePlace>& place : dicePlaces) place->SetDiceStar(state, currentPlayer);
}

// ---- Buttons and their lamps ----

void YazyController::UpdateButtons() {
    for (std::size_t i = 0; i < buttons.size(); ++i)
        PLAYERS_ORDER->at(i) == currentPlayer ? buttons[i]->Attiva() : buttons[i]->Disattiva();
}

void YazyController::DisableAllButtons() {
    for (const Ref<Bottone>& button : buttons) button->Disattiva();
}

auto YazyController::ChancesOf(Player player) const -> std::pair<const Lamps&, const Lamps&> {
    return {OfSeat(player, redChances, blueChances, greenChances, yellowChances, red2Chances, blue2Chances),
            OfSeat(player, redChancesInactive, blueChancesInactive, greenChancesInactive,
                   yellowChancesInactive, red2ChancesInactive, blue2ChancesInactive)};
}

void YazyController::UpdateChances() {
    const auto [lit, used] = ChancesOf(currentPlayer);
    for (std::size_t i = 0; i < lit.size(); ++i) {
        const bool isLeft = int(i) < turns;
        (isLeft ? used : lit)[i]->SetActive(false);
        Object& shown = *(isLeft ? lit : used)[i];
        if (shown.IsActiveSelf()) continue;
        shown.SetActive(true);
        if (auto sparks = shown.GetInChildren<Particles>()) sparks->Play();
    }
}

void YazyController::DisableAllChances() {
    for (const Player player : ALL_PLAYERS) {
        const auto [lit, used] = ChancesOf(player);
        for (const Ref<Object>& lamp : lit) lamp->SetActive(false);
        for (const Ref<Object>& lamp : used) lamp->SetActive(false);
    }
}

// ---- The board ----

// As large as the screen allows between the seats' buttons, which a notch or a banner may push inwards.
void YazyController::FitBoard() {
    const Vec2 top = ScreenPoint(*topButton), bottom = ScreenPoint(*bottomButton);
    const Vec2 screen = mainCamera->Pixels().size;
    const float pixelsAUnit = std::min(screen.x / boardSize.x, (top.y - bottom.y) / boardSize.y);
    if (pixelsAUnit <= 0) return;
    mainCamera->halfHeight = screen.y / pixelsAUnit / 2;

    const Vec3 middle(0, mainCamera->ScreenToWorld((top + bottom) / 2).y, 0);
    // Against the computer the board has heights of its own, so the camera comes to it.
    if (isVsComputer)
        mainCamera->object.SetPosition(mainCamera->object.Position() - middle);
    else
        board->SetPosition(middle);
}

// A turned board shrinks until its corners are within the screen's width and its own upright height.
static float ScaleToFit(Vec2 size, float degrees, float screenWidth) {
    const float angle = degrees / RADIANS_TO_DEGREES;
    const float sine = std::abs(std::sin(angle)), cosine = std::abs(std::cos(angle));
    return std::min(
        {1.0f, screenWidth / (size.x * cosine + size.y * sine), size.y / (size.x * sine + size.y * cosine)});
}

// The board has come to rest. Who rolled while it moved waits for the dice.
void YazyController::OpenTable() {
    UpdateChances();
    SetCanTap(!rollingDice);
}

Routine YazyController::RotateRoutine(Vec3 beginEuler, Vec3 endEuler) {
    const auto turnTo = [&](Vec3 angles) {
        board->SetLocalEuler(angles);
        tutorial->SetLocalEuler(angles);
    };
    if (Distance(beginEuler, endEuler) > 0.001f)
        co_await OverTime(rotationDuration, [&](float part) {
            const Vec3 angles = Lerp(beginEuler, endEuler, std::clamp(rotationCurve.At(part), 0.0f, 1.0f));
            turnTo(angles);
            board->SetLocalScale(
                ScaleToFit(boardSize, angles.z, 2 * mainCamera->halfHeight * mainCamera->Aspect()));
        });
    turnTo(endEuler);
    board->SetLocalScale(1);
    OpenTable();
}

Routine YazyController::MoveBoardRoutine(float boardTargetYPosition, float dicesTargetYPosition,
                                         float backgroundTargetYPosition, float boardLastYPosition,
                                         float backgroundLastYPosition) {
    const bool isForBot = IsBotTurn();
    co_await OverTime(boardChangesDuration, [&](float part) {
        // The dice vanish half-way, and come back on the other side of the sheet.
        const float size = (std::cos(2 * PI * part) + 1) / 2;
        for (const Ref<DicePlace>& place : dicePlaces) {
            place->object.SetLocalScale(size);
            place->dice->object.SetLocalScale(size);
        }
        if (part > 0.5f) dicesParentTransform->SetLocalPosition({0, dicesTargetYPosition, 0});
        board->SetLocalPosition({0, std::lerp(boardLastYPosition, boardTargetYPosition, part), 0});
        backgroundTransform->SetLocalPosition(
            {0, std::lerp(backgroundLastYPosition, backgroundTargetYPosition, part),
             backgroundTransform->LocalPosition().z});
    });
    isMovingBoard = false;
    if (isForBot) co_return;
    OpenTable();
}

// ---- The explanation of a row ----

void YazyController::Focus(const std::string& message) {
    if (isFocused) return;
    tutorialText->text = message;
    isFocused = true;
    Run(FocusRoutine(true));
}

void YazyController::Unfocus() {
    if (!isFocused) return;
    isFocused = false;
    Run(FocusRoutine(false));
}

Routine YazyController::FocusRoutine(bool state) {
    overlay->touchable = state;
    look->ShowExplanation(state);
    co_await OverTime(overlayDuration,
                      [&](float part) { tutorialCanvasGroup->alpha = state ? part : 1 - part; });
    if (!state)
        for (const Ref<Row>& row : rows) row->Focus(false);
}

} // namespace Ostrevan::NPlayers::Yazy
