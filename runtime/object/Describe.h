// Reflection: the registry of component types. Each type is described once, in its own .cpp file:
//
//   DESCRIBE(TrisController, LevelController) {
//       FIELDS(board, strokes, delayAfterWin);
//       MAY_BE_NONE(sparks);
//       NOT_EMPTY(places);
//       OPERATIONS(PressPlace);
//   }
//
// From then on templates can name it, set its fields and wire events to its operations, copies of an object
// carry its fields along, and the world calls those of its lifecycle callbacks that it overrides. What the
// content sets is public in the class; so are the callbacks (OnFrame and its kin).
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/FieldKind.h"

#include <algorithm>
#include <memory>
#include <source_location>

struct Field {
    std::string name;
    const FieldKind* kind;
    void* (*in)(Component&);
    bool (*isMissing)(const void* value) = nullptr; // none for what may be left out
};

// An operation that content can wire to an event, with at most one argument.
struct Operation {
    std::string name;
    const FieldKind* argument;
    std::shared_ptr<void> (*makeArgument)(); // room for a constant from the content
    void (*call)(Component&, const void* argument);
};

class ComponentType {
public:
    std::string name;     // "TrisController"
    std::string fullName; // "Ostrevan.NPlayers.TrisController"
    std::string file;     // the one that describes it
    const ComponentType* base = nullptr;
    // Types with a smaller order are created, started and stepped first.
    int order = 0;
    bool hasPhysicsStep = false, hasFrame = false, hasLateFrame = false;
    // The contact callbacks that it overrides, one bit each in the order of Component's list.
    unsigned contactCallbacks = 0;
    std::unique_ptr<Component> (*make)() = nullptr; // none for an abstract type
    std::string_view (*findFault)(const Component&) = nullptr;
    std::string_view (*findMistake)(const Component&) = nullptr;
    std::vector<Field> fields;
    std::vector<Operation> operations;
    std::vector<const ComponentType*> needs; // whoever has this one has these too

    bool Is(const ComponentType& other) const;
    const Field* FindField(std::string_view name) const;
    const Operation* FindOperation(std::string_view name) const;
    template <class F> void EachField(F&& visit) const {
        if (base) base->EachField(visit);
        for (const Field& field : fields) visit(field);
    }
    // Calls for each needed type that an object lacks.
    template <class F> void EachMissing(const Object& object, F&& add) const {
        if (base) base->EachMissing(object, add);
        for (const ComponentType* needed : needs) {
            const auto fits = [&](const auto& component) { return component->Type().Is(*needed); };
            if (std::none_of(object.Components().begin(), object.Components().end(), fits)) add(*needed);
        }
    }

    // By short or full name; none if unknown. Of several with one name it is that of the template's own game,
    // so that no game needs to know how others call their components, and otherwise the one that games share.
    static const ComponentType* Find(std::string_view name, std::string_view templateFile = {});
    static std::vector<const ComponentType*> All();

private:
    template <class T, class Base> friend class TypeDescription;
    void Register(std::string_view writtenName, std::string_view describedIn);
};

template <class T, class Base> class TypeDescription {
public:
    TypeDescription(std::string_view name, void (*describe)(TypeDescription&),
                    std::string_view file = std::source_location::current().file_name()) {
        static_assert(std::is_base_of_v<Base, T>);
        type_.base = &TypeOf<Base>();
        type_.hasPhysicsStep = !std::is_same_v<decltype(&T::OnPhysicsStep), void (Component::*)()>;
        type_.hasFrame = !std::is_same_v<decltype(&T::OnFrame), void (Component::*)()>;
        type_.hasLateFrame = !std::is_same_v<decltype(&T::OnLateFrame), void (Component::*)()>;
        using OnContact = void (Component::*)(const Contact&);
        const bool overridden[] = {!std::is_same_v<decltype(&T::OnCollisionBegan), OnContact>,
                                   !std::is_same_v<decltype(&T::OnCollisionStayed), OnContact>,
                                   !std::is_same_v<decltype(&T::OnCollisionEnded), OnContact>,
                                   !std::is_same_v<decltype(&T::OnTriggerEntered), OnContact>,
                                   !std::is_same_v<decltype(&T::OnTriggerStayed), OnContact>,
                                   !std::is_same_v<decltype(&T::OnTriggerLeft), OnContact>};
        for (int i = 0; i < 6; ++i) type_.contactCallbacks |= unsigned(overridden[i]) << i;
        if constexpr (!std::is_abstract_v<T>)
            type_.make = []() -> std::unique_ptr<Component> { return std::make_unique<T>(); };
        describe(*this);
        type_.Register(name, file);
    }

    void Order(int order) { type_.order = order; }
    // Looks at a component as the content has set it, and gives a warning or nothing.
    template <auto find> void WarnsOf() {
        type_.findFault = [](const Component& component) -> std::string_view {
            return find(static_cast<const T&>(component));
        };
    }
    // The same for what can't work at all: such a template does not load. Derived types inherit it.
    template <auto find> void Refuses() {
        type_.findMistake = [](const Component& component) -> std::string_view {
            return find(static_cast<const T&>(component));
        };
    }
    // An object that gets this component gets that one too, if it has none.
    template <class C> void Needs() { type_.needs.push_back(&TypeOf<C>()); }

    // Under a name of its own: type.Field("offset", [](Element& self) -> auto& { return self.rest; });
    template <class F> void Field(std::string_view name, F in) {
        using Value = std::remove_reference_t<decltype(in(std::declval<T&>()))>;
        auto& field = type_.fields.emplace_back();
        field.name = LastName(name);
        field.kind = &KindOf<Value>();
        field.in = [](Component& component) -> void* { return &F()(static_cast<T&>(component)); };
        if constexpr (IsReference<Value>)
            field.isMissing = [](const void* value) { return !*static_cast<const Value*>(value); };
    }
    template <class F> void FieldThatMayBeNone(std::string_view name, F in) {
        static_assert(IsReference<std::remove_reference_t<decltype(in(std::declval<T&>()))>>);
        Field(name, in);
        type_.fields.back().isMissing = nullptr;
    }
    template <class F> void FilledField(std::string_view name, F in) {
        using Value = std::remove_reference_t<decltype(in(std::declval<T&>()))>;
        Field(name, in);
        type_.fields.back().isMissing = [](const void* value) {
            return HasGap(*static_cast<const Value*>(value));
        };
    }

    template <auto member> void Operation(std::string_view name) { Operation<member>(name, member); }

private:
    template <class V> static bool HasGap(const V& value) {
        if constexpr (requires { requires IsReference<typename V::value_type>; })
            return value.empty() || std::find(value.begin(), value.end(), nullptr) != value.end();
        else
            return value.empty();
    }

    template <auto member, class C, class R> void Operation(std::string_view name, R (C::*)()) {
        type_.operations.push_back(
            {std::string(name), nullptr, nullptr,
             [](Component& component, const void*) { (static_cast<T&>(component).*member)(); }});
    }
    template <auto member, class C, class R, class A> void Operation(std::string_view name, R (C::*)(A)) {
        using Value = std::remove_cvref_t<A>;
        type_.operations.push_back({std::string(name), &KindOf<Value>(),
                                    []() -> std::shared_ptr<void> { return std::make_shared<Value>(); },
                                    [](Component& component, const void* argument) {
                                        // A copy: the operation may take its argument by value or by
                                        // reference.
                                        Value value = *static_cast<const Value*>(argument);
                                        (static_cast<T&>(component).*member)(value);
                                    }});
    }

    ComponentType& type_ = MutableTypeOf<T>();
};

#define DESCRIBE(Type, Base) DESCRIBE_AT(Type, Base, __COUNTER__)
#define DESCRIBE_AT(Type, Base, number) DESCRIBE_IN(Type, Base, number)
#define DESCRIBE_IN(Type, Base, number)                                                                      \
    namespace {                                                                                              \
    struct Description##number {                                                                             \
        using Self = Type;                                                                                   \
        static void Describe(TypeDescription<Type, Base>& type);                                             \
    };                                                                                                       \
    const TypeDescription<Type, Base> description##number(#Type, &Description##number::Describe);            \
    }                                                                                                        \
    void Description##number::Describe([[maybe_unused]] TypeDescription<Type, Base>& type)

// FIELDS(speed, net, callback.onTap) gives content the fields "speed", "net" and "onTap". A template that
// leaves a reference among them unset does not load.
#define FIELDS(...) FOR_EACH(DESCRIBE_FIELD, __VA_ARGS__)
#define DESCRIBE_FIELD(field) type.Field(#field, [](auto& self) -> auto& { return self.field; });
// References that the component can do without.
#define MAY_BE_NONE(...) FOR_EACH(DESCRIBE_MAY_BE_NONE, __VA_ARGS__)
#define DESCRIBE_MAY_BE_NONE(field)                                                                          \
    type.FieldThatMayBeNone(#field, [](auto& self) -> auto& { return self.field; });
// Lists and texts that the component can't do without: a template that leaves one empty does not load.
#define NOT_EMPTY(...) FOR_EACH(DESCRIBE_NOT_EMPTY, __VA_ARGS__)
#define DESCRIBE_NOT_EMPTY(field) type.FilledField(#field, [](auto& self) -> auto& { return self.field; });
#define OPERATIONS(...) FOR_EACH(DESCRIBE_OPERATION, __VA_ARGS__)
#define DESCRIBE_OPERATION(operation) type.template Operation<&Self::operation>(#operation);
