/*
 * Runs the drop-in components the way content uses them. Templates written as short YAML texts go
 * through Make, simulated time moves on with Frame or RunFor, and the outcome is read from the
 * objects, from the log (Lines) or from what the platform was asked to do (Told). Tally is the
 * common probe: events are wired to its Add, and conditions read its named values. Times and
 * numbers sit close to a component's limits, so changing a default there can break a test here.
 */
#include "framework/graphics/SpriteEffects.h"
#include "framework/hub/CaricatoreSceneAsync.h"
#include "framework/hub/NamedValues.h"
#include "framework/network/NetworkManager.h"
#include "framework/network/ValutaApp.h"
#include "framework/network/VideoStreaming.h"
#include "framework/save/SaveManager.h"
#include "framework/screen/FpsCounter.h"
#include "framework/values/Annotazioni.h"
#include "runtime/input/Input.h"
#include "runtime/services/TestServer.h"
#include "shared/TestWorld.h"

#include <csignal>
#include <gtest/gtest.h>
#include <sys/resource.h>

using namespace RastelFramework;
using Ostrevan::Shared::Count;

// Evaluated while compiling, so the annotations must remain usable in constant expressions.
static_assert(Annotazioni::LineHorizontal(2).livelloIndentazione == 2);
[[maybe_unused]] constexpr Annotazioni::RangeStackable range(0, "most");

namespace {
// Counts the calls that wired events make, and offers one value of each kind that a condition can
// read: number, bool, text, enum, reference, vector and method.
struct Tally : Component {
    int count = 0;
    float speed = 2.5f;
    bool yes = true, no = false;
    std::string word = "hi";
    Direzione way = Direzione::Left;
    Ref<Tally> next;
    Vec2 place{3, 4};

    void Add() { ++count; }
    int Twice() const { return 2 * count; }
};
// One and two levels below Tally, to find out how far up the base types a name is looked for.
struct SubTally : Tally {};
struct SubSubTally : SubTally {};

struct DropIns : testing::Test, Ostrevan::Shared::TestWorld {
    // Registers the text under a fresh name and puts one copy into the world. The counter keeps
    // templates apart when a test calls this more than once; the objects themselves are all called
    // Test.
    Object& Make(const std::string& yaml) {
        const std::string name = "Test" + std::to_string(++made);
        templates->AddText(name, "object: Test\n" + yaml);
        return templates->Require(name).Copy();
    }
    int made = 0;
};
} // namespace

DESCRIBE(Tally, Component) {
    FIELDS(count, speed, yes, no, word, way);
    MAY_BE_NONE(next);
    OPERATIONS(Add);
    NAMED_VALUES(Twice, next, place.x, place.Length);
}
DESCRIBE(SubTally, Tally) {}
DESCRIBE(SubSubTally, SubTally) {}

TEST_F(DropIns, ConditionsReadNamedValues) {
    // The dot makes next refer to the tally itself, so next.next.count walks the reference twice
    // and still reads 10.
    auto tally = Make("Tally: {count: 10, next: .}").Get<Tally>();
    for (const char* holds :
         {"count >= 10", "count<=10", "!no", "no && no || yes", "way == Left", "way != \"Up\"",
          "speed == 2.5f", "word == \"hi\"", "Twice() > count", "next.next.count == 10", "Tally.yes",
          "place.x < next.place.Length()", "Tally.place.x == 3"})
        EXPECT_TRUE(ControllaCondizione(holds, tally)) << holds;
    EXPECT_EQ(Lines(), "");
    // Operators are taken from left to right, without the precedence of C++: (yes || yes) && no is
    // false, whereas C++ would give true. The row "no && no || yes" above holds by the same rule.
    for (const auto& [fails, warning] : {std::pair("yes || yes && no", ""),
                                         {"count < 10", ""},
                                         {"word == count", "sono tipo diverso!"},
                                         {"word < word", "non supportati"},
                                         {"yes & & & yes", "nessuna condizione"},
                                         {"!gone", ":gone in Tally"},
                                         {"next", "valore di ritorno errato! next"},
                                         {"SubTally.yes", "istanze di  SubTally"}}) {
        EXPECT_FALSE(ControllaCondizione(fails, tally)) << fails;
        EXPECT_NE(Lines().find(warning), std::string::npos) << fails;
    }
    // onStart keeps its default of true, so the trigger fires once when enabled and once when
    // started. Two calls of Tally.Add take count from 10 to 12.
    Make("EventoTrigger: {onEnable: true, usaSendMessage: true, sendMessage: Tally.Add}");
    Frame();
    EXPECT_EQ(SendMessage<std::string>("count", tally), "12");
    // Values declared for Tally are found on a type derived directly from it. As a bool, place.x
    // is true because 3 is not zero.
    for (const char* name : {"yes", "place.x"})
        EXPECT_TRUE(SendMessage<bool>(name, Make("SubTally: {}").Get<Tally>())) << name;
    // The field itself is true here as well, so the false result shows that the lookup does not
    // reach a base two levels up.
    EXPECT_FALSE(SendMessage<bool>("yes", Make("SubSubTally: {}").Get<Tally>()));
}

TEST_F(DropIns, ASceneWaitsToBeActivated) {
    templates->AddText("Arena", "object: Arena");
    std::string heard;
    // The scene must not enter the world by itself. While it waits for activation, the reported
    // progress stays below 0.9.
    const auto loader = CaricaScenaAsync(
        "Arena", *Make("Tally: {}").Get<Tally>(), false, true, [&] { heard += "loaded "; },
        [](float progress) { EXPECT_LT(progress, 0.9f); });
    // Asked too early, AttivaScena runs its second callback and activates nothing. That request is
    // not remembered: after loading, the scene still waits for another call.
    loader->AttivaScena({}, [&] { heard += "early "; });
    RunFor(0.2f);
    EXPECT_FALSE(FindObject("Arena"));
    loader->AttivaScena([&] { heard += "active"; });
    // No frame runs in between, so activation has to put the scene into the world before it
    // returns.
    EXPECT_TRUE(FindObject("Arena"));
    EXPECT_EQ(heard, "early loaded active");
}

// While it stands, no file can grow.
struct FullDisk {
    FullDisk() {
        // Growing a file beyond the limit raises SIGXFSZ, which would end the process. With the
        // signal ignored, the write fails with an error that the code under test can handle.
        std::signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &before);
        // Only the soft limit drops to zero. Keeping the hard limit is what lets the destructor
        // raise the soft one again without privileges.
        const rlimit nothing = {0, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &nothing);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before); }

    rlimit before;
};

TEST_F(DropIns, SaveRecordsStayInTheirFolder) {
    // The process id keeps test runs that share a temporary folder out of each other's records.
    const std::string base = testing::TempDir() + "records" + std::to_string(getpid());
    SaveManager::Inizializza(TipoPercorsoSalvataggio::Manuale, base);
    EXPECT_EQ(SaveManager::Salva("k", 12, false), R"({"chiave":"k","valore":12})");
    SaveManager::Salva("a..b", 13);
    EXPECT_EQ(SaveManager::Carica<int>("k", false) + SaveManager::Carica<int>("a..b"), 25);
    // The flag belongs to a record's identity: "k" was saved with false, so asking with the
    // default does not find it.
    EXPECT_FALSE(SaveManager::Esiste("k"));
    EXPECT_TRUE(SaveManager::Cancella("k", false));
    EXPECT_EQ(SaveManager::Carica<int>("k"), 0);
    {
        const FullDisk full;
        EXPECT_THROW(SaveManager::Salva("a..b", 14), std::runtime_error);
    }
    // A save that fails must leave the earlier record whole, so 13 is still there and not 14 or a
    // torn file.
    EXPECT_EQ(SaveManager::Carica<int>("a..b"), 13);
    // Names that are empty or climb out of the folder are refused. Two dots inside a name, as in
    // "a..b" above, are fine.
    for (const char* refused : {"", "../out", "a/../../out"}) EXPECT_FALSE(SaveManager::Salva(refused, 1));
    EXPECT_FALSE(std::filesystem::exists(base + "/out.dat"));
    SaveManager::Salva("date", DateTime());
    EXPECT_EQ(Count(Lines(), "Warning:"), 4);
    SaveManager::CancellaTutto();
    // is_empty throws if the folder does not exist, so CancellaTutto has to empty the folder and
    // keep it.
    EXPECT_TRUE(std::filesystem::is_empty(base + "/saveData"));
    std::filesystem::remove_all(base);
}

TEST_F(DropIns, DownloadsGoOnAfterTheOwnerWasSwitchedOff) {
    services->answers.Tell("http after 1 200 text");
    Object& owner = Make("ScaricaValoreInternet: {urlValoreDaScaricare: 'http://a.test/', onEnable: true}\n"
                         "DownloadCounter: {urlTestConnessione: 'http://a.test/'}");
    auto& download = *owner.Get<ScaricaValoreInternet>();
    std::string heard;
    download.callbackSuccesso.Add([&](std::string body) { heard += body; });
    // The answer is still a second away when the owner goes off and on again. The download
    // survives this, and enabling the owner again adds no second one: "text" is heard once.
    owner.SetActive(false);
    owner.SetActive(true);
    download.ScaricaValore(); // dropped: one runs
    RunFor(3);
    EXPECT_EQ(heard, "text");
    EXPECT_FALSE(services->store.Has("DownloadCounter_Registrato"));
    RunFor(3);
    EXPECT_TRUE(services->store.Has("DownloadCounter_Registrato"));
}

TEST_F(DropIns, ARatingIsAskedForAfterLaunchesAndDays) {
    services->store.SetInt("ValutaApp_accensioni", 14);
    auto& rating = *Make("ValutaApp: {finestraValutazione: Window, parametriMail: {mail: a@b.test}}\n"
                         "children: [{object: Window, active: false}]")
                        .Get<ValutaApp>();
    Frame();
    // The clock counts in microseconds, so this adds four days, which is too few. One more day
    // below makes five, and the window opens.
    clock.utcAtStart += 4 * 86'400'000'000;
    EXPECT_FALSE(rating.ChiediValutazione());
    clock.utcAtStart += 86'400'000'000;
    EXPECT_TRUE(rating.ChiediValutazione() && rating.finestraValutazione->IsActive());
    rating.SpedisciMail();
    EXPECT_EQ(Count(Told(), "mailto:a@b.test?subject=What I don't like&body="), 1);
    // Sending the mail settles the question: no further request is due and the window reference is
    // empty.
    EXPECT_FALSE(rating.shouldShow() || rating.finestraValutazione);

    // A PC has no app for the store's own links.
    services->answers.Tell("links.open[market://details?id=a.b] no");
    rating.linkPlayStoreAndroid = "market://details?id=a.b";
    rating.ApriMarket();
    // When the platform refuses the store's own link, the web page with the same id is opened
    // instead.
    EXPECT_EQ(Count(Told(), "/store/apps/details?id=a.b"), 1);
}

TEST_F(DropIns, ContactsAreFiltered) {
    // The ball flies without gravity and hits at its starting speed of 3, just above the threshold
    // of 2.9 and just below 3.1. Filtering by tag with no tags listed lets nothing through.
    for (const auto& [filter, count] : {std::pair("usaSogliaImpatto: true, sogliaImpatto: 2.9", 1),
                                        {"usaSogliaImpatto: true, sogliaImpatto: 3.1", 0},
                                        {"usaTag: true", 0},
                                        {"usaTag: true, compareTag: {listaTag: [Ball]}", 1}}) {
        Object& wall = Make("Tally: {}\nBoxCollider: {}\nTriggerCollisionCallback: {" + std::string(filter) +
                            ", eventiCollisione2D: {eventoCollisionEnter2D: Tally.Add}}");
        Object& ball =
            Make("tag: Ball\nat: [2, 0]\nCircleCollider: {}\nBody: {gravityScale: 0, velocity: [-3, 0]}");
        // At 3 units a second the ball can cover 3 units in this time, enough to reach the wall
        // from 2 units away.
        RunFor(1);
        EXPECT_EQ(wall.Get<Tally>()->count, count) << filter;
        // Both go before the next row, or its ball could meet the bodies of this one.
        wall.Destroy();
        ball.Destroy();
        Frame();
    }
}

TEST_F(DropIns, APunchOnEnablingEndsAtItsOwnScale) {
    Object& thing = Make("Punch: {onEnable: true}");
    RunFor(0.1f);
    EXPECT_GT(thing.LocalScale().x, 1.1f);
    // By 0.4 seconds in all, the punch must be over and the scale back at exactly 1, with no
    // remainder left behind.
    RunFor(0.3f);
    EXPECT_FLOAT_EQ(thing.LocalScale().x, 1);
}

TEST_F(DropIns, ATrailShowsOnlyWhileItMoves) {
    Object& thing = Make("SpriteMotionBlur: {disegnaSopra: false, frequenzaSampling: 0}");
    Frame();
    thing.SetPosition({5, 0, 0});
    Frame();
    // The copies hang under an object of their own, named after the moving one. Children count
    // from 0, so Child(1) is the second copy.
    const auto& second = *FindObject(thing.name + "_MotionBlur")->Child(1).Get<SpriteRenderer>();
    EXPECT_TRUE(second.IsEnabled());
    EXPECT_FLOAT_EQ(second.color.a, 0.4f);
    // The thing jumped from 0 to 5, and 2 is 0.4 of that way, the same fraction as the copy's
    // alpha.
    EXPECT_FLOAT_EQ(second.object.Position().x, 2);
    // Nothing moves during this frame, which is enough to hide the copy.
    Frame();
    EXPECT_FALSE(second.IsEnabled());
}

TEST_F(DropIns, AShadowShrinksWithinBoundsAndMovesBeyond) {
    Object& test = Make(R"(children:
- {object: Ball, at: [0, 10]}
- object: Shadow
  SpriteRenderer: {}
  OmbraDeformabile: {target: Ball, ombra: Shadow, ombraMesh: Shadow, offset: [1, 0, 0], scalaInBaseAdAltezza: true,
    allontanaInBaseAdAltezza: true, impostazioniAllontanamento: {fattoreAllontamento: 1}})");
    Frame();
    // Of the 3 units, 1 is the offset and the other 2 come from the ball's height of 10.
    EXPECT_EQ(test.Child(1).Position(), Vec3(3, 0, 0));
    EXPECT_EQ(test.Child(1).LocalScale().x, 0.5f);
}

TEST_F(DropIns, FrameRatesAreRounded) {
    const auto& counter = *Make("FpsCounter: {}").Get<FpsCounter>();
    // Rates one off 60 are shown as 60, while 62 is far enough away to be shown as it is.
    for (const auto& [rate, shown] : {std::pair(61.0f, "60"), {62, "62"}, {59, "60"}}) {
        // The second argument is the length of a frame. Two seconds give the counter time to leave
        // the previous rate behind.
        RunFor(2, 1 / rate);
        EXPECT_EQ(counter.stringaFps, shown);
    }
}

TEST_F(DropIns, KeysAndVisibilityRaiseEvents) {
    Make("at: [0, 0, -10]\nCamera: {}");
    Object& thing = Make("Tally: {}\nShapeRenderer: {}\nInputFromKeyboard: {callback: Tally.Add}\n"
                         "VisibileCallback: {eventoOnInvisible: Tally.Add}");
    input->Press(Key::Escape);
    RunFor(0.1f);
    EXPECT_EQ(thing.Get<Tally>()->count, 1);
    thing.SetPosition({100, 0, 0});
    RunFor(0.1f);
    EXPECT_EQ(thing.Get<Tally>()->count, 2);
    // Coming back into view adds nothing to the count, since only eventoOnInvisible is wired. It
    // is needed so that the renderer can be lost a second time.
    thing.SetPosition({});
    RunFor(0.1f);
    // Switching the renderer off counts as going out of sight, even with the object in front of
    // the camera.
    thing.Get<Renderer>()->SetEnabled(false);
    RunFor(0.1f);
    EXPECT_EQ(thing.Get<Tally>()->count, 3);
}

TEST_F(DropIns, AThumbnailStaysUntilTheFilmHasRun) {
    const auto& video = *Make("Image: {}\nVideoStreaming: {immagineVideo: ., lettoreVideo: Film}\n"
                              "children: [{object: Film, VideoPlayer: {video: Feskarn}}]")
                             .Get<VideoStreaming>();
    RunFor(0.1f);
    // Playing is not yet enough to show the film: the thumbnail stays the more opaque of the two
    // until initialization is over.
    EXPECT_TRUE(video.lettoreVideo->IsPlaying() && video.isInizializzando());
    EXPECT_GT(video.immagineVideo->rendererAlpha, video.lettoreVideo->rendererAlpha);
    RunFor(0.2f);
    EXPECT_LT(video.immagineVideo->rendererAlpha, video.lettoreVideo->rendererAlpha);
}

TEST_F(DropIns, SetUpComponentsActAtTheirStart) {
    templates->AddText("CrossPromotion", "object: CrossPromotion");
    Object& test = Make(R"(SbloccaFPS: {maxFPS: 90}
GravitySetter: {vettoreGravita: [0, 9.81, 0]}
DelayedEffect: {effectObject: Late}
ApriLinkUrl: {url: 'https://a.test/', diversificaUrl: true, urlAndroid: 'https://b.test/'}
IstanziaRisorsa: {}
EventoTrigger: {evento: [ApriLinkUrl.ApriLink, IstanziaRisorsa.Istanzia]}
children:
- {object: Late}
- {object: Off, AttivaSePlatform: {attivaSe: IPhone}}
- {object: On, DisattivaSePlatform: {}}
- {object: Hovers, Body3D: {}, ApplicaForzaCostante: {forzaDaAggiungere: [0, -9.81, 0]}})");
    // DelayedEffect keeps its default delay of 0.5 seconds, so Late is still off at 0.4 and on
    // again at 0.6.
    RunFor(0.4f);
    EXPECT_FALSE(test.Find("Late")->IsActive() || test.Find("Off")->IsActive());
    RunFor(0.2f);
    EXPECT_TRUE(test.Find("Late")->IsActive() && test.Find("On")->IsActive());
    // Gravity points up at 9.81 and the constant force pulls down by as much, so a body of mass 1
    // stays where it is.
    EXPECT_NEAR(test.Find("Hovers")->Position().y, 0, 0.001f);
    EXPECT_EQ(clock.targetFrameRate, 90);
    EXPECT_EQ(Count(Told(), "https://b.test/"), 1);
    EXPECT_TRUE(FindObject("CrossPromotion"));
}

TEST_F(DropIns, SpritesComeInTurn) {
    auto& picker = *Make("SpriteRenderer: {}\nRandomSpriteCasuale: {ciclo: true, specificaInizio: true, "
                         "indiceIniziale: 2, "
                         "listaSprite: [frames/disc, frames/ring, frames/glow]}")
                        .Get<RandomSpriteCasuale>();
    // The first change shows the starting index itself. After the last of three sprites the cycle
    // wraps round to 0.
    for (const int index : {2, 0, 1, 2}) {
        picker.CambiaSprite();
        EXPECT_TRUE(picker.spriteRenderer->picture == picker.listaSprite[index]) << index;
    }
}

TEST_F(DropIns, AnUploadSendsItsValue) {
    const TestServer server;
    // Replaces the scripted answers with real requests, which is why the test waits with WaitFor
    // and not with simulated time.
    services->http = Http();
    NetworkManager network(*Make("Tally: {}").Get<Tally>());
    std::string echo;
    network.CaricaValore(server.root, "12", [&](std::string body) { echo = body; });
    EXPECT_TRUE(WaitFor([&] { return !network.isCaricandoValore(); }));
    // The server answers with the request it received. The blank line ends the headers, so the
    // body must be exactly this one form field.
    EXPECT_TRUE(echo.ends_with("\r\n\r\nValoreCaricato=12")) << echo;
}
