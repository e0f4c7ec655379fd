/*
 * Judges what a ball in the goal is worth and serves as a place to clear discs from. When the ball
 * enters the trigger, the goal's side is compared with that of the controller's currentPlayer, and
 * the controller is told of a goal or an own goal while bursts play in the matching colours. The
 * remaining methods only answer questions or fade the sprites: which discs lie past the edge, and
 * where one of them could be put down.
 */
#include "games/party_one/zezuzi_duviz/SoccerGoal.h"

#include "games/party_one/zezuzi_duviz/SoccerBall.h"
#include "games/party_one/zezuzi_duviz/SoccerController.h"
#include "games/party_one/zezuzi_duviz/SoccerPlayer.h"

namespace Ostrevan::Brisolas::ZezuziDuviz {

DESCRIBE(SoccerGoal, Component) {
    FIELDS(edge, areaBottomLeft, areaTopRight, isBottom, lookDown, layerMask, particles);
    // GetColor reads the front sprite, so the list must hold at least one.
    NOT_EMPTY(sprites);
}

// ---- Goals ----

// The colours of all but one, in three bands.
static Gradient ColorsWithout(Player player) {
    Gradient colors;
    colors.bands = true;
    colors.keys.clear();
    // Each key's place comes from the number already stored: without RED, BLUE gets 1/3, GREEN 2/3
    // and YELLOW 1.
    for (const Player other : {Player::RED, Player::BLUE, Player::GREEN, Player::YELLOW})
        if (other != player)
            colors.keys.push_back({float(colors.keys.size() + 1) / 3, PlayerMethods::GetColor(other)});
    return colors;
}

void SoccerGoal::OnTriggerEntered(const Contact& contact) {
    SoccerController& game = **SoccerController::instance;
    const auto ball = contact.Get<SoccerBall>();
    if (!ball || game.isHandlingGoal) return;
    ball->isInsideGoal = true;
    // Copied before the controller acts, so the burst keeps the shooter's colour whatever
    // HandleGoal does to currentPlayer.
    const Player shooter = game.currentPlayer;
    if (isBottom != SoccerController::IsBottom(shooter)) {
        game.HandleGoal();
        Celebrate(PlayerMethods::GetColor(shooter));
        return;
    }
    // Opponent() depends on currentPlayer, so the colours are settled before HandleOwnGoal runs.
    Celebrate(game.gameView()->playersCount() == 4 ? ColorsWithout(shooter)
                                                   : PlayerMethods::GetColor(game.Opponent()));
    game.HandleOwnGoal();
}

void SoccerGoal::Celebrate(const Gradient& colors) {
    for (const Ref<Particles>& burst : particles) {
        burst->startColor = colors;
        burst->Play();
    }
}

// ---- Discs that lie in it ----

std::vector<Ref<SoccerPlayer>> SoccerGoal::GetPlayersBehindEdge() const {
    const float line = edge->Position().y;
    std::vector<Ref<SoccerPlayer>> behind;
    for (const Ref<SoccerPlayer>& disc : SoccerController::instance->players)
        if (lookDown ? disc->position().y < line : disc->position().y > line) behind.push_back(disc);
    return behind;
}

Vec2 SoccerGoal::GetFreePosition() const {
    constexpr int tries = 200;
    // Needs at least one disc in the list; the first one's radius stands for all, with 0.01 to
    // spare.
    const float radius = SoccerController::instance->players.front()->radius + 0.01f;
    const Vec2 from = areaBottomLeft->Position().xy(), to = areaTopRight->Position().xy();
    Random& random = TheWorld().random;
    // Where the area is full, the least crowded place has to do.
    Vec2 best;
    int fewest = std::numeric_limits<int>::max();
    // Stops at the first spot that overlaps nothing; otherwise all 200 tries are used and the
    // lowest count wins.
    for (int i = 0; i < tries && fewest > 0; ++i) {
        const float x = random.Float(from.x, to.x), y = random.Float(from.y, to.y);
        const int others = physics->InCircle({x, y}, radius, layerMask).size();
        if (others >= fewest) continue;
        fewest = others;
        best = {x, y};
    }
    return best;
}

// ---- Colour ----

Color SoccerGoal::GetColor() const { return *sprites.front()->OwnColor(); }

void SoccerGoal::ChangeColor(Color color, float duration) {
    if (SoccerController::instance->isWhiteGoal) return;
    // The fade outlives this call, so the start colour and target are captured by value. All
    // sprites start from the front one's colour.
    Run(OverTime(duration, [this, begin = GetColor(), color](float part) {
        for (const Ref<Renderer>& sprite : sprites) *sprite->OwnColor() = Lerp(begin, color, part);
    }));
}

} // namespace Ostrevan::Brisolas::ZezuziDuviz
