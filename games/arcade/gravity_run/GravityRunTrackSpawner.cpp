/*
 * Builds the course anew for each round and keeps it going. A round reset makes the simulator
 * choose a track, number its models and announce it; the spawner answers by clearing the old
 * pieces and laying a start piece and four more. After that each piece given back leads to one new
 * piece in a physics step. Models and their copies are matched by typeID, so the numbers must be
 * set before the track is announced. Segments change by the clock, which counts only from the
 * start of the round.
 */
#include "games/arcade/gravity_run/GravityRunTrackSpawner.h"

#include "games/arcade/gravity_run/GravityRunController.h"

namespace Ostrevan::Brisolas::GravityRun {

// False if it was there already.
static bool AddOnce(std::vector<Piece>& pieces, Piece piece) {
    if (std::ranges::count(pieces, piece)) return false;
    pieces.push_back(piece);
    return true;
}

// ---- Choosing a track ----

DESCRIBE(GravityRunObstaclesSimulator, Subscriber) { FIELDS(settings); }

void GravityRunObstaclesSimulator::OnEnabled() {
    Subscribe(*GravityRunController::OnRoundReset, {this, &GravityRunObstaclesSimulator::GenerateTrack});
}

const GravityRunTrack& GravityRunObstaclesSimulator::ChooseTrack() const {
    const Ref<GravityRunController> game = *GravityRunController::instance;
    std::vector<const GravityRunTrack*> fitting;
    for (const GravityRunTrack& track : settings->tracks) {
        // A forced track wins at once, even if it does not suit the match.
        if (track.forceThisTrack) return track;
        const bool suitsComputer = std::ranges::count(track.supportedDifficulties, game->difficultySetting);
        if (game->isVsComputer ? suitsComputer : track.isPvp) fitting.push_back(&track);
    }
    if (fitting.empty()) throw std::logic_error("No track fits this match");
    return *RastelFramework::RandomElemento(fitting);
}

void GravityRunObstaclesSimulator::GenerateTrack() {
    // Points into settings->tracks, so that vector must not be resized while the track is in use.
    currentTrack = &ChooseTrack();
    startObstacle = GameView::instance->playersCount() < 3 ? settings->startObstacleForTwo
                                                           : settings->startObstacleForFour;
    allObstacles.clear();
    for (const GravityRunTrackInfo& segment : tracksInfo())
        for (Piece piece : segment.obstacles)
            while (piece && AddOnce(allObstacles, piece)) piece = piece->sequenceObstacle; // a chain may loop
    for (int id = 0; const Piece& piece : allObstacles) piece->typeID = id++;
    // Comes after the numbering on purpose: a start piece that is also in a segment gives up its
    // number for this one.
    startObstacle->typeID = GravityRunObstacle::startTypeID;
    OnTrackSelected->Invoke(*currentTrack);
}

// ---- A new course ----

DESCRIBE(GravityRunTrackSpawner, Subscriber) { FIELDS(segmentsParent); }

void GravityRunTrackSpawner::OnEnabled() {
    Subscribe(*GravityRunObstaclesSimulator::OnTrackSelected,
              {this, &GravityRunTrackSpawner::StartSpawningObstacles});
    Subscribe(*GravityRunController::OnRoundStart, {this, &GravityRunTrackSpawner::StartTrackCounter});
}

void GravityRunTrackSpawner::StartSpawningObstacles(const GravityRunTrack& track) {
    ClearTrack();
    // A copy, so the duration that BeginSegment fills in does not alter the settings.
    tracksInfo = track.tracksInfo;
    spawnPosition = {};
    // The order counts. GenerateObstaclesAhead reads the last piece laid, and the models it draws
    // from are set by BeginSegment.
    Lay(GravityRunObstaclesSimulator::instance->startObstacle);
    BeginSegment(0);
    PopulateObstaclePool();
    for (int i = 0; i < startObstacleCount; ++i) GenerateObstaclesAhead();
}

void GravityRunTrackSpawner::ClearTrack() {
    hasStartedRound = false;
    RastelFramework::DestroyChildren(*segmentsParent);
    obstaclesPool.clear();
    activeObstacles.clear();
}

void GravityRunTrackSpawner::PopulateObstaclePool() {
    for (const Piece& model : GravityRunObstaclesSimulator::instance->allObstacles) {
        // Such a piece gets no spare copy here; Lay makes one when it is needed.
        if (model->typeID == GravityRunObstacle::startTypeID) continue;
        obstaclesPool.push_back(CopyOf(model, {-1000, 0}));
        obstaclesPool.back()->object.SetActive(false);
    }
}

Piece GravityRunTrackSpawner::CopyOf(Piece model, Vec2 place) {
    return model->object.Copy(segmentsParent.Get(), place).Get<GravityRunObstacle>();
}

// ---- Segments ----

void GravityRunTrackSpawner::BeginSegment(std::size_t index) {
    GravityRunTrackInfo& segment = tracksInfo.at(index);
    currentTrackIndex = index;
    currentTrackEndTime = TheWorld().clock.now + segment.duration;
    if (segment.speedLerpDuration == 0) segment.speedLerpDuration = minSpeedLerpDuration;
    SetTrackObstaclesHashSet();
    OnTrackChange->Invoke(segment);
}

void GravityRunTrackSpawner::SetTrackObstaclesHashSet() {
    currentTrackObstacles.clear();
    for (const Piece& model : currentTrackInfo().obstacles) AddOnce(currentTrackObstacles, model);
}

void GravityRunTrackSpawner::StartTrackCounter() {
    hasStartedRound = true;
    // BeginSegment set an end already, but the wait before the start must not use up the first
    // segment. With 20 seconds and a start at 103 it ends at 123.
    currentTrackEndTime = TheWorld().clock.now + currentTrackInfo().duration;
}

void GravityRunTrackSpawner::OnFrame() {
    if (hasStartedRound) TryToUpdateTrack();
}

void GravityRunTrackSpawner::TryToUpdateTrack() {
    const std::size_t next = currentTrackIndex + 1;
    // The check of next keeps the last segment running for good.
    if (TheWorld().clock.now >= currentTrackEndTime && next < tracksInfo.size()) BeginSegment(next);
}

// ---- One piece out behind, one in ahead ----

void GravityRunTrackSpawner::DeactivateObstacleLeftBehind(Piece piece) {
    piece->object.SetActive(false);
    std::erase(activeObstacles, piece);
    obstaclesPool.push_back(piece);
    // Only a request: the piece is laid in the next physics step, which clears the flag as it
    // reads it.
    shouldGenerateObstacle = true;
}

void GravityRunTrackSpawner::OnPhysicsStep() {
    if (std::exchange(shouldGenerateObstacle, false)) GenerateObstaclesAhead();
}

void GravityRunTrackSpawner::GenerateObstaclesAhead() {
    // A sequel is laid even if the current segment does not list it. lastObstacle is set by then,
    // as the start piece is laid first.
    const Piece sequel = lastObstacle->sequenceObstacle;
    Lay(sequel ? sequel : GetRandomObstacle(true, true));
}

void GravityRunTrackSpawner::Lay(Piece model) {
    const auto pooled = std::ranges::find(obstaclesPool, model->typeID, &GravityRunObstacle::typeID);
    // The pool may have no free copy, for instance when a piece follows itself; the new copy joins
    // the pool once it is given back. The Ref is taken before the erase, which invalidates the
    // iterator.
    const Piece piece = pooled == obstaclesPool.end() ? CopyOf(model, spawnPosition) : *pooled;
    std::erase(obstaclesPool, piece);
    piece->object.SetPosition(spawnPosition);
    piece->object.SetActive(true);
    activeObstacles.push_back(piece);
    secondLastObstacle = std::exchange(lastObstacle, piece);
    // The next piece begins where this one ends: a piece two grid units wide laid at 30 moves the
    // place to 90.
    spawnPosition.x += model->Length();
}

Piece GravityRunTrackSpawner::GetRandomObstacle(bool avoidLastObstacle, bool avoidSecondLastObstacle) {
    candidates_.clear();
    // With models A, B and C, and A then B laid last, only C remains. With just A and B none
    // remains, and the draw is from both. The same happens when avoidLastObstacle is false, as no
    // model then qualifies.
    for (const Piece& model : currentTrackObstacles) {
        const auto repeats = [&](Piece laid) { return laid && laid->typeID == model->typeID; };
        if (avoidLastObstacle && !repeats(lastObstacle) &&
            !(avoidSecondLastObstacle && repeats(secondLastObstacle)))
            candidates_.push_back(model);
    }
    return RastelFramework::RandomElemento(candidates_.empty() ? currentTrackObstacles : candidates_);
}

} // namespace Ostrevan::Brisolas::GravityRun
