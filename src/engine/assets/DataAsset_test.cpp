/*
 * Tests data assets with a described class of its own, Building, which holds a number, a reference
 * to its own kind and a list of records. The files come from test data folders. Besides reading,
 * the tests cover which assets UnloadUnusedAssets() destroys and how faulty files are reported.
 */
#include "engine/assets/DataAsset.h"

#include "engine/assets/ObjectTemplate.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/testing/SceneTest.h"

namespace engine {
namespace {

using testing::ElementsAre;

// A plain record and no object: it lives inside the list of a Building, and its reference to a
// template must still be found when assets are unloaded.
struct Stage {
    DESCRIBE_RECORD(Stage)
    std::string name;
    std::vector<int> costs;
    Ref<ObjectTemplate> look;
};
DESCRIBE_MEMBERS(Stage, name, costs, look)

class Building : public DataAsset {
    DESCRIBE(Building, DataAsset)
public:
    float height = 1;
    Ref<Building> needs;
    std::vector<Stage> stages;
};
DESCRIBE_MEMBERS(Building, height, needs, stages)

class DataAssetTest : public SceneTest {
protected:
    DataAssetTest() { AddAssetFolder(TESTDATA "packaged"); }
};

TEST_F(DataAssetTest, ReadsFieldsAndReferencesInCycles) {
    auto* mill = LoadAsset<Building>("Data/Mill");
    ASSERT_TRUE(mill);
    EXPECT_EQ(mill->height, 12.5f);
    EXPECT_EQ(mill->needs->GetName(), "Farm");
    // Mill and farm need each other, so loading must end although each file names the other.
    EXPECT_EQ(mill->needs->needs, mill);
    ASSERT_EQ(mill->stages.size(), 2);
    EXPECT_THAT(mill->stages[1].costs, ElementsAre(5, 10));
    EXPECT_TRUE(mill->stages[1].look->GetRoot().FindPath("Wheel"));
}

// Gives the scene something that refers to assets, through a list and a table.
class Site : public Component {
    DESCRIBE(Site, Component)
public:
    std::vector<Ref<SceneObject>> looks;
    Table notes;
};
DESCRIBE_MEMBERS(Site, looks, notes)

TEST_F(DataAssetTest, UnloadsWhatWasGivenUpAndIsNotInUse) {
    const Ref<Building> mill = LoadAsset<Building>("Data/Mill");
    const Ref<Building> farm = mill->needs;
    const Ref<ObjectTemplate> look = mill->stages[1].look;
    Site& site = SceneObject::Create("site").Add<Site>();
    // Refers to the root inside the template, not to the template itself; this counts as use of
    // the whole template.
    site.looks = {&look->GetRoot()};
    // The search for used assets meets the table within itself and must still end.
    site.notes.Set("themselves", site.notes);
    farm->GiveUp();
    look->GiveUp();
    UnloadUnusedAssets();
    EXPECT_TRUE(farm && look) << "the mill refers to them";

    mill->GiveUp();
    UnloadUnusedAssets();
    // The test's own Refs don't count as use: they turn null.
    EXPECT_FALSE(mill || farm) << "a cycle keeps nothing alive";
    EXPECT_TRUE(look) << "the site shows it";

    site.looks.clear();
    // Asking by path takes back the earlier GiveUp, though nothing in the scene refers to the
    // template now.
    LoadAsset<ObjectTemplate>("Data/MillLook");
    UnloadUnusedAssets();
    EXPECT_TRUE(look) << "it was asked for again";
    look->GiveUp();
    UnloadUnusedAssets();
    EXPECT_FALSE(look);
    site.notes.Clear();
}

TEST_F(DataAssetTest, RefusesWhatIsNoData) {
    AddAssetFolder(TESTDATA "faulty");
    EXPECT_FALSE(LoadAsset<Building>("Unknown"));
    EXPECT_THAT(TakeErrors(), ElementsAre(R"(Unknown.data.json can't be loaded: there is no data class "Ruin")"));
    EXPECT_FALSE(LoadAsset<Building>("Nameless"));
    EXPECT_THAT(
        TakeErrors(),
        ElementsAre(R"(Nameless.data.json can't be loaded: it doesn't say with "@class" which kind of data it is)"));
    // A faulty field doesn't spoil the rest: height is read, while stages and needs each log an
    // error.
    EXPECT_EQ(LoadAsset<Building>("Partly")->height, 3);
    EXPECT_THAT(TakeErrors(), ElementsAre(R"(Partly.data.json: stages: expected a list, not 2)",
                                          R"(Partly.data.json: needs: nothing is at "Data/Inn")"));
}

}  // namespace
}  // namespace engine
