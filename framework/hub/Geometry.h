// RastelFramework: distances, angles, grids, and the nearest of several things.
#pragma once

#include "framework/hub/Scalars.h"
#include "framework/hub/Shapes.h"
#include "runtime/base/PlatformLog.h"
#include "runtime/object/Component.h"

#include <limits>
#include <span>

enum class TipoSnap { Snap, Floor, Ceil };
ENUM_NAMES(TipoSnap, Snap, Floor, Ceil)

namespace RastelFramework {

// ---- Distances and points between ----

// As if both lay at the same place on one axis.
inline float Distanza2D(Vec3 a, Vec3 b, Asse asseDaEscludere = Asse::Z) {
    return Distance(AzzeraAsse(a, asseDaEscludere), AzzeraAsse(b, asseDaEscludere));
}
// Between the two numbers of a range, never beyond.
inline float Lerpa(Vec2 vettore, float parametro) { return Lerp(vettore.x, vettore.y, Clamp01(parametro)); }
inline float Lerpa(Vec2 vettore, float parametro, const Curve& curva) {
    return Lerpa(vettore, curva.At(parametro));
}
constexpr Vec3 PuntoMedio(Vec3 vettoreUno, Vec3 vettoreDue) { return Lerp(vettoreUno, vettoreDue, 0.5f); }
Vec3 Centroide(std::span<const Vec3> vettori);

// ---- The larger or smaller of two on an axis; the second when they are equal ----

constexpr float PrendiCoordinata(Vec3 v, Asse asse) {
    return asse == Asse::X ? v.x : asse == Asse::Y ? v.y : v.z;
}
constexpr Vec3 PrendiPosizioneConCoordinataMaggiore(Vec3 uno, Vec3 due, Asse asse) {
    return PrendiCoordinata(uno, asse) > PrendiCoordinata(due, asse) ? uno : due;
}
constexpr Vec3 PrendiPosizioneConCoordinataMinore(Vec3 uno, Vec3 due, Asse asse) {
    return PrendiCoordinata(uno, asse) < PrendiCoordinata(due, asse) ? uno : due;
}
constexpr float PrendiCoordinataMaggiore(Vec3 uno, Vec3 due, Asse asse) {
    return PrendiCoordinata(PrendiPosizioneConCoordinataMaggiore(uno, due, asse), asse);
}
constexpr float PrendiCoordinataMinore(Vec3 uno, Vec3 due, Asse asse) {
    return PrendiCoordinata(PrendiPosizioneConCoordinataMinore(uno, due, asse), asse);
}
// Each also with its axis in its name: PrendiCoordinataMaggioreX(a, b).
#define WITH_AXIS_IN_NAME(Result, Operation)                                                                 \
    constexpr Result Operation##X(Vec3 uno, Vec3 due) { return Operation(uno, due, Asse::X); }               \
    constexpr Result Operation##Y(Vec3 uno, Vec3 due) { return Operation(uno, due, Asse::Y); }               \
    constexpr Result Operation##Z(Vec3 uno, Vec3 due) { return Operation(uno, due, Asse::Z); }
WITH_AXIS_IN_NAME(Vec3, PrendiPosizioneConCoordinataMaggiore)
WITH_AXIS_IN_NAME(Vec3, PrendiPosizioneConCoordinataMinore)
WITH_AXIS_IN_NAME(float, PrendiCoordinataMaggiore)
WITH_AXIS_IN_NAME(float, PrendiCoordinataMinore)
#undef WITH_AXIS_IN_NAME

// ---- Nearly the same ----

// Axis by axis.
constexpr bool IsUgualeApprossivamente(Vec3 vettore, Vec3 vettoreDaConfrontare, float differenzaMassimaX,
                                       float differenzaMassimaY, float differenzaMassimaZ = 0.1f) {
    return IsUgualeApprossivamente(vettore.x, vettoreDaConfrontare.x, differenzaMassimaX) &&
           IsUgualeApprossivamente(vettore.y, vettoreDaConfrontare.y, differenzaMassimaY) &&
           IsUgualeApprossivamente(vettore.z, vettoreDaConfrontare.z, differenzaMassimaZ);
}
constexpr bool IsUgualeApprossivamente(Vec3 vettore, Vec3 vettoreDaConfrontare) {
    return IsUgualeApprossivamente(vettore, vettoreDaConfrontare, 0.1f, 0.1f);
}
// With a single tolerance their distance counts.
inline bool IsUgualeApprossivamente(Vec3 vettore, Vec3 vettoreDaConfrontare, float differenzaMassima) {
    return Distance(vettore, vettoreDaConfrontare) <= differenzaMassima;
}

// ---- Grids ----

// To a line of a grid through zero. Halfway goes up.
float Snap(float coordinata, float dimensioneGriglia, TipoSnap tipoSnap = TipoSnap::Snap);
inline Vec2 Snap(Vec2 punto, float grigliaX, float grigliaY, TipoSnap tipo = TipoSnap::Snap) {
    return {Snap(punto.x, grigliaX, tipo), Snap(punto.y, grigliaY, tipo)};
}
inline Vec3 Snap(Vec3 punto, float grigliaX, float grigliaY, float grigliaZ, TipoSnap tipo = TipoSnap::Snap) {
    return {Snap(punto.x, grigliaX, tipo), Snap(punto.y, grigliaY, tipo), Snap(punto.z, grigliaZ, tipo)};
}

// ---- Angles in degrees ----

// From one direction to another about an axis: counter-clockwise from 0 up to 360, else clockwise, where no
// turn at all counts as a full one.
float Angle360(Vec3 from, Vec3 to, Vec3 axis, bool normalizzoVettori = true, bool antiorario = false);
constexpr float Angolo360ToSigned(float angolo) { return angolo > 180 ? angolo - 360 : angolo; }
constexpr float AngoloSignedTo360(float angolo) { return angolo < 0 ? angolo + 360 : angolo; }

// ---- Inside ----

inline bool IsInside(Vec3 posizione, const Box& box) { return box.IsPositionInside(posizione); }
inline bool IsInside(Vec3 posizione, Vec3 centroSfera, float raggioSfera,
                     bool superficieConsiderataInterno = true) {
    const float distance = Distance(posizione, centroSfera);
    return distance < raggioSfera || (superficieConsiderataInterno && distance == raggioSfera);
}
inline bool IsInside(Vec3 posizione, const Sfera& sfera, bool superficieConsiderataInterno = true) {
    return IsInside(posizione, sfera.origineSfera, sfera.raggioSfera, superficieConsiderataInterno);
}
inline Vec3 ClampBox(Vec3 vettoreDaClampare, const Box& boxContainer) {
    return boxContainer.Clampa(vettoreDaClampare);
}

// Marks a point with a cross along the three axes, for one frame.
void DrawPoint(Vec3 posizione, Color colore, float lunghezzaAssi = 0.3f);

// ---- Objects: lists of objects or of components ----

inline Object& ObjectOf(Object& object) { return object; }
inline Object& ObjectOf(Component& component) { return component.object; }

// Nobody, and a warning, in an empty list. What is gone or lies at nan does not count.
template <class List> Ref<Object> TrovaPiuVicino(Vec3 posizione, const List& lista) {
    if (std::empty(lista)) PlatformLog(LogLevel::Warning, "TROVA PIU VICINO: hai passato un array vuoto");
    Ref<Object> nearest;
    float best = std::numeric_limits<float>::infinity();
    for (const auto& element : lista) {
        if (!element) continue;
        Object& object = ObjectOf(*element);
        const float distance = Distance(posizione, object.Position());
        if (!(distance < best)) continue;
        best = distance;
        nearest = object;
    }
    return nearest;
}
template <class List> std::vector<Vec3> ConvertiInVector3(const List& lista) {
    std::vector<Vec3> positions;
    for (const auto& element : lista) positions.push_back(ObjectOf(*element).Position());
    return positions;
}

} // namespace RastelFramework
