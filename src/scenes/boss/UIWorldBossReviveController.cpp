/*
 * Lets a fallen player pay diamonds to revive early in the world boss fight. The dialog shows the
 * price and a countdown; a tap sends the request or, if diamonds are short, offers a top-up. The
 * server's answer decides whether it closes.
 */
#include "scenes/boss/UIWorldBossReviveController.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/ui/widgets/TextWidget.h"
#include "gamedata/Messages.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "scenes/UIControllerBase.h"
#include "service/Response.h"
#include "ui/common/messages/MessageTemplateManager.h"
#include "ui/common/messages/OfferTopUp.h"
#include "ui/common/progress/UIBackTimeComponent.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIWorldBossReviveController, m_BackTime, m_CostLabel, m_ServerRequest, m_Cost, OnReviveBtnClick, Close)

void UIWorldBossReviveController::OnStarted() {
    Super::OnStarted();
    m_ServerRequest->onResponse.Add(this, &UIWorldBossReviveController::OnReviveResponse);
}

Task UIWorldBossReviveController::OnAddToStack() {
    co_await Super::OnAddToStack();
    m_CostLabel->SetText(ToText(m_Cost));
    m_BackTime->SetEndTime(Dot::Long("world_boss.rt", GetPlayerData(), 0));
}

void UIWorldBossReviveController::OnReviveBtnClick() {
    // Further taps are dropped until the answer is in, so one revival is not requested twice.
    if (m_ServerRequest->IsWaiting()) return;
    if (BalanceResourceUtil::GetUserDiamond() >= m_Cost) return m_ServerRequest->SendWith({});
    OfferTopUp();
}

void UIWorldBossReviveController::OnReviveResponse(Lumox::Response& response) {
    // If the check fails, the dialog stays open and the player can tap again.
    if (eResponseCodeUIExtensions::CheckAndShowModal(response)) Close();
}

}  // namespace game
