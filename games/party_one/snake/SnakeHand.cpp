/*
 * Plays a snake through the joystick, as a person would. Play notes what is on the field, gets
 * back a delayed view of it through sight_, and every quarter of a second scores seven turns
 * against that view. The best one is held on the joystick until the next choice. Its own position
 * and heading are current; those of the obstacles and the prey are as late as the view.
 */
#include "games/party_one/snake/Snake.h"

namespace Ostrevan::Brisolas::Snake {

// Tries to get in front of the nearest snake, and keeps away from what lies in its way. It sees the others
// late, and does not think of what waits beyond an edge.
class SnakeHand : public Hand {
    struct Sight {
        std::array<Vec2, 96> obstacles;
        std::size_t count = 0;
        std::optional<Vec2> prey; // a place that the nearest head is making for

        void Add(Vec2 place) {
            // Places beyond the 96th are dropped, so on a very full field some segments go
            // unnoticed.
            if (count < obstacles.size()) obstacles[count++] = place;
        }
    };

    void Play() override {
        if (!game_) game_ = TheWorld().Find<ControllerSnake>();
        if (!game_->canTap) return Steer({});
        const Snake& own = *game_->playersSnakes.at(player);
        // Taken even while the snake stands still, so the delayed view keeps being fed.
        const Sight sight = sight_.See(Look(own));
        if (!own.canUpdateMovement)
            direction_ = {};
        else if (Every(0.25f))
            direction_ = AimAlong(Choose(own, sight), 12);
        Steer(direction_);
    }

    Sight Look(const Snake& own) const {
        Sight sight;
        float nearest = 1000;
        for (const Ref<Snake>& snake : game_->snakesAlive) {
            const bool isOwn = snake.Get() == &own;
            // Its own first segment is left out: it lies right behind the head and would count
            // against every way.
            for (std::size_t i = isOwn ? 1 : 0; i < snake->listaPezziAggiunti.size(); ++i)
                sight.Add(snake->listaPezziAggiunti[i]->Position().xy());
            if (isOwn) continue;

            const Vec2 head = snake->object.Position().xy(), heading = snake->object.Up().xy();
            // Where a rival is about to be is treated as taken too, not just where its head is
            // now.
            for (const float ahead : {0.0f, 2.0f, 3.5f}) sight.Add(head + heading * ahead);
            const float distance = Distance(head, own.object.Position().xy());
            // A partner on the same side is still an obstacle, but never prey.
            if (PlayerMethods::Normalize(snake->Seat()) == PlayerMethods::Normalize(player) ||
                distance > nearest)
                continue;
            nearest = distance;
            sight.prey = head + heading * 7;
        }
        return sight;
    }

    Vec2 Choose(const Snake& own, const Sight& sight) const {
        const Vec2 here = own.object.Position().xy(), heading = own.object.Up().xy();
        Vec2 best;
        float bestWorth = -1000;
        for (const float turn : {0.0f, -30.0f, 30.0f, -60.0f, 60.0f, -100.0f, 100.0f}) {
            const Vec2 way = Rotated(heading, turn);
            // Straight on is worth 0.5 and a turn of 30 degrees about 0.43, so without a reason it
            // doesn't swerve. The way to the prey adds at most 1.
            float worth = 0.5f * Dot(way, heading);
            if (sight.prey) worth += Dot(way, (*sight.prey - here).Normalized());
            for (const float ahead : {1.0f, 2.5f})
                worth -= 4 * Crowding(sight, here + heading * 0.7f + way * ahead) / ahead;
            // On a tie the earlier turn in the list stays, so the smaller one wins.
            if (worth <= bestWorth) continue;
            bestWorth = worth;
            best = way;
        }
        return best;
    }

    // From 0 in the open to 2 on top of something.
    static float Crowding(const Sight& sight, Vec2 place) {
        // Only the nearest obstacle counts, and none further than 2 units: at a distance of 0.5
        // the result is 1.5.
        float room = 2;
        for (std::size_t i = 0; i < sight.count; ++i)
            room = std::min(room, Distance(place, sight.obstacles[i]));
        return 2 - room;
    }

    Ref<ControllerSnake> game_;
    Reaction<Sight> sight_;
    Vec2 direction_;
};
static const Hands::Of<SnakeHand> hand("Snake");

} // namespace Ostrevan::Brisolas::Snake
