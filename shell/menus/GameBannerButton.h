// A game in the list: its title and picture on its colour.
#pragma once

#include "frames/GameInfo.h"
#include "runtime/object/Component.h"

class Graphic;
class Image;
class Label;

namespace Ostrevan::Brisolas::Popups::GamesList {

class GameBannerButton : public Component {
public:
    Maybe<const Main::GameInfo> gameInfo = nullptr;
    Ref<Label> gameTitle;
    Ref<Image> picture;
    Ref<Graphic> face;
    Ref<Object> card; // all that is seen of it

    bool GameInfoIsValid() const;
    // Shows it if the game is for so many players.
    void Initialize(int playersCount);
    void GameModeValidation(int playersCount);
    void Pressed();
    void ResetGameBanner() { isGameBannerPressed = false; }

    // ---- In sight or not ----
    bool IsShown() const;
    void Hide();
    // With a little hop when it comes into sight.
    void Show(bool isInSight);
    // With the list, one after the other.
    void Arrive(int number);

    void OnCreated() override;

private:
    int gameModeNumber = 0; // the player count that it was last set up for
    bool isGameBannerValid = false, isGameBannerPressed = false;
};

} // namespace Ostrevan::Brisolas::Popups::GamesList
