#include "runtime/services/StandIns.h"

#include "runtime/base/PlatformLog.h"
#include "runtime/services/Answers.h"
#include "runtime/web/PageOverlay.h"

#include <SDL.h>
#include <algorithm>
#include <sstream>
#include <stdexcept>

namespace {

// Everything that can be asked, with its usual answer.
constexpr std::pair<const char*, const char*> QUESTIONS[] = {
    {"platform.check", "Available"}, // or the name of what is wrong
    {"platform.fix", "ok"},

    {"values", ""}, // [KEY] is a value of the server; only those that a script tells are there
    {"values.defaults", "ok"},
    {"values.ready", "ok"},
    {"values.fetch", "ok"},
    {"values.status", "success"}, // or pending, throttled SECONDS, error, invalid
    {"values.activate", "ok"},

    {"adverts.start", "ok"},
    {"adverts.load", "fail no advert"}, // [AD UNIT], as all below
    {"adverts.show", "ok"},             // a refusal throws; a display that fails is told later
    {"adverts.display", "ok"},
    {"adverts.revenue", "0"},
    {"adverts.reward", "yes"}, // or no: closed too early
    {"adverts.close", "ok"},
    {"adverts.banner", "0"}, // height
    {"adverts.tablet", "no"},
    {"adverts.density", "1"},
    {"bids.start", "ok"},
    {"bids.request", "fail no bid"}, // [SLOT]

    {"consent.update", "ok"},
    {"consent.form", "ok"},
    {"consent.options", "ok"},
    {"consent.status", "not-required"}, // or unknown, required, obtained
    {"consent.ads", "yes"},
    {"consent.purposes", ""}, // what people choose in a form: one 0 or 1 a purpose

    {"notifications.channel", "ok"},
    {"notifications.permission", "yes"},
    {"notifications.opened", ""}, // the data of the one that opened the app

    {"hangs.installed", "yes"},
    {"hangs.running", "yes"},
    {"links.open", "yes"},
    {"links.app", "no"}, // [PACKAGE] is installed

    {"device.model", "Computer"},
    {"device.system", "Linux"},
    {"device.sdk", "34"},
    {"device.memory", "8192"}, // MB
    {"device.free-memory", "4096"},
    {"device.airplane", "no"},
    {"device.network", "local"}, // or mobile, none
    {"device.language", "en"},
    {"device.country", ""},
    {"device.dpi", "420"},
    {"device.refresh-rate", "60"},
    {"device.insets", "0 0 0 0"}, // left, top, right, bottom
    {"app.name", "Brisolas"},
    {"app.version", "1.0.0"}, // until the app tells its release's
    {"app.package", "com.ostrevan.brisolas"},
    {"app.sandbox", "sandboxed"}, // or unknown, none, broken
};

class Asker {
public:
    explicit Asker(Answers& answers) : answers_(answers) {}

protected:
    // `detail` is what QUESTIONS shows in brackets, such as an ad unit or a package, and narrows
    // the question to that one thing.
    std::string Text(const char* question, const std::string& detail = {}) const {
        return answers_.Get(question, detail);
    }
    // Reads the number at the start of the text and ignores what follows: "60 Hz" gives 60, while
    // "fast" or an empty text throws.
    double Number(const char* question, const std::string& detail = {}) const {
        const std::string text = Text(question, detail);
        std::istringstream stream(text);
        double number = 0;
        if (!(stream >> number)) throw std::runtime_error(std::string(question) + ": no number in " + text);
        return number;
    }
    int Whole(const char* question) const {
        // Clamped first, as converting a double beyond the range of int is undefined: 3000000000
        // gives 2147483647. Fractions are cut off, so 34.9 gives 34.
        return int(std::clamp(Number(question), -2147483648.0, 2147483647.0));
    }
    bool Yes(const char* question, const std::string& detail = {}) const {
        return Choice<bool>(question, {{"yes", true}, {"no", false}}, detail);
    }
    // Compares the whole text, capitals and blanks included. A word that is not among the choices
    // throws instead of falling back to one of them, so "Yes" is no answer to a yes-or-no
    // question.
    template <class T> T Choice(const char* question,
                                std::initializer_list<std::pair<const char*, T>> choices,
                                const std::string& detail = {}) const {
        const std::string text = Text(question, detail);
        for (const auto& [name, value] : choices) {
            if (text == name) return value;
        }
        throw std::runtime_error(std::string(question) + " cannot be '" + text + "'");
    }
    void Ask(const char* question, const std::string& detail, OnDone onDone) {
        // The callback is moved into the lambda because the answer comes after this call has
        // returned. It may be empty; the question is asked all the same.
        answers_.Ask(question, detail, [onDone = std::move(onDone)](const Answer& answer) {
            if (onDone) onDone(answer.Error());
        });
    }
    void Note(const char* question, const std::string& text = {}) const { answers_.Note(question, text); }

    Answers& answers_;
};

class StandInPlatform : public PlatformServices, Asker {
public:
    using Asker::Asker;
    void Check(std::function<void(const std::string&)> onStatus) override {
        // Hands on the text and not `Error()`, since the status is a name whether things are well
        // or not. `onStatus` is called without a test, so it must hold a function.
        answers_.Ask("platform.check", {}, [onStatus](const Answer& answer) { onStatus(answer.text); });
    }
    void Fix(OnDone onDone) override { Ask("platform.fix", {}, std::move(onDone)); }
};

class StandInValues : public RemoteValues, Asker {
public:
    using Asker::Asker;
    void SetDefaults(const std::map<std::string, std::string>& values, OnDone onDone) override {
        // Replaces the earlier defaults as a whole and at once, whatever the answer to the
        // question will be.
        defaults_ = values;
        Ask("values.defaults", {}, std::move(onDone));
    }
    void EnsureReady(OnDone onDone) override { Ask("values.ready", {}, std::move(onDone)); }
    // Asks every time, whatever the age of the values, and stores nothing. `Get` reads the answers
    // directly, so it waits for neither this nor `Activate`.
    void Fetch(double, OnDone onDone) override { Ask("values.fetch", {}, std::move(onDone)); }
    // Worked out from the text at the moment of the call, not from how the last `Fetch` ended. A
    // script that wants a failed fetch has to tell both.
    FetchResult LastFetch() override {
        const std::string text = Text("values.status");
        if (text == "success") return {};
        if (text == "pending") return {FetchStatus::Pending};
        if (text == "error") return {FetchStatus::Failure, FetchFailure::Error};
        if (text == "invalid") return {FetchStatus::Failure, FetchFailure::Invalid};
        std::istringstream stream(text);
        std::string word;
        double seconds = 0;
        // "throttled 30" gives a failure with 30 seconds to wait. The number is required:
        // "throttled" alone goes on to the exception.
        if (stream >> word >> seconds && word == "throttled") {
            return {FetchStatus::Failure, FetchFailure::Throttled, seconds};
        }
        throw std::runtime_error("values.status cannot be '" + text + "'");
    }
    void Activate(OnDone onDone) override { Ask("values.activate", {}, std::move(onDone)); }
    Value Get(const std::string& key) override {
        // Has to come first: `Text` alone could not tell a server value that is empty from a key
        // that no script has told. After it come the defaults, and last an empty value marked
        // Static.
        if (answers_.IsTold("values", key)) return {Text("values", key), Source::Server};
        const auto found = defaults_.find(key);
        return found == defaults_.end() ? Value{} : Value{found->second, Source::Default};
    }

private:
    std::map<std::string, std::string> defaults_;
};

class StandInAnalytics : public Analytics, Asker {
public:
    using Asker::Asker;
    void SetCollecting(bool on) override { Note("analytics.collect", on ? "yes" : "no"); }
    void SetUserProperty(const std::string& name, const std::string& value) override {
        Note("analytics.property", name + "=" + value);
    }
    void Send(const std::string& event, const std::vector<Parameter>& parameters) override {
        std::ostringstream text;
        text << event;
        for (const auto& [name, value] : parameters) {
            // Event "level_end" with level 3 and time 1.5 is noted as "level_end level=3
            // time=1.5". `name` has a capture of its own because not every compiler lets a lambda
            // capture a structured binding directly.
            std::visit([&, &name = name](const auto& v) { text << ' ' << name << '=' << v; }, value);
        }
        Note("analytics.event", text.str());
    }
};

class StandInCrashReports : public CrashReports, Asker {
public:
    using Asker::Asker;
    void Write(const std::string& line) override { Note("crashes.line", line); }
    void Record(const std::string& type, const std::string& message) override {
        Note("crashes.exception", type + ": " + message);
    }
};

// Plays the life of an advert as events: `Load` makes it ready, `Show` uses it up, then come
// Displayed, RevenuePaid, perhaps RewardReceived, and Hidden. Waiting callbacks hold `this`, so
// the object must live until they are answered.
class StandInMediation : public AdMediation, Asker {
public:
    StandInMediation(Answers& answers, std::function<void(bool)> sleep)
        : Asker(answers),
          sleep_(std::move(sleep)) {}

    void Start(const std::vector<std::string>&, std::function<void(bool)> onStarted) override {
        answers_.Ask("adverts.start", {}, [onStarted](const Answer& answer) { onStarted(answer.ok); });
    }
    void Listen(std::function<void(const AdEvent&)> listener) override {
        listeners_.push_back(std::move(listener));
    }
    void SetExtra(const std::string& key, const std::string& value) override {
        Note("adverts.extra", key + "=" + value);
    }
    void SetUserConsent(bool given) override { Note("adverts.consent", given ? "yes" : "no"); }
    void SetMuted(bool muted) override {
        // Kept here too, since a note is only written and `Muted` needs the value back.
        muted_ = muted;
        Note("adverts.muted", muted ? "yes" : "no");
    }
    bool Muted() override { return muted_; }
    bool IsTablet() override { return Yes("adverts.tablet"); }
    float ScreenDensity() override { return float(Number("adverts.density")); }
    void SetDataProcessingOptions(const std::vector<std::string>& options) override {
        std::string all;
        for (const std::string& option : options) all += (all.empty() ? "" : " ") + option;
        Note("adverts.data-processing", all);
    }

    void Load(AdFormat format, const std::string& adUnit) override {
        // Format and ad unit are captured as copies, because the caller's string may be gone when
        // the answer comes.
        answers_.Ask("adverts.load", adUnit, [=, this](const Answer& answer) {
            // Entered before the event goes out, so that a listener that calls `IsReady` on Loaded
            // finds the advert.
            if (answer.ok) ready_.emplace_back(format, adUnit);
            Tell(answer.ok ? AdEvent::Kind::Loaded : AdEvent::Kind::LoadFailed, format, adUnit,
                 answer.Error());
        });
    }
    bool IsReady(AdFormat format, const std::string& adUnit) override {
        return std::find(ready_.begin(), ready_.end(), std::pair(format, adUnit)) != ready_.end();
    }
    void Show(AdFormat format, const std::string& adUnit) override {
        // Removes every entry of this format and unit: after two loads, one `Show` uses up both.
        std::erase(ready_, std::pair(format, adUnit));
        // Asked only for its refusal, which throws to the caller of `Show` before any event goes
        // out. The advert is no longer ready by then.
        Text("adverts.show", adUnit);
        answers_.Ask("adverts.display", adUnit, [=, this](const Answer& answer) {
            if (!answer.ok) return Tell(AdEvent::Kind::DisplayFailed, format, adUnit, answer.text);
            // The hook gets true before Displayed and false before Hidden, so listeners to Hidden
            // run when the sleep is over. A display that failed has returned above and leaves the
            // hook alone.
            if (sleep_) sleep_(true);
            Tell(AdEvent::Kind::Displayed, format, adUnit);
            Tell(AdEvent::Kind::RevenuePaid, format, adUnit);
            // The reward is told before Hidden, so whoever settles up on closing already knows of
            // it. For other formats the question is not even asked.
            if (format == AdFormat::Rewarded && Yes("adverts.reward", adUnit)) {
                Tell(AdEvent::Kind::RewardReceived, format, adUnit);
            }
            // Asked only once the display has been answered, so Hidden cannot overtake the events
            // above. The answer is not looked at: a failure closes the advert as well.
            answers_.Ask("adverts.close", adUnit, [=, this](const Answer&) {
                if (sleep_) sleep_(false);
                Tell(AdEvent::Kind::Hidden, format, adUnit);
            });
        });
    }

    void CreateBanner(const std::string& adUnit) override { Note("adverts.banner-created", adUnit); }
    void SetBannerBackground(const std::string&, Color) override {}
    void SetBannerWidth(const std::string&, float) override {}
    void SetBannerExtra(const std::string& adUnit, const std::string& key,
                        const std::string& value) override {
        Note("adverts.banner-extra", adUnit + " " + key + "=" + value);
    }
    void ShowBanner(const std::string& adUnit) override {
        Note("adverts.banner-shown", adUnit);
        // A height of 0, the usual answer, stands for a place without an advert, which earns
        // nothing. Otherwise revenue is told at each call.
        if (BannerHeight(adUnit) > 0) Tell(AdEvent::Kind::RevenuePaid, AdFormat::Banner, adUnit);
    }
    void HideBanner(const std::string& adUnit) override { Note("adverts.banner-hidden", adUnit); }
    float BannerHeight(const std::string& adUnit) override { return float(Number("adverts.banner", adUnit)); }

private:
    // Tells the listeners in the order in which they were added. The advert's info is filled for
    // failures too, but its revenue stays 0 except for RevenuePaid.
    void Tell(AdEvent::Kind kind, AdFormat format, const std::string& adUnit, const std::string& error = {}) {
        // Indexed by `AdFormat`, so the order has to be that of the enum: Rewarded is 3 and gives
        // "REWARDED".
        static constexpr const char* FORMATS[] = {"BANNER", "MREC", "INTER", "REWARDED"};
        AdEvent event{kind, format, adUnit, error, AdInfo{"stand-in", "1", FORMATS[int(format)]}};
        if (kind == AdEvent::Kind::RevenuePaid) event.info->revenue = Number("adverts.revenue", adUnit);
        // Goes through a copy, because a listener may call `Listen`, and a growing vector would
        // leave the loop with dangling iterators. A listener added that way hears its first event
        // next time.
        for (const auto& listener : std::vector(listeners_)) {
            Guarded("A listener to adverts failed", [&] { listener(event); });
        }
    }

    std::function<void(bool)> sleep_;
    std::vector<std::function<void(const AdEvent&)>> listeners_;
    // One entry for each load that succeeded and has not been shown since; duplicates are
    // possible.
    std::vector<std::pair<AdFormat, std::string>> ready_;
    bool muted_ = false;
};

class StandInBids : public BannerBids, Asker {
public:
    using Asker::Asker;
    // The answer is read only so that a refusal can throw.
    void Start(const std::string&) override { Text("bids.start"); }
    void SetAdNetwork(const std::string& network) override { Note("bids.network", network); }
    void Request(const std::string& slot, int, int,
                 std::function<void(bool, const std::string&)> onAnswer) override {
        // The size is not part of the question, so a slot gets the same kind of answer at any
        // width and height.
        answers_.Ask("bids.request", slot, [onAnswer](const Answer& a) { onAnswer(a.ok, a.text); });
    }
};

class StandInConsent : public ConsentPlatform, Asker {
public:
    StandInConsent(Answers& answers, decltype(StandInHooks::remember) remember)
        : Asker(answers),
          remember_(std::move(remember)) {}
    void Update(bool, OnDone onDone) override { Ask("consent.update", {}, std::move(onDone)); }
    void ShowFormIfRequired(OnDone onClosed) override { ShowForm("consent.form", std::move(onClosed)); }
    void ShowPrivacyOptions(OnDone onClosed) override { ShowForm("consent.options", std::move(onClosed)); }
    // Follows the script alone: closing a form does not turn required into obtained.
    Status GetStatus() override {
        return Choice<Status>("consent.status", {{"unknown", Status::Unknown},
                                                 {"not-required", Status::NotRequired},
                                                 {"required", Status::Required},
                                                 {"obtained", Status::Obtained}});
    }
    bool MayRequestAds() override { return Yes("consent.ads"); }

private:
    void ShowForm(const char* question, OnDone onClosed) {
        const std::string purposes = Text("consent.purposes");
        // Stored before the question is asked, so the preferences hold the choices when `onClosed`
        // runs. "101" consents to the first and third purpose but not the second. An empty text
        // stores nothing and leaves earlier choices as they are.
        if (remember_ && !purposes.empty()) remember_(PURPOSE_CONSENTS_KEY, purposes);
        Ask(question, {}, std::move(onClosed));
    }

    decltype(StandInHooks::remember) remember_;
};

class StandInNotifications : public NotificationCenter, Asker {
public:
    using Asker::Asker;
    void AddChannel(const std::string&, const std::string&, const std::string&, int) override {
        Text("notifications.channel");
    }
    bool AskPermission() override { return Yes("notifications.permission"); }
    void Schedule(const Notification& notification) override {
        std::ostringstream text;
        // Nothing is timed or shown; the note is the only trace. A delay of 60, title "Hi", text
        // "Come back" and data "gift" give "60 Hi: Come back gift".
        text << notification.delay << ' ' << notification.title << ": " << notification.text << ' '
             << notification.data;
        Note("notifications.scheduled", text.str());
    }
    void CancelScheduled() override { Note("notifications.cancelled"); }
    void ClearShown() override { Note("notifications.cleared"); }
    std::optional<std::string> OpenedBy() override {
        const std::string data = Text("notifications.opened");
        // Empty means that no notification opened the app, so one that carries no data looks the
        // same as none.
        return data.empty() ? std::nullopt : std::optional(data);
    }
};

// Keeps no state: `Start` does not make `IsRunning` true, and `ForceHang` leaves a note while the
// app runs on.
class StandInHangWatcher : public HangWatcher, Asker {
public:
    using Asker::Asker;
    bool IsInstalled() override { return Yes("hangs.installed"); }
    bool IsRunning() override { return Yes("hangs.running"); }
    void Start() override { Note("hangs.started"); }
    void Configure(int timeout, int delayBetweenRestarts) override {
        Note("hangs.configured", std::to_string(timeout) + " " + std::to_string(delayBetweenRestarts));
    }
    void ForceHang() override { Note("hangs.forced"); }
};

class StandInLinks : public Links, Asker {
public:
    StandInLinks(Answers& answers, decltype(StandInHooks::open) open)
        : Asker(answers),
          open_(std::move(open)) {}
    bool Open(const std::string& address) override {
        // Comes before the note, so "links.opened" lists only addresses of a permitted form.
        if (!MayOpen(address)) {
            PlatformLog(LogLevel::Warning, "This is no address to open: " + address);
            return false;
        }
        Note("links.opened", address);
        // The script's word comes first: on "no" the hook is not called. Without a hook, "yes"
        // alone counts as opened.
        return Yes("links.open", address) && (!open_ || open_(address));
    }
    bool HasApp(const std::string& packageId) override { return Yes("links.app", packageId); }
    // The same question as `HasApp`, so an app that is there can also be started. No program is
    // launched.
    bool StartApp(const std::string& packageId) override { return Yes("links.app", packageId); }
    void MoveAppToBackground() override { Note("links.background"); }

private:
    decltype(StandInHooks::open) open_;
};

// Reads each fact anew when asked, so a script can change it during the run. What the `Tell`
// methods throw is caught in `DeviceFacts`; from the others it reaches the caller.
class StandInDevice : public DeviceFacts, Asker {
public:
    using Asker::Asker;
    std::string Model() override { return Text("device.model"); }
    std::string System() override { return Text("device.system"); }
    int SdkLevel() override { return Whole("device.sdk"); }
    int MemoryMB() override { return Whole("device.memory"); }
    int FreeMemoryMB() override { return Whole("device.free-memory"); }
    bool AirplaneMode() override { return Yes("device.airplane"); }
    Network Reachability() override {
        return Choice<Network>(
            "device.network",
            {{"none", Network::None}, {"mobile", Network::Mobile}, {"local", Network::Local}});
    }
    std::string Country() override { return Text("device.country"); }
    float Dpi() override { return float(Number("device.dpi")); }
    double RefreshRate() override { return Number("device.refresh-rate"); }
    std::string AppName() override { return Text("app.name"); }
    std::string PackageId() override { return Text("app.package"); }
    Sandbox AppSandbox() override {
        return Choice<Sandbox>("app.sandbox", {{"unknown", Sandbox::Unknown},
                                               {"none", Sandbox::NotSandboxed},
                                               {"sandboxed", Sandbox::Sandboxed},
                                               {"broken", Sandbox::Broken}});
    }

protected:
    std::string TellLanguage() override { return Text("device.language"); }
    std::string TellAppVersion() override { return Text("app.version"); }
    Insets TellSafeInsets() override {
        // Asked for in every frame, and hardly ever another one.
        if (const std::string text = Text("device.insets"); text != insetsText_) {
            // Cleared first, because sscanf leaves alone what it cannot fill: "0 80" gives a top
            // of 80 and zeros for right and bottom, not leftovers of the text before.
            insets_ = {};
            std::sscanf(text.c_str(), "%f %f %f %f", &insets_.left, &insets_.top, &insets_.right,
                        &insets_.bottom);
            insetsText_ = text;
        }
        return insets_;
    }

private:
    std::string insetsText_;
    Insets insets_;
};

} // namespace

Services MakeStandIns(Answers& answers, StandInHooks hooks) {
    for (const auto& [question, usual] : QUESTIONS) answers.Know(question, usual);
    return {
        .platform = std::make_unique<StandInPlatform>(answers),
        .remoteValues = std::make_unique<StandInValues>(answers),
        .analytics = std::make_unique<StandInAnalytics>(answers),
        .crashReports = std::make_unique<StandInCrashReports>(answers),
        .adverts = std::make_unique<StandInMediation>(answers, std::move(hooks.sleep)),
        .bannerBids = std::make_unique<StandInBids>(answers),
        .consent = std::make_unique<StandInConsent>(answers, std::move(hooks.remember)),
        .notifications = std::make_unique<StandInNotifications>(answers),
        .hangWatcher = std::make_unique<StandInHangWatcher>(answers),
        .webPage = std::make_unique<PageOverlay>(),
        .links = std::make_unique<StandInLinks>(answers, std::move(hooks.open)),
        .device = std::make_unique<StandInDevice>(answers),
    };
}

bool MayOpen(const std::string& address) {
    const bool isMail = address.starts_with("mailto:"); // its subject and body may be plain words
    // Unsigned, since the bytes of UTF-8 letters are negative where char is signed, and the
    // comparison with a blank below would refuse them as control characters.
    for (unsigned char c : address) {
        // Has to stand before the next test, which refuses blanks together with tabs, line breaks
        // and other control characters.
        if (c == ' ' && isMail) continue;
        if (c <= ' ' || c == 0x7f || c == '"' || c == '<' || c == '>' || c == '\\') return false;
    }
    const std::size_t colon = address.find(':');
    if (colon == std::string::npos) return false;
    std::string scheme = address.substr(0, colon);
    std::transform(scheme.begin(), scheme.end(), scheme.begin(),
                   [](unsigned char c) { return std::tolower(c); });
    // With the colon at the very end this is an empty view and no exception, as a start equal to
    // the length is allowed.
    const std::string_view rest = std::string_view(address).substr(colon + 1);
    if (scheme == "mailto") return !rest.empty();
    return (scheme == "http" || scheme == "https" || scheme == "market") && rest.size() > 2 &&
           rest.starts_with("//");
}

// Puts what SDL knows of this machine under the names that `StandInDevice` asks for. A fact that
// SDL cannot tell is passed over, so no zero or empty reading replaces the answer at hand.
void AskThisComputer(Answers& answers) {
    const auto know = [&](const char* question, auto value) {
        answers.Know(question, std::to_string(value));
    };
    // SDL lists the preferred languages with the most wanted first, and only that one is used. The
    // list belongs to the caller, so its strings are copied before it is freed.
    if (SDL_Locale* preferred = SDL_GetPreferredLocales()) {
        // SDL leaves the country null when the system names only a language.
        const std::string country = preferred->country ? preferred->country : "";
        std::string language = preferred->language;
        // The app tells Chinese apart by script, not by country: "zh" with "TW" becomes "zh-Hant",
        // with "CN" or no country "zh-Hans".
        if (language == "zh") language += country == "TW" || country == "HK" ? "-Hant" : "-Hans";
        answers.Know("device.language", language);
        answers.Know("device.country", country);
        SDL_free(preferred);
    }
    SDL_DisplayMode mode;
    // SDL gives a rate of 0 when it does not know it.
    if (SDL_GetCurrentDisplayMode(0, &mode) == 0 && mode.refresh_rate > 0) {
        know("device.refresh-rate", mode.refresh_rate);
    }
    // Stored as text such as "96.000000", which `Number` reads back.
    if (float dpi = 0; SDL_GetDisplayDPI(0, &dpi, nullptr, nullptr) == 0 && dpi > 0) know("device.dpi", dpi);
    know("device.memory", SDL_GetSystemRAM());
}

bool OpenOnThisComputer(const std::string& address) {
    // Addresses that start with "market:" lead to a phone's app store, so they are refused here,
    // without a line in the log.
    if (!MayOpen(address) || address.starts_with("market:")) return false;
    // Zero means that the system took the address, not that a page has come up.
    if (SDL_OpenURL(address.c_str()) == 0) return true;
    PlatformLog(LogLevel::Warning, "Cannot open " + address + ": " + SDL_GetError());
    return false;
}
