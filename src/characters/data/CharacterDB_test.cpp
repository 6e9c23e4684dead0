/*
 * Checks the character database in three parts: reading descriptions, waiting for models, and
 * measuring an actor through a camera. Expected errors are collected with TakeErrors, which also
 * shows when a call should have stayed silent.
 */
#include "characters/data/CharacterDB.h"

#include "characters/testing/Characters.h"
#include "core/json/Dot.h"
#include "engine/stage/animation/Animator.h"
#include "engine/stage/cameras/Camera.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::Pair;

using CharacterDBTest = SceneTest;

TEST_F(CharacterDBTest, ReadsWhatTheFileSaysAndNothingElse) {
    CharacterDB::Init();
    // The asset is absent here, so the first Init logs an error. The second returns early and adds
    // none.
    EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr("missing our character metadata")));
    CharacterDB::Init();
    for (const char* text : {"{\"character_id\": \"a\"}", "[1, \"a\", null]", "not JSON", "[1.2.3]"})
        CharacterDB::Deserialize(text);
    // Just one of the four texts fails to parse. The others parse but contain no table inside a
    // list, so they add nothing and log no error.
    EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr("is no JSON")));
    EXPECT_EQ(CharacterDB::CharacterCount(), 0);

    CharacterDB::Deserialize(R"([{"character_id": "knight", "character_friendly": "Knight", "character_rarity": "EPIC",
                                  "character_costume": "torn", "character_max_level": 49.5}, {"character_id": "mage"}])");
    const auto* knight = CharacterDB::GetCharacterDataByID("knight");
    ASSERT_TRUE(knight);
    // Enum names match regardless of case, an unknown name such as "torn" gives the default, and
    // 49.5 is rounded to 50.
    EXPECT_EQ(knight->eRarity, eCharacterRarity::epic);
    EXPECT_EQ(knight->eCostume, eCharacterCostume());
    EXPECT_EQ(knight->LevelMax, 50);
    EXPECT_FALSE(knight->CanEvolve());
    EXPECT_EQ(CharacterDB::GetCharacterDataByID("Knight"), nullptr);
}

TEST_F(CharacterDBTest, CallersWaitForAModelTogether) {
    std::vector<std::pair<std::string, int>> calls;
    const auto note = [&](SceneObject* object, const Value& data) {
        calls.emplace_back(object->GetName(), QZ::Dot::Integer("", data, 0));
    };
    // An unknown name drops the callback, so the value 0 never turns up in calls.
    CharacterDB::CharacterObject("knight", note, 0);
    EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr("no such character knight")));

    SceneObject& model = SceneObject::Create("model");
    CharacterDB::Registry() = {{"knight", nullptr}, {"mage", &model}};
    CharacterDB::CharacterObject("knight", note, 1);
    CharacterDB::CharacterObject("knight", note, 2);
    CharacterDB::CharacterObject("mage", note, 3);
    // The mage's model is loaded, so its callback runs at once, ahead of the two earlier requests
    // for the knight.
    EXPECT_THAT(std::exchange(calls, {}), ElementsAre(Pair("model", 3)));
    CharacterDB::OnCharacterReady("knight", &model);
    // The first call removed the waiting entry, so this one calls nobody.
    CharacterDB::OnCharacterReady("knight", &model);
    EXPECT_THAT(calls, ElementsAre(Pair("model", 1), Pair("model", 2)));

    const auto cleaning = engine::StartTask(CharacterDB::CleanRegistry({"knight"}));
    RunFramesUntil([&] { return !cleaning.IsRunning(); });
    // Both names survive the cleaning; only the mage, who isn't in the list, must have lost the
    // model.
    EXPECT_THAT(CharacterDB::Registry(), ElementsAre(Pair("knight", testing::_), Pair("mage", Ref<SceneObject>())));
}

TEST_F(CharacterDBTest, MeasuresAnActorInTheCamera) {
    SceneObject& actor = SpawnCharacter("P001-Variant", {0, 0, 5});
    auto& camera = SceneObject::Create("Eye").Add<Camera>();
    camera.GetSceneObject().SetPosition({0, 1, 0});
    EXPECT_EQ(CharacterDB::FillPercent(&actor, nullptr), 0.8f);
    EXPECT_EQ(CharacterDB::CharacterHeight(nullptr), 2);

    const float height = CharacterDB::CharacterHeight(&actor);
    EXPECT_GT(height, 1);
    // Doubling the distance from 5 to 10 must make the actor fill less of the view.
    const float near = CharacterDB::FillPercent(&actor, &camera);
    actor.SetPosition({0, 0, 10});
    EXPECT_LT(CharacterDB::FillPercent(&actor, &camera), near);
    // Without an object the result is 10 units ahead of the camera, at its height of 1.
    EXPECT_EQ(CharacterDB::PointAt(nullptr, camera, 0), Vec3(0, 1, 10));
}

}  // namespace
}  // namespace game
