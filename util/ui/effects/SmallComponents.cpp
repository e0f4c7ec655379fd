/*
 * Four components that do not depend on each other. Two work every frame: one anchors its element
 * to the safe area, the other copies the rotation of a shadow's caster. The other two act when
 * they are called: one writes and tints level labels and restarts the effect of a new level, the
 * other fades or tints a group of sprites. Both of these save the colours they start from, which
 * has to happen before their first change, or a reset would bring back a tint.
 */
#include "util/ui/effects/SmallComponents.h"

#include "framework/tween/RastelTween.h"
#include "runtime/animate/Animator.h"
#include "runtime/draw/Drawing.h"
#include "shared/utils/ScreenUtil.h"
#include "util/checks/Enforce.h"

namespace Ostrevan::HalvexShared {

DESCRIBE(KeepInSafeAreaTight, Component) {
    type.Order(-999);
    // OnFrame uses the Element without a null check.
    type.Needs<Element>();
}

void KeepInSafeAreaTight::OnFrame() {
    const Vec2 screen = drawing->ScreenSize();
    const Rect area = Shared::Utils::ScreenUtil::safeArea();
    // A screen without size would mean a division by zero; nothing is recorded then, so the next
    // frame tries again. The screen is compared as well as the area, because anchors are
    // fractions: a height of 2190 is 0.936 of 2340 but 0.9125 of 2400.
    if (screen.x <= 0 || screen.y <= 0 || (area == lastSafeArea && screen == lastScreen_)) return;
    lastSafeArea = area;
    lastScreen_ = screen;
    const auto part = [screen](Vec2 point) { return Vec2(point.x / screen.x, point.y / screen.y); };
    object.Get<Element>()->anchor = {part(area.min), part(area.Max())};
}

// ---- GameLevel ----

DESCRIBE(GameLevel, Component) {
    FIELDS(levelText, newLevelEffect, levelTextString);
    MAY_BE_NONE(difficultyText);
    OPERATIONS(SetTextColor, ResetTextColor, SetDifficulty, TriggerLevelUpAnimation, ClearLevelText);
}

void GameLevel::SetTextColor(Color c) {
    // Saved at the first tint alone; later tints and resets leave it as it is.
    if (!originalTextColor) originalTextColor = levelText->color;
    levelText->color = c;
}

void GameLevel::ResetTextColor() {
    if (originalTextColor) levelText->color = *originalTextColor;
}

void GameLevel::SetDifficulty(Difficulty difficulty) {
    difficultyText->text = DifficultyExtensions::ToCamelCaseString(difficulty);
}

void GameLevel::SetLevel(int level, bool doLevelUpAnimation) {
    levelText->text = levelTextString.FormatString(level);
    if (doLevelUpAnimation) TriggerLevelUpAnimation();
}

void GameLevel::TriggerLevelUpAnimation() {
    // Off and on again, since the effect plays on being switched on and may still be on from the
    // last level. An animator at time 0 is left in its state, which its caller may have chosen;
    // the others go back to their first state.
    newLevelEffect->SetActive(false);
    newLevelEffect->SetActive(true);
    // An animator would go on where it was.
    for (Animator* animator : newLevelEffect->AllInChildren<Animator>())
        if (animator->Time() > 0) animator->Play(animator->states[0].name);
}

void GameLevel::ClearLevelText() {
    levelText->text.clear();
    newLevelEffect->SetActive(false);
}

// ---- ShadowPositioner ----

DESCRIBE(ShadowPositioner, Component) { MAY_BE_NONE(_parentTransform); }

void ShadowPositioner::UpdateShadowPosition() {
    // Without a living caster the shadow keeps its last rotation.
    if (Enforce::NotNullAlive(_parentTransform)) object.SetRotation(_parentTransform->Rotation());
}

// ---- SpriteGroup2 ----

DESCRIBE(SpriteGroup2, Component) {
    FIELDS(alpha, color, spriteRendererList, initialColors);
    OPERATIONS(FetchChildren, SaveInitialValues, ResetInitialValues, SetAlpha, SetColore, FadeOut,
               SetAlfaEditor, SetColoreEditor, Reset);
}

void SpriteGroup2::OnCreated() {
    // Sprites named by content are kept as they are. Their colours are then saved by the first
    // SetAlpha, if content gave too few.
    if (spriteRendererList.empty()) Reset();
}

void SpriteGroup2::Reset() {
    FetchChildren();
    SaveInitialValues();
}

void SpriteGroup2::FetchChildren() {
    const auto found = object.AllInChildren<SpriteRenderer>();
    spriteRendererList.assign(found.begin(), found.end());
}

void SpriteGroup2::SaveInitialValues() {
    initialColors.clear();
    // A missing sprite gets an entry too, so that both lists share their indices.
    for (const auto& sprite : spriteRendererList) initialColors.push_back(sprite ? sprite->color : Color());
}

void SpriteGroup2::ResetInitialValues() {
    for (std::size_t i = 0; i < std::min(initialColors.size(), spriteRendererList.size()); ++i)
        if (spriteRendererList[i]) spriteRendererList[i]->color = initialColors[i];
}

void SpriteGroup2::SetAlpha(float alfa) {
    color.a = alfa;
    // Has to come before the loop, which reads a saved colour for each index.
    if (initialColors.size() < spriteRendererList.size()) SaveInitialValues();
    // Multiplies the saved alpha, not the present one, so repeated calls do not add up: 0.5 at
    // half is 0.25 each time.
    for (std::size_t i = 0; i < spriteRendererList.size(); ++i)
        if (spriteRendererList[i]) spriteRendererList[i]->color.a = initialColors[i].a * alfa;
}

void SpriteGroup2::SetColore(Color colore) {
    alpha = colore.a;
    // Replaces the whole colour, alpha included. The saved colours stay, so ResetInitialValues can
    // undo it.
    for (const auto& sprite : spriteRendererList)
        if (sprite) sprite->color = colore;
}

void SpriteGroup2::FadeOut(float duration) {
    // Starts at the full saved alpha, whatever factor was set before.
    RastelTween::Valore(object, 1.0f, 0.0f, duration)
        ->SetOnUpdate(Callback<void(float)>(this, &SpriteGroup2::SetAlpha));
}

} // namespace Ostrevan::HalvexShared
