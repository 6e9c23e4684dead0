/*
 * Shows the legion's joining conditions and the received applications, and turns clicks into
 * legion events. SetData runs when the screen is put on the stack and again at each update
 * notification. The level limit and the approval choice are edited here through SetLimitLevel and
 * SetOpenApprove, which change the field and its display together, and they are sent only by the
 * save button. Applications are answered one by one through the approveID of their row, or
 * rejected all at once, and the rows change only when new data arrives.
 */
#include "features/legion/screens/LegionManagerHudController.h"

#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "features/alliance/legion/LegionEvent.h"
#include "features/alliance/legion/LegionModel.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/util/ZVUIUtil.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(LegionApproveItem, nameLabel, levelLabel, OnClickConsentApprove, OnClickRefuseApprove)
DESCRIBE_MEMBERS(LegionManagerHudController, limitLevelLabel, requestNumLabel, saveLimitBtn, choiceOpenSpt,
                 choiceCloseSpt, approveItemTemplate, listApproveItem, scrollView, OnClickIncreaseLimit,
                 OnClickReduceLimit, OnClickOpenApprove, OnClickCloseApprove, OnClickTotalReject, OnClickSaveLimitBtn)

static constexpr int64_t kLevelStep = 5;

void LegionApproveItem::SetData(const RequestJoinData& request) {
    approveID = request.approveID;
    nameLabel->SetText(request.name);
    levelLabel->SetText(request.level);
}

void LegionApproveItem::OnClickConsentApprove() {
    GetLegionEvent().SendConsentRequestJoin(approveID);
}

void LegionApproveItem::OnClickRefuseApprove() {
    GetLegionEvent().SendRejectRequestJoin(approveID);
}

void LegionManagerHudController::OnCreated() {
    Super::OnCreated();
    GetLegionEvent().NotifyUpdateLegionData.Add(this, &Self::SetData);
    GetLegionEvent().NotifyByKickOut.Add(this, &Self::OnByKickOut);
}

Task LegionManagerHudController::OnAddToStack() {
    SetData(LegionModel::GetInstance().legionData);
    co_await Super::OnAddToStack();
}

void LegionManagerHudController::SetData(const LegionData& data) {
    const auto& requests = data.listRequestJoin;
    // Other updates, such as an accepted application, must not undo what the player hasn't saved yet.
    const std::pair limit(data.conditionLevel, data.isNeedApprove);
    // Remembers the new conditions and compares them with the former ones in one step. If 10 is
    // saved and the player has gone up to 20, an update that still says 10 leaves the 20 alone,
    // while one that says 15 replaces it. An empty savedLimit differs from any value, so the first
    // call fills in both.
    if (std::exchange(savedLimit, limit) != limit) {
        SetLimitLevel(data.conditionLevel);
        SetOpenApprove(data.isNeedApprove);
    }
    requestNumLabel->SetText(Localizer::Format("ID_LEGION_APPLICATION_COUNT", requests.size()));
    ZVUIUtil::SetNumTemplate(*approveItemTemplate, listApproveItem, std::ssize(requests), 0);
    // The loop relies on SetNumTemplate having brought the list to one row for each request.
    for (size_t i = 0; i < requests.size(); ++i) listApproveItem[i]->SetData(requests[i]);
    // Without the player's own member data, the button stays as it was.
    if (data.userMemberData) ChangeOpen(data.userMemberData->dutyType >= eAllianceMemberRole::ExtraOwner);
    scrollView->RestrictWithinBounds(true);
}

void LegionManagerHudController::ChangeOpen(bool isAdminSaveLimit) {
    ZVUIUtil::SetGreyButtonEnable(*saveLimitBtn, isAdminSaveLimit);
}

void LegionManagerHudController::SetLimitLevel(int64_t level) {
    // The level comes in as 64 bits because kLevelStep makes the callers' sum 64 bits wide. So
    // INT32_MAX + 5 doesn't overflow and is capped here.
    limitLevel = static_cast<int32_t>(std::min<int64_t>(level, INT32_MAX));
    limitLevelLabel->SetText(limitLevel);
}

void LegionManagerHudController::SetOpenApprove(bool isOpen) {
    _isOpenApprove = isOpen;
    SetShown(choiceOpenSpt, isOpen);
    SetShown(choiceCloseSpt, !isOpen);
}

void LegionManagerHudController::OnClickIncreaseLimit() {
    SetLimitLevel(limitLevel + kLevelStep);
}

void LegionManagerHudController::OnClickReduceLimit() {
    if (limitLevel >= 1) SetLimitLevel(limitLevel - kLevelStep);
}

void LegionManagerHudController::OnClickTotalReject() {
    GetLegionEvent().SendRejectTotalRequestJoin();
}

void LegionManagerHudController::OnClickSaveLimitBtn() {
    // Sends both conditions, even if just one was changed. savedLimit isn't touched here; it
    // follows when an update brings the new conditions.
    GetLegionEvent().SendSaveLimit(limitLevel, _isOpenApprove);
}

void LegionManagerHudController::OnByKickOut() {
    Close();
    // The main screen, which is usually open behind this one, shows the same notice.
    if (!GlobalMenuManager::Instance()->GetMenu("ZVLegionMainMenu")) ShowNotice("ID_LEGION_KICKED_OUT");
}

}  // namespace game
