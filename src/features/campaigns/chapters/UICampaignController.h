#pragma once

#include "core/Names.h"
#include "ui/framework/stack/UIController.h"

namespace game {

/// "CampaignDetailView": the screen of a CampaignUI, which is on the same object.
class UICampaignController : public UIController {
    DESCRIBE(UICampaignController, UIController)
public:
    bool ShowUIBlocker() const override { return true; }
    /// The parameter is a table with "campaign_path", "campaign_name", "chapters_name" and "needcancelchapter".
    void SetMenuData(const Value& param) override;
    void OnCancelButtonClick() override;
    Task OnRemoveFromStack() override;
};

}  // namespace game
