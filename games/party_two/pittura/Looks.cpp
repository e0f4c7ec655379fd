/*
 * Turns the state of the match into sounds, faces and shapes by watching it, without being told of
 * changes. RollerLook reads its roller's speed and power-up timers each frame, while a collision
 * starts a short strain that the same frame step counts down. MatchLook sets the corners by who
 * plays, then compares the seconds left with those it saw last, so that stars and ticks follow a
 * change and not each frame.
 */
#include "games/party_two/pittura/Looks.h"

#include "games/party_two/pittura/PitturaPowerUp.h"

namespace Ostrevan::Brisolas::Pittura {

DESCRIBE(RollerLook, Component) { FIELDS(roller, painter, ring, drops, shaker, rollSound, bumpSound); }

float RollerLook::PowerLeft() const {
    const RulloPittura& r = *roller;
    // The longer remainder wins: 3 of 10 seconds gone on one and 6 of 10 on the other leave 0.7.
    // With neither running it is 0, which hides the ring.
    return std::max(r.powerUpVelocita ? 1 - r.timerVelocita / r.durataVelocita : 0,
                    r.powerUpIngrandimento ? 1 - r.timerIngrandimento / r.durataIngrandimento : 0);
}

void RollerLook::OnFrame() {
    constexpr float WAY_PER_NOISE = 2.4f;
    const float seconds = TheWorld().clock.delta;
    // Counts the way travelled, not the time, so a faster roller sounds more often: at 4.8 units a
    // second, every half second.
    rolled_ += roller->myRigid->velocity.Length() * seconds;
    if (rolled_ > WAY_PER_NOISE) {
        rolled_ = 0;
        AudioManagerExtensionMethod::Play(rollSound, {.randomPitch = 0.2f});
    }

    // The exchange hands back the last frame's value, so the shake comes once as a burst starts.
    const bool wasSplashing = std::exchange(isSplashing_, roller->particelleBomba->IsPlaying());
    if (isSplashing_ && !wasSplashing) shaker->OneShot(1, 0.3f);

    ring->amount = PowerLeft();
    ring->object.SetActive(ring->amount > 0);
    strain_ -= seconds;
    const ControllerPittura& rules = *roller->controller;
    Face& face = *painter->face;
    face.target = rules.powerUpInGame ? rules.powerUp->object : roller->spriteRullo->object;
    face.mood = isSplashing_       ? Face::Mood::Cheer
                : strain_ > 0      ? Face::Mood::Strain
                : ring->amount > 0 ? Face::Mood::Eager
                                   : Face::Mood::Calm;
}

void RollerLook::OnCollisionBegan(const Contact& contact) {
    // Further contacts within 0.4 seconds are dropped, or scraping along something would pile up
    // sounds and drops.
    if (strain_ > 0) return;
    strain_ = 0.4f;
    const bool isRival = contact.Get<RulloPittura>();
    // Only the speed along the normal counts: 2 gives a force of 0.5, so volume 0.4 against a
    // rival and 0.2 otherwise.
    const float force = std::clamp(std::abs(Dot(contact.velocity, contact.normal)) / 4, 0.2f, 1.0f);
    AudioManagerExtensionMethod::Play(bumpSound,
                                      {.randomPitch = 0.1f, .volume = force * (isRival ? 0.8f : 0.4f)});
    drops->Emit(isRival ? 9 : 4);
    RastelTween::Punch(roller->meshRullo, 0.88f, 1, 0.18f);
}

DESCRIBE(MatchLook, Component) { FIELDS(rules, tape, stars, clutter, exit, urgentTape, tickSound, endSound); }

void MatchLook::OnStarted() {
    GameView& host = **GameView::instance;
    for (const auto& [seat, props] : clutter)
        for (const Ref<Object>& prop : props)
            prop->SetActive(!host.IsPlayerPlaying(seat) || host.IsPlayerBot(seat));
    if (!host.playingAgainstBot()) return;
    rules->timerTextOpposite->object.SetActive(false); // nobody sits there
    exit->SetOffset({});
}

void MatchLook::OnLateFrame() {
    if (!rules->inizializzato) return;
    // The part of the running second is taken off too, so the tape shrinks smoothly: 30 left and
    // 0.5 gone of 60 give about 0.49.
    tape->amount = Clamp01((float(rules->timerMatch) - rules->timerUpdate) / rules->matchDuration);
    if (std::exchange(second_, rules->timerMatch) == rules->timerMatch) return;
    ShowLeaders();
    if (second_ > rules->timerText->urgentFrom) return;
    tape->color = urgentTape;
    AudioManagerExtensionMethod::Play(second_ > 0 ? tickSound : endSound);
}

void MatchLook::ShowLeaders() {
    // The 1 keeps stars away while all scores are 0; players who tie at the top each get one.
    const int best = std::max({rules->redScore, rules->blueScore, rules->greenScore, rules->yellowScore, 1});
    for (const auto& [seat, star] : stars) {
        const bool leads = rules->GetPunteggioGiocatore(PlayerMethods::Normalize(seat)) == best;
        RastelTween::Scala(star, leads ? 1.0f : 0.0f, 0.25f);
    }
}

} // namespace Ostrevan::Brisolas::Pittura
