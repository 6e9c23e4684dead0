/*
 * Loads the tooltip's template, fills in both texts and then moves it beside the item; it gives up
 * silently if the UI, the template or the component on it is missing.
 */
#include "dungeon/screens/ItemTooltip.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"
#include "shell/hierarchy/UIHierarchyHelper.h"

namespace game {

DESCRIBE_MEMBERS(ItemTooltip, title, details, OnScreenClick)

void ItemTooltip::Open(const SceneObject& item, const std::string& name, const std::string& details) {
    auto* ui = UIHierarchyHelper::Instance();
    const SceneObject* placed = ui ? ui->LoadAndPlace("UI/UI_ItemTooltip", eUIType::None) : nullptr;
    auto* tooltip = placed ? placed->Get<ItemTooltip>() : nullptr;
    if (!tooltip) return;
    tooltip->title->SetText(name);
    tooltip->details->SetText(details);
    tooltip->FixTooltipPosition(item);
}

}  // namespace game
