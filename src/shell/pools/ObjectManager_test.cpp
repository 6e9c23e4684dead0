#include "shell/pools/ObjectManager.h"

#include "content/assets/Assets.h"
#include "content/assets/Bundles.h"
#include "content/assets/Loader.h"
#include "engine/assets/Bundle.h"
#include "engine/base/Describe.h"
#include "engine/device/Folders.h"
#include "engine/scene/Layers.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/testing/SceneTest.h"
#include "shell/pools/FXPoolable.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;
namespace Assets = QZ::Assets;

/// Counts how often it was handed out and taken back.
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

TEST_F(ObjectManagerTest, TakesBackInTimeWhenTheLevelWasHiddenMeanwhile) {
    SceneObject& level = SceneObject::Create("level");
    SceneObject* flame = ObjectManager::GetNext("Flame");
    ObjectManager::ResetGameState(level);
    ObjectManager::DestroyManagedObject(flame, 2);
    RunFrames(1, 1);
    level.SetActive(false);
    RunFrames(5, 1);
    level.SetActive(true);
    EXPECT_EQ(flame->Get<Flame>()->returned, 0);
    RunFrames(2, 1);
    EXPECT_EQ(flame->Get<Flame>()->returned, 1);
}

/// Returns a flame when it has ended, and requests another one.
class Torch : public Component {
    DESCRIBE(Torch, Component)
public:
    Ref<SceneObject> flame = ObjectManager::GetNext("Flame");
    Ref<SceneObject>* next = nullptr;
    void OnDestroyed() override {
        ObjectManager::DestroyManagedObject(flame.Get());
        *next = ObjectManager::GetNext("Flame");
    }
};
DESCRIBE_MEMBERS(Torch)

TEST_F(ObjectManagerTest, LendsNothingThatGoesWithItsLastUser) {
    Ref<SceneObject> next;
    Torch& torch = SceneObject::Create("torch").Add<Torch>();
    torch.flame->SetParent(&torch.GetSceneObject());
    torch.next = &next;
    Destroy(&torch.GetSceneObject());
    RunFrames(2);
    EXPECT_TRUE(next && next->IsActiveInTree());
}

/// A bundle with a flame, which the device has downloaded.
class BundledObjectsTest : public ObjectManagerTest {
protected:
    BundledObjectsTest() {
        const auto pack = GetFolders().cache / "pack";
        WriteBundle(pack / "effects.assetbundle",
                    {{"Effects/Torch.template.json", R"({"@class": "Flame", "@name": "Other"})"},
                     {"Effects/Rock.template.json", R"({"@class": "Stone"})"}});
        QZ::Loader::OverridePath("Pack", (pack / "").string());
        Assets::AddAssetBundleInfo({.packId = "Pack", .id = "Effects", .paths = {"Effects/Torch", "Effects/Rock"}});
    }
    static bool IsOpen() {
        Assets::ProcessDeferedUnloads(false);
        return Assets::IsBundleLoaded("Effects");
    }
};

TEST_F(BundledObjectsTest, ComeFromTheirBundleAndLetItGo) {
    SceneObject* torch = ObjectManager::GetNext("Effects/Torch");
    ASSERT_TRUE(torch && torch->Get<Flame>());
    ObjectManager::DestroyManagedObject(torch);
    EXPECT_EQ(ObjectManager::GetNext("effects/torch"), torch) << "it finds back whatever its template is called";
    EXPECT_TRUE(IsOpen());

    ObjectManager::RemoveResource("Effects/Torch", true);
    EXPECT_FALSE(IsOpen());
    EXPECT_FALSE(Assets::Unload("Effects/Torch")) << "nobody has it any more";
    EXPECT_TRUE(ObjectManager::GetNext("Effects/Torch"));
}

TEST_F(BundledObjectsTest, ComeLaterWithoutHoldingUpTheFrame) {
    std::vector<SceneObject*> lent;
    const auto take = [&](SceneObject* object) { lent.push_back(object); };
    const auto get = [](const char* path, const QZ::Action<SceneObject*>& callback) {
        ObjectManager::GetNextAsync(path, {1, 2, 3}, Quat(), callback);
    };
    Ref owner = &SceneObject::Create("owner");
    get("Effects/Torch", take);
    get("Effects/Torch", take);
    get("Effects/Torch", {owner.Get(), [](SceneObject*) { ADD_FAILURE(); }});
    EXPECT_THAT(lent, IsEmpty());
    DestroyNow(owner.Get());
    RunFramesUntil([&] { return lent.size() == 2; });
    RunFrames(3);
    ASSERT_TRUE(lent[0] && lent[1]);
    EXPECT_EQ(lent[1]->GetPosition(), Vec3(1, 2, 3));
    EXPECT_THAT(lent[0]->GetParent()->GetChildren(), SizeIs(3)) << "these two and the place for free ones";

    get("effects/torch", take);
    EXPECT_THAT(lent, SizeIs(3)) << "at once";

    ObjectManager::RemoveResource("Effects/Torch", true);
    EXPECT_FALSE(Assets::Unload("Effects/Torch")) << "each load was given up";

    bool isThere = true;
    ObjectManager::PreloadAsync("Effects/Rock", [&](bool found) { isThere = found; });
    RunFramesUntil([&] { return !isThere; });
    get("NoSuchThing", take);
    RunFramesUntil([&] { return lent.size() == 4; });
    EXPECT_EQ(lent[3], nullptr);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("NoSuchThing")));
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

TEST_F(ObjectManagerTest, WhatIsSpawnedAfterTheResetGoesWithTheLevel) {
    SceneObject& level = SceneObject::Create("level");
    ObjectManager::ResetGameState(level);
    const Ref flame = ObjectManager::GetNext("Flame");
    DestroyNow(&level);
    EXPECT_FALSE(flame);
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
