// Walks through the menus to a game as a person does, by touching them.
#pragma once

#include "runtime/drive/Journal.h"
#include "runtime/object/Routine.h"

#include <optional>
#include <set>
#include <string>

class Road {
public:
    // Wants to know all that the journal is told, to see where it stands.
    void Hear(std::string_view event, Journal::Values values);
    bool IsOpen(std::string_view popup) const { return popups_.contains(popup); }
    const std::string& RunningGame() const { return game_; } // none between games

    void GoHome() { routine_ = ToHome(); }
    // From the start, or from the list after another game. Without a count, two play if the game lets them.
    void GoToGame(std::string game, std::string players, std::string difficulty) {
        routine_ = ToGame(std::move(game), std::move(players), std::move(difficulty));
    }
    // From the end of a game, past the house advert that may lie before it.
    void GoToList() { routine_ = ToList(); }
    // These two pause where there is something to see, and note it in the journal: "banner" and "card";
    // then "tutorial" and "tutorial_end" around one showing of it, and "page" at the start of each page.
    void GoToCard(std::string game, std::string players) {
        routine_ = ToCard(std::move(game), std::move(players), true);
    }
    void GoToTutorial(std::string game, std::string players) {
        routine_ = ToTutorial(std::move(game), std::move(players));
    }
    // The pixels that the open tutorial fills; none without one.
    static std::optional<Rect> TutorialArea();

    // Once a frame. Throws std::runtime_error where the road does not lead on.
    void Walk();
    // The same before people's eyes: nothing is dragged, and whoever touches the screen takes over. Where the
    // road does not lead on, it leaves them.
    void WalkUntilTouched();
    bool HasArrived() const { return routine_.HasEnded(); }

private:
    Routine ToHome();
    Routine ToList();
    Routine ToGame(std::string game, std::string players, std::string difficulty);
    Routine ToCard(std::string game, std::string players, bool pauses);
    Routine ToTutorial(std::string game, std::string players);
    Routine WatchSlide();
    Routine WatchPages(int count);
    Routine Tap(std::string path);

    std::set<std::string, std::less<>> popups_;
    std::string game_;
    Routine routine_;
    bool isWatched_ = false;
};
