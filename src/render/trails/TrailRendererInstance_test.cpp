/*
 * Plays trails on a moving blade and checks the mesh they build, when they end and whether
 * borrowed renderers find their way back. MakeTrail gives a blade with its own points and a small
 * threshold, and Swing moves it by a fixed step for each frame of 0.125 s. The expected numbers
 * follow from those two values and the default settings, so a change of either shifts them. The
 * last test covers the helper for the engine's own trail.
 */
#include "render/trails/TrailRendererInstance.h"

#include "engine/scene/World.h"
#include "engine/stage/looks/Mesh.h"
#include "engine/stage/looks/Trail.h"
#include "engine/testing/SceneTest.h"
#include "render/effects/AttachTransform.h"
#include "render/trails/TrailRendererHelper.h"
#include "shell/performance/PerformanceManager.h"

namespace game {
namespace {

class TrailTest : public SceneTest {
protected:
    /// A blade one unit high that never fades.
    static TrailRendererInstance& MakeTrail(SceneObject& blade = SceneObject::Create("blade")) {
        SceneObject& tip = SceneObject::Create("tip", &blade);
        tip.SetLocalPosition(worldUp);
        auto& trail = blade.Add<TrailRendererInstance>();
        trail._Point1 = &tip;
        trail._Point2 = &SceneObject::Create("hilt", &blade);
        // Called by hand once the points are set, because it records their rest positions, which
        // Play puts back.
        trail.OnCreated();
        // A constant width of 1 leaves the cross-sections as long as the blade.
        trail._WidthCurve = Curve::Linear(0, 1, 1, 1);
        trail._DistanceThreshold = 0.125f;
        trail._TrailType = eTRAIL_TYPE::Drag;
        return trail;
    }

    static void Swing(TrailRendererInstance& trail, int frames, float step = 1) {
        for (int i = 0; i < frames; ++i) {
            trail.GetSceneObject().Move({step, 0, 0});
            RunFrames(1, 0.125f);
        }
    }

    static const Mesh& MeshOf(const TrailRendererInstance& trail) {
        return *trail.GetTrailRenderer()->GetRenderer()->mesh;
    }
    static size_t CountRenderers() { return World::Get().GetAll<MeshRenderer>().size(); }
};

TEST_F(TrailTest, LaysSubdividedCrossSectionsFromTheNewestSampleBack) {
    auto& trail = MakeTrail();
    trail._TextureRepeat = 2;
    trail.Play();
    Swing(trail, 1, 0.125f);
    EXPECT_TRUE(MeshOf(trail).vertices.empty()) << "it has moved no farther than the threshold";
    // The blade is now a full unit from the first sample, as the small move before wasn't kept.
    // That gives 1 / 0.375, rounded up to 3 subsections.
    Swing(trail, 1, 0.875f);
    Swing(trail, 1);

    const Mesh& mesh = MeshOf(trail);
    ASSERT_EQ(mesh.vertices.size(), 12u) << "three cross-sections for each unit";
    EXPECT_EQ(mesh.vertices[0], Vec3(2, 1, 0));
    // Each pair is top, then bottom, so index 7 is the bottom of the fourth pair, where the second
    // segment starts at x = 1.
    EXPECT_EQ(mesh.vertices[7], Vec3(1, 0, 0));
    EXPECT_EQ(mesh.normals[7], Vec3(1, 1, 2)) << "u is 0.5, and a rectangle's projective factor 2";
    EXPECT_EQ(mesh.GetTriangles().size(), 30u);
}

TEST_F(TrailTest, StaysFiniteAndWithinItsVerticesWhateverThePointsDo) {
    auto& trail = MakeTrail();
    trail._TrailTime = 100;
    trail.Play();
    for (int i = 0; i < 300; ++i) {
        // Along the blade, where the quads have no area, then across it in long leaps.
        trail.GetSceneObject().Move(i < 5 ? worldUp : Vec3(50, 0, 0));
        RunFrames(1);
        const Mesh& mesh = MeshOf(trail);
        ASSERT_LE(mesh.vertices.size(), 500u);
        for (const Vec3& uv : mesh.normals) ASSERT_TRUE(std::isfinite(uv.x + uv.z));
    }
    // Each leap of 50 units asks for 134 subsections, so in the end every segment is down to a
    // single pair. 300 segments would still need 600 vertices, so the oldest ones are left out.
    EXPECT_GT(MeshOf(trail).vertices.size(), 400u);
}

TEST_F(TrailTest, EndsAsItsTypeSaysAndDoesNotAgeWhilePaused) {
    const std::pair<eTRAIL_TYPE, bool> cases[] = {
        {eTRAIL_TYPE::Uniform, false}, {eTRAIL_TYPE::Catchup, false}, {eTRAIL_TYPE::Drag, true}};
    for (const auto& [type, playsOn] : cases) {
        auto& trail = MakeTrail();
        trail._TrailType = type;
        trail.Play();
        Swing(trail, 4);
        trail.Pause(true);
        // These 2 s would outlast the whole fade if they counted.
        RunFrames(16, 0.125f);
        trail.Pause(false);
        // With the 4 frames before the pause this makes 1.5 s, the fade's start of 1 s plus its
        // 0.5 s. That step still draws; the next one finds the trail over.
        Swing(trail, 8);
        EXPECT_TRUE(trail.IsPlaying()) << ToText(type);
        Swing(trail, 1);
        EXPECT_EQ(trail.IsPlaying(), playsOn) << ToText(type);
    }
}

TEST_F(TrailTest, ForgetsOldSamples) {
    auto& trail = MakeTrail();
    trail._TrailTime = 0.25f;
    trail.Play();
    Swing(trail, 10);
    // Samples up to 0.25 s old remain, here those at 10, 9 and 8. The last cross-section stops
    // short of the oldest sample, so the mesh doesn't reach 8.
    EXPECT_GT(MeshOf(trail).GetBounds().Min().x, 8);
}

TEST_F(TrailTest, EndsAtOnceWhereTheProfileHasNoTrails) {
    auto& performance = PerformanceManager::Instance();
    performance.PerformanceInfo.Environments[size_t(eENVIRONMENT::CombatView)].trailQuality = eTRAIL_QUALITY::Off;
    // A renderer reads the quality when it is built, so the profile must be in place before the
    // trail plays.
    performance.UseScene("QuickCombatView");
    auto& trail = MakeTrail();
    trail.Play();
    EXPECT_FALSE(trail.IsPlaying());
}

TEST_F(TrailTest, SurplusRenderersGoAndPooledTrailsComeBackDetached) {
    SceneObject& prefab = SceneObject::CreateTemplate("swing");
    MakeTrail(prefab)._TrailLength = eTRAIL_LENGTH::Medium;
    GenericPoolManager& pool = GenericPoolSingleton::Instance()->GetTrailPool();
    pool.Register(prefab, 3, Persistence::Always);
    SceneObject& hand = SceneObject::Create("hand");
    for (int round = 0; round < 100; ++round) {
        for (int i = 0; i < 3; ++i) {
            SceneObject& swing = *pool.Use("swing");
            auto& trail = *swing.Get<TrailRendererInstance>();
            trail.SetAttachTransform(&AttachTransform::Attach(swing, hand));
            trail.Play();
            // The second call must do nothing, or it would disturb the renderer already borrowed.
            trail.Play();
        }
        // The counts must be the same in all 100 rounds; a renderer lost in each would soon show.
        ASSERT_EQ(CountRenderers(), 5u);
        pool.Retire();
        RunFrames(1);
        ASSERT_EQ(CountRenderers(), 4u);
        ASSERT_TRUE(World::Get().GetAll<AttachTransform>().empty());
    }
}

TEST_F(TrailTest, TheHelperRestoresTheLifetimeAlsoWhenHiddenInTheSameFrame) {
    SceneObject& spark = SceneObject::Create("spark");
    auto& trail = spark.Add<Trail>();
    spark.Add<TrailRendererHelper>();
    // Adding the helper has enabled it and so begun a clearing, which turned the default of 5
    // negative.
    EXPECT_EQ(trail.lifetime, -5);
    spark.SetActive(false);
    // Hiding restored 5 and showing negates it again, so a restore too many or too few would leave
    // -5 at the end.
    spark.SetActive(true);
    RunFrames(2);
    EXPECT_EQ(trail.lifetime, 5);
}

}  // namespace
}  // namespace game
