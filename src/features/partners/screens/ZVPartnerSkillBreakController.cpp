/*
 * Shows one skill of a partner, with its experience now and after one more break, and sends the
 * request for that break. SetMenuData stores the partner and the skill, so it has to run before
 * OnAddToStack, which draws them. Choosing another skill and the reply to a request both end in
 * Draw, which reads the values anew.
 */
#include "features/partners/screens/ZVPartnerSkillBreakController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/Label.h"
#include "features/partners/ZVPartnerConfig.h"
#include "features/partners/ZVPartnerDataManager.h"
#include "gamedata/templates/heroes/SkillTemplateManager.h"
#include "render/atlas/DynamicUISprite.h"
#include "shell/util/text/StringManager.h"
#include "ui/common/progress/GetShare.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ZVPartnerSkillBreakController, CommonSkillIcon, ActiveSkillIcon, PassiveSkillIcon, CommonSelect,
                 ActiveSelect, PassiveSelect, CurSelectSkillIcon, NameLabel, DescLabel, LevelLabel, CurExpSlider,
                 NextExpSlider, OnCommonSkillBtnClick, OnPassiveSkillBtnClick, OnActiveSkillBtnClick, OnSkillBreakClick)

static constexpr int32_t kExpPerBreak = 200;

void ZVPartnerSkillBreakController::SetMenuData(const Value& param) {
    // The parameter is either a table with "partner" and "skill" or the partner alone. A table
    // without "skill" selects the SkillType of value 0, a lone partner the active skill. If no
    // partner is found, Draw and the break button do nothing.
    const Table* choice = param.As<Table>();
    const auto* partner = (choice ? (*choice)["partner"] : param).As<PartnerPtr>();
    curPartnerData = partner ? *partner : nullptr;
    // Whoever presses the button beside a skill would otherwise train another one.
    curSelect = choice ? static_cast<SkillType>(Dot::Integer("skill", *choice, 0)) : SkillType::Active;
}

Task ZVPartnerSkillBreakController::OnAddToStack() {
    // Drawn before the base class is awaited, so the content is already there while that runs.
    SetCurSelect(curSelect);
    co_await Super::OnAddToStack();
}

Task ZVPartnerSkillBreakController::OnRemoveFromStack() {
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

void ZVPartnerSkillBreakController::SetCurSelect(SkillType type) {
    curSelect = type;
    CommonSelect->SetActive(type == SkillType::Common);
    PassiveSelect->SetActive(type == SkillType::Passive);
    ActiveSelect->SetActive(type == SkillType::Active);
    // Comes last, as Draw reads curSelect.
    Draw();
}

void ZVPartnerSkillBreakController::Draw() {
    if (!curPartnerData) return;
    const auto getSkill = [this](SkillType type) {
        return SkillTemplateManager::Instance().GetTemplate(curPartnerData->SkillId(type));
    };
    for (const auto& [icon, type] : {std::pair(CommonSkillIcon, SkillType::Common),
                                     {ActiveSkillIcon, SkillType::Active},
                                     {PassiveSkillIcon, SkillType::Passive}}) {
        // An icon whose skill has no template keeps its sprite.
        if (const auto skill = getSkill(type)) icon->SetSpriteName(skill->Icon);
    }

    const int32_t level = curPartnerData->SkillLevel(curSelect);
    const double exp = ZVPartnerDataManager::Instance().GetPartnerCurSkillLevelExp(curPartnerData->StatId, curSelect);
    // The amount needed depends on the current level, so the bars get a new scale when the level
    // rises.
    const int32_t needed = ZVPartnerConfig::SKILL_BREAK_LEVEL_EXP[level];
    LevelLabel->SetText(Localizer::Format("ID_PARTNER_LEVEL", level));
    CurExpSlider->SetValue(GetShare(exp, needed));
    // Previews one break: with 300 of 1000, the first bar gets the share of 300 and this one that
    // of 500. OnSkillBreakClick sends the same constant, which keeps preview and request in step.
    NextExpSlider->SetValue(GetShare(exp + kExpPerBreak, needed));

    const auto skill = getSkill(curSelect);
    // The level and the bars don't need the template and are already drawn; only icon, name and
    // description are left as they were.
    if (!skill) return;
    CurSelectSkillIcon->SetSpriteName(skill->Icon);
    NameLabel->SetText(skill->Name);
    DescLabel->SetText(StringManager::ChangeDescription(skill->Description, level));
}

void ZVPartnerSkillBreakController::OnSkillBreakClick() {
    const int32_t skillId = curPartnerData ? curPartnerData->SkillId(curSelect) : 0;
    // Covers both a missing partner, which gives 0, and a skill without a valid id.
    if (skillId < 1) return;
    auto& partners = ZVPartnerDataManager::Instance();
    // A failed check carries its own message, which is shown in place of sending the request.
    if (const PartnerCheck check = partners.IsCanSkillBreak(curPartnerData->StatId); !check) return check.ShowMessage();
    // The callback ignores the result and redraws either way.
    partners.SkillBreak(curPartnerData->HeroId, skillId, kExpPerBreak, {this, [this](bool) { Draw(); }});
}

}  // namespace game
