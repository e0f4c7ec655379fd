/*
 * Runs HTTP exchanges through libcurl on one background thread, or takes their answers from a
 * script. `Send` files the callback under a fresh id and passes the request on; whoever answers
 * puts the result into the shared mailbox, and `Poll` matches it with its callback by id. The
 * table of callbacks has no lock, so `Send`, `Cancel` and `Poll` belong on the same thread. Orders
 * to the worker cross under its mutex, followed by a wake-up.
 */
#include "runtime/services/Http.h"

#include "runtime/base/PlatformLog.h"
#include "runtime/services/Answers.h"

#include <algorithm>
#include <curl/curl.h>
#include <list>
#include <thread>

namespace {

constexpr std::size_t LARGEST_BODY = 32 << 20;

// A line end in a header would let its text pass for further headers.
bool IsOneLine(const std::string& text) {
    // Unsigned, so that UTF-8 bytes from 128 up do not count as negative and fail.
    return std::none_of(text.begin(), text.end(), [](unsigned char c) { return c < ' ' && c != '\t'; });
}

std::string PercentEncode(const std::string& text) {
    char* escaped = curl_easy_escape(nullptr, text.data(), int(text.size()));
    const std::string result = escaped ? escaped : "";
    curl_free(escaped);
    return result;
}

std::string JoinForm(const HttpRequest::Fields& form) {
    std::string joined;
    for (const auto& [name, value] : form) {
        joined += (joined.empty() ? "" : "&") + PercentEncode(name) + "=" + PercentEncode(value);
    }
    return joined;
}

std::string ErrorOf(long status) {
    return status < 400 ? std::string() : "The server answered with status " + std::to_string(status);
}

// From "STATUS BODY", as a script tells it.
HttpAnswer Read(const Answer& answer) {
    if (!answer.ok) return {0, {}, answer.text};
    int status = 0, bodyAt = 0;
    // `%n` does not count as a match, so 1 means that a status was read. Just one separator is
    // dropped: `200  CH` has `bodyAt` 3 and keeps its second space in the body, and for a bare
    // `500` the `min` leaves an empty body.
    if (std::sscanf(answer.text.c_str(), "%d%n", &status, &bodyAt) != 1)
        return {0, {}, "No status in " + answer.text};
    return {status, answer.text.substr(std::min(answer.text.size(), std::size_t(bodyAt) + 1)),
            ErrorOf(status)};
}

// One exchange. Its address must not change while it runs.
class Transfer {
public:
    // libcurl keeps pointers to this object, its error buffer, its header list and its body, so
    // they have to live as long as the handle.
    Transfer(Http::Id id, HttpRequest request) : id(id), request_(std::move(request)) {
        Set(CURLOPT_PRIVATE, this);
        Set(CURLOPT_URL, request_.address.c_str());
        Set(CURLOPT_PROTOCOLS_STR, "http,https"); // for redirections too
        Set(CURLOPT_FOLLOWLOCATION, 1L);
        Set(CURLOPT_MAXREDIRS, 5L);
        // 0 would mean no limit to libcurl, so a timeout of 0.0004 becomes 1 ms and not 0.
        Set(CURLOPT_TIMEOUT_MS, std::max(1L, long(request_.timeout * 1000)));
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_QUICK_EXIT, 1L); // a slow name look-up must not hold up the end of the app
        Set(CURLOPT_ERRORBUFFER, error_);
        Set(CURLOPT_WRITEDATA, this);
        Set(CURLOPT_WRITEFUNCTION, &Transfer::OnBody);
        SetHeaders();
        SetMethod();
    }
    ~Transfer() {
        curl_easy_cleanup(curl);
        curl_slist_free_all(headers_);
    }
    Transfer(const Transfer&) = delete;

    HttpAnswer Finish(CURLcode code) {
        long status = 0;
        curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
        HttpAnswer answer{int(status), std::move(body_), {}};
        // The transfer's own failure comes first, as it can go with a status of 200 and part of a
        // body, which both stay in the answer.
        if (code != CURLE_OK)
            answer.error = *error_ ? error_ : curl_easy_strerror(code);
        else if (status >= 400)
            answer.error = "The server answered with status " + std::to_string(status);
        return answer;
    }

    const Http::Id id;
    CURL* const curl = curl_easy_init();

private:
    template <class Value> void Set(CURLoption option, Value value) { curl_easy_setopt(curl, option, value); }

    void SetHeaders() {
        headers_ = curl_slist_append(headers_, "Expect:"); // a body goes out at once
        const auto isType = [](const auto& header) {
            return curl_strequal(header.first.c_str(), "Content-Type");
        };
        if (request_.method == HttpRequest::Method::Put &&
            std::none_of(request_.headers.begin(), request_.headers.end(), isType)) {
            headers_ = curl_slist_append(headers_, "Content-Type:"); // else it would say that it is a form
        }
        for (const auto& [name, value] : request_.headers) {
            // To libcurl `Name;` sends a header without a value, whereas `Name:` leaves the header
            // out, as the two above rely on.
            headers_ = curl_slist_append(headers_, (name + (value.empty() ? ";" : ": " + value)).c_str());
        }
        Set(CURLOPT_HTTPHEADER, headers_);
    }

    void SetMethod() {
        if (request_.method == HttpRequest::Method::Get) return;
        if (request_.method == HttpRequest::Method::Head) return Set(CURLOPT_NOBODY, 1L);
        if (request_.method == HttpRequest::Method::Put)
            Set(CURLOPT_CUSTOMREQUEST, "PUT");
        else
            request_.body = JoinForm(request_.form);
        // The size is given because a body may hold zero bytes. The data is not copied, which is
        // why a joined form is stored in `request_` first.
        Set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request_.body.size()));
        Set(CURLOPT_POSTFIELDS, request_.body.data());
    }

    static std::size_t OnBody(char* data, std::size_t, std::size_t size, Transfer* transfer) {
        // Taking fewer bytes than offered makes libcurl end the transfer with a write error, which
        // `Finish` reports. Exactly 32 MiB still passes.
        if (transfer->body_.size() + size > LARGEST_BODY) return 0;
        transfer->body_.append(data, size);
        return size;
    }

    HttpRequest request_;
    std::string body_;
    curl_slist* headers_ = nullptr;
    char error_[CURL_ERROR_SIZE] = "";
};

} // namespace

class Http::Worker {
public:
    explicit Worker(std::shared_ptr<Mailbox> mailbox) : mailbox_(std::move(mailbox)) {
        static const CURLcode once = curl_global_init(CURL_GLOBAL_DEFAULT);
        (void)once;
        multi_ = curl_multi_init();
        thread_ = std::thread([this] { Run(); });
    }
    // After the join `running_` is this thread's to touch. Each easy handle has to leave the multi
    // handle before either is cleaned up. Unfinished requests get no answer.
    ~Worker() {
        Change([&] { ends_ = true; });
        thread_.join();
        for (const auto& transfer : running_) curl_multi_remove_handle(multi_, transfer->curl);
        running_.clear();
        curl_multi_cleanup(multi_);
    }

    void Start(Id id, HttpRequest request) {
        Change([&] { fresh_.emplace_back(id, std::move(request)); });
    }
    void Cancel(Id id) {
        Change([&] { cancelled_.push_back(id); });
    }

private:
    void Change(auto change) {
        {
            const std::scoped_lock lock(mutex_);
            change();
        }
        // May be called from another thread than the polling one. A wake-up before the next poll
        // is kept, so an order given between `TakeOrders` and the poll does not wait out the
        // second.
        curl_multi_wakeup(multi_);
    }

    void Run() {
        while (TakeOrders()) {
            int count = 0;
            curl_multi_perform(multi_, &count);
            while (const CURLMsg* message = curl_multi_info_read(multi_, &count)) {
                // Both arguments are read before `Finish` removes the handle, which makes
                // `message` invalid.
                if (message->msg == CURLMSG_DONE) Finish(message->easy_handle, message->data.result);
            }
            curl_multi_poll(multi_, nullptr, 0, 1000, nullptr);
        }
    }

    // False at the end.
    bool TakeOrders() {
        std::vector<std::pair<Id, HttpRequest>> fresh;
        std::vector<Id> cancelled;
        {
            const std::scoped_lock lock(mutex_);
            if (ends_) return false;
            fresh.swap(fresh_);
            cancelled.swap(cancelled_);
        }
        // New ones go first: a request sent and cancelled between two rounds is in both lists, and
        // its cancelling must find it running.
        for (auto& [id, request] : fresh) {
            running_.push_back(std::make_unique<Transfer>(id, std::move(request)));
            curl_multi_add_handle(multi_, running_.back()->curl);
        }
        for (Id id : cancelled) {
            std::erase_if(running_, [&](const auto& transfer) {
                if (transfer->id != id) return false;
                curl_multi_remove_handle(multi_, transfer->curl);
                return true;
            });
        }
        return true;
    }

    void Finish(CURL* curl, CURLcode code) {
        curl_multi_remove_handle(multi_, curl);
        const auto found = std::find_if(running_.begin(), running_.end(),
                                        [curl](const auto& transfer) { return transfer->curl == curl; });
        mailbox_->Put((*found)->id, (*found)->Finish(code));
        running_.erase(found);
    }

    std::shared_ptr<Mailbox> mailbox_;
    CURLM* multi_;
    std::vector<std::unique_ptr<Transfer>> running_; // the thread's own

    std::mutex mutex_; // over all below
    std::vector<std::pair<Id, HttpRequest>> fresh_;
    std::vector<Id> cancelled_;
    bool ends_ = false;

    std::thread thread_;
};

Http::Http() = default;
Http::Http(Answers& answers) : answers_(&answers) { answers.Know("http", "fail no network"); }
Http::~Http() = default;
// Moves member by member, `worker_` last; the old worker keeps its own share of the old mailbox
// until its thread is joined. The object moved from has no mailbox and must not send.
Http& Http::operator=(Http&&) = default;

void Http::Mailbox::Put(Id id, HttpAnswer answer) {
    const std::scoped_lock lock(mutex);
    answers.emplace_back(id, std::move(answer));
}

Http::Id Http::Send(HttpRequest request, OnAnswer onAnswer) {
    const Id id = ++last_;
    // Filed before anything can answer. Failures found below go through the mailbox too, so no
    // callback runs inside `Send`.
    waiting_[id] = std::move(onAnswer);

    const auto isOneLine = [](const auto& header) {
        return IsOneLine(header.first) && IsOneLine(header.second);
    };
    if (request.address.empty()) {
        mailbox_->Put(id, {0, {}, "There is no address"});
    } else if (!std::all_of(request.headers.begin(), request.headers.end(), isOneLine)) {
        mailbox_->Put(id, {0, {}, "A header holds a line end"});
    } else if (answers_) {
        answers_->Note("http.sent", request.address + " " + request.body);
        // Holds the mailbox and not `this`, so an answer after our end lands where nobody reads
        // it.
        answers_->Ask("http", request.address,
                      [id, mailbox = mailbox_](const Answer& answer) { mailbox->Put(id, Read(answer)); });
    } else {
        if (!worker_) worker_ = std::make_unique<Worker>(mailbox_);
        worker_->Start(id, std::move(request));
    }
    return id;
}

void Http::Cancel(Id id) {
    // An answer already in the mailbox is dropped by `Poll`, which no longer finds its id.
    if (waiting_.erase(id) && worker_) worker_->Cancel(id);
}

void Http::Poll() {
    if (waiting_.empty()) return;
    std::vector<std::pair<Id, HttpAnswer>> answers;
    {
        const std::scoped_lock lock(mailbox_->mutex);
        answers.swap(mailbox_->answers);
    }
    for (const auto& [id, answer] : answers) {
        const auto found = waiting_.find(id);
        if (found == waiting_.end()) continue;
        // Taken out before the call, as the callback may send or cancel and so change `waiting_`.
        // What it sends is answered by a later `Poll`, since `answers` is a local batch.
        const OnAnswer onAnswer = std::move(found->second);
        waiting_.erase(found);
        if (onAnswer) Guarded("Taking an answer over HTTP failed", [&] { onAnswer(answer); });
    }
}
