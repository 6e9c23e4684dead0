/*
 * Answers what the current character may enter and has finished, and builds the table that the
 * server receives for a dungeon. Completion is looked up in the character's record by the
 * dungeon's id. Unlocking builds on that through the dungeon's place in its group, so reordering
 * the group's list changes what opens next. The export refers to monster sets and loot lists by id
 * and refuses a dungeon whose loot is incomplete.
 */
#include "dungeon/records/DungeonModel.h"

#include "dungeon/items/LootListModel.h"
#include "dungeon/levels/GameStateDungeon.h"
#include "dungeon/records/CharacterManager.h"
#include "dungeon/records/DungeonGroupModel.h"
#include "dungeon/records/MonsterSetModel.h"
#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"
#include "shell/boot/GameStateManager.h"

#include <stdexcept>

namespace game {

DESCRIBE_MEMBERS(DungeonModel, displayName, element, length, staminaCost, minLevel, maxLevel, difficulty, maxCharacters,
                 isSafeZone, userTutorialStatTrackingCompletionStep, openingCinematicRef, closingCinematicRef,
                 specificLevel, objectiveTitle, objectiveDescription, minGold, maxGold, minItems, maxItems, minSpirits,
                 maxSpirits, minXPFormula, maxXPFormula, itemLootList, spiritLootList, bossMinGold, bossMaxGold,
                 bossMinItems, bossMaxItems, bossMinSpirits, bossMaxSpirits, bossItemLootList, bossSpiritLootList,
                 healthOrbMultiplier, manaOrbMultiplier, fogColor, fogDistStart, fogDistEnd, fogHeightStart,
                 fogHeightEnd, groundHeight, layouts, monsterSets, bossMonsterSets, group, dungeonAvailableRef,
                 dungeonCompletedRef)

DungeonModel* DungeonModel::Current() {
    const GameStateManager* states = GameStateManager::Instance();
    const auto* state = states ? states->GetGameState<GameStateDungeon>() : nullptr;
    return state ? state->Dungeon.Get() : nullptr;
}

SceneObject* DungeonModel::OpeningCinematic() const {
    return openingCinematicRef.Value<SceneObject>();
}

SceneObject* DungeonModel::ClosingCinematic() const {
    return closingCinematicRef.Value<SceneObject>();
}

bool DungeonModel::IsCompleted() const {
    const CharacterRecord* character = CharacterManager::Instance().CurrentCharacter();
    if (!character) return false;
    // The debug flag makes a dungeon count as completed without touching the record's set. Through
    // IsUnlocked it also opens the dungeons that follow and the groups that require them.
    return character->ProgressFlagsRecord.debugUnlockAllDungeons ||
           character->GeneralRecord.completedDungeons.contains(id);
}

bool DungeonModel::IsUnlocked() const {
    if (!group) return false;
    const auto place =
        std::ranges::find_if(group->dungeons, [this](const Ref<DungeonModel>& dungeon) { return dungeon == this; });
    // A dungeon that its own group doesn't list stays locked, even with the debug flag. The check
    // must also come before std::prev and the reads below, which need a real position.
    if (place == group->dungeons.end()) return false;
    // The first dungeon has no predecessor, so this case must be handled before std::prev. In an
    // event group the order doesn't matter and only the group's prerequisite counts.
    if (place == group->dungeons.begin() || group->isEventGroup) return group->IsUnlocked();
    const Ref<DungeonModel>& previous = *std::prev(place);
    // Only the direct predecessor is asked: in the order 1, 2, 3 with just 2 completed, 3 is
    // unlocked while 2 itself is not. A null predecessor keeps this dungeon locked.
    return previous && previous->IsCompleted();
}

std::vector<std::string_view> DungeonModel::ServerDataFields() const {
    return {"displayName",   "staminaCost",    "minLevel",       "maxLevel",    "difficulty",  "maxCharacters",
            "specificLevel", "minGold",        "maxGold",        "minItems",    "maxItems",    "minSpirits",
            "maxSpirits",    "minXPFormula",   "maxXPFormula",   "bossMinGold", "bossMaxGold", "bossMinItems",
            "bossMaxItems",  "bossMinSpirits", "bossMaxSpirits", "id"};
}

static List IdsOf(const std::vector<Ref<MonsterSetModel>>& sets) {
    List ids;
    for (const Ref<MonsterSetModel>& set : sets) {
        // Null references are left out, so the list can be shorter than the field and positions
        // may not match.
        if (set) ids.Add(set->GetId());
    }
    return ids;
}

Table DungeonModel::GetServerData() const {
    Table data = BaseDataModel::GetServerData();
    data.Set("environments", List());
    data.Set("layouts", GetField(*this, "layouts"));
    data.Set("monsterSets", IdsOf(monsterSets));
    data.Set("bossMonsterSets", IdsOf(bossMonsterSets));

    const auto addLootList = [&](std::string_view name, const Ref<LootListModel>& list, std::string_view what) {
        // The first missing list in the order of the calls below ends the export. If both boss
        // lists are missing, the message names the boss item list, and the table built so far is
        // dropped.
        if (!list) throw std::runtime_error(Format("{0} on {1} is invalid", what, displayName));
        data.Set(name, list->GetId());
    };
    addLootList("itemLootList", itemLootList, "An item loot list");
    addLootList("bossItemLootList", bossItemLootList, "A boss item loot list");
    addLootList("spiritLootList", spiritLootList, "A spirit loot list");
    addLootList("bossSpiritLootList", bossSpiritLootList, "A boss spirit loot list");
    return data;
}

}  // namespace game
