#include "framework/motion/Pendolo.h"

#include "runtime/object/Describe.h"

DESCRIBE(Pendolo, CicloAnimazione) { FIELDS(asseRotazione, angolo); }

void Pendolo::OnStarted() {
    CicloAnimazione::OnStarted();
    inizio_ = object.LocalEuler();
}

void Pendolo::Applica(float valore) {
    const float start = asseRotazione == Asse::X   ? inizio_.x
                        : asseRotazione == Asse::Y ? inizio_.y
                                                   : inizio_.z;
    object.SetLocalEuler(
        RastelFramework::Modifica(object.LocalEuler(), asseRotazione, start + valore * angolo));
}
