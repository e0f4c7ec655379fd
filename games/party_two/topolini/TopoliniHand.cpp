// A child who presses when its mouse should just be facing the cheese, lets go when it has run past or a
// paw's shadow lies ahead, and runs blindly from one that lies over it.
#include "games/party_two/topolini/ControllerTopolini.h"

namespace Ostrevan::Brisolas::Topolini {

// Each frame it takes a Sight through sight_, which brings in the reaction time, and then either
// holds or releases the button. sinceChange_ counts from the last press or release and keeps it
// from acting on a view older than its own last move.
class TopoliniHand : public Hand {
    struct Sight {
        // Empty while there is no cheese.
        std::optional<float> toCheese; // degrees, clockwise
        bool isUnderPaw = false, hasPawAhead = false;
    };

    void Play() override {
        if (!game_) game_ = TheWorld().Find<ControllerTopolini>();
        if (!game_ || !game_->canTap) return;
        const Topolino& own =
            *OfSeat(player, game_->topoRosso, game_->topoBlu, game_->topoGreen, game_->topoYellow);
        const Sight seen = sight_.See(Look(*game_, own));
        sinceChange_ += TheWorld().clock.unscaledDelta;
        if (!Button()) return Release();

        if (IsPressing()) {
            const bool isOff = !seen.toCheese || std::abs(*seen.toCheese) > 45 || seen.hasPawAhead;
            // Under a paw it keeps running whatever lies ahead. Otherwise it waits out its delay,
            // so that what it sees already shows the run it began.
            if (!isOff || seen.isUnderPaw || sinceChange_ < float(pace->delay) + 0.05f) return;
            Release();
            sinceChange_ = 0;
            // The next press gets a new aiming error.
            error_ = Slip(24);
        } else if (sinceChange_ > 0.1f) {
            // The sight is old, and the mouse has turned on since, but only while it stood. At 100
            // degrees a second, with a sight 0.2 seconds old and a release 0.15 seconds ago, that
            // makes 15 degrees.
            const float turned = own.velocitaGirata * std::min(sinceChange_, sight_.Age());
            const bool isAimed = seen.toCheese && std::abs(*seen.toCheese - turned + error_) < 6;
            if (!isAimed && !seen.isUnderPaw) return;
            Press(ScreenPoint(*Button()));
            sinceChange_ = 0;
        }
    }

    static Sight Look(const ControllerTopolini& game, const Topolino& own) {
        const Vec2 here = own.object.Position().xy(), ahead = own.object.Up().xy();
        Sight sight;
        if (game.IsFormaggioAttivo())
            sight.toCheese = SignedAngle(game.formaggio->object.Position().xy() - here, ahead);
        sight.isUnderPaw = !physics->InCircle(here, 1.2f, own.layerPericolo).empty();
        // Looks at a spot well ahead on its course, not at the way in between.
        sight.hasPawAhead = !physics->InCircle(here + ahead * 7.8f, 1.2f, own.layerPericolo).empty();
        return sight;
    }

    Ref<ControllerTopolini> game_;
    Reaction<Sight> sight_;
    float sinceChange_ = 0, error_ = 0;
};
static const Hands::Of<TopoliniHand> topoliniHand("Topolini");

} // namespace Ostrevan::Brisolas::Topolini
