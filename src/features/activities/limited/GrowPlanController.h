#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "engine/scene/Component.h"
#include "features/tasks/RewardStageData.h"
#include "service/Response.h"

#include <vector>

namespace engine {
class Button;
class Grid;
class Label;
class ScrollView;
class Sprite;
}  // namespace engine

namespace game {

class UIServerRequest;

/// Callbacks to the welfare, which is in a higher folder. They are set when the hub starts.
struct GrowPlanHooks {
    /// Claims the rebate of a stage. Calls back with true if the player has received it.
    Delegate<void(int32_t stageId, const QZ::Action<bool>&)> claimRebate;
};
GrowPlanHooks& GetGrowPlanHooks();

/// A row for one rebate of the purchased plan.
class GrowPlanAwardItem : public Component {
    DESCRIBE(GrowPlanAwardItem, Component)
public:
    Ref<Label> TitleLabel;
    Ref<Sprite> Icon;
    Ref<Label> CountLabel;
    Ref<Button> ReceiveBtn;
    Ref<Label> BtnLabel;

    void SetUI(int32_t id, int32_t level, int32_t diamond, eReceiveState state);
    void OnReceiveBtnClick();

private:
    void ShowState(eReceiveState state);

    int32_t Id = 0;
    int32_t Diamond = 0;
};

/// One of the plans that the player can buy.
struct InvestmentItem {
    DESCRIBE_RECORD(InvestmentItem)
    int32_t ActivityId = 0;
    int32_t Cost = 0;
    Ref<Label> CostLabel;
    Ref<Label> GetLabel;
    /// Visible if the plan is selected.
    Ref<SceneObject> SelecetFrame;
};

/// The page of the grow plans: the player buys one of two plans, and then gets a rebate at certain levels.
class GrowPlanController : public Component {
    DESCRIBE(GrowPlanController, Component)
public:
    // The plans are stored as time-limited activities, and their rebates as stages.
    int32_t ActivityLeftId = 6004;
    int32_t ActivityRightId = 6005;
    Ref<SceneObject> InvestRoot;
    Ref<SceneObject> InvestedRoot;
    Ref<SceneObject> AwardObject;
    Ref<Grid> AwardsGrid;
    Ref<ScrollView> AwardsScrollView;
    /// Its parameter is the plan's id.
    Ref<UIServerRequest> InvestServerReq;
    std::vector<InvestmentItem> InvestmentItemDatas;

    /// The id of the purchased plan; 0 if there is none.
    static int32_t InvestedActivityId();
    static bool Invested() { return InvestedActivityId() > 0; }
    /// True if a rebate can be claimed. Also true before a purchase, to draw attention to the plans.
    static bool GetRedpointEnabled();
    static eReceiveState GetReceiveState(int32_t id, int32_t need_level);
    /// True if the purchased plan has at least `num` stages and the first `num` were claimed.
    static bool GetReceived(size_t num);

    void OnInvestItemSelect(int index);
    void OnInvestBtnClick();
    void OnGoChargeBtnClick();

    void OnStarted() override { ShowUI(); }

private:
    void ShowUI();
    void CreateAwards();
    void Invest();
    void OnInvestResponse(QZ::Lumox::Response& response);

    size_t SelectIndex = 0;
    /// The plan in the last purchase request.
    int32_t sentPlanId = 0;
};

}  // namespace game
