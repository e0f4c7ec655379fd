/*
 * Feeds short texts to Deployment::Read and checks both the fields it fills and the messages it
 * throws.
 */
#include "shared/Deployment.h"

#include "runtime/base/Node.h"

#include <gtest/gtest.h>

namespace Ostrevan::Shared {
namespace {
TEST(Deployment, ReadsItsFileAndNamesMistakes) {
    World world;
    Deployment deployment;
    // Gives the error's message, or an empty text when Read went through, so one comparison covers
    // both outcomes.
    const auto read = [&](const char* text) -> std::string {
        try {
            deployment.Read(ParseContent(text, "file"), "file");
            return {};
        } catch (const ContentError& error) {
            return error.Message();
        }
    };
    EXPECT_EQ(
        read("metricsAddress: https://metrics.test\npingAddress:\napps:\n  - id: One\n    appStoreId: 7"),
        "");
    EXPECT_EQ(deployment.metricsAddress, "https://metrics.test");
    EXPECT_EQ(deployment.pingAddress, "");
    EXPECT_EQ(deployment.bannerBidKey.size(), 36u); // kept where the file is silent
    ASSERT_EQ(deployment.apps.size(), 1u);
    EXPECT_EQ(deployment.apps[0].appStoreId, "7");
    EXPECT_EQ(read("pingAddress: x\nmetricAddress: y"), "file:2: There is no setting 'metricAddress'");
    EXPECT_EQ(read("pingAddress: [x]"), "file:1: pingAddress takes a text, not a list of 1");
}
} // namespace
} // namespace Ostrevan::Shared
