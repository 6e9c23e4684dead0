#include "features/pvp/ArenaManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/device/Settings.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"
#include "shell/events/EventManager.h"

#include <utility>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ArenaManager)

void ArenaManager::Initialize(const Lumox::Config&) {
    auto& tree = GameDataLumoxManager::Instance();
    Config = tree.Register<ArenaConfig>(ConfigDataId);
    Info = tree.Register<ArenaInfo>(InfoDataId);
    Logs = tree.Register<ArenaBattleLogs>(BattleLogDataId);
    tree.Register<ArenaChallenger>(ChallengersDataId);
    tree.RegisterListener(InfoDataId, {this, [this](const std::string&, INodeData&) { lastRank = Info->rank; }});
}

void ArenaManager::Connect() {
    // The first reply is compared with the player's rank at the end of the last session.
    rankKey = Format("{0}ArenaRank", Lumox::LoginManager::Instance().LocalUserId().Value());
    lastRank = GetSettings().GetInt(rankKey, ArenaInfo::kNoRank);
    Info->rank = Info->preRank = lastRank;
    State = Lumox::SubSystemState::Connected;
}

void ArenaManager::OnLoggedIn() {
    Table& loginData = Lumox::LoginManager::Instance().LoginData();
    if (loginData.Contains("arena")) loginData.Remove("arena");
    else Debug::LogWarning("ArenaManager.OnLoggedIn: arena not found in LoginData");
    // If the login data included the rank, it is compared here: the first reply would no longer show a change.
    if (Info->preRank != ArenaInfo::kNoRank) CheckRankChange();
}

void ArenaManager::Disconnect(bool) {
    SaveRank();
    rankKey.clear();
    IsRankChanged = isChallenging = false;
    HightestInfo.reset();
}

void ArenaManager::SaveRank() {
    if (rankKey.empty() || lastRank == GetSettings().GetInt(rankKey, ArenaInfo::kNoRank)) return;
    GetSettings().SetInt(rankKey, lastRank);
}

void ArenaManager::Async(const std::string& message, const Value& payload) {
    // The payload is already in both data trees.
    if (message == "rank_change") CheckRankChange();
    else if (Dot::Find("arena.highestInfo", payload)) HightestInfo.emplace().SetData(payload);
}

void ArenaManager::CheckRankChange() {
    if (Info->rank <= Info->preRank) return;
    IsRankChanged = true;
    EventManager::Raise(ArenaRankChangeEvent());
}

// Requests

void ArenaManager::GetInfo() {
    Api.GetInfo({this, &ArenaManager::FetchDataHandler});
}

void ArenaManager::StartChallenge(int64_t uid, int32_t rank) {
    // While the server prepares the battle, challenges to other opponents are blocked, too.
    if (!std::exchange(isChallenging, true))
        Api.StartChallenge(uid, rank, MergeThen({this, [this](bool) { isChallenging = false; }}));
}

void ArenaManager::RefreshChallengers() {
    Api.RefreshChallenge(MergeThen({}));
}

void ArenaManager::SaveTeam(int64_t battleRating) {
    // The screen also closes after the session has ended. The refusal would break off the next login.
    if (Lumox::Hub::Instance().State() != Lumox::HubState::Connected) return;
    Api.SaveTeam(battleRating, MergeThen({}));
}

void ArenaManager::RefreshCooldown(const Action<bool>& callback) {
    Api.RefreshCooldown(MergeThen(callback));
}

void ArenaManager::BuyChallengeTimes(const Action<bool>& callback) {
    Api.BuyChallengeTimes(MergeThen(callback));
}

void ArenaManager::FetchDataHandler(const Value& result) {
    if (result) GameDataLumoxManager::Instance().ProcessIncomingData(result, false);
    CheckRankChange();
}

void ArenaManager::MergeDataHandler(const Value& result) {
    if (!result) return;
    if (Dot::Find("arena.highestInfo", result)) HightestInfo.emplace().SetData(result);
    DataLookupsCache::Instance().CacheData(result);
    GameDataLumoxManager::Instance().ProcessIncomingData(result, true);
}

ArenaAPI::DataHandler ArenaManager::MergeThen(const Action<bool>& callback) {
    return {this, [this, callback](const Value& result) {
                MergeDataHandler(result);
                callback(!result.IsNone());
            }};
}

}  // namespace game
