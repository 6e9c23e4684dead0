/*
 * Connects the nation's data nodes, the requests to the server and the screens that wait for them.
 * A reply passes through Fetch, which updates the nodes before the caller hears of it; Report
 * reduces the reply to a success flag, and ReportOrRefetch also reloads the data after a failure.
 * Actioned and IsMarching follow the player's team: EnterField and ExitField clear both, a
 * successful StartAction sets both, and the message "myOver" clears only IsMarching.
 */
#include "features/nation/NationManager.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "service/login/LoginManager.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(NationManager)

template <class Visit>
void NationManager::ForEachNode(const Visit& visit) {
    // A node listed here is both registered by Initialize and reset by Disconnect.
    visit(ConfigDataId, Config);
    visit(ListDataId, List);
    visit(DetailDataId, Detail);
    visit(AccountDataId, Account);
    visit(MembersDataId, Members);
    visit(TerritoryDataId, TerritoryList);
    visit(BattleDataId, BattleSyncData);
}

void NationManager::Initialize(const Lumox::Config&) {
    ForEachNode([]<class Node>(const char* path, std::shared_ptr<Node>& node) {
        node = GameDataLumoxManager::Instance().Register<Node>(path);
    });
}

void NationManager::OnLoggedIn() {
    Lumox::LoginManager::Instance().LoginData().Remove("nation");
}

// Assigns fresh values to the existing objects instead of replacing the pointers, so the
// registered nodes stay the ones in use.
void NationManager::Disconnect(bool) {
    // CleanUp would keep the member lists, but the next player mustn't see them.
    ForEachNode([]<class Node>(const char*, std::shared_ptr<Node>& node) { *node = Node(); });
    Actioned = IsMarching = false;
}

void NationManager::Async(const std::string& message, const Value& payload) {
    if (message != "myOver") return;
    const int32_t eventId = Dot::Integer("nation.battleEvtId", payload, 0);
    // Cleared before the event menu opens and onMyOver is raised, so both already find the march
    // ended.
    IsMarching = false;
    if (eventId > 0 && Actioned) GlobalMenuManager::Instance()->Open("ZVNationBattleSpecialEventUI", eventId);
    onMyOver();
}

NationManager::DataHandler NationManager::Fetch(const DataHandler& done) {
    return [done](const Value& result) {
        // An empty result means failure: the nodes keep their data, but done is still called.
        if (result) GameDataLumoxManager::Instance().ProcessIncomingData(result, false);
        done(result);
    };
}

NationManager::DataHandler NationManager::Report(const Done& done) {
    return Fetch([done](const Value& result) { done(bool(result)); });
}

NationManager::DataHandler NationManager::ReportOrRefetch(const Done& done) {
    const auto onReply = [this, done](bool success) {
        if (!success) GetInfo();
        done(success);
    };
    return Report({this, onReply});
}

void NationManager::GetMemberList(const std::string& rank, const Done& done) {
    // Set in the reply, since several ranks may be requested at the same time.
    const auto onReply = [this, rank, report = Report(done)](const Value& result) {
        // Must come before report, which passes the reply to the node that needs this rank.
        Members->ReqRankName = rank;
        report(result);
    };
    Api.GetMemberList(rank, {this, onReply});
}

void NationManager::EnterField(int32_t index, const Done& done) {
    BattleSyncData->CleanUp();
    Actioned = IsMarching = false;
    Api.EnterField(index, Report(done));
}

void NationManager::StartAction(const std::string& path, const std::string& team, const Done& done) {
    const auto onReply = [this, report = Report(done)](const Value& result) {
        // Set before report, so that listeners and done already see the march.
        if (result) Actioned = IsMarching = true;
        report(result);
    };
    Api.StartAction(path, team, {this, onReply});
}

void NationManager::ExitField(const Done& done) {
    BattleSyncData->CleanUp();
    Actioned = IsMarching = false;
    Api.ExitField(Report(done));
}

}  // namespace game
