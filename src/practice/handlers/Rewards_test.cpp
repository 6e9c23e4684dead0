/*
 * Plays requests against the practice server's answers and checks what the player owns afterwards.
 * The fixture signs in before each test; Ask sends a request that has to succeed, and IsRefused
 * one that has to fail. Read and the helpers built on it fetch the player's data afresh through a
 * handler that is registered here, so a check sees the state that the earlier requests left. The
 * order of requests within a test therefore matters, and amounts are often compared with a count
 * taken before.
 */
#include "practice/handlers/Rewards.h"

#include "core/json/Dot.h"
#include "practice/Answers.h"
#include "practice/Server.h"

#include <gmock/gmock.h>

namespace practice {
namespace {

using namespace QZ;

// Hands back the whole player, which arrives under "result" in the reply. That is why Read puts
// "result." before its path.
const Handler readPlayer("/test/player",
                         [](const Table&, const Table& player) -> Table { return {{"@result", player}}; });

/// Plays the practice player.
class RewardsTest : public testing::Test {
protected:
    // The member answers has its initializer in the class, so it is ready before this body runs.
    // GoogleTest builds a new fixture for each test, so each one begins with its own sign-in.
    RewardsTest() { Ask("/auth/accountData"); }

    /// Expects a success.
    Table Ask(const std::string& path, const Table& data = {}) {
        const Table reply = answers.Make({.path = path, .data = data}, {});
        // An EXPECT doesn't end the test, so the caller gets the reply even if it holds an error.
        EXPECT_FALSE(reply["err"]) << path << ": " << reply["err"].ToText();
        return reply;
    }
    bool IsRefused(const std::string& path, const Table& data = {}) {
        return bool(answers.Make({.path = path, .data = data}, {})["err"]);
    }

    Value Read(const std::string& path) { return Dot::Find("result." + path, Ask("/test/player")); }
    // The default of -1 tells a missing number from a stored 0, so a wrong path can't pass for an
    // empty balance.
    int ReadNumber(const std::string& path) { return Dot::Integer("", Read(path), -1); }
    int Count(const std::string& currency) { return ReadNumber("res." + currency + ".v"); }

    /// The stack of an item in the bag, or null.
    Value FindStack(const std::string& item) {
        for (const auto& [id, stack] : Dot::Object("", Read("inventory"))) {
            // Stacks in other places, such as a gem in a socket, have the same economy_id and must
            // not be counted or sold.
            if (Dot::String("economy_id", stack, "") == item && Dot::String("location", stack, "") == "bag_items")
                return stack;
        }
        return {};
    }
    int CountItem(const std::string& item) { return Dot::Integer("num", FindStack(item), 0); }
    void SellAll(const std::string& item) {
        const Value stack = FindStack(item);
        // Without a stack there is nothing to sell, and a request without a valid id could fail
        // the test in Ask.
        if (!stack) return;
        Ask("/gaminventory/sellItem", {{"inventoryId", Dot::Find("inventory_id", stack)}, {"num", CountItem(item)}});
    }

    /// Plays the running battle to its end.
    void Fight() {
        const Value id = Read("playstate.Combat.combat_id");
        Ask("/combat/clientCombatReady", {{"combat_id", id}});
        // Offers a skill for actors 0 to 19 in turn, without asking whose turn it is. The state is
        // read anew before each round, and the loop ends only when it is no longer Combat.
        for (int actor = 0; Read("playstate.state") == Value("Combat"); actor = (actor + 1) % 20) {
            Ask("/combat/setSkill", {{"combatId", id}, {"actor", actor}});
            Ask("/combat/lastEventPlayed", {{"combat_id", id}});
        }
    }

    Answers answers{Server::GetFolder("answers")};
};

// The bag has to lose its stack first, so that the reward must create a new one. The fields
// checked at the end show that such a stack is complete and not just a number.
TEST_F(RewardsTest, WhatIsAnnouncedArrivesInAnEmptyBag) {
    const struct {
        const char* path;
        Table data;
        const char* item;
        int count;
    } cases[] = {
        {"/gaminventory/useItem", {{"inventoryId", 16}, {"num", 2}}, "1003", 4},
        {"/campaigns/getChapterReward", {{"chapterName", 1}}, "1001", 10},
        {"/sign_in/drawFirstCharge", {}, "10011", 30},
        {"/vip/buyGift", {{"level", 2}}, "1051", 1},
        {"/mailbox/receiveGift", {{"mailId", 11}}, "1001", 3},
    };
    for (const auto& [path, data, item, count] : cases) {
        // Item 1001 occurs in two cases, so the stack from the earlier one has to go before the
        // later one is counted.
        SellAll(item);
        Ask(path, data);
        const Value stack = FindStack(item);
        EXPECT_EQ(Dot::Integer("num", stack, 0), count) << path;
        for (const char* field : {"inventory_id", "name", "system", "qualityLevel", "price"})
            EXPECT_TRUE(Dot::Find(field, stack)) << path << " " << field;
    }
}

// Ten draws in a row go through all nine goods of the lottery and repeat one, so at least one item
// is won twice in the same reply.
TEST_F(RewardsTest, RewardsOfOneKindAddUpInOneReply) {
    const int gold = Count("gold");
    std::map<std::string, int> before, won;
    for (const char* item : {"1001", "1061", "1006", "1002", "1062", "1071", "6300", "40011", "40021"})
        before[item] = CountItem(item);
    const Table reply = Ask("/lottery/draw", {{"type", "gold"}, {"times", 10}});
    for (const Value& prize : Dot::Array("result.lottery.result", reply))
        won[Dot::String("data", prize, "")] += Dot::Integer("quantity", prize, 0);
    // Besides its prize, each draw for gold gives one 6300, which isn't in the list of prizes. The
    // item can also be a prize, so both have to add up.
    won["6300"] += 10;
    for (const auto& [item, count] : won) EXPECT_EQ(CountItem(item) - before[item], count) << item;
    // Ten draws cost as much as nine: 9 * 1000. None of the prizes is gold, so nothing hides the
    // price.
    EXPECT_EQ(gold - Count("gold"), 9000);
}

TEST_F(RewardsTest, EachTenthDrawForDiamondsBringsAPartnerOfItsChest) {
    const auto draw = [&](const char* chest, int times = 1) {
        std::vector<std::string> partners;
        const Table reply = Ask("/lottery/draw", {{"type", chest}, {"times", times}});
        for (const Value& prize : Dot::Array("result.lottery.result", reply)) {
            if (Dot::String("type", prize, "") == "hero") partners.push_back(Dot::String("data", prize, ""));
        }
        return partners;
    };
    // The tests below depend on this start: the next draw is the tenth, whichever chest it is
    // from.
    ASSERT_EQ(ReadNumber("lottery.hc.total_times"), 9);
    EXPECT_THAT(draw("huo"), testing::ElementsAre("15014"));
    EXPECT_THAT(draw("jin"), testing::IsEmpty());
    EXPECT_EQ(ReadNumber("lottery.hc.total_times"), 11);
    const int shards = CountItem("10011");
    // These are draws 12 to 21, so number 20 brings the partner. As it is the player's own hero,
    // the reply lists shards instead of an entry of type "hero".
    EXPECT_THAT(draw("jin", 10), testing::IsEmpty()) << "the only partner there is the player's own hero";
    EXPECT_EQ(CountItem("10011") - shards, 10);
}

// Stack 71 is the gem in the socket. It must keep its number of 1 while the two new gems form a
// stack of their own in the bag.
TEST_F(RewardsTest, AGemNeverJoinsOneInASocket) {
    SellAll("40031");
    Ask("/gaminventory/debugAdd", {{"economyId", "40031"}, {"num", 2}});
    EXPECT_EQ(ReadNumber("inventory.71.num"), 1);
    EXPECT_EQ(CountItem("40031"), 2);
    EXPECT_EQ(Dot::Integer("combine.need_exp", FindStack("40031"), 0), 3);
}

TEST_F(RewardsTest, CombiningTakesNoMoreGemsThanTheTopLevelNeeds) {
    Ask("/gaminventory/debugAdd", {{"economyId", "40031"}, {"num", 10}});
    const std::string stack = Dot::String("inventory_id", FindStack("40031"), "");
    const int count = CountItem("40031");
    const auto combine = [&](int gems) {
        // The request names the stack once for each gem, so four gems are the same path four
        // times.
        const List offered(std::vector<Value>(gems, "blacksmith.slots.inventory." + stack));
        return Ask("/gems/combine", {{"inventoryId", 71}, {"gems", offered}});
    };
    combine(4);
    EXPECT_EQ(ReadNumber("inventory.71.combine.exp"), 1);
    const Table reply = combine(6);
    EXPECT_EQ(ReadNumber("inventory.71.level"), 3);
    // Ten gems are offered in the two calls, but the stack loses only six, because level 3 is
    // reached with them.
    EXPECT_EQ(CountItem("40031"), count - 6);
    // The client has taken the rest out of its own data.
    EXPECT_EQ(Dot::Integer("result.inventory." + stack + ".num", reply, 0), count - 6);
}

TEST_F(RewardsTest, NothingIsPaidTwice) {
    const std::pair<const char*, Table> claims[] = {
        {"/campaigns/getChapterReward", {{"chapterName", 1}}},
        {"/orvikmaincampaign/getChapterReward", {{"chapterId", 1}, {"stars", 3}}},
        {"/sign_in/drawFirstCharge", {}}};
    for (const auto& [path, data] : claims) {
        Ask(path, data);
        // The same request has just succeeded in Ask, so the refusal can only come from the claim
        // that was stored.
        EXPECT_TRUE(IsRefused(path, data)) << path;
    }
}

// Rewards::Add writes a new total and not a difference. A result worked out at the start of a
// battle would therefore wipe out what came in before its end, if it were stored as it is.
TEST_F(RewardsTest, AVictoryKeepsWhatWasGainedMeanwhile) {
    const int gold = Count("gold"), iron = CountItem("1001");
    Ask("/campaigns/blitz", {{"campaignName", "Campaign_1_1"}});
    // The blitz shows what one victory in this campaign pays, so the test needs no fixed amount.
    const int gain = Count("gold") - gold;
    Ask("/combat/startFirstCombat", {{"campaignName", "Campaign_1_1"}});
    Ask("/sign_in/drawDailyLoginReward");
    // Counted after the daily reward, so that the difference below is the iron of the mail alone.
    const int ironBefore = CountItem("1001");
    Ask("/mailbox/receiveGift", {{"mailId", 11}});
    const int ironOfMail = CountItem("1001") - ironBefore;
    EXPECT_GT(ironOfMail, 0);
    // Without the gain of the blitz, this is the gold that has come in since then, before the
    // battle ends.
    const int gift = Count("gold") - gold - gain;
    EXPECT_GT(gift, 0);
    Fight();
    // The gain counts twice, once for the blitz and once for the battle.
    EXPECT_EQ(Count("gold"), gold + 2 * gain + gift);
    EXPECT_EQ(CountItem("1001"), iron + 10 + ironOfMail);
}

TEST_F(RewardsTest, OnlyAVictoryInTheArenaRaisesTheRank) {
    const Table challenge{{"uid", 51}, {"rank", 30}};
    Ask("/arena/startChallenge", challenge);
    // Leaving the battle counts as a defeat: the log says so, and the rank stays at 41. The
    // victory below takes the rank of the opponent, 30.
    Ask("/combat/exit", {{"combat_id", Read("playstate.Combat.combat_id")}});
    EXPECT_EQ(ReadNumber("arena.info.rank"), 41);
    EXPECT_EQ(Read("practicePvp.arenaLog.4.isWon"), Value(false));
    EXPECT_EQ(ReadNumber("arena.info.usedTimes"), 2);
    Ask("/arena/startChallenge", challenge);
    Fight();
    EXPECT_EQ(ReadNumber("arena.info.rank"), 30);
}

TEST_F(RewardsTest, TheFindsOfEachChallengeLevelArePaidOnce) {
    Ask("/orvikchallengecampaign/enterChapter", {{"level", 1}});
    Ask("/orvikchallengecampaign/complete", {{"campaignId", 2}});
    // Counted after the level is complete, so that the 500 can only come from moving on. Leaving
    // with a reward must then add nothing.
    const int gold = Count("gold");
    Ask("/orvikchallengecampaign/moveToNextLevel");
    EXPECT_EQ(Count("gold"), gold + 500);
    Ask("/orvikchallengecampaign/leaveChapter", {{"reward", true}});
    EXPECT_EQ(Count("gold"), gold + 500);
}

TEST_F(RewardsTest, AVictoryOpensTheNextStageEvenInANewChapter) {
    // The order matters, since each victory has to open the stage that follows, and the last step
    // crosses into chapter 3.
    for (const char* stage : {"Campaign_2_2", "Campaign_2_3", "Campaign_3_1"}) {
        Ask("/combat/startFirstCombat", {{"campaignName", stage}});
        Fight();
        // The character at index 9 is the chapter, such as the first 2 in "Campaign_2_3". This
        // works for chapters of one digit.
        EXPECT_GT(ReadNumber("userCampaignStatus.chapters.normal_chapters.chapter_list." + std::string(1, stage[9]) +
                             ".campaigns." + stage + ".stars"),
                  0)
            << stage;
    }
    Ask("/campaigns/getChapterReward", {{"chapterName", 3}});
}

TEST_F(RewardsTest, ALearnedAllianceSkillIsKept) {
    const int coins = Count("alliance-gold");
    Ask("/alliances/learnSkill", {{"skillName", "PATK"}});
    EXPECT_EQ(ReadNumber("alliance.skill[1].level"), 1);
    EXPECT_EQ(Count("alliance-gold"), coins - 50);
}

TEST_F(RewardsTest, AClashOfHeroesPaysOnceAndThenBeginsAgain) {
    Ask("/clashofheroes/getReward");
    EXPECT_TRUE(IsRefused("/clashofheroes/getReward"));
    const Table lobby = Ask("/clashofheroes/getInfo");
    // The defaults of -1 and true make the checks fail if the fields are missing.
    EXPECT_EQ(Dot::Integer("result.userClashOfHeroes.win", lobby, -1), 0);
    EXPECT_FALSE(Dot::Bool("result.userClashOfHeroes.isGetReward", lobby, true));
}

TEST_F(RewardsTest, OnlyTheFirstNewNameIsFree) {
    const int cash = Count("cash"), diamonds = Count("hc");
    Ask("/account/name", {{"name", "Ada"}});
    EXPECT_EQ(Count("cash"), cash);
    // Spends the cash in steps of 100 until less than one price is left. With 250, two names are
    // paid and 50 remain.
    for (int rest = cash; rest >= 100; rest -= 100) Ask("/account/name", {{"name", "Bea"}});
    EXPECT_EQ(Count("cash"), cash % 100);
    EXPECT_EQ(Count("hc"), diamonds);
    Ask("/account/name", {{"name", "Cleo"}});
    EXPECT_EQ(Count("hc"), diamonds - 300);
    // Neither currency is enough now, so the player must have begun with fewer than 600 diamonds.
    // The refused name must not show up in the places checked below.
    EXPECT_TRUE(IsRefused("/account/name", {{"name", "Dora"}}));
    for (const char* path :
         {"name", "user.name", "heroStats.101.name", "alliance.detailMembers.1.name", "alliance.detail.ownerName"})
        EXPECT_EQ(Read(path), Value("Cleo")) << path;
}

TEST_F(RewardsTest, ALevelAndAPartnerFinishTheTasksThatWaitForThem) {
    // Calls TrainPlayer directly and collects the changes in a table that is never stored, so both
    // calls start from the same experience.
    const auto reach = [&](int experience) {
        const Table result;
        Rewards::TrainPlayer(result, Dot::Object("result", Ask("/test/player")), experience);
        return result;
    };
    EXPECT_FALSE(Dot::Find("tasks", reach(5000)));
    const Table result = reach(40'000);
    // Level 36 begins at 100 * 36 * 35 = 126,000 and level 37 at 133,200, so the player must have
    // 86,000 to 93,199 before the 40,000 are added.
    EXPECT_EQ(Dot::Integer("level", result, 0), 36);
    EXPECT_EQ(Dot::String("tasks.1003.state", result, ""), "finished");

    for (int partner = 15017; Read("tasks.2002.state") == Value("running"); ++partner) {
        // Ends the test if the task never finishes, as the loop has no other bound.
        ASSERT_LE(partner, 15022);
        // The shards have the id of the stat template, so partner 15017 needs item 10017.
        Ask("/gaminventory/debugAdd", {{"economyId", ToText(partner - 5000)}, {"num", 30}});
        if (partner != 15020) Ask("/herostats/summonBuddy", {{"characterId", partner}});
    }
    EXPECT_EQ(ReadNumber("heroStats.10017.star"), 3);
    EXPECT_TRUE(Read("heroStats.10021"));
    // The loop has to stop after 15021, whose summoning finishes the task. One round more would
    // have created 10022.
    EXPECT_FALSE(Read("heroStats.10022"));
}

/// Without it, the client would take the level for 0 and lock what is open.
TEST_F(RewardsTest, TheClientLearnsTheNewLevel) {
    Ask("/campaigns/blitz", {{"campaignName", "Campaign_1_1"}, {"times", 5}});
    const Table reply = Ask("/campaigns/blitz", {{"campaignName", "Campaign_1_1"}, {"times", 5}});
    const List messages = Dot::Array("async", reply);
    const auto isLevelUp = [](const Value& message) { return Dot::Find("message", message) == Value("level-up"); };
    const auto levelUp = std::ranges::find_if(messages, isLevelUp);
    // Has to be an ASSERT, because the next line reads through the iterator.
    ASSERT_NE(levelUp, messages.end());
    EXPECT_EQ(Dot::Integer("payload.levelrewards.xp.last_awarded_level", *levelUp, 0), 31);
}

TEST_F(RewardsTest, PartnersStopAtTheLimitOfTheirGrade) {
    Ask("/herostats/levelUpToBuddy", {{"heroId", 106}, {"level", 5}});
    // The request said 5 and the partner is at 10, so the number isn't the level to reach. One
    // more is refused at the limit.
    EXPECT_EQ(ReadNumber("heroStats.106.stat.level"), 10);
    EXPECT_TRUE(IsRefused("/herostats/levelUpToBuddy", {{"heroId", 106}, {"level", 1}}));
}

}  // namespace
}  // namespace practice
