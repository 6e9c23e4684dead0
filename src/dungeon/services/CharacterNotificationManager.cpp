/*
 * Turns the messages that the server pushes about a character into typed events. Async() compares
 * the message with the known ones, reads the payload's short keys into the matching struct and
 * raises that event; other messages raise nothing.
 */
#include "dungeon/services/CharacterNotificationManager.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"

namespace QZ::Lumox {

DESCRIBE_MEMBERS(CharacterNotificationManager)
DESCRIBE_MEMBERS(TeamManager)

static constexpr std::string_view kNotificationMessageGoldChanged = "1";
static constexpr std::string_view kNotificationMessageSpiritsChanged = "2";
static constexpr std::string_view kNotificationMessageInventoryChanged = "3";

// An entry that isn't a table counts as missing.
static std::optional<Table> FindTable(std::string_view name, const Value& payload) {
    const Table* table = Dot::Find(name, payload).As<Table>();
    return table ? std::optional(*table) : std::nullopt;
}

void CharacterNotificationManager::Async(const std::string& message, const Value& payload) {
    // Incomplete payloads are still reported, with -1 for a missing number, so handlers must check
    // the fields they use.
    const int32_t character = Dot::Integer("c", payload, -1);
    if (message == kNotificationMessageGoldChanged)
        OnGoldChanged({character, Dot::Integer("o", payload, -1), Dot::Integer("n", payload, -1)});
    if (message == kNotificationMessageSpiritsChanged)
        OnSpiritsChanged({character, FindTable("r", payload), FindTable("s", payload)});
    if (message == kNotificationMessageInventoryChanged)
        OnInventoryChanged({character, FindTable("r", payload), FindTable("i", payload)});
}

}  // namespace QZ::Lumox
