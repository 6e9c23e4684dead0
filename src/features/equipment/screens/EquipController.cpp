/*
 * Keeps the chosen equipment slot in the player's data rather than in a field. A click stores the
 * slot's path, CurSelect turns it back into an index, and OnLookupUpdate sets the marks and stores
 * the selected piece.
 */
#include "features/equipment/screens/EquipController.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "features/equipment/Blacksmith.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(EquipController, m_EquipDataPaths, m_EquipPosTarget, m_EquipTarget, marks, OnPosClick)
DESCRIBE_MEMBERS(EquipSlotView, item)

int EquipController::CurSelect() const {
    // With the default paths, a stored equippedItems.Weapon gives 2. A path that isn't in the list
    // gives 0, the first slot.
    const auto found = std::ranges::find(m_EquipDataPaths, GetLookupData<std::string>(m_EquipPosTarget));
    return found == m_EquipDataPaths.end() ? 0 : int(found - m_EquipDataPaths.begin());
}

void EquipController::OnPosClick(int slot) {
    Blacksmith::Store(m_EquipPosTarget, m_EquipDataPaths.at(slot));
}

void EquipController::OnLookupUpdate(const std::string& dataID, const Value&) {
    for (int i = 0; i < std::ssize(marks); ++i) marks[i]->SetActive(i == CurSelect());
    // Index 2 exists only with three data paths.
    if (!dataID.empty() && dataIDList.size() > 2) Blacksmith::Store(m_EquipTarget, GetBoundData<Value>(2));
}

void EquipController::OnStarted() {
    Super::OnStarted();
    DefaultPos0Click();
}

void EquipSlotView::OnLookupUpdate(const std::string&, const Value&) {
    const std::string id = Dot::String("economy_id", GetLookupData<Value>(GetDefaultLookupData<std::string>()), "");
    // Without an id the item is only hidden and keeps its old content.
    SetShown(item, !id.empty());
    if (!id.empty()) item->UpdateUI(id, UIGameItem::TYPE_GAMINVENTORY);
}

}  // namespace game
