// A child with a bow: it sees its arrow late, looks at two targets and takes the one with more in line, then
// pulls a few degrees off. It doesn't lead what moves, nor notice that somebody else was quicker.
#include "games/party_two/archery/ControllerArchery.h"

namespace Ostrevan::Brisolas::Archery {

class ArcheryHand : public Hand {
    void Play() override {
        if (!game_) game_ = TheWorld().Find<ControllerArchery>();
        if (!game_) return;
        const auto own =
            std::ranges::find_if(game_->bowsPlaying, [&](auto& bow) { return bow->Seat() == player; });
        if (own == game_->bowsPlaying.end()) return;
        const ArcoArchery& bow = **own;
        const bool isReady = game_->canTap && bow.frecciaIncoccata && !bow.isDitoDown;
        if (!isReady_.See(isReady) || !isReady || IsPressing()) return;

        const Vec2 here = bow.arco->Position().xy();
        ways_.clear();
        for (const Ref<BersaglioArchery>& target : game_->schemaAttivo->listaBersagli)
            if (target->object.IsActive() && target->myCollider->IsEnabled())
                ways_.push_back(target->object.Position().xy() - here);
        if (ways_.empty()) return;
        const Vec2 one = AnyWay(), other = AnyWay();
        const Vec2 aim = AimAlong(InLine(one) >= InLine(other) ? one : other, 4).Normalized();
        const Vec2 finger = bow.centro->Position().xy() - aim * 1.3f;
        Drag(ScreenPoint(*bow.arco), Camera::Main()->WorldToScreen(finger).xy(), random.Float(0.35f, 0.9f));
    }

    Vec2 AnyWay() { return ways_[std::size_t(random.Int(0, int(ways_.size())))]; }
    long InLine(Vec2 way) const {
        return std::ranges::count_if(ways_,
                                     [&](Vec2 other) { return std::abs(SignedAngle(way, other)) < 4; });
    }

    Ref<ControllerArchery> game_;
    Reaction<bool> isReady_;
    std::vector<Vec2> ways_; // from the bow to each whole target
};
static const Hands::Of<ArcheryHand> archeryHand("Archery");

} // namespace Ostrevan::Brisolas::Archery
