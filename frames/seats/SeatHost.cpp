/*
 * Keeps one map for each kind of view, from a player to the view that stands for that seat, and
 * steers scores, turns, buttons and joysticks through them. InitializeGame has to run before the
 * views of a new game report, since it empties these maps and sets the count of players that the
 * seating rules read. Each Init method files its view through Note, which lets the second place
 * stand in for the first when a left-handed player has both. What the game has greyed and when
 * interaction came on are kept here, so that views that arrive later, or wake again, get the right
 * state.
 */
#include "frames/seats/SeatHost.h"

#include "frames/SettingsManager.h"
#include "frames/seats/GameButtonView.h"
#include "frames/seats/GameJoystickView.h"
#include "frames/seats/GameNavigation.h"
#include "frames/seats/GameScoreView.h"
#include "frames/seats/GameTurnView.h"
#include "framework/joystick/JoystickMobile.h"
#include "runtime/drive/Journal.h"
#include "runtime/input/Input.h"
#include "runtime/input/KeyFingers.h"
#include "runtime/object/Describe.h"
#include "runtime/physics/Physics.h"
#include "runtime/physics3d/Physics3D.h"
#include "runtime/ui/Element.h"
#include "shared/log/Log.h"
#include "shared/utils/ListUtil.h"

DESCRIBE(Ostrevan::Brisolas::Game::SeatHost, Ostrevan::Shared::NPlayers::GameView) {}

namespace Ostrevan::Brisolas::Game {

// The cast gives null both when no host is there and when the host is of another kind.
Maybe<SeatHost> SeatHost::Running() { return dynamic_cast<SeatHost*>((*GameView::instance).Get()); }

template <class View> static View* ViewOf(const std::map<Player, Ref<View>>& views, Player player) {
    const auto found = views.find(player);
    return found == views.end() ? nullptr : found->second.Get();
}

// ---- Who plays, and where ----

bool SeatHost::IsPlayerPlaying(Player player) {
    if (playingTeamMatch()) return player != Player::GREEN && player != Player::YELLOW;
    // At least two seats play, so with a count of 1 BLUE is playing too, as the computer.
    return static_cast<int>(player) <= std::max(2, playersCount());
}

bool SeatHost::IsLeftHanded(Player player) const {
    const Ref<Brisola::Main::SettingsManager> settings = *Brisola::Main::SettingsManager::Instance;
    if (!settings) return false;
    // RED may change places only while fewer than four play, BLUE only when two people do. With
    // three, GREEN already sits where BLUE would go.
    if (player == Player::RED) return playersCount() < 4 && settings->redPlayerLeftHanded();
    if (player == Player::BLUE)
        return playersCount() <= 2 && !playingAgainstBot() && settings->bluePlayerLeftHanded();
    return false;
}

Player SeatHost::GetNextStartingPlayer() {
    // Returns the stored starter and moves the store on by one turn, so each call gives the next
    // player in the cycle.
    return std::exchange(nextStartingPlayer, GetNextPlayerInTurnCycle(nextStartingPlayer));
}

// ---- The beginning of a game ----

Player SeatHost::DrawStartingPlayer() { return Shared::Utils::ListUtil::GetRandomItem(GetPlayersPlaying()); }

void SeatHost::InitializeGame(int playersCount) {
    // The count comes first, because IsPlayerPlaying and the other rules about seats depend on it.
    SetPlayersCount(playersCount);
    // Who begins goes on from game to game.
    if (nextStartingPlayerPlayersCount != playersCount) {
        // A new count draws a new starter, since the old one may have no seat in it. With the same
        // count, the cycle goes on where GetNextStartingPlayer left it.
        nextStartingPlayerPlayersCount = playersCount;
        nextStartingPlayer = DrawStartingPlayer();
    }
    SetFinished(false);
    showScoreViews = true;
    scores().Reset();
    scoreViewsByPlayer.clear();
    buttonViewsByPlayer.clear();
    greyedButtons_ = {};
    // Interaction counts as on from here, so a finger that was pressed earlier is one that
    // LandedBeforeGo reports.
    interactiveSince_ = TheWorld().clock.unscaledNow;
    joystickViewsByPlayer.clear();
    turnViewsByPlayer.clear();
    Clock& clock = TheWorld().clock;
    clock.scale = 1;
    clock.physicsStep = 0.02f;
    clock.gameBegan = clock.physicsNow = clock.now; // the same match, whenever it begins
    physics->ResetSettings();
    physics3D->ResetSettings();
}

void SeatHost::UpdateScoreLayout() {
    if (*GameNavigation::instance) GameNavigation::instance->OnScoreLayoutUpdate(playingAgainstBot());
}

// ---- The views of the seats ----

// Notes a view. Once a left-handed player's two places both have one, `takeOver` lets the second stand in for
// the first.
template <class View, class F>
void SeatHost::Note(std::map<Player, Ref<View>>& views, View& view, F&& takeOver) {
    // The view is filed first and both places are looked up afterwards, so whichever view comes
    // second sets off the exchange.
    views[view.player] = view;
    const Player seat = PlayerMethods::Normalize(view.player);
    if (!IsLeftHanded(seat)) return;
    View* const first = ViewOf(views, seat);
    View* const second = ViewOf(views, seat == Player::RED ? Player::RED2 : Player::BLUE2);
    if (first && second) takeOver(*first, *second);
}

// The second place's view is the player's from now on.
template <class View> static void TakeSeat(std::map<Player, Ref<View>>& views, View& first, View& second) {
    // The second's entry goes before its player changes, as the key is read from it. Afterwards
    // the map holds it under the first player only, and scores meant for RED reach the label at
    // RED2's place.
    views.erase(second.player);
    second.player = first.player;
    views[first.player] = second;
    first.object.SetActive(false);
}

void SeatHost::InitScoreView(GameScoreView& view) {
    view.SetValue(0, true);
    // Nobody sits at the computer's side to read it from there, so it is turned like the person's.
    if (playingAgainstBot() && view.player != Player::RED) {
        const GameScoreView* const persons = ViewOf(scoreViewsByPlayer, Player::RED);
        // If RED's label has not come yet, this one simply stands upright.
        view.object.SetRotation(persons ? persons->object.Rotation() : Quat());
    }
    Note(scoreViewsByPlayer, view,
         [&](GameScoreView& first, GameScoreView& second) { TakeSeat(scoreViewsByPlayer, first, second); });
    // Applies the remembered choice again, so that a label that arrives while scores are hidden is
    // hidden as well.
    ShowUIScore(showScoreViews);
}

void SeatHost::InitGameButtonView(GameButtonView& view) {
    // Games listen to the first button, so that one moves, and takes the key of its new place.
    Note(buttonViewsByPlayer, view, [](GameButtonView& first, GameButtonView& second) {
        // From now on its side is the partner's, also when a phone is folded.
        Element& element = *first.object.Get<Element>();
        const Anchor& partners = second.object.Get<Element>()->anchor;
        // The partner's seat lies one width to the left, so its 1 is 0 when measured from this
        // seat. Position and rotation follow after LayOut, so that they are what remains.
        element.anchor.from.x = partners.from.x - 1;
        element.anchor.to.x = partners.to.x - 1;
        element.LayOut();
        first.object.SetPosition(second.object.Position());
        first.object.SetRotation(second.object.Rotation());
        const auto key = first.object.Get<KeyFinger>();
        const auto newKey = second.object.Get<KeyFinger>();
        if (key && newKey) key->keys = newKey->keys;
    });
    // The second button keeps its own player and its entry. As RED2 or BLUE2 does not play outside
    // team matches, this line hides it, whichever of the two came first.
    view.object.SetActive(IsPlayerPlaying(view.player) && !IsPlayerBot(view.player));
    if (IsButtonGreyed(view.player)) view.SetGameButtonActive(false);
}

void SeatHost::InitTurnView(GameTurnView& view) {
    if (ViewOf(turnViewsByPlayer, view.player)) return;
    Note(turnViewsByPlayer, view,
         [&](GameTurnView& first, GameTurnView& second) { turnViewsByPlayer[first.player] = second; });
}

void SeatHost::InitGameJoystickView(GameJoystickView& view) {
    Note(joystickViewsByPlayer, view, [&](GameJoystickView& first, GameJoystickView& second) {
        // Listeners and knob move over before TakeSeat switches the first joystick off.
        second.CopyJoystickEvents(*first.joystickMobile);
        second.TakeKnob(*first.joystickMobile);
        TakeSeat(joystickViewsByPlayer, first, second);
    });
    // Goes through the joysticks known so far, not just the new one, because a takeover may have
    // changed who stands for which seat.
    for (const auto& [player, joystick] : joystickViewsByPlayer)
        if (joystick) joystick->ConfigureJoystick(IsPlayerPlaying(player), IsPlayerBot(player));
}

// ---- What they show ----

void SeatHost::UpdateScore(Player player, double score) {
    GameView::UpdateScore(player, score);
    const Player seat = PlayerMethods::Normalize(player);
    const auto show = [&](Player shown) {
        // The label shows what the scores hold rather than the argument: -2 is kept, and shown, as
        // 0.
        if (GameScoreView* label = ViewOf(scoreViewsByPlayer, shown))
            label->SetValue(scores().GetAsDouble(shown), true);
    };
    show(seat);
    if (!playingTeamMatch() || (seat != Player::RED && seat != Player::BLUE)) return;
    const Player partner = seat == Player::RED ? Player::RED2 : Player::BLUE2;
    // In a team match both partners hold the same score, whichever of them it was given for.
    scores().Set(partner, score);
    show(partner);
}

void SeatHost::ShowUIScore(bool show) {
    showScoreViews = show;
    for (const auto& [player, label] : scoreViewsByPlayer)
        if (label) label->object.SetActive(show && IsPlayerPlaying(player));
}

void SeatHost::ChangeTurn(Player player) {
    // The indicator of the player before is hidden first, so a repeated turn of the same player
    // ends with it shown.
    if (currentTurnPlayer)
        if (GameTurnView* before = ViewOf(turnViewsByPlayer, *currentTurnPlayer)) before->Hide();
    currentTurnPlayer = player;
    if (GameTurnView* now = ViewOf(turnViewsByPlayer, player)) now->Show();
    journal->Note("turn", {{"player", NameOf(player)}});
}

void SeatHost::SetGameInteractionActive(bool active) {
    interactiveSince_.reset();
    if (active) interactiveSince_ = TheWorld().clock.unscaledNow;
    for (const auto& [player, button] : buttonViewsByPlayer)
        if (button)
            Shared::LogFailure(
                [&] { button->SetGameButtonActive(active && !IsButtonGreyed(button->player)); });
    for (const auto& [player, joystick] : joystickViewsByPlayer)
        if (joystick) Shared::LogFailure([&] { joystick->SetJoystickActive(active); });
    ShowCloseButton(active);
}

bool SeatHost::LandedBeforeGo(int finger) const {
    return std::ranges::any_of(input->AllTouches(), [&](const Touch& touch) {
        // While interaction is off there is no moment to compare with, and a number is never less
        // than an empty optional, so the answer is false.
        return touch.finger == finger && touch.pressTime < interactiveSince_;
    });
}

void SeatHost::ShowCloseButton(bool show) {
    if (*GameNavigation::instance) GameNavigation::instance->SetCloseGameButtonActive(show);
}

void SeatHost::SetButtonActive(Player player, bool active) {
    // Stores the new state and stops if it is the old one. A player outside the array makes at()
    // throw.
    if (std::exchange(IsButtonGreyed(player), !active) == !active) return;
    GameButtonView* const button = ViewOf(buttonViewsByPlayer, player);
    // While interaction is off only the note is kept; SetGameInteractionActive applies it on its
    // return.
    if (button && interactiveSince_) button->SetGameButtonActive(active);
}

void SeatHost::SetJoystickActive(Player player, bool active) {
    // Unlike for buttons, nothing is remembered, so the next SetGameInteractionActive sets this
    // joystick like the others.
    if (GameJoystickView* joystick = ViewOf(joystickViewsByPlayer, player))
        joystick->SetJoystickActive(active);
}

Maybe<const GameButtonView> SeatHost::ButtonViewOf(Player player) {
    return ViewOf(buttonViewsByPlayer, player);
}

Ref<JoystickMobile> SeatHost::GetJoystickMobile(Player player) {
    GameJoystickView* joystick = ViewOf(joystickViewsByPlayer, player);
    return joystick ? joystick->joystickMobile : nullptr;
}

} // namespace Ostrevan::Brisolas::Game
