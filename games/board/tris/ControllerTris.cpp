/*
 * Runs a match of tic-tac-toe as a chain of delayed calls. Each mark, from a finger or from the
 * computer, passes through RiempiCella, which shuts tapping and then leads to a win, a wiped board
 * or the next turn. CambiaTurno changes the player at once, but only ApriTurno, after
 * `tempoAttesa`, lets that player go. `griglia` holds the truth about the board; the lines point
 * into it, and the invitations are redrawn from it.
 */
#include "games/board/tris/ControllerTris.h"

namespace Ostrevan::NPlayers::Tris {

DESCRIBE(ControllerTris, LevelController) {
    FIELDS(tempoAttesa, telecamera, trisTransform, pool_X, pool_O, suonoSegno, suonoRigaBianca,
           suonoPareggio);
    MAY_BE_NONE(containerSegni);
    NOT_EMPTY(posizioniGriglia, righeBianche, inviti_X, inviti_O);
}

// Rows, then columns, then diagonals. The index of a line is also its index in `righeBianche`, so
// both must keep the same order.
static constexpr int LINEE[8][3] = {{0, 1, 2}, {3, 4, 5}, {6, 7, 8}, {0, 3, 6},
                                    {1, 4, 7}, {2, 5, 8}, {0, 4, 8}, {2, 4, 6}};

void ControllerTris::OnStarted() {
    LevelController::OnStarted();
    if (isVsComputer) gameView()->ShowBannerAd();
    for (int i = 0; i < 9; ++i) griglia[i] = {TipoTris::VUOTO, i};
    // The lines hold pointers to the cells of `griglia`, so a change of a cell's content shows in
    // them at once.
    for (int i = 0; i < 8; ++i)
        tripletteDaControllare[i] = {i,
                                     {&griglia[LINEE[i][0]], &griglia[LINEE[i][1]], &griglia[LINEE[i][2]]}};
}

// ---- Turns ----

void ControllerTris::Initialize() {
    LevelController::Initialize();
    currentPlayer = gameView()->GetNextStartingPlayer();
    if (cpuIsPlaying()) {
        SetCanTap(false);
        RastelTween::DelayedCall(object, {this, &ControllerTris::TurnoCPU}, tempoAttesa);
    }
    tweenColore = ColoraSfondo(0.5f);
    MostraTurno();
    MostraInviti();
}

void ControllerTris::CambiaTurno() {
    // The last fade may still be running, and two would fight over the same colour.
    RastelTween::Cancella(tweenColore);
    currentPlayer = gameView()->GetNextPlayerInTurnCycle(currentPlayer);
    tweenColore = ColoraSfondo(0.3f)->SetDelay(0.3f);
    RastelTween::DelayedCall(object, {this, &ControllerTris::MostraTurno}, 0.3f);
    RastelTween::DelayedCall(object, {this, &ControllerTris::ApriTurno}, tempoAttesa);
}

void ControllerTris::MostraTurno() {
    gameView()->ChangeTurn(currentPlayer);
    Character::ShowTurn(object, currentPlayer);
}

void ControllerTris::ApriTurno() {
    if (cpuIsPlaying())
        TurnoCPU();
    else
        SetCanTap(true);
    // If the computer has just gone, tapping is shut again and this hides everything.
    MostraInviti();
}

void ControllerTris::MostraInviti() {
    for (const Cella& cella : griglia) {
        // The places themselves go off too, not just the faint marks, so a closed turn leaves
        // nothing to touch.
        const bool isFree = canTap() && cella.contenuto == TipoTris::VUOTO;
        const bool isX = SegnoDi(currentPlayer) == TipoTris::X;
        posizioniGriglia.at(cella.indiceCella)->SetActive(isFree);
        inviti_X.at(cella.indiceCella)->SetActive(isFree && isX);
        inviti_O.at(cella.indiceCella)->SetActive(isFree && !isX);
    }
}

TweenRef ControllerTris::ColoraSfondo(float tempo) {
    return ColorGround(object, *telecamera, PlayerMethods::GetColor(currentPlayer), tempo);
}

// ---- Marks ----

void ControllerTris::RiempiCella(int numeroCella, TipoTris tipoTris) {
    Cella& cella = griglia.at(numeroCella);
    // A taken place changes nothing: the turn stays open and the same player may try again.
    if (cella.contenuto != TipoTris::VUOTO) return;
    // Must come before MostraInviti, which hides the invitations only if tapping is shut.
    SetCanTap(false);
    cella.contenuto = tipoTris;
    DisegnaSegno(cella);
    MostraInviti();
    AudioManagerExtensionMethod::Play(
        suonoSegno, {.pitch = turno() == Player::RED ? 1 : 1.2f, .volume = 0.5f, .channel = 3});

    // The win is checked before the draw, because the ninth mark can complete a line on a full
    // board.
    const int linea = ControllaSeVinto(turno());
    if (linea >= 0) {
        IncreasePlayerScore(turno(), 1, false);
        VittoriaTris(linea);
    } else if (ControllaSePareggio()) {
        Resetta();
    } else {
        CambiaTurno();
    }
}

void ControllerTris::DisegnaSegno(Cella& cella) {
    const bool isX = cella.contenuto == TipoTris::X;
    Object& modello = *(isX ? pool_X : pool_O)->modello;
    cella.segno = modello.Copy(containerSegni.Get(), posizioniGriglia.at(cella.indiceCella)->Position(),
                               Quat::AroundZ(isX ? 45 : 0));
    cella.segno->SetActive(true);
    // The older marks look at the new one. It joins the list only afterwards, so it doesn't get
    // itself as a target.
    for (const Ref<Object>& segno : listaSegni) segno->GetInChildren<Face>()->target = cella.segno;
    listaSegni.push_back(cella.segno);
}

int ControllerTris::ControllaSeVinto(Player player) const {
    for (const Tripletta& tripletta : tripletteDaControllare)
        if (tripletta.IsVinto(player)) return tripletta.indice;
    return -1;
}

bool ControllerTris::IsGrigliaPiena() const {
    return std::ranges::none_of(griglia,
                                [](const Cella& cella) { return cella.contenuto == TipoTris::VUOTO; });
}

// ---- The end of a board ----

void ControllerTris::VittoriaTris(int triplettaVittoria) {
    AudioManagerExtensionMethod::Play(suonoRigaBianca);
    righeBianche.at(triplettaVittoria)->SetActive(true);
    // Its marks hop as the stroke passes them; all others shrink.
    const auto& linea = tripletteDaControllare.at(triplettaVittoria).celle;
    float passaggio = 0.2f;
    for (const Cella& cella : griglia) {
        if (!cella.segno) continue;
        // Goes by the sign, not by the line: a winner's mark outside the line cheers as well,
        // though it shrinks.
        const bool haVinto = cella.contenuto == SegnoDi(turno());
        cella.segno->GetInChildren<Face>()->mood = haVinto ? Face::Mood::Cheer : Face::Mood::Pout;
        // Cells come in the order of the grid, so the three hops start after 0.3, 0.4 and 0.5
        // seconds.
        if (std::ranges::count(linea, &cella))
            RastelTween::Punch(cella.segno, 1.3f, 1, 0.3f)->SetDelay(passaggio += 0.1f);
        else
            RastelTween::Scala(cella.segno, 0.7f, 0.3f);
    }
    Character::ShowWinner(object, turno());
    GameFinished(1);
}

void ControllerTris::Resetta() {
    SetCanTap(false);
    AudioManagerExtensionMethod::Play(suonoPareggio);
    RastelTween::Valore(trisTransform, 0, 360, 1)
        ->SetDelay(0.5f)
        ->SetCurvaAnimazione(CurvaAnimazione::Smooth())
        ->SetOnUpdate([this](float angolo) {
            // At 45 degrees a square is 1.41 times as wide as upright. The scale has just reached
            // its floor of 0.7 there, which makes 0.99; it is back at 1 after the full turn.
            trisTransform->SetLocalEuler({0, 0, angolo});
            // Its corners stay in sight.
            trisTransform->SetLocalScale(1 - std::min(0.8f * std::sin(angolo / 360 * PI), 0.3f));
        });
    for (const Ref<Object>& segno : listaSegni) {
        segno->GetInChildren<Face>()->mood = Face::Mood::Pout;
        // Holds its own copy of the reference, since the erase removes the one in the list. The
        // erase runs when the shrinking ends, long after this loop.
        RastelTween::Scala(segno, 0, 1)->SetDelay(0.5f)->SetOnComplete([this, segno] {
            std::erase(listaSegni, segno);
            segno->Destroy();
        });
    }
    for (const Ref<Object>& riga : righeBianche) TransizioneExtensionMethod::Scompari(riga, true);
    RastelTween::DelayedCall(object, {this, &ControllerTris::SvuotaGriglia}, 0.5f);
    // The cells are empty by then. With a `tempoAttesa` of 1 the next turn opens after 2.1
    // seconds, when the old marks, gone after 1.5, are out of the way.
    RastelTween::DelayedCall(object, {this, &ControllerTris::CambiaTurno}, 1.1f);
}

void ControllerTris::SvuotaGriglia() {
    for (Cella& cella : griglia) cella.contenuto = TipoTris::VUOTO;
    // TrisTrigger turns taps away while this is set.
    SetGameWon(false);
}

// ---- The computer ----

void ControllerTris::TurnoCPU() {
    SetCanTap(false);
    int cella = -1;
    // Draws a new threshold from the difficulty's interval for each turn. If the roll isn't below
    // it, the computer doesn't look at the lines and goes anywhere.
    if (TheWorld().random.Value() < RastelFramework::Random(GetDifficultyInterval())) {
        cella = ControllaSePuoiVincereCPU();
        if (cella < 0) cella = ControllaSePuoiBloccare();
    }
    RiempiCella(cella < 0 ? MettilaDoveVuoi() : cella, TipoTris::O);
}

int ControllerTris::ControllaSePuoiVincereCPU() const {
    for (const Tripletta& tripletta : tripletteDaControllare)
        if (const int cella = tripletta.PuoVincere(Player::BLUE); cella >= 0) return cella;
    return -1;
}

int ControllerTris::ControllaSePuoiBloccare() const {
    for (const Tripletta& tripletta : tripletteDaControllare)
        if (const int cella = tripletta.PuoBloccare(Player::BLUE); cella >= 0) return cella;
    return -1;
}

int ControllerTris::MettilaDoveVuoi() const {
    // Without a free place the loop below would not end.
    if (IsGrigliaPiena()) return -1;
    int cella;
    do cella = TheWorld().random.Int(0, 9);
    while (griglia[cella].contenuto != TipoTris::VUOTO);
    return cella;
}

} // namespace Ostrevan::NPlayers::Tris
