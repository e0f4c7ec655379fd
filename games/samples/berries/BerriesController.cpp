/*
 * Puts berries out at a steady pace and moves the figures that collect them. Ripen takes berries
 * from the pool, a Picker that touches one calls Pick, and switching the berry off there frees it
 * for Ripen again. Computer figures ask NearestBerry where to go.
 */
#include "games/samples/berries/BerriesController.h"

namespace Ostrevan::Brisolas::Berries {

DESCRIBE(BerriesController, LevelController) { FIELDS(berries, texts, ripenSeconds, meadow, pickSound); }

void BerriesController::Initialize() {
    LevelController::Initialize();
    Run(Ripen());
}

Routine BerriesController::Ripen() {
    Random& random = TheWorld().random;
    while (!gameWon()) {
        // While all are ripe, the pool gives none.
        berries->Istanzia({random.Float(-meadow.x, meadow.x), random.Float(-meadow.y, meadow.y), 0});
        co_await Seconds(ripenSeconds);
    }
}

void BerriesController::Pick(Player player, Object& berry) {
    if (!canTap()) return;
    berry.SetActive(false); // back to the pool
    texts->Show("+1", player, berry.Position());
    AudioManagerExtensionMethod::Play(pickSound, {.randomPitch = 0.1f});
    IncreasePlayerScore(player);
}

const Object* BerriesController::NearestBerry(Vec2 place) const {
    const Object* nearest = nullptr;
    for (const Ref<Object>& berry : berries->oggettiPool) {
        const auto distance = [&](const Object& to) { return (to.Position().xy() - place).Length(); };
        // Picked berries stay in the pool switched off and are passed over; of two equally near,
        // the earlier one stays.
        if (berry->IsActive() && (!nearest || distance(*berry) < distance(*nearest))) nearest = berry.Get();
    }
    return nearest;
}

DESCRIBE(Picker, Component) {
    type.Needs<Body>();
    FIELDS(rules, player, speed, computerEffort);
}

void Picker::OnStarted() { object.SetActive(GameView::instance->IsPlayerPlaying(player)); }

void Picker::OnPhysicsStep() {
    // Set in every step, so a figure stops as soon as taps no longer count.
    object.Get<Body>()->velocity = rules->canTap() ? Direction() * speed : Vec2();
}

Vec2 Picker::Direction() const {
    if (!GameView::instance->IsPlayerBot(player))
        return GameView::instance->GetJoystickMobile(player)->direzione;
    const Vec2 here = object.Position().xy();
    const Object* berry = rules->NearestBerry(here);
    if (!berry) return {};
    // Only the direction is kept, so distance doesn't change the pace: 1.225 units a second for
    // the weakest by default, 3.15 for the strongest.
    return (berry->Position().xy() - here).Normalized() *
           Lerp(computerEffort.x, computerEffort.y, rules->difficultyCalculated());
}

} // namespace Ostrevan::Brisolas::Berries
