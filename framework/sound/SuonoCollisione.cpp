#include "framework/sound/SuonoCollisione.h"

#include "framework/sound/AudioManager.h"
#include "runtime/object/Describe.h"
#include "runtime/physics/Contact.h"

RECORD_FIELDS(SuonoCollisione::TagConsentite, tag)
DESCRIBE(SuonoCollisione, Component) {
    FIELDS(usaTag, tagConsentite.tag, usaLayer, layerConsentiti, sogliaRumore, volumeMinimoImpatto,
           volumeMassimoImpatto, randomPitch, modificatoreVolume, suoni);
}

bool SuonoCollisione::MakesNoise(const Object& other) const {
    const std::vector<std::string>& tags = tagConsentite.tag;
    return (!usaTag || std::find(tags.begin(), tags.end(), other.tag) != tags.end()) &&
           (!usaLayer || layerConsentiti.Has(other.Layer()));
}

void SuonoCollisione::OnCollisionBegan(const Contact& contact) {
    const float speed = contact.velocity.Length();
    if (speed < sogliaRumore) return;
    if (!MakesNoise(contact.otherBody ? contact.otherBody->object : contact.other.object)) return;
    // Of two that sound alike, one is enough.
    const auto* const other = contact.Get<SuonoCollisione>();
    if (other && other < this && other->suoni == suoni && other->MakesNoise(object)) return;
    const float volume = volumeMinimoImpatto + speed / 100 * (volumeMassimoImpatto - volumeMinimoImpatto);
    AudioManagerExtensionMethod::Play(suoni,
                                      {.randomPitch = randomPitch, .volume = volume * modificatoreVolume});
}
