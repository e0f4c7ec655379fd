// The diner who holds a pair of chopsticks: shows what has come of each pinch, and changes no outcome.
#pragma once

#include "games/common/FloatingTexts.h"
#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Sushi {

class Commensale : public Component {
public:
    Ref<Character> figura;
    Ref<Particles> briciole;
    Ref<FloatingTexts> scritte;
    Ref<Object> postoScritte;
    Ref<Object> piatto; // what it looks at between bites
    SoundRef suonoPizzico;

    void Pizzica();
    void Aspetta(Object& pezzo);
    // Another has caught a rice ball.
    void Invidia(Object& onigiri);
    void Mangia(int punti);
    void Manca(int puntiPersi);

private:
    void Gonfia();
    void Mostra(Face::Mood umore, float secondi);
    void Calma();
};

} // namespace Ostrevan::Brisolas::Sushi
