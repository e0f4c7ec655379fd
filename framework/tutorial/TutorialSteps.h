// Steps and captions for tutorials that are made of a sequence's own tracks (runtime/animate).
//
//   TutorialStepsScript: {playableDirector: .}
//   SequenceAsset: {markers: [{at: 0}, {at: 3}], signals: [{at: 3, call: TutorialStepsScript.loop(0)}]}
//   TutorialTextTrack: {text: Caption, clips: [{length: 3, tutorialText: '1, 2, 3', tutorialTextColor: Ink}]}
#pragma once

#include "runtime/animate/SequencePlayer.h"

class TutorialStepsScript : public Component {
public:
    Ref<SequencePlayer> playableDirector;
    std::vector<int> tutorialStep;

    // Plays on from a marker; they count from 0, by time.
    void loop(int step);
};

struct TutorialTextBehavior {
    std::string tutorialText;
    Color tutorialTextColor;

    // On an object with a Label or a TextRenderer.
    void ProcessFrame(const Object& text) const;
};

struct TutorialTextClip : SequenceClip {
    std::string tutorialText;
    Color tutorialTextColor;

    TutorialTextBehavior CreatePlayable() const { return {tutorialText, tutorialTextColor}; }
};
RECORD_FIELDS(TutorialTextClip, start, length, tutorialText, tutorialTextColor)

// Between its clips the text stays as it is.
class TutorialTextTrack : public SequenceTrack {
public:
    Ref<Object> text;
    std::vector<TutorialTextClip> clips;

    float Length() const override;
    void Evaluate(float time) override;
};
