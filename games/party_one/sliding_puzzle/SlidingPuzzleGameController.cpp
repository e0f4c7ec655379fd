/*
 * Sets up the board for the chosen difficulty and closes the game when it is solved. The start
 * picks the pictures and the model, and the copied board then reads the pictures from here. When
 * the board reports all pieces home, EndGame lets the celebration run once, and the result is
 * announced after the fade.
 */
#include "games/party_one/sliding_puzzle/SlidingPuzzleGameController.h"

namespace Ostrevan::Brisolas::SlidingPuzzle {

DESCRIBE(SlidingPuzzleGameController, LevelController) {
    FIELDS(EasyGame, MediumGame, HardGame, ImageReference, winImage, finalImage, InvisibleBarrier,
           audioSource, moveSpeed, winParticles, Slide, InvalidMove, winSFX);
    NOT_EMPTY(EasyGameImages, MediumGameImages, HardGameImages);
}

void SlidingPuzzleGameController::OnStarted() {
    LevelController::OnStarted();
    gameView()->ShowBannerAd();
    if (difficultySetting > Difficulty::Hard)
        throw std::invalid_argument("There is no board for this difficulty");
    InstantiateGame(OfDifficulty(difficultySetting, EasyGameImages, MediumGameImages, HardGameImages),
                    *OfDifficulty(difficultySetting, EasyGame, MediumGame, HardGame));
}

void SlidingPuzzleGameController::InstantiateGame(const std::vector<PictureRef>& possibleImages,
                                                  Object& boardTemplate) {
    // Must be set before the copy is made, as the board draws its picture from this list when it
    // starts.
    Sprites = possibleImages;
    GameHolder = boardTemplate.Copy(&object);
    GameHolder->SetActive(true);
}

void SlidingPuzzleGameController::Play(const SoundRef& sound) {
    audioSource->clip = sound;
    audioSource->Play();
}

void SlidingPuzzleGameController::EndGame() {
    // PositionCheck runs as each slide ends, so a solved board may be reported twice. The first
    // call raises the flag; later ones are just logged.
    if (std::exchange(isSolved_, true) || gameWon()) return Log::Info("Game already ended!");
    Run(Celebrate());
}

Routine SlidingPuzzleGameController::Celebrate() {
    // Stops further taps, so the solved board stays as it is during the fade.
    InvisibleBarrier->SetActive(true);
    // The Painter cheers as soon as this is active, before the fade is over.
    finalImage->SetActive(true);
    winImage->picture = ImageReference->picture;
    Play(winSFX);
    co_await FadeInImage(0.8f, winImage);
    for (const Ref<Particles>& particles : winParticles) particles->Play();
    GameFinishedSingle(GameFinishedState::SINGLE_WIN, 0);
}

Routine SlidingPuzzleGameController::FadeInImage(float time, Ref<SpriteRenderer> image) {
    image->color = {1, 1, 1, 0};
    co_await OverTime(time, [&](float part) { image->color.a = part; });
}

} // namespace Ostrevan::Brisolas::SlidingPuzzle
