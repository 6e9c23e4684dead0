#pragma once

#include "scenes/flow/FlowControlAction.h"

namespace game {

/// The first state of the flow. It loads nothing, and leads to the view that the play state asks for.
class IdleFlowAction : public FlowControlAction {
    DESCRIBE(IdleFlowAction, FlowControlAction)
public:
    /// True if the game has started inside a challenge campaign. The main land's view then opens that campaign's
    /// screen.
    static bool& IsFirstOpenVKCampaign();
    /// Enters the view for the play state that the server has sent last.
    static void EnterPlayState();

    void OnEnter() override;
};

}  // namespace game
