#pragma once

#include "features/inventory/HeroParts.h"
#include "features/partners/screens/skills/SkillItem.h"

#include <array>

namespace game {

class UIServerRequest;

/// The lead hero's skills, and a row of those that the team uses. The selection is saved when the grid is hidden.
/// Named HeroSkills in layouts.
class SkillGrid : public Component, public ISkillPanel {
    DESCRIBE(SkillGrid, Component)
public:
    /// The state of a skill since the login, for the "new" mark.
    struct State {
        bool wasLocked = false;
        bool isNew = false;
        bool isUsed = false;

        bool IsWaiting() const { return isNew && !isUsed; }
    };

    static constexpr char kLeadHeroPath[] = "{buddyinventory.pos0.buddy.buddyid}.template_id";

    /// Indexed by SkillStaticData::GetIndex.
    std::vector<Ref<SelectableSkillItem>> m_HeroSkillItems;
    std::vector<Ref<SkillItem>> m_SelectedItems;
    std::string m_UserTeamPath = "userTeam";
    std::string m_UserHeroPath = kLeadHeroPath;
    /// Optional. Its parameters are the team and the selected ids as a JSON array.
    Ref<UIServerRequest> saveRequest;
    std::array<int32_t, 5> SelectedSkills{};

    /// Updates the states of all skills. True if a newly unlocked skill hasn't been used yet.
    static bool SetSkillStateData();
    static void ResetSkillStatesData();
    static State& GetState(const SkillStaticData& skill);
    /// The skills of the hero whose template id is at this path: the common one in the first group, the active and the
    /// passive one in the second.
    static std::vector<SkillStaticData> GetHeroSkillStaticData(const std::string& heroPath);

    /// The current team's name; empty if there is none.
    std::string GetTeam() const;
    void InitSelectedSkill();
    virtual void InitHeroSkillStaticData();
    void Select(int32_t slot, const SkillStaticData& skill);

    void StartWithTeam(const std::string&) override { RenderHeroSkillPanel(); }
    void RenderHeroSkillPanel() override;
    bool HasNewSkill() const override { return SetSkillStateData(); }

    void OnEnabled() override { RenderHeroSkillPanel(); }
    void OnDisabled() override;

protected:
    void ShowSelected(int32_t slot, const SkillStaticData& skill);
};

/// Only the row of selected skills, for the lead hero or a partner. Named SkillRow in layouts.
class SkillGridSelected : public SkillGrid {
    DESCRIBE(SkillGridSelected, SkillGrid)
public:
    /// Position 0 is the lead hero.
    void RenderBuddySkillPanel(const std::string& positionPath, int32_t position) override;
    static std::vector<int32_t> GetBuddySkillList(const std::string& positionPath);
    void InitHeroSkillStaticData() override;
};

}  // namespace game
