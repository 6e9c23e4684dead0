/*
 * Checks the rewards board along both ways its data arrives: with the login, parsed from one JSON
 * text, and in the answer to a step request. Both tests read the manager through its singleton and
 * compare tiles and claims by their ToString() texts. The login data mixes good entries with ones
 * that must be dropped, so the expected lists show the filters at work.
 */
#include "platform/rewards/LoginRewardsManager.h"

#include "core/json/JSON.h"
#include "platform/testing/PlatformTest.h"

namespace QZ::Lumox {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class LoginRewardsTest : public PlatformTest {
protected:
    static std::vector<std::string> TextsOf(const auto& items) {
        std::vector<std::string> texts;
        for (const auto& item : items) texts.push_back(item.ToString());
        return texts;
    }
    /// "claimed", "new" or "".
    std::string StateOf(int x, int y) const {
        bool isNew = false;
        const bool isClaimed = manager.IsTileClaimed(x, y, isNew);
        return isNew ? "new" : isClaimed ? "claimed" : "";
    }

    LoginRewardsManager& manager = LoginRewardsManager::Instance();
};

TEST_F(LoginRewardsTest, ReadsTheBoardWithinItsSize) {
    // The board has 2 rows and 3 columns. Column "3" and row "2" lie just outside it, "x" is no
    // number, and "surprise" and 9 are no tile types, so three tiles remain. Type 1 is Prize by
    // its number, and the 7 among the prizes is skipped because it isn't a table.
    LogIn({{"loginrewards", JSON::Parse(R"({
        "login": {"consecutive": 3},
        "source": {"rows": 2, "columns": 3, "items": {
            "1": {"2": {"type": "mystery", "data": "?"}, "0": {"type": 1, "prizes": [{"t": "res", "q": 5}, 7]},
                  "3": {"type": "Prize"}},
            "0": {"0": {"type": "advance"}, "1": {"type": "surprise"}, "2": {"type": 9}},
            "2": {"0": {"type": "Prize"}}, "x": {"0": {"type": "Prize"}}}},
        "newlyclaimed": [{"x": 1, "y": 2}, {"x": 0, "y": 0}],
        "claimed": [{"x": 1, "y": 2}, {"x": 1, "y": 0}, {"x": -1, "y": 0}, {"x": 2, "y": 0}, 7]})")}});
    EXPECT_EQ(manager.Status().Current.Consecutive, 3);
    EXPECT_THAT(
        TextsOf(manager.Tiles()),
        ElementsAre("(0,0) : Advance -> ", "(1,0) : Prize -> Type:res Data: Quantity:5", "(1,2) : Mystery -> ?"));
    EXPECT_THAT(TextsOf(manager.GetTilesForRow(0)), ElementsAre("(0,0) : Advance -> "));
    // Claims keep the server's order, unlike the tiles, which are sorted.
    EXPECT_THAT(TextsOf(manager.Status().Claimed), ElementsAre("(1,2)", "(1,0)"));

    EXPECT_EQ(StateOf(1, 2), "new");
    EXPECT_EQ(StateOf(1, 0), "claimed");
    EXPECT_EQ(StateOf(0, 0), "") << "new alone isn't claimed";
    // This empties only the list of new claims. The tile (1,2) is in both lists, so it stays
    // claimed.
    manager.ClaimPrizes();
    EXPECT_EQ(StateOf(1, 2), "claimed");
}

TEST_F(LoginRewardsTest, AStepBringsTheNewBoardOrAnError) {
    std::vector<std::string> answers;
    const auto step = [&] {
        manager.ExecuteLoginRewardStep([&](const std::string& error, const Value&) { answers.push_back(error); });
        RunFramesUntil([&] { return !answers.empty(); });
        // Emptying the list makes the next step wait for its own answer instead of stopping at the
        // previous one.
        return std::exchange(answers, {});
    };
    EXPECT_THAT(manager.Tiles(), IsEmpty());
    EXPECT_THAT(step(), ElementsAre(""));
    EXPECT_EQ(manager.Tiles().size(), 2);
    game.Fail("/loginrewards/step", "^not today");
    EXPECT_THAT(step(), ElementsAre("not today"));
    EXPECT_THAT(TakeErrors(), ElementsAre("ExecuteLoginRewardStep Error: not today"));
    // A failed step leaves the earlier board in place.
    EXPECT_EQ(manager.Tiles().size(), 2);
}

}  // namespace
}  // namespace QZ::Lumox
