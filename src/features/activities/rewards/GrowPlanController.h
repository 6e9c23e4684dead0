#pragma once

#include "core/Names.h"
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

/// One rebate of the plan that the player has bought.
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

/// The offer of one plan.
struct InvestmentItem {
    DESCRIBE_RECORD(InvestmentItem)
    int32_t ActivityId = 0;
    int32_t Cost = 0;
    Ref<Label> CostLabel;
    Ref<Label> GetLabel;
    /// Marks the chosen plan.
    Ref<SceneObject> SelecetFrame;
};

/// The page of the grow plan: the player pays once for one of two plans, and collects its rebates level by level.
class GrowPlanController : public Component {
    DESCRIBE(GrowPlanController, Component)
public:
    // The plans are time-limited activities, whose stages are the rebates.
    int32_t ActivityLeftId = 6004;
    int32_t ActivityRightId = 6005;
    Ref<SceneObject> InvestRoot;
    Ref<SceneObject> InvestedRoot;
    Ref<SceneObject> AwardObject;
    Ref<Grid> AwardsGrid;
    Ref<ScrollView> AwardsScrollView;
    /// Takes the id of the plan.
    Ref<UIServerRequest> InvestServerReq;
    std::vector<InvestmentItem> InvestmentItemDatas;

    /// 0 before a purchase.
    static int32_t InvestedActivityId();
    static bool Invested() { return InvestedActivityId() > 0; }
    /// Also true before a purchase, to invite one.
    static bool GetRedpointEnabled();
    static eReceiveState GetReceiveState(int32_t id, int32_t need_level);
    /// True if the bought plan has so many stages, and they are all received.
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
    /// Of the purchase that is under way.
    int32_t sentPlanId = 0;
};

}  // namespace game
