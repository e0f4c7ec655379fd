// What only shows the game, and changes nothing in it.
#include "games/arcade/spike_attacks/ControllerSpikeAttacks.h"
#include "games/common/Face.h"
#include "games/common/FloatingTexts.h"
#include "games/common/Jelly.h"
#include "games/common/SeatAngle.h"
#include "games/common/WalkerLook.h"

namespace Ostrevan::Brisolas::SpikeAttacks {

// The warning light on the floor: as far along its up axis as the spear will fly.
class DangerLane : public Component {
public:
    float length = 7;

    void OnEnabled() override {
        const RayHit hit =
            physics->Ray(object.Position().xy(), object.Up().xy(), length, LayerMask::Of({"Obstacle"}));
        constexpr float underThePillar = 0.44f;
        object.Get<SpriteRenderer>()->size.y = hit ? hit.distance + underThePillar : length;
    }
};
DESCRIBE(DangerLane, Component) {
    FIELDS(length);
    type.Needs<SpriteRenderer>();
}

// A pillar shudders when a spear strikes it.
class PillarLook : public Component {
public:
    Ref<Jelly> jelly;

    void OnCollisionBegan(const Contact& contact) override {
        if (contact.other.object.tag == SPIKE_TAG) jelly->Hit(contact.normal, -0.18f);
    }
};
DESCRIBE(PillarLook, Component) { REQUIRED(jelly); }

// A figure is afraid in the open, cheers when the spears have missed it, and tumbles when they haven't.
class FigureLook : public Component {
public:
    Ref<PlayerSpikeAttacks> figure;
    Ref<WalkerLook> walker;
    Ref<FloatingTexts> texts;

    void OnLateFrame() override {
        if (figure->isKnockedOut && !wasKnockedOut_) {
            const Vec2 aboveIt = Rotated({0, 0.9f}, SeatAngle(figure->player));
            texts->Show("-1", figure->player, object.Position().xy() + aboveIt);
        }
        wasKnockedOut_ = figure->isKnockedOut;
        figure->playerAnimation->SetFlag("isKnockedOut", figure->isKnockedOut);
        walker->face->mood = Mood();
    }

private:
    Face::Mood Mood() const {
        if (figure->isKnockedOut) return Face::Mood::Pout;
        const Ref<SpikesController>& spike = figure->gameController->attackingSpike;
        if (!spike) return Face::Mood::Calm;
        const bool isOut =
            Distance(spike->spikesHandle->Position(), spike->defalutSpikePos->Position()) > 0.1f;
        if (isOut && spike->isRetreating) return Face::Mood::Cheer;
        const auto isHere = [this](const auto& node) {
            return Distance(node->Place(), object.Position().xy()) < 0.55f;
        };
        return std::ranges::any_of(spike->safeNodes, isHere) ? Face::Mood::Eager : Face::Mood::Strain;
    }

    bool wasKnockedOut_ = false;
};
DESCRIBE(FigureLook, Component) { REQUIRED(figure, walker, texts); }

} // namespace Ostrevan::Brisolas::SpikeAttacks
