/*
 * Shows damage, healing and misses as numbers that pop up, are kept on screen and report when they
 * are done. Both widgets work alike: ShowDamage fills in the text and style and starts a Show
 * task, which hides the number for a frame, places it, restarts its tweens, waits and runs the
 * callback. CombatDamagesHUD gets its place from a target object and can follow it, while
 * CombatDamagesUIHUD keeps the position read at the start.
 */
#include "combat/hud/overlays/CombatDamagesHUD.h"

#include "combat/hud/Easing.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/motion/Tween.h"
#include "engine/ui/widgets/UIRoot.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(DamageTextColor, textType, topColor, bottomColor, outlineColor, icon, tip, tipSprite, fontSize)
DESCRIBE_MEMBERS(DamageRestriction, restrictionType, spriteName, text, topColor, bottomColor, outlineColor)
DESCRIBE_MEMBERS(CombatDamagesHUD, DamagesLabel, TipLabel, TipSprite, DamageSprite, DamageMotions, RestrictionLabel,
                 RestrictionSprite, ClampRectMargin, DamageText, Restriction)
DESCRIBE_MEMBERS(CombatDamagesUIHUD, DamagesLabel, DamageMotion, ClampRectMargin, DamageText)

static void ShowTextOrHide(Label& label, const std::string& id) {
    label.SetText(id.empty() ? "" : Localizer::GetString(id));
    label.GetSceneObject().SetActive(!id.empty());
}

static void ShowSpriteOrHide(Sprite& sprite, const std::string& name) {
    sprite.SetSpriteName(name);
    sprite.GetSceneObject().SetActive(!name.empty());
}

void DamageTextColor::ApplyTo(Label& label) const {
    label.SetGradientColours(topColor, bottomColor);
    label.SetEffectColour(outlineColor);
    label.SetFontSize(fontSize);
}

void CombatDamagesHUD::OnCreated() {
    if (DamageMotions.empty()) Debug::LogError("DamageMotions is Empty!!!");
}

// RestrictionType has to be set before the call, and trackTarget after it, since it is cleared
// here. A call during an earlier show stops that one and replaces its callback.
void CombatDamagesHUD::ShowDamage(int32_t numDamages, SceneObject& spawn_point, const Vec3& where,
                                  eDamageTextType text_type, const Delegate<void()>& onComplete) {
    target = &spawn_point;
    offset = where;
    trackTarget = false;
    onShowComplete = onComplete;
    const bool isMiss = text_type == eDamageTextType::Miss;
    // A critical or blocked hit for 0 still prints "0"; other kinds leave the number empty and
    // rely on their tip or icon. An amount of -35 prints "35".
    const bool showsZero = text_type == eDamageTextType::Crit || text_type == eDamageTextType::Block;
    DamagesLabel->SetText(numDamages != 0 || showsZero ? ToText(std::abs(int64_t{numDamages})) : "");
    SetFontColor(text_type);
    SetRestriction(isMiss ? eRestrictionType::None : RestrictionType);
    StopTasks();
    // A miss lasts as long as its tweens plus 0.3 seconds. The old tasks are stopped before this
    // one starts, as StopTasks would otherwise end it too.
    StartTask(Show(isMiss ? GetTweenTime(GetSceneObject()) + 0.3f : SHOW_DURATION));
}

void CombatDamagesHUD::ShowMiss(SceneObject& spawn_point, const Vec3& where, const Delegate<void()>& onComplete) {
    ShowDamage(0, spawn_point, where, eDamageTextType::Miss, onComplete);
}

Task CombatDamagesHUD::Show(float seconds) {
    // The new text is laid out first, so that its bounds are known.
    ShowMotions(false);
    co_await NextFrame();
    // Without a target or a place for it, the number stays invisible and the show ends at once,
    // but the callback still runs.
    if (const auto place = GetPlace()) {
        SceneObject& number = GetSceneObject();
        ShowMotions(true);
        RestartTweensBelow(number);
        number.SetLocalPosition(ScreenPlacement::KeepOnScreen(number, *place, ClampRectMargin));
        co_await Seconds(seconds);
    }
    OnShowComplete();
}

// Both members are emptied before the callback runs, so whatever it stores in them is not wiped
// afterwards.
void CombatDamagesHUD::OnShowComplete() {
    target = nullptr;
    std::exchange(onShowComplete, {})();
}

// Follows the target without KeepOnScreen, so a tracked number may leave the screen. With no place
// to be had, it stays where it was.
void CombatDamagesHUD::OnFrame() {
    const auto place = trackTarget ? GetPlace() : std::nullopt;
    if (place) GetSceneObject().SetLocalPosition(*place);
}

// The tip shares the number's colours and size. A type without a style in DamageText changes
// nothing, so the look of the previous show remains.
void CombatDamagesHUD::SetFontColor(eDamageTextType text_type) {
    const auto style = std::ranges::find(DamageText, text_type, &DamageTextColor::textType);
    if (style == DamageText.end()) return;
    style->ApplyTo(*DamagesLabel);
    style->ApplyTo(*TipLabel);
    ShowTextOrHide(*TipLabel, style->tip);
    ShowSpriteOrHide(*TipSprite, style->tipSprite);
    // The prefix is added to a filled name alone; otherwise an empty icon would become
    // "DamageIcon_" and not be hidden.
    ShowSpriteOrHide(*DamageSprite, style->icon.empty() ? "" : "DamageIcon_" + style->icon);
}

// A type that Restriction doesn't list leaves the note as it is, so clearing an earlier note takes
// an entry for None with empty text and sprite.
void CombatDamagesHUD::SetRestriction(eRestrictionType type) {
    const auto note = std::ranges::find(Restriction, type, &DamageRestriction::restrictionType);
    if (note == Restriction.end()) return;
    RestrictionLabel->SetGradientColours(note->topColor, note->bottomColor);
    RestrictionLabel->SetEffectColour(note->outlineColor);
    ShowTextOrHide(*RestrictionLabel, note->text);
    ShowSpriteOrHide(*RestrictionSprite, note->spriteName);
}

void CombatDamagesHUD::ShowMotions(bool shown) {
    // Hidden by alpha, which keeps the objects active for the layout that Show waits for.
    for (const Ref<Widget>& part : DamageMotions) part->SetAlpha(shown ? 1 : 0);
}

std::optional<Vec3> CombatDamagesHUD::GetPlace() const {
    return target ? ScreenPlacement::FromWorld(GetSceneObject(), target->ToWorld(offset)) : std::nullopt;
}

// The minus is put before the amount as it is, so 250 becomes "-250"; callers pass damage as a
// positive number.
void CombatDamagesUIHUD::ShowDamage(int32_t numDamages, SceneObject& spawn_point, const Delegate<void()>& onComplete) {
    DamagesLabel->SetText("-" + ToText(numDamages));
    if (!DamageText.empty()) DamageText.front().ApplyTo(*DamagesLabel);
    StopTasks();
    StartTask(Show(spawn_point.GetPosition(), onComplete));
}

// The position and the callback are taken by value because the task outlives the call that started
// it; references could dangle after the first wait.
Task CombatDamagesUIHUD::Show(Vec3 worldPosition, Delegate<void()> onComplete) {
    DamageMotion->SetAlpha(0);
    co_await NextFrame();
    SceneObject& number = GetSceneObject();
    DamageMotion->SetAlpha(1);
    RestartTweensBelow(number);
    const Vec3 place = ScreenPlacement::FromPixels(number, UIRoot::ToPixels(worldPosition));
    number.SetLocalPosition(ScreenPlacement::KeepOnScreen(number, place, ClampRectMargin));
    co_await Seconds(CombatDamagesHUD::SHOW_DURATION);
    onComplete();
}

}  // namespace game
