/*
 * Draws a cell from its item's table and writes each move of that item into the player's data. A
 * move is stored in two parts: DoSelection and ClearSelection write the item's location, and
 * DoSelectionComplete and DoClearSelection write or empty the slot's item path.
 * UIBuddyEquipedItemsUpdate works the other way round: it reads the stored path and puts the item
 * found there into the slot.
 */
#include "features/inventory/slots/UIYQBindableItemDataLookUp.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/inventory/slots/DragEventDispatcher.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "playerdata/widgets/items/UIItemLvlDataLookup.h"
#include "render/atlas/DynamicUISprite.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIYQBindableItemDataLookUp, m_Icon, m_LevelBorder, m_Count, m_SaveDataID, OnEquipmentDragEnd)
DESCRIBE_MEMBERS(UIBuddyEquipedItemsUpdate, m_Equip)

void UIYQBindableItemDataLookUp::UpdateUI() {
    // Must come before the early return, or a cell that becomes empty would keep its collider on.
    if (auto* collider = GetSceneObject().Get<BoxCollider>()) collider->SetEnabled(!IsEmpty());
    if (IsEmpty()) return DisplayEmpty();
    m_Icon->SetSpriteName(EconemyTemplateManager::GetItemIcon(Dot::String("economy_id", ItemData(), "")));
    m_LevelBorder->SetSpriteName(UIItemLvlDataLookup::LvlToStr(Dot::String("qualityLevel", ItemData(), "0")));
    const int32_t count = Dot::Integer("num", ItemData(), 0);
    // A missing num, 0 or 1 shows no number; 2 shows "2".
    if (m_Count) m_Count->SetText(count > 1 ? ToText(count) : "");
}

void UIYQBindableItemDataLookUp::DisplayEmpty() {
    m_Icon->SetSpriteName("");
    m_LevelBorder->SetSpriteName("");
    if (m_Count) m_Count->SetText("");
}

void UIYQBindableItemDataLookUp::DoSelection(UIBindableItem* destination) {
    if (!destination) return;
    // Must run before Super moves the item, because SetLocation does nothing once the cell is
    // empty.
    SetLocation(m_ItemEquipedType);
    Super::DoSelection(destination);
}

void UIYQBindableItemDataLookUp::ClearSelection(bool clearData, bool refreshBag) {
    // As in DoSelection, the location is written while the cell still has its item. It is written
    // even if clearData is false.
    SetLocation(m_ItemBagType);
    Super::ClearSelection(clearData, refreshBag);
}

void UIYQBindableItemDataLookUp::SetLocation(const char* location) const {
    // For an item path of "inventory.2" the key is "inventory.2.location".
    if (!IsEmpty()) DataLookupsCache::Instance().CacheData(GetItemPath() + ".location", location);
}

void UIYQBindableItemDataLookUp::SaveItem(const Value& path) const {
    // A cell with an empty m_SaveDataID stores nothing. The empty value from DoClearSelection
    // overwrites the slot's path.
    if (!m_SaveDataID.empty()) DataLookupsCache::Instance().CacheData(m_SaveDataID, path);
}

void UIYQBindableItemDataLookUp::OnEquipmentDragEnd() {
    // The dispatcher also calls this after a tap or a scroll gesture.
    const auto* drag = GetSceneObject().Get<DragClassifyEventDispatcher>();
    // A recognised drag acts like a double click. Without a dispatcher, each call counts as a
    // drag.
    if (!drag || drag->WasRecognised()) OnDoubleClickSelection();
}

void UIBuddyEquipedItemsUpdate::OnLookupUpdate(const std::string&, const Value&) {
    // Two lookups: the first gives the item's path, the second the item at that path. The
    // arguments aren't needed.
    m_Equip->Put(GetLookupData<Value>(GetDefaultLookupData<std::string>()));
}

}  // namespace game
