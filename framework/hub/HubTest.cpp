/*
 * Checks the hub helpers and the small value types against worked results, with most weight on
 * edge cases such as reversed bounds, empty lists, destroyed objects and broken text. The test
 * framework builds the fixture anew for each test, so each gets its own world. Several tests
 * compare the complete log text from that world, so an additional message fails them as surely as
 * a wrong value.
 */
#include "framework/RastelFramework.h"
#include "framework/values/SerializableVector.h"
#include "framework/values/Versione.h"
#include "framework/values/WeightedAverage.h"
#include "runtime/content/Templates.h"
#include "runtime/draw/LineRenderer.h"
#include "runtime/draw/Material.h"
#include "runtime/object/Describe.h"
#include "runtime/physics/Body.h"
#include "shared/TestWorld.h"
#include "shared/log/Log.h"

#include <gtest/gtest.h>
#include <limits>
#include <set>

using namespace RastelFramework;

namespace {
struct HubTest : testing::Test {
    Ostrevan::Shared::TestWorld world;
};
} // namespace

TEST_F(HubTest, Scalars) {
    using enum Asse;
    EXPECT_EQ(Remappa(15, 10, 20, 0, 1), 0.5f);
    // Nothing is clamped here: 30 lies twice the range's width above 10, so the result is 2.
    EXPECT_EQ(Remap(30, 10, 20, 0, 1), 2);
    EXPECT_EQ(Clamp(3, 5, 1), 5); // bounds the wrong way round
    EXPECT_EQ(Clamp(6, 5, 1), 1);
    // The bounds may come in either order. The last argument of the next check leaves the bounds
    // themselves out.
    EXPECT_TRUE(IsCompreso(5, 10, 0));
    EXPECT_FALSE(IsCompreso(10, 0, 10, false));
    // Zero counts as opposite to a positive number.
    EXPECT_TRUE(HaSegnoOpposto(0, 3));
    EXPECT_FALSE(HaSegnoOpposto(-2, -5));
    // The sign is dropped: 7 mod 3 is 1, where the built-in operator would give -1. Snap builds on
    // this.
    EXPECT_EQ(Modulo(-7, 3), 1);
    EXPECT_TRUE(IsDispari(-3));

    struct Count {
        int (*step)(int&, int, TipoIncremento, int);
        int from;
        TipoIncremento tipo;
        int to;
    };
    // With a length of 5 the last index is 4. Loop wraps at either end and Clamp stays there; an
    // unknown mode leaves the number as it was, even out of range.
    for (const Count& c : {Count{Incrementa, 3, TipoIncremento::Loop, 4},
                           {Incrementa, 4, TipoIncremento::Loop, 0},
                           {Incrementa, 4, TipoIncremento::Clamp, 4},
                           {Decrementa, 0, TipoIncremento::Loop, 4},
                           {Decrementa, 0, TipoIncremento::Clamp, 0},
                           {Decrementa, -3, TipoIncremento(9), -3}}) {
        int number = c.from;
        // The result comes back twice, as the return value and in the variable passed by
        // reference, so both are checked.
        EXPECT_EQ(c.step(number, 5, c.tipo, 0), c.to);
        EXPECT_EQ(number, c.to);
    }

    const Vec3 v(1, 2, 3);
    EXPECT_EQ(ModificaZ(v, 10), Vec3(1, 2, 10));
    EXPECT_EQ(AggiungiY(Vec2(1, 2), 3), Vec2(1, 5));
    // A Vec2 has no Z, so it comes back unchanged and without a warning. InvertiComponente below
    // also leaves it unchanged, but logs the one line expected at the end.
    EXPECT_EQ(Modifica(Vec2(1, 2), Z, 9), Vec2(1, 2));
    EXPECT_EQ(ToVector2(v), Vec2(1, 2));
    // The named axis is the one left out, so Y and Z remain. ToVector3 does the reverse and puts 0
    // on that axis.
    EXPECT_EQ(ToVector2(v, X), Vec2(2, 3));
    EXPECT_EQ(ToVector3(Vec2(1, 2), Y), Vec3(1, 0, 2));
    EXPECT_EQ(InvertiY(v), Vec3(1, -2, 3));
    EXPECT_EQ(ClampaX(Vec3(1.5f, -2, 3)), Vec3(1, -2, 3));
    EXPECT_EQ(InvertiComponente(Vec2(1, 2), Z), Vec2(1, 2));
    EXPECT_EQ(world.Lines(), "Warning:Non posso invertire la Z in un Vector2!|");
}

TEST_F(HubTest, Shapes) {
    // The corners are mixed on purpose: the box has to sort each axis, as X runs from -1 to 3 and
    // Z from 1 to 5.
    const Box corners(Vec3(3, 0, 5), Vec3(-1, 2, 1));
    EXPECT_EQ(corners.GetDimensioni(), Vec3(4, 2, 4));
    EXPECT_EQ(corners.centro(), Vec3(1, 1, 3));
    Box area(0, 10, 0, 5);
    EXPECT_TRUE(area.IsPositionInside({10, 5, 0}));
    EXPECT_FALSE(area.IsPositionInside({10.01f, 5, 0}));
    // Without a depth the box is flat at Z = 0, so the 7 is pulled to 0 as well.
    EXPECT_EQ(area.Clampa({12, -3, 7}), Vec3(10, 0, 0));
    // The centre stays at zero until Aggiorna works it out from the bounds.
    EXPECT_EQ(area.centro(), Vec3());
    area.Aggiorna();
    EXPECT_EQ(area.centro(), Vec3(5, 2.5f, 0));

    Object &a = Object::Create("a"), &b = Object::Create("b");
    b.SetPosition({2, 2, 2});
    Box between(a, b);
    // Moving an object does not change the box by itself; Aggiorna reads the positions again.
    b.SetPosition({4, 4, 4});
    between.Aggiorna();
    EXPECT_EQ(between.width(), 4);
    a.SetPosition({1, 1, 1});
    b.Destroy();
    // With one of its objects gone the box keeps its last bounds. Had it followed the move of the
    // other, the width would be 3.
    between.Aggiorna();
    EXPECT_EQ(between.width(), 4);
}

TEST_F(HubTest, Geometry) {
    // Z is left out by default, so only the 3 and the 4 count.
    EXPECT_EQ(Distanza2D({0, 0, 5}, {3, 4, -5}), 5);
    EXPECT_EQ(Lerpa({10, 20}, 1.5f), 20);
    EXPECT_EQ(Centroide(std::vector<Vec3>{{0, 0, 0}, {2, 0, 0}, {4, 3, 0}}), Vec3(2, 1, 0));
    // Both have X = 1, and a tie goes to the second.
    EXPECT_EQ(PrendiPosizioneConCoordinataMaggioreX({1, 2, 3}, {1, 5, 6}), Vec3(1, 5, 6));

    struct Snapped {
        float from, grid;
        TipoSnap tipo;
        float to;
    };
    using enum TipoSnap;
    // Floor goes towards minus infinity, so -7 gives -10, and a number already on the grid stays
    // even with Ceil. The call names its namespace because the enumerator Snap, brought in above,
    // hides the function.
    for (const Snapped s : {Snapped{7, 5, Snap, 5},
                            {7.5f, 5, Snap, 10},
                            {-7, 5, Snap, -5},
                            {-7, 5, Floor, -10},
                            {-7, 5, Ceil, -5},
                            {10, 5, Ceil, 10},
                            {7, 0, Snap, 7}})
        EXPECT_EQ(RastelFramework::Snap(s.from, s.grid, s.tipo), s.to);
    EXPECT_EQ(world.Lines(), "Error:SNAP: hai assegnato ZERO come dimensione griglia!|");

    const Vec3 x(1, 0, 0), y(0, 1, 0), z(0, 0, 1);
    // Clockwise is the default, and there no turn is 360 - 0 = 360.
    EXPECT_EQ(Angle360(x, x, y), 360);
    EXPECT_EQ(Angle360(x, x, y, true, true), 0);
    EXPECT_NEAR(Angle360(x, y, z, true, true), 90, 1e-4f);
    EXPECT_NEAR(Angle360(x, y, z), 270, 1e-4f);
    // Turning the axis round turns the sense of rotation, so 90 becomes 360 - 90 = 270.
    EXPECT_NEAR(Angle360(x, y, -z, true, true), 270, 1e-4f);
    // The point lies exactly on the surface, at distance 1; only the last argument decides whether
    // that is inside.
    EXPECT_TRUE(IsInside(x, Vec3(), 1));
    EXPECT_FALSE(IsInside(x, Vec3(), 1, false));

    std::vector<Ref<Object>> pieces;
    for (const Vec3 place : {x * 3, x, -x, x * std::nanf("")}) {
        pieces.push_back(Object::Create("piece"));
        pieces.back()->SetPosition(place);
    }
    // The second and third pieces are equally near, and the earlier one wins because only a
    // smaller distance replaces the best. The piece at nan never compares as smaller.
    EXPECT_EQ(TrovaPiuVicino({}, pieces), pieces[1]);
    pieces[1]->Destroy();
    // The destroyed piece is passed over at once, before a frame has run.
    EXPECT_EQ(TrovaPiuVicino({}, pieces), pieces[2]);
}

TEST_F(HubTest, Chance) {
    for (int i = 0; i < 200; ++i) {
        EXPECT_LT(RandomIntero({0, 3}), 3);
        EXPECT_NE(RandomEscludiNumero(0, 3, 1), 1);
    }
    // The only number in the range is the excluded one, and it is returned all the same.
    EXPECT_EQ(RandomEscludiNumero(0, 1, 0), 0);

    const Box box(0, 1, 0, 1);
    // No two points of a unit square are more than about 1.41 apart, so a distance of 5 cannot be
    // met and the zero vector comes back.
    EXPECT_EQ(RandomInsideBox(Vec3(), 5, box), Vec3());
    EXPECT_EQ(world.Lines(), "Warning:RANDOM INSIDE BOX: non trovo punti che non intersechino gli ostacoli|");
    // The first point has nothing to keep away from; no second one fits, so the list is shorter
    // than asked.
    EXPECT_EQ(RandomInsideBox(10, 5, box).size(), 1u);
    const auto places = RandomInsideBox(10, 0.1f, box);
    ASSERT_EQ(places.size(), 10u);
    for (std::size_t i = 0; i < 10; ++i)
        for (std::size_t k = 0; k < i; ++k) EXPECT_GE(Distance(places[i], places[k]), 0.1f);
    EXPECT_TRUE(GeneraPosizioniCasuali(3, 1, TipoPosizioneRandom::OnSphere).empty());

    const std::vector<std::string> values = {"a", "b", "c"};
    std::vector<float> weights = {50, 30, 20};
    std::map<std::string, int> drawn;
    for (int i = 0; i < 2000; ++i) ++drawn[ValoreCasuale(values, weights)];
    // The weights are scaled in place to a sum of 1: 50 of 100 becomes 0.5.
    EXPECT_FLOAT_EQ(weights[0], 0.5f);
    // Of 2000 draws about 1000 should be "a" and 400 "c". The margins are about five standard
    // deviations, so chance alone hardly ever fails them.
    EXPECT_NEAR(drawn["a"], 1000, 120);
    EXPECT_NEAR(drawn["c"], 400, 90);
    std::vector<float> wrong = {2, 2};
    // Two weights do not match three values, so the first value is returned.
    EXPECT_EQ(ValoreCasuale(values, wrong), "a");
    ValoreCasuale<int>({1, 2}, wrong);
    EXPECT_EQ(wrong, std::vector<float>({0.5f, 0.5f}));

    std::vector<int> cards = {1, 2, 3, 4, 5, 6};
    std::set<std::vector<int>> orders;
    for (int i = 0; i < 20; ++i) {
        Mischia(cards);
        orders.insert(cards);
    }
    // Six cards have 720 orders, so a few repeats among 20 shuffles are possible but more than
    // four are very unlikely.
    EXPECT_GT(orders.size(), 15u);
    EXPECT_EQ(std::set<int>(cards.begin(), cards.end()).size(), 6u);
    EXPECT_EQ(RandomElemento(std::vector<int>()), 0);
    // An empty list gives all zeros, not the default colour, whose alpha is 1.
    EXPECT_EQ(RandomElemento(std::vector<Color>()), Color(0, 0, 0, 0));
    std::vector<bool> flags = {true, false};
    // A std::vector<bool> hands out proxies instead of real references, so shuffling it needs its
    // own check.
    Mischia(flags);
    EXPECT_EQ(ContaTrue(flags), 1);

    // An array of one element costs no draw.
    auto twin = world.random;
    EXPECT_EQ(ElementoCasuale(std::array{7}), 7);
    EXPECT_EQ(RandomElemento(std::span<int>()), 0);
    const int tens[] = {0, 10, 20, 30, 40, 50, 60, 70};
    // The twin was copied before the two calls above. Had either used up a draw, the two
    // generators would be out of step here.
    for (int i = 0; i < 4; ++i) EXPECT_EQ(RandomElemento(tens), 10 * twin.Int(0, 8));
}

TEST_F(HubTest, Lists) {
    struct Shifted {
        bool loop, back;
        std::vector<int> to;
    };
    // Going forward, a place opens at the front; going back, at the end. It takes the element
    // pushed out when looping, otherwise 0.
    for (const Shifted& s : {Shifted{false, false, {0, 1, 2}},
                             {true, false, {3, 1, 2}},
                             {false, true, {2, 3, 0}},
                             {true, true, {2, 3, 1}}}) {
        std::vector<int> list = {1, 2, 3};
        Shift(list, s.loop, s.back);
        EXPECT_EQ(list, s.to);
    }
    std::vector<Ref<Object>> objects = {Object::Create("a"), nullptr, Object::Create("b")};
    // The list does hold an empty reference, yet looking for null finds nothing.
    EXPECT_FALSE(Contains(objects, nullptr));
    EXPECT_TRUE(Contains(objects, objects[2]));
    EXPECT_TRUE(Contains(std::vector<std::string_view>{"a", "b"}, "b"));
    objects[0]->Destroy();
    // Both the empty reference and the one whose object was destroyed are dropped, leaving "b".
    EXPECT_EQ(EliminaValoriNullDaArray(objects).size(), 1u);
    // An empty list passes both, as no element speaks against either.
    EXPECT_TRUE(IsTrue({}) && IsFalse({}));
    const int most = std::numeric_limits<int>::max();
    // The sum wraps round to the lowest int. Plain signed addition would be undefined behaviour
    // here.
    EXPECT_EQ(Somma(std::vector<int>{most, 1}), std::numeric_limits<int>::min());
    FilterPlatformLog(LogLevel::Info);
    StampaArray(std::vector<bool>{true});
    StampaArray(std::vector<Vec2>{{1, 2.5f}});
    StampaArray(std::vector<Asse>{Asse::Z});
    StampaArray(std::vector<Ref<Object>>{objects[2]});
    StampaArray(std::vector<Object*>{objects[2].Get()});
    EXPECT_EQ(world.Lines(), "Info:True|Info:[1, 2.5]|Info:Z|Info:b|Info:b|");
    std::vector<int> sorted = {3, 1, 2};
    // The comparison returns a negative, zero or positive number, not a bool as std::sort expects.
    Ordina(sorted, [](int a, int b) { return a - b; });
    EXPECT_EQ(sorted, std::vector<int>({1, 2, 3}));
    // Comparisons that contradict themselves: the list keeps its elements.
    std::vector<float> odd(100, std::nanf(""));
    for (int i = 0; i < 100; i += 3) odd[std::size_t(i)] = float(-i);
    // Any comparison with nan gives 1, whichever way round it is asked. Handing such an order to
    // std::sort would be undefined behaviour.
    Ordina(odd, [](float a, float b) { return a < b ? -1 : a == b ? 0 : 1; });
    Ordina(odd, [](float, float) { return -1; });
    // Indices 0, 3, up to 99 received numbers, 34 in all, so 66 nan must remain.
    EXPECT_EQ(std::ranges::count_if(odd, [](float each) { return std::isnan(each); }), 66);
}

TEST_F(HubTest, ColoursOfMaterials) {
    Material material;
    EXPECT_EQ(GetColore(material), Color());
    EXPECT_EQ(GetAlpha(material), 1);
    EXPECT_EQ(GetAlpha(material, "_Rim"), 1);
    EXPECT_EQ(world.Lines(), "Warning:GetAlpha: Non trovo proprietà sul material|"
                             "Warning:GetAlpha: Non trovo proprietà sul material: _Rim|");
    SetColore(material, Color(1, 0, 0));
    // Setting a colour adds no name: a material that has none of the usual ones stays without.
    EXPECT_FALSE(HasColore(material));
    material.SetColor("_TintColor", Color(0, 0, 1));
    material.SetColor("_Color", Color(0, 1, 0));
    // "_Color" is read although "_TintColor" was set first, since the order of the names decides.
    EXPECT_EQ(GetColore(material), Color(0, 1, 0));
    SetAlpha(material, 0.5f);
    EXPECT_EQ(material.ColorOf("_TintColor"), Color(0, 0, 1, 0.5f));
    SetColore(material, Color(1, 1, 0), "_Color");
    // With a name given, only that colour changes and the other keeps its tone and alpha.
    EXPECT_EQ(material.ColorOf("_TintColor"), Color(0, 0, 1, 0.5f));

    EXPECT_TRUE(IsUguale(Color(1, 0, 0, 1), Color(1, 0, 0, 0)));
    EXPECT_FALSE(IsUguale(Color(1, 0, 0, 1), Color(1, 0, 0, 0), 0, true));
    EXPECT_EQ(ToColor32(Color(1, 0.5f, 0, 2)), (Color32{255, 128, 0, 255}));
    EXPECT_EQ(ToColor({255, 0, 51, 255}), Color(1, 0, 0.2f, 1));
}

struct SavedPlayer {
    std::string name;
    int points = 0;
    float speed = 0;
    JsonDateTime since;
    Vec3 place;
    Color color;
};
RECORD_FIELDS(SavedPlayer, name, points, speed, since, place, color)

TEST_F(HubTest, Texts) {
    // Works by splitting and joining: empty pieces vanish, so the double comma gives one dash and
    // the last comma none.
    EXPECT_EQ(Replace("a,,b,", ",", "-"), "a-b");
    EXPECT_EQ(Replace("c’è – così", " –", "_"), "c’è_così"); // they share bytes with the dash
    EXPECT_TRUE(Contains("Perché No", "CHÉ n", TipoComparazione::OrdinalIgnoreCase));
    // The soft hyphen is ignored, and e with a combining accent equals the single letter É.
    EXPECT_TRUE(Contains("Per\u00ADche\u0301", "RCHÉ", TipoComparazione::CurrentCultureIgnoreCase));
    EXPECT_TRUE(Contains("Z\u0307o\u0301łw", "Żó", TipoComparazione::InvariantCulture));
    // The accent belongs to the e before it, so a plain "che" is not found. Ordinal, in the next
    // check, compares without composing, so "ché" is not found either.
    EXPECT_FALSE(Contains("Perche\u0301", "che", TipoComparazione::InvariantCulture));
    EXPECT_FALSE(Contains("Perche\u0301", "ché", TipoComparazione::Ordinal));
    // A missing text contains nothing, not even the empty text.
    EXPECT_FALSE(Contains(std::nullopt, ""));
    EXPECT_FALSE(Contains("Perché No", "CHÉ"));

    EXPECT_EQ(ToBase64("abc"), "YWJj");
    // The lengths cover full groups and both kinds of padding, and the raw bytes reach the two
    // characters in which the alphabets differ.
    for (const std::string text : {"", "a", "ab", "\xFB\xFF\xFE?", "perché"}) {
        EXPECT_EQ(FromBase64(ToBase64(text)), text);
        EXPECT_EQ(FromBase64(ToBase64(text, true), true), text);
        // With the URL flag, decoding still accepts the ordinary alphabet.
        EXPECT_EQ(FromBase64(ToBase64(text), true), text);
    }
    EXPECT_EQ(ToBase64("\xFB\xFF\xFE", true), "-__-");
    // In turn: padding missing, padding in the middle, too much padding, and the URL alphabet
    // without its flag.
    for (const char* broken : {"YWJ", "YW=j", "Y===", "-__-"})
        EXPECT_THROW(FromBase64(broken), std::invalid_argument);

    const DateTime moment(2024, 3, 5, 14, 7, 9);
    EXPECT_EQ(ToStringa(moment), "05/03/2024 14:07:09");
    EXPECT_EQ(ToStringa(moment, false), "05/03/2024");
    // Without a time the result is midnight.
    EXPECT_EQ(ToDateTime("05/03/2024"), moment.Date());
    EXPECT_EQ(ToDateTime("05/03/2024 14:07:09"), moment);
    EXPECT_THROW(ToDateTime("5/3/2024"), std::invalid_argument);

    EXPECT_EQ(ConvertiInStringa("score", 12, false), R"({"chiave":"score","valore":12})");
    EXPECT_EQ(ConvertiInStringa("at", Vec2(1, 0.5f), false), R"({"chiave":"at","valore":{"x":1,"y":0.5}})");
    const SavedPlayer player = {"Zoë \"Z\"", 12, 0.1f, moment, {1, 2, 3}, {1, 0, 0, 0.5f}};
    // By default the JSON is wrapped in Base64, so it is unwrapped first; passing false above gave
    // it plain.
    const auto read = ConvertiInOggetto<SavedPlayer>(FromBase64(ConvertiInStringa("me", player)));
    EXPECT_EQ(read.name, player.name);
    EXPECT_EQ(read.points, 12);
    EXPECT_EQ(read.speed, 0.1f);
    EXPECT_EQ(DateTime(read.since), moment);
    EXPECT_EQ(read.place, player.place);
    EXPECT_EQ(read.color, player.color);
    for (const char* nothing : {"", "{}"}) EXPECT_EQ(ConvertiInOggetto<int>(nothing), 0);
    // An unclosed object, a number far too large, and one just below the smallest int.
    for (const char* broken : {"{", R"({"valore":1e99})", R"({"valore":-2147483649})"})
        EXPECT_THROW(ConvertiInOggetto<int>(broken), std::exception) << broken;
    // A double cannot hold this number exactly, so reading it by way of one would fail.
    EXPECT_EQ(ConvertiInOggetto<long long>(R"({"valore":9223372036854775807})"), 9223372036854775807);
    EXPECT_EQ(ConvertiInOggetto<std::uint8_t>(R"({"valore":255})"), 255);
    EXPECT_THROW(ConvertiInOggetto<std::uint64_t>(R"({"valore":-1})"), std::exception);
    EXPECT_EQ(ConvertiInOggetto<std::int64_t>(ConvertiInStringa("last", moment.ToUnix(), false)),
              moment.ToUnix());
}

TEST_F(HubTest, Objects) {
    Object& parent = Object::Create("parent");
    for (const char* name : {"a", "b", "c"}) Object::Create(name, &parent);
    EXPECT_EQ(PrendiChildren(parent).size(), 3u);
    DestroyChildren(parent);
    EXPECT_EQ(Inverso(Direzione::Left), Direzione::Right);
    EXPECT_EQ(Inverso(Direzione::Front), Direzione::Back);
    EXPECT_TRUE(IsChinese("zh-Hans") && !IsChinese("ja"));
    EXPECT_FALSE(ControllaSeAppInstallata("com.example.none"));
    services->answers.Tell("links.app yes");
    EXPECT_TRUE(ControllaSeAppInstallata("com.example.there"));

    Body& body = Object::Create("body").Add<Body>();
    body.velocity = {1, 2};
    body.angularVelocity = 3;
    body.object.SetEuler({0, 0, 30});
    Blocca(body);
    EXPECT_EQ(body.velocity, Vec2());
    EXPECT_EQ(body.angularVelocity, 0);
    // Blocca stops the movement but leaves the rotation where it was.
    EXPECT_NEAR(body.object.Euler().z, 30, 1e-3f);

    int calls = 0;
    Component& host = Ostrevan::Shared::Utils::ThreadUtil::host();
    InvokeNextFrame(host, [&] { ++calls; });
    EXPECT_EQ(calls, 0);
    world.Frame();
    world.Frame();
    // The second frame shows that the call is not repeated.
    EXPECT_EQ(calls, 1);
    // Counted only after frames have run, since destroyed objects may stay until a frame ends.
    EXPECT_EQ(parent.ChildCount(), 0);

    for (const bool speaks : {false, true}) {
        SetDebugAttivo(speaks);
        Ostrevan::Shared::Log::Info("first");
        Ostrevan::Shared::Log::Warning("second");
        EXPECT_EQ(world.Lines(), speaks ? "Info:first|Warning:second|" : "");
    }
}

TEST_F(HubTest, ScenesStandBesideEachOther) {
    for (const char* name : {"Beach", "Forest"})
        templates->AddText(name, std::string("object: ") + name + "\n");
    // Runs a frame before looking, so that loads and removals have taken effect. The names come in
    // the order of this list, not of loading.
    const auto scenes = [&] {
        world.Frame();
        std::string names;
        for (const char* name : {"Beach", "Forest"})
            if (world.FindObject(name)) names += name;
        return names;
    };
    CaricaScena("Beach");
    CaricaScena("Forest", true);
    EXPECT_EQ(scenes(), "BeachForest");
    // Without the additive flag a load replaces all scenes that stand, including the Forest
    // already there.
    CaricaScena("Forest");
    EXPECT_EQ(scenes(), "Forest");
    UnloadScena("Forest");
    EXPECT_EQ(scenes(), "");
    EXPECT_EQ(world.Lines(), "");
    UnloadScena("Forest");
    EXPECT_NE(world.Lines(), "");
    Ostrevan::Shared::Utils::ThreadUtil::host(); // made by code, so it is still there
}

TEST_F(HubTest, MarkedPointsShowForOneFrame) {
    DrawPoint({1, 2, 3}, Color(1, 0, 0), 0.5f);
    // The Y axis is drawn first, so the line found runs from 2 - 0.5 to 2 + 0.5 in Y.
    EXPECT_EQ(world.Find<LineRenderer>()->points, (std::vector<Vec3>{{1, 1.5f, 3}, {1, 2.5f, 3}}));
    EXPECT_TRUE(world.Find<LineRenderer>()->IsActive()); // so it is drawn
    world.Frame();
    EXPECT_EQ(world.Find<LineRenderer>(), nullptr);
}

TEST_F(HubTest, SmallValues) {
    struct Read {
        const char* text;
        const char* is;
        int warnings;
    };
    // Missing parts become 0, a fourth part is dropped, and outer spaces are ignored. A part that
    // cannot be read also becomes 0, but with a warning.
    for (const Read& r : {Read{"2", "2.0.0", 0},
                          {" 1.10.3 ", "1.10.3", 0},
                          {"1.2.3.4", "1.2.3", 0},
                          {"1.x.3", "1.0.3", 1},
                          {"", "0.0.0", 1}}) {
        EXPECT_EQ(Versione(r.text).ToString(), r.is);
        EXPECT_EQ(int(!world.Lines().empty()), r.warnings);
    }
    // Parts compare as numbers; as text "1.10.0" would come before "1.9.9".
    EXPECT_GT(Versione("1.10.0"), Versione("1.9.9"));
    EXPECT_GE(Versione("2.0.0"), Versione("1.99.99"));

    WeightedAverage average = WeightedAverage::FromNumIterationsToHalf(1);
    EXPECT_EQ(average.ToString(), "[av:NA, mul:0.5]");
    average.Add(4);
    average.Add(8);
    // Each new value halves the weight of those before: (4 * 0.5 + 8) / (0.5 + 1) = 10 / 1.5.
    EXPECT_FLOAT_EQ(average.Average(), 10 / 1.5f);
    EXPECT_FLOAT_EQ(WeightedAverage(0.9f, 10, 3).Average(), 10);

    const SerializableVector2Int odd(7, -7);
    // Integer division cuts towards zero, so -7 / 2 is -3. Dividing by 0 gives the zero vector.
    EXPECT_EQ(odd / 2, SerializableVector2Int(3, -3));
    EXPECT_EQ(odd / 0, SerializableVector2Int());
    EXPECT_EQ(SerializableVector3(Vec3(1.5f, 2, 3)).ToString(), "[1.5, 2, 3]");
}
