/*
 * Follows one finger over one object and turns its motion into events. Start takes the first
 * measures and may raise the press; Update measures again from one pixel position, then raises
 * enter or exit, keep, long press and drag; Distruggi or Cancella ends the finger. A hit test only
 * notes its result, and CheckIsOnObject acts on it once the positions are up to date. Listeners
 * may end the finger in the middle of a pass, so finito_ is asked again between events.
 */
#include "framework/touch/Tocco.h"

#include "framework/touch/Touchable.h"
#include "runtime/draw/Camera.h"
#include "runtime/input/Input.h"
#include "runtime/object/Describe.h"
#include "runtime/physics/Collider.h"
#include "runtime/physics3d/Collider3D.h"
#include "runtime/ui/Pointers.h"

Tocco::Tocco(Touchable& owner, int id, TipoTocco tipo, Vec3 posizioneVirtualePixel)
    : fingerId(id),
      tipoTocco(tipo),
      manager(owner),
      oggetto(owner.object),
      transformOggetto(owner.myTrans) {
    if (tipo == TipoTocco::Virtuale) posizioneVirtuale = posizioneVirtualePixel;
}

// ---- Where it is ----

bool Tocco::IsOverUI() const {
    return tipoTocco != TipoTocco::Virtuale && manager->eventSystem &&
           manager->eventSystem->IsOverInterface(fingerId);
}

void Tocco::SetPosizioneVirtuale(Vec3 posizione, bool usaPosizioneWorld) {
    posizioneVirtuale = usaPosizioneWorld ? manager->telecamera->WorldToScreen(posizione) : posizione;
}

Vec3 Tocco::GetPixelPosition() const {
    if (tipoTocco == TipoTocco::Virtuale) return posizioneVirtuale;
    if (const Touch* touch = input->Find(fingerId)) return touch->point;
    return tipoTocco == TipoTocco::Mouse ? input->PointerPoint() : Vec2();
}

Vec3 Tocco::GetScreenPosition(bool usaPosizionePixelInCache) const {
    const Vec3 screen =
        manager->telecamera->ScreenToViewport(usaPosizionePixelInCache ? posizionePixel : GetPixelPosition());
    // Outside the view the finger rests on its edge: pixel 2000 on a screen 1000 high gives 2,
    // kept as 1.
    return {Clamp01(screen.x), Clamp01(screen.y), screen.z};
}

Vec3 Tocco::GetWorldPosition(bool usaPosizionePixelInCache, bool controllaSeIsOnObject) {
    const Vec3 pixel = usaPosizionePixelInCache ? posizionePixel : GetPixelPosition();
    const Ray ray = manager->telecamera->ScreenRay(pixel.xy());
    const std::optional<Vec3> point = manager->is2dCollider ? Colpisci2D(ray) : Colpisci3D(ray);
    if (controllaSeIsOnObject) SetIsOnObjectInCache(point.has_value());
    // On a miss the old place comes back, so the change in the world is zero and
    // distanzaPercorsaWorld stands still.
    return point.value_or(posizioneWorld);
}

// Both give where the ray meets the object; none where it misses it or meets something else in front of it.
std::optional<Vec3> Tocco::Colpisci2D(const Ray& ray) {
    const float depth = transformOggetto->Position().z;
    // How far along the ray the plane at the object's depth lies: from z -10 with direction z 1 to
    // depth 0 it is 10. A ray parallel to the plane gets -1 and counts as a miss, without a
    // division by zero.
    const float distance = ray.direction.z == 0 ? -1 : (depth - ray.origin.z) / ray.direction.z;
    if (distance < 0 || distance > manager->lunghezzaRaycast) return {};
    const Vec2 point = ray.At(distance).xy();
    // Most objects are not under the finger, and need no look at all others.
    const auto isUnder = [&](const auto& component) {
        return component->Type().Is(TypeOf<Collider>()) && static_cast<Collider&>(*component).Contains(point);
    };
    if (std::ranges::none_of(oggetto->Components(), isUnder)) return {};
    const Found<Collider*> hits = physics->Under(ray.origin, ray.direction, manager->layerMask);
    if (hits.empty() || &hits[0]->object != &*oggetto) return {};
    hits2D[0] = {.collider = hits[0], .point = point, .distance = distance};
    return Vec3(point, depth);
}

// The interface hides 3D objects, but not 2D ones.
std::optional<Vec3> Tocco::Colpisci3D(const Ray& ray) {
    if (!manager->canPassThroughUI && IsOverUI()) return {};
    const RayHit3D hit =
        physics3D->Ray(ray.origin, ray.direction, manager->lunghezzaRaycast, manager->layerMask);
    if (!hit || &hit.collider->object != &*oggetto) return {};
    informazioniRaycast = hit;
    return hit.point;
}

void Tocco::SetIsOnObject(bool valore) {
    // The event goes out before isOnObject changes, so a listener still reads the old value. A
    // quiet landing skips onEnter but sets isOnObject all the same, which Start needs for the
    // press.
    if (valore && !isOnObject && (inizializziato || !manager->onPressNonChiamaOnEnter)) OnEnter();
    if (!valore && isOnObject) OnExit();
    isOnObject = valore;
}

// ---- Its life ----

void Tocco::Start() {
    tempoInizioTocco = TheWorld().clock.unscaledNow;
    posizioneInizialePixel = posizionePixel = GetPixelPosition();
    posizioneInizialeWorld = posizioneWorld = GetWorldPosition(true, true);
    posizioneInizialeScreen = posizioneScreen = GetScreenPosition(true);
    const Vec3 place = transformOggetto->Position();
    offsetToccoInizialeWorld = place - posizioneWorld;
    offsetToccoInizialeScreen =
        Vec3(manager->telecamera->WorldToViewport(place).xy(), place.z) - posizioneScreen;
    CheckIsOnObject();
    // A listener of onEnter may already have ended the finger or switched the Touchable off; then
    // no press follows.
    if (isOnObject && !finito_ && manager->IsActive()) {
        // Set before the event, so that a listener which lifts the finger at once still gets its
        // release from Distruggi.
        oggettoPremuto = true;
        OnPress();
    }
    inizializziato = true;
}

static void MoveOn(Vec3 now, Vec3& position, Vec3& delta, Vec3& deltaBefore, Vec3& smooth, float& way) {
    // The old change moves to deltaBefore as the new one replaces it. Positions 0, 3, 4 give
    // changes 3 and 1, a smooth value of 2 and a way of 4.
    deltaBefore = std::exchange(delta, now - position);
    position = now;
    smooth = (delta + deltaBefore) / 2;
    way += delta.Length();
}

void Tocco::Update(float tempo) {
    const Touchable& area = *manager;
    posizionePixel = GetPixelPosition();
    MoveOn(GetWorldPosition(true, true), posizioneWorld, deltaPosizioneWorld,
           deltaPosizioneWorldFramePrecedente, deltaPosizioneWorldSmooth, distanzaPercorsaWorld);
    MoveOn(GetScreenPosition(true), posizioneScreen, deltaPosizioneScreen,
           deltaPosizioneScreenFramePrecedente, deltaPosizioneScreenSmooth, distanzaPercorsaScreen);
    CheckIsOnObject();
    tempoTocco += tempo;
    if (!finito_) OnKeep();
    if (!oggettoPremuto || finito_) return;

    // A drag rules out a later long press, but a long press does not rule out a later drag.
    if (!hasLongPressed && !hasDragged && tempoTocco >= area.sogliaTempoLongPress) {
        OnLongPress();
        hasLongPressed = true;
    }
    // Measured straight from the start and not along the way: back within the threshold, even a
    // finger that is dragging raises no onDrag.
    if (finito_ || deltaPosizioneScreen == Vec3() ||
        Distance(posizioneInizialeScreen, posizioneScreen) <= area.sogliaDistanzaDrag)
        return;
    if (!hasDragged) {
        OnBeginDrag();
        hasDragged = true;
    }
    if (!finito_) OnDrag();
}

void Tocco::Distruggi() {
    tempoFineTocco = TheWorld().clock.unscaledNow;
    if (oggettoPremuto) Rilascia();
    isDistrutto = true;
}

void Tocco::Rilascia() {
    Touchable& area = *manager;
    // The speed is the mean over the whole touch: 0.05 of the view in 0.1 seconds is 0.5 per
    // second. Resting before a quick stroke therefore lowers it.
    if (tempoTocco < area.sogliaTempoSwipe && distanzaPercorsaScreen > area.sogliaDistanzaSwipe &&
        VelocitaMediaScreen() > area.sogliaVelocitaSwipe) {
        direzioneSwipeScreen = posizioneScreen - posizioneInizialeScreen;
        direzioneSwipeWorld = posizioneWorld - posizioneInizialeWorld;
        OnSwipe();
    }
    OnRelease();
    if (hasDragged || tempoTocco >= area.sogliaTempoTap) return;

    if (CheckDoubleTap()) {
        // The waiting tap is used up, so a third tap starts a new count instead of making another
        // double tap.
        area.DistruggiIstanzaTap(GetIstanzaTap().get());
        return OnDoubleTap();
    }
    OnTap();
    // Switched off by a listener, it could not grow older and would still wait when the object comes back.
    if ((area.AspettaDoubleTap() || area.debug_log) && area.IsActive())
        area.CreaIstanzaTap(area.NuovaIstanzaTap(posizioneScreen.xy()));
}

void Tocco::Cancella() {
    tempoFineTocco = TheWorld().clock.unscaledNow;
    isCancellato = true;
    OnCancel();
}

// ---- Events ----

void Tocco::OnEnter() {
    if (manager->onEnterContaComePremuto) oggettoPremuto = true;
    Chiama(FingerEvent::Enter, "onEnter");
}

void Tocco::Chiama(FingerEvent evento, std::string_view nome) {
    // While one finger holds the Touchable, the others go on measuring but are not heard: with 4
    // holding, 5 is dropped. With no holder the id is compared with itself and passes.
    if (manager->fingerCheTiene_.value_or(fingerId) != fingerId) return;
    if (manager->debug_log) manager->DebugPrint(std::to_string(fingerId) + " " + std::string(nome));
    manager->Chiama(evento, self_.lock(), nome);
}

// ---- Double taps ----

IstanzaTapRef Tocco::GetIstanzaTap() const {
    for (const IstanzaTapRef& tap : manager->listaIstanzeTap)
        if (Distance(tap->posizioneScreen, posizioneScreen.xy()) < manager->sogliaDistanzaDoubleTap)
            return tap;
    return nullptr;
}

IstanzaTap::IstanzaTap(Touchable& scriptTouchable, Vec2 posizione)
    : scriptManager(scriptTouchable),
      posizioneScreen(posizione) {}

void IstanzaTap::Update() {
    tempoVita += scriptManager->deltaTime;
    if (tempoVita > scriptManager->sogliaTempoDoubleTap) scriptManager->DistruggiIstanzaTap(this);
}
