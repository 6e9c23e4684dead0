/*
 * Fills a grid of item cells with randomly drawn icons and draws new ones when a tab is turned on.
 * The page creates its cells at the start through the item manager, which keeps a reference to
 * each renderer in order of creation. A tab change then overwrites the icons of those cells by
 * index instead of building the cells again. The dialog's button is separate from this and only
 * sends an event to the game flow.
 */
#include "features/inventory/page/InventoryPage.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "engine/graph/StateMachine.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/placement/Grid.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "render/atlas/DynamicUISprite.h"
#include "shell/events/GameStateEvents.h"
#include "shell/util/objects/GameUtils.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(InventoryItemRenderer, m_ItemIcon, m_CountLabel, m_LockSprite)
DESCRIBE_MEMBERS(InventoryItemManager, m_ItemRenderer)
DESCRIBE_MEMBERS(InventoryPage, m_ItemManager, m_TypeToggles)
DESCRIBE_MEMBERS(InventoryDialog, OnCloseClicked)
DESCRIBE_MEMBERS(CardItem, BG, Lock, UnLockPrice, Empty, Filled, HandbookPartnerScore, Icon, State)

static constexpr size_t kItemsOnPage = 20;
static constexpr int32_t Icon128TestArray[] = {6,   24,  25,  27,  28,  29,  30,  31,  32,  33,  34,  47,  48,  49,
                                               50,  51,  65,  66,  67,  68,  112, 146, 147, 148, 149, 153, 189, 233,
                                               234, 235, 236, 237, 238, 239, 240, 241, 242, 243, 244, 245, 246, 247,
                                               248, 249, 250, 251, 252, 253, 254, 255, 256, 274, 275, 276, 293, 294,
                                               349, 350, 413, 417, 418, 420, 452, 453, 454, 455, 456, 457, 458, 459};

// Draws without replacement: each number is erased from a local copy of the table, so no icon
// repeats within one call. The loop also ends when the copy runs out, so a count of 100 gives 70
// names and a count of 0 gives none.
std::vector<std::string> IconUtil::GenerateRandomIcon128(size_t count) {
    std::vector<int32_t> left(std::begin(Icon128TestArray), std::end(Icon128TestArray));
    std::vector<std::string> icons;
    while (icons.size() < count && !left.empty()) {
        const auto drawn = left.begin() + GetRandom().Range(0, int32_t(left.size()));
        // Has to come before the erase, which invalidates the iterator. The number 24 becomes the
        // name "Icon24".
        icons.push_back("Icon" + ToText(*drawn));
        left.erase(drawn);
    }
    return icons;
}

void InventoryItemRenderer::SetData(const std::string& icon) {
    m_ItemIcon->SetSpriteName(icon);
}

void InventoryItemManager::AddItem(const std::string& icon) {
    m_item_list.push_back(&GameUtils::InstantiateEx(*m_ItemRenderer, &GetSceneObject()));
    m_item_list.back()->SetData(icon);
}

void InventoryItemManager::Clear() {
    // The references go first, so that UpdateItemIcon no longer finds an index for a cell that is
    // being destroyed.
    m_item_list.clear();
    for (SceneObject* child : GetSceneObject().GetChildren()) Destroy(child);
}

void InventoryItemManager::Repostion() {
    if (auto* grid = GetSceneObject().Get<Grid>()) grid->Reposition();
}

void InventoryItemManager::UpdateItemIcon(int32_t index, const std::string& icon) {
    // An index without a cell is ignored, so the caller may have more icons than there are cells.
    if (index >= 0 && index < std::ssize(m_item_list)) m_item_list[index]->SetData(icon);
}

void InventoryPage::OnStarted() {
    for (const auto& toggle : m_TypeToggles) toggle->onChange.Add(this, &InventoryPage::OnItemTypeChange);
    for (const std::string& icon : IconUtil::GenerateRandomIcon128(kItemsOnPage)) m_ItemManager->AddItem(icon);
}

void InventoryPage::OnItemTypeChange() {
    // Drops the first event, whichever toggle raises it, so the icons drawn in OnStarted stay
    // until the second one.
    if (std::exchange(m_first_selection, false)) return;
    const auto tab = std::ranges::find(m_TypeToggles, Toggle::Current(), &Ref<Toggle>::Get);
    // Goes on only for a toggle of this page that is now on, so a toggle being turned off doesn't
    // redraw the cells.
    if (tab == m_TypeToggles.end() || !(*tab)->GetValue()) return;
    QZ::Debug::Log("Trigger tab {0}", int32_t(tab - m_TypeToggles.begin()));
    const auto icons = IconUtil::GenerateRandomIcon128(kItemsOnPage);
    for (int32_t i = 0; i < std::ssize(icons); ++i) m_ItemManager->UpdateItemIcon(i, icons[i]);
}

void InventoryDialog::OnCloseClicked() {
    if (auto* flow = GetGameFlow()) flow->SendEvent("CloseDialog");
}

}  // namespace game
