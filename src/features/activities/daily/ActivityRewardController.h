#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "features/tasks/RewardStageData.h"
#include "service/Response.h"
#include "ui/framework/stack/UIController.h"

#include <vector>

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace game {

class UIServerRequest;
class UIShowItem;

/// "ActivityRewardUI": shows the contents of a liveness chest. The parameter is a table with "data", a RewardStageData,
/// and "callback", an Action that runs when the chest has been claimed.
class ActivityRewardController : public UIController {
    DESCRIBE(ActivityRewardController, UIController)
public:
    std::vector<Ref<UIShowItem>> ShowItems;
    Ref<Button> ReceiveBtn;
    Ref<Label> ReceiveBtnLabel;
    Ref<UIServerRequest> ReceiveChestRequest;

    void OnReceiveRewardClick();

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& param) override;
    Task OnRemoveFromStack() override;

private:
    void SetState(eReceiveState state);
    void OnReceiveChestResponse(QZ::Lumox::Response& response);

    RewardStageData m_StageData;
    QZ::Action<> m_ReceiveCallback;
};

}  // namespace game
