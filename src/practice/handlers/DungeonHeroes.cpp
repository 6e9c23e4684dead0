/*
 * Manages the heroes of the dungeon mode, with their gold, items, spirits and stamina, and the
 * hard currency of the account. Most handlers build a Hero from the request, check that it exists,
 * edit it and finish with its Reply, which holds both the result and the data to keep. The Hero
 * works on a deep copy, so returning an error at any point drops the edits and the charges
 * together. Within that copy, tables share their contents: a table from Stats, Record or Edit is a
 * way into the hero's data, and setting a field there changes the hero.
 */
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/base/text/Numbers.h"
#include "practice/Handler.h"

#include <algorithm>

namespace practice {

namespace {

using namespace QZ;

// This price and the ones for revival and slots are paid in hard currency.
constexpr int kStaminaPrice = 20;
constexpr int kRevivePrice = 10;
constexpr int kSlotPrice = 30;
constexpr int kBoughtSlots = 5;
// Gold for each thing sold.
constexpr int kSalePrice = 25;
// Gold for each spirit consumed, also when a spirit evolves.
constexpr int kPowerUpPrice = 10;

/// Error codes that the client knows.
constexpr char kInsufficientHardCurrency[] = "2";
// Used when the hero's gold doesn't cover a price.
constexpr char kInsufficientSoftCurrency[] = "5";
constexpr char kCharacterNotFound[] = "7";

/// Returns a copy, so that a refused request doesn't change the data.
Table Copy(const Table& table) {
    // The detour through JSON makes new tables and lists at every depth. Copying the Table alone
    // would still share them with the player's data.
    return Dot::Object("", JSON::Parse(JSON::Stringify(table).value()));
}

/// Returns an entry for editing, and adds it if it is missing.
Table Edit(Table table, const std::string& name) {
    // A value of another type is replaced by an empty table as well.
    if (!table[name].As<Table>()) table.Set(name, Table());
    return *table[name].As<Table>();
}

/// The hero in a request, and the account's hard currency.
class Hero {
public:
    // The id is looked up among the player's heroes; an unknown one must lead to empty data, which
    // Exists tests.
    Hero(const Table& request, const Table& player)
        : id(Dot::String("characterId", request, "")),
          data(Copy(Dot::Object("", Dot::Object("dungeonHeroes", player)[id]))),
          hardCurrency(Dot::Integer("dungeonAccount.hardCurrency", player, 0)) {}

    // Call this before the methods that edit. Stats adds a "stats" entry to empty data, and after
    // that the hero would seem to exist.
    bool Exists() const { return !data.Empty(); }
    // This is const although it may add the entry, because the change is in the contents that data
    // refers to.
    Table Stats() const { return Edit(data, "stats"); }
    /// The name is "general", "equipment" or "spirits".
    Table Record(const std::string& name) const { return Edit(Stats(), name); }
    int Gold() const { return Dot::Integer("gold", Stats(), 0); }
    // The amount may be negative. There is no lower limit here, so callers that charge gold check
    // the balance afterwards.
    void AddGold(int amount) { Stats().Set("gold", Gold() + amount); }
    void Replace(const std::string& record, const Value& value) {
        // A request without this record keeps the stored one.
        if (value.As<Table>()) Stats().Set(record, value);
    }

    // The hard currency is part of the reply even if nothing was bought; it then repeats the old
    // value.
    Table Reply(const Table& result) const {
        return {{"@result", result},
                {"dungeonHeroes", Table{{id, data}}},
                {"dungeonAccount", Table{{"hardCurrency", hardCurrency}}}};
    }

    // Must stay declared before data: members are initialised in this order, and data is looked up
    // by id.
    const std::string id;
    Table data;
    int hardCurrency;
};

/// Removes the things with these unique ids from a list in the record.
void Remove(Table record, const std::string& listName, const List& things) {
    // Builds a new list from the things to keep. Owned uids 3, 4, 5 without uid 4 leave 3, 5. A
    // thing without a uid counts as uid 0.
    List left;
    for (const Value& owned : Dot::Array(listName, record)) {
        const bool isRemoved = std::ranges::any_of(
            things, [&](const Value& thing) { return Dot::Integer("uid", thing, 0) == Dot::Integer("uid", owned, 0); });
        if (!isRemoved) left.Add(owned);
    }
    record.Set(listName, left);
}

/// Appends things to the list. Existing things with the same ids are removed first.
void Add(Table record, const std::string& listName, const List& things) {
    // This turns adding into replacing: if uid 4 is owned and a changed 4 is added, just the new
    // one remains, at the end of the list.
    Remove(record, listName, things);
    List all;
    for (const Value& owned : Dot::Array(listName, record)) all.Add(owned);
    for (const Value& thing : things) all.Add(thing);
    record.Set(listName, all);
}

// Heroes

const Handler getAll("/character/getAll", [](const Table&, const Table& player) -> Table {
    List characters;
    for (const auto& [id, hero] : Dot::Object("dungeonHeroes", player)) {
        // Deleted heroes are null in the data.
        if (hero) characters.Add(hero);
    }
    return {{"@result", Table{{"characters", characters}}}};
});

const Handler create("/character/create", [](const Table& request, const Table& player) -> Table {
    // Takes the lowest unused number from 1 upwards, so with heroes 1 and 3 the new one is 2.
    int free = 1;
    while (Dot::Object("dungeonHeroes", player).Contains(ToText(free))) ++free;
    // The constructor reads the id from a request, so one is made up with the free number. The
    // data is filled in afterwards.
    Hero hero({{"characterId", free}}, player);
    hero.data = {
        {"characterId", free},
        {"properties", request["properties"]},
        {"stats",
         Table{{"gold", 0}, {"stamina", Table{{"max", 20}, {"current", 20}}}, {"general", request["generalRecord"]}}}};
    return hero.Reply({{"character", hero.data}});
});

const Handler remove("/character/delete", [](const Table& request, const Table& player) -> Table {
    const Hero hero(request, player);
    if (!hero.Exists()) return Handler::Fail(kCharacterNotFound);
    // Null marks the hero as deleted.
    return {{"@result", Table()}, {"dungeonHeroes", Table{{hero.id, nullptr}}}};
});

const Handler open("/character/open", [](const Table& request, const Table& player) -> Table {
    const Hero hero(request, player);
    return hero.Exists() ? hero.Reply({{"character", hero.data}}) : Handler::Fail(kCharacterNotFound);
});

const Handler update("/character/update", [](const Table& request, const Table& player) -> Table {
    Hero hero(request, player);
    if (!hero.Exists()) return Handler::Fail(kCharacterNotFound);
    // Only the properties change; the stats have their own requests.
    hero.data.Set("properties", request["properties"]);
    return hero.Reply({});
});

const Handler refillStamina("/character/refillStamina", [](const Table& request, const Table& player) -> Table {
    Hero hero(request, player);
    if (!hero.Exists()) return Handler::Fail(kCharacterNotFound);
    // Charges and tests in one step. With 15 left the result is -5 and the request fails, but the
    // charge was made in this Hero alone and is dropped with it.
    if ((hero.hardCurrency -= kStaminaPrice) < 0) return Handler::Fail(kInsufficientHardCurrency);
    Table stamina = Edit(hero.Stats(), "stamina");
    stamina.Set("current", stamina["max"]);
    return hero.Reply({{"character", hero.data}, {"hardCurrency", hero.hardCurrency}});
});

// Revival changes nothing in the hero's data; the handler just takes the price.
const Handler revive("/character/revive", [](const Table& request, const Table& player) -> Table {
    Hero hero(request, player);
    if (!hero.Exists()) return Handler::Fail(kCharacterNotFound);
    if ((hero.hardCurrency -= kRevivePrice) < 0) return Handler::Fail(kInsufficientHardCurrency);
    return hero.Reply({{"hardCurrency", hero.hardCurrency}});
});

const Handler setGold("/character/debugSetGold", [](const Table& request, const Table& player) -> Table {
    Hero hero(request, player);
    if (!hero.Exists()) return Handler::Fail(kCharacterNotFound);
    hero.Stats().Set("gold", request["gold"]);
    return hero.Reply({{"gold", hero.Gold()}});
});

const Handler setLevel("/character/debugSetLevel", [](const Table& request, const Table& player) -> Table {
    Hero hero(request, player);
    if (!hero.Exists()) return Handler::Fail(kCharacterNotFound);
    // Level and experience belong to the general record, while gold is directly in the stats.
    for (const char* field : {"level", "xp"}) hero.Record("general").Set(field, request[field]);
    return hero.Reply({{"level", request["level"]}, {"xp", request["xp"]}});
});

// Items and spirits

/// Stores "record", sells the things, and adds the gold.
Table Sell(const Table& request, const Table& player, const char* record, const char* list) {
    Hero hero(request, player);
    if (!hero.Exists()) return Handler::Fail(kCharacterNotFound);
    // The record has to be stored before the sale. In the other order, a record from the client
    // that still has the sold things would bring them back.
    hero.Replace(record, request["record"]);
    const List sold = Dot::Array(list, request);
    Remove(hero.Record(record), list, sold);
    // Three things sold add 75 gold.
    hero.AddGold(kSalePrice * static_cast<int>(sold.Size()));
    return hero.Reply({{"record", hero.Record(record)}, {"gold", hero.Gold()}});
}

// Replaces the whole record with the one from the request, then replies with what is stored now.
Table Save(const Table& request, const Table& player, const char* record) {
    Hero hero(request, player);
    if (!hero.Exists()) return Handler::Fail(kCharacterNotFound);
    hero.Replace(record, request["record"]);
    return hero.Reply({{"record", hero.Record(record)}});
}

// "limit" is the name of the field with the number of slots, and "present" is the number assumed
// if the record doesn't have it yet. A first purchase therefore raises items from 10 to 15 and
// spirits from 20 to 25.
Table BuySlots(const Table& request, const Table& player, const char* record, const char* limit, int present) {
    Hero hero(request, player);
    if (!hero.Exists()) return Handler::Fail(kCharacterNotFound);
    if ((hero.hardCurrency -= kSlotPrice) < 0) return Handler::Fail(kInsufficientHardCurrency);
    const int slots = Dot::Integer(limit, hero.Record(record), present) + kBoughtSlots;
    hero.Record(record).Set(limit, slots);
    return hero.Reply({{limit, slots}, {"hardCurrency", hero.hardCurrency}});
}

/// The spirit consumes others, and gains a level or is replaced by another spirit.
Table ChangeSpirit(const Table& request, const Table& player, const char* consumedList, bool evolves) {
    Hero hero(request, player);
    if (!hero.Exists()) return Handler::Fail(kCharacterNotFound);
    const List consumed = Dot::Array(consumedList, request);
    // Consuming three spirits costs 30 gold. With 20 gold the balance becomes -10, and the next
    // line refuses the request.
    hero.AddGold(-kPowerUpPrice * static_cast<int>(consumed.Size()));
    if (hero.Gold() < 0) return Handler::Fail(kInsufficientSoftCurrency);

    // Copied because the next lines edit it, and the table would otherwise still belong to the
    // request.
    Table spirit = Copy(Dot::Object("spirit", request));
    const char* raised = evolves ? "spiritId" : "level";
    // An evolved spirit becomes the one with the next spiritId; otherwise the level goes up by
    // one.
    spirit.Set(raised, Dot::Integer(raised, spirit, 0) + 1);
    // Consumed spirits go first. If the changed spirit has the uid of a consumed one, adding it
    // earlier would let this line remove it again.
    Remove(hero.Record("spirits"), "spirits", consumed);
    Add(hero.Record("spirits"), "spirits", {spirit});
    return hero.Reply({{"record", hero.Record("spirits")}, {"newSpirit", spirit}, {"gold", hero.Gold()}});
}

const Handler sellItems("/equipment/sell", [](const Table& request, const Table& player) {
    return Sell(request, player, "equipment", "items");
});
const Handler sellSpirits("/spirits/sell", [](const Table& request, const Table& player) {
    return Sell(request, player, "spirits", "spirits");
});
// Both update routes store the record in the same way.
const auto saveItems = [](const Table& request, const Table& player) { return Save(request, player, "equipment"); };
const Handler updateItems("/equipment/update", saveItems);
const Handler forceUpdateItems("/equipment/forceUpdate", saveItems);
const auto saveSpirits = [](const Table& request, const Table& player) { return Save(request, player, "spirits"); };
const Handler updateSpirits("/spirits/update", saveSpirits);
const Handler forceUpdateSpirits("/spirits/forceUpdate", saveSpirits);
const Handler buyItemSlots("/equipment/buySlots", [](const Table& request, const Table& player) {
    return BuySlots(request, player, "equipment", "maxItems", 10);
});
const Handler buySpiritSlots("/spirits/buySlots", [](const Table& request, const Table& player) {
    return BuySlots(request, player, "spirits", "maxSpirits", 20);
});
const Handler powerUp("/spirits/powerUp", [](const Table& request, const Table& player) {
    return ChangeSpirit(request, player, "sacrifices", false);
});
const Handler evolve("/spirits/evolve", [](const Table& request, const Table& player) {
    return ChangeSpirit(request, player, "ingredients", true);
});

// Dungeon runs; answers/level/get.json has the level

const Handler complete("/level/complete", [](const Table& request, const Table& player) -> Table {
    // The order matters: the records from the request come first, and the acquired things are
    // added to them. Since Add replaces equal uids, something that the sent record already
    // contains isn't doubled.
    Hero hero(request, player);
    if (!hero.Exists()) return Handler::Fail(kCharacterNotFound);
    for (const char* record : {"equipment", "spirits"}) hero.Replace(record, request[record]);
    Add(hero.Record("equipment"), "items", Dot::Array("acquiredItems", request));
    Add(hero.Record("spirits"), "spirits", Dot::Array("acquiredSpirits", request));
    // The client sends the new totals.
    hero.Stats().Set("gold", request["gold"]);
    // The table shares its contents with the hero, so the following edits also appear in the
    // hero's data of the reply.
    Table general = hero.Record("general");
    general.Set("xp", request["xp"]);
    // Dungeons are keys with the value 1, so completing one again leaves a single entry.
    Edit(general, "completedDungeons").Set(request["dungeonId"].ToText(), 1);
    return hero.Reply({{"gold", hero.Gold()},
                       {"equipment", hero.Record("equipment")},
                       {"spirits", hero.Record("spirits")},
                       {"general", general}});
});

const Handler fail("/level/fail", [](const Table& request, const Table& player) -> Table {
    Hero hero(request, player);
    if (!hero.Exists()) return Handler::Fail(kCharacterNotFound);
    // Here the client sends the gold gained in the run, not a total: 100 owned and 30 acquired
    // give 130.
    hero.AddGold(Dot::Integer("acquiredGold", request, 0));
    return hero.Reply({});
});

// The account

const Handler buyCharacterSlot("/player/buyCharacterSlot", [](const Table&, const Table& player) -> Table {
    const int hardCurrency = Dot::Integer("dungeonAccount.hardCurrency", player, 0) - kSlotPrice;
    if (hardCurrency < 0) return Handler::Fail(kInsufficientHardCurrency);
    // An account without this field counts as having one slot, so the first purchase gives two.
    const int slots = Dot::Integer("characterSlots", player, 1) + 1;
    return {{"characterSlots", slots},
            {"hardCurrency", hardCurrency},
            {"dungeonAccount", Table{{"hardCurrency", hardCurrency}}}};
});

}  // namespace
}  // namespace practice
