#pragma once

#include "engine/scene/Component.h"
#include "features/equipment/Blacksmith.h"
#include "features/equipment/gems/SocketingViewGemItem.h"
#include "features/equipment/screens/EquipController.h"
#include "playerdata/widgets/lists/InventoryUIListDataLookup.h"
#include "service/Response.h"

namespace game {

/// The slot selector of the socket page, which lets the list show the gems that fit the slot.
class SocketViewEquipController : public EquipController {
    DESCRIBE(SocketViewEquipController, EquipController)
public:
    /// The last condition of its first page's filter is the gems' type.
    Ref<InventoryUIListDataLookup> m_SocketList;

    /// "1" to "5" by the slot that the path names, else "0".
    static std::string DataPathToEquipType(const std::string& path);
    void RefreshGemList();
    void OnPosClick(int slot) override;
};

/// The gems on the socket page. Like every list, it shows no item twice.
class SocketGemUIListDataLookup : public InventoryUIListDataLookup {
    DESCRIBE(SocketGemUIListDataLookup, InventoryUIListDataLookup)
};

/// The socket page of the blacksmith.
class NewUISocketController : public Component {
    DESCRIBE(NewUISocketController, Component)
public:
    Ref<SocketViewEquipController> slotSelector;
    Ref<InventoryUIListDataLookup> SocketSlotList;
    std::string SocketGemSuccessSound = "UI/Socket/SocketGem";
    std::string SocketRemoveSuccessSound = "UI/Socket/Remove";
    /// The socket whose gem was last chosen for combining or a tooltip.
    Ref<SocketingViewGemsToSocketSlot> m_CurGem;

    static Ref<NewUISocketController>& instance();
    static void ShowInfo(const std::string& text);
    void GoToCombineView(SocketingViewGemsToSocketSlot& socket);
    void GoToConvertClick();
    void GoToShopClick() { Blacksmith::OpenStore(); }
    void OnAutoInsetClick() { SocketSlotList->OnAutoInsetClick(); }
    void OnAutoUninstallClick() { SocketSlotList->OnAutoUninstallClick(); }

    void OnSocketResponse(const QZ::Lumox::Response& response);
    void OnRemoveSocketResponse(const QZ::Lumox::Response& response);
    void OnOpenSocketResponse(const QZ::Lumox::Response& response);

    void OnStarted() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    /// Logs a reply, and tells the player of a refusal. True on success.
    static bool Report(const char* handler, const QZ::Lumox::Response& response, const char* failureId);
};

}  // namespace game
