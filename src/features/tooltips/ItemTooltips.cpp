/*
 * Routes an item to the tooltip for its type through the showTooltip item hook, which is filled
 * when the hub starts. Bag items go through UITooltipManager, which records the item and picks a
 * panel; the other types go to controllers with a Show method of their own. A type that matches no
 * branch does nothing.
 */
#include "features/common/items/ItemHooks.h"
#include "features/tooltips/SourcesTooltip.h"
#include "features/tooltips/UITooltipManager.h"
#include "features/tooltips/ZVResToolTipController.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "service/Hooks.h"

namespace game {

static void ShowBagItem(const std::string& id) {
    const auto item = EconemyTemplateManager::Instance().GetItem(id);
    const char* system = "Generic";
    // A null item fails both casts, so the system stays "Generic".
    if (dynamic_cast<const EquipmentItemTemplate*>(item.get())) system = "Equipment";
    if (dynamic_cast<const GemItemTemplate*>(item.get())) system = "Gem";
    if (auto* tooltips = UITooltipManager::Instance()) tooltips->DisplayTooltipSrc(id, system);
}

static void Show(const ShowItemData& item) {
    const std::string& type = item.type;
    const bool isAnimal = type == UIGameItem::TYPE_ANIMAL || type == UIGameItem::TYPE_ANIMALSHARD;
    if (type == UIGameItem::TYPE_GAMINVENTORY) ShowBagItem(item.id);
    else if (type == UIGameItem::TYPE_WING) WingItemToolTipController::Show(item.id);
    else if (type == UIGameItem::TYPE_RES) ZVResToolTipController::Show(item.id);
    else if (isAnimal) UISimpleCommonTooltipController::Show(item);
}

static const QZ::Lumox::HubStart fillItemHooks("ItemTooltips",
                                               [](const QZ::Lumox::Config&) { GetItemHooks().showTooltip = Show; });

}  // namespace game
