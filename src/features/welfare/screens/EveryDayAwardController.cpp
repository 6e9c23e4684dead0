/*
 * Ranks the daily gifts, fills one cell per gift and claims a gift when its button is pressed.
 * GetGift maps the type string to pointers into the shared EverydayAwardData, so that cells,
 * sorting and rollback all work on the same flags. A press marks the gift as claimed before the
 * server answers. A refusal takes that back, and after either answer the page is sorted again if
 * it still exists.
 */
#include "features/welfare/screens/EveryDayAwardController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "features/welfare/WelfareManager.h"
#include "features/welfare/screens/WelfareController.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "playerdata/vip/VIPPrivilege.h"
#include "playerdata/vip/VIPTemplateManager.h"
#include "shell/util/values/Awards.h"
#include "ui/common/messages/OfferTopUp.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(EverydayAwardCellController, ShowItem, Btn, BtnText, Title, Desc, MonthCardIconT,
                 AllianceMonthCardIconT, OnBtnClick)
DESCRIBE_MEMBERS(EverydayDynamicScroll)
DESCRIBE_MEMBERS(EveryDayAwardController, Scroll)

namespace {

constexpr std::string_view kMonthCard = "month_card";
constexpr std::string_view kAllianceCard = "alliance_month_card";
constexpr std::string_view kVip = "daily_vip";
constexpr std::string_view kLogin = "daily_login";
constexpr std::string_view kVigor = "daily_vigor";

/// The state of a daily gift.
struct Gift {
    /// The flag in the data node; null for the vigor gift outside of its time windows.
    bool* isClaimed = nullptr;
    /// The remaining days of the card that the gift requires; null if it needs no card.
    int32_t* daysLeft = nullptr;
    // True if the gift can be claimed as far as cards, VIP level and time are concerned. It says
    // nothing about whether it has been claimed already.
    bool isOpen = false;
    /// True if the player could unlock the gift with a top-up.
    bool isForSale = false;
    // Each known type sets this, so Sort can recognize an unknown type by the null.
    void (WelfareManager::*claim)(const WelfareManager::Done&) = nullptr;

    // Without a flag the gift counts as unclaimed, so a vigor gift outside of its windows shows as
    // not yet available instead of claimed.
    bool IsClaimed() const { return isClaimed && *isClaimed; }
};

/// A gift of an unknown type is never available.
Gift GetGift(std::string_view type) {
    // The result points into this shared object. Callers get a new Gift whenever they need one and
    // don't keep it while a request runs.
    EverydayAwardInfo& info = *WelfareManager::Instance().EverydayAwardData;
    if (type == kMonthCard)
        return {.isClaimed = &info.IsHaveReceiveMonthCardGift,
                .daysLeft = &info.ResidueMonthCardDay,
                .isOpen = info.ResidueMonthCardDay >= 1,
                .isForSale = true,
                .claim = &WelfareManager::ReceiveMonthCard};
    if (type == kAllianceCard)
        return {.isClaimed = &info.IsHaveReceiveAllianceMonthCardGift,
                .daysLeft = &info.ResidueAllianceMonthCardDay,
                .isOpen = info.ResidueAllianceMonthCardDay >= 1,
                .claim = &WelfareManager::ReceiveAllianceMonthCard};
    if (type == kVip) {
        // At level 0 the flag is left out as well, so the gift is shut but for sale, and its
        // button offers the top-up.
        const bool isVip = BalanceResourceUtil::VipLevel() >= 1;
        return {.isClaimed = isVip ? &info.IsHaveReceiveVIPGift : nullptr,
                .isOpen = isVip,
                .isForSale = true,
                .claim = &WelfareManager::ReceiveVipGift};
    }
    if (type == kLogin)
        return {
            .isClaimed = &info.IsHaveReceiveLoginGift, .isOpen = true, .claim = &WelfareManager::ReceiveEverydayGift};
    if (type != kVigor) return {};
    // The flag depends on the current time window, so two calls for the same award can give
    // different results.
    bool* flag = info.CurrentVigorFlag();
    return {.isClaimed = flag, .isOpen = flag != nullptr, .claim = &WelfareManager::ReceiveVigorGift};
}

/// Resets the claimed flag, which was set when the player pressed the button, after the server has refused.
void TakeBackClaim(std::string_view type) {
    const Gift gift = GetGift(type);
    // If the flag is no longer set, there is nothing to undo, and the day must not be given back
    // either.
    if (!gift.IsClaimed()) return;
    *gift.isClaimed = false;
    if (gift.daysLeft) ++*gift.daysLeft;
}

// The order of the values is the order on the page, since Sort compares them.
enum class Rank { MonthCard, Claimable, NotNow, Claimed };

Rank RankOf(const EverydayAward& award) {
    // The month card stays on top even if it has been claimed or has run out.
    if (award.Type == kMonthCard) return Rank::MonthCard;
    // The server gives nothing below VIP level 1.
    if (award.Type == kVip && BalanceResourceUtil::ChargeHc() < 1) return Rank::NotNow;
    const Gift gift = GetGift(award.Type);
    // This must come before the check of isOpen: claiming on the last day takes the card from 1
    // day to 0, which shuts the gift although it is claimed.
    if (gift.IsClaimed()) return Rank::Claimed;
    return gift.isOpen ? Rank::Claimable : Rank::NotNow;
}

}  // namespace

void EverydayAwardCellController::Fill(const EverydayAward& award) {
    // The copy serves later presses and frames, and its VIP count can be replaced without changing
    // the award in the list.
    ItemData = award;
    if (award.Type == kVip)
        ItemData.AwardItem.count = double(VIPTemplateManager::Instance().GetTotalNum(VIPPrivilegeKey::VipReward));
    Title->SetText(award.Title);
    ShowItem->SetItemData(ItemData.AwardItem);
    UpdateDesc();
    UpdateBtn();
}

void EverydayAwardCellController::UpdateDesc() {
    // Card gifts put the remaining days in the place of "{0}", the VIP gift puts the level there.
    const int32_t* daysLeft = GetGift(ItemData.Type).daysLeft;
    if (daysLeft) Desc->SetText(Replace(ItemData.Desc, "{0}", ToText(*daysLeft)));
    else if (ItemData.Type == kVip)
        Desc->SetText(Replace(ItemData.Desc, "{0}", ToText(BalanceResourceUtil::VipLevel())));
    else Desc->SetText(ItemData.Desc);
}

void EverydayAwardCellController::UpdateBtn() {
    const Gift gift = GetGift(ItemData.Type);
    // A gift that was claimed on the card's last day isn't shut, so the card icon doesn't cover
    // it.
    const bool isShut = !gift.IsClaimed() && !gift.isOpen;
    MonthCardIconT->SetActive(isShut && ItemData.Type == kMonthCard);
    AllianceMonthCardIconT->SetActive(isShut && ItemData.Type == kAllianceCard);

    // This text also remains for a shut alliance card, but the button isn't clickable then.
    const char* textId = "ID_BUTTON_LABEL_PULL";
    if (gift.IsClaimed()) textId = "ID_BUTTON_LABEL_HAD_PULL";
    else if (isShut && gift.isForSale) textId = "ID_CHARGE";
    else if (isShut && ItemData.Type == kVigor) textId = "ID_TIME_NO_ARRIVAL";
    BtnText->SetText(Localizer::GetString(textId));
    // A shut gift that is for sale stays clickable, because the press opens the top-up.
    Btn->SetClickable(!gift.IsClaimed() && (gift.isOpen || gift.isForSale));
}

void EverydayAwardCellController::OnFrame() {
    if (ItemData.Type == kVigor) UpdateBtn();
}

void EverydayAwardCellController::OnBtnClick() {
    const Gift gift = GetGift(ItemData.Type);
    if (gift.IsClaimed()) return;
    // Past this check isClaimed can't be null: the VIP and vigor gifts are open only together with
    // their flag, and the other known types always have one.
    if (!gift.isOpen) {
        if (gift.isForSale) OpenTopUp();
        return;
    }
    *gift.isClaimed = true;
    // With 3 days left, the press makes it 2, and TakeBackClaim makes it 3 again if the server
    // refuses.
    if (gift.daysLeft) --*gift.daysLeft;
    // Disables the button while the request runs.
    UpdateBtn();
    // When the reply arrives, the cell may show another row, or the page may be closed.
    const auto onAnswer = [page = Ref(GetSceneObject().GetInParents<EveryDayAwardController>()),
                           award = ItemData](bool success) {
        // The message and the rollback use the captured award, so they work without the page.
        if (success) GameUtils::ShowAwardMsg(award.AwardItem);
        else TakeBackClaim(award.Type);
        if (!page) return;
        page->Sort();
        WelfareController::RefreshRedPoints();
    };
    (WelfareManager::Instance().*gift.claim)(onAnswer);
}

void EveryDayAwardController::OnStarted() {
    CurChargeHc = BalanceResourceUtil::ChargeHc();
    Sort();
}

void EveryDayAwardController::RefreshState() {
    // The stored amount isn't updated here, so a top-up made while the page is inactive is still
    // noticed by a later call.
    if (!IsActiveAndEnabled()) return;
    const int32_t previous = std::exchange(CurChargeHc, BalanceResourceUtil::ChargeHc());
    if (previous != CurChargeHc) Sort();
}

void EveryDayAwardController::Sort() {
    std::vector<EverydayAward> awards = WelfareTemplateManager::Instance().EverydayAwardList;
    for (const EverydayAward& award : awards) {
        // The entry is only logged. It stays in the list and ranks as NotNow.
        if (!GetGift(award.Type).claim) Debug::LogError("everyday award type error type={0}", award.Type);
    }
    // Equal ranks are ordered by Id. If the gifts 2 and 5 can be claimed and gift 1 has been
    // claimed, the order is 2, 5, 1.
    std::ranges::sort(awards, {}, [](const EverydayAward& award) { return std::pair(RankOf(award), award.Id); });
    Scroll->SetDataItems(std::move(awards));
}

}  // namespace game
