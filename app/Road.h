// Walks through the menus to a game as a person does, by touching them.
#pragma once

#include "runtime/drive/Journal.h"
#include "runtime/object/Routine.h"

#include <set>
#include <string>

class Road {
public:
    // Wants to know all that the journal is told, to see where it stands.
    void Hear(std::string_view event, Journal::Values values);
    bool IsOpen(std::string_view popup) const { return popups_.contains(popup); }
    const std::string& RunningGame() const { return game_; } // none between games

    void GoHome() { routine_ = ToHome(); }
    // From the start, or from the list after another game.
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

    std::set<std::string, std::less<>> popups_;
    std::string game_;
    Routine routine_;
};
