/*
 * Plays patience with simulated fingers on the running game and compares the piles, written out as
 * text, with what should lie there. Patience starts a game and can swap the dealt cards for a
 * small layout, so that a case needs only the cards that matter to it. Its helpers press, move and
 * lift at places on the table, and each lets frames pass so that the game sees the touch. Touch
 * and Drag return while cards are still in flight, so a test runs on for a while before it reads a
 * pile, unless the hurry is what it tests.
 */
#include "frames/TestGame.h"
#include "games/party_one/solitaire/CameraAdjuster.h"
#include "games/party_one/solitaire/CardLook.h"
#include "games/party_one/solitaire/SolitaireController.h"

#include <sstream>

namespace Ostrevan::Brisolas::Solitaire {

// Cards are written as "AH", "7C", "TD".
static constexpr std::string_view NUMBER_LETTERS = "A23456789TJQK", SUIT_LETTERS = "HDCS";

// Reads a number letter and a suit letter from each word, by their places in the two tables: "7C"
// gives index 6 above the ace, and suit 2. The order of SUIT_LETTERS must therefore match the
// values of Suit. An empty text gives no cards.
static std::vector<CardInfo> Values(const std::string& text) {
    std::vector<CardInfo> values;
    std::istringstream words(text);
    for (std::string word; words >> word;)
        values.emplace_back(int(NUMBER_LETTERS.find(word[0])) + ACE, Suit(SUIT_LETTERS.find(word[1])));
    return values;
}

static std::string Text(CardInfo value) {
    return {NUMBER_LETTERS[value.number - ACE], SUIT_LETTERS[int(value.suit)]};
}

// Columns that are left out stay empty. The default stock of one card keeps a game from winning
// itself as soon as its columns lie open.
struct Layout {
    std::vector<std::string> columns; // only the last card of each lies face up
    std::string stock = "9C";
};

struct Patience : TestGame {
    SolitaireController& table = At<SolitaireController>();
    BigPile& stock = *table.bigPile;

    explicit Patience(Difficulty difficulty = Difficulty::Easy) : TestGame("Solitaire", 1, difficulty) {
        RunUntil([&] { return table.canTap; });
    }
    // Lets the deal finish first, since a card dealt later would mix with the layout. The old card
    // objects are then destroyed before the piles get their new values, and all seven columns are
    // set up, also the empty ones, so that nothing of the deal remains in them.
    explicit Patience(Layout layout, Difficulty difficulty = Difficulty::Easy) : Patience(difficulty) {
        RunFor(1);
        for (const Ref<Card>& card : table.cardObjects)
            if (card) table.Destroy(card->info, false);
        layout.columns.resize(7);
        for (int i = 0; i < 7; ++i) {
            Column(i).Setup(Values(layout.columns[i]));
            table.Run(Column(i).AnimateRoutine(0));
        }
        stock.Setup(Values(layout.stock));
        RunFor(0.5f);
    }

    GamePile& Column(int index) { return *table.gamePiles.at(index); }
    Card& CardOf(const std::string& name) { return *table.cardObjects[Values(name).at(0)]; }
    long long Score() { return table.GetPunteggioGiocatore(Player::RED); }
    // Aims a little above the middle of a card, at the strip that still shows when the next card
    // of the column lies over it.
    Vec2 Grip(Vec2 place) { return table.myCamera->WorldToScreen(place + Vec2(0, 0.3f)).xy(); }

    void Hold(Vec2 place) {
        input->Press(1, Grip(place));
        Frame();
    }
    void Hold(const std::string& card) { Hold(CardOf(card).object.Position().xy()); }
    void LetGo() {
        input->Release(1);
        Frame();
    }
    // These don't wait for the cards to land.
    void Touch(const auto& what) {
        Hold(what);
        LetGo();
    }
    // So quickly that no frame sees the finger there before it is lifted.
    void Drag(const std::string& card, Vec2 to) {
        Hold(card);
        input->Move(1, Grip(to));
        LetGo();
    }
    // Taps the cards one after the other; "--" is the stock.
    void Play(const std::string& taps) {
        std::istringstream words(taps);
        for (std::string word; words >> word; RunFor(0.4f)) word == "--" ? Touch(stock.Place()) : Touch(word);
    }

    // The cards of a pile that have an object.
    std::string Shown(const Pile& pile) {
        std::string text;
        for (const CardInfo value : pile.cards)
            if (const Card* card = table.GetCard(value))
                text += (text.empty() ? "" : " ") + (card->isRevealed ? Text(value) : "??");
        return text;
    }
    // Counts in the world and not in cardObjects, so that an object which the table has lost track
    // of is noticed too.
    int CardObjects() { return int(TheWorld().All<Card>().size()); }
};

// A card's object may stand in its column at once while its look still travels. The first time
// each card is seen, its look must be nearer to the stock than to that object. The seven columns
// hold 1 + 2 + ... + 7 = 28 cards.
TEST(Solitaire, ADealtCardIsFirstSeenByTheStock) {
    Patience game;
    std::set<const Card*> seen;
    for (int frame = 0; frame < 40; ++frame, game.Frame())
        for (const Ref<Card>& card : game.table.cardObjects) {
            if (!card || !seen.insert(card.Get()).second) continue;
            const Vec2 look = card->look->object.Position().xy();
            EXPECT_LT(Distance(look, game.stock.Place()), Distance(look, card->object.Position().xy()));
        }
    EXPECT_EQ(seen.size(), 28u);
}

// The waste shows its last three cards at most. Drawing four from five cards thus shows 3H 4H 5H,
// and the next draw finds only 6H. An empty text is the tap that turns the waste over.
TEST(Solitaire, TheStockDrawsByDifficultyAndComesRoundInTheSameOrder) {
    const std::pair<Difficulty, std::vector<std::string>> cases[] = {
        {Difficulty::Easy, {"2H", "2H 3H", "2H 3H 4H", "3H 4H 5H", "4H 5H 6H", "", "2H"}},
        {Difficulty::Medium, {"2H 3H", "3H 4H 5H", "4H 5H 6H", "", "2H 3H"}},
        {Difficulty::Hard, {"2H 3H 4H", "4H 5H 6H", "", "2H 3H 4H"}},
        {Difficulty::Online, {"3H 4H 5H", "4H 5H 6H", "", "3H 4H 5H"}}};
    for (const auto& [difficulty, wastes] : cases) {
        Patience game({{}, "2H 3H 4H 5H 6H"}, difficulty);
        game.table.AddToScore(100);
        // Each sequence turns the waste over once, while it shows three cards. At -1 a card that
        // costs 3, on top of the entry for the difficulty; the entry at index 2 serves the highest
        // ones together.
        game.table.revealCard = -1;
        for (const std::string& waste : wastes) {
            game.Play("--");
            EXPECT_EQ(game.Shown(game.stock), waste);
            EXPECT_EQ(game.CardObjects(), std::ssize(Values(waste)));
            EXPECT_EQ(game.stock.restartSprite->IsActive(), waste == "4H 5H 6H");
            EXPECT_NE(game.stock.normalSprite->IsActive(), waste == "4H 5H 6H");
        }
        EXPECT_EQ(game.Score(), 100 - 3 + game.table.resetBigPile[std::min(int(difficulty), 2)]);
    }
}

// The foundation comes before a column: AH goes home although 2S would take it. The scores follow
// from 10 for a card that reaches a foundation, taken back when it comes down again, and 5 for one
// that goes from the waste to a column.
TEST(Solitaire, ATappedCardGoesHomeElseToTheFirstColumnThatTakesIt) {
    struct Case {
        Layout layout;
        std::string taps, first, second, hearts, waste;
        int score;
    };
    const Case cases[] = {
        {{{"2S", "5C AH"}}, "AH", "2S", "5C", "AH", "", 10},
        {{{"8S", "8C", "7H"}}, "7H", "8S 7H", "8C", "", "", 0},
        {{{"8D", "9S", "7H"}}, "7H", "8D", "9S", "", "", 0},              // wrong colour, wrong number
        {{{"", "5C KD", "QH"}}, "QH KD", "KD", "5C", "", "", 0},          // only kings fill a gap
        {{{"3C", "2H", "AS", "AH"}}, "AH AS 2H", "3C", "", "2H", "", 30}, // one object a foundation
        {{{"2S", "AH"}}, "AH AH", "2S AH", "", "", "", 0},                // and back down
        {{{"8S"}, "4C 5C 6C 7H"}, "-- -- -- -- 7H", "8S 7H", "", "", "4C 5C 6C", 5}, // the waste closes up
        {{{"8S"}, "7H 4C"}, "-- -- 4C", "8S", "", "", "7H 4C", 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.taps);
        Patience game(c.layout);
        game.Play(c.taps);
        EXPECT_EQ(game.Shown(game.Column(0)), c.first);
        EXPECT_EQ(game.Shown(game.Column(1)), c.second);
        EXPECT_EQ(game.Shown(*game.table.targetPiles[0]), c.hearts);
        EXPECT_EQ(game.Shown(game.stock), c.waste);
        EXPECT_EQ(game.Score(), c.score);
    }
}

// The picture has to stay on the moving card in each frame of its flight and after it has landed,
// whether it goes to a foundation or onto 8S. Once 7H lies on it, 8S has lost its own.
TEST(Solitaire, OnlyACoveredCardLosesItsPicture) {
    Patience game({{"8S", "8C 7H", "AH"}});
    for (const char* const card : {"AH", "7H"}) { // home, and to another column
        game.Touch(card);
        for (int frame = 0; frame < 30; ++frame, game.Frame())
            EXPECT_TRUE(game.CardOf(card).suitCenter->IsEnabled()) << card << frame;
    }
    EXPECT_FALSE(game.CardOf("8S").suitCenter->IsEnabled());
}

// AH is dropped on the last foundation and still lands on that of hearts. Later both black threes
// would take the run from 2H, so the 0.05 to the right of the middle decides for 3S. Moves between
// columns earn nothing, which leaves the 10 points of the ace.
TEST(Solitaire, DraggedCardsDropOnTheNearerColumnOrTheirOwnFoundation) {
    Patience game({{"3C", "3S", "9D 2H", "AS", "AH"}});
    const Vec2 between = (game.Column(0).Place() + game.Column(1).Place()) / 2;
    game.Drag("AH", game.table.targetPiles[3]->Place());
    game.Drag("AS", game.Column(2).Place());
    game.RunFor(0.4f);
    EXPECT_EQ(game.Shown(*game.table.targetPiles[0]), "AH");

    game.Drag("2H", game.table.targetPiles[0]->Place()); // a run never goes home
    game.RunFor(0.4f);
    EXPECT_EQ(game.Shown(game.Column(2)), "?? 2H AS");
    game.Drag("2H", between + Vec2(0.05f, -2));
    game.RunFor(0.4f);
    EXPECT_EQ(game.Shown(game.Column(1)), "3S 2H AS");
    EXPECT_EQ(game.Shown(game.Column(2)), "9D");
    game.Play("2H");
    EXPECT_EQ(game.Shown(game.Column(0)), "3C 2H AS");
    EXPECT_EQ(game.Score(), 10);
}

// The values are in a column before their objects arrive. Writing an eight of spades into the last
// place makes the seven fit by value, so a refusal can only come from the deal that is still under
// way. Afterwards 52 - 28 = 24 cards are left in the stock.
TEST(Solitaire, AColumnTakesNoCardBeforeItIsDealt) {
    Patience game;
    GamePile& last = game.Column(6);
    last.cards.back() = {8, Suit::SPADES};
    const CardInfo seven(7, Suit::HEARTS);
    EXPECT_FALSE(last.CanPlaceHere(seven));
    game.RunUntil([&] { return last.CanPlaceHere(seven); }, 1);
    EXPECT_EQ(game.CardObjects(), 28);
    EXPECT_EQ(game.stock.cards.size(), 24u);
}

// Draws while 7H is still leaving the waste, then grabs 7D after 0 to 15 more frames. An early
// grab may fail, but then 7D must still lie on the waste; with 15 frames it must succeed. In
// either case no lock may be left behind.
TEST(Solitaire, PlayingDrawingAndGrabbingInAHurryLosesNoWasteCard) {
    for (int pause = 0; pause < 16; ++pause) {
        SCOPED_TRACE(pause);
        Patience game({{"8S", "8C"}, "2C 3C 4C 5C 7H 7D 9C"});
        game.Play("-- -- -- -- --");
        game.Touch("7H");
        for (int i = 0; i < 4; ++i) game.Frame();
        game.Touch(game.stock.Place());
        for (int i = 0; i < pause; ++i) game.Frame();
        game.Touch("7D");
        game.RunFor(0.5f);
        const bool wasTaken = game.Column(1).cards.size() == 2;
        EXPECT_EQ(game.Shown(game.stock), wasTaken ? "3C 4C 5C" : "4C 5C 7D");
        EXPECT_EQ(game.stock.locked, 0);
        EXPECT_TRUE(wasTaken || pause < 15);
    }
}

// Two fingers are needed, so lay takes the one to use, where Hold has just the first. While 8S is
// in the hand, 9D must stay face down, even when another card goes home, and must refuse 8C. A
// held card that is let go near its column returns to it.
TEST(Solitaire, AColumnWithACardInAHandTakesNoneAndTurnsNoneUp) {
    constexpr int finger = 1, thumb = 2;
    Patience game({{"9D 8S", "8C", "TD 7H", "AS", "7D"}});
    const auto lay = [&](int hand, const char* card) {
        input->Press(hand, game.Grip(game.CardOf(card).object.Position().xy()));
        game.Frame();
    };
    const auto lift = [&](std::initializer_list<int> hands) {
        for (const int hand : hands) input->Release(hand);
        game.RunFor(0.5f);
    };
    lay(thumb, "8S");
    game.Drag("8C", game.Column(0).Place()); // it would fit what lies below
    game.Play("AS");
    EXPECT_EQ(game.Shown(game.Column(0)), "??");
    EXPECT_EQ(game.Shown(game.Column(1)), "8C");
    lift({thumb});
    EXPECT_EQ(game.Shown(game.Column(0)), "?? 8S");

    lay(thumb, "7H");
    input->Move(thumb, *input->PointOf(thumb) - Vec2(35, 0)); // stirs towards the black eight
    game.RunFor(3);
    lift({thumb});
    EXPECT_EQ(game.Shown(game.Column(2)), "?? 7H");

    // Both red sevens are let go over 8C without a frame in between. The first one takes the
    // place, and the second has to go back.
    lay(finger, "7H");
    lay(thumb, "7D");
    for (const int hand : {finger, thumb}) input->Move(hand, game.Grip(game.Column(1).Place()));
    game.RunFor(0.3f);
    lift({finger, thumb});
    EXPECT_EQ(game.Shown(game.Column(1)), "8C 7H") << "only one was in time";
}

// After AS has gone home the stock is empty, but 2H is still hidden under AH, so the game goes on.
// Taking AH away turns 2H up and starts the ending. Five cards reach the foundations, by hand or
// by themselves, at 10 points each.
TEST(Solitaire, ItPlaysItselfOutOnceTheStockIsEmptyAndAllCardsShow) {
    Patience game({{"4H", "3H", "2H AH"}, "AS"});
    game.Play("-- AS");
    EXPECT_FALSE(game.table.isEnding);
    game.Play("AH");
    EXPECT_FALSE(game.table.canTap);
    game.RunUntil([&] { return game.host.hasEnded; }, 5);
    EXPECT_EQ(game.host.singleEnd, GameFinishedState::SINGLE_WIN);
    EXPECT_EQ(game.Shown(*game.table.targetPiles[0]), "4H");
    EXPECT_EQ(game.Score(), 50);
}

// When AH lands, the stock and the waste are empty and all cards of the columns show, yet 2H is
// held and belongs to no pile. The ending may start only after 2H has gone home too.
TEST(Solitaire, TheLastWasteCardInTheHandIsNoWin) {
    Patience game({{"AH", "3H"}, "2H"});
    game.Play("--");
    game.Touch("AH");
    game.Hold("2H");
    game.RunFor(0.5f);
    game.LetGo();
    game.RunFor(0.5f);
    ASSERT_FALSE(game.table.isEnding);
    game.Play("2H");
    game.RunUntil([&] { return game.host.hasEnded; }, 5);
}

// Thirteen cards with full gaps would run off the bottom, so the column closes up until its last
// card stands 0.45 above the edge. When the run from 7H has left, six cards remain and the full
// gap must come back, as in the column that took the seven cards.
TEST(Solitaire, OnATabletOnlyAColumnThatIsTooLongClosesUp) {
    Patience game({{"KH QS JH TS 9H 8S 7H 6S 5H 4S 3H 2S AH", "8C"}});
    for (const Ref<Card>& card : game.table.cardObjects)
        if (card && card->info.number <= JACK) card->Reveal(false); // two stay hidden
    drawing->SetScreenSize(1200, 1600);
    game.RunFor(1);
    const auto height = [&](const char* card) { return game.CardOf(card).object.Position().y; };
    const float bottom = game.table.myCamera->ViewportToWorld({0, 0}).y;
    EXPECT_NEAR(height("AH"), bottom + 0.45f, 0.01f);

    game.Drag("7H", game.Column(1).Place());
    game.RunFor(1);
    EXPECT_NEAR(height("JH") - height("TS"), game.table.verticalDistance, 1e-4f);
    EXPECT_NEAR(height("8C") - height("7H"), game.table.verticalDistance, 1e-4f);
}

// The view is centred on x = 0, so twice the x of its upper right corner is the width shown. One
// game goes through all the screens, which makes the camera adjust while it runs.
TEST(Solitaire, TheCameraShowsMoreOnWiderScreensAndKeepsTheTopRowInView) {
    Patience game;
    CameraAdjuster& adjuster = game.At<CameraAdjuster>("Camera");
    const std::pair<Vec2, float> cases[] = {{{720, 1280}, adjuster.horizontalUnits1080},
                                            {{1080, 2340}, adjuster.horizontalUnits1080},
                                            {{2200, 2900}, adjuster.horizontalUnits2048}};
    for (const auto& [screen, units] : cases) {
        drawing->SetScreenSize(int(screen.x), int(screen.y));
        game.Frame(); // a window that is made wider or narrower
        const Vec3 corner = game.table.myCamera->ViewportToWorld({1, 1});
        EXPECT_NEAR(2 * corner.x, units, 1e-3f);
        EXPECT_GT(corner.y, game.stock.Place().y + 1);
    }
}

} // namespace Ostrevan::Brisolas::Solitaire
