#pragma once

#include "features/tooltips/UITooltipManager.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace game {

class DynamicUISprite;
struct SkillTemplate;

/// The content of a skill's tooltip. The tooltip's target is the skill's id, or "id,level".
class UISkillDescContorller : public Component, public ISkillTooltip {
    DESCRIBE(UISkillDescContorller, Component)
public:
    Ref<DynamicUISprite> m_Icon;
    Ref<Label> m_SkillName;
    /// Marks a skill that acts immediately.
    Ref<SceneObject> m_Inmidiatly;
    Ref<Label> m_Context;
    Ref<Label> m_StatsDesc;
    /// Marks for magic and physical damage, then for the five elements.
    std::vector<Ref<SceneObject>> m_DamageTypeList;
    Ref<Button> m_UseBtn;

    void SetUseState(bool isSkillPanel, bool isCanUse, bool isHaveUse, const Delegate<void()>& useCallback) override;
    void OnUseClick();

    /// A text with the cooldowns, the condition of a combo, and the state that the skill applies.
    static std::string GetStatsDesc(const SkillTemplate& skill);
    static std::string SetStringColor(const std::string& text, std::string_view colour);

    void OnEnabled() override { Refresh(); }

private:
    void Refresh();
    void ShowMarks(const SkillTemplate& skill);

    Delegate<void()> m_UseCallback;
    int32_t skillLevel = 0;
};

}  // namespace game
