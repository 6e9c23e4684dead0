#include "shell/pools/GenericPool.h"

#include "engine/base/Describe.h"
#include "engine/testing/SceneTest.h"
#include "shell/pools/FrameAllocator.h"
#include "shell/pools/GenericObjectPool.h"

namespace game {
namespace {

using testing::IsEmpty;
using testing::SizeIs;

class Spark : public GenericPoolType {
    DESCRIBE(Spark, GenericPoolType)
public:
    bool isPlaying = false;
    void Play() override { isPlaying = true; }
    void Stop() override { isPlaying = false; }
    bool IsPlaying() const override { return isPlaying; }
};
DESCRIBE_MEMBERS(Spark)

class GenericPoolTest : public engine::SceneTest {
protected:
    GenericPoolTest() {
        SceneObject& spark = SceneObject::CreateTemplate("spark");
        prefab.reset(&spark);
        spark.Add<Spark>();
        pool.Register(spark, 2, Persistence::Always);
    }
    std::unique_ptr<SceneObject> prefab;
    GenericPoolManager& pool = GenericPoolSingleton::Instance()->GetTrailPool();
};

TEST_F(GenericPoolTest, LendsWhatItHasUntilThatHasEnded) {
    SceneObject* first = pool.Use("spark");
    SceneObject* second = pool.Use("spark");
    ASSERT_TRUE(first && second);
    EXPECT_NE(first, second);
    EXPECT_EQ(pool.Use("spark"), nullptr);
    first->Get<Spark>()->Play();
    second->Get<Spark>()->Play();
    RunFrames(1);
    EXPECT_EQ(pool.Use("spark"), nullptr);

    second->Get<Spark>()->Stop();
    RunFrames(1);
    EXPECT_EQ(pool.Use("spark"), second);
    EXPECT_EQ(pool.Use("smoke"), nullptr);
}

TEST_F(GenericPoolTest, RetiringStopsAll) {
    pool.PlayAt("spark", {1, 2, 3});
    pool.PlayAt("spark", {1, 2, 3});
    EXPECT_THAT(pool.Find("spark")->ready, IsEmpty());
    pool.Retire();
    ASSERT_THAT(pool.Find("spark")->ready, SizeIs(2));
    EXPECT_FALSE(pool.Use("spark")->Get<Spark>()->isPlaying);
}

TEST(GenericObjectPool, MakesNewObjectsOnlyWhenNoneIsFree) {
    GenericObjectPool<int> pool;
    pool.Register(2);
    auto first = pool.GetNext();
    auto second = pool.GetNext();
    int* const oldest = first.get();
    pool.PutBack(std::move(first));
    pool.PutBack(std::move(second));
    EXPECT_EQ(pool.GetNext().get(), oldest);
    pool.GetNext();
    EXPECT_TRUE(pool.GetNext());
}

TEST(FrameAllocator, HandsOutWhatIsLeft) {
    FrameAllocator<int> allocator(100);
    const auto first = allocator.Allocate(30);
    EXPECT_EQ(allocator.Allocate(50).data(), first.data() + 30);
    EXPECT_EQ(allocator.Allocate(30).size(), 20);
    allocator.Update();
    EXPECT_EQ(allocator.Allocate(10).data(), first.data());
}

}  // namespace
}  // namespace game
