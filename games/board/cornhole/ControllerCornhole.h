// Bean bags: the seats take turns to flick a bag at a board. One that stays on it counts 1, one in the hole
// 3, and one that is knocked off loses its point again. The camera turns to whoever throws.
#pragma once

#include "games/board/cornhole/Board.h"
#include "games/board/cornhole/CornBag.h"
#include "games/board/cornhole/PostProcessCamera.h"

namespace Ostrevan::NPlayers::Cornhole {

struct CornholeAudioClips {
    SoundRef GrabBag, ThrowBag, CancelDrag, BagMoveToCenter, BagLandInBoard, BagLandOutside, Score;
};
RECORD_FIELDS(CornholeAudioClips, GrabBag, ThrowBag, CancelDrag, BagMoveToCenter, BagLandInBoard,
              BagLandOutside, Score)

struct CornholeParticles {
    Ref<Particles> LandParticle, RedScoreParticle, BlueScoreParticle, GreenScoreParticle, YellowScoreParticle;
};
RECORD_FIELDS(CornholeParticles, LandParticle, RedScoreParticle, BlueScoreParticle, GreenScoreParticle,
              YellowScoreParticle)

class ControllerCornhole : public LevelController {
public:
    // ---- The match ----
    int numberOfBags = 4, numberOfBags3Players = 3, numberOfBags4Players = 2, numberOfBags2v2 = 2; // a seat
    int scoreInBoard = 1, scoreInHole = 3;
    float delayAfterThrow = 0.5f;

    // ---- The throw. Heights are the bag's z ----
    float throwPower = 0.5f; // height gained in the first physics step, at full speed
    float maxBagSpeed = 15, bagStopSpeed = 0.1f, speedToTriggerThrow = 10;
    float maxBagHeight = 25, bagMaxDragHeight = 10;
    float gravityMultiplier = 1;
    float bagAirborneDrag = 0, bagLandedDrag = 3;
    // For Easy, Medium and Hard.
    std::vector<float> maxSpeedToEnterHole{0, 2, 2}, magnetStrength{4, 1, 0.5f};
    std::vector<float> holeSize{1.5f, 1, 1}, holeColliderSize{1.2f, 0.95f, 0.95f};

    // ---- The computer: how far it drags, and the ranges of its errors ----
    Vec3 aiThrowPosition{0, 6, 0};
    Vec2 aiHorizontalVariance{-2, 2}, aiVerticalVariance{-3, 1};

    // ---- Looks ----
    float bagScale = 0.8f, bagFoldIntensity = 0.5f;
    int bagSortingOrder = 50;
    Vec3 bagHeldOffset{0, 2, 0};
    Vec3 standbyBagCameraOffset{1, 2, 0};
    float standbyBagScale = 0.5f, spaceBetweenStandbyBags = 0.5f;
    float bagShadowOpacity = 0.35f;
    Vec3 bagShadowOffset{0.2f, -0.2f, 0}, bagShadowMaxHeightOffset{15, -7, 0};
    float zoomOutCameraSize = 25;
    float zoomInCameraSize = 15; // on a screen of 9:16; at the board all screens see the same width
    std::vector<Color> playerColors, trailColors; // by seat number less 1
    Curve cameraAnimationCurve;

    Ref<CornBag> bagTemplate;
    Ref<Object> draggableArea, bagSpawnPoint;
    Ref<Object> redBagSpawnPoint, blueBagSpawnPoint;
    Ref<Object> greenBagSpawnPoint, yellowBagSpawnPoint; // may be missing where those seats never play
    Ref<Camera> camera;
    Ref<Board> board;
    Ref<PostProcessCamera> postProcessCamera;
    Ref<CircleCollider> magnetArea;
    CornholeAudioClips audioClips;
    CornholeParticles particles;

    // ---- The game as it runs ----
    int thrownBags = 0;
    Player currentPlayer = Player::RED;
    Ref<CornBag> bagInPlay; // from its way to the launch point until the next one's
    Ref<CornBag> bagBeingHeld, lastThrownBag;
    std::map<Player, std::vector<Ref<CornBag>>> bags; // those that wait; the last is the next
    Callback<void(CornBag&, int)> onJudged;           // with its points; 0 for a throw that missed

    int NumberOfBags() const;
    const PictureRef& heightMap() const { return postProcessCamera->texture(); }

    // ---- What a bag tells and asks ----
    void GrabBag(CornBag& bag);
    void DropBag();
    void LaunchBag(CornBag& bag);
    void BagLanded(CornBag& bag);
    void BagStoppedMoving(CornBag& bag, bool fellIntoHole);
    void BagInHole(CornBag& bag);
    bool BagIntersectsWithBoard(CornBag& bag) const { return board->collider->Contains(bag.position()); }
    bool BagInstersectsWithHole(CornBag& bag) const {
        return board->hole->collider->Contains(bag.position());
    }
    bool BagIntersectsWithMagnet(CornBag& bag) const { return magnetArea->Contains(bag.position()); }
    Vec3 GetAIOffset() const;

    void OnStarted() override;
    void OnFrame() override;
    void OnLateFrame() override { SetSpawnPointPosition(); }

private:
    Ref<Object> SpawnPointOf(Player player) const;
    void InitBagsForPlayer(Player player);
    void SpawnBag(Player player, int bagId, bool ai);
    void SetSpawnPointPosition();

    void NextPlayer();
    void ChangePlayer();
    void MakeBagReadyToThrow(Player player);
    void CameraZoom(float size, Vec2 center);
    float CloseUpSize() const;
    void SetCameraBackgroundColor();
    void RotateCamera(Player player, Callback<void()> onComplete);

    void AddPoints(int points, int playerId);
    void Judge(CornBag& bag, int points);
    void PlayParticle(const Ref<Particles>& particle, Vec2 position);
    void EndGame() {
        GameFinished(0);
        Character::ShowEnd(object);
    }
};

} // namespace Ostrevan::NPlayers::Cornhole
