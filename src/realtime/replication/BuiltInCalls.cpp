#include "content/assets/Scenes.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "core/util/ObjectTrees.h"
#include "engine/scene/World.h"
#include "realtime/replication/ManagerState.h"

#include <algorithm>

// The remote calls that the manager makes itself, each beside its handler.
namespace QZ::Replication {

static void Require(bool isAllowed, uint32_t playerId) {
    if (isAllowed) return;
    throw std::invalid_argument(Debug::Format("player {0} can't speak for player {1}", Manager::CallerId(), playerId));
}

/// These calls name their sender among the arguments, where a peer could name somebody else.
static void RequireCaller(uint32_t playerId) {
    Require(playerId == Manager::CallerId(), playerId);
}

/// A snapshot in the order of the ids, since transfers change the table.
template <class Predicate>
static std::vector<Ref<View>> FindViews(Predicate isWanted) {
    std::vector<Ref<View>> found;
    for (const auto& [id, view] : state->views) {
        if (view && isWanted(id, *view)) found.push_back(view);
    }
    return found;
}

static void OnInstantiate(uint32_t ownerId, uint32_t nextId, SceneObject* prefab, Vec3 position, Quat rotation) {
    Require(Manager::MayCallerActFor(ownerId), ownerId);
    if (!std::isfinite(glm::length(position) + glm::length(rotation)))
        throw std::invalid_argument("the place isn't finite");
    Spawn(ownerId, nextId, prefab, position, rotation);
}

void Manager::Destroy(SceneObject* object) {
    if (!object) return;
    const View* view = object->Get<View>();
    if (view) RPC(DestroyRPC, RPCMode::All, view->viewId.p, view->viewId.n);
    else LogError("Can't call destroy on a object that doesn't have a network view");
}

static void OnDestroy(uint32_t p, uint32_t n) {
    Require(Manager::MayCallerActFor(p), p);
    const ViewId id{p, n};
    if (SceneObject* object = Manager::GetObject(id)) engine::Destroy(object);
    else LogError("Failed to destroy object " + id.ToString());
}

void Manager::BroadcastMessage(const std::string& name) {
    RPC(BroadcastRPC, RPCMode::All, name);
}

static void OnBroadcastMessage(const std::string& name) {
    if (!state->messages.contains(name)) throw std::invalid_argument("the message isn't registered: " + name);
    Util::BroadcastMessage(name);
}

void Manager::TransferOwnership(ViewId id) {
    const uint32_t nextId = state->Reserve(1);
    RPC(TransferOwnershipRPC, RPCMode::AllBuffered, id, state->localP, nextId);
}

static void OnTransferOwnership(ViewId id, uint32_t newOwner, uint32_t nextId) {
    RequireCaller(newOwner);
    View* view = Manager::GetView(id);
    if (!view) return LogError("Transfer ownership failed, can't find object for view id " + id.ToString());
    // The scene flag doesn't travel, so it comes from the view.
    const AllocationScope ids(newOwner, nextId, 1, view->viewId.s);
    view->TransferOwnership();
}

void Manager::TransferSceneOwnership() {
    const uint32_t nextId = state->Reserve(MaxNetworkViewsPerScene);
    RPC(TransferSceneOwnershipRPC, RPCMode::All, state->localP, nextId);
}

static void OnTransferSceneOwnership(uint32_t newOwner, uint32_t nextId) {
    RequireCaller(newOwner);
    const AllocationScope ids(newOwner, nextId, Manager::MaxNetworkViewsPerScene, true);
    for (const auto& view : FindViews([](ViewId id, const View&) { return id.s; })) {
        if (view) view->TransferOwnership();
    }
}

void Manager::OnPlayerLeft(Lumox::Game& game, const Lumox::Player& player) {
    if (state->game != &game) return;
    const auto orphans = [&](NetworkMigrationSynchronization migration) {
        return FindViews([&](ViewId id, const View& view) {
            return id.p == player.PlayerId && view.migrationSynchronization == migration;
        });
    };
    for (const auto& view : orphans(NetworkMigrationSynchronization::Destroy)) {
        LogInfo("Migration: Destroying " + view->GetName());
        engine::Destroy(&view->GetSceneObject());
    }
    for (const auto& view : orphans(NetworkMigrationSynchronization::Host)) {
        if (!IsHost() || !view) continue;
        LogInfo("Migration: Transfering " + view->GetName());
        TransferOwnership(view->viewId);
    }
    Flush();
}

void Manager::LoadLevel(const std::string& name, bool additive, bool force) {
    const uint32_t nextId = state->Reserve(MaxNetworkViewsPerScene);
    RPC(LoadLevelRPC, RPCMode::All, state->localP, nextId, name, additive, force);
}

static TaskHandle StartLoading(const std::string& name, bool additive, bool force) {
    if (additive) return Assets::LoadLevelAdditive(name);
    return force ? Assets::ForceLoadLevel(name) : Assets::LoadLevel(name);
}

static void NumberSceneViews() {
    // Spawned objects have their ids from their owners, and may not have reached every player yet.
    std::vector<View*> views = World::Get().GetAll<View>();
    std::erase_if(views, [](View* view) { return !view->viewId.s && Manager::GetView(view->viewId) == view; });
    AllocateIds(views);
    state->allocations.back().next.s = false;
}

static bool HaveLoadedLevel(const std::vector<uint32_t>& playerIds) {
    if (!state->game) LogWarning("Game is null, aborting wait for level load");
    if (Manager::IsLocalGame()) return true;
    const auto isLoading = [](uint32_t id) { return Manager::GetPlayer(id) && !state->doneLoading.contains(id); };
    return std::ranges::none_of(playerIds, isLoading);
}

static Task LoadLevelInStep(uint32_t ownerId, uint32_t nextId, std::string name, bool additive, bool force) {
    state->isLoadingLevel = true;
    state->pauseViewUpdates = true;
    // Only the present players: later ones aren't told of this level, and would never report it.
    std::vector<uint32_t> playerIds;
    for (const auto& player : Manager::Players()) playerIds.push_back(player->PlayerId);
    // The players of another session, joined meanwhile, may have the same ids, but not this level.
    const auto isSameSession = [session = state->game] { return state->game == session; };
    // The call's own range of ids must be popped before the level's is pushed.
    co_await NextFrame();

    Manager::Push(ownerId, nextId, Manager::MaxNetworkViewsPerScene, true);
    co_await StartLoading(name, additive, force);
    co_await NextFixedStep();
    co_await NextFixedStep();
    if (!Manager::IsLocalGame() && isSameSession()) {
        NumberSceneViews();
        Manager::RPC(LoadLevelCompleteRPC, RPCMode::All, state->localP);
    }

    while (isSameSession() && !HaveLoadedLevel(playerIds)) co_await NextFrame();
    co_await NextFixedStep();
    if (isSameSession()) {
        // Removes one report for each player: faster clients may have reported the next level already.
        for (const uint32_t playerId : playerIds) state->doneLoading.extract(playerId);
    }
    if (Manager::IsHost()) Manager::BroadcastMessage(kLevelLoadedMessage);
    Manager::Pop();
    state->isLoadingLevel = false;
    state->pauseViewUpdates = false;
}

static void OnLoadLevel(uint32_t ownerId, uint32_t nextId, const std::string& name, bool additive, bool force) {
    Require(ownerId == Manager::CallerId() || Manager::IsCallerHost(), ownerId);
    Coroutines::Run(LoadLevelInStep(ownerId, nextId, name, additive, force));
}

static void OnLoadLevelComplete(uint32_t playerId) {
    RequireCaller(playerId);
    // A player is at most one level ahead. More reports would only fill the memory.
    if (state->doneLoading.count(playerId) < 2) state->doneLoading.insert(playerId);
}

std::map<std::string, RpcHandler> ManagerState::MakeBuiltInHandlers() {
    const auto handler = [](auto function) { return MakeRpcHandler(decltype(ActionFor(function))(function)); };
    return {{LoadLevelRPC, handler(OnLoadLevel)},
            {LoadLevelCompleteRPC, handler(OnLoadLevelComplete)},
            {InstantiateRPC, handler(OnInstantiate)},
            {TransferSceneOwnershipRPC, handler(OnTransferSceneOwnership)},
            {TransferOwnershipRPC, handler(OnTransferOwnership)},
            {DestroyRPC, handler(OnDestroy)},
            {BroadcastRPC, handler(OnBroadcastMessage)}};
}

}  // namespace QZ::Replication
