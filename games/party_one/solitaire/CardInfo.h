// The value of a playing card, apart from any object that shows it.
#pragma once

#include "runtime/base/EnumNames.h"

#include <array>
#include <string>

namespace Ostrevan::Brisolas::Solitaire {

enum class Suit { HEARTS, DIAMONDS, CLUBS, SPADES };
ENUM_NAMES(Suit, HEARTS, DIAMONDS, CLUBS, SPADES)

inline constexpr int ACE = 1, JACK = 11, KING = 13, SUITS = 4;

inline bool IsRed(Suit suit) { return suit == Suit::HEARTS || suit == Suit::DIAMONDS; }

struct CardInfo {
    int number = ACE;
    Suit suit = Suit::HEARTS;

    CardInfo() = default;
    CardInfo(int number, Suit suit) : number(number), suit(suit) {}

    bool Equals(const CardInfo& other) const { return number == other.number && suit == other.suit; }
    bool operator==(const CardInfo& other) const { return Equals(other); }
    // "12 HEARTS"
    std::string ToString() const { return std::to_string(number) + ' ' + std::string(NameOf(suit)); }
};

// A map with a place for each card of the deck, so that it never allocates.
template <class T> struct PerCard : std::array<T, SUITS * KING> {
    T& operator[](CardInfo info) { return this->at(IndexOf(info)); }
    const T& operator[](CardInfo info) const { return this->at(IndexOf(info)); }

private:
    static std::size_t IndexOf(CardInfo info) {
        return std::size_t(int(info.suit) * KING + info.number - ACE);
    }
};

} // namespace Ostrevan::Brisolas::Solitaire
