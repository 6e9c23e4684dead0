#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/motion/Ease.h"
#include "features/equipment/gems/SocketingViewGemItem.h"
#include "playerdata/widgets/DataLookup.h"
#include "service/Response.h"

namespace game {

/// The buttons of a socket: opening the socket costs a chisel, removing its gem costs gold.
class SocketingViewSocketButtonHandler : public DataLookup {
    DESCRIBE(SocketingViewSocketButtonHandler, DataLookup)
public:
    Ref<SocketingViewGemsToSocketSlot> flydest;
    Ref<SceneObject> OpenSocketVFX, OpenFlyToSocketVFX;
    /// The start of the chisel's animation. If null, there is no animation.
    Ref<SceneObject> ChiselUI;
    std::string RodsBalanceDataID = "blacksmith.socketing.chisels";
    std::string GoldBalanceDataID = "res.gold.v";
    std::string SocketOpenSuccessSound = "UI/Socket/OpenSocket";
    std::string SocketStartOpenSound = "UI/Socket/StartOpenSocket";
    Ease tweenAnimEaseType = Ease::InSine;
    /// If it has keys, it is used instead of tweenAnimEaseType.
    Curve customEaseType;
    float flyingAnimTimer = 0.5f;
    float SmokeLifeTime = 0.8f;
    float ExplodeTime = 2;

    void OnOpenSocketButtonClicked();
    void OnUnsocketGemButtonClicked();
    void OnOpenSocketResponse(const QZ::Lumox::Response& response);
    /// Asks whether to pay for the removal of gems, and calls `remove` if the player agrees and the gold suffices. The
    /// text contains the price.
    static void AskRemoval(const std::string& textId, const std::string& goldDataID, int64_t price,
                           const Delegate<void()>& remove);
    void OnStarted() override;

private:
    void OnFlyAnimComplete(SceneObject* chisel);
    void Burst(float seconds) const;
};

/// Counts the chisels in the inventory, whose path must be its data path.
class SocketingViewRodsBalanceHandler : public DataLookup {
    DESCRIBE(SocketingViewRodsBalanceHandler, DataLookup)
public:
    std::string RodsBalanceDataID = "blacksmith.socketing.chisels";

    void UpdateRodsBalance();
    void OnLookupUpdate(const std::string&, const Value&) override { UpdateRodsBalance(); }
};

}  // namespace game
