/*
 * Fills the bag's detail panel with one item and acts on that item. SetBagContent stores the
 * item's table and template id, and the button handlers later work from these, so they concern
 * whatever was shown last. Using an item either opens a menu or sends a request, whose reply goes
 * through OnResponse to ItemUseController. A change of tab is passed on to UIInventoryBagLogic,
 * which calls back into SetBagContent with the item to show.
 */
#include "features/inventory/bag/ShowBagContent.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/inventory/bag/UIInventoryBagLogic.h"
#include "features/inventory/stacks/ItemUseController.h"
#include "features/tooltips/UITooltipManager.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "playerdata/widgets/items/UIItemLvlDataLookup.h"
#include "playerdata/widgets/progress/ItemUseDataLookup.h"
#include "render/atlas/DynamicUISprite.h"
#include "ui/common/util/ZVUIUtil.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ShowBagContent, Icon, Border, NameLabel, NameLabeShade, NumLabel, ItemContent, UseItem, SourceItem,
                 SellItem, TextBG, mUseRequest, dataLookup, SelectBagItems, OnSourceButtonClick, OnUseButtonClick,
                 OnSellButtonClick)

static Global<Ref<ShowBagContent>> instance;

// Gives the panel that was created last, since OnCreated overwrites the reference. Callers have to
// test the result for null.
ShowBagContent* ShowBagContent::Instance() {
    if (!*instance) Debug::LogError("ShowBagContent didnt Init");
    return instance->Get();
}

void ShowBagContent::OnCreated() {
    *instance = this;
    mUseRequest->onResponse.Add(this, &ShowBagContent::OnResponse);
}

void ShowBagContent::SetBagContent(const Value& item) {
    // GetItemInfo reads BagItemData, templateid and the text of ItemContent, so these must be set
    // before the price check at the end.
    BagItemData = item;
    templateid = Dot::String("economy_id", item, "");
    const bool hasItem = bool(item);
    // SellItem isn't in this list because it has a stricter condition of its own below.
    for (SceneObject* part :
         {Icon->GetSceneObject().GetParent(), &UseItem->GetSceneObject(), &SourceItem->GetSceneObject(), &*TextBG})
        part->SetActive(hasItem);

    const auto itemTemplate = hasItem ? EconemyTemplateManager::Instance().GetItem(templateid) : nullptr;
    // A name in the item's own table wins over the template's. Without a template, the item still
    // shows its own name and number, but no description or icon.
    const std::string name = Dot::String("name", item, itemTemplate ? itemTemplate->Name : "");
    NameLabel->SetText(name);
    if (NameLabeShade) NameLabeShade->SetText(name);
    NumLabel->SetText(hasItem ? Localizer::GetString("ID_LABEL_NAME_HADE") + ToText(Dot::Integer("num", item, 0)) : "");
    ItemContent->SetText(itemTemplate ? itemTemplate->Desc : "");
    Icon->SetSpriteName(itemTemplate ? itemTemplate->IconId : "");
    Border->SetSpriteName(UIItemLvlDataLookup::LvlToStr(Dot::String("qualityLevel", item, "0")));

    // The cast gives null for a missing template as well as for other kinds of template, and the
    // use button is then disabled.
    const auto* general = dynamic_cast<const GeneralItemTemplate*>(itemTemplate.get());
    ZVUIUtil::SetGreyButtonEnable(*UseItem, general && general->CanUse);
    // Both conditions must hold: an item with a price of 50 but no sellable flag can't be sold
    // here, nor can a sellable one with a price of 0.
    SellItem->GetSceneObject().SetActive(Dot::Bool("sellable", item, false) && GetItemInfo().Price > 0);
}

void ShowBagContent::SelectBagItems(const std::string& tab) {
    constexpr std::string_view kTabs[] = {"0_ALL", "1_Consumables", "2_Equipment", "3_Partners", "4_Materials"};
    // The index is the tab id for RefeshBag, so "3_Partners" gives 3, and the order of kTabs must
    // match the ids in ClassifyItems. An unknown name changes nothing.
    const auto* found = std::ranges::find(kTabs, tab);
    if (found == std::end(kTabs)) return;
    curType = int32_t(found - kTabs);
    if (auto* bag = UIInventoryBagLogic::Instance()) bag->RefeshBag(curType);
}

void ShowBagContent::OnSourceButtonClick() {
    if (auto* tooltips = UITooltipManager::Instance()) tooltips->DisplayTooltipSrc(templateid, "Generic");
}

GenericItemInfo ShowBagContent::GetItemInfo() const {
    return {.InventoryId = Dot::String("inventory_id", BagItemData, ""),
            .EconomyId = templateid,
            .Num = Dot::Integer("num", BagItemData, 0),
            .Price = Dot::Integer("price", BagItemData, 0),
            .DropDesc = ItemContent->GetText()};
}

void ShowBagContent::OnSellButtonClick() {
    GlobalMenuManager::Instance()->Open("GenericSellView", Value::Of(GetItemInfo()));
}

void ShowBagContent::OnUseButtonClick() {
    const GenericItemInfo info = GetItemInfo();
    // With 5 items the menu opens, while a single one is used at once. A num of 0, also the
    // default if the table has none, only logs an error.
    if (info.Num > 1) GlobalMenuManager::Instance()->Open("GenericUseView", Value::Of(info));
    else if (info.Num == 1) OnUse();
    else Debug::LogError("the number of items is smaller than 1");
}

void ShowBagContent::OnUse() {
    mUseRequest->SendWith({Dot::String("inventory_id", BagItemData, ""), Dot::Integer("num", BagItemData, 0)});
    dataLookup->ClearShowCache();
}

void ShowBagContent::OnResponse(const Lumox::Response& response) {
    ItemUseController::TakeReply(response, *dataLookup);
}

}  // namespace game
