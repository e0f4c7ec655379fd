// Walks through the menus to a game as a person does, by touching them.
#pragma once

#include "runtime/object/Routine.h"

#include <set>
#include <string>

class Road {
public:
    using Popups = std::set<std::string, std::less<>>;

    // The popups are those that are open, kept up to date by the owner.
    explicit Road(const Popups& popups) : popups_(popups) {}
    void GoHome() { routine_ = ToHome(); }
    void GoToGame(std::string game, std::string players, std::string difficulty) {
        routine_ = ToGame(std::move(game), std::move(players), std::move(difficulty));
    }

    // Once a frame.
    void Walk() { routine_.Step(); }
    bool HasArrived() const { return routine_.HasEnded(); }

private:
    Routine ToHome();
    Routine ToGame(std::string game, std::string players, std::string difficulty);
    Routine ScrollTo(Ref<Object> banner);
    static Routine Tap(std::string path);

    const Popups& popups_;
    Routine routine_;
};
