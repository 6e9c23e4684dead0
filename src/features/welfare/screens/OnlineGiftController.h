#pragma once

#include "features/common/items/UIShowItem.h"
#include "features/tasks/RewardStageData.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class Label;
}

namespace game {

/// "OnlineGiftUI": the next gift for time spent in the game, and the remaining time.
class OnlineGiftController : public UIController {
    DESCRIBE(OnlineGiftController, UIController)
public:
    Ref<Label> CountdownLabel;
    Ref<Label> ReceiveBtnLabel;
    std::vector<Ref<UIShowItem>> ShowItems;
    Ref<UIServerRequest> ServerReq;

    /// Shows the current stage. False if there is none left.
    bool GetData();
    /// Claims the gift. If it isn't available yet, closes the screen instead.
    void OnReceiveBtnClick();

    bool ShowUIBlocker() const override { return true; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFrame() override;

private:
    void OnReqResponse(QZ::Lumox::Response& response, const RewardStageData& stage);

    bool isClaiming = false;
};

}  // namespace game
