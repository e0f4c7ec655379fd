// A card in the scene, and the state that it is to take. Layouts and the animator never look at a card's
// value, so they work on SceneCardBase.
//
//   class Tarot : public SceneCard<int> { ... };        DESCRIBE(Tarot, SceneCardBase) {}
#pragma once

#include "runtime/object/Component.h"
#include "util/text/PlainText.h"

class BoxCollider;
class RTransition;

namespace Ostrevan::HalvexShared {

class SceneCardBase;

struct CardTransition {
    Ref<SceneCardBase> sceneCard;
    Vec3 position;   // in the world
    Quat rotation;   // of the card face up
    float scale = 0; // times the base scale
    int sortingOrder = 0;
    bool isRevealed = false, canInteract = false, isDimmed = false, isStandout = false;
    float animationDelay = 0;
    int animatingSortingOrderBoost = 0;

    static CardTransition FromSceneCard(Ref<SceneCardBase> sceneCard) { return {sceneCard}; }
    std::string ToString() const;
};

class SceneCardBase : public Component {
public:
    Ref<Object> front, back;
    Ref<RTransition> coverTransition; // of what dims it; may be none
    Ref<BoxCollider> cardCollider;    // may be none
    float baseScale = 0.017f;
    std::optional<CardTransition> lastTransition;

    virtual std::string ToString() const = 0;
    virtual bool IsHighlighted() const { return isHighlighted_; }
    virtual void SetIsHighlighted(bool isHighlighted) { isHighlighted_ = isHighlighted; }
    // A game's card hands it on to its renderers.
    virtual int SortingOrder() const { return sortingOrder_; }
    virtual void SetSortingOrder(int order) { sortingOrder_ = order; }
    // A game gives each card its own: it is the id of the card's tweens, and what layouts sort by.
    virtual int CardId() const { return cardId; }

    float CardWidth() const;
    float CardHeight() const;
    bool IsRevealed() const { return front && front->IsActiveSelf(); }
    void SetIsRevealed(bool isRevealed);
    // Is cancelled with the card's other animations.
    void SetRevealedIn(bool isRevealed, float delay);
    bool CanInteract() const;
    void SetCanInteract(bool canInteract);
    bool IsDimmed() const;
    void SetIsDimmed(bool isDimmed);
    float BaseScale() const { return baseScale; }
    float Scale() const { return object.LocalScale().x / baseScale; }
    void SetScale(float scale) { object.SetLocalScale(baseScale * scale); }

protected:
    int cardId = 0;

private:
    bool isHighlighted_ = false;
    int sortingOrder_ = 0;
};

template <class T> class SceneCard : public SceneCardBase {
public:
    T Card{};

    // The settings are an object of the game's content, or none.
    virtual void Initialize(const T& card, Ref<Object> /*settings*/) { Card = card; }
    std::string ToString() const override { return PlainText(Card); }
};

} // namespace Ostrevan::HalvexShared
