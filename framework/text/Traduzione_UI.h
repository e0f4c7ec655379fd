// Writes a text in the device's language onto the label or the text in the world on its object:
//
//   Label: {size: 60}
//   Traduzione_UI: {assetTraduzione: {en: Play, it: Gioca}}
#pragma once

#include "framework/Singleton.h"
#include "framework/graphics/Scritta.h"
#include "framework/text/StringaTradotta.h"

class Traduzione_UI : public Component {
public:
    struct ListaTraduzioni {
        std::vector<Traduzione> listaElementi;
    };

    bool toUpperCase = false;
    bool debug = false; // stays with `lingua` on every device
    std::string lingua = "en";
    bool usaStringaGlobale = true;                          // takes its list from `assetTraduzione`
    StringaTradotta assetTraduzione{.listaTraduzioni = {}}; // missing while it has no entries
    ListaTraduzioni listaTraduzioni;
    Scritta scritta;

    // By itself once, before its first frame; whoever changes the texts calls it again.
    void Traduci();

    void OnStarted() override;
};

// Keeps the language that somebody would like to try.
class SimulaLinguaggio : public Singleton<SimulaLinguaggio> {
public:
    std::string lingua = "en";
};
