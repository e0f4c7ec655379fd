// RastelFramework: numbers, and vectors axis by axis. Vectors are values: every operation gives a new one.
//
//   object.SetPosition(ModificaZ(finger, 0));
//   amount = Remappa(distance, 0, 5, 1, 0);
#pragma once

#include "runtime/base/EnumNames.h"
#include "runtime/math/Vector.h"

#include <cstdint>

// Picks the component that Detail::Part hands out. Z can be passed for a Vec2 too, where it picks
// nothing.
enum class Asse { X, Y, Z };
ENUM_NAMES(Asse, X, Y, Z)

namespace RastelFramework {

// ---- Numbers ----

// Leads one range to another, and on beyond its ends.
constexpr float Remappa(float valore, float minimoOriginale, float massimoOriginale, float minimoNuovo,
                        float massimoNuovo) {
    // Remappa(2, 0, 5, 1, 0) is 2 / 5 * -1 + 1 = 0.6, and 7 leads on to -0.4. The two original
    // ends must differ, since their distance is the divisor.
    return (valore - minimoOriginale) / (massimoOriginale - minimoOriginale) * (massimoNuovo - minimoNuovo) +
           minimoNuovo;
}
constexpr float Remap(float valore, float minimoOriginale, float massimoOriginale, float minimoNuovo,
                      float massimoNuovo) {
    return Remappa(valore, minimoOriginale, massimoOriginale, minimoNuovo, massimoNuovo);
}
constexpr float Clamp(float numero, float valoreMinimo, float valoreMassimo) {
    // The lower bound is tested first and wins if the bounds are crossed: 5 between 10 and 0 gives
    // 10. NaN fails both tests and passes through.
    return numero < valoreMinimo ? valoreMinimo : numero > valoreMassimo ? valoreMassimo : numero;
}
constexpr float Limita(float numero, float valoreMinimo, float valoreMassimo) {
    return Clamp(numero, valoreMinimo, valoreMassimo);
}
inline float Abs(float numero) { return std::abs(numero); }
constexpr float OneMinus(float numero) { return 1 - numero; }
// Without signs, so never negative.
inline float Modulo(float numero, float numeroDaDividere) {
    // -7 and 3 give 1, the rest of 7, not 2 as a wrapping modulo would. A divisor of 0 gives NaN.
    return std::fmod(std::abs(numero), std::abs(numeroDaDividere));
}
constexpr int Segno(float numero) { return numero > 0 ? 1 : numero < 0 ? -1 : 0; }
// Zero is a sign of its own.
constexpr bool HaSegnoOpposto(float primoNumero, float secondoNumero) {
    // So 0 and 5 count as opposite, while 0 and 0 do not.
    return Segno(primoNumero) != Segno(secondoNumero);
}
// The lowest bit is set for negative odd numbers too, where a remainder by 2 would be -1.
constexpr bool IsDispari(int numero) { return numero & 1; }
constexpr bool IsPari(int numero) { return !IsDispari(numero); }
// The bounds may come in any order.
constexpr bool IsCompreso(float numero, float valoreMinimo, float valoreMassimo, bool ancheUguale = true) {
    // The braces make minmax return a pair of values; with two plain arguments it would return
    // references.
    const auto [low, high] = std::minmax({valoreMinimo, valoreMassimo});
    return ancheUguale ? low <= numero && numero <= high : low < numero && numero < high;
}
constexpr bool IsUgualeApprossivamente(float numero, float valoreDaConfrontare,
                                       float differenzaMassima = 0.1f) {
    // Both edges count as equal. As IsCompreso sorts its bounds, a negative difference works like
    // a positive one.
    return IsCompreso(numero, valoreDaConfrontare - differenzaMassima,
                      valoreDaConfrontare + differenzaMassima);
}
constexpr bool InvertiBooleana(bool variabile, bool devoInvertirla = true) {
    // Differs from true, so it is flipped; differs from false, so it stays.
    return variabile != devoInvertirla;
}

// Counters from `tettoMinimo` up to but without `tettoMassimo`, such as places in a list. They change the
// number and give it back.
enum class TipoIncremento { Loop, Clamp };
constexpr int Incrementa(int& numero, int tettoMassimo, TipoIncremento tipo = TipoIncremento::Loop,
                         int tettoMinimo = 0) {
    // Widened to 64 bits so that adding 1 to the largest int can't overflow in the test.
    if (std::int64_t(numero) + 1 < tettoMassimo) return ++numero;
    // At the top, 4 with a tettoMassimo of 5 becomes 0 in a loop and stays 4 when clamped. A
    // number already past the top is brought back the same way. The range must hold at least one
    // number for the result to be a valid place.
    if (tipo == TipoIncremento::Loop) numero = tettoMinimo;
    if (tipo == TipoIncremento::Clamp) numero = tettoMassimo - 1;
    return numero;
}
constexpr int Decrementa(int& numero, int tettoMassimo, TipoIncremento tipo = TipoIncremento::Loop,
                         int tettoMinimo = 0) {
    // Only the lower end is tested: a number above tettoMassimo just goes down by one. The wider
    // type guards the smallest int.
    if (std::int64_t(numero) - 1 >= tettoMinimo) return --numero;
    // With a tettoMassimo of 5, 0 goes round to 4 in a loop and stays 0 when clamped.
    if (tipo == TipoIncremento::Loop) numero = tettoMassimo - 1;
    if (tipo == TipoIncremento::Clamp) numero = tettoMinimo;
    return numero;
}

// ---- One axis of a vector ----

template <class V>
concept IsVector = std::is_same_v<V, Vec3> || std::is_same_v<V, Vec2>;

namespace Detail {
// A flat vector has no z: what is done to it is lost.
constexpr float* Part(Vec2& v, Asse asse) {
    // The pointer leads into the caller's vector, so it is good only as long as that vector lives.
    // Null stands for the missing z.
    return asse == Asse::X ? &v.x : asse == Asse::Y ? &v.y : nullptr;
}
constexpr float* Part(Vec3& v, Asse asse) { return asse == Asse::X ? &v.x : asse == Asse::Y ? &v.y : &v.z; }
// Works on its own copy, so the vector passed in stays as it was. The change gets the component by
// reference and is not called at all when Part finds none.
template <IsVector V> constexpr V Changed(V v, Asse asse, auto&& change) {
    if (float* part = Part(v, asse)) change(*part);
    return v;
}
} // namespace Detail

// Asking for the Z of a Vec2 gives the vector back unchanged and without a word; only
// InvertiComponente warns.
template <IsVector V> constexpr V Modifica(V v, Asse asseDaModificare, float valore) {
    return Detail::Changed(v, asseDaModificare, [valore](float& part) { part = valore; });
}
template <IsVector V> constexpr V Aggiungi(V v, Asse asseDaModificare, float valore) {
    return Detail::Changed(v, asseDaModificare, [valore](float& part) { part += valore; });
}
// The axis argument tells this apart from the Limita for plain numbers. The bounds must be in
// order, as Clamp doesn't sort them.
template <IsVector V> constexpr V Limita(V v, Asse asseDaLimitare, float valoreMinimo, float valoreMassimo) {
    return Detail::Changed(v, asseDaLimitare,
                           [=](float& part) { part = Clamp(part, valoreMinimo, valoreMassimo); });
}
constexpr Vec3 InvertiComponente(Vec3 v, Asse asse) {
    return Detail::Changed(v, asse, [](float& part) { part = -part; });
}
// A flat vector has no z to turn round: it comes back as it was, with a warning.
Vec2 InvertiComponente(Vec2 v, Asse asse);

template <IsVector V> constexpr V ModificaX(V v, float valore) { return Modifica(v, Asse::X, valore); }
template <IsVector V> constexpr V ModificaY(V v, float valore) { return Modifica(v, Asse::Y, valore); }
// Takes a Vec3, because on a Vec2 the value would be lost.
constexpr Vec3 ModificaZ(Vec3 v, float valore) { return Modifica(v, Asse::Z, valore); }
template <IsVector V> constexpr V AggiungiX(V v, float valore) { return Aggiungi(v, Asse::X, valore); }
template <IsVector V> constexpr V AggiungiY(V v, float valore) { return Aggiungi(v, Asse::Y, valore); }
constexpr Vec3 AggiungiZ(Vec3 v, float valore) { return Aggiungi(v, Asse::Z, valore); }
// The default flattens a position onto the plane of x and y.
constexpr Vec3 AzzeraAsse(Vec3 v, Asse asseDaEscludere = Asse::Z) { return Modifica(v, asseDaEscludere, 0); }
constexpr Vec3 AzzeraAsseX(Vec3 v) { return AzzeraAsse(v, Asse::X); }
constexpr Vec3 AzzeraAsseY(Vec3 v) { return AzzeraAsse(v, Asse::Y); }
constexpr Vec3 AzzeraAsseZ(Vec3 v) { return AzzeraAsse(v, Asse::Z); }
// For a Vec2 this calls the overload in Scalars.cpp, which is not constexpr, so only a Vec3 can be
// turned round in a constant expression.
template <IsVector V> constexpr V InvertiX(V v) { return InvertiComponente(v, Asse::X); }
template <IsVector V> constexpr V InvertiY(V v) { return InvertiComponente(v, Asse::Y); }
constexpr Vec3 InvertiZ(Vec3 v) { return InvertiComponente(v, Asse::Z); }
constexpr Vec3 LimitaX(Vec3 v, float minimo, float massimo) { return Limita(v, Asse::X, minimo, massimo); }
constexpr Vec3 LimitaY(Vec3 v, float minimo, float massimo) { return Limita(v, Asse::Y, minimo, massimo); }
constexpr Vec3 LimitaZ(Vec3 v, float minimo, float massimo) { return Limita(v, Asse::Z, minimo, massimo); }
template <IsVector V> constexpr V ClampaX(V v, float minimo = 0, float massimo = 1) {
    return Limita(v, Asse::X, minimo, massimo);
}
template <IsVector V> constexpr V ClampaY(V v, float minimo = 0, float massimo = 1) {
    return Limita(v, Asse::Y, minimo, massimo);
}
constexpr Vec3 ClampaZ(Vec3 v, float minimo = 0, float massimo = 1) {
    return Limita(v, Asse::Z, minimo, massimo);
}

// ---- Whole vectors ----

// Leaves an axis out, keeping the order of the others.
constexpr Vec2 ToVector2(Vec3 v, Asse asseDaEliminare = Asse::Z) {
    // (1, 2, 3) without Y gives (1, 3).
    return asseDaEliminare == Asse::X   ? Vec2(v.y, v.z)
           : asseDaEliminare == Asse::Y ? Vec2(v.x, v.z)
                                        : Vec2(v.x, v.y);
}
// Puts a 0 in at an axis.
constexpr Vec3 ToVector3(Vec2 v, Asse asseDaAggiungere = Asse::Z) {
    // (1, 2) with X added gives (0, 1, 2). Used after ToVector2 with the same axis, it yields the
    // first vector with that axis at 0.
    return asseDaAggiungere == Asse::X   ? Vec3(0, v.x, v.y)
           : asseDaAggiungere == Asse::Y ? Vec3(v.x, 0, v.y)
                                         : Vec3(v.x, v.y, 0);
}
// Turns every axis round, where InvertiComponente turns just one.
constexpr Vec3 Inverti(Vec3 v) { return -v; }
constexpr Vec2 Inverti(Vec2 v) { return -v; }
inline Vec3 Abs(Vec3 v) { return {std::abs(v.x), std::abs(v.y), std::abs(v.z)}; }
inline Vec2 Abs(Vec2 v) { return {std::abs(v.x), std::abs(v.y)}; }
constexpr Vec3 ClampaComponenti(Vec3 v, float minimo = 0, float massimo = 1) {
    // Each component is limited by itself, so the direction can change: (3, 0.5, 0) becomes (1,
    // 0.5, 0).
    return {Clamp(v.x, minimo, massimo), Clamp(v.y, minimo, massimo), Clamp(v.z, minimo, massimo)};
}
constexpr Vec2 ClampaComponenti(Vec2 v, float minimo = 0, float massimo = 1) {
    return {Clamp(v.x, minimo, massimo), Clamp(v.y, minimo, massimo)};
}
constexpr Vec3 Moltiplica(Vec3 v, Vec3 vettoreMoltiplicando) { return v * vettoreMoltiplicando; }
constexpr Vec2 Moltiplica(Vec2 v, Vec2 vettoreMoltiplicando) { return v * vettoreMoltiplicando; }

} // namespace RastelFramework
