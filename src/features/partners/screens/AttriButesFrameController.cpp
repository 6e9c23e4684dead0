/*
 * Shows the attributes of one team position and lets two arrow buttons step to the nearest
 * occupied position on either side. SetMenuData does every refresh: it settles the position,
 * rebuilds the list of occupied positions, then fills the labels and sets the arrows from that
 * list. An arrow goes through Step to UpdateFrameInfo, which runs SetMenuData again and then
 * raises an event with the position's index. curBuddyPos and curBuddyList are the shared state,
 * and GetNeighbour is right only once both have been set.
 */
#include "features/partners/screens/AttriButesFrameController.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"
#include "features/partners/AttributesManager.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "playerdata/widgets/DataLookup.h"
#include "shell/events/EventManager.h"
#include "ui/common/heroes/HeroPortraitController.h"

#include <algorithm>
#include <cmath>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(AttriButesFrameController, m_Des, m_Inc_MaxHP, m_Inc_PDEF, m_Inc_MDEF, m_Inc_PATK, m_Inc_MATK, m_MaxHP,
                 m_PDEF, m_PATK, m_MDEF, m_MATK, m_Speed, m_Stun, m_Critical, m_CriticalHit, m_Penetration,
                 m_Damage_Reduction, m_Heal_Recover, m_Spell_Penetration, m_Anti_Mu_Rating, m_Anti_Jin_Rating,
                 m_Anti_Shui_Rating, m_Anti_Huo_Rating, m_Anti_Tu_Rating, leftBtn, rightBtn, HeroPortraitCtrl,
                 InventoryPosDataId, OnLeftBtnClick, OnRightBtnClick)

static int64_t Whole(double value) {
    // Converting a double that doesn't fit into int64_t is undefined, so magnitudes from 1e18 up
    // give 0. NaN fails the comparison and gives 0 too. The cast drops the fraction: 12.9 becomes
    // 12.
    return std::abs(value) < 1e18 ? int64_t(value) : 0;
}

static void ShowResistance(Label& label, const Value& value) {
    label.SetText(value.ToText() + "%");
    // The colour follows the whole part: -3 is red, 0 is white.
    label.SetColour(Whole(value.ToNumber()) < 0 ? Colour{1, 0, 0, 1} : Colour::white);
}

void AttriButesFrameController::SetMenuData(const Value& param) {
    // A table decides the position by itself: if it lacks "pos", the selected position isn't used
    // instead.
    curBuddyPos =
        param.As<Table>() ? Dot::String("pos", param, "") : DataLookup::GetLookupData<std::string>(InventoryPosDataId);
    // Rebuilt on each call, because the team may have changed since the last one.
    InitCurBuddyList();
    // Without a position, the labels and arrows stay as they were.
    if (curBuddyPos.empty()) return;
    ShowRoleAttr();
    leftBtn->SetActive(!GetNeighbour(-1).empty());
    rightBtn->SetActive(!GetNeighbour(1).empty());
}

void AttriButesFrameController::InitCurBuddyList() {
    curBuddyList.clear();
    for (const char* position : TeamPositions::kPaths) {
        // The list keeps the order of kPaths, which gives the arrows their left and right.
        if (TeamPositions::GetHero(position)) curBuddyList.push_back(position);
    }
}

void AttriButesFrameController::ShowRoleAttr() {
    // Must come before the read in the next line, which takes the result for the same position.
    AttributesManager::CalcBuddyByPosAttributes(curBuddyPos);
    ShowData(AttributesManager::GetPosAttributes(curBuddyPos).value_or(AttributesData()));

    const Value hero = TeamPositions::GetHero(curBuddyPos);
    // A hero without a "character_id" counts as 0: this is logged, and the description is emptied
    // so that the previous hero's text doesn't remain.
    const int32_t infoId = Dot::Integer("character_id", hero, 0);
    if (infoId == 0) Debug::LogError("search info id =0");
    const auto info = infoId != 0 ? CharacterTemplateManager::Instance().GetHeroInfo(infoId) : nullptr;
    m_Des->SetText(info ? info->memo : "");
    if (HeroPortraitCtrl && hero) HeroPortraitCtrl->Fill(Dot::Long("id", hero, 0));
}

void AttriButesFrameController::ShowData(const AttributesData& set) {
    const std::pair<Ref<Label>, double> values[] = {
        {m_Inc_MaxHP, set.m_Inc_MaxHP},
        {m_Inc_PDEF, set.m_Inc_PDEF},
        {m_Inc_MDEF, set.m_Inc_MDEF},
        {m_Inc_PATK, set.m_Inc_PATK},
        {m_Inc_MATK, set.m_Inc_MATK},
        {m_MaxHP, set.m_MaxHP},
        {m_PDEF, set.m_PDEF},
        {m_PATK, set.m_PATK},
        {m_MDEF, set.m_MDEF},
        {m_MATK, set.m_MATK},
        {m_Speed, set.m_Speed},
        {m_Stun, set.m_Stun},
        {m_Critical, set.m_Critical},
        {m_CriticalHit, set.m_CriticalHit},
        {m_Penetration, set.m_Penetration},
        {m_Damage_Reduction, set.m_Damage_Reduction},
        {m_Heal_Recover, set.m_Heal_Recover},
        {m_Spell_Penetration, set.m_Spell_Penetration},
    };
    for (const auto& [label, value] : values) label->SetText(Whole(value));
    ShowResistance(*m_Anti_Jin_Rating, set.m_Anti_Jin_Rating);
    ShowResistance(*m_Anti_Mu_Rating, Whole(set.m_Anti_Mu_Rating));
    ShowResistance(*m_Anti_Shui_Rating, Whole(set.m_Anti_Shui_Rating));
    ShowResistance(*m_Anti_Huo_Rating, Whole(set.m_Anti_Huo_Rating));
    ShowResistance(*m_Anti_Tu_Rating, Whole(set.m_Anti_Tu_Rating));
}

std::string AttriButesFrameController::GetNeighbour(int steps) const {
    const auto shown = std::ranges::find(curBuddyList, curBuddyPos);
    // A position that isn't in the list counts as index -1, so a step of 1 leads to the first
    // occupied position and a step of -1 to none. With three entries, a step of 1 from index 2
    // gives 3, which is out of range and returns an empty string.
    const auto index = (shown == curBuddyList.end() ? -1 : shown - curBuddyList.begin()) + steps;
    return index >= 0 && index < std::ssize(curBuddyList) ? curBuddyList[index] : "";
}

void AttriButesFrameController::Step(int steps) {
    const std::string position = GetNeighbour(steps);
    if (!position.empty()) UpdateFrameInfo(position);
}

void AttriButesFrameController::UpdateFrameInfo(const std::string& position) {
    // Passed as a table so that SetMenuData takes this position and not the one selected in the
    // inventory.
    SetMenuData(Table{{"pos", position}});
    const auto& all = TeamPositions::kPaths;
    // The event carries the index among all positions, not in curBuddyList. If the second position
    // is empty, the third is sent as 2, though its index in the list is 1.
    EventManager::Raise(
        BuddySwitchEvent{.buddyPos = int32_t(std::find(all.begin(), all.end(), position) - all.begin())});
}

}  // namespace game
