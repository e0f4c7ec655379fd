// Services for where there are none: each answers at once and quietly, and as a script wants it (see
// Answers). What can be asked, and the usual answers, stand at the top of StandIns.cpp.
#pragma once

#include "runtime/services/Services.h"

class Answers;

struct StandInHooks {
    // A full-screen advert puts the app to sleep and wakes it up again.
    std::function<void(bool asleep)> sleep;
    // Opens an address outside the app; false where nothing takes it. Without it addresses are only checked
    // and noted.
    std::function<bool(const std::string& address)> open;
    // Writes into the app's preferences, as a consent form does.
    std::function<void(const std::string& key, const std::string& text)> remember;
};

// `answers` must outlive the services.
Services MakeStandIns(Answers& answers, StandInHooks hooks = {});

// Whether an address may be given to the system: http, https, mailto or market, and no character that has no
// place in an address.
bool MayOpen(const std::string& address);

// Lets this computer tell its language, country, screen and memory, for a run with a window.
void AskThisComputer(Answers& answers);
// Opens an address with the system's own program for it, without a shell. A computer has no store's app.
bool OpenOnThisComputer(const std::string& address);
