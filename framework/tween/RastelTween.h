// Moves things over time. Every operation makes a tween of an object, which ends with that object and
// runs whether it is switched on or not; Tween.h shows what can be said about it.
//
//   RastelTween::MuoviY(object, 3, 0.4f);
//   RastelTween::DelayedCall(object, {this, &Board::NextTurn}, 1.5f);
//   RastelTween::Valore(object, 0.0f, 100.0f, 2)->SetOnUpdate([this](float points) { Show(points); });
//
// Times are seconds, angles degrees.
#pragma once

#include "framework/SingletonIstanziabile.h"
#include "framework/tween/Tween.h"

class Camera;

class RastelTween : public SingletonIstanziabile<RastelTween> {
public:
    using TipoTween = Tween::TipoTween;

    // ---- Calls and values ----
    static TweenRef DelayedCall(Ref<Object> oggetto, Callback<void()> metodoDaInvocare, float delay);
    static TweenRef Valore(Ref<Object> oggetto, float da, float a, float tempo);
    static TweenRef Valore(Ref<Object> oggetto, Vec3 da, Vec3 a, float tempo);
    static TweenRef Valore(Ref<Object> oggetto, Vec2 da, Vec2 a, float tempo);

    // ---- Colour, alpha, volume ----
    // The value goes to SetOnUpdate only.
    static TweenRef Colore(Ref<Object> oggetto, Color da, Color a, float tempo);
    // Of one interface graphic, sprite, text or renderer.
    static TweenRef Colore(ElementoGrafico elemento, Color colore, float tempo);
    static TweenRef Colore(Ref<Object> oggetto, std::shared_ptr<Material> material, Color colore,
                           float tempo);
    // Of what draws the object (a canvas group does not count); where nothing does, of all below it.
    static TweenRef Colore(Ref<Object> oggetto, Color colore, float tempo);
    // A canvas group too. The name is that of a renderer's colour.
    static TweenRef Alpha(ElementoGrafico elemento, float alfa, float tempo,
                          std::string nomeProprietaColore = {});
    static TweenRef Alpha(Ref<Object> oggetto, std::shared_ptr<Material> material, float alfa, float tempo);
    static TweenRef Alpha(Ref<Object> oggetto, float alfa, float tempo);
    static TweenRef Audio(SoundSource& sorgente, float volume, float tempo);

    // ---- Scale ----
    static TweenRef Scala(Ref<Object> oggetto, float scala, float tempo);
    static TweenRef Scala(Ref<Object> oggetto, Vec3 scala, float tempo);
    static TweenRef ScalaX(Ref<Object> oggetto, float x, float tempo);
    static TweenRef ScalaY(Ref<Object> oggetto, float y, float tempo);
    static TweenRef ScalaZ(Ref<Object> oggetto, float z, float tempo);
    // From a scale to a peak and back. Ends the object's other punches.
    static TweenRef Punch(Ref<Object> oggetto, float scalaDaRaggiungere, float scalaIniziale, float tempo,
                          const Curve& curva = CurvaAnimazione::Pulse());
    // The same from the scale that it has, to that many times it.
    static TweenRef Punch(Ref<Object> oggetto, Vec3 fattore, float tempo,
                          const Curve& curva = CurvaAnimazione::Pulse());

    // ---- Place: in the world, unless SetLocalCoordinate ----
    static TweenRef Muovi(Ref<Object> oggetto, Vec3 posizione, float tempo);
    static TweenRef Muovi(Ref<Object> oggetto, const CurvaBezier& percorso, float tempo);
    static TweenRef MuoviX(Ref<Object> oggetto, float x, float tempo);
    static TweenRef MuoviY(Ref<Object> oggetto, float y, float tempo);
    static TweenRef MuoviZ(Ref<Object> oggetto, float z, float tempo);
    // Away by this much and back.
    static TweenRef Salta(Ref<Object> oggetto, Vec3 salto, float tempo,
                          const Curve& curva = CurvaAnimazione::Pulse());
    // Trembles about its local position, which it has again at the end. Ends the object's other moves.
    static void Shake(Ref<Object> oggetto, float tempoVibrazioneTotale, float magnitudine,
                      std::optional<Vec3> posizioneLocaleIniziale = {}, Vec3 modificatoreAssi = {1, 1, 1});
    // The curve leads from the first to the last tremble.
    static void Shake(Ref<Object> oggetto, int numeroVibrazioni, float tempoPerVibrazione, float magnitudine,
                      const Curve& curva = CurvaAnimazione::LineareInversa(),
                      std::optional<Vec3> posizioneLocaleIniziale = {}, Vec3 modificatoreAssi = {1, 1, 1});

    // ---- Rotation: local by angles, in the world by quaternion unless SetLocalCoordinate ----
    static TweenRef Ruota(Ref<Object> oggetto, Vec3 angoli, float tempo);
    static TweenRef Ruota(Ref<Object> oggetto, Quat rotazione, float tempo);
    static TweenRef RuotaX(Ref<Object> oggetto, float angolo, float tempo);
    static TweenRef RuotaY(Ref<Object> oggetto, float angolo, float tempo);
    static TweenRef RuotaZ(Ref<Object> oggetto, float angolo, float tempo);

    // Jerks a camera's field of view. No camera means the main one; 0 its own field of view, and 5 more.
    static void CameraHitPOV(Ref<Camera> camera, float fovIniziale, float fovFinale, int numeroVibrazioni,
                             float tempoPerVibrazione,
                             const Curve& curva = CurvaAnimazione::LineareInversa());

    // ---- Queries ----
    static bool IsTweening(Ref<Object> oggetto);
    static bool IsTweening(Ref<Object> oggetto, TipoTween tipo, const TweenRef& tweenDaEscludere = {});
    static bool IsTweening(const TweenRef& tween);
    std::vector<TweenRef> TweenSuOggetto(Ref<Object> oggetto) const;

    // ---- Pausing and ending ----
    static void Pausa(Ref<Object> oggetto);
    static void Pausa(const TweenRef& tween);
    static void Riprendi(Ref<Object> oggetto);
    static void Riprendi(const TweenRef& tween);
    // Tells its SetOnCancel.
    static void Cancella(const TweenRef& tween);
    // All of an object, also those that are not to be cancelled; SetOnCancel is not told.
    static void Cancella(Ref<Object> oggetto);
    static void Cancella(Ref<Object> oggetto, TipoTween tipo);
    static void CancellaTranne(Ref<Object> oggetto, const TweenRef& tweenDaTenere, TipoTween tipo);
    // All there are, but for those that are not to be cancelled; tells their SetOnCancel.
    static void CancellaTutti();
    static void CancellaTutti(TipoTween tipo);
    // Those that were kept after their end.
    static void CancellaTweenCompletati();

    // ---- The list ----
    // A registered tween with nothing set but these.
    static TweenRef New(Ref<Object> oggetto, TipoTween tipo, float tempo);
    // A tween is in the list at most once. One that leaves it loses its callbacks.
    void AggiungiTween(TweenRef tween);
    void RimuoviTween(Tween& tween);

    // Builds the shared easing presets, unless they exist already.
    static void CreaCurveAnimazioneCache() { CurvaAnimazione::Smooth(); }
    // RastelTween::Instance().Crea() brings the engine to life early.
    void Crea() {}

    int tweenGenerati = 0, tweenAttivi = 0;
    // Seconds of the current frame, scaled time and unscaled time, and of a physics step.
    float deltaTime = 0, unscaledDeltaTime = 0, fixedDeltaTime = 0;

    void OnCreated() override;
    void OnPhysicsStep() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    friend class Tween;

    static TweenRef MuoviAsse(Ref<Object> oggetto, bool Tween::* asse, float coordinata, float tempo);
    void UpdateAll(bool inPhysicsStep);
    // Visits the newest first. Visitors may end tweens and begin others; those are not visited.
    template <class F> static void EachFromLast(F&& visit);
    template <class F> static void EachOf(const Ref<Object>& oggetto, F&& visit);
    void CloseGaps();

    // In the order in which they began. While it is walked, ended ones leave a gap.
    std::vector<TweenRef> listaTween;
    int walks_ = 0;
    bool hasGaps_ = false;
};
