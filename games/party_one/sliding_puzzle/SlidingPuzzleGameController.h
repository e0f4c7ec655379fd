// One person slides the pieces of a picture back into place. The score counts the moves.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::SlidingPuzzle {

class SlidingPuzzleGameController : public LevelController {
public:
    static inline PerWorld<Ref<SlidingPuzzleGameController>> Instance;

    Ref<Object> EasyGame, MediumGame, HardGame; // models of the boards
    std::vector<PictureRef> EasyGameImages, MediumGameImages, HardGameImages;
    float moveSpeed = 0.5f; // in the board's own units
    Ref<SpriteRenderer> ImageReference, winImage;
    Ref<Object> finalImage;
    Ref<Object> InvisibleBarrier; // of the interface, so that no ray meets it
    std::vector<Ref<Particles>> winParticles;
    Ref<SoundSource> audioSource;
    SoundRef Slide, InvalidMove, winSFX;

    Ref<Object> GameHolder, GhostPiece; // the board, and its empty piece
    std::vector<PictureRef> Sprites;    // this difficulty's

    void InstantiateGame(const std::vector<PictureRef>& possibleImages, Object& boardTemplate);
    void AddPunto() { IncreasePlayerScore(Player::RED, 1, false); }
    void Play(const SoundRef& sound);
    void EndGame();
    Routine FadeInImage(float time, Ref<SpriteRenderer> image);

    void OnCreated() override { *Instance = this; }
    void OnStarted() override;

private:
    Routine Celebrate();

    bool isSolved_ = false; // the frame hears of it only after the fade
};

} // namespace Ostrevan::Brisolas::SlidingPuzzle
