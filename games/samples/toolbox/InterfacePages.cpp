// The pages of the keyboard, the hints, dark mode and the tile grid.
#include "games/common/Game.h"
#include "runtime/ui/Shape.h"
#include "util/scene/FlexGrid.h"
#include "util/ui/dark_mode/DarkMode.h"
#include "util/ui/dark_mode/HalvexSharedUserSettings.h"
#include "util/ui/effects/SmallComponents.h"
#include "util/ui/keyboard/Keyboard.h"
#include "util/ui/toasts/ToastHint.h"

namespace Ostrevan::Samples {

using namespace HalvexShared;

class KeysPage : public Component {
public:
    Ref<Keyboard> keyboard;
    Ref<Label> typed;
    Ref<Object> marks;

    void OnStarted() override {
        keyboard->Init(language_, true, {this, &KeysPage::Type}, {},
                       [](KeyBase& key) { RastelTween::Punch(key.object.Child(0), 0.8f, 1, 0.2f); });
    }
    void NextLayout() {
        // Goes round the first three languages by number: 2 becomes (2 + 1) % 3 = 0.
        language_ = HalvexShared::Language((int(language_) + 1) % 3);
        keyboard->Reset(language_, true);
        // GiveHints dims keys and leaves marks, and neither may stay on the new layout.
        for (const Ref<KeyBase>& key : keyboard->Keys()) key->object.Get<CanvasGroup>()->alpha = 1;
        for (Object& mark : marks->Children()) mark.Destroy();
    }
    void GiveHints() {
        const auto crossOut = [](KeyBase& key) {
            key.SetRBInteractable(false);
            key.object.Get<CanvasGroup>()->alpha = 0.4f;
        };
        keyboard->GiveHints("breeze", 3, crossOut, marks);
    }

private:
    void Type(KeyBase& key) {
        std::string& text = typed->text;
        if (key.KeyCode == KeyBase::backspace && !text.empty()) text.pop_back();
        if (text.size() < 16) text += key.Text;
    }

    HalvexShared::Language language_ = HalvexShared::Language::English;
};

DESCRIBE(KeysPage, Component) {
    FIELDS(keyboard, typed, marks);
    OPERATIONS(NextLayout, GiveHints);
}

class HintPage : public Component {
public:
    Ref<ToastHint> hint;
    std::vector<Ref<Object>> targets;

    void PointAtOther(int tapped) {
        // 1 - tapped turns 0 into 1 and 1 into 0, so tapped must be one of these two.
        hint->ShowToast("Now try the other one.", 3,
                        {.pointAt = targets[1 - tapped], .pointAtDir = PointDir::UpLeft});
    }
};

DESCRIBE(HintPage, Component) {
    FIELDS(hint);
    NOT_EMPTY(targets);
    OPERATIONS(PointAtOther);
}

// The setting is stored, so the page leaves it as it found it.
class DarkPage : public Component {
public:
    // isSwitched_ tells whether the number of switches so far is odd, that is, whether the setting
    // differs from what the page found. OnDisabled then switches once more, which also clears the
    // flag for the next visit.
    void Switch() {
        HalvexSharedUserSettings& settings = HalvexSharedUserSettings::Instance();
        settings.SetDarkModeEnabled(!settings.DarkModeEnabled());
        object.Get<DarkModeToggler>()->Apply();
        isSwitched_ = !isSwitched_;
    }
    void OnDisabled() override {
        if (isSwitched_) Switch();
    }

private:
    bool isSwitched_ = false;
};

DESCRIBE(DarkPage, Component) { OPERATIONS(Switch); }

class Lamp : public Component, public PointerHandler {
public:
    bool isOn = false;

    // Changes this lamp alone. Neighbours are changed through it and not through a click, so a tap
    // does not spread over the grid.
    void Light(bool on) {
        isOn = on;
        const Palette::Tone tone = on ? Palette::Orange : Palette::White;
        object.Get<Shape>()->color = tone.face;
        object.Get<Shape>()->edge = tone.edge;
    }
    void OnPointerClick(PointerEvent&) override;
};
class LampGrid : public FlexGrid<Lamp> {};

DESCRIBE(Lamp, Component) {}
DESCRIBE(LampGrid, Component) {}

// A lamp does not know its place, so it looks for itself in the grid and then flips the lamps
// beside, above and below it: together with its own, five at most.
void Lamp::OnPointerClick(PointerEvent&) {
    const LampGrid& grid = *object.GetInParents<LampGrid>();
    Light(!isOn);
    for (const auto& [lamp, x, y] : grid.AllTilesWithPos())
        if (lamp.Get() == this)
            for (const auto& next : grid.AllNonDiagonalNeighbours(x, y)) next.tile->Light(!next.tile->isOn);
}

class GridPage : public Component {
public:
    Ref<LampGrid> grid;

    void OnStarted() override { NextSize(); }
    void NextSize() {
        // Levels run 1, 2, 3, 4 and then 1 again, as 4 % 4 + 1 = 1. The grids are 3 by 3, 4 by 4,
        // 5 by 5 and 6 by 5, since the second measure stops at 5.
        level_ = level_ % 4 + 1;
        grid->SetNumTiles(level_ + 2, std::min(level_ + 2, 5), true);
        // Each size starts dark, whatever was lit before.
        for (const Ref<Lamp> lamp : grid->AllTiles()) lamp->Light(false);
        object.Get<GameLevel>()->SetLevel(level_, true);
    }

private:
    int level_ = 0;
};

DESCRIBE(GridPage, Component) {
    FIELDS(grid);
    OPERATIONS(NextSize);
}

} // namespace Ostrevan::Samples
