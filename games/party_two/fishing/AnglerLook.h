// What shows around a rod: the angler's moods, the pole that follows the hook, the net that calls for a
// catch.
#pragma once

#include "games/common/FloatingTexts.h"
#include "games/party_two/fishing/CannaDaPesca.h"

namespace Ostrevan::Brisolas::Fishing {

class AnglerLook : public Component {
public:
    Ref<CannaDaPesca> rod;
    Ref<Character> angler;
    Ref<Object> pole, bucket, hoop;
    Ref<Object> reach, netCall, lightning; // shown while the hook lures, has fish behind it, is shocked
    Ref<FloatingTexts> texts;
    SoundRef landSound;

    void Net();
    void Land();
    void Robbed() { Feel(Face::Mood::Pout); }

    void OnLateFrame() override;

private:
    void Feel(Face::Mood mood);

    Face::Mood feeling_ = Face::Mood::Calm;
    double feelsUntil_ = 0, callsUntil_ = 0;
    int landed_ = 0;
    float lean_ = 0; // of the pole, in degrees
};

} // namespace Ostrevan::Brisolas::Fishing
