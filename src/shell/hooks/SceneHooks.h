#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"
#include "engine/base/maths/Maths.h"
#include "gamedata/BattleType.h"

#include <optional>
#include <string>

namespace engine {
class SceneObject;
}

namespace game {

/// The client's state in the cycle from a scene to a battle and back.
ENUM(eSceneState, NoneScene = 0, RequestingScene, SceneLoop, RequestingCombatTransition, CombatTransition, CombatLoop,
     SceneTransition, SceneOutCome, DelayCombatTransition)

/// Callbacks from lower folders to the current scene, set by SceneLogicManager. A callback that isn't set does nothing,
/// and returns 0, false or an empty value.
struct SceneHooks {
    struct NearestEnemy {
        /// The normalised direction from the local player.
        Vec3 direction{1};
        float squaredDistance = 0;
    };

    Delegate<eSceneState()> getState;
    /// Null while no level is loaded.
    Delegate<SceneObject*()> getRoot;
    Delegate<bool()> isCampaign;
    Delegate<eBattleType()> getBattleType;
    /// The key in the player's data for the players of the scene: "mainlands" or "campaigns".
    Delegate<std::string()> getMultyPlayerSceneType;

    /// Queues a move sample for the server, in the current scene.
    Delegate<void(const Vec3& position)> queueMove;
    Delegate<std::optional<NearestEnemy>()> getNearestEnemy;
    /// Both end automatic walks of the local player.
    Delegate<void(bool immediately)> stopCampaignAutoPathFind;
    Delegate<void()> stopWorldMapPath;
    // These lead the local player to an NPC in any land: in the fastest way, or always on foot.
    Delegate<void(const std::string& scene, const std::string& npc)> travelToNpc;
    Delegate<void(const std::string& scene, const std::string& npc)> walkToNpc;
    /// Transfers the player to the place of another player's cart, and robs it there.
    Delegate<void(const std::string& scene, const Vec3& position, int64_t uid, const std::string& cartId)> travelToCart;
    /// Enters a campaign of the alliance. The callback gets the error, which is empty after a success.
    Delegate<void(const std::string& name, int64_t id, const Delegate<void(const std::string&)>& onReply)>
        enterAllianceCampaign;
    /// Leaves the battle's stage for the scene that the server names.
    Delegate<void()> returnToScene;
};

SceneHooks& GetSceneHooks();

}  // namespace game
