// The scene graph: a tree of objects, each with a pose (its transform) and components.
#pragma once

#include "runtime/math/Matrix.h"
#include "runtime/object/Ref.h"

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

class Component;
class ComponentType;
class Object;

// What DESCRIBE fills in (Describe.h).
ComponentType& NewComponentType(std::string_view name);
template <class T> ComponentType& MutableTypeOf() {
    static ComponentType& type = NewComponentType(TypeName<T>());
    return type;
}
template <class T> const ComponentType& TypeOf() { return MutableTypeOf<T>(); }

// Walks the children while callbacks change them: one taken away is not visited again, none after it is left
// out, and one added behind the others is visited too. When they only change places, each place is looked at
// once.
class ChildWalk {
public:
    struct End {};
    class Iterator {
    public:
        Iterator(const Object& parent) : parent_(parent) { Look(); }
        Object& operator*() const { return *current_; }
        Iterator& operator++();
        bool operator==(End) const { return !current_; }

    private:
        void Look();

        const Object& parent_;
        std::size_t index_ = 0, count_ = 0;
        Object* current_ = nullptr;
    };

    explicit ChildWalk(const Object& parent) : parent_(parent) {}
    Iterator begin() const { return parent_; }
    End end() const { return {}; }

private:
    const Object& parent_;
};

enum class Keep { WorldPose, LocalPose };
// Whether a look-up also finds what is switched off.
enum class Include { ActiveOnly, Inactive };

class Object final : public Referable {
public:
    // An object of its own in the running world.
    static Object& Create(std::string name, Object* parent = nullptr);
    ~Object() override;

    std::string name, tag;

    // ---- Tree ----
    Maybe<Object> Parent() const;
    Object& Root();
    bool IsBelow(const Object& ancestor) const;
    void SetParent(Object* parent, Keep keep = Keep::WorldPose);
    int ChildCount() const { return int(children_.size()); }
    Object& Child(int index) const { return *children_.at(index); }
    ChildWalk Children() const { return ChildWalk(*this); }
    // The place among the siblings, which is also the order in which the interface draws them.
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    // The object at a path of names below this one, "Board/Cell3", switched off or not. "#3" is the fourth
    // child.
    Maybe<Object> Find(std::string_view path) const;
    // "Main/Board/Cell3"
    std::string Path() const;

    // ---- Activity ----
    // Its own flag, and whether it and all above it are switched on.
    bool IsActiveSelf() const { return activeSelf_; }
    bool IsActive() const { return activeInTree_; }
    void SetActive(bool active);

    // At the end of the frame, also after a delay in scaled seconds. References to it, to what is below it
    // and to their components say "none" from the call (or the end of the delay) on; twice does no harm.
    void Destroy(float delay = 0);
    void DestroyNow();

    // ---- Components ----
    template <class T> T& Add() { return static_cast<T&>(Add(TypeOf<T>())); }
    Component& Add(const ComponentType& type);
    std::span<const std::unique_ptr<Component>> Components() const { return components_; }

    // The first component that is a T, or none. T may be any base, also one that is no component.
    template <class T> Maybe<T> Get() const;
    template <class T> T& GetOrAdd() {
        T* found = Get<T>();
        return found ? *found : Add<T>();
    }
    template <class T> Maybe<T> GetInParents(Include include = Include::ActiveOnly) const;
    // Depth first, this object included.
    template <class T> Maybe<T> GetInChildren(Include include = Include::ActiveOnly) const;
    template <class T> std::vector<T*> AllInChildren(Include include = Include::ActiveOnly) const;
    // Calls for each object below and this one, parents first.
    template <class F> void EachInTree(F&& visit) {
        visit(*this);
        for (Object& child : Children()) child.EachInTree(visit);
    }

    // ---- Copies ----
    // Instantiates: copies this object with all below it. References inside the tree point into the copy.
    // Without a parent the copy stands beside nothing, at the root of the world.
    Object& Copy(Object* parent = nullptr);
    // In place before its first callbacks. But an Element that doesn't rest in the middle of its parent may
    // land elsewhere: copy that first, and place it then.
    Object& Copy(Object* parent, Vec3 position, Quat rotation = {});

    // ---- Pose ----
    Vec3 LocalPosition() const { return position_; }
    Quat LocalRotation() const { return rotation_; }
    Vec3 LocalScale() const { return scale_; }
    Vec3 LocalEuler() const { return rotation_.Euler(); }
    void SetLocalPosition(Vec3 position);
    void SetLocalRotation(Quat rotation);
    void SetLocalEuler(Vec3 degrees) { SetLocalRotation(Quat::FromEuler(degrees)); }
    void SetLocalScale(Vec3 scale);
    void SetLocalScale(float scale) { SetLocalScale({scale, scale, scale}); }

    Vec3 Position() const { return ToWorld().origin; }
    Quat Rotation() const;
    Vec3 Euler() const { return Rotation().Euler(); }
    Vec3 WorldScale() const;
    void SetPosition(Vec3 position);
    void SetRotation(Quat rotation);
    void SetEuler(Vec3 degrees) { SetRotation(Quat::FromEuler(degrees)); }

    const Affine& ToWorld() const {
        if (moved_) UpdateWorldPose();
        return world_;
    }
    Vec3 PointToWorld(Vec3 point) const { return ToWorld().Point(point); }
    Vec3 PointToLocal(Vec3 point) const { return ToWorld().Inverse().Point(point); }
    Vec3 Right() const { return Rotation() * Vec3(1, 0, 0); }
    Vec3 Up() const { return Rotation() * Vec3(0, 1, 0); }
    Vec3 Forward() const { return Rotation() * Vec3(0, 0, 1); }
    // Grows whenever the world pose may have changed since ToWorld was last asked.
    unsigned PoseVersion() const { return poseVersion_; }

    // Decides what it collides with and which cameras see it (Layers.h).
    int Layer() const { return layer_; }
    void SetLayer(int layer) { layer_ = layer; }

private:
    friend class World;
    friend class ObjectTree;
    friend class Component;
    friend class ChildWalk::Iterator;
    friend struct TreeCopy;

    explicit Object(std::string name);

    void UpdateWorldPose() const;
    void MarkMoved();

    Object* parent_ = nullptr;
    std::vector<std::unique_ptr<Object>> children_;
    std::vector<std::unique_ptr<Component>> components_;
    Object* twin_ = nullptr; // only while a tree is copied

    Vec3 position_, scale_ = {1, 1, 1};
    Quat rotation_;
    mutable Affine world_;
    mutable Quat worldRotation_;
    mutable bool moved_ = true;
    unsigned poseVersion_ = 1;

    int layer_ = 0;
    bool activeSelf_ = true;
    bool activeInTree_ = false;
    bool isLive_ = false; // part of the world, not of a template
    bool isWorldRoot_ = false;
};

// A Component as a T, or none. Nothing derives from a final class, so that its type alone tells, which takes
// a tenth of the time: for what is looked up all over the tree in every frame.
template <class T, class C> T* As(C& component) {
    if constexpr (std::is_final_v<T>)
        return &component.Type() == &TypeOf<T>() ? static_cast<T*>(&component) : nullptr;
    else
        return dynamic_cast<T*>(&component);
}

template <class T> Maybe<T> Object::Get() const {
    for (const auto& component : components_)
        if (T* found = As<T>(*component)) return found;
    return nullptr;
}

template <class T> Maybe<T> Object::GetInParents(Include include) const {
    for (const Object* object = this; object; object = object->parent_)
        if (object->activeInTree_ || include == Include::Inactive)
            if (T* found = object->Get<T>()) return found;
    return nullptr;
}

template <class T> Maybe<T> Object::GetInChildren(Include include) const {
    if (!activeSelf_ && include == Include::ActiveOnly) return nullptr;
    if (T* found = Get<T>()) return found;
    for (const auto& child : children_)
        if (T* found = child->GetInChildren<T>(include)) return found;
    return nullptr;
}

template <class T> std::vector<T*> Object::AllInChildren(Include include) const {
    std::vector<T*> all;
    const auto gather = [&](const Object& object, auto& self) -> void {
        if (!object.activeSelf_ && include == Include::ActiveOnly) return;
        for (const auto& component : object.components_)
            if (T* found = As<T>(*component)) all.push_back(found);
        for (const auto& child : object.children_) self(*child, self);
    };
    gather(*this, gather);
    return all;
}
