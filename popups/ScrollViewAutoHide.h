// Slides a list's scrollbar in while the list moves, and out a moment after it has come to rest:
//
//   ScrollViewAutoHide: {scrollRect: '@/Games', scrollBar: '@/Games/Bar'}
#pragma once

#include "runtime/object/Component.h"

class Element;
class ScrollView;

namespace Ostrevan::Shared::Kelvaro {

class ScrollViewAutoHide : public Component {
public:
    enum class Stato { Nascosto, Visibile, StoScomparendo, StoComparendo };

    Ref<ScrollView> scrollRect;
    Ref<Element> scrollBar;
    float velocitaComparsa = 0.3f, velocitaScomparsa = 0.5f; // seconds that it slides
    float delayPerNascondere = 1;
    float distanzaNascosto = 30; // to the right, in interface units

    Stato stato() const { return stato_; }

    void OnStarted() override;
    void OnFrame() override;

private:
    void Slide(Stato now, Stato then, float x, float seconds, float delay);

    Stato stato_ = Stato::Nascosto;
    float oldValoreScrollRect = 0;
    float posizioneIniziale = 0;
};

} // namespace Ostrevan::Shared::Kelvaro
