/*
 * Compares a game's record with the tutorial template it names and returns the first disagreement
 * as text. PagedTutorialMistake first settles what needs no tutorial in the world. Then it copies
 * the template, passes the copy to the sequence check or the animator check, and destroys it. The
 * page counts and marker ranges it insists on are the ones TutorialPopupView works with when it
 * turns pages.
 */
#include "util/ui/tutorial/TutorialCheck.h"

#include "frames/tutorial/Slide.h"
#include "runtime/animate/Animator.h"
#include "runtime/base/Text.h"
#include "runtime/content/Templates.h"
#include "util/ui/tutorial/TutorialPopupView.h"

namespace Ostrevan::HalvexShared {

using Brisolas::Main::GameInfo;

// Counts pages by asking for one state after another until one is missing, so a gap ends the
// count: with states for pages 0, 1 and 3 it finds 2.
static std::string AnimatorMistake(const GameInfo& game, Animator& animator) {
    int pages = 0;
    while (animator.StateIndex(TutorialPopupView::StateOf(pages)) >= 0) ++pages;
    if (pages != game.tutorialNumPages)
        return Format("tutorialNumPages is {0}, but the tutorial has {1}", game.tutorialNumPages, pages);
    return animator.StateIndex("Step1") == 0 ? "" : "the tutorial's first state must be Step1";
}

static std::string SequenceMistake(const GameInfo& game, Object& tutorial, SequencePlayer& player) {
    const std::vector<int>& indexes = game.tutorialPagesMarkerIndexes;
    if (std::ssize(indexes) != game.tutorialNumPages)
        return "tutorialPagesMarkerIndexes needs one for each page";
    if (!player.Asset()) return "the tutorial's SequencePlayer has no sequence";
    // Has to come before the loop below, which activates objects and could make slides count that
    // start out inactive.
    if (tutorial.AllInChildren<Brisolas::Tutorials::Slide>().size() > 1)
        return "the tutorial shows several slides at once: give them active: false";
    for (SequenceAsset* asset : tutorial.AllInChildren<SequenceAsset>(Include::Inactive)) {
        asset->object.SetActive(true); // a slide has its markers from then on
        // The indexes must fit each sequence in the tutorial, not just the one the player starts
        // with. With 3 markers, 0 to 2 pass and 3 is reported.
        for (const int index : indexes)
            if (index < 0 || index >= std::ssize(asset->markers))
                return Format("tutorialPagesMarkerIndexes has {0}, but {1} has {2} markers, counted from 0",
                              index, asset->object.name, asset->markers.size());
    }
    return {};
}

std::string PagedTutorialMistake(const GameInfo& game) {
    const std::string name = TutorialPopupView::TemplateOf(game);
    // Without paging, a template that exists is itself the mistake; having none is fine.
    if (!game.tutorialIsPaged)
        return templates->Has(name) ? "nobody sees " + name + " without tutorialIsPaged: true" : "";
    if (game.hasTutorial) return "nobody sees the paged tutorial beside hasTutorial: true";
    if (game.tutorialNumPages < 1) return "a paged tutorial needs tutorialNumPages";
    Object* model = templates->Has(name) ? templates->Load(name) : nullptr;
    if (!model) return "the paged tutorial needs a sound template '" + name + "'";

    // The checks activate objects, so they work on a copy and leave the loaded template as it was.
    Object& tutorial = model->Copy();
    auto player = tutorial.GetInChildren<SequencePlayer>();
    auto animator = tutorial.GetInChildren<Animator>();
    // A SequencePlayer takes precedence over an Animator, as it does when the popup loads the
    // tutorial.
    const std::string mistake = player     ? SequenceMistake(game, tutorial, *player)
                                : animator ? AnimatorMistake(game, *animator)
                                           : name + " has neither a SequencePlayer nor an Animator";
    // The helpers return their finding instead of ending the check, so the copy is destroyed
    // whatever they find. The text is a string of its own and outlives it.
    tutorial.Destroy();
    return mistake;
}

} // namespace Ostrevan::HalvexShared
