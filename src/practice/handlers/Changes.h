/*
 * Builds a nested reply out of dotted paths. Give turns a reward into a path, and Add writes the
 * player's amount plus the reward there as a new total.
 */
#pragma once

#include "core/json/Dot.h"
#include "engine/base/Text.h"

namespace practice {

using namespace engine;

/// A reply that is put together path by path.
class Changes {
public:
    explicit Changes(const Table& player) : player(player) {}

    // Assigning a Table shares its contents, so edits through node end up in reply. For
    // "res.food.v" the loop adds "res" and "food" where missing, and the last name gets the value.
    void Set(const std::string& path, const Value& value) {
        Table node = reply;
        const auto names = Split(path, '.');
        for (size_t i = 0; i + 1 < names.size(); ++i) {
            if (!node.Contains(names[i])) node.Set(names[i], Table());
            node = *node[names[i]].As<Table>();
        }
        node.Set(names.back(), value);
    }
    void Add(const std::string& path, int amount) {
        // The sum starts from the player's data, not from reply: 100 owned and 5 given writes 105.
        if (amount != 0) Set(path, QZ::Dot::Integer(path, player, 0) + amount);
    }
    void Give(const std::string& type, const std::string& id, int count) {
        if (count <= 0) return;
        if (type == "res") return Add("res." + id + ".v", count);
        if (type == "heroshard") return AddTo("heroStats", "character_id", id, "shard", count);
        AddTo("inventory", "economy_id", id, "num", count);
    }

    Table reply;

private:
    /// All that rewards give, the practice player has some of.
    void AddTo(const std::string& table, const char* idField, const std::string& id, const char* field, int count) {
        for (const auto& [key, entry] : QZ::Dot::Object(table, player)) {
            if (QZ::Dot::String(idField, entry, "") == id) return Add(table + "." + key + "." + field, count);
        }
    }

    const Table player;
};

}  // namespace practice
