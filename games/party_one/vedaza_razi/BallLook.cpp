// What a ball shows of its flight; nothing here decides anything.
#include "games/common/Face.h"
#include "games/common/FloatingTexts.h"
#include "games/common/Jelly.h"
#include "games/party_one/vedaza_razi/ControllerVedazaRazi.h"

namespace Ostrevan::Brisolas::VedazaRazi {

// Reads BallController and the hoops but only changes what is drawn. OnStarted asks the ball for
// its player, so BallController::Init has to have run by then: until it does, every ball answers
// RED. Flaps and points arrive through the ball's events, while everything else is looked up anew
// in each frame.
class BallLook : public Component {
public:
    Ref<Face> face;
    Ref<Jelly> jelly;
    Ref<SpriteRenderer> crest;
    std::map<Player, PictureRef> crests; // of RED to YELLOW
    Ref<Object> partnersRim;
    Ref<Object> follower; // goes with the ball, outside its sorting group
    Ref<ShapeRenderer> outline;
    Ref<FloatingTexts> texts;

    void OnStarted() override {
        game_ = object.GetInParents<ControllerVedazaRazi>();
        ball_ = object.Get<BallController>();
        const Player seat = ball_->Player();
        // There are entries for RED to YELLOW only, so a partner's seat is normalized first; at()
        // throws for a seat that has none.
        crest->picture = crests.at(PlayerMethods::Normalize(seat));
        outline->color = crest->color = ball_->_trail->color = ball_->_sprite->color;
        // Hung below the game, it no longer moves with the ball, so OnLateFrame has to place it in
        // each frame.
        follower->SetParent(&game_->object);
        follower->SetLocalScale(1);
        partnersRim->SetActive(PlayerMethods::IsSecond(seat));
        face->SetTime(0.7f * float(seat));
        ball_->onFlapped.Add([this] { jelly->Hit(ball_->Body().velocity, 0.2f); });
        ball_->onScored.Add({this, &BallLook::Celebrate});
    }

    void OnFrame() override {
        const Hoop* const next = game_->HoopsManager().FirstBeyond(object.Position().x);
        face->target = next ? &next->object : nullptr;
        ShowOutline();
        moodLeft_ -= TheWorld().clock.delta;
        // Checked in each frame once the game is won, so it overrides whatever mood Feel set for
        // half a second.
        if (game_->gameWon()) {
            const bool hasWon = game_->GetPlayerScore(ball_->Player()) >= game_->scoreToWin;
            face->mood = hasWon ? Face::Mood::Cheer : Face::Mood::Pout;
        } else if (moodLeft_ <= 0) {
            face->mood = Face::Mood::Calm;
        }
    }

    void OnLateFrame() override {
        ball_->_sprite->object.SetRotation(object.Rotation()); // a jelly keeps all that is below it upright
        if (follower) follower->SetPosition(object.Position());
        ball_->_trail->SetEnabled(ball_->Body().IsEnabled()); // of a ball that waits it is a disc
    }

    void OnCollisionBegan(const Contact& contact) override {
        // Only the speed along the normal counts: 4 straight into a rim gives 0.5 and a hit of
        // -0.175, 8 or more gives the full -0.35, and a mere graze next to nothing.
        const float force = Clamp01(std::abs(Dot(contact.velocity, contact.normal)) / 8);
        jelly->Hit(contact.normal, -0.35f * force);
        if (const Hoop* hoop = contact.other.object.GetInParents<Hoop>()) {
            Swell(*hoop, 0.92f);
            // A ball that scrapes the rim just after its point goes on cheering.
            if (face->mood != Face::Mood::Cheer) Feel(Face::Mood::Strain);
            VFXManager::Instance()->EsplosioneFrontView(TipoImpatto::RadialePiccolo, contact.point, Color(),
                                                        0.6f, -7);
        }
    }

private:
    // Comes a little late and stays a little longer: balls that brush past each other don't make it flicker.
    void ShowOutline() {
        // Fills up in 0.07 s while covered and empties in 0.12 s when free: at 0.02 s a frame the
        // outline comes with the fourth covered frame. Clamping lands exactly on 0 and 1, so the
        // comparisons below hold, and in between the outline stays as it was.
        covered_ = Clamp01(covered_ + TheWorld().clock.delta / (IsCovered() ? 0.07f : -0.12f));
        if (covered_ == 0 || covered_ == 1) outline->object.SetActive(covered_ == 1);
    }

    bool IsCovered() const {
        constexpr float halfCovered = 0.42f; // between the middles
        return std::ranges::any_of(game_->Players(), [&](const auto& seat) {
            const BallController& other = *seat.second;
            // The ball itself is among the players too, but its order is never above its own, so
            // it needs no exception.
            return other._orderGroup->order > ball_->_orderGroup->order &&
                   Distance(other.object.Position(), object.Position()) < halfCovered;
        });
    }

    void Celebrate(Hoop* hoop) {
        Swell(*hoop, 1.25f);
        Feel(Face::Mood::Cheer);
        texts->Show("+1", ball_->Player(), object.Position() + Vec3(-0.2f, 1.3f * ball_->Upwards(), 0));
    }

    static void Swell(const Hoop& hoop, float peak) {
        RastelTween::Punch(hoop._spriteFront->object.Parent(), peak, 1, 0.25f);
    }

    void Feel(Face::Mood mood) {
        face->mood = mood;
        // Counted down in OnFrame, which then returns the face to Calm; a new feeling starts the
        // time afresh.
        moodLeft_ = 0.5f;
    }

    Ref<ControllerVedazaRazi> game_;
    Ref<BallController> ball_;
    float moodLeft_ = 0; // seconds
    float covered_ = 0;  // the outline comes at 1 and goes at 0
};

DESCRIBE(BallLook, Component) {
    FIELDS(face, jelly, crest, partnersRim, follower, outline, texts);
    NOT_EMPTY(crests);
    type.Needs<BallController>();
}

} // namespace Ostrevan::Brisolas::VedazaRazi
