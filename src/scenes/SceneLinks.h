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
    /// Asks the server to describe the battle on the stage.
    Delegate<void(int64_t combatId)> reportReady;
    Delegate<void(int64_t combatId)> logJoinCombat;
    Delegate<void(int64_t combatId)> logResumeCombat;
    /// Returns to the scene from a battle that has ended meanwhile.
    Delegate<void(int64_t combatId)> leaveEndedCombat;
    /// Shows the result screen and blurs the stage behind it.
    Delegate<void(eBattleType, eCombatOutcome, bool isCampaignFinished)> showBattleResult;
    Delegate<void()> useBossCamera;
    Delegate<bool()> areChallengersOnStage;

    // Campaigns and activities
    Delegate<void()> fightFastCampaign;
    Delegate<std::string()> getFastCampaignName;
    Delegate<void()> startInfiniteChallenge;
    Delegate<void(int32_t level)> setChallengeLevel;

    // The mine
    Delegate<void(SceneObject& land)> onMainLandCreated;
    /// Lets coins and gold appear.
    Delegate<void()> openMine;
    Delegate<void(bool areShown)> showMiners;
    Delegate<void(int64_t uid)> visitMine;

    // Screens
    /// Shows the popup for another player of the scene; 0 hides it.
    Delegate<void(int64_t uid)> selectPlayer;
    /// These announce a new level, if there is one: at once but not during a loading screen, or in the screens' queue.
    Delegate<void()> showLevelUp;
    Delegate<void()> queueLevelUp;
};
SceneLinks& GetSceneLinks();

}  // namespace game
