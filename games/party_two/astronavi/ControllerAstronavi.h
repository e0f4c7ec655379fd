// The rules of the race for stars: where and when stars show up, who gets them, and the black hole's timer.
#pragma once

#include "framework/motion/Muovi.h"
#include "games/party_two/astronavi/Astronave.h"

namespace Ostrevan::Brisolas::Astronavi {

class ControllerAstronavi : public ControllerLivello {
public:
    float sogliaBucoNero = 0, tempoRimaneBucoNero = 0; // seconds that the black hole is away, and there
    TipoCurvaAnimazione animationCurve{};              // of a star's appearance
    Ref<Object> limiteAltoDx, limiteBassoSx;           // where ships wrap around
    // What a new star keeps clear of: the other star, and each ship with and without regard to depth.
    float distanceBetweenStars = 0, circleDetectionSize = 0, distanceStarAndShip = 0;
    Ref<Object> star1, star2;
    float velocitaEntrata = 0, velocitaUscita = 0; // seconds in which things appear and disappear
    Ref<Object> limiteBox1;                        // the black hole's place
    Ref<Object> topMaxSpawn, botMaxSpawn;          // corners of the box in which stars appear
    Ref<Object> playerHolderObject;                // each child holds a ship as its first child
    Ref<Astronave> blueSpaceship, redSpaceship, greenSpaceship, yellowSpaceship;
    Ref<Muovi> movimentoAsteroide;
    Ref<Object> blackHole;
    Ref<SoundSource> suonoBucoNero;
    SoundRef suonoStella, suonoStellaCreata;
    Ref<Object> effect1Transform, effect2Transform;
    Ref<Particles> collectStarEffect, collectStarEffect2;
    Ref<CircleCollider> star1Collider, star2Collider, blackHoleCollider;

    // ---- The game as it runs ----
    std::vector<Ref<Object>> playerList;
    std::vector<Ref<Astronave>> astronaveList; // empty references for seats that don't play
    Color bluePlayer, redPlayer, greenPlayer, yellowPlayer;
    bool isCreandoStella = false, creatingStar2 = false, isCreandoBucoNero = false; // set, nothing appears
    bool spawnStar2 = false;
    float timerBucoNero = 0;

    void PrendiStella(const Object& starPosition, Giocatore giocatore);
    void CollectStar2(const Object& starPosition, Giocatore giocatore);
    void CreaStella();
    void CreateStar2();
    void CreaBucoNero();
    void ScompariBucoNero();
    // True if the position is too near a ship, or too near the other star at `target`.
    bool CheckDistanceFromPlayerShipAndStar(Vec3 position, Vec3 target) const;
    Color GetEffectColor(Giocatore giocatore) const;

    void Inizializza() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    using Create = void (ControllerAstronavi::*)();

    void Schedule(Create create);
    void Take(Object& star, Collider& collider, Particles& effect, Giocatore giocatore, Create next);
    Routine ShowStar(Ref<Object> star, Ref<Collider> collider, Ref<Object> other, bool& guard);
    Vec3 FindPlace(Vec3 otherStar) const;
    float RoomAt(Vec3 position, Vec3 otherStar) const;
    Routine ShowBlackHole();
};

} // namespace Ostrevan::Brisolas::Astronavi
