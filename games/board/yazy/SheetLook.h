// What makes the sheet lively and easy to read, and changes no outcome.
#pragma once

#include "games/board/yazy/Sheet.h"
#include "games/common/FloatingTexts.h"

class Element;

namespace Ostrevan::NPlayers::Yazy {

class SheetLook : public Component {
public:
    Vec2 columnsSpan;                  // from left to right; fewer players get wider columns,
    float widestColumn = 0;            // and what these leave, the labels
    std::vector<Ref<Character>> heads; // each stands over its column
    Ref<Object> cornerProps;           // they lie where a third and a fourth player have their buttons
    Ref<Object> pencil;
    Ref<FloatingTexts> points;
    SoundRef landSound, goodSound, zeroSound, columnSound, openSound, closeSound;
    // Says what to do now.
    Ref<TextRenderer> prompt;
    StringaTradotta rollPrompt, keepPrompt, writePrompt, botPrompt;

    void ShowRoll(bool areAllEqual);
    void ShowOffer(RowElement& cell, int value);
    void ShowWriting(RowElement& cell, int value);
    void ShowFullColumn();
    void ShowExplanation(bool isOpen);

    void OnStarted() override;
    void OnLateFrame() override;

private:
    void WidenLabels(float by);
    void SetMood(Face::Mood mood);
    const StringaTradotta* Prompt() const;
    Routine Scribble(Vec3 place);

    Ref<YazyController> game_;
    const StringaTradotta* shownPrompt_ = nullptr;
};

// Keeps the explanation no wider than the board.
class YazyScaler : public Component {
public:
    Ref<Camera> mainCamera;
    Ref<Element> dialogue;
    Ref<Object> left, right;

    void OnStarted() override;
};

} // namespace Ostrevan::NPlayers::Yazy
