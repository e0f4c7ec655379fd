// A fish takes the colour of the hook that it follows, and leaps from the net into the angler's bucket.
#include "games/party_two/fishing/AnglerLook.h"
#include "games/party_two/fishing/Pesce.h"

namespace Ostrevan::Brisolas::Fishing {

class FishLook : public Component {
public:
    Ref<Pesce> fish;
    Ref<Object> figure;
    std::vector<Ref<SpriteRenderer>> skin;
    Ref<Particles> splash;
    Color freeColor;
    SoundRef biteSound;

    void Leap();
    void Land() { angler_->Land(); }

    void OnEnabled() override;
    void OnLateFrame() override;

private:
    static constexpr int ABOVE_THE_PIER = 40;
    void Tint(Color color, float part);
    Routine Fly();

    Ref<AnglerLook> angler_; // whose fish it is
    double nextBiteAt_ = 0;
};

DESCRIBE(FishLook, Component) {
    FIELDS(fish, figure, splash, freeColor, biteSound);
    NOT_EMPTY(skin);
    OPERATIONS(Leap, Land);
}

void FishLook::OnEnabled() {
    angler_ = nullptr;
    // A little to one side, so that those behind one hook can be counted.
    figure->SetLocalPosition({TheWorld().random.Float(-0.3f, 0.3f), 0});
    figure->SetLocalEuler({});
    figure->SetLocalScale(1);
    figure->Get<SortingGroup>()->order = 0;
    Tint(freeColor, 1);
}

void FishLook::Tint(Color color, float part) {
    for (const Ref<SpriteRenderer>& sprite : skin) sprite->color = Lerp(sprite->color, color, part);
}

void FishLook::OnLateFrame() {
    const Clock& clock = TheWorld().clock;
    Tint(angler_ ? PlayerMethods::GetColor(angler_->rod->player) : freeColor, Smoothing(18, clock.delta));
    if (fish->isPescato) return;

    const Ref<CannaDaPesca>& rod = fish->selectedFishingRod;
    const auto now = rod ? rod->object.Get<AnglerLook>() : nullptr;
    const Ref<AnglerLook> before = std::exchange(angler_, now);
    // Between two hooks a fish may change its mind in every frame.
    if (!now || now == before.Get() || clock.now < nextBiteAt_) return;
    nextBiteAt_ = clock.now + 0.4;
    RastelTween::Punch(figure, 1.3f, 1, 0.2f);
    const float followers = float(std::min<std::size_t>(rod->baitedFishList.size(), 5));
    AudioManagerExtensionMethod::Play(biteSound, {.pitch = 0.88f + 0.12f * followers});
    if (before && PlayerMethods::Normalize(before->rod->player) != PlayerMethods::Normalize(rod->player))
        before->Robbed();
}

void FishLook::Leap() {
    // A team's point is booked on its first seat, but the fish goes to the partner who brought it in.
    const Player side = PlayerMethods::Normalize(fish->catcher->player);
    if (!angler_ || PlayerMethods::Normalize(angler_->rod->player) != side)
        angler_ = fish->catcher->object.Get<AnglerLook>();
    angler_->Net();
    splash->Play();
    figure->Get<SortingGroup>()->order = ABOVE_THE_PIER;
    Run(Fly());
}

Routine FishLook::Fly() {
    co_await Seconds(0.2f);
    const Vec3 from = figure->Position();
    co_await OverTime(0.98f, [&](float part) {
        const float height = std::sin(part * PI);
        figure->SetPosition(Lerp(from, angler_->bucket->Position(), part) +
                            angler_->object.Up() * (0.7f * height));
        figure->SetLocalEuler({0, 0, 540 * part});
        figure->SetLocalScale(1 + 0.7f * height - 0.6f * part * part);
    });
}

} // namespace Ostrevan::Brisolas::Fishing
