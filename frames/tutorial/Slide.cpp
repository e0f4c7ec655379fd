/*
 * Plays a template's steps as a picture that can be shown at whatever second is asked for. On
 * creation the slide clears its object of other components, gives the children to a stage, has the
 * steps written into the timeline and the cues, and makes animator states and sequence markers
 * from the page starts. From then on time comes in through Show, from the animator late in a frame
 * or from a sequence, and Draw paints the stage and the cues for that same time.
 */
#include "frames/tutorial/Slide.h"

#include "frames/tutorial/Choreographer.h"
#include "frames/tutorial/SlideSequence.h"
#include "runtime/animate/Animator.h"
#include "runtime/content/Templates.h"
#include "runtime/draw/Camera.h"
#include "runtime/draw/Painter.h"

namespace Ostrevan::Brisolas::Tutorials {

// Each page holds still for a moment before and after its steps. If the first page's steps take 1
// second they run from 0.3 to 1.3, and the next page starts at 2.5.
static constexpr float PAUSE_BEFORE = 0.3f, PAUSE_AFTER = 1.2f;

static std::string_view Fault(const Slide& slide) {
    // Equal means that both are given or neither is; both cases are refused.
    if (slide.steps.empty() == slide.pages.empty()) return "it needs either steps or pages";
    std::vector<const std::vector<SlideStep>*> lists = {&slide.setup, &slide.steps};
    for (const Slide::Page& page : slide.pages) lists.push_back(&page.steps);
    for (const auto* list : lists)
        for (const SlideStep& step : *list)
            if (!step.Fault().empty()) return step.Fault();
    return {};
}

DESCRIBE(Ostrevan::Brisolas::Tutorials::Slide, Graphic) {
    type.Order(-100000); // it takes the game's rules away before any of them is created
    type.Needs<Animator>();
    type.Needs<SlideSequence>();
    FIELDS(view, radius, keep, buttonText, setup, steps, pages);
    type.WarnsOf<Fault>();
}

Object* Slide::Open(std::string_view name, Object* parent) {
    TheWorld().ForgetDestroyed();
    // The model is copied before the templates are forgotten, and the copy is all that is handed
    // out. An unknown name gives null.
    Object* model = templates->Load(name);
    Object* slide = model ? &model->Copy(parent) : nullptr;
    templates->Forget();
    return slide;
}

std::vector<ContentError> Slide::CheckAll() {
    std::vector<ContentError> errors;
    for (const std::string& name : templates->Names()) {
        Object* model = templates->Load(name);
        if (!model || !model->Get<Slide>()) continue;
        Object& copy = model->Copy();
        // OnCreated stores the message before it throws again, so the copy can still be asked. The
        // text goes into the error before the copy is destroyed.
        const std::string& mistake = copy.Get<Slide>()->mistake_;
        if (!mistake.empty()) errors.push_back({templates->FileOf(name), 1, mistake});
        copy.Destroy();
    }
    return errors;
}

void Slide::OnCreated() {
    Element& element = *object.Get<Element>();
    element.anchor = Anchor::Fill();
    animator_ = object.Get<Animator>();
    const Component* const own[] = {this, &element, animator_.Get(), object.Get<SlideSequence>(),
                                    object.Get<SequencePlayer>()};
    // At this type's early order the game's components on this object have not been created, so
    // destroying them here keeps them from ever running.
    for (const auto& component : object.Components())
        if (!std::ranges::count(own, component.get())) component->Destroy();

    stage_ = Stage::Take(object, keep);
    // `view` is the full height: 7 gives a half height of 3.5.
    if (view > 0) stage_->View().halfHeight = view / 2;
    cues_.emplace();
    cues_->SetButtonText(buttonText.GetStringaTradotta());
    try {
        Choreograph();
    } catch (const std::runtime_error& error) {
        mistake_ = error.what();
        throw;
    }
    MakeStates();
    // Adding a change leaves it at its end, so after choreographing the scene stands at the last
    // moment and has to be wound back.
    timeline_.Show(0);
    stage_->ClearTraces();
}

void Slide::Choreograph() {
    Choreographer choreographer(*stage_, timeline_, *cues_);
    constexpr float longAgo = -1000;
    // So far back, the setup has long been done when the first page begins at 0.
    choreographer.Add(setup, longAgo);
    for (const Page& page : pages.empty() ? std::vector<Page>{{{}, steps}} : pages) {
        // starts_ begins with a single 0. Each page starts at the last entry and appends its own
        // end, so two pages leave three entries.
        const float start = starts_.back();
        starts_.push_back(choreographer.Add(page.steps, start + PAUSE_BEFORE) + PAUSE_AFTER);
        const std::string caption = page.caption.GetStringaTradotta();
        if (!caption.empty()) cues_->AddCaption(caption, start, starts_.back());
    }
}

void Slide::MakeStates() {
    animator_->parameters["MotionTime"] = {};
    animator_->states.assign(std::size_t(PageCount()), {});
    for (int page = 0; page < PageCount(); ++page) {
        Animator::State& state = animator_->states[std::size_t(page)];
        state.name = "Step" + std::to_string(page + 1);
        state.length = PageStart(page + 1) - PageStart(page);
        if (pages.empty()) state.timeParameter = "MotionTime";
        object.Get<SlideSequence>()->markers.push_back({PageStart(page), state.name});
    }
}

void Slide::OnLateFrame() {
    if (!animator_->IsEnabled() || animator_->states.empty()) return;
    const Animator::State& state = animator_->Current();
    // Time counts rounds of the state. Pages drop the whole ones: 2.25 rounds of a page of 2
    // seconds show its second 0.5. Plain steps keep the value, so that 1 is the end and not the
    // start again.
    const float rounds = animator_->Time(), part = pages.empty() ? rounds : rounds - std::floor(rounds);
    Show(PageStart(int(&state - animator_->states.data())) + part * state.length);
}

void Slide::Show(float seconds) {
    // Going back, as at the end of a loop, or more than half a second ahead is a jump, and trails
    // from the moment before would cross the picture.
    const bool jumps = seconds < time_ || seconds > time_ + 0.5f;
    timeline_.Show(time_ = seconds);
    if (jumps) stage_->ClearTraces();
}

Object& Slide::Scene() const { return stage_->object; }

void Slide::Draw(Painter& painter, const Affine& place, const Rect& area, Color tint) {
    // A game can't fade as one picture, so it comes and goes in the middle of its popup's fade.
    if (!cues_ || tint.a < 0.5f) return;
    stage_->Draw(painter, place, area, radius);
    painter.PushClip(place, area, radius);
    cues_->Draw(painter, place, area, stage_->View(), time_);
    painter.PopClip();
}

void Slide::OnEnabled() {
    // The stage is no child of this object, so being switched on, switched off and destroyed has
    // to be passed on by hand.
    if (stage_) Scene().SetActive(true);
}
void Slide::OnDisabled() {
    if (stage_) Scene().SetActive(false);
}
void Slide::OnDestroyed() {
    if (stage_) Scene().Destroy();
}

} // namespace Ostrevan::Brisolas::Tutorials
