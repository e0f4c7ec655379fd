/*
 * Plays a saber without a person. Each item is judged in SetItemRecognition, which either arms a
 * timer or leaves the saber still; OnFrame counts up to the reaction time and then presses through
 * the same ExecuteInteraction as anyone else. SetDifficulty must come first, as it sets both the
 * reaction time and the chance of a right judgement.
 */
#include "games/party_one/duell/SaberCPU.h"

namespace Ostrevan::Brisolas::Duell {

DESCRIBE(SaberCPU, Component) {
    FIELDS(_useItemRecognition, _recognitionPercentageOnEasy, _recognitionPercentageOnMedium,
           _recognitionPercentageOnHard, _cutAnythingWhenIncorrect, _slowestReactionTime,
           _fastestReactionTime, _applyRandomnessToReaction, _randomReactionTimeInterval);
}

void SaberCPU::SetDifficulty(Difficolta difficulty, float difficultyCalculated) {
    _difficulty = difficulty;
    _difficultyCalculated = Clamp01(difficultyCalculated);
    ProcessReactionTime();
}

void SaberCPU::ProcessReactionTime() {
    // From 1 down to 0 seconds, a difficulty of 0.25 gives 0.75; an interval of 0.1 spreads that
    // over 0.65 to 0.85. The result holds until this runs again, not for one item.
    _currentReactionTime = Lerp(_slowestReactionTime, _fastestReactionTime, _difficultyCalculated);
    if (_applyRandomnessToReaction)
        _currentReactionTime +=
            TheWorld().random.Float(-_randomReactionTimeInterval, _randomReactionTimeInterval);
}

void SaberCPU::SetItemRecognition(bool itemIsCuttable) {
    // Stored first, because both outcomes below read it.
    _shouldCutItem = itemIsCuttable;
    _useItemRecognition ? ProcessItemRecognition() : RecognizeCorrectItem();
}

void SaberCPU::ProcessItemRecognition() {
    // With a chance of 0.6, a draw of 0.45 judges rightly and one of 0.7 wrongly.
    const bool isCorrect = TheWorld().random.Float(0, 1) <= GetRecognitionPercentageValue();
    isCorrect ? RecognizeCorrectItem() : RecognizeIncorrectItem();
}

float SaberCPU::GetRecognitionPercentageValue() const {
    const Vec2 range = OfDifficulty(_difficulty, _recognitionPercentageOnEasy, _recognitionPercentageOnMedium,
                                    _recognitionPercentageOnHard, Vec2());
    return Lerp(range.x, range.y, _difficultyCalculated);
}

void SaberCPU::Decide(bool presses) {
    _startReactionTime = presses;
    // Each decision starts the wait from zero, so no time carries over from the item before.
    _reactionTimer = 0;
}

void SaberCPU::OnFrame() {
    if (!_cpuActive || !_startReactionTime) return;
    _reactionTimer += TheWorld().clock.delta;
    if (_reactionTimer >= _currentReactionTime) ExecuteCutAction();
}

void SaberCPU::ExecuteCutAction() {
    // Disarms before pressing, or every later frame would press again. A press during a swing is
    // lost, not repeated.
    WaitNewItem();
    _saberController->ExecuteInteraction();
}

} // namespace Ostrevan::Brisolas::Duell
