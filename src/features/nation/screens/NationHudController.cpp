/*
 * Lets a player without a nation pick one, and otherwise shows the nation's king, its notice and
 * the time left in the term. OnAddToStack requests the data, and OnNationAccountListener then
 * calls ShowChoice or ShowNation, depending on whether the account has a nation name. ShowNation
 * passes the details on to ShowNationUI, while OnFrame keeps the king's model and the countdown
 * current. The listener and ShowNation both read mFirstOpen, so it may be reset only after the
 * data has been shown.
 */
#include "features/nation/screens/NationHudController.h"

#include "content/texts/ProfanityFilter.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/motion/Motion.h"
#include "features/partners/UIBuddyShowItem.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/MenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(NationHudController, NoJoinGORoot, JoinedGORoot, NationPosTrans, NationGOs, SelectFXGOs, MoveSpeed,
                 RandomRewardHCLabel, KingModelRootGO, KingIconSprite, KingNameLabel, KingLevelLabel, KingLevelBGSprite,
                 KingAttrBGSprite, NoKingFlagSprite, LobbyTexture, ChangeTermCountdownLabel, NoticeInput, InputBlock,
                 OnSelectNationClick, OnSureBtnClick, OnListenToDestinyClick, OnInputBlockDownClick,
                 OnModifyNoticeClick, OnRanksBtnClick, OnStoreBtnClick, OnTerritoryBtnClick)

/// -1 for an unknown nation.
static int32_t IndexOf(std::string_view nation) {
    const auto found = std::ranges::find(NationUtil::NameArr, nation);
    return found == NationUtil::NameArr.end() ? -1 : int32_t(found - NationUtil::NameArr.begin());
}

Task NationHudController::OnAddToStack() {
    Nation().GetInfo();
    co_await Super::OnAddToStack();
    listeners.Add(NationManager::AccountDataId, this, &Self::OnNationAccountListener);
}

void NationHudController::OnNationAccountListener() {
    NationAccount& account = *Nation().Account;
    // Shows the data of an earlier visit at once. Otherwise, the screen would stay empty if the new request failed.
    const bool hasOldData = mFirstOpen && !Nation().List->Members.empty();
    // The exchange comes first in the condition, so the flag is cleared even when old data alone
    // would let the call through.
    if (!std::exchange(account.Updated, false) && !hasOldData) return;
    if (account.NationName.empty()) ShowChoice();
    else ShowNation(account.NationName);
    mFirstOpen = false;
}

void NationHudController::ShowChoice() {
    NoJoinGORoot->SetActive(true);
    JoinedGORoot->SetActive(false);
    for (const auto& emblem : NationGOs) emblem->SetActive(true);
    // Preselects the smallest nation, so that OnSureBtnClick has an index without a tap. If GetMin
    // finds none, the selection stays as it was.
    if (const auto smallest = Nation().List->GetMin()) OnSelectNationClick(IndexOf(smallest->Name));
    RandomRewardHCLabel->SetText(Nation().Config->RandomRewardHC);
}

// Also called with -1, which matches no mark: they are all switched off, and OnSureBtnClick then
// does nothing.
void NationHudController::OnSelectNationClick(int32_t index) {
    mSelectedIndex = index;
    for (int32_t i = 0; i < std::ssize(SelectFXGOs); ++i) SelectFXGOs[i]->SetActive(i == index);
}

void NationHudController::OnSureBtnClick() {
    if (mSelectedIndex >= 0) Nation().Select(std::string(NationUtil::NameArr.at(mSelectedIndex)));
}

void NationHudController::OnListenToDestinyClick() {
    // The empty name leaves the choice of the nation open. The callback captures nothing, so it
    // doesn't depend on this screen still existing when the reply comes.
    Nation().Select({}, [](bool success) {
        if (success) ShowTip(Localizer::Format("ID_NATION_JOINED_BY_FATE", Nation().Config->RandomRewardHC));
    });
}

void NationHudController::ShowNation(const std::string& nationName) {
    const int32_t own = IndexOf(nationName);
    for (int32_t i = 0; i < std::ssize(NationGOs); ++i) NationGOs[i]->SetActive(i == own);
    OnSelectNationClick(-1);
    NoJoinGORoot->SetActive(false);
    // Filled while JoinedGORoot may still be hidden, so that it appears complete.
    ShowNationUI(*Nation().Detail);
    if (own < 0) return JoinedGORoot->SetActive(true);

    SceneObject& emblem = *NationGOs.at(own);
    emblem.GetOrAdd<BoxCollider>().SetEnabled(false);
    // The emblem moves only if the choice was on screen before. On the first showing, or if the
    // joined view is already up, it is put in place at once. At a MoveSpeed of 2, an emblem 3
    // units away needs 1.5 seconds, and JoinedGORoot appears after that.
    if (mFirstOpen || JoinedGORoot->IsActive()) {
        emblem.SetLocalPosition(NationPosTrans->GetLocalPosition());
        return JoinedGORoot->SetActive(true);
    }
    MoveTo(emblem, NationPosTrans->GetPosition(),
           {.speed = MoveSpeed, .onFinished = {this, [this] { JoinedGORoot->SetActive(true); }}});
}

static std::string GetNoticeText(const NationDetail& detail) {
    if (!detail.King) return Localizer::GetString("ID_NATION_NO_KING");
    return detail.Notice.empty() ? Localizer::GetString("ID_NATION_NO_NOTICE") : detail.Notice;
}

void NationHudController::ShowNationUI(const NationDetail& detail) {
    const bool isKing = NationUtil::IsKing();
    InputBlock->SetActive(!isKing);
    NoticeInput->GetSceneObject().GetOrAdd<BoxCollider>().SetEnabled(isKing);
    KingModelRootGO->SetActive(detail.King.has_value());
    SetShown(NoKingFlagSprite, !detail.King);
    // Don't replace what the king has typed and not saved yet.
    const std::string notice = GetNoticeText(detail);
    // Compares with shownNotice, not with the input's text: if an update brings the same notice
    // again, a draft survives even after the input has lost the focus.
    if (notice != shownNotice && !NoticeInput->IsSelected()) WriteNotice(notice);
    // The king's labels keep their former texts, but their parent KingModelRootGO is already
    // hidden.
    if (!detail.King) return;

    const NationDetail::KingData& king = *detail.King;
    KingNameLabel->SetText(king.Name);
    KingIconSprite->SetSpriteName(king.Portrait);
    KingLevelLabel->SetText(king.Level);
    KingLevelBGSprite->SetSpriteName(UIBuddyShowItem::AttrToLevelBG(king.Attr));
    KingAttrBGSprite->SetSpriteName(UIBuddyShowItem::AttrToLogo(king.Attr));
}

void NationHudController::WriteNotice(const std::string& notice) {
    shownNotice = notice;
    NoticeInput->SetValue(notice);
}

void NationHudController::CreateBuddyModel(const std::string& modelName) {
    // OnFrame calls this again and again while there is a king, so an unchanged model must end
    // here. The lobby is created once and afterwards just gets another variant.
    if (modelName.empty() || (Lobby && Lobby->VariantName() == modelName)) return;
    if (!Lobby) Lobby = UI3DLobby::Create(*LobbyTexture);
    if (Lobby) Lobby->SetVariantName(modelName);
}

void NationHudController::OnFrame() {
    if (!IsOpen() || !JoinedGORoot->IsActiveInTree()) return;
    NationDetail& detail = *Nation().Detail;
    // Not in ShowNationUI, since the model's widget must be visible first.
    if (detail.King) CreateBuddyModel(detail.King->Model);

    // 0 means that no countdown is running.
    if (detail.ChangeTermEndTs == 0) return;
    const TimeSpan left = TimeSpan::FromSeconds(Time::After(detail.ChangeTermEndTs));
    ChangeTermCountdownLabel->SetText(
        Localizer::Format("ID_NATION_TERM_LEFT", left.Days(), left.Hours(), left.Minutes()));
    if (left > TimeSpan()) return;
    // Only once for each end time, since the server may send the same one again.
    if (std::exchange(askedTermEnd, detail.ChangeTermEndTs) != detail.ChangeTermEndTs) Nation().GetInfo();
    // Stops the countdown until new data sets an end again.
    detail.ChangeTermEndTs = 0;
}

void NationHudController::OnInputBlockDownClick() {
    ShowTip("ID_NATION_ONLY_THE_KING");
}

void NationHudController::OnModifyNoticeClick() {
    const std::string text = NoticeInput->GetValue();
    // Comes first, so that others are told even if they have changed nothing.
    if (!NationUtil::IsKing()) return OnInputBlockDownClick();
    if (text == Nation().Detail->Notice) return;
    if (text.empty()) return MenuManager::Warning("ID_INPUT_EMPTY");
    if (text.find(' ') != text.npos) return MenuManager::Warning("ID_INPUT_CONTAINS_SPACE");

    const std::string notice = ProfanityFilter::Filter(text);
    // The king sees the filtered text at once. Since shownNotice and Detail->Notice get the same
    // text, the next ShowNationUI leaves the input alone, and pressing the button again without a
    // change ends at the comparison above.
    WriteNotice(notice);
    Nation().Detail->Notice = notice;
    Nation().ModifyNotice(notice, [](bool success) {
        if (success) ShowTip("ID_NATION_NOTICE_SAVED");
    });
}

}  // namespace game
