/*
 * Keeps lists of the popups that are open, closing or waiting, and changes them at once, while
 * what players see follows in routines that run through one queue. OpenPopup and ClosePopup update
 * the lists and queue a finalize routine, which shows or hides the popup, plays its animation and
 * tells the listeners. When a closing routine finds no popup open, it opens the next waiting one,
 * or else runs the routines that were put off. Initialize has to come first, since registering,
 * finding and opening throw without it.
 */
#include "popups/PopupManager.h"

#include "runtime/base/PlatformLog.h"
#include "runtime/drive/Journal.h"
#include "runtime/ui/TouchGuard.h"
#include "shared/log/Log.h"

namespace Ostrevan::Shared::Views {

DESCRIBE(Ostrevan::Shared::Views::PopupManager, Component) {
    // OnCreated fetches this component from the same object, and opening and closing use it
    // without a check.
    type.Needs<RoutineQueueComponent>();
    FIELDS(guard);
    MAY_BE_NONE(cover);
}
DESCRIBE(Ostrevan::Shared::Views::PopupsContainer, Component) {}

namespace {
// A listener that fails keeps no popup from coming or going.
void Tell(const Multicast<PopupView&>& listeners, PopupView& popup) {
    listeners.Each([&](const auto& listener) { LogFailure([&] { listener(popup); }); });
}

const std::string& ParentName(const PopupView& popup) {
    // The function returns a reference, so the name for a popup without a parent has to outlive
    // the call.
    static const std::string none;
    return popup.object.Parent() ? popup.object.Parent()->name : none;
}
} // namespace

void PopupManager::OnCreated() {
    instance = Ref<PopupManager>(this);
    routineQueueComponent_ = object.Get<RoutineQueueComponent>();
}

// ---- Registering ----

void PopupManager::Initialize() {
    if (initialized_) throw std::logic_error("Already initialized");
    // Set before the call below, because AddPopupsContainer itself throws while this is false.
    initialized_ = true;
    AddPopupsContainer(object);
}

void PopupManager::CheckInitialized() const {
    if (!initialized_) throw std::logic_error("Not initialized!");
}

void PopupManager::AddPopupsContainer(Object& containerObject) {
    CheckInitialized();
    bool hasFailed = false; // of the whole container: after a mistake nothing more of it is taken
    for (PopupView* popup : containerObject.AllInChildren<PopupView>(Include::Inactive)) {
        const ComponentType& type = popup->Type();
        // An object "Home" has to hold a type named "HomePopupView". A popup with a wrong name is
        // skipped before it is ever switched on.
        if (popup->popupName() + "PopupView" != type.name) {
            Log::Error(popup->popupName() + " is the wrong name for " + type.name);
            hasFailed = true;
            continue;
        }
        // Creates it and all in it, so that it opens without a hitch later.
        const FailureWatch creating;
        LogFailure([&] { popup->SetVisible(true); });
        hasFailed = hasFailed || creating.HasFailed();

        // This check comes before the one for hasFailed, so duplicates behind a mistake are still
        // reported, though nothing more is registered. Popups taken before the mistake stay
        // registered.
        if (const auto known = popupViewsByType_.find(&type); known != popupViewsByType_.end()) {
            Log::Error(ParentName(*popup) + " contains script " + type.name +
                       " which is already registered by " + ParentName(*known->second));
            hasFailed = true;
            continue;
        }
        if (hasFailed) continue;
        popup->SetVisible(false);
        // Popups from a scene move below the manager, where the sibling order decides which one is
        // drawn on top. Those that were already there stay in their place.
        if (&containerObject != &object) popup->object.SetParent(&object, Keep::LocalPose);
        popupViewsByType_[&type] = popup;
    }
}

PopupView* PopupManager::Find(const ComponentType& type, bool allowNull) const {
    CheckInitialized();
    // The key is the type itself, not its name: a base class finds nothing, and two classes of the
    // same name in different namespaces are kept apart.
    const auto found = popupViewsByType_.find(&type);
    if (found != popupViewsByType_.end()) return found->second;
    if (allowNull) return nullptr;
    throw std::logic_error("Missing PopupView: " + type.name);
}

// ---- Opening ----

void PopupManager::OpenPopup(PopupView& popupView) {
    CheckInitialized();
    if (IsPopupOpen(popupView)) throw std::logic_error(popupView.Type().fullName + " already open!");
    Tell(OnBeforeOpenPopup, popupView);
    popupView.object.SetSiblingIndex(object.ChildCount() - 1); // drawn over all others
    // Entered before the routine has its turn, so a second request throws at once and
    // PopupView::Open sees isOpen as true.
    openPopupViews_.push_back(&popupView);
    GuardWhatIsHidden();
    routineQueueComponent_->QueueRoutine(OpenPopupFinalizeCo(popupView));
}

void PopupManager::QueuePopup(PopupView& popupView) {
    // Popups that are merely closing do not count: the new one is then opened directly, and its
    // routine waits behind their animations.
    if (hasOpenPopups())
        queuedPopupViews_.push_back(&popupView);
    else
        OpenPopup(popupView);
}

// Whatever fails in a popup is logged, and the step goes on: the others wait behind it.
Routine PopupManager::OpenPopupFinalizeCo(PopupView& popupView) {
    LogFailure([&] { popupView.Open(); });
    // Then it shows at least, and can be closed.
    if (!popupView.object.IsActiveSelf()) popupView.PopupView::Open();
    // The request may have waited behind other animations, so the guard is renewed again at the
    // moment when the popup really appears.
    if (popupView.takesTouches) guard->Renew();
    Tell(OnOpenPopup, popupView);
    // Stays empty when AnimateOpenCo throws; awaiting it then ends at once and the remaining steps
    // still run.
    Routine animation;
    LogFailure([&] { animation = popupView.AnimateOpenCo(); });
    co_await std::move(animation);
    co_await NextFrame();
    LogFailure([&] { popupView.OpenFinished(); });
    Tell(OnOpenPopupFinished, popupView);
    journal->Note("popup_open", {{"name", popupView.popupName()}});
}

// ---- Closing ----

void PopupManager::ClosePopup(PopupView& popupView, bool instant) {
    LogFailure([&] { popupView.CloseStarted(); });
    const auto open = std::find(openPopupViews_.begin(), openPopupViews_.end(), &popupView);
    if (open == openPopupViews_.end())
        throw std::logic_error(popupView.popupName() + " (" + popupView.Type().fullName + ") not open!");
    Tell(OnBeforeClosePopup, popupView);
    openPopupViews_.erase(open);
    // The popup may stay in sight until its routine has its turn, but it takes no touches from
    // here on.
    popupView.canvasGroup->touchable = false;
    closingPopupViews_.insert(&popupView);
    GuardWhatIsHidden();
    routineQueueComponent_->QueueRoutine(ClosePopupFinalizeCo(popupView, instant));
}

void PopupManager::ClosePopup(Object& anyObjectInsidePopup) {
    // A popup that still waits for its turn to open is switched off, and has to be found as well.
    auto popup = anyObjectInsidePopup.GetInParents<PopupView>(Include::Inactive);
    if (!popup) throw std::logic_error("PopupView not found!");
    ClosePopup(*popup);
}

void PopupManager::CloseAllPopups() {
    queuedPopupViews_.clear();
    while (PopupView* popup = topmostPopupView()) {
        LogFailure([&] { popup->Close(); });
        // Without this, a popup whose Close throws would stay topmost and the loop would not end.
        if (popup == topmostPopupView()) ClosePopup(*popup); // it failed on its way
    }
}

Routine PopupManager::ClosePopupFinalizeCo(PopupView& popupView, bool instant) {
    Tell(OnClosePopup, popupView);
    Routine animation;
    if (!instant) LogFailure([&] { animation = popupView.AnimateCloseCo(); });
    co_await std::move(animation);
    LogFailure([&] { popupView.CloseFinished(); });
    // Erases a single entry. Erasing by value would also remove the entry of a second closing that
    // is still in the queue.
    closingPopupViews_.erase(closingPopupViews_.find(&popupView));
    Tell(OnClosePopupFinished, popupView);
    popupView.SetVisible(false);
    journal->Note("popup_close", {{"name", popupView.popupName()}});

    if (hasOpenPopups()) co_return;
    if (hasQueuedPopups()) {
        PopupView& next = *queuedPopupViews_.front();
        // Taken off before it opens, and just this one: the others wait until no popup is open
        // again.
        queuedPopupViews_.pop_front();
        OpenPopup(next);
        co_return;
    }
    while (!routinesAfterAllClosed_.empty()) {
        // Moved out and removed before the wait, as more routines may be added during it. They run
        // within the queue's current routine, so animations asked for meanwhile start after them.
        Routine next = std::move(routinesAfterAllClosed_.front());
        routinesAfterAllClosed_.pop_front();
        co_await std::move(next);
    }
}

// ---- Presses ----

// In each frame, and at once when popups open or close: another finger may land in the same frame.
void PopupManager::GuardWhatIsHidden() {
    // A closing popup still hides what is below it, so the guard is renewed in each frame until it
    // is gone. One that takes no touches does not count.
    const bool isHidden =
        (cover && cover->IsActive()) || std::ranges::any_of(closingPopupViews_, &PopupView::takesTouches);
    if (isHidden) guard->Renew();
    guard->touchable = hasOpenPopups(); // it keeps no finger from a game
}

// ---- Questions and waiting ----

bool PopupManager::IsPopupOpen(const PopupView& popupView) const {
    return std::find(openPopupViews_.begin(), openPopupViews_.end(), &popupView) != openPopupViews_.end();
}
bool PopupManager::IsPopupClosing(const PopupView& popupView) const {
    return closingPopupViews_.contains(&popupView);
}

std::vector<std::string> PopupManager::openPopupNames() const {
    std::vector<std::string> names;
    for (const PopupView* popup : openPopupViews_) names.push_back(popup->Type().name);
    return names;
}

Routine PopupManager::WaitForPopupCo(PopupView& popupView, bool waitForClosed) {
    // OpenPopup has already entered the popup in the list, so this does not end early while the
    // popup still waits to be shown.
    co_await Until([&] { return !IsPopupOpen(popupView); });
    if (waitForClosed) co_await Until([&] { return !IsPopupClosing(popupView); });
}

Routine PopupManager::WaitForNoPopupsOpenCo() {
    // A waiting popup leaves no gap here: its predecessor's routine opens it without a co_await
    // after leaving the closing list.
    co_await Until([&] { return !hasOpenPopups() && !hasClosingPopups(); });
}

void PopupManager::QueueRoutineAfterAllClosed(Routine routine) {
    routinesAfterAllClosed_.push_back(std::move(routine));
}

// ---- A scene's popups ----

void PopupsContainer::OnStarted() { Run(RegisterCo()); }

Routine PopupsContainer::RegisterCo() {
    // The instance is set in OnCreated, before anyone has called Initialize, so both are checked.
    const auto isReady = [] { return *PopupManager::instance && PopupManager::instance->initialized(); };
    if (!isReady()) co_await Until(isReady);
    PopupManager::instance->AddPopupsContainer(object);
}

} // namespace Ostrevan::Shared::Views
