// A seat's snake. It lies on the head, which never stops and turns towards the joystick; each segment goes
// the way of the one before it.
#pragma once

#include "games/party_one/snake/ControllerSnake.h"
#include "games/party_one/snake/SnakeParts.h"

namespace Ostrevan::Brisolas::Snake {

class Snake : public Component {
public:
    // ---- What the content sets ----
    Giocatore giocatore = Giocatore::ROSSO;
    float modificatoreVelocita = 0; // units a second
    float velocitaLerp = 0;         // the share of the way to `direzione` that it turns in a second
    Ref<PoolSystem> poolCorpo;
    std::vector<Ref<Object>> listaPezziAggiunti; // from the head on; the first is never removed
    Ref<ControllerSnake> controller;
    Ref<SnakeHead> snakeHead;
    Ref<SnakeBody> snakeBody; // of the first segment
    SoundRef suonoHiss, suonoHissLow, suonoPuff;
    Ref<SpriteRenderer> testa, primoPezzo;
    Ref<Particles> particellaFumo;
    Ref<Object> scoreTemplate;
    int livelloSprite = 0; // the drawing order of the newest segment

    // ---- The snake as it runs ----
    Vec2 direzione; // where it wants to go
    Vec3 posizioneIniziale;
    Quat rotazioneIniziale;
    bool canUpdateMovement = false; // it moves and grows
    Ref<JoystickMobile> gameJoystick;

    // ---- The computer's steering ----
    float sogliaSecondiCambioDirezione = 0.01f, timerCambioDirezione = 0;
    Vec2 wantedDirezione;

    Player Seat() const { return GiocatoreMethods::ToPlayer(giocatore); }
    Vec2 InitialHeading() const;
    // Of three players RED has its side to itself, and starts in the middle of it.
    Vec3 CentredIfAlone(Vec3 position) const;

    void SetInitialPosition(Vec3 position);
    void BeginMoving(bool gameStart);
    void StopMoving();
    void AggiungiPezzo();
    void CompariPrimiPezzi();
    void ResetSnake();
    void ScoreParticles();
    Routine RemoveSnakeRoutine();

    void OnStarted() override;
    void OnPhysicsStep() override;

private:
    bool IsComputer() const { return GameView::instance->IsPlayerBot(GiocatoreMethods::ToPlayer(giocatore)); }
    void UpdateMovementForCPU(float delta);
    void Decide();
    void UpdateMovement(float delta);
    void FaceInitialHeading();
    void SvuotaCoda();
    void OnSnakeHeadCollision(HeadContact<SnakeHead> contact);
    void OnSnakeBodyCollision(HeadContact<SnakeBody> contact);
};

} // namespace Ostrevan::Brisolas::Snake
