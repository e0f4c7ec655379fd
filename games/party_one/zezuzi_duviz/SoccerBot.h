// The computer. It plays the top discs: it waits a little, looks for a shot into the goal, one over a wall or
// one that drives the ball forward, and shoots with an error that depends on the difficulty.
#pragma once

#include "games/common/Game.h"
#include "runtime/object/Layers.h"

namespace Ostrevan::Brisolas::ZezuziDuviz {

class SoccerBall;
class SoccerPlayer;

class SoccerBot : public Component {
public:
    // ---- Set in the template ----
    Ref<SoccerBall> ball;
    Ref<Object> goalLeft, goalMiddle, goalRight; // what it aims at
    LayerMask rayMask;                           // what is in the way of a shot
    Ref<Object> leftWall, rightWall;
    std::vector<Ref<SoccerPlayer>> players;
    float wallKickUpCorrection = 0; // balls come off a wall a little lower than a mirror says
    float minimumScore = 0;         // the least that a shot must promise
    float easyAngleRange = 0, mediumAngleRange = 0, hardAngleRange = 0; // the largest error, in degrees

    // A shot it could play. The score is how well the disc's way and the ball's agree, from -1 to 1; without
    // a direction it is none.
    struct Kick {
        Ref<SoccerPlayer> player;
        Vec2 direction;
        float score = 0;
    };
    // The best first. Each list holds until the next one is asked for.
    using Kicks = std::vector<Kick>;

    void Play();
    const Kicks& GetDirectKickList();
    const Kicks& GetWallKickList();
    const Kicks& GetForwardKickList();

    Kick GetPlayerDirectKick(SoccerPlayer& disc, Vec2 goalPosition) const;
    Kick GetPlayerWallKick(SoccerPlayer& disc, Vec2 goalPosition, Vec2 hitPoint) const;
    Kicks GetPlayerWallKicks(SoccerPlayer& disc) const;
    Kick GetPlayerForwardKick(SoccerPlayer& disc) const;
    Vec2 GetLeftWallKickHitpoint(Vec2 goalPosition) const;
    Vec2 GetRightWallKickHitpoint(Vec2 goalPosition) const;
    bool CheckPlayerPathEmpty(const SoccerPlayer& disc, Vec2 finalPlayerPosition) const;
    bool CheckBallPathEmpty(Vec2 beginPosition, Vec2 endPosition) const;
    // At once, and not quite in that direction.
    void BotKick(SoccerPlayer& disc, Vec2 direction, float force);
    static Vec2 Rotate(Vec2 v, float delta) { return Rotated(v, delta); } // counter-clockwise, in degrees

private:
    Routine PlayAfterThinking();
    // As BotKick, but first everybody can see the pull.
    Routine PullAndKick(Ref<SoccerPlayer> disc, Vec2 direction, float force);
    Vec2 Misjudged(Vec2 direction) const;
    const Kick* FindGoodKick();
    void PlayRoughKick();
    Kick MakeKick(SoccerPlayer& disc, Vec2 ballDirection) const;
    void Add(const Kick& kick);

    Kicks kicks_;
};

} // namespace Ostrevan::Brisolas::ZezuziDuviz
