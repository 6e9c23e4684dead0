/*
 * Handles the two paid actions on a socket and keeps the chisel count that the first of them
 * needs. A click on the open button checks the count, turns on the slot's flying state and sends
 * the request; the response either ends that state at once or starts the chisel's flight, whose
 * end does so. Removing a gem goes through a dialog and a gold check before the slot is told to
 * act. The count reaches the button through the shared data path RodsBalanceDataID, so both
 * classes must be given the same one.
 */
#include "features/equipment/gems/SocketingViewSocketButtonHandler.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/ui/motion/Motion.h"
#include "engine/ui/motion/Path.h"
#include "features/equipment/Blacksmith.h"
#include "features/equipment/EquipmentEffects.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/framework/stack/InputBlockerManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(SocketingViewSocketButtonHandler, flydest, OpenSocketVFX, OpenFlyToSocketVFX, ChiselUI,
                 RodsBalanceDataID, GoldBalanceDataID, SocketOpenSuccessSound, SocketStartOpenSound, tweenAnimEaseType,
                 customEaseType, flyingAnimTimer, SmokeLifeTime, ExplodeTime, OnOpenSocketButtonClicked,
                 OnUnsocketGemButtonClicked)
DESCRIBE_MEMBERS(SocketingViewRodsBalanceHandler, RodsBalanceDataID)

void SocketingViewSocketButtonHandler::OnStarted() {
    Super::OnStarted();
    flydest->OpenSocketButton->onResponse.Add(this, &SocketingViewSocketButtonHandler::OnOpenSocketResponse);
}

void SocketingViewSocketButtonHandler::OnOpenSocketButtonClicked() {
    if (GetLookupData<int32_t>(RodsBalanceDataID) <= 0) return Blacksmith::ShowWarning("ID_GEM_NO_CHISELS");
    // Stays on while the request is pending, so each way out of OnOpenSocketResponse must lead to
    // SetInFlyingState(false).
    flydest->SetInFlyingState(true);
    flydest->OpenSocketButton->SendRequest();
}

void SocketingViewSocketButtonHandler::OnOpenSocketResponse(const Lumox::Response& response) {
    // Null if the request failed, if ChiselUI is unset or if nothing was spawned. All three skip
    // the flight, but a successful opening still gets its burst.
    SceneObject* chisel = response.sucessful && ChiselUI
                              ? EquipmentEffects::Spawn(OpenFlyToSocketVFX.Get(), ChiselUI->GetPosition())
                              : nullptr;
    if (!chisel) {
        if (response.sucessful) Burst(ExplodeTime);
        return flydest->SetInFlyingState(false);
    }
    EquipmentEffects::PostSound(SocketStartOpenSound);
    InputBlockerManager::Instance().Block(InputBlockReason::SOCKET_ITEM_FLY_ANIM, 2);
    // Used for both the finished and the cancelled motion, because otherwise a flight cut short
    // would leave the input block and the flying state in place.
    const Delegate<void()> arrive(this, [this, chisel = Ref(chisel)] { OnFlyAnimComplete(chisel.Get()); });
    const Path way = EquipmentEffects::MakeCurve(chisel->GetPosition(), flydest->GetSceneObject().GetPosition());
    MoveAlong(*chisel, way,
              {.seconds = flyingAnimTimer,
               .ease = tweenAnimEaseType,
               .curve = customEaseType,
               .onFinished = arrive,
               .onCancelled = arrive});
}

void SocketingViewSocketButtonHandler::OnFlyAnimComplete(SceneObject* chisel) {
    // The block and the flying state must be lifted before the null check, since the chisel may be
    // gone by the time the motion ends.
    InputBlockerManager::Instance().UnBlock(InputBlockReason::SOCKET_ITEM_FLY_ANIM);
    flydest->SetInFlyingState(false);
    if (!chisel) return;
    Destroy(chisel, ExplodeTime);
    EquipmentEffects::PostSound(SocketOpenSuccessSound);
    Burst(SmokeLifeTime);
}

void SocketingViewSocketButtonHandler::Burst(float seconds) const {
    if (SceneObject* burst = EquipmentEffects::Spawn(OpenSocketVFX.Get(), flydest->GetSceneObject().GetPosition()))
        Destroy(burst, seconds);
}

void SocketingViewSocketButtonHandler::OnUnsocketGemButtonClicked() {
    if (flydest->GemInventoryDataID().empty()) return;
    AskRemoval("ID_GEM_ASK_REMOVE", GoldBalanceDataID, flydest->GetRemovalPrice(),
               {flydest.Get(), &SocketingViewGemsToSocketSlot::UnSocketGem});
}

void SocketingViewSocketButtonHandler::AskRemoval(const std::string& textId, const std::string& goldDataID,
                                                  int64_t price, const Delegate<void()>& remove) {
    // The lambda copies its values, as the caller's references may be gone when the player
    // answers. Gold is compared only then: with a price of 100, a balance of 100 pays and 99
    // brings the warning.
    MessageDialog::Ask({.content = Localizer::Format(textId, price), .hideHeader = true}, [=] {
        if (GetLookupData<int64_t>(goldDataID) >= price) return remove();
        // Wait until the message box has closed.
        engine::StartTask([]() -> Task {
            co_await NextFrame();
            Blacksmith::ShowWarning("ID_GEM_NO_GOLD_TO_REMOVE");
        });
    });
}

void SocketingViewRodsBalanceHandler::UpdateRodsBalance() {
    int64_t chisels = 0;
    // Adds up stacks, so entries with 3 and 2 chisels store 5. An inventory without chisels stores
    // 0, which makes OnOpenSocketButtonClicked refuse.
    for (const auto& [id, item] : GetDefaultLookupData<Table>()) {
        if (Dot::String("system", item, "") == "Chisel") chisels += Dot::Integer("num", item, 0);
    }
    Blacksmith::Store(RodsBalanceDataID, chisels);
}

}  // namespace game
