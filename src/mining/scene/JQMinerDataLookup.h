#pragma once

#include "engine/scene/Component.h"
#include "mining/MineEvents.h"

namespace game {

/// Keeps the scene's miners in step with the roads: of the player's own mine, or of the one that is visited.
class JQMinerDataLookup : public Component {
    DESCRIBE(JQMinerDataLookup, Component)
public:
    /// Admits the miners of the player's own roads.
    void Init();

    void OnCreated() override;

private:
    void OnMinerEnteringFunc(const OnMinerEnteringEvent& event);
    void OnMinerLeavingFunc(const OnMinerLeavingEvent& event);
    void OnGotoOtherMineFunc(const OnGotoOtherMineEvent& event);
    void OnLeaveOtherMineFunc(const OnLeaveOtherMineEvent& event);
};

}  // namespace game
