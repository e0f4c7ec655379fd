// Shows and hides every popup of the app. They lie switched off in the scenes and are known by their full
// type:
//
//   PopupManager::instance->OpenPopup<GameModePopupView>([&](GameModePopupView& popup) {
//       popup.Configure(game, count);        // before it opens
//   });
//   PopupManager::instance->ClosePopup<HomePopupView>();
//
// Who is open changes at once. What players see follows: all animations run one after another, so closing one
// popup and opening the next in one breath looks right.
#pragma once

#include "popups/PopupView.h"
#include "popups/RoutineQueueComponent.h"
#include "runtime/base/Multicast.h"
#include "runtime/object/Describe.h"
#include "runtime/object/World.h"

#include <map>
#include <set>

class TouchGuard;

namespace Ostrevan::Shared::Views {

class PopupManager : public Component {
public:
    static inline PerWorld<Ref<PopupManager>> instance;

    // Lies over all popups. Nobody means what they press before they have seen what is there now.
    Ref<TouchGuard> guard;
    Ref<Object> cover; // hides the popups while it is switched on; may be none

    // Once a run, by the loader: from then on popups can be registered and opened.
    void Initialize();
    bool initialized() const { return initialized_; }
    // Registers the popups on an object and below it, and takes them over. PopupsContainer does it for a
    // scene.
    void AddPopupsContainer(Object& containerObject);
    void CheckInitialized() const;

    // The popup of exactly this type. It throws where there is none, unless that is allowed.
    template <class T> T* GetPopupView(bool allowNull = false) {
        return static_cast<T*>(Find(TypeOf<T>(), allowNull));
    }

    // ---- Opening ----
    // One that is open already throws. The callback sets the popup up before its Open.
    void OpenPopup(PopupView& popupView);
    template <class T> T& OpenPopup(Callback<void(T&)> preOpenCallback = {}) {
        T& popup = *GetPopupView<T>();
        preOpenCallback(popup);
        OpenPopup(popup);
        return popup;
    }
    // Opens it when no popup is open, now or later.
    template <class T> T& QueuePopup() {
        T& popup = *GetPopupView<T>();
        QueuePopup(popup);
        return popup;
    }
    void QueuePopup(PopupView& popupView);

    // ---- Closing ----
    // One that is not open throws. `instant` leaves out the animation.
    void ClosePopup(PopupView& popupView, bool instant = false);
    template <class T> T& ClosePopup(bool instant = false) {
        T& popup = *GetPopupView<T>();
        ClosePopup(popup, instant);
        return popup;
    }
    // The popup in which an object lies.
    void ClosePopup(Object& anyObjectInsidePopup);
    // The topmost first; forgets the queued ones.
    void CloseAllPopups();

    // ---- Questions ----
    bool IsPopupOpen(const PopupView& popupView) const;
    template <class T> bool IsPopupOpen() { return IsPopupOpen(*GetPopupView<T>()); }
    bool IsPopupClosing(const PopupView& popupView) const;
    int openPopupsCount() const { return int(openPopupViews_.size()); }
    bool hasOpenPopups() const { return !openPopupViews_.empty(); }
    bool hasClosingPopups() const { return !closingPopupViews_.empty(); }
    bool hasQueuedPopups() const { return !queuedPopupViews_.empty(); }
    PopupView* topmostPopupView() const { return hasOpenPopups() ? openPopupViews_.back() : nullptr; }
    std::vector<std::string> openPopupNames() const; // of their types, in the order of opening

    // ---- Waiting, for routines of others ----
    // Opens a popup and ends when it has been closed; without `waitForClosed` as soon as that is asked for.
    template <class T>
    Routine OpenAndWaitForPopupCo(Callback<void(T&)> onOpenCallback = {}, bool waitForClosed = true) {
        PopupView& popup = OpenPopup<T>(std::move(onOpenCallback));
        co_await WaitForPopupCo(popup, waitForClosed);
    }
    Routine WaitForNoPopupsOpenCo();
    // Run when a popup has closed and left none behind.
    void QueueRoutineAfterAllClosed(Routine routine);

    // ---- News, in this order ----
    Multicast<PopupView&> OnBeforeOpenPopup, OnOpenPopup, OnOpenPopupFinished;
    Multicast<PopupView&> OnBeforeClosePopup, OnClosePopup, OnClosePopupFinished;

    void OnCreated() override;
    void OnFrame() override { GuardWhatIsHidden(); }

private:
    void GuardWhatIsHidden();
    PopupView* Find(const ComponentType& type, bool allowNull) const;
    Routine OpenPopupFinalizeCo(PopupView& popupView);
    Routine ClosePopupFinalizeCo(PopupView& popupView, bool instant);
    Routine WaitForPopupCo(PopupView& popupView, bool waitForClosed);

    bool initialized_ = false;
    std::map<const ComponentType*, PopupView*> popupViewsByType_;
    std::vector<PopupView*> openPopupViews_;
    std::multiset<const PopupView*> closingPopupViews_; // twice when closed, opened and closed in one breath
    std::deque<PopupView*> queuedPopupViews_;
    std::deque<Routine> routinesAfterAllClosed_;
    Ref<RoutineQueueComponent> routineQueueComponent_;
};

// Stands on the object above a scene's popups and registers them as soon as the manager is ready.
class PopupsContainer : public Component {
public:
    void OnStarted() override;

private:
    Routine RegisterCo();
};

} // namespace Ostrevan::Shared::Views
