/*
 * Places objects in the tree, finds them there, switches them on and off and works out their
 * poses. Ownership and component callbacks are left to ObjectTree; the methods here check the
 * request, set the object's own state and then call it. World poses are cached: a setter changes
 * the local value and marks the object and all below it as moved, and the next ToWorld computes
 * them again from the parent down. Destroy only queues an object with the world, while DestroyNow
 * buries it at once.
 */
#include "runtime/object/Object.h"

#include "runtime/object/Describe.h"
#include "runtime/object/ObjectTree.h"
#include "runtime/object/Pose.h"
#include "runtime/object/World.h"

Object::Object(std::string name) : name(std::move(name)) {}
Object::~Object() = default;

Object& Object::Create(std::string name, Object* parent) {
    return ObjectTree::BringToLife(parent ? *parent : TheWorld().Root(), ObjectTree::Make(std::move(name)));
}

// ---- Tree ----

void ChildWalk::Iterator::Look() {
    // The count is kept so that operator++ can tell whether the list has changed during the visit.
    count_ = parent_.children_.size();
    current_ = index_ < count_ ? parent_.children_[index_].get() : nullptr;
}

// With children A, B, C and the walk at B, taking A away changes the count; B is then found at 0
// and the walk goes on at 1, which is C. With an unchanged count it simply goes to the next index,
// so swapped places cannot send it back. The current child is read even after its removal, so it
// must still exist then.
ChildWalk::Iterator& ChildWalk::Iterator::operator++() {
    // If the current child has been taken away, the next one has moved up to its place.
    if (current_->parent_ == &parent_)
        index_ = parent_.children_.size() == count_ ? index_ + 1 : std::size_t(current_->SiblingIndex()) + 1;
    Look();
    return *this;
}

// The world's root is hidden: an object directly below it says it has no parent, though parent_ is
// set.
Maybe<Object> Object::Parent() const { return parent_ && !parent_->isWorldRoot_ ? parent_ : nullptr; }

Object& Object::Root() {
    Object* top = this;
    while (Object* parent = top->Parent()) top = parent;
    return *top;
}

// Follows parent_ itself, so the world's root counts as an ancestor too. An object is not below
// itself.
bool Object::IsBelow(const Object& ancestor) const {
    for (const Object* object = parent_; object; object = object->parent_)
        if (object == &ancestor) return true;
    return false;
}

// Top down, as each pose rests on those above it.
static void ShowTruePoses(Object* object) {
    if (!object) return;
    ShowTruePoses(object->Parent());
    if (auto pose = object->Get<InterpolatedPose>()) pose->ShowTruePose(true);
}

void Object::SetParent(Object* parent, Keep keep) {
    Object& next = parent ? *parent : TheWorld().Root();
    // Objects of a template are not moved by this, and the same parent again changes nothing, not
    // even the place among the siblings.
    if (!isLive_ || &next == parent_) return;
    if (!next.isLive_) return Destroy(); // it goes where its parent has gone
    if (&next == this || next.IsBelow(*this))
        throw std::logic_error("An object cannot stand below itself: " + name);
    if (auto pose = Get<InterpolatedPose>()) {
        ShowTruePoses(Parent());
        pose->ShowTruePose(false);
        ShowTruePoses(parent);
    }
    // Read while the old parent is still attached, as the world pose is derived from it, and after
    // the calls above have set which pose is shown.
    const Vec3 position = Position(), scale = WorldScale();
    const Quat rotation = Rotation();

    ObjectTree::Attach(next, ObjectTree::Detach(*this));
    if (keep == Keep::WorldPose) {
        SetPosition(position);
        SetRotation(rotation);
        // Measured with the new parent and the old local scale, then corrected by the ratio. An
        // own scale of 2 that was 2 in the world becomes 8 below a parent of scale 4, so it is set
        // to 2 * 2 / 8 = 0.5.
        const Vec3 now = WorldScale();
        // Below a parent that is squeezed to nothing it keeps its own, or it would be huge when that grows.
        const auto fitted = [](float own, float wanted, float is) {
            return std::abs(is) < 1e-5f ? own : own * wanted / is;
        };
        SetLocalScale({fitted(scale_.x, scale.x, now.x), fitted(scale_.y, scale.y, now.y),
                       fitted(scale_.z, scale.z, now.z)});
    }
    // Callbacks run only if the move changes whether the object is active; between two active
    // parents there are none.
    if (activeInTree_ && !next.activeInTree_)
        ObjectTree::Deactivate(*this);
    else if (!activeInTree_ && next.activeInTree_ && activeSelf_)
        ObjectTree::Activate(*this);
}

int Object::SiblingIndex() const {
    if (!parent_) return 0;
    for (std::size_t i = 0; i < parent_->children_.size(); ++i)
        if (parent_->children_[i].get() == this) return int(i);
    return 0;
}

void Object::SetSiblingIndex(int index) {
    if (!parent_) return;
    auto& siblings = parent_->children_;
    // An index out of range means the first or the last place.
    const int from = SiblingIndex(), to = std::clamp(index, 0, int(siblings.size()) - 1);
    // Only the siblings between the two places shift, each by one. In A B C D, moving A to 2 gives
    // B C A D, and moving D to 1 gives A D B C.
    const auto first = siblings.begin();
    if (from < to)
        std::rotate(first + from, first + from + 1, first + to + 1);
    else
        std::rotate(first + to, first + from, first + from + 1);
}

Maybe<Object> Object::Find(std::string_view path) const {
    const std::size_t end = path.find('/');
    const std::string_view first = path.substr(0, end);
    if (first.starts_with('#')) {
        // Text without digits counts as 0, and a negative number becomes a huge index, which the
        // next line turns into "none".
        const std::size_t index = std::size_t(std::atoi(std::string(first.substr(1)).c_str()));
        if (index >= children_.size()) return nullptr;
        if (end == std::string_view::npos) return children_[index].get();
        return children_[index]->Find(path.substr(end + 1));
    }
    for (const auto& child : children_) {
        if (child->name != first) continue;
        if (end == std::string_view::npos) return child.get();
        // Several children may share a name, so a branch without the rest of the path does not end
        // the search.
        if (Object* found = child->Find(path.substr(end + 1))) return found;
    }
    return nullptr;
}

std::string Object::Path() const {
    const Object* parent = Parent();
    return parent ? parent->Path() + "/" + name : name;
}

// ---- Activity ----

void Object::SetActive(bool active) {
    if (activeSelf_ == active) return;
    activeSelf_ = active;
    // In a template or below something switched off only the flag changes. It is looked at again
    // when the tree above is activated.
    if (!isLive_ || !parent_->activeInTree_) return;
    active ? ObjectTree::Activate(*this) : ObjectTree::Deactivate(*this);
}

void Object::Destroy(float delay) {
    if (!isLive_ || !IsAlive()) return;
    World& world = TheWorld();
    if (delay > 0) {
        // Until the delay is over the object stays alive, so an earlier Destroy still takes
        // effect.
        world.doomedLater_.push_back({*this, world.clock.now + delay});
    } else {
        // Marked now but buried later, so references let go of it while the tree stays whole.
        ObjectTree::MarkDestroyed(*this);
        world.doomed_.push_back({*this, {}});
    }
}

void Object::DestroyNow() {
    // Kept by the world instead of freed here, as a callback of this very object or a ChildWalk
    // may still be using it.
    if (isLive_) TheWorld().buriedObjects_.push_back(ObjectTree::Bury(*this));
}

Component& Object::Add(const ComponentType& type) {
    // What the type needs comes first, and each of those brings its own needs in the same way.
    type.EachMissing(*this, [&](const ComponentType& needed) { Add(needed); });
    Component& component = ObjectTree::MakeComponent(*this, type);
    // On an active object both callbacks come before the caller gets the component back. Otherwise
    // they wait for Activate.
    if (activeInTree_) {
        ObjectTree::Create(component);
        ObjectTree::Enable(component);
    }
    return component;
}

Object& Object::Copy(Object* parent) {
    return ObjectTree::BringToLife(parent ? *parent : TheWorld().Root(), ObjectTree::Copy(*this));
}

Object& Object::Copy(Object* parent, Vec3 position, Quat rotation) {
    Object& above = parent ? *parent : TheWorld().Root();
    std::unique_ptr<Object> copy = ObjectTree::Copy(*this);
    // The pose stands before the first step runs.
    copy->position_ = above.PointToLocal(position);
    // Written straight into the fields, as Attach marks the copy as moved anyway. The local scale
    // stays that of the source.
    copy->rotation_ = RotationToLocal(&above, rotation);
    return ObjectTree::BringToLife(above, std::move(copy));
}

// ---- Pose ----

Vec3 MirrorOf(const Object& object) {
    // Each negative scale on the way up flips its axis, so two of them on the same axis cancel
    // out.
    Vec3 mirror(1, 1, 1);
    for (const Object* at = &object; at; at = at->Parent()) {
        const Vec3 scale = at->LocalScale();
        if (scale.x < 0) mirror.x = -mirror.x;
        if (scale.y < 0) mirror.y = -mirror.y;
        if (scale.z < 0) mirror.z = -mirror.z;
    }
    return mirror;
}

// A mirror along x keeps turns about x and reverses those about y and z: m = (-1, 1, 1) gives
// factors 1, -1, -1. Applying it twice restores the turn, so the ways to the world and back can
// share it.
static Quat Mirrored(Quat turn, const Object& parent) {
    // Without an axis nothing could flip, which saves the walk up the tree.
    if (turn.x == 0 && turn.y == 0 && turn.z == 0) return turn;
    const Vec3 m = MirrorOf(parent);
    return {turn.x * m.y * m.z, turn.y * m.x * m.z, turn.z * m.x * m.y, turn.w};
}

Quat RotationToWorld(const Object* parent, Quat local) {
    return parent ? parent->Rotation() * Mirrored(local, *parent) : local;
}

Quat RotationToLocal(const Object* parent, Quat world) {
    return parent ? Mirrored(parent->Rotation().Inverse() * world, *parent) : world;
}

void Object::MarkMoved() {
    ++poseVersion_;
    // This holds because UpdateWorldPose brings the parent up to date first: no object is current
    // below one that is marked.
    if (moved_) return; // then all below are marked too
    moved_ = true;
    for (const auto& child : children_) child->MarkMoved();
}

void Object::UpdateWorldPose() const {
    const Affine local = Affine::At(position_, rotation_, scale_);
    if (parent_) {
        // ToWorld also refreshes the parent's worldRotation_, which the next line reads directly.
        world_ = parent_->ToWorld() * local;
        worldRotation_ = parent_->worldRotation_ * Mirrored(rotation_, *parent_);
    } else {
        world_ = local;
        worldRotation_ = rotation_;
    }
    moved_ = false;
}

void Object::SetLocalPosition(Vec3 position) {
    position_ = position;
    MarkMoved();
}

void Object::SetLocalRotation(Quat rotation) {
    rotation_ = rotation;
    MarkMoved();
}

void Object::SetLocalScale(Vec3 scale) {
    scale_ = scale;
    MarkMoved();
}

Quat Object::Rotation() const {
    // Called for its effect on worldRotation_.
    ToWorld();
    return worldRotation_;
}

Vec3 Object::WorldScale() const {
    const Affine& world = ToWorld();
    const Quat back = worldRotation_.Inverse();
    // Turning the world axes back leaves the scale on the diagonal, with its sign. Scale (2, 1, 1)
    // turned 90 degrees about z has the x axis (0, 2, 0), which turns back to (2, 0, 0).
    return {(back * world.x).x, (back * world.y).y, (back * world.z).z};
}

void Object::SetPosition(Vec3 position) {
    // Parent() is null directly below the world's root, where local and world position are taken
    // as the same.
    SetLocalPosition(Parent() ? parent_->PointToLocal(position) : position);
}

void Object::SetRotation(Quat rotation) { SetLocalRotation(RotationToLocal(Parent(), rotation)); }
