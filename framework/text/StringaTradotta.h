// A text in several languages. In content, by language; the first one serves everybody else:
//
//   title: {en: Tug of war, it: Tiro alla fune, de: {testo: Seilziehen, resize: 40}}
//   title: {en: Tug of war, it: Tiro alla fune, debug: true, lingua: it}      in Italian on every device
#pragma once

#include "runtime/object/FieldKind.h"

#include <array>

// All that players read is in these. The utility library's table has its columns in this order.
inline constexpr std::array LANGUAGES = {"en", "pt", "de", "it", "es", "fr"};

struct Traduzione {
    std::string lingua = "en"; // as the device names it
    std::string testo;
    int resize = 0; // size of the letters; 0 keeps the label's
};
RECORD_FIELDS(Traduzione, lingua, testo, resize)

class StringaTradotta {
public:
    bool debug = false; // answers in `lingua` on every device
    std::string lingua = "en";
    std::vector<Traduzione> listaTraduzioni = {{.lingua = "en"}, {.lingua = "it"}};

    // In the device's language; empty when there is no text at all.
    std::string GetStringaTradotta() const;
    int GetResize() const;
    // The first one in a language, or else the first of all; none when there is no text at all.
    static const Traduzione* Trova(const std::vector<Traduzione>& lista, std::string_view lingua);

private:
    const Traduzione* Trova() const;
};
FIELD_CODEC(StringaTradotta)

// What the texts of a template lack.
std::vector<ContentError> CheckLanguages(std::string_view name);
