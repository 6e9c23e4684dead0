/*
 * Checks the pools of plain objects: which object is handed out next, how objects are counted, and
 * what clearing does to free and used ones. Dropping a Pooled pointer is what returns an object,
 * so the order of the resets sets the order of reuse. Addresses are kept as raw pointers to
 * recognise an object when it comes back.
 */
#include "shell/pools/CodeObjectManager.h"

#include "engine/testing/SceneTest.h"

namespace game {
namespace {

class CodeObjectManagerTest : public engine::SceneTest {};

struct Effect : IPoolable {
    int power = 0;
    void OnPoolDeactivate() override { power = 0; }
};
struct Burn : Effect {};
struct Freeze : Effect {};

TEST_F(CodeObjectManagerTest, HandsOutTheOldestFreeObjectOfTheClass) {
    Pooled<Effect> first = CodeObjectManager::GetNext<Burn>();
    Pooled<Effect> second = CodeObjectManager::GetNext<Burn>();
    Effect* const oldest = second.get();
    oldest->power = 7;
    EXPECT_NE(first.get(), oldest);

    // The second object goes back first, so it has been free for longest although it was created
    // last.
    second.reset();
    first.reset();

    EXPECT_NE(CodeObjectManager::GetNext<Freeze>().get(), oldest);
    const auto next = CodeObjectManager::GetNext<Burn>();
    EXPECT_EQ(next.get(), oldest);
    // OnPoolDeactivate has cleared the 7 on the way back.
    EXPECT_EQ(next->power, 0);
}

TEST_F(CodeObjectManagerTest, AClassChosenAtRunTimeUsesTheSamePool) {
    auto first = CodeObjectManager::GetNext<Burn>();
    const Effect* const returned = first.get();
    first.reset();
    const auto burn = PooledType<Effect>::Of<Burn>();
    const auto freeze = PooledType<Effect>::Of<Freeze>();
    EXPECT_NE(burn, freeze);
    EXPECT_TRUE(freeze.IsTypeOf(*freeze.GetNext()));
    EXPECT_EQ(burn.GetNext().get(), returned);
}

TEST_F(CodeObjectManagerTest, CountsTheObjectsOfAClassWhetherFreeOrInUse) {
    auto first = CodeObjectManager::GetNext<Burn>();
    const auto second = CodeObjectManager::GetNext<Burn>();
    first.reset();
    // One in use plus one free.
    EXPECT_EQ(CodeObjectManager::TotalCount<Burn>(), 2);
    EXPECT_EQ(CodeObjectManager::TotalCount<Freeze>(), 0);

    CodeObjectManager::Clear();
    // Clearing destroys the free object but leaves the count of used ones, so 1 + 0 remains.
    EXPECT_EQ(CodeObjectManager::TotalCount<Burn>(), 1);
}

TEST_F(CodeObjectManagerTest, TakesObjectsOfAnEarlierStateBack) {
    auto effect = CodeObjectManager::GetNext<Burn>();
    Effect* const object = effect.get();

    // The object is in use, so clearing doesn't touch it; the reset then puts it into a new, empty
    // pool.
    CodeObjectManager::Clear();
    effect.reset();

    EXPECT_EQ(CodeObjectManager::GetNext<Burn>().get(), object);
}

}  // namespace
}  // namespace game
