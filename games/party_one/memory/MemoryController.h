// Deals the cards and runs the turns: a pair scores and plays again, two others turn back.
#pragma once

#include "games/common/FloatingTexts.h"
#include "games/party_one/memory/MemoryBot.h"

namespace Ostrevan::Brisolas::Memory {

class MemoryController : public ControllerLivello {
public:
    static inline PerWorld<Ref<MemoryController>> instance;

    // ---- The deal ----
    Cards cards; // those on the table; a smaller deal takes the first ones
    std::vector<PictureRef> pictures;
    int numCardsEasy = 0, numCardsMedium = 0, numCardsHard = 0;
    std::vector<Vec2> easyPositions, mediumPositions; // by ID; on Hard cards lie as in the template
    bool cardsStartInMiddle = false;
    float cardTripTime = 0, timeBetweenCards = 0, maxCardAngle = 0;
    Curve cardEnterCurve;

    // ---- A turn ----
    float cardFlipTime = 0, cardFlipScale = 1;
    Vec2 shadowOffset, shadowOffsetAtFlipLimit;
    float timeLookingFlippedCards = 0, timeToAllowTapAfterYourTurn = 0, delayForBotToFlipCards = 0;
    Ref<Camera> cam;
    float backgroundChangeColorTime = 0;
    std::vector<Ref<ShapeRenderer>> hems; // show the turn where a full table hides the background

    // ---- A pair's flight ----
    Ref<Object> leftPoint, rightPoint;
    Ref<Object> redLeavePoint, blueLeavePoint, yellowLeavePoint, greenLeavePoint, redLeavePointMiddle,
        blueLeavePointMiddle;
    float timeBetweenFlipAndFly = 0, scaleAfterMatch = 1, timeToGoMiddle = 0, timeToLeaveScreen = 0;
    Curve curveToGoMiddle, curveToLeaveScreen;
    Ref<FloatingTexts> texts;
    Ref<Particles> cheer;
    SoundRef cardFlyAudio, cardFlyAfterScoreAudio, cardFlipAudio, scoreAudio;

    std::vector<Player> players;
    std::vector<Giocatore> giocatores; // the same seats
    int currentPlayer = 0;
    Cards chosenCards;
    std::optional<MemoryBot> bot;

    Player turn() const { return players.at(currentPlayer); }
    int GetPlayerIndexOnList(Player player) const;
    int GetNextPlayerInTurnCycle(Player player) const;
    std::span<const Vec2> Layout() const;

    void ConfigureCards() { Run(ConfigureCardsRoutine()); }
    void StartGame(Player startingPlayer);
    void AddCard(MemoryCard& card) { chosenCards.emplace_back(card); }
    void RemoveCard(const Ref<MemoryCard>& card) { std::erase(cards, card); }
    void PlayCardFlipAudio() const { AudioManagerExtensionMethod::Play(cardFlipAudio); }
    void ChangeBackgroundColor() { ShowTurn(backgroundChangeColorTime); }
    Routine ConfigureCardsRoutine();
    Routine StartGameRoutine();

    void OnCreated() override;
    void OnStarted() override;

private:
    static Difficulty SizeOfDeal();
    void ShowTurn(float fadeSeconds);
    Routine ChooseTwo();
    void ScorePair();
    void PassTurn();
    const Object& LeavePoint() const;
};

} // namespace Ostrevan::Brisolas::Memory
