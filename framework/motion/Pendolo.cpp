#include "framework/motion/Pendolo.h"

#include "runtime/object/Describe.h"

DESCRIBE(Pendolo, CicloAnimazione) { FIELDS(asseRotazione, angolo); }

void Pendolo::OnStarted() {
    CicloAnimazione::OnStarted();
    inizio_ = angoli_ = letti_ = object.LocalEuler();
}

void Pendolo::Applica(float valore) {
    const float start = asseRotazione == Asse::X   ? inizio_.x
                        : asseRotazione == Asse::Y ? inizio_.y
                                                   : inizio_.z;
    // Beyond 90 degrees about x other angles are read back than were set, so those count only if somebody
    // else has turned the object.
    if (object.LocalEuler() != letti_) angoli_ = object.LocalEuler();
    angoli_ = RastelFramework::Modifica(angoli_, asseRotazione, start + valore * angolo);
    object.SetLocalEuler(angoli_);
    letti_ = object.LocalEuler();
}
