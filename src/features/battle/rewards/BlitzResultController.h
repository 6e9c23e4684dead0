#pragma once

#include "ui/framework/stack/UIController.h"

namespace game {

class CampaignRewardsList;

/// "Campaign_Blitz": shows the rewards of a sweep, which are in "combat.rewards" in the player's data.
class BlitzResultController : public UIController {
    DESCRIBE(BlitzResultController, UIController)
public:
    Ref<CampaignRewardsList> m_CampaignRewardsList;

    void OnCancel();

    void OnCancelButtonClick() override { OnCancel(); }
    void ExcuteGuideStep() override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
};

}  // namespace game
