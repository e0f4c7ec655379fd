// Turns the steps of a slide into changes on a timeline and into cues.
#pragma once

#include "frames/tutorial/Cues.h"
#include "frames/tutorial/SlideStep.h"
#include "frames/tutorial/Stage.h"
#include "frames/tutorial/Timeline.h"

namespace Ostrevan::Brisolas::Tutorials {

class Choreographer {
public:
    Choreographer(Stage& stage, Timeline& timeline, Cues& cues)
        : stage_(stage),
          timeline_(timeline),
          cues_(cues) {}

    // From a moment on; gives the moment at which the last of them has ended.
    float Add(const std::vector<SlideStep>& steps, float start);

private:
    class Path;

    std::vector<Object*> Find(const Actor& actor) const;
    std::vector<Object*> Find(const Actors& actors) const;
    // Points without a depth of their own get this one.
    std::vector<Vec3> Find(const Places& places, float depth = 0) const;

    float SecondsOf(const SlideStep& step) const;
    // Gives how long it all takes.
    float Play(const SlideStep& step);
    float Drag(const SlideStep& step);
    void Tap(const SlideStep& step, Cues::On on, const std::vector<Vec3>& points);
    void Steer(const SlideStep& step);
    void Move(const SlideStep& step, Object& object, const Path& path);
    void Turn(const SlideStep& step, Object& object);
    void Scale(Object& object, std::function<float(float)> factor);
    void Switch(Object& object, bool active, float when);
    void Appear(Object& object);
    void Jump(Object& object, const Places& places);
    void Put(const SlideStep& step, Object& model);
    void Change(const SlideStep& step, Object& object, float seconds);
    void Burst(Object& object);

    Stage& stage_;
    Timeline& timeline_;
    Cues& cues_;
    std::map<std::string, std::vector<Object*>, std::less<>> copies_;
    float start_ = 0, seconds_ = 0; // of the step at hand
    float lead_ = 0;                // seconds of the motion that it goes with
    Curve ease_;
};

} // namespace Ostrevan::Brisolas::Tutorials
