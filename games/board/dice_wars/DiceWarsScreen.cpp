// The controller's cameras, buttons and hint.
#include "frames/SettingsManager.h"
#include "frames/seats/SeatLook.h"
#include "games/board/dice_wars/DiceWarsController.h"
#include "games/common/SeatAngle.h"

namespace Ostrevan::NPlayers::DiceWars {

// ---- Cameras ----

// The auxiliary camera is tilted like the map's, and looks at the row in the map's middle.
void DiceWarsController::AimAtMap() {
    // The camera has to stand below the middle row because it looks up at it: with an Euler x of
    // 330 and a distance of 10, tan 30° puts it about 5.8 units lower.
    const Object& eye = gameCamera->object;
    const float slope = std::tan((360 - eye.LocalEuler().x) * DEGREES_TO_RADIANS);
    const float y = terrain->GetWorldYCenter() - slope * std::abs(eye.LocalPosition().z);
    auxiliarCamera->object.SetPosition({eye.Position().x, y, eye.Position().z});
}

Vec2 DiceWarsController::ButtonsMidpoint() const {
    return (ScreenPoint(leftButton->object) + ScreenPoint(rightButton->object)) / 2;
}

static Rect PixelsOf(const Element& area) {
    const Vec2 half = area.Size() / 2, corner = ScreenPoint(area.object, -half);
    return {corner, ScreenPoint(area.object, half) - corner};
}

// In the middle of its area, which a banner pushes up.
void DiceWarsController::FrameMap() {
    const Rect screen = gameCamera->Pixels(), free = PixelsOf(*playArea);
    // An area without size would mean dividing by zero below, so the cameras stay as they are.
    if (free.size.x <= 0 || free.size.y <= 0) return;
    // The tilt shortens the map's height on the screen by its cosine, about 0.87 at 30 degrees,
    // but not the width.
    const float foreshortening = gameCamera->object.Up().y;
    // The corners are centres of cells, so the margin also has to cover the outer halves of the
    // cells on the rim.
    const Vec2 map = (terrain->topRight - terrain->bottomLeft) * Vec2(1, foreshortening) + mapMargin * 2;
    // The tighter direction decides, so that both fit: a map of 8 by 12 units on 1000 by 1000 free
    // pixels needs 0.012 units per pixel, and a screen 2000 pixels high then gets a halfHeight of
    // 12.
    const float unitsPerPixel = std::max(map.x / free.size.x, map.y / free.size.y);
    gameCamera->halfHeight = auxiliarCamera->halfHeight = unitsPerPixel * screen.size.y / 2;

    // Measured after halfHeight is set, since ScreenToWorld depends on it. If the point between
    // the buttons shows x = 2 and the map's middle is at 1.5, the camera moves 0.5 to the left and
    // the two meet.
    const float aside = auxiliarCamera->ScreenToWorld(ButtonsMidpoint()).x - terrain->GetWorldXCenter();
    const float lift = (free.Center().y - screen.Center().y) * unitsPerPixel / foreshortening;
    // Starts from the auxiliary camera, which stays in place here, so repeated calls don't add up.
    gameCamera->object.SetPosition(auxiliarCamera->object.Position() - Vec3(aside, lift) + cameraOffset);
}

// At the top of the screen, or below its notch as the seats are.
void DiceWarsController::PlaceArena() {
    const float depth = -battleCamera->object.Position().z;
    const Vec2 top(ButtonsMidpoint().x, PixelsOf(*seats).Max().y);
    battleArenaPivot->SetPosition(battleCamera->ScreenToWorld({top, depth}));
}

// An arrow on the map, and the sums turned to whoever attacks.
void DiceWarsController::ShowAttack(const DiceWarsCountry& from, const DiceWarsCountry& to) {
    attackArrow->SetPosition((from.dicesSpawnPoint + to.dicesSpawnPoint) / 2);
    attackArrow->SetRotation(Quat::UpAlong(to.dicesSpawnPoint - from.dicesSpawnPoint));
    attackArrow->SetActive(true);
    for (const auto& label : {leftTextTransition, rightTextTransition})
        label->object.Parent()->SetLocalEuler({0, 0, ReadingAngle(from.player)});
}

// ---- Buttons ----

void DiceWarsController::SetButtonsEvent() {
    // The listener doesn't say whose button it was; UpdateButtons has to keep all but the current
    // seat's closed.
    for (int i = 0; i < GetPlayersCount(); ++i)
        buttons.at(std::size_t(i))->callback.onTap.AddRuntimeListener([this] { SkipTurn(false); });
}

void DiceWarsController::MirrorLeftHandedLabels() {
    const Ref<Brisola::Main::SettingsManager> chosen = *Brisola::Main::SettingsManager::Instance;
    const auto mirror = [&](Player seat) {
        // Negating flips the label's tilt to the other side, so a second call would undo the
        // first.
        Object& label = buttonsActionText.at(SeatIndex(seat))->object;
        label.SetLocalEuler(-label.LocalEuler());
    };
    if (chosen && chosen->redPlayerLeftHanded()) mirror(Player::RED);
    if (chosen && chosen->bluePlayerLeftHanded()) mirror(Player::BLUE);
}

void DiceWarsController::UpdateButtons() {
    for (int number = 1; number <= GetPlayersCount(); ++number) {
        const Player seat = Player(number);
        const std::size_t i = SeatIndex(seat);
        const bool isOpen = seat == currentPlayer && canTap();
        gameView()->SetButtonActive(seat, isOpen);
        buttonsActionText.at(i)->text =
            isOpen ? (hasPlayerAttacked ? endTurn : skipTurn).GetStringaTradotta() : "";
        buttonsMark.at(i)->SetActive(!isOpen);
        if (std::ranges::count(alivePlayers, seat) == 0) buttons.at(i)->object.SetActive(false);
    }
}

// ---- The hint ----

const StringaTradotta* DiceWarsController::Hint() const {
    if (!canTap()) return nullptr;
    if (lastTouchedCountry) return &chooseEnemyCountry;
    const bool hasDices = std::ranges::any_of(countries, [&](const auto& country) {
        return country->player == currentPlayer && country->GetCurrentDicesAmount() > 1;
    });
    if (!hasDices) return &cantAttack;
    return hasPlayerAttacked ? &tapYourCountryOrEnd : &tapYourCountryOrPass;
}

std::string DiceWarsController::GetActionText() const { return Hint() ? Hint()->GetStringaTradotta() : ""; }

void DiceWarsController::ShowHint() {
    // Hints are compared by address, as Hint returns pointers to the controller's own members. The
    // seat counts too: the next player may get the same hint, but the plate must still change its
    // colour and turn.
    if (Hint() == shownHint_ && currentPlayer == hintedSeat_) return;
    shownHint_ = Hint();
    hintedSeat_ = currentPlayer;
    actionText->text = GetActionText();
    actionPlate->object.SetActive(shownHint_ != nullptr);
    actionPlate->edge = SeatLook::Of(currentPlayer).tone.face;
    actionPlate->object.SetLocalEuler({0, 0, ReadingAngle(currentPlayer)});
    RastelTween::Punch(actionPlate->object, 1.06f, 1, 0.2f);
}

} // namespace Ostrevan::NPlayers::DiceWars
