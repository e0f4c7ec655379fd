#include "runtime/services/WorldServices.h"

#include "runtime/services/StandIns.h"

PerWorld<WorldServices> services;

WorldServices::WorldServices() {
    static_cast<Services&>(*this) =
        MakeStandIns(answers, {.sleep = [](bool asleep) { TheWorld().SetPaused(asleep); },
                               .open =
                                   [this](const std::string& address) {
                                       if (opensLinks_) OpenOnThisComputer(address);
                                   }});
}

void WorldServices::ConnectToThisComputer() {
    http = Http();
    opensLinks_ = true;
    AskThisComputer(answers);
    TheWorld().clock.TakeDateFromComputer();
}

void WorldServices::OnInput() {
    answers.Update(TheWorld().clock.unscaledNow);
    http.Poll();
}
