/*
 * Fills and clears one skill banner that is used again and again. The three public Init methods
 * share the private Init, and only the combo variant adds a number text and a condition mark.
 * Reset has to run between two uses, as it ends the motions and brings the banner back to its
 * origin.
 */
#include "combat/hud/overlays/SkillTipHUD.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/ui/motion/Motion.h"

namespace game {

DESCRIBE_MEMBERS(SkillTipHUD::ConditionPair, condition, mark)
DESCRIBE_MEMBERS(SkillTipHUD, senderIconSprite, skillNameLabel, comboNumberLabel, comboNumber, comboCondition,
                 conditions)

void SkillTipHUD::InitNormalSkill(const std::string& sender_icon, const std::string& skill_name, int32_t sn) {
    Init(eSkillType::NORMAL, sender_icon, skill_name, sn);
}

void SkillTipHUD::InitManualSkill(const std::string& sender_icon, const std::string& skill_name, int32_t sn) {
    Init(eSkillType::MANUAL, sender_icon, skill_name, sn);
}

void SkillTipHUD::InitComboSkill(const std::string& sender_icon, const std::string& skill_name, int32_t sn,
                                 ComboCondition condition) {
    Init(eSkillType::COMBO, sender_icon, skill_name, sn);
    comboNumberLabel->SetText(QZ::Localizer::Format("ID_COMBAT_COMBOS_FORMAT", sn));
    SwitchComboCondition(condition);
}

void SkillTipHUD::Init(eSkillType type, const std::string& icon, const std::string& name, int32_t sn) {
    SkillType = type;
    Sn = sn;
    senderIconSprite->SetSpriteName(icon);
    skillNameLabel->SetText(name);
    // Set for every type, since a banner that showed a combo before would otherwise keep its
    // number and marks.
    comboNumber->SetActive(type == eSkillType::COMBO);
    comboCondition->SetActive(type == eSkillType::COMBO);
}

void SkillTipHUD::SwitchComboCondition(ComboCondition condition) {
    // A condition without an entry switches all marks off.
    for (const ConditionPair& pair : conditions) pair.mark->SetActive(pair.condition == condition);
}

void SkillTipHUD::Reset() {
    SkillType = eSkillType::INVALID;
    TeamIndex = -1;
    Sn = 0;
    HorizontalState = eHorizontalState::None;
    VerticalState = eVerticalState::None;
    // There are two owners to stop, as the controller runs the sideways slide on the component and
    // the scrolling on the scene object. A motion left running would carry the banner away from
    // the origin set below.
    StopMotions(*this);
    StopMotions(GetSceneObject());
    GetSceneObject().SetLocalPosition(Vec3(0));
}

}  // namespace game
