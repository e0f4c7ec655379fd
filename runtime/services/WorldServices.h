// All that a running world knows and tells outside itself:
//
//   services->store.SetInt("DownloadCounter_Registrato", 1);
//   services->http.Send({.address = address, .timeout = 10}, [](const HttpAnswer& answer) { ... });
//   services->adverts->Load(AdFormat::Interstitial, adUnit);
//
// In a new world nothing leaves the process: preferences are in memory, and what the phone and the network
// answer comes from `answers`.
#pragma once

#include "runtime/object/World.h"
#include "runtime/services/Answers.h"
#include "runtime/services/Http.h"
#include "runtime/services/Services.h"
#include "runtime/services/Store.h"

#include <atomic>

class WorldServices final : public WorldPart, public Services {
public:
    WorldServices();

    Answers answers;
    Store store;
    Http http{answers};

    // For a run that people play: sends over the network, opens links, and tells the facts of this computer.
    void ConnectToThisComputer();

    // Hands out the answers that have come.
    void OnInput() override;

private:
    bool opensLinks_ = false;
    std::atomic<bool> isAsleep_ = false; // as a service says, on any thread
    bool wasAsleep_ = false;
};

extern PerWorld<WorldServices> services;
