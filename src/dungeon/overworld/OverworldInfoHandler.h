#pragma once

#include "dungeon/items/DyeModel.h"
#include "dungeon/overworld/OverworldPlayerInfo.h"
#include "dungeon/social/OverworldManager.h"

#include <map>

namespace game {

class Equipment;

/// Shows the other players in the overworld, and sends them the own character's looks and movement. It stores a limited
/// number of the players that the server reports, and shows the figures of fewer; friends are preferred.
class OverworldInfoHandler : public Tracked {
public:
    using Id = QZ::Lumox::Id;

    static constexpr size_t MaxPlayerCount = 20;
    static constexpr size_t MaxVisiblePlayerCount = 15;

    /// Created by the first call, and destroyed with the session.
    static OverworldInfoHandler& Instance();
    static void Initialize() { Instance(); }
    OverworldInfoHandler();

    /// Called when the current character enters the overworld. While the server can't be reached, entering is delayed.
    void OnEnter();
    void OnExit();

    const std::map<Id, OverworldPlayerInfo>& GetOverworldPlayerList() const { return _idToOverworldPlayer; }
    /// Null for an unknown player.
    const OverworldPlayerInfo* GetOverworldPlayerInfo(Id id) const;
    const OverworldPlayerInfo* GetOverworldPlayerInfo(const SceneObject* proxy) const;
    /// The null id for an unknown player.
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

    /// The published attributes of the own character, and those that weren't sent yet.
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
