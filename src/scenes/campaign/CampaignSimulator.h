#pragma once

#include "ui/common/util/NodeSimulator.h"

namespace game {

/// Plays the server's side of a campaign with canned messages, for a developer without a connection.
class CampaignSimulator : public NodeSimulator {
    DESCRIBE(CampaignSimulator, NodeSimulator)
public:
    static constexpr int32_t kEventsPerHero = 3;

    /// Created by the first call.
    static CampaignSimulator& Instance();

    void RequestStartCampaign();
    void RequestCampaignTransition();
    /// The battle is always the same, whatever is asked for.
    void RequestCombatTransition(float x, float y, float z, float dir, const List& combat_ids);

    void HandleRequest(QZ::Lumox::Response& response) override;
    void HandleRPC(QZ::Lumox::SimulatedRPCData& data) override;
};

}  // namespace game
