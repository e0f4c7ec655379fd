// The board: a grid of linked spaces, the pieces on them, and the finger that picks a space.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::NPlayers::Collapse {

inline constexpr int FIRST_PIECE_NUMBER = 3, BURSTING_NUMBER = 4;
// A full piece waits so long before it bursts, and as long again before its burst is over.
inline constexpr float BURST_SECONDS = 0.5f;

// A jelly cell. Its value is the number of its eyes, which reads the same from every seat.
class CollapseBoardPiece : public Component {
public:
    Ref<SpriteRenderer> _pieceSprite;
    Ref<Object> _pieceNumber1, _pieceNumber2, _pieceNumber3, _pieceNumber4;
    float _expandAnimationDuration = 0.3f;
    TipoCurvaAnimazione _expandAnimationEase = TipoCurvaAnimazione::Smooth;
    Ref<Object> look;                    // what swells and wobbles
    std::vector<float> sizes;            // for each value
    std::map<Player, PictureRef> shapes; // tell the seats apart without colour

    float ExpandAnimationDuration() const { return _expandAnimationDuration; }

    void ConfigurePiece(Color pieceColor, int pieceNumber);
    void ConfigurePiece(Color pieceColor);
    void ConfigurePiece(int pieceNumber);
    void TakeShapeOf(Player player);
    void AnimatePieceToBoardSpace(Vec3 spacePosition, bool increaseSortingOrder);
    void Wobble();
    // Switches it off, to be used again.
    void Retire();

private:
    float size_ = 1;
    bool isRaised_ = false;
};

class ICollapseTouchable {
public:
    virtual ~ICollapseTouchable() = default;
    virtual void OnTouchBegin() = 0;
    virtual void OnTouchEnded() = 0;
};

class CollapseBoardSpace;
using Space = Ref<CollapseBoardSpace>;
using Spaces = std::vector<Space>;

class CollapseBoardSpace : public Component, public ICollapseTouchable {
public:
    Ref<SpriteRenderer> _boardHighlight;
    Color _boardHighlightRedColor, _boardHighlightBlueColor, _boardHighlightGreenColor,
        _boardHighlightYellowColor;
    Ref<SpriteRenderer> invitation; // shown where a first piece may go
    Event<Space> OnBoardSpaceTouched;

    // Owner and value stay recorded after the piece is gone.
    Player PiecePlayer() const { return _piecePlayer; }
    void SetPiecePlayer(Player player) { _piecePlayer = player; }
    int PieceNumber() const { return _pieceNumber; }
    void SetPieceNumber(int number) { _pieceNumber = number; }
    const Spaces& SpacesConnnected() const { return _spacesConnnected; }
    void SetSpacesConnnected(Spaces spaces) { _spacesConnnected = std::move(spaces); }

    bool PieceIsEmpty() const { return !_pieceConnnected; }
    std::optional<Player> GetPiecePlayerValid() const;
    bool PieceIsReadyToExpand() const { return _pieceNumber == BURSTING_NUMBER; }
    // The value that is seen there: 0 without a piece.
    int ShownNumber() const { return PieceIsEmpty() ? 0 : _pieceNumber; }

    void ConnectPiece(Ref<CollapseBoardPiece> boardPiece, Player player, Color color, int number);
    void UpgradePiece();
    void StealPiece(Player playerStealing, Color color);
    void DestroyPiece();
    void WobblePiece();

    void HighlightSpaceOfPlayer(Player player);
    void InviteFirstPiece(Color color);
    void DisableHighlight();
    void UpdateHighlightColor();

    void OnTouchBegin() override {}
    void OnTouchEnded() override { OnBoardSpaceTouched.Invoke(this); }
    void OnCreated() override { _boardHighlightBaseColor = _boardHighlight->color; }

private:
    Color _boardHighlightBaseColor;
    Player _piecePlayer{}; // nobody's, until it has had a piece
    int _pieceNumber = 0;
    Ref<CollapseBoardPiece> _pieceConnnected;
    Spaces _spacesConnnected;
};

class CollapseBoardLayout : public Component {
public:
    int _boardNumberOfRows = 0, _boardNumberOfColumns = 0;
    int _boardSpacingValue = 1; // half the distance between neighbours
    Space _boardSpaceTemplate;

    // Row by row from the top left.
    Spaces ConstructBoardLayout();
    void ConnectBoardSpaces(const Spaces& spaces) const;
};

// A tap counts for the space under the finger when it is lifted.
class CollapseInput : public Component {
public:
    Ref<Camera> _camera;
    bool _inputIsActive = false;

    void SetInputActive(bool active);
    void SetInputActive(bool active, float delay);
    void OnFrame() override;

private:
    ICollapseTouchable* TouchableAt(Vec2 pixel) const;
};

} // namespace Ostrevan::NPlayers::Collapse
