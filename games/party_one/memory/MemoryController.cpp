/*
 * Runs the whole game as two routines. One deals the cards and hands out the pictures; the other
 * starts once a starting player is chosen, waits for the deal, and loops until the table is empty.
 * Each pass has two cards chosen, then either scores them and keeps the turn, or turns them back
 * and passes it on. Cards add themselves to chosenCards when tapped, while the bot fills that list
 * itself. A pair must leave the table's list before it flies, because the list's size sets its
 * draw order.
 */
#include "games/party_one/memory/MemoryController.h"

#include "frames/ParticlePlayerWinner.h"

namespace Ostrevan::Brisolas::Memory {

// An empty text means that the settings are accepted. Half as many pictures as cards are enough,
// since each is used twice: 20 cards need 10.
static const char* MistakeOf(const MemoryController& table) {
    for (const int count : {table.numCardsEasy, table.numCardsMedium, table.numCardsHard})
        if (count % 2 != 0 || count > std::ssize(table.cards) || count / 2 > std::ssize(table.pictures))
            return "a deal must be even, and have its cards and pictures";
    // Both waits are counted from the start of the second flip, so the shorter one must outlast
    // it, or two routines would move the same card at once.
    const bool flipsEnd =
        std::min(table.timeLookingFlippedCards, table.timeBetweenFlipAndFly) > table.cardFlipTime;
    return flipsEnd && table.cardFlipScale != 1
               ? ""
               : "a flip must lift its card, and be over before the card moves again";
}

DESCRIBE(MemoryController, ControllerLivello) {
    FIELDS(cam, leftPoint, rightPoint, redLeavePoint, blueLeavePoint, yellowLeavePoint, greenLeavePoint,
           redLeavePointMiddle, blueLeavePointMiddle, texts, cheer, numCardsEasy, numCardsMedium,
           numCardsHard, easyPositions, mediumPositions, cardsStartInMiddle, cardTripTime, timeBetweenCards,
           maxCardAngle, cardEnterCurve);
    FIELDS(cardFlipTime, cardFlipScale, shadowOffset, shadowOffsetAtFlipLimit, timeLookingFlippedCards,
           timeToAllowTapAfterYourTurn, delayForBotToFlipCards, backgroundChangeColorTime);
    FIELDS(timeBetweenFlipAndFly, scaleAfterMatch, timeToGoMiddle, timeToLeaveScreen, curveToGoMiddle,
           curveToLeaveScreen, cardFlyAudio, cardFlyAfterScoreAudio, cardFlipAudio, scoreAudio);
    NOT_EMPTY(cards, pictures, hems);
    type.Refuses<MistakeOf>();
}

void MemoryController::OnCreated() {
    using enum Player;
    *instance = this;
    MemoryCard::shadowOffset = shadowOffset;
    MemoryCard::shadowOffsetAtFlipLimit = shadowOffsetAtFlipLimit;
    // Fills both lists in step, so that currentPlayer serves as index into either. This is the
    // order of storage, not of turns.
    for (const Player player : {RED, GREEN, BLUE, YELLOW, RED2, BLUE2}) {
        if (!GameView::instance->IsPlayerPlaying(player)) continue;
        players.push_back(player);
        giocatores.push_back(PlayerExtension::ToGiocatore(player));
    }
}

void MemoryController::OnStarted() {
    ControllerLivello::OnStarted();
    ConfigureCards();
    // Opens while the deal is still running, so StartGame can come before the cards are ready.
    GameView::instance->ShowPlayerStartSelection({this, &MemoryController::StartGame});
}

int MemoryController::GetPlayerIndexOnList(Player player) const {
    const auto found = std::ranges::find(players, player);
    // A seat that does not play gives -1, which must not become currentPlayer: turn() would throw.
    return found == players.end() ? -1 : int(found - players.begin());
}

int MemoryController::GetNextPlayerInTurnCycle(Player player) const {
    return GetPlayerIndexOnList(GameView::instance->GetNextPlayerInTurnCycle(player));
}

// ---- The deal ----

Difficulty MemoryController::SizeOfDeal() {
    const GameView& view = **GameView::instance;
    // Levels above Hard deal no more cards than Hard does.
    if (view.playingAgainstBot()) return std::min(view.difficulty(), Difficulty::Hard);
    return view.playersCount() < 3 ? Difficulty::Medium : Difficulty::Hard;
}

std::span<const Vec2> MemoryController::Layout() const {
    if (SizeOfDeal() == Difficulty::Hard) return {};
    return SizeOfDeal() == Difficulty::Easy ? easyPositions : mediumPositions;
}

Routine MemoryController::ConfigureCardsRoutine() {
    impostazioneDifficolta = SizeOfDeal();
    // Cards at the end of the list may be switched off next, so all must have noted their place
    // and moved out first.
    co_await Until([&] { return std::ranges::all_of(cards, &MemoryCard::movedOut); });
    const std::size_t count =
        OfDifficulty(impostazioneDifficolta, numCardsEasy, numCardsMedium, numCardsHard);
    for (; cards.size() > count; cards.pop_back()) cards.back()->object.SetActive(false);

    Random& random = TheWorld().random;
    for (std::size_t i = 0; i < count; ++i) {
        // Between people, half of the pictures face the other side.
        const float tilt = random.Float(-maxCardAngle, maxCardAngle),
                    side = !CPU && random.Chance(0.5f) ? 180 : 0;
        cards[i]->drawGroup->order = int(i) + 10;
        cards[i]->drawGroup->SetEnabled(true);
        cards[i]->JoinTable(cardEnterCurve, cardTripTime, tilt + side);
        AudioManagerExtensionMethod::Play(cardFlyAudio);
        // The flights overlap: this waits for the gap between two starts, not for a card to land.
        co_await Seconds(timeBetweenCards);
    }

    std::vector<PictureRef> faces = pictures;
    RastelFramework::Mischia(faces);
    // For 12 cards and 8 pictures this leaves 4 empty places at the end. The copy then puts faces
    // 0 to 5 onto 6 to 11, which fills them and makes six pairs. The shuffle before it chooses
    // which pictures take part, the one after it where they lie.
    faces.resize(count);
    std::copy_n(faces.begin(), count / 2, faces.begin() + std::ptrdiff_t(count / 2));
    RastelFramework::Mischia(faces);
    for (std::size_t i = 0; i < count; ++i) cards[i]->SetPicture(faces[i]);
    // Releases StartGameRoutine, which must not let a card be turned before it has its picture.
    inizializzato = true;
}

// ---- The turns ----

void MemoryController::StartGame(Player startingPlayer) {
    currentPlayer = GetPlayerIndexOnList(startingPlayer);
    canTap = false;
    if (CPU) bot.emplace(PrendiIntervalloDifficolta());
    Run(StartGameRoutine());
}

Routine MemoryController::StartGameRoutine() {
    co_await Until([&] { return inizializzato; });
    constexpr float fade = 1;
    ShowTurn(fade);
    co_await Seconds(fade);
    // The deal is even and cards leave by twos, so each pass finds at least two on the table.
    while (!cards.empty()) {
        co_await ChooseTwo();
        if (chosenCards[0]->Matches(*chosenCards[1])) {
            co_await Seconds(timeBetweenFlipAndFly);
            ScorePair();
            // After the last pair the whole flight is awaited, so that the end of the game does
            // not cut into it. Otherwise the same player goes on after a second.
            co_await Seconds(cards.empty() ? timeToGoMiddle + timeToLeaveScreen : 1);
        } else {
            co_await Seconds(timeLookingFlippedCards);
            PassTurn();
            co_await Seconds(timeToAllowTapAfterYourTurn);
        }
    }
    GameFinished(0);
}

Routine MemoryController::ChooseTwo() {
    if (GameView::instance->IsPlayerBot(turn())) {
        // Chosen before the pause, so the delay is for the onlookers and the choice does not
        // depend on it.
        chosenCards = bot->GetBotCards();
        co_await Seconds(delayForBotToFlipCards);
        chosenCards.at(0)->Show();
        co_await Seconds(1);
        chosenCards.at(1)->Show();
    } else {
        canTap = true;
        co_await Until([&] { return chosenCards.size() == 2; });
        canTap = false;
    }
    // The bot also learns from what people turn. Its own cards may be added twice without harm,
    // since the memory is kept by ID.
    if (bot) bot->AddAllCards(chosenCards);
}

void MemoryController::ScorePair() {
    const Giocatore mover = giocatores[currentPlayer];
    AudioManagerExtensionMethod::Play(scoreAudio);
    AumentaPunteggioGiocatore(mover, 1, false);
    AudioManagerExtensionMethod::Play(cardFlyAfterScoreAudio);
    texts->Show("+1", turn(), {0, PlayerMethods::SitsAtTheTop(turn()) ? -0.7f : 0.7f, 0});
    ParticleSystemExtension::PlayWithPlayerColor(*cheer, turn());

    // The card further left goes to the left meeting point and the other to the right, so their
    // paths do not cross. The exchange below hands the second card the opposite value; at equal x
    // the first goes right.
    bool isLeft = chosenCards[0]->object.Position().x < chosenCards[1]->object.Position().x;
    for (const Ref<MemoryCard>& card : chosenCards) RemoveCard(card);
    for (const Ref<MemoryCard>& card : chosenCards)
        card->LeaveTable(std::exchange(isLeft, !isLeft), mover, {scaleAfterMatch, scaleAfterMatch},
                         LeavePoint().Position().xy());
    if (bot) bot->RemoveAll(chosenCards);
    chosenCards.clear();
}

const Object& MemoryController::LeavePoint() const {
    const Player side = PlayerMethods::Normalize(turn());
    // Team mates share one pile in the middle of their side; otherwise each seat has its own.
    if (GameView::instance->playingTeamMatch())
        return side == Player::RED ? *redLeavePointMiddle : *blueLeavePointMiddle;
    return *OfSeat(side, redLeavePoint, blueLeavePoint, greenLeavePoint, yellowLeavePoint);
}

void MemoryController::PassTurn() {
    PlayCardFlipAudio();
    for (const Ref<MemoryCard>& card : cards) card->Hide();
    chosenCards.clear();
    // Must change before the colours, which ShowTurn takes from turn().
    currentPlayer = GetNextPlayerInTurnCycle(turn());
    ChangeBackgroundColor();
}

void MemoryController::ShowTurn(float fadeSeconds) {
    GameView::instance->ChangeTurn(turn());
    ColorGround(object, *cam, PlayerMethods::GetBackgroundColor(turn()), fadeSeconds);
    for (const Ref<ShapeRenderer>& hem : hems)
        RastelTween::Colore(*hem, PlayerMethods::GetColor(turn()), fadeSeconds);
}

} // namespace Ostrevan::Brisolas::Memory
