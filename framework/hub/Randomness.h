// RastelFramework: random values. They come from the world's generator, so that a run is deterministic.
#pragma once

#include "framework/hub/Lists.h"
#include "framework/hub/Shapes.h"

#include <ranges>

enum class TipoPosizioneRandom { InsideBox, InsideSphere, OnSphere };
ENUM_NAMES(TipoPosizioneRandom, InsideBox, InsideSphere, OnSphere)

namespace RastelFramework {

// ---- Numbers ----

// Both ends can come up.
float Random(Vec2 intervallo);
// The second number can't.
int RandomIntero(Vec2Int intervallo);
// The curve shapes which numbers come up more often.
float RandomCurva(float minimo, float massimo, const Curve& curvaDistribuzione);
// From `minimo` up to but without `massimo`, and not the excluded one unless there is no other.
int RandomEscludiNumero(int minimo, int massimo, int numeroDaEscludere, int tentativiMassimi = 100);

// ---- Places ----

Vec3 RandomInsideBox(const Box& box);
Vec3 RandomInsideBox(float xMinima, float xMassima, float yMinima, float yMassima, float zMinima = 0,
                     float zMassima = 0);
Vec3 RandomInsideBox(Vec3 verticeUno, Vec3 verticeDue);
// Farther than the radius from every obstacle; zero, and a warning, if none is found.
Vec3 RandomInsideBox(std::span<const Vec3> posizioniDaNonIntersecare, float raggioPosizioniDaNonIntersecare,
                     const Box& box, int tentativiMassimi = 100);
Vec3 RandomInsideBox(Vec3 posizioneDaNonIntersecare, float raggioPosizioniDaNonIntersecare, const Box& box,
                     int tentativiMassimi = 100);
Vec3 RandomInsideSphere(const Sfera& sfera);
Vec3 RandomInsideSphere(Vec3 origineSfera, float raggioSfera);
Vec3 RandomOnSphere(const Sfera& sfera);
Vec3 RandomOnSphere(Vec3 origineSfera, float raggioSfera);

// Several places with a least distance between them; fewer where they don't fit.
std::vector<Vec3> GeneraPosizioniCasuali(int numeroPosizioniDaGenerare, float distanzaMinimaTraPosizioni,
                                         TipoPosizioneRandom tipoPosizioneRandom,
                                         const Sfera* sfera = nullptr, const Box* box = nullptr,
                                         int tentativiMassimi = 100);
std::vector<Vec3> RandomInsideBox(int numeroPosizioniDaGenerare, float distanzaMinimaTraPosizioni,
                                  const Box& box, int tentativiMassimi = 100);
std::vector<Vec3> RandomInsideSphere(int numeroPosizioniDaGenerare, float distanzaMinimaTraPosizioni,
                                     const Sfera& sfera, int tentativiMassimi = 100);
std::vector<Vec3> RandomOnSphere(int numeroPosizioniDaGenerare, float distanzaMinimaTraPosizioni,
                                 const Sfera& sfera, int tentativiMassimi = 100);

// ---- Elements of lists ----

// Makes percentages, or any other weights, add up to 1.
void NormalizzaPercentuali(std::span<float> percentuali);
// The place that a number from 0 to 1 falls on.
std::size_t IndicePercentuale(std::span<const float> percentuali, float valore);

// One of the values, each as likely as its weight says. The weights are brought to a sum of 1 in place.
template <class T> T ValoreCasuale(const std::vector<T>& valoriPossibili, std::vector<float>& percentuali) {
    if (valoriPossibili.size() != percentuali.size()) {
        PlatformLog(LogLevel::Error, "VALORE CASUALE: imposta tanti valori quante percentuali!");
        return valoriPossibili.at(0);
    }
    NormalizzaPercentuali(percentuali);
    return valoriPossibili.at(IndicePercentuale(percentuali, TheWorld().random.Value()));
}

// Nothing, 0 or no colour from an empty list.
template <class T> T RandomElemento(const std::vector<T>& lista) {
    if (lista.empty()) return Nothing<T>();
    return lista[std::size_t(TheWorld().random.Int(0, int(lista.size())))];
}
// Of an array or a span. Unlike a list, one of a single element costs no draw.
template <std::ranges::random_access_range Array>
std::ranges::range_value_t<Array> RandomElemento(const Array& array) {
    const int count = int(std::size(array));
    if (count == 0) return Nothing<std::ranges::range_value_t<Array>>();
    return std::begin(array)[count == 1 ? 0 : TheWorld().random.Int(0, count)];
}
template <class List> auto ElementoCasuale(const List& lista) { return RandomElemento(lista); }

template <class List> void Mischia(List& lista) {
    const int count = int(std::size(lista));
    for (int k = 0; k < count - 1; ++k)
        std::iter_swap(std::begin(lista) + k, std::begin(lista) + TheWorld().random.Int(k, count));
}

} // namespace RastelFramework
