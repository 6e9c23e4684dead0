#pragma once

#include "scenes/flow/FlowControlAction.h"

namespace game {

/// The first state of the flow. It loads nothing, and leads to the view that the play state asks for.
class IdleFlowAction : public FlowControlAction {
    DESCRIBE(IdleFlowAction, FlowControlAction)
public:
    /// The game has started inside a challenge campaign, whose screen the main land's view is yet to open.
    static bool& IsFirstOpenVKCampaign();
    /// Leads to the view of the play state that the server has last named.
    static void EnterPlayState();

    void OnEnter() override;
};

}  // namespace game
