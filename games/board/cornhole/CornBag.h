// One bag. It slides on the flat physics; its z is its height, with a gravity of its own, and shows as a
// picture that grows and a shadow that moves away.
#pragma once

#include "framework/motion/Limiti.h"
#include "framework/screen/Sizing.h"
#include "framework/touch/Draggable.h"
#include "games/common/Game.h"

namespace Ostrevan::NPlayers::Cornhole {

class ControllerCornhole;

class CornBag : public Component {
public:
    // ---- Set in the template ----
    Ref<Touchable> touchable;
    Ref<Draggable> draggable;
    Ref<Collider> collider;
    Ref<Body> body;
    Ref<SortingGroup> sorting;
    Ref<SpriteRenderer> picture, shadow;
    Ref<SpriteRenderer> print;     // the seat's silhouette
    std::vector<PictureRef> marks; // for it, by PlayerId
    Ref<ScalaInBaseAdAltezza> MeshScaler;
    Ref<TrailRenderer> Trail;
    Ref<LimitaPosizione> positionLimiter;
    Ref<LimitaVelocita> speedLimiter;
    Ref<Transizione> circle; // shows that it may be grabbed
    Curve _landAnimationCurve, _dragSizeCurve;

    int PlayerId = 0; // the seat's number less 1
    bool Thrown = false, Moving = false, AI = false;

    Player player() const { return Player(PlayerId + 1); }
    bool IsBottomPlayer() const { return PlayerId == 0 || PlayerId == 4 || PlayerId == 5; }
    bool CanBeGrabbed() const { return draggable->vincoliMassimiSuOggetto > 0 && !_dragging; }
    Vec2 position() const { return body->Position(); }

    void Initialize(ControllerCornhole& controller, int playerId, int bagId, bool ai);
    void MakeReadyToThrow();
    void OnBeginDrag(ToccoRef touch);
    void OnEndDrag(ToccoRef touch);
    // `velocity` is the height that it gains in the first step when it is thrown at full speed.
    void Launch(float velocity);
    // Shrinks away towards the target, or where it is.
    void Despawn(std::optional<Vec2> target = {});
    // The height at which it is held there.
    float EvaluateDragCurve(float y) const;
    void SetShadowEnabled(bool enabled);

    // The computer's throw.
    Routine AIRoutine();
    void MoveAI() { Run(AIRoutine()); }

    void OnPhysicsStep() override;
    void OnLateFrame() override;

private:
    void FinishSpawning();
    void BecomeReady();
    void AllowFingers(int count);
    void TurnToRest();
    void LetGo();
    Vec2 VelocityOf(int finger) const;
    void PutBack();
    void SetHeight(float height);
    void Land();
    void EndMove();
    void SetFold(float intensity);
    void BindHeightMap();

    Ref<ControllerCornhole> controller_;
    PictureRef heightMap_; // that it folds over
    float _zSpeed = 0;     // height gained in a physics step
    bool _dragging = false, _landed = false;
    bool isGone_ = false;
    int _rotationDirection = 1;
    Vec2 _launchPosition;
};

} // namespace Ostrevan::NPlayers::Cornhole
