/*
 * Maps each nation and nation war request to a server path with named parameters, and hands the
 * reply to the caller's handler. It keeps no state of its own. Requests go out through the
 * inherited Post or PostOnce: queries use Post, as do changing the notice and entering or leaving
 * a field, while selecting a nation, claiming the reward, starting an action and reviving use
 * PostOnce.
 */
#pragma once

#include "core/Names.h"
#include "service/PaidAPI.h"

namespace game {

class NationAPI : public QZ::Lumox::PaidAPI {
public:
    void GetInfo(const DataHandler& done) { Post("/nations/getInfo", {}, done); }
    /// If the name is null, the server selects the nation.
    void Select(const Value& name, const DataHandler& done) { PostOnce("/nations/select", {{"name", name}}, done); }
    void GetMemberList(const std::string& rank, const DataHandler& done) {
        Post("/nations/member/list", {{"rank", rank}}, done);
    }
    void ModifyNotice(const std::string& text, const DataHandler& done) {
        Post("/nations/setNotice", {{"text", text}}, done);
    }
    // Carries no rank, so a caller can't choose which reward to claim.
    void ReceiveRankReward(const DataHandler& done) { PostOnce("/nations/receiveRankReward", {}, done); }

    void GetTerritoryInfo(const DataHandler& done) { Post("/nationswar/getTerritoryInfo", {}, done); }
    // The index travels as "nodeId" here, but as "index" in ScoreRank.
    void EnterField(int32_t index, const DataHandler& done) {
        Post("/nationswar/enterField", {{"nodeId", index}}, done);
    }
    void StartAction(const std::string& path, const std::string& team, const DataHandler& done) {
        PostOnce("/nationswar/startAction", {{"path", path}, {"team", team}}, done);
    }
    void ExitField(const DataHandler& done) { Post("/nationswar/exitField", {}, done); }
    void GetTeamInfo(const DataHandler& done) { Post("/nationswar/getTeamInfo", {}, done); }
    void Revive(const std::string& team, const DataHandler& done) {
        PostOnce("/nationswar/revive", {{"team", team}}, done);
    }
    void DonateRank(const DataHandler& done) { Post("/nationswar/donateRank", {}, done); }
    void ScoreRank(int32_t index, const DataHandler& done) { Post("/nationswar/scoreRank", {{"index", index}}, done); }
    void SureEvent(const DataHandler& done) { PostOnce("/nationswar/sureEvent", {}, done); }
    void Call(const DataHandler& done) { PostOnce("/nationswar/call", {}, done); }
};

}  // namespace game
