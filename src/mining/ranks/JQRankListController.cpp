/*
 * Shows two leaderboards in one list, together with the player's own rank. A tab sets chosen and
 * sends a request if needed; the reply ends in ShowRank, which sets shown and fills the rows if
 * that tab is still chosen. Rows ask the screen which leaderboard they belong to, so their format
 * follows shown, not chosen.
 */
#include "mining/ranks/JQRankListController.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/ui/events/UIEvents.h"
#include "features/common/PhotoDataApi.h"
#include "features/friends/FriendManager.h"
#include "mining/MineUtil.h"
#include "scenes/SceneLogicManager.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQRankItem, RankLabel, NameLabel, SuanliLabel, SpreadNumLabel, LevelLabel, IconSprite, RankBg, Bg,
                 ShowOtherPlayerInfo)
DESCRIBE_MEMBERS(JQRankItemDynamicScroll)
DESCRIBE_MEMBERS(JQRankListController, dynamicScroll, MyRankLabel, MyRankNumLabel, BtnBg_suanli, BtnBg_Invite,
                 RankListRequire_Suanli, RankListRequire_InviteRank)

constexpr int32_t kPlaces = 100;
constexpr int32_t kOpenedFromRankList = 2;

bool JQRankItem::IsSuanliRank() const {
    return GetSceneObject().GetInParents<JQRankListController>()->IsSuanliRank();
}

void JQRankItem::Fill(const JQRankData& row) {
    Data = row;
    IconSprite->SetSpriteName(PhotoDataApi::PhotoDataDic(row.HeadIconNum));
    RankLabel->SetText(Format("{0}.", row.Rank));
    for (int32_t i = 0; i < std::ssize(RankBg); ++i) RankBg[i]->SetActive(row.Rank == i + 1);
    NameLabel->SetText(row.UName);
    LevelLabel->SetText(row.Level);
    SuanliLabel->SetText((IsSuanliRank() ? "" : "+") + FormatFixed(row.Value, 0));
    SetShown(SpreadNumLabel, !IsSuanliRank());
    SpreadNumLabel->SetText(Localizer::Format("ID_Rank_ChargeNum", row.InviteNum));
    Bg->SetActive(row.BorderChange);
}

void JQRankItem::ShowOtherPlayerInfo() {
    if (Data.Uid <= 0 || Data.Uid == MineUtil::GetLocalUserId() || !SceneLogicManager::isMainlands()) return;
    const Table card{
        {"uid", Data.Uid},
        {"name", Data.UName},
        {"fight", IsSuanliRank() ? MineUtil::Truncate(Data.Value) : Data.Power},
        {"isfriend", FriendManager::Instance().MyFriends->Find(Data.Uid) != nullptr},
        {"screenPos", Value::Of(UIEvents::LastPosition())},
        {"from", kOpenedFromRankList},
        {"type", IsSuanliRank() ? "Suanli" : "Shouyi"},
    };
    GlobalMenuManager::Instance()->Open("OtherPlayerInfoView", card);
}

Task JQRankListController::OnAddToStack() {
    co_await Super::OnAddToStack();
    // A reopened screen has to load again. Without this, the call below would return early if the
    // same leaderboard was shown before.
    shown = Rank::None;
    RankListRequire_Suanli();
}

void JQRankListController::RankListRequire_Suanli() {
    // Unlike the other tab, this one doesn't return when it is already chosen, because
    // OnAddToStack calls it on a reopened screen, where chosen may still be Suanli.
    ChooseTab(Rank::Suanli);
    if (shown == Rank::Suanli) return;
    const Action<> request(this, [this] {
        JQRankListManager::Instance().RankListSuanli(0, kPlaces - 1, {this, [this](bool) { ShowRank(Rank::Suanli); }});
    });
    // The player card, which opens from a row, needs the list of friends.
    FriendManager::Instance().GetInfo(0, [request](bool) { request(); });
}

void JQRankListController::RankListRequire_InviteRank() {
    if (chosen == Rank::Invite) return;
    ChooseTab(Rank::Invite);
    if (shown == Rank::Invite) return;
    JQRankListManager::Instance().RankListInvite(0, kPlaces - 1, {this, [this](bool) { ShowRank(Rank::Invite); }});
}

void JQRankListController::ChooseTab(Rank rank) {
    chosen = rank;
    BtnBg_suanli->SetActive(rank == Rank::Suanli);
    BtnBg_Invite->SetActive(rank == Rank::Invite);
}

void JQRankListController::ShowRank(Rank rank) {
    // A late reply for a tab that the player has left is dropped here, so it can't replace the
    // list of the chosen one.
    if (rank != chosen) return;
    // Set before the rows are filled, since Fill reads it through IsSuanliRank.
    shown = rank;
    auto& ranks = JQRankListManager::Instance();
    // Reading a leaderboard also replaces the player's own entry, so GetMyRankData has to come
    // after it.
    std::vector<JQRankData> rows = IsSuanliRank() ? ranks.GetRankList() : ranks.GetInviteList();
    for (size_t i = 0; i < rows.size(); ++i) rows[i].BorderChange = i % 2 == 0;
    dynamicScroll->SetDataItems(std::move(rows));

    const auto& own = ranks.GetMyRankData();
    if (!own) return;
    // A missing rank is read as 999 + 1 = 1000 and counts as unlisted, as does 0; 100 is the last
    // listed place.
    const bool isListed = own->Rank > 0 && own->Rank <= kPlaces;
    MyRankLabel->SetText(isListed ? Format("{0} {1}", Localizer::GetString("ID_Rank_Myrank"), own->Rank)
                                  : Localizer::GetString("ID_Rank_SelfOutRank"));
    const char* caption = IsSuanliRank() ? "ID_Rank_MyCal" : "ID_Rank_MayCal_Addition";
    MyRankNumLabel->SetText(Format("{0} {1}", Localizer::GetString(caption), FormatFixed(own->Value, 0)));
}

}  // namespace game
