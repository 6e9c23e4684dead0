/*
 * Shows the current gift for online time with its countdown, and claims it when the countdown is
 * over. The stage is asked from OnlineGift anew for each display and each press. After a
 * successful claim the stage's prize flag is set, and the screen moves on to the next stage or
 * closes.
 */
#include "features/welfare/screens/OnlineGiftController.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"
#include "features/welfare/OnlineGift.h"
#include "features/welfare/WelfareStages.h"
#include "service/Response.h"
#include "shell/util/values/Awards.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(OnlineGiftController, CountdownLabel, ReceiveBtnLabel, ShowItems, ServerReq, OnReceiveBtnClick)

Task OnlineGiftController::OnAddToStack() {
    co_await Super::OnAddToStack();
    GetData();
}

Task OnlineGiftController::OnRemoveFromStack() {
    DestroySelf();
    co_return;
}

bool OnlineGiftController::GetData() {
    const auto stage = OnlineGift::GetCurrentStage();
    UIShowItem::Fill(ShowItems, stage.value_or(RewardStageData()).Awards);
    return stage.has_value();
}

void OnlineGiftController::OnFrame() {
    const OnlineGift::Countdown countdown = OnlineGift::GetCountdown();
    CountdownLabel->SetText(countdown.text);
    ReceiveBtnLabel->SetText(Localizer::GetString(countdown.over ? "ID_RECEIVE_AWARD" : "ID_LATER_RECEIVE"));
}

void OnlineGiftController::OnReceiveBtnClick() {
    const auto stage = OnlineGift::GetCurrentStage();
    if (!stage || !OnlineGift::GetCountdown().over) return Close();
    // Ignores further presses until OnReqResponse resets the flag.
    if (std::exchange(isClaiming, true)) return;
    // The stage is captured by value, so the answer is booked for the gift that was requested.
    ServerReq->onResponse = {this, [this, stage](Lumox::Response& response) { OnReqResponse(response, *stage); }};
    ServerReq->SendWith({stage->Id});
}

void OnlineGiftController::OnReqResponse(Lumox::Response& response, const RewardStageData& stage) {
    isClaiming = false;
    if (!eResponseCodeUIExtensions::CheckAndShowModal(response)) return;
    // For the stage with Id 3 this is "online_reward.3". It is set before GetData asks for the
    // stage again.
    SetPrizeFlag("online_reward." + ToText(stage.Id));
    GameUtils::ShowAwardMsg(stage.Awards);
    if (!GetData()) Close();
}

}  // namespace game
