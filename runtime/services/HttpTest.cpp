/*
 * Checks what HTTP requests send, how they fail, that cancelled ones stay silent, and how a script
 * answers them. The first three tests talk to a `TestServer`, mostly through `Ask`, which turns
 * the polled callback into a return value. The last one needs no network.
 */
#include "runtime/services/Http.h"
#include "runtime/services/Answers.h"
#include "runtime/services/TestServer.h"

#include <chrono>
#include <gtest/gtest.h>

namespace {

using Clock = std::chrono::steady_clock;

double SecondsSince(Clock::time_point start) {
    return std::chrono::duration<double>(Clock::now() - start).count();
}

class HttpTest : public testing::Test {
protected:
    // libcurl takes proxies from the environment, and one set there must not catch the requests to
    // the local server.
    static void SetUpTestSuite() { setenv("no_proxy", "127.0.0.1", 1); }

    // Polls for up to 10 seconds, so a lost answer ends in an error of its own and not in a hang.
    // The callback must come on this thread and not inside `Send`.
    HttpAnswer Ask(HttpRequest request) {
        const auto here = std::this_thread::get_id();
        std::vector<HttpAnswer> answers;
        http.Send(std::move(request), [&](const HttpAnswer& answer) {
            EXPECT_EQ(std::this_thread::get_id(), here);
            answers.push_back(answer);
        });
        EXPECT_TRUE(answers.empty()) << "the answer came inside the call";
        for (const auto start = Clock::now(); answers.empty() && SecondsSince(start) < 10; usleep(500))
            http.Poll();
        return answers.empty() ? HttpAnswer{0, {}, "the test gave up"} : answers.front();
    }

    // Declared before `http` and so destroyed after it, when no transfer runs any more.
    TestServer server;
    Http http;
};

TEST_F(HttpTest, SendsWhatItIsGiven) {
    using enum HttpRequest::Method;
    // The length 7 keeps the zero byte in the body; the 11 below is that plus the four bytes that
    // end the headers.
    const HttpAnswer put = Ask({.method = Put,
                                .address = server.root + "/echo",
                                .headers = {{"Content-Type", "application/json"}, {"X-Empty", ""}},
                                .body = std::string("{\"a\":\0}", 7)});
    EXPECT_TRUE(put.Ok()) << put.error;
    EXPECT_TRUE(put.body.starts_with("PUT /echo HTTP/1.1\r\n")) << put.body;
    EXPECT_NE(put.body.find("\r\nContent-Type: application/json\r\n"), std::string::npos) << put.body;
    EXPECT_NE(put.body.find("\r\nX-Empty:\r\n"), std::string::npos) << put.body;
    EXPECT_TRUE(put.body.ends_with(std::string("\r\n\r\n{\"a\":\0}", 11)));

    const HttpAnswer form = Ask({.method = PostForm,
                                 .address = server.root + "/moved",
                                 .form = {{"name", "a&b=ü c"}, {"empty", ""}}});
    EXPECT_TRUE(form.body.starts_with("GET /echo")) << form.body;
    const HttpAnswer post =
        Ask({.method = PostForm, .address = server.root, .form = {{"name", "a&b=ü c"}, {"x", ""}}});
    EXPECT_TRUE(post.body.starts_with("POST /")) << post.body;
    EXPECT_TRUE(post.body.ends_with("\r\n\r\nname=a%26b%3D%C3%BC%20c&x=")) << post.body;

    const HttpAnswer head = Ask({.method = Head, .address = server.root + "/echo"});
    EXPECT_EQ(head.status, 200);
    EXPECT_TRUE(head.Ok() && head.body.empty()) << head.error;
}

TEST_F(HttpTest, ReportsEveryFailure) {
    // `Send` itself refuses the empty address, and the protocol list refuses `file:`. `/broken`
    // and `/file` expect a failure along with 200 and 302, since `Finish` looks at the transfer's
    // result before the status.
    const std::pair<std::string, int> cases[] = {
        {"", 0},
        {"file:///etc/passwd", 0},
        {"no address", 0},
        {"http://127.0.0.1:1/", 0},
        {server.root + "/silent", 0},
        {server.root + "/nonsense", 0},
        {server.root + "/nothing", 0},
        {server.root + "/broken", 200},
        {server.root + "/missing", 404},
        {server.root + "/file", 302},
    };
    for (const auto& [address, status] : cases) {
        const HttpAnswer answer = Ask({.address = address, .timeout = 0.3});
        EXPECT_FALSE(answer.Ok()) << address;
        EXPECT_EQ(answer.status, status) << address;
        EXPECT_EQ(answer.error.find("gave up"), std::string::npos) << address;
        EXPECT_EQ(answer.body.find("root:"), std::string::npos);
    }
    const HttpAnswer split = Ask({.address = server.root + "/echo", .headers = {{"X", "1\r\nY: 2"}}});
    EXPECT_FALSE(split.Ok());
}

TEST_F(HttpTest, ForgetsWhatIsCancelled) {
    const auto start = Clock::now();
    bool called = false;
    const auto onAnswer = [&](const HttpAnswer&) { called = true; };
    {
        // Covers three states: cancelled after going to the worker, cancelled with its failure
        // already in the mailbox, and still waiting at destruction. The last keeps `waiting_`
        // filled, so `Poll` does empty the mailbox.
        Http other;
        other.Cancel(other.Send({.address = server.root + "/silent"}, onAnswer));
        other.Cancel(other.Send({.address = ""}, onAnswer));
        other.Send({.address = server.root + "/silent"}, onAnswer);
        other.Poll();
        usleep(50000);
        other.Poll();
    }
    EXPECT_FALSE(called);
    // Far below the default timeout of 30 seconds, so the destructor cannot have waited for the
    // silent exchange to run out.
    EXPECT_LT(SecondsSince(start), 2);
}

TEST(HttpScriptTest, AnswersWithoutANetwork) {
    Answers answers;
    Http http(answers);
    // One space ends the status and the second belongs to the body. `/c` is not told, so it gets
    // the usual `fail no network`.
    answers.Tell("http[https://example.org/a] thread 200  CH\n");
    answers.Tell("http[https://example.org/b] 500");
    std::vector<std::string> heard;
    for (const char* address : {"https://example.org/a", "https://example.org/b", "https://example.org/c"}) {
        http.Send({.address = address}, [&](const HttpAnswer& answer) {
            heard.push_back(std::to_string(answer.status) + answer.body + (answer.Ok() ? "" : " failed"));
        });
    }
    // Only fills the mailbox. All three are due at 0 and come in the order of asking, even the one
    // on a thread, which is waited for.
    answers.Update(0);
    EXPECT_TRUE(heard.empty());
    http.Poll();
    EXPECT_EQ(heard, (std::vector<std::string>{"200 CH\n", "500 failed", "0 failed"}));
}

} // namespace
