/*
 * Runs the consent conversation at start in two steps, first an update of the platform's consent
 * information, then its form if one is required. Each step makes a shared Question, hands its
 * answer callback to the platform and waits until that callback has run or the time is up. An
 * update that fails or stays unanswered ends the routine before the form.
 */
#include "shared/ads/UMPManager.h"

#include "runtime/services/WorldServices.h"
#include "shared/log/Log.h"
#include "shared/utils/ThreadUtil.h"

namespace Ostrevan::Shared::Ads::AdMob {

using Status = ConsentPlatform::Status;

namespace {
constexpr float TIMEOUT = 10;
constexpr float FORM_TIMEOUT = 300; // who takes longer finds the app started behind the form

// One question to the platform. Its answer comes on any thread, perhaps when nobody waits for it any more.
struct Question {
    // Atomic, as the platform's thread writes them while the routine's wait reads them.
    std::atomic<bool> callbackCalled = false, hasError = false;

    static OnDone AnswerOf(std::shared_ptr<Question> question) {
        // The callback holds its own share of the question, so an answer after the timeout still
        // has somewhere to write.
        return [question](const std::string& error) {
            if (!error.empty()) Log::Error(error);
            // Written before callbackCalled: whoever sees the call as done can also see whether it
            // failed.
            question->hasError = !error.empty();
            question->callbackCalled = true;
        };
    }
};
} // namespace

static Status StatusOr(Status status) {
    // If the query fails, the caller's fallback stands: NotRequired makes consentNotRequired true,
    // Unknown makes privacyOptionsConfigureable false.
    LogFailure([&] { status = services->consent->GetStatus(); });
    return status;
}
bool UMPManager::consentNotRequired() const { return StatusOr(Status::NotRequired) == Status::NotRequired; }
bool UMPManager::privacyOptionsConfigureable() const {
    const Status status = StatusOr(Status::Unknown);
    return status == Status::Required || status == Status::Obtained;
}

Routine UMPManager::ShowOnStartCo(Callback<void(const std::string&, bool)> noteTime) {
    const auto update = std::make_shared<Question>();
    if (!LogFailure([&] { services->consent->Update(false, Question::AnswerOf(update)); })) co_return;
    Utils::WaitUntilWithTimeout updated(TIMEOUT, [update] { return update->callbackCalled.load(); });
    co_await updated.Over();
    noteTime("ump_update", true);
    if (update->hasError || !update->callbackCalled) {
        Log::Error("UMPManager: ConsentInformation.Update not returned or error");
        co_return;
    }

    const auto form = std::make_shared<Question>();
    services->consent->ShowFormIfRequired(Question::AnswerOf(form));
    // Required gives the person 300 to answer the form; any other status, or an unreadable one,
    // waits 10.
    const bool isForPeople = StatusOr(Status::Unknown) == Status::Required;
    Utils::WaitUntilWithTimeout closed(isForPeople ? FORM_TIMEOUT : TIMEOUT,
                                       [form] { return form->callbackCalled.load(); });
    co_await closed.Over();
    noteTime("ump_load_and_show", true);
    if (!form->callbackCalled)
        Log::Error("UMPManager: The end of the consent form was not told");
    else if (!form->hasError)
        Log::Info("UMPManager: ConsentInformation shown");
}

void UMPManager::ChangePrivacyOptions() {
    Log::Info("UMPManager: Showing privacy options form");
    services->consent->ShowPrivacyOptions([](const std::string& error) {
        if (!error.empty()) Log::Error("UMPManager: Error showing privacy options form with error: " + error);
    });
}

} // namespace Ostrevan::Shared::Ads::AdMob
