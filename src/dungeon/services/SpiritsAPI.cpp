/*
 * Sends the changes to a character's spirits to the server and loads the record from the reply.
 * Each public method first looks up the character by its id, and returns without a request or a
 * callback if Find gives none. The callbacks hold on to that character, so a reply reaches the one
 * that asked even if another is current by then. The record is loaded before the caller's callback
 * runs, which therefore sees the new spirits.
 */
#include "dungeon/services/SpiritsAPI.h"

#include "core/json/Dot.h"
#include "dungeon/items/SpiritInstance.h"
#include "dungeon/records/CharacterRecord.h"
#include "dungeon/services/BusyRequest.h"

namespace QZ::Lumox {

using game::SpiritInstance;

// Keeps the order. The pointers must not be null.
static List ToTables(const std::vector<SpiritsAPI::Spirit>& spirits) {
    List tables;
    for (const auto& spirit : spirits) tables.Add(spirit->ToHashtable());
    return tables;
}

/// A reply without the record leaves the spirits as they are.
static void LoadSpirits(const Ref<game::CharacterRecord>& character, const Value& result) {
    const Table* record = Dot::Find("record", result).As<Table>();
    // The character is checked again here, because time has passed since the request.
    if (character && record) character->SpiritsRecord.Load(*record);
}

// The common part of PowerUp and Evolve, which differ in the path and in the name of the list of
// used spirits.
void SpiritsAPI::Change(std::string_view path, const Table& fields, const Character& character,
                        const SpiritHandler& callback) {
    PostOnceForCode(path, fields, WhileBusy([character, callback](eResponseCode code, const Value& result) {
                        // A failure leaves the record untouched and gives the caller no spirit and
                        // 0 gold, which is not the character's balance.
                        if (code != eResponseCode::Success) return callback(code, nullptr, 0);
                        LoadSpirits(character, result);
                        // If the reply has no gold, the callback gets what the character has now.
                        callback(code, SpiritInstance::FromHashtable(Dot::Find("newSpirit", result)),
                                 Dot::Integer("gold", result, GoldOf(character)));
                    }));
}

// The sacrifices aren't removed here. They disappear when the record from the reply is loaded: 3
// spirits with one sacrificed become 2.
void SpiritsAPI::PowerUp(int32_t characterId, const Spirit& spirit, const std::vector<Spirit>& sacrifices,
                         const SpiritHandler& callback) {
    const Character character = Find(characterId, "power up spirits");
    if (!character) return;
    Change("/spirits/powerUp",
           {{"characterId", characterId}, {"spirit", spirit->ToHashtable()}, {"sacrifices", ToTables(sacrifices)}},
           character, callback);
}

void SpiritsAPI::Evolve(int32_t characterId, const Spirit& spirit, const std::vector<Spirit>& ingredients,
                        const SpiritHandler& callback) {
    const Character character = Find(characterId, "evolve spirits");
    if (!character) return;
    Change("/spirits/evolve",
           {{"characterId", characterId}, {"spirit", spirit->ToHashtable()}, {"ingredients", ToTables(ingredients)}},
           character, callback);
}

void SpiritsAPI::Sell(int32_t characterId, const std::vector<Spirit>& spirits,
                      const Action<eResponseCode, int32_t>& callback) {
    const Character character = Find(characterId, "sell spirits");
    if (!character) return;
    // Doesn't go through Change, since a sale yields no new spirit and its callback takes just the
    // code and the gold.
    PostOnceForCode("/spirits/sell", {{"characterId", characterId}, {"spirits", ToTables(spirits)}},
                    WhileBusy([character, callback](eResponseCode code, const Value& result) {
                        if (code != eResponseCode::Success) return callback(code, 0);
                        LoadSpirits(character, result);
                        callback(code, Dot::Integer("gold", result, GoldOf(character)));
                    }));
}

void SpiritsAPI::Update(int32_t characterId, const Table& spiritRecord, const CodeHandler& callback, bool force) {
    const Character character = Find(characterId, "update spirits");
    if (!character) return;
    // Unlike the other requests, a save isn't wrapped in WhileBusy and goes through PostForCode
    // instead of PostOnceForCode.
    PostForCode(force ? "/spirits/forceUpdate" : "/spirits/update",
                {{"characterId", characterId}, {"record", spiritRecord}},
                [character, callback](eResponseCode code, const Value& result) {
                    // Loaded whatever the code is, so a refused save that comes with a record puts
                    // the spirits back to the server's state.
                    LoadSpirits(character, result);
                    callback(code, Dot::Find("record", result));
                });
}

void SpiritsAPI::BuySlots(int32_t characterId, const Action<eResponseCode, int32_t, int32_t>& callback) {
    const Character character = Find(characterId, "buy spirit slots");
    if (!character) return;
    PostOnceForCode("/spirits/buySlots", {{"characterId", characterId}},
                    WhileBusy([character, callback](eResponseCode code, const Value& result) {
                        if (code != eResponseCode::Success) return callback(code, 0, 0);
                        // Counts as 20 slots if the reply doesn't name the number.
                        const int32_t slots = Dot::Integer("maxSpirits", result, 20);
                        // Set before the callback is passed on, so that the record and the
                        // reported count agree, such as 25 in both.
                        if (character) character->SpiritsRecord.maxSpirits = slots;
                        FinishBuyingSlots("Spirit", slots, result, callback);
                    }));
}

}  // namespace QZ::Lumox
