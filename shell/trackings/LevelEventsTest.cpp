/*
 * Checks that the three level events reach a local server as the expected JSON, each exactly once.
 * One event is raised before anybody listens, and a listener that throws stands ahead of the
 * metrics.
 */
#include "runtime/services/TestServer.h"
#include "shared/Deployment.h"
#include "shared/TestWorld.h"
#include "shell/trackings/BrisolasLogstashTracking.h"
#include "shell/trackings/Tracking.h"

#include <gtest/gtest.h>

namespace Ostrevan::Brisolas::Trackings {

TEST(LevelEvents, ReachTheMetrics) {
    TestServer server;
    // Keeps a proxy named in the environment from taking the requests meant for the local server.
    setenv("no_proxy", "127.0.0.1", 1);
    Shared::TestWorld world;
    services->http = Http();
    Shared::Deployment::instance->metricsAddress = server.root + "/brisolas";
    Tracking& levels = *Tracking::instance;
    // Has 2 players where the later one has 22, so the two cannot be confused.
    levels.TrackLevelBegin("Rope", 2, ""); // nobody listens yet

    BrisolasLogstashTracking metrics;
    // Subscribed before the metrics are, to show that its failure does not keep level_begin from
    // them.
    levels.OnLevelBegin += [](Tracking::Text, int, Tracking::Text) { throw std::runtime_error("broken"); };
    metrics.Initialize();
    levels.TrackLevelBegin("Rope", 22, "");
    levels.TrackLevelQuit("Rope", 1, "Hard", 2.5f);
    levels.TrackLevelFinished("Rope", 4, "", 60);

    const std::string common = R"("env":"live","os":"Android","level_name":"Rope","players_count":)";
    const std::string expected[] = {
        R"({"action":"level_begin",)" + common + R"(22,"difficulty":"")",
        R"({"action":"level_quit",)" + common + R"(1,"difficulty":"Hard","play_time":2.5)",
        R"({"action":"level_finished",)" + common + R"(4,"difficulty":"","play_time":60)"};
    std::vector<std::string> sent;
    EXPECT_TRUE(world.WaitFor([&] {
        for (const std::string& request : server.Requests()) sent.push_back(request);
        return sent.size() >= 4; // the failure is one, too
    }));
    // The expected texts have no closing brace, so a request may carry further fields after them.
    for (const std::string& event : expected)
        EXPECT_EQ(std::ranges::count_if(
                      sent, [&](const std::string& request) { return request.find(event) != request.npos; }),
                  1)
            << event;
}

} // namespace Ostrevan::Brisolas::Trackings
