#pragma once

#include "characters/data/CharacterModel.h"
#include "characters/effects/kinds/EffectResourceChange.h"
#include "characters/network/NetworkOwnershipComponent.h"
#include "characters/stats/ConditionComponent.h"
#include "characters/stats/StatsComponent.h"
#include "engine/assets/Resources.h"
#include "engine/device/Folders.h"
#include "engine/scene/Layers.h"
#include "engine/stage/contacts/Collider.h"
#include "realtime/testing/SessionTest.h"

namespace game {

/// A hero at the origin and a monster five units ahead, each with 100 hit points, and ways to cast effects on them.
class EffectTest : public SessionTest {
protected:
    /// A frame time without rounding errors when it is added up.
    static constexpr float kFrame = 0.125f;

    EffectTest() {
        AddAssetFolder(GetFolders().packaged);
        hero = &Spawn(eTeamId::Player, {0, 0, 0});
        monster = &Spawn(eTeamId::Enemy, {0, 0, 5});
    }

    /// A body that is 1 wide and 2 high, with stats and conditions.
    static SceneObject& Spawn(eTeamId team, const Vec3& position) {
        auto& object = SceneObject::Create(ToText(team));
        object.SetLayer(FindLayer(team == eTeamId::Player ? "Player" : "Enemy"));
        object.SetPosition(position);
        auto& box = object.Add<BoxCollider>();
        box.centre = {0, 1, 0};
        box.size = {1, 2, 1};
        // Without it, a player that no controller has registered belongs to another client.
        if (team == eTeamId::Player) object.Add<NetworkOwnershipComponent>();
        auto& model = NewAsset<CharacterModel>("character");
        model.team = team;
        object.Add<StatsComponent>().Initialize(model);
        object.Add<ConditionComponent>();
        return object;
    }

    static StatsComponent& Stats(const Ref<SceneObject>& character) { return *character->Get<StatsComponent>(); }
    static ConditionComponent& Conditions(const Ref<SceneObject>& character) {
        return *character->Get<ConditionComponent>();
    }
    static float Health(const Ref<SceneObject>& character) { return Stats(character).GetHealthResource()->Value(); }
    static float Energy(const Ref<SceneObject>& character) {
        return Stats(character).GetResource(eResourceType::Energy)->Value();
    }
    static void Wait(float seconds) { RunFrames(static_cast<int>(seconds / kFrame), kFrame); }

    /// A model with the fields that a data file would give it.
    template <class T>
    static T& Model(const Table& fields = {}) {
        T& model = NewAsset<T>("model");
        for (const auto& [name, value] : fields) EXPECT_TRUE(SetField(model, name, value)) << name;
        model.Preload();
        return model;
    }

    /// An effect that adds energy. Unlike damage this is immediate and not random, so Energy() counts the hits. Call
    /// CountHits first, so that the targets can hold it.
    static EffectModel* Mark(const std::string& amount = "1") {
        return &Model<EffectResourceChangeModel>({{"resourceType", "Energy"}, {"amount", amount}});
    }
    static SceneObject& CountHits(SceneObject& character) {
        Stats(&character).MaxEnergy.SetBaseValue(1000);
        return character;
    }

    /// The hero casts the effect on the monster, or on the given target.
    EffectHandle CastOn(const EffectModel& model, SceneObject* target = nullptr, IEffectAbility* ability = nullptr) {
        if (!target) target = monster.Get();
        context = EffectContext::Create();
        context->Initialize(hero.Get(), target, ability);
        return model.CreateAndCast(hero.Get(), target, *context);
    }
    /// True if no effect holds the context of the last cast.
    bool HasChainEnded() const { return context->RefCount() == 1; }

    void SetUp() override {
        CountHits(*hero);
        CountHits(*monster);
    }
    void TearDown() override {
        context = nullptr;
        SessionTest::TearDown();
    }

    Ref<SceneObject> hero;
    Ref<SceneObject> monster;
    ContextHandle context;
};

struct TestAbility : Tracked, IEffectAbility {
    const std::string& AbilityName() const override { return name; }
    Vec3 AimDirection() const override { return worldRight; }
    Vec3 GetPreparingTarget() const override { return aim; }
    void EndFinish() override { onEffectEvent(eEffectEvent::AbilityEnd); }

    std::string name = "Test";
    Vec3 aim{0};
};

}  // namespace game
