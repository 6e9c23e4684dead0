/*
 * Shows the lead hero's skills in a grid, with a row of the selected ones, and sends the selection
 * when the grid is hidden. Rendering reads the team's selection from the lookup data first, then
 * builds entries from the hero's template and marks each cell as used or open. Whether a skill has
 * been unlocked since the login is kept in one map shared by all grids. SkillGridSelected reuses
 * the selection but fills only the row, for the lead hero or a partner.
 */
#include "features/partners/SkillGrid.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "gamedata/templates/heroes/SkillTemplateManager.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "service/Hub.h"

#include <map>

namespace game {

using namespace QZ;

// SelectedSkills is left out, since InitSelectedSkill reads it anew at each rendering.
DESCRIBE_MEMBERS(SkillGrid, m_HeroSkillItems, m_SelectedItems, m_UserTeamPath, m_UserHeroPath, saveRequest)
DESCRIBE_MEMBERS(SkillGridSelected)

/// Indexed by SkillStaticData::GetIndex.
static Global<std::map<int32_t, SkillGrid::State>> states(Lifetime::Account);

// Creates an empty state for an index not seen before. The reference is valid until
// ResetSkillStatesData clears the map.
SkillGrid::State& SkillGrid::GetState(const SkillStaticData& skill) {
    return (*states)[skill.GetIndex()];
}

void SkillGrid::ResetSkillStatesData() {
    states->clear();
}

/// Updates the skill's state for the player's level, and returns whether the skill is unlocked.
static bool NoteOpening(const SkillStaticData& skill) {
    // A skill becomes new only if an earlier call has seen it locked. One that is already open at
    // the first call never gets the mark.
    SkillGrid::State& state = SkillGrid::GetState(skill);
    const bool isOpen = skill.SkillIsOpen(BalanceResourceUtil::GetUserLevel());
    if (!isOpen) state.wasLocked = true;
    else if (state.wasLocked) state.isNew = true;
    return isOpen;
}

// Goes through all skills without stopping at the first new one, because each call to NoteOpening
// also records locked skills for later.
bool SkillGrid::SetSkillStateData() {
    bool hasNew = false;
    for (const SkillStaticData& skill : GetHeroSkillStaticData(kLeadHeroPath)) {
        if (!NoteOpening(skill)) continue;
        // Skills beyond the first group are in use as soon as they open, so they never wait for
        // the player.
        if (skill.group > 1) GetState(skill).isUsed = true;
        hasNew |= GetState(skill).IsWaiting();
    }
    return hasNew;
}

// Gives nothing for id 0 or an id without a template, so callers can pass a template's fields
// unchecked.
static std::optional<SkillStaticData> MakeEntry(int32_t skillId, int32_t group, int32_t column) {
    const auto skill = skillId != 0 ? SkillTemplateManager::Instance().GetTemplate(skillId) : nullptr;
    if (!skill) return std::nullopt;
    return SkillStaticData{skillId, skillId, skill->Icon, skill->Name, group, column};
}

std::vector<SkillStaticData> SkillGrid::GetHeroSkillStaticData(const std::string& heroPath) {
    const auto templateId = DataLookup::GetLookupData<std::string>(heroPath);
    const auto hero = templateId.empty() ? nullptr : CharacterTemplateManager::Instance().GetHeroStat(templateId);
    if (!hero) {
        Debug::Log("can not find main role templateid");
        return {};
    }
    std::vector<SkillStaticData> skills;
    // The group and column decide the place in the row later: the common skill goes to slot 0, the
    // others to the slot of their column, 1 or 2.
    for (const auto& entry : {MakeEntry(hero->common_skill, 1, 1), MakeEntry(hero->active_skill, 2, 1),
                              MakeEntry(hero->passive_skill, 2, 2)}) {
        if (entry) skills.push_back(*entry);
    }
    return skills;
}

std::string SkillGrid::GetTeam() const {
    return DataLookup::GetLookupData<std::string>(m_UserTeamPath + ".current_team");
}

// The selection must be read first, because the second step compares skills with
// SelectedSkills[0]. That step is virtual, so SkillGridSelected fills its row from here too.
void SkillGrid::RenderHeroSkillPanel() {
    InitSelectedSkill();
    InitHeroSkillStaticData();
}

void SkillGrid::InitSelectedSkill() {
    // Clearing comes before the early return, so without a team neither old icons nor old ids
    // remain.
    for (const Ref<SkillItem>& item : m_SelectedItems) item->Show(std::nullopt);
    SelectedSkills = {};
    if (GetTeam().empty()) return;
    const auto selection = DataLookup::GetLookupData<Value>(m_UserTeamPath + "." + GetTeam() + ".skill_info");
    // Slots count from 0 but the data's keys from 1: slot 0 reads "1.id". A missing entry becomes
    // 0.
    for (size_t slot = 0; slot < SelectedSkills.size(); ++slot)
        SelectedSkills[slot] = Dot::Integer(Format("{0}.id", slot + 1), selection, 0);
}

void SkillGrid::InitHeroSkillStaticData() {
    for (const Ref<SelectableSkillItem>& cell : m_HeroSkillItems) cell->Show(std::nullopt);
    for (const SkillStaticData& skill : GetHeroSkillStaticData(m_UserHeroPath)) {
        const bool isOpen = NoteOpening(skill);
        // The common skill has to be selected; the others are used once they are open.
        const bool isUsed = skill.group == 1 ? skill.id == SelectedSkills[0] : isOpen;
        if (isUsed && skill.group <= 2) ShowSelected(skill.group == 1 ? 0 : skill.column, skill);
        // The row is filled before this check, so a layout with fewer cells, or none, still shows
        // the selected skills.
        if (skill.GetIndex() >= std::ssize(m_HeroSkillItems)) continue;
        SelectableSkillItem& cell = *m_HeroSkillItems[skill.GetIndex()];
        cell.m_Used = isUsed;
        // A selected skill counts as open even if the player's level says otherwise.
        cell.m_Open = isOpen || isUsed;
        cell.Show(skill);
    }
}

void SkillGrid::ShowSelected(int32_t slot, const SkillStaticData& skill) {
    if (slot >= 0 && slot < std::ssize(m_SelectedItems)) m_SelectedItems[slot]->Show(skill);
}

// at() throws for a slot outside 0 to 4 before anything changes. The choice stays local until
// OnDisabled sends it.
void SkillGrid::Select(int32_t slot, const SkillStaticData& skill) {
    SelectedSkills.at(slot) = skill.id;
    ShowSelected(slot, skill);
}

void SkillGrid::OnDisabled() {
    const bool isOnline = Lumox::Hub::Exists() && Lumox::Hub::Instance().State() == Lumox::HubState::Connected;
    if (!saveRequest || !isOnline) return;
    if (GetTeam().empty()) return Debug::Log("skill grid team=null");
    // A selection of zeros only isn't sent.
    if (SelectedSkills == decltype(SelectedSkills)()) return;
    std::string ids;
    // Empty slots are sent as 0, so the array has five ids, such as [11002,0,0,0,0].
    for (const int32_t id : SelectedSkills) ids += (ids.empty() ? "" : ",") + ToText(id);
    saveRequest->SendWith({GetTeam(), "[" + ids + "]"});
}

// The row alone

void SkillGridSelected::InitHeroSkillStaticData() {
    for (const SkillStaticData& skill : GetHeroSkillStaticData(m_UserHeroPath)) {
        // A selected skill goes to the slot of its group, other open ones of group 2 to that of
        // their column. SkillIsOpen is asked directly, so showing the row doesn't touch the shared
        // states.
        if (skill.id == SelectedSkills[0] || skill.skill_id == SelectedSkills[0]) ShowSelected(skill.group - 1, skill);
        else if (skill.group == 2 && skill.SkillIsOpen(BalanceResourceUtil::GetUserLevel()))
            ShowSelected(skill.column, skill);
    }
}

std::vector<int32_t> SkillGridSelected::GetBuddySkillList(const std::string& positionPath) {
    // The inner path in braces yields the partner's own path, below which the template id is read.
    const auto templateId = DataLookup::GetLookupData<std::string>("{" + positionPath + ".buddy.buddyid}.template_id");
    const auto hero = templateId.empty() ? nullptr : CharacterTemplateManager::Instance().GetHeroStat(templateId);
    if (hero) return {hero->active_skill};
    Debug::Log("find buddyId error");
    return {};
}

void SkillGridSelected::RenderBuddySkillPanel(const std::string& positionPath, int32_t position) {
    if (position < 1) return RenderHeroSkillPanel();
    const std::vector<int32_t> skills = GetBuddySkillList(positionPath);
    // Visits every slot, so those beyond the partner's skills are emptied of what an earlier
    // partner left there.
    for (size_t slot = 0; slot < m_SelectedItems.size(); ++slot)
        m_SelectedItems[slot]->Show(slot < skills.size() ? MakeEntry(skills[slot], 1, 1) : std::nullopt);
}

}  // namespace game
