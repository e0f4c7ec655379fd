// A hippo's lunge, and what it gets for it.
#include "frames/ParticlePlayerWinner.h"
#include "games/party_two/hungry_hippos/ControllerHungryHippos.h"

namespace Ostrevan::Brisolas::HungryHippos {

// The trigger in a hippo's mouth. All of the hippo is below it, and goes with it if its seat is empty.
class HippoHead : public Component {
public:
    Giocatore hippoColor = Giocatore::RED;
    Ref<ControllerHungryHippos> _controller;

    void OnStarted() override {
        if (!GameView::instance->IsPlayerPlaying(GiocatoreMethods::ToPlayer(hippoColor))) object.Destroy();
    }
    void OnTriggerEntered(const Contact& contact) override {
        _controller->HippoAte(contact.other, hippoColor);
    }
};

DESCRIBE(HippoHead, Component) { FIELDS(_controller, hippoColor); }

// Switches the two heads in opposite ways, so that one of them shows at a time.
void ControllerHungryHippos::OpenMouth(int player, bool e) {
    _headOpenMouth.at(player)->SetActive(e);
    _headCloseMouth.at(player)->SetActive(!e);
}

void ControllerHungryHippos::MoveHippo(int player) {
    // Tests and locks in one step. A second call during the lunge finds false and is dropped,
    // until the completion below unlocks the seat.
    if (!std::exchange(_canReach.at(player), false)) return;
    OpenMouth(player, true);
    _defaultColliders[player]->SetEnabled(false);
    const auto snap = [this, player] {
        OpenMouth(player, false);
        ShowFor(2, *_waterEffect, _waterPoses[player]->Position());
        AudioManagerExtensionMethod::Play(_splashSoundEffect, {.randomPitch = 0.1f});
    };
    // The mouth snaps shut halfway through the lunge: with a length of 0.4 seconds, after 0.2.
    // Both callbacks hold the seat by value, because they run after this method has returned.
    RastelTween::DelayedCall(object, snap, _reachingAnimationLength * 0.5f);
    RastelTween::Muovi(_hippos[player], calculatedHippoTargetPoses[player], _reachingAnimationLength)
        ->SetCurvaAnimazione(_handAttackForwardMoveCurve)
        ->SetOnComplete([this, player] {
            // Puts the hippo exactly on its resting place, wherever the curve ended, before the
            // next lunge is allowed.
            _hippos[player]->SetPosition(_hipppoIdealPoses[player]->Position());
            _defaultColliders[player]->SetEnabled(true);
            _canReach[player] = true;
        });
}

// Partners share one tally, since the seat is normalised first. The reference lets HippoAte change
// the count in place.
int& ControllerHungryHippos::TallyOf(Giocatore hippoColor) {
    return OfSeat(PlayerMethods::Normalize(GiocatoreMethods::ToPlayer(hippoColor)), punteggioRosso,
                  punteggioBlu, punteggioGreen, punteggioYellow);
}

void ControllerHungryHippos::HippoAte(Collider& collision, Giocatore hippoColor) {
    const Object& ball = collision.object;
    // The mouth is a trigger and may meet other things than balls.
    if (ball.tag != "Blu" && ball.tag != "Rosso") return;
    const bool scores = ball.name == "ScoreBall";
    const int points = scores ? scoreForEatingRightBall : punishmentForEatingWrongBall;
    int& tally = TallyOf(hippoColor);
    // A wrong ball costs something only while the tally is above zero. At zero both scores stay as
    // they are, but the burst and sounds still come and the ball is still eaten.
    if (scores || tally > 0) {
        AumentaPunteggioGiocatore(hippoColor, points, false);
        tally += points;
    }

    Particles& burst =
        *ShowFor(1, scores ? *_scoreEffect : *_descoreEffect, ball.Position()).Get<Particles>();
    if (scores) {
        ParticleSystemExtension::PlayWithPlayerColor(burst, GiocatoreMethods::ToPlayer(hippoColor));
    } else {
        burst.Play();
        AudioManagerExtensionMethod::Play(_losingPointsSoundEffect);
    }
    // The fuller the hippo, the higher.
    AudioManagerExtensionMethod::Play(_scoringPointsSoundEffect,
                                      {.pitch = 0.9f + 0.35f * float(tally) / float(maxScore)});
    if (_isGameRunning) ShowScoreEffect(collision, points, hippoColor); // a last mouthful no longer counts
    onMouthful.Invoke({hippoColor, scores});
    // Comes after the effects, which still need the ball's collider and position.
    DestroyBall(collision);

    // A ball worth several points can overshoot. With a maximum of 20, a tally of 19 and 3 points,
    // 22 is cut back to 20 before the game ends.
    if (tally < maxScore) return;
    tally = maxScore;
    EndGame();
}

} // namespace Ostrevan::Brisolas::HungryHippos
