/*
 * Answers the practice requests that enchant, upgrade, refine and forge equipment, work on gems
 * and sockets, and wear or train wings. Handlers that charge the player build a Workshop, which
 * collects edited items and payments in one result and remembers a failed step as a refusal. They
 * can run on after such a failure, because Workshop::Reply checks for it at the end and sends the
 * refusal in place of the result. Tables and lists share their contents when copied, so setting a
 * field in a nested table changes the item in the result.
 */
#include "core/json/JSON.h"
#include "practice/PlayStates.h"
#include "practice/handlers/Rewards.h"

#include <algorithm>

namespace practice {

namespace {

using namespace QZ;

// Row ids from tables/Smithy.json, and equipment.json and items.json in tables/features/.
constexpr char kIron[] = "1001";
constexpr char kForgeStone[] = "1002";
constexpr char kFeather[] = "1006";
constexpr char kLockStone[] = "1008";
constexpr char kChisel[] = "6081";
constexpr int kTopRefineLevel = 10;
constexpr int kTopGemLevel = 3;
constexpr int kWingExpPerLevel = 100;

/// The names of the kinds in a request, ordered by the fourth digit of the gems' ids.
constexpr std::string_view kGemColours[] = {"Red", "Blue", "Green", "Violet", "Yellow"};

// A missing value counts as 0. An empty path means the value itself, as for the entries of a loop.
int Number(const Value& table, std::string_view path) {
    return Dot::Integer(path, table, 0);
}

/// Collects the changes of a request, or refuses it if the player can't pay for them.
class Workshop {
public:
    explicit Workshop(const Table& player) : player(player) {}

    /// Returns an item for editing. If the player doesn't have it, the request fails.
    Table Edit(const Value& id) {
        const Value item = EditItem(result, player, id.ToText());
        if (item) return *item.As<Table>();
        // The empty table lets the handler run on until it refuses or calls Reply. A later failure
        // replaces this text, so the player sees the last one.
        refusal = "No such item";
        return {};
    }

    void Pay(const std::string& currency, int amount) {
        if (!Rewards::Spend(result, player, currency, amount)) refusal = "You can't afford that";
    }

    void TakeFromStack(const Value& id, int amount) {
        if (!practice::TakeFromStack(result, player, id.ToText(), amount)) refusal = "Not enough materials";
    }

    void Take(const std::string& item, int amount) {
        if (!TakeItem(result, player, item, amount)) refusal = "Not enough materials";
    }

    /// Adds items to the bag. Returns the stack's inventory id.
    std::string Add(const std::string& item, int amount) { return AddItem(result, player, item, amount); }

    /// Creates a gem that is in a socket. Returns its inventory id.
    std::string AddToSocket(const std::string& gem) {
        // A gem in a socket is a stack of its own with one item, so unsocketGem can take it away
        // with TakeFromStack.
        const std::string id = CreateStack(result, player, gem, "socket");
        Edit(id).Set("num", 1);
        return id;
    }

    Table Reply(const Table& more = {}) const {
        if (!refusal.empty()) return Handler::Refuse(refusal);
        for (const auto& [name, value] : more) Rewards::Put(result, name, value);
        return result;
    }

private:
    const Table player, result;
    std::string refusal;
};

// Enchanting

int GetEnchantLevel(const Table& piece) {
    return Number(piece, "enchantments.currentLevel.enchantmentLevel");
}

/// The practice equipment can be enchanted up to level 30.
int GetEnchantCost(int level) {
    // The level is the one to be reached: level 1 costs 380 + 620 = 1000 gold, level 30 costs
    // 12020.
    return 380 * level + 620;
}

// Works out the bonus per level from the piece itself, as the difference between its next and its
// current level. With values 40 and 60, the step is 20, so level 5 gets 100 and shows 120 for
// level 6. Both old entries must be read before either is replaced.
void SetEnchantLevel(const Table& piece, int level) {
    Table data = Dot::Object("enchantments", piece);
    const auto bonus = [&](const char* step) { return Number(Dot::Array("modifiers", data[step])[0], "value"); };
    const int step = bonus("nextLevel") - bonus("currentLevel");
    const auto describe = [&](int n) {
        return Table{{"modifiers", List{Table{{"value", step * n}}, Table{{"value", n}}}},
                     {"enchantmentLevel", n},
                     {"cost", GetEnchantCost(n)}};
    };
    data.Set("currentLevel", describe(level));
    data.Set("nextLevel", describe(level + 1));
}

const Handler enchantAll("/enchantments/enchantAll", [](const Table& request, const Table& player) {
    Workshop shop(player);
    // Adds up the price of every level on the way, for all pieces, to be paid at once. From level
    // 3 to 5, that is 2140 for level 4 and 2520 for level 5, so 4660.
    int cost = 0;
    for (const auto& [id, wanted] : Dot::Object("", JSON::Parse(request["levels"].ToText()))) {
        const Table piece = shop.Edit(id);
        const int level = Number(wanted, "");
        if (level > Number(player, "level")) return Handler::Refuse("Your level is too low");
        for (int reached = GetEnchantLevel(piece) + 1; reached <= level; ++reached) cost += GetEnchantCost(reached);
        SetEnchantLevel(piece, level);
    }
    shop.Pay("gold", cost);
    return shop.Reply();
});

const Handler enchant("/enchantments/enchant", [](const Table& request, const Table& player) {
    Workshop shop(player);
    const Table piece = shop.Edit(request["inventoryId"]);
    const int level = GetEnchantLevel(piece) + 1;
    shop.Pay("gold", GetEnchantCost(level));
    if (request["luckStoneID"]) shop.TakeFromStack(request["luckStoneID"], 1);
    // Every third level requires a luckstone.
    const bool holds = request["luckStoneID"] || level % 3 != 0;
    // The gold is spent even if the attempt fails. Going from 5 to 6 without a luckstone costs
    // 2900 and leaves the piece at 5, since 6 % 3 is 0.
    if (holds) SetEnchantLevel(piece, level);
    return shop.Reply({{"enchant", Table{{"success", holds}}}, {"enchantments", Table{{"success", holds}}}});
});

// Upgrading, refining and forging

const Handler upgrade("/equipment/upgrade", [](const Table& request, const Table& player) {
    constexpr const char* kNames[][2] = {{"Duelist's Blade", "Dawnbringer"},
                                         {"Knight's Mail", "Dragon Plate"},
                                         {"Captain's Helm", "Crown of Winds"},
                                         {"Jade Brooch", "Phoenix Brooch"},
                                         {"Veteran's Medal", "Hero's Medal"}};
    Workshop shop(player);
    Table piece = shop.Edit(request["inventoryId"]);
    const int id = Number(piece, "economy_id");
    // The last two digits of the id are the line and the grade. For an id ending in 32, the
    // upgrade takes 20 iron and two of item 1004, and gives the id ending in 33, the name Crown of
    // Winds and quality 5.
    const int line = id / 10 % 10, grade = id % 10;
    if (line < 1 || line > 5 || grade < 1 || grade > 2) return Handler::Refuse("This piece can't be upgraded");
    shop.Take(kIron, 10 * grade);
    shop.Take(ToText(1002 + grade), 2);
    piece.Set("economy_id", ToText(id + 1));
    piece.Set("name", kNames[line - 1][grade - 1]);
    piece.Set("qualityLevel", grade == 1 ? 3 : 5);
    // Attributes grow in proportion to the grade. Dividing first gives the share of one grade: 200
    // at grade 2 is 100 per grade, so grade 3 gets 300.
    Table raised;
    for (const auto& [name, value] : Dot::Object("Attributes", piece))
        raised.Set(name, Number(value, "") / grade * (grade + 1));
    piece.Set("Attributes", raised);
    // A piece worn in one of these slots also changes the player's looks. This has to follow the
    // new economy_id, which it reads from the piece. Otherwise looks stays empty and adds nothing
    // to the reply.
    Table looks;
    for (const std::string slot : {"Weapon", "Armor", "Head"}) {
        if (Dot::String("equippedItems." + slot, player, "") == "inventory." + request["inventoryId"].ToText())
            looks = ChangeLooks(player, {{"equip", Table{{slot.substr(0, 1), piece["economy_id"]}}}});
    }
    return shop.Reply(looks);
});

// Adds one step of progress, or a whole level if isWholeLevel is set. The fifth line of
// currentLevel is the refine level, which is checked against the limit of 10.
Table Refine(const Table& request, const Table& player, bool isWholeLevel) {
    Workshop shop(player);
    Table refine = Dot::Object("refine", shop.Edit(request["inventoryId"]));
    const List lines = Dot::Array("currentLevel", refine);
    if (Number(lines[4], "value") >= kTopRefineLevel) return Handler::Refuse("This piece is fully refined");
    shop.Take(kIron, Number(request, "materialNum"));
    shop.Pay("hc", Number(request, "hcNum"));
    const int progress = Number(refine, "progress") + 1;
    // With a fullProgress of 5, the step from 4 to 5 completes the level: progress starts again at
    // 0, the first four lines gain 10 each and the fifth gains 1. Any earlier step changes nothing
    // on the piece but its progress.
    const bool isFull = isWholeLevel || progress >= Number(refine, "fullProgress");
    refine.Set("progress", isFull ? 0 : progress);
    for (size_t i = 0; isFull && i < lines.Size(); ++i)
        Dot::Object("", lines[i]).Set("value", Number(lines[i], "value") + (i < 4 ? 10 : 1));
    return shop.Reply();
}

const Handler refine("/refining/refine",
                     [](const Table& request, const Table& player) { return Refine(request, player, false); });

const Handler autoRefine("/refining/autoRefine",
                         [](const Table& request, const Table& player) { return Refine(request, player, true); });

const Handler forge("/refining/forge", [](const Table& request, const Table& player) {
    Workshop shop(player);
    List lines = Dot::Array("forge.currentStats", shop.Edit(request["inventoryId"]));
    shop.Take(kForgeStone, Number(request, "materialNum"));
    shop.Take(kLockStone, Number(request, "protectMaterialNum"));
    shop.Pay("hc", Number(request, "hcNum"));
    const List locked = Dot::Array("lockStats", request);
    for (int i = 0; i < int(lines.Size()); ++i) {
        if (std::ranges::any_of(locked, [&](const Value& index) { return Number(index, "") == i; })) continue;
        // The new quality follows from the old one and the position, without chance. The third
        // line (i = 2) with color 3 gets (3 + 2) % 5 + 1 = 1, and so the value 10. Locked lines,
        // named by their index from 0, never get here.
        const int quality = (Number(lines[i], "color") + i) % 5 + 1;
        lines.Set(i, Table{{"value", 10 * quality}, {"color", quality}});
    }
    return shop.Reply();
});

// Gems

int GetLevel(const Table& gem) {
    return Number(gem, "economy_id") % 10;
}

Table EditSocket(Workshop& shop, const Table& request) {
    return Dot::Object("", Dot::Array("slot", shop.Edit(request["inventoryId"]))[Number(request, "slotNum")]);
}

const Handler openSocket("/socketing/openSocket", [](const Table& request, const Table& player) {
    Workshop shop(player);
    EditSocket(shop, request).Set("open", true);
    shop.Take(kChisel, 1);
    return shop.Reply();
});

const Handler socketGem("/socketing/socketGem", [](const Table& request, const Table& player) {
    Workshop shop(player);
    Table socket = EditSocket(shop, request);
    if (!Dot::Bool("open", socket, false) || socket["gem_id"]) return Handler::Refuse("This socket isn't free");
    const Table gem = shop.Edit(request["gemId"]);
    shop.TakeFromStack(request["gemId"], 1);
    // The gem gets a new inventory id here, since the stack it came from can stay in the bag with
    // fewer gems. The socket has to name the new one.
    socket.Set("gem_id", shop.AddToSocket(gem["economy_id"].ToText()));
    // Without "attribute", by which the client refuses a second gem of the same kind: a piece takes only one kind, so
    // four of its five sockets would stay empty.
    socket.Set("gemInfo", Table{{"unsocketGold", 100 * GetLevel(gem)}});
    return shop.Reply();
});

const Handler unsocketGem("/socketing/unsocketGem", [](const Table& request, const Table& player) {
    Workshop shop(player);
    Table socket = EditSocket(shop, request);
    const Table gem = shop.Edit(socket["gem_id"]);
    shop.Pay("gold", Number(socket, "gemInfo.unsocketGold"));
    shop.TakeFromStack(socket["gem_id"], 1);
    shop.Add(gem["economy_id"].ToText(), 1);
    socket.Remove("gem_id");
    socket.Remove("gemInfo");
    return shop.Reply();
});

/// Each gem gives the target 1 experience. Gems that the highest level doesn't need stay in the bag.
const Handler combine("/gems/combine", [](const Table& request, const Table& player) {
    Workshop shop(player);
    Table target = shop.Edit(request["inventoryId"]);
    const int needed = std::max(Number(target, "combine.need_exp"), 1);
    // With need_exp 4, a level 1 gem can hold up to 4 * (3 - 1) = 8. If it has 3 already, five
    // gems are used up, and it ends at level 3 with 0 left over.
    const int mostExp = needed * (kTopGemLevel - GetLevel(target));
    if (mostExp <= 0) return Handler::Refuse("This gem is flawless already");
    int exp = Number(target, "combine.exp");
    for (const Value& entry : Dot::Array("gems", request)) {
        if (!entry) continue;
        // Entries can be paths that end in the inventory id. Without a dot, rfind gives npos, and
        // npos + 1 is 0, so the whole text is the id.
        const std::string path = entry.ToText(), id = path.substr(path.rfind('.') + 1);
        // The client has already taken all of these gems out of its own data.
        shop.Edit(id);
        // This must not be a break, since the remaining gems still have to go through Edit to come
        // back in the reply.
        if (exp >= mostExp) continue;
        shop.TakeFromStack(id, 1);
        ++exp;
    }
    const int id = Number(target, "economy_id") + exp / needed;
    // The fields of the new kind replace those of the target. The experience left over is set
    // afterwards, so that a description with a combine table of its own can't overwrite it.
    for (const auto& [name, value] : DescribeItem(ToText(id))) target.Set(name, value);
    Dot::Object("combine", target).Set("exp", exp % needed);
    return shop.Reply();
});

const Handler convertAll("/gems/convertAll", [](const Table& request, const Table& player) {
    const auto colour = std::ranges::find(kGemColours, request["type"].ToText());
    if (colour == std::end(kGemColours)) return Handler::Refuse("No such kind of gems");
    // The tens digit picks the colour and the last digit the level: Violet has index 3, so a level
    // 2 gem becomes 40040 + 2 = 40042.
    const int firstId = 40010 + 10 * int(colour - kGemColours);
    Workshop shop(player);
    List conversions;
    int cost = 0;
    for (const Value& id : Dot::Array("inventoryIdList", request)) {
        const Value stack = Dot::Object("inventory", player)[id.ToText()];
        const int count = Number(stack, "num");
        cost += count * Number(stack, "conversionGold");
        shop.TakeFromStack(id, count);
        const std::string to = shop.Add(ToText(firstId + Number(stack, "level")), count);
        conversions.Add(Table{{"fromInventoryId", id}, {"toInventoryId", to}});
    }
    shop.Pay("gold", cost);
    return shop.Reply({{"conversion", Table{{"conversionInfo", conversions}}}});
});

// Wings

Table Wear(const Table& player, const std::string& worn) {
    // Lists all owned wings again with a new state, so the pair worn before loses HaveEquip in the
    // same reply. A text that isn't a number gives modelId 0.
    Table wings;
    for (const auto& [model, wing] : Dot::Object("wingData.list", player))
        wings.Set(model, Table{{"state", model == worn ? "HaveEquip" : "Got"}});
    const Table lead{{"wing", Table{{"modelId", ParseInt32(worn).value_or(0)}}}};
    Table result = ChangeLooks(player, lead);
    result.Set("wingData", Table{{"list", wings}});
    result.Set("buddyinventory", Table{{"pos0", lead}});
    return result;
}

const Handler equipWing("/wing/equip",
                        [](const Table& request, const Table& player) { return Wear(player, request["id"].ToText()); });

const Handler uninstallWing("/wing/uninstall", [](const Table&, const Table& player) { return Wear(player, ""); });

const Handler trainWing("/wing/train", [](const Table& request, const Table& player) {
    const std::string model = request["id"].ToText();
    const Value wing = Dot::Object("wingData.list", player)[model];
    if (!wing) return Handler::Refuse("You don't own these wings");
    Workshop shop(player);
    shop.Take(kFeather, 1);
    // Training gives 25 points, or 50 from exactly 50. Starting at 0, a level takes three
    // feathers: 25, 50, then 100, which raises level and id by 1 and leaves 0.
    const int critical = Number(wing, "exp") == 50 ? 2 : 1;
    const int exp = Number(wing, "exp") + 25 * critical;
    const int levels = exp / kWingExpPerLevel;
    const Table trained{{"id", Number(wing, "id") + levels},
                        {"level", Number(wing, "level") + levels},
                        {"exp", exp % kWingExpPerLevel}};
    return shop.Reply({{"wingData", Table{{"list", Table{{model, trained}}}, {"critical", critical}}}});
});

}  // namespace

}  // namespace practice
