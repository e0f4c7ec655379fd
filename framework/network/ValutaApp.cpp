/*
 * Counts launches, remembers the date of the first, and decides from both whether to ask for a
 * rating. OnStarted loads the numbers that shouldShow compares, so it has to run first. A final
 * answer is a key in the store that ends both the counting and the asking, while a postponement
 * lives only in memory.
 */
#include "framework/network/ValutaApp.h"

#include "framework/transition/Transizione.h"
#include "runtime/base/Culture.h"
#include "runtime/object/Describe.h"
#include "runtime/services/WorldServices.h"
#include "shared/utils/ApplicationUtil.h"
#include "shared/utils/Now.h"

#include <climits>

DESCRIBE(ValutaApp, Component) {
    FIELDS(finestraValutazione, linkPlayStoreAndroid, parametriMail, accensioniNecessarie, giorniNecessari);
    OPERATIONS(ChiediValutazione, MostraPrompt, ValutaYes, ValutaNo, ValutaDopo, SpedisciMail, ApriMarket,
               CancellaSalvataggio);
}

static constexpr const char* LAUNCHES_KEY = "ValutaApp_accensioni";
static constexpr const char* FIRST_LAUNCH_KEY = "ValutaApp_dataPrimoAccesso";
static constexpr const char* ANSWERED_KEY = "ValutaApp_promptValutaMostrato";
static constexpr long long TICKS_A_DAY = 864'000'000'000;

// DateTime() is the year 1, and the factor 10 turns microseconds into ticks. A day is 86,400
// seconds of 10,000,000 ticks.
static long long TicksNow() {
    return (Ostrevan::Shared::Utils::LocalNow().ToUnix() - DateTime().ToUnix()) * 10;
}

void ValutaApp::OnStarted() {
    Store& store = services->store;
    if (store.Has(ANSWERED_KEY)) return;
    // The cap comes before the addition, so a stored INT_MAX stays as it is instead of
    // overflowing.
    accensioni = std::min(store.GetInt(LAUNCHES_KEY), INT_MAX - 1) + 1;
    store.SetInt(LAUNCHES_KEY, accensioni);
    // Kept as text because it doesn't fit an int. Without a readable date the waiting time starts
    // now.
    dataPrimoAccesso = Culture::ReadInteger(store.GetText(FIRST_LAUNCH_KEY)).value_or(TicksNow());
    store.SetText(FIRST_LAUNCH_KEY, std::to_string(dataPrimoAccesso));
    store.Flush();
}

bool ValutaApp::shouldShow() const {
    if (services->store.Has(ANSWERED_KEY) || promptMostratoInQuestaSessione) return false;
    // Both limits are inclusive: with 15 and 5, the 15th launch exactly five days after the first
    // is enough.
    return accensioni >= accensioniNecessarie &&
           dataPrimoAccesso <= TicksNow() - giorniNecessari * TICKS_A_DAY;
}

bool ValutaApp::ChiediValutazione() {
    const bool shows = shouldShow();
    if (shows && finestraValutazione) TransizioneExtensionMethod::Appari(finestraValutazione);
    return shows;
}

void ValutaApp::ValutaNo() {
    services->store.SetInt(ANSWERED_KEY, 1);
    services->store.Flush();
    if (const Ref<Object> window = finestraValutazione)
        TransizioneExtensionMethod::Scompari(window, [window] { window->Destroy(); });
}

void ValutaApp::ValutaYes() {
    ValutaNo();
    ApriMarket();
}

void ValutaApp::SpedisciMail() {
    ValutaNo();
    services->links->Open("mailto:" + parametriMail.mail + "?subject=" + parametriMail.oggetto +
                          "&body=" + parametriMail.messaggio);
}

void ValutaApp::ValutaDopo() {
    // Not stored, so the next launch may ask again.
    promptMostratoInQuestaSessione = true;
    if (finestraValutazione) TransizioneExtensionMethod::Scompari(finestraValutazione, true);
}

void ValutaApp::ApriMarket() {
    using Ostrevan::Shared::Utils::ApplicationUtil;
    if (linkPlayStoreAndroid.empty())
        ApplicationUtil::RequestStoreReview();
    else
        ApplicationUtil::OpenURL(linkPlayStoreAndroid);
}

void ValutaApp::CancellaSalvataggio() { services->store.Remove(ANSWERED_KEY); }
