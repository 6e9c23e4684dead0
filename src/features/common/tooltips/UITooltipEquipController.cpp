/*
 * Fills equipment tooltips from the player's data. UITooltipEquipController handles the panel as a
 * whole: its position, swapping the compared pieces and the load button. ItemTooltipCard fills in
 * one item, working out from its target whether it has a piece's table or just an id. Both refresh
 * in OnLookupUpdate, when their bound data changes.
 */
#include "features/common/tooltips/UITooltipEquipController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/ui/Label.h"
#include "features/common/GameItemUtil.h"
#include "features/common/items/UIGameItem.h"
#include "features/common/tooltips/UIToolTipPanelController.h"
#include "features/common/tooltips/UITooltipManager.h"
#include "gamedata/templates/EconemyTemplateManager.h"
#include "playerdata/widgets/items/UIItemLvlDataLookup.h"
#include "shell/events/EventManager.h"
#include "shell/events/InventoryEvents.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UITooltipEquipController, TooltipContainer, SwitchCompareData, OnLoadClick)
DESCRIBE_MEMBERS(ItemTooltipCard, item, itemName, kind, description, whileInBag, whileWorn)

void UITooltipEquipController::OnLookupUpdate(const std::string&, const Value&) {
    const Value piece = GetDefaultLookupData<Value>();
    const bool isLegendary =
        Dot::String("system", piece, "") == "Equipment" && Dot::String("qualityLevel", piece, "") == "Legendary";
    // Nothing here moves the container back for another piece; OnDisabled does that when the
    // tooltip goes away.
    if (isLegendary) TooltipContainer->SetLocalPosition({0, 150, 0});
}

void UITooltipEquipController::OnDisabled() {
    if (TooltipContainer) TooltipContainer->SetLocalPosition(Vec3(0));
}

void UITooltipEquipController::SwitchCompareData() {
    const Value first = GetLookupData<Value>(UITooltipManager::kCompare);
    const Value second = GetLookupData<Value>(UITooltipManager::kCompare2);
    if (!first || !second) return Debug::LogError("Tooltip compare object Null!");
    auto& data = DataLookupsCache::Instance();
    // Both pieces were read above, so the entries can be emptied now. That way, a key that only
    // one piece has can't linger under the other.
    data.CacheData("tooltip", Table{{"compare", {}}, {"compare_2", {}}});
    data.CacheData("tooltip", Table{{"compare", second}, {"compare_2", first}});
}

void UITooltipEquipController::OnLoadClick() {
    // The method hides the event of the same name, hence the "game::".
    EventManager::Raise(game::OnLoadClick{.m_LoadType = eLoadType::Load});
    if (auto* panel = GetSceneObject().Get<UIToolTipPanelController>()) panel->CloseFromLoadClick();
}

/// The table at a path, which for rings is the path of a slot that names the piece.
static Value FindPiece(const std::string& path) {
    // Follows one reference at most: if a string stands at the path, it is taken as the path of
    // the table.
    const Value found = DataLookup::GetLookupData<Value>(path);
    return found.As<std::string>() ? DataLookup::GetLookupData<Value>(found.ToText()) : found;
}

void ItemTooltipCard::OnLookupUpdate(const std::string&, const Value&) {
    const auto target = GetDefaultLookupData<std::string>();
    // A target that is a number is an item's id and has no piece; anything else is looked up as a
    // path.
    const Value piece = ParseInt32(target) ? Value() : FindPiece(target);
    std::string id = piece ? Dot::String("economy_id", piece, "") : target;
    const std::string previewed = UIItemLvlDataLookup::GetPreviewedItemID();
    // A previewed item replaces the id, and with it the icon, name and description. The kind and
    // the location still come from the piece.
    if (!previewed.empty()) id = previewed;
    // If a path leads to no piece, the id is still the path's text, which is no number, so the
    // card keeps what it showed.
    if (!ParseInt32(id)) return;

    const auto itemTemplate = EconemyTemplateManager::Instance().GetItem(id);
    item->UpdateUI(id, UIGameItem::TYPE_GAMINVENTORY);
    itemName->SetText(GameItemUtil::GetNameWithColor(id, UIGameItem::TYPE_GAMINVENTORY));
    description->SetText(itemTemplate ? itemTemplate->Desc : "");
    const std::string type = Dot::String("equipment_type", piece, "");
    // A type "helm" would look up ID_EQUIPMENT_TYPE_HELM.
    kind->SetText(type.empty() ? "" : Localizer::GetString("ID_EQUIPMENT_TYPE_" + ToUpper(type)));

    // For an item that the player doesn't have, both objects below stay hidden. Otherwise exactly
    // one shows, and any location but "bag_items" counts as worn.
    const bool isHeld = piece && !GetLookupData<Value>(UITooltipManager::kUnhave);
    const bool isInBag = Dot::String("location", piece, "") == "bag_items";
    whileInBag->SetActive(isHeld && isInBag);
    whileWorn->SetActive(isHeld && !isInBag);
}

}  // namespace game
