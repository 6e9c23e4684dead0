/*
 * Links the game's dungeon runs to the server through LevelAPI. GetSocketInfo() requests a run,
 * loads the character that comes with it and has ParseSocketData() turn the sockets into the
 * structures of a SocketDataSet. Complete() reports the loot, answers its caller through
 * AnswerCompletion() and then updates the character with TakeRecords(); Fail() only reports.
 * Initialize() has to come before these requests, because they use `_api` without a check.
 */
#include "dungeon/services/LevelManager.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "dungeon/hud/modal/UIModalModel.h"
#include "dungeon/items/ItemInstance.h"
#include "dungeon/items/SpiritInstance.h"
#include "dungeon/records/CharacterManager.h"
#include "dungeon/records/DungeonGroupModel.h"
#include "engine/base/Describe.h"
#include "realtime/session/Player.h"
#include "service/Hub.h"

namespace QZ::Lumox {

DESCRIBE_MEMBERS(LevelManager)

using game::CharacterManager;
using game::CharacterRecord;

// A dungeon without a group is reported with the group 0.
static int32_t GroupId(const game::DungeonModel& dungeon) {
    return dungeon.group ? dungeon.group->GetId() : 0;
}

// Takes items and spirits alike, since both have ToHashtable(). The pointers must not be null; the
// order is kept.
template <class Things>
static List ToTables(const Things& things) {
    List tables;
    for (const auto& thing : things) tables.Add(thing->ToHashtable());
    return tables;
}

void LevelManager::Initialize(const Config&) {
    _api.emplace(Hub::Instance().ApiEndPoint());
}

void LevelManager::GetSocketInfo(const game::DungeonModel& dungeon, const Players& players,
                                 const SocketInfoHandler& callback) {
    const Ref<CharacterRecord> character = CharacterManager::Instance().CurrentCharacter();
    if (!character) {
        Debug::LogError("The dungeon {0} can't start without a character", dungeon.displayName);
        // Calls back before GetSocketInfo() returns, whereas the server's answer arrives through
        // the handler below.
        return callback("", 0, nullptr);
    }
    List characters;
    // The server gets every player of the run, each with the character id from that player's
    // attributes.
    for (const auto& player : players) {
        characters.Add(Table{{"uid", player->UserId.Value()}, {"characterId", player->Attributes["CharacterId"]}});
    }
    _api->Get(character->Id, GroupId(dungeon), dungeon.GetId(), characters,
              [character, callback](eResponseCode code, const LevelAPI::Level& level) {
                  // The code is dropped here: the caller sees only the empty values, whatever the
                  // reason.
                  if (code != eResponseCode::Success) return callback("", 0, nullptr);
                  auto data = std::make_shared<CharacterData>(level.character);
                  // The reply is loaded only into the character that asked. If it holds no
                  // character, the parsed id is -1, which doesn't match a real one, and the
                  // present data stays.
                  if (character && data->Id == character->Id) character->Load(std::move(data));
                  callback(level.levelToLoad, level.dungeonLevel, ParseSocketData(level.sockets, level.manifest));
              });
}

void LevelManager::Complete(const game::DungeonModel& dungeon, const Table& equipment, const Table& spirits,
                            const Spirits& newSpirits, const Items& newItems, int32_t xp, int32_t gold,
                            const Action<eResponseCode>& callback) {
    const Ref<CharacterRecord> character = CharacterManager::Instance().CurrentCharacter();
    // Unlike in GetSocketInfo(), the missing character is reported to the caller by a code and
    // isn't logged.
    if (!character) return callback(eResponseCode::CharacterNotFound);
    _api->Complete(character->Id, GroupId(dungeon), dungeon.GetId(), equipment, spirits, ToTables(newSpirits),
                   ToTables(newItems), xp, gold, [this, character, callback](eResponseCode code, const Value& result) {
                       if (code != eResponseCode::Success) {
                           Debug::LogError("Failed to complete level: {0}", ToText(code));
                           return callback(code);
                       }
                       // If there is no suspicion, the callback runs inside this call, before
                       // TakeRecords(), so it must not count on the new gold and records.
                       AnswerCompletion(result, callback);
                       if (character) TakeRecords(*character, result);
                   });
}

/// Calls back with the result. If the server suspects cheating, tells the player first.
void LevelManager::AnswerCompletion(const Value& result, const Action<eResponseCode>& callback) {
    // A reply without "cheatStatus" is read as 0, which is Success.
    const auto cheatStatus = static_cast<eResponseCode>(LumoxAPI::CheckError(Dot::Find("cheatStatus", result)));
    if (cheatStatus == eResponseCode::Success) return callback(cheatStatus);

    // The callback is handed to the notice and later gets the cheat status instead of Success,
    // although the request itself succeeded.
    game::ShowNotice(Localizer::Format("ID_DUNGEON_NOT_VALIDATED", ToText(cheatStatus)),
                     {this, [callback, cheatStatus] { callback(cheatStatus); }});
}

void LevelManager::TakeRecords(CharacterRecord& character, const Value& result) {
    // Without loaded data the gold is skipped, but the records below are still taken. A reply
    // without "gold" sets the present amount again, which raises no event.
    if (CharacterData* data = character.LumoxCharacterData.get())
        data->SetGold(Dot::Integer("gold", result, data->Gold()));
    // The pairs hold references, so that Load() changes the character's own entries and not
    // copies.
    const std::pair<std::string_view, game::SecureCharacterRecordEntry&> entries[] = {
        {"equipment", character.EquipmentRecord},
        {"spirits", character.SpiritsRecord},
        {"general", character.GeneralRecord}};
    for (const auto& [name, entry] : entries) {
        // Each record is taken on its own; one that the reply lacks stays as it is.
        if (const Table* record = Dot::Find(name, result).As<Table>()) entry.Load(*record);
    }
}

void LevelManager::Fail(const Spirits& newSpirits, const Items& newItems, int32_t gold) {
    const CharacterRecord* character = CharacterManager::Instance().CurrentCharacter();
    // Without a current character nothing is sent or logged.
    if (character) _api->Fail(character->Id, ToTables(newSpirits), ToTables(newItems), gold);
}

static SocketData::SpawnerData ParseSpawner(const Value& spawner) {
    // A missing index becomes -1, because 0 could be mistaken for the first spawner. The locations
    // and lootables below follow the same rule.
    SocketData::SpawnerData data{.SpawnerIndex = Dot::Integer("index", spawner, -1)};
    for (const Value& result : Dot::Array("results", spawner)) {
        data.SpawnedCharacters.push_back({.LocationIndex = Dot::Integer("index", result, -1),
                                          .CharacterId = Dot::Integer("characterId", result, -1),
                                          .DropGroup = LevelManager::ParseDrops(result),
                                          .XP = Dot::Integer("xp", result, 0)});
    }
    return data;
}

static SocketData ParseSocket(const Value& socket) {
    SocketData data;
    data.PositionX = Dot::Single("posX", socket, 0);
    data.PositionZ = Dot::Single("posZ", socket, 0);
    data.SelectedZone = Dot::String("selectedZone", socket, "");
    for (const Value& tag : Dot::Array("tags", socket)) data.Tags.push_back(tag.ToText());

    // Without an interaction set the table is empty, which leaves the index at -1 and no spawners
    // or lootables.
    const Table interactionSet = Dot::Object("selectedInteractionSet", socket);
    data.InteractionSetIndex = Dot::Integer("index", interactionSet, -1);
    for (const Value& spawner : Dot::Array("spawners", interactionSet)) data.Spawners.push_back(ParseSpawner(spawner));
    for (const Value& loot : Dot::Array("loot", interactionSet)) {
        data.Lootables.push_back(
            {.LootableIndex = Dot::Integer("index", loot, -1), .DropGroup = LevelManager::ParseDrops(loot)});
    }
    return data;
}

// The result is never null, even without sockets, so null in a SocketInfoHandler means failure.
// The manifest is used only for the host's id.
std::shared_ptr<SocketDataSet> LevelManager::ParseSocketData(const List& sockets, const Table& fullManifest) {
    auto set = std::make_shared<SocketDataSet>();
    set->HostInstanceId = Dot::String("hostInstanceId", fullManifest, "");
    for (const Value& socket : sockets) set->socketData.push_back(ParseSocket(socket));
    return set;
}

SocketData::DropGroupData LevelManager::ParseDrops(const Value& result) {
    SocketData::DropGroupData group;
    for (const auto& [player, list] : Dot::Object("drops", result)) {
        // Creates the player's entry even if the list turns out empty, so a player without drops
        // is still in the map.
        std::vector<SocketData::DropData>& drops = group.Drops[player];
        for (const Value& drop : Dot::Array("", list)) {
            // Fields that a drop lacks become 0: one with only "gold" 25 gets Gold 25, and ItemId
            // and SpiritId 0.
            drops.push_back({.ItemId = Dot::Integer("itemId", drop, 0),
                             .Rarity = Dot::Integer("rarity", drop, 0),
                             .SpiritId = Dot::Integer("spiritId", drop, 0),
                             .Gold = Dot::Integer("gold", drop, 0),
                             .ItemLevel = Dot::Integer("level", drop, 0)});
            // The affixes go to the drop just added, so this loop must stay after the push_back().
            for (const Value& affix : Dot::Array("affixIds", drop))
                drops.back().AffixIds.push_back(Dot::Integer("", affix, 0));
        }
    }
    return group;
}

}  // namespace QZ::Lumox
