/*
 * Turns each action of the legion war into a post to a path under /awar, with its arguments as
 * named fields. Nothing is stored here: replies go to the handler that the caller passes, and
 * requests without a handler leave the caller without an answer. ZVLegionWarManager owns an
 * instance and adds the handling of late and refused replies.
 */
#pragma once

#include "core/Names.h"
#include "service/PaidAPI.h"

namespace game {

/// The requests of the legion war. A field number selects the semi-final's pairing, a type the battle field.
class ZVLegionWarApi : public QZ::Lumox::PaidAPI {
public:
    void GetQualifyWarEnemyList(const DataHandler& done, const ErrorFilter& onError) {
        Post("/awar/barragePlayerList", {}, done, onError);
    }
    // The one request sent with PostOnce rather than Post; it carries the opponent's id and takes
    // no handler.
    void StartChallenge(const std::string& tuid) { PostOnce("/awar/startbattle", {{"tuid", tuid}}); }
    void EnterQualifyWar() { Post("/awar/enterAllianceBattle", {}); }
    void OnOpenQualifyWar() { Post("/awar/createService", {}); }
    void GetPersonRank(const DataHandler& done) { Post("/awar/personRankList", {}, done); }
    void GetLegionRank(const DataHandler& done) { Post("/awar/allianceRankList", {}, done); }
    void InitSemifinal(const DataHandler& done) { Post("/awar/initSemi", {}, done); }
    void startSemiOrFinalBattle() { Post("/awar/startSemiOrFinalBattle", {}); }

    void EnterSemiFinalFiled(int32_t fieldNumber, int32_t type, const DataHandler& done) {
        Post("/awar/enterSemibattleField", {{"fieldNumber", fieldNumber}, {"type", type}}, done);
    }
    void changeBattleFieldPosition(int32_t fieldNumber, int32_t type, int32_t position, int32_t aid,
                                   const DataHandler& done) {
        // The target's keys start with "to" here, unlike in the leader's request, so the two field
        // lists can't be exchanged.
        Post("/awar/changeBattleFieldPosition",
             {{"toFieldNumber", fieldNumber}, {"toType", type}, {"toPosition", position}, {"aid", aid}}, done);
    }
    void leaderChangeMemberPosition(int32_t fieldNumber, int32_t type, int32_t position1, int32_t position2,
                                    int32_t aid, const DataHandler& done) {
        Post("/awar/leaderChangeMemberPosition",
             {{"fieldNumber", fieldNumber},
              {"type", type},
              {"position1", position1},
              {"position2", position2},
              {"aid", aid}},
             done);
    }
};

}  // namespace game
