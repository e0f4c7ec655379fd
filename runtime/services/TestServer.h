// A real server for tests, on this computer only.
#pragma once

#include <arpa/inet.h>
#include <chrono>
#include <mutex>
#include <netinet/in.h>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
#include <utility>
#include <vector>

// Reads one request a connection and sends back what the path names, good or bad.
class TestServer {
public:
    // Port 0 lets the system choose a free one, which `getsockname` then tells. The thread starts
    // last, when the socket listens; a client that connects earlier than the first `accept` waits
    // in the queue.
    TestServer() {
        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        bind(listener_, reinterpret_cast<sockaddr*>(&address), size);
        listen(listener_, 16);
        getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
        root = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        thread_ = std::thread([this] { Run(); });
    }
    ~TestServer() {
        // Wakes the thread from `accept`, which then fails and ends its loop. Only after the join
        // may `silent_` be read here, as it has no lock, and the listening socket be closed.
        shutdown(listener_, SHUT_RDWR);
        thread_.join();
        for (int connection : silent_) close(connection);
        close(listener_);
    }

    std::string root;

    // What was asked since the last time, oldest first.
    std::vector<std::string> Requests() {
        const std::scoped_lock lock(mutex_);
        return std::exchange(requests_, {});
    }

private:
    void Run() {
        // Connections are served one after the other, so a slow answer holds up the next.
        for (int connection; (connection = accept(listener_, nullptr, nullptr)) >= 0;) {
            const std::string request = Read(connection);
            {
                // Noted before the answer goes out, so whoever has an answer finds its request in
                // `Requests`.
                const std::scoped_lock lock(mutex_);
                requests_.push_back(request);
            }
            // The spaces make it the whole path, as in `GET /silent HTTP/1.1`. The connection
            // stays open until the server ends, so the client has to give up by itself.
            if (request.find(" /silent ") != std::string::npos) {
                silent_.push_back(connection);
                continue;
            }
            const std::string answer = AnswerTo(request);
            // A client that has hung up must not end the test with a signal.
            [[maybe_unused]] const ssize_t sent =
                send(connection, answer.data(), answer.size(), MSG_NOSIGNAL);
            close(connection);
        }
    }

    static std::string Read(int connection) {
        std::string request;
        char part[4096];
        for (std::size_t wanted = 1; request.size() < wanted;) {
            const ssize_t count = recv(connection, part, sizeof part, 0);
            if (count <= 0) break;
            request.append(part, std::size_t(count));
            const std::size_t body = request.find("\r\n\r\n"), length = request.find("Content-Length: ");
            // Until the empty line has come, one more byte is wanted than is there. With the
            // headers ending at 60 and a length of 5, it is 60 + 4 + 5 = 69. A length found behind
            // the headers belongs to the body and does not count.
            wanted = body == std::string::npos ? request.size() + 1 : body + 4;
            if (length < body) wanted += std::stoul(request.substr(length + 16));
        }
        return request;
    }

    static std::string AnswerTo(const std::string& request) {
        const auto asks = [&](const char* path) { return request.find(path) != std::string::npos; };
        // Promises 100 bytes and closes after 9.
        if (asks(" /broken ")) return "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nonly this";
        if (asks(" /nonsense ")) return "\x01\x02 what?\n";
        if (asks(" /nothing ")) return "";
        if (asks(" /slow ")) std::this_thread::sleep_for(std::chrono::milliseconds(200));
        if (asks(" /country ")) return "HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\n ch\n";
        if (asks(" /missing ")) return "HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone";
        // Leads to a path without an answer of its own, so the client gets its second request
        // back.
        if (asks(" /moved ")) return "HTTP/1.1 302 Found\r\nLocation: /echo\r\nContent-Length: 0\r\n\r\n";
        if (asks(" /file "))
            return "HTTP/1.1 302 Found\r\nLocation: file:///etc/passwd\r\nContent-Length: 0\r\n\r\n";
        // Sends the request back as the body. For `HEAD` the length is told, but no body may
        // follow.
        return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(request.size()) + "\r\n\r\n" +
               (request.starts_with("HEAD") ? "" : request);
    }

    int listener_ = socket(AF_INET, SOCK_STREAM, 0);
    std::vector<int> silent_; // never answered
    std::mutex mutex_;
    std::vector<std::string> requests_;
    std::thread thread_;
};
