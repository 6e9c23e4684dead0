/*
 * Checks a queue that one thread fills and another empties with Dispatch. The actions made by Call
 * append their number to calls, which thus shows what ran and in what order.
 */
#include "core/runtime/Deferred.h"

#include "engine/base/system/Thread.h"
#include "engine/testing/SceneTest.h"

namespace QZ {
namespace {

class DeferredTest : public SceneTest {
protected:
    Action<> Call(int number) {
        return [this, number] { calls.push_back(number); };
    }

    std::vector<int> calls;
    Deferred deferred;
};

TEST_F(DeferredTest, RunsTheCallsOfAnotherThreadInOrder) {
    {
        // Only this thread touches calls, since the actions run inside Dispatch. The last Dispatch
        // comes after the block and picks up what was queued once the loop had ended.
        const Thread socket("socket", [this] {
            for (int i = 0; i < 1000; ++i) deferred.Defer(Call(i));
        });
        while (calls.size() < 500) deferred.Dispatch();
    }
    deferred.Dispatch();
    ASSERT_EQ(calls.size(), 1000u);
    EXPECT_TRUE(std::ranges::is_sorted(calls));
}

TEST_F(DeferredTest, WhatACallDefersWaitsForTheNextDispatch) {
    // Dispatch has taken the list and released the lock before it runs this, so the nested Defer
    // can lock again and puts 2 into a new list.
    deferred.Defer([this] { deferred.Defer(Call(2)); });
    deferred.Defer(Call(1));
    deferred.Dispatch();
    EXPECT_THAT(calls, testing::ElementsAre(1));
    deferred.Dispatch();
    EXPECT_THAT(calls, testing::ElementsAre(1, 2));
}

TEST_F(DeferredTest, AFailingCallSparesTheOthers) {
    deferred.Defer([] { throw std::runtime_error("broken message"); });
    deferred.Defer(Call(1));
    deferred.Dispatch();
    EXPECT_THAT(calls, testing::ElementsAre(1));
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("broken message")));
}

TEST_F(DeferredTest, DropsCallsOnDisposeAndThoseOfDestroyedObjects) {
    deferred.Defer(Call(1));
    deferred.Dispose();
    auto owner = std::make_unique<Tracked>();
    deferred.Defer({owner.get(), Call(2)});
    owner.reset();
    deferred.Dispatch();
    EXPECT_THAT(calls, testing::IsEmpty());
}

}  // namespace
}  // namespace QZ
