/*
 * Ties the game's events, object pools and level loading to the replication manager. An event
 * raised on the host goes through the sendToOthers hook into SendEvent and a global RPC, and
 * OnEvent hands it to the event bus of the other clients. Objects inside events travel as view
 * ids, and a view is found by the component that it observes. InitializeReplication sets up the
 * hooks, the RPC and the templates, and runs at the start of the hub.
 */
#include "realtime/Replication.h"

#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "service/Hooks.h"
#include "shell/events/CharacterEvents.h"
#include "shell/events/LevelEvents.h"
#include "shell/util/objects/GameUtils.h"

namespace game {

DESCRIBE_MEMBERS(ReplicationView)

namespace {

using QZ::Replication::AnySerializable;

constexpr auto kEventRPC = "OnReplicatedEventRPC";

const QZ::Lumox::HubStart start("Replication", [](const QZ::Lumox::Config&) { InitializeReplication(); });

// Ties each class to the type code that stands before its value in a packet, so both ends must
// agree on the codes.
const RegisterSerializable<RPCList<ViewId>> viewIds(TypeCode::ViewIdList);
const RegisterSerializable<OnDeathEvent> death(TypeCode::OnDeathEvent);
const RegisterSerializable<LevelStartEvent> levelStart(TypeCode::LevelStartEvent);
const RegisterSerializable<LevelEndEvent> levelEnd(TypeCode::LevelEndEvent);
const RegisterSerializable<CollisionTriggerEvent> collision(TypeCode::CollisionTriggerEvent);
const RegisterSerializable<OnGoldGainedEvent> gold(TypeCode::OnGoldGainedEvent);
const RegisterSerializable<OnSpawnEvent> spawn(TypeCode::OnSpawnEvent);
const RegisterSerializable<SpawnerFinishedSpawningEvent> spawned(TypeCode::SpawnerFinishedSpawningEvent);
const RegisterSerializable<SpawnerEnemiesAggroEvent> aggro(TypeCode::SpawnerEnemiesAggroEvent);
const RegisterSerializable<OnXPGainedEvent> experience(TypeCode::OnXPGainedEvent);

/// The bus hands over events by their base class, so they can't be copied into an argument. They are only written.
class OutgoingEvent : public AnySerializable {
public:
    explicit OutgoingEvent(ReplicatedEvent& event) : event(event) {}

    // For a reference to a polymorphic class, typeid gives the class of the object itself, so an
    // OnDeathEvent goes out under its own code and not as a ReplicatedEvent.
    const std::type_info& GetArgumentType() const override { return typeid(event); }
    void SerializeArgument(QZ::BitStream& stream) override { event.Serialize(stream); }
    Value ToArgumentValue() const override { return {}; }

private:
    ReplicatedEvent& event;
};

void SendEvent(ReplicatedEvent& event) {
    // The argument refers to the caller's event and must not be used after it is gone.
    const std::shared_ptr<AnySerializable> argument = std::make_shared<OutgoingEvent>(event);
    Replication::RPC(kEventRPC, RPCMode::Others, argument);
}

void OnEvent(const ReplicatedEvent& event) {
    // Events give experience and gold, so a guest could otherwise hand them out.
    if (!Replication::IsCallerHost()) throw std::invalid_argument("only the host raises events for all players");
    EventManager::OnReplicatedEventRPC(event);
}

void SerializeViewId(QZ::BitStream& stream, Ref<SceneObject>& object) {
    ViewId id = Replication::GetViewId(object.Get());
    // One call serves both directions: a write leaves the object alone, and a read looks it up by
    // the id that came in.
    stream.Serialize(id);
    if (stream.isReading()) object = Replication::GetObject(id);
}

}  // namespace

ReplicationView* ReplicationView::Observing(const Component& component) {
    // An object can carry several views, so the observed component decides, not the first view
    // found.
    for (auto* view : component.GetSceneObject().GetAll<ReplicationView>()) {
        if (view->observed == &component) return view;
    }
    return nullptr;
}

ReplicationView& ReplicationView::Observe(Component& component) {
    if (auto* present = Observing(component)) return *present;
    auto& view = component.GetSceneObject().Add<ReplicationView>();
    view.observed = &component;
    return view;
}

void ReplicationView::Renew(Component& component) {
    if (auto* present = Observing(component)) {
        // Detached first, or Observe could find the old view and return it if its destruction is
        // still pending.
        present->observed = nullptr;
        Destroy(present);
    }
    Observe(component);
}

void LoadLevelReplicated(const std::string& levelName) {
    Replication::LoadLevel(levelName, false, false);
}

void InitializeReplication() {
    GetReplicationHooks() = {.isGuest = [] { return !Replication::IsHost(); },
                             .isLocalGame = &Replication::IsLocalGame,
                             .sendToOthers = SendEvent,
                             .serializeViewId = SerializeViewId};
    Replication::RegisterRPC(kEventRPC, OnEvent);
    Replication::InstantiateMethod() = GameUtils::InstantiateThroughObjectManager;
    constexpr std::pair<const char*, const char*> kTemplates[] = {{"Player", "PlayerController"},
                                                                  {"EnemyCharacter", "EnemyController"},
                                                                  {"OtherPlayer", "PlayerController"},
                                                                  {"Box", "BoxController"}};
    for (const auto& [path, controller] : kTemplates) {
        // The test program of a lower folder may lack a template, or the class that it needs.
        if (Class::Find(controller) && LoadAsset<SceneObject>(path)) Replication::RegisterResource(path);
    }
}

}  // namespace game
