// The computer: judges each new item, not always rightly, and presses after its reaction time.
#pragma once

#include "games/party_one/duell/SaberController.h"

namespace Ostrevan::Brisolas::Duell {

class SaberCPU : public Component {
public:
    bool _useItemRecognition = false; // it may misjudge
    // The chance to judge rightly, at its weakest and at its strongest.
    Vec2 _recognitionPercentageOnEasy, _recognitionPercentageOnMedium, _recognitionPercentageOnHard;
    bool _cutAnythingWhenIncorrect = false;
    float _slowestReactionTime = 1, _fastestReactionTime = 0;
    bool _applyRandomnessToReaction = false;
    float _randomReactionTimeInterval = 0.1f; // to either side

    void Configure(SaberController& saber) { _saberController = saber; }
    void SetActive(bool active) { _cpuActive = active; }
    void SetDifficulty(Difficolta difficulty, float difficultyCalculated);
    void ProcessReactionTime();

    void SetItemRecognition(bool itemIsCuttable);
    void ProcessItemRecognition();
    float GetRecognitionPercentageValue() const;
    void RecognizeCorrectItem() { _shouldCutItem ? CutItem() : WaitNewItem(); }
    void RecognizeIncorrectItem() {
        _cutAnythingWhenIncorrect || !_shouldCutItem ? CutItem() : WaitNewItem();
    }
    void CutItem() { Decide(true); }
    void WaitNewItem() { Decide(false); }
    void ExecuteCutAction();

    void OnFrame() override;

private:
    void Decide(bool presses);

    Difficolta _difficulty = Difficolta::Easy;
    float _difficultyCalculated = 0;
    Ref<SaberController> _saberController;
    bool _cpuActive = false, _shouldCutItem = false, _startReactionTime = false;
    float _currentReactionTime = 0, _reactionTimer = 0;
};

} // namespace Ostrevan::Brisolas::Duell
