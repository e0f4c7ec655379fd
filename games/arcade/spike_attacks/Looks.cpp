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
DESCRIBE(PillarLook, Component) { FIELDS(jelly); }

// A figure is afraid in the open, cheers when the spears have missed it, and tumbles when they haven't. After
// its last life it stays down, and the winners hop.
class FigureLook : public Component {
public:
    Ref<PlayerSpikeAttacks> figure;
    Ref<WalkerLook> walker;
    Ref<FloatingTexts> texts;
    Ref<Particles> closeShave;
    SoundRef closeShaveSound;

    void OnLateFrame() override {
        ControllerSpikeAttacks& game = *figure->gameController;
        const long long lives = game.GetPlayerScore(figure->player);
        if (lives < std::exchange(lives_, lives)) {
            const Vec2 aboveIt = Rotated({0, 0.9f}, SeatAngle(figure->player));
            texts->Show("-1", figure->player, object.Position().xy() + aboveIt);
        }
        const bool isOut = game.gameWon() && lives == 0;
        const bool hasWon = game.gameWon() && lives == game.GetPlayerScore(game.GetPlayerWithHighestScore());
        figure->playerAnimation->SetFlag("isDown", figure->isKnockedOut || isOut);
        figure->playerAnimation->SetFlag("hasWon", hasWon);
        walker->isDizzy = isOut && !figure->isKnockedOut;
        walker->face->mood = hasWon ? Face::Mood::Cheer : game.gameWon() ? Face::Mood::Pout : MoodInPlay();
        WatchForCloseShave();
    }

private:
    // Once an attack, when a spear has been very near for longer than a hit would take to come.
    void WatchForCloseShave() {
        constexpr float veryNear = 0.56f, longEnough = 0.1f;
        const Ref<SpikesController>& spike = figure->gameController->attackingSpike;
        if (!spike || spike->isRetreating || figure->isKnockedOut) {
            secondsNear_ = 0;
            return;
        }
        if (secondsNear_ >= longEnough) return;
        const auto isFlying = [](const Collider* spear) {
            return spear->object.Get<Body>()->velocity.Length() > 1;
        };
        if (std::ranges::none_of(
                physics->InCircle(object.Position().xy(), veryNear, LayerMask::Of({"Weapon"})), isFlying))
            return;
        secondsNear_ += TheWorld().clock.delta;
        if (secondsNear_ < longEnough) return;
        closeShave->Play();
        AudioManagerExtensionMethod::Play(closeShaveSound);
    }

    Face::Mood MoodInPlay() const {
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

    long long lives_ = 0;
    float secondsNear_ = 0;
};
DESCRIBE(FigureLook, Component) { FIELDS(figure, walker, texts, closeShave, closeShaveSound); }

} // namespace Ostrevan::Brisolas::SpikeAttacks
