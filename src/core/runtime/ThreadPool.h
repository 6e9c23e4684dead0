#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Thread.h"

#include <atomic>
#include <condition_variable>
#include <deque>
#include <exception>
#include <memory>
#include <mutex>

namespace QZ {

/// Threads that take work from one queue, in its order. The work touches no scene objects: it leaves its results where
/// the main thread looks for them once it is done.
class ThreadPool {
public:
    struct AsyncTask {
        /// Also true when the work failed, with what it threw in `exception`.
        std::atomic<bool> done = false;
        std::exception_ptr exception;
        Action<> action;

        /// Tasks of the main thread may wait for it: co_await task.
        bool KeepWaiting() const { return !done; }
    };

    explicit ThreadPool(int maxThreads);
    /// Waits for the work that has begun. The rest is never done.
    ~ThreadPool();

    int MaxThreads() const { return maxThreads; }
    /// Threads that are too many end after what they are at.
    void Resize(int threads);

    std::shared_ptr<AsyncTask> Queue(Action<> work);

    /// Does the next piece of work on the calling thread; false when there was none.
    bool JoinForOne();
    /// Does all that is left on the calling thread.
    void Wait();

private:
    void Work();
    std::shared_ptr<AsyncTask> WaitForWork();
    std::shared_ptr<AsyncTask> TakeFirst();

    std::mutex lock;
    std::condition_variable_any changed;
    std::deque<std::shared_ptr<AsyncTask>> queue;
    int maxThreads = 0;
    int running = 0;
    /// Ended ones stay here until the pool goes. A deque never moves them.
    std::deque<Thread> threads;
};

}  // namespace QZ
