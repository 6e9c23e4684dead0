/*
 * Checks items, affixes, loot lists, spirits and relic machines against the catalogues, whose
 * models come from the test assets. The Items fixture adds that asset folder and gives short
 * access to item models by id, and LootLists adds helpers that build filter trees in code. Some
 * tests edit catalogue models in place, so within them the order of the steps matters. Expected
 * numbers depend on both the code and the asset values, and a change to either can break a test.
 */
#include "core/bytes/BitStream.h"
#include "core/json/JSON.h"
#include "dungeon/items/GlobalItemData.h"
#include "dungeon/items/ItemCatalogs.h"
#include "dungeon/items/ItemInstance.h"
#include "dungeon/items/RelicMachineModel.h"
#include "dungeon/items/SpiritSet.h"
#include "dungeon/records/ProfileManager.h"
#include "engine/assets/Resources.h"
#include "engine/testing/SceneTest.h"

namespace game {

using testing::AllOf, testing::ElementsAre, testing::Field, testing::HasSubstr, testing::IsEmpty, testing::SizeIs;

class Items : public SceneTest {
protected:
    Items() { AddAssetFolder("src/dungeon/testdata"); }

    // These ids must match the assets in the test data folder.
    static constexpr int32_t kAxe = 401, kMail = 402, kStaff = 403;
    static constexpr int32_t kKeen = 701, kSturdy = 702, kBlunt = 703, kBlessed = 704;

    // Level and rarity are fixed here so that affixes are the only difference between axes.
    static ItemInstance Axe(std::vector<int32_t> affixes) { return {kAxe, 5, eItemRarity::Rare, std::move(affixes)}; }
    static ItemModel& Model(int32_t id) { return *ItemCatalog::Instance().GetModel(id); }
};

TEST_F(Items, AffixesChangeTheItemsOwnModifierOrAddToIt) {
    struct Case {
        std::vector<int32_t> affixes;
        float damage;
        // Empty if no second modifier is expected.
        std::optional<float> health;
    };
    // A level 5 axe has 20 damage.
    const Case cases[] = {
        {{}, 20, {}},
        {{kKeen}, 30, {}},
        {{kKeen, kKeen}, 40, {}},
        {{kKeen, kBlunt, kBlunt}, 0, {}},  // never below nothing
        {{kBlessed, kKeen, kBlunt}, 99, {}},
        {{kSturdy, kSturdy}, 20, 100},
        {{12345}, 20, {}},  // the catalogue has no such affix
    };
    // Percentages are added up before they apply to the base: two Keen of 50% give 20 + 10 + 10 =
    // 40, where compounding would give 45. With Blessed the result is 99, whatever Keen and Blunt
    // contribute. Sturdy affects another stat, so it becomes a modifier of its own and leaves the
    // damage at 20.
    for (const Case& test : cases) {
        const auto modifiers = Axe(test.affixes).GetCombinedModifiers();
        // An assertion rather than an expectation, because the lines below index the list and must
        // not run if it is too short.
        ASSERT_THAT(modifiers, SizeIs(test.health ? 2 : 1));
        EXPECT_EQ(modifiers[0].AffectedStat, eStatType::Damage);
        EXPECT_FLOAT_EQ(modifiers[0].Value, test.damage);
        if (!test.health) continue;
        // The label of an added modifier joins the names of the item and the affix.
        EXPECT_EQ(modifiers[1].Label, "BattleAxe (Sturdy)");
        EXPECT_FLOAT_EQ(modifiers[1].Value, *test.health);
    }
    // The two Sturdy affixes share one line with their sum, at the place of the first one, and
    // Blunt yields no line.
    EXPECT_THAT(Axe({kSturdy, kKeen, kBlunt, kSturdy}).GetAffixDescriptions(),
                ElementsAre("Sturdy: +100 health", "Keen: +50% damage"));
}

TEST_F(Items, AnItemSurvivesItsTableAndItsPacket) {
    ItemInstance axe = Axe({kSturdy, kKeen});
    // Goes through JSON text and not just the table, so the values must also survive being printed
    // and parsed.
    const auto fromTable = ItemInstance::FromHashtable(QZ::JSON::Parse(*QZ::JSON::Stringify(axe.ToHashtable())));
    EXPECT_TRUE(axe.IsEqual(fromTable.get()));

    QZ::BitStream out(64);
    axe.Serialize(out);
    const std::string packet(out.Slice().ToArraySegment());
    // Starts as an empty item, so what IsEqual compares must have come from the packet.
    ItemInstance received;
    QZ::BitStream in(packet);
    received.Serialize(in);
    EXPECT_TRUE(axe.IsEqual(&received));
    // The order of the affixes counts: the same two the other way round are not equal.
    EXPECT_FALSE(Axe({kKeen, kSturdy}).AreAffixesEqual(axe));

    // A peer that promises more affixes than it sends.
    ItemInstance faulty;
    // Without its last four bytes the packet ends before its content does. Reading must throw
    // instead of returning a partly filled item.
    QZ::BitStream cut(packet.substr(0, packet.size() - 4));
    EXPECT_ANY_THROW(faulty.Serialize(cut));
}

TEST_F(Items, ATableWithoutAnIdGetsANewOne) {
    const auto item = ItemInstance::FromHashtable(QZ::JSON::Parse(R"({"itemId": 401, "affixIds": ["701", "x", 702]})"));
    // The numeric string "701" is accepted as an id, while "x" is dropped without stopping the
    // rest of the list.
    EXPECT_THAT(item->AffixIds(), ElementsAre(kKeen, kSturdy));
    EXPECT_NE(item->UID(), 0);
    // The new id has to reach the table too, or the item would get a different one at the next
    // load.
    EXPECT_EQ(QZ::Dot::Integer("uid", item->ToHashtable(), 0), item->UID());
    // Data that is no table still gives an item, with the id 0, so the result can be dereferenced.
    EXPECT_EQ(ItemInstance::FromHashtable("no table")->ItemId(), 0);

    // Spirits differ from items here: without a spirit id there is no object at all, even if other
    // fields are present.
    EXPECT_EQ(SpiritInstance::FromHashtable(QZ::JSON::Parse(R"({"spiritId": 0, "level": 5})")), nullptr);
    const auto spirit = SpiritInstance::FromHashtable(QZ::JSON::Parse(R"({"spiritId": 801})"));
    EXPECT_EQ(spirit->Level, 1);
    EXPECT_NE(spirit->UID(), 0);
    // A copy is the same spirit and keeps its id; only construction from a spirit id or a model
    // draws a new one.
    EXPECT_EQ(SpiritInstance(*spirit).UID(), spirit->UID());
}

TEST_F(Items, TheSellValueGrowsWithLevelAndRarity) {
    EXPECT_EQ(ItemInstance(kAxe, 1, eItemRarity::Common).SellValue(), 12);
    EXPECT_EQ(ItemInstance(kAxe, 10, eItemRarity::Legendary).SellValue(), 90);
}

TEST_F(Items, ARandomItemSpendsItsBudgetOnAffixesThatFit) {
    // The choice is random, so the rules are checked over many rolls.
    for (int i = 0; i < 50; ++i) {
        const auto axe = Model(kAxe).MakeRandomItemInstance(7);
        EXPECT_EQ(axe->Level(), 7);
        // A budget of 4: the unique Keen costs 2 and Sturdy 1. Blessed is too dear, and Blunt fits no item.
        const auto keen = std::ranges::count(axe->AffixIds(), kKeen);
        const auto sturdy = std::ranges::count(axe->AffixIds(), kSturdy);
        EXPECT_LE(keen, 1);
        // The budget must be used up exactly, which leaves two results: four Sturdy (4 * 1), or
        // one Keen and two Sturdy (2 + 2 * 1). Affixes that aren't unique may therefore repeat.
        EXPECT_EQ(keen * 2 + sturdy, 4);
        // Proves that no affix other than these two was rolled.
        EXPECT_EQ(keen + sturdy, std::ssize(axe->AffixIds()));
    }
    EXPECT_THAT(Model(kStaff).MakeRandomItemInstance(1)->AffixIds(), IsEmpty());  // it takes none
    EXPECT_THAT(Model(kMail).MakeRandomItemInstance(1)->AffixIds(), IsEmpty());   // common items have no budget

    // A free affix would never use up the budget, so it has to be left out and reported. With Keen
    // at 9, above the budget of 4, nothing else is affordable and the axe stays without affixes.
    ItemAffixCatalog::Instance().GetModel(kSturdy)->affixBudgetCost = 0;
    ItemAffixCatalog::Instance().GetModel(kKeen)->affixBudgetCost = 9;
    EXPECT_THAT(Model(kAxe).MakeRandomItemInstance(1)->AffixIds(), IsEmpty());
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("The affix Sturdy costs nothing")));
}

TEST_F(Items, OnlyClassesThatCanUseAndWearItFitAnItem) {
    EXPECT_TRUE(Model(kAxe).isClassFit(eClass::Barbarian));
    EXPECT_FALSE(Model(kAxe).isClassFit(eClass::Sorcerer));
    EXPECT_FALSE(Model(kMail).isClassFit(eClass::Sorcerer));  // the art would fit
    // Without art there is nothing to wear, so even the class that passed above is refused.
    Model(kAxe).itemArt = nullptr;
    EXPECT_FALSE(Model(kAxe).isClassFit(eClass::Barbarian));
}

TEST_F(Items, TheServerGetsTheFieldsThatItKnows) {
    // The text is compared whole, so the order of the fields counts as well. The class requirement
    // 2 is the Barbarian bit. Blessed (704) is listed although it is too dear for the budget of a
    // random axe, since allowed affixes ignore the cost; Blunt (703) is missing because it fits no
    // item.
    EXPECT_EQ(QZ::JSON::Stringify(Model(kAxe).GetServerData()),
              R"({"itemName":"BattleAxe","noAffixes":false,"isUnique":false,"minLevel":1,"maxLevel":20,)"
              R"("classRequirement":2,"allowedAffixes":[704,701,702]})");
    const SpiritModel& ember = *SpiritCatalog::Instance().GetModel("Ember");
    // References to other spirits are sent as ids. An ingredient that is needed twice appears
    // twice, as 801 does here.
    EXPECT_EQ(QZ::JSON::Stringify(ember.GetServerData()),
              R"({"internalName":"Ember","maxLevel":20,"rarity":3,"cost":5,"powerConstant":50,"sellConstant":50,)"
              R"("curveId":0,"evolutionResult":801,"evolutionIngredients":[801,801,803]})");
}

/// Loot lists as designers would write them.
class LootLists : public Items {
protected:
    // Makes a node that filters nothing until the caller sets its filter.
    static LootListFilter& Node(eLootNodeType type, float percent, std::vector<Ref<LootListFilter>> children = {}) {
        auto& node = NewAsset<LootListFilter>("node");
        node.nodeType = type;
        node.percentChance = percent;
        node.children = std::move(children);
        return node;
    }
    static LootListFilter& ItemNode(float percent) {
        LootListFilter& node = Node(eLootNodeType::ItemNode, percent);
        // Indexed by rarity: 70% Common and 30% Magic, so this node gives two outcomes.
        node.rarityPercents = {70, 30};
        return node;
    }
    static std::vector<float> WeightsOf(const LootListFilter& root) {
        std::vector<float> weights;
        for (const LootDistribution& outcome : root.GetLootDistribution()) weights.push_back(outcome.weight);
        return weights;
    }
    // The products of percentages aren't exact in binary, hence FloatEq. Pointwise also fails if
    // the number of weights differs.
    static auto Weights(std::vector<float> weights) {
        return testing::Pointwise(testing::FloatEq(), std::move(weights));
    }
};

TEST_F(LootLists, ChancesMultiplyDownTheTree) {
    // Each item node has half the chance, split by rarity: 0.5 * 0.7 = 0.35 and 0.5 * 0.3 = 0.15.
    // Equal outcomes of the two nodes aren't merged.
    EXPECT_THAT(WeightsOf(Node(eLootNodeType::GroupNode, 100, {&ItemNode(50), &ItemNode(50)})),
                Weights({0.35f, 0.15f, 0.35f, 0.15f}));

    LootListFilter& spirits = Node(eLootNodeType::SpiritNode, 100);
    for (const float weight : {20.0f, 80.0f}) {
        auto& pair = NewAsset<SpiritWeightPair>("pair");
        pair.weight = weight;
        spirits.spiritWeightPairs.emplace_back(&pair);
    }
    // The group halves the spirits' shares: 0.5 * 0.2 = 0.1 and 0.5 * 0.8 = 0.4.
    LootListFilter& group = Node(eLootNodeType::GroupNode, 50, {&spirits});
    EXPECT_THAT(WeightsOf(group), Weights({0.1f, 0.4f}));

    // A list may be linked twice.
    auto& list = NewAsset<LootListModel>("list");
    list.filter = &group;
    LootListFilter& half = Node(eLootNodeType::LinkNode, 50);
    LootListFilter& tenth = Node(eLootNodeType::LinkNode, 10);
    half.listLink = tenth.listLink = &list;
    // A link multiplies its own chance with that of the linked root: 0.5 * 0.5 * 0.2 = 0.05 for
    // the first spirit through one link, and 0.1 * 0.5 * 0.2 = 0.01 through the other.
    EXPECT_THAT(WeightsOf(Node(eLootNodeType::GroupNode, 100, {&half, &tenth})), Weights({0.05f, 0.2f, 0.01f, 0.04f}));
}

TEST_F(LootLists, ItemsMustPassEveryFilterAboveThem) {
    LootListFilter& items = ItemNode(100);
    LootListFilter& tagged = Node(eLootNodeType::ClassTagNode, 100, {&items});
    tagged.classTag = eClass::Barbarian;
    LootListFilter& root = Node(eLootNodeType::ClassTagNode, 100, {&tagged});
    root.classTag = eClass::Sorcerer;
    // The type filter sits on the outermost node, two levels above the item node that must respect
    // it.
    root.filterType = eLootFilterType::ItemType;
    root.itemTypeValue = eItemType::BarbarianArmor;

    auto outcomes = root.GetLootDistribution();
    ASSERT_THAT(outcomes, SizeIs(2));
    EXPECT_THAT(outcomes[0].items, ElementsAre(&Model(kMail), &Model(405)));
    // No Magic item passes, yet the outcome stays in the list with its weight and an empty choice.
    EXPECT_THAT(outcomes[1].items, IsEmpty());
    EXPECT_EQ(outcomes[0].classTag, eClass::Sorcerer);  // the outer tag counts

    items.filterType = eLootFilterType::ItemName;
    items.stringValue = "ChainMail";
    // Starting at the inner node leaves the root's type filter out of the path; only the name
    // filter still limits the items.
    outcomes = tagged.GetLootDistribution();
    EXPECT_THAT(outcomes[0].items, ElementsAre(&Model(kMail)));
}

TEST_F(LootLists, TheServerGetsAllOutcomes) {
    LootListFilter& gold = Node(eLootNodeType::GoldNode, 25);
    gold.minGold = GenericFormulaValueModel("Level * 2");
    auto& list = *LootListCatalog::Instance().GetModel("Chest");
    // The shares 0.25 and 0.75 are exact in binary, so the JSON text can be compared literally.
    list.filter = &Node(eLootNodeType::GroupNode, 100, {&gold, &Node(eLootNodeType::EmptyNode, 75)});
    // An empty drop shows as rarity -1, while gold keeps the default rarity 0 and is recognised by
    // its formula. The tag 2147483647 is the value of eClass::Invalid, as no tagged node is
    // involved.
    EXPECT_EQ(QZ::JSON::Stringify(list.GetServerData()),
              R"({"listName":"Chest","classGuarenteeRate":0,"distributions":[)"
              R"({"rarity":0,"items":[],"spirit":0,"minGold":"Level * 2","maxGold":"","taggedClass":2147483647},)"
              R"({"rarity":-1,"items":[],"spirit":0,"minGold":"","maxGold":"","taggedClass":2147483647}],)"
              R"("distributionWeights":[0.25,0.75]})");
}

TEST_F(LootLists, AListThatLinksToItselfEnds) {
    auto& list = NewAsset<LootListModel>("list");
    LootListFilter& link = Node(eLootNodeType::LinkNode, 50);
    link.listLink = &list;
    list.filter = &Node(eLootNodeType::GroupNode, 100, {&Node(eLootNodeType::EmptyNode, 50), &link});
    // The looping branch contributes no outcome, and its half isn't given to the others: the
    // weights add up to 0.5 only.
    EXPECT_THAT(WeightsOf(*list.filter), Weights({0.5f}));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("leads back to itself")));
}

TEST_F(Items, ASpiritsLevelFollowsItsCurve) {
    const SpiritXPCurveModel& curve = *SpiritXPCurveCatalog::Instance().GetModel("Common");
    // The curve's XP values are totals: level 2 starts at exactly 100 and level 3, the last, at
    // 300. Values below or beyond the curve stay at its ends.
    const std::pair<int, int> levels[] = {{-5, 1}, {0, 1}, {99, 1}, {100, 2}, {299, 2}, {300, 3}, {5000, 3}};
    for (const auto& [xp, level] : levels) EXPECT_EQ(curve.LevelForXP(xp), level) << xp;
    const std::pair<int, int> starts[] = {{0, 0}, {2, 100}, {9, 300}};
    for (const auto& [level, xp] : starts) EXPECT_EQ(curve.XPForLevel(level), xp) << level;
    // A curve without any levels must answer 0 instead of reading from an empty list.
    EXPECT_EQ(SpiritXPCurveModel().XPForLevel(1), 0);
}

TEST_F(Items, ASpiritsWorthGrowsWithItsLevel) {
    const SpiritInstance wisp(801, 3);
    // The values are a constant of the spirit times its level: 50 * 3 = 150 to sell and 40 * 3 =
    // 120 to sacrifice. Powering up with four spirits costs 4 * 3 * 100 = 1200.
    EXPECT_EQ(wisp.SellValue(), 150);
    EXPECT_EQ(wisp.SacrificeXPValue(), 120);
    EXPECT_EQ(wisp.CostToPowerUp(4), 1200);
    EXPECT_EQ(wisp.GetScore(), 5);
    EXPECT_EQ(SpiritInstance(802).CostToEvolve(), 6000);
    // The catalogue has no spirit 999, so there is no constant to multiply.
    EXPECT_EQ(SpiritInstance(999).SellValue(), 0);
    // Levels come from the server.
    EXPECT_EQ(SpiritInstance(801, 2'000'000'000).SellValue(), std::numeric_limits<int32_t>::max());
}

TEST_F(Items, ASetHoldsSpiritsInSlots) {
    const auto wisp = std::make_shared<SpiritInstance>(801);
    const auto ember = std::make_shared<SpiritInstance>(802);
    SpiritSet set(5);
    set.SetSpirit(0, wisp);
    set.SetSpirit(2, wisp);
    set.SetSpirit(3, ember);
    // Five slots have the indices 0 to 4, so this call and the next are ignored.
    set.SetSpirit(5, ember);
    set.SetSpirit(-1, ember);
    EXPECT_THAT(set.GetSpiritList(), ElementsAre(wisp, wisp, ember));

    const SpiritSet copy = set;
    // Clears just the first slot that holds the spirit; the other wisp stays in slot 2. Iterating
    // shows empty slots as null, while GetSpiritList leaves them out.
    set.Remove(wisp.get());
    EXPECT_THAT(SpiritList(set.begin(), set.end()), ElementsAre(nullptr, nullptr, wisp, ember, nullptr));
    // The copy has its own slots, so the removal doesn't reach it.
    EXPECT_EQ(copy.GetSpirit(0), wisp);
    EXPECT_EQ(copy.GetSpirit(5), nullptr);
}

TEST_F(Items, ARelicMachineTellsHowManyDrawsThePlayerCanPay) {
    ProfileManager& profile = ProfileManager::Instance();
    profile.SetHardCurrency(10);
    profile.SetSocialCurrency(110);
    // Takes the JSON of one box, or an empty text for a set without boxes.
    const auto machine = [](std::string_view costs) {
        return RelicMachineModel(
            "Relics", QZ::Lumox::GachaSet(QZ::JSON::Parse(R"({"name": "Relics", "version": "1", "boxes": [)" +
                                                          std::string(costs) + "]}")));
    };
    const RelicMachineModel hard = machine(R"({"name": "Box", "hc": {"cost": 3}, "sc": {"cost": 25},
                                               "possiblePrizes": [{"type": "list", "data": "Chest"}]})");
    EXPECT_EQ(hard.displayName, "Relic machine");
    EXPECT_EQ(hard.LumoxPaymentString(), "hc");
    // The box has both prices and hard currency wins: 10 / 3 gives 3 whole draws.
    EXPECT_EQ(hard.NumAvailableTries(), 3);
    EXPECT_THAT(hard.lootLists, ElementsAre(LootListCatalog::Instance().GetModel("Chest")));

    const RelicMachineModel soft = machine(R"({"name": "Box", "sc": {"cost": 25}})");
    EXPECT_EQ(soft.LumoxPaymentString(), "sc");
    // 110 / 25 gives 4, the rest being too little for a fifth draw.
    EXPECT_EQ(soft.NumAvailableTries(), 4);
    EXPECT_THAT(soft.lootLists, IsEmpty());
    // No box means no price, and the count must be 0 without dividing by it.
    EXPECT_EQ(machine("").NumAvailableTries(), 0);
}

TEST_F(Items, StatsHaveTheNamesOfTheItemData) {
    GlobalItemData& data = GlobalItemData::Instance();
    EXPECT_EQ(data.GetStatName(eStatType::MaxHitPoints), "Health");
    // A stat that the data doesn't name gives an empty text.
    EXPECT_EQ(data.GetStatName(eStatType::Range), "");
}

}  // namespace game
