// Makes a noise when something hits its object, in 2D or 3D: louder, the harder the blow.
//
//   SuonoCollisione: {suoni: [frames/hit_soft], usaLayer: true, layerConsentiti: [Wall]}
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/Layers.h"
#include "runtime/physics3d/Contact3D.h"
#include "runtime/sound/SoundClip.h"

class SuonoCollisione : public Component, public ContactListener3D {
public:
    struct TagConsentite {
        std::vector<std::string> tag;

        void AggiungiTag() { tag.emplace_back(); }
    };

    // Only what has one of these tags, lies on one of these layers, or both.
    bool usaTag = false;
    TagConsentite tagConsentite;
    bool usaLayer = false;
    LayerMask layerConsentiti;

    float sogliaRumore = 0.05f; // slower blows are silent
    // At speed 0 and at speed 100.
    float volumeMinimoImpatto = 0, volumeMassimoImpatto = 1;
    float randomPitch = 0.1f;
    float modificatoreVolume = 1;
    std::vector<SoundRef> suoni; // one of them

    void OnCreated() override;
    void OnCollisionBegan(const Contact& contact) override;
    void OnCollisionBegan3D(const Contact3D& contact) override;

private:
    void Hit(const auto& contact);
    bool MakesNoise(const Object& other) const;
};
