#pragma once

#include "engine/scene/Component.h"
#include "features/equipment/Blacksmith.h"
#include "features/equipment/gems/SocketingViewGemItem.h"
#include "features/equipment/screens/EquipController.h"
#include "playerdata/widgets/lists/InventoryUIListDataLookup.h"
#include "service/Response.h"

namespace game {

/// The slot selector of the socket page. The list shows only gems that fit into the selected slot's equipment.
class SocketViewEquipController : public EquipController {
    DESCRIBE(SocketViewEquipController, EquipController)
public:
    /// The gems' type must be the last condition in the filter of its first page.
    Ref<InventoryUIListDataLookup> m_SocketList;

    /// Returns "1" to "5" for a path that contains a slot's name, otherwise "0".
    static std::string DataPathToEquipType(const std::string& path);
    void RefreshGemList();
    void OnPosClick(int slot) override;
};

/// The list of gems on the socket page. Each item is shown only once.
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
    /// The socket whose gem the player has last selected for combining or for a tooltip.
    Ref<SocketingViewGemsToSocketSlot> m_CurGem;

    static Ref<NewUISocketController>& instance();
    static void ShowInfo(const std::string& text);
    void GoToCombineView(SocketingViewGemsToSocketSlot& socket);
    void GoToConvertClick();
    void GoToShopClick() { Blacksmith::OpenStore(); }
    void OnAutoInsetClick();
    void OnAutoUninstallClick();

    void OnSocketResponse(const QZ::Lumox::Response& response);
    void OnRemoveSocketResponse(const QZ::Lumox::Response& response);
    void OnOpenSocketResponse(const QZ::Lumox::Response& response);

    void OnStarted() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    /// Logs the reply, and shows an error if the request failed. Returns true on success.
    static bool Report(const char* handler, const QZ::Lumox::Response& response, const char* failureId);
};

}  // namespace game
