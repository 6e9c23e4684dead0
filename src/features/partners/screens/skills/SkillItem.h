#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace game {

class SkillGroup;

/// A skill of the lead hero, with its place in the grid.
struct SkillStaticData {
    /// What a team's selection stores.
    int32_t id = 0;
    int32_t skill_id = 0;
    std::string icon = {};
    std::string name = {};
    /// From 1 to 5, and from 1 to 3.
    int32_t group = 0;
    int32_t column = 0;
    int32_t unlocklevel = 0;

    /// 0, with an error, for a place outside of the grid.
    int32_t GetIndex() const;
    bool SkillIsOpen(int32_t level) const { return level >= unlocklevel; }
};

/// A skill's icon. A tap shows its tooltip.
class SkillItem : public Component {
    DESCRIBE(SkillItem, Component)
public:
    Ref<Sprite> m_Icon;
    std::optional<SkillStaticData> m_skilldata;

    void Show(const std::optional<SkillStaticData>& data);
    virtual void UpdateUI();
    virtual void OnPopupTipsClick();
};

/// A cell of the skill grid. Its tooltip offers to use the skill.
class SelectableSkillItem : public SkillItem {
    DESCRIBE(SelectableSkillItem, SkillItem)
public:
    Ref<Label> m_UIName, m_UIUsed, m_UIClosed;
    Ref<SceneObject> m_SelectedFrame, m_Mask, m_NewTip;
    Ref<SkillGroup> m_Group;
    bool m_Used = false;
    bool m_Open = false;

    /// False if the skill is closed or already used.
    bool Select();
    void OnClickItem();
    /// Makes it unused.
    void ResetUI();

    void UpdateUI() override;
    void OnPopupTipsClick() override;
};

/// A row of the grid, in which one skill is chosen.
class SkillGroup : public Component {
    DESCRIBE(SkillGroup, Component)
public:
    /// The group's slot among the selected skills.
    int32_t m_GroupIndex = 0;

    void Choose(SelectableSkillItem& cell);
};

}  // namespace game
