// A hippo's face and belly: it watches the nearest melon, beams when it has had one, and winces at prickles.
// The more points it has the fatter it is, and at every tenth it burps.
#include "games/common/Face.h"
#include "games/party_two/hungry_hippos/ControllerHungryHippos.h"

namespace Ostrevan::Brisolas::HungryHippos {

class HippoLook : public Component {
public:
    Giocatore hippoColor = Giocatore::RED;
    Ref<Face> face;
    Ref<Object> figure;
    Ref<Object> wince; // in place of the face
    Ref<Object> belly;
    Ref<Object> ajar;              // the mouth on the way back, when it still swallows what rolls in
    Vec2 hungry{1, 1}, full{1, 1}; // the belly's scale without a point, and with all
    Ref<Particles> wind;
    SoundRef burpSound;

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

        ajar->SetActive(!game_->_canReach[int(hippoColor) - 1]);
        const float share = float(game_->GetPunteggioGiocatore(hippoColor)) / float(game_->maxScore);
        fullness_ = Lerp(fullness_, Clamp01(share), Smoothing(8, TheWorld().clock.delta));
        const Vec2 girth = Lerp(hungry, full, fullness_);
        belly->SetLocalScale({girth.x, girth.y, 1});
    }

private:
    void Taste(Mouthful mouthful) {
        if (mouthful.hippoColor != hippoColor) return;
        wasMelon_ = mouthful.scores;
        aftertaste_ = wasMelon_ ? 0.4f : 0.7f;
        RastelTween::Punch(figure, size_ * (wasMelon_ ? 1.15f : 0.85f), size_, 0.3f);
        const long long points = game_->GetPunteggioGiocatore(hippoColor);
        if (wasMelon_ && points % 10 == 0 && points < game_->maxScore) Run(Burp());
    }

    // After the meal, and never during a bite, which has the mouth to itself.
    Routine Burp() {
        const int hippo = int(hippoColor) - 1;
        const bool& isAtRest = game_->_canReach[hippo];
        co_await Seconds(0.6f);
        co_await Until([&] { return isAtRest; });
        game_->OpenMouth(hippo, true);
        wasMelon_ = true;
        aftertaste_ = 0.45f;
        wind->Play();
        AudioManagerExtensionMethod::Play(burpSound);
        RastelTween::Punch(figure, size_ * 1.1f, size_, 0.45f);
        co_await Seconds(aftertaste_);
        if (isAtRest) game_->OpenMouth(hippo, false);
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
    float fullness_ = 0;   // from 0 to 1
    float aftertaste_ = 0; // seconds left
    bool wasMelon_ = false;
};

DESCRIBE(HippoLook, Component) {
    FIELDS(face, figure, wince, belly, ajar, wind, hippoColor, hungry, full, burpSound);
}

} // namespace Ostrevan::Brisolas::HungryHippos
