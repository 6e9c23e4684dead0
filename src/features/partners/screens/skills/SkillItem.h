#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace game {

class SkillGroup;

/// A skill of the lead hero, with its position in the grid.
struct SkillStaticData {
    /// The id that is stored in a team's selection.
    int32_t id = 0;
    int32_t skill_id = 0;
    std::string icon = {};
    std::string name = {};
    /// The group is from 1 to 5, the column from 1 to 3.
    int32_t group = 0;
    int32_t column = 0;
    int32_t unlocklevel = 0;

    /// The index in the grid. Logs an error and returns 0 if the position is outside of the grid.
    int32_t GetIndex() const;
    bool SkillIsOpen(int32_t level) const { return level >= unlocklevel; }
};

/// A skill's icon, with a tooltip.
class SkillItem : public Component {
    DESCRIBE(SkillItem, Component)
public:
    Ref<Sprite> m_Icon;
    std::optional<SkillStaticData> m_skilldata;

    void Show(const std::optional<SkillStaticData>& data);
    virtual void UpdateUI();
    virtual void OnPopupTipsClick();
    void OnRelease();
};

/// A cell of the skill grid. Its tooltip has a button to use the skill.
class SelectableSkillItem : public SkillItem {
    DESCRIBE(SelectableSkillItem, SkillItem)
public:
    Ref<Label> m_UIName, m_UIUsed, m_UIClosed;
    Ref<SceneObject> m_SelectedFrame, m_Mask, m_NewTip;
    Ref<SkillGroup> m_Group;
    bool m_Used = false;
    bool m_Open = false;

    /// False if the skill is locked or already used.
    bool Select();
    void OnClickItem();
    /// Marks the skill as unused.
    void ResetUI();

    void UpdateUI() override;
    void OnPopupTipsClick() override;
};

/// A row of the grid, in which one skill is selected.
class SkillGroup : public Component {
    DESCRIBE(SkillGroup, Component)
public:
    /// The group's index among the selected skills.
    int32_t m_GroupIndex = 0;

    void Choose(SelectableSkillItem& cell);
};

}  // namespace game
