// What only shows, and changes no outcome.
#include "games/party_one/sliding_puzzle/SlidingPuzzleBoard.h"
#include "games/party_one/sliding_puzzle/SlidingPuzzleGameController.h"

namespace Ostrevan::Brisolas::SlidingPuzzle {

// A piece's number lights up while the piece is in its place.
class PieceNumber : public Component {
public:
    Ref<SlidingPuzzleButton> piece;
    Ref<Object> light;
    SoundRef sound;

    void OnLateFrame() override {
        const SlidingPuzzleGameController& game = **SlidingPuzzleGameController::Instance;
        const bool isShuffled = game.canTap() || game.gameWon();
        const bool isHome = isShuffled && SlidingPuzzleLayoutOrganizer::Instance->IsHome(*piece);
        if (isHome == light->IsActiveSelf()) return;
        light->SetActive(isHome);
        if (!isHome) return;
        RastelTween::Punch(light, 1.5f, 1, 0.25f);
        AudioManagerExtensionMethod::Play(sound, {.channel = 4, .playOnEmptyChannel = false});
    }
};
DESCRIBE(PieceNumber, Component) { FIELDS(piece, light, sound); }

// Watches the gap, grows eager as the picture comes together, and cheers when it is whole.
class Painter : public Component {
public:
    Ref<Character> character;

    void OnLateFrame() override {
        const Ref<SlidingPuzzleLayoutOrganizer> board = *SlidingPuzzleLayoutOrganizer::Instance;
        if (!board) return;
        const SlidingPuzzleGameController& game = **SlidingPuzzleGameController::Instance;
        const auto home =
            std::ranges::count_if(board->pieces, [&](auto& each) { return board->IsHome(*each); });
        character->target = game.GhostPiece;
        character->mood = game.finalImage->IsActive()            ? Face::Mood::Cheer
                          : 2 * home > std::ssize(board->pieces) ? Face::Mood::Eager
                                                                 : Face::Mood::Calm;
    }
};
DESCRIBE(Painter, Component) { FIELDS(character); }

} // namespace Ostrevan::Brisolas::SlidingPuzzle
