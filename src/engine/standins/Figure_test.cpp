#include "engine/standins/Figure.h"

#include "engine/assets/AssetRule.h"
#include "engine/assets/ObjectTemplate.h"
#include "engine/assets/Resources.h"
#include "engine/stage/animation/Animator.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/standins/FigureLook.h"
#include "engine/testing/SceneTest.h"

#include <set>

namespace engine {
namespace {

// Refuses other names with null, which is what makes "Levels/Unknown" fail to load.
const AssetRule villagers("Levels/*", [](const std::string& path) -> std::unique_ptr<ObjectTemplate> {
    if (!path.ends_with("Ground") && !path.ends_with("Villager")) return nullptr;
    return std::make_unique<ObjectTemplate>(MakeFigure(path));
});

class FigureTest : public SceneTest {
protected:
    SceneObject& figure = Clone(*LoadAsset<SceneObject>("StandIns/Figures/P001"));
    // Reads figure, so it must stay declared after it.
    Animator& animator = *figure.Get<Animator>();
};

TEST_F(FigureTest, RulesMakeWhatNoFileHas) {
    AddAssetFolder("src/engine/assets/testdata/packaged");
    auto* villager = LoadAsset<Animator>("Levels/Villager");
    ASSERT_NE(villager, nullptr);
    EXPECT_EQ(LoadAsset<Animator>("levels/VILLAGER"), villager);
    // The rule accepts "Ground" too and would make a figure with an Animator, so the missing
    // Animator shows that the packaged file came first.
    EXPECT_EQ(LoadAsset<SceneObject>("Levels/Ground")->Get<Animator>(), nullptr);
    EXPECT_EQ(LoadAsset<SceneObject>("Levels/Unknown"), nullptr);
    EXPECT_EQ(LoadAsset<AnimationClip>("Levels/Villager"), nullptr);
}

TEST_F(FigureTest, HasEveryBoneOnce) {
    for (int bone = 0; bone <= int(HumanBone::Jaw); ++bone) EXPECT_NE(animator.GetBone(HumanBone(bone)), nullptr);
    std::set<std::string> names;
    for (std::vector<SceneObject*> open{&figure}; !open.empty();) {
        const SceneObject* object = open.back();
        open.pop_back();
        // The insertion fails for a name already seen, so a duplicate anywhere in the hierarchy is
        // reported by name.
        EXPECT_TRUE(names.insert(object->GetName()).second) << object->GetName();
        open.insert(open.end(), object->GetChildren().begin(), object->GetChildren().end());
    }
}

TEST_F(FigureTest, PartsOfOnePersonMatchAndNeighboursDiffer) {
    const FigureLook hero("Bundles/Player/Variants/P001-Variant-I");
    // Both names shrink to "p001" with seed 113, which picks colour 3. "p001v2" has seed 3602 and
    // picks 5; "p002" has 114 and picks 4.
    EXPECT_EQ(FigureLook("P001_Model_V1_Armor").cloth, hero.cloth);
    EXPECT_NE(FigureLook("P001_Model_V2_Armor").cloth, hero.cloth);
    EXPECT_NE(FigureLook("P002-Variant").cloth, hero.cloth);
    EXPECT_NE(FigureLook("P002-Variant").trade, hero.trade);
    EXPECT_EQ(FigureLook("M003-Variant").kind, FigureLook::Kind::Monster);
    EXPECT_EQ(FigureLook("CombineMiner-Variant").kind, FigureLook::Kind::Miner);
}

TEST_F(FigureTest, FallsWhenItDiesAndRisesGradually) {
    const auto headHeight = [&] { return figure.FindName("HeadNub")->GetPosition().y; };
    animator.SetInteger("State", 4);
    RunFrames(20);
    EXPECT_LT(headHeight(), 0.6f);

    // A state that the graph doesn't name finds a clip, too.
    animator.CrossFade("Base Layer.LobbyIdle.Idle2", 0.5f);
    // Between lying and standing: the pose must blend instead of jumping.
    RunFrames(4);
    EXPECT_GT(headHeight(), 0.7f);
    EXPECT_LT(headHeight(), 1.5f);
    RunFrames(4);
    EXPECT_GT(headHeight(), 1.6f);
}

TEST_F(FigureTest, BurstsEndByThemselvesUnlessTheyLoop) {
    auto& hit = *Clone(*LoadAsset<SceneObject>("StandIns/Effects/fx_hit")).Get<ParticleSystem>();
    auto& aura = *Clone(*LoadAsset<SceneObject>("StandIns/Effects/fx_aura_loop")).Get<ParticleSystem>();
    RunFrames(2);
    EXPECT_TRUE(hit.IsAlive());
    RunFrames(8);
    EXPECT_FALSE(hit.IsAlive());
    EXPECT_TRUE(aura.IsAlive());
}

}  // namespace
}  // namespace engine
