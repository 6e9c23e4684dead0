/*
 * Shows one dialog with three faces for a map node: collecting orbs for a wish, a password box, or
 * a battle. ShowDialog stores the node and prepares the matching face, and the button handlers
 * then work on that stored node until OnQuitBtnClick clears it. Completing or blitzing a node goes
 * through DungeonServerRequest, with callbacks that close the dialog or refresh the vigor.
 */
#include "features/campaigns/mainline/ChapterDialogController.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/motion/Tween.h"
#include "engine/ui/placement/Grid.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/battle/BattleReadyHudController.h"
#include "features/campaigns/DungeonServerRequest.h"
#include "features/campaigns/mainline/MainLineDungeonMap.h"
#include "features/common/items/UIShowItem.h"
#include "gamedata/BattleType.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "ui/common/util/Copies.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ChapterDialogController, StarorbTran, PasswordBoxTran, MainBattleTran, TitleLabel, CollectTran,
                 WishTran, StarorbList, WishBtn, WishLabel, ItemInstance, ItemContainerGrid, PasswordBtnList, BoxBtn,
                 CampaignDesc, StarList, BlitzBtn, MultiBlitzBtn, BlitzLabel, VigroCostLabel, VigorLeftLabel,
                 DropItemList, OnQuitBtnClick, OnWishBtnClick, OnSelectBtnClick, OnPasswordBtnClick,
                 OnPasswordBoxBtnClick, OnBlitzBtnClick, OnMultiBlitzBtnClick, OnEnterBtnClick)

constexpr int32_t kVigorPerRun = 10;
// Ids of the messages passed to ShowMessage.
constexpr int32_t kTooLittleVigor = 902085;
constexpr int32_t kWrongPassword = 902260;

void ChapterDialogController::ShowDialog(MainLineDungeonNode* node) {
    if (!node) return;
    // Set before the switch, because the Init methods read everything from Node.
    Node = node;
    switch (node->NodeType()) {
        case MainLineNodeType::Starorb: InitStarorb(); break;
        case MainLineNodeType::PasswordBox: InitPasswordBox(); break;
        case MainLineNodeType::MainBattle: InitMainBattle(); break;
        default: break;
    }
    GetSceneObject().SetActive(true);
    RestartTweens(GetSceneObject());
}

// Activates exactly one of the three faces. A battle takes its title from the campaign, while the
// other two use fixed texts.
void ChapterDialogController::SetCurType(DialogType type) {
    curType = type;
    StarorbTran->SetActive(type == DialogType::Starorb);
    PasswordBoxTran->SetActive(type == DialogType::PasswordBox);
    MainBattleTran->SetActive(type == DialogType::MainBattle);
    if (type == DialogType::MainBattle) TitleLabel->SetText(Node ? Node->CampaignsTpl().Name : "");
    else
        TitleLabel->SetText(
            Localizer::GetString(type == DialogType::Starorb ? "ID_CHAPTER_STATUE" : "ID_CHAPTER_LOCKED_BOX"));
}

void ChapterDialogController::OnQuitBtnClick() {
    GetSceneObject().SetActive(false);
    // The handlers that use the node return early while it is null, so a late click has no effect.
    Node = nullptr;
}

// Dereferences Node unchecked, so callers must make sure that it is set. HasAllOrbs has the same
// precondition.
const OrvikMainChapterTemplate& ChapterDialogController::GetChapter() const {
    return *Node->MainMap().ChapterTpl();
}

bool ChapterDialogController::HasAllOrbs() const {
    return Node->MainMap().StarorbCount() >= std::ssize(GetChapter().BallPosList);
}

void ChapterDialogController::InitStarorb() {
    SetCurType(DialogType::Starorb);
    CollectTran->SetActive(true);
    WishTran->SetActive(false);
    const int64_t litOrbs = int64_t(Node->MainMap().StarorbCount()) - 1;
    ShowFirst(StarorbList, std::min<int64_t>(litOrbs, std::ssize(GetChapter().BallPosList)));
    // The button and the label exclude each other: the wish can be made once the orb count reaches
    // the number of orb positions in the chapter.
    SetShown(WishBtn, HasAllOrbs());
    SetShown(WishLabel, !HasAllOrbs());
}

void ChapterDialogController::OnWishBtnClick() {
    if (!Node || !HasAllOrbs()) return;
    CollectTran->SetActive(false);
    WishTran->SetActive(true);
    // Removes the choices of an earlier click, which would otherwise appear twice.
    DestroyAll(itemList);
    for (const std::string& wish : GetChapter().BallRewardDesc) {
        SceneObject& choice = AddCopy(*ItemInstance, ItemContainerGrid->GetSceneObject(), ToText(itemList.size()));
        choice.FindPath("Label")->Get<Label>()->SetText(wish);
        itemList.push_back(&choice);
    }
    // The grid is arranged once, after all choices have been added.
    ItemContainerGrid->Reposition();
}

void ChapterDialogController::OnSelectBtnClick() {
    if (!Node) return;
    // An empty id is sent as no reward at all, not as an empty string.
    const std::string& reward = Node->CampaignsTpl().RewardId;
    // The dialog closes after a success, so that nobody wishes twice.
    DungeonServerRequest::Instance().RequestCompleteMainCampaign(Node->NodeId(),
                                                                 reward.empty() ? std::nullopt : std::optional(reward),
                                                                 {this, &ChapterDialogController::OnQuitBtnClick});
}

// Also serves as the reset after a wrong password: the input starts empty and all buttons can be
// pressed again.
void ChapterDialogController::InitPasswordBox() {
    SetCurType(DialogType::PasswordBox);
    InputPassword.clear();
    for (const Ref<Button>& button : PasswordBtnList) button->SetClickable(true);
    BoxBtn->SetClickable(true);
}

void ChapterDialogController::OnPasswordBtnClick(Button* button) {
    if (!Node) return;
    // The button's object name is the text it adds. Each button is then disabled, so it can be
    // used once per attempt.
    InputPassword += button->GetName();
    button->SetClickable(false);
}

void ChapterDialogController::OnPasswordBoxBtnClick() {
    if (!Node) return;
    // The whole input is compared, so the order counts: buttons named 3 and 1 give "31", which
    // does not match "13".
    if (InputPassword != GetChapter().Password) {
        ShowMessage(kWrongPassword);
        return InitPasswordBox();
    }
    // Unlike the wish, this closes the dialog without waiting for the response.
    DungeonServerRequest::Instance().RequestCompleteMainCampaign(Node->NodeId());
    BoxBtn->SetClickable(false);
    GetSceneObject().SetActive(false);
}

void ChapterDialogController::InitMainBattle() {
    SetCurType(DialogType::MainBattle);
    CampaignDesc->SetText(Node->CampaignsTpl().Desc);
    const int32_t stars = Node->GetStarNum();
    for (int i = 0; i < std::ssize(StarList); ++i) StarList[i]->SetEnabled(i < stars);
    // Blitzing requires at least one star from an earlier run. With 0 stars the label takes the
    // place of both buttons.
    SetShown(BlitzBtn, stars > 0);
    SetShown(MultiBlitzBtn, stars > 0);
    SetShown(BlitzLabel, stars == 0);
    ShowVigor();
    UIShowItem::Fill(DropItemList, UIShowItem::ToDrops(Node->CampaignsTpl().AwardIconList));
}

// Called when the battle face opens and again as the callback of a blitz, so the remaining vigor
// stays current while the dialog is open.
void ChapterDialogController::ShowVigor() {
    VigorLeftLabel->SetText(BalanceResourceUtil::GetUserVigor());
    VigroCostLabel->SetText(kVigorPerRun);
}

// Shows the message itself, so callers just return on false. Three runs need 30 vigor: 30 is
// enough, 29 is not.
bool ChapterDialogController::IsVigorEnough(int32_t time) {
    if (BalanceResourceUtil::GetUserVigor() >= time * kVigorPerRun) return true;
    ShowMessage(kTooLittleVigor);
    return false;
}

// All runs go out in a single request, after a check that the vigor covers them together.
void ChapterDialogController::Blitz(int32_t times) {
    if (!Node || !IsVigorEnough(times)) return;
    DungeonServerRequest::Instance().RequestBlitzMainCampaign(Node->NodeId(), times,
                                                              {this, &ChapterDialogController::ShowVigor});
}

void ChapterDialogController::OnEnterBtnClick() {
    if (!Node || !IsVigorEnough(1)) return;
    // The id is copied into the callback, so it does not depend on Node, which is cleared when the
    // dialog is closed.
    BattleReadyHudController::Open(eBattleType::MainCampaignBattle, [id = Node->NodeId()] {
        DungeonServerRequest::Instance().RequestCompleteMainCampaign(id);
    });
}

}  // namespace game
