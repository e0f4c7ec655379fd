// Prefabs: trees of objects written as YAML and loaded by name (docs/templates.md describes the format).
//
// A template is kept as a tree that is not part of the world; to use it is to copy it:
//
//   if (Object* tris = templates->Load("Tris")) tris->Copy(container);
#pragma once

#include "runtime/base/Node.h"
#include "runtime/object/World.h"

class Templates {
public:
    Templates();
    ~Templates();

    // None if there is no such template, or if it or what it includes has a mistake. Mistakes are logged as
    // errors, each with its line.
    Object* Load(std::string_view name);
    // Reads it before it is needed. What is wrong with it is for Load to tell.
    void Prepare(std::string_view name);
    // For what the app can't do without: throws where Load gives none.
    Object& Require(std::string_view name);
    // What Load would log, and warnings. A template that others include may leave required fields to them.
    std::vector<ContentError> Check(std::string_view name);
    // As it is written; none if it can't be parsed, which Check tells.
    const Node* Source(std::string_view name);
    std::vector<std::string> Names() const;
    bool Has(std::string_view name) const;
    // Empty where it has none.
    std::string FileOf(std::string_view name);

    // A template without a file, or another text for one that has a file; for tests.
    void AddText(std::string name, std::string text);
    // Hot reload: reads the files again at the next Load, so that tuning needs no new start. What was copied
    // stays.
    void Forget();

private:
    struct Template;
    struct Builder;
    std::unique_ptr<Object> Build(Template& source, const Node& arguments, std::vector<ContentError>& errors,
                                  std::vector<ContentError>& gaps);
    Template& Built(Template& source);
    Template* Find(std::string_view name);

    std::map<std::string, std::unique_ptr<Template>, std::less<>> templates_;
};

extern PerWorld<Templates> templates;

// A template that loads asynchronously. It always arrives on a later frame, and may turn out to be none.
class Loading {
public:
    explicit Loading(std::string name) : name_(std::move(name)), since_(TheWorld().clock.frame) {}
    bool IsDone();
    Object* Result() const { return result_; }

private:
    std::string name_;
    std::int64_t since_;
    bool done_ = false;
    Object* result_ = nullptr;
};
