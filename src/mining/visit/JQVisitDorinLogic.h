#pragma once

#include "mining/visit/JQVisitDorinAPI.h"
#include "service/Manager.h"

namespace game {

struct OnGotoOtherMineEvent;
struct OnLeaveOtherMineEvent;

/// Steals coins from visited mines, and tells the player about thefts from the own mine.
class JQVisitDorinLogic : public QZ::Lumox::SubSystem {
    MANAGER(JQVisitDorinLogic, QZ::Lumox::SubSystem)
public:
    static JQVisitDorinLogic& GetInstance() { return Instance(); }

    /// The owner of the visited mine.
    int64_t PlayerId = 0;
    /// True if there are new messages about thefts. The chat resets it.
    bool HaveStealedNewMSG = false;

    /// The time of the last message about a theft that this device has received for the account.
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

    /// Null if the index is out of range.
    const Coin* FindCoin(int32_t position) const;
    void OnRequestVisitCoinNum();
    double OnVisitGetCoinValue(int32_t position) const;
    double OnVisitGetCoinProtectTime(int32_t position) const;
    void OnTouchCoin(int32_t position);
    void OnGotoOtherMine(const OnGotoOtherMineEvent& event);
    void OnLeaveOtherMine(const OnLeaveOtherMineEvent& event);
    void OnHistory(const Value& result);

    JQVisitDorinAPI Api;
    /// The coins in the last mine that was visited.
    std::vector<Coin> mCoinList;
    /// The visit has begun at the heroes' main screen, to which the player returns.
    bool cameFromHeroes = false;
};

}  // namespace game
