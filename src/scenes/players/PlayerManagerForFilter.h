#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/base/Tracked.h"

#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace game {

class SceneLogic;

/// Another player that the server has reported.
struct PlayerDelegate {
    int64_t id = 0;
    Vec3 pos{0};
    std::string templateid;
    int64_t aid = 0;
    /// The scene's type and instance: "mainlands12".
    std::string sceneid;
    bool created = false;
    bool preloaded = false;
};

/// Shows a few of the other players in the scene, as many as the device can draw. The others wait, in the order of
/// their arrival, until one leaves. At most one model is preloaded or created in a frame.
class PlayerManagerForFilter : public Tracked {
public:
    static constexpr int32_t HIGHT_PERFORMANCE_PLAYRES = 10;
    static constexpr int32_t MEDIUM_PERFORMANCE_PLAYRES = 2;
    static constexpr int32_t LOW_PERFORMANCE_PLAYRES = 2;

    static PlayerManagerForFilter& Instance();
    static void Process();
    static void Dispose();

    int32_t MaxManagedPlayer() const { return m_MaxManagedPlayer < 0 ? LOW_PERFORMANCE_PLAYRES : m_MaxManagedPlayer; }
    void SetMaxManagedPlayer(int32_t limit);

    /// Replaces the reported players by the table "pl" of a scene's data.
    void MergePlayer(const std::string& scenetype, const Value& scenedata);
    // The pushes "newPlayer" and "leavePlayer"
    void ProcessPlayerCommInSync(const Value& incomingData);
    void ProcessPlayerLeaveSync(const Value& incomingData);

    void BeginShowPlayer();
    void StopShowPlayer();
    /// Also removes the models, and forgets the players.
    void StopShowPlayerForGoToCombat();
    void Clear();

    /// For tests and debugging, when nobody is still being loaded: logs an error unless each shown player has a figure.
    void CheckConsistent() const;

    bool HasPlayer(int64_t uid) const { return GetPlayerDelegate(uid) != nullptr; }
    /// Null for an unknown player.
    const PlayerDelegate* GetPlayerDelegate(int64_t uid) const;
    std::optional<std::string> GetPlayerTempalteid(int64_t uid) const;

private:
    using Player = std::shared_ptr<PlayerDelegate>;

    void Update();
    void CalcMaxPlayer();
    void AddPlayers(const std::string& scenetype, const Table& players);
    void PlayerOut(int64_t uid);
    void MatchPlayersToMaxManagerPlayer();
    void Spawn(const Player& player);

    /// The waiting players.
    std::vector<Player> m_RegionPlayers;
    /// The players that are shown, or queued for it.
    std::vector<Player> m_ManagedPlayers;
    std::deque<Player> m_PlayerQueue;
    std::string m_CurrentSceneID;
    /// Null while no players are shown.
    Ref<SceneLogic> m_CurrentSceneLogic;
    /// Negative until it was determined.
    int32_t m_MaxManagedPlayer = -1;
};

}  // namespace game
