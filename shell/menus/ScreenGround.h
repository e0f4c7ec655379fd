// The ground on which a full-screen popup wants to stand. The menus' ground takes its colours when the popup
// opens, and keeps them until the next one asks, so that nothing flashes in between.
//
//   ScreenGround: {color: '#FFF7EA', pattern: '#E0A85A'}
#pragma once

#include "runtime/math/Color.h"
#include "runtime/object/Component.h"

namespace Ostrevan::Brisolas::Popups {

class ScreenGround : public Component {
public:
    Color color, pattern;

    void OnEnabled() override;
};

} // namespace Ostrevan::Brisolas::Popups
