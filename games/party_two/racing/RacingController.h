// A race on a track drawn by lot. Cars pass its checkpoints in order, lap after lap, and the first to
// complete the last lap wins; the others are ranked by how far they came.
#pragma once

#include "games/party_two/racing/Car.h"
#include "games/party_two/racing/Track.h"

namespace Ostrevan::Brisolas::Racing {

class RacingController : public ControllerLivello {
public:
    static inline PerWorld<Ref<RacingController>> instance;

    // ---- Set in the template ----
    std::vector<Ref<Car>> cars;      // by seat; the computer drives the second one
    std::vector<std::string> tracks; // names of templates, each with a Track
    Ref<Object> leader;              // marks the car in front
    Ref<Object> endGameParticle;     // copied to the finish line
    float easyBotMaxSpeed = 0, easyBotAcceleration = 0;
    float mediumBotMaxSpeed = 0, mediumBotAcceleration = 0;
    float hardBotMaxSpeed = 0, hardBotAcceleration = 0;
    SoundRef collisionSound, lapSound, winSound, waterSound;
    float delayBetweenWaters = 0; // seconds between two splashes of a car

    Ref<Track> currentTrack;
    bool gameOver = false;

    Ref<Object> GetWaypoint(int index) const { return currentTrack->waypoints.at(std::size_t(index)); }
    Ref<Checkpoint> GetCheckpoint(int index) const {
        return currentTrack->checkpoints.at(std::size_t(index));
    }
    float GetBotMaxSpeed() const;
    float GetBotAcceleration() const;
    void FinishGame(Car& winner);
    void PlayCollisionSound(float volume = 1);
    void PlayWaterSound(float volume);

    void OnCreated() override { instance = Ref<RacingController>(*this); }
    void OnStarted() override;
    void OnFrame() override;

private:
    void LayTrack();
    void PlaceCars();
};

} // namespace Ostrevan::Brisolas::Racing
