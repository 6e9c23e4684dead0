#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Ease.h"
#include "features/equipment/gems/SocketingViewGemItem.h"
#include "playerdata/widgets/DataLookup.h"
#include "service/Response.h"

namespace game {

/// The two buttons of one socket: opening it takes a chisel, removing its gem gold.
class SocketingViewSocketButtonHandler : public DataLookup {
    DESCRIBE(SocketingViewSocketButtonHandler, DataLookup)
public:
    Ref<SocketingViewGemsToSocketSlot> flydest;
    Ref<SceneObject> OpenSocketVFX, OpenFlyToSocketVFX;
    /// Where the chisel starts; without it the socket opens at once.
    Ref<SceneObject> ChiselUI;
    std::string RodsBalanceDataID = "blacksmith.socketing.chisels";
    std::string GoldBalanceDataID = "res.gold.v";
    std::string SocketOpenSuccessSound = "UI/Socket/OpenSocket";
    std::string SocketStartOpenSound = "UI/Socket/StartOpenSocket";
    Ease tweenAnimEaseType = Ease::InSine;
    /// Takes the place of the ease if it has keys.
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

/// Counts the chisels in the inventory, which its path names.
class SocketingViewRodsBalanceHandler : public DataLookup {
    DESCRIBE(SocketingViewRodsBalanceHandler, DataLookup)
public:
    std::string RodsBalanceDataID = "blacksmith.socketing.chisels";

    void UpdateRodsBalance();
    void OnLookupUpdate(const std::string&, const Value&) override { UpdateRodsBalance(); }
};

}  // namespace game
