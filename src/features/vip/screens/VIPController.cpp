/*
 * Shows one VIP level per page and sells that level's gift. UpdateInfo is the single way to change
 * the page: it loads the level's template, then redraws the privileges and the gift from it. A
 * purchase goes from the funds check through a confirmation to GiftBuyReq, and its reply comes
 * back in OnBuyResponse. CurPage is shared by all these steps, so it must not change while a
 * request is waiting.
 */
#include "features/vip/screens/VIPController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "features/common/Funds.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/vip/VIPTemplateManager.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "shell/util/objects/GameUtils.h"
#include "shell/util/values/Awards.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/util/OpenGuarded.h"
#include "ui/common/util/ZVUIUtil.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

#include <algorithm>
#include <string>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(VIPController, progress, LeftVipLabel, RightVipLabel, ContentTitleVipLabel, ScrollView,
                 PrivilegeLabelArr, GiftTitleLabel, GiftDescLabel, GiftCostHcLabel, GiftBtnTextLabel, GiftBuyBtn,
                 GiftItem, GiftBuyReq, OnLeftPageClick, OnRightPageClick, OnChargeBtnClick, OnBuyGiftClick)

namespace {

constexpr int32_t kConfirmGiftMessage = 902144;

std::string InYellow(const std::string& text) {
    return GameColorValue::GetFormatColorStr(GameColorValue::Yellow_Str, text);
}

// Builds the lines in display order. Page 1 has no line about a previous level, since no page
// comes before it.
std::vector<std::string> DescribeLevel(const VIPPrivilege& level, int32_t page) {
    const std::string topUp =
        Localizer::Format("ID_VIP_AMOUNT", level.TotalHc, BalanceResourceUtil::GetResName(BalanceResourceUtil::HcName));
    std::vector lines{Localizer::Format("ID_VIP_PRIVILEGE_CHARGE_HOW_MUCH_CAN_ENJOY", InYellow(topUp))};
    if (page > 1)
        lines.push_back(
            Localizer::Format("ID_VIP_PRIVILEGE_CONTAIN", InYellow(VIPProgressView::GetLevelName(page - 1))));
    for (const auto& [key, value] : level.GetChanges()) {
        // The text is found by the key's name: a key "abc" needs the text ID_VIP_PRIVILEGE_ABC. A
        // new privilege therefore needs a text with a matching id.
        const std::string textId = "ID_VIP_PRIVILEGE_" + ToUpper(key);
        // kUnlocked marks a feature that is simply switched on, so its text takes no number. Other
        // values are counts and are inserted in yellow.
        lines.push_back(value == VIPPrivilege::kUnlocked ? Localizer::GetString(textId)
                                                         : Localizer::Format(textId, InYellow(ToText(value))));
    }
    return lines;
}

}  // namespace

Task VIPController::OnAddToStack() {
    // Set before the base class opens the screen, so the handler is in place before a purchase can
    // be made.
    GiftBuyReq->onResponse = {this, &VIPController::OnBuyResponse};
    // Opens at the player's own level; level 0 has no page and is shown as page 1.
    UpdateInfo(BalanceResourceUtil::VipLevel());
    progress->RrefreshProgress();
    co_await Super::OnAddToStack();
}

Task VIPController::OnRemoveFromStack() {
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

void VIPController::OnFocus() {
    Super::OnFocus();
    // The player may come back from another screen with a different top-up total.
    progress->RrefreshProgress();
}

void VIPController::UpdateInfo(int32_t page) {
    // The reply to a purchase updates the current page, so don't change it now.
    if (GiftBuyReq->IsWaiting()) return;
    const int32_t lastPage = VIPTemplateManager::Instance().GetVipLevelUpperLimit();
    // With 15 levels, page 0 becomes 1 and page 16 becomes 15. The lower bound is applied last, so
    // the page is at least 1 even if the limit is 0.
    CurPage = std::max(1, std::min(page, lastPage));
    CurVIPPrivilegeData = VIPTemplateManager::Instance().GetTemplate(CurPage);
    ContentTitleVipLabel->SetText(VIPProgressView::GetLevelName(CurPage));
    LeftVipLabel->SetText(VIPProgressView::GetLevelName(CurPage - 1));
    // Hides the label's parent, and with it the whole arrow, on the first page; the right one is
    // hidden on the last page in the same way.
    LeftVipLabel->GetSceneObject().GetParent()->SetActive(CurPage > 1);
    RightVipLabel->SetText(VIPProgressView::GetLevelName(CurPage + 1));
    RightVipLabel->GetSceneObject().GetParent()->SetActive(CurPage < lastPage);
    // The two calls below dereference the template. OnBuyGiftClick makes the same check, so
    // nothing can be bought without one.
    if (!CurVIPPrivilegeData) return;
    RrefreshPrivilege();
    RefreshGift();
}

void VIPController::RrefreshPrivilege() {
    const std::vector<std::string> lines = DescribeLevel(*CurVIPPrivilegeData, CurPage);
    // The number of labels is fixed by the screen, so lines beyond it are logged and dropped. A
    // level with more privileges needs more labels.
    if (lines.size() > PrivilegeLabelArr.size())
        Debug::LogError("index >= PrivilegeLabelArr.Length index={0}", PrivilegeLabelArr.size());
    for (size_t i = 0; i < PrivilegeLabelArr.size(); ++i) {
        // Labels left over from a longer page are hidden: with 8 labels and 5 lines, the last 3
        // disappear.
        PrivilegeLabelArr[i]->GetSceneObject().SetActive(i < lines.size());
        if (i < lines.size()) PrivilegeLabelArr[i]->SetText(lines[i]);
    }
    // The new page has a different length, so it is shown from its start.
    ScrollView->ResetPosition();
}

void VIPController::RefreshGift() {
    GiftTitleLabel->SetText(Localizer::Format("ID_VIP_GIFT_TITLE", CurPage));
    GiftDescLabel->SetText(Localizer::Format("ID_VIP_GIFT_DESC", CurPage));
    GiftCostHcLabel->SetText(CurVIPPrivilegeData->GiftPrice);
    GiftItem->SetItemData({"gaminventory", CurVIPPrivilegeData->GiftItemId, 1});
    // Starts as false, so that a level without an entry counts as not bought.
    bool isBought = false;
    DataLookupsCache::Instance().SearchDataByID("vip_reward." + ToText(CurPage), isBought);
    ShowGiftButton(isBought);
}

void VIPController::ShowGiftButton(bool isBought) {
    const bool isReached = BalanceResourceUtil::VipLevel() >= CurPage;
    // Despite its name, ID_CAN_BUY is the text for a gift that is already bought. A level that
    // isn't reached shows ID_BUY on a grey button.
    GiftBtnTextLabel->SetText(Localizer::GetString(isReached && isBought ? "ID_CAN_BUY" : "ID_BUY"));
    ZVUIUtil::SetGreyButtonEnable(*GiftBuyBtn, isReached && !isBought);
}

void VIPController::OnChargeBtnClick() {
    IgnoreSecondTap(0.2f);
    GlobalMenuManager::Instance()->Open("ChargeView");
}

void VIPController::OnBuyGiftClick() {
    // Checks the funds first, so the player isn't asked to confirm a purchase they can't pay for.
    if (!CurVIPPrivilegeData || !Funds::Check(BalanceResourceUtil::HcName, CurVIPPrivilegeData->GiftPrice)) return;
    const auto buy = [this] {
        // Runs when the player confirms, which may be much later than the click. The check keeps a
        // second confirmation from sending another request, and CurPage is the page shown at that
        // moment.
        if (!GiftBuyReq->IsWaiting()) GiftBuyReq->SendWith({CurPage});
    };
    AskToConfirm(kConfirmGiftMessage, {{"0", GiftItem->m_ItemName}}, {this, buy});
}

void VIPController::OnBuyResponse(Lumox::Response& response) {
    if (!response.sucessful) {
        // The player has confirmed a price, and wants to know why nothing came.
        eResponseCodeUIExtensions::CheckAndShowModal(response);
        return;
    }
    // GiftItem still holds the purchased gift, because UpdateInfo refuses to change the page
    // during the request.
    GameUtils::ShowAwardMsg(GiftItem->ItemData());
    // Marks the gift as bought directly, without depending on whether the player's data already
    // contains it.
    ShowGiftButton(true);
}

}  // namespace game
