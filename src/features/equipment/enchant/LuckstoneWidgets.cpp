/*
 * Connects the luckstone carousel to the player's data: items show their stone and its number, and
 * the selector stores the key of the one in the middle. UIEnchantButton is independent of them and
 * repeats its callback by a timer.
 */
#include "features/equipment/enchant/LuckstoneWidgets.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"
#include "features/equipment/Blacksmith.h"
#include "features/equipment/Carousel.h"
#include "features/tooltips/UITooltipManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(LuckstoneTypeItem, itemKey, item, OnItemClick)
DESCRIBE_MEMBERS(EnchantLuckstoneSelector, centring)
DESCRIBE_MEMBERS(UIEnchantButton, deltTime, m_CallBack)

void LuckstoneTypeItem::OnStarted() {
    // Set before the base class starts, so that the path is already there. Key "2" gives
    // "enchant.luckstoneTypes.2".
    dataIDList = {"enchant.luckstoneTypes." + itemKey};
    Super::OnStarted();
}

void LuckstoneTypeItem::OnLookupUpdate(const std::string&, const Value&) {
    const Value stone = GetDefaultLookupData<Value>();
    if (!item || !stone) return;
    item->UpdateUI(Dot::String("economy_id", stone, ""), UIGameItem::TYPE_GAMINVENTORY);
    item->m_NumLabel->SetText(Dot::String("num", stone, "0"));
}

void LuckstoneTypeItem::OnItemClick() {
    // The item must be somewhere below a CenterOnChild.
    GetSceneObject().GetInParents<CenterOnChild>()->CenterOn(GetSceneObject());
    if (item)
        UITooltipManager::Instance()->DisplayTooltipSrc(Dot::String("economy_id", GetDefaultLookupData<Value>(), ""),
                                                        "Generic");
}

LuckstoneTypeItem* EnchantLuckstoneSelector::selectedItem() const {
    const SceneObject* middle = Carousel::GetMiddle(*centring);
    return middle ? middle->Get<LuckstoneTypeItem>() : nullptr;
}

bool EnchantLuckstoneSelector::IsDragging() const {
    return Carousel::IsDragging(*centring);
}

void EnchantLuckstoneSelector::OnFrame() {
    const LuckstoneTypeItem* item = selectedItem();
    // Writes only on a change, not in each frame. With no item in the middle, the last choice
    // stays stored.
    if (item && DataLookup::GetLookupData<std::string>(kSelected) != item->itemKey)
        Blacksmith::Store(kSelected, item->itemKey);
}

void UIEnchantButton::OnPress(bool pressed) {
    pressTimer = 0;
    ispress = pressed;
}

void UIEnchantButton::OnFrame() {
    if (!ispress) return;
    pressTimer += GetClock().delta;
    if (pressTimer < deltTime) return;
    // Keeps the remainder, so the rhythm doesn't drift: at 0.27 seconds with an interval of 0.25,
    // 0.02 is carried over. The first call comes after a full interval, not on the press.
    pressTimer -= deltTime;
    m_CallBack();
}

}  // namespace game
