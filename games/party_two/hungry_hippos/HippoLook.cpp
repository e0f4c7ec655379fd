// A hippo's face: it watches the nearest melon, beams when it has had one, and winces at prickles.
#include "games/common/Face.h"
#include "games/party_two/hungry_hippos/ControllerHungryHippos.h"

namespace Ostrevan::Brisolas::HungryHippos {

class HippoLook : public Component {
public:
    Giocatore hippoColor = Giocatore::RED;
    Ref<Face> face;
    Ref<Object> figure;
    Ref<Object> wince; // in place of the face

    void OnStarted() override {
        game_ = object.GetInParents<ControllerHungryHippos>();
        size_ = figure->LocalScale().x;
        game_->onMouthful.Add({this, &HippoLook::Taste});
    }

    void OnFrame() override {
        aftertaste_ -= TheWorld().clock.delta;
        const bool winces = aftertaste_ > 0 && !wasMelon_;
        wince->SetActive(winces);
        face->object.SetActive(!winces);
        face->mood = aftertaste_ > 0 ? Face::Mood::Cheer : Face::Mood::Calm;
        face->target = NearestMelon();
    }

private:
    void Taste(Mouthful mouthful) {
        if (mouthful.hippoColor != hippoColor) return;
        wasMelon_ = mouthful.scores;
        aftertaste_ = wasMelon_ ? 0.4f : 0.7f;
        RastelTween::Punch(figure, size_ * (wasMelon_ ? 1.15f : 0.85f), size_, 0.3f);
    }

    Ref<Object> NearestMelon() const {
        Ref<Object> nearest;
        const auto distance = [this](const Ref<Object>& to) {
            return Distance(to->Position(), object.Position());
        };
        for (const Ref<Object>& ball : game_->_balls)
            if (ball->tag == "Blu" && (!nearest || distance(ball) < distance(nearest))) nearest = ball;
        return nearest;
    }

    Ref<ControllerHungryHippos> game_;
    float size_ = 1;
    float aftertaste_ = 0; // seconds left
    bool wasMelon_ = false;
};

DESCRIBE(HippoLook, Component) {
    FIELDS(hippoColor);
    REQUIRED(face, figure, wince);
}

} // namespace Ostrevan::Brisolas::HungryHippos
