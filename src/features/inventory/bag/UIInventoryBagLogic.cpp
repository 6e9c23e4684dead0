/*
 * Turns the player's item table into the sorted cells of the bag's grid. RefeshBag collects the
 * entries that pass the filter, narrows them to a tab, sorts them, hands their paths to the grid
 * and selects the first one. A change of the bag repeats this for the current tab and then
 * restores the earlier selection if that item still exists. The sort order relies on a shared list
 * of system names that grows while items are compared.
 */
#include "features/inventory/bag/UIInventoryBagLogic.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "features/common/items/GenericItemInfo.h"
#include "features/inventory/bag/ShowBagContent.h"
#include "features/inventory/screens/ZVInventoryAllController.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "shell/events/EventManager.h"

#include <algorithm>
#include <tuple>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIInventoryBagLogic::SelectionFilter, Predicate, Slot)
DESCRIBE_MEMBERS(UIInventoryBagLogic, m_InventoryBagPath, m_gridScroll, m_FlyTarget, InspectableFilter, m_Column,
                 m_TargetSlotsMapEntrys, OnTestUpdate)

namespace {

struct SystemOrder {
    /// Other systems are added in the order in which they occur.
    std::vector<std::string> names = {"Generic", "Equipment", "Gem"};
};

Global<SystemOrder> systemOrder;
Global<Ref<UIInventoryBagLogic>> instance;

// Generic, Equipment and Gem have the ranks 0, 1 and 2, and the first unknown system gets 3. Names
// are only appended, so a rank stays the same once it is given. The comparison depends on this,
// since new names can turn up in the middle of a sort.
size_t GetSystemRank(const std::string& system) {
    auto& names = systemOrder->names;
    const size_t rank = std::ranges::find(names, system) - names.begin();
    if (rank == names.size()) names.push_back(system);
    return rank;
}

// The tuple is compared from left to right, and smaller values come first. CanUse is negated
// because false sorts before true.
auto GetSortKey(const Table& item) {
    const std::string system = Dot::String("system", item, "");
    const int32_t economyId = Dot::Integer("economy_id", item, 0);
    const auto general = system == "Generic" ? EconemyTemplateManager::Instance().GetGeneral(economyId) : nullptr;
    const int32_t quality = Dot::Integer("qualityLevel", item, 0);
    // Quality 6 becomes 0 and quality 1 becomes 5, so higher quality comes first. Values outside 1
    // to 6, including a missing one, become -1 and come before quality 6.
    const int32_t qualityRank = quality >= 1 && quality <= 6 ? 6 - quality : -1;
    return std::tuple(GetSystemRank(system), !(general && general->CanUse), qualityRank, economyId,
                      Dot::Integer("inventory_id", item, 0));
}

}  // namespace

int32_t BagOrder::Comparison(const Table& x, const Table& y) {
    const auto first = GetSortKey(x);
    const auto second = GetSortKey(y);
    if (first == second) return 0;
    return first < second ? -1 : 1;
}

UIInventoryBagLogic* UIInventoryBagLogic::Instance() {
    return instance->Get();
}

void UIInventoryBagLogic::OnStarted() {
    // Later bags don't replace the first one as the instance, but they still listen for changes
    // and refresh themselves.
    if (!*instance) *instance = this;
    EventManager::AddListener(this, &UIInventoryBagLogic::OnBagChanged);
    RefeshBag();
}

std::vector<UIInventoryBagLogic::Entry> UIInventoryBagLogic::ItemsCollectionList() const {
    const auto passes = InspectableFilter.ToNativePredicate();
    std::vector<Entry> entries;
    for (const auto& [key, value] : DataLookup::GetLookupData<Table>(m_InventoryBagPath)) {
        const auto* item = value.As<Table>();
        if (item && passes(*item)) entries.push_back({key, *item});
    }
    return entries;
}

void UIInventoryBagLogic::RefeshBag(int32_t id) {
    // Stored before anything else, so that RefreshCurrentTab can repeat this tab later.
    currentTab = id;
    std::vector<Entry> entries = ItemsCollectionList();
    // Tab 0 must skip this call, since ClassifyItems treats 0 as an error and would empty the
    // list.
    if (id != 0) ClassifyItems(id, entries);
    const auto comesFirst = [this](const Entry& x, const Entry& y) { return SortingComparison(x.item, y.item) < 0; };
    std::ranges::stable_sort(entries, comesFirst);

    // Empty cells fill up the last row: 10 items in 4 columns get 2 more, for 12 cells. An empty
    // bag gets none. The check for a positive m_Column also prevents a division by zero.
    std::vector<UIInventoryBagCellData> cells;
    for (const Entry& entry : entries) cells.push_back({GetItemDataIDFromKey(entry.key)});
    while (m_Column > 0 && cells.size() % m_Column != 0) cells.emplace_back();
    m_gridScroll->SetItemDatas(cells);
    // Uses entries rather than cells, since only entries has the item's table. An empty bag passes
    // an empty value, which hides the details.
    SetBagContent(entries.empty() ? Value() : Value(entries[0].item));
}

void UIInventoryBagLogic::OnBagChanged(const BagChangedEvent&) {
    // Copied before the refresh, because that selects the first item of the tab.
    const std::string selected = ZVInventoryAllController::Selection()._CurrentSelectCellId;
    RefreshCurrentTab();
    // If only a part of a stack was used, keep it selected.
    for (const Entry& entry : ItemsCollectionList()) {
        // If the item is gone, the loop ends without a match and the first item stays selected.
        if (Dot::String("inventory_id", entry.item, "") == selected) return SetBagContent(entry.item);
    }
}

void UIInventoryBagLogic::ClassifyItems(int32_t id, std::vector<Entry>& entries) {
    constexpr int32_t kEquipmentTab = 2, kLastTab = 4;
    if (id < 1 || id > kLastTab) {
        Debug::LogError("背包分类有bug!!!");
        return entries.clear();
    }
    // An entry without a template fails both casts, so it is removed from tabs 1 to 4 and appears
    // only in tab 0.
    std::erase_if(entries, [id](const Entry& entry) {
        const auto item = EconemyTemplateManager::Instance().GetItem(Dot::Integer("economy_id", entry.item, 0));
        if (id == kEquipmentTab) return !dynamic_cast<const EquipmentItemTemplate*>(item.get());
        return !dynamic_cast<const GeneralItemTemplate*>(item.get());
    });
}

void UIInventoryBagLogic::SetBagContent(const Value& item) {
    if (auto* details = ShowBagContent::Instance()) details->SetBagContent(item);
    ZVInventoryAllController::SelectFirst(Dot::String("inventory_id", item, ""));
}

// The order of the entries decides when several predicates match. The search ends at the first
// match, even if its slot is occupied.
UIBindableItem* UIInventoryBagLogic::GetAvaliableSlot(const Table& item) const {
    for (const auto& [predicate, slot] : m_TargetSlotsMapEntrys) {
        if (predicate.ToNativePredicate()(item)) return slot.Get();
    }
    return nullptr;
}

// Unlike GetAvaliableSlot, passes over occupied and unset slots and goes on to later entries.
UIBindableItem* UIInventoryBagLogic::GetEmptyAvaliableSlot(const Table& item) const {
    for (const auto& [predicate, slot] : m_TargetSlotsMapEntrys) {
        if (slot && slot->IsEmpty() && predicate.ToNativePredicate()(item)) return slot.Get();
    }
    return nullptr;
}

}  // namespace game
