/*
 * Turns YAML templates into object trees and keeps each finished tree for later use. Lookups go
 * through Built, which builds a template once and keeps the result until its text is replaced or
 * forgotten. Build parses and expands the source, then walks the same nodes twice: MakeTree makes
 * objects and components and notes in Made which node made which object, and ReadTree uses those
 * notes to fill in the fields, so a reference may point to something written further down.
 * Validate comes last, and only if there is no mistake so far. An include copies a kept tree, or
 * builds a new one if it passes arguments.
 */
#include "runtime/content/Templates.h"

#include "runtime/base/PlatformLog.h"
#include "runtime/content/ContentFolder.h"
#include "runtime/content/Expansion.h"
#include "runtime/object/Describe.h"
#include "runtime/object/Layers.h"
#include "runtime/object/ObjectTree.h"

#include <cctype>
#include <set>

PerWorld<Templates> templates;

// Owns the kept tree that Load hands out. AddText and Forget assign a fresh value over it, so a
// pointer from Load is good only until then.
struct Templates::Template {
    std::string file, text; // text only where there is no file
    // isBuilding is set while Build runs, which is how Include notices a circle. isIncluded lets
    // Check leave the gaps to the includer.
    bool isBuilding = false, isIncluded = false;
    // The nodes before parameters are put in, kept so that a build with other arguments needn't
    // read the file again.
    std::optional<Node> parsed;

    // With its own values for its parameters.
    bool isBuilt = false;
    std::unique_ptr<Object> tree;     // none if it has mistakes
    std::vector<ContentError> errors; // and warnings
    std::vector<ContentError> gaps;   // required fields that are unset, which whoever includes it may fill
};

// Only notes names and paths; a file is read when its template is first built.
Templates::Templates() {
    for (auto& [name, path] : ContentIndex("templates.index")) {
        auto entry = std::make_unique<Template>();
        entry->file = path;
        templates_.emplace(name, std::move(entry));
    }
}
// Stands here because the map's unique_ptrs need the complete Template to delete it.
Templates::~Templates() = default;

// ---- Building ----

namespace {
// What the first pass has made, for the second.
struct Made {
    // The parent is part of the key because one node can make several objects: children under a
    // `set` path with '*' are made once in each object that matches.
    std::map<std::pair<const Object*, const Node*>, Object*> children; // by their parents and their nodes
    // Has only objects with a node of their own. What lies deeper in an included tree isn't here,
    // and Validate gives it the line of the nearest parent that is.
    std::map<const Object*, int> lines;
    int objects = 0;
};

constexpr int MOST_OBJECTS = 20000; // of one template, with all that it includes

// An empty list has no mistake, and neither has one with nothing but warnings.
bool HasMistake(const std::vector<ContentError>& errors) {
    return !std::ranges::all_of(errors, &ContentError::isWarning);
}

void LogMistakes(const std::vector<ContentError>& errors) {
    for (const ContentError& error : errors)
        if (!error.isWarning) PlatformLog(LogLevel::Error, error.Message());
}

// A capital first letter tells a component from the object's own keys such as `at`. The cast is
// needed because isupper is undefined for negative values, which a char beyond ASCII can have.
bool IsComponentKey(std::string_view key) {
    return !key.empty() && std::isupper(static_cast<unsigned char>(key[0]));
}

// A component's value is a map of fields, or a list of maps for several of one type.
template <class F> void EachOf(const Node& value, F&& visit) {
    // An empty list visits nothing, so `Lamp: []` asks for no component, while `Lamp: {}` asks for
    // one.
    if (value.IsList())
        for (const Node& item : value.items) visit(item);
    else
        visit(value);
}
} // namespace

// Serves a single call of Build. Each pass has its own reader, but `made` has to be the same for
// both.
struct Templates::Builder {
    Templates& templates;
    ContentReader& reader;
    Made& made;

    // First every object and component, then their fields, which may point anywhere in the tree.
    std::unique_ptr<Object> MakeTree(const Node& node);
    std::unique_ptr<Object> Include(const Node& name, const Node* arguments);
    void MakeComponents(Object& object, const Node& node);
    void MakeChildren(Object& object, const Node& node);
    void ReadTree(Object& object, const Node& node);
    void ReadObject(Object& object, const Node& node);
    void ReadComponents(Object& object, const Node& node);
    template <class F> void EachChange(Object& object, const Node& node, F&& visit);
    // Last, what can only be judged when all is read.
    void Validate(Object& object, int line, std::vector<ContentError>& gaps);
};

std::unique_ptr<Object> Templates::Builder::MakeTree(const Node& node) {
    std::unique_ptr<Object> object;
    if (const Node* name = node.Find("include")) object = Include(*name, node.Find("with"));
    if (!object) object = ObjectTree::Make("");
    // Counts the object and what its include brought, before it has further children. Those are
    // counted in their own MakeTree calls, so nothing counts twice.
    object->EachInTree([&](Object&) { ++made.objects; });
    if (made.objects > MOST_OBJECTS)
        throw ContentError{reader.File(), node.line, "the template has too many objects"};
    // The name is read in this pass already, since paths in the second one must find the object by
    // it.
    if (const Node* name = node.Find("object")) FieldCodec<std::string>::Read(object->name, *name, reader);
    made.lines[object.get()] = node.line;
    MakeComponents(*object, node);
    // Comes before the node's own children are made, so here a path finds what the include brought
    // or an earlier change added. A path that names only one of the node's own children is a
    // mistake.
    EachChange(*object, node, [&](Object& changed, const Node& change) {
        MakeComponents(changed, change);
        MakeChildren(changed, change);
    });
    MakeChildren(*object, node);
    return object;
}

// Gives a tree or throws, never none. With arguments the source is built anew for this one place,
// as the result depends on them; without, its kept tree is copied.
std::unique_ptr<Object> Templates::Builder::Include(const Node& name, const Node* arguments) {
    // Whatever follows would only tell of the objects that are missing then.
    const auto stop = [&](const std::string& why) { return ContentError{reader.File(), name.line, why}; };
    Template* source = templates.Find(name.text);
    if (!source)
        throw stop("there is no template '" + name.text + "'" + Instead(name.text, templates.Names()));
    // Also catches a longer way round: if A includes B and B includes A, A is still being built
    // when B asks for it.
    if (source->isBuilding) throw stop("the template '" + name.text + "' includes itself");
    source->isIncluded = true;

    // Dropped when the build works: warnings aren't passed on, and required fields that are still
    // unset are looked for again when the includer's Validate walks its whole tree.
    std::vector<ContentError> errors, gaps;
    if (arguments) {
        if (!arguments->IsMap()) reader.Expected(*arguments, "a map of parameters");
        if (auto tree = templates.Build(*source, *arguments, errors, gaps)) return tree;
    } else {
        if (templates.Built(*source).tree) return ObjectTree::Copy(*source->tree);
        errors = source->errors;
    }
    // There is always one to find, as a tree is withheld only for a mistake. Messages nest this
    // way: "'Bad' can't be included: :1: expected a number".
    throw stop("'" + name.text + "' can't be included: " +
               std::ranges::find(errors, false, &ContentError::isWarning)->Message());
}

void Templates::Builder::MakeChildren(Object& object, const Node& node) {
    const Node* children = node.Find("children");
    if (!children) return;
    if (!children->IsList()) reader.Expected(*children, "a list of objects");
    for (const Node& child : children->items) {
        std::unique_ptr<Object> tree = MakeTree(child);
        // Noted before Attach takes over the pointer and leaves `tree` empty. ReadTree finds the
        // object by this same pair.
        made.children[{&object, &child}] = tree.get();
        ObjectTree::Attach(object, std::move(tree));
    }
}

void Templates::Builder::MakeComponents(Object& object, const Node& node) {
    for (const NodeEntry& entry : node.entries) {
        if (!IsComponentKey(entry.key)) continue;
        // An unknown type is reported here, so the second pass can skip it without a word.
        const ComponentType* type = reader.FindType({.line = entry.line, .text = entry.key});
        if (!type) continue;
        if (!type->make) {
            reader.Fail({.line = entry.line}, "'" + entry.key + "' is only what other components begin with");
            continue;
        }
        // Makes only as many as are lacking, so that an includer changes the components it got
        // instead of adding more. With one Lamp from the include, `Lamp: {power: 9}` makes none
        // and `Lamp: [{}, {}]` makes one.
        std::size_t have = 0, wanted = 0;
        for (const auto& component : object.Components()) have += &component->Type() == type;
        EachOf(entry.value, [&](const Node&) { ++wanted; });
        for (; have < wanted; ++have) ObjectTree::MakeComponent(object, *type);
    }
    // Goes by index and asks for the size each time because the loop body adds to this list. What
    // it adds is visited too, so the needs of needed components are met as well.
    for (std::size_t i = 0; i < object.Components().size(); ++i)
        object.Components()[i]->Type().EachMissing(
            object, [&](const ComponentType& needed) { ObjectTree::MakeComponent(object, needed); });
}

// Calls for the object at a path, or for all of them where "*" stands for any name.
template <class F> static bool EachAt(Object& from, std::string_view path, F&& visit) {
    const std::size_t star = path.find('*');
    if (star == path.npos) {
        Object* found = path == "." ? Maybe(&from) : from.Find(path);
        if (found) visit(*found);
        return found;
    }
    Object* parent = star == 0 ? Maybe(&from) : from.Find(path.substr(0, star - 1));
    // Gathered with |= because || would stop at the first child that matches.
    bool any = false;
    for (int i = 0; parent && i < parent->ChildCount(); ++i)
        any |= EachAt(parent->Child(i), star + 2 < path.size() ? path.substr(star + 2) : ".", visit);
    return any;
}

// "set" changes objects inside an included template, by path, and may give them further children.
template <class F> void Templates::Builder::EachChange(Object& object, const Node& node, F&& visit) {
    const Node* changes = node.Find("set");
    if (!changes) return;
    if (!changes->IsMap()) reader.Expected(*changes, "a map of paths");
    // Entries apply in the order they are written, so a later one has the last word. Both passes
    // come through here and may report the same path; Build keeps one of the two messages.
    for (const NodeEntry& entry : changes->entries)
        if (!EachAt(object, entry.key, [&](Object& changed) { visit(changed, entry.value); }))
            reader.Fail({.line = entry.line},
                        "there is no object '" + entry.key + "' in '" + object.name + "'");
}

void Templates::Builder::ReadTree(Object& object, const Node& node) {
    // Finds the objects again by parent and node. A pair that the first pass didn't note gives
    // null and is passed over.
    const auto readChildren = [&](Object& parent, const Node& lines) {
        if (const Node* children = lines.Find("children"))
            for (const Node& child : children->items)
                if (Object* tree = made.children[{&parent, &child}]) ReadTree(*tree, child);
    };
    // Changes from `set` are read after the object's own fields, so they win where both write the
    // same one.
    ReadObject(object, node);
    EachChange(object, node, [&](Object& changed, const Node& change) {
        ReadObject(changed, change);
        readChildren(changed, change);
    });
    readChildren(object, node);
}

void Templates::Builder::ReadObject(Object& object, const Node& node) {
    reader.current = &object;
    if (!node.IsMap()) reader.Expected(node, "an object, as a map");
    for (const auto& [key, value, line] : node.entries) {
        // Keys that aren't read as values here. `with` is passed over only beside `include`; alone
        // it is reported below as unknown.
        if (IsComponentKey(key) || key == "object" || key == "include" || key == "set" || key == "children" ||
            key == "game" || (key == "with" && node.Find("include")))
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
            // One number goes for all three axes, so `scale: 2` gives 2, 2, 2. With two numbers z
            // is set to 1 afterwards, so `[2, 3]` gives 2, 3, 1.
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
            reader.Fail({.line = line},
                        "'" + key +
                            "' is nothing an object has; it has object, at, turn, scale, "
                            "active, tag, layer, include, with, set, for, children and components");
        }
    }
    ReadComponents(object, node);
}

void Templates::Builder::ReadComponents(Object& object, const Node& node) {
    for (const NodeEntry& entry : node.entries) {
        const ComponentType* type =
            IsComponentKey(entry.key) ? ComponentType::Find(entry.key, reader.File()) : nullptr;
        if (!type) continue;
        // Pairs the maps with the components of this type in order. If the object has Lamp,
        // Socket, Lamp, then `Lamp: [{..}, {..}]` fills the first and the third.
        std::size_t next = 0;
        EachOf(entry.value, [&](const Node& fields) {
            while (next < object.Components().size() && &object.Components()[next]->Type() != type) ++next;
            // Reached for a type without `make`, for example, which the first pass reported and
            // made nothing of.
            if (next == object.Components().size()) return;
            Component& component = *object.Components()[next++];
            if (fields.IsText() || fields.IsList()) reader.Expected(fields, "the fields of " + type->name);
            // Touches only the fields that are written; others keep the component's own value or
            // the one from the included template.
            for (const NodeEntry& field : fields.entries) {
                // Asked before the type's fields, so a described field of the same name would not
                // be reached.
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
            // Asked once the fields of this map are read. A fault is a warning and doesn't keep
            // the tree from being used.
            const std::string_view fault = type->findFault ? type->findFault(component) : "";
            if (!fault.empty()) reader.Warn({.line = entry.line}, type->name + ": " + std::string(fault));
        });
    }
}

// Unset required fields go to `gaps` and not to the errors, because whoever includes this template
// may still fill them.
void Templates::Builder::Validate(Object& object, int line, std::vector<ContentError>& gaps) {
    if (const auto own = made.lines.find(&object); own != made.lines.end()) line = own->second;
    for (const auto& component : object.Components()) {
        const auto title = [&] { return component->Type().name + " of '" + object.name + "'"; };
        component->Type().EachField([&](const Field& field) {
            if (field.isMissing && field.isMissing(field.in(*component)))
                gaps.push_back({reader.File(), line, title() + " needs '" + field.name + "'"});
        });
        // Walks up through the base types, so a component must also meet the rules of what it
        // begins with.
        for (const ComponentType* type = &component->Type(); type; type = type->base)
            if (const std::string_view mistake = type->findMistake ? type->findMistake(*component) : "";
                !mistake.empty())
                reader.Fail({.line = line}, title() + ": " + std::string(mistake));
    }
    for (Object& child : object.Children()) Validate(child, line, gaps);
}

// Reports through `errors` instead of throwing: both kinds of exception from the steps inside are
// caught and added to the list.
std::unique_ptr<Object> Templates::Build(Template& source, const Node& arguments,
                                         std::vector<ContentError>& errors, std::vector<ContentError>& gaps) {
    std::unique_ptr<Object> tree;
    source.isBuilding = true;
    try {
        // A text wins over the file. An empty text means the file if there is one, and otherwise
        // is parsed as it is. If parsing throws, `parsed` stays empty.
        if (!source.parsed)
            source.parsed = source.text.empty() && !source.file.empty()
                                ? ReadContentFile(source.file)
                                : ParseContent(source.text, source.file);
        // Has to stay alive and in place through both passes, as Made holds the addresses of its
        // parts.
        const Node node = Expanded(*source.parsed, arguments, source.file);
        // The reader finds objects from the template's root, which is not there before it is made.
        auto root = ObjectTree::Make("");
        ContentReader early(source.file, *root, errors);
        Made made;
        tree = Builder{*this, early, made}.MakeTree(node);
        ContentReader reader(source.file, *tree, errors);
        Builder builder{*this, reader, made};
        builder.ReadTree(*tree, node);
        // With a mistake the tree is thrown away anyway, and a field that couldn't be read might
        // be reported as unset besides.
        if (!HasMistake(errors)) builder.Validate(*tree, node.line, gaps);
    } catch (const ContentError& error) {
        errors.push_back(error);
    } catch (const std::exception& error) {
        // Comes, for instance, from a component's check that throws. Such an exception knows no
        // line, so it gets the first.
        errors.push_back({source.file, 1, error.what()});
    }
    // Reached after a failure too. Left set, it would make later includes of this template look
    // like a circle.
    source.isBuilding = false;

    // A mistake under a `for` or a `*` is told once.
    std::set<std::string> told;
    std::erase_if(errors, [&](const ContentError& error) { return !told.insert(error.Message()).second; });
    return HasMistake(errors) ? nullptr : std::move(tree);
}

Templates::Template& Templates::Built(Template& source) {
    if (!source.isBuilt) source.tree = Build(source, {}, source.errors, source.gaps);
    // Set even if the build failed, so that the errors are kept and not worked out again at each
    // call.
    source.isBuilt = true;
    return source;
}

// ---- Access ----

Templates::Template* Templates::Find(std::string_view name) {
    const auto found = templates_.find(name);
    return found == templates_.end() ? nullptr : found->second.get();
}

Object* Templates::Load(std::string_view name) {
    Template* source = Find(name);
    if (!source) return nullptr;
    // Logged at each call, not only at the one that builds. A name that isn't known gives none and
    // logs nothing.
    LogMistakes(Built(*source).errors);
    // Whoever loads a template by itself can't fill its gaps, so here they count as mistakes.
    LogMistakes(source->gaps);
    return source->gaps.empty() ? source->tree.get() : nullptr;
}

void Templates::Prepare(std::string_view name) {
    if (Template* source = Find(name)) Built(*source);
}

Object& Templates::Require(std::string_view name) {
    if (Object* tree = Load(name)) return *tree;
    throw std::runtime_error("The template '" + std::string(name) + "' " +
                             (Has(name) ? "has mistakes" : "is missing"));
}

std::vector<ContentError> Templates::Check(std::string_view name) {
    Template* source = Find(name);
    if (!source) return {};
    std::vector<ContentError> errors = Built(*source).errors;
    if (source->gaps.empty()) return errors;
    // isIncluded is set only when an includer is built, so all have to be. It is done only when
    // there are gaps to judge.
    for (auto& [otherName, other] : templates_) Built(*other); // to learn who is included
    if (!source->isIncluded) errors.insert(errors.end(), source->gaps.begin(), source->gaps.end());
    return errors;
}

// Building is what parses the text. A template with mistakes still has its nodes, as long as the
// parsing itself worked.
const Node* Templates::Source(std::string_view name) {
    Template* source = Find(name);
    return source && Built(*source).parsed ? &*source->parsed : nullptr;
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
    auto& entry = templates_[std::move(name)];
    // Keeps the file of a template that has one, so its messages still name it; tree, errors and
    // parsed nodes start anew.
    if (!entry) entry = std::make_unique<Template>();
    *entry = {.file = entry->file, .text = std::move(text)};
}

void Templates::Forget() {
    // The text is kept because a template without a file has no other source.
    for (auto& [name, source] : templates_) *source = {.file = source->file, .text = source->text};
}

bool Loading::IsDone() {
    // The first call in a later frame does the whole load at once. A Loading made in frame 10 says
    // false throughout frame 10 and loads when asked in frame 11. It is done even if the result is
    // none, so it isn't tried again.
    if (!done_ && TheWorld().clock.frame > since_) {
        result_ = templates->Load(name_);
        done_ = true;
    }
    return done_;
}
