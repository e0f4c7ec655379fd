// Speaks HTTP without ever holding up a frame: requests go to one worker thread, and `Poll` hands their
// answers over on the thread that sent them.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <utility>
#include <vector>

class Answers;

struct HttpRequest {
    enum class Method { Get, Head, Put, PostForm };
    using Fields = std::vector<std::pair<std::string, std::string>>;

    Method method = Method::Get;
    std::string address; // http or https; where there is none, nothing is sent and the answer is a failure
    Fields headers;
    std::string body;    // of Put
    Fields form;         // of PostForm
    double timeout = 30; // real seconds for the whole exchange
};

struct HttpAnswer {
    int status = 0; // 0 when no server answered
    std::string body;
    std::string error; // empty when the whole answer came and its status is no error

    bool Ok() const { return error.empty(); }
};

class Http {
public:
    using Id = std::int64_t;
    using OnAnswer = std::function<void(const HttpAnswer&)>;

    Http();
    // Sends nothing: a script answers, with `http[ADDRESS] 200 BODY`. What would have been sent is noted.
    explicit Http(Answers& answers);
    // Ends what still runs; nobody is called any more.
    ~Http();
    Http& operator=(Http&&);

    Id Send(HttpRequest request, OnAnswer onAnswer);
    // The answer will not be handed over.
    void Cancel(Id id);
    void Poll();

private:
    class Worker;
    struct Mailbox {
        std::mutex mutex;
        std::vector<std::pair<Id, HttpAnswer>> answers;

        void Put(Id id, HttpAnswer answer);
    };

    // Shared with those who may still answer when we are gone.
    std::shared_ptr<Mailbox> mailbox_ = std::make_shared<Mailbox>();
    std::map<Id, OnAnswer> waiting_;
    Id last_ = 0;
    Answers* answers_ = nullptr;
    std::unique_ptr<Worker> worker_;
};
