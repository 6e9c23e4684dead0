/*
 * Checks the name and stack that the system reports for a thread, and that both the destructor and
 * ResetGlobals wait for its work. The threads spin until they are told to stop, so what they do
 * afterwards shows who waited.
 */
#include "engine/base/system/Thread.h"

#include "engine/base/Global.h"

#include <atomic>
#include <gtest/gtest.h>
#include <pthread.h>
#include <thread>

namespace engine {
namespace {

void WaitForEnd() {
    while (!Thread::StopToken().stop_requested()) std::this_thread::yield();
}

TEST(Thread, HasItsNameAndASmallStack) {
    // Room for 15 characters and the closing zero. The inner scope joins the thread before the
    // results are read.
    char name[16] = "";
    size_t stack = 0;
    {
        const Thread thread("a name that is far too long", [&] {
            pthread_getname_np(pthread_self(), name, sizeof name);
            pthread_attr_t attributes;
            pthread_getattr_np(pthread_self(), &attributes);
            pthread_attr_getstacksize(&attributes, &stack);
            pthread_attr_destroy(&attributes);
        });
    }
    EXPECT_STREQ(name, "a name that is ");
    EXPECT_EQ(stack, Thread::stackSize);
}

TEST(Thread, EndsWithItsOwner) {
    std::atomic<bool> ended = false;
    {
        const Thread thread("test", [&] {
            WaitForEnd();
            ended = true;
        });
        // Can't be true yet: the work waits for a stop that only the destructor requests.
        EXPECT_FALSE(ended);
    }
    EXPECT_TRUE(ended);
    EXPECT_FALSE(Thread::StopToken().stop_requested()) << "this isn't one of these threads";
}

TEST(Thread, EndsBeforeTheStateThatItUses) {
    static Global<std::atomic<int>> state;
    static std::atomic<int> last;
    *state = 1;
    const auto work = [] {
        WaitForEnd();
        // Yields 1 only if the state still holds the value set above when the thread stops.
        last = state->exchange(2);
    };
    const Thread thread("test", work);
    // Joins the thread first; its destructor later finds it joined and doesn't wait again.
    ResetGlobals();
    EXPECT_EQ(last, 1);
    EXPECT_FALSE(state.Exists());
}

}  // namespace
}  // namespace engine
