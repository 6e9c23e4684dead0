/*
 * Describes items and edits their stacks in a reply's "inventory" while leaving the player's own
 * data untouched. A stack is copied into the reply when it is first edited, and later edits in the
 * same reply build on that copy. Lookups therefore prefer the reply to the player's data. Adding
 * finds or creates a stack and then raises its number; taking lowers it, and writes null when
 * nothing is left.
 */
#include "practice/handlers/Bag.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/base/text/Numbers.h"
#include "gamedata/schema/Economy.h"
#include "practice/Tables.h"

#include <algorithm>

namespace practice {

using namespace QZ;

namespace {

constexpr char kBag[] = "bag_items";
constexpr int kSalePricePerQuality = 10;

/// Ordered by the fourth digit of the gems' ids. The fifth digit is the level.
constexpr struct GemKind {
    const char *name, *type, *attribute;
} kGemKinds[] = {{"Ruby", "2", "PATK"},
                 {"Sapphire", "3", "PDEF"},
                 {"Emerald", "1", "MaxHP"},
                 {"Amethyst", "4", "MATK"},
                 {"Topaz", "5", "MDEF"}};

Table Describe(const std::string& item, const std::string& name, const std::string& system, int quality) {
    return {{"economy_id", item},      {"name", name},     {"system", system},
            {"qualityLevel", quality}, {"sellable", true}, {"price", kSalePricePerQuality * quality}};
}

Table DescribeGem(const std::string& item, const GemKind& kind, int level) {
    // Indexed by level - 1, so the level must be from 1 to 3; DescribeItem checks this before it
    // calls. The middle grade has no prefix.
    constexpr const char* kGrades[] = {"Chipped ", "", "Flawless "};
    Table gem = Describe(item, std::string(kGrades[level - 1]) + kind.name, "Gem", level + 1);
    gem.Set("type", kind.type);
    gem.Set("attribute", kind.attribute);
    gem.Set("level", level);
    gem.Set("conversionGold", 50 * level);
    gem.Set("combine", Table{{"exp", 0}, {"need_exp", 3}, {"offer_exp", 1}});
    return gem;
}

/// Returns the inventory id of the item's stack in the bag; empty if there is none.
std::string FindStack(const Table& result, const Table& player, const std::string& item) {
    const Table changed = Dot::Object("inventory", result, Table()), owned = Dot::Object("inventory", player, Table());
    const auto isStack = [&](const Value& stack) {
        return Dot::String("economy_id", stack, "") == item && Dot::String("location", stack, "") == kBag;
    };
    // Stacks in the reply come first because they hold the current numbers. Below, an owned stack
    // is skipped if the reply has its id, or one that was just used up would be found again.
    for (const auto& [id, stack] : changed) {
        if (isStack(stack)) return id;
    }
    for (const auto& [id, stack] : owned) {
        if (!changed.Contains(id) && isStack(stack)) return id;
    }
    return "";
}

// The parameter is a handle to the caller's table, and so is the returned one. Setting a stack in
// it changes the reply.
Table EditInventory(Table result) {
    if (!result["inventory"]) result.Set("inventory", Table());
    return *result["inventory"].As<Table>();
}

}  // namespace

Table DescribeItem(const std::string& item) {
    // Gem ids are 400, then the kind, then the level: 40012 is a Ruby of level 2, with quality 3
    // and a price of 30. Text that isn't a number becomes 0 and goes on to the tables.
    const int id = ParseInt32(item).value_or(0), kind = id / 10 % 10, level = id % 10;
    if (id / 100 == 400 && kind >= 1 && kind <= std::ssize(kGemKinds) && level >= 1 && level <= 3)
        return DescribeGem(item, kGemKinds[kind - 1], level);
    const EntityTables<VQ::DataCache::Economy> economy("Economy");
    for (const auto* row : *economy->GenericItems()) {
        if (GetString(row->Id()) != item) continue;
        // The forge finds these two by their kind. In the bag, all others are alike.
        const std::string kind = GetString(row->System());
        const bool isTool = kind == "Chisel" || kind == "LuckStone";
        return Describe(item, GetString(row->Name()), isTool ? kind : "Generic", row->QualityLevel());
    }
    // An item that the tables don't list still gets a usable description, with its id as the name.
    return Describe(item, item, "Generic", 1);
}

Value EditItem(const Table& result, const Table& player, const std::string& inventoryId) {
    Table inventory = EditInventory(result);
    const Value owned = Dot::Object("inventory", player, Table())[inventoryId];
    if (!inventory.Contains(inventoryId) && owned)
        inventory.Set(inventoryId, JSON::Parse(JSON::Stringify(owned).value()));
    return inventory[inventoryId];
}

std::string CreateStack(const Table& result, const Table& player, const std::string& item, const char* location) {
    Table inventory = EditInventory(result);
    const Table owned = Dot::Object("inventory", player, Table());
    // Ids start at 500 and must be free in both places: if the player owns 500 and this reply has
    // added 501, the new stack gets 502.
    int free = 500;
    while (owned[ToText(free)] || inventory.Contains(ToText(free))) ++free;
    const std::string id = ToText(free);
    Table stack = DescribeItem(item);
    stack.Set("inventory_id", id);
    stack.Set("location", location);
    inventory.Set(id, stack);
    return id;
}

std::string AddItem(const Table& result, const Table& player, const std::string& item, int64_t count) {
    std::string id = FindStack(result, player, item);
    if (id.empty()) id = CreateStack(result, player, item, kBag);
    // The stack exists by now, so this isn't null. With 5 owned, adding 3 and then 2 in one reply
    // gives 8 and then 10.
    Table stack = *EditItem(result, player, id).As<Table>();
    stack.Set("num", Dot::Long("num", stack, 0) + count);
    return id;
}

bool TakeFromStack(const Table& result, const Table& player, const std::string& inventoryId, int64_t count) {
    const Value stack = EditItem(result, player, inventoryId);
    const int64_t left = Dot::Long("num", stack, 0) - count;
    // A negative count is refused because it would add items.
    if (!stack || count < 0 || left < 0) return false;
    // The copied handle can be changed, unlike the const value, and still refers to the stack in
    // the reply.
    if (left > 0) Table(*stack.As<Table>()).Set("num", left);
    else EditInventory(result).Set(inventoryId, Value());
    return true;
}

bool TakeItem(const Table& result, const Table& player, const std::string& item, int64_t count) {
    // Taking nothing succeeds even without a stack.
    return count == 0 || TakeFromStack(result, player, FindStack(result, player, item), count);
}

}  // namespace practice
