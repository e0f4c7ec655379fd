/*
 * Sends a sequence back to one of its markers, and writes timed captions onto an object while the
 * sequence runs.
 */
#include "framework/tutorial/TutorialSteps.h"

#include "runtime/draw/TextRenderer.h"
#include "runtime/ui/Label.h"

DESCRIBE(TutorialStepsScript, Component) {
    FIELDS(playableDirector, tutorialStep);
    OPERATIONS(loop);
}
DESCRIBE(TutorialTextTrack, SequenceTrack) {
    FIELDS(text);
    NOT_EMPTY(clips);
}

void TutorialStepsScript::loop(int step) {
    const SequenceAsset* asset = playableDirector->Asset();
    if (!asset) throw std::logic_error("There is no sequence to loop");
    // The marker is looked up before the player is touched: a step past the last marker throws
    // here, and so does a negative one, which turns into a huge index.
    const float start = asset->MarkersByTime().at(std::size_t(step)).at;
    playableDirector->Play();
    playableDirector->SetTime(start);
}

void TutorialTextBehavior::ProcessFrame(const Object& text) const {
    const auto write = [&](auto component) {
        if (!component) return;
        component->text = tutorialText;
        component->color = tutorialTextColor;
    };
    write(text.Get<Label>());
    write(text.Get<TextRenderer>());
}

float TutorialTextTrack::Length() const {
    float length = 0;
    for (const TutorialTextClip& clip : clips) length = std::max(length, clip.End());
    return length;
}

void TutorialTextTrack::Evaluate(float time) {
    // A clip's end is exclusive, so where two clips touch only the later one writes. Where they
    // overlap, the last in the list wins.
    for (const TutorialTextClip& clip : clips)
        if (text && clip.start <= time && time < clip.End()) clip.CreatePlayable().ProcessFrame(*text);
}
