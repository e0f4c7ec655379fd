/*
 * Runs the countdown as one routine: Play resets the display, the routine shows the signs tick by
 * tick, and the callback comes last. Touches are held back by the background and one of two
 * blockers until the play text appears. Each sign decides, when it is enabled, whether it shows
 * one disc or a pair, so the rotation has to be set before Play.
 */
#include "shell/host/Countdown.h"

#include "frames/GameView.h"
#include "frames/seats/GameNavigation.h"
#include "framework/hub/Colors.h"
#include "framework/transition/Transizione.h"
#include "runtime/object/Describe.h"
#include "runtime/sound/SoundSource.h"
#include "runtime/ui/Graphic.h"

namespace Ostrevan::Brisolas::Game {

// One disc for each side of the table. Nobody sits opposite who plays alone, or a game that lies sideways.
class CountdownSign : public Component {
public:
    Ref<Object> single;
    std::vector<Ref<Object>> pair;

    void OnEnabled() override {
        // An upright sign has an Up().x near 0, one turned by 90 degrees near 1 or -1; 0.5 lies at
        // a turn of 30 degrees.
        const bool isSideways = std::abs(object.Up().x) > 0.5f;
        const bool isOneSide = isSideways || Shared::NPlayers::GameView::instance->playingAgainstBot();
        single->SetActive(isOneSide);
        for (const Ref<Object>& disc : pair) disc->SetActive(!isOneSide);
    }
};
DESCRIBE(CountdownSign, Component) {
    FIELDS(single);
    NOT_EMPTY(pair);
}

DESCRIBE(Countdown, Component) {
    FIELDS(_tickDuration, _background, _raycastBlockerFull, _raycastBlockerHalf, _numberOne, _numberTwo,
           _numberThree, _playText, _playAudio, _tickAudio);
}

void Countdown::Play(Callback<void()> onCompleted) {
    if (IsPlaying()) return;
    Initialize();
    playing_ = Run(PlayRoutine(std::move(onCompleted)));
}

// Also ends the fade that may still run after the callback, by hiding everything at once.
void Countdown::Stop() {
    StopRoutines();
    HideAllObjects();
}

void Countdown::SetGameRotation(float rotationZ) { object.SetLocalEuler({0, 0, rotationZ}); }

void Countdown::MakeCountdownClickThrough() {
    _background->touchable = false;
    _raycastBlockerFull->SetActive(false);
    _raycastBlockerHalf->SetActive(false);
}

void Countdown::Initialize() {
    HideAllObjects(); // the last one may still be fading
    _background->object.SetActive(true);
    _background->touchable = true;
    RastelFramework::SetAlpha(*_background, 0.5f);
    const Ref<GameNavigation> navigation = *GameNavigation::instance;
    // Without a navigation there are no controls to keep free, so the full blocker is used.
    const bool hasControls = navigation && navigation->ButtonsOrJoysticksAreActive();
    _raycastBlockerFull->SetActive(!hasControls);
    _raycastBlockerHalf->SetActive(hasControls);
}

void Countdown::HideAllObjects() {
    _background->object.SetActive(false);
    for (const Ref<Object>& sign : {_numberThree, _numberTwo, _numberOne, _playText}) sign->SetActive(false);
}

// One tick passes before the first number and one after each: with 0.7 seconds the 3 comes at 0.7,
// the 2 at 1.4, the 1 at 2.1, and the play text with the callback at 2.8.
Routine Countdown::PlayRoutine(Callback<void()> onCompleted) {
    co_await Seconds(_tickDuration);
    for (int number = 3; number > 0; --number) {
        TransizioneExtensionMethod::Appari(number == 3   ? _numberThree
                                           : number == 2 ? _numberTwo
                                                         : _numberOne);
        _tickAudio->Play();
        co_await Seconds(_tickDuration);
    }
    TransizioneExtensionMethod::Appari(_playText);
    _playAudio->Play();
    MakeCountdownClickThrough(); // nobody waits for it to fade
    TransizioneExtensionMethod::Scompari(_background->object, true);
    playing_ = {}; // the game may begin the next one
    onCompleted();
}

} // namespace Ostrevan::Brisolas::Game
