#pragma once

#include "service/LumoxAPI.h"

namespace game {

class ZVPartnerAPI : public QZ::Lumox::LumoxAPI {
public:
    void RequestSummonBuddy(int32_t characterId, const DataHandler& dataHandler) {
        Post("/herostats/summonBuddy", {{"characterId", characterId}}, dataHandler);
    }
    void RequestLevelUp(int32_t heroId, int32_t level, const DataHandler& dataHandler) {
        Post("/herostats/levelUpToBuddy", {{"heroId", heroId}, {"level", level}}, dataHandler);
    }
    void RequestUpGrade(int32_t heroId, const DataHandler& dataHandler) {
        Post("/herostats/awakeBuddy", {{"heroId", heroId}}, dataHandler);
    }
    void RequestStarUp(int32_t infoId, const DataHandler& dataHandler) {
        Post("/herostats/starUp", {{"characterId", infoId}}, dataHandler);
    }
    void RequestSkillBreak(int32_t heroId, int32_t skillId, int32_t exp, const DataHandler& dataHandler) {
        Post("/herostats/skillBreakToBuddy", {{"heroId", heroId}, {"skillId", skillId}, {"exp", exp}}, dataHandler);
    }
};

}  // namespace game
