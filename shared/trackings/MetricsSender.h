#pragma once

#include "runtime/object/Component.h"
#include "shared/trackings/SharedLogstashTracking.h"

#include <deque>

namespace Ostrevan::Shared::Trackings {

class SharedLogstashTracking::Sender : public Component {
public:
    // One more can wait: the queue is cut before the newcomer joins.
    static constexpr int MAX_QUEUE_SIZE = 10;

    // Nobody learns what became of it: no answer is looked at and no failure told.
    void Send(const std::string& targetUrl, std::string json);

private:
    struct Request {
        std::string targetUrl, json;
    };
    void SendNext();

    std::deque<Request> queue_;
    bool sending_ = false;
};

} // namespace Ostrevan::Shared::Trackings
