/*
 * Checks how rewards are read from JSON and how the manager picks a mapping for them. The second
 * part registers a general mapping, an exact one and an invalid one for the same type, then asks
 * for three rewards that each take a different way through the lookup.
 */
#include "platform/rewards/RedeemerManager.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/testing/SceneTest.h"

namespace QZ::Lumox {
namespace {

using testing::ElementsAre;

TEST(RedeemerItem, IsReadFromLongAndShortNames) {
    // The third case mixes both names: "res" wins over "hero", while the empty data and the zero
    // quantity give way to "12" and 2.
    const std::pair<std::string_view, RedeemerItem> cases[] = {
        {R"({"type": "res", "data": "gold", "quantity": 5})", {"res", "gold", 5}},
        {R"({"t": "hero", "n": "12", "q": 1})", {"hero", "12", 1}},
        {R"({"type": "res", "t": "hero", "data": "", "n": "12", "quantity": 0, "q": 2})", {"res", "12", 2}},
        {R"({})", {}},
    };
    for (const auto& [json, item] : cases) EXPECT_EQ(RedeemerItem(JSON::Parse(json)), item) << json;

    const Value list = JSON::Parse(R"([{"t": "a", "q": 1}, 7, {"t": "b"}, {"q": 3}])");
    // Dot::List keeps only valid rewards, so "b" without a quantity and the entry without a type
    // are lost along with the 7. ParseAll() loses just the 7.
    EXPECT_THAT(Dot::List<RedeemerItem>("", list), ElementsAre(RedeemerItem("a", "", 1)));
    EXPECT_EQ(RedeemerItem::ParseAll("", list).size(), 3);
}

// The fixture is its own translator, so a test fills the list and passes itself to the manager.
class RedeemerManagerTest : public SceneTest, public IRedeemerTranslator {
protected:
    std::vector<std::shared_ptr<IRedeemerDisplayMapping>> DisplayMappings() const override { return mappings; }

    std::vector<std::shared_ptr<IRedeemerDisplayMapping>> mappings;
    // A manager of its own rather than the shared instance keeps the mappings of one test out of
    // the next.
    RedeemerManager manager;
};

TEST_F(RedeemerManagerTest, PrefersTheMappingOfTheVeryThing) {
    const auto label = [](const RedeemerItem& item) { return "any " + item.Data; };
    mappings = {
        std::make_shared<RedeemerDynamicDisplayMapping>("res", "*", nullptr, label, Colour::red, Colour::blue),
        std::make_shared<RedeemerStaticDisplayMapping>(JSON::Parse(
            R"({"type": "res", "data": "gold", "texture": "Gold", "label": "Gold!", "color_quantity": {"r": 0}})")),
        std::make_shared<RedeemerStaticDisplayMapping>("res", "iron", "Iron", ""),
    };
    manager.AddRedeemerTranslator(*this);
    const RedeemerItem gold("res", "gold", 1), iron("res", "iron", 1), hero("hero", "12", 1);
    EXPECT_EQ(manager.GetLabel(gold), "Gold!");
    EXPECT_EQ(manager.GetTextureName(gold), "Gold");
    // The JSON sets only red to 0. Green and blue stay at the default of white, which makes cyan.
    EXPECT_EQ(manager.GetQuantityTextColour(gold), Colour::cyan);
    EXPECT_EQ(manager.GetLabel(iron), "any iron") << "a mapping without a label doesn't count";
    // Iron falls back to the general mapping, whose texture function is null, and that gives an
    // empty name.
    EXPECT_EQ(manager.GetTextureName(iron), "");
    EXPECT_EQ(manager.GetBackgroundColour(iron), Colour::blue);
    EXPECT_EQ(manager.GetLabel(hero), "");
    EXPECT_EQ(manager.GetBackgroundColour(hero), Colour::white);
}

}  // namespace
}  // namespace QZ::Lumox
