// What a safe shows: its face follows the money, its ring fills towards the win, and until it has been fed
// once, a hand shows the way.
#include "games/common/FloatingTexts.h"
#include "games/party_one/rubasoldi/ControllerRubasoldi.h"

namespace Ostrevan::Brisolas::Rubasoldi {

class AspettoCassaforte : public Component {
public:
    Ref<Cassaforte> cassaforte;
    Ref<Face> volto;
    Ref<Object> manopola;
    Ref<ShapeRenderer> anello;
    Ref<Particles> scintille;
    Ref<FloatingTexts> testi;
    Ref<LineRenderer> guida; // from the piece to the safe
    Ref<Object> mano;

    void Festeggia(int punti) {
        haIncassato_ = true;
        festa_ = 0.7f;
        giro_ += 120 * float(punti);
        scintille->Emit(6 * punti);
        testi->Show(punti == 1 ? "+1" : "+3", cassaforte->player, object.Position() + object.Up() * 3.2f);
    }

    void OnFrame() override {
        const float delta = TheWorld().clock.delta;
        const ControllerRubasoldi& partita = *cassaforte->controllerLivello;
        const Trascinabile* soldo = partita.ultimoSoldo.Get();
        if (soldo && !soldo->IsInGioco()) soldo = nullptr;

        festa_ -= delta;
        volto->target = soldo ? &soldo->object : nullptr;
        volto->mood = Umore(soldo);
        giro_ *= 1 - Smoothing(6, delta);
        manopola->SetLocalEuler({0, 0, giro_});
        const float parte =
            float(partita.GetPunteggioGiocatore(cassaforte->player)) / float(partita.punteggioPerVincere);
        anello->amount = Lerp(anello->amount, Clamp01(parte), Smoothing(8, delta));
        Suggerisci(partita.canTap ? soldo : nullptr);
    }

private:
    Face::Mood Umore(const Trascinabile* soldo) const {
        if (festa_ > 0) return Face::Mood::Cheer;
        if (soldo) return soldo->NumeroPrese() > 1 ? Face::Mood::Strain : Face::Mood::Eager;
        // The last piece went elsewhere, or tore.
        const Ref<Trascinabile>& ultimo = cassaforte->controllerLivello->ultimoSoldo;
        return ultimo && festa_ < -0.7f ? Face::Mood::Pout : Face::Mood::Calm;
    }

    void Suggerisci(const Trascinabile* soldo) {
        const bool serve = soldo && soldo->NumeroPrese() == 0 && !haIncassato_ &&
                           !GameView::instance->IsPlayerBot(cassaforte->player);
        guida->object.SetActive(serve);
        tempoGuida_ = serve ? tempoGuida_ + TheWorld().clock.delta : 0;
        if (!serve) return;
        const Vec3 da = soldo->object.Position(), a = object.Position();
        guida->points = {a, da};
        mano->SetPosition(Lerp(da, a, CurvaAnimazione::Smooth().At(std::fmod(tempoGuida_ / 0.8f, 1.0f))));
    }

    bool haIncassato_ = false;
    float festa_ = 0;      // seconds of cheering left
    float giro_ = 0;       // degrees that the wheel has yet to turn
    float tempoGuida_ = 0; // since the hint appeared
};

DESCRIBE(AspettoCassaforte, Component) {
    FIELDS(cassaforte, volto, manopola, anello, scintille, testi, guida, mano);
    OPERATIONS(Festeggia);
}

} // namespace Ostrevan::Brisolas::Rubasoldi
