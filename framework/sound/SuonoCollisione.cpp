/*
 * Turns the start of a contact into one sound, picked by the shared player. The 2D and the 3D
 * event both go into Hit, which drops slow blows, then asks MakesNoise about the other object's
 * tag and layer. The speed that is left sets the volume.
 */
#include "framework/sound/SuonoCollisione.h"

#include "framework/sound/AudioManager.h"
#include "runtime/object/Describe.h"
#include "runtime/physics/Contact.h"

RECORD_FIELDS(SuonoCollisione::TagConsentite, tag)
DESCRIBE(SuonoCollisione, Component) {
    FIELDS(usaTag, tagConsentite.tag, usaLayer, layerConsentiti, sogliaRumore, volumeMinimoImpatto,
           volumeMassimoImpatto, randomPitch, modificatoreVolume, suoni);
}

void SuonoCollisione::OnCreated() {
    // Otherwise harder blows would be quieter.
    volumeMinimoImpatto = std::min(volumeMinimoImpatto, volumeMassimoImpatto);
}

bool SuonoCollisione::MakesNoise(const Object& other) const {
    const std::vector<std::string>& tags = tagConsentite.tag;
    return (!usaTag || std::find(tags.begin(), tags.end(), other.tag) != tags.end()) &&
           (!usaLayer || layerConsentiti.Has(other.Layer()));
}

void SuonoCollisione::Hit(const auto& contact) {
    const float speed = contact.velocity.Length();
    if (speed < sogliaRumore) return;
    // What was hit may have no body; then the object of its collider is asked.
    if (!MakesNoise(contact.otherBody ? contact.otherBody->object : contact.other.object)) return;
    // From 0.2 to 1, a speed of 50 gives 0.2 + 0.5 * 0.8 = 0.6. Speeds over 100 go past the
    // greatest.
    const float volume = volumeMinimoImpatto + speed / 100 * (volumeMassimoImpatto - volumeMinimoImpatto);
    AudioManagerExtensionMethod::Play(suoni,
                                      {.randomPitch = randomPitch, .volume = volume * modificatoreVolume});
}

void SuonoCollisione::OnCollisionBegan(const Contact& contact) { Hit(contact); }
void SuonoCollisione::OnCollisionBegan3D(const Contact3D& contact) { Hit(contact); }
