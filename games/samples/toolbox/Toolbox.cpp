// What the utility library has to see and to hear, a page a subject. Each page is a template of its own.
//
//   build/brisolas --game Toolbox
#include "games/common/Game.h"
#include "runtime/ui/Shape.h"

namespace Ostrevan::Samples {

class Toolbox : public Component {
public:
    std::vector<Ref<Object>> pages;
    std::vector<Ref<Shape>> tabs;

    void Open(int page) {
        for (int i = 0; i < std::ssize(pages); ++i) {
            pages[i]->SetActive(i == page);
            tabs[i]->color.a = i == page;
        }
    }
    void Leave() { GameView::instance->Exit(); }
    void OnStarted() override { Open(0); }
};

DESCRIBE(Toolbox, Component) {
    NOT_EMPTY(pages, tabs);
    OPERATIONS(Open, Leave);
}

} // namespace Ostrevan::Samples
