#pragma once

#include "core/runtime/Action.h"
#include "engine/base/system/Thread.h"

#include <atomic>
#include <condition_variable>
#include <deque>
#include <exception>
#include <memory>
#include <mutex>

namespace QZ {

/// Worker threads that share one queue, first in, first out. The work must not touch scene objects: it stores its
/// results, and the main thread reads them when the task is done.
class ThreadPool {
public:
    struct AsyncTask {
        /// Also true if the work failed; `exception` then holds what it threw.
        std::atomic<bool> done = false;
        std::exception_ptr exception;
        Action<> action;

        /// Lets a task of the main thread wait: co_await task.
        bool KeepWaiting() const { return !done; }
    };

    explicit ThreadPool(int maxThreads);
    /// Waits for running work. Queued work is discarded.
    ~ThreadPool();

    int MaxThreads() const { return maxThreads; }
    /// Surplus threads end after their current task.
    void Resize(int threads);

    std::shared_ptr<AsyncTask> Queue(Action<> work);

    /// Runs the next queued task on the calling thread. False if the queue was empty.
    bool JoinForOne();
    /// Runs all queued tasks on the calling thread.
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
    /// Ended threads stay here until the pool is destroyed. A deque never moves its elements.
    std::deque<Thread> threads;
};

}  // namespace QZ
