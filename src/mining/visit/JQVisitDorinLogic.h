#pragma once

#include "mining/visit/JQVisitDorinAPI.h"
#include "service/Manager.h"

namespace game {

struct OnGotoOtherMineEvent;
struct OnLeaveOtherMineEvent;

/// Steals coins in a visited mine, and tells the player who has stolen from the own one.
class JQVisitDorinLogic : public QZ::Lumox::SubSystem {
    MANAGER(JQVisitDorinLogic, QZ::Lumox::SubSystem)
public:
    static JQVisitDorinLogic& GetInstance() { return Instance(); }

    /// Whose mine is visited.
    int64_t PlayerId = 0;
    /// There are messages about thefts that the player hasn't seen; the chat clears it.
    bool HaveStealedNewMSG = false;

    /// The time of the newest such message that this device has got for the account.
    static int64_t LastStealedMSGTs();
    void RequestStealMinerHistory();

    void Initialize(const QZ::Lumox::Config& config) override;
    void OnLoggedIn() override;
    void Async(const std::string& message, const Value& payload) override;
    void Disconnect(bool isLogout) override;

private:
    struct Coin {
        int32_t id = 0;
        double count = 0;
        double protectTime = 0;
    };

    /// Null for a position beyond the list.
    const Coin* FindCoin(int32_t position) const;
    void OnRequestVisitCoinNum();
    double OnVisitGetCoinValue(int32_t position) const;
    double OnVisitGetCoinProtectTime(int32_t position) const;
    void OnTouchCoin(int32_t position);
    void OnGotoOtherMine(const OnGotoOtherMineEvent& event);
    void OnLeaveOtherMine(const OnLeaveOtherMineEvent& event);
    void OnHistory(const Value& result);

    JQVisitDorinAPI Api;
    /// Those of the mine that was visited last.
    std::vector<Coin> mCoinList;
};

}  // namespace game
