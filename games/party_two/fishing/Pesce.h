// A fish. It crosses the strait until a hook comes within reach, follows the nearest one, and is caught in
// that seat's net. While it follows a hook it is on that rod's list, and on no other.
#pragma once

#include "framework/motion/Pendolo.h"
#include "games/party_two/fishing/CannaDaPesca.h"
#include "games/party_two/fishing/Heading.h"

namespace Ostrevan::Brisolas::Fishing {

class Pesce : public Component {
public:
    Ref<ControllerFishing> controller;
    Ref<CannaDaPesca> redFishingRod, greenFishingRod, yellowFishingRod, blueFishingRod, blue2FishingRod,
        red2FishingRod;
    float velocitaIdleMinima = 0, velocitaIdleMassima = 0;
    float velocitaInseguimentoMassima = 1; // on top of that, when the hook is almost out of reach
    float velocitaLerpRotazione = 10;
    float lureThreshold = 1;
    Ref<Pendolo> pendoloCorpo, pendoloCoda;
    float maxPendulumAnimSpeed = 2; // units in a sixtieth of a second at which they swing at their full rate
    float minBodyPendulumSpeed = 1, minTailPendulumSpeed = 1;
    SoundRef suonoPreso;
    Ref<CircleCollider> collisore;
    Event<> onCaught, onLanded; // in the net; and hauled up, as the point is given

    // ---- This crossing ----
    Direzione direzione = Direzione::Right;
    Vec3 direzioneIniziale, coordinataDiMorte;
    float velocitaIdle = 0, chaseSpeed = 0;
    float velocita = 0; // how far it went in the last frame
    bool isCharmed = false, isPescato = false;
    Ref<CannaDaPesca> selectedFishingRod; // whose hook it follows
    Player Bait{};                        // whose it followed last
    Ref<CannaDaPesca> catcher;
    float timeInsideNet = 0; // in any trigger, through all its crossings

    void Resetta(Vec3 direction, Vec3 exit);
    // Measures the way to each hook.
    void FishingRodDirection();
    // Whether one of them lures it.
    bool ReturnPlayerPositioning() const;
    // Follows the nearest hook within reach; Player{} if there is none.
    Player ReturnPlayerBait(const std::vector<Ref<CannaDaPesca>>& players);
    Vec3 ReturnPlayerDirection(Player player) const;
    void AcquireFish(Player player);

    const Ref<CannaDaPesca>& RodOf(Player player) const;

    void OnStarted() override;
    void OnFrame() override;
    void OnTriggerEntered(const Contact& contact) override;
    void OnTriggerStayed(const Contact& contact) override;

private:
    struct WayToHook {
        Vec3 direction;
        float distance = 0;
    };
    void Follow(const Ref<CannaDaPesca>& rod);
    void Swim(Vec3 way);

    std::array<WayToHook, ALL_PLAYERS.size() + 1> hooks_; // by the number of the seat
    float initialBodyPendulumSpeed = 0, initialTailPendulumSpeed = 0;
    Vec3 lastFramePosition;
    bool isTeamVersus = false;
};

} // namespace Ostrevan::Brisolas::Fishing
