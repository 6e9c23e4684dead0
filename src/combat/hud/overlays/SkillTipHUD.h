#pragma once

#include "engine/ui/widgets/Label.h"
#include "gamedata/templates/heroes/SkillTemplateManager.h"
#include "render/atlas/DynamicUISprite.h"

namespace game {

ENUM(ComboCondition, None, DoubleHit, Back, LittleFlow, LargeFlow, Down)

/// A banner with a fighter's portrait and the name of its skill.
class SkillTipHUD : public Component {
    DESCRIBE(SkillTipHUD, Component)
public:
    /// A banner that is Waiting is due to leave.
    enum class eHorizontalState { None, Appearing, Established, Waiting, Disappearing };
    enum class eVerticalState { None, Established, Scrolling };
    struct ConditionPair {
        DESCRIBE_RECORD(ConditionPair)
        ComboCondition condition = ComboCondition::None;
        Ref<SceneObject> mark;
    };

    Ref<DynamicUISprite> senderIconSprite;
    Ref<Label> skillNameLabel;
    Ref<Label> comboNumberLabel;
    Ref<SceneObject> comboNumber;
    /// Holds the marks of the conditions, and rests at its parent's origin.
    Ref<SceneObject> comboCondition;
    std::vector<ConditionPair> conditions;

    int32_t TeamIndex = -1;
    /// The banner's place in its chain of skills, from 1 on.
    int32_t Sn = 0;
    eSkillType SkillType = eSkillType::INVALID;
    bool TriggerCombo = false;
    eHorizontalState HorizontalState = eHorizontalState::None;
    eVerticalState VerticalState = eVerticalState::None;

    void InitNormalSkill(const std::string& sender_icon, const std::string& skill_name, int32_t sn);
    void InitManualSkill(const std::string& sender_icon, const std::string& skill_name, int32_t sn);
    void InitComboSkill(const std::string& sender_icon, const std::string& skill_name, int32_t sn,
                        ComboCondition condition);
    void SwitchComboCondition(ComboCondition condition);
    void Reset();

private:
    void Init(eSkillType type, const std::string& icon, const std::string& name, int32_t sn);
};

}  // namespace game
