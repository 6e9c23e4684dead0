/*
 * Writes and reads the chosen contents of a level's places for the network, and splits an enemy's
 * reward among several. Each Serialize serves both directions: the stream decides whether a call
 * writes the field or fills it, so one order of calls holds for both. The sets nest from places
 * through spawners and enemies down to drops, and each list is preceded by its count. The current
 * set is kept in one shared pointer that callers read and replace by reference.
 */
#include "dungeon/services/SocketData.h"

#include "core/bytes/BitStream.h"
#include "engine/base/Global.h"
#include "realtime/replication/Serializable.h"

#include <cmath>
#include <stdexcept>

namespace QZ::Lumox {

using Replication::RegisterSerializable;
using Replication::TypeCode;

// Registered when the program starts, before any message can arrive. DropGroupData has no code of
// its own, as it travels only inside an enemy or a lootable.
static const RegisterSerializable<SocketDataSet> setType(TypeCode::SocketDataSet);
static const RegisterSerializable<SocketData> socketType(TypeCode::SocketData);
static const RegisterSerializable<SocketData::SpawnerData> spawnerType(TypeCode::SocketSpawnerData);
static const RegisterSerializable<SocketData::LootableData> lootableType(TypeCode::SocketLootableData);
static const RegisterSerializable<SocketData::CharacterData> characterType(TypeCode::SocketCharacterData);
static const RegisterSerializable<SocketData::DropData> dropType(TypeCode::SocketDropData);

/// Handles as many items as the peer announces, but no more than the stream holds.
template <class Item>
static void SerializeItems(BitStream& stream, int32_t count, std::vector<Item>& items) {
    if (stream.isWriting()) {
        for (Item& item : items) stream.Serialize(item);
        return;
    }
    // Reading replaces the contents, so an object can be used for several messages.
    items.clear();
    for (int32_t i = 0; i < count; ++i) {
        // The count comes from the peer, so nothing is reserved for it and the stream is checked
        // before each item. With a count of 1000 and data for two items, the third round throws.
        if (!stream.DataAvailable()) throw std::out_of_range("a list of the socket data is longer than its message");
        stream.Serialize(items.emplace_back());
    }
}

template <class Item>
static void SerializeList(BitStream& stream, std::vector<Item>& items) {
    auto count = static_cast<int32_t>(items.size());
    // Writes the size, or overwrites it with the peer's count when reading.
    stream.Serialize(count);
    SerializeItems(stream, count, items);
}

void SocketDataSet::Serialize(BitStream& stream) {
    stream.Serialize(HostInstanceId);
    SerializeList(stream, socketData);
}

void SocketData::Serialize(BitStream& stream) {
    stream.Serialize(PositionX);
    stream.Serialize(PositionZ);
    stream.Serialize(SelectedZone);
    stream.Serialize(InteractionSetIndex);
    stream.Serialize(LayoutName);
    SerializeList(stream, Tags);
    SerializeList(stream, Spawners);
    SerializeList(stream, Lootables);
}

void SocketData::SpawnerData::Serialize(BitStream& stream) {
    stream.Serialize(SpawnerIndex);
    SerializeList(stream, SpawnedCharacters);
}

void SocketData::LootableData::Serialize(BitStream& stream) {
    stream.Serialize(LootableIndex);
    stream.Serialize(DropGroup);
}

void SocketData::CharacterData::Serialize(BitStream& stream) {
    stream.Serialize(LocationIndex);
    stream.Serialize(CharacterId);
    stream.Serialize(XP);
    stream.Serialize(DropGroup);
}

// One lambda handles both directions. The player is passed by value because the keys of the map
// are const: writing passes a copy of the key, reading passes "" and gets the id back as the
// result.
void SocketData::DropGroupData::Serialize(BitStream& stream) {
    // The number of drops is written before the player's id.
    const auto serializeEntry = [&stream](std::string player, std::vector<DropData>& drops) {
        auto count = static_cast<int32_t>(drops.size());
        stream.Serialize(count);
        stream.Serialize(player);
        SerializeItems(stream, count, drops);
        return player;
    };
    auto count = static_cast<int32_t>(Drops.size());
    stream.Serialize(count);
    if (stream.isWriting()) {
        for (auto& [player, drops] : Drops) serializeEntry(player, drops);
        return;
    }
    Drops.clear();
    for (int32_t i = 0; i < count; ++i) {
        std::vector<DropData> drops;
        const std::string player = serializeEntry("", drops);
        // If a player comes twice, the later list replaces the earlier one.
        Drops[player] = std::move(drops);
    }
}

void SocketData::DropData::Serialize(BitStream& stream) {
    stream.Serialize(ItemId);
    stream.Serialize(ItemLevel);
    stream.Serialize(Rarity);
    stream.Serialize(SpiritId);
    stream.Serialize(Gold);
    SerializeList(stream, AffixIds);
}

std::vector<SocketData::DropData> SocketData::DropGroupData::GetDropsForPlayer(const std::string& playerId) const {
    // Uses find, as operator[] would add an entry and isn't allowed on a const map.
    const auto found = Drops.find(playerId);
    return found == Drops.end() ? std::vector<DropData>() : found->second;
}

std::vector<SocketData::CharacterData> SocketData::CharacterData::SplitNWays(int n) const {
    // Checked first, since 0 would divide by zero below and a negative number would become a huge
    // vector size.
    if (n < 1) throw std::invalid_argument("an enemy can't be split into " + ToText(n));
    std::vector<CharacterData> parts(n);
    // Rounds down, so up to n - 1 points are lost: 10 among 3 gives 3 each. Only experience and
    // drops are shared out; LocationIndex and CharacterId stay 0 in the parts.
    for (CharacterData& part : parts) part.XP = static_cast<int32_t>(std::floor(static_cast<float>(XP) / n));
    for (const auto& [player, drops] : DropGroup.Drops) {
        // Drop i goes to part i % n, counted anew for each player, so the first parts get the
        // extra ones.
        for (size_t i = 0; i < drops.size(); ++i) parts[i % n].DropGroup.Drops[player].push_back(drops[i]);
    }
    return parts;
}

std::shared_ptr<SocketDataSet>& LumoxSocketData() {
    // Bound to the account, so that the set of one player's run doesn't reach the next player.
    static Global<std::shared_ptr<SocketDataSet>> data(Lifetime::Account);
    return *data;
}

}  // namespace QZ::Lumox
