#pragma once

#include "engine/frame/Task.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/widgets/Label.h"
#include "features/common/items/UIShowItem.h"
#include "features/vip/screens/VIPProgressView.h"
#include "playerdata/vip/VIPPrivilege.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "service/Response.h"
#include "ui/framework/stack/UIController.h"

#include <vector>

namespace game {

/// "VIPHudView": a page for each VIP level, with its privileges and its gift.
class VIPController : public UIController {
    DESCRIBE(VIPController, UIController)
public:
    Ref<VIPProgressView> progress;
    // The labels of the buttons that change the page.
    Ref<Label> LeftVipLabel;
    Ref<Label> RightVipLabel;
    Ref<Label> ContentTitleVipLabel;
    Ref<engine::ScrollView> ScrollView;
    /// The required top-up, a note that the previous level's privileges are included, and the new privileges.
    std::vector<Ref<Label>> PrivilegeLabelArr;

    Ref<Label> GiftTitleLabel;
    Ref<Label> GiftDescLabel;
    Ref<Label> GiftCostHcLabel;
    Ref<Label> GiftBtnTextLabel;
    Ref<Button> GiftBuyBtn;
    Ref<UIShowItem> GiftItem;
    /// Its parameter is the VIP level.
    Ref<UIServerRequest> GiftBuyReq;

    void OnLeftPageClick() { UpdateInfo(CurPage - 1); }
    void OnRightPageClick() { UpdateInfo(CurPage + 1); }
    void OnChargeBtnClick();
    void OnBuyGiftClick();

    bool ShowUIBlocker() const override { return true; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFocus() override;

private:
    void UpdateInfo(int32_t page);
    void RrefreshPrivilege();
    void RefreshGift();
    void ShowGiftButton(bool isBought);
    void OnBuyResponse(QZ::Lumox::Response& response);

    int32_t CurPage = 1;
    std::shared_ptr<const VIPPrivilege> CurVIPPrivilegeData;
};

}  // namespace game
