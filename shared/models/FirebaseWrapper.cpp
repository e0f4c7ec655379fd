/*
 * Brings the platform services up through a state machine and passes log lines on to the crash
 * reports. The first Initialize starts a check; a bad status leads to one repair and a second
 * check, whose answer is final. Meanwhile Funnel and LogException put what they get into a queue,
 * which TriggerReady sends on success and drops on failure. The state, the queue and the repeat
 * counters have no lock: log calls from other threads and the services' answers are first brought
 * to the main thread.
 */
#include "shared/models/FirebaseWrapper.h"

#include "runtime/services/WorldServices.h"
#include "shared/trackings/SharedTracking.h"
#include "shared/utils/Now.h"
#include "shared/utils/ThreadUtil.h"

#include <cxxabi.h>

namespace Ostrevan::Shared::Models {

using Trackings::SharedTracking;
using Utils::ThreadUtil;

namespace {
// Long before this many lines the reason for a crash has been told; the oldest go first.
constexpr size_t LONGEST_QUEUE = 500;

// The services answer on threads of their own, and a moment before they are really done.
constexpr float ANSWER_DELAY = 0.1f;

// Throws the exception again, since its type shows only in a handler. Null must be kept out
// before, as LogException does.
void Record(const std::exception_ptr& exception) {
    try {
        std::rethrow_exception(exception);
    } catch (const FirebaseWrapper::ErrorMessageException& error) {
        services->crashReports->Record("ErrorMessageException", error.what());
    } catch (...) {
        const std::type_info* type = abi::__cxa_current_exception_type();
        int status = 0;
        // Demangling allocates with malloc, hence the free below; with no readable name the type
        // is told as "Exception".
        char* name = type ? abi::__cxa_demangle(type->name(), nullptr, nullptr, &status) : nullptr;
        const std::string typeName = name ? name : "Exception";
        std::free(name);
        services->crashReports->Record(typeName, CurrentFailure());
    }
}

// What is logged comes from any thread. On the main one a failure goes back to the log, which tells it
// without asking us again.
void OnMainThread(const Callback<void()>& call) {
    ThreadUtil::runningOnMainThread() ? call() : ThreadUtil::RunOnMainThread(call);
}

// The key comes by value, for the routine outlives the call that started it.
Routine TrackInstallState(std::string trackingKey) {
    co_await SharedTracking::WaitForInitializedCo(300);
    SharedTracking::instance->TrackFirebaseInstallState(trackingKey,
                                                        FirebaseWrapper::instance->initializeCount());
}
} // namespace

// The watcher list would otherwise keep a pointer to an object that is gone.
FirebaseWrapper::~FirebaseWrapper() { PlatformLogWatchers() -= {this, &FirebaseWrapper::HandlePlatformLog}; }

// ---- Start-up ----

void FirebaseWrapper::Initialize(Callback<void(bool)> callback) {
    LogFailure([&] {
        const State state = stateMachine_.state();
        if (state == State::Ready || state == State::Failed) return callback(state == State::Ready);
        // Added before the state is tried, so that a call during a running start waits for the
        // same answer; only the first call gets past the next line.
        onReady_ += callback;
        if (state != State::Blank || !stateMachine_.Transition(State::Blank, State::Checking)) return;
        // Counted and flushed before the check, so that a start that breaks off midway counts too.
        initializeCount_ = OneMore(GetPrefInt("initializeCount"));
        SetPrefInt("initializeCount", initializeCount_);
        Save();
        CheckDependencies(true);
    });
}

void FirebaseWrapper::CheckDependencies(bool firstCheck) {
    Log::Info(firstCheck ? "FirebaseWrapper: CheckDependencies" : "FirebaseWrapper: CheckDependencies again");
    services->platform->Check([this, firstCheck](const std::string& status) {
        ThreadUtil::CallLater(ANSWER_DELAY, [this, firstCheck, status] { HandleStatus(firstCheck, status); });
    });
}

void FirebaseWrapper::HandleStatus(bool firstCheck, const std::string& status) {
    // An answer counts only in the state its round expects; otherwise Transition refuses and
    // nothing follows.
    const State checking = firstCheck ? State::Checking : State::Checking2;
    if (status == PlatformServices::AVAILABLE) {
        if (stateMachine_.Transition(checking, State::GetReference) &&
            stateMachine_.Transition(State::GetReference, State::Ready))
            TriggerReady(true, firstCheck ? "OK" : "Fixed");
    } else if (firstCheck) {
        if (!stateMachine_.Transition(State::Checking, State::Fixing)) return;
        Log::Info("FirebaseWrapper: FixDepenencies");
        // What the repair answers is not looked at; the second check decides.
        services->platform->Fix([this](const std::string&) {
            ThreadUtil::CallLater(ANSWER_DELAY, [this] {
                if (stateMachine_.Transition(State::Fixing, State::Checking2)) CheckDependencies(false);
            });
        });
    } else if (stateMachine_.Transition(State::Checking2, State::Failed)) {
        Log::Error("Could not resolve all Firebase dependencies: " + status);
        TriggerReady(false, "Failed");
    }
}

void FirebaseWrapper::TriggerReady(bool success, const std::string& trackingKey) {
    // Emptied in either case: after a failure these lines are dropped. On success ready() holds
    // already, so new lines go straight out.
    const std::deque<MessageQueueItem> queue = std::exchange(messageQueue_, {});
    if (success)
        LogFailure([&] {
            for (const MessageQueueItem& item : queue)
                if (item.exception)
                    Record(item.exception);
                else
                    services->crashReports->Write(item.message + " (queued at " + item.time.ToClock() + ")");
        });
    Log::Info("FirebaseWrapper ready: " + trackingKey);
    Utils::DelegateUtil::InvokeOnce(onReady_, success);
    ThreadUtil::StartRoutine(TrackInstallState(trackingKey));
}

// ---- Funnel ----

void FirebaseWrapper::EarlyInitializeLog() {
    Log::MessageAppender() += {this, &FirebaseWrapper::LogMessage};
    Log::ExceptionAppender() += {this, &FirebaseWrapper::LogException};
    PlatformLogWatchers() += {this, &FirebaseWrapper::HandlePlatformLog};
}

void FirebaseWrapper::LogTaskResult(const std::shared_future<std::string>& task, const std::string& message) {
    const auto ending = [&]() -> std::string {
        // Asking with no waiting time does not block; valid() goes first, as waiting on an empty
        // future is undefined.
        const bool isOver =
            task.valid() && task.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
        if (!isOver) return "Weird state!";
        try {
            return task.get();
        } catch (const std::future_error&) {
            return "Cancelled";
        } catch (...) {
            return "Faulted - " + CurrentFailure();
        }
    };
    Log::Info(message + ": " + ending());
}

// Warnings and errors come through the platform log, which knows their stack.
void FirebaseWrapper::LogMessage(Log::Type type, const std::string& message) {
    if (type == Log::Type::Info) OnMainThread([=, this] { Funnel(type, message, false); });
}

void FirebaseWrapper::HandlePlatformLog(LogLevel level, const std::string& condition,
                                        const std::string& stackTrace) {
    // Exceptions have their own way in through LogException, so their platform lines are left out.
    if (level != LogLevel::Error && level != LogLevel::Warning) return;
    const bool isError = level == LogLevel::Error;
    OnMainThread([=, this] {
        Funnel(isError ? Log::Type::Error : Log::Type::Warning, condition + "\n" + stackTrace,
               isError && condition == "Out of free touches!");
    });
}

void FirebaseWrapper::LogException(const std::exception_ptr& exception) {
    if (!exception) return;
    OnMainThread([=, this] {
        if (ready())
            Record(exception);
        else
            Queue({Utils::LocalNow(), {}, exception});
    });
}

void FirebaseWrapper::Funnel(Log::Type type, std::string message, bool isOutOfTouches) {
    if (isOutOfTouches) {
        if (std::exchange(outOfFreeTouchesLogged_, true)) return;
        message += " (LOGGED ONLY ONCE!)";
    }
    // A line that comes again and again passes twice.
    if (message != previousMessage_) {
        // Kept without the suffix, so that the third and later copies still match: A, A, A, B, A
        // passes as A, A (REPEATED), B, A.
        previousMessage_ = message;
        sameMessageCount_ = 1;
    } else if (++sameMessageCount_ == 2) {
        message += " (REPEATED)";
    } else {
        return;
    }
    if (ready())
        services->crashReports->Write(message);
    else
        Queue({Utils::LocalNow(), message, nullptr});
    // Runs only for lines that passed above, so a dropped repeat sends no exception either. Before
    // the services are ready an error takes two places in the queue.
    if (type == Log::Type::Error) LogException(std::make_exception_ptr(ErrorMessageException(message)));
}

void FirebaseWrapper::Queue(MessageQueueItem item) {
    if (stateMachine_.IsIn(State::Failed)) return; // nobody will ever send it
    messageQueue_.push_back(std::move(item));
    // With 500 waiting, the 501st pushes the first out.
    if (messageQueue_.size() > LONGEST_QUEUE) messageQueue_.pop_front();
}

} // namespace Ostrevan::Shared::Models
