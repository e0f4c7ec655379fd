// A square of the board. The template links them: one ring for each count of players, and a home lane for
// each seat.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::NPlayers::Ludo {

class Piece;

class Slot : public Component {
public:
    bool isSafePlace = false; // nobody is captured here
    bool hasPadlock = false;
    bool blockedIn3P = false, blockedIn2P = false,
         greyIn2PG = false; // notes for designers; nothing reads them
    float pitch = 1;        // of a hop onto a coloured slot
    bool isColored = false; // it belongs to `player`
    Player player = Player::RED;
    bool isFinal = false;                  // a goal
    std::vector<Ref<Piece>> currentPieces; // in the order of their arrival
    Ref<Slot> nextSlot;                    // none after a goal
    bool isBridge = false;                 // a home lane branches off here ...
    Ref<Slot> nextColoredSlot;             // ... and begins with this slot
    Ref<SpriteRenderer> sprite;
    Ref<Object> padlock;
    Ref<Slot> nextSlot2P, nextSlot3P; // take the place of `nextSlot` when fewer play

    void AddPiece(Piece& piece);
    void RemovePiece(Piece& piece);
    // -1 for a piece that is not here.
    int GetIndex(const Piece& piece) const;
    void UpdateSortingLayers();
    // Bursts the padlock.
    void Unlock();

    void OnStarted() override;
};

} // namespace Ostrevan::NPlayers::Ludo
