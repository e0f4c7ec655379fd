// Renews what the README shows of the games: docs/games.png, a moment of each as its hands play it, and the
// table between the README's two marks.
#include "app/Collection.h"
#include "app/Driver.h"
#include "runtime/base/Help.h"
#include "runtime/content/Templates.h"
#include "runtime/drive/Shot.h"
#include "runtime/ui/Graphic.h"
#include "shell/host/Countdown.h"

#include <filesystem>
#include <fstream>
#include <iostream>
#include <regex>

namespace {

// A full row is 13 * (135 + 6) - 6 = 1827 pixels wide.
constexpr int COLUMNS = 13, WIDTH = 135, HEIGHT = 240, GAP = 6;
// Must keep the ratio of WIDTH to HEIGHT, as only the width sets the scale of a shot: 135 / 1080
// is an eighth, and 1920 / 8 gives the 240.
constexpr int SCREEN_WIDTH = 1080, SCREEN_HEIGHT = 1920;

// A countdown that exists is not enough: its background must be active too.
bool IsCountingDown() {
    const auto countdown = TheWorld().Find<Ostrevan::Brisolas::Game::Countdown>();
    return countdown && countdown->_background->object.IsActive();
}

// Two fifths into a match, when the field has filled; after the countdown if a round begins just then.
Raster MomentOf(const GameInfo& game) {
    const DriveOptions options = {.game = game.id,
                                  .players = std::to_string(MostPlayersOf(game)),
                                  .seed = std::uint64_t(game.testSeeds.at(0)),
                                  .width = SCREEN_WIDTH,
                                  .height = SCREEN_HEIGHT,
                                  .monkey = true,
                                  .max = 3600};
    std::ostream nowhere(nullptr);
    // Both play the same seed with the same options. The first run finds out how long the match
    // lasts, the second stops for the picture at a time reckoned from that.
    Driver first(options, nowhere), second(options, nowhere);
    if (!first.Run()) throw std::runtime_error(game.id + " does not reach the medals");
    // Play that begins at second 10 of a run of 60 gives 30. Without a "play" event it counts from
    // 0.
    double time = Lerp(float(first.TimeOf({"play"}).value_or(0)), float(first.Seconds()), 0.4f);
    Raster shot;
    // The countdown is looked at before the time is compared, so each frame that shows it puts the
    // shot off again. Once the shot has pixels, later frames leave it alone.
    second.afterFrame = [&] {
        const double now = TheWorld().clock.unscaledNow;
        if (IsCountingDown()) time = std::max(time, now + 2); // its last sign goes, and play begins
        if (shot.pixels.empty() && now >= time) shot = TakeShot({.scale = float(WIDTH) / SCREEN_WIDTH});
    };
    second.Run();
    return shot;
}

void DrawPoster(const std::vector<GameInfo>& games, const std::string& file) {
    // Rounds up, so that 27 games take three rows, the last with one picture.
    const int rows = (int(games.size()) + COLUMNS - 1) / COLUMNS;
    Raster poster(COLUMNS * (WIDTH + GAP) - GAP, rows * (HEIGHT + GAP) - GAP);
    // Fills row by row: the picture with index 14 lies in column 1 of row 1, at x 141 and y 246.
    for (int i = 0; i < std::ssize(games); ++i)
        Paste(poster, MomentOf(games[i]), i % COLUMNS * (WIDTH + GAP), i / COLUMNS * (HEIGHT + GAP));
    poster.Save(file);
}

// "[Tris](games/board/tris)": its id, and where it lies.
std::string LinkTo(const GameInfo& game) {
    // Relative to the working directory, so the links fit the README only when this runs in the
    // project's folder.
    const auto folder = std::filesystem::relative(templates->FileOf(game.id)).parent_path();
    return "[" + game.id + "](" + folder.string() + ")";
}

std::string TableOf(const std::vector<GameInfo>& games) {
    // Ends with this function, before RequireAll makes a world of its own.
    World world;
    std::string table = "| game | id | players | |\n|---|---|---|---|\n";
    for (const GameInfo& game : games) {
        std::string counts;
        // Counts of 1, 2 and 22 become "1 2 2v2 ".
        for (const int count : CountsOf(game)) counts += count <= 4 ? std::to_string(count) + " " : "2v2 ";
        table += "| " + English(game.title) + " | " + LinkTo(game) + " | " + counts + "| " +
                 English(game.description) + " |\n";
    }
    return table;
}

// A build of some games must not cut the list to them.
void RequireAll(const std::string& table) {
    World world;
    // Reads back what LinkTo wrote: first the id, then the folder.
    const std::regex link(R"(\[(\w+)\]\((games/[^)]+)\))");
    for (std::sregex_iterator game(table.begin(), table.end(), link), end; game != end; ++game)
        if (std::filesystem::exists((*game)[2].str()) && !templates->Has((*game)[1].str()))
            throw std::runtime_error((*game)[1].str() +
                                     " is not in this build. Build all games: cmake -S . -B build -DGAMES=");
}

void PutBetweenMarks(const std::string& file, const std::string& lines) {
    static constexpr std::string_view BEGIN = "<!-- games -->\n", END = "<!-- end of games -->";
    std::ifstream in(file);
    std::string text(std::istreambuf_iterator<char>(in), {});
    // Without the first mark, begin is npos and the second search fails as well, so one check
    // covers both marks.
    const std::size_t begin = text.find(BEGIN), end = text.find(END, begin);
    if (end == text.npos) throw std::runtime_error(file + " lacks the marks around its list of games");
    // Has to come before the file is opened for writing, which empties it.
    RequireAll(text.substr(begin, end - begin));
    text.replace(begin + BEGIN.size(), end - begin - BEGIN.size(), lines);
    // The flush brings out a failed write while the stream's state can still be tested.
    if (!(std::ofstream(file) << text << std::flush)) throw std::runtime_error(file + " cannot be written");
}

constexpr const char* HELP =
    "poster: renews the README's picture and list of the games; run it in the project's folder\n";

} // namespace

int main(int count, char** values) {
    if (TellsHelp(count, values, HELP)) return 0;
    try {
        const std::vector<GameInfo> games = ReleasedGames();
        // Goes first, so that a build that lacks games ends here, before two matches are played
        // for each picture.
        PutBetweenMarks("README.md", TableOf(games));
        DrawPoster(games, "docs/games.png");
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << '\n';
        return 1;
    }
}
