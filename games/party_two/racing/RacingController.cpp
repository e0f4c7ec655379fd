/*
 * Draws a track, sets the cars on it, marks whoever is in front and turns the finish into a
 * ranking. OnStarted runs LayTrack before PlaceCars, because the cars get their places,
 * checkpoints and laps from currentTrack. Until FinishGame sets gameOver, OnFrame keeps moving the
 * leader's mark; FinishGame then overwrites the scores and ends the game.
 */
#include "games/party_two/racing/RacingController.h"

#include "runtime/content/Templates.h"

namespace Ostrevan::Brisolas::Racing {

DESCRIBE(RacingController, ControllerLivello) {
    FIELDS(leader, endGameParticle);
    // OnFrame dereferences the greatest of the cars and LayTrack draws from the tracks, so neither
    // list may be empty.
    NOT_EMPTY(cars, tracks);
    FIELDS(easyBotMaxSpeed, easyBotAcceleration, mediumBotMaxSpeed, mediumBotAcceleration, hardBotMaxSpeed,
           hardBotAcceleration);
    FIELDS(collisionSound, lapSound, winSound, waterSound, delayBetweenWaters);
}

// ---- The start ----

void RacingController::OnStarted() {
    ControllerLivello::OnStarted();
    canTap = false;
    LayTrack();
    PlaceCars();
}

void RacingController::LayTrack() {
    const std::string& name = tracks.at(std::size_t(TheWorld().random.Int(0, int(tracks.size()))));
    currentTrack = templates->Require(name).Copy(&object).Get<Track>();
}

void RacingController::PlaceCars() {
    // Against the computer, the person has the first place.
    std::vector<std::size_t> places(CPU ? 2 : std::size_t(GameView::instance->playersCount()));
    // places[i] is the start position of car i: shuffled to {2, 0, 1}, the first car starts at
    // positions[2]. Against the computer the order stays {0, 1}.
    for (std::size_t i = 0; i < places.size(); ++i) places[i] = i;
    if (!CPU) RastelFramework::Mischia(places);

    const int checkpoints = int(currentTrack->checkpoints.size()),
              waypoints = int(currentTrack->waypoints.size());
    for (std::size_t i = 0; i < places.size(); ++i) {
        Car& car = *cars.at(i);
        const Object& place = *currentTrack->positions.at(places[i]);
        car.object.SetActive(true);
        if (CPU && i == 1)
            car.SetupBot(checkpoints, waypoints, currentTrack->lapsCount, place.Position().xy(),
                         GetBotMaxSpeed(), GetBotAcceleration());
        else
            car.Setup(checkpoints, waypoints, currentTrack->lapsCount, place.Position().xy());
        car.object.SetRotation(place.Rotation());
    }
}

float RacingController::GetBotMaxSpeed() const {
    return OfDifficulty(impostazioneDifficolta, easyBotMaxSpeed, mediumBotMaxSpeed, hardBotMaxSpeed);
}
float RacingController::GetBotAcceleration() const {
    return OfDifficulty(impostazioneDifficolta, easyBotAcceleration, mediumBotAcceleration,
                        hardBotAcceleration);
}

// ---- Who is in front ----

void RacingController::OnFrame() {
    if (gameOver) return;
    // Among cars of equal Progress max_element returns the first, so the lower seat gets the mark.
    leader->SetPosition((*std::ranges::max_element(cars, {}, &Car::Progress))->object.Position());
}

// ---- The end ----

void RacingController::FinishGame(Car& winner) {
    gameOver = true;
    AudioManagerExtensionMethod::Play(winSound);
    Object& effect = endGameParticle->Copy(&object, currentTrack->finishLine->Position());
    // The colour is set before the effect is switched on, so the search has to include inactive
    // children.
    for (Particles* particles : effect.AllInChildren<Particles>(Include::Inactive))
        particles->startColor = Gradient(winner.myColor);
    effect.SetActive(true);

    // From laps to checkpoints: only the winner has passed them all.
    for (const Ref<Car>& car : cars) scores().Set(car->Seat(), car->checkpointIndex + (car == &winner));
    GameFinished();
}

// ---- Sounds ----

void RacingController::PlayCollisionSound(float volume) {
    AudioManagerExtensionMethod::Play(collisionSound, {.randomPitch = 0.1f, .volume = volume});
}
void RacingController::PlayWaterSound(float volume) {
    // A louder splash is cut to 1, while a collision's volume is passed on as it is.
    AudioManagerExtensionMethod::Play(waterSound, {.randomPitch = 0.3f, .volume = std::min(volume, 1.0f)});
}

} // namespace Ostrevan::Brisolas::Racing
