/*
 * Draws numbers, points and weighted picks from the generator held by the world, whose state every
 * draw here shares, so the order and number of draws decide what comes later. The point overloads
 * narrow down to one that takes a Box or a centre and a radius, and GeneraPosizioniCasuali builds
 * on these by throwing away candidates that lie too close. Weights need NormalizzaPercentuali
 * first, so that IndicePercentuale can lay them end to end over the range from 0 to 1.
 */
#include "framework/hub/Randomness.h"

#include "framework/hub/Scalars.h"

#include <numeric>

// Inside the hub the word stands for its own operation.
static ::Random& Dice() { return TheWorld().random; }

namespace RastelFramework {

// ---- Numbers ----

float Random(Vec2 intervallo) { return Dice().Float(intervallo.x, intervallo.y); }
int RandomIntero(Vec2Int intervallo) { return Dice().Int(intervallo.x, intervallo.y); }
// An even draw picks a spot on the curve, and the height there becomes the weight of the blend. A
// height of 0.25 between 10 and 20 gives 12.5; flat stretches of the curve make their height come
// up more often.
float RandomCurva(float minimo, float massimo, const Curve& curvaDistribuzione) {
    return Lerp(minimo, massimo, curvaDistribuzione.At(Dice().Value()));
}
// Draws again for as long as the excluded number comes up: with 0, 3 and 1 excluded, a hit on 1 is
// thrown away and 0 or 2 comes back.
int RandomEscludiNumero(int minimo, int massimo, int numeroDaEscludere, int tentativiMassimi) {
    for (int i = 0; i < tentativiMassimi; ++i)
        if (const int number = Dice().Int(minimo, massimo); number != numeroDaEscludere) return number;
    return minimo;
}

// ---- Places ----

Vec3 RandomInsideBox(const Box& box) {
    // The draws go x, y, z, one statement after another; another order would give other points
    // from the same generator state.
    const float x = Dice().Float(box.xMinima, box.xMassima);
    const float y = Dice().Float(box.yMinima, box.yMassima);
    return {x, y, Dice().Float(box.zMinima, box.zMassima)};
}
Vec3 RandomInsideBox(float xMinima, float xMassima, float yMinima, float yMassima, float zMinima,
                     float zMassima) {
    return RandomInsideBox(Box(xMinima, xMassima, yMinima, yMassima, zMinima, zMassima));
}
Vec3 RandomInsideBox(Vec3 verticeUno, Vec3 verticeDue) {
    return RandomInsideBox(Box(verticeUno, verticeDue));
}

Vec3 RandomInsideBox(std::span<const Vec3> obstacles, float radius, const Box& box, int tentativiMassimi) {
    for (int i = 0; i < tentativiMassimi; ++i) {
        const Vec3 place = RandomInsideBox(box);
        // A place at exactly the radius still counts as a hit. Without obstacles the first draw is
        // taken.
        const auto hits = [&](Vec3 obstacle) { return Distance(place, obstacle) <= radius; };
        if (std::none_of(obstacles.begin(), obstacles.end(), hits)) return place;
    }
    PlatformLog(LogLevel::Warning, "RANDOM INSIDE BOX: non trovo punti che non intersechino gli ostacoli");
    return {};
}
Vec3 RandomInsideBox(Vec3 obstacle, float radius, const Box& box, int tentativiMassimi) {
    // The span points at the parameter itself, which lives until the inner call is done.
    return RandomInsideBox(std::span(&obstacle, 1), radius, box, tentativiMassimi);
}

Vec3 RandomInsideSphere(Vec3 origineSfera, float raggioSfera) {
    return origineSfera + Dice().InUnitSphere() * raggioSfera;
}
Vec3 RandomOnSphere(Vec3 origineSfera, float raggioSfera) {
    return origineSfera + Dice().OnUnitSphere() * raggioSfera;
}
Vec3 RandomInsideSphere(const Sfera& sfera) {
    return RandomInsideSphere(sfera.origineSfera, sfera.raggioSfera);
}
Vec3 RandomOnSphere(const Sfera& sfera) { return RandomOnSphere(sfera.origineSfera, sfera.raggioSfera); }

std::vector<Vec3> GeneraPosizioniCasuali(int numeroPosizioniDaGenerare, float distanzaMinimaTraPosizioni,
                                         TipoPosizioneRandom tipo, const Sfera* sfera, const Box* box,
                                         int tentativiMassimi) {
    const bool needsBox = tipo == TipoPosizioneRandom::InsideBox;
    // Only the shape that the kind needs must be there; the other pointer is never read.
    if (needsBox ? !box : !sfera) {
        PlatformLog(LogLevel::Warning, "RANDOM: Non hai specificato la forma geometrica corretta!");
        return {};
    }
    std::vector<Vec3> places;
    int attempts = 0;
    while (int(places.size()) < numeroPosizioniDaGenerare) {
        const Vec3 place = needsBox                                    ? RandomInsideBox(*box)
                           : tipo == TipoPosizioneRandom::InsideSphere ? RandomInsideSphere(*sfera)
                                                                       : RandomOnSphere(*sfera);
        // A place at exactly the least distance is accepted, unlike with the obstacles above.
        const auto isTooNear = [&](Vec3 other) {
            return Distance(place, other) < distanzaMinimaTraPosizioni;
        };
        if (std::none_of(places.begin(), places.end(), isTooNear)) {
            places.push_back(place);
            // The limit is for failures in a row, so each place found starts the count anew. With
            // a limit of 100 the 101st failure in a row ends the search.
            attempts = 0;
        } else if (++attempts > tentativiMassimi) {
            break;
        }
    }
    return places;
}
std::vector<Vec3> RandomInsideBox(int count, float distance, const Box& box, int tentativiMassimi) {
    return GeneraPosizioniCasuali(count, distance, TipoPosizioneRandom::InsideBox, nullptr, &box,
                                  tentativiMassimi);
}
std::vector<Vec3> RandomInsideSphere(int count, float distance, const Sfera& sfera, int tentativiMassimi) {
    return GeneraPosizioniCasuali(count, distance, TipoPosizioneRandom::InsideSphere, &sfera, nullptr,
                                  tentativiMassimi);
}
std::vector<Vec3> RandomOnSphere(int count, float distance, const Sfera& sfera, int tentativiMassimi) {
    return GeneraPosizioniCasuali(count, distance, TipoPosizioneRandom::OnSphere, &sfera, nullptr,
                                  tentativiMassimi);
}

// ---- Weights ----

void NormalizzaPercentuali(std::span<float> percentuali) {
    if (percentuali.empty()) return;
    // A first weight above 1 marks the whole list as percentages: {50, 30, 20} becomes {0.5, 0.3,
    // 0.2} and is then done.
    if (percentuali[0] > 1)
        for (float& weight : percentuali) weight *= 0.01f;
    const float sum = std::accumulate(percentuali.begin(), percentuali.end(), 0.0f);
    // A sum of 0 can't be divided by, and one within 0.01 of 1 is left as it is. Otherwise {1, 3}
    // becomes {0.25, 0.75}.
    if (sum == 0 || IsUgualeApprossivamente(sum, 1, 0.01f)) return;
    for (float& weight : percentuali) weight /= sum;
}

std::size_t IndicePercentuale(std::span<const float> percentuali, float valore) {
    float from = 0;
    for (std::size_t i = 0; i < percentuali.size(); ++i) {
        const float to = from + percentuali[i];
        // Each weight owns its start but not its end, so a weight of 0 owns nothing. With {0.5,
        // 0.3, 0.2}, 0.6 falls between 0.5 and 0.8 and gives 1.
        if (from <= valore && valore < to) return i;
        from = to;
    }
    // Reached by a value below 0 or at or past the sum, which rounding can leave a little under 1.
    return 0;
}

} // namespace RastelFramework
