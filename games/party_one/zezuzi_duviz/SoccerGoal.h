// A goal. It tells goals from own goals, celebrates, and finds places for discs that have to leave it.
#pragma once

#include "games/common/Game.h"
#include "runtime/object/Layers.h"

struct Gradient;

namespace Ostrevan::Brisolas::ZezuziDuviz {

class SoccerPlayer;

class SoccerGoal : public Component {
public:
    bool isBottom = false;
    bool lookDown = false;                    // its inside lies below the edge
    Ref<Object> edge;                         // the goal line
    Ref<Object> areaBottomLeft, areaTopRight; // corners of the place for discs that come out of it
    LayerMask layerMask;                      // what takes up room there
    std::vector<Ref<Renderer>> sprites;       // in the colour of its side
    std::vector<Ref<Particles>> particles;    // for a goal

    Color GetColor() const;
    void ChangeColor(Color color, float duration);
    std::vector<Ref<SoccerPlayer>> GetPlayersBehindEdge() const;
    Vec2 GetFreePosition() const;

    void OnTriggerEntered(const Contact& contact) override;

private:
    void Celebrate(const Gradient& colors);
};

} // namespace Ostrevan::Brisolas::ZezuziDuviz
