/*
 * Reads a position from Forsyth-Edwards Notation and writes its placement back, with one letter
 * table for both directions. The reader fills the square array and the bitboards together, so they
 * name the same pieces, and then holds castling rights and the en passant square against the
 * pieces just placed. It leaves the hash at zero.
 */
#include "games/board/chess/engine/BoardState.h"

#include <sstream>
#include <stdexcept>

namespace Ostrevan::Vazaziri::Chess2::Engine {

namespace {

// The letter of each Piece::Index().
constexpr std::string_view Letters = "pnbrqk.KQRBNP";

} // namespace

BoardState::BoardState(const std::string& fen) {
    const auto require = [&](bool isSound) {
        if (!isSound) throw std::invalid_argument("Not a chess position: \"" + fen + "\"");
    };
    std::istringstream fields(fen);
    // A read past the end leaves enPassant as it is, so a missing last field means none. A missing
    // castling field stays empty and takes away all four rights.
    std::string placement, side, castling, enPassant = "-";
    fields >> placement >> side >> castling >> enPassant;

    int file = 0, rank = 7;
    for (const char letter : placement) {
        if (letter == '/') {
            require(file == 8 && rank > 0);
            file = 0;
            --rank;
        } else if (letter >= '1' && letter <= '8') {
            file += letter - '0';
        } else {
            const std::size_t index = Letters.find(letter);
            require(file < 8 && letter != '.' && index != Letters.npos);
            // The place in Letters less 6 is the piece number: 'p' at 0 gives -6, 'K' at 7 gives
            // 1.
            CurrentBoardPosition[file + 8 * rank] = {std::int8_t(int(index) - 6)};
            PieceToBitboard[index] |= BitOf(file + 8 * rank);
            ++file;
        }
        require(file <= 8);
    }
    require(file == 8 && rank == 0 && (side == "w" || side == "b"));
    SideToMove = side == "w" ? Side::White : Side::Black;

    // Rights without their pieces in place would move pieces that are not there.
    for (std::size_t right = 0; right < Castlings.size(); ++right) {
        const Castling& way = Castlings[right];
        if (castling.find(way.letter) == castling.npos) {
            CastlingAndEnPassant.DisableCastlingRights(1 << right);
            continue;
        }
        require(CurrentBoardPosition[way.king] == OfSide(Piece::WhiteKing, way.side));
        require(CurrentBoardPosition[way.rook] == OfSide(Piece::WhiteRook, way.side));
    }
    if (enPassant != "-") {
        // With White to move, d6 is 43 and the pawn that passed it stands on 43 - 8 = 35, d5. The
        // rank is checked before that index is used, which keeps it on the board.
        const int square = Constants::AlgebraicToIntegerIndex(enPassant), pawn = square - 8 * SideToMove;
        require(square / 8 == (SideToMove == Side::White ? 5 : 2) &&
                CurrentBoardPosition[square] == Piece::None);
        require(CurrentBoardPosition[pawn] == OfSide(Piece::WhitePawn, -SideToMove));
        CastlingAndEnPassant.SetEnPassantSquare(square);
    }
}

std::string BoardState::ToFenString() const {
    std::string text;
    for (int rank = 7; rank >= 0; --rank) {
        int empty = 0;
        // A run of no squares writes nothing, so a 0 never gets into the text.
        const auto writeEmpty = [&] {
            if (empty > 0) text += std::to_string(empty);
            empty = 0;
        };
        for (int file = 0; file < 8; ++file) {
            const Piece piece = CurrentBoardPosition[file + 8 * rank];
            if (piece == Piece::None) {
                ++empty;
            } else {
                writeEmpty();
                text += Letters[piece.Index()];
            }
        }
        writeEmpty();
        if (rank > 0) text += '/';
    }
    return text + " w KQkq - 0 1";
}

} // namespace Ostrevan::Vazaziri::Chess2::Engine
