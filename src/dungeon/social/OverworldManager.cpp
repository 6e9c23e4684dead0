/*
 * Passes the player's overworld actions to the presence server and turns its messages into events.
 * Each request is one SimpleRPC call on PushManager without a callback: an answer, if there is
 * one, arrives later in Async, which unpacks the payload and raises the matching action. The class
 * keeps no record of its requests, so nothing here ties an answer to the call that caused it.
 */
#include "dungeon/social/OverworldManager.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "platform/push/PushManager.h"

namespace QZ::Lumox {

DESCRIBE_MEMBERS(OverworldManager)

namespace {

// The names of the server's messages. There is no "6" and no "8".
constexpr auto kNotificationMessagePlayerAttributes = "1";
// The two directions are numbered separately: "2" is a pull request here, but SimpleRpcType's "2"
// asks for the stored attributes. Don't mix the lists.
constexpr auto kNotificationMessagePullPlayerAttributes = "2";
constexpr auto kNotificationMessageRandomPeerList = "3";
constexpr auto kNotificationMessagePlayerEntered = "4";
constexpr auto kNotificationMessagePlayerLeft = "5";
constexpr auto kNotificationMessageStoredCharacterAttributes = "7";

List ToNumbers(const std::vector<Id>& ids) {
    List numbers;
    for (const Id id : ids) numbers.Add(id.Value());
    return numbers;
}

// Keeps the array's order and any duplicates.
std::vector<Id> ReadIds(std::string_view name, const Value& payload) {
    std::vector<Id> ids;
    for (const Value& id : Dot::Array(name, payload)) ids.emplace_back(id);
    return ids;
}

}  // namespace

// Only an "n" of exactly 1 means new. A missing "n" reads as 0, so the position then counts as an
// earlier one, with 0 for each missing coordinate.
StoredPlayerAttributesData::StoredPlayerAttributesData(const Value& data)
    : IsNew(Dot::Integer("n", data, 0) == 1),
      Region(Dot::String("r", data, "")),
      Position(Dot::Single("x", data, 0), Dot::Single("y", data, 0), Dot::Single("z", data, 0)) {}

// "c" lies in the same flat table as the base's fields, so both constructors read the same data.
StoredCharacterAttributesData::StoredCharacterAttributesData(const Value& data)
    : StoredPlayerAttributesData(data), CharacterId(Dot::Integer("c", data, 0)) {}

void OverworldManager::GetRandomPeers(const Vec3& position, const std::vector<Id>& keep, int32_t limit) {
    // Only x and z are sent, so height plays no part in the request.
    PushManager::Instance().SimpleRPC(
        SimpleRpcType::kGetRandomPeers,
        Table{{"x", position.x}, {"z", position.z}, {"k", ToNumbers(keep)}, {"l", limit}});
}

void OverworldManager::GetStoredPlayerAttributes() {
    PushManager::Instance().SimpleRPC(SimpleRpcType::kGetOverworldPlayerAttributes);
}

void OverworldManager::GetStoredCharacterAttributes(int32_t characterId) {
    PushManager::Instance().SimpleRPC(SimpleRpcType::kGetOverworldCharacterAttributes, Table{{"c", characterId}});
}

void OverworldManager::Enter(int32_t characterId) {
    PushManager::Instance().SimpleRPC(SimpleRpcType::kEnterOverworld, Table{{"c", characterId}});
}

void OverworldManager::Leave(const Value& attributes) {
    PushManager::Instance().SimpleRPC(SimpleRpcType::kLeaveOverworld, attributes);
}

void OverworldManager::RequestPlayerAttributes(Id uid) {
    PushManager::Instance().SimpleRPC(SimpleRpcType::kRequestPlayerAttributes, Table{{"u", uid.Value()}});
}

void OverworldManager::UpdatePlayerAttributesVip(const Value& attributes, const std::vector<Id>& vips) {
    PushManager::Instance().SimpleRPC(SimpleRpcType::kUpdatePlayerAttributesVip,
                                      Table{{"a", attributes}, {"v", ToNumbers(vips)}});
}

void OverworldManager::UpdatePlayerAttributes(const Value& attributes) {
    PushManager::Instance().SimpleRPC(SimpleRpcType::kUpdatePlayerAttributes, attributes);
}

void OverworldManager::Async(const std::string& message, const Value& payload) {
    if (message == kNotificationMessagePlayerAttributes) {
        // Anything but a table becomes an empty Value, so listeners have just two cases to handle.
        const Value& attributes = Dot::Find("a", payload);
        OnPlayerAttributesUpdate(Dot::Find("u", payload), attributes.As<Table>() ? attributes : Value());
    } else if (message == kNotificationMessagePullPlayerAttributes) {
        OnPullPlayerAttributes(ReadIds("r", payload));
    } else if (message == kNotificationMessageRandomPeerList) {
        OnRandomPeersUpdate(ReadIds("p", payload));
    } else if (message == kNotificationMessagePlayerEntered) {
        OnPlayerEntered(Dot::Find("u", payload));
    } else if (message == kNotificationMessagePlayerLeft) {
        OnPlayerLeft(Dot::Find("u", payload));
    } else if (message == kNotificationMessageStoredCharacterAttributes && payload.As<Table>()) {
        // The table check above matters because the constructor's defaults would look like real
        // data: character 0 at the origin.
        OnStoredCharacterAttributes(StoredCharacterAttributesData(payload));
    }
}

}  // namespace QZ::Lumox
