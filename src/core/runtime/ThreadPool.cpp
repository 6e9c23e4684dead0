#include "core/runtime/ThreadPool.h"

namespace QZ {

ThreadPool::ThreadPool(int maxThreads) {
    Resize(maxThreads);
}

ThreadPool::~ThreadPool() {
    Resize(0);
}

void ThreadPool::Resize(int count) {
    std::lock_guard guard(lock);
    maxThreads = count;
    changed.notify_all();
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

void ThreadPool::Work() {
    while (WaitForWork()) JoinForOne();
}

/// False when the thread must end.
bool ThreadPool::WaitForWork() {
    std::unique_lock guard(lock);
    changed.wait(guard, Thread::StopToken(), [this] { return !queue.empty() || running > maxThreads; });
    if (running <= maxThreads && !Thread::StopToken().stop_requested()) return true;
    --running;
    return false;
}

bool ThreadPool::JoinForOne() {
    std::shared_ptr<AsyncTask> task;
    {
        std::lock_guard guard(lock);
        if (queue.empty()) return false;
        task = std::move(queue.front());
        queue.pop_front();
    }
    try {
        task->action();
    } catch (...) {
        task->exception = std::current_exception();
    }
    task->done = true;
    return true;
}

void ThreadPool::Wait() {
    while (JoinForOne()) {
    }
}

}  // namespace QZ
