/*
 * Runs queued tasks on worker threads that sleep on one condition variable. The mutex guards the
 * queue, the limit and the count of running threads, while the work itself runs unlocked. Threads
 * aren't ended from outside: Resize changes the limit, and each worker compares it with the count
 * before it takes another task.
 */
#include "core/runtime/ThreadPool.h"

namespace QZ {

ThreadPool::ThreadPool(int maxThreads) {
    Resize(maxThreads);
}

ThreadPool::~ThreadPool() {
    // With a limit of 0 each worker is surplus and takes no more tasks. The threads are declared
    // last and so destroyed first, while the mutex and the queue still exist.
    Resize(0);
}

void ThreadPool::Resize(int count) {
    std::lock_guard guard(lock);
    maxThreads = count;
    changed.notify_all();
    // Surplus threads that haven't ended yet still count: going from 3 to 1 and at once back to 3
    // may start none.
    for (; running < maxThreads; ++running) threads.emplace_back("threadpool", Action<>(this, &ThreadPool::Work));
}

std::shared_ptr<ThreadPool::AsyncTask> ThreadPool::Queue(Action<> work) {
    auto task = std::make_shared<AsyncTask>();
    task->action = work;
    std::lock_guard guard(lock);
    queue.push_back(task);
    changed.notify_one();
    return task;
}

static void Do(ThreadPool::AsyncTask& task) {
    try {
        task.action();
    } catch (...) {
        task.exception = std::current_exception();
    }
    // Set last, so that whoever sees it may read the exception and the results of the work.
    task.done = true;
}

void ThreadPool::Work() {
    while (const auto task = WaitForWork()) Do(*task);
}

/// Null if the thread must end.
std::shared_ptr<ThreadPool::AsyncTask> ThreadPool::WaitForWork() {
    std::unique_lock guard(lock);
    // Wakes for work, for a lowered limit or for a stop request, and the last may come with an
    // empty queue.
    changed.wait(guard, Thread::StopToken(), [this] { return !queue.empty() || running > maxThreads; });
    // Still under the lock: otherwise a surplus thread could take another task.
    if (running <= maxThreads && !Thread::StopToken().stop_requested()) return TakeFirst();
    // Counted down under the same lock as the test: with 3 running and a limit of 1, exactly two
    // threads get here.
    --running;
    return nullptr;
}

// The caller must hold the lock.
std::shared_ptr<ThreadPool::AsyncTask> ThreadPool::TakeFirst() {
    if (queue.empty()) return nullptr;
    const auto task = queue.front();
    queue.pop_front();
    return task;
}

bool ThreadPool::JoinForOne() {
    std::unique_lock guard(lock);
    const auto task = TakeFirst();
    // The work may queue further tasks, which would deadlock if this thread still held the lock.
    guard.unlock();
    if (task) Do(*task);
    return task != nullptr;
}

// Returns when the queue is empty; tasks that workers took earlier may still be running.
void ThreadPool::Wait() {
    while (JoinForOne()) {
    }
}

}  // namespace QZ
