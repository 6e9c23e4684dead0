#pragma once

#include "dungeon/items/DyeModel.h"
#include "dungeon/overworld/OverworldPlayerInfo.h"
#include "dungeon/social/OverworldManager.h"

#include <map>

namespace game {

class Equipment;

/// Shows the other players of the overworld, and tells them what the own character looks like and where it walks. Of
/// those whom the server names, it keeps some, and shows the figures of fewer; friends come first.
class OverworldInfoHandler : public Tracked {
public:
    using Id = QZ::Lumox::Id;

    static constexpr size_t MaxPlayerCount = 20;
    static constexpr size_t MaxVisiblePlayerCount = 15;

    /// Made at its first use, and thrown away with the session.
    static OverworldInfoHandler& Instance();
    static void Initialize() { Instance(); }
    OverworldInfoHandler();

    /// The current character enters the overworld. While the server can't be reached, it waits outside.
    void OnEnter();
    void OnExit();

    const std::map<Id, OverworldPlayerInfo>& GetOverworldPlayerList() const { return _idToOverworldPlayer; }
    /// Null for somebody unknown.
    const OverworldPlayerInfo* GetOverworldPlayerInfo(Id id) const;
    const OverworldPlayerInfo* GetOverworldPlayerInfo(const SceneObject* proxy) const;
    /// The null id for somebody unknown.
    Id GetIDOfProxyPlayer(const PlayerProxyController* proxy) const;

private:
    void Connect();
    void Disconnect(bool updateServerPosition);
    void OnPushConnected();
    void OnPushDisconnected();
    void ListenToService(bool listen);

    // The own character
    void DescribeCharacter();
    void ListenToCharacter(bool listen);
    Task SendData();
    void OnPullPlayerAttributes(const std::vector<Id>& ids);
    void OnEquipmentChange(Equipment* equipment, eEquipmentSlot slot);
    void OnHairChange(Equipment* hair, eEquipmentSlot slot);
    void OnDyeChange(DyeModel* dye, DyeModel::eType type);
    void OnMovementTargetChanged(const std::optional<Vec3>& destination);
    void OnAttackTargetChanged(SceneObject* target);

    // The others
    Task UpdatePlayers();
    void RequestPlayers();
    void OnRandomPeersUpdate(const std::vector<Id>& ids);
    void OnPlayerEntered(Id id);
    void OnPlayerAttributesUpdate(Id id, const Value& attributes);
    void OnPlayerLeft(Id id);
    bool MayAdd(Id id) const;
    void ShowPlayers();
    void HideAllPlayers();

    Ref<QZ::Lumox::OverworldManager> _overworldManager;
    std::map<Id, OverworldPlayerInfo> _idToOverworldPlayer;

    /// All that others may know of the own character, and what they haven't been told yet.
    Table _completeInfo;
    Table _currentInfo;
    /// The local player's object at the last connection.
    Ref<SceneObject> _playerGO;
    bool _inOverworld = false;
    bool _connected = false;
    TaskHandle sending;
    TaskHandle searching;
};

}  // namespace game
