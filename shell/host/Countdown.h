// 3, 2, 1 over a game that is about to begin. Part of the host's interface (shell/templates/Countdown.yaml).
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/Routine.h"

class Graphic;
class SoundSource;

namespace Ostrevan::Brisolas::Game {

class Countdown : public Component {
public:
    float _tickDuration = 0.7f; // seconds of scaled time from one number to the next
    Ref<Graphic> _background;
    // They keep touches from the game: the half one where the seats have controls of their own.
    Ref<Object> _raycastBlockerFull, _raycastBlockerHalf;
    // They come and go by their transitions.
    Ref<Object> _numberOne, _numberTwo, _numberThree, _playText;
    Ref<SoundSource> _playAudio, _tickAudio;

    // While one runs, another is not begun, and its callback never comes.
    void Play(Callback<void()> onCompleted);
    bool IsPlaying() const { return playing_.IsRunning(); }
    // The callback never comes then.
    void Stop();
    // In degrees.
    void SetGameRotation(float rotationZ);
    // Touches reach the game from now on. The next countdown keeps them off again.
    void MakeCountdownClickThrough();
    // What a countdown does before its first number, and what it leaves behind.
    void Initialize();
    void HideAllObjects();

private:
    Routine PlayRoutine(Callback<void()> onCompleted);

    RoutineHandle playing_;
};

} // namespace Ostrevan::Brisolas::Game
