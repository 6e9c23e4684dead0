/*
 * Keeps the list of player controllers and finds the local player, or a player by id, among them.
 * Controllers are entered and removed through the register functions, while the local one is
 * looked up on demand and then cached. The list and the cache hold Refs, which turn empty when
 * their object is destroyed, so lookups check each entry before use.
 */
#include "characters/control/PlayerManager.h"

#include "characters/control/PlayerController.h"
#include "engine/base/Global.h"
#include "engine/scene/Layers.h"
#include "realtime/Replication.h"
#include "shell/boot/GameStateManager.h"

namespace game::PlayerManager {

namespace {

struct Registry {
    std::vector<Ref<PlayerController>> controllers;
    Ref<PlayerController> local;
};
Global<Registry> registry;

// Without a networked game any controller will do. Otherwise it must have been instantiated by
// this client, and one without a ReplicationView doesn't qualify.
bool CanBeLocal(const PlayerController& controller) {
    if (!GameStateManager::HasLumoxGame() || Replication::IsLocalGame()) return true;
    const auto* view = controller.GetSceneObject().Get<ReplicationView>();
    return view && view->instantiatorPlayer() == Replication::LocalPlayer();
}

// Searches in the order of registration, so the earliest match wins.
template <class Predicate>
PlayerController* FindFirst(Predicate matches) {
    for (const auto& controller : registry->controllers) {
        if (controller && matches(*controller)) return controller.Get();
    }
    return nullptr;
}

}  // namespace

const std::vector<Ref<PlayerController>>& sPlayerControllers() {
    return registry->controllers;
}

void RegisterPlayerController(PlayerController& controller) {
    registry->controllers.push_back(&controller);
}

// Does nothing for a controller that isn't registered, so a repeated call does no harm.
void UnregisterPlayerController(const PlayerController& controller) {
    auto& controllers = registry->controllers;
    const auto found = std::find(controllers.begin(), controllers.end(), &controller);
    if (found != controllers.end()) controllers.erase(found);
}

void UnregsiterLocalPlayer() {
    if (!registry->local) return;
    Destroy(&registry->local->GetSceneObject());
    registry->local = nullptr;
}

void DestroyPlayerControllers() {
    // Works on a copy, because a controller that is destroyed leaves the registry, and erasing
    // from the list would invalidate the loop.
    const auto controllers = registry->controllers;
    for (const auto& controller : controllers) {
        if (controller) controller->Destroy();
    }
}

PlayerController* LocalPlayerController() {
    // A destroyed character lives to the end of the frame, in which the next scene may already create its player.
    const auto isUsable = [](const PlayerController& controller) { return !controller.GetSceneObject().IsDoomed(); };
    // The cached player is kept as long as it is usable. If none qualifies, the cache stays empty
    // and the next call searches again.
    if (!registry->local || !isUsable(*registry->local))
        registry->local = FindFirst([&](const auto& each) { return isUsable(each) && CanBeLocal(each); });
    return registry->local.Get();
}

SceneObject* LocalPlayerGameObject() {
    const PlayerController* controller = LocalPlayerController();
    return controller ? &controller->GetSceneObject() : nullptr;
}

bool IsLocalPlayer(const SceneObject* object) {
    return LocalPlayerGameObject() == object;
}

bool IsPlayer(const SceneObject* object) {
    return object && object->GetLayer() == FindLayer("Player");
}

PlayerController* GetPlayerController(int64_t userid) {
    // The id of a miner may be equal to that of a player.
    const auto isMiner = [](const PlayerController& each) { return each.UserId != 0; };
    return FindFirst([&](const PlayerController& each) { return each.playerUid() == userid && !isMiner(each); });
}

PlayerController* GetPlayerController(const QZ::Lumox::Player* player) {
    if (!player) {
        LogWarning("Player is null in PlayerManager.GetPlayerController");
        return nullptr;
    }
    // Players are compared by id, not by address, and controllers without a replication player are
    // passed over.
    return FindFirst([&](const PlayerController& each) {
        return each.ReplicationPlayer() && each.ReplicationPlayer()->PlayerId == player->PlayerId;
    });
}

}  // namespace game::PlayerManager
