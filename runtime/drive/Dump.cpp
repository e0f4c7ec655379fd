/*
 * Walks the object tree or the list of waiting routines and hands what it finds to a writer, one
 * call for an object or a routine. Values go out as views into local strings, so a writer that
 * keeps them must copy them.
 */
#include "runtime/drive/Dump.h"

#include "runtime/base/Text.h"
#include "runtime/object/Describe.h"
#include "runtime/object/Routine.h"

static std::string FieldsText(Component& component) {
    // Being enabled is the normal case and isn't told.
    std::string text = component.IsEnabled() ? "" : "enabled: false";
    component.Type().EachField(
        [&](const Field& field) { AddFieldText(text, field.name, field.kind->text(field.in(component))); });
    return text;
}

static void DumpObject(const Object& object, const DumpWriter& write) {
    // Pose and activity are left out where they have their default, except for the position, which
    // is told even at zero.
    std::vector<std::pair<std::string_view, std::string>> texts = {{"path", object.Path()}};
    if (!object.IsActiveSelf()) texts.emplace_back("active", "false");
    texts.emplace_back("at", FieldText(object.Position()));
    if (!(object.Euler() == Vec3())) texts.emplace_back("turn", FieldText(object.Euler()));
    if (!(object.WorldScale() == Vec3(1, 1, 1))) texts.emplace_back("scale", FieldText(object.WorldScale()));
    for (const auto& component : object.Components()) {
        // Two of one type share their name.
        const std::string_view name = component->Type().name;
        // A second component of a type is appended to the first one's text, as "a | b", so that a
        // name comes up once in the line.
        if (const auto twin = std::ranges::find(texts, name, &decltype(texts)::value_type::first);
            twin != texts.end())
            twin->second += " | " + FieldsText(*component);
        else
            texts.emplace_back(name, FieldsText(*component));
    }
    // Made only when texts is complete: the values point into its strings, which a growing vector
    // would move.
    std::vector<JournalValue> values;
    for (const auto& [name, text] : texts) values.emplace_back(name, text);
    write("object", values);
}

void DumpObjects(const Object& top, std::string_view folder, const DumpWriter& write) {
    // The folder may stand anywhere in the path of the file that the type names.
    const auto isFromFolder = [&](const auto& component) {
        return component->Type().file.find(folder) != std::string::npos;
    };
    // An inactive object is still written itself; the walk stops before its children. An object
    // that the folder filter leaves out doesn't stop it.
    if (folder.empty() || std::ranges::any_of(top.Components(), isFromFolder)) DumpObject(top, write);
    if (!top.IsActiveSelf()) return;
    for (const Object& child : top.Children()) DumpObjects(child, folder, write);
}

static std::string WaitText(const Wait& wait) {
    switch (wait.kind) {
    case Wait::Kind::EndOfFrame:
        return "EndOfFrame";
    case Wait::Kind::PhysicsStep:
        return "NextPhysicsStep";
    case Wait::Kind::Seconds:
        return Format("Seconds({0})", wait.seconds);
    case Wait::Kind::RealSeconds:
        return Format("RealSeconds({0})", wait.seconds);
    case Wait::Kind::Until:
        return "Until";
    case Wait::Kind::Routine:
        return "another routine";
    default:
        return "NextFrame";
    }
}

void DumpRoutines(const Object& top, const DumpWriter& write) {
    for (const auto& [owner, routine] : TheWorld().AllRoutines().AllWaiting()) {
        // From the root every routine counts; otherwise its owner must sit on top or below it.
        if (&top != &TheWorld().Root() && &owner->object != &top && !owner->object.IsBelow(top)) continue;
        const std::string_view file = routine->WaitsAt().file_name();
        // These strings need names of their own, since the values below only refer to them.
        const std::string path = owner->object.Path(), wait = WaitText(routine->Waiting());
        // Only the file's own name is told. Without a slash rfind gives npos, and npos + 1 is 0,
        // which keeps the whole name.
        const std::string line =
            Format("{0}:{1}", file.substr(file.rfind('/') + 1), routine->WaitsAt().line());
        const JournalValue values[] = {
            {"path", path}, {"component", owner->Type().name}, {"waits", wait}, {"at", line}};
        write("routine", values);
    }
}
