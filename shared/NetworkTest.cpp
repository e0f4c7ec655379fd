// What the app tells and asks over a real network.
#include "runtime/services/TestServer.h"
#include "shared/Deployment.h"
#include "shared/TestWorld.h"
#include "shared/trackings/SharedLogstashTracking.h"
#include "shared/utils/ApplicationUtil.h"

#include <gtest/gtest.h>

namespace Ostrevan::Shared {
namespace {
// A test world whose requests go over real sockets: the HTTP service is replaced once the base
// class has set up the world.
struct Online : TestWorld {
    Online() {
        // Clients that heed this variable then reach the local server directly, even where the
        // machine has a proxy set.
        setenv("no_proxy", "127.0.0.1", 1);
        services->http = Http();
    }
};

struct Metrics : Trackings::SharedLogstashTracking {
    using SharedLogstashTracking::SharedLogstashTracking;
    // Lets a test send an event by its action alone.
    void Send(const char* action) { Track(GetFields(action)); }
};

// Each path makes the server answer in another way, yet all three events must arrive, in order and
// with nothing logged.
TEST(Network, MetricsGoOutOneByOneWhateverTheServerAnswers) {
    TestServer server;
    for (const char* path : {"/slow", "/broken", "/nonsense", "/nothing", "/missing", "/brisolas"}) {
        Online world;
        Metrics metrics(server.root + path);
        metrics.Initialize();
        for (const char* action : {"a", "b", "c"}) metrics.Send(action);
        std::string order;
        // The condition runs once a frame and appends to order, which counts on Requests giving
        // out each request only once.
        EXPECT_TRUE(world.WaitFor([&] {
            for (const std::string& request : server.Requests()) {
                const auto body = request.find("\r\n\r\n{\"action\":\"");
                EXPECT_TRUE(request.starts_with("PUT ") && body != request.npos) << request;
                EXPECT_LT(request.find("\r\nContent-Type: application/json\r\n"), body) << request;
                // The blank line takes 4 characters and the start of the JSON 11, so body + 15 is
                // the first letter of the action.
                order += request.substr(body + 15, 1);
            }
            return order.size() == 3;
        })) << path;
        EXPECT_EQ(order, "abc") << path;
        EXPECT_EQ(world.Lines(), "") << path;
    }

    // While the first has no answer, the second waits.
    Online world;
    Metrics metrics(server.root + "/silent");
    metrics.Initialize();
    for (const char* action : {"a", "b"}) metrics.Send(action);
    std::size_t arrived = 0;
    const auto since = std::chrono::steady_clock::now();
    // Watches for 300 milliseconds instead of stopping at the first request, so that a second one
    // sent too early would be counted.
    world.WaitFor([&] {
        arrived += server.Requests().size();
        return std::chrono::steady_clock::now() - since > std::chrono::milliseconds(300);
    });
    EXPECT_EQ(arrived, 1u);
}

TEST(Network, ProbeAndCountryTakeWhatComes) {
    TestServer server;
    // The path, whether the probe finds a connection, and the country code found. An answer from
    // "/broken" still proves a connection but yields no country.
    const std::tuple<const char*, std::string, std::string> cases[] = {
        {"/country", "yes", "ch"}, {"/slow", "yes", "GE"}, {"/broken", "yes", ""},
        {"/nonsense", "no", ""},   {"/nothing", "no", ""}, {"/missing", "no", ""},
    };
    for (const auto& [path, connected, country] : cases) {
        Online world;
        Deployment::instance->pingAddress = Deployment::instance->countryAddress = server.root + path;
        // An empty code is a valid result, so waiting needs another start value to tell it from no
        // answer.
        std::string answer, code = "none yet";
        Utils::ApplicationUtil::CheckInternetConnection([&](bool yes) { answer = yes ? "yes" : "no"; });
        Utils::ApplicationUtil::DetectCountryCode([&](const std::string& found) { code = found; });
        EXPECT_TRUE(world.WaitFor([&] { return !answer.empty() && code != "none yet"; })) << path;
        EXPECT_EQ(answer, connected) << path;
        EXPECT_EQ(code, country) << path;
        int heads = 0;
        // The probe asks with HEAD, which tells it from the country request to the same path; it
        // must ask just once.
        for (const std::string& request : server.Requests()) heads += request.starts_with("HEAD ");
        EXPECT_EQ(heads, 1);
    }
}
} // namespace
} // namespace Ostrevan::Shared
