#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Ease.h"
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
    void OnStarted() override;

private:
    int32_t GetRemovalPrice() const;
    void RemoveGem();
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
