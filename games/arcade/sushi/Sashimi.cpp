/*
 * Draws a piece's kind when it is switched on, which for a new copy happens in CreaPezziRoutine,
 * and pops its picture in.
 */
#include "games/arcade/sushi/Sashimi.h"

namespace Ostrevan::Brisolas::Sushi {

DESCRIBE(Sashimi, Component) {
    FIELDS(spriteRenderer, alone, percentualeOnigiri, spriteOnigiri);
    NOT_EMPTY(spritePesce);
}

void Sashimi::OnEnabled() {
    isOnigiri = TheWorld().random.Chance(percentualeOnigiri);
    spriteRenderer->picture = isOnigiri ? spriteOnigiri : RastelFramework::RandomElemento(spritePesce);
    alone->SetActive(isOnigiri);
    spriteRenderer->object.SetLocalScale(0);
    RastelTween::Scala(spriteRenderer->object, 1, 0.35f)->SetCurvaAnimazione(CurvaAnimazione::BackOut());
}

// Shrinks just the picture; the piece itself is destroyed with its set in PezziFinitiRoutine.
void Sashimi::Mangia() { RastelTween::Scala(spriteRenderer->object, 0, 0.12f)->SetCancellaTweenSimili(); }

} // namespace Ostrevan::Brisolas::Sushi
