// A letter keyboard for word games. LetterKeyboard.yaml is one ready to use.
//
//   keyboard->Init(Language::French, true, [this](KeyBase& key) { Type(key.Text); });
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/Event.h"
#include "runtime/sound/SoundClip.h"
#include "runtime/ui/PointerHandler.h"
#include "util/text/Language.h"

namespace Ostrevan::HalvexShared {

// Stands beside an RButton. It hears clicks by itself too, as a disabled button tells of none.
class KeyBase : public Component, public PointerHandler {
public:
    static constexpr char32_t backspace = 8;

    Event<KeyBase&> Pressed, Tapped, TappedWhenDisabled;
    char32_t KeyCode = 0; // the lower-case letter, or `backspace`
    std::string Text;     // upper case; empty for backspace
    SoundRef keyHitSound;
    float keyHitPitchRandomVariation = 0, keyHitPitch = 1;

    void SetKey(char32_t k, std::string text);
    // Off, it tells of nothing at all ...
    void SetInteractable(bool interactable);
    // ... or only TappedWhenDisabled.
    void SetRBInteractable(bool interactable);
    // By its own CanvasGroup, if it has one.
    void SetRaycastingEnabled(bool b);
    void AdjustMovedForwards(bool moveForwards);
    virtual void ResetState() {}
    const std::string& ToString() const { return Text; }
    const std::string& AsString() const { return Text; }

    void OnButtonPress();
    void OnButtonRelease() { AdjustMovedForwards(false); }
    void OnButtonTap() { Tapped.Invoke(*this); }
    void OnButtonClick();

    void OnCreated() override;
    void OnPointerDown(PointerEvent&) override { wasDisabledAtPress_ = !rbIsInteractable; }
    void OnPointerClick(PointerEvent&) override;

private:
    bool rbIsInteractable = true, tempMovedForwards = false;
    bool isClickable_ = true, wasDisabledAtPress_ = false;
};

class Keyboard : public Component {
public:
    using KeyCallback = Callback<void(KeyBase&)>;

    // Rows of 10, 9 and 7 letters, then backspace. Where the content names none, all that are below it.
    std::vector<Ref<KeyBase>> keys;
    bool hasBackspace = true;
    Ref<Object> hintEffect; // the model of what shows on a hinted key
    float initialHintDelay = 0.3f, hintStaggering = 0.5f;

    const std::vector<Ref<KeyBase>>& Keys() const { return keys; }
    // The callbacks join those of earlier calls.
    void Init(Language lang, bool useLanguageNativeKeyboard, const KeyCallback& OnKeyTapped = {},
              const KeyCallback& OnKeyPressed = {}, const KeyCallback& OnDisabledKeyTapped = {}) {
        SetupKeys(lang, useLanguageNativeKeyboard, OnKeyTapped, OnKeyPressed, OnDisabledKeyTapped);
    }
    void SetupKeys(Language lang, bool useLanguageNativeKeyboard, const KeyCallback& OnKeyTapped = {},
                   const KeyCallback& OnKeyPressed = {}, const KeyCallback& OnDisabledKeyTapped = {});
    void Reset(Language lang, bool useLanguageNativeKeyboard);
    void SetRaycastingEnabled(bool b);
    void SetInteractable(bool interactable);
    // In either case; none if there is no such letter.
    Ref<KeyBase> GetKey(char32_t c) const;

    // Shows letters that the word lacks, one after another, as far as there are any. Gives the seconds until
    // one step after the last.
    float GiveHints(std::string_view word, int nHints, const KeyCallback& showIncorrectHint,
                    Ref<Object> parentObject);

private:
    void ArrangeRows(bool isAzerty);
    void ShowHint(KeyBase& key, Language language, const KeyCallback& showIncorrectHint,
                  Ref<Object> parentObject);

    Language previousLanguage = Language::English;
    bool isAzerty_ = false;
};

} // namespace Ostrevan::HalvexShared
