/*
 * Chooses and plays a shot for the computer's side. Play starts a routine that waits, tries three
 * kinds of shot in a fixed order and falls back to a rough one. Candidates are all built by
 * MakeKick, which rates them, and are sorted into kicks_, a single list that each kind of search
 * clears and fills again. The chosen shot is then shown as a pull and thrown, with a random error
 * added to its direction.
 */
#include "games/party_one/zezuzi_duviz/SoccerBot.h"

#include "games/party_one/zezuzi_duviz/SoccerBall.h"
#include "games/party_one/zezuzi_duviz/SoccerController.h"
#include "games/party_one/zezuzi_duviz/SoccerPlayer.h"

namespace Ostrevan::Brisolas::ZezuziDuviz {

DESCRIBE(SoccerBot, Component) {
    FIELDS(ball, goalLeft, goalMiddle, goalRight, rayMask, leftWall, rightWall, wallKickUpCorrection,
           minimumScore, easyAngleRange, mediumAngleRange, hardAngleRange);
    NOT_EMPTY(players);
}

static constexpr Vec2 UP{0, 1};
static constexpr float SECONDS_TO_THINK = 1.5f, SECONDS_TO_PULL = 0.5f;

void SoccerBot::Play() { Run(PlayAfterThinking()); }

Routine SoccerBot::PlayAfterThinking() {
    co_await Seconds(SECONDS_TO_THINK);
    // The kick points into kicks_, but PullAndKick takes its arguments by value, so a later search
    // can't disturb the shot.
    if (const Kick* kick = FindGoodKick())
        Run(PullAndKick(kick->player, kick->direction, kick->player->maxThrowForce));
    else
        PlayRoughKick();
}

// Direct shots come before those over a wall, and these before merely driving the ball forward; a
// better score in a later list doesn't count. As the lists are sorted, looking at the first entry
// is enough. Null if no kind has a shot above minimumScore.
const SoccerBot::Kick* SoccerBot::FindGoodKick() {
    for (const auto find :
         {&SoccerBot::GetDirectKickList, &SoccerBot::GetWallKickList, &SoccerBot::GetForwardKickList})
        if (const Kicks& found = (this->*find)(); !found.empty() && found.front().score > minimumScore)
            return &found.front();
    return nullptr;
}

// Mostly the disc that is farthest to the side hits the ball from above; sometimes anything goes anywhere.
void SoccerBot::PlayRoughKick() {
    Random& random = TheWorld().random;
    SoccerPlayer* disc = players.front().Get();
    Vec2 direction;
    float greatestForce = disc->maxThrowForce;
    if (random.Value() < 0.75f) {
        const auto aside = [this](const SoccerPlayer& one) {
            return std::abs(one.position().x - ball->position().x);
        };
        for (const Ref<SoccerPlayer>& other : players)
            if (aside(*other) > aside(*disc)) disc = other.Get();
        // Aims one disc radius above the place where disc and ball would touch.
        direction =
            (ball->position() + UP * (ball->radius + 2 * disc->radius) - disc->position()).Normalized();
        greatestForce = disc->maxThrowForce;
    } else {
        disc = players[std::size_t(random.Int(0, int(players.size())))].Get();
        direction.x = random.Float(-1, 1);
        direction.y = random.Float(-1, 1);
    }
    const float force = random.Float(0.3f * greatestForce, greatestForce);
    Run(PullAndKick(disc, direction.Normalized(), force));
}

// The error is spread evenly: with a range of 5, the shot turns by anything from -5 to 5 degrees.
Vec2 SoccerBot::Misjudged(Vec2 direction) const {
    const float range = OfDifficulty(SoccerController::instance->difficultySetting, easyAngleRange,
                                     mediumAngleRange, hardAngleRange, 0.0f);
    return Rotate(direction, TheWorld().random.Float(-range, range));
}

void SoccerBot::BotKick(SoccerPlayer& disc, Vec2 direction, float force) {
    disc.Throw(Misjudged(direction), force);
}

Routine SoccerBot::PullAndKick(Ref<SoccerPlayer> disc, Vec2 direction, float force) {
    // Done before the pull, so the arrows already show the direction in which the disc will really
    // go.
    direction = Misjudged(direction);
    SoccerController::instance->SetHighlights(false);
    const Callback<void(float)> pull = [disc, direction, strength = force / disc->maxThrowForce](float part) {
        // The drag point moves away from the shot, as under a player's finger. At half of
        // maxThrowForce it ends at half of maxDragDistance.
        disc->ShowArrows(disc->position() - direction * disc->maxDragDistance * strength * part,
                         strength * part);
    };
    co_await OverTime(SECONDS_TO_PULL, pull);
    disc->DisableArrows();
    disc->Throw(direction, force);
}

// ---- Lists ----

void SoccerBot::Add(const Kick& kick) {
    // This is how a rejected shot, which has only a player, is dropped.
    if (kick.direction == Vec2()) return;
    const auto isBetter = [](const Kick& one, const Kick& other) { return one.score > other.score; };
    // Keeps the best first, and equal scores in the order they came: a new 0.7 goes behind an old
    // 0.7, so the earlier disc or aim wins.
    kicks_.insert(std::ranges::upper_bound(kicks_, kick, isBetter), kick);
}

const SoccerBot::Kicks& SoccerBot::GetDirectKickList() {
    kicks_.clear();
    for (const Ref<Object>& aim : {goalLeft, goalMiddle, goalRight}) {
        const Vec2 goal = aim->Position().xy();
        // The ball's way is the same for all discs, so one look is enough to skip this aim.
        if (!CheckBallPathEmpty(ball->position(), goal)) continue;
        for (const Ref<SoccerPlayer>& disc : players) Add(GetPlayerDirectKick(*disc, goal));
    }
    return kicks_;
}

// Only the first disc knows this trick.
const SoccerBot::Kicks& SoccerBot::GetWallKickList() {
    kicks_.clear();
    for (const Kick& kick : GetPlayerWallKicks(*players.front())) Add(kick);
    return kicks_;
}

const SoccerBot::Kicks& SoccerBot::GetForwardKickList() {
    kicks_.clear();
    for (const Ref<SoccerPlayer>& disc : players) Add(GetPlayerForwardKick(*disc));
    return kicks_;
}

// ---- Single shots ----

// The disc hits the ball from behind, so that it goes in a direction.
SoccerBot::Kick SoccerBot::MakeKick(SoccerPlayer& disc, Vec2 ballDirection) const {
    // Where the disc's centre is when it touches the ball exactly opposite to the wanted
    // direction.
    const Vec2 target = ball->position() - ballDirection * (ball->radius + disc.radius);
    const Vec2 direction = (target - disc.position()).Normalized();
    // The cosine between both ways. With the ball at (0, 0), radii 0.2 and 0.3 and the ball to go
    // along (0, -1), the target is (0, 0.5); a disc at (0.5, 1) gets there along (-0.71, -0.71)
    // and scores 0.71.
    const float score = Dot(direction, ballDirection);
    if (score < minimumScore || !CheckPlayerPathEmpty(disc, target)) return {disc};
    return {disc, direction, score};
}

SoccerBot::Kick SoccerBot::GetPlayerDirectKick(SoccerPlayer& disc, Vec2 goalPosition) const {
    return MakeKick(disc, (goalPosition - ball->position()).Normalized());
}

SoccerBot::Kick SoccerBot::GetPlayerForwardKick(SoccerPlayer& disc) const { return MakeKick(disc, -UP); }

SoccerBot::Kick SoccerBot::GetPlayerWallKick(SoccerPlayer& disc, Vec2 goalPosition, Vec2 hitPoint) const {
    // Both legs must be free, from the ball to the wall and from there to the goal.
    if (!CheckBallPathEmpty(ball->position(), hitPoint) || !CheckBallPathEmpty(hitPoint, goalPosition))
        return {disc};
    return MakeKick(disc, (hitPoint - ball->position()).Normalized());
}

SoccerBot::Kicks SoccerBot::GetPlayerWallKicks(SoccerPlayer& disc) const {
    Kicks kicks;
    // Two walls and three aims give at most six shots. They are collected apart from kicks_, which
    // this method can't change.
    for (const auto hitPoint : {&SoccerBot::GetLeftWallKickHitpoint, &SoccerBot::GetRightWallKickHitpoint})
        for (const Ref<Object>& aim : {goalLeft, goalMiddle, goalRight}) {
            const Vec2 goal = aim->Position().xy();
            const Kick kick = GetPlayerWallKick(disc, goal, (this->*hitPoint)(goal));
            if (kick.direction != Vec2()) kicks.push_back(kick);
        }
    return kicks;
}

// Where the ball's centre has to be when it hits a wall: as in a mirror, and a little higher.
static Vec2 MirrorPoint(Vec2 ball, Vec2 goal, float wall, float upCorrection) {
    const float toBall = std::abs(ball.x - wall), toGoal = std::abs(goal.x - wall);
    // Divides the height in proportion to the distances from the wall, so both legs have the same
    // slope. Ball (0, 0), goal (1, -3) and wall 2 give distances 2 and 1, and the point (2, -2).
    const Vec2 point(wall, goal.y + toGoal * (ball.y - goal.y) / (toBall + toGoal));
    // A ball that runs almost along the wall gets hardly any correction, one that meets it head-on
    // gets all of it.
    const float sideways = std::abs((point - ball).Normalized().x);
    return point + UP * (upCorrection * sideways);
}

Vec2 SoccerBot::GetLeftWallKickHitpoint(Vec2 goalPosition) const {
    return MirrorPoint(ball->position(), goalPosition, leftWall->Position().x + ball->radius,
                       wallKickUpCorrection);
}

Vec2 SoccerBot::GetRightWallKickHitpoint(Vec2 goalPosition) const {
    return MirrorPoint(ball->position(), goalPosition, rightWall->Position().x - ball->radius,
                       wallKickUpCorrection);
}

// ---- Ways ----

// Looks ahead from the two front corners of the disc's way.
bool SoccerBot::CheckPlayerPathEmpty(const SoccerPlayer& disc, Vec2 finalPlayerPosition) const {
    const Vec2 from = disc.position(), way = finalPlayerPosition - from, direction = way.Normalized();
    // The rays start one radius ahead of the centre and end a radius and 0.1 before the target.
    // With radius 0.3 and a way of 2 they are 1.3 long and cover 0.3 to 1.6. For a very near
    // target the length would be negative, hence the 0.
    const float length = std::max(way.Length() - 2 * disc.radius - 0.1f, 0.0f);
    for (const Vec2 side : {direction.Perpendicular(), -direction.Perpendicular()})
        if (physics->Ray(from + (direction + side) * disc.radius, direction, length, rayMask)) return false;
    return true;
}

bool SoccerBot::CheckBallPathEmpty(Vec2 beginPosition, Vec2 endPosition) const {
    const Vec2 way = endPosition - beginPosition;
    return !physics->Ray(beginPosition, way.Normalized(), way.Length(), rayMask);
}

} // namespace Ostrevan::Brisolas::ZezuziDuviz
