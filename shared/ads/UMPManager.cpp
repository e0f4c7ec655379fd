#include "shared/ads/UMPManager.h"

#include "runtime/services/WorldServices.h"
#include "shared/log/Log.h"
#include "shared/utils/ApplicationUtil.h"
#include "shared/utils/ThreadUtil.h"

namespace Ostrevan::Shared::Ads::AdMob {

using Status = ConsentPlatform::Status;

namespace {
constexpr float UPDATE_TIMEOUT = 10;
// Who takes longer finds the app started behind the form. It shows no adverts before they have chosen.
constexpr float FORM_TIMEOUT = 60;

// One question to the platform. Its answer comes on any thread, perhaps when nobody waits for it any more.
struct Question {
    std::atomic<bool> callbackCalled = false, hasError = false;

    static OnDone AnswerOf(std::shared_ptr<Question> question) {
        return [question](const std::string& error) {
            if (!error.empty()) Log::Error(error);
            question->hasError = !error.empty();
            question->callbackCalled = true;
        };
    }
};
} // namespace

bool UMPManager::consentNotRequired() const {
    Status status = Status::NotRequired;
    LogFailure([&] { status = services->consent->GetStatus(); });
    return status == Status::NotRequired;
}
bool UMPManager::privacyOptionsConfigureable() const {
    Status status = Status::Unknown;
    LogFailure([&] { status = services->consent->GetStatus(); });
    return status == Status::Required || status == Status::Obtained;
}

Routine UMPManager::ShowOnStartCo(Callback<void(const std::string&, bool)> noteTime) {
    const auto update = std::make_shared<Question>();
    if (!LogFailure([&] { services->consent->Update(false, Question::AnswerOf(update)); })) co_return;
    Utils::WaitUntilWithTimeout updated(Utils::ApplicationUtil::HasNetwork() ? UPDATE_TIMEOUT : 0,
                                        [update] { return update->callbackCalled.load(); });
    co_await updated.Over();
    noteTime("ump_update", true);
    if (update->hasError || !update->callbackCalled) {
        Log::Error("UMPManager: ConsentInformation.Update not returned or error");
        co_return;
    }

    const auto form = std::make_shared<Question>();
    services->consent->ShowFormIfRequired(Question::AnswerOf(form));
    Utils::WaitUntilWithTimeout closed(privacyOptionsConfigureable() ? FORM_TIMEOUT : UPDATE_TIMEOUT,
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
