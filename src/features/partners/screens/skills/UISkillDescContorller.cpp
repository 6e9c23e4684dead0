/*
 * Fills a skill's tooltip and handles its use button. Each time it is enabled, Refresh parses the
 * target, looks up the skill's template and sets the icon, texts and damage marks. The button is
 * set up separately by SetUseState, which stores the callback that OnUseClick later runs before it
 * closes the surrounding screen.
 */
#include "features/partners/screens/skills/UISkillDescContorller.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "gamedata/templates/heroes/SkillTemplateManager.h"
#include "playerdata/widgets/DataLookup.h"
#include "render/atlas/DynamicUISprite.h"
#include "shell/util/text/StringManager.h"
#include "ui/common/util/ZVUIUtil.h"
#include "ui/framework/stack/UIController.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UISkillDescContorller, m_Icon, m_SkillName, m_Inmidiatly, m_Context, m_StatsDesc, m_DamageTypeList,
                 m_UseBtn, OnUseClick)

void UISkillDescContorller::Refresh() {
    const auto target = DataLookup::GetLookupData<std::string>(UITooltipManager::kTarget);
    // The target "1001,5" gives the id 1001 and the level 5, and a level that isn't a number
    // becomes 1. Without a comma, substr(0, npos) takes the whole text as the id.
    const size_t comma = target.find(',');
    if (comma != target.npos) skillLevel = ParseInt32(target.substr(comma + 1)).value_or(1);
    const auto id = ParseInt32(target.substr(0, comma));
    const auto skill = id ? SkillTemplateManager::Instance().GetTemplate(*id) : nullptr;
    if (!skill) return;

    m_Icon->SetSpriteName(skill->Icon);
    m_SkillName->SetText(skill->Name);
    m_Inmidiatly->SetActive(skill->ExecImmediately);
    ShowMarks(*skill);
    m_Context->SetText(StringManager::ChangeDescription(skill->Description, skillLevel));
    m_StatsDesc->SetText(GetStatsDesc(*skill));
}

void UISkillDescContorller::ShowMarks(const SkillTemplate& skill) {
    // The code below uses the indices 0 to 6: magic, physical, then five elements.
    if (m_DamageTypeList.size() < 7) return Debug::LogError("m_DamageTypeList  set erorr");
    const bool isBoth = skill.DamageType == eSkillDamageType::PandM;
    m_DamageTypeList[0]->SetActive(isBoth || skill.DamageType == eSkillDamageType::Magic);
    m_DamageTypeList[1]->SetActive(isBoth || skill.DamageType == eSkillDamageType::Physic);
    // Element 3 lights the mark at index 4. A value outside 1 to 5 turns all five off.
    for (int element = 1; element <= 5; ++element)
        m_DamageTypeList[element + 1]->SetActive(static_cast<int>(skill.Elemental) == element);
}

std::string UISkillDescContorller::SetStringColor(const std::string& text, std::string_view colour) {
    return Format("[{0}]{1}[-]", colour, text);
}

std::string UISkillDescContorller::GetStatsDesc(const SkillTemplate& skill) {
    const auto part = [](const std::string& headId, const std::string& value) {
        return SetStringColor(Localizer::GetString(headId), "F0A60EFF") + SetStringColor(value, "05B41FFF");
    };
    const auto turns = [](int32_t count) { return Localizer::Format("ID_SKILL_TURNS", count); };
    const std::string gap(9, ' ');

    std::string text;
    // A skill has one type, so the cooldowns and the combo condition never appear together.
    if (skill.Type == eSkillType::MANUAL)
        text = part("ID_SKILL_COOLDOWN", turns(skill.MaxCooldown)) + gap +
               part("ID_SKILL_ENTRY_COOLDOWN", turns(skill.CombatInitCooldown)) + "\n";
    // The range test relies on the order of eSkillTriggerType: a value inserted between these two
    // also counts as a condition and then needs its own "ID_SKILL_" text.
    const bool hasCondition = skill.Type == eSkillType::COMBO &&
                              skill.TriggerType >= eSkillTriggerType::ON_LITTLE_FLOW &&
                              skill.TriggerType <= eSkillTriggerType::ON_DOUBLE_HIT;
    if (hasCondition)
        text += part("ID_SKILL_COMBO_CONDITION", Localizer::GetString(Format("ID_SKILL_{0}", skill.TriggerType)));
    // The gap is only needed after a condition, which stays on the same line; the cooldowns
    // already end with a line break.
    if (!skill.BuffDescription.empty())
        text += (hasCondition ? gap : "") + part("ID_SKILL_APPLIES", skill.BuffDescription);
    return text;
}

void UISkillDescContorller::SetUseState(bool isSkillPanel, bool isCanUse, bool isHaveUse,
                                        const Delegate<void()>& useCallback) {
    SetShown(m_UseBtn, isSkillPanel);
    // Replaces the callback in every case, so one from an earlier call can't run when the button
    // is hidden or the skill can't be used.
    m_UseCallback = isSkillPanel && isCanUse ? useCallback : Delegate<void()>();
    // A skill that is already used keeps its callback but can't be clicked, and the label shows
    // "ID_USED". A locked skill shows the normal text on a disabled button.
    m_UseBtn->SetClickable(isCanUse && !isHaveUse);
    ZVUIUtil::SetText(m_UseBtn->GetSceneObject().GetBelow<Label>(Search::All),
                      Localizer::GetString(isCanUse && isHaveUse ? "ID_USED" : "ID_SMALLPARTNER_USE"));
}

void UISkillDescContorller::OnUseClick() {
    if (!m_UseCallback) return;
    // The member is emptied before the call, so a second click does nothing, and a new callback
    // set during the call isn't wiped afterwards.
    std::exchange(m_UseCallback, {})();
    GetSceneObject().GetInParents<UIController>()->Close();
}

}  // namespace game
