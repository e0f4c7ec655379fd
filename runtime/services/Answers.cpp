/*
 * Picks scripted answers to named questions and hands them out at a controlled time. A taker gets
 * the front of the queue told for the exact detail, else of the one for the bare question, else
 * the usual answer. `Get` returns it at once, while `Ask` parks it with its callback until an
 * `Update` reaches its due time. One mutex guards the queues and the parked answers; callbacks run
 * outside it because they may ask again.
 */
#include "runtime/services/Answers.h"

#include "runtime/base/PlatformLog.h"
#include "runtime/base/Text.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace {

// Takes the next word off the front.
std::string_view NextWord(std::string_view& rest) {
    // Where only spaces are left the search gives npos, which `min` cuts to the size, so the word
    // comes out empty.
    rest.remove_prefix(std::min(rest.find_first_not_of(' '), rest.size()));
    const std::string_view word = rest.substr(0, rest.find(' '));
    rest.remove_prefix(word.size());
    return word;
}

} // namespace

// Goes in without the lock, so name the questions before any thread asks.
void Answers::Know(const std::string& question, const std::string& usual) { usual_[question] = Parse(usual); }

void Answers::Tell(const std::string& line) {
    const std::size_t nameEnd = line.find_first_of(" [");
    const std::string question = line.substr(0, nameEnd);
    if (!usual_.contains(question)) {
        std::string known;
        for (const std::string& name : Questions()) known += (known.empty() ? "" : ", ") + name;
        throw std::invalid_argument("Nobody asks '" + question + "'; there is " + known);
    }
    // The key keeps its brackets: `values[testGroup] B` goes under `values[testGroup]`. A detail
    // may hold spaces but no ']'.
    std::size_t end = nameEnd;
    if (end != std::string::npos && line[end] == '[') {
        end = line.find(']', end);
        if (end == std::string::npos) throw std::invalid_argument("A ']' is missing in '" + line + "'");
        ++end;
    }
    const Told told =
        Parse(end == std::string::npos ? std::string_view() : std::string_view(line).substr(end));
    const std::scoped_lock lock(mutex_);
    std::vector<Told>& queue = told_[line.substr(0, end)];
    // Keeps the lasting answer at the end: with once A and lasting B queued, a further once C
    // gives A, C, B, and a new lasting D then replaces B.
    const bool lasting = !queue.empty() && !queue.back().once;
    if (lasting && !told.once) queue.pop_back();
    queue.insert(lasting && told.once ? queue.end() - 1 : queue.end(), told);
}

// Eats leading options until a word is none of them; that word stays in the value unless it is
// `fail`. So `once after 2 fail no ad` gives once, a delay of 2 and the refusal `no ad`, while
// empty text is a good answer without a value.
Answers::Told Answers::Parse(std::string_view text) {
    Told told;
    for (;;) {
        std::string_view rest = text;
        const std::string_view word = NextWord(rest);
        if (word == "once") {
            told.once = true;
        } else if (word == "thread") {
            told.onThread = true;
        } else if (word == "after") {
            const std::string_view number = NextWord(rest);
            told.delay = AsNumber<float>(number).value_or(NAN);
            if (!std::isfinite(told.delay))
                throw std::invalid_argument("'after' wants seconds, not '" + std::string(number) + "'");
        } else {
            told.never = word == "never";
            told.answer.ok = word != "fail";
            if (!told.answer.ok) text = rest;
            break;
        }
        text = rest;
    }
    text.remove_prefix(std::min(text.find_first_not_of(' '), text.size()));
    told.answer.text = text;
    if (!told.answer.ok && text.empty()) told.answer.text = "refused";
    return told;
}

Answers::Told Answers::Take(const std::string& question, const std::string& detail) {
    const std::scoped_lock lock(mutex_);
    for (const std::string& name : {question + "[" + detail + "]", question}) {
        const auto found = told_.find(name);
        if (found == told_.end()) continue;
        std::vector<Told>& queue = found->second;
        // A copy, as the erasing below destroys the original.
        const Told told = queue.front();
        if (told.once) queue.erase(queue.begin());
        if (queue.empty()) told_.erase(found);
        return told;
    }
    return usual_.at(question);
}

std::string Answers::Get(const std::string& question, const std::string& detail) {
    const Answer answer = Take(question, detail).answer;
    if (!answer.ok) throw std::runtime_error(question + ": " + answer.text);
    return answer.text;
}

bool Answers::IsTold(const std::string& question, const std::string& detail) const {
    const std::scoped_lock lock(mutex_);
    return told_.contains(question + "[" + detail + "]");
}

void Answers::Ask(const std::string& question, const std::string& detail, OnAnswer onAnswer) {
    // Noted before an answer is taken and without the lock, so a listener can still tell the
    // answer to this very question.
    Note(question, detail);
    Told told = Take(question, detail);
    if (told.never) return;
    const std::scoped_lock lock(mutex_);
    pending_.push_back({now_ + told.delay, std::move(told), std::move(onAnswer)});
}

void Answers::Update(double now) {
    std::vector<Pending> due;
    {
        const std::scoped_lock lock(mutex_);
        now_ = now;
        const auto later = std::stable_partition(
            pending_.begin(), pending_.end(), [now](const Pending& pending) { return pending.due <= now; });
        due.assign(std::make_move_iterator(pending_.begin()), std::make_move_iterator(later));
        pending_.erase(pending_.begin(), later);
    }
    // Stable like the partition above, so equal due times keep the order of asking.
    std::stable_sort(due.begin(), due.end(),
                     [](const Pending& a, const Pending& b) { return a.due < b.due; });

    // Destroying a jthread joins it, so this waits for the answers of the previous call.
    threads_.clear(); // once they have ended
    for (const Pending& pending : due) {
        // Copies the entry, since a thread may outlive `due`.
        const auto answer = [pending] {
            Guarded("A service's answer failed", [&] { pending.onAnswer(pending.told.answer); });
        };
        if (comeBesideFrames)
            threads_.emplace_back(answer);
        else if (pending.told.onThread)
            std::jthread{answer}; // waiting for it keeps the run the same every time
        else
            answer();
    }
}

std::vector<std::string> Answers::Questions() const {
    std::vector<std::string> all;
    for (const auto& [question, usual] : usual_) all.push_back(question);
    return all;
}

void Answers::Note(const std::string& question, const std::string& text) const {
    if (listener_) listener_(question, text);
}
