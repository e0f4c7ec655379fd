// Asks for a rating once the app has been opened often enough, over enough days. The window's buttons are
// wired to the four answers; all but `ValutaDopo` are final.
#pragma once

#include "framework/Singleton.h"
#include "runtime/object/FieldKind.h"

class ValutaApp : public Singleton<ValutaApp> {
public:
    struct ParametriMail {
        std::string mail, oggetto = "What I don't like", messaggio; // joined as they are, without escaping
    };

    std::string linkPlayStoreAndroid; // empty: this app's own page
    ParametriMail parametriMail;
    int accensioniNecessarie = 15, giorniNecessari = 5;
    Ref<Object> finestraValutazione;

    int accensioni = 0;
    long long dataPrimoAccesso = 0; // local time, in tenths of microseconds since the year 1
    bool promptMostratoInQuestaSessione = false;

    bool shouldShow() const;
    // Shows the window if it should, and says so.
    bool ChiediValutazione();
    void MostraPrompt() { ChiediValutazione(); }

    void ValutaYes();
    void ValutaNo();
    void ValutaDopo();
    void SpedisciMail();

    void ApriMarket();
    // Forgets the final answer.
    void CancellaSalvataggio();
    void OnStarted() override;
};
RECORD_FIELDS(ValutaApp::ParametriMail, mail, oggetto, messaggio)
