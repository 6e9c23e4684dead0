/*
 * Offers other players' carts for robbery in two layouts, a paged tab and a scrolling list. Both
 * request the targets from the server and redraw when the shared data changes. A click in either
 * layout ends in Rob, which checks the player's state and allowance before it asks the server. A
 * successful reply stores the loot for the result screen and sends the player to the cart's scene.
 */
#include "features/alliance/screens/escort/RobViews.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "features/alliance/AllianceEscortUtil.h"
#include "features/alliance/AllianceUtil.h"
#include "features/common/ActivityUtil.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/constants/GameStringValue.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/tables/ParseVector.h"
#include "playerdata/widgets/items/UIItemLvlDataLookup.h"
#include "shell/hooks/SceneHooks.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(RobDartItem, Container, DartNameLabel, DartQualityBG, PlayerLevelLabel, HeroPortrait, RewardItem1,
                 RewardItem2, OnRobClick)
DESCRIBE_MEMBERS(RobDartController, ResidueRobNumLabel, PageNumLabel, ItemArray, LeftPageBtn, RightPageBtn,
                 OnLeftPageClick, OnRightPageClick, OnRefreshClick)
DESCRIBE_MEMBERS(RobDartDynamicCellController, PlayerNameLabel, PlayerLevelLabel, AwardNumLabel1, AwardNumLabel2,
                 DartSprite, AwardIcon1, AwardIcon2, HeroPortrait, QualityBorder, OnRobClick)
DESCRIBE_MEMBERS(RobDartDynamicScroll)
DESCRIBE_MEMBERS(DartRobView, ResidueRobNumLabel, Scroll, emptyHint)

namespace {

constexpr int32_t kBusyEscorting = 902053;
/// The time-limited activity that multiplies alliance contributions.
constexpr int32_t kDonateBonusActivity = 1011;

void TravelToTarget(const RobDartMember& target, const Value& reply) {
    const std::string scene = Dot::String("escortAndRob.robDart.info.targetSceneName", reply, "");
    // A missing field is read as an empty text, so an incomplete reply ends in the error below
    // instead of a journey to a wrong place.
    const auto position = ParseVector<3>(Dot::String("escortAndRob.robDart.info.pos", reply, ""));
    if (scene.empty() || !position)
        return Debug::LogError("The server names no place for the cart {0}; the robbery doesn't start", target.DartId);
    GetSceneHooks().travelToCart(scene, *position, target.Uid, target.DartId);
}

/// Starts a robbery. The screen that contains the view closes when the server has answered.
void Rob(const RobTargetPtr& target, const Component& view) {
    const eAllianceDartCurrentState state = Escort().DartData->State;
    // Relies on the order of the enum: states after Rob are refused without a message. A null
    // target comes from an item or cell that shows no cart.
    if (!target || state > eAllianceDartCurrentState::Rob) return;
    if (AllianceUtil::IsInTransferDart())
        return ShowMessage(kBusyEscorting, {{"0", Localizer::GetString("ID_ROB_DART")}});
    // The last robbery may have been interrupted, so the server decides whether a new one is possible.
    if (state != eAllianceDartCurrentState::None) Debug::LogWarning("robing so cannot rob");
    if (!AllianceEscortUtil::CheckRobberiesLeft()) return;

    // Looked up before the request, because the view may no longer exist when the answer arrives.
    // The screen itself may be gone too, so the callback tests the reference.
    const Ref<UIController> screen = view.GetSceneObject().GetInParents<UIController>();
    Escort().Rob(target->Uid, target->DartId, [target, screen](const Value& reply) {
        if (screen) screen->Close();
        if (!reply) return;
        // Kept until DartResultController takes it out to show the loot of a successful robbery.
        Escort().RobDartInfo->RobAwards = target->Award;
        TravelToTarget(*target, reply);
    });
}

void ShowAward(const std::vector<ShowItemData>& awards, size_t index, Sprite& icon, Label& count) {
    // A cart may have fewer awards than the cell has places; with one award, index 1 hides its
    // icon and number.
    const bool exists = index < awards.size();
    SetShown(&icon, exists);
    SetShown(&count, exists);
    if (!exists) return;
    const ShowItemData& award = awards[index];
    const float bonus = ActivityUtil::GetTimeLimitActivityMul(kDonateBonusActivity);
    // The factor is only added as text behind the unchanged count, and only for alliance
    // contributions. A factor of 1 adds nothing.
    const bool hasBonus = bonus != 1 && award.id == BalanceResourceUtil::AllianceDonateName;
    icon.SetSpriteName(BalanceResourceUtil::GetResSpriteName(award.id));
    count.SetText(ToText(award.count) + (hasBonus ? Format(UIGameItem::MULTIPLE_FORMAT, bonus) : ""));
}

}  // namespace

void RobDartItem::Fill(const RobTargetPtr& target) {
    // Stored even when null, so that a hidden item doesn't keep its former target.
    mItemData = target;
    Container->SetActive(target != nullptr);
    if (!target) return;
    DartNameLabel->SetText(AllianceEscortUtil::LocalizeDartName(target->DartName));
    DartQualityBG->SetSpriteName(AllianceEscortUtil::GetDartQualityBGSpriteName(target->DartName));
    PlayerLevelLabel->SetText(target->PlayerLevel);
    HeroPortrait->SetSpriteName(target->Portrait);
    UIShowItem::Fill({RewardItem1, RewardItem2}, target->Award);
}

void RobDartItem::OnRobClick() {
    Rob(mItemData, *this);
}

void RobDartController::OnEnabled() {
    // Only the first activation passes. Later ones would add the same listeners again, and each
    // change would redraw the page several times.
    if (!std::exchange(mFirstOpen, false)) return;
    Escort().GetRobInfo();
    listeners.Add(AllianceEscort::dartDataId, this, &RobDartController::OnInfoListener);
    listeners.Add(AllianceEscort::robDartDataId, this, &RobDartController::OnRobInfoListener);
}

void RobDartController::OnInfoListener() {
    AllianceEscortUtil::FormatResidueRobDartNum(*ResidueRobNumLabel);
}

void RobDartController::ShowPage(int index) {
    const auto& targets = Escort().RobDartInfo->Members;
    // At least 1, so that an empty ItemArray doesn't cause a division by zero.
    const size_t pageSize = std::max<size_t>(ItemArray.size(), 1);
    // Rounds up: 9 carts on pages of 4 give (9 + 3) / 4 = 3 pages. No carts still count as one
    // page, which gives the label "1/1" and the clamp a valid range.
    const int pageCount = std::max(static_cast<int>((targets.size() + pageSize - 1) / pageSize), 1);
    CurPageIndex = std::clamp(index, 0, pageCount - 1);
    PageNumLabel->SetText(Format("{0}/{1}", CurPageIndex + 1, pageCount));
    LeftPageBtn->SetClickable(CurPageIndex > 0);
    RightPageBtn->SetClickable(CurPageIndex + 1 < pageCount);
    for (size_t i = 0; i < ItemArray.size(); ++i) {
        // On the third page of 4 the rows are 8 to 11. With 9 carts, only row 8 exists and the
        // other three items are hidden.
        const size_t row = CurPageIndex * pageSize + i;
        ItemArray[i]->Fill(row < targets.size() ? targets[row] : nullptr);
    }
}

// Needs a target, as it reads the fields without the null check that RobDartItem::Fill has.
void RobDartDynamicCellController::Fill(const RobTargetPtr& target) {
    mItemData = target;
    DartSprite->SetSpriteName(GameStringValue::DartSprite_Prefix + target->DartName);
    HeroPortrait->SetSpriteName(GetHeadSprite(target->Portrait));
    QualityBorder->SetSpriteName(UIItemLvlDataLookup::LvlToStr(ToText(target->QualityLevel)));
    PlayerNameLabel->SetText(target->PlayerName);
    PlayerLevelLabel->SetText(Localizer::GetString("ID_LEVEL") + " " + ToText(target->PlayerLevel));
    ShowAward(target->Award, 0, *AwardIcon1, *AwardNumLabel1);
    ShowAward(target->Award, 1, *AwardIcon2, *AwardNumLabel2);
}

void RobDartDynamicCellController::OnRobClick() {
    Rob(mItemData, *this);
}

Task DartRobView::OnAddToStack() {
    Escort().GetRobInfo();
    // The robberies left depend on one data id and the carts on the other, so a change to either
    // redraws both.
    whileOpen.Add(AllianceEscort::dartDataId, this, &DartRobView::ShowTargets);
    whileOpen.Add(AllianceEscort::robDartDataId, this, &DartRobView::ShowTargets);
    co_await Super::OnAddToStack();
}

void DartRobView::ShowTargets() {
    AllianceEscortUtil::FormatResidueRobDartNum(*ResidueRobNumLabel);
    Scroll->SetDataItems(Escort().RobDartInfo->Members);
    // Must follow SetDataItems, since the hint depends on the new item count.
    emptyHint->SetActive(Scroll->GetItemCount() == 0);
}

}  // namespace game
