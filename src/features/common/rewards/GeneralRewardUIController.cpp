/*
 * Reads a reward list from the player's data and spreads it over two rows of existing slots.
 * SetMenuData takes the path, PrepareData sorts the entries into currencies and items, and
 * UpdateUI fills both rows from those lists, so PrepareData has to run first.
 */
#include "features/common/rewards/GeneralRewardUIController.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/ui/placement/Grid.h"
#include "playerdata/widgets/DataLookup.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(GeneralRewardUIController, m_Items, m_Ress, m_ItemGrid, m_ResGrid, Close)

void GeneralRewardUIController::SetMenuData(const Value& param) {
    const auto* path = param.As<std::string>();
    // Without a path, the screen keeps what it showed before.
    if (!path || path->empty()) return;
    m_DataPath = *path;
    PrepareData();
    UpdateUI();
}

void GeneralRewardUIController::PrepareData() {
    // Emptied first, because the loop appends and a second call would otherwise double the
    // rewards.
    m_ItemDatas.clear();
    m_ResDatas.clear();
    for (const Value& entry : DataLookup::GetLookupData<List>(m_DataPath)) {
        const std::string id = Dot::String("data", entry, "");
        const std::string type = Dot::String("type", entry, "");
        const int32_t quantity = Dot::Integer("quantity", entry, 0);
        if (type == UIGameItem::TYPE_RES) m_ResDatas.push_back({id, quantity});
        else m_ItemDatas.push_back({.type = type, .id = id, .count = double(quantity)});
    }
}

void GeneralRewardUIController::UpdateUI() {
    ShowRess();
    ShowItems();
}

void GeneralRewardUIController::ShowRess() {
    if (!m_ResGrid) return;
    // The slots set the limit: with 3 slots and 5 currencies, the last 2 aren't shown.
    for (size_t i = 0; i < m_Ress.size(); ++i) {
        m_Ress[i]->GetSceneObject().SetActive(i < m_ResDatas.size());
        if (i < m_ResDatas.size()) m_Ress[i]->SetData(m_ResDatas[i]);
    }
    m_ResGrid->GetSceneObject().SetActive(!m_ResDatas.empty());
}

void GeneralRewardUIController::ShowItems() {
    if (!m_ItemGrid) return;
    UIShowItem::Fill(m_Items, m_ItemDatas);
    m_ItemGrid->GetSceneObject().SetActive(!m_ItemDatas.empty());
}

}  // namespace game
