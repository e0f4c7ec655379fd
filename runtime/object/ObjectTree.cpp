/*
 * Builds, copies, switches and buries trees of objects, and runs the callbacks of their components
 * in a fixed order. A new tree is made detached, then attached, marked live and activated; Bury
 * goes the other way and hands the tree back to its caller. Callbacks may change the tree at any
 * moment, so flags are set for the whole tree first, the components are gathered into a list of
 * references, and only then are the steps run. Each step checks the component's state again, as an
 * earlier one may have changed it.
 */
#include "runtime/object/ObjectTree.h"

#include "runtime/base/PlatformLog.h"
#include "runtime/object/Describe.h"
#include "runtime/object/Routine.h"
#include "runtime/object/World.h"

// At once in a world. A count with a digit too many ends in a message instead of filling the memory.
static constexpr int MOST_OBJECTS = 50000;

// Set while MakeComponent calls type.make, which takes no argument, so that the component being
// constructed can learn its object.
static Object* underConstruction = nullptr;

Object& ObjectTree::UnderConstruction() {
    if (!underConstruction) throw std::logic_error("Components are made by Object::Add, never by hand");
    return *underConstruction;
}

// Lists of components are needed whenever something is switched on or off, so they are used again.
class ObjectTree::Gathered {
public:
    // A callback can switch other objects and so need a second list while the first is in use;
    // each Gathered therefore takes its own out of the spare ones. Clearing keeps the memory.
    Gathered() {
        if (spare.empty()) spare.emplace_back();
        list_.swap(spare.back());
        spare.pop_back();
        list_.clear();
    }
    ~Gathered() { spare.push_back(std::move(list_)); }

    void Add(Component& component) { list_.push_back(component); }
    // Components of equal order stay in tree order, parents first, which is why the sort has to be
    // stable.
    void SortByOrder() {
        const auto order = [](const Ref<Component>& c) { return c.Raw()->Type().order; };
        const auto before = [&](const auto& a, const auto& b) { return order(a) < order(b); };
        if (!std::is_sorted(list_.begin(), list_.end(), before))
            std::stable_sort(list_.begin(), list_.end(), before);
    }
    // Calls with each that is still there; a step may have destroyed others at once.
    template <class F> void Each(F&& visit) {
        // Uses IsHeld and Raw because Bury has already marked its components as destroyed when it
        // runs their last steps through here.
        for (std::size_t i = 0; i < list_.size(); ++i)
            if (list_[i].IsHeld()) visit(*list_[i].Raw());
    }

private:
    static inline std::vector<std::vector<Ref<Component>>> spare;
    std::vector<Ref<Component>> list_;
};

void LogFailedStep(const Component& component, const char* step) {
    LogCurrentFailure(component.Type().name + "." + step + " on " + component.object.Path());
}

std::unique_ptr<Object> ObjectTree::Make(std::string name) {
    // The constructor is private, so std::make_unique could not call it.
    return std::unique_ptr<Object>(new Object(std::move(name)));
}

// The child becomes the last sibling. Only the link and the pose are dealt with; whether it is
// live or active is up to the caller.
Object& ObjectTree::Attach(Object& parent, std::unique_ptr<Object> child) {
    child->parent_ = &parent;
    // Its cached world pose was computed without this parent.
    child->MarkMoved();
    parent.children_.push_back(std::move(child));
    return *parent.children_.back();
}

// The object must have a parent. The siblings left behind keep their order.
std::unique_ptr<Object> ObjectTree::Detach(Object& object) {
    auto& siblings = object.parent_->children_;
    const auto place =
        std::find_if(siblings.begin(), siblings.end(), [&](auto& o) { return o.get() == &object; });
    // Taken out before the erase, which would otherwise delete the object with its entry.
    std::unique_ptr<Object> owned = std::move(*place);
    siblings.erase(place);
    owned->parent_ = nullptr;
    return owned;
}

Component& ObjectTree::MakeComponent(Object& object, const ComponentType& type) {
    if (!type.make) throw std::logic_error("'" + type.name + "' is abstract or has no DESCRIBE");
    // The former value comes back even if make throws, and a component made during the making of
    // another does not lose the outer object.
    Object* outer = std::exchange(underConstruction, &object);
    struct Restore {
        Object* outer;
        ~Restore() { underConstruction = outer; }
    } restore{outer};
    std::unique_ptr<Component> component = type.make();
    // Set only after construction, so a component's constructor cannot use its type yet. No
    // callback runs here either.
    component->type_ = &type;
    object.components_.push_back(std::move(component));
    return *object.components_.back();
}

// ---- Copies ----

Object* TreeCopy::TwinOf(Object* object) { return object && object->twin_ ? object->twin_ : object; }
// What lies outside the copied tree has no twin and is returned as it is, so the copy goes on
// sharing it with the source.
Component* TreeCopy::TwinOf(Component* component) {
    return component && component->twin_ ? component->twin_ : component;
}

// Calls link for a parent before its children, and attaches the children in the order of the
// source.
static std::unique_ptr<Object> CopyShape(Object& source, auto&& link) {
    auto copy = ObjectTree::Make(source.name);
    link(source, *copy);
    for (Object& child : source.Children()) ObjectTree::Attach(*copy, CopyShape(child, link));
    return copy;
}

std::unique_ptr<Object> ObjectTree::Copy(Object& source) {
    // First all objects and components, so that every reference has somewhere to point to; then the fields.
    auto copy = CopyShape(source, [](Object& from, Object& to) {
        to.tag = from.tag;
        to.position_ = from.position_;
        to.rotation_ = from.rotation_;
        to.scale_ = from.scale_;
        to.layer_ = from.layer_;
        to.activeSelf_ = from.activeSelf_;
        // The twin pointers in the source serve as the map from old to new until ForgetTwins
        // clears them.
        from.twin_ = &to;
        to.components_.reserve(from.components_.size());
        for (const auto& component : from.components_) {
            // Only the type is taken over here; the new component keeps its default values until
            // CopyFields runs.
            component->twin_ = &MakeComponent(to, component->Type());
            component->twin_->enabled_ = component->enabled_;
        }
    });
    CopyFields(source);
    ForgetTwins(source);
    return copy;
}

// Relies on each component's twin_, so it has to run between CopyShape and ForgetTwins.
void ObjectTree::CopyFields(Object& source) {
    for (const auto& component : source.components_)
        component->Type().EachField(
            [&](const Field& field) { field.kind->copy(field.in(*component->twin_), field.in(*component)); });
    for (const auto& child : source.children_) CopyFields(*child);
}

// A twin left behind would make TwinOf lead a later copy's references into this one.
void ObjectTree::ForgetTwins(Object& source) {
    source.twin_ = nullptr;
    for (const auto& component : source.components_) component->twin_ = nullptr;
    for (const auto& child : source.children_) ForgetTwins(*child);
}

void ObjectTree::MarkLive(Object& top, bool live) {
    // The difference is 1, 0 or -1, so an object that already has the wanted state is not counted
    // twice.
    TheWorld().objects_ += live - top.isLive_;
    top.isLive_ = live;
    for (const auto& child : top.children_) MarkLive(*child, live);
}

Object& ObjectTree::BringToLife(Object& parent, std::unique_ptr<Object> tree) {
    // The count does not include the new tree, so a single one may still go past the limit; the
    // next is then refused.
    if (TheWorld().objects_ > MOST_OBJECTS) throw std::length_error("There are too many objects");
    Object& top = Attach(parent, std::move(tree));
    // Live comes before active, as Create passes over components whose object is not live.
    if (parent.isLive_) MarkLive(top, true);
    if (parent.activeInTree_ && top.activeSelf_) Activate(top);
    return top;
}

// ---- Switching on and off ----

void ObjectTree::MarkActive(Object& top, bool active, Gathered& list) {
    // A child that is switched off itself is left out with all below it, and so gets no callbacks.
    top.activeInTree_ = active;
    for (const auto& component : top.components_) list.Add(*component);
    for (const auto& child : top.children_)
        if (child->activeSelf_) MarkActive(*child, active, list);
}

void ObjectTree::Activate(Object& top) {
    Gathered list;
    MarkActive(top, true, list);
    list.SortByOrder();
    // The whole list is created before anything in it is enabled, so OnEnabled can count on the
    // OnCreated of the others having had its turn, whatever their order.
    list.Each(Create);
    list.Each(Enable);
}

void ObjectTree::Deactivate(Object& top) {
    Gathered list;
    // The flags go first, as Disable leaves alone a component that still says it is active.
    MarkActive(top, false, list);
    list.Each(Disable);
    TheWorld().AllRoutines().StopInactive();
}

void ObjectTree::Create(Component& component) {
    // The exchange stands last, so created_ is set only if the other tests pass. As it is set
    // before the callback, an activation from within OnCreated does not run it again.
    if (!component.object.isLive_ || IsBuried(component) || std::exchange(component.created_, true)) return;
    RunStep(component, "OnCreated", [&] { component.OnCreated(); });
}

// Switches a component on if nothing stands against it. One that is not created yet, or destroyed, stays as
// it is.
void ObjectTree::Enable(Component& component) {
    if (component.active_ || !component.enabled_ || !component.created_ || !component.object.activeInTree_)
        return;
    // Set before the callback, so that a nested Enable returns at once and OnEnabled may switch
    // its own component off. The check below then keeps that one out of the steps.
    component.active_ = true;
    RunStep(component, "OnEnabled", [&] { component.OnEnabled(); });
    if (component.active_) TheWorld().AddToSteps(component);
}

void ObjectTree::Disable(Component& component) {
    if (!component.active_ || component.IsActive()) return;
    component.active_ = false;
    // Out of the steps before OnDisabled runs.
    TheWorld().RemoveFromSteps(component);
    RunStep(component, "OnDisabled", [&] { component.OnDisabled(); });
}

// ---- The end ----

void ObjectTree::MarkDestroyed(Object& top) {
    // Only marks: nothing is detached, freed or called back yet.
    top.Referable::MarkDestroyed();
    for (const auto& component : top.components_) component->Referable::MarkDestroyed();
    for (const auto& child : top.children_) MarkDestroyed(*child);
}

void ObjectTree::RunDestroyed(Component& component) {
    // From now on nothing switches it on again, not even its own last steps.
    const bool wasCreated = std::exchange(component.created_, false);
    component.enabled_ = false;
    Disable(component);
    Routines& routines = TheWorld().AllRoutines();
    // Routines and calls still waiting are ended before OnDestroyed, so they cannot go on after
    // it.
    routines.StopAllOf(component);
    routines.CancelCalls(component, nullptr);
    if (wasCreated) RunStep(component, "OnDestroyed", [&] { component.OnDestroyed(); });
}

std::unique_ptr<Object> ObjectTree::Bury(Object& top) {
    MarkDestroyed(top); // again: something may have been put below it since
    // No longer live, so that Create refuses what the last callbacks may still add.
    MarkLive(top, false);
    if (top.activeInTree_) Deactivate(top);
    Gathered list;
    // Unlike Deactivate this also reaches branches that are switched off, whose components may
    // have been created earlier.
    top.EachInTree([&](Object& object) {
        for (const auto& component : object.components_) list.Add(*component);
    });
    list.Each(RunDestroyed);
    // Detached last, so the callbacks still find the object in its place in the tree.
    return Detach(top);
}
