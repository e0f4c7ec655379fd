// Shows in dots how the loaded rocket would set out, and lays the computer's straight line of sight along
// the bent course, where that crosses the stars.
#include "games/party_two/fireworks/ControllerFireworks.h"

namespace Ostrevan::Brisolas::Fireworks {

class AimGuide : public Component {
public:
    Ref<GirandolaRazzi> launcher;
    Ref<LineRenderer> dots;

    void OnStarted() override { dots->points.resize(SHOWN); }

    void OnLateFrame() override {
        const bool isReady = launcher->isRazzoDisponibile && !launcher->controllerFireworks->vinto();
        // Only while the rocket points at the sky: behind it lie the harbour and the thumbs.
        const float ahead = Dot(launcher->incavo->Up(), launcher->object.Up());
        dots->color.a = isReady ? InverseLerp(-0.3f, 0.2f, ahead) : 0;

        const Razzo::Course course = launcher->rocket->Foresee(0, launcher->HelpsAim());
        std::copy_n(course.begin() + 1, SHOWN, dots->points.begin());
        launcher->botDetectionObject->SetPosition(course[SIGHT_FROM]);
        launcher->botDetectionObject->SetRotation(Quat::UpAlong(course[SIGHT_TO] - course[SIGHT_FROM]));
    }

private:
    static constexpr int SHOWN = 7, SIGHT_FROM = 4, SIGHT_TO = 12; // in points of the course
};

DESCRIBE(AimGuide, Component) { FIELDS(launcher, dots); }

} // namespace Ostrevan::Brisolas::Fireworks
