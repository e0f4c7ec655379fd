#include "runtime/content/Templates.h"

#include "runtime/base/PlatformLog.h"
#include "runtime/content/ContentFolder.h"
#include "runtime/object/Describe.h"
#include "runtime/object/Layers.h"
#include "runtime/object/ObjectTree.h"

#include <cctype>
#include <filesystem>

PerWorld<Templates> templates;

struct Templates::Template {
    std::string file, text; // text only where there is no file
    std::unique_ptr<Object> tree;
    bool isBuilding = false;
};

Templates::Templates() {
    for (auto& [name, path] : ContentIndex("templates.index")) {
        auto entry = std::make_unique<Template>();
        entry->file = path;
        templates_.emplace(name, std::move(entry));
    }
}
Templates::~Templates() = default;

// ---- Building ----

namespace {
struct Builder {
    Templates& templates;
    ContentReader& reader;
    // The children that were made, by their parents and their lines.
    std::map<std::pair<const Object*, const Node*>, Object*>& made;

    // First every object and component, then their fields, which may point anywhere in the tree.
    std::unique_ptr<Object> MakeTree(const Node& node);
    void MakeComponents(Object& object, const Node& node);
    void MakeChildren(Object& object, const Node& node);
    void ReadTree(Object& object, const Node& node);
    void ReadObject(Object& object, const Node& node);
    void ReadComponents(Object& object, const Node& node);
    template <class F> void EachChange(Object& object, const Node& node, F&& visit);
};

bool IsComponentKey(std::string_view key) {
    return !key.empty() && std::isupper(static_cast<unsigned char>(key[0]));
}

// A component's value is a map of fields, or a list of maps for several of one type.
template <class F> void EachOf(const Node& value, F&& visit) {
    if (value.IsList())
        for (const Node& item : value.items) visit(item);
    else
        visit(value);
}

std::unique_ptr<Object> Builder::MakeTree(const Node& node) {
    std::unique_ptr<Object> object;
    if (const Node* include = node.Find("include")) {
        Object* included = templates.Load(include->text);
        if (included)
            object = ObjectTree::Copy(*included);
        else
            reader.Fail(*include, templates.Has(include->text)
                                      ? "the template '" + include->text + "' has mistakes of its own"
                                      : "there is no template '" + include->text + "'" +
                                            Instead(include->text, templates.Names()));
    }
    if (!object) object = ObjectTree::Make("");
    if (const Node* name = node.Find("object")) object->name = name->text;
    MakeComponents(*object, node);
    EachChange(*object, node, [&](Object& changed, const Node& change) {
        MakeComponents(changed, change);
        MakeChildren(changed, change);
    });
    MakeChildren(*object, node);
    return object;
}

void Builder::MakeChildren(Object& object, const Node& node) {
    const Node* children = node.Find("children");
    if (!children) return;
    for (const Node& child : children->items) {
        std::unique_ptr<Object> tree = MakeTree(child);
        made[{&object, &child}] = tree.get();
        ObjectTree::Attach(object, std::move(tree));
    }
}

void Builder::MakeComponents(Object& object, const Node& node) {
    for (const NodeEntry& entry : node.entries) {
        if (!IsComponentKey(entry.key)) continue;
        const ComponentType* type = reader.FindType({.line = entry.line, .text = entry.key});
        if (!type) continue;
        if (!type->make) {
            reader.Fail({.line = entry.line}, "'" + entry.key + "' is only what other components begin with");
            continue;
        }
        std::size_t have = 0, wanted = 0;
        for (const auto& component : object.Components()) have += &component->Type() == type;
        EachOf(entry.value, [&](const Node&) { ++wanted; });
        for (; have < wanted; ++have) ObjectTree::MakeComponent(object, *type);
    }
    for (std::size_t i = 0; i < object.Components().size(); ++i)
        object.Components()[i]->Type().EachMissing(
            object, [&](const ComponentType& needed) { ObjectTree::MakeComponent(object, needed); });
}

// Calls for the object at a path, or for all of them where "*" stands for any name.
template <class F> bool EachAt(Object& from, std::string_view path, F&& visit) {
    const std::size_t star = path.find('*');
    if (star == path.npos) {
        Object* found = path == "." ? &from : from.Find(path);
        if (found) visit(*found);
        return found;
    }
    Object* parent = star == 0 ? &from : from.Find(path.substr(0, star - 1));
    bool any = false;
    for (int i = 0; parent && i < parent->ChildCount(); ++i)
        any |= EachAt(parent->Child(i), star + 2 < path.size() ? path.substr(star + 2) : ".", visit);
    return any;
}

// "set" changes objects inside an included template, by path, and may give them further children.
template <class F> void Builder::EachChange(Object& object, const Node& node, F&& visit) {
    const Node* changes = node.Find("set");
    if (!changes) return;
    for (const NodeEntry& entry : changes->entries)
        if (!EachAt(object, entry.key, [&](Object& changed) { visit(changed, entry.value); }))
            reader.Fail({.line = entry.line},
                        "there is no object '" + entry.key + "' in '" + object.name + "'");
}

void Builder::ReadTree(Object& object, const Node& node) {
    const auto readChildren = [&](Object& parent, const Node& lines) {
        if (const Node* children = lines.Find("children"))
            for (const Node& child : children->items) ReadTree(*made.at({&parent, &child}), child);
    };
    ReadObject(object, node);
    EachChange(object, node, [&](Object& changed, const Node& change) {
        ReadObject(changed, change);
        readChildren(changed, change);
    });
    readChildren(object, node);
}

void Builder::ReadObject(Object& object, const Node& node) {
    reader.current = &object;
    for (const auto& [key, value, line] : node.entries) {
        if (IsComponentKey(key) || key == "object" || key == "include" || key == "set" || key == "children" ||
            key == "game")
            continue;
        if (key == "at") {
            Vec3 position = object.LocalPosition();
            FieldCodec<Vec3>::Read(position, value, reader);
            object.SetLocalPosition(position);
        } else if (key == "turn") {
            Quat rotation;
            FieldCodec<Quat>::Read(rotation, value, reader);
            object.SetLocalRotation(rotation);
        } else if (key == "scale") {
            Vec3 scale = {1, 1, 1};
            if (value.IsText()) {
                FieldCodec<float>::Read(scale.x, value, reader);
                scale = {scale.x, scale.x, scale.x};
            } else {
                FieldCodec<Vec3>::Read(scale, value, reader);
                if (value.items.size() == 2) scale.z = 1;
            }
            object.SetLocalScale(scale);
        } else if (key == "active") {
            bool active = true;
            FieldCodec<bool>::Read(active, value, reader);
            ObjectTree::SetActiveSelf(object, active);
        } else if (key == "tag") {
            object.tag = value.text;
        } else if (key == "layer") {
            object.SetLayer(ReadLayer(value, reader));
        } else {
            reader.Fail({.line = line}, "'" + key +
                                            "' is nothing an object has; it has object, at, turn, scale, "
                                            "active, tag, layer, include, set, children and components");
        }
    }
    ReadComponents(object, node);
}

void Builder::ReadComponents(Object& object, const Node& node) {
    for (const NodeEntry& entry : node.entries) {
        const ComponentType* type =
            IsComponentKey(entry.key) ? ComponentType::Find(entry.key, reader.File()) : nullptr;
        if (!type) continue;
        std::size_t next = 0;
        EachOf(entry.value, [&](const Node& fields) {
            while (next < object.Components().size() && &object.Components()[next]->Type() != type) ++next;
            if (next == object.Components().size()) return;
            Component& component = *object.Components()[next++];
            for (const NodeEntry& field : fields.entries) {
                if (field.key == "enabled") {
                    bool enabled = true;
                    FieldCodec<bool>::Read(enabled, field.value, reader);
                    component.SetEnabled(enabled);
                } else if (const Field* known = type->FindField(field.key)) {
                    known->kind->read(known->in(component), field.value, reader);
                } else {
                    std::vector<std::string> names;
                    type->EachField([&](const Field& other) { names.push_back(other.name); });
                    reader.Fail({.line = field.line}, type->name + " has no field '" + field.key + "'" +
                                                          Instead(field.key, names, "it has"));
                }
            }
            const std::string_view fault = type->findFault ? type->findFault(component) : "";
            if (!fault.empty()) reader.Warn({.line = entry.line}, type->name + ": " + std::string(fault));
        });
    }
}
} // namespace

Object* Templates::Build(Template& source, std::vector<ContentError>& errors) {
    if (source.isBuilding) {
        errors.push_back({source.file, 0, "the template includes itself"});
        return nullptr;
    }
    source.isBuilding = true;
    try {
        const Node node =
            source.file.empty() ? ParseContent(source.text, "text") : ReadContentFile(source.file);
        // The reader finds objects from the template's root, which is not there before it is made.
        auto root = ObjectTree::Make("");
        ContentReader early(source.file, *root, errors);
        std::map<std::pair<const Object*, const Node*>, Object*> made;
        std::unique_ptr<Object> tree = Builder{*this, early, made}.MakeTree(node);
        ContentReader reader(source.file, *tree, errors);
        Builder{*this, reader, made}.ReadTree(*tree, node);
        source.tree = std::move(tree);
    } catch (const ContentError& error) {
        errors.push_back(error);
    }
    source.isBuilding = false;
    return source.tree.get();
}

// ---- Access ----

Templates::Template* Templates::Find(std::string_view name) {
    const auto found = templates_.find(name);
    return found == templates_.end() ? nullptr : found->second.get();
}

Object* Templates::Load(std::string_view name) {
    Template* source = Find(name);
    if (!source) return nullptr;
    if (source->tree) return source->tree.get();
    std::vector<ContentError> errors;
    Object* tree = Build(*source, errors);
    for (const ContentError& error : errors)
        if (!error.isWarning) PlatformLog(LogLevel::Error, error.Message());
    return tree;
}

std::vector<ContentError> Templates::Check(std::string_view name) {
    std::vector<ContentError> errors;
    if (Template* source = Find(name)) Build(*source, errors);
    return errors;
}

bool Templates::Has(std::string_view name) const { return templates_.contains(name); }

std::string Templates::FileOf(std::string_view name) {
    const Template* source = Find(name);
    return source ? source->file : "";
}

std::vector<std::string> Templates::Names() const {
    std::vector<std::string> names;
    for (const auto& [name, source] : templates_) names.push_back(name);
    return names;
}

void Templates::AddText(std::string name, std::string text) {
    auto entry = std::make_unique<Template>();
    entry->text = std::move(text);
    templates_[std::move(name)] = std::move(entry);
}

void Templates::Forget() {
    for (auto& [name, source] : templates_) source->tree.reset();
}

bool Loading::IsDone() {
    if (!done_ && TheWorld().clock.frame > since_) {
        result_ = templates->Load(name_);
        done_ = true;
    }
    return done_;
}
