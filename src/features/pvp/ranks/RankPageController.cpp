/*
 * Shows a ranking list from the server or, if the last request is recent enough, from the player
 * data already held. Both ways look up the list at m_PageDataPath and end in UpdateUI, where the
 * subclasses parse the entries, take out the player's own according to ownEntry, and fill the
 * grid. The request times are shared by all pages of an account, so reopening a page doesn't send
 * a new request each time. PersonalFightRankDataPrepareComponent listens to the same kind of
 * response but only sets the rank labels.
 */
#include "features/pvp/ranks/RankPageController.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/widgets/Label.h"
#include "gamedata/PlayerData.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "service/Response.h"
#include "service/login/LoginManager.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

#include <algorithm>
#include <map>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(RankPageController, m_PageDataPath, ownEntry, m_localPlayerRankLabel, m_localPlayerRankOutOfRangeLabel,
                 m_FreshDataDeltaTime)
DESCRIBE_MEMBERS(GangRankController, m_gridScroll)
DESCRIBE_MEMBERS(PersonalRankController, m_gridScroll, m_maxCount)
DESCRIBE_MEMBERS(PersonalFightRankDataPrepareComponent, m_localPlayerRankLabel, m_localPlayerRankOutOfRangeLabel)

static constexpr int32_t kUnranked = -1;

/// The server time of each board's last request, indexed by the list's path.
static Global<std::map<std::string, int32_t>> lastGetDataTimes(Lifetime::Account);

// Ranks count from 0 and are shown from 1, so rank 0 appears as 1. A negative rank shows the other
// label instead. The sum is widened first, so that it can't overflow.
static void ShowOwnRank(const Ref<Label>& number, const Ref<Label>& outOfRange, int32_t rank) {
    SetShown(number, rank >= 0);
    SetShown(outOfRange, rank < 0);
    if (rank >= 0) number->SetText(int64_t{rank} + 1);
}

void RankPageController::OnStarted() {
    m_UIServerRequest = GetSceneObject().Get<UIServerRequest>();
    if (m_UIServerRequest) m_UIServerRequest->onResponse.Add(this, &RankPageController::OnFetchData);
    else Debug::LogError("Didnot have UIServerRequest In this object{0}", GetName());

    // The handler is added before the request is sent. NeedRefreshData also records the time, so
    // it must only be called if a request can follow.
    if (m_UIServerRequest && NeedRefreshData()) FetchDataRemote();
    else FetchDataLocalAndShow();
}

// Not a pure test: if it returns true, the request counts as made. With an interval of 60 and a
// request at 1000, a visit at 1059 uses the held data and one at 1060 asks again. A new path
// starts at 0, which means never requested.
bool RankPageController::NeedRefreshData() {
    int32_t& lastFetch = (*lastGetDataTimes)[m_PageDataPath];
    if (lastFetch != 0 && Time::Now() - lastFetch < m_FreshDataDeltaTime) return false;
    lastFetch = Time::Now();
    return true;
}

void RankPageController::FetchDataRemote() {
    m_UIServerRequest->SendWith({});
}

// Without a list at the path, the page stays as it is.
void RankPageController::FetchDataLocalAndShow() {
    if (const auto* list = Dot::Find(m_PageDataPath, GetPlayerData()).As<List>()) UpdateUI(*list);
}

void RankPageController::OnFetchData(Lumox::Response& result) {
    if (!result.sucessful) {
        // Makes the next visit request the list again.
        lastGetDataTimes->erase(m_PageDataPath);
        // Without the reason, an empty list would look like one without players.
        eResponseCodeUIExtensions::CheckAndShowModal(result);
        return;
    }
    if (!result.hashtable()) return Debug::LogError("Fetch Data Error");
    if (const auto* list = Dot::Find(m_PageDataPath, result.hashtable()).As<List>()) UpdateUI(*list);
}

void GangRankController::UpdateUI(const List& array) {
    std::vector<GangRankItemData> rows;
    for (const Value& entry : array) rows.push_back(GangRankItemData::Parse(entry));
    // With this setting the server puts the player's own alliance in front of the board. Its rank
    // is read first, then the entry is removed so that it doesn't appear as a row.
    if (ownEntry == eOwnEntry::First) {
        ShowOwnRank(m_localPlayerRankLabel, m_localPlayerRankOutOfRangeLabel,
                    rows.empty() ? kUnranked : rows.front().m_Rank);
        if (!rows.empty()) rows.erase(rows.begin());
    }
    m_gridScroll->SetDataItems(std::move(rows));
}

void PersonalRankController::UpdateUI(const List& array) {
    std::vector<PersonalRankItemData> rows;
    // If the own entry comes first, it takes -1, so the rows after it count from 0. With
    // ByPlayerId the indexes are the places in the list as sent.
    int32_t index = ownEntry == eOwnEntry::ByPlayerId ? 0 : -1;
    for (const Value& entry : array) rows.push_back(PersonalRankItemData::Parse(entry, index++));

    int32_t ownRank = kUnranked;
    if (ownEntry == eOwnEntry::First && !rows.empty()) {
        ownRank = rows.front().m_Rank;
        rows.erase(rows.begin());
    } else if (ownEntry == eOwnEntry::ByPlayerId) {
        const int64_t ownId = Lumox::LoginManager::Instance().LocalUserId().Value();
        const auto isOwn = [ownId](const PersonalRankItemData& row) { return row.m_Uid == ownId; };
        // The server may send the player's entry twice: at the front and in its place.
        std::optional<PersonalRankItemData> own;
        // Goes through to the end, so the last copy wins, which is the one in its place.
        for (const PersonalRankItemData& row : rows) {
            if (isOwn(row)) own = row;
        }
        // Removes all copies of the player's entry and the rows without a rank; the player is then
        // added back once if ranked. Ranks 2, 0, 1, 2 with the player at 2 become 0, 1 and then 0,
        // 1, 2.
        std::erase_if(rows, [&](const PersonalRankItemData& row) { return isOwn(row) || row.m_Rank < 0; });
        if (own) ownRank = own->m_Rank;
        // A rank of 0 or more can only come from own in this branch, so own is set here.
        if (ownRank >= 0) rows.push_back(*own);
        // Sorting comes before the cut, so that the best ranks remain. Equal ranks keep their
        // order, with the player last among them. A player beyond m_maxCount has no row, but the
        // label still shows the rank.
        std::ranges::stable_sort(rows, {}, &PersonalRankItemData::m_Rank);
        if (std::ssize(rows) > m_maxCount) rows.resize(m_maxCount);
    }
    m_gridScroll->SetDataItems(std::move(rows));
    if (ownEntry != eOwnEntry::None) ShowOwnRank(m_localPlayerRankLabel, m_localPlayerRankOutOfRangeLabel, ownRank);
}

void PersonalFightRankDataPrepareComponent::OnStarted() {
    if (auto* request = GetSceneObject().Get<UIServerRequest>())
        request->onResponse.Add(this, &PersonalFightRankDataPrepareComponent::OnFetchData);
}

void PersonalFightRankDataPrepareComponent::OnFetchData(Lumox::Response& result) {
    if (!result.sucessful || !result.hashtable()) return Debug::LogError("Fetch Data Error");
    const List list = Dot::Array("rank.personal.fight", result.hashtable());
    // The first entry is taken as the player's own. With fewer than two entries the labels stay
    // unchanged.
    if (list.Size() < 2) return;
    ShowOwnRank(m_localPlayerRankLabel, m_localPlayerRankOutOfRangeLabel,
                PersonalRankItemData::Parse(list[0], 0).m_Rank);
}

}  // namespace game
