// The start of the platform services, on which analytics, crash reports and remote values stand; and the
// funnel through which log lines reach the crash reports.
#pragma once

#include "runtime/base/EnumNames.h"
#include "runtime/base/PlatformLog.h"
#include "runtime/object/World.h"
#include "shared/StateMachine.h"
#include "shared/log/Log.h"
#include "shared/models/ModelBase.h"

#include <deque>
#include <future>

namespace Ostrevan::Shared::Models {

enum class FirebaseWrapperState { Blank, Checking, Fixing, Checking2, GetReference, Ready, Failed };
ENUM_NAMES(FirebaseWrapperState, Blank, Checking, Fixing, Checking2, GetReference, Ready, Failed)

class FirebaseWrapper : public ModelBase {
public:
    using State = FirebaseWrapperState;

    static inline PerWorld<FirebaseWrapper> instance;

    ~FirebaseWrapper() override;

    // Checks what the device has and lets it be mended once. The callback hears on the main thread whether
    // all is there, at once when that is known.
    void Initialize(Callback<void(bool success)> callback);
    bool ready() const { return stateMachine_.IsIn(State::Ready); }
    bool initializing() const { return !stateMachine_.IsIn(State::Blank, State::Ready, State::Failed); }
    // Starts-up begun on this install, this one included.
    int initializeCount() const { return initializeCount_; }

    // Opens the funnel. First thing in the app, so that nothing is missed; what comes before the services are
    // ready waits for them.
    void EarlyInitializeLog();
    // Its three inlets: Info lines, warnings and errors with their stack, and exceptions.
    void LogMessage(Log::Type type, const std::string& message);
    void HandlePlatformLog(LogLevel level, const std::string& condition, const std::string& stackTrace);
    void LogException(const std::exception_ptr& exception);

    // Logs how a task in the background ended. A promise that was given up counts as cancelled.
    static void LogTaskResult(const std::shared_future<std::string>& task, const std::string& message);

    std::string storageName() const override { return "FirebaseWrapper"; }

    // An error line, sent as an exception that the app survived.
    struct ErrorMessageException : std::runtime_error {
        using std::runtime_error::runtime_error;
    };

private:
    struct MessageQueueItem {
        DateTime time; // local
        std::string message;
        std::exception_ptr exception; // instead of a message
    };

    void CheckDependencies(bool firstCheck);
    void HandleStatus(bool firstCheck, const std::string& status);
    void TriggerReady(bool success, const std::string& trackingKey);

    void Funnel(Log::Type type, std::string message, bool isOutOfTouches);
    void Queue(MessageQueueItem item);

    int initializeCount_ = 0;
    StateMachine<State> stateMachine_{"FirebaseWrapper", State::Blank};
    Multicast<bool> onReady_;

    std::deque<MessageQueueItem> messageQueue_;
    std::string previousMessage_;
    int sameMessageCount_ = 0;
    bool outOfFreeTouchesLogged_ = false;
};

} // namespace Ostrevan::Shared::Models
