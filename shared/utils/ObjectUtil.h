// Looking after objects and how they fade.
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/Routine.h"

class Graphic;
class SpriteRenderer;

namespace Ostrevan::Shared::Utils {

struct ObjectUtil {
    // Fainter than this, an object shows no particles any more.
    static constexpr float PARTICLE_SYSTEM_ALPHA_CAP = 0.8f;

    // "Main/Board/Cell3"; "[null]" for no object, "null" for no component.
    static std::string GetPath(const Object* object);
    static std::string GetPath(const Component* component);

    static ChildWalk GetChildren(const Object& object) { return object.Children(); }
    // The first T of this object and of each one below, also of inactive ones; parents come first.
    template <class T>
    static std::vector<T*>& GetComponentsInChildren(Object& object, std::vector<T*>& list) {
        object.EachInTree([&](Object& each) {
            if (T* found = each.Get<T>()) list.push_back(found);
        });
        return list;
    }
    template <class T> static std::vector<T*> GetComponentsInChildren(Object& object) {
        std::vector<T*> list;
        return GetComponentsInChildren(object, list);
    }
    // The object has no children any more when this returns.
    static void DeleteAllChildren(Object& object);

    // None is passed over. A graphic keeps its colour: this is its `rendererAlpha`.
    static void SetAlpha(Graphic* graphic, float alpha);
    static void SetAlpha(SpriteRenderer* sprite, float alpha);
    // Fades a whole object: its group of interface elements, all sprites on it and below, and the particles.
    static void SetAlpha(Object& object, float alpha);
    // In scaled time; the latest fade of a graphic wins.
    static void CrossFadeAlpha(Graphic& graphic, float from, float to, float duration);
    // In unscaled time; for the caller to run.
    static Routine CrossFadeAlphaCo(Object& object, float from, float to, float duration);

    // Of an object's particles in seconds; 1 without any.
    static float GetTemplateDuration(const Object& object);
    // Shows a copy of an effect for as long as it lasts.
    static Object* PlayTemplate(Object* effect, Object* parent);

    // Lifts a popup with all that is drawn in it, so that its canvas gets this order. Gives the highest order
    // that came of it; -1 where there is nothing to lift.
    static int UpdateLayerOrder(Object& popup, int topmostLayerOrder);

    static void ActivateIfElse(bool active, Object& ifActive, Object& otherwise) {
        ifActive.SetActive(active);
        otherwise.SetActive(!active);
    }
};

} // namespace Ostrevan::Shared::Utils
