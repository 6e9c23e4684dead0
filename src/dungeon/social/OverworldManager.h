#pragma once

#include "core/runtime/Action.h"
#include "engine/base/maths/Maths.h"
#include "service/Id.h"
#include "service/Manager.h"

#include <cstdint>
#include <string>
#include <vector>

namespace QZ::Lumox {

/// The names of the messages to the presence server.
namespace SimpleRpcType {

constexpr char kGetRandomPeers[] = "1";
constexpr char kGetOverworldPlayerAttributes[] = "2";
constexpr char kGetOverworldCharacterAttributes[] = "3";
constexpr char kEnterOverworld[] = "4";
constexpr char kLeaveOverworld[] = "5";
constexpr char kRequestPlayerAttributes[] = "6";
constexpr char kUpdatePlayerAttributesVip[] = "7";
constexpr char kUpdatePlayerAttributes[] = "8";

}  // namespace SimpleRpcType

/// The player's last position on the presence server.
struct StoredPlayerAttributesData {
    StoredPlayerAttributesData() = default;
    explicit StoredPlayerAttributesData(const Value& data);

    /// The server has no earlier position.
    bool IsNew = false;
    std::string Region;
    Vec3 Position{0};
};

/// The same for one of the player's characters.
struct StoredCharacterAttributesData : StoredPlayerAttributesData {
    StoredCharacterAttributesData() = default;
    explicit StoredCharacterAttributesData(const Value& data);

    int32_t CharacterId = 0;
};

/// Sends the player's actions to the presence server of the shared overworld, and reports those of others. Messages use
/// the push channel's websocket, and are lost while that is closed.
class OverworldManager : public Manager {
    MANAGER(OverworldManager, Manager)
public:
    /// A player's attributes, or none.
    Action<Id, Value> OnPlayerAttributesUpdate;
    Action<Id> OnPlayerEntered;
    Action<Id> OnPlayerLeft;
    /// These players want to know the local player's attributes: answer with UpdatePlayerAttributesVip.
    Action<std::vector<Id>> OnPullPlayerAttributes;
    /// The answer to GetRandomPeers.
    Action<std::vector<Id>> OnRandomPeersUpdate;
    /// The server has no message for this one.
    Action<StoredPlayerAttributesData> OnStoredPlayerAttributes;
    /// The answer to GetStoredCharacterAttributes.
    Action<StoredCharacterAttributesData> OnStoredCharacterAttributes;

    /// Requests at most this many players near the position, in addition to those in `keep`.
    void GetRandomPeers(const Vec3& position, const std::vector<Id>& keep, int32_t limit);
    void GetStoredPlayerAttributes();
    void GetStoredCharacterAttributes(int32_t characterId);
    void Enter(int32_t characterId);
    void Leave(const Value& attributes);
    void RequestPlayerAttributes(Id uid);
    /// Sends the attributes to these players alone.
    void UpdatePlayerAttributesVip(const Value& attributes, const std::vector<Id>& vips);
    void UpdatePlayerAttributes(const Value& attributes);

    void Async(const std::string& message, const Value& payload) override;
};

}  // namespace QZ::Lumox
