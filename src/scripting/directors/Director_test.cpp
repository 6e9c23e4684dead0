/*
 * Checks timelines by their visible results: positions, cameras, the clock's scale and the order
 * of fired triggers. Some tests run a whole sequence graph, others build a lone timeline from a
 * few lines of data and advance it with UpdateTracks, which adds exactly the given seconds. Key
 * frames count 15 to the second, so frame 15 is reached after one second and frame 30 after two.
 * Tests that destroy objects through a sequence run one more frame before they look for them.
 */
#include "engine/assets/DataFile.h"
#include "engine/assets/Resources.h"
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
    // The tag is what makes this the game's main camera. The director has to take over from it and
    // give the view back.
    static Camera& AddMainCamera() {
        Camera& camera = AddCamera("Main", {5, 5, 5});
        camera.GetSceneObject().SetTag("MainCamera");
        return camera;
    }

    /// Groups as in a data file.
    static Component& Make(std::string_view groups, float length = 10) {
        // With the usual length of 10 seconds, a film doesn't end by itself within the short steps
        // of most tests.
        auto& film = SceneObject::Create("film").Add<Component>();
        film.timeline.Length = length;
        const auto table = ParseDataFile("a test's timeline", R"({"Groups": )" + std::string(groups) + "}");
        // The text goes through the reflected type of the field, so the tests use the names and
        // defaults of real data, and a misspelt group fails here.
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
    EXPECT_FALSE(SceneObject::FindInScene("GateEye")->Get<Camera>()->IsEnabled()) << "it would cover the game's view";

    // At a quarter of a second per frame, the first frame shows the start pose, two more move the
    // camera by 2 units, and the next two reach the event.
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
    // The director shows the film through a camera of its own, so the game's camera must come back
    // at its old place.
    EXPECT_EQ(Camera::GetMain(), &main);
    EXPECT_EQ(main.GetSceneObject().GetPosition(), Vec3(5));
    // The timeline's copy isn't a child of the level. It disappears only because the node's
    // Dispose destroys it.
    DestroyNow(&level);
    RunFrames(1);
    EXPECT_FALSE(SceneObject::FindInScene("GateEye")) << "the timeline goes with its sequence";
}

// The Stopped trigger sets a locator that has no value, which raises an error in the middle of
// Dispose. The error must be reported once, and the copy destroyed all the same.
TEST_F(DirectorTest, ATimelineGoesWithItsSequenceEvenIfSomethingFailsBehindIt) {
    AddMainCamera();
    const int32_t director = Add("SequenceAction_Director", {{"DirectorData", "Timelines/GateCamera"}});
    const int32_t locator = Add("SequenceVariable_Locator");
    const int32_t zero = Add("SequenceAction_SetValue");
    Link(locator, "Value", zero, "Target");
    Link(director, "Stopped", zero, "Set");
    auto& sequence = Start();
    Call(sequence, director, "Play");
    sequence.EndSequence();
    RunFrames(1);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Invalid Operation")));
    EXPECT_FALSE(SceneObject::FindInScene("GateEye"));
}

// Started calls Stop, Stopped calls Play, and Play fires Started again. Without a limit, this
// would recurse until the stack is full. Afterwards the timeline must still be in a state that
// EndSequence can tidy up.
TEST_F(DirectorTest, StopsTriggersThatLeadInACircle) {
    AddMainCamera();
    const int32_t director = Add("SequenceAction_Director", {{"DirectorData", "Timelines/GateCamera"}});
    Link(director, "Started", director, "Stop");
    Link(director, "Stopped", director, "Play");
    const int32_t start = Add("SequenceEvent_SequenceStarted");
    Link(start, "Out", director, "Play");
    auto& sequence = Start();
    RunFrames(1);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("the triggers lead in a circle")));
    sequence.EndSequence();
    RunFrames(1);
    EXPECT_FALSE(SceneObject::FindInScene("GateEye"));
    EXPECT_TRUE(Camera::GetMain()) << "the game's camera is back";
}

TEST_F(DirectorTest, EvaluatesItsTracksToTheEnd) {
    auto& box = SceneObject::Create("box");
    // The key frames are out of order on purpose, as loading has to sort them. With restoreState
    // off, the box keeps its last position, so it can still be checked after the stop.
    Component& film = Make(R"([{"type": "Actor", "targetName": "box", "tracks": [
        {"type": "Transform", "restoreState": false, "frames": [
            {"frame": 15, "mode": "Cut", "data": {"pos": [20, 0, 0]}},
            {"frame": 0, "data": {"pos": [10, 0, 0]}},
            {"frame": 30, "data": {"pos": [0, 0, 0]}}]}]}])",
                           2);
    film.Play();
    const struct {
        // A key's mode governs the stretch that follows it. At 0.5 s (frame 7.5) x is halfway from
        // 10 to 20. The Cut of frame 15 holds 20 at 1.5 s, and frame 30 gives 0 at 2 s. Reaching
        // the length exactly doesn't stop the film. The next step goes beyond it, is limited to 2
        // s, and does.
        float seconds;
        float x;
        bool isPlaying;
    } frames[] = {{0, 10, true},    {0.5f, 15, true}, {0.5f, 20, true},
                  {0.5f, 20, true}, {0.5f, 0, true},  {0.5f, 0, false}};
    for (const auto& [seconds, x, isPlaying] : frames) {
        film.UpdateTracks(seconds);
        EXPECT_NEAR(box.GetPosition().x, x, 1e-4) << "at " << film.GetPlayTime();
        EXPECT_EQ(film.IsPlaying(), isPlaying);
    }

    // Playing again starts from 0. While the film is paused, its frames still move the stored real
    // time on, so the paused second isn't made up for later. The next Play only resumes.
    film.Play();
    film.Pause();
    RunFrames(2, 0.5f);
    EXPECT_EQ(film.GetPlayTime(), 0);
    film.Play();
    // Game time stands still here, yet a frame of 5 real seconds advances the film by 1, the
    // longest step allowed.
    GetClock().scale = 0;
    RunFrames(1, 5);
    EXPECT_EQ(film.GetPlayTime(), 1) << "no frame counts for more, and game time doesn't matter";
}

// The names don't mean the same in both families. EaseIn is a sine that starts fast: sin(22.5°) is
// 0.383 at a quarter. CubicIn starts slowly: 0.25³ is 0.0156. Likewise EaseOutIn and CubicInOut
// are the ones that are slow at both ends. Cut stays at 0 until the next key frame takes over.
TEST_F(DirectorTest, BlendsFromOneKeyFrameToTheNext) {
    const struct {
        BlendMode mode;
        float quarter;
        float threeQuarters;
    } cases[] = {{BlendMode::Cut, 0, 0},
                 {BlendMode::Linear, 0.25f, 0.75f},
                 {BlendMode::EaseIn, 0.3826834f, 0.9238795f},
                 {BlendMode::EaseOut, 0.0761205f, 0.6173166f},
                 {BlendMode::CubicIn, 0.015625f, 0.421875f},
                 {BlendMode::CubicOut, 0.578125f, 0.984375f},
                 {BlendMode::EaseOutIn, 0.1464466f, 0.8535534f},
                 {BlendMode::EaseInOut, 0.3535534f, 0.6464466f},
                 {BlendMode::CubicInOut, 0.0625f, 0.9375f},
                 {BlendMode::CubicOutIn, 0.4375f, 0.5625f}};
    for (const auto& [mode, quarter, threeQuarters] : cases) {
        EXPECT_NEAR(Blend(mode, 0.25f), quarter, 1e-5) << ToText(mode);
        EXPECT_NEAR(Blend(mode, 0.75f), threeQuarters, 1e-5) << ToText(mode);
    }
}

TEST_F(DirectorTest, ShowsTheCamerasOfItsGroups) {
    Camera& main = AddMainCamera();
    main.cullingMask = 6;
    AddCamera("left", {-1, 0, 0});
    AddCamera("right", {1, 0, 0}).isOrthographic = true;
    // Camera 0 stands for the game's own camera. No object is called "Animator", so the last group
    // has nothing to switch, and this must not stop the film.
    Component& film = Make(R"([
        {"id": 1, "type": "Camera", "targetName": "left"},
        {"id": 2, "type": "Camera", "targetName": "right"},
        {"id": 3, "type": "Director", "tracks": [{"type": "Director", "frames": [
            {"frame": 0, "mode": "Cut", "data": {"camera": 1}},
            {"frame": 15, "data": {"camera": 0}},
            {"frame": 30, "data": {"camera": 2}},
            {"frame": 45, "mode": "Cut", "data": {"camera": 4}}]}]},
        {"id": 4, "type": "Camera", "targetName": "left"},
        {"id": 5, "type": "ImageEffect", "targetName": "Animator", "tracks": [
            {"type": "EnableComponent", "frames": [{"frame": 0, "data": false}, {"frame": 15, "data": true}]}]}])");
    film.Play();
    Camera* shown = Camera::GetMain();
    ASSERT_TRUE(shown);
    EXPECT_EQ(&shown->GetSceneObject(), film.GetDirectorCamera());
    // The mask comes from the game's camera, so the film shows the same layers.
    EXPECT_EQ(shown->cullingMask, 6u);
    EXPECT_FALSE(main.IsEnabled());
    // At 1.5 s the camera is halfway between the main one at (5, 5, 5) and "right" at (1, 0, 0),
    // which gives (3, 2.5, 2.5). The projection can't be blended: it is that of the camera ahead
    // from the moment the blend starts, at 1 s.
    const struct {
        float seconds;
        Vec3 position;
        bool isOrthographic;
    } frames[] = {{0.5f, {-1, 0, 0}, false},
                  {0.5f, {5, 5, 5}, true},
                  {0.5f, {3, 2.5f, 2.5f}, true},
                  {0.5f, {1, 0, 0}, true},
                  {1, {1, 0, 0}, true}};
    for (const auto& [seconds, position, isOrthographic] : frames) {
        film.UpdateTracks(seconds);
        EXPECT_TRUE(Approximately(shown->GetSceneObject().GetPosition(), position)) << film.GetPlayTime();
        EXPECT_EQ(shown->isOrthographic, isOrthographic) << film.GetPlayTime();
    }

    // OnDestroyed stops the film without notice, and that enables the main camera again.
    DestroyNow(&film.GetSceneObject());
    EXPECT_EQ(Camera::GetMain(), &main) << "also when nobody has stopped it";
}

TEST_F(DirectorTest, PutsBackWhatItsTracksHaveChanged) {
    auto& eye = AddCamera("eye", {1, 2, 3});
    auto& stand = SceneObject::Create("stand");
    eye.GetSceneObject().SetParent(&stand);
    // The first group names the stand, but its tracks act on the camera below it. The last group
    // has no object at all. If its tracks failed for that reason, the film would stop at once and
    // the values checked below would already be restored.
    Component& film = Make(R"([
        {"type": "Camera", "targetName": "stand", "tracks": [
            {"type": "FOV", "frames": [{"frame": 0, "data": 0}]},
            {"type": "TimeScale", "frames": [{"frame": 0, "data": 0.5}]},
            {"type": "CameraShake"}]},
        {"type": "Actor", "targetName": "Camera", "tracks": [
            {"type": "Variable", "target": "fieldOfView", "frames": [{"frame": 0, "data": 20}, {"frame": 30, "data": 40}]},
            {"type": "Variable", "target": "background", "frames": [{"frame": 0, "data": [1, 0.5, 0, 1]}]},
            {"type": "Variable", "target": "target", "frames": [{"frame": 0, "data": 1}]}]},
        {"type": "Actor", "targetName": "nobody", "tracks": [{"type": "Transform"}, {"type": "FOV"}]}])");
    auto& actor = SceneObject::Create("Camera");
    eye.fieldOfView = 60;
    film.Play();
    EXPECT_EQ(eye.fieldOfView, 45) << "0 stands for the usual one";
    EXPECT_EQ(GetClock().scale, 0.5f);
    // The variables belong to a component that the actor lacks. It is added for the film, disabled
    // so that it doesn't cover the view, and removed by the stop.
    const auto* added = actor.Get<Camera>();
    ASSERT_TRUE(added) << "the component was missing";
    EXPECT_FALSE(added->IsEnabled());
    // One second is frame 15, halfway between 20 and 40.
    film.UpdateTracks(1);
    EXPECT_EQ(added->fieldOfView, 30);
    EXPECT_EQ(added->background, Colour(1, 0.5f, 0, 1));

    // No track moves the stand, yet its position from before the film comes back: a camera group
    // restores the pose of its object too.
    stand.SetPosition({7, 7, 7});
    film.Stop();
    EXPECT_EQ(eye.fieldOfView, 60);
    EXPECT_EQ(GetClock().scale, 1);
    EXPECT_EQ(stand.GetPosition(), Vec3(0));
    EXPECT_FALSE(actor.Get<Camera>());
}

// Two components of one class show that the track doesn't switch them all.
TEST_F(DirectorTest, SwitchesTheFirstComponentOfItsClass) {
    auto& actor = SceneObject::Create("Camera");
    const auto& first = actor.Add<Camera>();
    const auto& second = actor.Add<Camera>();
    Component& film = Make(R"([{"type": "Actor", "targetName": "Camera", "tracks": [
        {"type": "EnableComponent", "frames": [{"frame": 0, "data": false}]}]}])");
    film.Play();
    EXPECT_FALSE(first.IsEnabled());
    EXPECT_TRUE(second.IsEnabled());
}

TEST_F(DirectorTest, FiresEachEventOnceAndCanBeStoppedByIt) {
    SceneObject& original = SceneObject::CreateTemplate("film");
    // Each distinct name gets one trigger, in order of appearance: "three" is Events[0] and "four"
    // is Events[1], although both occur twice.
    original.Add<Component>().timeline = Make(R"([{"type": "Event", "tracks": [
        {"type": "Event", "frames": [{"frame": 3, "data": "three"}, {"frame": 4, "data": "four"}, {"frame": 9, "data": "three"}]},
        {"type": "Event", "frames": [{"frame": 4, "data": "four"}]}]}])")
                                             .timeline;
    const int32_t director = Add("SequenceAction_Director", {{"DirectorData", &original}});
    Note(director, {"Started", "Stopped", "Events[0]", "Events[1]"});
    Link(director, "Events[1]", director, "Stop");
    auto& sequence = Start();
    Call(sequence, director, "Stop");
    EXPECT_THAT(TakeCalls(), IsEmpty()) << "nothing plays yet";
    Call(sequence, director, "Play");
    // 0.6 s is frame 9, so a single update passes all the key frames. Events[1] asks for a stop at
    // frame 4, but a stop during an update waits until every track is done. Hence the later events
    // still fire, and Stopped comes last and once.
    RunFrames(1, 0.6f);
    EXPECT_THAT(TakeCalls(), ElementsAre("Started", "Events[0]", "Events[1]", "Events[0]", "Events[1]", "Stopped"));

    graph = {};
    const int32_t pool = Add("SequenceAction_DirectorPool", {{"DirectorData", List{&original, nullptr, &original}}});
    const int32_t empty = Add("SequenceAction_Director");
    auto& second = Start("second");
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("missing director data on prefab!")));
    // The node without data has reported its error at the start. Playing it must do nothing more.
    Call(second, empty, "Play");
    Call(second, pool, "Populate");
    // The second run replaces the copies of the first. Otherwise there would be four children.
    Call(second, pool, "Populate");
    EXPECT_EQ(SceneObject::FindInScene("Directors")->GetChildren().size(), 2u);
    EXPECT_FALSE(SceneObject::FindInScene("Directors/film")->Get<Component>()->IsEnabled());
}

TEST_F(DirectorTest, StartsACameraWhereThePlayerIs) {
    auto& locator = SceneObject::Create("LOCATOR_PLAYER");
    // The locator's first child is a camera. The film has to pass over it and take the hero as the
    // player.
    SceneObject::Create("eye", &locator).Add<engine::Camera>();
    auto& hero = SceneObject::Create("hero", &locator);
    hero.SetPosition({10, 0, 0});
    auto& eye = AddCamera("Director Camera", {0, 9, 0}).GetSceneObject();
    Component& film = Make(R"([{"type": "Camera", "targetName": "Director Camera", "tracks": [
        {"type": "Transform", "space": "LocalToWorld", "restoreState": false, "frames": [{"frame": 0, "data": {"pos": [0, 1, 0]}}]}]}])");
    film.Play();
    // The pose counts from the hero: (10, 0, 0) plus (0, 1, 0). The camera's own height of 9 plays
    // no part.
    EXPECT_EQ(eye.GetPosition(), Vec3(10, 1, 0));
    EXPECT_THAT(DirectorInformation::LocalToWorldDirectors(), ElementsAre(&film));
    film.Stop();

    Component& next = Make(R"([{"type": "Camera", "targetName": "Director Camera", "tracks": [
        {"type": "Transform", "space": "Local", "frames": [{"frame": 0, "data": {"pos": [0, 2, 0]}}]}]}])");
    next.Play();
    // In local space the camera becomes a child of the hero and would follow it, while
    // LocalToWorld only starts from there.
    EXPECT_EQ(eye.GetParent(), &hero);
    EXPECT_EQ(eye.GetPosition(), Vec3(10, 2, 0));
}

TEST_F(DirectorTest, TakesPosesInEitherSpace) {
    auto& cart = SceneObject::Create("cart");
    cart.SetPosition({10, 0, 0});
    auto& driver = SceneObject::Create("driver", &cart);
    driver.SetLocalPosition({0, 1, 0});
    EXPECT_EQ(QuatPos::FromTransformGlobal(driver).pos, Vec3(10, 1, 0));
    EXPECT_EQ(QuatPos::FromTransform(driver, SpaceType::LocalToWorld).pos, Vec3(10, 1, 0));
    // The identity rotation shows the order in which a quaternion is written, with w last.
    EXPECT_EQ(QuatPos::FromTransformLocal(driver).ToString(), "quat: (0.0, 0.0, 0.0, 1.0) pos: (0.0, 1.0, 0.0)");
}

TEST_F(DirectorTest, KeepsTimelinesInOrder) {
    Timeline timeline;
    EXPECT_TRUE(timeline.AddGroup({.type = GroupType::Event}));
    EXPECT_TRUE(timeline.AddGroup({.type = GroupType::Camera}));
    EXPECT_TRUE(timeline.AddGroup({.type = GroupType::Actor}));
    EXPECT_TRUE(timeline.AddGroup({.type = GroupType::Camera}));
    EXPECT_FALSE(timeline.AddGroup({.type = GroupType::Event})) << "there is one";
    std::vector<int32_t> ids;
    for (const Group& group : timeline.Groups) ids.push_back(group.id);
    // Groups are sorted by type, with actors before cameras before events, and cameras stay in the
    // order they were added. Ids follow the order of adding, and the refused group uses none up,
    // so the next is 5.
    EXPECT_THAT(ids, ElementsAre(3, 2, 4, 1));
    EXPECT_EQ(timeline.nextId, 5);

    Track track;
    // Frame 30 is added twice but kept once, and 45 moves to the end.
    for (const int32_t frame : {45, 0, 30, 30}) track.Add({.frame = frame});
    EXPECT_EQ(track.frames.size(), 3u);
    EXPECT_EQ(track.frames[1].frame, 30);

    KeyFrameData data;
    // Data that was never set reads as zeros, which for a rotation isn't the identity.
    EXPECT_EQ(data.Get<QuatPos>().quat, Quat(0, 0, 0, 0));
    data.Set(1.5f);
    // 1.5f is 0x3FC00000, stored with the lowest byte first. The explicit length of 4 is needed
    // because the text starts with zero bytes.
    EXPECT_EQ(data.GetBytes(), std::string("\0\0\xC0\x3F", 4));
    EXPECT_EQ(data.Get<Vec3>(), Vec3(0)) << "there are too few bytes";
}

}  // namespace
}  // namespace QZ::Director
