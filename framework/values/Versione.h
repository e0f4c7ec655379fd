// A version of three numbers, "1.10.3".
#pragma once

#include <compare>
#include <string>
#include <string_view>

class Versione {
public:
    std::string stringaVersione;
    int majorVersion = 0, minorVersion = 0, hotfixVersion = 0;

    // What is missing or unreadable counts as 0; unreadable parts are warned of.
    explicit Versione(std::string_view testo);

    const std::string& ToString() const { return stringaVersione; }
    void Stampa() const;

    std::strong_ordering operator<=>(const Versione& other) const;
    bool operator==(const Versione& other) const { return Equals(other); }
    bool Equals(const Versione& other) const { return (*this <=> other) == 0; }
};
