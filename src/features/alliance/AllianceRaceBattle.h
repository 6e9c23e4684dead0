/*
 * Holds the race battle's data nodes and declares the requests that fill them. Each node is
 * registered under its path when the object is built, and screens listen to that path. Replies are
 * normally written to the nodes, so a callback mostly needs to know whether the request succeeded.
 */
#pragma once

#include "features/alliance/AlliancePart.h"
#include "features/alliance/data/AllianceBattle.h"
#include "features/alliance/data/AllianceBattleConfig.h"

namespace game {

/// The race battle between alliances: its schedule, the battle fields, the standings and the awards.
class AllianceRaceBattle : public AlliancePart {
public:
    static constexpr char battleConfigId[] = "alliancesBattle.configs";
    static constexpr char battleMembersDataId[] = "alliancesBattle.battleFields";
    static constexpr char battleInfoDataId[] = "alliancesBattle.info";
    // This path starts with "alliance", unlike its neighbours, which start with "alliancesBattle".
    static constexpr char battleAwardInfoId[] = "alliance.battleAwardInfo";
    static constexpr char battleForwardSelectionId[] = "alliancesBattle.forwardSelectionList";
    static constexpr char battleFinalsId[] = "alliancesBattle.finalsInfo";

    // The pointers are const but the nodes aren't: replies and Forget change their contents, so a
    // screen may keep the pointer but not assume that the values stay.
    const std::shared_ptr<AllianceBattleConfig> BattleConfig = AddNode<AllianceBattleConfig>(battleConfigId);
    const std::shared_ptr<AllianceBattleMembers> BattleMembers = AddNode<AllianceBattleMembers>(battleMembersDataId);
    const std::shared_ptr<AllianceBattleInfo> BattleInfo = AddNode<AllianceBattleInfo>(battleInfoDataId);
    const std::shared_ptr<AllianceBattleAwards> BattleAwards = AddNode<AllianceBattleAwards>(battleAwardInfoId);
    const std::shared_ptr<AllianceForwardSelectionMembers> ForwardSelectionMembers =
        AddNode<AllianceForwardSelectionMembers>(battleForwardSelectionId);
    const std::shared_ptr<AllianceFinalsMembers> FinalsMembers = AddNode<AllianceFinalsMembers>(battleFinalsId);

    using AlliancePart::AlliancePart;
    static AllianceRaceBattle& Instance();

    void BattleApply(const Done& done = {});
    void GetBattleBaseInfo(const Done& done = {});
    void EnterBattleField(const Done& done = {});
    void LeaveBattleField();
    // Each position names a field, an index and the uid expected there; the uid of the first one
    // decides whether the local swap still applies.
    void ChangePosition(const BattlePosition& from, const BattlePosition& to);
    void GetForwardSelectionInfo();
    void GetFinalsInfo();
    void GetAwardInfo(const Done& done = {});
    void AssignBattleAward(int64_t uid, const std::string& boxName, const Done& done = {});
    /// The reply isn't stored in the data nodes.
    void GetAllianceFightRank(const DataHandler& done = {});

private:
    // Runs after the server has agreed, and does nothing if the member has left the first
    // position.
    void SwapMembers(const BattlePosition& from, const BattlePosition& to);
};

}  // namespace game
