/*
 * Holds what replication knows in one shared state: prefabs under the hash of their names, views
 * under their ids, and a stack of ranges from which new ids are taken. To spawn, Instantiate
 * checks that the prefab is registered, and InstantiateAs reserves a range, sends its start to the
 * others and calls Spawn for the local copy. Spawn makes that range current and numbers the
 * clone's views from it, so the players arrive at the same ids without sending them one by one.
 */
#include "realtime/replication/Manager.h"

#include "content/assets/Assets.h"
#include "core/bytes/Hash.h"
#include "core/runtime/Debug.h"
#include "engine/assets/Asset.h"
#include "realtime/replication/ManagerState.h"

// Registries, view ids and spawning. ManagerCalls.cpp has what is sent and received, BuiltInCalls.cpp the calls that
// the manager makes itself.
namespace QZ::Replication {

constinit Global<ManagerState> state;

void Manager::SetHandler(const std::string& name, RpcHandler handler) {
    state->handlers[name] = std::move(handler);
}

void Manager::RegisterPrefab(Object* prefab) {
    // The name's hash is the key, so of two prefabs with the same name the later one replaces the
    // earlier.
    if (prefab) state->prefabs[Hash::StringHash(prefab->GetName())] = prefab;
}

/// An object template is spawned by its root object; any other asset can only be an argument.
static void RegisterAsset(Asset* asset) {
    Object* root = asset ? asset->FindPart(SceneObject::StaticClass()) : nullptr;
    Manager::RegisterPrefab(root ? root : asset);
}

void Manager::RegisterResource(std::string_view path) {
    RegisterAsset(Assets::Load<Asset>(path));
}

void Manager::RegisterResourceFolder(std::string_view folder) {
    for (Asset* asset : Assets::LoadAll<Asset>(folder)) RegisterAsset(asset);
}

Object* Manager::GetObjectFromHashId(int32_t hashId) {
    const auto found = state->prefabs.find(hashId);
    if (found != state->prefabs.end() && found->second) return found->second.Get();
    Debug::LogError("Cant find object for hash {0}", hashId);
    return nullptr;
}

Manager::InstantiateMethodDelegate& Manager::InstantiateMethod() {
    return state->instantiate;
}

SceneObject* Manager::Instantiate(SceneObject* prefab, const Vec3& position, const Quat& rotation) {
    // A null prefab passes on to Spawn, which reports it. An unregistered one uses up a range of
    // numbers just as a spawned one would.
    if (prefab && !GetObjectFromHashId(Hash::StringHash(prefab->GetName()))) {
        state->Reserve(MaxNetworkViewsPerObject);
        LogError("Instantiate: Prefab not registered " + prefab->GetName());
        return nullptr;
    }
    return InstantiateAs(state->localP, prefab, position, rotation);
}

SceneObject* Manager::InstantiateAs(uint32_t connId, SceneObject* prefab, const Vec3& position, const Quat& rotation) {
    if (!state->MayActFor(state->localP, connId)) {
        LogError("Only the host can spawn objects for player " + std::to_string(connId));
        return nullptr;
    }
    const uint32_t nextId = state->Reserve(MaxNetworkViewsPerObject);
    // Goes to the others only, since the call below makes the local copy and has its object to
    // return.
    RPC(InstantiateRPC, RPCMode::Others, connId, nextId, prefab, position, rotation);
    return Spawn(connId, nextId, prefab, position, rotation);
}

static SceneObject* CloneAt(SceneObject& prefab, const Vec3& position, const Quat& rotation) {
    SceneObject& object = Clone(prefab);
    object.SetPosition(position);
    object.SetRotation(rotation);
    return &object;
}

SceneObject* Spawn(uint32_t ownerId, uint32_t nextId, SceneObject* prefab, const Vec3& position, const Quat& rotation) {
    if (!prefab) {
        LogError("Network instantiate prefab is null! ");
        return nullptr;
    }
    const AllocationScope ids(ownerId, nextId);
    const Ref<SceneObject> object =
        state->instantiate ? state->instantiate(*prefab, position, rotation) : CloneAt(*prefab, position, rotation);
    if (object && !Manager::IsLocalGame()) AllocateIds(object->GetAllBelow<View>());
    return object.Get();
}

void AllocateIds(const std::vector<View*>& views) {
    // Handlers of OnViewIdAllocated may destroy views that are still to come, so these are held by
    // Ref and checked again at their turn.
    for (const auto& view : std::vector<Ref<View>>(views.begin(), views.end())) {
        if (!view) continue;
        view->AllocateId();
        view->GetSceneObject().Send("OnViewIdAllocated", view);
    }
}

bool Manager::IsConnected() {
    return bool(state->game);
}

bool Manager::IsHost() {
    return !state->game || state->game->IsHost();
}

bool Manager::IsLocalGame() {
    return !state->game || state->game->Network().IsLocal();
}

bool Manager::IsLoadingLevel() {
    return state->isLoadingLevel;
}

Lumox::Player* Manager::LocalPlayer() {
    return state->game ? state->game->LocalPlayer() : nullptr;
}

int32_t Manager::LocalPlayerIndex() {
    return LocalPlayer() ? LocalPlayer()->Index : 0;
}

uint32_t Manager::LocalPlayerId() {
    return state->localP;
}

std::vector<std::shared_ptr<Lumox::Player>> Manager::Players() {
    if (state->game) return state->game->Players();
    // Without a game there is still one player, made anew for each call, so loops over the players
    // run once offline.
    return {std::make_shared<Lumox::Player>(Lumox::Id::Null, 0)};
}

Lumox::Player* Manager::GetPlayer(uint32_t playerId) {
    return state->game ? state->game->GetPlayer(playerId) : nullptr;
}

bool Manager::IsMine(ViewId id) {
    // The empty id counts as mine, so a view without a number is controlled locally.
    return id == ViewId() || state->myIds.contains(id.p);
}

View* Manager::GetView(ViewId id) {
    const auto found = state->views.find(id);
    return found != state->views.end() ? found->second.Get() : nullptr;
}

SceneObject* Manager::GetObject(ViewId id) {
    const View* view = GetView(id);
    return view ? &view->GetSceneObject() : nullptr;
}

ViewId Manager::GetViewId(const SceneObject* object) {
    const View* view = object ? object->Get<View>() : nullptr;
    return view ? view->viewId : ViewId();
}

// Files the view under id but leaves view.viewId alone. The callers return the id, and Unregister
// finds the new entry only once the view has taken it on.
static void Refile(View& view, ViewId id) {
    // An object from a pool still has the id of its last life.
    Manager::Unregister(view);
    // Assigning would keep the old key, and with it the old scene flag.
    state->views.erase(id);
    // emplace does nothing for a key that exists, so without the erase another view's entry would
    // stay in place.
    state->views.emplace(id, &view);
    // Nobody has been sent a state under the new id.
    view.lastHash = 0;
}

ViewId Manager::Register(View& view) {
    // Comes first because it may throw, and then the table is still unchanged.
    const ViewId id = AllocateViewId();
    Refile(view, id);
    return id;
}

void Manager::Unregister(const View& view) {
    // Views also end while the program's state is thrown away. And after a new join, another view may have this id.
    if (state.Exists() && GetView(view.viewId) == &view) state->views.erase(view.viewId);
}

ViewId Manager::TransferOwnershipTo(View& view, uint32_t owner) {
    if (!IsLocalGame()) {
        LogError("Cant call this silly function in a online game!");
        return view.viewId;
    }
    // Only the owner changes: {1, 7, true} given to player 3 becomes {3, 7, true}.
    const ViewId id{owner, view.viewId.n, view.viewId.s};
    Refile(view, id);
    return id;
}

ViewId Manager::AllocateViewId() {
    if (state->allocations.empty()) throw std::runtime_error("Failed to allocate view Id!");
    // The range pushed last serves, so nested pushes must be popped in reverse order.
    return state->allocations.back().Allocate();
}

void Manager::Push(uint32_t owner, uint32_t first, uint32_t count, bool isScene) {
    // The end is exclusive: first 100 and count 10 give out 100 to 109.
    state->allocations.push_back({.next = {owner, first, isScene}, .end = first + count});
}

void Manager::Pop() {
    if (!state->allocations.empty()) state->allocations.pop_back();
}

ViewId AllocationInfo::Allocate() {
    // Peers choose where their ranges start, and an id that can't travel would fail whoever takes the view over.
    constexpr uint32_t kLastNumber = 0xFFFFFF;
    // A range that starts at 0xFFFFFF gives out that one number and throws at the next, even if
    // its end isn't reached.
    if (next.n == end || next.n > kLastNumber) throw std::runtime_error("Ran out of view ids: " + ToString());
    const ViewId id = next;
    ++next.n;
    return id;
}

std::string AllocationInfo::ToString() const {
    return Debug::Format("[AllocationInfo: p{0}, n{1}, m{2}, s{3}]", next.p, next.n, end, next.s);
}

}  // namespace QZ::Replication
