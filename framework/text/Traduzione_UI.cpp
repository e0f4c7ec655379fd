/*
 * Puts the entry for one language on the object's label at the start and again whenever Traduci is
 * called. The list comes from the asset or from the component's own entries.
 */
#include "framework/text/Traduzione_UI.h"

#include "runtime/base/Unicode.h"
#include "runtime/object/Describe.h"
#include "runtime/services/WorldServices.h"

RECORD_FIELDS(Traduzione_UI::ListaTraduzioni, listaElementi)
DESCRIBE(Traduzione_UI, Component) {
    FIELDS(toUpperCase, debug, lingua, usaStringaGlobale, assetTraduzione, listaTraduzioni);
    OPERATIONS(Traduci);
}
DESCRIBE(SimulaLinguaggio, Component) { FIELDS(lingua); }

void Traduzione_UI::OnStarted() {
    if (!debug) lingua = services->device->Language();
    Traduci();
}

void Traduzione_UI::Traduci() {
    scritta = Scritta(object);
    // A reference, so the asset's entries overwrite the component's own list; an empty asset only
    // warns and leaves that list in use.
    std::vector<Traduzione>& own = listaTraduzioni.listaElementi;
    if (usaStringaGlobale) {
        if (assetTraduzione.listaTraduzioni.empty())
            PlatformLog(LogLevel::Warning,
                        "TRADUZIONE " + object.name + " non hai impostato l'asset di traduzione!");
        else
            own = assetTraduzione.listaTraduzioni;
    }
    const Traduzione* text = StringaTradotta::Trova(own, lingua);
    if (!text) return;
    // Capitals follow the language of the entry found, which after a fallback is not the device's.
    scritta.SetText(toUpperCase ? ToUpper(text->testo, text->lingua) : text->testo);
    if (text->resize != 0) scritta.SetSize(float(text->resize));
}
