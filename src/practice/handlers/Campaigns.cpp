/*
 * Handles four kinds of campaign: the main map, the challenge levels, the tower and the chapter
 * list. Handlers read the player's data, which stays as it was during a request, and collect their
 * changes in a result table. For a battle, that table is the victory's outcome and goes to
 * StartBattle, so costs, progress and rewards in it depend on winning. Other requests return their
 * changes directly. Progress is addressed by text paths, which small helpers build so that the
 * handlers for one campaign agree on them.
 */
#include "engine/base/text/Format.h"
#include "engine/base/text/Text.h"
#include "gamedata/schema/Scene.h"
#include "practice/Tables.h"
#include "practice/handlers/Rewards.h"

#include <algorithm>

namespace practice {

namespace {

using namespace QZ;
using namespace Rewards;

constexpr int kGoldPerBattle = 300;
constexpr int kExperiencePerBattle = 90;
constexpr int kPlayerExperiencePerBattle = 400;
/// The daily task for winning a battle in any campaign.
constexpr char kBattleTask[] = "1002";

/// Adds gold or diamonds, and lets the client show a message if no screen shows the reward.
void Give(const Table& result, const Table& player, const std::string& currency, int amount) {
    constexpr int kGotGold = 901033, kGotDiamonds = 901034;
    Add(result, player, currency, amount);
    Tell(result, "BroadcastMessageManager", "Words",
         {{"id", currency == "gold" ? kGotGold : kGotDiamonds}, {"param", List{amount}}});
}

/// Gives what this number of victories brings, without the gold.
void Sweep(const Table& result, const Table& player, const List& drops, int times) {
    // Items, team experience and player experience are scaled by the same number: three victories
    // bring 270 for the team and 1200 for the player. Callers add the gold themselves because they
    // report it in different ways.
    for (const Value& item : drops)
        AddItem(result, player, Dot::String("data", item, ""), Dot::Integer("quantity", item, 1) * times);
    TrainTeam(result, player, kExperiencePerBattle * times);
    TrainPlayer(result, player, kPlayerExperiencePerBattle * times);
    CelebrateLevel(result);
}

// The main campaign. All chapters in tables/features/campaigns.json are alike: node 203 is the third one of chapter 2.

constexpr int kVigorPerBattle = 10;

// The last two digits are the node's place in its chapter, so 203 and 1503 are both battles.
// Places that are neither a battle nor an orb are completed without a fight.
bool IsBattle(int node) {
    return node % 100 == 2 || node % 100 == 3 || node % 100 == 6;
}

bool HoldsOrb(int node) {
    return node % 100 == 4 || node % 100 == 5;
}

/// One of each item that the node's details promise.
List GetNodeDrops(int node) {
    const EntityTables<VQ::DataCache::Scene> scenes("Scene");
    for (const auto* row : *scenes->OrvikMainCampaigns()) {
        // The row's text names the items. A node without a row brings none, which still allows the
        // battle.
        if (GetString(row->Id()) == ToText(node)) return MakeItems(GetString(row->AwardIcon()));
    }
    return {};
}

std::string GetChapterPath(int chapter) {
    return Format("userCampaignStatus.normalChapters.{0}", chapter);
}

const Handler moveOnMap("/orvikmaincampaign/moveToCampaign", [](const Table& request, const Table&) {
    const Table result;
    // The current point lies beside the numbered chapters, not within one, and keeps the type that
    // the request sent.
    Put(result, "userCampaignStatus.normalChapters.curPoint", request["campaignId"]);
    return result;
});

const Handler completeNode("/orvikmaincampaign/complete", [](const Table& request, const Table& player) {
    const int node = Dot::Integer("campaignId", request, 0);
    // Node 203 belongs to chapter 2 and is stored at
    // "userCampaignStatus.normalChapters.2.campaigns.203".
    const std::string chapter = GetChapterPath(node / 100), path = Format("{0}.campaigns.{1}", chapter, node);
    if (IsBattle(node)) {
        // The vigor is checked before the battle but taken in the victory's outcome. Battles have
        // no check for an earlier completion, so they can be fought again for the same rewards.
        if (GetAmount(player, "vigor") < kVigorPerBattle) return Handler::Refuse("Not enough vigor");
        const Table won = MakeVictory(player, kGoldPerBattle, kExperiencePerBattle, GetNodeDrops(node));
        TrainPlayer(won, player, kPlayerExperiencePerBattle);
        Add(won, player, "vigor", -kVigorPerBattle);
        Put(won, path, Table{{"complete", 1}, {"star", 3}});
        CountTowards(won, player, kBattleTask);
        return StartBattle("MainCampaignBattle", won);
    }
    const Table result;
    // A node without a battle pays once. A repeated request gets an empty reply, which changes
    // nothing.
    if (Dot::Integer(path + ".complete", player, 0) == 1) return result;
    Put(result, path + ".complete", 1);
    if (HoldsOrb(node)) Put(result, chapter + ".starorbCount", Dot::Integer(chapter + ".starorbCount", player, 0) + 1);
    // One payment of 1000 covers both cases, so an orb node with a box doesn't pay twice.
    if (HoldsOrb(node) || request.Contains("boxId")) Give(result, player, "gold", 1000);
    if (!request.Contains("boxId")) return result;
    // All wishes at a shrine send the same id, so the player gets the iron with the gold.
    constexpr int kGotItem = 901032, kIron = 10;
    AddItem(result, player, "1001", kIron);
    Tell(result, "BroadcastMessageManager", "Words", {{"id", kGotItem}, {"param", List{"Iron", kIron}}});
    return result;
});

const Handler blitzNode("/orvikmaincampaign/blitzCampaign", [](const Table& request, const Table& player) {
    // At least one and at most ten battles. Three of them cost 30 vigor and bring 900 gold; the
    // limit also keeps the products below small.
    const int times = std::clamp(Dot::Integer("times", request, 1), 1, 10);
    if (GetAmount(player, "vigor") < times * kVigorPerBattle) return Handler::Refuse("Not enough vigor");
    const Table result;
    Add(result, player, "vigor", -times * kVigorPerBattle);
    Give(result, player, "gold", times * kGoldPerBattle);
    Sweep(result, player, GetNodeDrops(Dot::Integer("campaignId", request, 0)), times);
    return result;
});

const Handler openStarBox("/orvikmaincampaign/getChapterReward", [](const Table& request, const Table& player) {
    const std::string box =
        Format("{0}.box.{1}", GetChapterPath(Dot::Integer("chapterId", request, 0)), request["stars"]);
    // A box without an entry counts as unopened. The flag is stored in the same reply as the
    // diamonds, so the next request for this box is refused.
    if (Dot::Bool(box, player, false)) return Handler::Refuse("This box is empty");
    const Table result;
    Put(result, box, true);
    Give(result, player, "hc", 20);
    return result;
});

// The challenge. All levels have the same map.

constexpr char kChallenge[] = "userCampaignStatus.challengeChapters";
// Traps write a hero's health here, and healing clears the whole table with null.
constexpr char kWounds[] = "userTeam.zv_challenge_camp.stats_info";
constexpr char kCampPoints[] = "chall-camp-point";

// These numbers are sent to the client as they are, running from 20 for Start to 31 for Altar. The
// order matters: resolveNode uses the first and last as the limits of the range.
enum NodeType { Start = 20, Portal, Normal, Elite, Boss, Box, Empty, Healing, Buff, Debuff, Trap, Altar };

struct ChallengeNode {
    NodeType type;
    const char* position;
    /// The number of the previous node, counted from 1; 0 if there is none.
    int parent;
    // Sent as the node's encounter; 0 for nodes without a fight.
    int monster = 0;
};

// A node's number is its position here plus 1, and the parents refer to these numbers. Inserting a
// row therefore means renumbering the parents after it. The way to the portal is 1, 3, 6, 7, 9,
// 10; the nodes from the box onwards form side branches.
constexpr ChallengeNode kLevel[] = {
    {Start, "-900,-300", 0},     {Box, "-640,-120", 1},  {Normal, "-620,-480", 1, 20001}, {Buff, "-700,190", 2},
    {Altar, "-350,40", 2},       {Trap, "-300,-400", 3}, {Healing, "-20,-260", 6},        {Elite, "-60,220", 5, 20001},
    {Boss, "260,-80", 7, 20002}, {Portal, "560,80", 9},  {Debuff, "220,400", 8},
};

Table EnterLevel(const Table& player, int level) {
    Table nodes;
    for (const ChallengeNode& node : kLevel) {
        const Table record{{"type", node.type},
                           {"pos", node.position},
                           {"pre", List{node.parent}},
                           {"complete", 0},
                           {"reward", List()}};
        if (node.monster) Put(record, "data.encounter", List{node.monster});
        // The size is read before the node is added, so the first one gets "1", as the parents
        // expect.
        nodes.Set(ToText(nodes.Size() + 1), record);
    }
    // Built anew on each entry, with no node completed and the player at the start, which is node
    // 1.
    const Table map{{"campaigns", nodes},
                    {"mapName", "Map_Zhangjieditu_0"},
                    {"curPoint", "1"},
                    {"buffs", Table{{"attack", false}}},
                    {"effect", 0}};
    // Entering an easier level again keeps the record: level 2 after level 5 leaves it at 5.
    const int highest = std::max(Dot::Integer(Format("{0}.maxLevel", kChallenge), player, 0), level);
    const Table result;
    Put(result, kChallenge, Table{{"curLevel", level}, {"maxLevel", highest}, {ToText(level), map}});
    return result;
}

// Returns 0 outside a level, which is also what leaving stores.
int GetLevel(const Table& player) {
    return Dot::Integer(Format("{0}.curLevel", kChallenge), player, 0);
}

std::string GetLevelPath(const Table& player) {
    return Format("{0}.{1}", kChallenge, GetLevel(player));
}

const Handler getChallenge("/orvikchallengecampaign/getInfo", [](const Table&, const Table& player) {
    const Table result;
    const std::string path = Format("{0}.maxLevel", kChallenge);
    // Writes the value back so that the client gets a 0 if the player hasn't entered a level
    // before.
    Put(result, path, Dot::Integer(path, player, 0));
    return result;
});

const Handler enterLevel("/orvikchallengecampaign/enterChapter", [](const Table& request, const Table& player) {
    return EnterLevel(player, Dot::Integer("level", request, 1));
});

/// Gives the player what was found in the current level.
void PayFinds(const Table& result, const Table& player) {
    // Resolving a box or an altar only notes its gold in the node, and this adds it up. With one
    // of each resolved, the player gets 1000. The first reward of a node is the one that counts,
    // and without finds no message is shown.
    int gold = 0;
    for (const auto& [id, node] : Dot::Object(GetLevelPath(player) + ".campaigns", player))
        gold += Dot::Integer("reward[0].quantity", node, 0);
    if (gold > 0) Give(result, player, "gold", gold);
}

const Handler nextLevel("/orvikchallengecampaign/moveToNextLevel", [](const Table&, const Table& player) {
    const Table result = EnterLevel(player, GetLevel(player) + 1);
    // The finds are read from the player's data, where the level being left is still the current
    // one. The new map in the result doesn't affect them.
    PayFinds(result, player);
    return result;
});

const Handler moveInLevel("/orvikchallengecampaign/moveToCampaign", [](const Table& request, const Table& player) {
    if (GetAmount(player, kCampPoints) < 1) return Handler::Refuse("No camp points are left");
    const Table result;
    // Stored as text, like the "1" that EnterLevel sets.
    Put(result, GetLevelPath(player) + ".curPoint", request["campaignId"].ToText());
    Add(result, player, kCampPoints, -1);
    return result;
});

const Handler resolveNode("/orvikchallengecampaign/complete", [](const Table& request, const Table& player) {
    const std::string level = GetLevelPath(player), node = Format("{0}.campaigns.{1}", level, request["campaignId"]);
    // A node that isn't on the map counts as Empty, and the limits keep an odd number within the
    // enumeration.
    const auto type = NodeType(std::clamp<int>(Dot::Integer(node + ".type", player, Empty), Start, Altar));
    const bool isBattle = type == Normal || type == Elite || type == Boss;

    // For a battle, everything below becomes part of the victory, so a defeat doesn't complete the
    // node. For other nodes it is the reply itself.
    const Table result = isBattle ? MakeVictory(player, kGoldPerBattle) : Table();
    Put(result, node + ".complete", 1);
    const Table won = MakeEntry("gold", 500);
    // Noted on the map but not paid yet; PayFinds does that when the player moves on or leaves
    // with the reward.
    if (type == Box || type == Altar) Put(result, node + ".reward", List{won});
    // The altar shows what the player has missed, too.
    if (type == Altar) Put(result, node + ".cards", List{won, MakeItem("1002", 2), MakeEntry("hc", 10)});
    if (type == Buff) Put(result, level + ".buffs.attack", true);
    if (type == Debuff) Put(result, level + ".effect", 1);
    if (type == Trap) Put(result, Format("{0}.101.hp", kWounds), 100);
    if (type == Healing) Put(result, kWounds, Value());
    if (!isBattle) return result;
    // Removes the beaten monsters from the node, as part of the victory.
    Put(result, node + ".data.encounter", List());
    return StartBattle("ChallengeCampaign", result);
});

const Handler leaveLevel("/orvikchallengecampaign/leaveChapter", [](const Table& request, const Table& player) {
    const Table result;
    // The record and the map stay. PayFinds below still finds the level, since it reads the
    // player's data and not this result.
    Put(result, Format("{0}.curLevel", kChallenge), 0);
    // A client that was started during the challenge hasn't entered the land yet.
    if (Dot::String("playstate.state", player, "") == "VKCampaign") Put(result, "playstate.state", "MainLand");
    if (Dot::Bool("reward", request, false)) PayFinds(result, player);
    return result;
});

// The tower

/// Updates the info from "currentLevel". A victory only sets that, since the result screen shows the layer in the info.
Table GetTowerInfo(const Table& player) {
    // A deep copy, because the changes below must not reach the player's data. Without any stored
    // info this starts from an empty table.
    Table info = Dot::Object("", Dot::DeepCopy(Dot::Find("infiniteChallenge.info", player), Table()));
    // The separate number wins over the one in the info. If the info has layer 4 with a record of
    // 6 and "currentLevel" is 7, both become 7.
    const int layer = Dot::Integer("infiniteChallenge.currentLevel", player, Dot::Integer("currentlayer", info, 0));
    info.Set("currentlayer", layer);
    info.Set("highestlayer", std::max(Dot::Integer("highestlayer", info, 0), layer));
    return info;
}

int GetTower(const Table& player, const char* member) {
    // Goes through the updated info, so the handlers calculate with the same layers that the
    // client is shown.
    return Dot::Integer(member, GetTowerInfo(player), 0);
}

/// The total gold for the layers from `first` to `end` - 1.
int GetTowerGold(int first, int end) {
    int gold = 0;
    // Each layer pays 100 times its number: from 3 to an end of 6 that is 300 + 400 + 500 = 1200.
    // If there is nothing to climb, the result is 0.
    for (int layer = first; layer < end; ++layer) gold += 100 * layer;
    return gold;
}

const Handler getTower("/infinitechallenge/getInfo", [](const Table&, const Table& player) -> Table {
    return {{"infiniteChallenge", Table{{"info", GetTowerInfo(player)}}}};
});

const Handler climbTower("/infinitechallenge/startChallenge", [](const Table&, const Table& player) {
    const int layer = GetTower(player, "currentlayer"), gold = GetTowerGold(layer, layer + 1);
    const Table won = MakeVictory(player, gold);
    // The gold is that of the layer just beaten, while "currentLevel" already names the next one.
    // Beating layer 4 shows 400 and stores 5.
    Put(won, "infiniteChallenge", Table{{"currentLevel", layer + 1}, {"award", List{MakeEntry("gold", gold)}}});
    return StartBattle("InfiniteChallenge", won);
});

const Handler sweepTower("/infinitechallenge/sweeptohighest", [](const Table&, const Table& player) {
    // Pays for the layers from the current one up to but not including the highest, where the
    // player then stands. From 1 to 4 that is 600 gold.
    const int highest = GetTower(player, "highestlayer"),
              gold = GetTowerGold(GetTower(player, "currentlayer"), highest);
    const Table info{{"currentlayer", highest}, {"sweepnum", GetTower(player, "sweepnum") - 1}};
    const List award{MakeEntry("gold", gold), MakeEntry("hc", 10)};
    // Both layer numbers must be set. GetTowerInfo prefers "currentLevel", so an old one there
    // would undo the sweep.
    const Table result{{"infiniteChallenge", Table{{"info", info}, {"currentLevel", highest}, {"award", award}}}};
    Add(result, player, "gold", gold);
    Add(result, player, "hc", 10);
    return result;
});

const Handler listTowerAwards("/infinitechallenge/getAllAward", [](const Table&, const Table& player) -> Table {
    // A summary of the layers below the current one. It is only shown; nothing is added to the
    // player's gold here.
    const int gold = GetTowerGold(1, GetTower(player, "currentlayer"));
    return {{"infiniteChallenge", Table{{"allAward", List{MakeEntry("gold", gold), MakeEntry("hc", 10)}}}}};
});

const Handler resetTower("/infinitechallenge/reset", [](const Table&, const Table& player) -> Table {
    // Brings back one sweep and counts the reset. The highest layer isn't mentioned, so that the
    // record remains for the sweep to reach.
    const Table info{{"currentlayer", 1}, {"sweepnum", 1}, {"haveResetNum", GetTower(player, "haveResetNum") + 1}};
    return {{"infiniteChallenge", Table{{"info", info}, {"currentLevel", 1}}}};
});

// The chapter list

/// The path to a chapter in the player's data. Chapters from 101 are hero chapters.
std::string GetListPath(int chapter) {
    return Format("userCampaignStatus.chapters.{0}_chapters.chapter_list.{1}", chapter > 100 ? "hero" : "normal",
                  chapter);
}

// A chapter and a stage within it, both counted from 1. Zeros stand for a name that couldn't be
// read.
struct Stage {
    int chapter = 0;
    int number = 0;

    std::string GetPath() const {
        // Stage 2 of chapter 1 is at
        // "userCampaignStatus.chapters.normal_chapters.chapter_list.1.campaigns.Campaign_1_2".
        return Format("{0}.campaigns.Campaign_{1}_{2}", GetListPath(chapter), chapter, number);
    }
};

/// Reads a stage from a name such as "Campaign_1_2".
Stage ReadStage(const Table& request) {
    const auto parts = Split(request["campaignName"].ToText(), '_');
    // A name without exactly three parts gives the stage 0, 0. A part that isn't a number becomes
    // 0 as well.
    if (parts.size() != 3) return {};
    return {ParseInt32(parts[1]).value_or(0), ParseInt32(parts[2]).value_or(0)};
}

std::string GetStagePath(const Table& request) {
    return ReadStage(request).GetPath();
}

bool Exists(const Stage& stage) {
    // The tables know a stage by its full name, so the numbers are turned back into one.
    const std::string name = Format("Campaign_{0}_{1}", stage.chapter, stage.number);
    const EntityTables<VQ::DataCache::Scene> scenes("Scene");
    return std::ranges::any_of(*scenes->Campaigns(),
                               [&](const auto* row) { return GetString(row->CampaignName()) == name; });
}

/// Unlocks the next stage, which may be the first of the next chapter.
void OpenNextStage(const Table& result, const Table& player, const Stage& won) {
    // After stage 1_2 this tries 1_3 and, if the tables don't have it, 2_1. The first that exists
    // is opened and ends the loop; after the very last stage nothing happens.
    for (const Stage next : {Stage{won.chapter, won.number + 1}, Stage{won.chapter + 1, 1}}) {
        if (!Exists(next)) continue;
        const std::string chapter = GetListPath(next.chapter);
        // Written only for a new chapter, since it would otherwise reset the flag of a claimed
        // reward. claimChapter needs this false value: it takes a missing flag as claimed.
        if (!Dot::Find(chapter, player)) Put(result, chapter, Table{{"number", next.chapter}, {"rewards", false}});
        Put(result, chapter + ".fightable", 1);
        return Put(result, next.GetPath() + ".fightable", 1);
    }
}

constexpr int kVigorPerStage = 6;
constexpr int kItemsPerStage = 5;

const Handler fightStage("/combat/startFirstCombat", [](const Table& request, const Table& player) -> Table {
    const Stage fought = ReadStage(request);
    const std::string path = fought.GetPath();
    const Value& stage = Dot::Find(path, player);
    // The first battle of a new character isn't part of a chapter.
    if (!stage) return {{"@battle", Table{{"name", "SixAgainstSix"}, {"combatType", "FastCampaignBattle"}}}};
    if (GetAmount(player, "vigor") < kVigorPerStage) return Handler::Refuse("Not enough vigor");
    // Drawn before the battle, so the victory is complete when the battle starts.
    const List drops = GetDrops(request["campaignName"].ToText(), kItemsPerStage);
    const Table won = MakeVictory(player, kGoldPerBattle, kExperiencePerBattle, drops);
    TrainPlayer(won, player, kPlayerExperiencePerBattle);
    Add(won, player, "vigor", -kVigorPerStage);
    Put(won, path,
        Table{{"complete", 1}, {"stars", 3}, {"current_times", Dot::Integer("current_times", stage, 0) + 1}});
    // Winning a stage again repeats this without harm, as it sets the same flags.
    OpenNextStage(won, player, fought);
    CountTowards(won, player, kBattleTask);
    return StartBattle("FastCampaignBattle", won);
});

const Handler sweepStage("/campaigns/blitz", [](const Table& request, const Table& player) {
    const int times = std::clamp(Dot::Integer("times", request, 1), 1, 5);
    if (GetAmount(player, "vigor") < kVigorPerStage * times) return Handler::Refuse("Not enough vigor");
    const std::string fights = GetStagePath(request) + ".current_times";
    const List drops = GetDrops(request["campaignName"].ToText(), kItemsPerStage);
    const Table figures = MakeBattleFigures(kGoldPerBattle, kExperiencePerBattle, drops);
    // One set of figures is shown for each battle. All of them have the same drops, which matches
    // Sweep multiplying a single draw: three battles show three equal entries and bring three
    // times the items.
    const List rewards(std::vector<Value>(times, figures));
    const Table result;
    Tell(result, "DataLookupLumoxManager", "rewardData", {{"combat", Table{{"rewards", rewards}}}});
    Put(result, fights, Dot::Integer(fights, player, 0) + times);
    Add(result, player, "vigor", -kVigorPerStage * times);
    Add(result, player, "gold", kGoldPerBattle * times);
    Sweep(result, player, drops, times);
    return result;
});

const Handler resetStage("/campaigns/resetTimes", [](const Table& request, const Table& player) {
    const std::string stage = GetStagePath(request);
    const Table result;
    // If the diamonds don't suffice, the refusal is returned in place of the result.
    if (!Spend(result, player, "hc", 50)) return Handler::Refuse("Not enough diamonds");
    Put(result, stage, Table{{"current_times", 0}, {"buy_times", Dot::Integer(stage + ".buy_times", player, 0) + 1}});
    return result;
});

/// The rewards for a whole chapter, as the client's preview lists them.
List GetChapterRewards(const std::string& chapter) {
    List rewards;
    const auto add = [&](const std::string& type, const flatbuffers::String* id, int count) {
        // Leaves out the columns that a chapter doesn't use, which have a count of 0.
        if (count > 0) rewards.Add(Table{{"type", type}, {"data", GetString(id)}, {"quantity", count}});
    };
    const EntityTables<VQ::DataCache::Scene> scenes("Scene");
    for (const auto* row : *scenes->Chapters()) {
        if (GetString(row->Name()) != chapter) continue;
        rewards.Add(MakeEntry("hc", row->Hc()));
        add("gaminventory", row->ChapterAward1(), row->ChapterAwardNum1());
        add("gaminventory", row->ChapterAward2(), row->ChapterAwardNum2());
        add("gaminventory", row->ChapterAward3(), row->ChapterAwardNum3());
        add("gaminventory", row->ChapterAward4(), row->ChapterAwardNum4());
        add("heroshard", row->HeroShard(), row->ShardCount());
    }
    return rewards;
}

const Handler claimChapter("/campaigns/getChapterReward", [](const Table& request, const Table& player) {
    // The same field serves twice: as a number for the path, and as text to find the chapter's row
    // in the tables.
    const std::string claimed = GetListPath(Dot::Integer("chapterName", request, 0)) + ".rewards";
    // The default is true, so a chapter that the player hasn't opened yet is refused, too.
    if (Dot::Bool(claimed, player, true)) return Handler::Refuse("This reward is claimed already");
    const List rewards = GetChapterRewards(request["chapterName"].ToText());
    // The list is sent for display, and GiveRewards below adds the same items to the player's
    // data.
    const Table result{{"chapterReward", rewards}};
    Put(result, claimed, true);
    GiveRewards(result, player, rewards);
    return result;
});

}  // namespace

}  // namespace practice
