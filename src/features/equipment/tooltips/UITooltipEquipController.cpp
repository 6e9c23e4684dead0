/*
 * Fills the cards of the equipment tooltip and answers its buttons. Each ItemTooltipCard turns the
 * value at its first data path into an item id and, if that value leads to a piece, into the
 * piece's table. The template behind the id supplies the texts, while the table supplies type and
 * location. SwitchCompareData only rewrites entries in the data cache and touches no widget,
 * whereas OnLoadClick raises an event and then closes the panel.
 */
#include "features/equipment/tooltips/UITooltipEquipController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/widgets/Label.h"
#include "features/common/GameItemUtil.h"
#include "features/common/items/UIGameItem.h"
#include "features/partners/EquipmentAttributesManager.h"
#include "features/tooltips/UIToolTipPanelController.h"
#include "features/tooltips/UITooltipManager.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "playerdata/widgets/items/UIItemLvlDataLookup.h"
#include "shell/events/EventManager.h"
#include "shell/events/InventoryEvents.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UITooltipEquipController, TooltipContainer, SwitchCompareData, OnLoadClick)
DESCRIBE_MEMBERS(ItemTooltipCard, item, itemName, kind, attributes, description, whileInBag, whileWorn)

void UITooltipEquipController::OnLookupUpdate(const std::string&, const Value&) {
    const Value piece = GetDefaultLookupData<Value>();
    const bool isLegendary =
        Dot::String("system", piece, "") == "Equipment" && Dot::String("qualityLevel", piece, "") == "Legendary";
    // Other items leave the container where it is, so the offset for a legendary piece lasts until
    // OnDisabled sets the position back to zero.
    if (isLegendary) TooltipContainer->SetLocalPosition({0, 150, 0});
}

void UITooltipEquipController::OnDisabled() {
    if (TooltipContainer) TooltipContainer->SetLocalPosition(Vec3(0));
}

void UITooltipEquipController::SwitchCompareData() {
    const Value first = GetLookupData<Value>(UITooltipManager::kCompare);
    const Value second = GetLookupData<Value>(UITooltipManager::kCompare2);
    // An exchange with one side missing would put an empty value in place of a piece, so nothing
    // is written then.
    if (!first || !second) return Debug::LogError("Tooltip compare object Null!");
    auto& data = DataLookupsCache::Instance();
    // Both entries are emptied before they are filled in exchanged order. With first = A and
    // second = B, compare ends up as B and compare_2 as A. Both values have to be read before this
    // line.
    data.CacheData("tooltip", Table{{"compare", {}}, {"compare_2", {}}});
    data.CacheData("tooltip", Table{{"compare", second}, {"compare_2", first}});
}

void UITooltipEquipController::OnLoadClick() {
    EventManager::Raise(game::OnLoadClick{.m_LoadType = eLoadType::Load});
    if (auto* panel = GetSceneObject().Get<UIToolTipPanelController>()) panel->CloseFromLoadClick();
}

/// The path of a piece of equipment. For rings, the target is a slot that contains this path.
static std::string FindPiece(const std::string& target) {
    // A string found at the target is itself the path of the piece, so one further step is taken.
    // Any other value means that the target is already the path.
    const Value found = DataLookup::GetLookupData<Value>(target);
    return found.As<std::string>() ? found.ToText() : target;
}

/// Formats the attributes as "Attack +24  Health +100"; empty if the item isn't equipment.
static std::string DescribeAttributes(const std::string& id, int32_t enchantLevel) {
    const auto given = EquipmentAttributesManager::GetAttributsByEquipEconomyID(id, enchantLevel);
    if (!given) return "";
    const std::pair<const char*, double> values[] = {{"ID_MaxHP", given->m_MaxHP},
                                                     {"ID_PATK", given->m_PATK},
                                                     {"ID_MATK", given->m_MATK},
                                                     {"ID_PDEF", given->m_PDEF},
                                                     {"ID_MDEF", given->m_MDEF}};
    std::string text;
    for (const auto& [nameId, value] : values) {
        // Zero values are skipped, so the separator depends on whether there is text already and
        // not on the position in the list. If only ID_PATK is above zero, the result is one entry
        // without leading spaces.
        if (value == 0) continue;
        if (!text.empty()) text += "  ";
        text += Format("{0} +{1}", Localizer::GetString(nameId), value);
    }
    return text;
}

void ItemTooltipCard::OnLookupUpdate(const std::string&, const Value&) {
    const auto target = GetDefaultLookupData<std::string>();
    // A number is a bare item id: "1001" gives an empty path and no piece, and the id is taken
    // from the target itself.
    const std::string path = ParseInt32(target) ? "" : FindPiece(target);
    const Value piece = path.empty() ? Value() : GetLookupData<Value>(path);
    std::string id = piece ? Dot::String("economy_id", piece, "") : target;
    const std::string previewed = UIItemLvlDataLookup::GetPreviewedItemID();
    // The previewed id replaces name, description and attributes, but type, enchant level and
    // location still come from the piece.
    if (!previewed.empty()) id = previewed;
    // If nothing is found at a path, id still holds that path, which isn't a number, and the card
    // keeps its earlier content.
    if (!ParseInt32(id)) return;

    const auto itemTemplate = EconemyTemplateManager::Instance().GetItem(id);
    item->UpdateUI(id, UIGameItem::TYPE_GAMINVENTORY);
    itemName->SetText(GameItemUtil::GetNameWithColor(id, UIGameItem::TYPE_GAMINVENTORY));
    description->SetText(itemTemplate ? itemTemplate->Desc : "");
    const std::string type = Dot::String("equipment_type", piece, "");
    kind->SetText(type.empty() ? "" : Localizer::GetString("ID_EQUIPMENT_TYPE_" + ToUpper(type)));
    attributes->SetText(DescribeAttributes(id, EquipmentAttributesManager::GetEnchantLevel(path)));
    SetShown(attributes, !attributes->GetText().empty());

    // A bare id has no piece, so both objects stay hidden. They are also hidden for a piece as
    // long as there is a value at kUnhave.
    const bool isHeld = piece && !GetLookupData<Value>(UITooltipManager::kUnhave);
    const bool isInBag = Dot::String("location", piece, "") == "bag_items";
    whileInBag->SetActive(isHeld && isInBag);
    whileWorn->SetActive(isHeld && !isInBag);
}

}  // namespace game
