// Each side's colours and pitches. Partners share theirs.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::DotsBoxes {

// One set of three colours for each side, and one colour shared by all.
class DotsBoxesColors : public Component {
public:
    Color _lineStaticColor; // of all lines but the latest
    Color _redLineColor, _redBoxColor, _redBackgroundColor;
    Color _blueLineColor, _blueBoxColor, _blueBackgroundColor;
    Color _greenLineColor, _greenBoxColor, _greenBackgroundColor;
    Color _yellowLineColor, _yellowBoxColor, _yellowBackgroundColor;

    // Overwrites all three references on every call, whatever they held before.
    void UpdateColorsForPlayer(Player giocatore, Color& lineColor, Color& boxColor,
                               Color& backgroundColor) const;
    Color GetLineStaticColor() const { return _lineStaticColor; }
};

// The sides share one sound for lines and one for boxes, and differ by pitch alone.
class DotsBoxesAudio : public Component {
public:
    Ref<SoundSource> _lineCompletedSFX, _boxCompletedSFX;
    // Sides whose pitches are left at 1 sound alike.
    float _redLineSoundPitch = 1, _redBoxSoundPitch = 1, _blueLineSoundPitch = 1, _blueBoxSoundPitch = 1;
    float _greenLineSoundPitch = 1, _greenBoxSoundPitch = 1, _yellowLineSoundPitch = 1,
          _yellowBoxSoundPitch = 1;

    void PlayLineSFX(Giocatore giocatore);
    void PlayBoxSFX(Giocatore giocatore);
    // These take a Player, while the play methods take a Giocatore and convert it.
    float GetPitchForLineSFX(Player player) const;
    float GetPitchForBoxSFX(Player player) const;
};

} // namespace Ostrevan::Brisolas::DotsBoxes
