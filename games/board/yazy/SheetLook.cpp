/*
 * Fits the sheet to the number of players and accompanies the game with prompts, moods, sounds and
 * a scribbling pencil. At the start it shares the width among the columns in play and gives the
 * rest to the labels. Until the first roll the heads follow their columns; after that the
 * controller and the cells call in at each event, while the prompt is worked out anew every frame
 * from the controller's state. A second component shrinks the explanation if it is wider than the
 * board.
 */
#include "games/board/yazy/SheetLook.h"

#include "games/board/yazy/YazyController.h"
#include "runtime/drive/Journal.h"

namespace Ostrevan::NPlayers::Yazy {

DESCRIBE(SheetLook, Component) {
    FIELDS(cornerProps, pencil, points, prompt, columnsSpan, widestColumn, landSound, goodSound, zeroSound,
           columnSound, openSound, closeSound);
    FIELDS(rollPrompt, keepPrompt, writePrompt, botPrompt);
    NOT_EMPTY(heads);
}

void SheetLook::OnStarted() {
    game_ = *YazyController::instance;
    cornerProps->SetActive(ColumnsInPlay() == 2);

    const float span = columnsSpan.y - columnsSpan.x, columns = float(ColumnsInPlay());
    // With a span of 8, two columns and a widest column of 3, each column gets 3 and the labels 2.
    // The columns then start 2 further right, next to the widened labels.
    const float width = std::min(span / columns, widestColumn), spare = span - width * columns;
    WidenLabels(spare);
    for (const Ref<Row>& row : game_->rows)
        for (std::size_t i = 0; i < ColumnsInPlay(); ++i) {
            row->positions.at(i)->SetLocalPosition({columnsSpan.x + spare + width * (float(i) + 0.5f), 0});
            RowElement& cell = *row->elements[i];
            // Shapes grow by the difference to the old width, which is still in clickDimension, so
            // that field may change only afterwards. Hidden looks are included, as they will be
            // shown later.
            for (ShapeRenderer* shape : cell.object.AllInChildren<ShapeRenderer>(Include::Inactive))
                shape->size.x += width - cell.clickDimension.x;
            cell.clickDimension.x = width;
        }
}

// Their text grows with them.
void SheetLook::WidenLabels(float by) {
    constexpr float pixels = 200; // of texts and of the explanation's canvas, in one unit of the sheet
    const float growth = 1 + by / 2;
    const auto shift = [](Object& part, float x) {
        part.SetLocalPosition(part.LocalPosition() + Vec3(x, 0, 0));
    };
    for (const Ref<Row>& row : game_->rows) {
        Object& label = *row->tutorialCenter;
        // The label's middle moves by half of what its width gains. Inside it the icon moves back
        // by as much and the question mark further on, so with a gain of 0.5 the icon stays in
        // place and the mark moves 0.5.
        shift(label, by / 2);
        shift(*label.Find("Icon"), -by / 2);
        shift(*label.Find("Ask"), by / 2);
        label.Get<ShapeRenderer>()->size.x += by;
        TextRenderer& name = *label.Find("Name")->Get<TextRenderer>();
        name.box.x += by * pixels;
        name.style.size *= growth;
        row->tutorialDimension.x += by;
    }
    shift(prompt->object, by / 2);
    prompt->box.x *= growth;
    prompt->style.size *= growth;
    // The explanation stands beside the label.
    for (Object& part : game_->dialoguePivot->Children()) shift(part, by / 2 * pixels);
}

void SheetLook::OnLateFrame() {
    if (!game_->inited)
        for (const Ref<Character>& head : heads)
            if (GameView::instance->IsPlayerPlaying(head->player)) {
                // Runs in the late frame, after the rows have placed their cells. The check above
                // is needed because ElementOf throws for a player without a column.
                const float x = game_->rows.at(0)->ElementOf(head->player).object.LocalPosition().x;
                head->object.SetLocalPosition(RastelFramework::ModificaX(head->object.LocalPosition(), x));
            }

    const StringaTradotta* now = Prompt();
    // Compares addresses of the prompts, not texts, so the text is set and punched only when a
    // different prompt is due.
    if (std::exchange(shownPrompt_, now) == now) return;
    prompt->text = now ? now->GetStringaTradotta() : "";
    RastelTween::Punch(prompt->object, 1.12f, 1, 0.25f);
}

// The order of the checks matters: the computer's turn leaves the count of rolls at 3, which would
// otherwise read as a call to roll.
const StringaTradotta* SheetLook::Prompt() const {
    if (game_->currentPlayer == NOBODY || game_->turns < 0 || game_->gameWon()) return nullptr;
    if (game_->IsBotTurn()) return &botPrompt;
    // Keeps the present prompt during a roll, when the count has already dropped but the dice
    // don't show their values yet.
    if (game_->rollingDice) return shownPrompt_;
    if (game_->turns == ROLLS) return &rollPrompt;
    return game_->AllDicesSelected() ? &writePrompt : &keepPrompt;
}

void SheetLook::SetMood(Face::Mood mood) {
    for (const Ref<Character>& head : heads)
        if (head->player == game_->currentPlayer) head->mood = mood;
}

void SheetLook::ShowRoll(bool areAllEqual) {
    AudioManagerExtensionMethod::Play(landSound, {.randomPitch = 0.06f});
    SetMood(areAllEqual ? Face::Mood::Cheer : Face::Mood::Eager);
    journal->Note(areAllEqual ? "five_alike" : "rolled");
}

// Offers that bring points stand out from the zeros.
void SheetLook::ShowOffer(RowElement& cell, int value) {
    // Both cases set opacity and scale, because a cell keeps them from the roll before: an offer
    // of 0 may become 12 and must stand out again.
    cell.colorSchemeForTeamMatch.backgroundButton->color.a = value > 0 ? 1 : 0.25f;
    cell.numberText->object.SetLocalScale(value > 0 ? 1 : 0.7f);
    if (value > 0) RastelTween::Punch(cell.object, 1.1f, 1, 0.2f);
}

void SheetLook::ShowWriting(RowElement& cell, int value) {
    // From 20 points there is cheer, at 0 a pout; 1 to 19 leave mood and sound as they are.
    const bool isGreat = value >= 20;
    // Undoes the shrinking that a worthless offer received in ShowOffer.
    cell.numberText->object.SetLocalScale(1);
    if (value > 0)
        points->Show("+" + std::to_string(value), cell.player, cell.object.PointToWorld({0, 0.45f}));
    if (isGreat || value == 0) {
        SetMood(isGreat ? Face::Mood::Cheer : Face::Mood::Pout);
        AudioManagerExtensionMethod::Play(isGreat ? goodSound : zeroSound);
    }
    Run(Scribble(cell.object.PointToWorld({0.16f, -0.06f})));
}

Routine SheetLook::Scribble(Vec3 place) {
    // The place comes in world coordinates, while the animation sets positions relative to the
    // pencil's parent.
    const Vec3 tip = pencil->Parent()->PointToLocal(place);
    pencil->SetActive(true);
    co_await OverTime(0.7f, [&](float part) {
        // The pencil circles three and a half times; over the last 30 percent it also slides off
        // to the lower right and shrinks to nothing.
        const float away = InverseLerp(0.7f, 1.0f, part), angle = part * 7 * PI;
        pencil->SetLocalPosition(tip + Vec3(0.07f * std::cos(angle), 0.09f * std::sin(angle), 0) +
                                 Vec3(1.2f, -0.6f, 0) * away);
        pencil->SetLocalScale(1 - away * away);
    });
    pencil->SetActive(false);
}

void SheetLook::ShowFullColumn() { AudioManagerExtensionMethod::Play(columnSound); }

void SheetLook::ShowExplanation(bool isOpen) {
    AudioManagerExtensionMethod::Play(isOpen ? openSound : closeSound);
}

DESCRIBE(YazyScaler, Component) { FIELDS(mainCamera, dialogue, left, right); }

void YazyScaler::OnStarted() {
    // Panel and board are compared in screen pixels. A panel of 600 over a board of 450 is scaled
    // to 0.75; a narrower one keeps its size.
    const auto pixelsBetween = [&](Vec3 from, Vec3 to) {
        return std::abs(mainCamera->WorldToScreen(from).x - mainCamera->WorldToScreen(to).x);
    };
    const Object& panel = dialogue->object;
    const float width = pixelsBetween(panel.Position(), panel.PointToWorld({dialogue->Size().x, 0}));
    object.SetLocalScale(std::min(1.0f, pixelsBetween(left->Position(), right->Position()) / width));
}

} // namespace Ostrevan::NPlayers::Yazy
