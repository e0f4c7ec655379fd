/*
 * Plays a turn by sampling the board once into a map of points and scores, then choosing from it.
 * PlayRoutine picks x, adds an error and stops the first slider, then looks for the best y in that
 * column. StopAt ends in the same press as a person's, so the controller handles both alike.
 */
#include "games/board/darts/ControllerDarts.h"

namespace Ostrevan::NPlayers::Darts {

DESCRIBE(DartsBot, Component) {
    FIELDS(_delay, _variance, _step);
    // A step of 0 would keep the loops in Init running forever; 0.01 already means about 40000
    // points.
    type.Refuses<[](const DartsBot& bot) { return bot._step < 0.01f ? "its _step is below 0.01" : ""; }>();
}

// One of the map's points that fit, each with the same chance.
static std::optional<Vec2> AnyPoint(const std::vector<std::pair<Vec2, int>>& map, auto fits) {
    const int count = int(std::ranges::count_if(map, fits));
    if (count == 0) return {};
    // Counts down on fitting entries alone, as && skips the rest: 2 picks the third that fits.
    int skipped = TheWorld().random.Int(0, count);
    return std::ranges::find_if(map, [&](const auto& entry) { return fits(entry) && skipped-- == 0; })->first;
}

void DartsBot::Init(ControllerDarts& controller) {
    _controller = &controller;
    for (float y = -1; y < 1; y += _step)
        for (float x = -1; x < 1; x += _step)
            _scoreByPoint.emplace_back(Vec2(x, y), controller.GetColliderScore(x, y));
}

int DartsBot::GetTargetScore(int currentScore) const {
    int best = 0;
    for (const auto& field : _controller->Target().Colliders())
        if (field->GetScore() <= currentScore) best = std::max(best, field->GetScore());
    // No field has this score, so GetPoint falls back on any point.
    return best > 0 ? best : std::numeric_limits<int>::max();
}

Vec2 DartsBot::GetPoint(int currentScore) const {
    if (_controller->difficultySetting != Difficulty::Easy) {
        const int wanted = GetTargetScore(currentScore);
        if (const auto point =
                AnyPoint(_scoreByPoint, [&](const auto& entry) { return entry.second == wanted; }))
            return *point;
    }
    return *AnyPoint(_scoreByPoint, [](const auto&) { return true; });
}

float DartsBot::GetBestY(float x, int currentScore) const {
    // x carries an error and may lie between two columns of the map, hence a range.
    const auto isInColumn = [&](Vec2 point) { return std::abs(point.x - x) < _step; };
    int best = 0;
    for (const auto& [point, score] : _scoreByPoint)
        if (isInColumn(point) && score <= currentScore) best = std::max(best, score);
    return AnyPoint(_scoreByPoint,
                    [&](const auto& entry) { return isInColumn(entry.first) && entry.second == best; })
        .value_or(Vec2())
        .y;
}

float DartsBot::WithError(float value) const {
    return std::clamp(value + TheWorld().random.Float(-_variance, _variance) *
                                  _controller->difficultyCalculated(),
                      -0.9f, 0.9f);
}

Routine DartsBot::PlayRoutine(int currentScore) {
    // The y below is chosen for this x, error included.
    const float x = WithError(GetPoint(currentScore).x);
    co_await StopAt(_controller->_horizontalSlider, x);
    co_await StopAt(_controller->_verticalSlider, WithError(GetBestY(x, currentScore)));
}

// Thinks, then catches the knob on its way back.
Routine DartsBot::StopAt(Ref<DartsSlider> slider, float value) {
    co_await Seconds(_delay);
    const int first = slider->Direction();
    // If the knob first moves right, this waits for its turn at the end and then until it is at or
    // left of the value.
    while (slider->Direction() == first || (slider->Value() - value) * float(first) > 0)
        co_await EndOfFrame();
    // A frame may carry the knob past the value, so it is put back before the press reads it.
    slider->SetValue(value);
    _controller->OnInputDirectionBot();
}

} // namespace Ostrevan::NPlayers::Darts
