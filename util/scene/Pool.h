// An object pool: what is returned is switched off and handed out again, the last one first.
//
//   std::optional<Pool<Spark>> sparks;                  sparks.emplace(*this, sparkTemplate);
//   sparks->Instantiate(where, 2);                      returns by itself after two scaled seconds
#pragma once

#include "util/checks/Enforce.h"
#include "util/scene/SceneExtensions.h"

namespace Ostrevan::HalvexShared {

// Referable, so that a delayed return can tell when its pool is gone.
template <class T> class Pool : public Referable {
public:
    using Reuse = const Callback<void(T&)>&;

    // Delayed returns are coroutines of `parent`.
    // A flag is a bool and nothing else, or a pointer to the parent would count as one.
    Pool(Component& parent, Ref<T> templateObject, std::same_as<bool> auto... trackAllAndActive)
        : Pool(parent, templateObject, parent.object, trackAllAndActive...) {}
    Pool(Component& parent, Ref<T> templateObject, Ref<Object> parentTransform, bool trackAllObjects = false,
         bool trackActiveObjects = false)
        : owner_(parent),
          parentTransform_(parentTransform),
          templateObject_(templateObject),
          trackAllObjects_(trackAllObjects),
          trackActiveObjects_(trackActiveObjects) {}

    bool TrackActiveObjects() const { return trackActiveObjects_; }

    T& Instantiate(float autoDestroyAfter = -1, Reuse doIfReusing = {}, Object* parent = nullptr) {
        T* t = TakeFree();
        if (!t) return HandOut(Adopt(Template().Copy(Or(parent))), autoDestroyAfter);
        t->object.SetActive(true);
        doIfReusing(*t);
        if (parent) t->object.SetParent(parent);
        return HandOut(*t, autoDestroyAfter);
    }

    // A new object keeps the template's rotation, and is moved after its first callbacks.
    T& Instantiate2(Vec3 pos, float autoDestroyAfter = -1, Reuse doIfReusing = {}, Object* parent = nullptr,
                    bool useLocalPos = false, bool setActiveLater = true) {
        T* t = TakeFreeTo(pos, doIfReusing, parent, useLocalPos, setActiveLater);
        if (!t) {
            t = &Adopt(Template().Copy(Or(parent)));
            Place(t->object, pos, useLocalPos);
        }
        return HandOut(*t, autoDestroyAfter);
    }

    // A new object is unrotated, and in place before its first callbacks. An Element may land elsewhere
    // (Object::Copy); Instantiate2 puts that in its place.
    T& Instantiate(Vec3 pos, float autoDestroyAfter = -1, Reuse doIfReusing = {}, Object* parent = nullptr,
                   bool useLocalPos = false, bool setActiveLater = false) {
        T* t = TakeFreeTo(pos, doIfReusing, parent, useLocalPos, setActiveLater);
        if (!t) {
            Object* above = Or(parent);
            t = &Adopt(Template().Copy(above, useLocalPos && above ? above->PointToWorld(pos) : pos));
        }
        return HandOut(*t, autoDestroyAfter);
    }

    // A reused object stays under the parent that it has.
    T& Instantiate(Vec3 pos, Quat rotation, float autoDestroyAfter = -1, Reuse doIfReusing = {},
                   Object* parent = nullptr) {
        T* t = TakeFree();
        if (!t) return HandOut(Adopt(Template().Copy(Or(parent), pos, rotation)), autoDestroyAfter);
        t->object.SetActive(true);
        t->object.SetPosition(pos);
        t->object.SetRotation(rotation);
        doIfReusing(*t);
        return HandOut(*t, autoDestroyAfter);
    }

    // Each object is returned once.
    void Destroy(T& t) {
        Hide(t);
        freeObjects_.push_back(t);
    }
    void Destroy(T& t, float delay) {
        ComponentExtensions::DoAfterDelay(*owner_, delay, [pool = Ref<Pool>(this), t = Ref<T>(t)] {
            if (pool && t) pool->Destroy(*t);
        });
    }
    void DestroyAndReturnAfterDelay(T& t, float delay) {
        Hide(t);
        ComponentExtensions::DoAfterDelay(*owner_, delay, [pool = Ref<Pool>(this), t = Ref<T>(t)] {
            if (pool) pool->freeObjects_.push_back(t);
        });
    }

    // Destroys the free ones, and forgets those that are out.
    void TrulyDestroyAll() {
        for (Ref<T> t : freeObjects_)
            if (t) t->object.Destroy();
        freeObjects_.clear();
        allObjects_.clear();
        activeObjects_.clear();
    }

    // Those that are out no longer count as active; a delayed return still brings one back.
    void ForgetActive() { activeObjects_.clear(); }

    // As they are when it is walked, which may return them. Needs one of the two kinds of tracking.
    Lazy<Ref<T>> AllActive() const {
        if (!trackActiveObjects_ && !Enforce::True(trackAllObjects_)) return {};
        using List = std::vector<Ref<T>>;
        return Lazy<Ref<T>>([this, found = std::optional<List>(), i = 0u]() mutable -> std::optional<Ref<T>> {
            if (!found) found = trackActiveObjects_ ? activeObjects_ : allObjects_;
            while (i < found->size())
                if (const Ref<T> t = (*found)[i++]; t && IsActive(t)) return t;
            return std::nullopt;
        });
    }

private:
    bool IsActive(const Ref<T>& t) const {
        return trackActiveObjects_ ? std::ranges::count(activeObjects_, t) > 0
                                   : std::ranges::count(freeObjects_, t) == 0;
    }
    Object& Template() const { return templateObject_->object; }
    Object* Or(Object* parent) const { return parent ? parent : parentTransform_.Get(); }
    static void Place(Object& object, Vec3 pos, bool isLocal) {
        isLocal ? object.SetLocalPosition(pos) : object.SetPosition(pos);
    }

    // None also where the last one was destroyed from outside.
    T* TakeFree() {
        if (freeObjects_.empty()) return nullptr;
        const Ref<T> t = freeObjects_.back();
        freeObjects_.pop_back();
        return t.Get();
    }
    T* TakeFreeTo(Vec3 pos, Reuse doIfReusing, Object* parent, bool useLocalPos, bool setActiveLater) {
        T* t = TakeFree();
        if (!t) return nullptr;
        if (!setActiveLater) t->object.SetActive(true);
        if (parent) t->object.SetParent(parent);
        Place(t->object, pos, useLocalPos);
        if (setActiveLater) t->object.SetActive(true);
        doIfReusing(*t);
        return t;
    }
    T& Adopt(Object& clone) {
        T& t = *clone.Get<T>();
        if (trackAllObjects_) allObjects_.push_back(t);
        return t;
    }
    T& HandOut(T& t, float autoDestroyAfter) {
        if (trackActiveObjects_) activeObjects_.push_back(t);
        if (autoDestroyAfter > -1) {
            Enforce::GreaterThan(autoDestroyAfter, 0, {}, Caller("Instantiate"));
            Destroy(t, autoDestroyAfter);
        }
        return t;
    }
    void Hide(T& t) {
        t.object.SetActive(false);
        std::erase(activeObjects_, Ref<T>(t));
    }

    Ref<Component> owner_;
    Ref<Object> parentTransform_;
    Ref<T> templateObject_;
    bool trackAllObjects_, trackActiveObjects_;
    // Lists throughout: a set ordered by address would make runs differ.
    std::vector<Ref<T>> freeObjects_, allObjects_, activeObjects_;
};

} // namespace Ostrevan::HalvexShared
