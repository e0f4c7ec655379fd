// Walks through the menus to a game as a person does, by touching them.
#pragma once

#include "runtime/object/Routine.h"

#include <set>
#include <string>

class Road {
public:
    using Popups = std::set<std::string, std::less<>>;

    // Without a game there is no way to go. The popups are those that are open, kept up to date by the owner.
    Road(std::string game, std::string players, std::string difficulty, const Popups& popups);

    // Once a frame.
    void Walk() { routine_.Step(); }
    bool HasArrived() const { return routine_.HasEnded(); }

private:
    Routine Start(std::string game, std::string players, std::string difficulty);
    Routine ScrollTo(Ref<Object> banner);
    static Routine Tap(std::string path);

    const Popups& popups_;
    Routine routine_;
};
