// The computer does not roll. It ranks every pair of die and piece, and its difficulty says how far up the
// ranking it tends to reach.
#include "games/board/ludo/LudoController.h"

namespace Ostrevan::NPlayers::Ludo {

// While all pieces are locked one chance decides between a six with a random piece and five dice
// without a piece. Otherwise each pair that leads to a slot is listed, and the stable sort leaves
// equal values in order of die, then piece.
std::vector<LudoController::BotOption> LudoController::GetBotOptionsList() const {
    if (AreAllLocked(Player::BLUE)) {
        if (TheWorld().random.Chance(chanceOf6WithAllLocked))
            return {{6, RastelFramework::RandomElemento(bluePieces)}};
        return {{1, nullptr}, {2, nullptr}, {3, nullptr}, {4, nullptr}, {5, nullptr}};
    }
    std::vector<BotOption> options;
    for (int die = 1; die <= 6; ++die)
        for (const Ref<Piece>& piece : bluePieces)
            if (piece->GetSlotAfterMove(die)) options.push_back({die, piece});
    std::ranges::stable_sort(options, {}, [this](const BotOption& option) { return GetMoveValue(option); });
    return options;
}

int LudoController::GetMoveValue(const BotOption& move) const {
    // Piece and slot are both used unchecked, so an option without a piece must not come here; the
    // list returns those before it sorts.
    const Slot& target = *move.piece->GetSlotAfterMove(move.die);
    const auto isOpponent = [](const Ref<Piece>& piece) { return piece->player != Player::BLUE; };
    if (target.isFinal) return 0;
    if (!target.isSafePlace && std::ranges::any_of(target.currentPieces, isOpponent)) return 1;
    if (move.die == 6) return move.piece->isLocked ? 3 : 2;
    return target.isSafePlace ? 4 : 5;
}

LudoController::BotOption LudoController::GetBotMove() const {
    const std::vector<BotOption> options = GetBotOptionsList();
    const Curve& curve = OfDifficulty(difficultySetting, botEasyCurve, botMediumCurve, botHardCurve);
    const float quality = curve.At(TheWorld().random.Float(0, 1));
    const int count = int(options.size());
    // Quality 1 gives index 0. With nine options 0.5 gives floor(4.5) = 4, the fifth, and 0 gives
    // 9, which the clamp brings back to 8, the last.
    return options.at(std::size_t(std::clamp(int(std::floor((1 - quality) * float(count))), 0, count - 1)));
}

} // namespace Ostrevan::NPlayers::Ludo
