// What one side of the table sees beside the statement: the countdown on the hat, the verdict, and how the
// rabbit and the players take it. It changes no outcome.
#include "games/common/FloatingTexts.h"
#include "games/party_one/math_magic/AnimationHandler.h"
#include "games/party_one/math_magic/MathHandler.h"
#include "runtime/ui/Graphic.h"

namespace Ostrevan::Brisolas::MathMagic {

// With the signs that children know from school, and evenly spaced.
static std::string Typeset(std::string_view statement) {
    std::string text;
    for (const char each : statement) {
        if (each == '*')
            text += "×";
        else if (each == '/')
            text += "÷";
        else if (each == '-')
            text += "−";
        else if (each != ' ' || !text.ends_with(' '))
            text += each;
    }
    return text;
}

class Theatre : public Component {
public:
    Ref<MathHandler> math;
    Ref<AnimationHandler> animation;
    Ref<FloatingTexts> texts;
    Ref<Label> statement;
    Ref<TextRenderer> seconds;
    Ref<ShapeRenderer> ring;
    Ref<Graphic> frame; // of the card; takes the colour of who pressed
    Ref<Object> verdictTrue, verdictFalse;
    Ref<Object> trunk; // stands in for a second player
    Ref<Face> rabbit;
    Ref<Particles> stars, smoke;
    SoundRef enterSound, tickSound; // on one side only

    void OnStarted() override {
        frameColor_ = frame->color;
        rabbitHome_ = rabbit->object.LocalPosition();
        for (Character* figure : object.AllInChildren<Character>()) players_.push_back({*figure});
        trunk->SetActive(players_.size() < 2);
    }

    // The template calls these two also on the upper stage when that is switched off.
    void Enter() {
        if (!IsActive()) return;
        statement->text = Typeset(math->fullTaskText);
        frame->color = frameColor_;
        ShowCountdown(true);
        verdictTrue->SetActive(false);
        verdictFalse->SetActive(false);
        SetRabbit(Face::Mood::Calm, 0);
        for (const Spectator& each : players_) each.figure->mood = Face::Mood::Calm;
        if (enterSound) AudioManagerExtensionMethod::Play(enterSound);
    }

    void ShowVerdict(Giocatore giocatore) {
        if (!IsActive()) return;
        const Player presser = GiocatoreMethods::ToPlayer(giocatore);
        const bool isTrue = math->CheckAnswerIsCorrect();
        frame->color = PlayerMethods::GetColor(presser);
        ShowCountdown(false); // beside a "+1" it would read as one more sum
        Object& verdict = isTrue ? *verdictTrue : *verdictFalse;
        verdict.SetActive(true);
        verdict.GetInChildren<Label>()->text = math->workedOut;
        RastelTween::Punch(verdict, 1.2f, 1, 0.25f);
        SetRabbit(isTrue ? Face::Mood::Cheer : Face::Mood::Pout, isTrue ? 0.14f : -0.2f);
        (isTrue ? stars : smoke)->Play();
        for (Spectator& each : players_) React(each, presser, isTrue);
        if (GameView::instance->finished()) Character::ShowEnd(object);
    }

    void OnFrame() override {
        const TextRenderer& timer = *animation->timerText;
        const float left = animation->countdownTimer;
        ring->amount = InverseLerp(animation->timerDelay, animation->timerMaxValue, left);
        seconds->text = timer.text;
        ring->color.a = seconds->color.a = timer.color.a;
        const long second = std::lround(left);
        if (std::exchange(second_, second) > second && (second == 1 || second == 2)) {
            RastelTween::Punch(seconds->object, 1.4f, 1, 0.25f);
            if (tickSound) AudioManagerExtensionMethod::Play(tickSound);
        }
    }

private:
    struct Spectator {
        Ref<Character> figure;
        long long score = 0;
    };

    void React(Spectator& spectator, Player presser, bool isTrue) {
        Character& figure = *spectator.figure;
        const long long score = GameView::instance->scores().Get(figure.player);
        const long long gain = score - std::exchange(spectator.score, score);
        // Between its feet and the hat, where it hides neither the statement nor the face.
        const float inwards = figure.object.LocalPosition().x > 0 ? -0.75f : 0.75f;
        if (gain != 0)
            texts->Show(Typeset((gain > 0 ? "+" : "") + std::to_string(gain)), figure.player,
                        figure.object.PointToWorld({inwards, 0}));
        if (gain > 0) figure.mood = Face::Mood::Cheer;
        if (gain < 0 || (figure.player == presser && !isTrue)) figure.mood = Face::Mood::Pout;
        if (figure.player == presser) figure.Heave();
    }

    void ShowCountdown(bool isShown) {
        seconds->SetEnabled(isShown);
        ring->SetEnabled(isShown);
    }

    void SetRabbit(Face::Mood mood, float height) {
        rabbit->mood = mood;
        RastelTween::Muovi(rabbit->object, rabbitHome_ + Vec3(0, height, 0), 0.25f)
            ->SetLocalCoordinate()
            ->SetCurvaAnimazione(TipoCurvaAnimazione::BackOut);
    }

    std::vector<Spectator> players_;
    Color frameColor_;
    Vec3 rabbitHome_;
    long second_ = 0;
};

DESCRIBE(Theatre, Component) {
    FIELDS(math, animation, texts, statement, seconds, ring, frame, verdictTrue, verdictFalse, trunk, rabbit,
           stars, smoke, enterSound, tickSound);
    OPERATIONS(Enter, ShowVerdict);
}

} // namespace Ostrevan::Brisolas::MathMagic
