/*
 * Makes a contact sheet of a run by playing it twice. The first run only yields the times of its
 * events, from which FramesOf picks moments and captions. The second run, with the same seed,
 * calls the Sheet after each frame, and it draws every picture whose time has come. This works
 * only if both runs go alike, so their victory times are compared at the end. The first run's
 * output is held back until then, so that an error about the sheet can go before its last line.
 */
#include "app/Sheet.h"

#include "app/Driver.h"
#include "app/JsonLine.h"
#include "runtime/base/Text.h"
#include "runtime/draw/Drawing.h"
#include "runtime/draw/TextLayout.h"
#include "runtime/drive/Shot.h"

#include <sstream>

namespace {

constexpr int FRAME_COUNT = 12, SHEET_WIDTH = 2000, GAP = 8, CAPTION_HEIGHT = 40;
constexpr double MEDALS_AFTER_VICTORY = 5; // some games end in slow motion

struct Frame {
    double time;
    std::string caption;
};

// ---- Which frames ----

void Add(std::vector<Frame>& frames, double time, std::string_view what = {}) {
    frames.push_back({time, Format("{0:0.0} s  {1}", time, what)});
}

// One of the countdown, nine of play, the end, and the medals.
std::vector<Frame> FramesOfMatch(const Driver& run) {
    std::vector<Frame> frames;
    const double begin = run.TimeOf({"level_begin"}).value_or(0);
    const auto play = run.TimeOf({"play"}), victory = run.TimeOf({"victory"});
    // Lies at 60% of the countdown: a begin at 2 and play at 5 give 3.8.
    if (play) Add(frames, begin + (*play - begin) * 0.6, "start");
    const double to = victory.value_or(run.Seconds());
    // The bound keeps the start from passing the end when a match is over within half a second.
    const double from = std::min(play.value_or(begin) + 0.5, to); // the countdown has faded
    // Fills up to 12 whatever is missing: 9 with countdown and victory, 10 without a victory, 11
    // with neither.
    const int count = FRAME_COUNT - int(frames.size()) - (victory ? 2 : 1);
    // The half in the divisor leaves a full step before the end: from 10 to 105 with 9 frames the
    // step is 10, so they lie at 15, 25 and on to 95.
    for (int i = 0; i < count; ++i) Add(frames, from + (to - from) * (i + 0.5) / (count + 0.5));
    Add(frames, to, victory ? "victory" : "end");
    if (victory) Add(frames, to + MEDALS_AFTER_VICTORY, "medals");
    return frames;
}

// The pages share the frames, so that a short one is seen too.
std::vector<Frame> FramesOfPages(const Driver& run, double end) {
    // Pages are counted from 1 in the journal. The end is appended as the start of a page after
    // the last, so each page ends where the next begins.
    std::vector<double> starts;
    while (const auto start = run.TimeOf({"page", int(starts.size()) + 1})) starts.push_back(*start);
    const int pages = int(starts.size());
    starts.push_back(end);
    std::vector<Frame> frames;
    for (int page = 0; page < pages; ++page) {
        // The differences of rounded shares always add up to 12: five pages get 2, 2, 3, 2 and 3.
        // Beyond 12 pages some get none.
        const int count = FRAME_COUNT * (page + 1) / pages - FRAME_COUNT * page / pages;
        for (int i = 0; i < count; ++i) {
            const double seconds = (starts[page + 1] - starts[page]) * (i + 0.5) / count;
            frames.push_back({starts[page] + seconds, Format("page#{0}+{1:0.0}", page + 1, seconds)});
        }
    }
    return frames;
}

// The order of the questions matters. A paged tutorial also notes "tutorial", and the way to
// either kind also notes "banner" and "card", so the most special case comes first. A tutorial
// that never ended falls through to the later ones.
std::vector<Frame> FramesOf(const Driver& run) {
    const auto begin = run.TimeOf({"tutorial"}), end = run.TimeOf({"tutorial_end"});
    if (end && run.TimeOf({"page"})) return FramesOfPages(run, *end);
    if (begin && end) {
        std::vector<Frame> frames;
        for (int i = 0; i < FRAME_COUNT; ++i) {
            const double seconds = (*end - *begin) * (i + 0.5) / FRAME_COUNT;
            frames.push_back({*begin + seconds, Format("tutorial+{0:0.0}", seconds)});
        }
        return frames;
    }
    const auto banner = run.TimeOf({"banner"}), card = run.TimeOf({"card"});
    if (banner && card) return {{*banner, "banner"}, {*card, "card"}};
    return FramesOfMatch(run);
}

// ---- The picture ----

Raster Caption(const std::string& text, int width) {
    TextLayout layout;
    layout.Set(drawing->fonts, text, {.size = 24, .wrap = false}, {{0, 0}, {float(width), CAPTION_HEIGHT}});
    DrawnTexture texture(width, CAPTION_HEIGHT);
    Painter& painter = drawing->GetPainter();
    painter.Begin(&texture);
    painter.Clear(Color::Hex(0x202020));
    painter.Draw(layout, {}, Color::Hex(0xFFFFFF));
    painter.End();
    return drawing->Read(texture);
}

// The frames must be in order of time and not empty: drawing stops at the first that is not due,
// and the last one decides how long the second run lasts.
class Sheet {
public:
    Sheet(std::vector<Frame> frames, bool colliders) : frames_(std::move(frames)), colliders_(colliders) {}

    double LastTime() const { return frames_.back().time; }
    void DrawWhatIsDue() {
        // A loop, as several moments may fall into one frame of the app; each still gets its own
        // cell.
        while (drawn_ < int(frames_.size()) && frames_[drawn_].time <= TheWorld().clock.unscaledNow + 1e-4)
            Draw();
    }
    void Save(const std::string& file) const { picture_.Save(file); }

private:
    void Draw() {
        const Rect area = Road::TutorialArea().value_or(Rect{{0, 0}, drawing->ScreenSize()});
        const bool isTall = area.size.y > area.size.x * 1.6f;
        const int count = int(frames_.size()), columns = std::min(count, isTall ? 6 : 4);
        // A screen of 1080 by 1920 is tall: 6 columns of 324 pixels, which with the gaps fill the
        // 2000 exactly. With only two frames the cap of 0.6 applies, and each is 648 wide.
        const int width = std::min((SHEET_WIDTH - GAP) / columns - GAP, int(area.size.x * 0.6f));
        const Raster shot =
            TakeShot({.area = area, .scale = float(width) / area.size.x, .colliders = colliders_});
        // The first shot fixes the cell and the size of the whole picture, with the rows rounded
        // up; later shots are placed by that cell.
        if (drawn_ == 0) {
            cell_ = {width + GAP, shot.height + CAPTION_HEIGHT};
            picture_ = Raster(columns * cell_.x + GAP, (count + columns - 1) / columns * cell_.y + GAP);
            // Every fourth byte becomes 0xFF and the others 0x20, the same grey as behind the
            // captions.
            for (std::size_t i = 0; i < picture_.pixels.size(); ++i)
                picture_.pixels[i] = i % 4 == 3 ? 0xFF : 0x20;
        }
        const int x = GAP + drawn_ % columns * cell_.x, y = GAP + drawn_ / columns * cell_.y;
        Paste(picture_, shot, x, y);
        // Counts the frame as drawn only here, after its place has been worked out from the old
        // count.
        Paste(picture_, Caption(frames_[drawn_++].caption, width), x, y + cell_.y - CAPTION_HEIGHT);
    }

    const std::vector<Frame> frames_;
    const bool colliders_;
    int drawn_ = 0;
    Vec2Int cell_;
    Raster picture_;
};

} // namespace

bool DriveSheet(const DriveOptions& options, std::ostream& out) {
    std::ostringstream lines;
    Driver first(options, lines);
    const bool isFine = first.Run();

    Sheet sheet(FramesOf(first), options.colliders);
    DriveOptions again = options;
    // The first run has already taken these, so the second does not repeat them.
    again.shots = again.dumps = {};
    again.max = float(sheet.LastTime()) + 1;
    // Ends just past the last picture, so that its moment is still reached. A run that goes to the
    // card keeps its own end.
    if (again.until != "card") again.until = std::to_string(sheet.LastTime() + 0.001);
    std::ostream nowhere(nullptr);
    Driver second(again, nowhere);
    second.afterFrame = [&] { sheet.DrawWhatIsDue(); };
    second.Run();

    // If the first run failed, its own lines tell of it, and the second run's error is not added.
    std::string failure = isFine ? second.FirstError() : "";
    if (second.TimeOf({"victory"}) != first.TimeOf({"victory"}) && failure.empty())
        failure = "the same seed played another match: the game is not deterministic";
    try {
        sheet.Save(options.sheet);
    } catch (const std::exception& mistake) {
        failure = mistake.what();
    }
    // The last line stays the last.
    const std::string text = lines.str();
    // Searches from before the final line break. If there is only one line nothing is found, and
    // adding 1 to npos wraps to 0, which makes the whole text the last line.
    const std::size_t lastLine = text.rfind('\n', text.size() - 2) + 1;
    out << text.substr(0, lastLine);
    if (!failure.empty())
        out << JsonText({{"event", "log"}, {"level", "Error"}, {"text", "The sheet: " + failure}}) << '\n';
    out << text.substr(lastLine) << std::flush;
    return isFine && failure.empty();
}
