/*
 * Shows and flips the user's choice on targeted adverts. OnCreated reads colours and positions
 * from both looks, and AnimateTo then moves the visible child between them. The choice itself
 * lives in User, which is read again on each enabling and after each press.
 */
#include "shell/settings/TargetedAdsButton.h"

#include "framework/tween/RastelTween.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/Graphic.h"
#include "shared/models/User.h"

namespace Ostrevan::Brisolas::Popups::Settings {

using Shared::Models::User;

DESCRIBE(Ostrevan::Brisolas::Popups::Settings::TargetedAdsButton, Component) { OPERATIONS(Pressed); }

void TargetedAdsButton::OnCreated() {
    onChild = object.Find("On");
    offChild = object.Find("Off");
    onCheckIconChild = onChild->Find("CheckIcon");
    onCheckIconImage = onCheckIconChild->Get<Graphic>();
    onBackgroundImage = onChild->Find("Background")->Get<Graphic>();
    const Object* const looks[] = {offChild.Get(), onChild.Get()};
    // Index 0 is off and 1 is on, so AnimateTo can use its bool as the index: true picks the look
    // of "On".
    for (int i = 0; i < 2; ++i) {
        const Object& icon = *looks[i]->Find("CheckIcon");
        // Has to be read before the first AnimateTo, which changes the colours and position of
        // this same "On" child.
        backgroundColors[i] = looks[i]->Find("Background")->Get<Graphic>()->color;
        checkIconColors[i] = icon.Get<Graphic>()->color;
        localPositions[i] = icon.LocalPosition();
    }
    onChild->SetActive(true);
    offChild->SetActive(false);
}

void TargetedAdsButton::OnEnabled() { AnimateTo(User::instance->targetedAds(), 0); }

void TargetedAdsButton::Pressed() {
    User::instance->SetTargetedAds(!User::instance->targetedAds());
    User::instance->Save();
    AnimateTo(User::instance->targetedAds(), 0.2f);
}

void TargetedAdsButton::AnimateTo(bool isOn, float duration) {
    RastelTween::Cancella(onCheckIconChild);
    RastelTween::Cancella(onBackgroundImage->object);
    RastelTween::Colore(*onBackgroundImage, backgroundColors[isOn], duration);
    RastelTween::Colore(*onCheckIconImage, checkIconColors[isOn], duration);
    RastelTween::Muovi(onCheckIconChild, localPositions[isOn], duration)
        ->SetLocalCoordinate()
        ->SetCurvaAnimazione(CurvaAnimazione::Smooth());
}

} // namespace Ostrevan::Brisolas::Popups::Settings
