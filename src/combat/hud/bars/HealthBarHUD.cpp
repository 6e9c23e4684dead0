/*
 * Draws one fighter's health, element, buffs, cooldown and aiming markers from values that its
 * borrower pushes in. Health takes two steps: SetHp changes the number at once, then OnFrame moves
 * TransitionHp towards it and fills the bar from that. Show can hide and restore the parts because
 * isVisible, attr, isConverged and buffs are stored apart from what is drawn. InitEnergyBar has to
 * build the cooldown row before UpdateEnergyBar can light it.
 */
#include "combat/hud/bars/HealthBarHUD.h"

#include "combat/hud/Easing.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "gamedata/templates/heroes/BuffTemplateManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(BuffIconItem, IconSprite, LeftTurnLabel)
DESCRIBE_MEMBERS(HealthBarHUD, container, healthProgressBarRenderer, healthBarHpColorRenderer, huoAttrRenderer,
                 shuiAttrRenderer, fengAttrRenderer, nameRenderer, hpRenderer, threatenFlag, convergeFlag, restrainFlag,
                 buffAnchor, BuffIconItems, EnergyBarTemplate)

constexpr size_t kBuffsPerPage = 4;
// Shared out among the segments, and also the upper limit for their number, so that a segment is
// at least 1 wide.
constexpr int kEnergyRowWidth = 256;

// A buff without a template, or whose template names no icon, gets a stock icon and a warning, so
// its slot is still filled.
static std::string GetBuffIcon(int32_t buffId) {
    const auto buff = BuffTemplateManager::Instance().GetTemplate(buffId);
    if (buff && !buff->Buff.empty()) return buff->Buff;
    Debug::LogWarning("buff icon is null for buffid:{0}", buffId);
    return "Combat_Icon_Buff_Baojijiangdi";
}

// Hp and Shield must be zero before EndTransition, which copies them into the animated values;
// otherwise the next fighter's bar would start from the last one's health.
void HealthBarHUD::Reset() {
    MaxHp = Shield = 0;
    SetHp(0);
    EndTransition();
    nameRenderer->SetText("");
    threatenFlag->SetActive(false);
    SetConverge(false);
    HideRestrainFlag();
    UpdateBuff({});
    InitEnergyBar(0, 0);
}

void HealthBarHUD::SetHp(int32_t value) {
    hp = value;
    hpRenderer->SetText(value);
}

void HealthBarHUD::EndTransition() {
    transition.reset();
    TransitionHp = hp;
    TransitionShield = Shield;
}

void HealthBarHUD::OnFrame() {
    if (hp != TransitionHp) AdvanceTransition();
    else transition.reset();
    TransitionShield = Shield;
    healthProgressBarRenderer->SetValue(MaxHp > 0 ? float(TransitionHp) / float(MaxHp) : 0);
}

// A changed target starts a new transition from the value on show, so a second hit in
// mid-animation doesn't make the bar jump. The last point is taken directly, which makes
// TransitionHp land exactly on hp and lets OnFrame drop the transition.
void HealthBarHUD::AdvanceTransition() {
    if (!transition || transition->to != hp) transition = {TransitionHp, hp};
    const bool isNear = std::abs(int64_t{hp} - TransitionHp) <= 1;
    TransitionHp = isNear ? hp : EaseIn(transition->from, hp, transition->time);
    transition->time += GetClock().delta;
}

void HealthBarHUD::SetAttr(eRoleAttr value) {
    attr = value;
    ShowAttrFlag(value);
}

void HealthBarHUD::ShowAttrFlag(eRoleAttr element) {
    fengAttrRenderer->GetSceneObject().SetActive(element == eRoleAttr::Feng);
    shuiAttrRenderer->GetSceneObject().SetActive(element == eRoleAttr::Shui);
    huoAttrRenderer->GetSceneObject().SetActive(element == eRoleAttr::Huo);
}

void HealthBarHUD::SetHpColor(const Colour& colour) {
    if (colour == Colour::green) healthBarHpColorRenderer->SetSpriteName("Combat_blood_Ziji");
    if (colour == Colour::red) healthBarHpColorRenderer->SetSpriteName("Combat_blood_Diren");
    if (colour == Colour::blue) healthBarHpColorRenderer->SetSpriteName("Combat_blood_Duiyou");
}

// isVisible is updated first because RefreshBuffIcons reads it. The element is hidden by passing
// None to ShowAttrFlag, which leaves attr untouched for the next show. Buff effects are scaled to
// 0 instead of being deactivated.
bool HealthBarHUD::Show(bool show) {
    if (std::exchange(isVisible, show) == show) return false;
    healthProgressBarRenderer->GetSceneObject().SetActive(show);
    nameRenderer->GetSceneObject().SetActive(show);
    hpRenderer->GetSceneObject().SetActive(show);
    EnergyBarTemplate->GetParent()->SetActive(show);
    ShowAttrFlag(show ? attr : eRoleAttr::None);
    convergeFlag->SetActive(show && isConverged);
    RefreshBuffIcons();
    for (auto* effect : buffAnchor->GetAllBelow<ParticleSystem>(Search::All))
        effect->GetSceneObject().SetLocalScale(Vec3(show ? 1 : 0));
    return true;
}

void HealthBarHUD::SetConverge(bool marked) {
    isConverged = marked;
    convergeFlag->SetActive(isVisible && marked);
}

// With more than four buffs a running page task is left alone, so frequent updates don't restart
// its three seconds; it reads the new list at its next turn. With four or fewer the task stops,
// and the page returns to 0 before the icons are drawn.
void HealthBarHUD::UpdateBuff(const std::vector<BuffData>& buffDatas) {
    buffs = buffDatas;
    if (buffs.size() > kBuffsPerPage) {
        if (!buffPaging.IsRunning()) buffPaging = StartTask(AlternateBuffPages());
        return;
    }
    buffPaging.Stop();
    buffPage = 0;
    RefreshBuffIcons();
}

Task HealthBarHUD::AlternateBuffPages() {
    for (buffPage = 0;; buffPage = 1 - buffPage) {
        RefreshBuffIcons();
        co_await Seconds(3);
    }
}

void HealthBarHUD::RefreshBuffIcons() {
    for (size_t slot = 0; slot < BuffIconItems.size(); ++slot) {
        const BuffIconItem& item = BuffIconItems[slot];
        // Counts back from the newest buff, which is last in the list. With 6 buffs, slot 1 of
        // page 1 has age 5 and shows index 0, while slot 2 has age 6 and is hidden. Two pages
        // reach ages 0 to 7, so older buffs are not shown.
        const size_t age = buffPage * kBuffsPerPage + slot;
        const bool isShown = isVisible && slot < kBuffsPerPage && age < buffs.size();
        item.RootNode().SetActive(isShown);
        if (!isShown) continue;
        const BuffData& buff = buffs[buffs.size() - 1 - age];
        item.IconSprite->SetSpriteName(GetBuffIcon(buff.Id));
        item.LeftTurnLabel->SetText(buff.GetMaxTurnStr());
    }
}

void HealthBarHUD::InitEnergyBar(int32_t init_num, int32_t total_num) {
    SceneObject& row = *EnergyBarTemplate->GetParent();
    for (SceneObject* segment : row.GetChildren()) {
        if (segment != EnergyBarTemplate.Get()) Destroy(segment);
    }
    totalCountdown = std::clamp(total_num, 0, kEnergyRowWidth);
    EnergyBarTemplate->SetActive(totalCountdown > 0);
    if (totalCountdown == 0) return;

    // Whole division: 5 segments become 51 wide and fill 255 of 256. The template is itself the
    // first segment, so the loop adds 4 copies, which take over the width set before cloning.
    const int width = kEnergyRowWidth / totalCountdown;
    EnergyBarTemplate->Get<Widget>()->SetWidth(width);
    for (int copies = 1; copies < totalCountdown; ++copies) Clone(*EnergyBarTemplate, &row);
    Grid& grid = *row.Get<Grid>();
    grid.cellWidth = float(width);
    grid.Reposition();
    UpdateEnergyBar(init_num);
}

// Lights the turns already waited: with a total of 5 and 2 left, the first 3 segments are on. A
// negative count lights the whole row; one above the total is logged and lights none.
void HealthBarHUD::UpdateEnergyBar(int32_t cd_num) {
    if (totalCountdown < 1) return;
    if (cd_num > totalCountdown) Debug::LogError("init_cd > total_num");
    int32_t lit = totalCountdown - std::max(cd_num, 0);
    for (SceneObject* segment : EnergyBarTemplate->GetParent()->GetChildren()) segment->SetActive(lit-- > 0);
}

// The acting fighter's advantage is tested first, then this fighter's. Equal elements, or None on
// either side, beat nothing and give the neutral marker.
void HealthBarHUD::SetRestrainFlag(eRoleAttr opponent_attr) {
    const auto beats = [](eRoleAttr a, eRoleAttr b) {
        using enum eRoleAttr;
        return (a == Shui && b == Huo) || (a == Huo && b == Feng) || (a == Feng && b == Shui);
    };
    if (beats(opponent_attr, attr)) ShowMarker(RestrainSpriteName);
    else ShowMarker(beats(attr, opponent_attr) ? BeRestrainSpriteName : NoRestrainSpriteName);
}

void HealthBarHUD::ShowMarker(const char* spriteName) {
    restrainFlag->SetSpriteName(spriteName);
    restrainFlag->GetSceneObject().SetActive(true);
}

}  // namespace game
