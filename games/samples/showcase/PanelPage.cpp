/*
 * Gathers a Transizione from each child once, inactive ones included, then sends them in and out
 * in a staggered loop that starts whenever the page is enabled.
 */
#include "games/samples/showcase/PanelPage.h"

#include "games/samples/showcase/Showcase.h"

namespace Ostrevan::Samples {

DESCRIBE(PanelPage, Component) {}

void PanelPage::OnCreated() {
    for (const Object& place : object.Children())
        panels_.push_back(place.GetInChildren<Transizione>(Include::Inactive));
}

Routine PanelPage::Play() {
    // The panels get these parameters here, before the loop, so a curve chosen later shows only
    // after the page is enabled again.
    const ParametriAnimazione& motion = object.GetInParents<Showcase>()->motion;
    for (const Ref<Transizione>& panel : panels_)
        for (Transizione::AnimazioneCompleta* way : {&panel->animazioneEntrata, &panel->animazioneUscita})
            way->scala.parametri = way->movimento.parametri = way->rotazione.parametri =
                way->opacita.parametri = motion;
    while (true) {
        for (const Ref<Transizione>& panel : panels_) {
            panel->Appari();
            co_await Seconds(0.12f);
        }
        co_await Seconds(motion.durata + 1);
        for (const Ref<Transizione>& panel : panels_) {
            panel->Scompari();
            co_await Seconds(0.12f);
        }
        co_await Seconds(motion.durata);
    }
}

} // namespace Ostrevan::Samples
