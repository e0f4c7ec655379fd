/*
 * Plays whole matches on the real game scene and checks the map, the battles, the turns, the
 * computer and the screen layout. Match brings a game to RED's first turn; its helpers then set up
 * a position by giving countries away, touch them, and let time run until the rules take taps
 * again. Some tests change the settings of the running match, which the checks made on loading no
 * longer see. Fixed seeds are used where the shape of the island matters.
 */
#include "frames/TestGame.h"
#include "games/board/dice_wars/DiceWarsController.h"
#include "games/board/dice_wars/DiceWarsTutorial.h"
#include "runtime/sound/SoundSource.h"
#include "runtime/ui/Image.h"

#include <set>

namespace Ostrevan::NPlayers::DiceWars {

using enum Player;

namespace {
// A match that RED begins.
struct Match : TestGame {
    DiceWarsController& rules = At<DiceWarsController>();
    DiceWarsSettings& settings = *rules.settings;

    // The selection gets a callback that does nothing, so the match begins only with the call of
    // StartGame, and with a known player. The pauses let the scene get ready before each step.
    explicit Match(int players, const TestMatch& match = {}) : TestGame("DiceWars", players, match) {
        RunFor(0.1f);
        host.ShowPlayerStartSelection([](Player) {}); // in place of the one that draws somebody
        RunFor(0.6f);
        rules.StartGame(RED);
    }

    DiceWarsCountry& Country(int id) { return *rules.countries.at(std::size_t(id)); }
    // `dices` is what the country has afterwards, not what it loses. The scores come last, since
    // they depend on who owns what.
    void Give(DiceWarsCountry& country, Player owner, int dices) {
        country.UpdateContryInfo(owner);
        country.DestroyDices(dices, false);
        rules.UpdatePlayersScore();
    }
    void GiveAll(Player owner, int dices) {
        for (const auto& country : rules.countries) Give(*country, owner, dices);
    }
    int DicesOf(Player seat) {
        int sum = 0;
        for (const auto& country : rules.CountriesOf(seat)) sum += country->GetCurrentDicesAmount();
        return sum;
    }
    // Goes straight to the rules, without a pointer or a camera, so the country needn't be in
    // view.
    void Touch(const DiceWarsCountry& country) { rules.HandleCellTouch(country.countryId); }
    // A won game counts as settled too, or a test that ends the match could wait for a tap that
    // never comes.
    void Settle() {
        RunUntil([&] { return rules.canTap() || rules.gameWon(); });
    }

    void ExpectAWholeMap(int seats) {
        ASSERT_EQ(std::ssize(rules.countries), settings.GetCountriesAmount(seats));
        for (int seat = 1; seat <= seats; ++seat) {
            EXPECT_EQ(std::ssize(rules.CountriesOf(Player(seat))), std::ssize(rules.countries) / seats);
            EXPECT_EQ(DicesOf(Player(seat)), settings.GetDicesCount(seats));
        }
        // Lakes have to stay hidden, so what can be seen is exactly the founded land.
        const auto visible =
            std::ranges::count_if(rules.terrain->cellsList, [](auto cell) { return cell->IsVisible(); });
        EXPECT_EQ(visible, std::ssize(rules.countries) * settings.maxNumberOfCellsPerCountry);
        for (const auto& country : rules.countries) {
            country->SetNeighbouringCountries();
            // If each country but the first touches one with a smaller id, all of them are linked
            // to country 0, and the island is in one piece.
            const auto isEarlier = [&](auto next) { return next->countryId < country->countryId; };
            EXPECT_TRUE(country->countryId == 0 ||
                        std::ranges::any_of(country->neighbouringCountries, isEarlier));
            EXPECT_EQ(country->dicesSpawnPoint, country->diceManager->spawnPoint.xy());
        }
    }
};
} // namespace

// A single player still gets a map for two seats, as the computer takes the other.
TEST(DiceWars, DealsAConnectedMapEvenly) {
    for (int players = 1; players <= 4; ++players) {
        SCOPED_TRACE(players);
        Match(players, {.seed = std::uint64_t(players)}).ExpectAWholeMap(std::max(2, players));
    }
}

TEST(DiceWars, GrowsTheMapAgainWhenTheFieldRunsDry) {
    Match game(4);
    game.settings.maxNumberOfCellsPerCountry = 22; // nine tenths of the field and more
    for (int map = 0; map < 10; ++map) {
        game.rules.terrain->GenerateCountries();
        game.ExpectAWholeMap(4);
    }
    // All the countries together now need far more cells than the field has, so each try fails and
    // the generator gives up instead of looping on.
    game.settings.maxNumberOfCellsPerCountry = 400;
    EXPECT_THROW(game.rules.terrain->GenerateCountries(), std::runtime_error);
}

TEST(DiceWars, OutlinesEachCountry) {
    Match game(2);
    for (const auto& cell : game.Country(5).countryCells)
        for (const auto& line : cell->borderLines) {
            // Looks one cell further in the direction the line faces. A cell of the same country
            // there means an inner edge, whose line must be hidden; otherwise the line must show.
            const Vec2 behind = cell->Place() + line->object.Right().xy() * DiceWarsCell::SPACING.x;
            const auto isThere = [&](auto other) { return Distance(other->Place(), behind) < 0.1f; };
            EXPECT_NE(line->IsActive(), std::ranges::any_of(game.Country(5).countryCells, isThere));
        }
}

TEST(DiceWars, SelectsOnlyWhatCanAttack) {
    Match game(2);
    DiceWarsCountry &own = game.Country(0), &enemy = *own.neighbouringCountries[0];
    // With the whole map in RED's hands there is nobody to attack, however many dice the stack
    // has.
    game.GiveAll(RED, 4);
    game.Touch(own);
    EXPECT_FALSE(game.rules.lastTouchedCountry) << "without an enemy next door";
    game.Give(enemy, BLUE, 4);
    game.Give(own, RED, 1);
    game.Touch(own);
    game.Touch(enemy);
    EXPECT_FALSE(game.rules.lastTouchedCountry) << "with one die, or the enemy's";

    game.Give(own, RED, 4);
    game.Tap(ScreenPoint(*own.diceManager->dices.back())); // the top of the stack, before other land
    EXPECT_EQ(game.rules.lastTouchedCountry.Get(), &own);
    // The only BLUE country is the only target; RED's own land next door must not be marked.
    for (const auto& country : game.rules.countries)
        EXPECT_EQ(country->isAttackable, country.Get() == &enemy);
    // A second touch lets the country go and takes the mark off its enemy.
    game.Touch(own);
    EXPECT_FALSE(game.rules.lastTouchedCountry || enemy.isAttackable);
}

// Sixty battles of two against two are meant to bring each outcome at least once. The first one
// uses eight dice, to see that a conqueror leaves one behind and moves the other seven.
TEST(DiceWars, TheHigherSumConquersAndATieDefends) {
    Match game(2);
    DiceWarsCountry &from = game.Country(0), &to = *from.neighbouringCountries[0];
    std::set<std::pair<bool, bool>> seen;
    for (int battle = 0; battle < 60; ++battle) {
        const int dices = battle == 0 ? 8 : 2;
        game.Give(from, RED, dices);
        game.Give(to, BLUE, 2);
        game.Touch(from);
        game.Touch(to);
        const DiceWarsBattleManager& view = *game.rules.battleManager;
        // The sums are read as soon as the dice lie still, before the battle is carried out, so
        // that the outcome can be held against them.
        game.RunUntil([&] { return view.allDicesHasRolled; });
        const int attack = std::stoi(view.leftResultText->text),
                  defence = std::stoi(view.rightResultText->text);
        game.Settle();
        EXPECT_EQ(from.GetCurrentDicesAmount(), 1);
        // Only a strictly higher sum conquers; on a tie the defender keeps both the land and its
        // two dice.
        EXPECT_EQ(to.player, attack > defence ? RED : BLUE);
        EXPECT_EQ(to.GetCurrentDicesAmount(), attack > defence ? dices - 1 : 2);
        seen.insert({attack > defence, attack == defence});
    }
    // More than and equal can't both hold, so three different pairs are all there can be.
    EXPECT_EQ(seen.size(), 3u) << "a win, a loss and a tie";
}

TEST(DiceWars, TheBattleViewLiesBetweenTheUpperButtonsAndTheLand) {
    for (const Vec2Int screen : {Vec2Int(1080, 2340), {1080, 1920}, {1200, 1600}})
        for (const std::uint64_t seed : {4, 9, 10, 19}) { // large islands
            Match game(2, {.seed = seed, .screen = screen});
            game.Frame();
            // The offset is in the button's own space, so it follows the way the button is turned
            // and points to the land for both seats.
            const auto rim = [&](std::string seat) { // of a button, towards the land
                return ScreenPoint(game.At("InGame/Seats/" + seat + "/Button"), {0, 62}).y;
            };
            const Object& view = game.rules.battleManager->object;
            const Vec2 half = view.Get<SpriteRenderer>()->DrawnSize() * view.WorldScale().xy() / 2;
            const Camera &map = *game.rules.gameCamera, &battle = *game.rules.battleCamera;
            // From top to bottom the order must be BLUE's button, the battle view, the land and
            // RED's button. Cells are measured at their centres.
            EXPECT_LT(battle.WorldToScreen(view.Position() + half).y, rim("BLUE"));
            for (const auto& cell : game.rules.terrain->cellsList) {
                if (!cell->IsVisible()) continue;
                const float y = map.WorldToScreen(cell->Place()).y;
                EXPECT_GT(y, rim("RED"));
                EXPECT_LT(y, battle.WorldToScreen(view.Position() - half).y);
            }
        }
}

TEST(DiceWars, AFlightSoundsOnce) {
    Match game(2);
    game.Give(game.Country(0), RED, 2);
    game.Country(0).MoveDices(game.Country(1));
    // Long enough for the flight to begin; a sound started for each die would then show up on more
    // than one channel.
    game.RunFor(game.Country(0).diceManager->smokeEffectDuration + 0.1f);
    const auto flies = [&](auto channel) {
        return channel->IsPlaying() && channel->clip == game.settings.diceFlyingSound;
    };
    EXPECT_EQ(std::ranges::count_if(AudioManager::Instance()->canali, flies), 1);
}

// These are all six pairs of four seats. Each is asked both ways round, as the sides depend on who
// is in the battle and not on who attacks.
TEST(DiceWars, SeatsKeepTheirSideOfTheBattleView) {
    Match game(4);
    for (const auto& [left, right] : {std::pair{RED, BLUE},
                                      {RED, GREEN},
                                      {RED, YELLOW},
                                      {BLUE, GREEN},
                                      {YELLOW, BLUE},
                                      {YELLOW, GREEN}}) {
        const std::pair colors(PlayerMethods::GetColor(left), PlayerMethods::GetColor(right));
        EXPECT_TRUE(DiceWarsBattleManager::GetAreaColor(left, right) == colors);
        EXPECT_TRUE(DiceWarsBattleManager::GetAreaColor(right, left) == colors);
    }
}

TEST(DiceWars, WhoLosesTheLastCountryDropsOut) {
    Match game(4);
    DiceWarsCountry& last = game.Country(0);
    // RED attacks with eight dice against one, so at least 8 meets at most 6 and the win is
    // certain. BLUE's country keeps the match going, so that there is still a turn to pass on.
    game.GiveAll(RED, 8);
    game.Give(game.Country(11), BLUE, 8);
    game.Give(last, YELLOW, 1);
    game.Touch(*last.neighbouringCountries[0]);
    game.Touch(last);
    game.Settle();
    EXPECT_FALSE(game.At("InGame/Seats/YELLOW/Button").IsActive());
    game.Tap("InGame/Seats/RED/Button");
    EXPECT_EQ(game.rules.currentPlayer, BLUE);
}

// Tapping the place where the button is drawn shows that it has not only moved but also works
// there.
TEST(DiceWars, ALeftHandedPlayerEndsTheTurnOnTheLeft) {
    Match game(2, {.leftHanded = true});
    const Vec2 button = ScreenPoint(game.At("InGame/Seats/RED/Button"));
    EXPECT_LT(button.x, drawing->ScreenSize().x / 2);
    game.Tap(button);
    EXPECT_EQ(game.rules.currentPlayer, BLUE);
}

TEST(DiceWars, ATapEndsATurnAtOnceButNoThumbFromTheTurnBefore) {
    Match game(2);
    const Vec2 button = ScreenPoint(game.At("InGame/Seats/BLUE/Button"));
    // These go down on BLUE's button while it is still RED's turn, and stay down until the turn
    // has changed. Letting go then must not end BLUE's turn, but a fresh tap must end it at once.
    for (const int finger : {2, -1}) input->Press(finger, button); // the mouse, too
    input->Press(Key::R);
    game.Tap("InGame/Seats/RED/Button");
    game.Settle();
    game.Frame(); // they lie there in the turn
    for (const int finger : {2, -1}) input->Release(finger);
    input->Release(Key::R);
    game.Frame();
    EXPECT_EQ(game.rules.currentPlayer, BLUE);
    game.Tap(button);
    EXPECT_EQ(game.rules.currentPlayer, RED);
}

TEST(DiceWars, ReinforcesByTheLargestGroup) {
    struct Case {
        int group, dices;
        float multiplier;
        int added;
    };
    // The dice added are the group times the multiplier: 5 at 0.5 makes 2.5 and 3 at 0.5 makes
    // 1.5, and both come to 2, as halves go to the even number. One country with 4 dice has room
    // for only 4 of its 9, and four full ones take none.
    for (const Case c : {Case{5, 1, 1, 5}, {5, 1, 0.5f, 2}, {3, 1, 0.5f, 2}, {1, 4, 9, 4}, {4, 8, 1, 0}}) {
        Match game(2);
        game.settings.dicesToAddMultiplier = c.multiplier;
        game.GiveAll(BLUE, 1);
        // Ids from 0 upwards form one group, because each country touches an earlier one.
        for (int id = 0; id < c.group; ++id) game.Give(game.Country(id), RED, c.dices);
        // A full country far away counts for nothing.
        const auto apart = std::ranges::find_if(game.rules.countries, [](auto country) {
            return country->player == BLUE && !country->WeakestEnemy();
        });
        // Being full, it can't take any of the new dice either, so the room for them is that of
        // the group.
        game.Give(**apart, RED, MOST_DICE);
        EXPECT_EQ(game.rules.GetPlayerScore(RED), c.group);

        const int before = game.DicesOf(RED);
        game.rules.SkipTurn(false);
        // Without dice to hand out the next player can tap immediately; otherwise the turn has to
        // wait for them to land.
        EXPECT_EQ(game.rules.canTap(), c.added == 0);
        game.Settle();
        EXPECT_EQ(game.DicesOf(RED) - before, c.added);
    }
}

TEST(DiceWars, TheComputerWaitsForTheLastFallingDie) {
    for (const int computersDices : {1, 8}) { // it passes at once, or attacks
        Match game(1);
        game.settings.diceFallDuration = 0.5f;
        game.GiveAll(BLUE, computersDices);
        // Six joined countries with one die each get six more, which makes the 12 expected below.
        for (int id = 0; id < 6; ++id) game.Give(game.Country(id), RED, 1);
        game.rules.SkipTurn(false);
        // Stops at the computer's first choice or, if it can't attack, when the turn is back with
        // RED. By either moment each top die must lie at its country's height, not still be
        // falling.
        game.RunUntil([&] { return game.rules.lastTouchedCountry || game.rules.currentPlayer == RED; });
        EXPECT_EQ(game.DicesOf(RED), 12);
        for (const auto& country : game.rules.CountriesOf(RED))
            EXPECT_EQ(country->diceManager->dices.back()->Position().y, country->dicesSpawnPoint.y);
    }
}

TEST(DiceWars, TheComputerPicksFurtherDownItsRankingByIntervalAndScore) {
    struct Case {
        Vec2 interval;
        int redsLead, index;
    };
    Match game(1);
    DiceWarsBot& bot = *game.rules.bot;
    // The entries stay empty, as only a position in the ranking is asked for.
    bot.attackerCountries.resize(4);
    // For the same interval of 0.25 to 1, the index is 1 when RED trails by 9 and 2 when the
    // scores are even. With four countries it must not go beyond 3.
    for (const Case c : {Case{{0, 0}, 9, 0}, {{0.75f, 1}, 9, 3}, {{0.25f, 1}, -9, 1}, {{0.25f, 1}, 0, 2}}) {
        game.rules.difficultyInvervalMedium = c.interval;
        game.host.UpdateScore(RED, 10 + c.redsLead);
        game.host.UpdateScore(BLUE, 10);
        EXPECT_EQ(bot.GetIndex(), c.index);
    }
}

// Needs no match, just one image that rolls by itself. A hundred looks in five seconds have to
// meet each of the sides 0 to 4, and the comparison of sets also fails if another turns up.
TEST(DiceWars, TheTutorialsDieRollsThroughFiveSides) {
    TestGame game("{object: Die, Image: {}, DiceUIBehavior: {animateDiceRoll: true}}\n", 2);
    std::set<float> sides;
    for (int i = 0; i < 100; ++i) {
        game.RunFor(0.05f);
        sides.insert(game.At<Image>().material->NumberOf("_Side"));
    }
    EXPECT_EQ(sides, (std::set<float>{0, 1, 2, 3, 4}));
}

} // namespace Ostrevan::NPlayers::DiceWars
