#pragma once

#include "engine/base/Global.h"
#include "realtime/replication/Manager.h"
#include "realtime/replication/Outbox.h"
#include "realtime/replication/View.h"
#include "realtime/session/Game.h"

#include <map>
#include <set>

/// State that the source files of Manager share. Don't include this elsewhere.
namespace QZ::Replication {

/// The names of the built-in calls.
inline constexpr auto LoadLevelRPC = "0";
inline constexpr auto LoadLevelCompleteRPC = "1";
inline constexpr auto InstantiateRPC = "2";
inline constexpr auto TransferSceneOwnershipRPC = "4";
inline constexpr auto TransferOwnershipRPC = "5";
inline constexpr auto DestroyRPC = "6";
inline constexpr auto BroadcastRPC = "7";

inline constexpr auto kLevelLoadedMessage = "OnNetworkLoadedLevel";

/// A range of view ids that is being given out.
struct AllocationInfo {
    ViewId Allocate();
    std::string ToString() const;

    ViewId next;
    uint32_t end = 0;
};

/// Pushes a range of view ids for as long as it lives.
class AllocationScope {
public:
    AllocationScope(uint32_t owner, uint32_t first, uint32_t count = Manager::MaxNetworkViewsPerObject,
                    bool isScene = false) {
        Manager::Push(owner, first, count, isScene);
    }
    ~AllocationScope() { Manager::Pop(); }
    AllocationScope(const AllocationScope&) = delete;
};

struct ManagerState {
    /// Returns the first of `count` view numbers that no other call of this player will get.
    uint32_t Reserve(uint32_t count) { return std::exchange(localN, localN + count); }
    bool IsHost(uint32_t playerId) const;
    /// See Manager::MayCallerActFor.
    bool MayActFor(uint32_t playerId, uint32_t ownerId) const;

    std::map<std::string, RpcHandler> handlers = MakeBuiltInHandlers();
    /// What players may broadcast.
    const std::set<std::string> messages = {kLevelLoadedMessage};
    std::map<int32_t, Ref<Object>> prefabs;
    Manager::InstantiateMethodDelegate instantiate;

    /// Ordered, so that all players go through them alike.
    std::map<ViewId, Ref<View>> views;
    std::vector<AllocationInfo> allocations;

    Ref<Lumox::Game> game;
    uint32_t localP = 0;
    uint32_t localN = 0;
    std::set<uint32_t> myIds;
    uint32_t callerId = 0;

    Outbox outbox;
    Buffer viewState{0x4000};
    bool needsFlush = false;
    bool pauseViewUpdates = false;
    int32_t updateRate = 15;
    double lastUpdate = 0;

    bool isLoadingLevel = false;
    /// One entry for each level that a player has reported.
    std::multiset<uint32_t> doneLoading;

private:
    static std::map<std::string, RpcHandler> MakeBuiltInHandlers();
};

extern Global<ManagerState> state;

/// Spawns on this client only, with the view ids from nextId on.
SceneObject* Spawn(uint32_t ownerId, uint32_t nextId, SceneObject* prefab, const Vec3& position, const Quat& rotation);
/// Gives each view an id, and tells its object with "OnViewIdAllocated".
void AllocateIds(const std::vector<View*>& views);

/// Runs a call on this client only.
void RunCall(uint32_t callerId, const Command& call);

}  // namespace QZ::Replication
