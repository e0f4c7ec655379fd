// What a phone offers an app and a PC lacks: adverts, consent, analytics, reminders and the like, each behind
// a small interface. Two rules hold for all of them:
// - A question with a callback is answered after the call has returned, in the next frame at the earliest.
//   The answer may come late, on any thread, or never.
// - A question that returns its answer may throw when the device refuses it; the message says why. What no
//   start can do without never throws: see DeviceFacts.
#pragma once

#include "runtime/math/Color.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <utility>
#include <variant>
#include <vector>

// Receives what went wrong; an empty text means that all went well.
using OnDone = std::function<void(const std::string& error)>;

// The common ground of analytics, crash reports and remote values: parts of it may be missing on a device.
class PlatformServices {
public:
    static constexpr const char* AVAILABLE = "Available";

    virtual ~PlatformServices() = default;
    // Answers AVAILABLE or the name of what is wrong.
    virtual void Check(std::function<void(const std::string& status)> onStatus) = 0;
    virtual void Fix(OnDone onDone) = 0;
};

// Values that the maker can change without a new build.
class RemoteValues {
public:
    enum class FetchStatus { Success, Pending, Failure };
    enum class FetchFailure { None, Throttled, Error, Invalid };
    struct FetchResult {
        FetchStatus status = FetchStatus::Success;
        FetchFailure failure = FetchFailure::None;
        double throttledFor = 0; // seconds from now until the service lets us ask again
    };
    enum class Source { Static, Default, Server };
    struct Value {
        std::string text;
        Source source = Source::Static;
    };

    virtual ~RemoteValues() = default;
    virtual void SetDefaults(const std::map<std::string, std::string>& values, OnDone onDone) = 0;
    virtual void EnsureReady(OnDone onDone) = 0;
    // Asks the server unless the values at hand are younger than `maxAge` seconds. `LastFetch` tells the
    // outcome.
    virtual void Fetch(double maxAge, OnDone onDone) = 0;
    virtual FetchResult LastFetch() = 0;
    // Puts the fetched values in force.
    virtual void Activate(OnDone onDone) = 0;
    virtual Value Get(const std::string& key) = 0;
};

class Analytics {
public:
    using Parameter = std::pair<std::string, std::variant<std::string, long long, double>>;

    virtual ~Analytics() = default;
    virtual void SetCollecting(bool on) = 0;
    virtual void SetUserProperty(const std::string& name, const std::string& value) = 0;
    virtual void Send(const std::string& event, const std::vector<Parameter>& parameters) = 0;
};

class CrashReports {
public:
    virtual ~CrashReports() = default;
    virtual void Write(const std::string& line) = 0;
    // An exception that the app survived.
    virtual void Record(const std::string& type, const std::string& message) = 0;
};

enum class AdFormat { Banner, MediumRectangle, Interstitial, Rewarded };

struct AdInfo {
    std::string network, creativeId, format;
    double revenue = 0;
};

struct AdEvent {
    enum class Kind {
        Loaded,
        LoadFailed,
        Displayed,
        DisplayFailed,
        Clicked,
        Hidden,
        RewardReceived,
        RevenuePaid,
        CreativeIdGenerated
    };
    Kind kind;
    AdFormat format;
    std::string adUnit;
    std::string error; // of LoadFailed and DisplayFailed
    std::optional<AdInfo> info;
};

// Finds the best paying advert among several networks. An ad unit is the maker's id for one place and format.
class AdMediation {
public:
    virtual ~AdMediation() = default;
    virtual void Start(const std::vector<std::string>& adUnits, std::function<void(bool ok)> onStarted) = 0;
    // Every listener hears every event of every format, for the rest of the run.
    virtual void Listen(std::function<void(const AdEvent&)> listener) = 0;
    virtual void SetExtra(const std::string& key, const std::string& value) = 0;
    virtual void SetUserConsent(bool given) = 0;
    virtual void SetMuted(bool muted) = 0;
    virtual bool Muted() = 0;
    virtual bool IsTablet() = 0;
    // Screen pixels to one unit of the layout below.
    virtual float ScreenDensity() = 0;
    // The options of the social-network partner on how it may use a person's data.
    virtual void SetDataProcessingOptions(const std::vector<std::string>& options) = 0;

    // Full-screen adverts: interstitial and rewarded. What comes of `Load` and `Show` arrives as events.
    virtual void Load(AdFormat format, const std::string& adUnit) = 0;
    virtual bool IsReady(AdFormat format, const std::string& adUnit) = 0;
    virtual void Show(AdFormat format, const std::string& adUnit) = 0;

    // Banners stand at the bottom centre and are hidden until shown.
    virtual void CreateBanner(const std::string& adUnit) = 0;
    virtual void SetBannerBackground(const std::string& adUnit, Color color) = 0;
    virtual void SetBannerWidth(const std::string& adUnit, float width) = 0;
    // `value` is what a bidding partner answered.
    virtual void SetBannerExtra(const std::string& adUnit, const std::string& key,
                                const std::string& value) = 0;
    virtual void ShowBanner(const std::string& adUnit) = 0;
    virtual void HideBanner(const std::string& adUnit) = 0;
    virtual float BannerHeight(const std::string& adUnit) = 0;
};

// A partner that may bid for a banner's place before the mediation fills it.
class BannerBids {
public:
    virtual ~BannerBids() = default;
    virtual void Start(const std::string& appKey) = 0;
    // The mediation that its bids go to.
    virtual void SetAdNetwork(const std::string& network) = 0;
    // `answer` is the bid, or the error when not `ok`; both are handed on to the mediation.
    virtual void Request(const std::string& slot, int width, int height,
                         std::function<void(bool ok, const std::string& answer)> onAnswer) = 0;
};

// Asks people what may be done with their data, where the law wants it (IAB TCF version 2).
class ConsentPlatform {
public:
    enum class Status { Unknown, NotRequired, Required, Obtained };
    // Its forms leave the answers in the app's preferences: one character a purpose, "1" for consented.
    static constexpr const char* PURPOSE_CONSENTS_KEY = "IABTCF_PurposeConsents";

    virtual ~ConsentPlatform() = default;
    virtual void Update(bool underAge, OnDone onDone) = 0;
    virtual void ShowFormIfRequired(OnDone onClosed) = 0;
    virtual void ShowPrivacyOptions(OnDone onClosed) = 0;
    virtual Status GetStatus() = 0;
    virtual bool MayRequestAds() = 0;
};

struct Notification {
    std::string channel, title, text, smallIcon, largeIcon;
    Color accent;
    double delay = 0; // seconds from now
    std::string data; // comes back when a tap on the notification opens the app
};

class NotificationCenter {
public:
    virtual ~NotificationCenter() = default;
    virtual void AddChannel(const std::string& id, const std::string& name, const std::string& description,
                            int importance) = 0;
    // Whether notifications are allowed right now; a person's answer to the question comes later.
    virtual bool AskPermission() = 0;
    virtual void Schedule(const Notification& notification) = 0;
    virtual void CancelScheduled() = 0;
    virtual void ClearShown() = 0;
    // The data of the notification that last opened the app.
    virtual std::optional<std::string> OpenedBy() = 0;
};

// Watches from outside whether the app still answers.
class HangWatcher {
public:
    virtual ~HangWatcher() = default;
    virtual bool IsInstalled() = 0;
    virtual bool IsRunning() = 0;
    virtual void Start() = 0;
    virtual void Configure(int timeout, int delayBetweenRestarts) = 0;
    virtual void ForceHang() = 0;
};

// A web page that lies over a part of the screen. One at a time.
class WebPage {
public:
    // Distances from the screen's edges in pixels.
    struct Margins {
        int left = 0, top = 0, right = 0, bottom = 0;
    };
    virtual ~WebPage() = default;
    // From the end of the first loading on, a followed link is not loaded but given to `onLink`.
    virtual void Open(const std::string& address, Margins margins,
                      std::function<void(const std::string& address)> onLink) = 0;
    virtual void Close() = 0;
};

// Leads out of the app.
class Links {
public:
    virtual ~Links() = default;
    // Opens http, https, mailto and market addresses with whatever the device has for them, and nothing else.
    virtual bool Open(const std::string& address) = 0;
    virtual bool HasApp(const std::string& packageId) = 0;
    // Starts another installed app; false when it is not there.
    virtual bool StartApp(const std::string& packageId) = 0;
    virtual void MoveAppToBackground() = 0;
};

// Facts about the device and the app as it is installed there.
class DeviceFacts {
public:
    enum class Network { None, Mobile, Local };
    enum class Sandbox { Unknown, NotSandboxed, Sandboxed, Broken };
    // What notches and rounded corners take from the screen's edges, in pixels.
    struct Insets {
        float left = 0, top = 0, right = 0, bottom = 0;
    };

    virtual ~DeviceFacts() = default;

    // These have a sound answer even where the device refuses or tells nonsense.
    std::string Language();   // two letters, as in "en"; Chinese is "zh-Hans" or "zh-Hant"
    std::string AppVersion(); // else empty
    Insets SafeInsets();      // else none

    virtual std::string Model() = 0;
    virtual std::string System() = 0; // the operating system in words
    virtual int SdkLevel() = 0;
    virtual int MemoryMB() = 0;
    virtual int FreeMemoryMB() = 0;
    virtual bool AirplaneMode() = 0;
    virtual Network Reachability() = 0;
    virtual std::string Country() = 0; // two capital letters, or empty
    virtual float Dpi() = 0;
    virtual double RefreshRate() = 0;

    virtual std::string AppName() = 0;
    virtual std::string PackageId() = 0;
    virtual Sandbox AppSandbox() = 0;

protected:
    virtual std::string TellLanguage() = 0;
    virtual std::string TellAppVersion() = 0;
    virtual Insets TellSafeInsets() = 0;

private:
    template <class T> T Known(T (DeviceFacts::*tell)(), T otherwise);

    std::set<std::string> refused_; // what the log knows
};

// All of them. The world has one set (WorldServices.h). A phone's build puts its own in, elsewhere they are
// stand-ins.
struct Services {
    std::unique_ptr<PlatformServices> platform;
    std::unique_ptr<RemoteValues> remoteValues;
    std::unique_ptr<Analytics> analytics;
    std::unique_ptr<CrashReports> crashReports;
    std::unique_ptr<AdMediation> adverts;
    std::unique_ptr<BannerBids> bannerBids;
    std::unique_ptr<ConsentPlatform> consent;
    std::unique_ptr<NotificationCenter> notifications;
    std::unique_ptr<HangWatcher> hangWatcher;
    std::unique_ptr<WebPage> webPage;
    std::unique_ptr<Links> links;
    std::unique_ptr<DeviceFacts> device;
};
