/*
 * Reads a text into timed actions and plays those that are due each time Play() is called. Hear()
 * collects popups, events and scores from the journal, and Holds() answers conditions from them or
 * from the object tree. Times count from start_, which a finished `wait` sets anew and a waiting
 * tap pushes back. Moves and taps last longer than one call, so they live on in gliding_ and
 * MoveFingers() carries them forward.
 */
#include "runtime/drive/Script.h"

#include "runtime/base/Text.h"
#include "runtime/draw/Drawing.h"
#include "runtime/drive/Reach.h"
#include "runtime/input/Input.h"
#include "runtime/object/Describe.h"
#include "runtime/services/WorldServices.h"
#include "runtime/ui/Pointers.h"
#include "runtime/ui/ScreenPoint.h"
#include "runtime/ui/ScrollView.h"

#include <sstream>

// A finger that only taps; scripts number their own from 1.
static constexpr int TAP_FINGER = 100, SCROLL_FINGER = 99;
static constexpr float TAP_LENGTH = 0.08f;

static std::string Joined(std::span<const std::string> words) {
    std::string text;
    for (const std::string& word : words) text += (text.empty() ? "" : " ") + word;
    return text;
}

// Takes "NAME seconds" off the end of an action.
static float TakeLast(std::vector<std::string>& words, std::string_view name, float otherwise) {
    // Three words at least, so that something is left in front of the pair. A number that can't be
    // read gives the default, but the pair is taken off all the same.
    if (words.size() < 3 || words[words.size() - 2] != name) return otherwise;
    const float value = AsNumber<float>(words.back()).value_or(otherwise);
    words.resize(words.size() - 2);
    return value;
}

Script::Script(const std::string& text) {
    std::istringstream lines(text);
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        // Empty lines and remarks count too, so that a mistake names the line as an editor shows
        // it.
        ++number;
        std::istringstream in(line.substr(0, line.find('#')));
        Action action{number, 0, {}};
        for (std::string word; in >> word;) action.words.push_back(word);
        if (action.words.empty()) continue;
        // Without a number in front the time stays 0, which makes the action due as soon as those
        // before it are done.
        if (const auto seconds = AsNumber<float>(action.words[0])) {
            action.at = *seconds;
            action.words.erase(action.words.begin());
        }
        if (!action.words.empty()) actions_.push_back(std::move(action));
    }
}

std::optional<Vec2> Script::Place(std::span<const std::string> words) {
    const Vec2 screen = drawing->ScreenSize();
    // Two numbers are fractions: "0.5 0.25" on a screen of 1000 by 2000 is the point (500, 500).
    // Anything else is looked up as an object.
    if (words.size() == 2)
        if (const auto x = AsNumber<float>(words[0]), y = AsNumber<float>(words[1]); x && y)
            return Vec2(*x, *y) * screen;
    if (words.empty()) return {};

    const Object* object = TheWorld().FindObject(words[0]);
    if (!object || !object->IsActive()) return {};
    Vec2 offset;
    // The offset is in fractions of the screen as well: 0.05 is 50 pixels on a width of 1000.
    if (words.size() == 3)
        offset = Vec2(AsNumber<float>(words[1]).value_or(0), AsNumber<float>(words[2]).value_or(0)) * screen;
    return ScreenPoint(*object) + offset;
}

// ---- Conditions ----

void Script::Hear(std::string_view event, Journal::Values values) {
    // Gives an empty string when the value is absent or is a number.
    const auto text = [&](std::string_view name) {
        for (const JournalValue& value : values)
            if (value.name == name && std::holds_alternative<std::string_view>(value.value))
                return std::string(std::get<std::string_view>(value.value));
        return std::string();
    };
    events_.emplace(event);
    if (event == "popup_open") openPopups_.insert(text("name"));
    if (event == "popup_close") openPopups_.erase(text("name"));
    // The last score told for a player replaces the one before.
    if (event == "score")
        for (const JournalValue& value : values)
            if (value.name == "score") scores_[text("player")] = std::get<double>(value.value);
}

// Whatever shows a text has a field of that name.
static std::string TextOn(const Object& object) {
    // The first string field called "text" wins. The test of its kind is what makes the cast below
    // valid.
    for (const auto& component : object.Components())
        if (const Field* field = component->Type().FindField("text");
            field && field->kind == &KindOf<std::string>())
            return *static_cast<const std::string*>(field->in(*component));
    return {};
}

bool Script::Holds(std::span<const std::string> words) const {
    if (words.size() < 2) throw std::runtime_error("a condition needs a name behind it");
    // The rest is a condition of its own and needs two words again, so "no popup" alone throws.
    if (words[0] == "no") return !Holds(words.subspan(1));
    if (words[0] == "popup") return openPopups_.contains(words[1]);
    if (words[0] == "event") return events_.contains(words[1]);
    if (words[0] == "score" && words.size() == 3) {
        const auto score = scores_.find(words[1]);
        // A player without a score yet counts as 0, so "score RED 0" holds from the start.
        return (score == scores_.end() ? 0 : score->second) == AsNumber<float>(words[2]).value_or(-1);
    }
    const Object* object = TheWorld().FindObject(words[1]);
    if (words[0] == "object") return object && object->IsActive();
    // Words are joined by single spaces, so wider gaps in the script don't matter, but a label
    // that has them can't be matched.
    if (words[0] == "label") return object && TextOn(*object) == Joined(words.subspan(2));
    throw std::runtime_error("no condition is called '" + words[0] + "'");
}

// ---- Actions ----

void Script::MoveFingers() {
    const double now = TheWorld().clock.unscaledNow;
    std::erase_if(gliding_, [&](const Gliding& glide) {
        // A glide from 1.0 to 1.2 is a quarter done at 1.05. One without length counts as done,
        // which also avoids dividing by zero.
        const float part =
            glide.ends > glide.begins ? float((now - glide.begins) / (glide.ends - glide.begins)) : 1;
        input->Move(glide.finger, Lerp(glide.from, glide.to, Clamp01(part)));
        // The finger is moved to its end before it is let go.
        if (part >= 1 && glide.releases) input->Release(glide.finger);
        return part >= 1;
    });
}

// Needs a place that Place() has already resolved: a single word is then the path of an existing
// object and can be looked up without a test. Fractions and offsets only have to hit something.
static void CheckTap(std::span<const std::string> place, Vec2 point) {
    const bool isOnScreen = Rect{{0, 0}, drawing->ScreenSize()}.Contains(point);
    if (!isOnScreen || !pointers->HitAt(point))
        throw std::runtime_error("a tap on '" + Joined(place) + "' hits nothing");
    const Object* cover = pointers->InterfaceAt(point);
    if (place.size() != 1 || !cover) return;
    // The label of a button is tapped through the button, or through the plate beside it.
    const Object& object = *TheWorld().FindObject(place[0]);
    if (!IsReachable(object) && !(cover->Parent() && object.IsBelow(*cover->Parent())))
        throw std::runtime_error("'" + place[0] + "' is covered by '" + cover->Path() + "'");
}

bool Script::IsScrollingTo(Object& object) {
    // A scroll under way is stepped on without these tests. A new one starts only if the list
    // itself can be reached and the object's middle doesn't already hit something inside it.
    if (scrolling_.HasEnded()) {
        const auto list = object.GetInParents<ScrollView>();
        if (!list || !IsReachable(list->object)) return false;
        const Object* hit = pointers->HitAt(ScreenPoint(object));
        if (hit && hit->IsBelow(list->object)) return false;
        scrolling_ = ScrollTo(&object, SCROLL_FINGER);
    }
    return scrolling_.Step();
}

// True while a tap waits until its screen takes presses and shows its object; the actions behind it wait too.
bool Script::IsWaitingToTap(const Action& action) {
    Object* object = action.words[0] == "tap" && action.words.size() > 1
                         ? TheWorld().FindObject(action.words[1])
                         : nullptr;
    if (!object || (!IsScreenGuarded() && !IsScrollingTo(*object))) return false;
    // Moves the start along so that the action stays just due and later ones keep their distance:
    // a tap at 1 held up until 3 makes the start 2, and an action at 1.5 then comes at 3.5.
    start_ = TheWorld().clock.unscaledNow - action.at;
    return true;
}

void Script::Do(const Action& action) {
    // A copy, because the helpers below take words off as they read them.
    std::vector<std::string> words = action.words;
    const std::string verb = words[0];
    words.erase(words.begin());
    const double now = TheWorld().clock.unscaledNow;

    const auto place = [&](std::span<const std::string> from) {
        const auto point = Place(from);
        if (!point) throw std::runtime_error("there is no place '" + Joined(from) + "' on the screen");
        return *point;
    };
    const auto finger = [&] {
        const auto number = words.empty() ? std::nullopt : AsNumber<float>(words[0]);
        if (!number) throw std::runtime_error("'" + verb + "' needs the number of a finger");
        words.erase(words.begin());
        return int(*number);
    };

    if (verb == "tap") {
        // Must come before the place is read, or "Home for 0.3" would pass for an object with an
        // offset.
        const float length = TakeLast(words, "for", TAP_LENGTH);
        const Vec2 point = place(words);
        CheckTap(words, point);
        // Taps may overlap: each has a finger of its own.
        int own = TAP_FINGER;
        while (input->IsDown(own)) ++own;
        input->Press(own, point);
        // A glide that stays on one point is a held finger; MoveFingers() lets it go when the time
        // is up.
        gliding_.push_back({own, point, point, now, now + length, true});
    } else if (verb == "press") {
        const int own = finger();
        input->Press(own, place(words));
    } else if (verb == "move") {
        const int own = finger();
        const float length = TakeLast(words, "over", 0);
        const Vec2 to = place(words);
        // Starts where the finger is now, or at the target itself if the input knows no point for
        // it.
        gliding_.push_back({own, input->PointOf(own).value_or(to), to, now, now + length, false});
        // Moves at once, so that a move without "over" has arrived before the next action, perhaps
        // a release, is done.
        MoveFingers();
    } else if (verb == "release") {
        input->Release(finger());
    } else if (verb == "key" && words.size() == 1) {
        const auto key = EnumFromName<Key>(words[0]);
        if (!key) throw std::runtime_error("no key is called '" + words[0] + "'");
        input->Press(*key);
        input->Release(*key);
    } else if (verb == "pause" || verb == "resume") {
        isAsleep_ = verb == "pause";
        // Fingers still down are cancelled before the world is paused.
        if (isAsleep_) input->CancelAll();
        TheWorld().SetPaused(isAsleep_);
    } else if (verb == "size" && words.size() == 2) {
        drawing->SetScreenSize(int(AsNumber<float>(words[0]).value_or(0)),
                               int(AsNumber<float>(words[1]).value_or(0)));
    } else if (verb == "answer") {
        services->answers.Tell(Joined(words));
    } else if (verb == "expect") {
        if (!Holds(words)) throw std::runtime_error("this does not hold: " + Joined(words));
    } else {
        throw std::runtime_error("no action is called '" + verb + "'");
    }
}

void Script::Play() {
    const double now = TheWorld().clock.unscaledNow;
    // Negative means not begun: times count from the first call, not from the world's start.
    if (start_ < 0) start_ = now;
    // Glides go first, so a tap that is over has let go of its finger before new actions look for
    // a free one.
    MoveFingers();
    // Actions run strictly in the order of the text: one at 1 written behind one at 2 comes at 2.
    while (!HasEnded() && now - start_ >= actions_[next_].at) {
        const Action& action = actions_[next_];
        try {
            if (action.words[0] == "wait") {
                // next_ stays where it is, so the same condition is asked again at the next call.
                if (!Holds(std::span(action.words).subspan(1))) return;
                start_ = now;
                // Only events are forgotten; open popups and scores are a state that outlasts the
                // wait.
                events_.clear();
            } else {
                if (IsWaitingToTap(action)) return;
                Do(action);
            }
        } catch (const std::exception& mistake) {
            throw std::runtime_error("line " + std::to_string(action.line) + ": " + mistake.what());
        }
        ++next_;
    }
}
