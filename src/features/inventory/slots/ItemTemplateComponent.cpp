/*
 * Draws an item's name, icon and frame from its template, and copies such pictures between views.
 * SetItemID stores the id and draws at once through Show. A click on the icon opens the tooltip
 * for the path from SetInventoryId, which is independent of the item drawn.
 */
#include "features/inventory/slots/ItemTemplateComponent.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/tooltips/UITooltipManager.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "playerdata/widgets/items/UIItemLvlDataLookup.h"
#include "render/atlas/DynamicUISprite.h"

namespace game {

DESCRIBE_MEMBERS(ItemTemplateComponent, m_ItemName, m_ItemIcon, m_LvlBorder, IsNextUpgrade, OnIconClick)

void ItemTemplateComponent::SetItemID(std::string id) {
    m_ItemID = std::move(id);
    Show();
}

void ItemTemplateComponent::Show() {
    const auto item = EconemyTemplateManager::Instance().GetItem(m_ItemID);
    // With an unknown id the widgets keep what they showed before.
    if (!item) return;
    if (m_ItemIcon) m_ItemIcon->SetSpriteName(item->IconId);
    if (m_ItemName) UINameDataLookup::ShowName(*m_ItemName, m_ItemID);
    if (m_LvlBorder) m_LvlBorder->SetSpriteName(UIItemLvlDataLookup::LvlToStr(ToText(item->QualityLevel)));
}

// Empties only the widgets. Both ids stay, so Show can draw the same item again.
void ItemTemplateComponent::Reset() {
    if (m_ItemIcon) m_ItemIcon->SetSpriteName("");
    if (m_ItemName) m_ItemName->SetText("");
    if (m_LvlBorder) m_LvlBorder->SetSpriteName("");
}

void ItemTemplateComponent::OnIconClick() {
    // Written before the tooltip opens, so that it is there to be read. The empty value clears
    // what a click on a preview may have left.
    DataLookupsCache::Instance().CacheData("next_upgrade_id", IsNextUpgrade ? Value(m_ItemID) : Value());
    if (auto* tooltips = UITooltipManager::Instance()) tooltips->DisplayTooltipSrc(m_InventoryId, "Equipment");
}

// Copies only if both objects have the child and both children have a Picture component. Otherwise
// the target keeps its picture.
template <class Picture>
static void CopyPicture(const SceneObject& source, const SceneObject& target, const char* child) {
    const SceneObject* from = source.FindPath(child);
    const SceneObject* to = target.FindPath(child);
    if (!from || !to || !from->Get<Picture>() || !to->Get<Picture>()) return;
    to->Get<Picture>()->SetSpriteName(from->Get<Picture>()->GetSpriteName());
}

void UISetTarget::SetTarget(const SceneObject* source, const SceneObject* target) {
    if (!source || !target) return;
    SetTargetIcon(*source, *target);
    SetTargetFrame(*source, *target);
}

void UISetTarget::SetTargetIcon(const SceneObject& source, const SceneObject& target) {
    CopyPicture<DynamicUISprite>(source, target, "IMG");
}

void UISetTarget::SetTargetFrame(const SceneObject& source, const SceneObject& target) {
    CopyPicture<Sprite>(source, target, "LvlBorder");
}

}  // namespace game
