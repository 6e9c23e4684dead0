/*
 * Runs the enchanting of one chosen piece with an optional luckstone, passing its state through
 * paths below "enchant". Enabling the panel builds a table of luckstones from the inventory, and
 * the selected level is turned into the path of a stone the player owns. The button checks piece
 * and gold, then sends the request. A result arriving at enchant.success shows a label, whose
 * tween ends by clearing that path, and the luckstone table is rebuilt on both changes. Effects
 * that depend on the selection are checked in OnFrame.
 */
#include "features/equipment/enchant/UIEnchantController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/scene/SetShown.h"
#include "features/equipment/Blacksmith.h"
#include "features/equipment/EquipmentEffects.h"
#include "gamedata/Messages.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIEnchantController, LuckstonePanel, MaxLevelPanel, SuccessRateLabel, ResultLabel, ResultTweenAlpha,
                 EnchantBtn, request, LuckstoneSelector, LuckstoneList, ConnectionLineSprite, effectHost, successEffect,
                 SelectedItemVFX, SelectedStoneVFX, costLabel, MaxLevel, LuckstoneEconomyId, EnchantCostDataID,
                 ResourcesBalanceDataID, EnchantFailedSound, EnchantSuccessSound, EnchantMaxLvlSound,
                 SwapEquipmentSound, SelectEquipmentSound, UnselectEquipmentSound, ButtonClickSound, OnEnchantBtnClick)

static constexpr char kTarget[] = "enchant.target";
static constexpr char kLuckstones[] = "enchant.luckstoneTypes";
// Holds the path of an inventory entry, not a level or an economy id.
static constexpr char kChosenStone[] = "enchant.luckstone";
// Stands for no stone. Nothing is stored at this path here, so looking it up finds no stone and
// the stone's effect stays off.
static constexpr char kNoStone[] = "enchant.none";
static constexpr char kResult[] = "enchant.success";

void UIEnchantController::OnStarted() {
    Super::OnStarted();
    ResultTweenAlpha->onFinished.Add(this, &UIEnchantController::ResultShowed);
    request->onResponse.Add(this, [](auto& response) { eResponseCodeUIExtensions::CheckAndShowModal(response); });
}

void UIEnchantController::OnEnabled() {
    // Cleared before the base class is enabled, so that an old result isn't displayed again.
    Blacksmith::Store(kResult, nullptr);
    UpdateCacheData();
    Super::OnEnabled();
    // The panel may have been closed during the pause after a press, with the button still off.
    EnchantBtn->SetClickable(true);
    StartTask(CenterOnFirstOwned());
}

void UIEnchantController::OnDisabled() {
    m_lastselecteditem.clear();
    SetShown(ConnectionLineSprite, false);
    for (const char* path : {kChosenStone, "enchant.selectLuckstone", kTarget, kResult})
        Blacksmith::Store(path, nullptr);
}

// Level 0 is the placeholder for no stone and matches no item, so its count is "0" and its
// inventory id is empty. Level 3 looks for LuckstoneEconomyId followed by 3 and takes its
// definition from index 2 of the list.
Table UIEnchantController::MakeLuckstone(int level) const {
    const std::string id = LuckstoneEconomyId + ToText(level);
    // May be missing. The stones in the bag count all the same, or the player couldn't use them.
    const Value definition = level > 0 ? GetLookupData<List>("luckStone")[level - 1] : Value();
    std::string inventoryId;
    int64_t count = 0;
    for (const auto& [key, item] : GetLookupData<Table>("inventory")) {
        if (level == 0 || Dot::String("economy_id", item, "") != id) continue;
        inventoryId = Dot::String("inventory_id", item, "");
        // Stacks of the same stone are added up, so 5 and 7 give 12. The inventory id kept is that
        // of the last matching stack.
        count += Dot::Integer("num", item, 0);
    }
    return {{"economy_id", id},
            {"economy_id_ui", id + "_UI"},
            {"inventory_id", inventoryId},
            {"num", ToText(count)},
            {"system", level == 0 ? "LuckStonePlaceHolder" : "LuckStone"},
            {"localization", Dot::Find("localization", definition)},
            {"sellGold", Dot::String("sell_gold", definition, "")},
            {"qualityLevel", Dot::String("quality_level", definition, "")}};
}

void UIEnchantController::UpdateCacheData() const {
    Table stones;
    for (int level = 0; level <= MaxLevel; ++level) stones.Set(ToText(level), MakeLuckstone(level));
    Blacksmith::Store(kLuckstones, stones);
    // The chosen path is taken from the table just stored, so it must be worked out again in case
    // the stone's inventory id has changed.
    UpdateSelectLuckstone();
}

Task UIEnchantController::CenterOnFirstOwned() {
    co_await NextFrame();
    int first = 0;
    // Counting down leaves the lowest owned level in first: with levels 2 and 4 owned, it becomes
    // 4 and then 2. With none owned it stays 0, the placeholder.
    for (int level = MaxLevel; level > 0; --level) {
        if (GetLookupData<int32_t>(Format("{0}.{1}.num", kLuckstones, level)) > 0) first = level;
    }
    // LuckstoneList needs an entry for level 0 as well, so MaxLevel + 1 in total. A shorter list
    // can make at() throw.
    LuckstoneSelector->centring->CenterOn(*LuckstoneList.at(first));
}

void UIEnchantController::OnLookupUpdate(const std::string& dataID, const Value&) {
    // Must come first, because it sets isMaxEnchantment, which EnchantResultDisplay uses to choose
    // the sound.
    UpdateLuckstonePanel();
    if (dataID == EnchantLuckstoneSelector::kSelected) UpdateSelectLuckstone();
    if (dataID != kResult) return;
    if (GetLookupData<Value>(kResult)) EnchantResultDisplay(GetLookupData<bool>(kResult));
    UpdateCacheData();
}

void UIEnchantController::UpdateLuckstonePanel() {
    const Value enchantments = GetLookupData<Value>("{enchant.target}.enchantments");
    // The defaults make missing data count as below the maximum, since 0 is less than 999.
    isMaxEnchantment =
        Dot::Integer("currentLevel.enchantmentLevel", enchantments, 0) >= Dot::Integer("maxLevel", enchantments, 999);
    LuckstonePanel->SetActive(!isMaxEnchantment);
    MaxLevelPanel->SetActive(isMaxEnchantment);
    SetShown(EnchantBtn, !isMaxEnchantment);
    costLabel->SetColour(HasEnoughGold() ? Colour::white : Colour::red);
}

bool UIEnchantController::HasEnoughGold() const {
    return GetLookupData<int32_t>(EnchantCostDataID) <= GetLookupData<int64_t>(ResourcesBalanceDataID);
}

void UIEnchantController::UpdateSelectLuckstone() const {
    const auto level = GetLookupData<std::string>(EnchantLuckstoneSelector::kSelected);
    // A selected level of 3 reads enchant.luckstoneTypes.3.inventory_id. If that holds 57, the
    // chosen stone becomes inventory.57. An empty id means the player has no such stone.
    const auto id = level.empty() ? "" : GetLookupData<std::string>(Format("{0}.{1}.inventory_id", kLuckstones, level));
    Blacksmith::Store(kChosenStone, id.empty() ? kNoStone : "inventory." + id);
}

void UIEnchantController::OnFrame() {
    const auto piece = GetLookupData<std::string>(kTarget);
    EquipmentEffects::PostSelectionSound(m_lastselecteditem, piece, SelectEquipmentSound, UnselectEquipmentSound,
                                         SwapEquipmentSound);
    // Reads the stored path and then what is at that path, so a stone that has left the inventory
    // no longer counts.
    const bool hasStone = bool(GetLookupData<Value>(GetLookupData<std::string>(kChosenStone)));
    const bool isLit = !piece.empty() && hasStone && !isMaxEnchantment && !LuckstoneSelector->IsDragging();
    SelectedItemVFX->SetActive(!piece.empty());
    SelectedStoneVFX->SetActive(isLit);
    // Compared with the line's present state, so that a fade starts on a change and not on each
    // frame.
    if (isLit != ConnectionLineSprite->GetSceneObject().IsActive())
        EquipmentEffects::FadeLine(*ConnectionLineSprite, isLit);
}

void UIEnchantController::OnEnchantBtnClick() {
    constexpr float kPause = 1.2f;
    if (!GetLookupData<Value>(kTarget)) return ShowMessage(Blacksmith::kNoPieceChosen);
    if (!HasEnoughGold()) return Blacksmith::ShowWarning("ID_BLACKSMITH_NO_GOLD_TO_ENCHANT");
    if (request->IsWaiting()) return;
    EnchantBtn->SetClickable(false);
    // A button that is off plays no sound of its own.
    EquipmentEffects::PostSound(ButtonClickSound);
    request->SendRequest();
    // The pause runs from the press and doesn't wait for the reply. If the reply takes longer than
    // 1.2 seconds, the IsWaiting check above still stops a second request.
    StartTask([this]() -> Task {
        co_await Seconds(kPause);
        EnchantBtn->SetClickable(true);
    });
}

void UIEnchantController::EnchantResultDisplay(bool hasHeld) {
    SuccessRateLabel->SetActive(false);
    ResultLabel->SetText(Localizer::GetString(hasHeld ? "ID_BLACKSMITH_ENCHANT_HELD" : "ID_BLACKSMITH_ENCHANT_FAILED"));
    SetShown(ResultLabel, true);
    // The end of the restarted tween calls ResultShowed, which brings back the success rate and
    // clears the result.
    RestartTweens(ResultLabel->GetSceneObject());
    if (!hasHeld) return EquipmentEffects::PostSound(EnchantFailedSound);
    EquipmentEffects::Restart(*effectHost, successEffect.Get(), effectInstance);
    EquipmentEffects::PostSound(isMaxEnchantment ? EnchantMaxLvlSound : EnchantSuccessSound);
}

void UIEnchantController::ResultShowed() {
    SuccessRateLabel->SetActive(true);
    SetShown(ResultLabel, false);
    Blacksmith::Store(kResult, nullptr);
}

}  // namespace game
