#pragma once

#include "engine/scene/SceneObject.h"
#include "features/equipment/gems/GemItem.h"
#include "features/tooltips/UITooltipManager.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"

namespace game {

class SocketExtraDataIdSet;

/// A stack of gems on the socket page. Selecting it stores its path in the socket's selection entry, which makes the
/// socket send its request. The stack only changes when the reply arrives.
class SocketingViewGemItem : public GemItem {
    DESCRIBE(SocketingViewGemItem, GemItem)
public:
    bool OnGemInset() override;
    void OnToolTipSelection() override { OnDoubleClickSelection(); }

protected:
    std::string FindObjection() const override;
    void TellObjection(const std::string& textId, Gesture gesture) const override;
    UIBindableItemDataLookup* MoveInto(UIBindableItemDataLookup& slot, Gesture gesture) override;
    void PrepareFlyingCopy(UIBindableItemDataLookup& copy) override;

private:
    bool CheckType() const;
};

/// A socket of the selected piece. The request for inserting a gem is on the same object, the others are on its
/// buttons.
class SocketingViewGemsToSocketSlot : public SocketingViewGemItem, public ITooltipSource {
    DESCRIBE(SocketingViewGemsToSocketSlot, SocketingViewGemItem)
public:
    static constexpr int32_t kTopGemLevel = 10;
    static constexpr char kPiece[] = "blacksmith.socketing.equipmentToSocket";
    static constexpr char kChosenGems[] = "blacksmith.socketing.gemsToSocket";

    int SlotIndex = 0;
    Ref<UIServerRequest> socketRequest;
    Ref<UIServerRequest> OpenSocketButton, UnsocketGemButton;
    Ref<SceneObject> AddGemNotice, LevelUpArrow;
    /// Shows the gem's progress towards the next level.
    Ref<SocketExtraDataIdSet> Extra;

    /// The type of gems that fit into the selected piece; 0 if there is none.
    static int32_t GemType();
    /// The path of the socket's data in the piece.
    std::string GemToSocketSlotFullDataID() const;
    /// The path at which the selected gem's path is stored until the server has replied.
    std::string SelectionDataID() const;
    /// Empty if there is no gem.
    std::string GemInventoryDataID() const;
    int32_t GemLevel() const;
    /// The price in gold; 0 if there is no gem.
    int32_t GetRemovalPrice() const;
    /// While set, the socket isn't redrawn.
    void SetInFlyingState(bool isFlying);

    void UpdateEquipment();
    void UnSocketGem();
    void FlyTrail();
    bool UnSocketGemNoFly() override;
    bool ShowEmpty() const override;
    std::string PrepareTooltip() override;
    void GotoGemCombine() override;
    void OnToolTipSelection() override;
    void OnDoubleClickSelection() override;
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnStarted() override;

protected:
    void PrepareFlyingCopy(UIBindableItemDataLookup& copy) override;

private:
    void ShowGem(const std::string& gem);

    bool flying = false;
};

/// Calls the page's handlers for the replies to the requests of all sockets below it.
template <class Page>
void ListenToSockets(Page& page) {
    for (auto* socket : page.GetSceneObject().template GetAllBelow<SocketingViewGemsToSocketSlot>(Search::All)) {
        socket->socketRequest->onResponse.Add(&page, &Page::OnSocketResponse);
        socket->UnsocketGemButton->onResponse.Add(&page, &Page::OnRemoveSocketResponse);
        socket->OpenSocketButton->onResponse.Add(&page, &Page::OnOpenSocketResponse);
    }
}

}  // namespace game
