/*
 * Copies a guide row into plain strings and numbers and decides from the player's data whether the
 * step may start. EnoughCondition joins the tests for the level, the task and the item list, and
 * the first that fails settles it. The item list is JSON that is parsed on each call, and IsMet
 * hands its items to the static checks. No result is stored, so an answer holds only for the
 * player's data at the moment of the call.
 */
#include "features/guide/GuideStepData.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Debug.h"
#include "engine/base/text/Text.h"
#include "features/common/GameItemUtil.h"
#include "gamedata/schema/Guide.h"
#include "gamedata/templates/tables/Rows.h"
#include "playerdata/tree/DataLookupsCache.h"

#include <algorithm>

namespace game {

using namespace QZ;

GuideStepData GuideStepData::From(const VQ::DataCache::GuideInfo& row) {
    return {
        .guide_id = row.GuideId(),
        .rollback_id = row.RollbackId(),
        .next_id = row.NextId(),
        .fore_id = row.ForeId(),
        .type = row.Type(),
        .trigger_type = GetString(row.TriggerType()),
        .excute_type = GetString(row.ExcuteType()),
        .level = row.Level(),
        .hall_level = row.HallLevel(),
        .campaign_id = GetString(row.Campaignid()),
        .task_id = GetString(row.TaskId()),
        .items = GetString(row.Items()),
        .townid = GetString(row.TownId()),
        .tips = GetString(row.Tips()),
        .view = GetString(row.View()),
        .target_path = GetString(row.TargetPath()),
        .parameter = GetString(row.Parameter()),
        .tips_anchor = row.TipsAnchor(),
    };
}

// "1001=0" splits into "1001" and "0", so the result is 1001. Text with fewer than two parts gives
// 0, and so does a first part that isn't a number.
int32_t GuideStepData::GetTask() const {
    const auto parts = Split(task_id, '=');
    return parts.size() < 2 ? 0 : ParseInt32(parts[0]).value_or(0);
}

// A negative level or an empty task_id skips its test. Level 0 is still tested, so such a step
// can't start while the player's level is unknown.
bool GuideStepData::EnoughCondition() const {
    if (level >= 0 && !EnoughLevel()) return false;
    if (!task_id.empty() && !EnoughTask()) return false;
    return EnoughItems();
}

// With level 5 and a player at level 6, a forced step fails and an open one passes.
bool GuideStepData::EnoughLevel() const {
    int32_t playerLevel = 0;
    if (!DataLookupsCache::Instance().SearchDataByID("level", playerLevel)) return false;
    return type == kForced ? playerLevel == level : playerLevel >= level;
}

// "1001=1" requires that tasks.1001.state reads "finished"; a second part other than "0" means the
// same. A task without a state reads as "" and fails both ways.
bool GuideStepData::EnoughTask() const {
    const auto parts = Split(task_id, '=');
    if (parts.size() < 2) return false;
    const std::string state = Dot::String("tasks." + parts[0] + ".state", GetPlayerData(), "");
    return state == (parts[1] == "0" ? "running" : "finished");
}

// An item without "num" asks for 1. A type without a case here counts as met.
static bool IsMet(eItemsActionType kind, const Value& item) {
    const std::string id = Dot::String("id", item, "");
    const int32_t num = Dot::Integer("num", item, 1);
    switch (kind) {
        case eItemsActionType::HaveEconomy: return GuideStepData::EnoughHaveEconomy(id, num);
        case eItemsActionType::HaveBuddy: return GuideStepData::EnoughHaveBuddy(id);
        case eItemsActionType::HaveBuddyShard: return GuideStepData::EnoughHaveBuddyShard(id, num);
        case eItemsActionType::EquipLoad: return GuideStepData::EnoughEquipLoad(id);
        case eItemsActionType::BuddyWork: return GuideStepData::EnoughBuddyWork(id);
        default: return true;
    }
}

// The conditions are joined by "and": one unmet item of one entry is enough to hold the step back.
bool GuideStepData::EnoughItems() const {
    if (items.empty()) return true;
    const Value parsed = JSON::ParseOrNone(items, "the items of a guide step");
    const List* conditions = parsed.As<List>();
    if (!conditions) {
        Debug::LogError("Condition is illegal {0}", items);
        return true;
    }
    for (const Value& condition : *conditions) {
        const auto kind = Dot::Enum("type", condition, eItemsActionType::None);
        for (const Value& item : Dot::Array("items", condition)) {
            if (!IsMet(kind, item)) return false;
        }
    }
    return true;
}

/// True if a table of the player's data has an entry with this id that passes the test.
template <class Test>
static bool HasEntry(std::string_view path, std::string_view idKey, const std::string& id, Test test) {
    // An empty id asks for nothing, so it passes before the player's data is read.
    if (id.empty()) return true;
    return std::ranges::any_of(Dot::Object(path, GetPlayerData()), [&](const Table::Entry& entry) {
        return Dot::String(idKey, entry.value, "") == id && test(entry.value);
    });
}

// The number is compared entry by entry, not summed: two entries with 1 each don't meet a num of
// 2.
bool GuideStepData::EnoughHaveEconomy(const std::string& id, int32_t num) {
    return HasEntry("inventory", "economy_id", id, [&](auto& item) { return Dot::Integer("num", item, 0) == num; });
}

// An entry in heroStats isn't enough: a hero with 0 stars doesn't count as owned.
bool GuideStepData::EnoughHaveBuddy(const std::string& id) {
    return HasEntry("heroStats", "character_id", id, [](auto& hero) { return Dot::Integer("star", hero, 0) > 0; });
}

bool GuideStepData::EnoughHaveBuddyShard(const std::string& id, int32_t num) {
    // "1" is the player's own hero, who may be unknown.
    const std::string heroId = id == "1" ? GameItemUtil::GetProfessionHeroInfoId() : id;
    // HasEntry would accept an empty heroId. An empty id may pass, as in the other checks, but an
    // unknown own hero, asked for as "1", must fail.
    if (heroId.empty()) return id.empty();
    const auto hasShards = [&](const Value& hero) { return Dot::Integer("shard", hero, 0) == num; };
    return HasEntry("heroStats", "character_id", heroId, hasShards);
}

bool GuideStepData::EnoughEquipLoad(const std::string& id) {
    const auto isWorn = [](const Value& item) { return Dot::String("location", item, "") == "equipment"; };
    return HasEntry("inventory", "economy_id", id, isWorn);
}

// One of the three positions is enough. An empty id is never met here, unlike in the checks that
// use HasEntry.
bool GuideStepData::EnoughBuddyWork(const std::string& id) {
    for (const std::string position : {"pos1", "pos2", "pos3"}) {
        std::string characterId;
        DataLookupsCache::Instance().SearchDataByID("{buddyinventory." + position + ".buddy.buddyid}.character_id",
                                                    characterId);
        if (!characterId.empty() && characterId == id) return true;
    }
    return false;
}

}  // namespace game
