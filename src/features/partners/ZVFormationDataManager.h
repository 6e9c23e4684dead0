#pragma once

#include "features/partners/FormationAPI.h"
#include "features/partners/TeamMemberData.h"
#include "service/Manager.h"

#include <optional>

namespace game {

/// The player's teams, with the names in SmallPartnerPacketRule::USER_TEAM_LIST, and the requests that change them.
class ZVFormationDataManager : public QZ::Lumox::SubSystem {
    MANAGER(ZVFormationDataManager, QZ::Lumox::SubSystem)
public:
    /// Empty if the request has failed.
    using OtherTeam = std::optional<std::vector<OtherPlayerPartnerData>>;

    /// Reloads all teams from the player's data.
    void SetFormationData();
    /// Empty for an unknown team.
    std::vector<TeamMemberData> GetTeamMemList(const std::string& teamName) const;
    std::vector<TeamMemberData> GetCurrentTeamMemList() const;
    // These two change only this list, until SetFormationData reloads it.
    void AddTeamMemData(const TeamMemberData& member, const std::string& teamName);
    void RemoveTeamMemData(const TeamMemberData& member, const std::string& teamName);

    // These call the callback when the teams are up to date, or onRefused if the request has failed.
    void RequestSwitchTeam(const std::string& teamName, const QZ::Action<>& callback);
    void RequestDragHeroToFormationPos(int32_t heroId, int32_t targetPosIndex, const std::string& teamName,
                                       const QZ::Action<>& callback, const QZ::Action<>& onRefused = {});
    void RequestDragHeroToOtherTeam(int32_t fromHeroId, int32_t fromTargetPosIndex, const std::string& fromTeamName,
                                    int32_t toHeroId, int32_t toTargetPosIndex, const std::string& toTeamName,
                                    const QZ::Action<>& callback, const QZ::Action<>& onRefused = {});
    void RequestRemoveHeroFormation(int32_t heroId, const std::string& teamName, const QZ::Action<>& callback,
                                    const QZ::Action<>& onRefused = {});

    /// The type is "arena" or "normal", the data type "mirror" or "current". The callback gets the reply, which is
    /// empty if the request has failed.
    void RequestOtherPlayerData(int64_t playerUid, const std::string& type, const std::string& dataType,
                                const Table& data, const QZ::Action<const Value&>& callback);
    /// Sends the same request, and calls back with the partners in that player's team.
    void GetOtherPlayerData(int64_t uid, const std::string& type, const std::string& dataType, const Table& data,
                            const QZ::Action<const OtherTeam&>& callback);
    /// Converts another player's "formation_info".
    static std::vector<OtherPlayerPartnerData> GetCheckOnlyPartnerDataList(const List& list);
    static int32_t GetCheckOnlyHeroId(const Value& entry);

    void OnLoggedIn() override { SetFormationData(); }
    void Disconnect(bool isLogout) override;

private:
    FormationAPI::DataHandler ApplyChangeThen(const QZ::Action<>& callback, const QZ::Action<>& onRefused = {});

    std::map<std::string, std::vector<TeamMemberData>> TeamMemDataDic;
    FormationAPI API;
};

}  // namespace game
