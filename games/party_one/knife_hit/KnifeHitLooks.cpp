/*
 * Shows each stage of a throw on the log's face, on the thrower's character and in floating text.
 * The throw events go through ShowMoods, which finds the character by the knife's player; ShowText
 * adds the points once the knife has stuck or bounced. alreadyHitFruit must be final when
 * ShowStuck is called, as it picks the moods, the text and the sound.
 */
#include "games/party_one/knife_hit/KnifeHitLooks.h"

namespace Ostrevan::Brisolas::KnifeHit {

using Mood = Face::Mood;

DESCRIBE(KnifeHitLooks, Component) {
    FIELDS(logFace, log, texts, pointSound);
    NOT_EMPTY(throwers);
}

void KnifeHitLooks::ShowTurn(Player player) {
    Character::ShowTurn(object, player);
    // Clears the mood that the last throw left.
    logFace->mood = Mood::Calm;
    logFace->target = CharacterOf(player).object;
}

void KnifeHitLooks::ShowThrow(const Knife& knife) { ShowMoods(knife, Mood::Strain, Mood::Strain); }

void KnifeHitLooks::ShowStuck(const Knife& knife) {
    RastelTween::Punch(log, 0.95f, 1, 0.14f);
    ShowMoods(knife, knife.alreadyHitFruit ? Mood::Cheer : Mood::Calm,
              knife.alreadyHitFruit ? Mood::Cheer : Mood::Pout);
    if (!knife.alreadyHitFruit) return;
    ShowText(knife, "+1");
    AudioManagerExtensionMethod::Play(pointSound);
}

void KnifeHitLooks::ShowBounce(const Knife& knife, bool costsPoint) {
    ShowMoods(knife, Mood::Pout, Mood::Strain);
    ShowText(knife, costsPoint ? "−1" : "0");
}

void KnifeHitLooks::ShowMoods(const Knife& knife, Mood thrower, Mood ofLog) {
    logFace->mood = ofLog;
    Character& character = CharacterOf(GiocatoreMethods::ToPlayer(knife.player));
    character.mood = thrower;
    character.Heave();
}

Character& KnifeHitLooks::CharacterOf(Player player) const {
    // Needs an entry in throwers for the player asked for.
    return *FirstWith(throwers, player, &Character::player);
}

// Between the thrower and the throwing line, so that it hides neither the hit nor the next knife.
void KnifeHitLooks::ShowText(const Knife& knife, std::string_view text) {
    const Vec3 thrower = CharacterOf(GiocatoreMethods::ToPlayer(knife.player)).object.Position();
    // A thrower at (2, −4) gets the text at (0.94, −4).
    texts->Show(text, GiocatoreMethods::ToPlayer(knife.player), {thrower.x * 0.47f, thrower.y, 0});
}

} // namespace Ostrevan::Brisolas::KnifeHit
