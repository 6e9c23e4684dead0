/*
 * Shows an item's quality, name and worn state on the sprite or label that belongs to the widget,
 * and tints sprites by value. Borders and colours come from one table of six qualities, which the
 * name widget and code outside also reach through the static functions. The updates read current
 * values from the data instead of relying on the value they are passed.
 */
#include "playerdata/widgets/items/UIItemLvlDataLookup.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/TextWidget.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(UIItemLvlDataLookup)
DESCRIBE_MEMBERS(UINameDataLookup, m_text)
DESCRIBE_MEMBERS(UIItemEquipedDataLookup)
DESCRIBE_MEMBERS(UISpriteColorTintDataLookup, ColorLib, DataPath)

namespace {

struct Quality {
    std::string_view level;
    const char* border;
    Colour colour;
};
// Must stay in order from "1" without gaps: GetQualityColor takes the entry at quality - 1, so 3
// gives the third one, blue. LvlToStr searches by the text instead.
constexpr Quality kQualities[] = {
    {"1", "Ty_Quality_Baise", GameColorValue::Write_Color},   {"2", "Ty_Quality_Green", GameColorValue::Green_Color},
    {"3", "Ty_Quality_Blue", GameColorValue::Blue_Color},     {"4", "Ty_Quality_Violet", GameColorValue::Violet_Color},
    {"5", "Ty_Quality_Yellow", GameColorValue::Yellow_Color}, {"6", "Ty_Quality_Red", GameColorValue::Red_Color},
};

}  // namespace

std::string UIItemLvlDataLookup::LvlToStr(std::string_view quality) {
    // The text has to match exactly, so "Poor" or "03" finds no entry and gives an empty border
    // name.
    const auto* found = std::ranges::find(kQualities, quality, &Quality::level);
    return found == std::end(kQualities) ? "" : found->border;
}

Colour UIItemLvlDataLookup::GetQualityColor(int32_t quality) {
    if (quality >= 1 && quality <= int32_t(std::size(kQualities))) return kQualities[quality - 1].colour;
    // A quality outside the table still gets a usable colour, the same red as quality 6, and
    // leaves an error in the log.
    QZ::Debug::LogError("item quality error quality={0}", quality);
    return GameColorValue::Red_Color;
}

void UIItemLvlDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    std::string quality = GetDefaultLookupData<std::string>();
    if (const std::string preview = GetPreviewedItemID(); !preview.empty()) {
        quality = EconemyTemplateManager::GetItemQuantityLevel(preview);
    }
    if (auto* sprite = GetSceneObject().Get<Sprite>()) sprite->SetSpriteName(LvlToStr(quality));
}

void UINameDataLookup::ShowName(TextWidget& label, const std::string& itemID) {
    const auto item = EconemyTemplateManager::Instance().GetItem(itemID);
    label.SetText(item ? item->Name : "");
    // For an unknown item the label keeps its earlier colour, which can't be seen as its text is
    // empty.
    if (item) label.SetColour(UIItemLvlDataLookup::GetQualityColor(item->QualityLevel));
}

void UINameDataLookup::OnLookupUpdate(const std::string& dataID, const Value&) {
    TextWidget* label = NamedOrBeside(m_text);
    if (!label) return;
    // An update without a path counts as having no item and disables the label.
    const std::string item = dataID.empty() ? "" : GetDefaultLookupData<std::string>();
    // The label's object may be this widget's own, which would miss updates while it is inactive.
    label->SetEnabled(!item.empty());
    if (!item.empty()) ShowName(*label, item);
}

void UIItemEquipedDataLookup::OnLookupUpdate(const std::string& dataID, const Value&) {
    auto* mark = GetSceneObject().Get<Sprite>();
    if (!mark) return;
    // Cuts off the last part of the path to get the item's own: "inventory.7.equipment_type"
    // becomes "inventory.7".
    const std::string item = dataID.substr(0, dataID.rfind('.'));
    const auto type = GetDefaultLookupData<std::string>();
    // equippedItems maps each type to the path of the worn item, so paths are compared, not
    // economy ids.
    const bool isWorn = !dataID.empty() && !type.empty() && GetLookupData<std::string>("equippedItems." + type) == item;
    mark->SetAlpha(isWorn ? 1 : 0);
}

void UISpriteColorTintDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    auto* sprite = GetSceneObject().Get<Sprite>();
    const Value value = GetLookupData<Value>(DataPath);
    // Without a value, or with one that ColorLib doesn't have, the sprite keeps its colour.
    if (!sprite || !value) return;
    if (const Colour* colour = ColorLibEntry::Find(ColorLib, value.ToText())) sprite->SetColour(*colour);
}

}  // namespace game
