/*
 * Looks up the colours and pitches of a side and plays its sounds. Each lookup normalizes the
 * player first, so players with the same normalized side get the same values, and OfSeat then
 * picks among them in the order red, blue, green, yellow. The play methods convert their Giocatore
 * to a Player before they ask for a pitch.
 */
#include "games/party_one/dots_boxes/Crayons.h"

namespace Ostrevan::Brisolas::DotsBoxes {

DESCRIBE(DotsBoxesColors, Component) {
    FIELDS(_lineStaticColor, _redLineColor, _redBoxColor, _redBackgroundColor, _blueLineColor, _blueBoxColor,
           _blueBackgroundColor, _greenLineColor, _greenBoxColor, _greenBackgroundColor, _yellowLineColor,
           _yellowBoxColor, _yellowBackgroundColor);
}

DESCRIBE(DotsBoxesAudio, Component) {
    FIELDS(_lineCompletedSFX, _boxCompletedSFX, _redLineSoundPitch, _redBoxSoundPitch, _blueLineSoundPitch,
           _blueBoxSoundPitch, _greenLineSoundPitch, _greenBoxSoundPitch, _yellowLineSoundPitch,
           _yellowBoxSoundPitch);
}

void DotsBoxesColors::UpdateColorsForPlayer(Player giocatore, Color& lineColor, Color& boxColor,
                                            Color& backgroundColor) const {
    // A value outside ALL_PLAYERS gets transparent black three times, so the caller is not left
    // with the colours of an earlier player.
    if (std::ranges::count(ALL_PLAYERS, giocatore) == 0) {
        lineColor = boxColor = backgroundColor = {0, 0, 0, 0};
        return;
    }
    const Player side = PlayerMethods::Normalize(giocatore);
    lineColor = OfSeat(side, _redLineColor, _blueLineColor, _greenLineColor, _yellowLineColor);
    boxColor = OfSeat(side, _redBoxColor, _blueBoxColor, _greenBoxColor, _yellowBoxColor);
    backgroundColor = OfSeat(side, _redBackgroundColor, _blueBackgroundColor, _greenBackgroundColor,
                             _yellowBackgroundColor);
}

float DotsBoxesAudio::GetPitchForLineSFX(Player player) const {
    // There is no test against ALL_PLAYERS here as there is for the colours; red's pitch is handed
    // over once more as a fifth value.
    return OfSeat(PlayerMethods::Normalize(player), _redLineSoundPitch, _blueLineSoundPitch,
                  _greenLineSoundPitch, _yellowLineSoundPitch, _redLineSoundPitch);
}

float DotsBoxesAudio::GetPitchForBoxSFX(Player player) const {
    return OfSeat(PlayerMethods::Normalize(player), _redBoxSoundPitch, _blueBoxSoundPitch,
                  _greenBoxSoundPitch, _yellowBoxSoundPitch, _redBoxSoundPitch);
}

void DotsBoxesAudio::PlayLineSFX(Giocatore giocatore) {
    // Set before each Play, as one source serves all sides and still holds the pitch of the last.
    _lineCompletedSFX->pitch = GetPitchForLineSFX(GiocatoreMethods::ToPlayer(giocatore));
    _lineCompletedSFX->Play();
}

void DotsBoxesAudio::PlayBoxSFX(Giocatore giocatore) {
    _boxCompletedSFX->pitch = GetPitchForBoxSFX(GiocatoreMethods::ToPlayer(giocatore));
    _boxCompletedSFX->Play();
}

} // namespace Ostrevan::Brisolas::DotsBoxes
