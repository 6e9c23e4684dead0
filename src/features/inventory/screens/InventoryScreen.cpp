#include "features/inventory/screens/InventoryScreen.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/ui/motion/Tween.h"
#include "features/inventory/slots/UIYQBindableItemDataLookUp.h"
#include "gamedata/Messages.h"
#include "gamedata/PlayerData.h"
#include "service/Hub.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(InventoryScreen, mAniamtionTarget, OnPopAttrClick, StartAnimation)

static constexpr int32_t kCommitFailedMessage = 902079;

static std::map<std::string, std::string> GetWornPieces() {
    std::map<std::string, std::string> worn;
    for (const auto& [position, hero] : Dot::Object("buddyinventory", GetPlayerData())) {
        for (const auto& [slot, piece] : Dot::Object("equippedItems", hero))
            worn["buddyinventory." + position + ".equippedItems." + slot] = piece.ToText();
    }
    return worn;
}

static void SetLocation(const std::string& piece, const char* location) {
    if (DataLookup::GetLookupData<Value>(piece)) DataLookupsCache::Instance().CacheData(piece + ".location", location);
}

static std::string GetAccount() {
    return Dot::String("user.uid", GetPlayerData(), "");
}

void InventoryScreen::OnCreated() {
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
    // The screen may be closed while a request is running, and the reply determines which moves must be undone.
    while (GetSceneObject().GetOrAdd<UIServerRequest>().IsWaiting()) co_await NextFrame();
    UndoMoves();
    DestroySelf();
}

void InventoryScreen::UndoMoves() const {
    const auto worn = GetWornPieces();
    if (worn == committed || account != GetAccount()) return;
    for (const auto& [slot, piece] : worn) {
        SetLocation(piece, UIYQBindableItemDataLookUp::m_ItemBagType);
        DataLookupsCache::Instance().CacheData(slot, {});
    }
    for (const auto& [slot, piece] : committed) {
        SetLocation(piece, UIYQBindableItemDataLookUp::m_ItemEquipedType);
        DataLookupsCache::Instance().CacheData(slot, piece);
    }
}

bool InventoryScreen::SendEquipRequest() {
    auto& request = GetSceneObject().GetOrAdd<UIServerRequest>();
    request.DisableUIInputDuringRequest = true;
    request.SendWith({});
    return true;
}

void InventoryScreen::OnEquipResponse(const Lumox::Response& response) {
    if (response.dropped) return;
    if (response.sucessful) {
        committed = GetWornPieces();
        return Close();
    }
    if (response.fatal) return Lumox::Hub::Instance().FatalError(response.localizedError());
    if (!IsOpen()) return eResponseCodeUIExtensions::ShowErrorModal(response);
    const auto retryOrLeave = [this](int32_t button) {
        if (button == 0) SendEquipRequest();
        if (button == 1) Close();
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
