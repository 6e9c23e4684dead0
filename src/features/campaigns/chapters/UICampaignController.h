#pragma once

#include "core/Names.h"
#include "ui/framework/stack/UIController.h"

namespace game {

/// "CampaignDetailView": the screen around a CampaignUI, which lies on the same object and does the work.
class UICampaignController : public UIController {
    DESCRIBE(UICampaignController, UIController)
public:
    bool ShowUIBlocker() const override { return true; }
    /// A table with "campaign_path", "campaign_name", "chapters_name" and "needcancelchapter".
    void SetMenuData(const Value& param) override;
    void ExcuteGuideStep() override;
    void OnCancelButtonClick() override;
    Task OnRemoveFromStack() override;
};

}  // namespace game
