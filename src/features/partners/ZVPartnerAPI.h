#pragma once

#include "service/PaidAPI.h"

namespace game {

class ZVPartnerAPI : public QZ::Lumox::PaidAPI {
public:
    void RequestSummonBuddy(int32_t characterId, const DataHandler& dataHandler) {
        PostOnce("/herostats/summonBuddy", {{"characterId", characterId}}, dataHandler);
    }
    void RequestLevelUp(int32_t heroId, int32_t level, const DataHandler& dataHandler) {
        PostOnce("/herostats/levelUpToBuddy", {{"heroId", heroId}, {"level", level}}, dataHandler);
    }
    void RequestUpGrade(int32_t heroId, const DataHandler& dataHandler) {
        PostOnce("/herostats/awakeBuddy", {{"heroId", heroId}}, dataHandler);
    }
    void RequestStarUp(int32_t infoId, const DataHandler& dataHandler) {
        PostOnce("/herostats/starUp", {{"characterId", infoId}}, dataHandler);
    }
    void RequestSkillBreak(int32_t heroId, int32_t skillId, int32_t exp, const DataHandler& dataHandler) {
        PostOnce("/herostats/skillBreakToBuddy", {{"heroId", heroId}, {"skillId", skillId}, {"exp", exp}}, dataHandler);
    }
};

}  // namespace game
