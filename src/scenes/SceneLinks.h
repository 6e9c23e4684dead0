#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Value.h"
#include "gamedata/BattleType.h"

#include <string>

namespace engine {
class SceneObject;
}

namespace game {

enum class eCombatOutcome : int32_t;

/// Callbacks that other features set when the hub starts (see HubStart). A callback that isn't set does nothing, and
/// returns false or an empty value.
struct SceneLinks {
    // Battles
    Delegate<void(const Table& transition)> setCombatData;
    Delegate<void()> onCombatViewLoaded;
    Delegate<void()> exitCombat;
    /// The server is about to send the battle's messages again.
    Delegate<void()> prepareResume;
    Delegate<void(int64_t combatId)> logJoinCombat;
    Delegate<void(int64_t combatId)> logResumeCombat;
    /// Calls back with the server's table, or with an empty value after a refusal.
    Delegate<void(int64_t combatId, const Delegate<void(const Value& result)>& done)> requestExitCombat;
    /// Shows the result screen and blurs the stage behind it.
    Delegate<void(eBattleType, eCombatOutcome, bool isCampaignFinished)> showBattleResult;
    Delegate<void()> useBossCamera;
    Delegate<bool()> areChallengersOnStage;

    // Campaigns and activities
    Delegate<void()> fightFastCampaign;
    Delegate<std::string()> getFastCampaignName;
    Delegate<void()> startInfiniteChallenge;
    Delegate<void(int32_t level)> setChallengeLevel;
};
SceneLinks& GetSceneLinks();

}  // namespace game
