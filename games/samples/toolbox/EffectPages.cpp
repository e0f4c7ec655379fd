// The pages of the particle pools and of the two sound tools.
#include "games/common/Game.h"
#include "runtime/base/Text.h"
#include "util/audio/AudioGenerators.h"
#include "util/audio/SoundAscender.h"
#include "util/ui/effects/ParticlePools.h"

namespace Ostrevan::Samples {

using namespace HalvexShared;

class BurstsPage : public Component, public PointerHandler {
public:
    Ref<ParticleSystemWithColor> tinted;
    Ref<Particles> plain;
    Ref<Label> count;

    // The pools' delayed returns end with the page, so each visit has its own.
    void OnEnabled() override {
        played_ = 0;
        // Both pools get this object, so it has to exist before them; destroying it in OnDisabled
        // takes the effects along.
        made_ = Object::Create("Effects", &object);
        stars_.emplace(*this, tinted, made_);
        rings_.emplace(*this, plain, made_);
    }
    void OnDisabled() override { made_->Destroy(); }
    void OnPointerDown(PointerEvent& event) override {
        const Color colors[] = {Palette::Orange.face, Palette::Violet.face, Palette::Pink.face};
        const Vec2 place = Camera::Main()->ScreenToWorld(event.point).xy();
        stars_->PlayEffect(place, 1.1f, colors[played_++ % 3]);
        rings_->PlayEffect(place, 0.6f);
        // Each touch plays two effects, while the children count what really exists: effects that
        // are used again keep the second number low.
        count->text = Format("{0} played, {1} made", 2 * played_, made_->ChildCount());
    }

private:
    Ref<Object> made_;
    std::optional<ParticleSystemWithColorPool> stars_;
    std::optional<ParticleSystemPool> rings_;
    int played_ = 0;
};

DESCRIBE(BurstsPage, Component) { FIELDS(tinted, plain, count); }

class SoundPage : public Component {
public:
    SoundRef clip;
    Ref<Label> said;

    void Hold(int bar) {
        // A bar that is still held loses its old tone first, or the pointer to it would be
        // overwritten and nothing here could stop it.
        Release(bar);
        // At a RATE of 48000 this gives 523.25 / 4 = 130.8125.
        const double c5 = 523.25 * 12000 / SoundDevice::RATE; // as the oscillators count
        held_[bar] = &object.Get<AudioGenerators>()->GetOscillatorWithLowerHarmonic(
            c5 * SoundAscender::GetPitch(bar), 0.18f, 0.2f);
        said->text = Format("Tone {0}", bar + 1);
    }
    void Release(int bar) {
        // Clearing the slot makes a second Release, or one for a silent bar, do nothing.
        if (GeneratorI* tone = std::exchange(held_[bar], nullptr)) tone->Stop();
    }
    void Climb() { said->text = Format("Note {0}", ascender_.Play(clip, 0, 1, true) + 1); }
    void ClimbForEver() {
        // The old value is played and the raised one shown, so the first step plays 0 and says
        // Step 1.
        SoundAscender::PlayUsingShepardScale(clip, step_++);
        said->text = Format("Step {0}", step_);
    }
    // A bar may still be held when the page goes, so all are let go here.
    void OnDisabled() override {
        for (int bar = 0; bar < std::ssize(held_); ++bar) Release(bar);
    }

private:
    GeneratorI* held_[8] = {};
    SoundAscender ascender_{1500, false, false, 2};
    int step_ = 0;
};

DESCRIBE(SoundPage, Component) {
    FIELDS(said, clip);
    OPERATIONS(Hold, Release, Climb, ClimbForEver);
}

} // namespace Ostrevan::Samples
