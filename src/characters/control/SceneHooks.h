#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"
#include "engine/base/Maths.h"
#include "gamedata/BattleType.h"

#include <optional>
#include <string>

namespace game {

/// Where the client is in the cycle from walking a scene to a battle and back.
ENUM(eSceneState, NoneScene = 0, RequestingScene, SceneLoop, RequestingCombatTransition, CombatTransition, CombatLoop,
     SceneTransition, SceneOutCome, DelayCombatTransition)

/// All that characters know of the current scene; the scene logic fills it in. A hook that is unset does nothing and
/// answers 0, false or empty.
struct SceneHooks {
    struct NearestEnemy {
        /// From the local player, normalised.
        Vec3 direction{1};
        float squaredDistance = 0;
    };

    Delegate<eSceneState()> getState;
    Delegate<bool()> isCampaign;
    Delegate<eBattleType()> getBattleType;
    /// The key under which the data of the scene's players lies: "mainlands" or "campaigns".
    Delegate<std::string()> getMultyPlayerSceneType;

    /// Queues a move sample for the server, in the current scene.
    Delegate<void(const Vec3& position)> queueMove;
    Delegate<std::optional<NearestEnemy>()> getNearestEnemy;
    /// These two end the automatic walks of the local player.
    Delegate<void(bool immediately)> stopCampaignAutoPathFind;
    Delegate<void()> stopWorldMapPath;
    /// True while the player escorts the alliance's cart.
    Delegate<bool()> isPlayerInDart;
};

SceneHooks& GetSceneHooks();

}  // namespace game
