#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Beyblade {

// Lights up when its object is switched on, fades, and switches the object off again.
class Flash : public Component {
public:
    Ref<Renderer> light;
    float seconds = 0.3f, opacity = 1;
    SoundRef sound;

    void OnEnabled() override { Run(Fade()); }

private:
    Routine Fade() {
        if (sound) AudioManagerExtensionMethod::Play(sound);
        co_await OverTime(seconds,
                          [this](float part) { light->OwnColor()->a = opacity * (1 - part * part); });
        object.SetActive(false);
    }
};

DESCRIBE(Flash, Component) { FIELDS(light, seconds, opacity, sound); }

} // namespace Ostrevan::Brisolas::Beyblade
