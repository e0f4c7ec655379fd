/*
 * Replaces a whole object by its broken twin: the twin takes over place, rotation, scale and
 * speed, then the two swap their active state. The speed goes to the bodies in `pezziRigidbody`,
 * so `PrendiReferences` has to fill that list beforehand. After `PulisciPezzi` the list is empty
 * and no speed is passed on.
 */
#include "framework/graphics/RompiMesh.h"

#include "framework/hub/Objects.h"
#include "runtime/object/Describe.h"
#include "runtime/physics3d/Body3D.h"
#include "runtime/physics3d/Collider3D.h"

DESCRIBE(RompiMesh, Component) {
    FIELDS(oggettoIntegro, oggettoRotto, pezzi, pezziRigidbody);
    // The cast picks one of the two `Rompi` overloads; the name alone would be ambiguous.
    type.Operation<static_cast<void (RompiMesh::*)(bool)>(&RompiMesh::Rompi)>("Rompi");
    OPERATIONS(RompiInspector, CopiaTransform, PrendiReferences, PulisciPezzi, SelezionaPezzi);
}

void RompiMesh::Rompi(bool) {
    CopiaTransform();
    oggettoRotto->SetActive(true);
    oggettoIntegro->SetActive(false);
}

void RompiMesh::CopiaTransform() {
    oggettoRotto->SetPosition(oggettoIntegro->Position());
    oggettoRotto->SetRotation(oggettoIntegro->Rotation());
    oggettoRotto->SetLocalScale(oggettoIntegro->LocalScale());
    const auto whole = oggettoIntegro->Get<Body3D>();
    // A whole thing without a body has no speed to hand on, and the pieces keep theirs.
    if (!whole) return;
    for (const Ref<Body3D>& piece : pezziRigidbody) {
        piece->velocity = whole->velocity;
        piece->angularVelocity = whole->angularVelocity;
    }
}

void RompiMesh::Reset() {
    if (object.ChildCount() < 2) return;
    oggettoIntegro = object.Child(0);
    oggettoRotto = object.Child(1);
}

std::vector<Ref<Object>> RompiMesh::PrendiChildren() const {
    return RastelFramework::PrendiChildren(*oggettoRotto);
}

void RompiMesh::PrendiReferences() {
    if (!oggettoRotto) return PlatformLog(LogLevel::Warning, "DISTRUGGI MESH: non hai messo l'oggetto rotto");
    pezzi = PrendiChildren();
    pezziRigidbody.clear();
    for (const Ref<Object>& piece : pezzi) pezziRigidbody.push_back(piece->Get<Body3D>());
    // It is all or nothing: one piece without a body empties both lists, so `CopiaTransform` never
    // meets an empty reference from here.
    if (std::ranges::all_of(pezziRigidbody, [](const Ref<Body3D>& body) { return bool(body); })) return;
    PlatformLog(LogLevel::Warning, "ROMPI MESH: Hai dimenticato di mettere i rigidbody ai cocci!");
    pezzi.clear();
    pezziRigidbody.clear();
}

void RompiMesh::PulisciPezzi() {
    for (const Ref<Object>& piece : pezzi) {
        if (Collider3D* collider = piece->Get<Collider3D>()) collider->Destroy();
        if (Body3D* body = piece->Get<Body3D>()) body->Destroy();
    }
    // The bodies are gone, so their references go too; `pezzi` stays filled.
    pezziRigidbody.clear();
}
