/*
 * Checks the pool with real threads, but makes the outcome independent of their timing where it
 * can. A test queues an empty task last and waits for it: with one worker and a queue in order,
 * all earlier tasks are then done. A pool of size 0 leaves the work to the test's own thread.
 */
#include "core/runtime/ThreadPool.h"

#include "engine/testing/SceneTest.h"

#include <latch>
#include <thread>

namespace QZ {
namespace {

// Seeing the atomic flag also makes the results that the task wrote before it visible to this
// thread.
void WaitUntil(const std::atomic<bool>& done) {
    while (!done) std::this_thread::yield();
}

class ThreadPoolTest : public SceneTest {};

TEST_F(ThreadPoolTest, OneThreadWorksInTheOrderOfTheQueue) {
    std::vector<int> order;
    ThreadPool pool(1);
    for (int i = 0; i < 100; ++i) pool.Queue([&order, i] { order.push_back(i); });
    // The temporary pointer lives until the end of this statement and keeps the flag alive while
    // WaitUntil reads it.
    WaitUntil(pool.Queue([] {})->done);
    EXPECT_EQ(order.size(), 100u);
    EXPECT_TRUE(std::ranges::is_sorted(order));
}

TEST_F(ThreadPoolTest, FailedWorkIsDoneAndTheNextGoesOn) {
    ThreadPool pool(1);
    const auto failed = pool.Queue([] { throw std::runtime_error("no space"); });
    const auto next = pool.Queue([] {});
    WaitUntil(next->done);
    EXPECT_TRUE(failed->done);
    EXPECT_THROW(std::rethrow_exception(failed->exception), std::runtime_error);
    EXPECT_FALSE(next->exception);
}

TEST_F(ThreadPoolTest, TasksWaitForWork) {
    ThreadPool pool(0);
    std::string order;
    // The pool and the text are parameters, not captures: the lambda object is gone after this
    // statement, while the coroutine still runs and keeps its parameters.
    StartTask([](ThreadPool& pool, std::string& order) -> Task {
        co_await pool.Queue([&] { order += "worked "; });
        order += "went on";
    }(pool, order));
    RunFrames(2);
    EXPECT_EQ(order, "") << "there are no threads";
    EXPECT_TRUE(pool.JoinForOne());
    EXPECT_FALSE(pool.JoinForOne());
    // The task notices that the work is done when the next frame resumes it.
    RunFrames(1);
    EXPECT_EQ(order, "worked went on");
}

TEST_F(ThreadPoolTest, GrowsAndShrinks) {
    ThreadPool pool(0);
    pool.Resize(3);
    // Nobody gets past the latch before all three are at work at once.
    std::latch all(3);
    std::vector<std::shared_ptr<ThreadPool::AsyncTask>> tasks;
    for (int i = 0; i < 3; ++i) tasks.push_back(pool.Queue([&] { all.arrive_and_wait(); }));
    for (const auto& task : tasks) WaitUntil(task->done);

    pool.Resize(1);
    EXPECT_EQ(pool.MaxThreads(), 1);
    std::set<std::thread::id> workers;
    // The set needs no lock. While more than one thread is left, each that asks for work is
    // surplus and ends, so a single worker takes all 100 tasks.
    for (int i = 0; i < 100; ++i) pool.Queue([&] { workers.insert(std::this_thread::get_id()); });
    WaitUntil(pool.Queue([] {})->done);
    EXPECT_EQ(workers.size(), 1u);
}

TEST_F(ThreadPoolTest, LeavesNoThreadBehind) {
    std::atomic<bool> begun = false;
    std::atomic<bool> ended = false;
    std::atomic<bool> other = false;
    {
        ThreadPool pool(1);
        pool.Queue([&] {
            begun = true;
            // Keeps the work busy while the test thread goes on to destroy the pool.
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
            ended = true;
        });
        pool.Queue([&] { other = true; });
        // Without this wait, the pool could be destroyed before the worker had taken the first
        // task, which would then be dropped too.
        WaitUntil(begun);
    }
    EXPECT_TRUE(ended);
    EXPECT_FALSE(other) << "what had not begun is dropped";
}

}  // namespace
}  // namespace QZ
