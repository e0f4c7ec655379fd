// The rules: the first to press owns the turn, and scores if a fruit lies on the block.
#pragma once

#include "games/party_one/duell/DuellGameInput.h"
#include "games/party_one/duell/Effects.h"
#include "games/party_one/duell/ItemsController.h"
#include "games/party_one/duell/SaberCPU.h"

namespace Ostrevan::Brisolas::Duell {

// The referee between buttons, sabers, items and effects. Its handlers share three fields: who was
// first, who has played, and whether the match is over.
class DuellController : public ControllerLivello {
public:
    Ref<SaberController> _saberRed, _saberRed2, _saberYellow, _saberGreen, _saberBlue, _saberBlue2;
    // Needed in every match: it is told of new items even when no computer plays.
    Ref<SaberCPU> _saberBlueCPU;
    Ref<DuellGameInput> _gameInput;
    Ref<EffectsController> _effectsController;
    Ref<ItemsController> _itemsController;
    Ref<CameraController> _cameraController;
    float _delayOnTurnCompleted = 0; // until the next item, or the victory screen

    void OnCreated() override;
    void RegisterGameEvents();
    void ConfigureSaberIsPlaying();
    void Inizializza() override;
    void ConfigureCPU();

    void OnCreatedNewItem();
    void OnSaberPressed(SaberController& saber, SaberType saberType);
    void OnSaberCutTriggered(SaberType saberType);
    void OnSaberHitTriggered(SaberType saberType);
    void OnSaberHitCompleted(SaberType saberType);
    void OnSaberResetCompleted(SaberType saberType);
    void IncreaseScoreForSaber(SaberType saberType);
    void OnVictoryAchieved(Giocatore) { _victoryAchieved = true; }
    void ResetTurn();
    Routine ResetRoutine();

private:
    std::array<std::pair<Player, SaberController*>, 6> Sabers() const;
    void BeginTurn();

    // None until somebody presses in this turn. It keeps its value through the pause, so that a
    // blade swung then is not taken for the first.
    SaberType _saberFirstToPlay = SaberType::None;
    // A type without an entry counts as not played.
    std::map<SaberType, bool> _saberPlayedThisTurn;
    // Stays true once set, and no press or new turn gets past it.
    bool _victoryAchieved = false;
};

} // namespace Ostrevan::Brisolas::Duell
