// What shows how a player is doing, and changes no outcome.
#include "frames/seats/GameScoreView.h"
#include "games/common/FloatingTexts.h"
#include "games/common/Jelly.h"
#include "games/common/WalkerLook.h"
#include "games/party_two/king_yard/GiocatoreKingYard.h"
#include "runtime/drive/Journal.h"

namespace Ostrevan::Brisolas::KingYard {

// The figure: its face, the crown's leap to its head, and the ring that fills towards the next point.
class RunnerLook : public Component {
public:
    Ref<GiocatoreKingYard> runner;
    Ref<WalkerLook> walker;
    Ref<Jelly> jelly;
    Ref<Object> crown, cape, halo, mud, marker;
    Ref<ShapeRenderer> nextPoint;
    Ref<Particles> sparkles, confetti;
    Ref<FloatingTexts> texts;
    Ref<Shaker> shaker;

    // Only moments come as events; lasting states are read from the runner in OnLateFrame.
    void OnStarted() override {
        runner->onPoint.Add({this, &RunnerLook::ShowPoint});
        runner->onCrowned.Add({this, &RunnerLook::ShowCoronation});
        runner->onKnocked.Add({this, &RunnerLook::ShowKnock});
    }

    // Everything here is worked out anew from the game's state, so nothing has to be undone when a
    // stun, the mud or the reign ends.
    void OnLateFrame() override {
        const ControllerKingYard& game = *runner->controller;
        walker->isDizzy = runner->isTakingDamage;
        walker->face->mood = Mood();
        // While nobody wears the crown, the eyes follow the crown where it lies.
        walker->face->target = game.playerWithCrown ? game.playerWithCrown->object : game.crown->object;
        halo->SetActive(runner->hasCrown);
        cape->SetActive(runner->hasCrown || !game.inited); // capes would tangle in a pack of chasers
        // A crownTimer of 0.7 fills the ring to 70 percent. As a theft leaves the timer alone, the
        // ring stays part filled on a runner without the crown.
        nextPoint->amount = Clamp01(runner->crownTimer);
        mud->SetActive(runner->isSlowedDown);
        marker->SetActive(!game.inited);
    }

private:
    // The first case that fits decides: the end of the match goes before a stun, and a stunned
    // runner pouts even with the crown on.
    Face::Mood Mood() const {
        const ControllerKingYard& game = *runner->controller;
        if (game.gameWon()) return runner->hasCrown ? Face::Mood::Cheer : Face::Mood::Pout;
        if (runner->isTakingDamage) return Face::Mood::Pout;
        if (runner->hasCrown) return Face::Mood::Eager;
        return game.playerWithCrown ? Face::Mood::Strain : Face::Mood::Calm;
    }

    void ShowPoint() {
        // Dropped behind the runner, clear of the crown.
        texts->Show("+1", runner->player, object.Position() - runner->personaggio->mesh->Up() * 1.3f);
        // Works only if the point has been added to the score before onPoint is raised.
        if (runner->controller->gameWon()) confetti->Play();
    }

    void ShowCoronation(Vec2 from) {
        // A leap still under way would go on pulling at the crown alongside the new one.
        RastelTween::Cancella(crown);
        crown->SetPosition(from);
        // The start is a place in the world but the goal is the local origin, so the crown lands
        // on its spot even if the runner moves on during the 0.3 seconds.
        RastelTween::Muovi(crown, Vec3(), 0.3f)
            ->SetLocalCoordinate()
            ->SetCurvaAnimazione(CurvaAnimazione::BackOut());
        sparkles->Play();
        journal->Note("crowned");
    }

    // Only the direction of the knock is used; a harder one neither squashes nor shakes more.
    void ShowKnock(Vec2 velocity) {
        jelly->Hit(velocity.Normalized(), -0.3f);
        shaker->OneShot(1, 0.2f);
    }
};

DESCRIBE(RunnerLook, Component) {
    FIELDS(runner, walker, jelly, crown, cape, halo, mud, marker, nextPoint, sparkles, confetti, texts,
           shaker);
}

// On a seat's score: a crown while the seat has it.
class ScoreCrown : public Component {
public:
    Ref<Object> crown;

    // Both are looked up once and used unchecked in each late frame, so this component has to sit
    // below a controller and a score view.
    void OnStarted() override {
        game_ = object.GetInParents<ControllerKingYard>();
        score_ = object.GetInParents<GameScoreView>();
    }

    void OnLateFrame() override {
        const Ref<GiocatoreKingYard>& king = game_->playerWithCrown;
        // There is no king while the crown lies about, hence the test before his seat is read.
        crown->SetActive(king && king->player == score_->player);
    }

private:
    Ref<ControllerKingYard> game_;
    Ref<GameScoreView> score_;
};

DESCRIBE(ScoreCrown, Component) { FIELDS(crown); }

} // namespace Ostrevan::Brisolas::KingYard
