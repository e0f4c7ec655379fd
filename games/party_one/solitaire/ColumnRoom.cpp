#include "games/party_one/solitaire/SolitaireController.h"
#include "runtime/ui/ScreenPoint.h"

namespace Ostrevan::Brisolas::Solitaire {

// Shares the foot of the table out. Its object keeps to the lower edge; the props on it slide out of the way
// of a long column, and a column that is too long even then closes up.
class ColumnRoom : public Component {
public:
    Ref<Object> edge; // in the interface
    float margin = 0; // from there to the middle of a column's last card
    std::vector<Ref<Object>> props;
    Vec2 propSize; // of the largest

    void OnStarted() override {
        for (const Ref<Object>& prop : props) restHeights_.push_back(prop->LocalPosition().y);
    }

    void OnFrame() override {
        const float bottom = Table().myCamera->ScreenToWorld(ScreenPoint(*edge)).y;
        object.SetPosition({0, bottom});
        for (const Ref<GamePile>& pile : Table().gamePiles) pile->FitAbove(bottom + margin);
        for (std::size_t i = 0; i < props.size(); ++i) MakeWay(*props[i], bottom + restHeights_[i]);
    }

private:
    void MakeWay(Object& prop, float height) const {
        const Vec2 place = prop.Position().xy();
        for (const Ref<GamePile>& pile : Table().gamePiles) {
            if (std::abs(pile->Place().x - place.x) > propSize.x / 2) continue;
            if (pile->locked) height = std::min(height, place.y); // its cards may come back
            height = std::min(height, pile->Place().y + pile->NextPlace().y - propSize.y / 2);
        }
        prop.SetPosition({place.x, Lerp(place.y, height, Smoothing(6, TheWorld().clock.delta))});
    }

    std::vector<float> restHeights_;
};

DESCRIBE(ColumnRoom, Component) {
    FIELDS(edge, margin, propSize);
    NOT_EMPTY(props);
}

} // namespace Ostrevan::Brisolas::Solitaire
