/*
 * Tests the reading of gacha sets and the way GachaManager fills its state at login and draws from
 * a box. The first test parses a set on its own; the others log in against a practice server whose
 * answers each test can replace. All of them share the one manager instance, so a login must
 * replace what the login before it left. Draws go through Pick, which turns the asynchronous
 * callback into a returned string.
 */
#include "platform/store/GachaManager.h"

#include "core/json/JSON.h"
#include "platform/testing/PlatformTest.h"

namespace QZ::Lumox {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

// Entries of the wrong kind are dropped one by one instead of spoiling the whole set: the 5 among
// the images, the prize without a type, the box that is a number and the box with an empty name.
// Images and the set's prizes come out reversed, while a box's own prizes keep the order sent.
TEST(GachaSet, LeavesOutWhatHasNoName) {
    const GachaSet set(JSON::Parse(R"({"name": "base", "attracts": ["a", 5, "b"],
        "possiblePrizes": [{"type": "x", "data": "1"}, {"data": "2"}, {"type": "y", "data": "3"}],
        "boxes": [{"name": "A", "hc": {"cost": 5}, "possiblePrizes": [{"type": "x"}, {"type": "y"}]},
                  7, {"name": ""}, {"name": "B"}]})"));
    EXPECT_FALSE(set.IsValid()) << "it has no version";
    EXPECT_EQ(set.ToString(), "Name:base Boxes:2 Attracts:b,a PossiblePrizes:y->3,x->1,");
    EXPECT_EQ(set.Boxes[0].ToString(),
              "Name:A Index:0 Multiplier:0 SC:Cost:0 Xp:0 HC:Cost:5 Xp:0 Token:Cost:0 Xp:0 PossiblePrizes:x->,y->,");
    // B is fourth in the sent list, so its index is 3 although it is stored second.
    EXPECT_EQ(set.Boxes[1].Index, 3);
}

class GachaTest : public PlatformTest {
protected:
    /// What came out, or the error.
    std::string Pick(const std::string& set, const std::string& payment) {
        std::string answer;
        manager.PickFromBox("base", set, "single", payment,
                            [&](const std::string& error, const GachaPickResult& result) {
                                answer = error.empty() ? result.Items.at(0).ToString() : error;
                            });
        // The callback writes to a local by reference, so frames must run until it has answered.
        // An empty answer means still waiting.
        RunFramesUntil([&] { return !answer.empty(); });
        return answer;
    }

    GachaManager& manager = GachaManager::Instance();
};

TEST_F(GachaTest, StartsWithWhatTheLoginTellsOrAsks) {
    // The set "other" has neither name nor version and so counts as not sent. Of the two entries
    // for "single" the last one wins, 5 over 1, and the entry without a token name is ignored.
    const Value gacha = JSON::Parse(R"({"sets": {"base": {"name": "spring", "version": "2"}, "other": {}},
        "tokens": [{"token": "single", "count": 1}, {"count": 9}, {"token": "single", "count": 5}]})");
    LogIn({{"gacha", gacha}});
    EXPECT_THAT(TakePaths(), Not(Contains(StartsWith("/gacha/"))));
    EXPECT_EQ(manager.GetGachaSet("base")->Name, "spring");
    EXPECT_EQ(manager.GetGachaSet("other"), nullptr);
    EXPECT_EQ(manager.GetTokenCount("single"), 5);

    // Without gacha data in the login, the values come from the practice server's own answers.
    LogIn({});
    EXPECT_EQ(manager.GetGachaSet("base")->Name, "base");
    EXPECT_EQ(manager.GetTokenCount("single"), 3);
    EXPECT_EQ(manager.GetTokenCount("unknown"), 0);

    // Empty data still counts as an answer: it must clear the earlier sets and counts.
    LogIn({{"gacha", Table{{"sets", Table()}, {"tokens", List()}}}});
    EXPECT_EQ(manager.GetTokenCount("single"), 0) << "those were another player's";
    EXPECT_EQ(manager.GetGachaSet("base"), nullptr);

    game.Answer("/gacha/getTokens",
                [](const practice::ApiRequest&) { return List{Table{{"token", "single"}, {"count", 8}}}; });
    game.Push("GachaManager", "SYNC");
    RunFramesUntil([&] { return manager.GetTokenCount("single") == 8; });
}

TEST_F(GachaTest, EndsTheLoginWhenItCantStart) {
    // This set has a name but no version, so it is invalid and the login fails.
    EXPECT_THAT(FailToLogIn({{"gacha", JSON::Parse(R"({"sets": {"base": {"name": "spring"}}})")}}),
                Contains(HasSubstr("Group base was inproperly formatted")));
    game.Fail("/gacha/getTokens", "^no tokens");
    EXPECT_THAT(FailToLogIn({}), Contains(HasSubstr("getting tokens in Sync. Error:no tokens")));
}

TEST_F(GachaTest, ADrawGivesRewardsOrSaysWhyNot) {
    const std::string gold = "RewardType:res RewardData:gold RewardCount:100";
    // The reply's balance is a token count. Paying with "hc" leaves the 3 tokens alone; paying
    // with "token" takes over the 2.
    game.Answer(
        "/gacha/pick",
        *JSON::Parse(R"({"balance": 2, "items": [{"type": "res", "data": "gold", "count": 100}]})").As<Table>());
    EXPECT_EQ(Pick("base", "hc"), gold);
    EXPECT_EQ(manager.GetTokenCount("single"), 3);
    EXPECT_EQ(Pick("base", "token"), gold);
    EXPECT_EQ(manager.GetTokenCount("single"), 2);

    // A reply without items is a failed draw, even though the request itself succeeded.
    game.Answer("/gacha/pick", {{"items", List()}});
    EXPECT_EQ(Pick("base", "token"), "Couldn't afford the Gacha Spin single-token");
    game.Fail("/gacha/pick", "^closed");
    EXPECT_EQ(Pick("base", "token"), "closed");
    // Empties the record, so that the check below sees just the requests of the next draw. Set
    // names are case-sensitive, and an unknown one is refused before anything is sent.
    TakeRequests();
    EXPECT_EQ(Pick("Base", "token"), "Requested a pick on an unknown set: Base");
    EXPECT_TRUE(TakeRequests().empty());
    EXPECT_EQ(TakeErrors().size(), 3);
}

}  // namespace
}  // namespace QZ::Lumox
