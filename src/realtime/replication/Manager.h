#pragma once

#include "engine/scene/SceneObject.h"
#include "realtime/replication/RPCMode.h"
#include "realtime/replication/RpcHandler.h"
#include "realtime/session/Player.h"

namespace QZ {
class Buffer;
}
namespace QZ::Lumox {
class Game;
}

namespace QZ::Replication {

class View;

/// Spawns objects and makes remote calls for all players of a real-time session; see docs/replication.md.
///
/// Without a session, or in an offline one, a call that includes the caller runs at once, a call for the others is
/// dropped, and spawned views get no id. Errors in handlers are logged and never reach the caller. Main thread only.
class Manager {
public:
    /// The view numbers that each call or spawn reserves, and each level.
    static constexpr uint32_t MaxNetworkViewsPerObject = 10;
    static constexpr uint32_t MaxNetworkViewsPerScene = 2000;

    using InstantiateMethodDelegate = Function<SceneObject*, SceneObject&, const Vec3&, const Quat&>;

    // Registration. Peers can call, spawn and broadcast only what is registered; a later entry replaces an earlier one.

    /// A function or lambda whose parameters have exactly the types of the arguments.
    template <class F>
    static void RegisterRPC(const std::string& name, F function) {
        SetHandler(name, MakeRpcHandler(decltype(ActionFor(function))(std::move(function))));
    }
    /// The method isn't called once its object is gone.
    template <class T, class... Parameters>
    static void RegisterRPC(const std::string& name, T* object, void (T::*method)(Parameters...)) {
        SetHandler(name, MakeRpcHandler(Action<Parameters...>(object, method)));
    }
    /// Under the hash of its name. Null is ignored.
    static void RegisterPrefab(Object* prefab);
    static void RegisterResource(std::string_view path);
    static void RegisterResourceFolder(std::string_view folder);
    /// How templates are spawned; they are cloned while it is empty.
    static InstantiateMethodDelegate& InstantiateMethod();

    // Calls and spawning.

    template <class... Arguments>
    static void RPC(std::string_view name, RPCMode mode, const Arguments&... arguments) {
        SendRPC(name, mode, {RpcArgument(arguments)...});
    }
    static void SendRPC(std::string_view name, RPCMode mode, RpcArguments arguments);
    /// See View::RPC.
    static void ViewRPC(std::string_view name, ViewId id, RPCMode mode, RpcArguments arguments);
    /// Sends a message to every object on every player's client, if it is one of ManagerState::messages.
    static void BroadcastMessage(const std::string& name);
    /// The player whose remote call is being handled.
    static uint32_t CallerId();
    /// True if that player hosts the session now. True without a session.
    static bool IsCallerHost();
    /// True if that player may act for an owner: everybody for themselves and for computer-controlled players, and the
    /// host for all.
    static bool MayCallerActFor(uint32_t ownerId);

    /// Spawns a registered template for all players. Null, with an error line, if it isn't registered.
    static SceneObject* Instantiate(SceneObject* prefab, const Vec3& position, const Quat& rotation);
    /// The same on behalf of another owner. Null, with an error line, if the others would refuse it.
    static SceneObject* InstantiateAs(uint32_t connId, SceneObject* prefab, const Vec3& position, const Quat& rotation);
    /// Destroys an object for all players. Its view must have an id, which it doesn't without a session.
    static void Destroy(SceneObject* object);
    /// Loads a level for all players; every object is sent "OnNetworkLoadedLevel" when the last player has it.
    static void LoadLevel(const std::string& name, bool additive, bool force);

    // Ownership.

    static bool IsMine(ViewId id);
    /// Claims a view for the local player. It gets a new id.
    static void TransferOwnership(ViewId id);
    /// Claims all views that came with a level.
    static void TransferSceneOwnership();
    /// Offline only. Returns the new id, which the caller must store in the view.
    static ViewId TransferOwnershipTo(View& view, uint32_t owner);

    // Queries.

    static bool IsConnected();
    /// These two are true without a session.
    static bool IsHost();
    static bool IsLocalGame();
    static bool IsLoadingLevel();
    static Lumox::Player* LocalPlayer();
    static int32_t LocalPlayerIndex();
    static uint32_t LocalPlayerId();
    /// Without a session, one player with the id 0.
    static std::vector<std::shared_ptr<Lumox::Player>> Players();
    static Lumox::Player* GetPlayer(uint32_t playerId);
    static View* GetView(ViewId id);
    static SceneObject* GetObject(ViewId id);
    static SceneObject* GetObjectFromViewId(ViewId id) { return GetObject(id); }
    /// The id of the object's first view; {0, 0} if there is none.
    static ViewId GetViewId(const SceneObject* object);
    /// The registered template, or null and an error line.
    static Object* GetObjectFromHashId(int32_t hashId);

    // View ids. They come from the range that the running call has pushed, which is the same on every client.

    /// Files the view under a new id in place of its old one. Throws like AllocateViewId.
    static ViewId Register(View& view);
    static void Unregister(const View& view);
    /// Throws std::runtime_error outside of a call, or if the call's range is used up.
    static ViewId AllocateViewId();
    static void Push(uint32_t owner, uint32_t first, uint32_t count, bool isScene);
    static void Pop();

    // The session, for its listener.

    static void SetGame(Lumox::Game& game);
    static void ClearGame();
    /// Destroys or takes over the player's views, as each of them says.
    static void OnPlayerLeft(Lumox::Game& game, const Lumox::Player& player);
    /// Runs the commands of a packet. One that can't be decoded is logged, and dropped with all behind it.
    static void Receive(uint32_t fromId, Buffer packet);
    /// Sends the state of the local player's views when it is due, and the calls that are queued. Runs every frame.
    static void Update();
    static void Flush();
    static void PauseViewUpdates(bool pause);
    /// How often in a second the state of views is sent.
    static int32_t& UpdateRate();

private:
    static void SetHandler(const std::string& name, RpcHandler handler);
};

}  // namespace QZ::Replication
