// A child who knows the method: row by row from the top, the last two of a row together, and the two bottom
// rows column by column.
#include "games/party_one/sliding_puzzle/SlidingPuzzleBoard.h"
#include "games/party_one/sliding_puzzle/SlidingPuzzleGameController.h"

#include <set>

namespace Ostrevan::Brisolas::SlidingPuzzle {

// Keeps no plan between taps: each turn it reads the board afresh, finds the first unfinished step
// and taps the first move towards it.
class SlidingPuzzleHand : public Hand {
    using Slots = std::vector<int>;
    using Group = std::array<int, 4>; // where the gap is, then up to three pieces; -1 for none

    void Play() override {
        const Ref<SlidingPuzzleGameController> game = *SlidingPuzzleGameController::Instance;
        if (!game || !game->canTap() || game->InvisibleBarrier->IsActive() || !Every(0.6f)) return;
        const SlidingPuzzleLayoutOrganizer& board = **SlidingPuzzleLayoutOrganizer::Instance;
        size_ = int(board.gameField.x);
        // Indexed by piece, giving the slot where it lies: on three columns, (2, -1) is slot 5.
        // The empty piece is the last, so the last entry is the gap.
        Slots slotOf;
        for (const Ref<SlidingPuzzleButton>& piece : board.pieces)
            slotOf.push_back(int(piece->PositionInGrid.x) - int(piece->PositionInGrid.y) * size_);

        Slots done;
        for (const Slots& pieces : Steps()) {
            // The steps before this one are finished, and their slots are in done.
            if (std::ranges::any_of(pieces, [&](int piece) { return slotOf[piece] != piece; })) {
                // The search names a slot, and this finds the piece lying there. An answer of -1
                // matches none, and nothing is tapped.
                const auto next = std::ranges::find(slotOf, FirstMove(pieces, slotOf, done));
                if (next != slotOf.end())
                    Tap(AimAt(ScreenPoint(board.pieces[next - slotOf.begin()]->object)));
                return;
            }
            done.insert(done.end(), pieces.begin(), pieces.end());
        }
    }

    std::vector<Slots> Steps() const {
        // For n = 3 the steps are {0}, {1, 2}, {3, 6} and {4, 5, 7}.
        const int n = size_, lastButOneRow = (n - 2) * n;
        std::vector<Slots> steps;
        for (int slot = 0; slot < lastButOneRow; ++slot) {
            if (slot % n < n - 2) steps.push_back({slot});
            // With its left neighbour fixed, the corner could be reached only from below, where
            // piece and gap can't pass each other. So the two are solved as one step.
            if (slot % n == n - 2) steps.push_back({slot, slot + 1});
        }
        for (int slot = lastButOneRow; slot < lastButOneRow + n - 2; ++slot)
            steps.push_back({slot, slot + n});
        // The last square of four: with three pieces home, the gap is in the remaining slot.
        steps.push_back({n * n - n - 2, n * n - n - 1, n * n - 2});
        return steps;
    }

    // A breadth-first search for the slot to tap, which brings these pieces home and leaves those done alone.
    int FirstMove(const Slots& pieces, const Slots& slotOf, const Slots& done) const {
        // Other pieces aren't told apart, which keeps the number of states small.
        Group start = {slotOf.back(), -1, -1, -1};
        std::ranges::transform(pieces, start.begin() + 1, [&](int piece) { return slotOf[piece]; });
        std::vector<std::pair<Group, int>> queue = {{start, -1}};
        std::set<Group> seen = {start};
        for (std::size_t i = 0; i < queue.size(); ++i) {
            const auto [group, first] = queue[i];
            // The gap isn't compared; it may end up anywhere.
            if (std::equal(pieces.begin(), pieces.end(), group.begin() + 1)) return first;
            const int gap = group[0];
            // Left and right need the column test: on three columns, gap 3 minus 1 would be slot
            // 2, the end of the row above.
            for (const int slot : {gap - size_, gap + size_, gap % size_ > 0 ? gap - 1 : -1,
                                   gap % size_ < size_ - 1 ? gap + 1 : -1}) {
                if (slot < 0 || slot >= size_ * size_ || std::ranges::count(done, slot) > 0) continue;
                Group next = group;
                // The piece in the tapped slot moves into the gap: {8, 5, -1, -1} with slot 5
                // becomes {5, 8, -1, -1}.
                std::ranges::replace(next, slot, gap);
                next[0] = slot;
                // The first tap is passed along the whole path, so the path itself needn't be
                // stored.
                if (seen.insert(next).second) queue.emplace_back(next, first < 0 ? slot : first);
            }
        }
        return -1;
    }

    int size_ = 0;
};
static const Hands::Of<SlidingPuzzleHand> slidingPuzzleHand("SlidingPuzzle");

} // namespace Ostrevan::Brisolas::SlidingPuzzle
