/*
 * Shows other players in the overworld and tells them about the local character. Connect needs
 * both the overworld and the push connection, which may come in either order. While connected, the
 * character's changes collect in _currentInfo, and SendData posts them and merges them into
 * _completeInfo, the full description for those who ask. In the other direction, a search or an
 * entering player leads to a request for attributes, the answer adds an entry to
 * _idToOverworldPlayer, and ShowPlayers creates proxies for a limited number of entries.
 */
#include "dungeon/overworld/OverworldInfoHandler.h"

#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/PlayerManager.h"
#include "characters/interaction/InteractableComponent.h"
#include "core/json/Dot.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/items/EquipmentModel.h"
#include "dungeon/records/CharacterManager.h"
#include "dungeon/social/FriendsListHandler.h"
#include "engine/base/Global.h"
#include "platform/push/PushManager.h"
#include "service/login/LoginManager.h"

#include <algorithm>

namespace game {

using namespace OverworldAttributes;
using QZ::Lumox::LoginManager;
using QZ::Lumox::OverworldManager;
using QZ::Lumox::PushManager;

namespace {

/// Seconds between two messages with changes, and between two searches for players.
constexpr float kSendInterval = 0.5f;
constexpr float kSearchInterval = 30;
/// New players are only searched while there are fewer than this.
constexpr size_t kEnoughPlayers = 15;
/// The maximum number of friends that replace strangers.
constexpr size_t kMaxFriends = 15;

// 0 stands for no item or no model. The full description leaves such a key out at first, but a
// change sends the 0 so that a removed piece replaces the id sent before.
int32_t IdOf(const Equipment* equipment) {
    return equipment && equipment->Model() ? equipment->Model()->GetId() : 0;
}

std::string_view KeyOf(DyeModel::eType type) {
    switch (type) {
        case DyeModel::eType::Skin: return KeySkinDyeID;
        case DyeModel::eType::Hair: return KeyHairDyeID;
        default: return KeyArmorDyeID;
    }
}

}  // namespace

OverworldInfoHandler& OverworldInfoHandler::Instance() {
    static Global<OverworldInfoHandler> instance(Lifetime::Account);
    return *instance;
}

OverworldInfoHandler::OverworldInfoHandler() : _overworldManager(&OverworldManager::Instance()) {
    PushManager::Instance().OnConnected.Add(this, &OverworldInfoHandler::OnPushConnected);
    PushManager::Instance().OnDisconnected.Add(this, &OverworldInfoHandler::OnPushDisconnected);
}

const OverworldPlayerInfo* OverworldInfoHandler::GetOverworldPlayerInfo(Id id) const {
    const auto found = _idToOverworldPlayer.find(id);
    return found == _idToOverworldPlayer.end() ? nullptr : &found->second;
}

const OverworldPlayerInfo* OverworldInfoHandler::GetOverworldPlayerInfo(const SceneObject* proxy) const {
    for (const auto& [id, player] : _idToOverworldPlayer) {
        // A player who isn't shown has a null proxy object, so without the test of proxy a null
        // argument would match the first hidden player.
        if (proxy && player.ProxyObject() == proxy) return &player;
    }
    return nullptr;
}

OverworldInfoHandler::Id OverworldInfoHandler::GetIDOfProxyPlayer(const PlayerProxyController* proxy) const {
    for (const auto& [id, player] : _idToOverworldPlayer) {
        if (proxy && player.ProxyController() == proxy) return id;
    }
    return Id::Null;
}

// Entering and leaving

void OverworldInfoHandler::OnEnter() {
    if (std::exchange(_inOverworld, true)) return;
    // Returns without connecting if the push service isn't ready. _inOverworld is already set, so
    // OnPushConnected then tries again.
    Connect();
}

void OverworldInfoHandler::OnExit() {
    if (!std::exchange(_inOverworld, false)) return;
    Disconnect(true);
}

void OverworldInfoHandler::OnPushConnected() {
    if (_inOverworld && !_connected) Connect();
}

void OverworldInfoHandler::OnPushDisconnected() {
    if (_inOverworld && _connected) Disconnect(false);
    // Also needed if Disconnect was skipped. The proxies have to go before clear removes the
    // entries through which they are reached.
    HideAllPlayers();
    _idToOverworldPlayer.clear();
}

void OverworldInfoHandler::Connect() {
    const CharacterRecord* character = CharacterManager::Instance().CurrentCharacter();
    if (!character || PushManager::Instance().State != QZ::Lumox::SubSystemState::Connected) return;
    _playerGO = PlayerManager::LocalPlayerGameObject();
    // DescribeCharacter empties _currentInfo, so it comes before the listeners that fill it. The
    // service's listeners are in place before Enter, so that no event it causes is missed.
    DescribeCharacter();
    ListenToCharacter(true);
    ListenToService(true);
    _overworldManager->Enter(character->Id);
    _connected = true;
    sending = engine::StartTask(SendData(), this);
    searching = engine::StartTask(UpdatePlayers(), this);
}

void OverworldInfoHandler::Disconnect(bool updateServerPosition) {
    ListenToService(false);
    // Relies on _playerGO still being the object from Connect, as the listeners are removed from
    // its components.
    ListenToCharacter(false);
    sending.Stop();
    searching.Stop();
    HideAllPlayers();
    // Stays empty after a lost connection, so a position is passed to Leave only on a regular
    // exit.
    Value position;
    if (_playerGO && updateServerPosition) {
        Table save;
        SetPoint(save, KeySave, _playerGO->GetPosition());
        position = save;
    }
    _overworldManager->Leave(position);
    _connected = false;
}

// Adding and removing share one list of events, so a handler added here is also removed on
// Disconnect.
void OverworldInfoHandler::ListenToService(bool listen) {
    const auto hear = [&](auto& event, auto method) {
        if (listen) event.Add(this, method);
        else event.Remove(this, method);
    };
    hear(_overworldManager->OnRandomPeersUpdate, &OverworldInfoHandler::OnRandomPeersUpdate);
    hear(_overworldManager->OnPlayerAttributesUpdate, &OverworldInfoHandler::OnPlayerAttributesUpdate);
    hear(_overworldManager->OnPullPlayerAttributes, &OverworldInfoHandler::OnPullPlayerAttributes);
    hear(_overworldManager->OnPlayerEntered, &OverworldInfoHandler::OnPlayerEntered);
    hear(_overworldManager->OnPlayerLeft, &OverworldInfoHandler::OnPlayerLeft);
}

void OverworldInfoHandler::ListenToCharacter(bool listen) {
    if (!_playerGO) return;
    const auto hear = [&](auto& event, auto method) {
        if (listen) event.Add(this, method);
        else event.Remove(this, method);
    };
    if (auto* inventory = _playerGO->Get<InventoryComponent>()) {
        hear(inventory->onEquipmentChange, &OverworldInfoHandler::OnEquipmentChange);
        hear(inventory->onHairChange, &OverworldInfoHandler::OnHairChange);
        hear(inventory->onDyeChange, &OverworldInfoHandler::OnDyeChange);
    }
    if (auto* targeting = _playerGO->Get<CharacterTargetingComponent>()) {
        hear(targeting->OnMovementTargetChanged, &OverworldInfoHandler::OnMovementTargetChanged);
        hear(targeting->OnAttackTargetChanged, &OverworldInfoHandler::OnAttackTargetChanged);
    }
}

// The own character

void OverworldInfoHandler::DescribeCharacter() {
    // Connect has checked that there is a character, which this dereference depends on.
    const CharacterRecord& character = *CharacterManager::Instance().CurrentCharacter();
    const auto& user = LoginManager::Instance().LocalUser();
    // Clear the previous character's changes.
    _currentInfo = Table();
    // KeyInitialData marks the full description. The change handlers don't set it, and receivers
    // add an unknown player only from a message that has it.
    _completeInfo = Table{{std::string(KeyInitialData), true},
                          {std::string(KeyName), character.GeneralRecord.name},
                          {std::string(KeyPlayerName), user ? user->Name : ""},
                          {std::string(KeyClass), character.GetCharacterClass()},
                          {std::string(KeyGender), character.GetGender()}};
    if (!_playerGO) return;
    SetPoint(_completeInfo, KeyPosition, _playerGO->GetPosition());

    const auto* inventory = _playerGO->Get<InventoryComponent>();
    if (!inventory) return;
    const auto add = [&](std::string_view key, int32_t id) {
        if (id != 0) _completeInfo.Set(key, double(id));
    };
    if (const auto* dye = inventory->GetSkinDye()) add(KeySkinDyeID, dye->GetId());
    if (const auto* dye = inventory->GetHairDye()) add(KeyHairDyeID, dye->GetId());
    if (const auto* dye = inventory->GetArmorDye()) add(KeyArmorDyeID, dye->GetId());
    add(KeyHairID, IdOf(inventory->GetHair()));
    // The index into KeysOfEquipment is the slot's enum value, so the two must keep the same
    // order.
    for (size_t slot = 0; slot < KeysOfEquipment.size(); ++slot)
        add(KeysOfEquipment[slot], IdOf(inventory->GetEquipmentInSlot(static_cast<eEquipmentSlot>(slot))));
}

Task OverworldInfoHandler::SendData() {
    // The continue below still runs the co_await in the loop's header, so an idle pass waits too.
    // Changes to the same key overwrite each other until the next pass: three new destinations
    // within one interval lead to one message with the last.
    for (;; co_await Seconds(kSendInterval)) {
        if (_currentInfo.Empty()) continue;
        // Merged before std::exchange empties _currentInfo, as OnPullPlayerAttributes answers from
        // _completeInfo.
        for (const auto& [name, value] : _currentInfo) _completeInfo.Set(name, value);
        _overworldManager->UpdatePlayerAttributes(std::exchange(_currentInfo, Table()));
    }
}

void OverworldInfoHandler::OnPullPlayerAttributes(const std::vector<Id>& ids) {
    // Changes send the destination and not KeyPosition, so the stored position dates from Connect
    // or the last request and is refreshed here.
    if (const SceneObject* player = PlayerManager::LocalPlayerGameObject())
        SetPoint(_completeInfo, KeyPosition, player->GetPosition());
    _overworldManager->UpdatePlayerAttributesVip(_completeInfo, ids);
}

void OverworldInfoHandler::OnEquipmentChange(Equipment* equipment, eEquipmentSlot slot) {
    const auto index = static_cast<size_t>(slot);
    if (index < KeysOfEquipment.size()) _currentInfo.Set(KeysOfEquipment[index], double(IdOf(equipment)));
}

void OverworldInfoHandler::OnHairChange(Equipment* hair, eEquipmentSlot) {
    _currentInfo.Set(KeyHairID, double(IdOf(hair)));
}

void OverworldInfoHandler::OnDyeChange(DyeModel* dye, DyeModel::eType type) {
    _currentInfo.Set(KeyOf(type), double(dye ? dye->GetId() : 0));
}

void OverworldInfoHandler::OnMovementTargetChanged(const std::optional<Vec3>& destination) {
    if (!destination) return;
    SetPoint(_currentInfo, KeyDestination, *destination);
    if (_playerGO) SetPoint(_currentInfo, KeySave, _playerGO->GetPosition());
}

void OverworldInfoHandler::OnAttackTargetChanged(SceneObject* target) {
    if (!target || !_playerGO) return;
    const auto* interactable = target->Get<InteractableComponent>();
    // An attack target is sent under the same key as a movement target, so the later of the two in
    // one interval wins.
    SetPoint(_currentInfo, KeyDestination,
             interactable ? interactable->GetClosestInteractionPoint(_playerGO->GetPosition()) : target->GetPosition());
}

// The others

Task OverworldInfoHandler::UpdatePlayers() {
    for (;; co_await Seconds(kSearchInterval)) {
        if (_idToOverworldPlayer.size() < kEnoughPlayers) RequestPlayers();
        // Runs on each pass, even with enough players, and so tries again for entries that still
        // have no proxy.
        ShowPlayers();
    }
}

void OverworldInfoHandler::RequestPlayers() {
    const SceneObject* player = PlayerManager::LocalPlayerGameObject();
    if (!player) return;
    std::vector<Id> known;
    for (const auto& [id, info] : _idToOverworldPlayer) known.push_back(id);
    // The subtraction is unsigned and would wrap with more known players than MaxPlayerCount.
    // UpdatePlayers calls this with fewer than 15.
    _overworldManager->GetRandomPeers(player->GetPosition(), known,
                                      static_cast<int32_t>(MaxPlayerCount - known.size()));
}

void OverworldInfoHandler::OnRandomPeersUpdate(const std::vector<Id>& ids) {
    for (const Id id : ids) {
        if (!GetOverworldPlayerInfo(id)) _overworldManager->RequestPlayerAttributes(id);
    }
}

void OverworldInfoHandler::OnPlayerEntered(Id id) {
    if (GetOverworldPlayerInfo(id)) ShowPlayers();
    else if (MayAdd(id)) _overworldManager->RequestPlayerAttributes(id);
}

/// If the list is full, a friend can still replace a stranger.
bool OverworldInfoHandler::MayAdd(Id id) const {
    if (_idToOverworldPlayer.size() < MaxPlayerCount) return true;
    const auto friends =
        std::ranges::count_if(_idToOverworldPlayer, [](const auto& entry) { return entry.second.IsFriend(); });
    // With 14 friends in a full list another friend may still enter, with 15 nobody may.
    return static_cast<size_t>(friends) < kMaxFriends && FriendsListHandler::Instance().IsFriend(id);
}

void OverworldInfoHandler::OnPlayerAttributesUpdate(Id id, const Value& attributes) {
    const Table* table = attributes.As<Table>();
    if (!table) return;
    const auto known = _idToOverworldPlayer.find(id);
    if (known != _idToOverworldPlayer.end()) return known->second.Update(*table);

    // A message with mere changes can't start an entry, as it lacks the name and class. MayAdd is
    // asked again because the list can have filled up between the request and this answer.
    if (!QZ::Dot::Bool(KeyInitialData, *table, false) || !MayAdd(id)) return;
    if (_idToOverworldPlayer.size() >= MaxPlayerCount) {
        // MayAdd has just found fewer than 15 friends in a full list, so there is a stranger to
        // find as long as MaxPlayerCount is at least 15.
        const auto stranger =
            std::ranges::find_if(_idToOverworldPlayer, [](const auto& entry) { return !entry.second.IsFriend(); });
        stranger->second.DestroyProxyObject();
        _idToOverworldPlayer.erase(stranger);
    }
    _idToOverworldPlayer.try_emplace(id, id, *table, FriendsListHandler::Instance().IsFriend(id));
    ShowPlayers();
}

void OverworldInfoHandler::OnPlayerLeft(Id id) {
    const auto known = _idToOverworldPlayer.find(id);
    if (known == _idToOverworldPlayer.end()) return;
    known->second.DestroyProxyObject();
    _idToOverworldPlayer.erase(known);
    // The one who left may have freed a visible place for a hidden player.
    ShowPlayers();
}

void OverworldInfoHandler::ShowPlayers() {
    size_t visible =
        std::ranges::count_if(_idToOverworldPlayer, [](const auto& entry) { return entry.second.ProxyObject(); });
    for (auto& [id, player] : _idToOverworldPlayer) {
        if (visible >= MaxVisiblePlayerCount) return;
        if (player.ProxyObject()) continue;
        player.CreateProxyObject();
        // Only a proxy that exists after the call uses up a visible place.
        if (player.ProxyObject()) ++visible;
    }
}

// The entries stay, so ShowPlayers can create the proxies again after the next Connect.
void OverworldInfoHandler::HideAllPlayers() {
    for (auto& [id, player] : _idToOverworldPlayer) player.DestroyProxyObject();
}

}  // namespace game
