// The controller's cameras, buttons and hint.
#include "frames/SettingsManager.h"
#include "frames/seats/SeatLook.h"
#include "games/board/dice_wars/DiceWarsController.h"
#include "games/common/SeatAngle.h"

namespace Ostrevan::NPlayers::DiceWars {

// ---- Cameras ----

// The auxiliary camera is tilted like the map's, and looks at the row in the map's middle.
void DiceWarsController::AimAtMap() {
    const Object& eye = gameCamera->object;
    const float slope = std::tan((360 - eye.LocalEuler().x) * DegreesToRadians);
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

void DiceWarsController::FrameMap() {
    const Rect screen = gameCamera->Pixels(), free = PixelsOf(*playArea);
    if (free.size.x <= 0 || free.size.y <= 0) return;
    const float foreshortening = gameCamera->object.Up().y;
    const Vec2 map = (terrain->topRight - terrain->bottomLeft) * Vec2(1, foreshortening) + mapMargin * 2;
    const float unitsPerPixel = std::max(map.x / free.size.x, map.y / free.size.y);
    gameCamera->halfHeight = auxiliarCamera->halfHeight = unitsPerPixel * screen.size.y / 2;

    const float aside = auxiliarCamera->ScreenToWorld(ButtonsMidpoint()).x - terrain->GetWorldXCenter();
    // A banner pushes the free area up.
    const float lift = (free.Center().y - screen.Center().y) * unitsPerPixel / foreshortening;
    gameCamera->object.SetPosition(auxiliarCamera->object.Position() - Vec3(aside, lift) + cameraOffset);
}

void DiceWarsController::PlaceArena() {
    const float depth = -battleCamera->object.Position().z;
    const Vec3 top = battleCamera->ViewportToWorld({1, 1, depth});
    battleArenaPivot->SetPosition({battleCamera->ScreenToWorld({ButtonsMidpoint(), depth}).x, top.y, top.z});
}

// How much of the map lies below a part of the screen. The two who fight count most.
int DiceWarsController::CoverOf(Rect pixels, const DiceWarsCountry& from, const DiceWarsCountry& to) const {
    const auto isHidden = [&](Vec3 place) { return pixels.Contains(gameCamera->WorldToScreen(place).xy()); };
    int cover = 0;
    for (const auto& country : countries) {
        const bool fights = country.Get() == &from || country.Get() == &to;
        for (const auto& dice : country->GetDicesManager().dices)
            if (isHidden(dice->PointToWorld({0, 0, -1}))) cover += fights ? 10 : 1;
        if (!fights) continue;
        for (const auto& cell : country->countryCells)
            if (isHidden(cell->Place())) cover += 5;
    }
    return cover;
}

// At an end of the screen, where it hides the least: if it can, far from the fight and in the middle.
Vec2 DiceWarsController::FindPlaceForBattle(const DiceWarsCountry& from, const DiceWarsCountry& to) const {
    const Object& arena = battleManager->object;
    const Vec2 half = arena.Get<SpriteRenderer>()->DrawnSize() * arena.WorldScale().xy() / 2;
    const Rect free = PixelsOf(*battleArea);
    const Vec2 low = battleCamera->ScreenToWorld(free.min).xy() + half,
               high = battleCamera->ScreenToWorld(free.Max()).xy() - half;
    const bool isBelow = from.dicesSpawnPoint.y + to.dicesSpawnPoint.y > 2 * terrain->GetWorldYCenter();
    Vec2 best;
    int least = std::numeric_limits<int>::max();
    for (const float y : {isBelow ? low.y : high.y, isBelow ? high.y : low.y})
        for (const float x : {battleArenaPivot->Position().x, low.x, high.x}) {
            const Vec2 corner = battleCamera->WorldToScreen(Vec2(x, y) - half).xy(),
                       opposite = battleCamera->WorldToScreen(Vec2(x, y) + half).xy();
            const int cover = CoverOf({corner, opposite - corner}, from, to);
            if (cover >= least) continue;
            least = cover;
            best = {x, y};
        }
    return best;
}

// An arrow on the map, and beside the map the battle view.
void DiceWarsController::ShowAttack(const DiceWarsCountry& from, const DiceWarsCountry& to) {
    attackArrow->SetPosition((from.dicesSpawnPoint + to.dicesSpawnPoint) / 2);
    attackArrow->SetRotation(Quat::UpAlong(to.dicesSpawnPoint - from.dicesSpawnPoint));
    attackArrow->SetActive(true);
    battleManager->object.SetPosition(FindPlaceForBattle(from, to));
    for (const auto& label : {leftTextTransition, rightTextTransition})
        label->object.Parent()->SetLocalEuler({0, 0, ReadingAngle(from.player)});
}

// ---- Buttons ----

void DiceWarsController::SetButtonsEvent() {
    for (int i = 0; i < GetPlayersCount(); ++i)
        buttons.at(std::size_t(i))->callback.onTap.AddRuntimeListener([this] { SkipTurn(false); });
}

void DiceWarsController::MirrorLeftHandedLabels() {
    const Ref<Brisola::Main::SettingsManager> chosen = *Brisola::Main::SettingsManager::Instance;
    const auto mirror = [&](Player seat) {
        Object& label = buttonsActionText[SeatIndex(seat)]->object;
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
        buttonsActionText[i]->text =
            isOpen ? (hasPlayerAttacked ? endTurn : skipTurn).GetStringaTradotta() : "";
        buttonsMark[i]->SetActive(!isOpen);
        if (std::ranges::count(alivePlayers, seat) == 0) buttons[i]->object.SetActive(false);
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
    if (Hint() == shownHint_ && currentPlayer == hintedSeat_) return;
    shownHint_ = Hint();
    hintedSeat_ = currentPlayer;
    actionText->text = GetActionText();
    actionPlate->object.SetActive(shownHint_ != nullptr);
    actionPlate->edge = SeatLook::Of(currentPlayer).tone.face;
    actionPlate->object.Parent()->SetLocalEuler({0, 0, ReadingAngle(currentPlayer)});
    RastelTween::Punch(actionPlate->object, 1.06f, 1, 0.2f);
}

} // namespace Ostrevan::NPlayers::DiceWars
