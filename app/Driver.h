// Plays the real app headless, on a clock of its own, and tells in a line of JSON each what happens.
#pragma once

#include "app/DriveOptions.h"
#include "app/Road.h"

#include <iosfwd>
#include <map>
#include <nlohmann/json_fwd.hpp>

class Driver {
public:
    using Numbers = std::map<std::string, double, std::less<>>;

    Driver(const DriveOptions& options, std::ostream& out) : options_(options.Varied()), out_(out) {}
    // True when the end was reached without an error line.
    bool Run();

    // Called after each frame; what it throws fails the run.
    std::function<void()> afterFrame;

    // ---- What the run has shown ----
    // In seconds of the run; none if the event has not come.
    std::optional<double> TimeOf(const Moment& moment) const;
    double Seconds() const { return seconds_; }
    const Numbers& Places() const { return places_; } // by seat
    // victory, done, given up, too long, failed
    const std::string& Result() const { return result_; }
    int Errors() const { return errors_; }
    const std::string& FirstError() const { return firstError_; }

private:
    void Play(Road& road);
    bool HasReachedEnd(const Road& road) const;
    bool IsGivenUp() const;
    bool WaitsForOrders() const;
    void CarryOutOrders(const Road& road);
    void Dump(const Road& road, const std::string& path, bool isBrief);
    void Hear(std::string_view event, Journal::Values values);
    void Write(std::string_view event, Journal::Values values);
    nlohmann::ordered_json Summary() const;

    const DriveOptions options_;
    std::ostream& out_;
    std::vector<DriveOptions::Order> shotsLeft_ = options_.shots, dumpsLeft_ = options_.dumps;
    std::map<std::string, std::vector<double>, std::less<>> eventTimes_;
    Numbers scores_, places_;
    std::string result_, firstError_;
    double seconds_ = 0;
    bool hasPlayed_ = false, hasWon_ = false, scriptEnded_ = false;
    int errors_ = 0, warnings_ = 0;
};
