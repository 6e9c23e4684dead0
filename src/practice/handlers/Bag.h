#pragma once

#include "practice/Handler.h"

#include <string>

/// For handlers that give or take items. These functions change the "inventory" of the result. The stacks there are
/// complete, so that a reply also restores what the client has already changed in its own data.
namespace practice {

/// Returns the fields that all items of this kind have. The id is that in the tables.
Table DescribeItem(const std::string& item);

/// Returns a copy of an item in the result for editing; null if the player doesn't have it.
Value EditItem(const Table& result, const Table& player, const std::string& inventoryId);

/// Creates a new stack, which is still empty. Returns its inventory id.
std::string CreateStack(const Table& result, const Table& player, const std::string& item, const char* location);

/// Adds items to their stack in the bag, and creates it if it is missing. Returns the stack's inventory id.
std::string AddItem(const Table& result, const Table& player, const std::string& item, int64_t count);

// These return false and change nothing if there are too few.

bool TakeFromStack(const Table& result, const Table& player, const std::string& inventoryId, int64_t count);
/// Takes items from their stack in the bag.
bool TakeItem(const Table& result, const Table& player, const std::string& item, int64_t count);

}  // namespace practice
