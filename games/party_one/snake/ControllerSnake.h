// The match: all snakes grow on one beat, a head that hits something dies, and a body that was hit by a
// rival's head scores. When at most one snake is left, all begin again.
#pragma once

#include "games/common/FloatingTexts.h"
#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Snake {

class Snake;

class ControllerSnake : public ControllerLivello {
public:
    // ---- What the content sets ----
    SoundRef suonoTempo;
    // Seconds between two decisions of the computer: least, most.
    Vec2 sogliaAzioneEasy, sogliaAzioneMedium, sogliaAzioneHard;
    // Seconds from beat to beat, over the seconds of the round.
    Curve curveTickEasy, curveTickMedium, curveTickHard;
    float larghezzaTeletrasporto = 1; // how far past a bound a head goes before it wraps
    Ref<Object> limiteDestro, limiteSinistro, limiteAlto, limiteBasso;
    Ref<Snake> serpentRed, serpentBlue, serpentGreen, serpentYellow, serpentRed2, serpentBlue2;
    Ref<Object> serpentRedStart, serpentBlueStart, serpentGreenStart, serpentYellowStart, serpentRed2Start,
        serpentBlue2Start;
    Ref<Camera> gameCamera;
    float cameraSizeFor2Players = 0, cameraSizeFor3Players = 0, cameraSizeFor4Players = 0;
    Ref<FloatingTexts> texts;

    // ---- The match as it runs ----
    double gameStartTime = 0, nextTickTime = 0; // of this round
    int runningAnimations = 0;
    std::map<Player, Ref<Snake>> playersSnakes;
    std::vector<Ref<Snake>> snakesPlaying, snakesAlive, snakesRemoveQueue;
    bool tic = false, startedRemoval = false;

    // They may be the same snake.
    void SnakeHitSnakeBody(Snake& snakeDead, Snake& snakeAlive);
    void SnakeHitSnakeHead(Snake& snake1, Snake& snake2);
    void SetButtonActiveForSnake(Snake& snake, bool active);

    bool IsAlive(const Snake& snake) const;
    Vec3 StartOf(const Snake& snake) const;
    // A head that leaves this comes back on the opposite side.
    Rect WrapArea() const;

    void OnCreated() override { ConfigureCameraSize(); }
    void OnStarted() override;
    void Inizializza() override;
    void OnPhysicsStep() override;

private:
    void ConfigureCameraSize();
    void ConfigurePlayers();
    void ConfigurePlayerIsPlaying(Player player);
    void ConfigureCPU();
    void ResetCollisions();

    const Curve& TickCurve() const;
    void RestartBeat();

    // False if it was dead already.
    bool Kill(Snake& snake);
    void StopIfRoundIsOver();
    void SnakeRemoval();
    Routine ResumeRound();
    void ResetRound();
};

} // namespace Ostrevan::Brisolas::Snake
