/*
 * Connects TooltipHooks to the tooltips at hub start, so that code which can't refer to this
 * folder can still open them. A slot goes straight to UITooltipManager, a reward is routed by its
 * type, and a resource opens the panel of its sources at a given position. Where
 * UITooltipManager::Instance() returns null, the call ends without a tooltip.
 */
#include "features/tooltips/SourcesTooltip.h"
#include "features/tooltips/UITooltipManager.h"
#include "features/tooltips/ZVResToolTipController.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "playerdata/widgets/TooltipHooks.h"
#include "service/Hooks.h"

namespace game {

static void ShowBagItem(const std::string& id) {
    const auto item = EconemyTemplateManager::Instance().GetItem(id);
    // Equipment and gems have systems of their own; any other template, or a null item, ends up as
    // "Generic".
    const char* system = "Generic";
    if (dynamic_cast<const EquipmentItemTemplate*>(item.get())) system = "Equipment";
    if (dynamic_cast<const GemItemTemplate*>(item.get())) system = "Gem";
    if (auto* tooltips = UITooltipManager::Instance()) tooltips->DisplayTooltipSrc(id, system);
}

static void ShowReward(const ShowItemData& item) {
    const std::string& type = item.type;
    const bool isAnimal = type == UIGameItem::TYPE_ANIMAL || type == UIGameItem::TYPE_ANIMALSHARD;
    if (type == UIGameItem::TYPE_GAMINVENTORY) ShowBagItem(item.id);
    else if (type == UIGameItem::TYPE_WING) WingItemToolTipController::Show(item.id);
    else if (type == UIGameItem::TYPE_RES) ZVResToolTipController::Show(item.id);
    else if (isAnimal) UISimpleCommonTooltipController::Show(item);
}

static void ShowSources(const std::string& resource, const Vec3& position) {
    auto* tooltips = UITooltipManager::Instance();
    // LeftDown puts the panel's bottom left corner at the position, so it extends up and to the
    // right.
    if (tooltips) tooltips->DisplayResSrcTooltip(resource, "Res", "default", position, ePressTipAnchorType::LeftDown);
}

// Implements the callbacks through which lower folders open tooltips.
static const QZ::Lumox::HubStart link("TooltipLinks", [](const QZ::Lumox::Config&) {
    TooltipHooks& hooks = GetTooltipHooks();
    hooks.showSlotItem = [](UIBindableItemDataLookup& slot) {
        if (auto* tooltips = UITooltipManager::Instance()) tooltips->DisplayTooltipFromUIBindableItem(slot);
    };
    hooks.showReward = ShowReward;
    hooks.showSources = ShowSources;
});

}  // namespace game
