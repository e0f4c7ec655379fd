// Patience for one: deals, hands presses to cards, says where a card may go, and plays out a game that is
// won. There is no losing; who is stuck leaves by the exit.
#pragma once

#include "games/party_one/solitaire/BigPile.h"
#include "games/party_one/solitaire/GamePile.h"
#include "games/party_one/solitaire/TargetPile.h"

namespace Ostrevan::Brisolas::Solitaire {

class TableLook;

class SolitaireController : public ControllerLivello {
public:
    static inline PerWorld<Ref<SolitaireController>> instance;

    // ---- Set in the template ----
    Ref<Camera> myCamera;
    Ref<Object> cardTemplate;
    Ref<PoolSystem> cardPool;
    Ref<BigPile> bigPile;
    std::vector<Ref<GamePile>> gamePiles;
    std::vector<Ref<TargetPile>> targetPiles;
    std::vector<PictureRef> numberSprites; // by number
    std::vector<PictureRef> suitSprites;   // the suits, then jack, queen and king
    Ref<Object> winParticle;
    Ref<TableLook> look;
    float verticalDistance = 0, hiddenDistance = 0;   // between the cards of a column, face up and face down
    Vec2 targetPileDistance;                          // how far from a foundation a card drops on it
    float verticalOffset = 0, horizontalDistance = 0; // how far above and beside a column
    Color redColor, blackColor;
    float moveDuration = 0, bigPileDuration = 0, bigPileReturnDuration = 0;
    Curve accelerationCurve;
    float winAnimationDelay = 0;
    // Points: from the waste to the tableau, onto a foundation, for each card that the waste shows when it is
    // turned over, and by difficulty for turning it over.
    int reachGamePile = 0, reachTargetPile = 0, revealCard = 0;
    std::vector<int> resetBigPile;
    SoundRef moveCardSound, flipCardSound, moveToTargetSound, returnToBigPileSound, winGameSound;
    std::vector<float> pitches; // of moveToTargetSound, from the ace up

    // ---- The game as it runs ----
    PerCard<Ref<Card>> cardObjects;
    bool isEnding = false;

    void OnCreated() override;
    void OnStarted() override;
    void Inizializza() override;
    void InitCards() { Run(Deal()); }

    // ---- Card objects ----
    Card& Instantiate(CardInfo info, Object& parent);
    Maybe<Card> GetCard(CardInfo info) const { return cardObjects[info].Get(); }
    void Destroy(CardInfo info, bool onlyReference);

    // ---- Moves ----
    void OnFrame() override;
    Vec2 OnTable(Vec2 pixel) const;
    // Where a dragged card would drop.
    Pile* GetAvailablePile(const Card& card, bool draggingMultipleCards) const;
    // The Insert of the pile that a tapped card goes to; empty if there is none.
    Callback<void(Cards)> GetFirstAvailablePosition(const Card& origin, const Cards& excluded) const;
    TargetPile* GetPossibleTargetPile(CardInfo info) const;
    void ResetHighlight();
    void UpdateBigPile() { bigPile->UpdateAfterRemoval(); }
    void UpdateUnrevealedCards();
    // The points float up from `place`.
    void AddToScore(int value, std::optional<Vec2> place = {});

    void TryEndAnimation();

private:
    void Press(const Touch& touch);
    Routine Deal();
    Routine PlayOut();
    void SendOneHome();
};

// The running game's controller.
inline SolitaireController& Table() { return **SolitaireController::instance; }

} // namespace Ostrevan::Brisolas::Solitaire
