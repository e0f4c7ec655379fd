#include "games/common/Game.h"

namespace Ostrevan::Brisolas::PullTheRope {

// An animal at the ringside. It feels what the puller whom it supports feels, and hops the more for it.
class Fan : public Component {
public:
    Ref<Face> face;
    std::vector<Ref<Face>> idols; // it follows the first who is there
    float phase = 0;              // in seconds, so that no two hop or blink together

    void OnStarted() override { face->SetTime(phase); }

    void OnFrame() override {
        const auto idol = std::ranges::find_if(idols, [](const Ref<Face>& one) { return one->IsActive(); });
        if (idol == idols.end()) return;
        const Face::Mood mood = (*idol)->mood;
        face->mood = mood == Face::Mood::Strain ? Face::Mood::Eager : mood;

        const float delta = TheWorld().clock.delta;
        const float wanted = mood == Face::Mood::Cheer ? 0.28f : mood == Face::Mood::Strain ? 0.06f : 0;
        height_ += (wanted - height_) * Smoothing(10, delta);
        phase += delta;
        face->object.SetLocalPosition(Vec3(0, height_ * std::abs(std::sin(8 * phase))));
    }

private:
    float height_ = 0;
};

DESCRIBE(Fan, Component) {
    FIELDS(face, phase);
    NOT_EMPTY(idols);
}

} // namespace Ostrevan::Brisolas::PullTheRope
