// Values in files, one for each key. New code takes a model (shared/models/ModelBase.h) instead.
//
// Mind the defaults: Salva and Carica name the file by the plain key, Esiste and Cancella by its Base64.
// What the file system refuses, and a file that is no Base64 or JSON, throws. A key that leads out of the
// folder is refused with a warning.
#pragma once

#include "framework/hub/Texts.h"
#include "runtime/base/PlatformLog.h"
#include "runtime/object/World.h"

// The app's own files, the program's folder, or one that the caller names.
enum class TipoPercorsoSalvataggio { Automatico, Portable, Manuale };

class SaveManager {
public:
    static constexpr const char* cartellaSalvataggio = "saveData";
    static constexpr const char* estensione = ".dat";
    static inline PerWorld<std::string> percorso;
    static inline PerWorld<bool> inizializzato;

    static void Inizializza(TipoPercorsoSalvataggio percorsoSalvataggio = TipoPercorsoSalvataggio::Automatico,
                            const std::string& percorsoManuale = {});
    static std::string GetDataPath();
    static std::string PrendiPercorsoSalvataggio();

    // Gives what it wrote; nothing for a key that is refused.
    template <class T> static std::optional<std::string> Salva(std::string_view chiave, const T& valore,
                                                               bool valoreCriptato = true,
                                                               bool nomeFileCriptato = false) {
        if constexpr (std::is_same_v<T, DateTime>) {
            PlatformLog(LogLevel::Warning,
                        "SaveManager: Attento! Non salvare direttamente DateTime ma convertilo in long!");
            return Salva(chiave, SenzaCampi(), valoreCriptato, nomeFileCriptato);
        } else {
            return Scrivi(chiave, RastelFramework::ConvertiInStringa(chiave, valore, valoreCriptato),
                          nomeFileCriptato);
        }
    }
    template <class T>
    static T Carica(std::string_view chiave, bool valoreCriptato = true, bool nomeFileCriptato = false) {
        return RastelFramework::ConvertiInOggetto<T>(Leggi(chiave, valoreCriptato, nomeFileCriptato));
    }
    static bool Esiste(std::string_view chiave, bool criptato = true);
    // Whether there was such a file.
    static bool Cancella(std::string_view chiave, bool nomeFileCriptato = true);
    // Leaves the folders inside alone.
    static void CancellaTutto();

private:
    // All that JSON keeps of a date.
    struct SenzaCampi {
        friend void VisitRecord(SenzaCampi*, const SenzaCampi*, auto&&) {}
    };

    static std::optional<std::string> Scrivi(std::string_view chiave, std::string contenuto,
                                             bool nomeFileCriptato);
    static std::string Leggi(std::string_view chiave, bool valoreCriptato, bool nomeFileCriptato);
};
