/*
 * Follows tuning values from the reply of a practice server to the fields of a described record.
 * The tests set how the server replies to "/tuning" and log in again, since the values are fetched
 * at login. Cart covers a number, text, an enum, sequences and a nested record.
 */
#include "content/data/TuningManager.h"

#include "core/json/Serialization.h"
#include "engine/testing/SceneTest.h"
#include "practice/GameServer.h"

namespace QZ::Lumox {
namespace {

ENUM(eMood, Calm, Angry)

struct Wheel {
    DESCRIBE_RECORD(Wheel)
    static constexpr std::string_view kSerialized = "";

    float maxSize = 1;
};
DESCRIBE_MEMBERS(Wheel, maxSize)

struct Cart {
    DESCRIBE_RECORD(Cart)
    static constexpr std::string_view kSerialized = "";

    int32_t maxSpeed = 1;
    std::string name = "cart";
    eMood mood = eMood::Calm;
    std::vector<int32_t> loads{1, 2, 3};
    std::vector<Wheel> wheels{{}, {}};
    Wheel spare;
};
DESCRIBE_MEMBERS(Cart, maxSpeed, name, mood, loads, wheels, spare)

class TuningManagerTest : public SceneTest {
protected:
    /// At the next login.
    void Load(const List& values) {
        game.Answer("/tuning", [values](const practice::ApiRequest&) { return values; });
        game.LogInAgain();
    }

    practice::GameServer game;
    TuningManager& tuning = TuningManager::Instance();
};

TEST_F(TuningManagerTest, MergesValuesAndGivesThemByPaths) {
    // The 5 is no table and is skipped. The second table replaces a.y alone, so a.x outlives the
    // merge.
    Load({Table{{"a", Table{{"x", 1}, {"y", 2}}}}, 5, Table{{"a", Table{{"y", 3.5}}}, {"b", "yes"}, {"c", true}}});
    EXPECT_EQ(tuning.GetInt("a.x", 0), 1);
    EXPECT_EQ(tuning.GetFloat("a.y", 0), 3.5f);
    EXPECT_EQ(tuning.GetString("b", ""), "yes");
    EXPECT_TRUE(tuning.GetBool("c", false));
    EXPECT_EQ(tuning.GetInt("a.z", 7), 7);
    // An empty reply still clears the values of the login before.
    Load({});
    EXPECT_EQ(tuning.GetInt("a.x", 0), 0);
}

TEST_F(TuningManagerTest, SetsFieldsThatHaveValues) {
    // Field names are in lower case here. "loads" is a table by index, whose "3" lies past the
    // three items, and "wheels" has values for one of two, so the second keeps its default.
    Load({Table{{"cart", Table{{"maxspeed", 9},
                               {"mood", "angry"},
                               {"loads", Table{{"1", 5}, {"3", 6}}},
                               {"wheels", List{Table{{"maxsize", 2}}}},
                               {"spare", Table{{"maxsize", 3}}}}}}});
    Cart cart;
    tuning.Apply(cart, "cart");
    EXPECT_EQ(cart.maxSpeed, 9);
    EXPECT_EQ(cart.name, "cart");
    EXPECT_EQ(cart.mood, eMood::Angry);
    EXPECT_THAT(cart.loads, testing::ElementsAre(1, 5, 3));
    EXPECT_EQ(cart.wheels[0].maxSize, 2);
    EXPECT_EQ(cart.wheels[1].maxSize, 1);
    EXPECT_EQ(cart.spare.maxSize, 3);
}

TEST_F(TuningManagerTest, EndsTheLoginWhenTheValuesCanNotBeHad) {
    game.Fail("/tuning", "^away");
    EXPECT_THROW(game.LogInAgain(), std::runtime_error);
    // The subsystem reports the error first, and then it appears again as the fatal one.
    EXPECT_THAT(TakeErrors(), testing::ElementsAre("SubSystem Error: away", "Lumox Fatal Error: away"));
}

}  // namespace
}  // namespace QZ::Lumox
