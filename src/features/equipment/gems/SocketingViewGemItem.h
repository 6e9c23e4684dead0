#pragma once

#include "engine/scene/SceneObject.h"
#include "features/common/tooltips/UITooltipManager.h"
#include "features/equipment/gems/GemItem.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"

namespace game {

/// A stack of gems on the socket page. Choosing one only writes its path into a socket's selection entry, which
/// makes the socket's request go out; the stack changes with the reply.
class SocketingViewGemItem : public GemItem {
    DESCRIBE(SocketingViewGemItem, GemItem)
public:
    bool OnGemInset() override;
    void OnToolTipSelection() override { OnDoubleClickSelection(); }

protected:
    std::string FindObjection() const override;
    void TellObjection(const std::string& textId, Gesture gesture) const override;
    UIBindableItemDataLookup* MoveInto(UIBindableItemDataLookup& slot, Gesture gesture) override;

private:
    bool CheckType() const;
};

/// One socket of the chosen piece. The requests for it stand on its own object and on its two buttons.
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

    /// The kind of gems that the chosen piece takes; 0 without one.
    static int32_t GemType();
    /// The path of the socket's record in the piece.
    std::string GemToSocketSlotFullDataID() const;
    /// Where the path of a gem stands while the server is asked to set it.
    std::string SelectionDataID() const;
    /// Empty without a gem.
    std::string GemInventoryDataID() const;
    int32_t GemLevel() const;
    /// While it is set, the socket keeps its look.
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

}  // namespace game
