/*
 * Clones a template into a table for a list of items and shows them at once or one after another.
 * CreateItems adds the clones with hidden containers; ShowItemsImediatly or the Reveal task then
 * shows them. Only Clear removes clones, so ShowItems adds to those already there, whereas
 * SetItems replaces them.
 */
#include "features/common/items/UIDynamicShowItem.h"

#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/placement/Grid.h"
#include "shell/util/objects/GameUtils.h"

namespace game {

DESCRIBE_MEMBERS(UIDynamicShowItem, m_Tempalte, m_Table, m_DeltaTime, Test)

static void ShowContainer(const UIShowItem& item, bool isShown) {
    if (item.m_ItemContainer) item.m_ItemContainer->SetActive(isShown);
}

void UIDynamicShowItem::SetItems(const std::vector<ShowItemData>& items) {
    Clear();
    ShowItemsImediatly(items);
}

void UIDynamicShowItem::ShowItems(const std::vector<ShowItemData>& items) {
    CreateItems(items);
    // An earlier reveal is replaced by one that starts again at the first item, so two never run
    // together.
    revealing.Stop();
    revealing = StartTask(Reveal());
}

void UIDynamicShowItem::ShowItemsImediatly(const std::vector<ShowItemData>& items) {
    CreateItems(items);
    for (const auto& item : m_Items) ShowContainer(*item, true);
    m_Table->Reposition();
}

void UIDynamicShowItem::Clear() {
    // Stopped before the items go, because Reveal dereferences them.
    revealing.Stop();
    for (const auto& item : std::exchange(m_Items, {})) {
        if (item) Destroy(&item->GetSceneObject());
    }
}

void UIDynamicShowItem::Test() {
    Clear();
    ShowItems(std::vector<ShowItemData>(5, {.count = 1}));
}

void UIDynamicShowItem::CreateItems(const std::vector<ShowItemData>& items) {
    for (size_t i = 0; i < items.size(); ++i) {
        UIShowItem& item = GameUtils::InstantiateEx(*m_Tempalte, &m_Table->GetSceneObject(), std::to_string(i));
        item.SetItemData(items[i]);
        ShowContainer(item, false);
        m_Items.push_back(&item);
    }
}

Task UIDynamicShowItem::Reveal() {
    for (size_t i = 0; i < m_Items.size(); ++i) {
        // With 0.2 seconds, the third item appears after about 0.6. At 0 or less there is no wait
        // between items.
        if (m_DeltaTime > 0) co_await Seconds(m_DeltaTime);
        ShowContainer(*m_Items[i], true);
        m_Table->Reposition();
    }
    // Also reached for an empty list, but not if the task is stopped.
    OnShowFinished();
}

}  // namespace game
