// RastelFramework: objects and their children, and the words that many components share.
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/Event.h"
#include "runtime/object/Routine.h"
#include "runtime/object/World.h"

class Body;
class Body3D;
class Drawing;

enum class Direzione { Up, Down, Left, Right, Back, Front };
ENUM_NAMES(Direzione, Up, Down, Left, Right, Back, Front)
enum class Direzione2D { Nord, NordEst, Est, SudEst, Sud, SudOvest, Ovest, NordOvest };
ENUM_NAMES(Direzione2D, Nord, NordEst, Est, SudEst, Sud, SudOvest, Ovest, NordOvest)
enum class Coordinate { Local, World };
ENUM_NAMES(Coordinate, Local, World)
enum class Dimensioni { Dimensione2D, Dimensione3D };
ENUM_NAMES(Dimensioni, Dimensione2D, Dimensione3D)
enum class SensoRotazione { Orario, Antiorario };
ENUM_NAMES(SensoRotazione, Orario, Antiorario)
enum class Mese {
    Gennaio = 1,
    Febbraio,
    Marzo,
    Aprile,
    Maggio,
    Giugno,
    Luglio,
    Agosto,
    Settembre,
    Ottobre,
    Novembre,
    Dicembre
};
ENUM_NAMES(Mese, Gennaio, Febbraio, Marzo, Aprile, Maggio, Giugno, Luglio, Agosto, Settembre, Ottobre,
           Novembre, Dicembre)
// When a component acts: every frame, after all others in it, in every physics step, or only when told to.
enum class TipoUpdate { OgniFrame, FineFrame, PassoFisico, Nessuno };
ENUM_NAMES(TipoUpdate, OgniFrame, FineFrame, PassoFisico, Nessuno)

// Something to tell when an animation has come to a point between 0 and 1.
struct EventoAnimazione {
    float percentualeProgresso = 0;
    Event<> evento;
};
RECORD_FIELDS(EventoAnimazione, percentualeProgresso, evento)

namespace RastelFramework {

// At the end of the frame.
inline void Destroy(Object& object) { object.Destroy(); }
inline void DestroyChildren(Object& object) {
    for (int i = object.ChildCount(); i-- > 0;) object.Child(i).Destroy();
}

inline std::vector<Ref<Object>> PrendiChildren(const Object& object) {
    std::vector<Ref<Object>> children;
    for (Object& child : object.Children()) children.push_back(child);
    return children;
}
inline auto PrendiChildrenList(const Object& object) { return PrendiChildren(object); }
inline auto PrendiChildrenExtension(const Object& object) { return PrendiChildren(object); }
inline auto PrendiChildrenListExtension(const Object& object) { return PrendiChildren(object); }

inline void SetActiveSeNecessario(Object& object, bool active) {
    if (object.IsActiveSelf() != active) object.SetActive(active);
}

inline Routine InvokeNextFrameRoutine(Callback<void()> funzione) {
    co_await NextFrame();
    funzione();
}
// Not at all if the caller's object is switched off or destroyed before.
inline void InvokeNextFrame(Component& chiamante, Callback<void()> funzione) {
    chiamante.Run(InvokeNextFrameRoutine(funzione));
}

constexpr Direzione Inverso(Direzione direzione) {
    switch (direzione) {
    case Direzione::Up:
        return Direzione::Down;
    case Direzione::Left:
        return Direzione::Right;
    case Direzione::Right:
        return Direzione::Left;
    case Direzione::Back:
        return Direzione::Front;
    case Direzione::Front:
        return Direzione::Back;
    default:
        return Direzione::Up;
    }
}

// Brings a body to rest, and upright again if asked.
void Blocca(Body& rigidbody, bool rimuoviVelocita = true, bool rimuoviVelocitaAngolare = true,
            bool ripristinaRotazioneOriginale = false);
void Blocca(Body3D& rigidbody, bool rimuoviVelocita = true, bool rimuoviVelocitaAngolare = true,
            bool ripristinaRotazioneOriginale = false);

// Whether there is a layer of that name.
bool LayerEsiste(std::string_view nomeLayer);
// A scene is a template that stands in the world without a parent. It comes beside the others or in their
// place; singletons and what code has made there stay.
void CaricaScena(const std::string& nomeScena, bool additiva = false);
void UnloadScena(std::string_view nomeScena);
// By its package id. The default answer is for platforms that can't tell, and Android can.
bool ControllaSeAppInstallata(const std::string& bundleId, bool valoreRitornoDefault = true);

constexpr bool IsAndroid() { return true; }
constexpr bool IsIOS() { return false; }
constexpr bool IsEditor() { return false; }
// Its folder among the sources.
constexpr std::string_view percorsoFramework() { return "framework"; }
// Of a device's language as DeviceFacts tells it.
constexpr bool IsChinese(std::string_view language) { return language.starts_with("zh"); }

// It holds the settings of how the world is drawn, such as the renderScale.
Drawing& PrendiPipelineAsset();

// Silences the platform log, or lets it speak again.
void SetDebugAttivo(bool val);

} // namespace RastelFramework
