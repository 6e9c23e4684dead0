#pragma once

#include "ui/common/util/NodeSimulator.h"

namespace game {

/// Plays a recorded battle instead of the server: answers the driver's requests, and pushes the next recorded message
/// for each. Add it to the driver's object before the battle starts.
class CombatEventSimulator : public NodeSimulator {
    DESCRIBE(CombatEventSimulator, NodeSimulator)
public:
    /// Reads "winnerTeam" and "messageHistory". The first message is the battle's transition data, and each of the
    /// others a push.
    void SetupCombat(const Value& combat);

    void HandleRequest(QZ::Lumox::Response& response) override;
    void HandleRPC(QZ::Lumox::SimulatedRPCData& data) override;

protected:
    /// The messages wait while the battle is paused.
    bool CanCallAsync() override;
    void RegisterEndpointListener() override;
    void UnRegisterEndpointListener() override;

private:
    bool IsBattleOver() const { return nextMessage >= history.Size(); }
    /// The next message brings other waves than the last.
    bool IsBatchChanged() const;
    /// The payload of a recorded message; none after the last one.
    Value GetPayload(size_t index) const;
    void SendBatchRefreshData();
    void SendNext(const char* push);
    void SendBattleOverData();
    Task ExitSimulator();

    List history;
    size_t nextMessage = 1;
    int32_t winnerTeam = -1;
    int32_t lastChallengerBatch = 0;
    int32_t lastDefenderBatch = 0;
    bool isFTE = false;
};

}  // namespace game
