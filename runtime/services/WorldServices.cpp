#include "runtime/services/WorldServices.h"

#include "runtime/services/StandIns.h"

PerWorld<WorldServices> services;

WorldServices::WorldServices() {
    StandInHooks hooks;
    hooks.sleep = [this](bool asleep) { isAsleep_ = asleep; };
    hooks.open = [this](const std::string& address) { return !opensLinks_ || OpenOnThisComputer(address); };
    hooks.remember = [this](const std::string& key, const std::string& text) {
        store.SetText(key, text);
        store.Flush();
    };
    static_cast<Services&>(*this) = MakeStandIns(answers, std::move(hooks));
}

void WorldServices::ConnectToThisComputer() {
    http = Http();
    opensLinks_ = true;
    AskThisComputer(answers);
    TheWorld().clock.TakeDateFromComputer();
}

void WorldServices::OnInput() {
    answers.Update(TheWorld().clock.unscaledNow);
    // Only a change reaches SetPaused, so a pause set elsewhere isn't undone at the next frame.
    if (isAsleep_ != wasAsleep_) TheWorld().SetPaused(wasAsleep_ = isAsleep_);
    http.Poll();
}
