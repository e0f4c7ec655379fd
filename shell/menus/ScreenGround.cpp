/*
 * Fades the menus' shared ground and pattern to a popup's own two colours when its component is
 * enabled.
 */
#include "shell/menus/ScreenGround.h"

#include "framework/tween/RastelTween.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/Graphic.h"
#include "shell/main/MainView.h"

namespace Ostrevan::Brisolas::Popups {

DESCRIBE(Ostrevan::Brisolas::Popups::ScreenGround, Component) { FIELDS(color, pattern); }

void ScreenGround::OnEnabled() {
    constexpr float seconds = 0.2f;
    const auto become = [](Graphic& graphic, Color wanted) {
        // A fade begun for the popup before would otherwise go on pulling towards its own colour.
        RastelTween::Cancella(graphic.object);
        RastelTween::Colore(graphic, wanted, seconds)->SetIgnoreTimeScale();
    };
    const Main::MainView& view = **Main::MainView::instance;
    become(*view.ground, color);
    become(*view.pattern, pattern);
}

} // namespace Ostrevan::Brisolas::Popups
