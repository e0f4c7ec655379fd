// Serialization: how a value of a type is read from content, copied with an object tree and counted into a
// state's hash.
// One FieldCodec a type, and everything that is built from such values (lists, maps, records) follows.
#pragma once

#include "runtime/base/EnumNames.h"
#include "runtime/base/Node.h"
#include "runtime/math/Color.h"
#include "runtime/math/Curve.h"
#include "runtime/math/Rotation.h"
#include "runtime/object/Object.h"

#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>

class Object;
class Component;
class ComponentType;

// Reads the fields of one template; mistakes are gathered, so that one run shows them all.
class ContentReader {
public:
    ContentReader(std::string file, Object& root, std::vector<ContentError>& errors)
        : file_(std::move(file)),
          root_(root),
          errors_(errors) {}

    void Fail(const Node& at, std::string text) { errors_.push_back({file_, at.line, std::move(text)}); }
    void Warn(const Node& at, std::string text) {
        errors_.push_back({file_, at.line, std::move(text), true});
    }
    void Expected(const Node& at, std::string_view what) {
        Fail(at, "expected " + std::string(what) + ", found " + at.Described());
    }
    // A component's type by its name; a game means its own where another one has a namesake.
    const ComponentType* FindType(const Node& name);
    // A path from the template's root; "." is the root, "@" the object whose fields are being read.
    Object* Find(const Node& path);
    Component* Find(const Node& path, const ComponentType& type);
    // The objects that a list of paths names; "Cells/*" stands for all children of Cells.
    std::vector<Node> Expanded(const Node& list);

    Object* current = nullptr; // "@"
    const std::string& File() const { return file_; }

private:
    std::string file_;
    Object& root_;
    std::vector<ContentError>& errors_;
};

// While a tree is copied: where references inside it must point afterwards.
struct TreeCopy {
    static Object* TwinOf(Object* object);
    static Component* TwinOf(Component* component);
};

class StateHash {
public:
    void Add(const void* data, std::size_t size) {
        for (std::size_t i = 0; i < size; ++i)
            value_ = (value_ ^ static_cast<const unsigned char*>(data)[i]) * 0x100000001b3;
    }
    std::uint64_t Value() const { return value_; }

private:
    std::uint64_t value_ = 0xcbf29ce484222325;
};

// "a" and "b" become "a, b"; an empty value adds nothing.
void AddFieldText(std::string& list, std::string_view name, std::string_view value);

// The general case has no text form: the value is copied as it stands.
template <class T> struct FieldCodec;

struct FieldKind {
    void (*read)(void* field, const Node&, ContentReader&);
    void (*copy)(void* to, const void* from);
    void (*hash)(const void* field, StateHash&);
    std::string (*text)(const void* field); // for dumps; empty where the type has none
};

template <class T> std::string FieldText(const T& value);

// One record a type, so that two kinds are the same exactly when their addresses are.
template <class T> const FieldKind& KindOf() {
    static_assert(
        requires { &FieldCodec<T>::Read; },
        "content has no text for this type: write ENUM_NAMES or RECORD_FIELDS beside it, "
        "or leave the field out of FIELDS");
    static const FieldKind kind = {
        [](void* field, const Node& node, ContentReader& reader) {
            FieldCodec<T>::Read(*static_cast<T*>(field), node, reader);
        },
        [](void* to, const void* from) {
            if constexpr (requires(T& t, const T& f) { FieldCodec<T>::Copy(t, f); })
                FieldCodec<T>::Copy(*static_cast<T*>(to), *static_cast<const T*>(from));
            else
                *static_cast<T*>(to) = *static_cast<const T*>(from);
        },
        [](const void* field, StateHash& hash) {
            if constexpr (requires(const T& f) { FieldCodec<T>::Hash(f, hash); })
                FieldCodec<T>::Hash(*static_cast<const T*>(field), hash);
        },
        [](const void* field) { return FieldText(*static_cast<const T*>(field)); }};
    return kind;
}

#define FIELD_CODEC(Type)                                                                                    \
    template <> struct FieldCodec<Type> {                                                                    \
        static void Read(Type& value, const Node& node, ContentReader& reader);                              \
        static void Hash(const Type& value, StateHash& hash);                                                \
    };
FIELD_CODEC(bool)
FIELD_CODEC(int)
FIELD_CODEC(long long)
FIELD_CODEC(float)
FIELD_CODEC(double)
FIELD_CODEC(std::string)
FIELD_CODEC(Vec2)
FIELD_CODEC(Vec3)
FIELD_CODEC(Vec2Int)
FIELD_CODEC(Vec3Int)
FIELD_CODEC(Quat)
FIELD_CODEC(Color)
FIELD_CODEC(Curve)

// Colours that content can ask for by name, also with an opacity: "Ink", "Ink 0.2".
std::map<std::string, Color, std::less<>>& NamedColors();

// Curves that content can ask for by name ("BackOut"); the framework adds its easing presets.
std::map<std::string, Curve, std::less<>>& NamedCurves();

template <class E>
    requires std::is_enum_v<E>
struct FieldCodec<E> {
    static void Read(E& value, const Node& node, ContentReader& reader) {
        if (const auto found = EnumFromName<E>(node.text); found && node.IsText()) {
            value = *found;
            return;
        }
        std::string names = "one of";
        for (const EnumName& entry : NamesOf(E())) names += " " + std::string(entry.name);
        reader.Expected(node, names);
    }
    static void Hash(E value, StateHash& hash) { hash.Add(&value, sizeof value); }
};

template <> struct FieldCodec<Ref<Object>> {
    static void Read(Ref<Object>& value, const Node& node, ContentReader& reader) {
        value = reader.Find(node);
    }
    static void Copy(Ref<Object>& to, const Ref<Object>& from) { to = TreeCopy::TwinOf(from.Get()); }
};

template <class T> struct FieldCodec<Ref<T>> {
    static void Read(Ref<T>& value, const Node& node, ContentReader& reader) {
        value = static_cast<T*>(reader.Find(node, TypeOf<T>()));
    }
    static void Copy(Ref<T>& to, const Ref<T>& from) { to = static_cast<T*>(TreeCopy::TwinOf(from.Get())); }
};

template <class T> inline constexpr bool IsReference = false;
template <class T> inline constexpr bool IsReference<Ref<T>> = true;

template <class T> std::string ListText(const auto& list) {
    std::string items;
    for (const T& item : list) AddFieldText(items, {}, KindOf<T>().text(&item));
    return '[' + items + ']';
}

template <class T> struct FieldCodec<std::vector<T>> {
    static void Read(std::vector<T>& list, const Node& node, ContentReader& reader) {
        list.clear();
        if (!node.IsList()) return reader.Expected(node, "a list");
        const std::vector<Node> expanded = IsReference<T> ? reader.Expanded(node) : std::vector<Node>();
        const std::vector<Node>& items = IsReference<T> ? expanded : node.items;
        list.reserve(items.size());
        for (const Node& item : items) {
            T value = T();
            KindOf<T>().read(&value, item, reader);
            list.push_back(std::move(value));
        }
    }
    static void Copy(std::vector<T>& to, const std::vector<T>& from) {
        to.resize(from.size());
        for (std::size_t i = 0; i < from.size(); ++i) {
            T value = T();
            const T source = from[i];
            KindOf<T>().copy(&value, &source);
            to[i] = std::move(value);
        }
    }
    static void Hash(const std::vector<T>& list, StateHash& hash) {
        for (const T& item : list) KindOf<T>().hash(&item, hash);
    }
    static std::string Text(const std::vector<T>& list) { return ListText<T>(list); }
};

template <class T, std::size_t N> struct FieldCodec<std::array<T, N>> {
    static void Read(std::array<T, N>& list, const Node& node, ContentReader& reader) {
        if (!node.IsList() || node.items.size() != N)
            return reader.Expected(node, "a list of " + std::to_string(N));
        for (std::size_t i = 0; i < N; ++i) KindOf<T>().read(&list[i], node.items[i], reader);
    }
    static void Copy(std::array<T, N>& to, const std::array<T, N>& from) {
        for (std::size_t i = 0; i < N; ++i) KindOf<T>().copy(&to[i], &from[i]);
    }
    static void Hash(const std::array<T, N>& list, StateHash& hash) {
        for (const T& item : list) KindOf<T>().hash(&item, hash);
    }
    static std::string Text(const std::array<T, N>& list) { return ListText<T>(list); }
};

template <class K, class V, class Order> struct FieldCodec<std::map<K, V, Order>> {
    static void Read(std::map<K, V, Order>& map, const Node& node, ContentReader& reader) {
        map.clear();
        if (!node.IsMap()) return reader.Expected(node, "a map");
        for (const NodeEntry& entry : node.entries) {
            K key = K();
            KindOf<K>().read(&key, Node{Node::Kind::Text, entry.line, entry.key, {}, {}}, reader);
            KindOf<V>().read(&map[key], entry.value, reader);
        }
    }
    static void Copy(std::map<K, V, Order>& to, const std::map<K, V, Order>& from) {
        to.clear();
        for (const auto& [key, value] : from) KindOf<V>().copy(&to[key], &value);
    }
    static void Hash(const std::map<K, V, Order>& map, StateHash& hash) {
        for (const auto& [key, value] : map) {
            KindOf<K>().hash(&key, hash);
            KindOf<V>().hash(&value, hash);
        }
    }
    static std::string Text(const std::map<K, V, Order>& map) {
        std::string entries;
        for (const auto& [key, value] : map)
            AddFieldText(entries, KindOf<K>().text(&key), KindOf<V>().text(&value));
        return '{' + entries + '}';
    }
};

// Plain structs as values of fields; written beside the struct:
//
//   struct Step { float delay = 0; Ref<Object> target; };
//   RECORD_FIELDS(Step, delay, target)
//
// A field of a field, "timing.delay", is "delay" to the content. A record with a WasRead(name) hears which
// fields the content has set, and one with a WasCopied(from) that it is a copy. A record that derives from
// another needs its own line, with the fields of both.
constexpr std::string_view LastName(std::string_view path) { return path.substr(path.rfind('.') + 1); }
#define RECORD_FIELDS(Record, ...)                                                                           \
    template <class Visit> void VisitRecord(std::same_as<Record> auto* a, const Record* b, Visit&& visit) {  \
        FOR_EACH(RECORD_FIELD, __VA_ARGS__)                                                                  \
    }
#define RECORD_FIELD(field) visit(LastName(#field), &a->field, b ? &b->field : nullptr);

template <class T>
concept IsRecord = std::is_class_v<T> && requires(T* t) { VisitRecord(t, t, [](auto&&...) {}); };

template <IsRecord T> struct FieldCodec<T> {
    static void Read(T& record, const Node& node, ContentReader& reader) {
        if (!node.IsMap()) return reader.Expected(node, "a map of fields");
        for (const NodeEntry& entry : node.entries) {
            bool found = false;
            VisitRecord(&record, &record, [&]<class F>(std::string_view name, F* field, const F*) {
                if (entry.key != name) return;
                found = true;
                KindOf<F>().read(field, entry.value, reader);
                if constexpr (requires { record.WasRead(name); }) record.WasRead(name);
            });
            if (found) continue;
            std::vector<std::string> names;
            VisitRecord(&record, &record,
                        [&](std::string_view name, auto&&...) { names.emplace_back(name); });
            reader.Fail({.line = entry.line}, "there is no field '" + entry.key + "' here" +
                                                  Instead(entry.key, names, "there are"));
        }
    }
    static void Copy(T& to, const T& from) {
        to = from;
        VisitRecord(&to, &from, []<class F>(std::string_view, F* t, const F* f) { KindOf<F>().copy(t, f); });
        if constexpr (requires { to.WasCopied(from); }) to.WasCopied(from);
    }
    static void Hash(const T& record, StateHash& hash) {
        VisitRecord(const_cast<T*>(&record), &record,
                    [&]<class F>(std::string_view, F* field, const F*) { KindOf<F>().hash(field, hash); });
    }
};

// ---- Values as text ----

std::string NumbersText(std::initializer_list<double> numbers);
std::string ReferenceText(const Referable* target);

template <class T> std::string FieldText(const T& value) {
    if constexpr (std::is_same_v<T, bool>) {
        return value ? "true" : "false";
    } else if constexpr (std::is_arithmetic_v<T>) {
        return NumbersText({double(value)});
    } else if constexpr (std::is_enum_v<T>) {
        return std::string(NameOf(value));
    } else if constexpr (std::is_same_v<T, std::string>) {
        return value;
    } else if constexpr (std::is_same_v<T, Vec2> || std::is_same_v<T, Vec2Int>) {
        return NumbersText({double(value.x), double(value.y)});
    } else if constexpr (std::is_same_v<T, Vec3> || std::is_same_v<T, Vec3Int>) {
        return NumbersText({double(value.x), double(value.y), double(value.z)});
    } else if constexpr (std::is_same_v<T, Quat>) {
        return FieldText(value.Euler());
    } else if constexpr (std::is_same_v<T, Color>) {
        return NumbersText({value.r, value.g, value.b, value.a});
    } else if constexpr (IsReference<T>) {
        return ReferenceText(value.Get());
    } else if constexpr (IsRecord<T>) {
        std::string fields;
        VisitRecord(const_cast<T*>(&value), &value, [&]<class F>(std::string_view name, F* field, const F*) {
            AddFieldText(fields, name, KindOf<F>().text(field));
        });
        return fields.empty() ? fields : '{' + fields + '}';
    } else if constexpr (requires { FieldCodec<T>::Text(value); }) {
        return FieldCodec<T>::Text(value);
    } else {
        return {};
    }
}
