/*
 * Lets the player change equipment locally and settles the changes with the server on leaving. The
 * map committed holds what the server has accepted and sent is a snapshot of the latest request; a
 * success turns sent into committed. With the back button, the response decides whether the screen
 * closes. If the screen is removed in another way, OnRemoveFromStack sends what still differs and
 * undoes what was not accepted. The account noted at creation keeps both steps away from another
 * player's data.
 */
#include "features/inventory/screens/InventoryScreen.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/ui/motion/Motion.h"
#include "engine/ui/motion/Tween.h"
#include "features/inventory/slots/DragEventDispatcher.h"
#include "features/inventory/slots/UIYQBindableItemDataLookUp.h"
#include "gamedata/Messages.h"
#include "gamedata/PlayerData.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookupDragDrop.h"
#include "service/Hub.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

#include <algorithm>
#include <ranges>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(InventoryScreen, mAniamtionTarget, OnPopAttrClick, StartAnimation)

static constexpr int32_t kCommitFailedMessage = 902079;

// Flattens the heroes' equipment into one map: a piece in slot S of position P gets the key
// "buddyinventory.P.equippedItems.S". Empty slots are left out, so two results are equal only if
// the same slots hold the same pieces.
static std::map<std::string, std::string> GetWornPieces() {
    std::map<std::string, std::string> worn;
    for (const auto& [position, hero] : Dot::Object("buddyinventory", GetPlayerData())) {
        for (const auto& [slot, piece] : Dot::Object("equippedItems", hero)) {
            const std::string path = piece.ToText();
            if (!path.empty()) worn["buddyinventory." + position + ".equippedItems." + slot] = path;
        }
    }
    return worn;
}

static std::string GetAccount() {
    return Dot::String("user.uid", GetPlayerData(), "");
}

void InventoryScreen::OnCreated() {
    // Takes the present state as the server's, so this must run before the player can move
    // anything.
    committed = GetWornPieces();
    account = GetAccount();
    GetSceneObject().GetOrAdd<UIServerRequest>().onResponse.Add(this, &InventoryScreen::OnEquipResponse);
}

Task InventoryScreen::OnAddToStack() {
    co_await Super::OnAddToStack();
    auto& data = DataLookupsCache::Instance();
    // Writes the same value again, so that the widgets bound to it redraw.
    data.CacheData("buddyinventory.target", DataLookup::GetLookupData<std::string>("buddyinventory.target"));
    data.CacheData("Frame", "inventory");
}

Task InventoryScreen::OnRemoveFromStack() {
    // This also completes the moves whose items are still flying.
    co_await Super::OnRemoveFromStack();
    // The first wait lets a request that is already under way update committed before the
    // comparison. The second waits for the request sent here, if there was a difference.
    const auto& request = GetSceneObject().GetOrAdd<UIServerRequest>();
    while (request.IsWaiting()) co_await NextFrame();
    // A duel or a portal closes the screen without the back button.
    if (account == GetAccount() && GetWornPieces() != committed) SendEquipRequest();
    while (request.IsWaiting()) co_await NextFrame();
    // Leaves the slots alone if they match committed, as after a success. A dropped response
    // changes nothing in OnEquipResponse, so its moves are undone here.
    UndoMoves();
    DestroySelf();
}

void InventoryScreen::UndoMoves() const {
    if (account != GetAccount()) return;
    auto& data = DataLookupsCache::Instance();
    if (const auto worn = GetWornPieces(); worn != committed) {
        // Clears first, since a slot that is missing from committed would otherwise keep its
        // piece. If a piece was moved from slot 1 to slot 2, slot 2 is emptied and slot 1 gets the
        // piece back.
        for (const auto& [slot, piece] : worn) data.CacheData(slot, {});
        for (const auto& [slot, piece] : committed) data.CacheData(slot, piece);
    }
    // A move sets the piece's location before the slot, so the location may be wrong even if the slots are right.
    constexpr const char* kWorn = UIYQBindableItemDataLookUp::m_ItemEquipedType;
    constexpr const char* kInBag = UIYQBindableItemDataLookUp::m_ItemBagType;
    Table corrected;
    for (const auto& [id, item] : Dot::Object("inventory", GetPlayerData())) {
        // The values in committed are paths, so the id 12 counts as worn if one of them is
        // "inventory.12".
        const bool isWorn = std::ranges::count(committed | std::views::values, "inventory." + id) > 0;
        const bool isMarkedAsWorn = Dot::String("location", item, "") == kWorn;
        if (isWorn != isMarkedAsWorn) corrected.Set(id, Table{{"location", isWorn ? kWorn : kInBag}});
    }
    if (!corrected.Empty()) data.CacheData("inventory", corrected);
}

/// Completes the moves that are still under way, as if the player had let go of the dragged item. Otherwise the request
/// would lack them, and its reply undo them.
static void EndMoves(SceneObject& screen) {
    // Reaches every dispatcher below the screen, pressed or not, so handlers of onDragEndFunc must
    // cope with a call that follows no drag.
    for (auto* drag : screen.GetAllBelow<DragClassifyEventDispatcher>()) drag->OnPress(false);
    UIBindableItemDataLookup::StopCurrentDragging();
    const auto* container = UIBindableItemDataLookupDragDropContainer::Instance();
    if (!container) return;
    // UIBindableItemWithFly puts its flying copies into this container too. Stopping their motions
    // completes their moves.
    for (const SceneObject* item : container->GetSceneObject().GetChildren()) StopMotions(*item);
}

bool InventoryScreen::SendEquipRequest() {
    // Must come before the snapshot below, or sent would lack the moves that were still under way.
    EndMoves(GetSceneObject());
    auto& request = GetSceneObject().GetOrAdd<UIServerRequest>();
    request.DisableUIInputDuringRequest = true;
    sent = GetWornPieces();
    request.SendWith({});
    return true;
}

void InventoryScreen::OnEquipResponse(const Lumox::Response& response) {
    if (response.dropped) return;
    if (response.sucessful) {
        // Copies the snapshot and not the present slots, so a later change would still count as
        // unsent. It has to happen before Close, because OnRemoveFromStack compares the worn
        // pieces with committed and would send them again.
        committed = sent;
        return Close();
    }
    if (response.fatal) return Lumox::Hub::Instance().FatalError(response.localizedError());
    // A screen that is already closing can't offer another try, so the moves are undone and the
    // error is only reported.
    if (!IsOpen()) {
        UndoMoves();
        return eResponseCodeUIExtensions::ShowErrorModal(response);
    }
    // Button 0 sends the moves again, and button 1 gives them up and closes. With another result
    // the screen stays open and the moves stay unsent.
    const auto retryOrLeave = [this](int32_t button) {
        if (button == 0) SendEquipRequest();
        if (button != 1) return;
        UndoMoves();
        Close();
    };
    ShowMessage(kCommitFailedMessage, {}, {this, retryOrLeave});
}

void InventoryScreen::OnPopAttrClick() {
    GlobalMenuManager::Instance()->Open("AttributesFrameView");
}

void InventoryScreen::StartAnimation() {
    if (mAniamtionTarget) RestartTweens(*mAniamtionTarget);
}

}  // namespace game
