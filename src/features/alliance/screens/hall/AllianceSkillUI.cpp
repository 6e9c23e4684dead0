/*
 * Shows each alliance skill with its level, bonus and next price, and sends the request to learn
 * it. A change of the skill data runs OnSkillInfoUpdate, which refills every row that has a skill;
 * each row keeps its skill, level and price for the next tap. A successful reply writes the new
 * level into the shared skill dictionary and marks the same data as dirty, so that the screen
 * refreshes from there and not from the row.
 */
#include "features/alliance/screens/hall/AllianceSkillUI.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "features/alliance/AllianceUtil.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "gamedata/templates/constants/GameStringValue.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "ui/common/util/OpenGuarded.h"

namespace game {

using namespace QZ;

using namespace GameStringValue;

DESCRIBE_MEMBERS(AllianceSkillItem, SkillLevelLabel, SkillNameLabel, UpValueLabel, UpCostLabel, SkillIcon, LearnBtn,
                 OnLearnClick)
DESCRIBE_MEMBERS(AllianceSkillUI, LearnLevelUpperLimitLabel, CurAllianceDonateLabel, SkillItems)

static constexpr int32_t kSkillLearned = 902062;
static constexpr int32_t kNotEnoughAllianceGold = 902136;

/// In the order of AllianceSkillIconArr.
static constexpr const char* SkillNameArr[] = {
    MaxHP, PATK, MATK, PDEF, MDEF, Penetration, Spell_penetration, Damage_reduction, Heal_recover};

void AllianceSkillItem::UpdateInfo(const std::string& skillName, int32_t level) {
    SkillName = skillName;
    // A negative level counts as 0, which keeps the table index below valid.
    SkillLevel = std::max(level, 0);
    const auto& levels = AllianceConfig::Skills();
    // The signed size matters for an empty table: 0 < -1 is false, whereas an unsigned size would
    // wrap round. With 11 entries, level 9 still has a next level and costs what entry 10 says;
    // level 10 has none.
    const bool hasNextLevel = SkillLevel < std::ssize(levels) - 1;
    CostGold = hasNextLevel ? levels[SkillLevel + 1].CostDonate : 0;

    SkillNameLabel->SetText(Localizer::GetString("ID_" + skillName));
    SkillLevelLabel->SetText(SkillLevel);
    UpValueLabel->SetText("+" + ToText(AllianceConfig::GetSkillAttrValue(skillName)));
    UpCostLabel->SetText(hasNextLevel ? ToText(CostGold) : "-");
    // At the last level the cost is 0, so the dash isn't shown in red.
    const bool canPay = BalanceResourceUtil::GetUserAllianceGold() >= CostGold;
    UpCostLabel->SetColour(canPay ? GameColorValue::Write_Color : GameColorValue::Red_Color);
    // Lack of gold doesn't disable the button, so that a tap can explain the problem through
    // OnLearnClick.
    LearnBtn->SetClickable(hasNextLevel && SkillLevel < AllianceUtil::GetMaxSkillLevel());
}

void AllianceSkillItem::OnLearnClick() {
    if (BalanceResourceUtil::GetUserAllianceGold() < CostGold) return ShowMessage(kNotEnoughAllianceGold);
    // One request per row at a time; a tap during the wait is dropped without a message.
    if (!IsLearnOver) return;
    // The skill has been paid for, so the level must be stored even if the screen was closed before the reply.
    const auto onReply = [row = Ref(this), skill = SkillName, name = SkillNameLabel->GetText(),
                          level = SkillLevel + 1](bool success) {
        if (row) row->IsLearnOver = true;
        if (!success) return Debug::LogError("OnLearnClick fail");
        // The next level costs more.
        IgnoreSecondTap();
        // Skill and level were captured at the tap, because the row may have been refilled while
        // the request was under way.
        Alliance().Skills->SkillDic[skill] = level;
        ShowMessage(kSkillLearned, {{"0", name}});
        GameDataLumoxManager::Instance().SetDirty(AllianceMembership::skillDataId);
    };
    // If LearnSkill returns true, the flag becomes false and blocks the row until onReply sets it
    // again. If it returns false, the row stays usable.
    IsLearnOver = !Alliance().LearnSkill(SkillLevel, SkillName, onReply);
}

Task AllianceSkillUI::OnAddToStack() {
    whileOpen.Add(AllianceMembership::skillDataId, this, &AllianceSkillUI::OnSkillInfoUpdate);
    co_await Super::OnAddToStack();
}

void AllianceSkillUI::OnSkillInfoUpdate() {
    LearnLevelUpperLimitLabel->SetText(Localizer::Format("ID_LEVEL_FORMAT", AllianceUtil::GetMaxSkillLevel()));
    CurAllianceDonateLabel->SetText(BalanceResourceUtil::GetUserAllianceGold());
    // Stops at the shorter of the two lists: with seven rows only the first seven skills appear,
    // and rows beyond the ninth are left as they are.
    for (size_t i = 0; i < SkillItems.size() && i < std::size(SkillNameArr); ++i) {
        SkillItems[i]->SkillIcon->SetSpriteName(AllianceSkillIconArr[i]);
        SkillItems[i]->UpdateInfo(SkillNameArr[i], AllianceUtil::GetSkillLevel(SkillNameArr[i]));
    }
}

}  // namespace game
