// How the log and the players take each throw. Nothing here changes an outcome.
#pragma once

#include "games/common/FloatingTexts.h"
#include "games/party_one/knife_hit/Knife.h"

namespace Ostrevan::Brisolas::KnifeHit {

class KnifeHitLooks : public Component {
public:
    Ref<Face> logFace;
    Ref<Object> log;
    Ref<FloatingTexts> texts;
    std::vector<Ref<Character>> throwers; // one for each seat
    SoundRef pointSound;

    void ShowTurn(Player player);
    void ShowThrow(const Knife& knife);
    void ShowStuck(const Knife& knife);
    void ShowBounce(const Knife& knife, bool costsPoint);

private:
    Character& CharacterOf(Player player) const;
    void ShowMoods(const Knife& knife, Face::Mood thrower, Face::Mood ofLog);
    void ShowText(const Knife& knife, std::string_view text);
};

} // namespace Ostrevan::Brisolas::KnifeHit
