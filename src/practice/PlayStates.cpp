/*
 * Builds the results that move a player between lands, campaigns, challenges and combat. Entering
 * a land or campaign reads its session from a file, puts the player into it and pairs it with a
 * new playstate. EnterCombat stores in the playstate where the player came from and whom they
 * fight, and LeaveCombat reads this to find the way back and to remove beaten enemies.
 */
#include "practice/PlayStates.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/json/JsonParts.h"
#include "practice/Handler.h"
#include "practice/Server.h"

namespace practice {

using namespace QZ;

Value ReadSession(const std::string& name) {
    // A name with a slash gives null, so only files directly in the sessions folder are read.
    if (name.find('/') != name.npos) return {};
    return JsonParts::Read(Server::GetFolder("answers") / "sessions" / (name + ".json"));
}

// The session is passed by value, but tables share their content, so the caller's session gets the
// player.
void AddPlayer(Table session, const Table& player, const std::string& position) {
    Table worn;
    for (const std::string slot : {"Weapon", "Armor", "Head"}) {
        // The slot holds the path of an item in the player's data, not the item itself. The result
        // uses the slot's first letter as key: "W", "A" or "H".
        const std::string item = Dot::String("equippedItems." + slot, player, "");
        if (!item.empty()) worn.Set(slot.substr(0, 1), Dot::Find(item + ".economy_id", player));
    }
    Table players = Dot::Object("pl", session, Table());
    // Needed if the session has no "pl" yet: it links the new table to the session, so that the
    // player set below arrives there.
    session.Set("pl", players);
    const Value& wing = Dot::Find("buddyinventory.pos0.wing", player);
    players.Set(Dot::String("user.uid", player, ""), Table{{"pos", position}, {"equip", worn}, {"wing", wing}});
}

// In every state except "Campaign", the changes go to the land.
Table ChangeLooks(const Table& player, const Table& changes) {
    const bool isCampaign = Dot::String("playstate.state", player, "") == "Campaign";
    const Table players{{Dot::String("user.uid", player, ""), changes}};
    return {{isCampaign ? "campaigns" : "mainlands", Table{{"pl", players}}}};
}

static Table Enter(const Table& player, const std::string& state, const std::string& type, const std::string& name,
                   const std::string& position) {
    const Value session = ReadSession(name);
    if (!session) return Handler::Refuse("The practice server has no answers/sessions/" + name + ".json");
    // A position without a digit from 1 to 9, such as "0,0", counts as none and is sent as an
    // empty text.
    const bool hasPosition = position.find_first_of("123456789") != position.npos;
    AddPlayer(Dot::Object("", session), player, hasPosition ? position : "");
    return {{"playstate", Table{{"state", state}, {"pre_state", List()}}}, {"scenetype", type}, {type, session}};
}

Table EnterLand(const Table& player, const std::string& name, const std::string& position) {
    return Enter(player, "MainLand", "mainlands", name, position);
}

Table EnterCampaign(const Table& player, const std::string& name, const std::string& position) {
    return Enter(player, "Campaign", "campaigns", name, position);
}

// The session file brings back all its NPCs, so those that are null in the player's data are set
// to null again. This works through npcs because it shares its content with the result. If the
// session was refused, npcs is a separate empty table, and the error is returned unchanged.
Table ContinueCampaign(const Table& player, const std::string& position) {
    const Table result = EnterCampaign(player, Dot::String("campaigns.name", player, ""), position);
    Table npcs = Dot::Object("campaigns.npc_list", result, Table());
    const Table remaining = Dot::Object("campaigns.npc_list", player);
    for (const auto& [locator, npc] : remaining) {
        if (!npc) npcs.Set(locator, Value());
    }
    return result;
}

Table ReturnToLand(const Table& player) {
    return EnterLand(player, Dot::String("mainlands.name", player, kHomeland));
}

// Null if no challenge is under way, which is a level below 1.
Value ContinueChallenge(const Table& player) {
    const int level = Dot::Integer("userCampaignStatus.challengeChapters.curLevel", player, 0);
    if (level < 1) return {};
    return Table{{"state", "VKCampaign"}, {"VKCampaign", Table{{"VKlevel", level}}}};
}

Table EnterCombat(const Table& player, const Table& request, int64_t combatId) {
    // A battle may follow directly after another one.
    const std::string state = Dot::String("playstate.state", player, "");
    // In a second battle the state is already "Combat", so the scene is taken from the first one:
    // a player who came from a campaign still returns there.
    std::string scene = state == "Combat" ? Dot::String("playstate.pre_state[1]", player, "") : state;
    // The client reopens the challenge by itself, unless it was restarted during the battle.
    if (scene == "VKCampaign") scene = "MainLand";
    // LeaveCombat needs both texts later: the position to put the player back, and the enemy
    // group, a list in JSON, to remove the beaten.
    const Table combat{{"combat_id", combatId},
                       {"pos", Dot::String("pos", request, "")},
                       {"enemyGroup", Dot::String("enemyGroup", request, "[]")}};
    return {{"playstate", Table{{"state", "Combat"}, {"pre_state", List{"MainLand", scene}}, {"Combat", combat}}}};
}

Table LeaveCombat(const Table& player, bool isWon) {
    const std::string scene = Dot::String("playstate.pre_state[1]", player, "");
    // Has no session to load, so it returns before the steps for position and enemies.
    if (scene == "CityView") return {{"playstate", Table{{"state", "CityView"}}}};
    // After a defeat, the player would stand next to the enemy and immediately fight again.
    const std::string position = isWon ? Dot::String("playstate.Combat.pos", player, "") : "";
    const bool isCampaign = scene == "Campaign";
    const std::string type = isCampaign ? "campaigns" : "mainlands";
    const std::string land = Dot::String("mainlands.name", player, kHomeland);
    Table result = isCampaign ? ContinueCampaign(player, position) : EnterLand(player, land, position);
    // EnterCombat stores "MainLand" instead of this scene, so it's found here only if the
    // playstate was changed after that.
    if (scene == "VKCampaign") result.Set("playstate", ContinueChallenge(player));
    if (!isWon) return result;
    Table npcs = Dot::Object(type + ".npc_list", result, Table());
    const Value beaten = JSON::Parse(Dot::String("playstate.Combat.enemyGroup", player, "[]"));
    // The group ["a","b"] sets a and b to null. In a campaign, ContinueCampaign keeps such nulls
    // for later returns, while EnterLand starts from the file again, so a land lacks only the
    // enemies of this battle.
    for (const Value& locator : Dot::Array("", beaten)) npcs.Set(locator.ToText(), Value());
    return result;
}

}  // namespace practice
