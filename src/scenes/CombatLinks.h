#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Value.h"
#include "gamedata/BattleType.h"

#include <cstdint>

namespace game {

enum class eCombatOutcome : int32_t;

/// Callbacks from the scenes to the playback of battles. Tests of the scenes replace them, to do without a battle.
struct CombatLinks {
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
};
CombatLinks& GetCombatLinks();

}  // namespace game
