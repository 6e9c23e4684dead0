#include "engine/assets/Assets.h"
#include "engine/assets/DataFile.h"
#include "scripting/directors/Component.h"
#include "scripting/directors/Tracks.h"
#include "scripting/testing/SequenceTest.h"

namespace QZ::Director {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class DirectorTest : public Sequence::SequenceTest {
protected:
    DirectorTest() { AddAssetFolder(TESTDATA); }

    static Camera& AddCamera(std::string name, const Vec3& position) {
        auto& object = SceneObject::Create(std::move(name));
        object.SetPosition(position);
        return object.Add<Camera>();
    }
    static Camera& AddMainCamera() {
        Camera& camera = AddCamera("Main", {5, 5, 5});
        camera.GetSceneObject().SetTag("MainCamera");
        return camera;
    }

    /// Groups as in a data file.
    static Component& Make(std::string_view groups, float length = 10) {
        auto& film = SceneObject::Create("film").Add<Component>();
        film.timeline.Length = length;
        const auto table = ParseDataFile("a test's timeline", R"({"Groups": )" + std::string(groups) + "}");
        EXPECT_TRUE(table && TypeOfGroups().set(&film.timeline.Groups, (*table)["Groups"]));
        return film;
    }
    static const FieldType& TypeOfGroups() { return *Timeline::StaticClass().FindField("Groups")->type; }
};

TEST_F(DirectorTest, AGraphPlaysATimelineThatMovesTheCameraAndFiresItsEvents) {
    Camera& main = AddMainCamera();
    auto& gate = SceneObject::Create("Gate");
    SceneObject& level = Clone(*LoadAsset<SceneObject>("Prefab_Sequences/GateOpening"));
    level.Get<Sequence::Component>()->StartSequence();

    RunFrames(1, 0.25f);
    const Camera* shown = Camera::GetMain();
    ASSERT_TRUE(shown && shown != &main);
    EXPECT_EQ(shown->GetSceneObject().GetPosition(), Vec3(0, 2, -10));
    RunFrames(2, 0.25f);
    EXPECT_TRUE(Approximately(shown->GetSceneObject().GetPosition(), Vec3(0, 2, -8)));
    EXPECT_TRUE(Approximately(shown->GetSceneObject().GetRotation(), FromEuler(0, 45, 0)));
    EXPECT_EQ(gate.GetPosition(), Vec3(0));
    RunFrames(2, 0.25f);
    EXPECT_EQ(gate.GetPosition(), Vec3(0, 3, 0)) << "the event of the first second has opened it";

    RunFrames(5, 0.25f);
    EXPECT_EQ(Camera::GetMain(), &main);
    EXPECT_EQ(main.GetSceneObject().GetPosition(), Vec3(5));
    DestroyNow(&level);
    RunFrames(1);
    EXPECT_FALSE(SceneObject::FindInScene("GateEye")) << "the timeline goes with its sequence";
}

}  // namespace
}  // namespace QZ::Director
