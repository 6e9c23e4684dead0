/*
 * Orders bag items by kind, level and quality, and sets or removes the gems of all sockets in
 * bulk. The order is installed at the start, and the bulk insert relies on it to take the first
 * gems of the sorted bag. That insert blocks input until it has counted a reply for each gem it
 * has set, and both bulk actions redraw the list after a delay.
 */
#include "playerdata/widgets/lists/InventoryUIListDataLookup.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(InventoryUIListDataLookup, OnAutoInsetClick, OnAutoUninstallClick, OnSocketResponse)

int32_t SortingComparisonHandler::GetSystemOrderIndex(const std::string& system) {
    constexpr std::string_view known[] = {"Equipment", "Gem",    "LuckStone", "Scroll",
                                          "Potion",    "Chests", "Daru",      "Kyanite"};
    const auto place = std::ranges::find(known, system);
    if (place != std::end(known)) return int32_t(place - std::begin(known));
    static Global<std::vector<std::string>> unknown;
    const auto met = std::ranges::find(*unknown, system);
    // Computed before push_back, which may move the vector's storage and invalidate met. The first
    // unknown kind gets 8 + 0 = 8, the next one 9, and each keeps its number, so comparisons
    // within a sort agree.
    const auto index = int32_t(std::size(known) + (met - unknown->begin()));
    if (met == unknown->end()) unknown->push_back(system);
    return index;
}

int32_t SortingComparisonHandler::Comparison(const Table& x, const Table& y) {
    const std::string system = QZ::Dot::String("system", x, "");
    const int32_t systemX = GetSystemOrderIndex(system);
    const int32_t systemY = GetSystemOrderIndex(QZ::Dot::String("system", y, ""));
    if (systemX != systemY) return systemX - systemY;

    const auto compare = [&](const char* key) { return PagedDataLookup::CompareNumbers(key, x, y); };
    const bool isEquipment = system == "Equipment";
    const int32_t levels = isEquipment ? compare("equipLevel") : system == "Gem" ? compare("level") : 0;
    // compare gives 1 if x has the higher level, and the minus sign then puts x first. Kinds other
    // than Equipment and Gem have 0 here and go on to quality.
    if (levels != 0) return -levels;
    // Quality 5 comes before 1, and unknown qualities before both.
    const auto qualityIndex = [](const Table& item) {
        const int32_t quality = QZ::Dot::Integer("qualityLevel", item, 0);
        return quality >= 1 && quality <= 5 ? 5 - quality : -1;
    };
    const int32_t qualities = qualityIndex(x) - qualityIndex(y);
    return qualities == 0 && isEquipment ? compare("equipment_type") : qualities;
}

void InventoryUIListDataLookup::OnStarted() {
    // Set before the base start, so that a draw during it already finds the order.
    SortingComparison = SortingComparisonHandler::Comparison;
    Super::OnStarted();
}

int InventoryUIListDataLookup::GetEmptySlotNum() const {
    return int(std::ranges::count_if(SelectionSlots,
                                     [](const auto& slot) { return slot && slot->ShowEmpty() && !slot->Locked(); }));
}

std::vector<std::string> InventoryUIListDataLookup::FindHighLevelGems(int needed) const {
    std::vector<std::string> gems;
    for (const auto& [key, gem] : SortedItems()) {
        // With 5 gems needed and stacks of 3 and 4, the first gives 3 and the second min(4, 5 - 3)
        // = 2. Later stacks then get a count of 0 and add nothing.
        const int count = std::min(QZ::Dot::Integer("num", gem, 0), needed - int(gems.size()));
        if (count > 0) gems.insert(gems.end(), count, "inventory." + QZ::Dot::String("inventory_id", gem, ""));
    }
    return gems;
}

void InventoryUIListDataLookup::OnAutoInsetClick() {
    constexpr float kMostSeconds = 8;
    m_MaxInsetNum = 0;
    m_InsetResponseSuccessNum = 0;
    for (const std::string& gem : FindHighLevelGems(GetEmptySlotNum())) {
        // A path that is repeated for a stack finds the same slot again, so OnGemInset() runs once
        // for each gem taken from it.
        const auto slot = std::ranges::find_if(Slots(), [&](const auto& slot) { return slot->DefaultDataID() == gem; });
        if (slot != Slots().end() && (*slot)->OnGemInset()) ++m_MaxInsetNum;
        else QZ::Debug::LogError("gem atuoInset gemItem == null");
    }
    // Without a gem being set there is no reply to wait for, so input must not be blocked.
    if (m_MaxInsetNum == 0) return;
    GetWidgetHooks().blockInput(InputBlockReason::CORVANE_BLOCK_UI_INTERACTION, kMostSeconds);
    ReDrawLater();
}

void InventoryUIListDataLookup::OnSocketResponse() {
    // Only the reply that completes the count lifts the block: after 3 gems, the first two replies
    // leave it in place.
    if (++m_InsetResponseSuccessNum == m_MaxInsetNum)
        GetWidgetHooks().unblockInput(InputBlockReason::CORVANE_BLOCK_UI_INTERACTION);
}

void InventoryUIListDataLookup::OnAutoUninstallClick() {
    bool isAnyTaken = false;
    for (const auto& socket : SelectionSlots) {
        if (!socket || socket->ShowEmpty()) continue;
        if (socket->UnSocketGemNoFly()) isAnyTaken = true;
        else QZ::Debug::LogError("socketSlot == null");
    }
    if (isAnyTaken) ReDrawLater();
}

void InventoryUIListDataLookup::ReDrawLater() {
    constexpr float kUntilReplies = 0.8f;
    StartTask([this]() -> Task {
        // The redraw waits for a fixed time and doesn't check whether the replies have come.
        co_await Seconds(kUntilReplies);
        DrawList();
    });
}

}  // namespace game
