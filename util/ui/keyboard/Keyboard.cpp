/*
 * Letters a keyboard for a language, passes on what its keys report, and hints at letters that a
 * word lacks. SetupKeys moves one key between rows if needed and then letters the keys by their
 * position in the list, so the order of that list decides the layout. Each key hears presses and
 * taps from its button, and raw clicks for taps while disabled. Hints wait for their delay and
 * then check that the language is still the same.
 */
#include "util/ui/keyboard/Keyboard.h"

#include "framework/button/RButton.h"
#include "framework/sound/AudioManager.h"
#include "runtime/ui/Label.h"
#include "util/checks/PrefixedLog.h"
#include "util/collections/ListExtensions.h"
#include "util/scene/SceneExtensions.h"
#include "util/text/StringExtensions.h"

namespace Ostrevan::HalvexShared {

// ---- Keys ----

DESCRIBE(KeyBase, Component) {
    type.Needs<RButton>();
    FIELDS(keyHitSound, keyHitPitchRandomVariation, keyHitPitch);
    OPERATIONS(OnButtonClick);
}

void KeyBase::OnCreated() {
    RButton::Callback& events = object.Get<RButton>()->callback;
    events.onPress.AddRuntimeListener({this, &KeyBase::OnButtonPress});
    events.onRelease.AddRuntimeListener({this, &KeyBase::OnButtonRelease});
    events.onTap.AddRuntimeListener({this, &KeyBase::OnButtonTap});
}

void KeyBase::SetKey(char32_t k, std::string text) {
    KeyCode = k;
    Text = std::move(text);
    const auto label = object.GetInChildren<Label>(Include::Inactive);
    if (Enforce::NotNullAlive(label, "Can't find text component for key")) label->text = Text;
}

void KeyBase::SetInteractable(bool interactable) {
    isClickable_ = interactable;
    SetRBInteractable(interactable);
    SetRaycastingEnabled(interactable);
}

void KeyBase::SetRBInteractable(bool interactable) {
    rbIsInteractable = interactable;
    object.Get<RButton>()->SetInteractable(interactable);
}

void KeyBase::SetRaycastingEnabled(bool b) {
    if (auto group = object.Get<CanvasGroup>()) group->touchable = b;
}

void KeyBase::AdjustMovedForwards(bool moveForwards) {
    // Only a change shifts the sorting order, so two presses in a row add 1 once and a single
    // release takes it back.
    if (std::exchange(tempMovedForwards, moveForwards) != moveForwards)
        Utils::AdjustSortingOrder(*this, moveForwards ? 1 : -1);
}

void KeyBase::OnButtonPress() {
    Pressed.Invoke(*this);
    if (keyHitSound && AudioManager::IsCreato())
        AudioManager::Instance()->Play(keyHitSound, keyHitPitch, keyHitPitchRandomVariation);
    KeyCode == backspace ? Haptic::MediumFeedback() : Haptic::LightFeedback();
    AdjustMovedForwards(true);
}

void KeyBase::OnButtonClick() {
    if (!rbIsInteractable) TappedWhenDisabled.Invoke(*this);
}

// The tap that makes a game disable the key is no tap on a disabled key.
void KeyBase::OnPointerClick(PointerEvent&) {
    // OnButtonClick also checks the present state, so a key that was enabled between press and
    // click reports nothing.
    if (isClickable_ && wasDisabledAtPress_) OnButtonClick();
}

// ---- The keyboard ----

DESCRIBE(Keyboard, Component) {
    FIELDS(keys, hasBackspace, initialHintDelay, hintStaggering);
    MAY_BE_NONE(hintEffect);
    OPERATIONS(SetRaycastingEnabled, SetInteractable);
}

// Index i in the text letters key i. Index 19 is Z, Y or M, and that is the key ArrangeRows moves.
static constexpr std::string_view QWERTY = "QWERTYUIOPASDFGHJKLZXCVBNM",
                                  QWERTZ = "QWERTZUIOPASDFGHJKLYXCVBNM",
                                  AZERTY = "AZERTYUIOPQSDFGHJKLMWXCVBN";
static constexpr char32_t TO_LOWER_CASE = 'a' - 'A';

void Keyboard::SetupKeys(Language lang, bool useLanguageNativeKeyboard, const KeyCallback& OnKeyTapped,
                         const KeyCallback& OnKeyPressed, const KeyCallback& OnDisabledKeyTapped) {
    if (keys.empty())
        for (KeyBase* key : object.AllInChildren<KeyBase>(Include::Inactive)) keys.push_back(key);
    const Language native = useLanguageNativeKeyboard ? lang : Language::English;
    const std::string_view letters = native == Language::French   ? AZERTY
                                     : native == Language::German ? QWERTZ
                                                                  : QWERTY;
    ArrangeRows(letters == AZERTY);
    // Of 27 keys the last is taken off. That leaves 26, so a later call removes no more.
    if (!hasBackspace && keys.size() > letters.size()) ListExtensions::RemoveLast(keys)->object.Destroy();

    for (std::size_t i = 0; i < keys.size(); ++i) {
        KeyBase& key = *keys[i];
        key.SetInteractable(true);
        if (i < letters.size())
            key.SetKey(letters[i] + TO_LOWER_CASE, {letters[i]});
        else if (hasBackspace)
            key.SetKey(KeyBase::backspace, "");
        else
            continue;
        if (OnKeyPressed) key.Pressed.Add(OnKeyPressed);
        if (OnKeyTapped) key.Tapped.Add(OnKeyTapped);
        if (OnDisabledKeyTapped) key.TappedWhenDisabled.Add(OnDisabledKeyTapped);
    }
    // Hints that are still waiting compare this with the language they were queued under.
    previousLanguage = lang;
}

// The twentieth key ends the middle row of AZERTY, and begins the bottom row of the others.
void Keyboard::ArrangeRows(bool isAzerty) {
    // The flag starts out false, so the keys must first stand in rows of 10, 9 and 7. Index 20 is
    // read below, hence the need for more than 20 keys.
    if (isAzerty == isAzerty_ || !Enforce::GreaterThan(keys.size(), 20)) return;
    isAzerty_ = isAzerty;
    Object& moved = keys[19]->object;
    // Index 18 lies in the middle row and index 20 in the bottom row under either layout, so each
    // can name the row to join. The key keeps its place in the list.
    moved.SetParent(keys[isAzerty ? 18 : 20]->object.Parent(), Keep::LocalPose);
    if (!isAzerty) moved.SetSiblingIndex(0);
}

void Keyboard::Reset(Language lang, bool useLanguageNativeKeyboard) {
    for (const Ref<KeyBase>& key : keys) key->ResetState();
    // No callbacks are passed, so those added earlier stay and are not doubled.
    SetupKeys(lang, useLanguageNativeKeyboard);
}

void Keyboard::SetRaycastingEnabled(bool b) {
    for (const Ref<KeyBase>& key : keys) key->SetRaycastingEnabled(b);
}

void Keyboard::SetInteractable(bool interactable) {
    for (const Ref<KeyBase>& key : keys) key->SetInteractable(interactable);
}

Ref<KeyBase> Keyboard::GetKey(char32_t c) const {
    // For q or Q the sum is the code of q. Backspace has code 8, which is below the sum for any
    // character, so it is never found.
    for (const Ref<KeyBase>& key : keys)
        if (key->KeyCode == StringExtensions::ToUpperSafe(c) + TO_LOWER_CASE) return key;
    return nullptr;
}

float Keyboard::GiveHints(std::string_view word, int nHints, const KeyCallback& showIncorrectHint,
                          Ref<Object> parentObject) {
    const std::string letters = StringExtensions::ToLowerSafe(word);
    std::vector<Ref<KeyBase>> absent;
    for (std::size_t i = 0; i + 1 < keys.size(); ++i)
        if (letters.find(StringExtensions::ToLowerSafe(keys[i]->Text)) == letters.npos)
            absent.push_back(keys[i]);

    float delay = initialHintDelay;
    // With the default delays, three hints come after 0.3, 0.8 and 1.3 seconds and the result is
    // 1.8. A chosen key leaves the list, so none is hinted twice. If no hint is given, the result
    // is 0.3.
    for (int given = 0; given < nHints && !absent.empty(); ++given, delay += hintStaggering) {
        const Ref<KeyBase> key =
            ListExtensions::RemoveAt(absent, TheWorld().random.Int(0, int(absent.size())));
        // The arguments are captured by value, because the lambda runs after this call has
        // returned. The language is the one at queueing time, while previousLanguage may have
        // changed by then.
        ComponentExtensions::DoAfterDelay(*this, delay, [=, this, language = previousLanguage] {
            ShowHint(*key, language, showIncorrectHint, parentObject);
        });
    }
    return delay;
}

void Keyboard::ShowHint(KeyBase& key, Language language, const KeyCallback& showIncorrectHint,
                        Ref<Object> parentObject) {
    const PrefixedLog log("GiveHints");
    if (language != previousLanguage)
        return log.Warning(
            "Language changed since queued this hint showing, so not showing hint, as presumably "
            "the user very quickly changed language back+forth - newLang:" +
            PlainText(previousLanguage) + ", oldLang:" + PlainText(language));
    // The caller hears of the hint even where no effect is set.
    showIncorrectHint(key);
    if (!hintEffect) return log.Warning("No hintEffect set, so no hint effect shown!");
    Object& effect = hintEffect->Copy(parentObject.Get(), key.object.Position());
    effect.SetActive(true);
    effect.Destroy(10);
}

} // namespace Ostrevan::HalvexShared
