/*
 * Compares the number of fingers in this frame with that of the last one to decide whether the
 * hand or the halos are shown. Changes of that number start the appearing and disappearing, while
 * positions are set again in each frame with a touch to show. The mouse is followed only while no
 * finger is down in the list, and it shares the hand with the single finger.
 */
#include "framework/touch/VisualizzatoreTocchi.h"

#include "framework/transition/Transizione.h"
#include "runtime/ui/Canvas.h"

DESCRIBE(VisualizzatoreTocchi, Component) {
    FIELDS(graficaDito, modelloAlone, targetDito, containerAloni, numeroDitaMassime);
    OPERATIONS(CompariDito, ScompariDito, DisattivaAloni, PosizionaDito);
}

void VisualizzatoreTocchi::OnStarted() {
    modelloAlone->SetActive(false);
    graficaDito->SetActive(false);
    for (int i = 0; i < numeroDitaMassime; ++i)
        listaAloni.push_back(modelloAlone->Copy(containerAloni.Get()));
    dita_.reserve(listaAloni.size());
}

void VisualizzatoreTocchi::OnFrame() {
    dita_.clear();
    for (const Touch& touch : input->AllTouches())
        if (!touch.IsMouse()) dita_.push_back(Punto(touch));
    const int count = int(dita_.size()), halos = int(listaAloni.size());
    // Stores the new count and yields the old one in one step; the branches below need both.
    const int before = std::exchange(oldNumeroTocchi, count);

    if (count == 0) {
        if (before != 0) {
            ScompariDito();
            DisattivaAloni();
        }
        // Comes after the hand was sent away, so that a mouse press in the same frame can bring it
        // back.
        SeguiMouse();
    } else if (count == 1) {
        if (before != 1) CompariDito();
        if (before > 1) DisattivaAloni();
        PosizionaDito(dita_[0]);
    } else {
        if (before < 2) ScompariDito();
        // Fingers beyond the copies get no halo: with 12 touches and 10 halos the loop ends at 10.
        // Only a halo that is off is made to appear, so that the transition does not start again
        // in each frame.
        for (int i = 0; i < std::min(count, halos); ++i) {
            if (!listaAloni[i]->IsActiveSelf()) TransizioneExtensionMethod::Appari(listaAloni[i]);
            listaAloni[i]->SetPosition(dita_[i]);
        }
        if (count < before && count < halos) TransizioneExtensionMethod::Scompari(listaAloni[count]);
    }
}

// Without a touch of finger -1 the hand is left alone. On release it returns before placing the
// hand, which so goes away from where it was last shown.
void VisualizzatoreTocchi::SeguiMouse() {
    const auto touches = input->AllTouches();
    const auto left = std::ranges::find(touches, -1, &Touch::finger);
    if (left == touches.end()) return;
    if (IsToccoUp(*left)) return ScompariDito();
    if (IsToccoDown(*left)) CompariDito();
    PosizionaDito(Punto(*left));
}

Vec3 VisualizzatoreTocchi::Punto(const Touch& touch) const {
    // A pixel with no point on the canvas falls back to this object's own origin.
    return object.PointToWorld(Canvas::PointIn(object, touch.point).value_or(Vec2()));
}

void VisualizzatoreTocchi::CompariDito() { TransizioneExtensionMethod::Appari(graficaDito); }
void VisualizzatoreTocchi::ScompariDito() { TransizioneExtensionMethod::Scompari(graficaDito); }

void VisualizzatoreTocchi::DisattivaAloni() {
    for (const Ref<Object>& halo : listaAloni) halo->SetActive(false);
}

void VisualizzatoreTocchi::PosizionaDito(Vec3 posizione) {
    // From the finger to the target: with the finger at (3, 1) and the target at (0, 5) it is (-3,
    // 4). Only x and y are used, so the hand turns within the plane.
    const Vec3 aim = targetDito->Position() - posizione;
    graficaDito->SetPosition(posizione);
    graficaDito->SetRotation(Quat::UpAlong({aim.x, aim.y}));
}
