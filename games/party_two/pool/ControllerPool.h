// Pool for one to four players and two against two. Each owns the balls of a colour, and gets a point for
// each that falls into a pocket, whoever shot it. Who has them all may sink the black ball, which ends the
// game.
//
// A shot pulls back from the cue ball and lets go. The turn stays with who sinks an own ball without a foul.
// At the break, where anything may fall, only the cue ball in a pocket is a foul.
#pragma once

#include "framework/text/StringaTradotta.h"
#include "framework/touch/Tocco.h"
#include "games/party_two/pool/BilliardLayout.h"
#include "games/party_two/pool/BilliardWhite.h"

#include <ranges>

namespace Ostrevan::Brisolas::Game {
class FloatingTexts;
class PullHint;
} // namespace Ostrevan::Brisolas::Game
namespace Ostrevan::Shared::Views {
class ShadowBehaviour;
}

namespace Ostrevan::Brisolas::Pool {

class ControllerPool : public LevelController {
public:
    // ---- Set in the template ----
    Ref<BilliardLayout> layoutFor2Players, layoutFor3Players, layoutFor4Players;
    Ref<Object> containerPalline, containerTavollo; // the balls, and the table under them
    Ref<Shared::Views::ShadowBehaviour> tableShadow;
    Ref<Object> triggerPallaBianca; // the touch area, which goes with the cue ball
    Ref<PullHint> suggerimento;
    Ref<Camera> telecamera;
    Ref<LineRenderer> inputLine, trajectoryLine; // to the finger, and ahead to the first obstacle
    Ref<Object> mirino;                          // a ring where the cue ball will hit something
    Ref<Object> divieto;                         // crosses it out if that is a foul
    Ref<Object> invitoPallaNera;                 // glows when the current player may sink the black ball
    Ref<FloatingTexts> testi;
    StringaTradotta neraTroppoPresto, fallo; // why the match is lost, and why the turn is
    SoundRef suonoPallaInBuca, suonoTiro, suonoSpaccata, suonoFallo;
    LayerMask layerMaskTraiettoria;            // what the aiming line meets
    Vec2 tableSize;                            // a pull begins on it
    float sogliaFermo = 0.05f;                 // the squared speed up to which a ball counts as still
    float potenzaLancio = 0;                   // speed for each unit of pull
    float potenzaMassima = 0;                  // the longest pull that counts
    float velocitaMassimaPerEntrareInBuca = 0; // balls must be faster than this to fall
    // The score from which a player may sink the black ball; at most the balls that a colour has.
    int scoreToCompleteFor2Players = 0, scoreToCompleteFor3Players = 0, scoreToCompleteFor4Players = 0;

    // ---- The game as it runs ----
    Player currentPlayerTurn = Player::RED;
    Vec3 billiardWhiteInitialPosition;
    // The fouls of this shot.
    bool hitWrongBilliardFirst = false, scoredWrongBilliard = false, scoredBilliardWhite = false;
    bool playerMoveCompleted = false;
    bool checkPlayOver = false; // waits for the balls to lie still
    bool isDragging = false;    // somebody aims
    bool isInputReady = false;  // somebody may
    bool playing2v2 = false;
    int numberOfPlayers = 0; // 2 in a match of two against two
    int numberOfMoves = 0;
    // In this shot.
    int redBilliardsScored = 0, blueBilliardsScored = 0, greenBilliardsScored = 0, yellowBilliardsScored = 0;

    const std::vector<Ref<Billiard>>& billiards() const { return billiards_; }
    Billiard& billiardWhite() const { return First(BilliardType::WHITE); }
    Billiard& billiardBlack() const { return First(BilliardType::BLACK); }
    BilliardWhite& billiardWhiteControl() const { return static_cast<BilliardWhite&>(billiardWhite()); }
    // With those that lie in pockets.
    auto AllOf(BilliardType type) const {
        return billiards_ |
               std::views::filter([type](const Ref<Billiard>& ball) { return ball->type == type; });
    }
    auto billiardsRed() const { return AllOf(BilliardType::RED); }
    auto billiardsBlue() const { return AllOf(BilliardType::BLUE); }
    bool cpuIsPlaying() const { return gameView()->IsPlayerBot(currentPlayerTurn); }
    bool playerModeFor2() const { return numberOfPlayers < 3; }
    bool playerModeFor3() const { return numberOfPlayers == 3; }
    bool playerModeFor4() const { return numberOfPlayers == 4; }
    int scoreToComplete() const;
    // The current player may sink the black ball.
    bool HasCompletedColor() const { return GetPlayerScore(currentPlayerTurn) >= scoreToComplete(); }

    // ---- Aiming ----
    void OnDrag(ToccoRef tocco);
    void OnKeep(ToccoRef tocco);
    void OnRelease(ToccoRef tocco);

    // ---- A move ----
    void PlayerMoveStarted();
    void ShootBilliardWhite(Vec2 direction);
    void PlayerMoveCompleted();
    void ChangeTurn();
    void StopBilliards();
    bool IsBilliardTweening() const;

    // ---- What the balls do ----
    bool IsBreak() const { return numberOfMoves == 0; }
    bool MayBeHitFirst(BilliardType type) const; // by the current player, without a foul
    void OnFirstBilliardHit(Ref<Billiard> billiard);
    void BilliardInPocket(Billiard& billiard, Object& buca);
    void BilliardWhiteInPocket();
    void ResetBilliardWhite();
    void BilliardBlackInPocket();
    void BilliardBlackLostGame();
    void BilliardIncreaseScore(Player player);

    // ---- The computer, which plays BLUE ----
    void CpuMoveStarted();
    Vec3 FindBilliardTargetForCPU();
    // 1 when A is farther from the cue ball than B, otherwise -1.
    int GetBlueBilliardsCloserToWhiteBilliard(Vec3 positionA, Vec3 positionB) const;

    void OnPlayerStartSelected(Player player);
    void OnStarted() override;
    void Initialize() override;
    void OnPhysicsStep() override;

private:
    void ConfigureBilliards();
    Billiard& First(BilliardType type) const;
    int& ScoredInThisShot(Player owner);

    void TurnTableToPlayer();
    void ShowTableShadow(bool shows);
    void OpenInput();
    void OfferHint();
    void ShowFoul();
    void PassTheCue();
    Routine AimAndShootForCPU(); // takes a second
    void ShowAim(Vec3 finger);
    float PullAtRest(Vec3 finger) const;
    void HideAim();

    std::vector<Ref<Billiard>> billiards_;
    std::vector<Vec3> candidates_; // of the computer; kept for its memory
    float shotPower_ = 0;          // from 0 to 1
};

} // namespace Ostrevan::Brisolas::Pool
