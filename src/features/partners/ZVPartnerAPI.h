/*
 * Sends the requests that summon and improve partners, each as one post whose reply goes to the
 * given handler.
 */
#pragma once

#include "service/PaidAPI.h"

namespace game {

class ZVPartnerAPI : public QZ::Lumox::PaidAPI {
public:
    // PostOnce, as a repeated press should not summon again while the same request waits.
    void RequestSummonBuddy(int32_t characterId, const DataHandler& dataHandler) {
        PostOnce("/herostats/summonBuddy", {{"characterId", characterId}}, dataHandler);
    }

    // Each press counts, also while an equal request waits.

    void RequestLevelUp(int32_t heroId, int32_t level, const DataHandler& dataHandler) {
        Post("/herostats/levelUpToBuddy", {{"heroId", heroId}, {"level", level}}, dataHandler);
    }
    // Both the hero and the skill must be named, since exp goes to a single skill.
    void RequestSkillBreak(int32_t heroId, int32_t skillId, int32_t exp, const DataHandler& dataHandler) {
        Post("/herostats/skillBreakToBuddy", {{"heroId", heroId}, {"skillId", skillId}, {"exp", exp}}, dataHandler);
    }

    void RequestUpGrade(int32_t heroId, const DataHandler& dataHandler) {
        PostOnce("/herostats/awakeBuddy", {{"heroId", heroId}}, dataHandler);
    }
    // The template's id, not the hero's, goes out as "characterId".
    void RequestStarUp(int32_t infoId, const DataHandler& dataHandler) {
        PostOnce("/herostats/starUp", {{"characterId", infoId}}, dataHandler);
    }
};

}  // namespace game
