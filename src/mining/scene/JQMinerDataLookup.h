#pragma once

#include "engine/scene/Component.h"
#include "mining/MineEvents.h"
#include "shell/events/SocialEvents.h"

namespace game {

/// Adds and removes miners in the scene when the roads change, for the player's own mine or the visited one.
class JQMinerDataLookup : public Component {
    DESCRIBE(JQMinerDataLookup, Component)
public:
    /// Adds the miners on the player's own roads.
    void Init();

    void OnCreated() override;

private:
    void OnMinerEnteringFunc(const OnMinerEnteringEvent& event);
    void OnMinerLeavingFunc(const OnMinerLeavingEvent& event);
    void OnGotoOtherMineFunc(const OnGotoOtherMineEvent& event);
    void OnLeaveOtherMineFunc(const OnLeaveOtherMineEvent& event);
};

}  // namespace game
