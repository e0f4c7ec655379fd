// A tutorial: the looks of a game, and a list of steps that are played on them (docs/tutorials.md).
//
//   include: Tris
//   object: TrisTutorial
//   Slide:
//     view: 7
//     steps:
//     - {tap: Board/Places/4}
//     - {put: Marks/X/Mark, at: Board/Places/4, with: true}
//
// It fills the element that it is put into, which must not lie under a Mask. Popups play it through its
// Animator: `steps` are one state that follows the parameter MotionTime, `pages` the looping states Step1,
// Step2 and so on. Who switches the animator off moves it with Show.
#pragma once

#include "frames/tutorial/Cues.h"
#include "frames/tutorial/SlideStep.h"
#include "frames/tutorial/Timeline.h"
#include "framework/text/StringaTradotta.h"
#include "runtime/ui/Graphic.h"

class Animator;

namespace Ostrevan::Brisolas::Tutorials {

class Stage;

class Slide : public Graphic {
public:
    struct Page {
        StringaTradotta caption;
        std::vector<SlideStep> steps;
    };

    float view = 0;    // how many units of the world it shows from bottom to top; 0 keeps the camera's
    float radius = 56; // of its corners
    std::vector<std::string> keep; // components of the game that need no rules to do their work
    StringaTradotta buttonText;
    std::vector<SlideStep> setup; // done before it begins
    std::vector<SlideStep> steps;
    std::vector<Page> pages; // in place of `steps`; each goes on where the one before has ended

    Slide() { touchable = false; }

    // A copy of a tutorial's template, or none. Neither it nor the ones before it keep their game in memory.
    static Object* Open(std::string_view name, Object* parent);

    // Sets up every slide there is: steps that name a copy or a field can't be checked by reading alone.
    static std::vector<ContentError> CheckAll();

    int PageCount() const { return int(starts_.size()) - 1; }
    // In seconds; that of PageCount() is the end.
    float PageStart(int page) const { return starts_.at(std::size_t(page)); }
    float Length() const { return starts_.back(); }
    void Show(float seconds);
    // What was the template's root to its paths.
    Object& Scene() const;

    void Draw(Painter& painter, const Affine& place, const Rect& area, Color tint) override;
    void OnCreated() override;
    void OnEnabled() override;
    void OnLateFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    void Choreograph();
    void MakeStates();

    Ref<Stage> stage_;
    Ref<Animator> animator_;
    Timeline timeline_;
    std::optional<Cues> cues_;
    std::vector<float> starts_{0};
    float time_ = 0;
    std::string mistake_;
};
RECORD_FIELDS(Slide::Page, caption, steps)

} // namespace Ostrevan::Brisolas::Tutorials
