#include "games/party_one/snake/SnakeSkin.h"

namespace Ostrevan::Brisolas::Snake {

// For the tutorial, whose steps move a snake straight on past an edge: its pictures come back on the other
// side.
class SlideWrap : public Component {
public:
    Ref<SnakeSkin> skin;
    Vec2 size; // of the field, around the origin

    void OnLateFrame() override {
        skin->field = {size * -0.5f, size};
        for (const Ref<SpriteRenderer>& sprite : skin->chain)
            sprite->object.SetPosition(WayAround(skin->field, {}, sprite->object.Parent()->Position().xy()));
    }
};

DESCRIBE(SlideWrap, Component) { FIELDS(skin, size); }

} // namespace Ostrevan::Brisolas::Snake
