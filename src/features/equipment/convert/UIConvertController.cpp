/*
 * Turns the gem stacks that the player has put into the conversion slots into another type, and
 * animates the result. OnCreated() ties each slot to an entry of the stored selection. The convert
 * button checks that selection, then SendConvertRequest() replaces the stacks by copies and stops
 * the list from updating. The response takes over the copies through GemsInfoList and starts one
 * PlayConversion() for each. While isListHeld is set, the list still shows the old state; the
 * first ReleaseList() ends that.
 */
#include "features/equipment/convert/UIConvertController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/ui/motion/Path.h"
#include "features/equipment/Blacksmith.h"
#include "features/equipment/EquipmentEffects.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "playerdata/widgets/slots/GAMUIBindableItemDataLookup.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/framework/stack/InputBlockerManager.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIConvertController, ConvertTypeSelector, GemsListDataLookup, request, flyingGem, sparkEffect,
                 successEffect, startEffect, tweenAnimEaseType, customEaseType, flyingAnimTimer, FlyToInventorySound,
                 SelectEquipmentSound, UnselectEquipmentSound, SparkHitGemSound, SparkPowSound, OnConvertButtonClick)

using ChosenStacks = GemsConversionViewGemsToConvertHandler;

// The effect removes itself after half a second, so callers needn't keep it. Nothing happens if it
// can't be spawned.
static void Burst(const SceneObject* effect, const Vec3& position) {
    if (SceneObject* burst = EquipmentEffects::Spawn(effect, position)) Destroy(burst, 0.5f);
}

// Slot 2, for example, gets the path "blacksmith.gemsConversion.gemsToConvert[2]", and the same
// path is added to the list's selection map. m_lastselecteditem gets one entry for each slot,
// because OnFrame() uses its size to index SelectionSlots.
void UIConvertController::OnCreated() {
    Super::OnCreated();
    request->onResponse.Add(this, &UIConvertController::OnConvertResponse);
    const auto& slots = GemsListDataLookup->SelectionSlots;
    m_lastselecteditem.resize(slots.size());
    for (size_t i = 0; i < slots.size(); ++i) {
        const std::string entry = Format("{0}[{1}]", ChosenStacks::kChosen, i);
        slots[i]->dataIDList = {entry};
        GemsListDataLookup->InspectableSelectionMap.push_back({{}, entry});
    }
}

// The input block and the stored selection aren't part of this screen's object, so they are reset
// before it is destroyed. DestroySelf() waits until the base class has finished.
Task UIConvertController::OnRemoveFromStack() {
    InputBlockerManager::Instance().UnBlock(InputBlockReason::CONVERT_FLY_ANIM);
    EquipmentEffects::ClearDragCopies();
    ChosenStacks::Clear();
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

void UIConvertController::OnFrame() {
    Super::OnFrame();
    for (size_t i = 0; i < m_lastselecteditem.size(); ++i) {
        const std::string now = GemsListDataLookup->SelectionSlots[i]->FinalDataID();
        EquipmentEffects::PostSelectionSound(m_lastselecteditem[i], now, SelectEquipmentSound, UnselectEquipmentSound,
                                             "");
    }
}

std::string UIConvertController::SelectedGemType() const {
    if (const auto* item = ConvertTypeSelector->selectedItem()) return item->TypeName;
    Debug::LogWarning("[UIConvertController]Current selected gem is null!");
    return "";
}

void UIConvertController::OnConvertButtonClick() {
    if (DataLookup::GetLookupData<List>(ChosenStacks::kChosenIds).Empty())
        return Blacksmith::ShowWarning("ID_GEM_CONVERT_HINT");
    // A cost equal to the player's gold is accepted.
    if (DataLookup::GetLookupData<int64_t>(ChosenStacks::kCost) > BalanceResourceUtil::GetUserGold())
        return Blacksmith::ShowWarning("ID_GEM_NO_GOLD_TO_CONVERT");

    const std::string type = SelectedGemType();
    // A slot counts as the same type if its gem's icon name contains the type's name. Empty slots
    // are ignored.
    const bool isAnyOfType = std::ranges::any_of(GemsListDataLookup->SelectionSlots, [&](const auto& slot) {
        const auto id = DataLookup::GetLookupData<std::string>(slot->FinalDataID() + ".economy_id");
        return !slot->ShowEmpty() && EconemyTemplateManager::GetItemIcon(id).find(type) != std::string::npos;
    });
    if (!isAnyOfType) return SendConvertRequest();
    MessageDialog::Ask({.title = Localizer::GetString("ID_BLACKSMITH_WARNING"),
                        .content = Localizer::Format("ID_GEM_ASK_SAME_TYPE", type)},
                       {this, &UIConvertController::SendConvertRequest});
}

// A second request during the first would add its stacks to the same GemsInfoList, so it is
// ignored.
void UIConvertController::SendConvertRequest() {
    if (request->IsWaiting()) return;
    const std::string type = SelectedGemType();
    for (const auto& slot : GemsListDataLookup->SelectionSlots) {
        const Value stack = DataLookup::GetLookupData<Value>(slot->FinalDataID());
        if (!stack) continue;
        SceneObject& object = Clone(flyingGem->GetSceneObject(), flyingGem->GetSceneObject().GetParent());
        object.SetActive(true);
        // The copy starts exactly over its slot, which Clear() empties below. That is why the
        // positions and data are read in this loop, before the selection is cleared.
        object.SetPosition(slot->GetSceneObject().GetPosition());
        auto& copy = *object.Get<UIGameItem>();
        copy.UpdateUI(Dot::String("economy_id", stack, ""), UIGameItem::TYPE_GAMINVENTORY);
        copy.SetNum(Dot::Integer("num", stack, 0));
        // The sprite keeps the stack's level and takes the new type: type "X" and level 3 give
        // "GEM_X_3".
        GemsInfoList.push_back({Dot::String("inventory_id", stack, ""),
                                Format("GEM_{0}_{1}", type, Dot::Integer("level", stack, 0)), &copy});
    }
    // GemsInfoList, the frozen cells and isListHeld must be ready before the request is sent,
    // since OnConvertResponse() relies on them. The selection is cleared only after sending.
    EnableInventoryListUIUpdate(false);
    isListHeld = true;
    request->SendRequest();
    ChosenStacks::Clear();
    // The stacks weren't removed by the player, so don't play the sound for that.
    std::ranges::fill(m_lastselecteditem, "");
}

// Slots of another class are left alone, because only GAMUIBindableItemDataLookup is switched
// here.
void UIConvertController::EnableInventoryListUIUpdate(bool isOn) const {
    for (const auto& slot : GemsListDataLookup->Slots()) {
        if (auto* cell = dynamic_cast<GAMUIBindableItemDataLookup*>(slot.Get())) cell->SetAllowUIUpdate(isOn);
    }
}

void UIConvertController::OnConvertResponse(const Lumox::Response& response) {
    // No message if the session has ended, because that shows its own.
    if (!response.sucessful && !response.dropped && !response.fatal) Blacksmith::ShowWarning("ID_GEM_CONVERT_FAILED");
    // Empties the member, so that the next request starts with a new list and no copy is handled
    // twice.
    const std::vector<GemInfo> gems = std::exchange(GemsInfoList, {});
    // Without an animation, nothing else would remove the copies or release the list, so both
    // happen here.
    if (!response.sucessful || gems.empty() || !IsActiveAndEnabled()) {
        for (const GemInfo& gem : gems) Destroy(&gem.copy->GetSceneObject());
        return ReleaseList();
    }

    InputBlockerManager::Instance().Block(InputBlockReason::CONVERT_FLY_ANIM, 10);
    // Maps the id of each old stack to the id of the stack it went into. Several stacks may have
    // the same target. A stack without an entry gets an empty id from the lookup below.
    std::map<std::string, std::string> targets;
    for (const Value& entry : DataLookup::GetLookupData<List>("conversion.conversionInfo"))
        targets[Dot::String("fromInventoryId", entry, "")] = Dot::String("toInventoryId", entry, "");
    const Vec3 start = ConvertTypeSelector->selectedMark->GetPosition();
    Burst(startEffect.Get(), start);
    EquipmentEffects::PostSound(SparkPowSound);
    // The tasks aren't awaited, so the gems are animated side by side.
    for (const GemInfo& gem : gems) StartTask(PlayConversion(gem, targets[gem.InventoryId], start));
}

// The parameters are passed by value because the task continues after OnConvertResponse() has
// returned, when its gems and targets no longer exist. With the default flyingAnimTimer, a full
// run takes about 0.5 + 0.15 + 0.15 + 0.5 = 1.3 seconds.
Task UIConvertController::PlayConversion(GemInfo gem, std::string targetId, Vec3 start) {
    const Ref copy = &gem.copy->GetSceneObject();
    if (const Ref spark = EquipmentEffects::Spawn(sparkEffect.Get(), start)) {
        co_await Fly(*spark, copy->GetPosition());
        Destroy(spark.Get());
    }
    Burst(successEffect.Get(), copy->GetPosition());
    EquipmentEffects::PostSound(SparkHitGemSound);
    // The icon changes as the spark arrives, just before the gem swells to 1.2 times its size and
    // shrinks back.
    gem.copy->SetIcon(gem.TargetSpriteName);
    co_await ScaleTo(*copy, {1.2f, 1.2f, 1}, {.seconds = 0.15f});
    co_await ScaleTo(*copy, Vec3(1), {.seconds = 0.15f});

    // If the target has no cell in the list, the copy skips the flight and disappears where it is.
    if (const auto* cell = FindInventoryItem(targetId)) {
        const Vec3 end = cell->GetSceneObject().GetPosition();
        co_await Fly(*copy, end);
        Burst(successEffect.Get(), end);
        EquipmentEffects::PostSound(FlyToInventorySound);
    }
    Destroy(copy.Get());
    // The player needn't wait for those that are still flying.
    ReleaseList();
}

// The sign is flipped before it is used, so the first flight gets -1 and the second gets 1. Sparks
// and gems share it.
MotionHandle UIConvertController::Fly(SceneObject& object, const Vec3& target) {
    fakeRandomSign = -fakeRandomSign;
    const Path way = EquipmentEffects::MakeCurve(object.GetPosition(), target, fakeRandomSign);
    return MoveAlong(object, way, {.seconds = flyingAnimTimer, .ease = tweenAnimEaseType, .curve = customEaseType});
}

// Compares whole paths, so id 57 matches only "inventory.57". PlayConversion() accepts null.
UIBindableItemDataLookup* UIConvertController::FindInventoryItem(const std::string& id) const {
    for (const auto& slot : GemsListDataLookup->Slots()) {
        if (slot->FinalDataID() == "inventory." + id) return slot.Get();
    }
    Debug::Log("[UIConvertController]FindInventoryItem: Fail to find inventory item {0}", id);
    return nullptr;
}

// Each PlayConversion() calls this at its end, but only the first call after a request has an
// effect. The cells must accept updates again before the list is redrawn.
void UIConvertController::ReleaseList() {
    if (!std::exchange(isListHeld, false)) return;
    EnableInventoryListUIUpdate(true);
    // If the request failed, this shows the selected stacks again.
    GemsListDataLookup->ReDrawList();
    InputBlockerManager::Instance().UnBlock(InputBlockReason::CONVERT_FLY_ANIM);
}

}  // namespace game
