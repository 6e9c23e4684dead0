#include "shell/pools/ObjectManager.h"

#include "engine/assets/Assets.h"
#include "engine/base/Describe.h"
#include "engine/scene/Layers.h"
#include "engine/stage/ParticleSystem.h"
#include "engine/testing/SceneTest.h"
#include "shell/pools/FXPoolable.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

/// Counts how often it was lent and taken back.
class Flame : public Component, public IPoolable {
    DESCRIBE(Flame, Component)
public:
    int lent = 0;
    int returned = 0;
    void OnPoolActivate() override { ++lent; }
    void OnPoolDeactivate() override { ++returned; }
};
DESCRIBE_MEMBERS(Flame)

class Stone : public Component {
    DESCRIBE(Stone, Component)
};
DESCRIBE_MEMBERS(Stone)

class ObjectManagerTest : public engine::SceneTest {};

TEST_F(ObjectManagerTest, LendsFreeCopiesBeforeItMakesNewOnes) {
    ObjectManager::Pool("Flame", 2);
    SceneObject* first = ObjectManager::GetNext("Effects/FLAME", {1, 2, 3});
    EXPECT_EQ(first->GetPosition(), Vec3(1, 2, 3));
    EXPECT_TRUE(first->IsActiveInTree());
    EXPECT_EQ(first->Get<Flame>()->lent, 1);
    SceneObject* second = ObjectManager::GetNext("Flame");
    SceneObject* third = ObjectManager::GetNext("Flame");
    EXPECT_NE(third, first);
    EXPECT_NE(third, second);

    ObjectManager::DestroyManagedObject(second);
    EXPECT_FALSE(second->IsActiveInTree());
    EXPECT_EQ(second->Get<Flame>()->returned, 1);
    EXPECT_EQ(ObjectManager::GetNext("Flame"), second);
}

TEST_F(ObjectManagerTest, TheCallerMayChooseAmongFreeCopies) {
    ObjectManager::Pool("Flame", 3);
    SceneObject* chosen = nullptr;
    const ObjectManager::Chooser last = [&](auto& free) { return chosen = free.back(); };
    SceneObject* object = ObjectManager::GetNext("Flame", Vec3(0), Quat(), last);
    EXPECT_EQ(object, chosen);
    EXPECT_NE(ObjectManager::GetNext("Flame", Vec3(0), Quat(), last), object);
    const ObjectManager::Chooser none = [](auto&) { return nullptr; };
    EXPECT_NE(ObjectManager::GetNext("Flame", Vec3(0), Quat(), none), nullptr);
}

TEST_F(ObjectManagerTest, TakesBackLaterWhenAsked) {
    SceneObject* flame = ObjectManager::GetNext("Flame");
    ObjectManager::DestroyManagedObject(flame, 2);
    RunFrames(3, 0.5f);
    EXPECT_TRUE(flame->IsActiveInTree());
    RunFrames(2, 0.5f);
    EXPECT_FALSE(flame->IsActiveInTree());
    EXPECT_EQ(flame->Get<Flame>()->returned, 1);
}

TEST_F(ObjectManagerTest, LeavesTheNextUserWhatTheLastOneHadGivenBackTwice) {
    SceneObject* flame = ObjectManager::GetNext("Flame");
    ObjectManager::DestroyManagedObject(flame, 2);
    ObjectManager::DestroyManagedObject(flame);
    EXPECT_EQ(ObjectManager::GetNext("Flame"), flame);
    RunFrames(3, 1);
    EXPECT_TRUE(flame->IsActiveInTree());
}

TEST_F(ObjectManagerTest, SavesMemoryWhenItShould) {
    ObjectManager::SetPolicy(ObjectManager::ePolicy::SaveMemory);
    const Ref flame = ObjectManager::GetNext("Flame");
    RunFrames(7, 1);
    ObjectManager::DestroyManagedObject(flame.Get());
    RunFrames(4, 1);
    EXPECT_EQ(ObjectManager::GetNext("Flame"), flame.Get());
    ObjectManager::DestroyManagedObject(flame.Get());
    RunFrames(6, 1);
    EXPECT_FALSE(flame);
}

TEST_F(ObjectManagerTest, DestroysWhatIsNotItsOwn) {
    EXPECT_EQ(ObjectManager::GetNext("Stone"), nullptr);
    const Ref stone = &SceneObject::Create("Stone");
    ObjectManager::DestroyManagedObject(stone.Get());
    RunFrames(1);
    EXPECT_FALSE(stone);

    ObjectManager::DestroyManagedObject(nullptr);
    EXPECT_EQ(ObjectManager::GetNext("NoSuchThing"), nullptr);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("is null"), HasSubstr("NoSuchThing")));
}

TEST_F(ObjectManagerTest, KeepsAPoolWhoseCopiesAreInUseUnlessForced) {
    const Ref used = ObjectManager::GetNext("Flame");
    const Ref free = ObjectManager::GetNext("Flame");
    ObjectManager::DestroyManagedObject(free.Get());

    ObjectManager::RemoveResource("Flame", false);
    RunFrames(1);
    EXPECT_TRUE(ObjectManager::IsPooled("flame"));
    EXPECT_TRUE(used);
    EXPECT_FALSE(free);

    ObjectManager::RemoveResource("Flame", true);
    RunFrames(1);
    EXPECT_FALSE(ObjectManager::IsPooled("flame"));
    EXPECT_FALSE(used);
}

TEST_F(ObjectManagerTest, GoesWithItsLevelAndBeginsAnew) {
    SceneObject& level = SceneObject::Create("level");
    const Ref flame = ObjectManager::GetNext("Flame");
    ObjectManager::ResetGameState(level);
    Destroy(&level);
    RunFrames(1);
    EXPECT_FALSE(flame);
    EXPECT_FALSE(ObjectManager::IsPooled("Flame"));
    EXPECT_NE(ObjectManager::GetNext("Flame"), nullptr);
}

TEST_F(ObjectManagerTest, ObjectsOfTheSceneCanBecomeTemplates) {
    SceneObject& helmet = SceneObject::Create("Helmet");
    helmet.Add<GenericPoolLogic>();
    EXPECT_TRUE(ObjectManager::Register(helmet));
    EXPECT_FALSE(helmet.IsActiveInTree());
    SceneObject* copy = ObjectManager::GetNext("Helmet");
    EXPECT_NE(copy, &helmet);
    EXPECT_TRUE(copy->IsActiveInTree());
}

TEST_F(ObjectManagerTest, EffectsBeginAnewEachTime) {
    SceneObject& smoke = SceneObject::Create("Smoke");
    smoke.Add<FXPoolable>();
    auto& system = smoke.Add<ParticleSystem>();
    system.loops = false;
    system.duration = 1;
    system.startLifetime = 1;
    ObjectManager::Register(smoke);

    SceneObject* effect = ObjectManager::GetNext("Smoke");
    EXPECT_EQ(effect->GetLayer(), FindLayer("TransparentFX"));
    RunFrames(4, 1);
    EXPECT_FALSE(effect->Get<ParticleSystem>()->IsAlive());

    ObjectManager::DestroyManagedObject(effect);
    EXPECT_EQ(ObjectManager::GetNext("Smoke"), effect);
    EXPECT_TRUE(effect->Get<ParticleSystem>()->IsAlive());
}

}  // namespace
}  // namespace game
