// The world of a tutorial slide: a game's own objects with nothing left but their looks, apart from all that
// other cameras see, and drawn into a rectangle of the interface.
#pragma once

#include "runtime/object/Component.h"

class Camera;
class Painter;

namespace Ostrevan::Brisolas::Tutorials {

class Stage : public Component {
public:
    // These need no game around them, and stay on every stage. What a layer above describes says so there.
    template <class... Looks> static void Keep() { (looks_.push_back(&TypeOf<Looks>()), ...); }

    // Takes over the children of an object whose components have not been created yet. `keep` names the types
    // that stay beside the usual ones.
    static Stage& Take(Object& from, std::vector<std::string> keep);

    Camera& View() { return *camera_; }
    // A copy that is switched off, where the model stands.
    Object& Copy(Object& model);
    // A component that never runs, to keep values of fields in.
    Component& Spare(const ComponentType& type);
    // Trails and bursts belong to the moment that was left.
    void ClearTraces();

    void Draw(Painter& painter, const Affine& place, const Rect& area, float radius);

private:
    bool Keeps(const ComponentType& type) const;
    void Strip(Object& top);

    static inline constinit std::vector<const ComponentType*> looks_;
    std::vector<std::string> keep_;
    Ref<Object> wings_; // always off
    Ref<Camera> camera_;
};

} // namespace Ostrevan::Brisolas::Tutorials
