/*
 * Text from the content becomes wires here, and wires become calls. Each entry is split into path,
 * type, operation and constant; the target is resolved before the operation, which is looked up on
 * the target's type and then decides how a constant is read. An entry that fails one of these
 * lookups gives no wire, and the others are kept.
 */
#include "runtime/object/Event.h"

#include "runtime/object/Describe.h"
#include "runtime/object/ObjectTree.h"

void Wire::Call(const void* argument) const {
    if (!target.IsHeld()) return;
    Component& component = *target.Raw();
    // A constant from the content wins over what the event hands over.
    RunStep(component, operation->name.c_str(),
            [&] { operation->call(component, constant ? constant.get() : argument); });
}

// "path:Type.Operation(constant)"
static bool ReadWire(Wire& wire, const Node& node, ContentReader& reader, const FieldKind* argument) {
    std::string text = node.text, constant;
    // 'TrisController.PressPlace(4)' has its bracket at index 25 of 28 characters, so '4' is cut
    // out and 25 characters remain. This comes before the search for the last dot, which would
    // otherwise find the one in '(0.5)'.
    const std::size_t open = text.find('(');
    if (open != std::string::npos && text.ends_with(')')) {
        constant = text.substr(open + 1, text.size() - open - 2);
        text.resize(open);
    }
    const std::size_t colon = text.find(':'), dot = text.rfind('.');
    if (!node.IsText() || dot == std::string::npos) {
        reader.Expected(node, "an operation like 'Board:Shaker.Shake' or 'TrisController.PressPlace(4)'");
        return false;
    }
    const std::size_t typeBegins = colon == std::string::npos ? 0 : colon + 1;
    const std::string typeName = text.substr(typeBegins, dot - typeBegins),
                      operationName = text.substr(dot + 1);
    const ComponentType* type = reader.FindType({.line = node.line, .text = typeName});
    if (!type) return false;

    if (colon != std::string::npos) {
        Node path = node;
        path.text = text.substr(0, colon);
        wire.target = reader.Find(path, *type);
        if (!wire.target) return false;
    }
    // The nearest object wins: the walk starts at the one being read and ends once a target is
    // set.
    for (const Object* object = reader.current; object && !wire.target; object = object->Parent())
        for (const auto& component : object->Components())
            if (component->Type().Is(*type)) wire.target = *component;
    if (!wire.target) {
        reader.Fail(node, "neither '" + reader.current->name + "' nor an object above it has a " + typeName);
        return false;
    }

    wire.operation = wire.target->Type().FindOperation(operationName);
    if (!wire.operation) {
        std::vector<std::string> names;
        for (const ComponentType* t = type; t; t = t->base)
            for (const Operation& operation : t->operations) names.push_back(operation.name);
        reader.Fail(node, typeName + " has no operation '" + operationName + "'" +
                              Instead(operationName, names, "it has"));
        return false;
    }
    if (!wire.operation->argument) return true;
    if (open != std::string::npos) {
        wire.constant = wire.operation->makeArgument();
        Node value = node;
        // The copied node is still a text, so a constant is never read as a list.
        value.text = constant;
        wire.operation->argument->read(wire.constant.get(), value, reader);
    } else if (wire.operation->argument != argument) {
        // Kinds are compared by address, without conversion: an event that gives an int does not
        // fit an operation that takes a float.
        reader.Fail(node, "'" + operationName +
                              "' needs a value that this event does not give: write it in brackets");
        return false;
    }
    return true;
}

std::vector<Wire> Wire::Read(const Node& node, ContentReader& reader, const FieldKind* argument) {
    std::vector<Wire> wires;
    const auto add = [&](const Node& item) {
        Wire wire;
        if (ReadWire(wire, item, reader, argument)) wires.push_back(std::move(wire));
    };
    if (node.IsList())
        for (const Node& item : node.items) add(item);
    else
        add(node);
    return wires;
}

std::vector<Wire> Wire::Copy(const std::vector<Wire>& wires) {
    std::vector<Wire> copies = wires;
    // Only the target moves to the new tree; the operation and the constant stay shared with the
    // original.
    for (Wire& wire : copies) wire.target = TreeCopy::TwinOf(wire.target.Get());
    return copies;
}
