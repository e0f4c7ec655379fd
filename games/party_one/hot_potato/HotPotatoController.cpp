/*
 * Runs the rounds and keeps the state that the figures share: the ring, the holder, the turn and
 * the place of the last throw. BeginGame gives the potato to an opener, and the figures then pass
 * it on by themselves. OnFrame watches how far it has flown, and EndRound stops input, shows the
 * fall, gives the points and either finishes the game or begins again. The difficulty getters at
 * the end feed the figures' turning and aim.
 */
#include "games/party_one/hot_potato/HotPotatoController.h"

namespace Ostrevan::Brisolas::HotPotato {

DESCRIBE(HotPotatoController, ControllerLivello) {
    FIELDS(parent2Player, parent3Player, parent4Player, parent2vs2, ball, ballCode, ballLook, ballSprite,
           potatoFallEffect, texts, ballOriginalColor, throwSpeed, maxThrowDistance,
           extraThrowDistanceFor2vs2, maxAngle, easyCurve, mediumCurve, hardCurve, easyAngleSnap,
           mediumAngleSnap, hardAngleSnap, speedEasyMinMax, speedMediumMinMax, speedHardMinMax, throwingClip,
           catchClip, potatoFallClip, pointClip);
    NOT_EMPTY(characters2Players, characters3Players, characters4Players, characters2vs2);
}

void HotPotatoController::OnCreated() {
    *instance = this;
    const int count = GameView::instance->playersCount();
    const auto use = [this](Object& parent, const std::vector<Ref<Character>>& ring) {
        // All later loops walk this one ring, whose order is the order of the throws.
        characters = ring;
        parent.SetActive(true);
    };
    if (count < 3)
        use(*parent2Player, characters2Players);
    else if (count == 3)
        use(*parent3Player, characters3Players);
    else if (count == TEAM_MATCH)
        use(*parent2vs2, characters2vs2);
    else
        use(*parent4Player, characters4Players);
    // Four players without teams get the extra distance too. The field itself is changed, so this
    // must run only once.
    if (count > 3) maxThrowDistance += extraThrowDistanceFor2vs2;
}

void HotPotatoController::OnStarted() {
    ControllerLivello::OnStarted();
    // Needed before BeginGame, because CatchBall switches this body off.
    ballBody = ball->Get<Body>();
    BeginGame(false);
}

// ---- A round ----

void HotPotatoController::BeginGame(bool opensInput) {
    // Comes before the catch, which gives the opener its own strained face.
    for (const Ref<Character>& character : characters) character->Feel(Face::Mood::Calm);
    Ref<Character> first = RastelFramework::RandomElemento(characters);
    // Against the computer RED opens, whatever the draw gave.
    if (CPU) first = FirstWith(characters, Giocatore::RED, &Character::color);
    first->CatchBall(*ball, true);
    canTap = opensInput;
}

void HotPotatoController::OnFrame() {
    // The distance counts from the last thrower or catcher, so each catch starts it afresh.
    if (canTap && Distance(GetBallPosition(), lastThrowPosition) > maxThrowDistance) EndRound();
}

void HotPotatoController::EndRound() {
    // Closed first, so that OnFrame cannot end the same round twice and nobody can throw during
    // the routine.
    canTap = false;
    PlayFallSound();
    Run(EndRoundRoutine());
}

Routine HotPotatoController::EndRoundRoutine() {
    potatoFallEffect->At(ball->Position()).Play();
    ballSprite->color = {0, 0, 0, 0};
    ballCode->SetShadowScale(0);
    ballBody->Stop();
    ballLook->Burst(lastThrowPosition);
    for (const Ref<Character>& character : characters) {
        // The holder is still the last thrower here, as only a catch changes it.
        const bool scores = GainsByTheFall(character->Seat());
        character->Feel(scores ? Face::Mood::Cheer : Face::Mood::Pout);
        if (scores) texts->Show("+1", character->Seat(), character->object.Position() * 0.5f);
    }
    co_await Seconds(1);

    AudioManagerExtensionMethod::Play(pointClip);
    bool isWon = false;
    for (const Ref<Character>& character : characters) {
        const Player seat = character->Seat();
        if (PlayerMethods::IsSecond(seat) || !GainsByTheFall(seat)) continue; // partners share one point
        AumentaPunteggioGiocatore(seat, 1, false);
        // Points come one at a time, so a score meets the target exactly. The loop goes on after a
        // win, and several seats can reach it in one round.
        isWon |= GetPunteggioGiocatore(seat) == punteggioPerVincere;
    }
    if (isWon) {
        // Who has a point of this round may still have lost.
        for (const Ref<Character>& character : characters)
            if (GetPunteggioGiocatore(character->Seat()) < punteggioPerVincere)
                character->figure->face->mood = Face::Mood::Pout;
        co_return GameFinished(0);
    }
    // Moves the potato into the new opener's hands before the lines below show it again.
    BeginGame(true);
    ballSprite->color = ballOriginalColor;
    ballCode->SetShadowScale(1);
}

bool HotPotatoController::GainsByTheFall(Player seat) const {
    // Normalize makes partners equal: if RED2 throws astray, RED gains nothing either.
    return PlayerMethods::Normalize(seat) != PlayerMethods::Normalize(GiocatoreMethods::ToPlayer(holder));
}

// The last is followed by the first: in a ring of three, index 2 leads to (2 + 1) % 3 = 0. A
// character outside the ring gives null.
Maybe<Character> HotPotatoController::GetNextCharacter(const Character& character) const {
    for (std::size_t i = 0; i < characters.size(); ++i)
        if (characters[i].Get() == &character) return characters[(i + 1) % characters.size()].Get();
    return nullptr;
}

void HotPotatoController::UpdateColliders(const Character& character) {
    const auto next = GetNextCharacter(character);
    // Switches the others off as well, so a potato that flies past the next one cannot be caught
    // further on.
    for (const Ref<Character>& each : characters) each->SetColliderState(each.Get() == next);
}

void HotPotatoController::UpdateButtons() {
    // The turn changes only with a catch, so during a flight the thrower's button stays the active
    // one.
    for (const Ref<Character>& character : characters)
        GameView::instance->SetButtonActive(character->Seat(), character->color == turn);
}

// ---- Difficulty ----

float HotPotatoController::GetRotationSpeed() const {
    return ByDifficulty(easyCurve, mediumCurve, hardCurve).At(float(TheWorld().clock.now - roundStartTime));
}

float HotPotatoController::GetAngleSnap() const {
    return ByDifficulty(easyAngleSnap, mediumAngleSnap, hardAngleSnap);
}

float HotPotatoController::GetBotScoreChance(float rotationSpeed) const {
    const Vec2 speeds = ByDifficulty(speedEasyMinMax, speedMediumMinMax, speedHardMinMax);
    const Vec2 chances = PrendiIntervalloDifficolta();
    // The two speeds must differ. With speeds of 100 to 300 and chances of 0.4 to 0.8, a speed of
    // 100 gives 0.8, 200 gives 0.6 and 300 gives 0.4. Nothing is clamped: 400 gives 0.2.
    const float slowness = (speeds.y - rotationSpeed) / (speeds.y - speeds.x);
    return chances.y * slowness + chances.x * (1 - slowness);
}

} // namespace Ostrevan::Brisolas::HotPotato
