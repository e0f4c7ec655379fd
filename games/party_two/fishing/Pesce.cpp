/*
 * Steers a fish through a crossing: it swims towards its exit, turns to the nearest hook in reach,
 * and ends in a net or beyond the exit. OnFrame measures the hooks, picks one and swims, while the
 * trigger callbacks decide on a catch. Both sides share isCharmed, Bait and isPescato, and the
 * last of these ends the steering. Follow keeps the fish and the rods' lists in step, so a change
 * of hook has to go through it.
 */
#include "games/party_two/fishing/Pesce.h"

#include "games/party_two/fishing/ControllerFishing.h"

namespace Ostrevan::Brisolas::Fishing {

DESCRIBE(Pesce, Component) {
    FIELDS(controller, redFishingRod, greenFishingRod, yellowFishingRod, blueFishingRod, blue2FishingRod,
           red2FishingRod, pendoloCorpo, pendoloCoda, collisore, velocitaIdleMinima, velocitaIdleMassima,
           velocitaInseguimentoMassima, velocitaLerpRotazione, lureThreshold, maxPendulumAnimSpeed,
           minBodyPendulumSpeed, minTailPendulumSpeed, suonoPreso, onCaught, onLanded);
}

// Keeps the pendulums' own speeds as their full rates, before Swim starts to overwrite them.
void Pesce::OnStarted() {
    initialBodyPendulumSpeed = pendoloCorpo->velocita;
    initialTailPendulumSpeed = pendoloCoda->velocita;
    isTeamVersus = GameView::instance->playingTeamMatch();
}

// The object has to be in its starting place already. Its position is noted here, and a later jump
// would count as speed in the first Swim.
void Pesce::Resetta(Vec3 direction, Vec3 exit) {
    direzione = HeadingOf(direction);
    direzioneIniziale = direction;
    coordinataDiMorte = exit;
    velocitaIdle = TheWorld().random.Float(velocitaIdleMinima, velocitaIdleMassima);
    isCharmed = isPescato = false;
    lastFramePosition = object.Position();
    velocita = 0;
    collisore->SetEnabled(true);
}

const Ref<CannaDaPesca>& Pesce::RodOf(Player player) const {
    const std::array rods = {&redFishingRod,    &blueFishingRod, &greenFishingRod,
                             &yellowFishingRod, &red2FishingRod, &blue2FishingRod};
    // Seats count from 1 in the order of this array, so RED is at index 0. Player{} wraps round to
    // a huge index, and at() throws.
    return *rods.at(std::size_t(player) - 1);
}

void Pesce::OnFrame() {
    if (isPescato || !controller->started) return;
    // Comes first, because the two questions about reach and direction below read the distances
    // and ways that it stores.
    FishingRodDirection();
    isCharmed = ReturnPlayerPositioning();
    if (isCharmed) {
        Bait = ReturnPlayerBait(controller->fishingRodList);
        const Vec3 way = ReturnPlayerDirection(Bait);
        // The extra speed falls with the distance, from its maximum at the edge of reach to
        // nothing at 0.2, so the fish slows down as it nears the hook.
        chaseSpeed =
            RastelFramework::Remappa(way.Length(), 0.2f, lureThreshold, 0, velocitaInseguimentoMassima);
        Swim(way);
    } else {
        Follow(nullptr);
        chaseSpeed = 0;
        Swim(direzioneIniziale);
    }
    if (HasPassed(object, direzione, coordinataDiMorte)) {
        Follow(nullptr); // or that rod would wait for it, and never cast again
        object.SetActive(false);
    }
}

void Pesce::Swim(Vec3 way) {
    const float delta = TheWorld().clock.delta;
    // A frame without length would lead to a division by zero in the swing rate.
    if (delta == 0) return;
    object.SetRotation(Slerp(object.Rotation(), Quat::UpAlong(way.xy()), delta * velocitaLerpRotazione));
    // Moves along its own nose and not along the way, so a change of hook gives a curve.
    object.SetPosition(object.Position().xy() + object.Up().xy() * (delta * (velocitaIdle + chaseSpeed)));
    velocita = Distance(std::exchange(lastFramePosition, object.Position()), object.Position());

    const auto swingRate = [&](float atRest, float full) {
        // Turns the distance of one frame into one per sixtieth of a second, whatever the frame
        // rate: 0.1 in a thirtieth counts as 0.05.
        return RastelFramework::Remappa(velocita / (delta * 60), 0, maxPendulumAnimSpeed, atRest, full);
    };
    pendoloCorpo->velocita = swingRate(minBodyPendulumSpeed, initialBodyPendulumSpeed);
    pendoloCoda->velocita = swingRate(minTailPendulumSpeed, initialTailPendulumSpeed);
}

// ---- Luring ----

void Pesce::FishingRodDirection() {
    constexpr float OUT_OF_REACH = 1000;
    for (const Ref<CannaDaPesca>& rod : controller->fishingRodList) {
        const Vec3 way = RastelFramework::AzzeraAsseZ(rod->hook->Position() - object.Position());
        // A hook in flight keeps its true direction, but gets a distance meant to lie beyond any
        // lure.
        hooks_[std::size_t(rod->player)] = {way, rod->isThrowing ? OUT_OF_REACH : way.Length()};
    }
}

bool Pesce::ReturnPlayerPositioning() const {
    const auto& rods = controller->fishingRodList;
    if (controller->gameWon() || (rods.size() != 2 && rods.size() != 4)) return false;
    return std::ranges::any_of(rods, [this](const Ref<CannaDaPesca>& rod) {
        return hooks_[std::size_t(rod->player)].distance < lureThreshold;
    });
}

Player Pesce::ReturnPlayerBait(const std::vector<Ref<CannaDaPesca>>& players) {
    Ref<CannaDaPesca> nearest;
    float reach = lureThreshold;
    // The reach shrinks to each hook that is taken. With a threshold of 1 and hooks at 0.8 and
    // 0.5, the second wins; at equal distances the earlier rod stays.
    for (const Ref<CannaDaPesca>& rod : players) {
        const float distance = Distance(rod->hook->Position(), object.Position());
        if (rod->isThrowing || distance >= reach) continue;
        nearest = rod;
        reach = distance;
    }
    if (!nearest) return {};
    Follow(nearest);
    return nearest->player;
}

Vec3 Pesce::ReturnPlayerDirection(Player player) const {
    return std::size_t(player) < hooks_.size() ? hooks_[std::size_t(player)].direction : Vec3();
}

// The one place where a fish changes lists.
void Pesce::Follow(const Ref<CannaDaPesca>& rod) {
    // Leaving comes before joining, so following the same rod again in each frame moves the fish
    // to the end of the list and doesn't enter it twice.
    if (selectedFishingRod) std::erase(selectedFishingRod->baitedFishList, Ref<Pesce>(this));
    selectedFishingRod = rod;
    if (rod) rod->baitedFishList.emplace_back(this);
}

// ---- Catching ----

static std::optional<Player> OwnerOfNet(const Contact& contact) {
    static constexpr std::pair<std::string_view, Player> NETS[] = {
        {"Rosso", Player::RED},     {"Blu", Player::BLUE},    {"Green", Player::GREEN},
        {"Yellow", Player::YELLOW}, {"Rosso2", Player::RED2}, {"Blu2", Player::BLUE2}};
    for (const auto& [tag, owner] : NETS)
        if (contact.other.object.tag == tag) return owner;
    return {};
}

// Catches at once, but only a charmed fish in a net of its bait's side. In a team match partners
// are one side, so a fish lured by RED2 is taken by RED's net and booked on RED.
void Pesce::OnTriggerEntered(const Contact& contact) {
    const std::optional<Player> owner = OwnerOfNet(contact);
    if (!isCharmed || !owner) return;
    const auto side = [this](Player seat) { return isTeamVersus ? PlayerMethods::Normalize(seat) : seat; };
    if (side(*owner) == side(Bait)) AcquireFish(side(Bait));
}

// The slow way into a net: after two seconds the net's owner gets the fish, whoever lured it. The
// time grows by physics steps because contacts are reported in those, not in frames.
void Pesce::OnTriggerStayed(const Contact& contact) {
    timeInsideNet += TheWorld().clock.physicsStep;
    if (timeInsideNet < 2 || controller->gameWon()) return;
    if (const std::optional<Player> owner = OwnerOfNet(contact)) AcquireFish(*owner);
}

// isPescato stops OnFrame and the collider goes off, so neither swimming nor another net disturbs
// the haul. The catcher is set before onCaught goes out, since FishLook::Leap reads it.
void Pesce::AcquireFish(Player player) {
    catcher = RodOf(player);
    isPescato = true;
    collisore->SetEnabled(false);
    onCaught.Invoke();
    Follow(nullptr);
    AudioManagerExtensionMethod::Play(suonoPreso, {.randomPitch = 0.1f});
    RastelTween::Punch(object, 1.2f, 1, 0.3f);
    // The point comes 1.2 seconds after the catch, 0.2 of delay and one of hauling. The fish is
    // switched off last, when listeners and rod have had their turn.
    RastelTween::MuoviY(object, catcher->fishingLineCurve.puntoInizialeTransform->Position().y, 1)
        ->SetDelay(0.2f)
        ->SetCurvaAnimazione(CurvaAnimazione::Logaritmica())
        ->SetOnComplete([this] {
            onLanded.Invoke();
            catcher->Punto();
            object.SetActive(false);
        });
}

} // namespace Ostrevan::Brisolas::Fishing
