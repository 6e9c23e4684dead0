/*
 * Reads a hero id on enabling and shows that hero, or hides the item if the id is empty.
 */
#include "features/common/items/UIBuddyItem.h"

#include "engine/base/Describe.h"
#include "engine/ui/placement/Grid.h"
#include "playerdata/widgets/DataLookup.h"

namespace game {

DESCRIBE_MEMBERS(UIBuddyItem, m_GameItem, m_DataID, teamGrid)
DESCRIBE_MEMBERS(UIRewardItem)

void UIBuddyItem::OnEnabled() {
    const auto heroId = DataLookup::GetLookupData<std::string>(m_DataID);
    if (!heroId.empty()) m_GameItem->UpdateUI(heroId, UIGameItem::TYPE_HERO);
    m_GameItem->SetActive(!heroId.empty());
    // Comes after SetActive, so the grid is laid out with the item's new state.
    if (teamGrid) teamGrid->Reposition();
}

}  // namespace game
