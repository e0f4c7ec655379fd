/*
 * Swaps pages by sending the old one out and the new one in while the mark slides to the new tab.
 */
#include "games/samples/showcase/Showcase.h"

namespace Ostrevan::Samples {

DESCRIBE(Showcase, Component) {
    FIELDS(pages, tabs, tabMark);
    OPERATIONS(Open, Leave);
}

void Showcase::Open(int page) {
    // page_ starts at 0, so Open(0) does nothing until another page has been opened.
    if (page == page_) return;
    TransizioneExtensionMethod::Scompari(pages.at(std::size_t(page_)));
    TransizioneExtensionMethod::Appari(pages.at(std::size_t(page)));
    page_ = page;
    RastelTween::Muovi(tabMark, tabs.at(std::size_t(page))->LocalPosition(), 0.35f)
        ->SetLocalCoordinate()
        ->SetCurvaAnimazione(CurvaAnimazione::BackOut())
        ->SetCancellaTweenSimili();
}

void Showcase::Leave() { GameView::instance->Exit(); }

} // namespace Ostrevan::Samples
