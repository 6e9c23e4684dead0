/*
 * Fills the cards of the team's heroes and passes the chosen one on to the blacksmith. OnPosClick
 * stores the path of the position in the player's data and has the screen redraw its red points,
 * while Refresh reads the heroes again and lays out the cards.
 */
#include "features/equipment/screens/EquipEnchantBuddyController.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "features/equipment/screens/EnchantAllController.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "playerdata/widgets/DataLookup.h"
#include "ui/common/heroes/BuddyAttributesManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(EnchantBuddySelectItem, m_BuddyName, m_BuddyLevel, m_Icon, m_Race, selectedMark)
DESCRIBE_MEMBERS(EquipEnchantBuddyController, m_PosDataPaths, m_BuddyPosTarget, m_UIBuddyBGs, m_Table, OnPosClick)

void EquipEnchantBuddyController::OnStarted() {
    OnPosClick(0);
    Refresh();
}

void EquipEnchantBuddyController::OnPosClick(int position) {
    curSelectIndex = position;
    for (int i = 0; i < std::ssize(m_UIBuddyBGs); ++i) m_UIBuddyBGs[i]->selectedMark->SetActive(i == position);
    Blacksmith::Store(m_BuddyPosTarget, m_PosDataPaths.at(position));
    // Must come after curSelectIndex is set, since UpdateRedPoint reads it back through
    // CurSelectIndex.
    EnchantAllController::RefreshRedPoints();
}

void EquipEnchantBuddyController::Refresh() {
    for (size_t i = 0; i < m_UIBuddyBGs.size(); ++i)
        InitAttributeTypeBGByPos(m_PosDataPaths.at(i), *m_UIBuddyBGs[i], i);
    // Done last, when it is settled which cards are shown.
    if (m_Table) m_Table->Reposition();
}

void EquipEnchantBuddyController::InitAttributeTypeBGByPos(const std::string& position, EnchantBuddySelectItem& card,
                                                           size_t index) {
    // The position holds only the path of the hero's data, so this takes two lookups.
    const Value hero =
        DataLookup::GetLookupData<Value>(DataLookup::GetLookupData<std::string>(position + ".buddy.buddyid"));
    const std::string templateId = Dot::String("template_id", hero, "");
    // No template id means that there is no hero to show here, so the card is hidden.
    if (templateId.empty()) return card.GetSceneObject().SetActive(false);
    const auto stat = CharacterTemplateManager::Instance().GetHeroStat(templateId);
    if (!stat) return Debug::Log("HeroStat is null");

    const auto info = CharacterTemplateManager::Instance().GetHeroInfo(stat->character_id);
    card.m_BuddyName->SetText(Dot::String("name", hero, info ? info->name : ""));
    // The first position shows the user's level; the others show the hero's own, or 0 if it is
    // missing.
    card.m_BuddyLevel->SetText(index == 0 ? BalanceResourceUtil::GetUserLevel() : Dot::Integer("stat.level", hero, 0));
    card.m_Race->SetSpriteName(
        BuddyAttributesManager::AttributeLogo(BuddyAttributesManager::GetAttributeType(templateId)));
    card.m_Icon->SetSpriteName(BuddyAttributesManager::GetCharIcon(stat->character_id, "_Main"));
    card.GetSceneObject().SetActive(true);
}

}  // namespace game
