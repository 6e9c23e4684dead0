#pragma once

#include "core/runtime/Action.h"
#include "mining/MiningAPI.h"
#include "service/Manager.h"

#include <string>

namespace game {

class JQSpreadAPI : public MiningAPI {
public:
    void RequireInviteData(const DataHandler& done) { Post("/miner/getInviteData", {}, done); }
    void RequireGetBonus(const DataHandler& done) { PostOnce("/miner/getInviteBonus", {}, done); }
};

/// Manages the player's invitations, and the computing power that they earn.
class JQspreadDataManage : public QZ::Lumox::SubSystem {
    MANAGER(JQspreadDataManage, QZ::Lumox::SubSystem)
public:
    // From the last GetInviteData; 0 if that failed.
    int32_t MyInviteNum = 0;
    int32_t RechargeNum = 0;

    static float InvAddPower();
    /// 0 if the player has no invite id.
    static int32_t GetInviteId();
    /// The address of the registration page with the player's invite id.
    static std::string GetInviteLink();
    /// From 0 to 3.
    int GetInviteLevel() const;

    void GetInviteData(const QZ::Action<bool>& done);
    void GetInviteBonus(const QZ::Action<bool>& done);

    void Disconnect(bool isLogout) override;

private:
    JQSpreadAPI Api;
};

}  // namespace game
