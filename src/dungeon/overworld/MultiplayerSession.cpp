/*
 * Keeps the dungeon choice, the level's contents and the ready states in step between the players
 * of a session. An Update function raises the matching event locally and then sends an RPC to the
 * others, whose handler raises the same event on their side. The handlers for contents and ready
 * states first check who is calling. Ready states are recorded only once InitPlayerReadyStates has
 * run, and the queries treat a session with one player like no session.
 */
#include "dungeon/overworld/MultiplayerSession.h"

#include "characters/control/PlayerManager.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/items/EquipmentModel.h"
#include "dungeon/records/CharacterManager.h"
#include "dungeon/records/DungeonGroupModel.h"
#include "dungeon/services/SocketData.h"
#include "engine/base/Global.h"
#include "realtime/GameListenerCorvane.h"
#include "realtime/Replication.h"
#include "realtime/session/GameManager.h"
#include "service/Hooks.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"
#include "shell/settings/UserData.h"
#include "shell/util/development/DebugSystem.h"

#include <algorithm>
#include <map>
#include <optional>

namespace game::MultiplayerSession {

using namespace QZ::Lumox;

namespace {

constexpr std::string_view kSetSocketData = "cvn.SetSocketDataRPC";
constexpr std::string_view kSetDungeon = "cvn.SetDungeonRPC";
constexpr std::string_view kSetPlayerReadyState = "cvn.SetPlayerReadyState";
/// Sent instead of both ids if no dungeon is chosen.
constexpr int32_t kNoDungeon = -1;

struct Events {
    QZ::Action<DungeonModel*> dungeonChanged;
    SocketDataAction socketDataChanged;
    QZ::Action<> readyStateUpdated;
};
Global<Events> events;
/// Empty until InitPlayerReadyStates.
Global<std::optional<std::map<Id, eReadyState>>> readyStates(Lifetime::Account);

/// Null unless there are other players.
const Game* FindSharedGame() {
    const auto* manager = Hub::Exists() ? Hub::Instance().GetManager<GameManager>() : nullptr;
    const Game* session = manager ? manager->Game() : nullptr;
    // A session with one player counts as none, so the callers' paths for null cover both playing
    // alone and waiting for the first guest.
    return session && session->Players().size() > 1 ? session : nullptr;
}

template <class... Arguments>
void TellOthers(std::string_view name, const Arguments&... arguments) {
    if (InMultiplayerGame()) Replication::RPC(name, RPCMode::Others, arguments...);
}

void SetSocketDataRPC(const std::string& levelToLoad, int32_t dungeonLevel, const SocketDataSet& socketData) {
    if (!Replication::IsCallerHost()) throw std::invalid_argument("only the host chooses the level's contents");
    // Guests use this data to fill the level that the host loads for everybody. The host has its own data from the
    // server.
    if (!Replication::IsHost()) LumoxSocketData() = std::make_shared<SocketDataSet>(socketData);
    // Raised after the data is stored, so a guest's listener that reads LumoxSocketData finds the
    // new contents.
    SocketDataChanged()(levelToLoad, dungeonLevel, socketData);
}

void SetDungeonRPC(int32_t groupId, int32_t dungeonId) {
    // One missing id is enough to mean no dungeon: -1 and -1 give null, as would 4 and -1, while 4
    // and 12 are looked up in the catalog.
    const bool isChosen = groupId != kNoDungeon && dungeonId != kNoDungeon;
    DungeonChanged()(isChosen ? DungeonGroupCatalog::GetDungeonModel(groupId, dungeonId) : nullptr);
}

void KeepReadyState(Id id, eReadyState state) {
    // Before InitPlayerReadyStates there is no map, so the state is dropped and no event is
    // raised.
    if (!*readyStates) return;
    DebugSystem::Log("Setting player ready state to " + ToText(state) + " for player " + id.ToString());
    (*readyStates)->insert_or_assign(id, state);
    PlayerReadyStateUpdatedEvent()();
}

void SetPlayerReadyStateRPC(int64_t playerId, int32_t readyState) {
    // The id in the message is only a claim. It is compared with the user id that the session
    // holds for the caller, and an unknown caller counts as a mismatch.
    const Player* caller = Replication::GetPlayer(Replication::CallerId());
    const bool isOwnWord = caller && caller->UserId == Id(playerId);
    // Without a session, nobody else can call.
    if (!isOwnWord && !Replication::IsLocalGame()) {
        const std::string speaker = "Player " + ToText(Replication::CallerId());
        throw std::invalid_argument(speaker + " can't speak for " + Id(playerId).ToString());
    }
    KeepReadyState(Id(playerId), static_cast<eReadyState>(readyState));
}

const HubStart start("MultiplayerSession", [](const Config&) {
    InitRPCs();
    // A fresh map for each joined game keeps the last session's ready states from counting in the
    // new one.
    GameListenerCorvane::Instance().JoinedGameEvent.Add([](const Game&) { InitPlayerReadyStates(); });
});

}  // namespace

QZ::Action<DungeonModel*>& DungeonChanged() {
    return events->dungeonChanged;
}

SocketDataAction& SocketDataChanged() {
    return events->socketDataChanged;
}

QZ::Action<>& PlayerReadyStateUpdatedEvent() {
    return events->readyStateUpdated;
}

// The session's players

bool InMultiplayerGame() {
    return FindSharedGame() != nullptr;
}

int32_t NumberOfPlayersInGame() {
    const Game* session = FindSharedGame();
    return session ? static_cast<int32_t>(session->Players().size()) : 1;
}

// Alone, the result is 1 whatever state was recorded, which matches NumberOfPlayersInGame and so
// makes AllPlayersReady true. With three players of whom two are Ready, 2 >= 3 is false. A player
// without a record is NotConnected and isn't counted.
int32_t NumberOfReadyPlayersInGame() {
    const Game* session = FindSharedGame();
    if (!session) return 1;
    return static_cast<int32_t>(std::ranges::count_if(session->Players(), [](const auto& player) {
        return GetPlayerReadyState(player->UserId) == eReadyState::Ready;
    }));
}

bool AllPlayersReady() {
    return NumberOfReadyPlayersInGame() >= NumberOfPlayersInGame();
}

eReadyState GetPlayerReadyState(Id playerId) {
    if (!*readyStates) return eReadyState::NotConnected;
    const auto found = (*readyStates)->find(playerId);
    return found == (*readyStates)->end() ? eReadyState::NotConnected : found->second;
}

eReadyState GetPlayerReadyState() {
    return GetPlayerReadyState(LoginManager::Instance().LocalUserId());
}

// Changes

void InitRPCs() {
    Replication::RegisterRPC(std::string(kSetSocketData), SetSocketDataRPC);
    Replication::RegisterRPC(std::string(kSetDungeon), SetDungeonRPC);
    Replication::RegisterRPC(std::string(kSetPlayerReadyState), SetPlayerReadyStateRPC);
}

void InitPlayerReadyStates() {
    readyStates->emplace();
}

void UpdateSocketData(const std::string& levelToLoad, int32_t dungeonLevel, const SocketDataSet& socketData) {
    // The RPC goes to the others only, so the local listeners have to be called here. The
    // receivers accept the RPC only from the host.
    SocketDataChanged()(levelToLoad, dungeonLevel, socketData);
    TellOthers(kSetSocketData, levelToLoad, dungeonLevel, socketData);
}

void UpdateDungeon(DungeonModel* dungeon) {
    DungeonChanged()(dungeon);
    // A group implies a dungeon, so the test of group below also guards dungeon->GetId(). Without
    // a group both ids are sent as -1, which SetDungeonRPC turns back into null.
    const DungeonGroupModel* group = dungeon ? dungeon->group.Get() : nullptr;
    TellOthers(kSetDungeon, group ? group->GetId() : kNoDungeon, group ? dungeon->GetId() : kNoDungeon);
}

void UpdatePlayerReadyState(eReadyState readyState) {
    const Id localId = LoginManager::Instance().LocalUserId();
    KeepReadyState(localId, readyState);
    TellOthers(kSetPlayerReadyState, localId.Value(), readyState);
}

// Goes through the full update, so with a map in place the local event is raised again too. If
// nothing is recorded yet, NotConnected is what gets sent.
void SyncReadyState() {
    UpdatePlayerReadyState(GetPlayerReadyState());
}

// The local player's published attributes

void GatherPlayerAttributes(Table& attributes) {
    attributes.Set("PlayerName", UserData::Instance().PlayerName);
    const CharacterRecord* character = CharacterManager::Instance().CurrentCharacter();
    if (!character) return;
    attributes.Set("Class", character->GetCharacterClass());
    attributes.Set("Gender", character->GetGender());
    attributes.Set("Level", character->GetLevel());
    attributes.Set("CharacterId", character->Id);

    const SceneObject* player = PlayerManager::LocalPlayerGameObject();
    const auto* inventory = player ? player->Get<InventoryComponent>() : nullptr;
    if (!inventory) return;
    // Null and id 0 are treated alike: the key is left out.
    const auto addDye = [&](std::string_view key, const DyeModel* dye) {
        if (dye && dye->GetId() != 0) attributes.Set(key, dye->GetId());
    };
    addDye("skinDyeID", inventory->GetSkinDye());
    addDye("hairDyeID", inventory->GetHairDye());
    addDye("armorDyeID", inventory->GetArmorDye());
    const auto addModel = [&](std::string_view key, const Equipment* piece) {
        const EquipmentModel* model = piece ? piece->Model() : nullptr;
        if (model && model->GetId() != 0) attributes.Set(key, double(model->GetId()));
    };
    addModel("hairID", inventory->GetHair());
    for (const auto& [name, value] : NamesOf(eEquipmentSlot()).Members()) {
        const auto slot = static_cast<eEquipmentSlot>(value);
        const Equipment* piece = inventory->GetEquipmentInSlot(slot);
        // Head gear sends just its model id, while the other slots send the whole item as a table.
        // The key is the enumerator's name, so renaming a slot changes the published attributes.
        if (slot == eEquipmentSlot::Head) addModel(name, piece);
        else if (piece && piece->Item) attributes.Set(name, piece->Item->ToHashtable());
    }
}

}  // namespace game::MultiplayerSession
