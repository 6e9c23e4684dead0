/*
 * Checks how characters are dressed, tinted, outlined, mounted and merged, and how scenery fades.
 * The asset rules build figure parts on demand from the asset name. LooksTest spawns a hero, and
 * its tests either call the components directly or write to the data cache and let lookup
 * components react. Loads need frames to finish, so a test runs frames, often through Worn, before
 * it looks at the meshes. The last two tests write their own asset files to get loads that end
 * late.
 */
#include "characters/looks/CharacterColorScale.h"
#include "characters/looks/ColorCustomization.h"
#include "characters/looks/CombinedMesh.h"
#include "characters/looks/DynamicVisibilityComponent.h"
#include "characters/looks/HeroColorPresets.h"
#include "characters/looks/MountComponent.h"
#include "characters/looks/lookups/ColorLookups.h"
#include "characters/looks/lookups/HeroEquipmentDataLookup.h"
#include "characters/looks/lookups/PlayerEquipmentDataLookup.h"
#include "characters/looks/lookups/PlayerFashionDataLookUp.h"
#include "characters/looks/lookups/PlayerWingDataLookup.h"
#include "characters/moves/Move.h"
#include "characters/testing/Characters.h"
#include "content/testing/BundlesTest.h"
#include "engine/assets/AssetRule.h"
#include "engine/assets/ObjectTemplate.h"
#include "engine/audio/Sounds.h"
#include "engine/stage/looks/Mesh.h"
#include "engine/standins/Figure.h"
#include "shell/boot/Outline.h"
#include "shell/pools/FXPoolable.h"
#include "ui/testing/GameTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

// The result of FindFigurePart is dereferenced, so a name under this rule has to name a part:
// "Test_IronArmor-prefab" makes a mesh called "Test_IronArmor-prefab Armor".
const AssetRule items("Test_*-prefab", [](const std::string& path) {
    return std::make_unique<ObjectTemplate>(MakeFigurePartition(*FindFigurePart(path), path));
});

// The part is given outright instead of being found from the name. The link brings a second asset,
// the pendant, into the same partition.
const AssetRule suit("Test_Suit", [](const std::string& path) {
    SceneObject& armor = MakeFigurePartition(FigurePart::Armor, path);
    armor.Add<CharacterPartitionLink>().LinkedPartitions = {{"", "Test_Model_Pendant"}};
    return std::make_unique<ObjectTemplate>(armor);
});

const AssetRule pooled("Pooled_*", [](const std::string& path) {
    SceneObject& part = MakeFigurePartition(*FindFigurePart(path), path);
    part.Add<GenericPoolLogic>();
    return std::make_unique<ObjectTemplate>(part);
});

// Gives each test a spawned hero and its avatar. avatar is initialised from hero, so hero has to
// stay declared before it.
class LooksTest : public GameTest {
protected:
    /// The names of the meshes that a partition shows once it has loaded.
    std::vector<std::string> Worn(std::string_view partition) {
        RunFrames(3, 0.01f);
        std::vector<std::string> names;
        // A partition that doesn't exist gives an empty list. A mesh that has loaded but isn't
        // shown is listed as "hidden", so it can't pass for a worn one.
        if (const PartitionObject* worn = avatar.GetPartition(partition)) {
            for (const auto& mesh : worn->MeshObjects) names.push_back(mesh->IsActive() ? mesh->GetName() : "hidden");
        }
        return names;
    }

    DataLookupsCache& data = DataLookupsCache::Instance();
    SceneObject& hero = SpawnCharacter("P001-Variant");
    AvatarComponent& avatar = *hero.Get<AvatarComponent>();
};

TEST_F(LooksTest, APartitionIsReplacedAndBoundToTheCharactersOwnBones) {
    hero.Get<MoveController>()->TransitionTo(CombatantMoveState::kReady);
    // False because the hero already wears this armour.
    EXPECT_FALSE(avatar.LoadEquipment("Armor", "P001_Model_Armor"));
    EXPECT_TRUE(avatar.LoadEquipment("Armor", "Test_Suit"));
    EXPECT_THAT(Worn("Armor"), ElementsAre("Test_Suit Armor", "Test_Model_Pendant Pendant"));
    // Head, weapon, suit and pendant make four.
    EXPECT_EQ(hero.GetAllBelow<SkinnedMeshRenderer>().size(), 4);
    for (const auto* skin : hero.GetAllBelow<SkinnedMeshRenderer>()) {
        // Each bind pose needs its bone, and a bone outside the hero would leave the mesh behind
        // when the hero moves.
        ASSERT_EQ(skin->bones.size(), skin->mesh->bindPoses.size());
        for (const auto& bone : skin->bones) EXPECT_TRUE(bone->IsBelow(hero));
    }
    EXPECT_EQ(SceneObject::FindInScene("Test_Suit(Clone)"), nullptr);
    EXPECT_EQ(hero.Get<Animator>()->GetInteger("State"), 9);
    EXPECT_TRUE(hero.Get<MoveController>()->IsShowingCurrentState());
}

// Alternates two armours so that the pooled one is handed back and worn again twice. Its first
// load registers a copy for the pool, from which later loads are served, yet the mesh name must
// stay the same.
TEST_F(LooksTest, PooledPartsServeEveryWearer) {
    for (const char* asset : {"Pooled_Armor", "P002_Model_Armor", "Pooled_Armor", "P002_Model_Armor", "Pooled_Armor"}) {
        avatar.LoadEquipment("Armor", asset);
        EXPECT_THAT(Worn("Armor"), ElementsAre(asset + std::string(" Armor")));
    }
}

TEST_F(LooksTest, FailedLoadsStillRevealASyncLoadCharacter) {
    auto& variant = *ObjectManager::GetNext(CharacterVariant::PathOf("P002-Variant"))->Get<CharacterVariant>();
    variant.SyncLoad = true;
    variant.InstantiateCharacter(Table{{"Armor", ""}, {"Weapon", "P002_Model_Missing_Weapon"}});
    SceneObject& other = *variant.CharacterInstance();
    RunFramesUntil([&] { return other.Get<AvatarComponent>()->Ready(); });
    // Of the three default meshes one is left: the armour has no asset name and the weapon can't
    // be found.
    EXPECT_EQ(other.GetAllBelow<SkinnedMeshRenderer>().size(), 1);
    EXPECT_TRUE(other.Get<Animator>()->IsEnabled());
    EXPECT_THAT(TakeErrors(),
                testing::IsSupersetOf({"[PartitionObject]Asset name is empty or null!",
                                       "[AvatarComponent]Failed to load asset P002_Model_Missing_Weapon"}));

    // Its next user gets the same body in its default clothes.
    variant.Recycle();
    variant.InstantiateCharacter();
    RunFramesUntil([&] { return other.Get<AvatarComponent>()->Ready(); });
    EXPECT_EQ(variant.CharacterInstance(), &other);
    EXPECT_EQ(other.GetAllBelow<SkinnedMeshRenderer>().size(), 3);
}

TEST_F(LooksTest, AChildPartitionHangsFromItsAnchorBone) {
    SceneObject& anchor = SceneObject::Create("Wing", &hero);
    anchor.SetLocalPosition({1, 2, 3});
    anchor.Add<ChildPartitionAnchorDataComponent>().mAnchorBone = hero.FindName("Chest");
    avatar.LoadEquipment("Wing", "Wing_tianshi-cibang");
    ASSERT_EQ(Worn("Wing").size(), 1);
    const Ref wings = avatar.GetPartition("Wing")->MeshObjects[0];
    EXPECT_EQ(wings->GetParent()->GetName(), "Chest");
    // The anchor's position (1, 2, 3) shows up in the wings' own local position, with x 0.2
    // further on.
    EXPECT_EQ(wings->GetLocalPosition(), Vec3(1.2f, 2, 3));
}

TEST_F(LooksTest, ThereIsOneSilhouetteForEachMeshWhateverIsChanged) {
    avatar.KeepHideColor();
    ColorCustomization::ApplySkinColor(&hero, 2);
    avatar.LoadEquipment("Weapon", "P002_Model_Weapon");
    avatar.RemovePartition("Head");
    RunFramesUntil([&] { return avatar.Ready(); });
    // With the head removed, the armour and the new weapon are left. One silhouette each makes
    // four skinned renderers; a forgotten or doubled silhouette would change the count.
    EXPECT_EQ(hero.GetAllBelow<SkinnedMeshRenderer>().size(), 4);
}

// The outline is set before the dimming and removed after it, so the removal has to cope with a
// material that has changed meanwhile.
TEST_F(LooksTest, ACharacterIsDimmedWhileIrrelevantAndStillLosesItsOutline) {
    auto* armor = avatar.GetPartition("Armor")->MeshObjects[0]->Get<Renderer>();
    SetOutlineTarget(&hero, eOutlineColor::Friendly);
    hero.Get<CharacterColorScale>()->SetIrrelevance(true);
    RunFrame(0.1f);
    EXPECT_EQ(armor->GetMaterial()->Get<float>("_ColorScale"), 0.5f);
    SetOutlineTarget(nullptr, eOutlineColor::None);
    EXPECT_EQ(armor->sharedMaterials.size(), 1);
}

// The data of user 101 dresses the body until it is given to user 102; after that, changes to 101
// mustn't reach it.
TEST_F(LooksTest, ABodyShowsOnlyItsPresentUsersGear) {
    data.CacheData("mainlands.pl.101",
                   Table{{"equip", Table{{"W", "7"}, {"B", "9"}}}, {"wing", Table{{"modelId", 1}}}});
    auto& equipment = hero.Add<PlayerEquipmentDataLookup>();
    auto& wings = hero.Add<PlayerWingDataLookup>();
    equipment.SceneType = wings.SceneType = "mainlands";
    equipment.SetUserId(101);
    wings.SetUserId(101);
    auto& fashion = hero.Add<PlayerFashionDataLookUp>();
    fashion.SceneType = "mainlands";
    fashion.UserId = 101;
    TakePostedSounds();
    // Item 7 leads to the same weapon that a user without one shows in the next test.
    EXPECT_THAT(Worn("Weapon"), ElementsAre("CombineMiner_Model_Weapon Weapon"));
    EXPECT_THAT(Worn("Wing"), ElementsAre("Wing_Raven Wing"));
    EXPECT_THAT(Worn("Brooch"), IsEmpty());
    EXPECT_THAT(TakePostedSounds(), IsEmpty());

    // Once the user is dressed, a change is heard: one sound for the weapon and one for the
    // armour.
    data.CacheData("mainlands.pl.101.equip", Table{{"W", "8"}, {"A", "5"}});
    EXPECT_THAT(TakePostedSounds(), UnorderedElementsAre(HasSubstr("Weapon/Swap"), HasSubstr("Body/Equip")));

    equipment.SetUserId(102);
    wings.SetUserId(102);
    // The body belongs to 102 by now, so head "3" and wing 1 of user 101 must leave the default
    // head on and add no wings.
    data.CacheData("mainlands.pl.101", Table{{"equip", Table{{"H", "3"}}}, {"wing", Table{{"modelId", 1}}}});
    EXPECT_THAT(Worn("Head"), ElementsAre("P001_Model_Head Head"));
    EXPECT_THAT(Worn("Wing"), IsEmpty());
}

TEST_F(LooksTest, ABodyFromThePoolShowsWhatItsUserWearsNow) {
    const auto wear = [&](int64_t user, const Table& equip, const Table& wing) {
        data.CacheData("mainlands.pl." + ToText(user), Table{{"equip", equip}, {"wing", wing}});
    };
    auto& wings = hero.Add<PlayerWingDataLookup>();
    auto& equipment = hero.Add<PlayerEquipmentDataLookup>();
    equipment.SceneType = wings.SceneType = "mainlands";
    const auto lendTo = [&](int64_t user) {
        hero.SetActive(true);
        wings.SetUserId(user);
        equipment.SetUserId(user);
    };
    wear(1, {{"W", "50013"}, {"A", "50023"}}, {{"modelId", 1}});
    wear(2, {{"A", "50023"}}, {});
    lendTo(1);
    EXPECT_THAT(Worn("Weapon"), ElementsAre("Dawnbringer2_Model_Weapon Weapon"));
    EXPECT_THAT(Worn("Wing"), ElementsAre("Wing_Raven Wing"));

    hero.SetActive(false);
    // The wing changes from 1 to 2 while the body is inactive. Lending it to the same user has to
    // read the data afresh, even though the id is the same as before.
    wear(1, {{"W", "50013"}, {"A", "50023"}}, {{"modelId", 2}});
    lendTo(1);
    EXPECT_THAT(Worn("Wing"), ElementsAre("Wing_Dove7 Wing"));

    hero.SetActive(false);
    // User 2 has armour only, so the weapon falls back to the default one and the first user's
    // wings must go.
    lendTo(2);
    EXPECT_THAT(Worn("Weapon"), ElementsAre("CombineMiner_Model_Weapon Weapon"));
    EXPECT_THAT(Worn("Armor"), ElementsAre("DragonPlate3_Model_Armor Armor"));
    EXPECT_THAT(Worn("Wing"), IsEmpty());

    wings.ForgetUser();
    equipment.ForgetUser();
    wear(2, {{"W", "50013"}}, {{"modelId", 1}});
    EXPECT_THAT(Worn("Weapon"), ElementsAre("CombineMiner_Model_Weapon Weapon")) << "a miner has the body now";
    EXPECT_THAT(Worn("Wing"), IsEmpty());
}

TEST_F(LooksTest, AHerosItemsAreLoadedAndTintedWhenTheDataChangesInPlace) {
    // The palette loads in the background and the last checks read colours from it, so the test
    // waits for it here.
    RunFramesUntil([] { return HeroColorPresets::Instance() != nullptr; });
    data.CacheData("bag", Table{{"a", Table{{"economy_id", "Test_IronArmor"}}},
                                {"b", Table{{"economy_id", "Test_GoldArmor"}, {"equipmentColorIndex", 2}}}});
    // EquipItem holds paths into the cache, not item names: "bag.a" leads to economy_id
    // "Test_IronArmor", whose asset is "Test_IronArmor-prefab". The empty head gives the default
    // one.
    data.CacheData("hero.EquipItem", Table{{"Armor", "bag.a"}, {"Head", ""}});
    data.CacheData("colorIndex.skinColorIndex", 3);
    hero.Add<HeroColorDataLookup>().RegisterDataID("colorIndex.skinColorIndex");
    hero.Add<HeroEquipmentDataLookup>().SetDataId_Prefix("hero");
    EXPECT_THAT(Worn("Armor"), ElementsAre("Test_IronArmor-prefab Armor"));
    EXPECT_THAT(Worn("Head"), ElementsAre("MaleWarrior_DefaultHead Head"));

    data.CacheData("hero.EquipItem", Table{{"Armor", "bag.b"}});
    ASSERT_THAT(Worn("Armor"), ElementsAre("Test_GoldArmor-prefab Armor"));
    const Material* material = avatar.GetPartition("Armor")->MeshObjects[0]->Get<Renderer>()->GetMaterial();
    // Indices in the data count from 1 and those of the palette from 0: equipmentColorIndex 2
    // reads preset 1, and skinColorIndex 3 reads preset 2. The skin colour was set before this
    // armour was put on and must carry over to it.
    EXPECT_EQ(material->Get<Colour>("_Tint4"), HeroColorPresets::Instance()->GetEquipmentColor(1));
    EXPECT_EQ(material->Get<Colour>("_Tint1"), HeroColorPresets::Instance()->GetSkinColor(2));
}

TEST_F(LooksTest, LobbyIdlesAlternateWithTheMainOne) {
    hero.Add<PlayerEquipmentDataLookup>().needToTransitionToIdle = true;
    const auto moveName = [&] { return hero.Get<MoveController>()->CurrentMove()->GetName(); };
    const auto secondsUntilChange = [&] {
        int frames = 0;
        // Runs at most 200 frames of 0.1 seconds, so a move that never changes gives 20.0 and
        // fails the check instead of hanging the test. 65 frames give 6.5.
        for (const std::string before = moveName(); moveName() == before && frames < 200; ++frames) RunFrame(0.1f);
        return frames / 10.0;
    };
    RunFrames(2, 0.1f);
    EXPECT_EQ(moveName(), "LobbyIdle");
    // The main idle should last 4.8 to 8.2 seconds and the one after it 0.9 to 2.3, before the
    // main one returns.
    EXPECT_NEAR(secondsUntilChange(), 6.5, 1.7);
    EXPECT_NEAR(secondsUntilChange(), 1.6, 0.7);
    EXPECT_EQ(moveName(), "LobbyIdle");
}

TEST_F(LooksTest, AMountTakesTheRidersStateAndMakesWayForTheNext) {
    auto& rider = hero.Add<MountComponent>();
    EXPECT_TRUE(rider.Mount("Mount", "StandIns/Figures/M001"));
    EXPECT_FALSE(rider.Mount("Mount", "StandIns/Figures/M001"));
    RunFramesUntil([&] { return rider.GetMountObject(); });
    const Ref first = rider.GetMountObject();
    rider.SetDesiredState(1);
    EXPECT_EQ(first->Get<Animator>()->GetInteger("State"), 1);
    rider.Mount("Mount", "StandIns/Figures/M002");
    RunFrames(2, 0.1f);
    // first is a Ref, so it turns null once the old mount is destroyed; a raw pointer couldn't
    // tell.
    EXPECT_FALSE(first);
}

TEST_F(LooksTest, MergedPartsKeepTheirBonesAlsoAfterOneIsSwapped) {
    SceneObject& body = Clone(NewAsset<ObjectTemplate>("body", MakeFigureBody("P003")).GetRoot());
    auto& combined = body.Add<CombinedMesh>();
    combined._CombineTo1Draw = true;
    SceneObject* head = LoadAsset<SceneObject>("P003_Model_Head");
    SceneObject* axe = LoadAsset<SceneObject>("P004_Model_Weapon");
    combined._toCombine = {{.Name = "Head", .GameObject = head},
                           {.Name = "Weapon", .GameObject = LoadAsset<SceneObject>("P003_Model_Weapon")}};
    combined.Refresh(-1, "");
    RunFrame(0.1f);
    combined.SetToCombineGameObjectByRowName("Weapon", axe, "");

    const auto skins = body.GetAllBelow<SkinnedMeshRenderer>();
    ASSERT_EQ(skins.size(), 1);
    const Mesh& mesh = *skins[0]->mesh;
    const auto* axeSkin = axe->GetBelow<SkinnedMeshRenderer>(Search::All);
    EXPECT_EQ(mesh.vertices.size(),
              head->GetBelow<Renderer>(Search::All)->mesh->vertices.size() + axeSkin->mesh->vertices.size());
    // The weapon is the last row, so the last vertex of the merged mesh comes from the axe. Its
    // first bone must be the body's bone of the same name, not the axe's own.
    const std::string lastBone = axeSkin->bones[axeSkin->mesh->boneWeights.back().bones[0]]->GetName();
    EXPECT_EQ(skins[0]->bones[mesh.boneWeights.back().bones[0]], body.FindName(lastBone));
}

TEST_F(LooksTest, SceneryFadesToFortyPercentAndGetsItsMaterialBack) {
    SceneObject& tree = SceneObject::Create("tree");
    auto& bark = NewAsset<Material>("bark");
    auto& renderer = tree.Add<MeshRenderer>();
    renderer.sharedMaterials = {&bark};
    auto& visibility = tree.Add<DynamicVisibilityComponent>();
    RunFrame(0.2f);
    EXPECT_FALSE(visibility.FadeIn());
    // Three calls bring alpha down to 0.4. Two FadeIn calls lead back, of which only the second
    // reports the end.
    for (int i = 0; i < 3; ++i) visibility.FadeOut();
    EXPECT_FLOAT_EQ(renderer.sharedMaterials[0]->GetColour().a, 0.4f);
    EXPECT_FALSE(visibility.FadeIn());
    EXPECT_TRUE(visibility.FadeIn());
    // Compares addresses: the renderer must have its original material again, not a copy that
    // looks the same.
    EXPECT_EQ(renderer.sharedMaterials[0], &bark);
}

using LooksFromBundlesTest = VQ::BundlesTest;

// SlowArmor is asked for first, but the later choice must win: when it arrives, AssetName is
// P002_Model_Armor and the result counts as unwanted.
TEST_F(LooksFromBundlesTest, ALateLoadDoesNotReplaceALaterChoice) {
    WriteAsset("Gear/SlowArmor.template.json", "{}");
    Update();
    auto& avatar = *SpawnCharacter("P001-Variant").Get<AvatarComponent>();
    avatar.LoadEquipment("Armor", "SlowArmor");
    avatar.LoadEquipment("Armor", "P002_Model_Armor");
    // A load has to be outstanding here, or no late arrival would be tested.
    ASSERT_EQ(avatar.GetToLoadCount(), 1);
    RunFramesUntil([&] { return avatar.Ready(); });
    const auto& meshes = avatar.GetPartition("Armor")->MeshObjects;
    ASSERT_EQ(meshes.size(), 1);
    EXPECT_EQ(meshes[0]->GetName(), "P002_Model_Armor Armor");
}

TEST_F(LooksFromBundlesTest, ALinkedAssetTakesTheChosenColourAndNeverJoinsALaterPartition) {
    WriteAsset("Gear/SlowSuit.template.json", R"({
        "@scaffold": false,
        "@components": {"CharacterPartitionLink": {"LinkedPartitions": [{"AssetName": "P002_Model_Armor"}]}}
    })");
    Update();
    auto& avatar = *SpawnCharacter("P001-Variant").Get<AvatarComponent>();
    // The palette registers itself as the instance when it is created. Index 0 is black and 1 is
    // white, so a wrong index shows.
    SceneObject::Create("palette").Add<HeroColorPresets>().m_EquipmentColorPresets = {Colour::black, Colour::white};
    const auto worn = [&] { return avatar.GetPartition("Armor")->MeshObjects; };

    avatar.LoadEquipment("Armor", "SlowSuit");
    // The colour is chosen before the linked armour is there. PartitionObject remembers it, and
    // RegisterMeshObjects tints the armour on arrival.
    avatar.UpdateEquipmentColor("Armor", 1);
    RunFramesUntil([&] { return !worn().empty() && worn()[0]->GetName() == "P002_Model_Armor Armor"; });
    EXPECT_EQ(worn()[0]->Get<Renderer>()->GetMaterial()->Get<Colour>("_Tint4"), Colour::white);

    avatar.LoadEquipment("Armor", "P003_Model_Armor");
    avatar.LoadEquipment("Armor", "SlowSuit");
    // Removing the partition and loading another puts the second SlowSuit out of date, so neither
    // it nor the armour it links to may join the new partition.
    avatar.RemovePartition("Armor");
    avatar.LoadEquipment("Armor", "P004_Model_Armor");
    RunFramesUntil([&] { return avatar.Ready(); });
    // A few more frames give a stray linked load the chance to show up.
    RunFrames(5, 0.01f);
    ASSERT_EQ(worn().size(), 1);
    EXPECT_EQ(worn()[0]->GetName(), "P004_Model_Armor Armor");
}

}  // namespace
}  // namespace game
