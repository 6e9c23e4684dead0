#pragma once

#include "features/nation/NationAPI.h"
#include "features/nation/NationBattleSyncData.h"
#include "features/nation/NationData.h"
#include "service/Manager.h"

namespace game {

/// The war of the three nations. The server has all the rules. Callbacks run after the reply has updated the nodes.
class NationManager : public QZ::Lumox::SubSystem {
    MANAGER(NationManager, QZ::Lumox::SubSystem)
public:
    /// Called with true if the request succeeded. The player has already been told of a failure.
    using Done = QZ::Action<bool>;
    /// Called with the reply, which is empty if the request failed.
    using DataHandler = NationAPI::DataHandler;

    static constexpr char ConfigDataId[] = "nation.configs";
    static constexpr char ListDataId[] = "nation.list";
    static constexpr char DetailDataId[] = "nation.detail";
    static constexpr char AccountDataId[] = "nation.account";
    static constexpr char MembersDataId[] = "nation.members";
    static constexpr char TerritoryDataId[] = "nation.territory";
    static constexpr char BattleDataId[] = "nation.battle";

    std::shared_ptr<NationConfig> Config;
    std::shared_ptr<Nations> List;
    std::shared_ptr<NationDetail> Detail;
    std::shared_ptr<NationAccount> Account;
    std::shared_ptr<NationMembers> Members;
    std::shared_ptr<NationTerritoryList> TerritoryList;
    std::shared_ptr<NationBattleSyncData> BattleSyncData;
    /// True if the player has sent a team since entering the battle field. Only then are its special events shown.
    bool Actioned = false;
    /// True while a team of the player is on the march.
    bool IsMarching = false;
    /// Raised when the march of the player's team has ended.
    Delegate<void()> onMyOver;

    void GetInfo() { Api.GetInfo(Report({})); }
    /// If the name is null, the server selects the nation, and the player gets RandomRewardHC.
    void Select(const Value& nationName, const Done& done = {}) { Api.Select(nationName, Report(done)); }
    void GetMemberList(const std::string& rank, const Done& done = {});
    // Screens change the local data before these two requests. After a failure, the data is requested again.
    void ModifyNotice(const std::string& notice, const Done& done) { Api.ModifyNotice(notice, ReportOrRefetch(done)); }
    void ReceiveRankReward(const Done& done) { Api.ReceiveRankReward(ReportOrRefetch(done)); }

    void GetTerritoryInfo(const Done& done = {}) { Api.GetTerritoryInfo(Report(done)); }
    void EnterField(int32_t index, const Done& done = {});
    /// The path is "up", "median" or "down".
    void StartAction(const std::string& path, const std::string& team, const Done& done = {});
    void ExitField(const Done& done = {});
    void GetTeamInfo(const Done& done = {}) { Api.GetTeamInfo(Report(done)); }
    void Revive(const std::string& teamName, const Done& done = {}) { Api.Revive(teamName, Report(done)); }
    void DonateRank(const DataHandler& done = {}) { Api.DonateRank(Fetch(done)); }
    void ScoreRank(int32_t territoryIndex, const DataHandler& done = {}) { Api.ScoreRank(territoryIndex, Fetch(done)); }
    void SureEvent(const DataHandler& done = {}) { Api.SureEvent(Fetch(done)); }
    /// Calls the nation's online players to the battle field.
    void Call(const Done& done = {}) { Api.Call(Report(done)); }

    void Initialize(const QZ::Lumox::Config& config) override;
    void OnLoggedIn() override;
    void Async(const std::string& message, const Value& payload) override;
    void Disconnect(bool isLogout) override;

private:
    template <class Visit>
    void ForEachNode(const Visit& visit);
    static DataHandler Fetch(const DataHandler& done);
    static DataHandler Report(const Done& done);
    DataHandler ReportOrRefetch(const Done& done);

    NationAPI Api;
};

}  // namespace game
