// What the stand-ins for a phone's services say, and when. Each thing that the app may ask has a name and a
// usual answer; a script tells another one:
//   QUESTION[DETAIL] [once] [after SECONDS] [thread] VALUE    answers this from now on
//   QUESTION[DETAIL] [once] fail MESSAGE                      refuses
//   QUESTION[DETAIL] [once] never                             leaves the asker waiting
// [DETAIL] can be left out and then stands for all: `adverts.load fail no ad`, `values[testGroup] B`.
#pragma once

#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

struct Answer {
    bool ok = true;
    std::string text; // the value, or the message when not ok

    // As those want it who only ask whether something went wrong.
    std::string Error() const { return ok ? std::string() : text; }
};

class Answers {
public:
    using OnAnswer = std::function<void(const Answer&)>;
    using Listener = std::function<void(const std::string& question, const std::string& text)>;

    // Names a question and its usual answer, written like a script's.
    void Know(const std::string& question, const std::string& usual);
    // Takes a line of a script. A mistake throws std::invalid_argument.
    void Tell(const std::string& line);

    // For what is known at once. A refusal throws std::runtime_error.
    std::string Get(const std::string& question, const std::string& detail = {});
    // Whether a script has told this very detail.
    bool IsTold(const std::string& question, const std::string& detail) const;
    // Answered by `Update`, in the order in which the answers are due.
    void Ask(const std::string& question, const std::string& detail, OnAnswer onAnswer);
    // Hands out what is due, `now` in unscaled seconds of the world's clock. What is asked meanwhile waits
    // for the next call.
    void Update(double now);
    // Every answer comes on a thread that runs beside the frame. This lets the thread sanitizer see what both
    // touch; no run is like the other then.
    bool comeBesideFrames = false;
    // All that can be asked.
    std::vector<std::string> Questions() const;

    // One-way calls are told to whoever listens: a test, or the driver.
    void Note(const std::string& question, const std::string& text) const;
    void Listen(Listener listener) { listener_ = std::move(listener); }

private:
    struct Told {
        Answer answer;
        double delay = 0;
        bool onThread = false, never = false, once = false;
    };
    struct Pending {
        double due;
        Told told;
        OnAnswer onAnswer;
    };

    static Told Parse(std::string_view text);
    Told Take(const std::string& question, const std::string& detail);

    std::map<std::string, Told> usual_;
    mutable std::mutex mutex_; // over all below; an answer that came on a thread may ask on from there
    std::map<std::string, std::vector<Told>> told_; // those for one time first, then the lasting one
    std::vector<Pending> pending_;
    double now_ = 0;
    Listener listener_;
    std::vector<std::jthread> threads_; // that still run; last, as they use all above
};
